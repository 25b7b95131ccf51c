/*
 * Assembles rideable mounts from text drawings and gives each a plain and a radiant pair of
 * standing and running motions. Most mounts fill the gaps of one shared saddled body, while the
 * cloud, tortoise, skiff and crane bring complete limbs of their own; both end up as the same kind
 * of notation string. mount() puts the radiance and shadow before those limbs and the marker bones
 * after them, reads the text with the mount's colours, and lets lit() decide per motion whether
 * the radiance shows. The tables are built once on loading, and lit() copies motions instead of
 * changing them.
 */
import type { Animal } from "./animalFigure";
import { bodyMotions } from "./bodyMotions";
import { type Motion, wave, waveMotion } from "./boneAnimation";
import { figure } from "./figure";
import { readLimbs } from "./figureNotation";
import { markerBones, shadow } from "./shadowAndMarkerBones";

/**
 * The parts that make one saddled mount differ from another. Each is a piece of notation pasted as
 * it is into a fixed place in steed(), so a piece must hold whole drawing commands and must not
 * open a limb of its own, or the lines after it would belong to the wrong bone.
 */
interface Steed {
  /**
   * Either a bare path or full drawing commands. A text that starts with "M" gets `shape mane` put
   * before it, as for the horse; anything else is inserted unchanged, as for the donkey, whose
   * tail starts with `rod main 6`. The test looks at the very first character, so a bare path with
   * a space or line break before it would be taken for commands and lose its shape and colour.
   */
  tail: string;
  /**
   * Full drawing commands for the head limb, neck included, which turns on the bone at 48 -80. The
   * limb comes before the body in the notation, so the base of the neck is overlapped by the body
   * and the join stays hidden when the head moves.
   */
  head: string;
  /** Drawings behind the body, on it below the saddle, and above the saddle. */
  behind?: string;
  /**
   * Inserted after the body's `main` shape and before the cloth, so markings such as the deer's
   * spots or the tiger's stripes lie on the body while the saddle still covers them. Placed any
   * later, they would be painted across the cloth.
   */
  coat?: string;
  /**
   * Inserted last within the body, so the donkey's basket or the rhino's plates cover cloth and
   * saddle. The two near legs follow as separate limbs and are still drawn over it.
   */
  gear?: string;
  /** On each of the two legs on the viewer's side; `x` is the leg's position. */
  legs?: (x: number) => string;
}

/** The saddled body that most mounts share. */
const steed = ({ tail, head, behind = "", coat = "", gear = "", legs = () => "" }: Steed) => `
    tail: body -66 -84
      ${tail.startsWith("M") ? `shape mane ${tail}` : tail}
    leg_1: puppet 50 -46
      shape main-30 M36 -60L40 0L64 0L64 -60Z
      shape mane M39 -12L65 -12L64 0L40 0Z
    leg_3: puppet -36 -46
      shape main-30 M-52 -60L-46 0L-22 0L-22 -60Z
      shape mane M-48 -12L-21 -12L-22 0L-46 0Z
    head: body 48 -80
      ${head}
    body: puppet 0 -70 ${behind}
      shape main M-78 -64C-82 -102 -50 -106 -10 -100C20 -98 44 -106 58 -92C70 -74 64 -46 44 -42C10 -34 -40 -34 -62 -42
        C-74 -46 -77 -54 -78 -64Z ${coat}
      shape cloth M-38 -104C-20 -98 8 -98 26 -102L34 -58C10 -48 -24 -48 -46 -58Z
      line bronze 5 M-44 -63C-22 -55 8 -55 32 -63
      shape #8A4A30 M-40 -106C-42 -122 -28 -124 -22 -112C-10 -106 2 -106 10 -112C18 -124 32 -120 30 -104
        C10 -92 -22 -92 -40 -106Z ${gear}
    leg_2: puppet 28 -44
      shape main M18 0L14 -46C12 -68 48 -68 46 -46L42 0Z
      shape mane M17 -12L43 -12L42 0L18 0Z ${legs(30)}
    leg_4: puppet -58 -44
      shape main M-70 0L-76 -44C-80 -70 -38 -70 -40 -44L-46 0Z
      shape mane M-71 -12L-45 -12L-46 0L-70 0Z ${legs(-58)}
    position: body -6 -106`;

