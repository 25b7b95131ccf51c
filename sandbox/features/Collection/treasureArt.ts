/** Drawings in the order of the treasures' table. Each extends up to about 50 units from its centre. */
import { draw } from "../../art/figures/figureNotation";

/**
 * Colour names for the rows below, handed to `draw` together with each row. A value is one hex
 * colour or two joined by `>`, as in `paper` and `bolt`; a row can also write such a pair itself,
 * as in #8FF0E4>#2A9CC8. This is not the whole palette: rows also use steel, snow, ink, red, horn,
 * wood, bronze, cream and white, which are not defined here. A name can carry a suffix in a row,
 * as in jade-25, violet+20 or red/60, so renaming an entry means searching for those forms too.
 * Changing a value recolours every row that uses the name.
 */
const COLORS = {
  jade: "#5CC4A0",
  pale: "#CFEFDC",
  water: "#58AEE8",
  deep: "#35589C",
  violet: "#8A5BC8",
  gold: "#F0B93C",
  paper: "#FFF8E4>#EAD4A4",
  bolt: "#FFF7B0>#FFC62E",
};

/**
 * One string for each drawing, four in each of the six groups, 24 in all. Position is the only
 * link to a treasure, so a row added or moved in the middle shifts the pictures of those after it.
 * Each line of a row is one part: its kind, its colour, then sizes and SVG path commands or
 * coordinates. The origin is the centre and y grows downwards. Parts run from back to front: in
 * the first bell the gold-25 oval at y 36 comes before the gold shape that overlaps its top, and
 * the ink and white lines come after that shape.
 */
