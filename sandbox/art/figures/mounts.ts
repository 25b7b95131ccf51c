import { type Animal, animal } from "./animals";

/** The body that saddled animals share. */
const steed = ({ tail, head }: Record<"tail" | "head", string>) => `
    tail: body -66 -84
      shape mane ${tail}
    leg_1: puppet 50 -46
      shape main-30 M36 -60L40 0L64 0L64 -60Z
      shape mane M39 -12L65 -12L64 0L40 0Z
    leg_3: puppet -36 -46
      shape main-30 M-52 -60L-46 0L-22 0L-22 -60Z
      shape mane M-48 -12L-21 -12L-22 0L-46 0Z
    head: body 48 -80
      ${head}
    body: puppet 0 -70
      shape main M-78 -64C-82 -102 -50 -106 -10 -100C20 -98 44 -106 58 -92C70 -74 64 -46 44 -42C10 -34 -40 -34 -62 -42
        C-74 -46 -77 -54 -78 -64Z
      shape cloth M-38 -104C-20 -98 8 -98 26 -102L34 -58C10 -48 -24 -48 -46 -58Z
      line bronze 5 M-44 -63C-22 -55 8 -55 32 -63
      shape #8A4A30 M-40 -106C-42 -122 -28 -124 -22 -112C-10 -106 2 -106 10 -112C18 -124 32 -120 30 -104
        C10 -92 -22 -92 -40 -106Z
    leg_2: puppet 28 -44
      shape main M18 0L14 -46C12 -68 48 -68 46 -46L42 0Z
      shape mane M17 -12L43 -12L42 0L18 0Z
    leg_4: puppet -58 -44
      shape main M-70 0L-76 -44C-80 -70 -38 -70 -40 -44L-46 0Z
      shape mane M-71 -12L-45 -12L-46 0L-70 0Z
    position: body -6 -106`;
const MOUNTS = {
  horse: {
    colors: { main: "#A8643E", mane: "#3E2A2C", cloth: "#2E8F7C" },
    limbs: steed({
      tail: "M-64 -94C-94 -104 -114 -70 -106 -26C-98 -36 -92 -36 -86 -32C-88 -56 -78 -66 -60 -72Z",
      head: `
      shape mane M70 -168C40 -166 18 -132 8 -98L22 -96L20 -84L44 -88C48 -120 60 -146 78 -156Z
      shape main M66 -154L62 -184L84 -162Z
      shape main M26 -92C34 -122 44 -150 64 -160C86 -168 102 -156 108 -138C122 -128 136 -114 130 -100
        C120 -88 102 -94 90 -102C82 -98 76 -82 68 -64C52 -54 30 -70 26 -92Z
      patch cream M110 -134C122 -126 134 -114 129 -101C120 -92 110 -94 104 -97C112 -106 112 -122 110 -134Z
      shape mane M58 -164C76 -176 92 -164 92 -146C84 -152 78 -152 72 -148C72 -154 66 -160 58 -164Z
      eye ink 92 -132 1
      dot ink 121 -108 2.5 3.5`,
    }),
  },
  deer: {
    colors: { main: "#C98E54", mane: "#F6E6C4", cloth: "#C94A5E" },
    limbs: steed({
      tail: "M-66 -92C-82 -108 -98 -96 -94 -76C-84 -72 -70 -76 -62 -80Z",
      head: `
      rod horn 6 M72 -158C62 -176 66 -194 54 -206M64 -180C54 -184 48 -180 40 -188M88 -160
        C96 -178 92 -194 104 -208M95 -182C104 -184 108 -180 116 -190
      shape main M64 -150C48 -166 32 -162 28 -150C38 -142 52 -138 64 -142Z
      shape main M28 -92C38 -114 50 -128 56 -142C60 -162 96 -168 104 -142C116 -132 126 -118 122 -108
        C112 -98 96 -102 88 -108C82 -98 78 -82 68 -64C52 -54 32 -70 28 -92Z
      patch mane M68 -66C54 -58 40 -64 34 -76C48 -74 62 -86 74 -104L82 -104C80 -92 76 -78 68 -66Z
      eye ink 88 -135 1
      dot ink 119 -116 5 4`,
    }),
  },
  ox: {
    colors: { main: "#6A545A", mane: "#33262F", cloth: "#C9823A" },
    limbs: steed({
      tail: "M-66 -94C-88 -98 -98 -70 -94 -46L-104 -28L-86 -30L-82 -48C-84 -66 -76 -76 -62 -80Z",
      head: `
      shape horn M84 -132C88 -156 104 -164 122 -160C110 -152 106 -142 104 -126Z
      shape main M56 -126C40 -134 26 -126 24 -114C36 -106 50 -106 62 -112Z
      shape main M18 -102C36 -128 58 -140 80 -138C104 -136 112 -118 114 -102C128 -94 132 -76 122 -68
        C108 -60 92 -66 84 -74C74 -60 50 -52 36 -58Z
      patch #E3C4A8 M112 -100C126 -94 130 -78 121 -70C110 -64 98 -66 92 -72C100 -80 106 -92 112 -100Z
      shape horn M54 -134C44 -160 58 -178 80 -180C70 -168 70 -152 76 -136Z
      shape mane M54 -138C70 -150 92 -144 98 -128C88 -130 84 -124 78 -124C74 -130 62 -128 54 -138Z
      eye ink 90 -107 1
      rod bronze 4 M118 -72C130 -70 130 -54 118 -56`,
    }),
  },
  cloud: {
    moves: ["hover", "drift", "ram"],
    colors: {},
    limbs: `
    tail: body -80 -40
      shape snow M-70 -56C-98 -58 -112 -40 -146 -48C-136 -30 -116 -24 -70 -28Z
    body: puppet 0 -46
      shape snow M-92 -26C-122 -30 -116 -68 -86 -62C-84 -92 -42 -98 -32 -74C-18 -98 26 -96 34 -72C50 -90 90 -82 84 -54
        C114 -56 114 -24 90 -24C60 -14 -60 -14 -92 -26Z
      line #8FC4C0 4.5 M-62 -42C-76 -42 -76 -58 -62 -58C-50 -58 -50 -44 -58 -46M4 -44C-14 -44 -14 -66 6 -66
        C22 -66 22 -46 10 -48M66 -40C54 -40 54 -56 66 -56C78 -56 78 -42 70 -44
    puff: body 30 -24
      shape snow M-20 -22C-24 -36 -2 -40 4 -30C16 -38 34 -30 30 -20C42 -18 42 -4 28 -4L-12 -4C-28 -4 -32 -20 -20 -22Z
    position: body 0 -74`,
  },
} satisfies Record<string, Animal>;

export type MountKind = keyof typeof MOUNTS;
export const MOUNT_KINDS = Object.keys(MOUNTS) as MountKind[];

/** A mount; its rider stands on the bone "position". */
export const mount = (kind: MountKind) => animal(MOUNTS[kind], 78, -170);