/**
 * An entry built with steed() needs at least the colours `main`, `mane` and `cloth`, which the
 * shared body uses, plus names of its own such as the charger's `flame`. It can leave out `moves`
 * and then gets the defaults in mount(). An entry with its own limbs must define a `position` bone
 * itself, since the rider needs one: the cloud's is at 0 -74, the skiff's at 0 -66, while steeds
 * share -6 -106. Familiar bone names such as `body`, `head` and `leg_1` should be kept, because
 * motions are chosen by move name without seeing the limbs.
 */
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
      dot ink 119 -116 5 4
      rod #F3E4C0 3 M108 -104L126 -92
      shape #D5452D M120 -86C118 -104 140 -110 146 -96C142 -86 130 -80 120 -86Z`,
      coat: `
      dot cream -66 -84 4
      dot cream -54 -92 4
      dot cream -54 -78 3
      dot cream 44 -88 3.5`,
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
  donkey: {
    colors: { main: "#9A9AA4", mane: "#4A4450", cloth: "#3A86B0" },
    limbs: steed({
      tail: `rod main 6 M-68 -88C-88 -92 -94 -72 -94 -56
      shape mane M-94 -62C-108 -52 -106 -36 -98 -26C-86 -36 -82 -52 -94 -62Z`,
      head: `
      shape main-25 M84 -148C80 -176 92 -200 108 -204C114 -186 108 -164 98 -144Z
      shape mane M62 -150L44 -150L48 -138L32 -134L38 -122L22 -116L30 -96L60 -120Z
      shape main M66 -144C48 -164 48 -194 60 -206C78 -194 84 -168 82 -146Z
      patch #F2C4C0 M70 -154C60 -168 58 -184 62 -194C72 -184 76 -168 76 -154Z
      shape main M28 -90C36 -118 46 -142 66 -150C90 -158 108 -144 112 -124C128 -116 136 -98 128 -86
        C116 -74 98 -80 88 -90C80 -88 76 -78 68 -64C52 -54 30 -70 28 -90Z
      patch cream M110 -120C126 -114 133 -98 126 -88C116 -78 100 -82 94 -88C104 -96 110 -106 110 -120Z
      line red 4 M109 -123C108 -106 102 -96 92 -88
      dot cream 89 -123 11 13
      eye ink 90 -123 1
      dot ink 121 -101 2.5 3.5
      oval red 78 -152 8`,
      gear: `
      shape #D8A858 M-32 -86L16 -86L11 -46Q-8 -40 -27 -46Z
      line wood 2.5 M-29 -73L13 -73M-27 -59L11 -59M-16 -84L-14 -46M0 -84L-1 -46
      shape #7DB254 M-26 -87C-34 -102 -18 -104 -14 -94C-10 -106 4 -104 2 -94C10 -102 18 -96 10 -87Z`,
    }),
  },
  camel: {
    colors: { main: "#DDB070", mane: "#96643A", cloth: "#8A3FA6" },
    limbs: steed({
      tail: "M-68 -88C-88 -90 -98 -68 -94 -44L-84 -52L-80 -44C-80 -60 -76 -72 -64 -76Z",
      head: `
      shape mane M66 -56L78 -44L84 -56L98 -52L96 -66L110 -70L100 -90Z
      shape main M84 -176L74 -192L94 -186Z
      shape main M44 -96C62 -92 76 -96 78 -116C78 -136 74 -152 80 -170C86 -190 116 -190 122 -174C140 -172 148 -160 144 -148
        C138 -136 120 -138 110 -140C114 -96 104 -56 60 -54Z
      patch cream M128 -170C140 -167 145 -158 142 -150C137 -140 126 -140 118 -142C126 -150 128 -160 128 -170Z
      shape mane M82 -176C82 -196 104 -202 114 -186C106 -184 102 -180 98 -182C94 -176 88 -174 82 -176Z
      eye ink 106 -164 0.9
      line ink 2.5 M126 -148Q134 -145 141 -150
      line red 6 M80 -114Q94 -104 108 -110
      oval bronze 97 -98 8`,
      behind: `
      shape main M-78 -76C-82 -116 -70 -140 -56 -140C-42 -140 -34 -118 -30 -96Z
      shape mane M-74 -122C-70 -148 -44 -148 -39 -122L-48 -128L-56 -119L-64 -128Z
      shape main M20 -96C24 -118 32 -134 44 -134C56 -134 62 -112 62 -84Z
      shape mane M28 -118C34 -142 54 -142 59 -118L51 -123L44 -115L37 -123Z`,
      gear: `
      patch bronze M-6 -90L6 -78L-6 -66L-18 -78Z
      line red 4 M-34 -54L-35 -42M-20 -51L-20 -39M-6 -50L-6 -38M8 -51L8 -39`,
    }),
  },
  tortoise: {
    moves: ["breathe", "paddle", "ram"],
    colors: { main: "#8FB878", shell: "#3F7468" },
    limbs: `
    tail: body -84 -36
      shape main M-80 -46C-98 -44 -108 -48 -120 -58C-118 -38 -104 -26 -80 -26Z
    leg_1: puppet 56 -30
      shape main-30 M42 -36L46 0L76 0L70 -36Z
    leg_3: puppet -30 -30
      shape main-30 M-44 -36L-42 0L-12 0L-16 -36Z
    head: body 70 -48
      shape main M60 -60C76 -62 82 -72 86 -88C92 -114 132 -114 140 -90C146 -72 132 -60 112 -60C104 -40 86 -28 60 -28Z
      eye ink 116 -88 0.95
      line ink 2.5 M120 -70Q130 -68 137 -75
      shape white M126 -99C116 -110 100 -106 96 -84C106 -96 114 -98 126 -99Z
      shape white M116 -61C114 -48 120 -40 118 -30C130 -38 132 -52 128 -63Z
    leg_2: puppet 34 -28
      shape main M16 -36L16 1L52 1L52 -36Z
      line cream 5 M25 -3L25 -6M35 -3L35 -6M45 -3L45 -6
    leg_4: puppet -58 -28
      shape main M-76 -36L-78 1L-42 1L-40 -36Z
      line cream 5 M-69 -3L-69 -6M-59 -3L-59 -6M-49 -3L-49 -6
    body: puppet 0 -50
      rod wood 5 M-66 -104C-72 -120 -80 -124 -78 -138
      shape #2F8A5C M-102 -134C-98 -154 -60 -156 -54 -136C-66 -128 -90 -128 -102 -134Z
      shape #9CA8A4 M-86 -56C-86 -90 -76 -114 -64 -114C-52 -114 -48 -100 -42 -86Z
      shape shell M-88 -38C-86 -86 -48 -102 -4 -102C42 -102 78 -84 80 -38Z
      line shell-45 3.5 M-44 -92L-32 -68L-46 -44M-32 -68L22 -68L36 -44M22 -68L36 -92M-76 -64L-40 -56M68 -62L30 -56
      patch #9CCB6C M-40 -94C-20 -102 14 -102 34 -94C28 -84 18 -90 10 -84C0 -80 -6 -88 -16 -83C-26 -80 -30 -88 -40 -94Z
      shape bronze M-94 -44Q-4 -52 86 -44Q92 -34 84 -28Q-4 -20 -92 -28Q-100 -34 -94 -44Z
    position: body -2 -98`,
  },
  skiff: {
    moves: ["hover", "drift", "ram"],
    colors: { main: "#5CB070", water: "#DFF6FF>#7FC4E8", petal: "#FFE3EA>#F584BE" },
    limbs: `
    tail: body -84 -56
      rod #3F8A58 4 M-84 -56C-104 -76 -106 -104 -98 -126
      shape petal M-98 -122C-126 -120 -134 -142 -130 -152C-116 -150 -104 -140 -98 -122ZM-98 -122C-70 -120 -62 -142 -66 -152C-80 -150 -92 -140 -98 -122Z
      shape petal M-98 -120C-118 -132 -112 -156 -98 -168C-84 -156 -78 -132 -98 -120Z
    lantern: body 112 -124
      glow #FFD890/80 122 -100 34
      rod wood 4 M88 -64C92 -104 104 -126 122 -122
      oval #F27A50 122 -102 11 14
      line bronze 4 M116 -116L128 -116M116 -88L128 -88
    body: puppet 0 -46
      shape main-30 M-104 -70C-60 -84 50 -84 108 -76C60 -44 -60 -44 -104 -70Z
      shape main M-110 -76C-90 -66 -76 -68 -58 -60C-40 -54 -24 -62 -4 -58C18 -54 34 -62 54 -62C78 -62 96 -72 118 -86
        C108 -44 64 -20 0 -20C-60 -20 -98 -42 -110 -76Z
      line #C8ECA8 3 M0 -24L-4 -53M-10 -24Q-44 -34 -58 -55M10 -24Q44 -34 54 -57M-28 -26Q-76 -38 -92 -62M28 -26Q82 -40 100 -68
    puff: body 0 -20
      shape water M-92 -8C-112 -10 -114 -34 -96 -38C-102 -26 -88 -22 -76 -28C-64 -36 -52 -30 -46 -22C-34 -34 -14 -34 -6 -22
        C6 -34 26 -34 34 -22C46 -36 70 -40 80 -26C92 -20 104 -28 100 -40C120 -32 114 -8 92 -8Q0 2 -92 -8Z
      line #4A9AD0 2.5 M-64 -16Q-54 -22 -48 -13M-22 -16Q-12 -22 -6 -13M50 -18Q62 -26 68 -15
    position: body 0 -66`,
  },
  crane: {
    moves: ["soar", "soar", "swoop"],
    colors: { plume: "#33303E" },
    limbs: `
    wing_far: body 14 -84
      shape plume M-20 -98L-88 -118L-68 -126L-96 -148L-66 -148L-82 -172L-50 -160L-52 -182L-4 -140Z
      shape #D8E2E6 M36 -80C32 -120 0 -148 -44 -160C-40 -150 -42 -146 -52 -140C-44 -132 -46 -126 -56 -120C-46 -116 -44 -110 -50 -104L-20 -80Z
    leg_far: body -40 -52
      rod #C9823A 3.5 M-36 -52L-80 -32L-122 -30M-108 -30L-120 -22
    tail: body -62 -70
      shape plume M-56 -86C-84 -96 -112 -92 -128 -80L-110 -74L-126 -60L-104 -60L-110 -46C-86 -46 -66 -52 -54 -58Z
    head: body 54 -74
      shape snow M44 -88C66 -90 76 -100 78 -120C78 -146 112 -152 118 -130C120 -118 110 -112 100 -110C100 -76 80 -54 48 -52Z
      patch plume M79 -116C86 -112 92 -110 98 -108C98 -98 96 -90 92 -82C86 -88 80 -92 72 -98C76 -102 78 -108 79 -116Z
      shape bronze M115 -134L156 -122L114 -118Z
      shape red M84 -138C90 -152 108 -152 114 -138C104 -142 94 -142 84 -138Z
      eye ink 102 -128 0.7
    body: puppet 0 -66
      shape snow M-72 -70C-60 -96 20 -98 52 -88C72 -80 68 -50 44 -44C0 -34 -56 -42 -72 -70Z
      shape #2E8F7C M-34 -92C-16 -96 10 -96 28 -93L30 -76C10 -70 -18 -70 -38 -76Z
      line bronze 4 M-36 -79C-16 -73 10 -73 28 -79
    wing_near: body 22 -68
      shape plume M-30 -66L-104 -44L-80 -36L-98 -20L-68 -20L-76 -6L-44 -12L-44 -2L-8 -24Z
      shape snow M36 -68C20 -80 -30 -72 -66 -52C-58 -48 -56 -44 -60 -38C-48 -38 -44 -32 -46 -26C-34 -28 -28 -24 -26 -18C8 -22 40 -42 36 -68Z
      line #9FB4BC 2.5 M8 -58Q-14 -56 -34 -46M14 -48Q-2 -42 -18 -34
    position: body -4 -92`,
  },
  charger: {
    colors: { main: "#40384E", mane: "#F0C05A", cloth: "#C9282C", flame: "#FFE066>#F0502A" },
    limbs: steed({
      tail: `glow #FF9A4A/60 -104 -92 46
      shape flame M-64 -94C-78 -118 -100 -108 -112 -136C-120 -122 -118 -112 -114 -104L-136 -110C-134 -92 -124 -84 -114 -80L-130 -68C-104 -56 -80 -62 -62 -74Z`,
      head: `
      glow #FF9A4A/60 44 -156 52
      shape flame M86 -164C82 -184 66 -190 58 -206C50 -196 50 -186 52 -178L28 -186C26 -172 30 -164 36 -158L10 -156C12 -144 18 -138 24 -134L4 -124
        C12 -108 24 -100 40 -96L70 -150Z
      shape main M70 -154L70 -184L88 -162Z
      shape main M26 -92C34 -122 44 -150 64 -160C86 -168 102 -156 108 -138C122 -128 136 -114 130 -100
        C120 -88 102 -94 90 -102C82 -98 76 -82 68 -64C52 -54 30 -70 26 -92Z
      shape bronze M84 -164C100 -162 108 -152 112 -140L132 -118L120 -110L102 -132C98 -144 92 -150 82 -152Z
      oval red 102 -148 5
      patch #FFE066 M76 -138L96 -130Q86 -120 78 -127Z
      line red 6 M40 -118Q56 -96 78 -92
      oval bronze 74 -88 8`,
      gear: `
      shape bronze M-76 -78C-74 -100 -56 -104 -42 -102L-46 -76Q-60 -68 -76 -78Z
      patch flame M-6 -90C6 -80 8 -68 -6 -64C-20 -68 -16 -78 -12 -82L-9 -76Z`,
      // Flames around the hoof, written relative to the leg's middle so that one drawing serves
      // both near legs. steed() calls it with 30 and -58. For 30 the base runs from x 17 to 43,
      // and for -58 from -71 to -45, exactly the upper edge of the hoof in each leg. If a leg in
      // steed() is moved, the number passed there must move with it, as it is not derived from the
      // bone position, which is 28 for the front leg.
      legs: (x) => `
      shape flame M${x - 13} -10L${x - 24} -32L${x - 10} -24L${x - 6} -36L${x + 2} -22L${x + 12} -28L${x + 13} -10Z`,
    }),
  },
  rhino: {
    colors: { main: "#7C8CA0", mane: "#3A4252", cloth: "#84201A", iron: "#4A5468" },
    limbs: steed({
      tail: "M-70 -88C-88 -90 -96 -76 -96 -62L-102 -50L-86 -52L-86 -64C-84 -72 -78 -76 -66 -78Z",
      head: `
      shape main-20 M62 -122C54 -140 60 -154 70 -156C80 -148 82 -134 78 -120Z
      shape horn M120 -96C134 -112 140 -134 136 -156C158 -134 158 -100 144 -80Z
      shape horn M102 -108L112 -134L122 -98Z
      shape main M30 -104C48 -130 86 -128 104 -110C116 -98 134 -100 144 -86C152 -70 146 -52 128 -50C100 -46 70 -46 44 -54Z
      shape iron M36 -110C52 -134 88 -132 106 -112L98 -102C84 -110 74 -106 70 -96L68 -56L44 -52Z
      line bronze 3.5 M100 -107C84 -116 70 -110 65 -97L63 -60
      eye ink 92 -88 0.85
      line ink 3.5 M82 -101L102 -96M116 -62Q130 -58 142 -64
      dot ink 136 -78 3`,
      behind: `
      shape steel M-78 -88L-86 -116L-62 -102ZM-60 -104L-58 -130L-42 -106Z`,
      gear: `
      shape iron M-84 -62C-88 -102 -60 -112 -38 -106L-40 -60Q-62 -50 -84 -62Z
      shape iron M26 -106C46 -114 66 -100 66 -62Q46 -52 26 -60Z
      line bronze 3.5 M-80 -66Q-62 -56 -44 -64M30 -64Q46 -57 62 -66
      dot bronze -70 -84 3.5
      dot bronze -52 -90 3.5
      dot bronze 38 -90 3.5
      dot bronze 53 -84 3.5
      oval bronze -7 -76 11
      dot #84201A -7 -76 4.5`,
      // An armour plate with a rivet in its middle: the plate reaches from y -42 to -24, so the
      // dot sits at -33. For x = 30 its upper edge runs from 13 to 47, slightly wider than the
      // leg, which is about 14 to 46 there, so no `main` shows at the sides.
      legs: (x) => `
      shape iron M${x - 17} -42L${x + 17} -42L${x + 15} -24L${x - 15} -24Z
      dot bronze ${x} -33 3.5`,
    }),
  },
  tiger: {
    colors: {
      main: "#F2F4F8",
      mane: "#C8D8EC",
      cloth: "#5A48A8",
      stripe: "#3A4A9A",
      bolt: "#FFF6A8>#FFC832",
    },
    limbs: steed({
      tail: `rod main 11 M-68 -84C-108 -80 -116 -104 -106 -130
      line stripe 5 M-90 -78L-88 -90M-108 -90L-99 -96M-115 -110L-104 -110
      glow #9FDCFF/80 -102 -152 36
      shape bolt M-112 -126L-116 -150L-106 -148L-108 -180L-88 -140L-99 -142L-98 -124Z`,
      head: `
      oval main 58 -152 14
      dot stripe 58 -152 6
      oval main 112 -154 13
      dot stripe 112 -154 5.5
      shape main M44 -124C46 -150 68 -158 88 -158C112 -158 128 -144 130 -120L140 -106L130 -102L134 -90C120 -74 104 -70 88 -70
        C68 -70 50 -76 36 -88L44 -98L32 -106Z
      patch stripe M45 -122L64 -116L42 -110ZM44 -100L62 -102L48 -90ZM129 -120L119 -114L133 -109Z
      patch #FFB81E M94 -156L82 -138L91 -138L87 -124L102 -144L93 -144L100 -156Z
      dot cream 98 -92 22 14
      eye #2A6AC0 76 -116 1
      eye #2A6AC0 112 -116 0.95
      line ink 3.5 M66 -130L84 -124M120 -130L105 -124
      shape #E8808A M91 -104L105 -104L98 -97Z
      shape white M86 -88L89 -77L93 -88ZM104 -88L108 -77L111 -88Z
      line ink 2.5 M82 -92Q92 -84 98 -94Q104 -84 114 -92`,
      coat: `
      patch stripe M-70 -92L-54 -72L-60 -98ZM-54 -101L-46 -82L-44 -102ZM-77 -76L-62 -66L-76 -66Z`,
      gear: `
      patch bolt M-2 -92L-16 -74L-7 -74L-11 -60L5 -80L-4 -80L3 -92Z`,
      // Two stripes, then a paw in the body colour. steed() has already drawn a hoof in `mane` on
      // each leg, and this text comes after it, so the paw is painted over the hoof. For x = 30
      // the paw spans 16 to 50 at the ground, against 18 to 42 for the hoof, and rises to about y
      // -15 in the middle. The two short lines at 30 and 40 mark the toes and must come last, or
      // the paw would hide them.
      legs: (x) => `
      patch stripe M${x - 14} -48L${x + 6} -43L${x - 14} -38ZM${x + 13} -34L${x - 5} -28L${x + 12} -24Z
      shape main M${x - 14} 1C${x - 18} -20 ${x + 22} -20 ${x + 20} 1Z
      line ink 2 M${x} 0L${x} -6M${x + 10} 0L${x + 10} -6`,
    }),
  },
} satisfies Record<string, Animal>;

