/*
 * Turns short text drawings into animated monster figures in three ranks. Each table entry holds
 * moves, three colours, a crown position and limb notation; monster() picks colours by rank, keeps
 * or cuts the starred limbs, adds shadow, crown and marker bones as text, and only then has the
 * whole string read into limbs and joined with its motions. The bandit has no table entry and
 * takes its own path through the human builder. The same tables also yield the list of kinds, so
 * the order of their keys matters as much as their content. Nothing here changes after loading.
 */
import { bodyMotions, type Moves } from "./bodyMotions";
import { DUNGEON_MONSTERS, type DungeonMonster } from "./dungeonMonsters";
import { type Figure, figure } from "./figure";
import { PALETTE, readLimbs } from "./figureNotation";
import { HOMELY_MONSTERS, type HomelyMonster } from "./homelyMonsters";
import { EXPRESSION, human } from "./humans";
import { markerBones, shadow } from "./shadowAndMarkerBones";
import { WILD_MONSTERS, type WildMonster } from "./wildMonsters";

/**
 * One entry of a monster table. It is pure data: rank is not stored here but applied by monster(),
 * so one entry must work for common, elite and chief alike. That means the limb text has to remain
 * a complete figure when the starred parts are cut out.
 */
export interface Monster {
  /**
   * Three move names handed unchanged to bodyMotions, in the order standing, running, attacking.
   * bodyMotions gets only these names and not the limbs, so bone names in the notation are the
   * only link between a drawing and its movement. Renaming a limb such as `body` or `leg_near` can
   * therefore detach it from its motion without a type error.
   */
  moves: Moves;
  /**
   * Order matters, since all three are plain strings and a swap would still compile. The first
   * becomes `main` for common monsters, the second becomes `main` for both elites and chiefs, and
   * the third becomes `glow` for common and elite ones. A chief ignores the third and takes a
   * fixed red instead.
   */
  colors: [natural: string, elite: string, glow: string];
  /** The bone that carries the boss's crown, and its position. */
  crown: string;
  /** Only if something is higher than the crown's position. */
  top?: number;
  /** Only the boss has those marked by a star. */
  limbs: string;
}

/**
 * Passed to markerBones together with the top position, for chiefs only; other ranks pass 0. It is
 * in the units of the notation, before the chief's size factor, so it need not change when that
 * factor does.
 */
const CROWN_HEIGHT = 26;
/** Around (0, 0). */
export const CROWN = `
  shape bronze M-26 4L-35 -20C-25 -21 -19 -16 -16 -9C-14 -22 -8 -32 0 -39C8 -32 14 -22 16 -9
    C19 -16 25 -21 35 -20L26 4Q0 12 -26 4Z
  oval #E8402A 0 -3 6`;

/**
 * In each `limbs` text a line like `arm_far: body -64 -104` opens a limb, naming its bone, its
 * parent bone and a position; the drawing lines after it belong to that limb. Negative y is up. A
 * parent may be written later than its child, as `arm_far` comes before `body` in the golem. Don't
 * hang an unstarred limb from a starred one, because the parent is cut out below chief rank.
 * Adding a key here moves "bandit" and the kinds after it in MONSTER_KINDS, so new kinds belong at
 * the end of the last table.
 */