const ROWS = [
  // Weapons
  `line water 5 M-40 -14Q-26 -34 -6 -26M10 26Q32 28 40 6
   shape steel M-14 4Q6 -30 44 -44Q34 -8 -2 16Z
   line water 3 M-4 6L28 -28
   rod deep 9 M-16 18L-34 36
   rod gold 6 M-24 0Q-16 16 2 26
   oval gold -38 40 7`,
  `rod violet 7 M-6 -4C-52 -4 -48 -42 -8 -42C34 -42 36 -4 -6 -4
   rod violet+20 7 M-6 8C-52 8 -50 -30 -8 -30C34 -30 38 8 -6 8
   rod violet 7 M-8 6C-40 34 -14 48 14 30
   shape gold M-16 -12L2 -12L2 16L-16 16Z
   shape steel M12 31L22 14L47 14L31 36Z`,
  `rod jade 9 M38 -40L0 4
   rod gold 11 M2 2L-6 11M38 -40L36 -38
   shape snow M-14 6Q-34 14 -38 44Q-8 40 -1 18Z
   patch deep M-29 22Q-35 32 -36 42Q-24 40 -15 34Q-24 32 -29 22Z
   shape bolt M-26 -42L-21 -29L-8 -24L-21 -19L-26 -6L-31 -19L-44 -24L-31 -29Z
   shape bolt M28 12L32 22L42 26L32 30L28 40L24 30L14 26L24 22Z`,
  `shape bolt M-10 -46L-38 -14L-24 -14L-34 8L-4 -24L-18 -24Z
   rod deep+20 9 M-10 12L38 -40
   rod gold 4 M-5 -3L5 7M6 -15L16 -5M17 -27L27 -17M28 -38L36 -30
   rod red 9 M-16 18L-34 37
   rod gold 7 M-23 8L-5 25
   oval gold -37 40 7
   shape bolt M38 -2L16 24L27 24L20 44L46 15L35 15Z`,
  // Charms
  `shape paper M-18 -44L26 -40Q16 0 22 44L-24 40Q-28 0 -18 -44Z
   patch red M-16 -41L23 -38L21 -28L-18 -31Z
   line jade-25 5 M-12 -8L6 -8C18 -10 12 -24 3 -19M-14 4L10 4M-14 16L4 16C16 18 10 32 1 27
   rod pale 3 M-46 -6Q-40 -12 -34 -8M30 6Q38 0 46 6M30 22Q36 17 42 22`,
  `shape gold M-16 -12C-30 -50 30 -50 16 -12Z
   dot ink 0 -27 5
   shape violet+10 M-34 -2L-22 -14L22 -14L34 -2Z
   shape violet M-34 -2L34 -2L34 36L-34 36Z
   shape red M-34 36L34 36L34 44L-34 44Z
   patch bolt M-6 2L-22 20L-13 20L-17 33L-2 15L-10 15ZM17 2L1 20L10 20L6 33L21 15L13 15Z`,
  `rod red 4 M0 -36L0 -46
   shape deep M0 -40L28 -24L24 44L-24 44L-28 -24Z
   line steel 3 M0 -31L20 -19L17 37L-17 37L-20 -19Z
   line white 4 M0 -12L0 22M-13 -3L13 13M13 -3L-13 13
   dot water+50 0 5 5
   shape snow M-30 -23L0 -42L30 -23Q24 -14 16 -21Q8 -16 2 -25Q-8 -14 -14 -21Q-24 -14 -30 -23Z`,
  `shape paper M-36 -6Q0 2 36 -6L36 36Q0 44 -36 36Z
   rod jade-20 10 M-38 -10L-38 40M38 -10L38 40
   shape #8FF0E4>#2A9CC8 M0 28C-30 26 -26 -4 -14 -18Q-12 -8 -7 -8Q-10 -30 6 -46Q6 -26 16 -16C28 0 24 26 0 28Z
   patch white/85 M0 23C-13 20 -9 6 2 -6Q2 4 8 9Q12 21 0 23Z`,
  // Bells and tokens
  `rod red 5 M0 -28C-20 -50 20 -50 0 -28
   oval gold-25 0 36 9
   shape gold M-36 30Q-24 18 -24 -6C-24 -38 24 -38 24 -6Q24 18 36 30Q0 38 -36 30Z
   line gold-40 3 M-25 14Q0 20 25 14M-22 -12Q0 -7 22 -12
   line ink 3 M8 33L4 22L11 14L6 4
   line white 4 M-14 -18Q-10 -24 -4 -25`,
  `shape water M-8 6C-12 -26 14 -44 42 -44C42 -18 24 6 -8 6Z
   line white 3 M-8 6L30 -32M6 -8L5 -22M16 -18L30 -18
   shape horn M-46 22L24 4Q36 6 36 18Q36 28 28 30L-42 38Z
   dot ink -22 26 3.5
   dot ink -8 23 3.5
   rod red 5 M12 8L15 31M15 31Q16 42 28 44`,
  `rod red 5 M0 -30L0 -46M-6 22L-10 44M6 22L10 44
   rod red 6 M-10 -16C-52 -40 -52 24 -10 4M10 -16C52 -40 52 24 10 4
   shape red M0 -34L26 -6L0 22L-26 -6Z
   line red-45 3 M-9 -24L17 4M-17 -15L9 13M9 -24L-17 4M17 -15L-9 13
   oval jade 0 24 7`,
  `rod wood 4 M-38 -44L-8 -20M38 -44L8 -20
   shape red M-36 -8Q-48 16 -34 36Q0 50 34 36Q48 16 36 -8Z
   oval horn 0 -8 37 14
   line gold 4 M-32 9L-32 9.1M-17 14L-17 14.1M0 16L0 16.1M17 14L17 14.1M32 9L32 9.1M-32 31Q0 43 32 31
   dot red/60 0 -8 11 4
   oval red -38 -43 6
   oval red 38 -43 6`,
  // Jades
  `shape water M0 20L-42 -8Q-44 -28 -28 -28Q-22 -46 -8 -38Q0 -48 8 -38Q22 -46 28 -28Q44 -28 42 -8Z
   line water+50 3 M0 16L-27 -25M0 16L-8 -34M0 16L8 -34M0 16L27 -25
   shape water-15 M-44 18Q0 4 44 18Q34 44 0 44Q-34 44 -44 18Z
   oval snow 0 6 19
   dot white -6 -1 6`,
  `rod jade 13 M0 -24C42 -24 42 36 0 36C-42 36 -42 -24 0 -24
   line white 4 M-30 0Q-27 -14 -15 -20
   rod gold 8 M-25 19L-32 24M25 19L32 24
   rod red 6 M0 -16L0 -34C-22 -52 22 -52 0 -34`,
  `rod red 4 M0 -32L0 -46
   shape jade-15 M-14 -14L14 -14Q16 20 0 36Q-16 20 -14 -14Z
   shape pale M-1 -12L-22 -16Q-36 16 -24 44Q-2 24 -1 -12ZM1 -12L22 -16Q36 16 24 44Q2 24 1 -12Z
   line jade 2 M-14 -6L-21 30M14 -6L21 30
   shape jade M-22 -14C-24 -42 24 -42 22 -14Q0 -4 -22 -14Z
   oval gold -17 -27 6
   oval gold 17 -27 6`,
  `shape red M-5 26L5 26L12 47L-12 47Z
   oval pale 0 -8 37
   line jade 3 M0 -37C39 -37 39 21 0 21C-39 21 -39 -37 0 -37
   line jade 6 M-20 -8L-20 -7.9M20 -8L20 -7.9M-14 -22L-14 -21.9M14 -22L14 -21.9M-14 6L-14 6.1M14 6L14 6.1
   oval jade-45 0 -8 10
   rod red 4 M0 0L0 28M0 -16L0 -46`,
  // Battle plans
  `shape paper M-32 -36L32 -36L32 36L-32 36Z
   rod wood 7 M-39 -38L39 -38M-39 38L39 38
   patch jade/70 M-30 32L-30 22Q-14 12 0 18Q16 10 30 22L30 32Z
   line ink 3 M-22 24L-22 -8M-5 18L-5 -26M13 22L13 -8
   patch red M-21 -9L-7 -2L-21 6ZM-4 -27L16 -18L-4 -9ZM14 -9L29 -2L14 6Z`,
  `shape paper M-28 -36L38 -36L38 44L-28 44Z
   shape deep+10 M-36 -43L31 -43L31 37L-36 37Z
   line cream 2 M-26 -41L-26 35M-34 -28L-26 -28M-34 -3L-26 -3M-34 22L-26 22
   patch gold M3 -4Q12 -4 18 10Q18 20 3 16Q-12 20 -12 10Q-6 -4 3 -4Z
   line gold 9 M-14 -7L-14 -9M-4 -16L-4 -19M10 -16L10 -19M20 -7L20 -9`,
  `shape steel M-18 -44L18 -44L44 -18L44 18L18 44L-18 44L-44 18L-44 -18Z
   line deep 3 M-8 -37L8 -37M-8 37L8 37M-37 -8L-37 8M37 -8L37 8M-31 -21L-21 -31M31 -21L21 -31M-31 21L-21 31M31 21L21 31
   oval deep 0 0 29
   patch water M-26 8Q-12 8 -8 -8C-2 -24 18 -20 18 -8C6 -14 2 8 26 8C18 33 -18 33 -26 8Z
   line white 3 M-8 -8C-2 -24 18 -20 18 -8M-14 17Q0 11 14 17`,
  `rod wood 5 M-34 -38L-34 46
   shape red M-31 -34Q6 -42 46 -32L34 -6L46 22Q6 12 -31 22Z
   line cream 4 M6 -10Q12 -14 16 -7Q20 -14 26 -10M-10 -24Q-4 -28 0 -21Q4 -28 10 -24M-10 4Q-4 0 0 7Q4 0 10 4M-25 -11Q-19 -15 -15 -8Q-11 -15 -5 -11
   oval gold -34 -41 6`,
  // Curios
  `shape #EAFBFF>#A8D8EC M-20 -36L20 -36Q20 -10 4 0Q20 10 20 36L-20 36Q-20 10 -4 0Q-20 -10 -20 -36Z
   patch gold M-14 -18L14 -18Q10 -8 1 -3L1 20Q14 24 17 34L-17 34Q-14 24 -1 20L-1 -3Q-10 -8 -14 -18Z
   rod wood 4 M-29 -36L-29 36M29 -36L29 36
   rod red 8 M-34 -40L34 -40M-34 40L34 40`,
  `shape wood M-8 24L8 24Q12 38 30 38L30 46L-30 46L-30 38Q-12 38 -8 24Z
   oval gold 0 -9 37
   oval #F4FDFF>#7CB8DC 0 -9 27
   line white 5 M-14 -8L2 -25M-6 2L14 -19
   oval red 0 -42 5
   oval jade -33 -9 5
   oval jade 33 -9 5`,
  `glow #FFE19A/90 0 -20 30
   shape bronze M-5 14L5 14Q4 36 24 39L24 46L-24 46L-24 39Q-4 36 -5 14Z
   shape bolt M0 -4C-20 -10 -10 -30 2 -46C6 -30 20 -10 0 -4Z
   shape #F08CB4 M0 20Q-34 22 -42 -8Q-14 -10 0 20ZM0 20Q34 22 42 -8Q14 -10 0 20Z
   shape #F8B4CC M0 22C-22 14 -16 -2 0 -10C16 -2 22 14 0 22Z`,
  `rod gold 5 M22 -8C54 -22 50 26 24 24
   shape snow M-22 24Q-38 18 -38 -4Q-38 -14 -47 -18Q-28 -24 -27 -6Q-26 4 -18 4Z
   shape snow M-11 -26L11 -26Q10 -14 20 -8C38 8 30 32 16 38L18 45L-18 45L-16 38C-30 32 -38 8 -20 -8Q-10 -14 -11 -26Z
   line deep 4 M-16 20C-22 6 -6 2 -4 10C0 -2 20 4 14 16Q10 24 -2 20M-14 37L14 37
   shape gold M-16 -25C-12 -42 12 -42 16 -25Z
   oval red 0 -41 5`,
];

/**
 * `place` counts from 0 through all groups, so 0 to 3 are the weapons, 4 to 7 the charms, and 23
 * is the last curio. It is the index of a treasure in the flat list, not its id: ids are made from
 * the main type and leave gaps between types, so they would miss the table. A place outside 0 to
 * 23 passes undefined to `draw`. When the list of treasures grows, this table has to grow with it,
 * in the same order. Nothing is kept here between calls, so each call runs `draw` again.
 */
export const drawingOf = (place: number) => draw(ROWS[place], COLORS);