/**
 * Derived from the table, so a new entry is a valid kind at once. This needs `satisfies` on
 * MOUNTS, which checks the entries without widening their keys to string.
 */
export type MountKind = keyof typeof MOUNTS;
/**
 * The cast is needed because Object.keys is typed as string[]. The list follows the order in which
 * the entries are written, from horse to tiger, so inserting an entry in the middle shifts the
 * index of those after it.
 */
export const MOUNT_KINDS = Object.keys(MOUNTS) as MountKind[];

/** Around senior mounts with many stars. */
const RADIANCE = `
    radiance: root 0 0
      glow #FFE19A/75 0 -70 170 110
      line #FFF3C4 5 M-118 0C-118 -26 118 -26 118 0C118 26 -118 26 -118 0
      line #F0C05A 3 M-134 0C-134 -33 134 -33 134 0C134 33 -134 33 -134 0
      patch #FFFBE0 M-124 -78Q-122 -64 -110 -62Q-122 -60 -124 -46Q-126 -60 -138 -62Q-126 -64 -124 -78Z
      patch #FFFBE0 M118 -48Q120 -38 128 -36Q120 -34 118 -24Q116 -34 108 -36Q116 -38 118 -48Z`;

/**
 * Returns a copy of a motion with the radiance switched on or off. The `radiance` bone is part of
 * the notation of all mounts, so turning it off takes an explicit alpha of 0; leaving out its
 * track would only stop it moving. The input must stay untouched, because mount() passes the same
 * `stand` and `run` in twice, once for each variant.
 */