const MONSTERS = {
  golem: {
    moves: ["breathe", "stomp", "smash"],
    colors: ["#8A8E93", "#5A78B8", "#FFB545"],
    crown: "body 2 -162",
    limbs: `
    leg_near: puppet -30 -36
      shape main M-46 -36L-52 -4L-16 0L-12 -36Z
    leg_far: puppet 30 -36
      shape main M14 -36L16 0L54 -4L46 -36Z
    *crystals: body 0 -110
      shape #B8F4EC>#3A9AB0 M-62 -96L-112 -152L-96 -172L-42 -126ZM-54 -120L-78 -198L-58 -212L-30 -142ZM58 -100L110 -146L96 -168L40 -124ZM42 -128
        L70 -196L50 -210L22 -140Z
      patch white/45 M-66 -102L-112 -152L-104 -162ZM-56 -130L-78 -198L-68 -204ZM54 -108L104 -154L96 -168ZM38 -138L58 -202L50 -210Z
    arm_far: body -64 -104
      shape main-15 M-58 -114L-88 -92L-94 -44L-78 -26L-58 -34L-46 -80Z
    body: puppet 0 -36
      shape main M58 -120L30 -154L-26 -158L-62 -122L-66 -58L-40 -26L34 -24L62 -56Z
      patch main+30 M57 -119L30 -152L-26 -156L-6 -126L34 -112Z
      patch main-30 M-64 -58L-39 -28L33 -26L10 -44L-34 -52Z
      shape #6FA24E M64 -118C62 -142 42 -164 8 -166C-28 -168 -60 -150 -66 -122C-58 -114 -52 -126 -44 -128
        C-38 -112 -26 -116 -24 -134C-12 -128 -2 -138 6 -140C12 -122 28 -124 30 -138C42 -134 50 -112 64 -118Z
      shape glow M42 -98L16 -90L18 -76L38 -82ZM-28 -92L-4 -88L-6 -74L-26 -78Z
      line ink 5 M30 -56L20 -50L10 -57L0 -50L-12 -57
      line main-50 4 M-44 -100L-52 -84L-46 -72
    arm_near: body 64 -102
      shape main M76 -114L46 -102L44 -60L62 -22L98 -20L108 -48L98 -90Z
      patch main+30 M75 -112L47 -101L66 -82L97 -90Z
      line main-50 4 M94 -24L94 -38M80 -22L80 -36
      shape metal M44 -62L106 -56L102 -42L51 -45Z`,
  },
  lantern: {
    moves: ["hover", "glide", "swoop"],
    colors: ["#3E8FB0", "#D8402E", "#D6FFF2"],
    crown: "body 0 -128",
    limbs: `
    halo: body 0 -74
      glow #BFF5EA/55 0 -74 92
    tail: body 0 -28
      rod glow 3 M0 -30L0 -12
      shape main M-7 -16L7 -16L10 2L-10 2Z
    *tassel: body 0 -140
      rod wood 7 M-104 -126Q0 -160 104 -126
      rod bronze 2 M-100 -126L-100 -104M100 -126L100 -104
      oval main -100 -82 23 25
      oval main 100 -82 23 25
      shape metal M-112 -108L-88 -108L-88 -100L-112 -100ZM88 -108L112 -108L112 -100L88 -100Z
      dot glow -106 -82 5
      dot glow -91 -82 5
      dot glow 94 -82 5
      dot glow 109 -82 5
      rod red 3 M-100 -56L-100 -42M100 -56L100 -42
    ears: body 0 -70
      shape glow M44 -68C60 -74 66 -88 62 -100C56 -92 48 -90 40 -88ZM-44 -68C-60 -74 -66 -88 -62 -100
        C-56 -92 -48 -90 -40 -88Z
    body: puppet 0 -74
      rod metal 2 M0 -124L0 -136
      shape main M-24 -114C-62 -104 -62 -44 -24 -34L24 -34C62 -44 62 -104 24 -114Z
      line main-35 2.5 M-12 -113C-30 -94 -30 -54 -12 -35M12 -113C30 -94 30 -54 12 -35M0 -114L0 -34
      shape metal M-26 -124L26 -124L26 -112L-26 -112ZM-26 -36L26 -36L26 -26L-26 -26Z
      shape glow M34 -88L6 -78C8 -66 30 -66 34 -88ZM-32 -88L-6 -78C-8 -66 -28 -66 -32 -88Z
      dot ink 19 -76 4
      dot ink -13 -76 4
      shape ink M-18 -57Q0 -64 20 -57Q0 -40 -18 -57Z
      patch white M-9 -58L-4 -50L1 -59ZM6 -59L11 -51L15 -59Z`,
  },
  gourd: {
    moves: ["swell", "hop", "pounce"],
    colors: ["#A9B552", "#E8902A", "#FFE27A"],
    crown: "body 2 -146",
    limbs: `
    *hem: body 2 -96
      rod #6E8A3A 5 M-20 -98C-64 -120 -92 -110 -94 -84M24 -98C68 -120 98 -110 100 -80
      oval main -94 -72 15 14
      oval main -94 -44 23 22
      oval main 100 -68 15 14
      oval main 100 -40 23 22
      shape glow M-106 -52L-94 -47Q-98 -39 -103 -42ZM-80 -52L-92 -47Q-88 -39 -83 -42ZM88 -48L100 -43Q96 -35 91 -38ZM114 -48L102 -43Q106 -35 111 -38Z
    leg_far: puppet 24 -16
      shape main-35 M12 -18L14 0L42 0C42 -10 34 -14 34 -20Z
    leg_near: puppet -20 -16
      shape main-35 M-32 -18L-32 0L-4 0C-4 -10 -10 -14 -10 -20Z
    leaf: body 2 -150
      shape #5F9A48 M6 -152C-10 -178 -44 -180 -60 -160C-52 -158 -48 -154 -46 -148C-28 -142 -8 -142 6 -152Z
    body: puppet 2 -12
      shape #6E8A3A M-6 -138C-8 -156 4 -164 18 -160C14 -152 12 -148 12 -138Z
      shape main M2 -8C-42 -6 -60 -32 -56 -58C-52 -80 -34 -88 -22 -95C-40 -106 -38 -142 2 -144C42 -142 44 -106 26 -95
        C38 -88 56 -80 60 -58C64 -32 46 -6 2 -8Z
      patch white/35 M-44 -56C-42 -72 -30 -80 -20 -82C-30 -72 -34 -56 -32 -40C-40 -42 -44 -48 -44 -56ZM-22 -122
        C-20 -132 -10 -138 0 -138C-10 -130 -14 -122 -14 -112C-20 -114 -22 -118 -22 -122Z
      shape metal M-27 -101Q2 -90 31 -101L33 -90Q2 -78 -29 -90Z
      shape glow M-13 -70L11 -62Q8 -48 -4 -52Q-13 -56 -13 -70ZM47 -70L23 -62Q26 -48 38 -52Q47 -56 47 -70Z
      shape ink M-14 -38Q18 -46 46 -38Q34 -16 16 -16Q-4 -16 -14 -38Z
      patch white M-6 -39L0 -30L6 -41ZM28 -41L34 -30L40 -38Z
    tassel: body -26 -92
      rod red 4 M-26 -92C-34 -82 -30 -72 -38 -62M-26 -92C-24 -80 -28 -70 -24 -60`,
  },
  boar: {
    moves: ["breathe", "gallop", "ram"],
    colors: ["#7A5A48", "#9A3A3A", "#FFC24A"],
    crown: "head 60 -111",
    limbs: `
    tail: body -78 -76
      rod main 4 M-78 -76C-92 -84 -98 -70 -104 -82
    *leaf: body -20 -110
      shape #F0702E M-82 -86C-112 -112 -92 -138 -104 -168C-78 -158 -72 -142 -70 -130C-64 -152 -54 -168 -60 -196C-32 -180 -28 -158 -28 -142
        C-16 -160 -6 -176 -12 -208C20 -190 24 -164 20 -142C30 -154 38 -168 36 -188C60 -170 62 -138 48 -104Z
      patch #FFD24A M-74 -90C-92 -112 -80 -128 -86 -146C-72 -138 -66 -124 -62 -112C-54 -132 -48 -146 -48 -164C-32 -150 -32 -132 -28 -118
        C-16 -140 -4 -152 -4 -172C12 -156 12 -134 12 -118C24 -132 28 -144 32 -156C44 -140 46 -122 38 -104Z
    leg_1: puppet 44 -36
      shape main-35 M32 -42L34 0L54 0L58 -42Z
    leg_3: puppet -38 -36
      shape main-35 M-50 -42L-46 0L-26 0L-24 -42Z
    body: puppet 0 -60
      shape main-55 M-70 -100L-64 -120L-46 -112L-38 -136L-18 -122L-6 -146L12 -126L26 -146L38 -122L56 -132L60 -96
        C20 -106 -30 -106 -70 -100Z
      shape main M-84 -62C-88 -98 -50 -116 -10 -120C24 -122 52 -112 62 -90L58 -38C30 -20 -50 -20 -74 -32
        C-82 -40 -84 -50 -84 -62Z
      patch ink/20 M-82 -54C-60 -40 20 -36 58 -46L57 -39C30 -22 -50 -22 -74 -34C-79 -40 -82 -46 -82 -54Z
    leg_2: puppet 20 -34
      shape main M8 0L4 -32C2 -52 38 -52 36 -32L30 0Z
      shape metal M7 -10L31 -10L30 0L8 0Z
    leg_4: puppet -60 -34
      shape main M-70 0L-78 -34C-82 -58 -38 -58 -42 -34L-48 0Z
      shape metal M-71 -10L-47 -10L-48 0L-70 0Z
    head: body 34 -72
      shape main-20 M30 -96L18 -126L48 -108Z
      shape main M22 -98C42 -114 76 -106 88 -86C100 -82 120 -74 122 -58C122 -42 106 -36 92 -36C64 -26 36 -34 24 -50
        C14 -66 14 -88 22 -98Z
      shape #D99A86 M108 -76C118 -78 126 -68 126 -56C126 -44 118 -38 110 -42C104 -50 104 -66 108 -76Z
      dot ink 116 -64 2.5 4
      dot ink 117 -52 2.5 4
      shape cream M82 -40C92 -48 96 -62 92 -76C108 -66 112 -46 98 -34Z
      shape glow M84 -82L58 -88C58 -72 74 -66 84 -82Z
      dot ink 73 -78 3.5
      line ink 5 M52 -94L86 -88`,
  },
  snake: {
    moves: ["breathe", "slither", "bite"],
    colors: ["#5E9A5A", "#8A4AB8", "#FFE27A"],
    crown: "head 14 -168",
    limbs: `
    tail: body -44 -38
      shape main M-40 -30C-70 -34 -92 -44 -96 -66C-84 -58 -66 -52 -40 -50Z
    *hair: body -16 -40
      rod main-20 27 M-12 -36C-70 -60 -20 -100 -70 -140
      line horn 7 M-22 -40C-70 -66 -34 -98 -78 -136
      shape main-20 M-42 -142C-34 -174 -66 -182 -86 -166C-110 -162 -126 -150 -120 -138C-106 -122 -52 -118 -42 -142Z
      patch horn M-46 -138C-68 -130 -100 -132 -120 -140C-106 -124 -56 -120 -46 -138Z
      shape glow M-62 -161L-80 -154Q-78 -142 -69 -145Q-62 -149 -62 -161ZM-114 -159L-96 -153Q-97 -142 -105 -144Q-113 -148 -114 -159Z
      shape white M-98 -132L-104 -120L-108 -133Z
      line red 4 M-118 -138L-140 -132L-150 -138M-140 -132L-150 -126
    neck: body -4 -40
      rod main 33 M-2 -36C-44 -70 30 -90 4 -140
      line horn 9 M12 -44C-22 -68 40 -96 18 -136
      shape metal M-16 -124C-4 -116 16 -114 27 -118L24 -105C10 -102 -6 -104 -15 -111Z
    body: puppet 0 -10
      oval main -2 -36 46 17
      oval main 0 -17 66 18
      line horn 7 M-50 -12Q0 6 50 -12M-34 -34Q0 -20 32 -34
    tongue: head 52 -136
      line #D8402E 4 M48 -136L72 -132L82 -138M72 -132L82 -126
    head: neck 4 -140
      shape main M-22 -138C-28 -168 6 -178 28 -164C50 -160 66 -148 60 -136C46 -120 -10 -116 -22 -138Z
      patch horn M-18 -134C4 -126 40 -128 60 -138C46 -122 -8 -118 -18 -134Z
      shape glow M-1 -157L19 -150Q17 -138 7 -141Q-1 -145 -1 -157ZM53 -157L33 -150Q35 -138 45 -141Q53 -145 53 -157Z
      shape white M36 -130L42 -118L46 -131Z`,
  },
  crow: {
    moves: ["hover", "glide", "swoop"],
    colors: ["#46506E", "#7A2E8A", "#FFD24A"],
    crown: "body 26 -148",
    limbs: `
    *scarf: body -30 -76
      shape main-30 M-26 -88C-80 -104 -120 -84 -176 -104C-166 -72 -100 -56 -28 -68Z
      shape main-20 M-26 -80C-80 -80 -120 -50 -180 -56C-160 -26 -90 -32 -26 -62Z
      shape main-10 M-20 -70C-60 -56 -92 -18 -146 -14C-120 10 -58 -6 -14 -54Z
      oval bronze -152 -90 13 9
      oval bronze -154 -48 13 9
      oval bronze -122 -14 13 9
      dot red -152 -90 5
      dot red -154 -48 5
      dot red -122 -14 5
    wing_far: body 4 -108
      shape main-40 M18 -104C22 -150 -6 -184 -40 -196C-38 -184 -44 -180 -56 -180C-50 -170 -54 -162 -64 -160
        C-56 -150 -56 -144 -62 -136C-40 -132 -14 -110 -6 -96Z
    tail: body -36 -78
      shape main-25 M-30 -94L-86 -88L-80 -76L-96 -68L-82 -60L-88 -48L-28 -62Z
    legs: body 4 -56
      rod #E8A23A 3 M-4 -60L-10 -40M12 -58L10 -38
      line ink 5 M-18 -36L-10 -40L-4 -34M2 -34L10 -38L16 -32
    body: puppet 0 -88
      shape main M-48 -80C-44 -112 -14 -122 4 -124C4 -148 54 -156 64 -124C70 -100 56 -54 6 -50C-24 -50 -46 -60 -48 -80Z
      patch white/18 M52 -90C46 -70 26 -54 4 -54C-10 -54 -24 -58 -32 -64C0 -58 30 -66 52 -90Z
      shape main M2 -126L-12 -146L8 -142L14 -160L26 -146Z
      shape #F0A83A M58 -134C78 -134 98 -120 104 -104C90 -108 74 -108 60 -106Z
      line ink 3 M62 -119L92 -112
      shape glow M54 -132L28 -138C28 -120 48 -116 54 -132Z
      dot ink 43 -128 4
      shape metal M-6 -100C12 -88 46 -86 62 -98L60 -86C44 -74 8 -76 -10 -90Z
    wing_near: body -8 -100
      shape main+8 M10 -100C4 -140 -40 -164 -84 -160C-78 -150 -82 -144 -94 -140C-84 -134 -84 -126 -92 -120
        C-80 -116 -78 -110 -82 -102C-60 -92 -32 -78 -6 -82Z`,
  },
  ghost: {
    moves: ["hover", "glide", "swoop"],
    colors: ["#9AA8BE", "#3E9A86", "#A8F4E0"],
    crown: "body 8 -182",
    limbs: `
    arm_far: body 36 -116
      shape main-20 M30 -126C58 -122 84 -106 100 -76L86 -78L80 -62L66 -74L56 -62C50 -84 40 -98 26 -104Z
    hem: body 0 -74
      shape main-12 M-40 -84C-50 -60 -62 -40 -78 -26L-56 -28L-48 -8L-28 -24L-10 -4L6 -24L26 -8L36 -28L56 -22
        C48 -44 44 -64 40 -84Z
    body: puppet 0 -90
      shape main M-34 -150C-34 -190 44 -196 46 -150C46 -118 48 -92 50 -64C20 -52 -24 -52 -50 -64
        C-44 -92 -34 -118 -34 -150Z
      shape ink M-12 -150C-12 -174 38 -176 38 -148C38 -124 28 -114 14 -114C-2 -114 -12 -126 -12 -150Z
      patch glow M2 -150L14 -144Q12 -136 6 -138Q0 -140 2 -150ZM34 -152L22 -144Q24 -136 30 -138Q35 -140 34 -152Z
      shape metal M-37 -114Q6 -98 46 -112L47 -102Q6 -88 -40 -103Z
      shape #F7E7A8 M2 -98L24 -98L22 -62L4 -60Z
      line red 3 M8 -90L18 -90M13 -90L13 -70M8 -80L18 -78
    *chain: body 4 -100
      rod #8C969B 4 M-42 -122L-30 -116M-22 -112L-8 -106M0 -102L14 -97M22 -93L36 -87
      oval #8C969B -26 -114 8 6
      oval #8C969B -4 -104 8 6
      oval #8C969B 18 -95 8 6
      oval #8C969B 40 -86 8 6
    *tassel: arm_near -78 -62
      rod #8C969B 4 M-78 -64L-82 -52M-86 -46L-92 -34
      oval #8C969B -84 -48 7 8
      oval #5F6870 -100 -16 22
      shape #8C969B M-106 -36L-100 -50L-94 -36ZM-120 -22L-134 -18L-120 -10ZM-80 -22L-66 -16L-80 -10Z
    arm_near: body -26 -118
      shape main M-14 -128C-44 -118 -70 -96 -84 -58L-70 -62L-62 -44L-48 -60L-34 -46C-30 -70 -20 -88 -2 -100Z`,
  },
  toad: {
    moves: ["swell", "hop", "lick"],
    colors: ["#8A9A4A", "#3A8AB8", "#FFD24A"],
    crown: "body 30 -112",
    limbs: `
    lash: body 60 -42
      rod #E86A6A 9 M60 -42L150 -52
      oval #E86A6A 152 -52 11 9
    leg_far: puppet 52 -18
      shape main-30 M40 -28L44 -4L38 0L74 0C72 -8 66 -8 64 -12L66 -30Z
    *leaf: body -40 -76
      rod #5F9A48 7 M-36 -70C-56 -100 -64 -120 -56 -164
      shape #6FAE54 M-142 -146C-118 -200 10 -210 36 -160C22 -152 12 -164 -4 -152C-18 -162 -32 -148 -46 -160C-62 -148 -78 -162 -92 -150
        C-108 -160 -124 -144 -142 -146Z
      line #3E7A3A 3 M-54 -192L-54 -162M-54 -192L-102 -156M-54 -192L-8 -158M-54 -192L-128 -152M-54 -192L20 -162
      shape #F5A0B8 M-92 -84C-116 -92 -122 -112 -118 -128C-108 -124 -102 -120 -98 -114C-98 -126 -92 -136 -84 -142C-78 -134 -76 -124 -78 -112
        C-72 -120 -66 -122 -58 -124C-56 -106 -68 -88 -92 -84Z
    body: puppet 0 -10
      oval main 12 -88 18
      oval main 50 -86 16
      shape main M-74 -28C-76 -66 -44 -86 0 -88C46 -90 82 -70 80 -38C78 -10 44 -6 0 -6C-42 -6 -72 -6 -74 -28Z
      patch horn M-40 -10C-20 -34 54 -38 78 -34C74 -12 44 -8 0 -8C-16 -8 -30 -8 -40 -10Z
      line ink 5 M-18 -44Q36 -30 79 -48
      dot glow 12 -90 10 11
      dot glow 51 -88 9 10
      patch ink M8 -92L18 -92L18 -87L8 -87ZM47 -90L57 -90L57 -85L47 -85Z
      dot main-35 -40 -62 7 6
      dot main-35 -22 -74 5 4
      dot main-35 -54 -44 5 4
    leg_near: puppet -34 -24
      shape main M-80 -20C-84 -50 -40 -62 -18 -40C-8 -26 -14 -12 -26 -8L-6 0L-66 0C-74 -4 -80 -10 -80 -20Z
      shape metal M-30 -14L-12 -8L-8 0L-34 0Z`,
  },
  strawman: {
    moves: ["breathe", "hop", "whirl"],
    colors: ["#D8B060", "#C84A6A", "#FF9A3A"],
    crown: "head 4 -200",
    limbs: `
    pole: puppet 0 -50
      rod wood 11 M0 -60L0 -4
    arm_far: body 24 -112
      rod wood 6 M20 -112L72 -124
      shape main M28 -124L66 -134L86 -144L80 -130L94 -124L80 -116L88 -104L68 -112L32 -100Z
    body: puppet 0 -56
      shape main M-26 -126C-36 -96 -42 -70 -54 -38L-38 -44L-30 -26L-16 -42L0 -24L14 -42L30 -28L38 -44L54 -38
        C42 -70 36 -96 26 -126Z
      line main-40 3 M-20 -100L-30 -56M-6 -96L-8 -50M10 -96L12 -52M22 -100L30 -58
      shape metal M-36 -88Q0 -76 36 -88L38 -74Q0 -62 -38 -74Z
    arm_near: body -24 -112
      rod wood 6 M-20 -112L-72 -104
      shape main M-28 -122L-66 -120L-88 -126L-82 -112L-96 -104L-82 -96L-88 -84L-66 -94L-30 -100Z
    *crow_far: arm_far 70 -138
      shape #3E3650 M52 -142C54 -162 72 -172 84 -168C92 -180 112 -176 112 -162L128 -154L110 -150C106 -138 88 -132 76 -134L48 -124Z
      dot #FFD24A 101 -164 4
    *crow_near: arm_near -74 -122
      shape #3E3650 M-54 -126C-56 -146 -74 -156 -86 -152C-94 -164 -114 -160 -114 -146L-130 -138L-112 -134C-108 -122 -90 -116 -78 -118L-50 -108Z
      dot #FFD24A -103 -148 4
    head: body 0 -126
      shape #EBD9AE M-32 -150C-36 -122 -16 -112 4 -112C28 -112 40 -128 36 -154C30 -186 -28 -184 -32 -150Z
      shape glow M-20 -147L-1 -141Q-4 -130 -13 -133Q-20 -136 -20 -147ZM30 -147L11 -141Q14 -130 23 -133Q30 -136 30 -147Z
      line ink 3 M-8 -121L22 -122M-3 -126L-1 -117M6 -127L7 -117M14 -127L16 -118
      shape main-15 M-66 -158C-40 -174 -14 -204 4 -214C22 -204 46 -176 72 -162C46 -148 -40 -144 -66 -158Z
      line main-50 2.5 M4 -210L-30 -158M4 -210L6 -154M4 -210L40 -160`,
  },
} satisfies Record<string, Monster>;

