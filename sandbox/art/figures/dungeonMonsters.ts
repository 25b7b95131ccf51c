/** Met first outside the chapters, such as in dungeons. */
import type { Monster } from "./monsters";

/**
 * Limbs are listed from back to front, and that order becomes the drawing order. Joints are given
 * in whole-figure coordinates: the wolf's tail at -58 -78 hangs on a body at 0 -70, so `skeleton`
 * stores its bone at -58 -8. `main`, `metal` and `glow` aren't in `PALETTE`, so `draw` must
 * receive them as extra colours. `readLimbs` accepts only word characters before the colon, so the
 * asterisk of names such as `*scarf` must be removed first. Wrapped paths must continue with a
 * capital letter, because a lowercase one starts a new row. `crown` begins with a limb of the same
 * entry.
 */
export const DUNGEON_MONSTERS = {
  wolf: {
    moves: ["breathe", "gallop", "ram"],
    colors: ["#8B8F98", "#5F7FA8", "#FFD24A"],
    crown: "head 50 -140",
    limbs: `
    tail: body -58 -78
      shape main M-54 -90C-76 -104 -92 -100 -104 -128C-118 -92 -96 -60 -54 -66Z
      patch cream M-103 -122C-108 -108 -108 -98 -104 -88L-98 -98L-90 -94L-92 -106C-97 -110 -100 -116 -103 -122Z
    leg_1: puppet 36 -50
      shape main-35 M26 -56L32 0L56 0C54 -8 48 -10 46 -14L50 -56Z
    leg_3: puppet -30 -50
      shape main-35 M-44 -56L-36 -22L-38 0L-14 0C-16 -8 -20 -10 -20 -16L-16 -56Z
    body: puppet 0 -70
      shape main M-68 -74C-68 -98 -30 -104 6 -108C38 -112 58 -96 56 -66C52 -40 18 -40 -6 -46C-30 -50 -66 -42 -68 -74Z
      patch main-30 M-58 -90C-40 -102 -10 -104 10 -106L2 -90L-8 -98L-18 -84L-28 -96L-40 -82L-46 -92Z
    *scarf: body 20 -98
      shape red M34 -112C-10 -136 -60 -118 -112 -158L-110 -130L-138 -128L-120 -108L-146 -94C-90 -82 -20 -76 24 -74Z
      line bronze 5 M-96 -130C-50 -108 -10 -112 28 -98
    leg_2: puppet 14 -50
      shape main M4 0L0 -48C-2 -70 32 -70 30 -48L22 -14C26 -10 32 -8 32 0Z
    leg_4: puppet -52 -52
      shape main M-68 0L-66 -24L-72 -52C-76 -80 -32 -80 -34 -52L-48 -20C-46 -10 -40 -8 -40 0Z
    head: body 34 -92
      shape cream M14 -104L2 -84L16 -82L12 -62L28 -68L34 -48L46 -64L60 -56L66 -86Z
      shape main-25 M54 -132L70 -164L80 -124Z
      shape main M18 -122L18 -166L48 -136Z
      shape #7A2A2A M58 -92L104 -94L100 -78C88 -68 68 -70 56 -80Z
      patch white M74 -94L79 -82L84 -94ZM90 -94L95 -82L100 -94Z
      shape main M12 -112C16 -142 66 -148 82 -120L112 -110C118 -100 112 -92 102 -92L66 -92C54 -76 10 -80 12 -112Z
      oval ink 110 -107 6 5
      shape glow M74 -114L46 -122C46 -104 64 -100 74 -114Z
      dot ink 62 -112 3.5
      line ink 5 M40 -127L76 -119`,
  },
  bear: {
    moves: ["breathe", "stomp", "smash"],
    colors: ["#6E5040", "#A8642E", "#FFD24A"],
    crown: "head 12 -168",
    limbs: `
    leg_near: puppet -24 -34
      shape main-20 M-46 -40L-46 0L-4 0C-4 -10 -10 -12 -10 -40Z
    leg_far: puppet 26 -34
      shape main-20 M10 -40L12 0L54 0C54 -10 46 -12 44 -40Z
    *tassel: body -94 -132
      shape #F0B040 M-100 -118C-130 -112 -138 -66 -108 -54C-74 -58 -72 -104 -100 -118Z
      line #A8642E 3 M-126 -96Q-102 -84 -80 -96M-130 -78Q-104 -66 -78 -80
      dot ink -104 -74 6 5
    *log: body 0 -132
      shape wood M-118 -134L108 -156L112 -124L-114 -102Z
      line wood-40 3 M-80 -126L-30 -131M30 -146L84 -150M-60 -114L-34 -116
      oval #E8CB94 -116 -118 10 16
      oval #FFD24A -142 -140 8 6
      oval #FFD24A -74 -160 8 6
      oval #FFD24A 92 -178 8 6
    arm_near: body 44 -100
      shape main-20 M36 -112C66 -112 84 -86 82 -56C70 -44 54 -50 48 -62Z
      shape horn M60 -52L64 -36L70 -50L78 -38L81 -56Z
    body: puppet 0 -34
      shape main M-54 -60C-58 -100 -34 -122 2 -122C40 -122 60 -98 56 -60C52 -18 -50 -18 -54 -60Z
      patch cream M-16 -96Q10 -74 40 -96Q34 -64 10 -64Q-12 -66 -16 -96Z
      shape metal M-53 -52Q2 -38 55 -52L50 -38Q2 -24 -48 -38Z
    head: body 8 -116
      oval main -22 -160 15
      oval main 46 -160 14
      dot #E8B090 -22 -160 7
      shape main M-32 -130C-34 -178 56 -180 56 -130C54 -94 -30 -94 -32 -130Z
      oval #EBCFA0 24 -118 23 16
      dot ink 28 -126 8 6
      line ink 3 M12 -112Q24 -118 40 -112
      patch white M14 -113L18 -104L22 -115ZM31 -115L35 -104L39 -113Z
      shape glow M-14 -148L10 -140Q6 -128 -5 -132Q-14 -136 -14 -148ZM50 -148L30 -140Q33 -130 43 -134Q50 -138 50 -148Z
    arm_far: body -42 -100
      shape main+8 M-32 -112C-66 -112 -82 -84 -76 -54C-62 -42 -44 -48 -38 -64Z
      shape horn M-74 -52L-70 -34L-62 -47L-54 -34L-48 -50Z`,
  },
  spider: {
    moves: ["swell", "gallop", "pounce"],
    colors: ["#5A5468", "#8A4AB8", "#FFE27A"],
    crown: "head 40 -98",
    limbs: `
    *web: body -16 -100
      patch white/40 M74 -82L35 -23L-34 -10L-93 -49L-106 -118L-67 -177L2 -190L61 -151Z
      line #F4FAFC 4 M74 -82L35 -23L-34 -10L-93 -49L-106 -118L-67 -177L2 -190L61 -151ZM49 -87L21 -45L-29 -35L-71 -63L-81 -113L-53 -155L-3 -165L39 -137ZM24 -92L6 -66L-24 -60L-50 -78L-56 -108L-38 -134L-8 -140L18 -122ZM-16 -100L81 -80M-16 -100L39 -17M-16 -100L-36 -3M-16 -100L-99 -45M-16 -100L-113 -120M-16 -100L-71 -183M-16 -100L4 -197M-16 -100L67 -155
    leg_1: puppet 30 -54
      rod main-35 7 M30 -54L80 -92L102 -2
    leg_3: puppet -4 -54
      rod main-35 7 M-4 -54L-70 -70L-96 -2
    body: puppet 0 -56
      oval main -34 -84 54 48
      patch white/25 M-76 -96C-70 -118 -48 -128 -28 -126C-48 -118 -62 -106 -66 -86Z
      shape #F0C05A M-54 -108L-22 -110L-34 -90L-18 -70L-52 -68L-42 -88Z
    leg_4: puppet 0 -48
      rod main 8 M4 -48L-36 -56L-54 -2
    head: body 22 -58
      shape cream M30 -38L34 -14L46 -36ZM54 -38L62 -16L68 -42Z
      oval main+10 40 -64 36 32
      oval glow 34 -64 9 10
      oval glow 60 -64 8 9
      dot glow 22 -80 4
      dot glow 42 -84 4
      dot glow 58 -83 3.5
      line ink 5 M22 -76L46 -68M70 -76L52 -69
    leg_2: puppet 12 -42
      rod main 8 M12 -44L-4 -34L4 -2`,
  },
  bat: {
    moves: ["hover", "glide", "swoop"],
    colors: ["#5A4A58", "#B03A4E", "#FFE27A"],
    crown: "body 8 -132",
    limbs: `
    *moon: body 6 -100
      oval #FFF3C0>#F0C050 6 -108 80
      dot #D8A040/50 -32 -150 10
      dot #D8A040/50 44 -148 14 12
      dot #D8A040/50 -44 -74 12
    arm_far: body 30 -98
      shape main-35 M28 -104L62 -146L104 -116Q88 -108 92 -86Q74 -92 68 -68Q52 -82 34 -70Z
      line main-60 2.5 M62 -142L90 -90M62 -142L67 -74
    arm_near: body -22 -98
      shape main-20 M-20 -104L-58 -152L-108 -120Q-88 -110 -94 -86Q-72 -92 -66 -66Q-48 -82 -26 -68Z
      line main-55 2.5 M-58 -148L-92 -90M-58 -148L-65 -72
    body: puppet 0 -86
      rod main-35 4 M-8 -52L-12 -34M18 -52L20 -34
      shape main M-28 -112L-34 -160L-2 -128ZM42 -112L50 -158L18 -128Z
      oval main 6 -90 42 44
      patch cream M-20 -62Q6 -76 34 -62Q6 -38 -20 -62Z
      shape glow M-18 -108L6 -99Q2 -86 -9 -90Q-18 -95 -18 -108ZM42 -108L20 -99Q23 -87 34 -91Q42 -96 42 -108Z
      shape ink M-6 -80Q14 -86 32 -80Q14 -64 -6 -80Z
      patch white M0 -81L4 -68L9 -82ZM18 -82L23 -68L27 -81Z`,
  },
  rat: {
    moves: ["breathe", "sprint", "pounce"],
    colors: ["#9A8A7A", "#B0A4A0", "#FFD24A"],
    crown: "head 26 -126",
    limbs: `
    *coin: body -34 -100
      oval bronze -38 -104 72
      line #84501F 5 M-38 -164C-118 -164 -118 -44 -38 -44C42 -44 42 -164 -38 -164Z
      shape #84501F M-96 -112L-82 -112L-82 -98L-96 -98Z
    scarf: body -24 -34
      rod #E8A8A0 4 M-22 -34C-52 -20 -74 -26 -84 -48
    leg_far: puppet 10 -24
      shape #E8A8A0 M2 -28L2 0L28 0C26 -8 18 -8 16 -28Z
    leg_near: puppet -10 -24
      shape #E8A8A0 M-18 -28L-18 0L8 0C6 -8 -2 -8 -4 -28Z
    sack: body -10 -88
      oval bronze -50 -138 13
      oval bronze -30 -142 12
      shape #C8452E M-62 -134L-18 -136L-26 -122C0 -108 2 -56 -40 -52C-92 -52 -92 -108 -56 -122Z
      line bronze 5 M-58 -122L-24 -122
      oval bronze -48 -86 17
      shape #84501F M-53 -91L-43 -91L-43 -81L-53 -81Z
    body: puppet 0 -26
      shape main M-26 -42C-28 -76 -8 -92 10 -90C34 -84 36 -56 28 -36C18 -14 -22 -16 -26 -42Z
      patch cream M6 -70C28 -70 30 -48 22 -34C10 -22 -4 -34 -4 -48Z
      rod main 8 M6 -62L-10 -80
    head: body 14 -84
      oval main 46 -128 14
      shape main M-6 -100C-6 -130 40 -134 56 -110L82 -96C74 -80 52 -74 28 -74C6 -74 -6 -84 -6 -100Z
      oval main -2 -126 19
      dot #E8A8A0 -1 -125 11
      oval #E8808A 80 -96 6
      shape white M56 -80L58 -68L66 -70L66 -83Z
      patch #33262F M10 -114L52 -114L60 -100L14 -94Z
      dot white 40 -105 8 6
      dot ink 36 -105 3.5
      line ink 2 M62 -90L44 -88M62 -87L46 -81`,
  },
  urn: {
    moves: ["swell", "hop", "pounce"],
    colors: ["#B8764A", "#3E8F86", "#9FF4E0"],
    crown: "leaf 0 -136",
    limbs: `
    *smoke: body 0 -110
      patch #6A4AB0/85 M-30 -108C-56 -134 -84 -126 -104 -160C-84 -156 -74 -162 -68 -172C-70 -206 -36 -226 -6 -246C-8 -230 8 -230 16 -242
        C20 -224 70 -206 68 -172C74 -162 84 -156 104 -160C84 -126 56 -134 30 -108Z
      patch #B8A0F0/60 M-52 -176C-50 -200 -26 -212 -10 -222C-26 -204 -36 -190 -36 -168Z
      patch #FFF3D9 M-38 -202L-14 -192Q-20 -180 -30 -184ZM40 -202L16 -192Q22 -180 32 -184Z
    leg_far: puppet 22 -14
      shape main-35 M14 -22L18 0L38 0L36 -26Z
    leg_near: puppet -22 -14
      shape main-35 M-36 -26L-38 0L-18 0L-14 -22Z
    body: puppet 0 -14
      rod main-20 7 M-34 -98C-72 -106 -74 -70 -52 -62M34 -98C72 -106 74 -70 52 -62
      shape main M-28 -112L28 -112L26 -100C64 -88 66 -34 30 -14L-30 -14C-66 -34 -64 -88 -26 -100Z
      patch white/25 M-46 -62C-44 -80 -34 -90 -22 -94C-32 -80 -36 -62 -34 -42Z
      line cream 3 M-42 -34L-30 -26L-18 -34L-6 -26L6 -34L18 -26L30 -34L40 -28
      shape glow M-18 -80L6 -72Q2 -58 -9 -62Q-18 -67 -18 -80ZM44 -80L20 -72Q23 -58 35 -62Q44 -67 44 -80Z
      shape ink M-10 -50L0 -54L8 -48L16 -54L24 -48L36 -52L26 -40L2 -40Z
      line main-55 2.5 M-6 -100L-12 -92L-4 -86
    leaf: body -30 -114
      glow glow/70 4 -116 40 14
      shape metal M-36 -114L36 -122Q26 -140 -2 -138Q-28 -134 -36 -114Z
      oval metal -2 -141 7`,
  },
  scorpion: {
    moves: ["breathe", "gallop", "bite"],
    colors: ["#B08A4A", "#C8502E", "#C8FF7A"],
    crown: "body 28 -70",
    limbs: `
    leg_1: puppet 16 -28
      rod main-35 5 M16 -28L36 -22L42 -2
    leg_3: puppet -26 -28
      rod main-35 5 M-26 -28L-12 -18L-12 -2
    *hair: body -54 -40
      oval main-20 -78 -46 16
      oval main-20 -96 -64 15
      oval main-20 -104 -88 14
      oval main-20 -102 -114 14
      shape horn M-84 -162C-64 -160 -52 -144 -54 -124C-62 -136 -72 -140 -84 -138Z
      oval metal -92 -142 16
    neck: body -50 -44
      oval main -66 -58 18
      oval main -76 -84 16
      oval main -70 -109 15
      oval main -52 -127 14
      shape horn M-22 -142C-4 -140 6 -126 6 -110C-2 -120 -12 -122 -22 -122Z
      oval metal -28 -133 15 14
    arm_far: body 34 -46
      rod main-20 8 M34 -46L60 -62
      shape main-20 M52 -62C52 -92 84 -98 100 -78L78 -74L96 -60C84 -46 60 -48 52 -62Z
    body: puppet 0 -36
      shape main M-64 -38C-62 -68 -10 -74 24 -70C56 -68 60 -28 36 -20L-44 -18C-58 -20 -64 -28 -64 -38Z
      line main-45 3 M-42 -62Q-50 -40 -40 -20M-22 -68Q-30 -42 -20 -20M-2 -70Q-10 -44 0 -20
      shape glow M8 -58L27 -51Q24 -40 15 -43Q8 -47 8 -58ZM50 -57L34 -51Q36 -41 44 -44Q50 -48 50 -57Z
    leg_2: puppet -4 -26
      rod main 5 M-4 -26L10 -16L12 -2
    leg_4: puppet -42 -26
      rod main 5 M-40 -26L-56 -18L-60 -2
    arm_near: body 28 -28
      rod main 8 M28 -28L56 -24
      shape main+10 M50 -24C52 -54 88 -56 104 -36L80 -32L98 -16C84 -2 56 -8 50 -24Z`,
  },
  automaton: {
    moves: ["breathe", "stomp", "smash"],
    colors: ["#A87848", "#B8803E", "#FFC24A"],
    crown: "head 4 -168",
    limbs: `
    *wheel: body 0 -112
      shape bronze M84 -129L105 -125L105 -99L84 -95L78 -76L93 -61L77 -39L58 -49L42 -37L45 -16L20 -8L10 -27L-10 -27L-20 -8L-45 -16L-42 -37L-58 -49L-77 -39L-93 -61L-78 -76L-84 -95L-105 -99L-105 -125L-84 -129L-78 -148L-93 -163L-77 -185L-58 -175L-42 -187L-45 -208L-20 -216L-10 -197L10 -197L20 -216L45 -208L42 -187L58 -175L77 -185L93 -163L78 -148Z
      oval main-30 0 -112 66
    leg_near: puppet -24 -36
      shape main-30 M-36 -40L-34 -14L-46 -12L-46 0L-8 0L-12 -40Z
    leg_far: puppet 24 -36
      shape main-30 M12 -40L10 0L50 0L50 -12L36 -14L36 -40Z
    arm_far: body -50 -108
      rod main-20 14 M-50 -108L-70 -70
      shape main-20 M-92 -72L-52 -68L-54 -34L-94 -38Z
      line metal 5 M-90 -62L-55 -58M-91 -48L-56 -44
    body: puppet 0 -36
      shape main M-50 -122L50 -122L40 -34L-40 -34Z
      line main-45 2.5 M-26 -120L-21 -36M26 -120L21 -36
      shape #C8452E M-42 -50L42 -50L46 -24L16 -28L0 -18L-16 -28L-46 -24Z
      shape metal M-7 -114L7 -114L9 -104L19 -108L27 -98L20 -90L29 -84L24 -72L14 -74L12 -62L-12 -62L-14 -74L-24 -72
        L-29 -84L-20 -90L-27 -98L-19 -108L-9 -104Z
      oval glow 0 -86 11
      shape metal M-68 -104C-68 -132 -40 -132 -34 -122L-38 -100Z
    head: body 4 -122
      shape main+10 M-24 -162L32 -162L32 -122L-24 -122Z
      shape metal M-34 -158Q4 -184 42 -158L38 -152L-30 -152Z
      patch ink M-16 -148L30 -148L30 -136L-16 -136Z
      dot glow -2 -142 6 4
      dot glow 20 -142 6 4
      line ink 2.5 M-4 -131L-4 -124M6 -131L6 -124M16 -131L16 -124
    arm_near: body 52 -108
      rod main 14 M52 -108L74 -68
      shape main M54 -68L96 -74L100 -34L58 -30Z
      line metal 5 M57 -58L95 -63M58 -42L97 -47
      shape metal M70 -104C70 -132 42 -132 36 -122L40 -100Z`,
  },
  ram: {
    moves: ["breathe", "gallop", "ram"],
    colors: ["#E8DFCC", "#6A6478", "#FFB545"],
    crown: "head 54 -118",
    limbs: `
    tail: body -60 -76
      oval main -68 -78 12
    leg_1: puppet 34 -36
      shape #4A3A3A M26 -42L30 0L46 0L46 -42Z
    leg_3: puppet -26 -36
      shape #4A3A3A M-36 -42L-32 0L-16 0L-16 -42Z
    leg_2: puppet 12 -36
      shape #6A5450 M2 -42L6 0L22 0L24 -42Z
    leg_4: puppet -46 -36
      shape #6A5450 M-56 -42L-54 0L-38 0L-34 -42Z
    body: puppet 0 -62
      shape main M-62 -52C-78 -62 -72 -88 -54 -90C-52 -112 -26 -114 -18 -104C-6 -120 20 -116 26 -102C50 -108 62 -84 52 -68
        C60 -48 44 -30 26 -36C16 -22 -8 -24 -14 -34C-28 -22 -62 -26 -62 -52Z
      line main-30 3 M-46 -70C-50 -84 -32 -86 -32 -74M-18 -54C-22 -68 -4 -70 -4 -58M-8 -86C-10 -98 6 -100 6 -90
    *horns: head 54 -108
      rod bronze 13 M42 -106C36 -150 -4 -150 -16 -196M72 -108C90 -146 70 -172 92 -206
      line #84501F 3 M32 -132L44 -126M18 -148L26 -140M0 -162L8 -154M74 -136L88 -134M74 -156L86 -158M76 -176L90 -178
    head: body 40 -76
      shape #7A605A M32 -92C36 -116 72 -116 82 -94L96 -66C96 -52 80 -46 66 -52C44 -56 30 -70 32 -92Z
      shape main M38 -104C36 -122 56 -124 60 -116C70 -124 84 -114 78 -100C66 -106 52 -106 38 -104Z
      rod metal+25 13 M46 -106C22 -124 2 -98 14 -78C24 -64 42 -74 34 -88
      shape glow M82 -84L58 -92C58 -74 74 -72 82 -84Z
      dot ink 71 -82 3
      dot ink 89 -64 3`,
  },
  hedgehog: {
    moves: ["swell", "hop", "pounce"],
    colors: ["#7A5A3E", "#3E7A9A", "#FFD24A"],
    crown: "body 6 -112",
    limbs: `
    leg_far: puppet 26 -12
      shape #C8A078 M16 -16L18 0L40 0C40 -8 34 -10 34 -18Z
    leg_near: puppet -20 -12
      shape #C8A078 M-30 -16L-30 0L-8 0C-8 -8 -14 -10 -12 -18Z
    body: puppet 0 -10
      shape main M-44 -12L-74 -18L-58 -34L-82 -52L-58 -60L-72 -88L-44 -84L-44 -114L-20 -98L-6 -124L10 -100L34 -114
        L36 -88L56 -86L40 -40L20 -10Z
      line main+35 3 M-36 -36L-52 -40M-32 -58L-48 -70M-18 -76L-28 -92M2 -82L-2 -100
      shape #EBCFA0 M-10 -38C-12 -72 28 -86 50 -62L76 -42C70 -22 50 -10 24 -10C2 -10 -10 -22 -10 -38Z
      oval ink 75 -42 5
      oval #EBCFA0 2 -68 9
      shape glow M48 -50L22 -58C22 -40 40 -38 48 -50Z
      dot ink 37 -48 3
      line ink 4 M17 -62L50 -54
      line ink 3 M40 -25L58 -28
    *fruit: body -30 -90
      shape #5F9A48 M-56 -104C-60 -120 -44 -130 -32 -124C-34 -112 -44 -104 -56 -104ZM-80 -60C-96 -66 -98 -82 -88 -90C-78 -84 -74 -72 -80 -60Z
      oval red -56 -90 20 18
      oval #F0A030 -82 -46 18 16
      oval #8A4AB8 -26 -118 16
      oval red 46 -100 15 14
      dot white/60 -62 -96 5 4
      dot white/60 -87 -51 4 3`,
  },
  bell: {
    moves: ["hover", "glide", "swoop"],
    colors: ["#6E9A8A", "#D0A040", "#FFF2B0"],
    crown: "body 0 -150",
    limbs: `
    *tassel: body 0 -140
      rod red 7 M-72 -126Q0 -176 72 -126
      shape #F7E7A8 M-86 -124L-58 -124L-56 -60L-72 -68L-88 -60ZM58 -124L86 -124L88 -60L72 -68L56 -60Z
      line red 4 M-80 -112L-64 -112M-72 -112L-72 -82M-80 -98L-64 -98M64 -112L80 -112M72 -112L72 -82M64 -98L80 -98
    tail: body 0 -44
      rod metal 4 M0 -48L0 -24
      oval metal 0 -20 10
    scarf: body 0 -150
      rod red 5 M-4 -152C-30 -170 -44 -140 -70 -152
    body: puppet 0 -90
      rod metal 6 M-12 -136C-16 -162 16 -162 12 -136
      shape main M-36 -110C-36 -150 36 -150 36 -110C38 -80 42 -62 56 -42L34 -36L18 -44L0 -34L-18 -44L-34 -36L-56 -42
        C-42 -62 -38 -80 -36 -110Z
      patch white/25 M-28 -112C-28 -128 -18 -134 -8 -136C-20 -122 -22 -90 -30 -62Z
      line main-45 3 M-35 -116Q0 -108 35 -116M-45 -58Q0 -48 45 -58
      dot main-40 -12 -124 3
      dot main-40 2 -123 3
      dot main-40 16 -124 3
      shape glow M-20 -100L2 -92Q-1 -80 -11 -83Q-20 -88 -20 -100ZM34 -100L13 -92Q16 -80 26 -83Q34 -88 34 -100Z
      oval ink 8 -70 9 6`,
  },
  parasol: {
    moves: ["breathe", "hop", "whirl"],
    colors: ["#D8705A", "#7A5AC0", "#FFE9A0"],
    crown: "body 0 -160",
    limbs: `
    *hem: body 0 -90
      shape main-22 M0 -112C54 -106 104 -74 120 -32Q98 -42 80 -22Q54 -36 28 -20Q0 -34 -28 -20Q-54 -36 -80 -22Q-98 -42 -120 -32
        C-104 -74 -54 -106 0 -112Z
      line cream 5 M-102 -62Q0 -96 102 -62
      rod bronze 2 M-112 -34L-112 -20M112 -34L112 -20
      oval #FF8A3A -112 -8 12 14
      oval #FF8A3A 112 -8 12 14
    pole: puppet 0 -50
      rod wood 7 M0 -70L0 -10
      shape wood M-14 -12L24 -12L24 -2L-14 -2Z
    scarf: body -66 -74
      rod bronze 3 M-66 -76L-68 -54
      shape cream M-75 -56L-61 -56L-62 -30L-76 -32Z
    body: puppet 0 -66
      shape metal M-8 -168L8 -168L10 -152L-10 -152Z
      shape main M0 -158C30 -146 62 -110 74 -72Q58 -80 46 -62Q30 -74 16 -58Q0 -72 -16 -58Q-30 -74 -46 -62Q-58 -80 -74 -72
        C-62 -110 -30 -146 0 -158Z
      line main-40 2.5 M0 -156Q-32 -116 -46 -64M0 -156Q32 -116 46 -64M0 -156L-16 -60M0 -156L16 -60
      line cream 5 M-26 -136Q0 -128 26 -136
      shape glow M-30 -114L-4 -105Q-8 -92 -20 -96Q-30 -101 -30 -114ZM38 -114L12 -105Q16 -92 28 -96Q38 -101 38 -114Z
      shape ink M-16 -86Q4 -90 26 -86Q4 -68 -16 -86Z
      patch white M-8 -87L-4 -79L0 -88ZM10 -88L14 -79L18 -87Z`,
  },
  ogre: {
    moves: ["breathe", "stomp", "smash"],
    colors: ["#5A8A7A", "#3E8A96", "#FFD24A"],
    crown: "head 10 -178",
    limbs: `
    *jar: body -64 -150
      shape #8A5238 M-92 -222L-50 -222L-48 -208C-16 -196 -16 -126 -50 -112L-92 -112C-126 -126 -126 -196 -94 -208Z
      shape red M-96 -230L-46 -230L-40 -212L-102 -212Z
      shape #F7E7A8 M-100 -190L-74 -198L-66 -172L-92 -164Z
      line ink 3 M-90 -186L-78 -174M-78 -188L-88 -172
    leg_near: puppet -26 -36
      shape main-20 M-46 -42L-46 0L-4 0C-4 -10 -12 -12 -10 -42Z
    leg_far: puppet 28 -36
      shape main-20 M10 -42L14 0L56 0C56 -10 46 -12 46 -42Z
    arm_near: body 50 -108
      shape wood M72 -48L82 -50L112 -132C116 -152 86 -162 80 -140Z
      shape horn M108 -124L124 -122L111 -136ZM100 -104L116 -100L104 -116ZM96 -150L104 -166L108 -146Z
      shape main-15 M40 -120C70 -120 90 -92 92 -64C82 -48 62 -52 56 -68Z
    body: puppet 0 -36
      shape main M-60 -104C-50 -134 52 -134 60 -104L50 -40L-50 -40Z
      patch main+30 M-22 -96Q8 -108 38 -96C44 -64 30 -52 8 -52C-14 -52 -28 -66 -22 -96Z
      shape #E8A23A M-53 -54Q0 -44 53 -54L58 -24L34 -30L18 -16L0 -28L-20 -16L-34 -30L-58 -24Z
      line ink 4 M-38 -48L-34 -38M-14 -46L-16 -34M12 -46L14 -34M36 -48L34 -38
    head: body 8 -120
      shape #C8452E M-30 -118L-56 -128L-42 -142L-58 -162L-34 -164L-36 -186L-12 -178L4 -194L20 -178L44 -184L44 -164L60 -152
        L48 -124Z
      shape horn M-22 -160C-40 -168 -46 -186 -40 -202C-32 -186 -20 -180 -8 -174ZM42 -160C60 -168 66 -186 60 -202
        C52 -186 40 -180 28 -174Z
      shape main M-30 -136C-30 -182 52 -182 52 -136C52 -94 -30 -94 -30 -136Z
      oval cream 14 -146 17 14
      dot glow 17 -145 9
      dot ink 18 -145 3.5 7
      line ink 6 M-8 -164L14 -157L36 -164
      shape ink M-12 -122Q14 -128 40 -122Q14 -102 -12 -122Z
      shape white M-10 -116L-8 -134L0 -114ZM28 -114L36 -134L38 -116Z
    arm_far: body -50 -108
      shape main+8 M-40 -122C-74 -120 -88 -88 -84 -54C-72 -38 -48 -44 -44 -64Z
      shape metal M-86 -78L-44 -76L-45 -64L-85 -64Z`,
  },
} satisfies Record<string, Monster>;

/**
 * The union of the keys above, so a new entry extends it without a second list to maintain. This
 * depends on `satisfies`, which checks each entry against `Monster` but keeps the literal keys.
 * Had the object been annotated as `Record<string, Monster>` instead, `keyof` would yield plain
 * `string`, and a misspelled name would pass the type check. Renaming a key therefore turns
 * outdated literals of this type into compile errors.
 */
export type DungeonMonster = keyof typeof DUNGEON_MONSTERS;
