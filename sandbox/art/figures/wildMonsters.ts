/** From forests, rivers and mountains. */
import type { Monster } from "./monsters";

/**
 * In `limbs`, a header gives a part's name, its parent and a point, and the shapes below it belong
 * to that part. The shapes use the coordinates of the whole monster, not of the part: the crab's
 * `leg_1` is attached at (34, -40) and its rod starts at that same point. A parent may come later
 * in the text, as `body` does for the crab's `arm_far`, since far parts are listed before the body
 * and near ones after it. `crown` also begins with a part's name, so renaming a part means
 * changing `crown` and its children too.
 */
export const WILD_MONSTERS = {
  shoot: {
    moves: ["breathe", "burrow", "sprout"],
    colors: ["#B08A54", "#A8506A", "#E8FF7A"],
    crown: "body 4 -168",
    limbs: `
    *leaf: body -30 -20
      shape main M-30 -4C-68 -30 -94 -80 -108 -142C-62 -122 -30 -80 -14 -30Z
      shape #7FA650 M-100 -112C-108 -128 -112 -144 -120 -162C-100 -154 -84 -140 -76 -122Q-88 -112 -100 -112Z
      shape main-16 M-44 -12C-72 -34 -84 -54 -112 -66C-74 -72 -36 -56 -20 -26Z
      shape glow M-82 -100L-68 -92Q-72 -82 -78 -87Q-83 -92 -82 -100ZM-50 -92L-62 -86Q-58 -77 -52 -82Q-48 -86 -50 -92Z
    body: puppet 0 -4
      shape main M-42 -2C-48 -56 -22 -122 4 -170C30 -124 52 -56 44 -2Z
      shape #7FA650 M-12 -138C-14 -158 -6 -172 2 -190C14 -174 22 -158 20 -138Q4 -128 -12 -138Z
      shape main+10 M-26 -104C-30 -124 -36 -138 -50 -150C-26 -150 -4 -136 6 -112Z
      shape main-12 M36 -104C38 -122 44 -134 58 -144C34 -148 12 -134 2 -110Z
      shape glow M-22 -100L4 -90Q0 -75 -11 -79Q-21 -85 -22 -100ZM42 -100L18 -90Q20 -76 32 -79Q41 -85 42 -100Z
      line ink 4 M-2 -64L6 -68L14 -63L22 -68L30 -64
      shape main-16 M-41 -2C-54 -28 -52 -54 -74 -74C-36 -74 -12 -44 -6 -2Z
      shape main-16 M43 -2C54 -28 52 -50 74 -66C38 -68 16 -42 12 -2Z
      shape main+8 M-24 -2C-20 -24 -4 -42 4 -54C14 -42 30 -24 32 -2Z
      line main-45 2.5 M-60 -66C-40 -56 -26 -34 -22 -12M60 -60C42 -50 32 -32 28 -12M4 -40L4 -14
    mound: puppet 0 0
      shape #86643F M-76 4C-72 -12 -54 -8 -46 -18C-32 -26 -22 -12 -8 -18C6 -26 18 -10 32 -18C46 -24 54 -8 66 -8
        C76 -6 78 0 78 4Q0 14 -76 4Z
      dot #5F4630 -44 -4 6 4
      dot #A98558 18 -5 7 4
      dot #5F4630 50 0 5 3`,
  },
  crab: {
    moves: ["breathe", "scuttle", "pinch"],
    colors: ["#5E8C8A", "#8A5AB8", "#FFE27A"],
    crown: "body 7 -88",
    limbs: `
    leg_1: puppet 34 -40
      rod main-35 7 M34 -40L70 -50L86 -2
    leg_3: puppet -28 -40
      rod main-35 7 M-28 -40L-66 -50L-82 -2
    *scarf: body 4 -80
      rod wood 8 M0 -70L-6 -216
      shape cream M-8 -208C-58 -206 -96 -180 -112 -140L-92 -146L-82 -126L-62 -136L-46 -116L-6 -124Z
      line red 5 M-96 -162L-7 -146M-70 -188L-8 -176
      shape red M-5 -216L34 -204L-4 -192Z
    arm_far: body -46 -60
      rod main-20 10 M-44 -58L-76 -76
      shape main-20 M-78 -70C-108 -76 -112 -118 -86 -138C-88 -120 -82 -112 -74 -108C-74 -122 -66 -132 -52 -134
        C-44 -104 -54 -76 -78 -70Z
    eyes: body 6 -80
      rod main 6 M-22 -76L-32 -100M34 -76L46 -100
      oval glow -32 -106 12
      oval glow 46 -106 12
      patch main-30 M-43 -110C-41 -120 -21 -120 -20 -103ZM57 -110C55 -120 35 -120 34 -103Z
      dot ink -29 -104 4.5
      dot ink 44 -104 4.5
    body: puppet 0 -46
      shape main M-64 -46L-74 -62L-58 -68L-58 -84L-38 -82Q4 -98 48 -82L66 -84L66 -68L82 -62L70 -46C62 -20 34 -14 4 -14
        C-28 -14 -56 -20 -64 -46Z
      patch white/25 M-46 -66Q4 -92 52 -68Q4 -78 -46 -66Z
      line main-45 3 M-26 -62Q-16 -52 -22 -44M34 -62Q24 -52 30 -44M4 -66L4 -54
      shape cream M-44 -32Q4 -44 52 -32Q36 -18 4 -18Q-28 -18 -44 -32Z
      line ink 4 M-20 -28L-10 -24L0 -29L10 -24L20 -29L30 -25
    leg_4: puppet -24 -32
      rod main 7 M-24 -32L-50 -32L-58 0
    leg_2: puppet 24 -32
      rod main 7 M24 -32L50 -32L56 0
    arm_near: body 54 -54
      rod main 12 M54 -52L86 -62
      shape main+10 M78 -52C52 -84 66 -132 104 -148C96 -126 102 -114 112 -108C114 -124 126 -134 142 -134C150 -92 124 -50 78 -52Z
      patch white/25 M78 -74C72 -100 82 -122 96 -132C88 -112 88 -92 90 -76Z
      shape metal M66 -70L92 -46L80 -38L60 -56Z`,
  },
  mantis: {
    moves: ["breathe", "stalk", "reap"],
    colors: ["#86A83E", "#C84A7A", "#FFD24A"],
    crown: "head 30 -158",
    limbs: `
    *cape: body -14 -70
      shape #F2B84A M-6 -70C-20 -120 -60 -170 -116 -176C-126 -150 -116 -122 -96 -106C-124 -104 -142 -84 -142 -60
        C-100 -44 -40 -46 -6 -62Z
      oval red -88 -142 15
      dot ink -88 -142 6
      oval red -106 -74 12 10
      dot ink -106 -74 5
      line #A8642E 3 M-16 -76Q-40 -110 -66 -126M-20 -66L-84 -74
    leg_1: puppet 18 -60
      rod main-35 5 M14 -60L46 -66L56 -2
    leg_3: puppet -20 -58
      rod main-35 5 M-20 -58L-50 -86L-66 -2
    arm_far: body 20 -104
      rod main-20 7 M18 -104L56 -84
      shape main-20 M50 -80L64 -130L76 -128L64 -78Z
      shape metal-20 M63 -126C84 -142 112 -130 118 -100C104 -112 92 -114 74 -112Z
    tail: body -12 -62
      shape main-20 M6 -76C-30 -92 -80 -88 -112 -58C-84 -40 -40 -38 4 -50Z
      line main-50 3 M-30 -82Q-36 -62 -28 -46M-54 -80Q-60 -62 -54 -46M-78 -72Q-82 -60 -78 -50
      shape main+14 M8 -80C-30 -110 -84 -112 -126 -90C-96 -72 -40 -62 6 -64Z
    body: puppet 0 -60
      rod main 17 M-2 -58C2 -84 12 -100 26 -126
      shape metal M-6 -88L16 -80L13 -70L-9 -78Z
    head: body 26 -126
      line ink 4 M22 -150C14 -176 -4 -186 -22 -186M42 -150C48 -174 64 -186 82 -184
      shape main M-4 -156C16 -164 48 -166 70 -158C66 -134 50 -112 38 -108C22 -112 2 -134 -4 -156Z
      oval glow 2 -150 13 14
      oval glow 64 -151 12 13
      patch main-35 M-10 -154C-8 -166 14 -166 15 -146ZM75 -155C73 -166 53 -166 52 -147Z
      dot ink 6 -147 4
      dot ink 61 -148 4
      line ink 3 M28 -122L36 -118L44 -122
    leg_4: puppet -10 -56
      rod main 6 M-10 -56L-34 -72L-38 0
    leg_2: puppet 8 -56
      rod main 6 M8 -56L26 -58L28 0
    arm_near: body 14 -96
      rod main 10 M12 -96L48 -70
      shape main+10 M38 -66L56 -126L74 -122L60 -60Z
      line main-50 3 M62 -108L70 -106M58 -94L67 -92M54 -80L63 -78
      shape metal M54 -122C78 -150 116 -134 124 -94C108 -110 92 -112 72 -108Z`,
  },
  snail: {
    moves: ["breathe", "creep", "topple"],
    colors: ["#7E6A8E", "#2E8F9A", "#B8FFE0"],
    crown: "head 68 -80",
    top: -158,
    limbs: `
    foot: puppet 0 0
      shape #D6C48E M-96 2C-84 -16 -60 -26 -34 -28L40 -26C58 -24 84 -16 92 2Z
      patch #A98F5C M-84 -2C-50 -10 50 -10 86 -2L88 1L-90 1Z
    head: puppet 44 -18
      rod #D6C48E 6 M54 -70L38 -106M80 -70L98 -104
      oval glow 37 -112 12
      oval glow 99 -110 12
      patch #A98F5C M26 -116C28 -126 48 -126 49 -109ZM110 -114C108 -124 88 -124 87 -107Z
      dot ink 40 -109 4.5
      dot ink 97 -107 4.5
      shape #D6C48E M24 -16C34 -34 40 -48 46 -66C54 -82 84 -84 92 -64C100 -44 88 -20 78 -8L30 -6Z
      shape ink M58 -48Q76 -44 94 -52Q90 -34 74 -34Q62 -36 58 -48Z
      patch white M66 -47L70 -40L75 -46ZM80 -47L84 -41L89 -50Z
    body: puppet -14 -24
      shape main+14 M-62 -134C-66 -152 -54 -164 -42 -158C-32 -154 -30 -142 -34 -130Z
      shape main+8 M-70 -108C-76 -128 -62 -142 -46 -140C-28 -138 -18 -122 -22 -104Z
      shape main M-76 -76C-84 -104 -60 -118 -42 -118C-16 -116 -2 -98 -6 -70Z
      shape main M-70 -22C-92 -40 -88 -84 -44 -88C0 -92 38 -70 36 -36C34 -26 28 -20 22 -18C-10 -14 -50 -14 -70 -22Z
      shape main-45 M0 -22C-12 -44 4 -68 24 -66C38 -56 40 -36 24 -18Z
      line main-40 3 M-68 -60C-44 -44 -22 -46 -6 -58M-66 -92C-48 -82 -30 -84 -14 -94M-64 -120C-50 -114 -38 -116 -28 -122
      patch white/28 M-76 -50C-78 -66 -64 -78 -48 -80C-60 -70 -64 -58 -64 -40ZM-68 -94C-68 -106 -58 -112 -48 -112C-56 -106 -58 -98 -58 -90Z
      shape metal M-84 -46Q-30 -20 8 -30L6 -19Q-34 -10 -82 -34Z
    *leaf: body -44 -132
      shape #C8452E M-66 -148L-24 -148L-24 -184L-66 -184Z
      shape #FFE19A M-56 -152L-56 -176L-34 -176L-34 -152Z
      line wood 3 M-45 -176L-45 -152M-56 -164L-34 -164
      shape wood M-82 -134L-8 -134L-16 -148L-74 -148Z
      shape #3E6A72 M-98 -178C-74 -184 -58 -196 -45 -216C-32 -196 -16 -184 8 -178L-4 -170L-86 -170Z
      line white/30 3 M-80 -180C-64 -186 -54 -194 -46 -206
      oval bronze -45 -218 6
      rod bronze 3 M-88 -170L-88 -158M-2 -170L-2 -158
      dot bronze -88 -154 6
      dot bronze -2 -154 6`,
  },
  clam: {
    moves: ["breathe", "clap", "snap"],
    colors: ["#C08A9A", "#5A6AC8", "#FFF0A0"],
    crown: "lid -2 -124",
    limbs: `
    maw: body -62 -42
      patch ink M-62 -44L-20 -102L40 -106L68 -78L62 -44Q4 -22 -62 -44Z
      glow #FFF6D8/70 16 -48 46 34
    *tail: lid 0 -110
      shape #E8503A M-34 -108C-44 -130 -66 -134 -74 -156C-62 -152 -56 -150 -52 -146C-58 -164 -50 -176 -50 -190
        C-38 -180 -38 -164 -36 -152C-28 -160 -26 -170 -16 -176C-16 -156 -26 -140 -18 -112ZM14 -112C20 -134 12 -152 22 -174
        C32 -168 32 -156 32 -148C38 -158 44 -178 60 -184C60 -166 54 -156 52 -146C60 -150 68 -152 78 -148C66 -136 46 -132 34 -106Z
    lid: body -62 -46
      shape main M-68 -48C-80 -70 -66 -92 -52 -88C-50 -112 -26 -120 -14 -108C-4 -128 24 -126 30 -108C44 -120 68 -108 66 -90
        C88 -96 106 -86 98 -70Q14 -92 -68 -48Z
      patch white/25 M-48 -82C-44 -98 -28 -106 -16 -100C-28 -94 -38 -82 -44 -72Z
      line main-40 3 M-56 -56L-50 -82M-42 -62L-14 -102M-22 -68L28 -102M2 -72L62 -86
    pearl: body 14 -44
      dot glow 20 -52 12
      dot white/90 16 -56 4
    eyes: body 10 -50
      shape glow M-24 -62L4 -54Q0 -40 -12 -43Q-22 -48 -24 -62ZM62 -64L36 -55Q40 -41 51 -44Q60 -49 62 -64Z
      dot ink -9 -52 3.5
      dot ink 49 -53 3.5
    body: puppet 0 0
      shape main-10 M-70 -44C-76 -20 -52 -2 -20 0L40 0C70 -2 92 -22 88 -46L74 -34L62 -44L46 -31L32 -42L16 -29L0 -41L-14 -30L-30 -43
        L-44 -32L-56 -44Z
      line main-45 3 M-44 -28L-30 -6M-14 -26L-6 -4M16 -25L14 -4M46 -27L34 -4M74 -30L56 -8
      oval metal -68 -46 11`,
  },
  pangolin: {
    moves: ["breathe", "roll", "bowl"],
    colors: ["#A0703E", "#4A6EA8", "#FFE27A"],
    crown: "head 40 -88",
    limbs: `
    tail: body -44 -40
      shape main-15 M-40 -66L-66 -66L-74 -56L-92 -52L-98 -40L-118 -32L-122 -20L-146 -4C-110 2 -70 0 -40 -16Z
      line main-50 3 M-60 -56Q-50 -42 -60 -22M-84 -44Q-76 -32 -84 -16M-108 -28Q-102 -20 -108 -10
    leg_far: body 26 -20
      shape #8A6450 M16 -26L20 0L46 0C46 -8 40 -10 40 -26Z
    leg_1: body -24 -20
      shape #8A6450 M-38 -26L-36 0L-10 0C-12 -8 -16 -10 -14 -26Z
    *blades: body 0 -60
      rod wood 7 M-46 -126L-58 -150M8 -136L10 -164M-14 -90L-46 -126M8 -90L8 -136
      line steel 8 M-20 -94L-44 -122M8 -96L8 -130
      rod bronze 5 M-56 -120L-36 -134M-6 -134L22 -134
    head: body 38 -56
      shape #D8B48C M34 -82C62 -92 78 -66 118 -46C118 -36 106 -34 96 -36C72 -34 46 -34 36 -46Z
      oval ink 114 -43 6 5
      shape main M28 -86C50 -100 74 -88 84 -68L66 -72L60 -62L48 -70L38 -58Z
      shape glow M84 -62L60 -66C60 -52 76 -48 84 -62Z
      dot ink 74 -60 3.5
    body: puppet 0 -56
      shape main M-62 -36L-74 -48L-62 -58L-68 -76L-52 -80L-50 -98L-32 -98L-24 -114L-8 -106L6 -116L18 -102L36 -104L38 -88
        L54 -82L50 -66L62 -54L50 -42L54 -26L36 -22L28 -8L10 -14L-6 -4L-20 -14L-38 -8L-44 -22L-60 -22Z
      line main-48 3 M-56 -58Q-44 -48 -34 -62Q-24 -48 -12 -62Q0 -48 12 -62Q24 -48 36 -62Q42 -52 50 -56M-48 -82Q-36 -70 -26 -84
        Q-14 -70 -2 -86Q10 -70 22 -84Q32 -74 38 -80M-50 -34Q-38 -22 -26 -38Q-14 -24 -2 -38Q10 -24 22 -38Q32 -26 44 -36
      patch white/22 M-52 -80L-50 -98L-32 -98L-24 -114L-8 -106C-26 -100 -42 -86 -50 -66Z
    leg_near: body -2 -20
      shape #A87C60 M-16 -24L-14 2L14 2C14 -6 8 -8 8 -24Z`,
  },
  stump: {
    moves: ["breathe", "trudge", "thrash"],
    colors: ["#8E6E4E", "#4A7A8E", "#FFB545"],
    crown: "body 0 -134",
    limbs: `
    leg_far: puppet 28 -24
      shape main-25 M12 -34L8 0L26 -8L44 0L84 0C68 -10 56 -16 50 -32Z
    arm_far: body -44 -92
      rod main-15 13 M-42 -88L-84 -106L-98 -146M-84 -106L-118 -104
      shape #6FA24E M-98 -140C-120 -142 -124 -164 -112 -178C-98 -170 -90 -156 -98 -140ZM-112 -102C-126 -118 -142 -114 -150 -102
        C-142 -90 -124 -88 -112 -102Z
    *leaf: body 0 -120
      rod wood 9 M-10 -118C-20 -160 -50 -170 -62 -206M-34 -166L-84 -172M10 -118C16 -160 44 -172 60 -202M32 -166L78 -166M0 -124L2 -190
      oval #F5A0B8 -64 -206 20 17
      oval #F5A0B8 -90 -174 18 15
      oval #F5A0B8 62 -206 20 17
      oval #F5A0B8 86 -168 18 15
      oval #F9BCCB -30 -198 19 16
      oval #F9BCCB 30 -200 19 16
      oval #FFD6DE 0 -212 22 18
      dot #D8506E -64 -206 5
      dot #D8506E -30 -198 5
      dot #D8506E 0 -212 5
      dot #D8506E 30 -200 5
      dot #D8506E 62 -206 5
    body: puppet 0 -26
      shape main-25 M-46 -124L-38 -158L-24 -136L-10 -152L6 -134L24 -162L46 -124Z
      shape main M-50 -126C-40 -92 -42 -62 -54 -26Q0 -14 56 -26C44 -62 42 -92 52 -126Z
      oval #E8CB94 1 -126 51 14
      line #B48A54 3 M-30 -126C-30 -134 32 -134 32 -126C32 -118 -14 -118 -14 -126C-14 -129 14 -129 14 -125
      patch white/18 M-44 -112C-36 -88 -38 -60 -46 -34L-34 -30C-28 -60 -28 -88 -34 -110Z
      line main-45 3 M-30 -106L-28 -96M-36 -44L-32 -32M40 -54L44 -38M44 -108L42 -98M6 -104L6 -96
      patch ink M-24 -96L4 -86Q2 -64 -12 -66Q-24 -72 -24 -96ZM44 -96L18 -86Q20 -65 32 -66Q43 -72 44 -96Z
      dot glow -9 -78 7
      dot glow 30 -78 7
      shape ink M-14 -52L-4 -46L6 -54L16 -46L26 -53L36 -48Q28 -28 10 -28Q-10 -30 -14 -52Z
      shape #D8623E M-66 -56C-66 -70 -38 -70 -38 -56Z
      shape cream M-56 -56L-48 -56L-46 -44L-56 -44Z
    leg_near: puppet -22 -24
      shape main-10 M-50 -34C-52 -16 -68 -10 -82 0L-40 0L-28 -8L-14 0C-8 -12 -10 -24 -4 -34Z
    arm_near: body 46 -86
      rod main 15 M44 -82L88 -88L112 -126M88 -88L126 -80
      shape #7FB45A M108 -120C92 -138 100 -158 118 -166C130 -152 126 -132 108 -120ZM122 -80C130 -96 150 -96 158 -82C150 -68 132 -66 122 -80Z
      shape metal M58 -98L72 -98L74 -72L60 -70Z`,
  },
  centipede: {
    moves: ["breathe", "ripple", "rear"],
    colors: ["#7E4A44", "#3E6AA8", "#FFE27A"],
    crown: "head 70 -120",
    limbs: `
    seg_1: puppet -104 -20
      rod #E8A23A 5 M-112 -28L-150 -44M-114 -20L-152 -14M-100 -18L-108 0
      oval main-20 -104 -24 20 17
    *flame_1: seg_1 -104 -38
      shape cream M-110 -36L-98 -36L-98 -58L-110 -58Z
      patch #FFB545 M-104 -84C-92 -70 -94 -60 -104 -59C-114 -60 -116 -70 -104 -84Z
    seg_2: puppet -72 -24
      rod #E8A23A 5 M-76 -20L-84 0M-62 -20L-58 0
      oval main-10 -72 -30 24 21
    *flame_2: seg_2 -72 -50
      shape cream M-78 -48L-66 -48L-66 -76L-78 -76Z
      patch #FFB545 M-72 -104C-58 -88 -60 -78 -72 -77C-84 -78 -86 -88 -72 -104Z
    seg_3: puppet -36 -26
      rod #E8A23A 5 M-42 -20L-50 0M-26 -20L-20 0
      oval main -36 -34 26 24
    *flame_3: seg_3 -36 -58
      shape cream M-43 -56L-29 -56L-29 -88L-43 -88Z
      patch #FFB545 M-36 -118C-20 -100 -22 -90 -36 -89C-50 -90 -52 -100 -36 -118Z
    body: puppet 2 -28
      rod #E8A23A 5 M-4 -20L-12 0M12 -20L20 0
      oval main+6 2 -38 28 26
    *flame_4: body 2 -64
      shape cream M-6 -62L10 -62L10 -98L-6 -98Z
      patch #FFB545 M2 -130C20 -110 18 -100 2 -99C-14 -100 -16 -110 2 -130Z
    neck: puppet 20 -36
      rod #E8A23A 5 M44 -44L70 -36M52 -66L82 -56
      oval main 34 -56 27
      shape metal M12 -66Q34 -50 60 -60L58 -48Q34 -38 12 -54Z
    head: neck 44 -76
      line ink 5 M56 -122C50 -150 24 -164 2 -158M84 -122C92 -148 118 -160 138 -150
      shape cream M58 -76C56 -60 64 -48 78 -46C72 -56 72 -66 74 -74ZM96 -78C104 -68 104 -54 94 -46C94 -58 88 -66 82 -74Z
      shape main+12 M32 -98C32 -128 104 -132 108 -98C108 -78 90 -68 70 -68C48 -68 34 -78 32 -98Z
      patch white/25 M42 -102C44 -116 60 -122 74 -122C60 -116 52 -108 50 -96Z
      shape glow M48 -108L74 -98Q70 -84 59 -88Q49 -93 48 -108ZM104 -108L84 -98Q86 -85 95 -88Q103 -93 104 -108Z`,
  },
  cloud: {
    moves: ["hover", "billow", "thunder"],
    colors: ["#7C8CAA", "#6A4AB0", "#FFE95A"],
    crown: "body 0 -146",
    limbs: `
    lash: body 60 -84
      shape #FFE95A M62 -96L112 -84L98 -66L142 -58L126 -40L166 -18L104 -32L116 -48L72 -56L86 -74Z
    *emblem: body 0 -104
      rod bronze 6 M-96 -72C-110 -210 110 -210 96 -72
      oval red -98 -92 19 20
      dot cream -98 -92 12
      oval red -76 -150 19 20
      dot cream -76 -150 12
      oval red 0 -178 19 20
      dot cream 0 -178 12
      oval red 76 -150 19 20
      dot cream 76 -150 12
      oval red 98 -92 19 20
      dot cream 98 -92 12
    tail: body -66 -84
      shape main-12 M-60 -66C-78 -52 -104 -60 -104 -76C-124 -80 -122 -104 -104 -104C-96 -118 -70 -112 -62 -98Z
    legs: body 0 -56
      shape glow M-38 -60L-46 -34L-34 -36L-44 -8L-14 -42L-26 -40L-16 -60ZM22 -60L14 -36L26 -38L18 -14L46 -44L34 -42L44 -60Z
    body: puppet 0 -90
      shape main M-62 -58C-92 -58 -92 -100 -64 -102C-68 -132 -30 -146 -14 -130C0 -158 46 -148 48 -122C82 -128 96 -86 70 -74
        C74 -52 44 -44 30 -54C14 -40 -14 -42 -24 -54C-38 -44 -56 -46 -62 -58Z
      patch ink/22 M-72 -72C-56 -62 -40 -70 -28 -66C-10 -58 10 -58 28 -66C44 -70 60 -66 74 -80C76 -58 50 -44 30 -54C14 -40 -14 -42 -24 -54
        C-38 -44 -72 -46 -72 -72Z
      patch white/35 M-54 -104C-56 -122 -36 -134 -20 -126C-34 -122 -42 -114 -44 -102ZM-4 -132C6 -144 28 -144 36 -130C24 -134 10 -134 2 -126Z
      shape glow M-26 -108L6 -97Q2 -80 -12 -84Q-25 -90 -26 -108ZM56 -108L26 -97Q29 -81 43 -84Q55 -90 56 -108Z
      dot ink -8 -94 4
      dot ink 39 -94 4
      shape ink M-4 -70L4 -76L12 -70L20 -76L28 -70L36 -74Q30 -58 16 -58Q0 -58 -4 -70Z`,
  },
} satisfies Record<string, Monster>;

/**
 * The exact names survive because the table is checked with `satisfies`; annotating it as
 * `Record<string, Monster>` would turn this type into plain `string`.
 */
export type WildMonster = keyof typeof WILD_MONSTERS;