/**
 * The first part is taken from the table's own keys, which works because MONSTERS is checked with
 * `satisfies` and not annotated as a Record; an annotation would widen its keys to string.
 * "bandit" is spelled out because no table contains it. Here it stands at index 9 of the list
 * below, after the nine keys of MONSTERS.
 */
export type MonsterKind = keyof typeof MONSTERS | "bandit" | DungeonMonster | WildMonster | HomelyMonster;
/** Their order determines ids: add new ones at the end. */
export const MONSTER_KINDS = [
  ...Object.keys(MONSTERS),
  "bandit",
  ...Object.keys(DUNGEON_MONSTERS),
  ...Object.keys(WILD_MONSTERS),
  ...Object.keys(HOMELY_MONSTERS),
] as MonsterKind[];

/**
 * Excluding "bandit" makes the compiler insist that it is handled before any lookup. The
 * annotation also widens the entries to Monster, so the optional `top` can be read from entries
 * that don't set it. Keys must be unique across the four tables: with a duplicate, the later
 * spread would replace the earlier drawing here, while MONSTER_KINDS would still list the name
 * twice.
 */
const ALL_MONSTERS: Record<Exclude<MonsterKind, "bandit">, Monster> = {
  ...MONSTERS,
  ...DUNGEON_MONSTERS,
  ...WILD_MONSTERS,
  ...HOMELY_MONSTERS,
};

