/** From old households and festivals. */
import type { Monster } from "./monsters";

/**
 * Each entry is plain text and data that gains movement through names. In `moves`, the second name
 * is a key of MONSTER_RUNS and the third a key of MONSTER_ATTACKS, and those motions address limbs
 * by the names before the colons here. The teapot's `waddle` and `pour` move `leaf`, and `pour`
 * also names `lash`, so renaming a limb means changing its motions too. Limbs are painted in the
 * order written: the lion's `leg_1` and `leg_3` stand before `body` and lie behind it, `leg_4` and
 * `leg_2` in front. A parent may be listed later than its child, as `body` is for `lash`.
 */
export const HOMELY_MONSTERS = {
  teapot: {
    moves: ["breathe", "waddle", "pour"],
    colors: ["#A85A3E", "#3E8A7A", "#FFE9A0"],
    crown: "leaf -2 -126",
    limbs: `
    lash: body 96 -104
      rod #C8862E 9 M96 -106C126 -124 150 -92 156 -34
      dot #FFF3D9/90 158 -28 8
    leg_far: puppet 20 -14
      shape main-35 M10 -20L18 0L36 0L34 -24Z
    leg_near: puppet -20 -14
      shape main-35 M-34 -24L-36 0L-18 0L-10 -20Z
    body: puppet 0 -14
      rod main-20 10 M-36 -90C-98 -112 -98 -26 -40 -36
      shape main M36 -76C66 -72 58 -108 84 -124L108 -108C90 -96 94 -44 40 -34Z
      shape main M-34 -100L32 -100C64 -82 62 -20 26 -12L-28 -12C-64 -20 -66 -82 -34 -100Z
      patch white/28 M-48 -58C-48 -78 -36 -90 -24 -94C-34 -80 -38 -62 -36 -42C-44 -46 -48 -50 -48 -58Z
      line cream 3 M-50 -34Q-40 -26 -30 -34Q-20 -26 -10 -34Q0 -26 10 -34Q20 -26 30 -34Q40 -26 48 -34
      shape glow M-22 -80L4 -71Q0 -57 -12 -61Q-21 -67 -22 -80ZM44 -80L20 -71Q23 -57 34 -61Q43 -67 44 -80Z
      shape ink M-6 -50Q12 -56 30 -50Q14 -36 -6 -50Z
      shape metal M-38 -104L36 -104L34 -94L-36 -94Z
    *stove: puppet 0 0
      shape #5F5148 M-78 -24L78 -24L62 0L-62 0Z
      shape bronze M-84 -32L84 -32L80 -20L-80 -20Z
      line #FF9A3A 5 M-40 -9L-20 -9M-8 -9L10 -9M22 -9L42 -9
    *tassel: puppet 0 -30
      shape #F0702E M-80 -30C-98 -50 -78 -64 -84 -92C-62 -80 -56 -62 -54 -48C-46 -54 -42 -58 -42 -66C-30 -58 -28 -50 -24 -42C-16 -46 -10 -50 -8 -58
        C2 -52 4 -46 8 -42C16 -46 22 -50 24 -58C34 -52 36 -46 40 -42C48 -48 52 -54 52 -66C60 -60 62 -54 64 -48C70 -56 78 -68 76 -94
        C98 -72 94 -48 80 -30Z
      patch #FFD24A M-72 -30C-80 -44 -72 -54 -72 -70C-62 -58 -60 -46 -54 -38C-46 -40 -44 -44 -40 -50C-36 -42 -30 -36 -24 -34
        C-16 -36 -12 -40 -8 -46C-4 -40 2 -36 8 -34C16 -36 20 -40 24 -46C28 -40 34 -36 40 -34C48 -38 50 -42 54 -48C58 -42 60 -40 64 -38
        C70 -46 74 -56 76 -70C84 -54 80 -42 72 -30Z
    leaf: body -32 -104
      shape main+8 M-36 -104C-32 -126 28 -126 32 -104Z
      oval metal -2 -126 8`,
  },
  millstone: {
    moves: ["breathe", "grind", "gnash"],
    colors: ["#9A9488", "#B0503E", "#FFC24A"],
    crown: "lid 0 -116",
    limbs: `
    *wheel: body 0 -148
      rod wood 8 M-72 -220L72 -76M72 -220L-72 -76
      shape cream M-66 -222L-28 -246L10 -176L-4 -156ZM74 -214L98 -176L28 -138L8 -152ZM66 -74L28 -50L-10 -120L4 -140ZM-74 -82L-98 -120L-28 -158L-8 -144Z
      line red 5 M-52 -220L-30 -234M72 -196L86 -174M52 -76L30 -62M-72 -100L-86 -122
      oval bronze 0 -148 12
    leg_far: puppet 34 -14
      shape wood M24 -20L34 0L54 0L48 -22Z
    leg_near: puppet -34 -14
      shape wood M-48 -22L-54 0L-34 0L-24 -20Z
    body: puppet 0 -16
      shape main M-66 -52L-62 -16Q0 6 62 -16L66 -52Z
      patch white/22 M-58 -38L-55 -18Q-46 -13 -34 -11L-36 -34Z
      line main-45 3 M-30 -30L-28 -18M4 -26L4 -12M38 -30L36 -18
      oval ink 0 -52 66 17
      shape cream M-50 -44L-44 -58L-36 -40L-28 -56L-18 -37L-8 -54L2 -36L12 -54L22 -37L32 -56L40 -40L48 -58L52 -44Q0 -22 -50 -44Z
    lid: body 0 -60
      shape main+8 M-62 -104L-60 -64Q0 -42 60 -64L62 -104Z
      oval main+24 0 -104 62 16
      oval ink 6 -106 15 5
      shape #F3E4C0 M-14 -108C-10 -122 20 -124 26 -108Q6 -102 -14 -108Z
      shape glow M-24 -88L4 -78Q0 -62 -12 -67Q-23 -73 -24 -88ZM46 -88L20 -78Q23 -63 35 -67Q45 -73 46 -88Z
      line main-45 3 M-50 -90L-44 -82L-48 -74
    crank: lid 0 -84
      rod wood 8 M56 -84L104 -86L104 -126
      oval metal 104 -130 9`,
  },
  kite: {
    moves: ["hover", "flutter", "dive"],
    colors: ["#4E9AA0", "#E0502E", "#FFE27A"],
    crown: "body 14 -196",
    limbs: `
    *scarf: body 14 -52
      rod bronze 3 M14 -50C-20 -20 -50 -60 -80 -46C-110 -30 -120 -74 -160 -78
      oval #FF8A3A -34 -34 18 21
      oval #FF8A3A -88 -32 18 21
      oval #FF8A3A -142 -66 18 21
      patch #FFE19A/80 M-42 -44L-26 -44L-26 -24L-42 -24ZM-96 -42L-80 -42L-80 -22L-96 -22ZM-150 -76L-134 -76L-134 -56L-150 -56Z
    hem: body 14 -48
      rod red 4 M14 -48C-14 -34 -20 -14 -46 -18C-70 -22 -78 -2 -104 -4
      shape cream M-24 -18L-44 -34L-40 -2ZM-24 -18L-2 -32L-6 0Z
      shape red M-74 -12L-94 -28L-90 4ZM-74 -12L-52 -26L-56 6Z
    body: puppet 6 -116
      shape red M-58 -122L-84 -140L-78 -120L-90 -102ZM86 -122L112 -140L106 -120L118 -102Z
      shape main M14 -196L88 -122L14 -48L-60 -122Z
      patch cream M14 -180L-36 -130L-16 -122L14 -152L44 -122L64 -130Z
      patch main-30 M-50 -122L14 -58L78 -122L60 -120L14 -84L-32 -120Z
      line wood 3.5 M14 -192L14 -52M-56 -122Q14 -142 84 -122
      dot red 14 -164 8
      shape glow M-28 -126L6 -113Q1 -94 -13 -99Q-27 -106 -28 -126ZM56 -126L22 -113Q26 -95 40 -99Q54 -106 56 -126Z
      dot ink -8 -109 4
      dot ink 35 -109 4
      shape ink M-2 -84L6 -89L14 -83L22 -89L30 -84Q26 -70 14 -70Q2 -70 -2 -84Z`,
  },
  drum: {
    moves: ["breathe", "march", "beat"],
    colors: ["#B0663E", "#2E7A9A", "#FFD24A"],
    crown: "body 4 -140",
    limbs: `
    *scarf: body -30 -110
      rod wood 8 M-30 -60L-40 -226
      shape red M-40 -216C-70 -230 -96 -204 -134 -218L-124 -184L-140 -150C-100 -138 -74 -162 -36 -148Z
      line bronze 5 M-56 -208C-78 -212 -92 -198 -118 -204M-54 -162C-78 -172 -92 -156 -122 -162
      oval bronze -84 -184 15
      oval bronze -41 -230 8
    arm_far: body -50 -92
      rod wood 8 M-50 -92L-88 -132
      oval red -94 -138 13
    leg_far: puppet 26 -24
      shape main-40 M14 -36L16 0L52 0C50 -10 42 -12 40 -36Z
    leg_near: puppet -20 -24
      shape main-40 M-34 -36L-34 0L4 0C2 -10 -8 -12 -8 -36Z
    body: puppet 0 -30
      shape main M-14 -138C-80 -136 -86 -24 -14 -20L18 -20L18 -138Z
      line main-45 3 M-38 -130C-62 -104 -62 -52 -38 -26
      oval metal 14 -79 52 60
      oval cream 16 -79 43 51
      patch #E8C890 M16 -30C-10 -30 -26 -52 -27 -78C-14 -50 36 -44 59 -76C58 -50 42 -30 16 -30Z
      patch ink M-16 -104L12 -92Q10 -70 -4 -74Q-16 -82 -16 -104ZM50 -104L24 -92Q26 -71 38 -74Q49 -82 50 -104Z
      dot glow 0 -86 6.5
      dot glow 36 -86 6.5
      shape ink M-6 -58Q18 -64 42 -58Q34 -38 18 -38Q0 -40 -6 -58Z
      patch white M2 -59L7 -50L13 -60ZM24 -60L30 -50L35 -59Z
    tassel: body -44 -60
      rod red 5 M-44 -60L-50 -28M-44 -60L-40 -26
    arm_near: body 50 -84
      rod wood 9 M48 -82L92 -118
      oval red 99 -124 14`,
  },
  lion: {
    moves: ["breathe", "prance", "gulp"],
    colors: ["#D89A3A", "#D8402E", "#D6FFF2"],
    crown: "head 70 -184",
    limbs: `
    tail: body -86 -92
      shape cream M-80 -84C-104 -88 -122 -104 -118 -128C-132 -118 -136 -96 -124 -82C-132 -80 -136 -70 -130 -62C-112 -58 -90 -60 -78 -70Z
    leg_1: puppet 34 -40
      shape main-30 M20 -46L26 -10L22 0L54 0L52 -12L52 -46Z
      shape cream M20 -18L56 -18L58 -8L18 -8Z
    leg_3: puppet -44 -40
      shape main-30 M-58 -46L-52 -10L-56 0L-24 0L-26 -12L-26 -46Z
      shape cream M-58 -18L-22 -18L-20 -8L-60 -8Z
    *hair: head 30 -150
      rod red 7 M30 -152C0 -220 -60 -230 -124 -180M48 -160C40 -240 -20 -262 -84 -236
      shape bronze M-112 -188C-134 -194 -150 -180 -158 -154C-136 -152 -116 -162 -106 -178ZM-72 -242C-94 -254 -116 -244 -130 -222
        C-110 -210 -84 -216 -68 -230Z
      dot #2E8F7C -132 -172 6
      dot #2E8F7C -100 -230 6
    body: puppet 0 -70
      shape main M-92 -54C-104 -96 -66 -118 -24 -114C20 -114 50 -100 56 -60L46 -34L30 -46L14 -30L-2 -44L-18 -30L-34 -44L-50 -30L-66 -44L-84 -32Z
      line cream 6 M-86 -58C-50 -42 10 -42 50 -58
      shape metal M-70 -84L-58 -96L-46 -84L-58 -72ZM-30 -88L-18 -100L-6 -88L-18 -76Z
    leg_4: puppet -66 -38
      shape main+6 M-84 -44L-78 -10L-82 0L-46 0L-48 -12L-46 -44Z
      shape cream M-84 -18L-44 -18L-42 -8L-86 -8Z
    leg_2: puppet 8 -38
      shape main+6 M-8 -44L-4 -10L-8 0L28 0L26 -12L28 -44Z
      shape cream M-10 -18L30 -18L32 -8L-12 -8Z
    jaw: head 40 -84
      patch ink M24 -96L118 -96L112 -62L40 -58Z
      shape #D8504A M42 -70Q74 -92 108 -72L100 -60L50 -58Z
      shape main-12 M16 -84C18 -40 112 -38 126 -80L114 -68C92 -54 54 -54 32 -68Z
      shape cream M34 -58C40 -40 48 -34 52 -18C60 -30 66 -32 74 -16C80 -30 88 -32 94 -22C98 -38 106 -46 110 -62C88 -46 56 -46 34 -58Z
    head: body 40 -110
      shape cream M36 -176C18 -190 -6 -176 -2 -158C-22 -152 -22 -128 -8 -120C-20 -106 -10 -86 6 -86C10 -70 30 -66 40 -76L60 -120Z
      line #D8B078 3 M14 -166C4 -160 8 -148 18 -150M-2 -134C-8 -126 0 -116 10 -122M10 -104C6 -94 16 -88 24 -96
      shape metal M54 -174L70 -212L88 -174Z
      shape main M16 -96C6 -150 30 -182 68 -182C108 -182 130 -150 126 -96Z
      patch white/25 M26 -130C26 -158 44 -174 66 -174C50 -164 40 -150 38 -130Z
      shape glow M28 -134L62 -116Q58 -98 42 -102Q28 -110 28 -134ZM116 -134L82 -116Q85 -99 100 -102Q115 -110 116 -134Z
      dot ink 48 -112 5
      dot ink 96 -112 5
      shape cream M14 -146L34 -158L42 -146L54 -146L58 -134L70 -124L62 -112L50 -122L36 -128L24 -136ZM130 -146L110 -158L102 -146L90 -146
        L86 -134L74 -124L82 -112L94 -122L108 -128L120 -136Z
      shape white M28 -90L36 -68L46 -90ZM98 -90L108 -68L116 -90ZM56 -90L62 -78L68 -90ZM76 -90L82 -78L88 -90Z
      shape cream M10 -100Q72 -114 132 -100L136 -86L122 -80L108 -89L96 -80L84 -89L72 -80L58 -89L46 -80L34 -89L22 -80L8 -86Z
      oval red 74 -108 13 9`,
  },
} satisfies Record<string, Monster>;

/**
 * The union of the five keys: teapot, millstone, kite, drum and lion. It stays this exact because
 * the object is checked with `satisfies`; a `Record<string, Monster>` annotation would still check
 * the entries but would widen this type to `string`, and a misspelt name would then compile. A new
 * entry joins the union by itself, while renaming or removing a key turns typed uses of the old
 * name into compile errors.
 */
export type HomelyMonster = keyof typeof HOMELY_MONSTERS;