function lit(motion: Motion, isRadiant: boolean): Motion {
  const { duration, tracks } = motion;
  // Using the motion's own duration keeps the swell in step with it, so both start over together.
  // The first three values stay at 0, and the last two share the same wave, so they change
  // equally. The track is merged in only for the radiant variant, after the existing tracks, which
  // all keep their place.
  const swell = waveMotion(duration, { radiance: [0, 0, 0, wave(1, 0.025), wave(1, 0.025)] });
  return {
    ...motion,
    tracks: isRadiant ? { ...tracks, ...swell.tracks } : tracks,
    alphas: { ...motion.alphas, radiance: [{ at: 0, values: [Number(isRadiant)], ease: "linear" }] },
  };
}

/** The rider is attached to the bone "position". */
export function mount(kind: MountKind) {
  // The annotation as Animal matters: the entries have different literal types, and some lack
  // `moves`, so without it the property could not be read from all of them. The default gallop
  // suits the four-legged steeds; a mount without legs, such as the cloud, has to name its own
  // moves.
  const { colors, limbs, moves = ["breathe", "gallop", "ram"] }: Animal = MOUNTS[kind];
  // The names are given by bodyMotions, while the order of the three moves decides what each
  // contains: for the tortoise, `run` comes from "paddle". The crane names "soar" twice, so it
  // flies the same way standing and running.
  const { stand, run, attack } = bodyMotions(moves);
  // RADIANCE comes first so that the shadow and the mount are drawn over it, and it hangs from
  // `root`, not `body`, so it does not follow the body's own movement. The marker bones get the
  // fixed height -170 for all mounts, where monsters work theirs out from the crown. `stand2` and
  // `run2` are the radiant twins of `stand` and `run` within one figure, so switching between them
  // needs only another motion name and no second set of limbs.
  return figure(readLimbs(`${RADIANCE} ${shadow(78)} ${limbs} ${markerBones(-170)}`, colors), {
    stand: lit(stand, false),
    run: lit(run, false),
    attack,
    stand2: lit(stand, true),
    run2: lit(run, true),
  });
}