/** `chief`: a boss. */
export type MonsterRank = "common" | "elite" | "chief";

/**
 * Builds the figure from text on each call; the result is not kept here, so callers that need it
 * often should hold on to it. Rank changes four things: colours, which limbs remain, whether there
 * is a crown, and size. Elites differ from common monsters only in `main` and `metal`.
 */
export function monster(kind: MonsterKind, rank: MonsterRank = "common"): Figure {
  const isChief = rank === "chief";
  // Elite and chief share bronze fittings. The value is worked out before the bandit branch
  // because both paths use it.
  const metal = rank === "common" ? "#8A6A48" : PALETTE.bronze;
  // Chiefs are enlarged through this factor and not through the notation, so positions in the
  // tables are the same for all ranks.
  const size = isChief ? 1.6 : 1;
  // Has to come before the lookup: ALL_MONSTERS has no "bandit" entry, and destructuring undefined
  // would throw. The return also narrows `kind` to the keys the table does have.
  if (kind === "bandit") return bandit(rank, metal, size);
  // Without a `top`, the y of the crown position serves: "body 2 -162" splits into "body", "2",
  // "-162", so index 2 gives -162. This relies on single spaces between the three parts; a doubled
  // space would shift the index and pick x instead. The default applies only when `top` is
  // undefined, so an explicit 0 would be kept.
  const { moves, colors, crown, top = Number(crown.split(" ")[2]), limbs } = ALL_MONSTERS[kind];
  const [natural, elite, glow] = colors;
  // These keys are the colour names that the notation may use besides the general ones, also in
  // shaded forms such as `main-30`. For the golem, common gives main #8A8E93 and glow #FFB545,
  // elite gives main #5A78B8 with the same glow, and chief gives main #5A78B8 with glow #FF4A2E.
  const palette = { main: rank === "common" ? natural : elite, metal, glow: isChief ? "#FF4A2E" : glow };
  // For a chief just the stars go, so the marked limbs become ordinary ones. Otherwise each
  // starred limb is deleted from its star up to the next limb name or the end of the text; the `s`
  // flag lets the match run across lines. The lookahead leaves the next star unconsumed, so
  // neighbours such as the strawman's `*crow_far` and `*crow_near` are both removed. A word
  // followed by a colon inside a limb's drawing would end the deletion too early, so colons may
  // follow limb names only.
  const own = isChief ? limbs.replaceAll("*", "") : limbs.replace(/\*\w+:.*?(?=\*?\w+:|$)/gs, "");
  // The parts are joined as text so that they are read in one pass. The crown goes after the
  // monster's own limbs and hangs from the bone named in the entry; for the golem its header reads
  // `crown: body 2 -162 0`, followed by the shared CROWN drawing. The stars must be gone by now,
  // as they are a convention of this module's tables.
  const notation = `${shadow(60)} ${own} ${isChief ? `\n crown: ${crown} 0 ${CROWN}` : ""} ${markerBones(top, isChief ? CROWN_HEIGHT : 0)}`;
  return figure(readLimbs(notation, palette), bodyMotions(moves), { size });
}

