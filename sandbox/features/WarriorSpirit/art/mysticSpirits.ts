/** They command spells and animals. */
import { FRINGE } from "../../../art/figures/heads";
import type { Likeness } from "./spiritFigure";

/**
 * The order of the rows is the order of painting: `FRINGE` comes before hats and crowns so that
 * they cover it, while the copyist's hair is drawn before the fringe. `colors` must hold robe,
 * sash and hair in this order with single spaces, because `apparition` splits it there. A fan of
 * `rays` needs a count of at least 2, since its angles divide by count - 1: 6 rays over 250
 * degrees stand at -125, -75 and so on up to 125. The angle in `held` is measured from upright,
 * whatever the arm does: 28 on an arm at -78 is turned by 106 within the arm.
 */
export const MYSTICS = {
  copyist: {
    colors: "#8A86B8 #F0E0B0 #4A3A5A",
    behind: `
      patch light/65 M-150 -220C-110 -200 -160 -130 -110 -116C-40 -100 60 -110 156 -70L148 -14C60 -50 -60 -40 -130 -62C-190 -100 -130 -170 -166 -190Z
      line light-55 3 M-132 -104L-138 -80M-112 -100L-116 -72M-92 -98L-94 -70M92 -78L86 -46M112 -70L106 -42M132 -64L126 -34
      patch #FFF0A0 M-106 -286L-70 -286L-84 -256L-62 -258L-44 -206L-76 -236L-108 -232Z`,
    head: `
      shape hair M-16 -84L-26 -110L-10 -104L-4 -122L6 -104L22 -112L16 -84Z
      ${FRINGE}
      rod wood 3 M-28 -92L30 -96
      shape #FFE070 M-30 -82L-6 -84L-10 -40L-38 -34Z
      line red 3 M-25 -74L-13 -75M-19 -74L-23 -46M-28 -62L-14 -64M-30 -51L-15 -54
      dot ink/70 30 -14 5 3.5`,
    face: "amazed",
    held: [
      20,
      `rod #B8804A 9 M0 40L0 -74
      shape snow M-9 -82C-28 -104 -10 -130 10 -150C8 -126 30 -104 9 -82Z
      patch ink M-10 -122L0 -116L14 -122C11 -132 8 -140 10 -150C2 -142 -6 -132 -10 -122Z
      shape bronze M-9 -84L9 -84L7 -70L-7 -70Z`,
    ],
  },
  stargazer: {
    colors: "#343C8C #C8A0FF #D8D0F0",
    rays: [18, 340, `line light 3 M-26 -148Q0 -153 26 -148M-23 -130Q0 -134 23 -130M0 -150L0 -133`],
    behind: `
      line light+50 2.5 M-124 -110L-104 -150L-112 -186L-80 -206L-60 -236M84 -60L104 -40
      line #FFF0A0 10 M-124 -110L-124 -110.1M-104 -150L-104 -150.1M-112 -186L-112 -186.1M-80 -206L-80 -206.1M-60 -236L-60 -236.1M84 -60L84 -60.1M104 -40L104 -40.1`,
    hair: "shape hair M-32 -60C-52 -30 -46 10 -52 34L-20 20L44 8C52 -14 50 -40 42 -60Z",
    head: `${FRINGE}
      shape robe M-34 -66L-24 -128C-10 -146 22 -146 32 -126L42 -66Z
      patch #FFF0A0 M8 -126C-16 -124 -16 -90 8 -88Q18 -88 22 -96C2 -92 -4 -116 8 -126Z
      dot #FFF0A0 18 -112 3.5
      shape bronze M-40 -72Q4 -86 46 -72L45 -58Q4 -70 -39 -58Z
      line bronze 3 M25 -41C42 -41 42 -15 25 -15C8 -15 8 -41 25 -41M38 -24Q48 -10 42 4`,
    face: "calm",
    dress: "gown",
    arms: [16, -92],
    held: [
      24,
      `glow #FFF0A0/90 0 -52 46
      rod bronze 5 M0 4L0 -20
      rod bronze 3.5 M0 -20C42 -20 42 -84 0 -84C-42 -84 -42 -20 0 -20M-32 -52C-30 -36 30 -36 32 -52M0 -84C-18 -80 -18 -24 0 -20
      oval #FFF0A0 2 -56 9`,
    ],
  },
  thunderLady: {
    colors: "#6A3AB8 #FFE07A #C8A8F8",
    rays: [6, 250, "patch #FFF0A0 M-12 -164L16 -164L4 -138L18 -138L-10 -92L-4 -124L-18 -124Z"],
    hair: `
      rod hair 13 M-8 -84C-70 -110 -30 -170 -4 -96M12 -84C70 -116 34 -168 8 -96
      shape hair M-32 -60C-56 -30 -44 10 -64 44C-40 44 -24 30 -18 10L44 4C54 -16 52 -40 42 -60Z`,
    head: `${FRINGE}
      shape bronze M-20 -78L-26 -96L-8 -90L3 -106L14 -90L32 -96L26 -78Q3 -86 -20 -78Z
      shape #FFF7B0>#FFC62E M-38 -22L-48 0L-40 0L-44 16L-28 -6L-36 -6Z
      patch robe M6 -54L12 -54L9 -47L13 -47L5 -36L7 -44L3 -44Z`,
    face: "proud",
    dress: "gown",
    held: [
      28,
      `rod bronze 4 M0 22L0 -30
      shape sash M0 -26C-44 -34 -46 -96 -16 -106Q-6 -108 0 -100Q6 -108 16 -106C46 -96 44 -34 0 -26Z
      patch robe M0 -92L16 -92L6 -72L18 -72L-10 -36L-3 -62L-14 -62Z`,
    ],
    seat: `
      shape #8A78B8 M-70 14C-104 14 -104 -22 -76 -22C-72 -44 -40 -42 -34 -22C-20 -34 0 -28 4 -14C16 -34 46 -32 50 -16C72 -34 104 -6 78 14Q0 34 -70 14Z
      line #C8B8F0 3 M-70 -4C-72 -16 -52 -18 -52 -6M24 4C20 -10 42 -12 42 0`,
  },
  cloudHerd: {
    colors: "#5AA08A #F0D070 #33262F",
    behind: `
      patch white/90 M-146 -176C-168 -182 -162 -210 -144 -208C-140 -232 -108 -232 -102 -214C-78 -214 -76 -180 -98 -176Z
      dot light-45 -88 -204 13 11
      dot white -85 -207 2.5
      line light-45 5 M-136 -174L-138 -164M-110 -174L-108 -164
      patch white/90 M-144 -52C-168 -58 -162 -88 -142 -86C-136 -112 -102 -110 -98 -90C-72 -90 -72 -56 -94 -52Z
      dot light-45 -82 -82 14 12
      dot white -79 -85 2.5
      line light-45 5 M-134 -50L-136 -38M-106 -50L-104 -38
      patch white/70 M104 -30C86 -36 92 -58 108 -56C114 -76 140 -72 142 -56C162 -54 160 -30 144 -30Z`,
    head: `${FRINGE}
      shape snow M-38 -8C-56 -12 -60 -34 -50 -42C-62 -58 -52 -80 -38 -82C-36 -104 -12 -110 -2 -100C12 -114 38 -104 38 -88C58 -84 60 -58 46 -48C40 -62 30 -62 24 -60C16 -68 6 -68 0 -60C-10 -66 -22 -60 -22 -50C-34 -42 -28 -20 -38 -8Z
      oval bronze -44 -66 17
      line bronze-45 3 M-44 -66C-38 -72 -34 -60 -42 -56C-56 -54 -58 -74 -44 -77
      oval bronze 50 -76 11 14`,
    face: "merry",
    dress: "jacket",
    held: [
      12,
      `rod #B8804A 6 M0 70L0 -110C0 -156 50 -152 46 -118
      oval bronze 46 -102 9
      line ink 2.5 M46 -101L46 -95`,
    ],
  },
  falconer: {
    colors: "#B8742E #F4ECD8 #6A4226",
    behind: `
      patch light/60 M-20 -150C-50 -220 -110 -250 -164 -262C-160 -240 -148 -226 -132 -218L-162 -216C-154 -196 -140 -186 -122 -182L-150 -172C-138 -154 -122 -150 -106 -150L-128 -134C-100 -110 -50 -110 -20 -120Z
      patch light/60 M20 -150C50 -220 110 -250 164 -262C160 -240 148 -226 132 -218L162 -216C154 -196 140 -186 122 -182L150 -172C138 -154 122 -150 106 -150L128 -134C100 -110 50 -110 20 -120Z`,
    hair: `
      shape hair M-32 -40C-54 -30 -56 -8 -48 0C-62 12 -58 28 -52 32L-62 52L-42 42C-32 30 -32 16 -36 6L-20 -10Z
      line red 5 M-54 32L-42 38`,
    head: `${FRINGE}
      shape #C8452D M-38 -66C-40 -110 46 -110 46 -66Z
      oval bronze 4 -104 6
      shape horn M-46 -46C-56 -60 -48 -78 -34 -76Q4 -88 42 -76C56 -78 58 -58 48 -50Q4 -70 -46 -46Z
      line #4FB09C 7 M-38 -36L-38 -35.9M-39 -18L-39 -17.9M46 -40L46 -39.9
      line red 7 M-39 -27L-39 -26.9M46 -31L46 -30.9`,
    face: "gentle",
    dress: "jacket",
    arms: [16, -84],
    held: [
      0,
      `shape #6A4226 M8 -12L2 26L14 20L24 28L26 -10Z
      shape #8A5A32 M4 -8C-8 -30 0 -58 14 -64L40 -60C46 -36 38 -14 24 -6Z
      shape #6A4226 M8 -52C-12 -44 -12 -14 -6 4C12 -6 26 -30 8 -52Z
      shape bronze M40 -80C56 -80 60 -68 54 -60L42 -66Z
      shape snow M8 -56C2 -92 44 -96 44 -72L42 -52L34 -56L26 -48L18 -56Z
      dot ink 33 -76 3.5
      line ink 3 M26 -83L40 -79`,
    ],
  },
  beastLord: {
    colors: "#E08A2E #3A3038 #E8E0D0",
    rays: [
      6,
      236,
      `patch light/75 M0 -134C12 -134 24 -116 20 -108C14 -100 6 -108 0 -108C-6 -108 -14 -100 -20 -108C-24 -116 -12 -134 0 -134Z
      dot light/75 -23 -136 6 8
      dot light/75 -9 -149 6.5 9
      dot light/75 9 -149 6.5 9
      dot light/75 23 -136 6 8`,
    ],
    hair: "shape robe M-40 -60C-66 -30 -60 0 -70 14L-20 14L50 4C58 -20 56 -44 46 -60Z",
    head: `
      oval robe -32 -104 15
      oval robe 40 -104 14
      dot cream -32 -105 7
      dot cream 40 -105 6
      shape white M-20 -56L-8 -56L-15 -38ZM26 -56L38 -56L33 -38Z
      shape robe M-44 -14C-62 -60 -42 -112 4 -112C48 -112 62 -64 48 -26L40 -54L-26 -54L-30 -16Z
      shape cream M-24 -54C-24 -76 -2 -76 8 -70C18 -76 42 -76 40 -54Q8 -48 -24 -54Z
      shape #B8475A M0 -76L16 -76L8 -66Z
      line ink 4 M-4 -104L18 -104M-2 -96L16 -96M7 -106L7 -86M-48 -66L-36 -64M-49 -50L-37 -50M-44 -34L-36 -36M-22 -88L-8 -82M36 -88L22 -82
      shape hair M-22 -10Q-8 -2 10 -2Q26 -2 36 -12L34 6L24 6L18 20L8 12L-2 20L-8 6L-18 6Z`,
    face: "fierce",
    dress: "bare",
    arms: [40, -100],
    held: [
      36,
      "shape horn M-14 -4Q-26 -28 -14 -48Q-12 -26 -4 -8ZM-4 -8Q-6 -36 8 -54Q6 -28 6 -8ZM6 -6Q14 -28 30 -38Q20 -18 14 0Z",
    ],
  },
} satisfies Record<string, Likeness>;