/** On a bandit chief's back. */
const FLAGS = `flags: body 0 -96
  rod wood 5 M0 -90L-96 -186M0 -90L-50 -222M0 -90L96 -186M0 -90L54 -222
  shape red M-96 -188L-62 -154L-138 -138ZM-50 -226L-34 -182L-106 -196ZM96 -188L62 -154L138 -138ZM54 -226L38 -182L110 -196Z
  line bronze 4 M-88 -172L-118 -148M-50 -208L-88 -196M88 -172L118 -148M54 -208L92 -196\n`;

/**
 * The bandit counterpart of the table path: a human body from human() with colours, crown and
 * flags chosen by rank. `metal` and `size` come from monster(), so the rules for them stay in one
 * place.
 */
function bandit(rank: MonsterRank, metal: string, size: number): Figure {
  const eye = rank === "chief" ? "#D8301C" : PALETTE.ink;
  // As with the table monsters, elite and chief share one colour; what sets the chief apart is the
  // red eye, the crown, the flags and the size.
  const robe = rank === "common" ? "#7A6A54" : "#3E7A5A";
  const colors = { robe, sash: "#9A3A2E", metal, hair: "#33262F", boots: "#4A3430", trim: "#CDB890", eye };
  const isChief = rank === "chief";
  // CROWN is drawn around its own origin, which is why the same text fits here on the head at 2
  // -204 and on the table monsters at their own crown positions. Other ranks pass an empty string,
  // which adds no limb.
  const extra = isChief ? `crown: head 2 -204 0 ${CROWN}` : "";
  // FLAGS is a complete limb with its own header, hung from `body`. It ends with a line break so
  // that whatever follows it in the joined notation starts on a new line.
  const limbs = human({ style: "bandit", weapon: "sabre", colors, extra, behind: isChief ? FLAGS : "" });
  // Unlike the table monsters, the bandit also passes EXPRESSION as skins, from the same module as
  // human(), whose limbs it goes with.
  return figure(limbs, bodyMotions(["breathe", "sprint", "slash"]), { skins: EXPRESSION, size });
}
