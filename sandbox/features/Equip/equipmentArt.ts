/*
 * Draws equipment as 80 x 80 pictures, for ten slots and three lines of weapons. The drawings are
 * text, a row for each shape, kept in Series that callers take from SERIES or WEAPONS. drawPiece
 * gets such a series with a quality from 1 to 13, chooses the colours and the light behind, and
 * leaves the piece to fitted; drawShade sends the same series through fitted in grey. fitted picks
 * the design and its rows, mirrors, turns, draws, and then scales and centres the result. The
 * tables are built once, while the module loads, so helpers used in them have to be defined above
 * them.
 */
import { EquipType } from "../../../src/GamePackage/Configs/GameDefType/EquipType";
import { bounds, type Colors, draw, split } from "../../art/figures/figureNotation";
import { COLOR, place, scaled } from "../../art/svg";

/** Silk and pearl have other colours in the four highest qualities. */
const MATERIAL_COLORS: Colors = {
  hemp: "#D9BC88",
  leather: "#A9683C",
  hide: "#6B4230",
  iron: "#97A5B0",
  plate: "#C9D6DF",
  lacquer: "#3C4560",
  silk: "#3D6FB4",
  jade: "#62C6A4",
  pearl: "#EDF3FF",
};

/** By quality. The gem's colour always differs from the quality's. */
const FITTINGS: [light: string, deep: string, gem: string, cloth?: string, feather?: string][] = [
  ["#C99A68", "#84522E", "#D5452D"],
  ["#F0BE80", "#A8622E", "#D5452D"],
  ["#E6EEF2", "#8798A6", "#F0A83C"],
  ["#DDF4FF", "#5FA2CC", "#5BE0C0"],
  ["#FFCB98", "#CC5228", "#D5305A"],
  ["#FFF3CC", "#C89A50", "#4AA8F0"],
  ["#FFFFFF", "#A4B0D6", "#5BE0C0"],
  ["#FFF8C4", "#EFA52C", "#4A9CF0"],
  ["#FFF2A4", "#F08A24", "#F0508A"],
  ["#FFF0A0", "#E08A22", "#F0402A", "#A8322C", "#FBEFD8"],
  ["#FFF4A8", "#E8981E", "#38E8A0", "#1F7E6C", "#D8FBE8"],
  ["#FFF6C0", "#F09A30", "#C07CFF", "#5E3CB0", "#EBDCFF"],
  ["#FFFFFF", "#FFB83C", "#3CD8FF", "#2A58D0", "#F2FBFF"],
];

/**
 * `turn`: degrees, for all designs. Each design is for three qualities, the last for four. A line of a drawing that
 * begins with 2, 3 or 4 is only drawn from the design's second, third or fourth quality on; one with "both" also as its
 * mirror image.
 */
type Series = [plain: string, sound: string, fine: string, peerless: string, turn?: number];

/**
 * A row's place and its number are independent: in the fourth design the rows numbered 4 and 3
 * come first so that their wings lie behind the blade, though they are the last to appear. Quality
 * 11 adds gems on the guard, 12 the metal wings and the gem at the pommel, 13 the gem-coloured
 * wings. The blade's patch is gem/45 and so changes with the stone.
 */
const SWORDS: Series = [
  `
  solid iron M-8 18L-8 -46L0 -62L8 -46L8 18Z
  patch white/45 M-5 16L-5 -44L0 -54L0 16Z
  solid wood M-20 16L20 16L18 27L-20 27Z
  solid leather M-6 27L6 27L6 50L-6 50Z
  line hide 3 M-5 34L5 31M-5 42L5 39
  2 ball metal 0 54 8
  3 both line trim 4 M-15 21L-10 21`,
  `
  solid plate M-10 14L-11 -42L0 -64L11 -42L10 14Z
  patch white/70 M-7 12L-8 -41L0 -56L0 12Z
  line iron-20 3 M0 10L0 -36
  solid metal M-28 6Q-16 18 0 10Q16 18 28 6L24 24Q0 32 -24 24Z
  solid leather M-6 26L6 26L6 48L-6 48Z
  line hide 3 M-5 33L5 30M-5 41L5 38
  ball metal 0 53 8
  2 ball gem 0 18 6
  3 line trim 4 M-6 -2L6 -8M-6 -12L6 -18`,
  `
  solid plate M-10 10L-15 -38L-9 -50L0 -76L9 -50L15 -38L10 10Z
  patch white/80 M-7 8L-11 -37L-6 -48L0 -66L0 8Z
  line gem 4 M0 -10L0 -50M-5 -22L5 -28M-5 -34L5 -40
  solid metal M-30 -6C-20 0 -14 6 0 2C14 6 20 0 30 -6C32 10 20 22 0 22C-20 22 -32 10 -30 -6Z
  solid lacquer M-6 22L6 22L6 48L-6 48Z
  line trim 3 M-5 30L5 27M-5 38L5 35M-5 46L5 43
  ball metal 0 54 8
  ball gem 0 11 8
  2 both ball gem -20 7 4
  3 ball gem 0 54 5`,
  `
  4 both solid gem M10 4L36 -10L24 -18L36 -36L22 -36L26 -48L10 -46Z
  3 both solid metal M6 -6L32 -40L29 -20L24 -4Z
  solid #E6F6FF M-12 8L-18 -34L-12 -46L0 -76L12 -46L18 -34L12 8Z
  patch gem/45 M9 6L14 -33L9 -45L0 -66L0 6Z
  patch white/90 M-8 6L-14 -33L-8 -44L0 -64L0 6Z
  line gem 5 M0 -8L0 -50
  both patch gem M0 -26L-7 -34L0 -42Z
  both solid metal M0 -2C-12 4 -24 -2 -34 -22C-37 -4 -30 6 -22 9C-28 11 -32 11 -35 9C-30 24 -14 28 0 24Z
  both line #FFF6D0 3 M-9 10Q-21 9 -29 -6
  solid silk M-7 24L7 24L7 46L-7 46Z
  line trim 4 M-5 33L5 30M-5 41L5 38
  ball metal 0 52 10
  ball gem 0 10 11
  2 both ball gem -23 7 6
  3 ball gem 0 52 6`,
  45,
];

/**
 * The side pieces of the fourth design, numbered 4 and 3, are without both, as they belong to one
 * side of the blade. Their points are given for an upright sabre: -46 -34 comes to 3.5 -57.1 after
 * the turn of 57 degrees, above the blade. New parts have to allow for the same turn.
 */
const SABRES: Series = [
  `
  solid iron M-7 18C-10 -14 -6 -42 -24 -64C10 -58 22 -24 9 18Z
  patch white/45 M-4 16C-7 -14 -4 -38 -15 -56C1 -42 5 -10 2 16Z
  solid wood M-14 16L16 16L16 26L-14 26Z
  solid hemp M-5 26L7 26L8 52L-4 52Z
  line leather 3 M-4 34L7 31M-4 43L7 40
  2 ball metal 2 55 8
  3 line trim 4 M0 18L6 18`,
  `
  solid plate M-9 14C-12 -14 -8 -44 -28 -70C16 -64 30 -24 12 14Z
  patch white/70 M-5 12C-8 -14 -5 -40 -18 -60C2 -44 6 -10 2 12Z
  line iron-20 3 M11 6C16 -18 10 -38 -2 -52
  solid metal M-22 12Q0 4 24 12L20 24Q0 18 -18 24Z
  solid leather M-5 23L7 23L8 46L-4 46Z
  line hide 3 M-4 31L7 28M-4 39L7 36
  ball metal 2 54 10
  dot ink 2 54 4
  2 ball gem 1 17 6
  3 line trim 4 M0 -4L9 -8M0 -14L10 -18`,
  `
  solid plate M-10 8C-14 -16 -10 -46 -32 -72C-10 -74 0 -66 6 -58C14 -62 20 -56 16 -46C30 -32 24 -8 13 8Z
  patch white/80 M-6 6C-10 -16 -6 -42 -20 -62C0 -46 5 -12 1 6Z
  line trim 4 M11 0C18 -14 16 -26 9 -30C14 -36 10 -46 2 -50
  solid metal M-26 2Q0 12 28 -2C28 14 18 22 2 22C-14 22 -24 14 -26 2Z
  solid lacquer M-5 22L7 22L8 46L-4 46Z
  line trim 3 M-4 30L7 27M-4 38L7 35
  ball metal 2 53 9
  ball gem 1 12 7
  2 both ball gem -16 9 4
  3 line gem 4 M-1 -6C-1 -20 -3 -34 -9 -46`,
  `
  4 solid gem M-16 2L-44 -8L-30 -18L-46 -34L-28 -36L-36 -58L-12 -54Z
  3 solid metal M-14 4C-32 0 -40 -14 -40 -30C-30 -20 -24 -18 -16 -20Z
  solid #E6F6FF M-10 8C-30 -14 -28 -50 -8 -78C-2 -64 12 -62 26 -66C22 -54 36 -44 32 -26C30 -10 20 0 14 8Z
  patch white/90 M-5 6C-22 -14 -21 -42 -8 -62C-8 -40 -8 -12 0 6Z
  solid metal M10 6C20 -6 20 -18 10 -24C22 -26 20 -40 10 -46C22 -48 28 -56 26 -66C38 -54 40 -40 34 -32C42 -20 34 0 20 8Z
  line gem 5 M-3 -4C-8 -20 -8 -34 -2 -46
  both solid metal M0 0C-12 6 -24 2 -32 -12C-36 10 -24 26 0 24Z
  solid silk M-7 24L7 24L7 46L-7 46Z
  line trim 4 M-5 33L5 30M-5 41L5 38
  ball metal 0 52 10
  ball gem 0 11 10
  2 both ball gem -21 5 6
  3 ball gem 0 52 6`,
  57,
];

/**
 * Points to the right, and the turn of -20 lifts it: the second design's knuckle at 46 -8 comes to
 * 40.5 -23.3. The mirror swaps left and right, not top and bottom, so no row is marked both, and
 * matching parts above and below, such as the two crests in the row numbered 4, are written out in
 * one path.
 */
const FISTS: Series = [
  `
  solid hemp M-46 -12L-14 -18L-14 24L-46 20Z
  line leather 3 M-38 -12L-32 20M-26 -15L-20 22
  solid skin M-18 -26C-4 -36 30 -36 38 -24C46 -12 46 18 38 28C28 38 -2 38 -18 30Z
  solid hemp M-14 -30L14 -34L16 34L-14 32Z
  line leather 3 M-12 -16L14 -20M-12 0L14 -4M-12 16L14 12
  line ink 3 M24 -14L42 -14M24 2L43 2M24 17L41 17
  2 line trim 6 M21 -28L21 29
  3 ball metal -30 4 7`,
  `
  solid leather M-48 -16L-16 -22L-16 28L-48 22Z
  line hide 4 M-38 -16L-38 21
  solid leather+15 M-20 -26C-4 -38 26 -38 34 -24C42 -12 42 18 34 28C24 38 -4 38 -20 30Z
  solid plate M-14 -30L12 -34L14 34L-14 32Z
  solid metal M18 -36L36 -34Q48 0 36 36L18 36Z
  ball metal 42 -24 8
  ball metal 46 -8 8
  ball metal 46 9 8
  ball metal 42 25 8
  2 ball gem 0 0 8
  3 ball metal -28 3 6`,
  `
  solid plate M20 -28Q44 -38 54 -28Q40 -24 26 -16ZM24 -6Q46 -12 58 0Q42 0 26 8ZM20 18Q42 16 52 30Q36 28 20 32Z
  solid lacquer M-50 -18L-16 -24L-16 30L-50 24Z
  line trim 4 M-42 -17L-42 23M-24 -22L-24 28
  solid lacquer+15 M-22 -28C-4 -40 18 -38 26 -26C34 -12 34 18 26 30C16 40 -6 40 -22 32Z
  solid metal M-14 -24Q4 -34 20 -24L22 -8L6 2L22 12L20 28Q4 38 -14 28L-4 2Z
  ball gem 0 2 9
  2 ball metal -33 3 6
  3 line gem 3 M28 -24L46 -30M32 0L50 -1M28 24L44 28`,
  `
  4 solid gem M-8 -34L4 -58L12 -40L28 -56L30 -34ZM-8 38L4 60L12 44L28 58L30 36Z
  solid #E6F6FF M16 -30Q44 -48 62 -32Q46 -30 26 -14ZM20 -8Q50 -18 68 0Q46 -2 26 10ZM16 18Q46 14 60 36Q38 32 18 34Z
  solid pearl M-50 -20L-16 -28L-16 32L-50 26Z
  line trim 6 M-42 -19L-42 25M-24 -24L-24 30
  solid pearl M-22 -32C-4 -44 18 -42 28 -28C36 -12 36 20 28 32C16 44 -6 44 -22 36Z
  solid metal M-18 -28Q2 -42 24 -28L30 -12L12 2L30 16L24 32Q2 46 -18 32L-8 2Z
  ball gem 2 2 13
  2 ball gem -33 3 8
  3 solid metal M-50 -22L-44 -38L-36 -28L-28 -42L-20 -30L-16 -18L-50 -10ZM-50 26L-44 42L-36 34L-28 46L-20 36L-16 22L-50 16Z`,
  -20,
];

/**
 * Seen from the front about x = 0, with the parts marked both entered for the left side. In the
 * fourth design the gem-coloured crests of quality 13 are listed first, to stand behind the pearl
 * wings, while the metal spikes of quality 12 come last and lie over the rest.
 */
const CAPS: Series = [
  `
  both solid hide M-36 16L-20 16L-18 44L-32 40Z
  solid leather M-34 14C-38 -28 -18 -42 0 -42C18 -42 38 -28 34 14Z
  line hide 3 M-14 -36Q-20 -14 -18 8M14 -36Q20 -14 18 8
  solid hemp M-40 6Q0 -2 40 6L39 22Q0 14 -39 22Z
  2 ball metal 0 11 8
  3 solid red M0 -40C-8 -56 8 -60 22 -52C12 -50 12 -42 6 -38Z`,
  `
  solid red M-4 -36C-24 -40 -34 -54 -24 -58C-10 -50 24 -62 40 -40C26 -44 16 -38 6 -32Z
  solid hide M-28 12L28 12L24 42L-24 42Z
  solid plate M-34 12C-36 -26 -16 -38 0 -38C16 -38 36 -26 34 12Z
  both solid plate M-38 12L-18 10L-14 38L-26 46Q-40 32 -38 12Z
  solid metal M-5 -42L5 -42L7 4L-7 4Z
  solid metal M-40 2Q0 -10 40 2L40 16Q0 4 -40 16Z
  2 ball gem 0 3 7
  3 both ball metal -27 28 4`,
  `
  both solid red M-30 8L-16 8L-16 48L-36 44Z
  solid hide M-24 10L24 10L18 38L-18 38Z
  both solid metal M-20 -18C-46 -22 -50 -42 -44 -58C-36 -42 -24 -38 -10 -36Z
  solid lacquer M-32 10C-34 -26 -16 -38 0 -38C16 -38 34 -26 32 10Z
  both solid lacquer+15 M-36 12L-16 12L-12 34L-24 42Q-38 30 -36 12Z
  solid metal M0 -58L9 -34L5 4L-5 4L-9 -34Z
  solid metal M-40 0Q-20 -12 0 2Q20 -12 40 0L38 16Q20 8 0 20Q-20 8 -38 16Z
  ball gem 0 -18 8
  2 both ball gem -24 6 4
  3 both line trim 3 M-28 22L-20 34`,
  `
  4 both solid gem M-10 -20L-26 -66L-34 -48L-46 -62L-48 -36L-30 -10Z
  both solid pearl M-16 6C-40 4 -52 -14 -54 -44C-44 -32 -38 -30 -30 -30C-34 -36 -34 -42 -34 -48C-24 -36 -14 -30 -8 -18Z
  both line trim 3 M-20 -4Q-38 -8 -46 -26
  solid metal M0 -60C12 -44 16 -30 12 -8L-12 -8C-16 -30 -12 -44 0 -60Z
  both solid jade M-36 12L-26 12L-22 40L-30 50L-38 40Z
  solid metal M-42 -8Q-20 -2 -12 -14L0 -4L12 -14Q20 -2 42 -8L38 22Q0 10 -38 22Z
  ball gem 0 -28 10
  2 both ball gem -24 7 7
  2 ball gem 0 7 6
  3 both solid metal M-14 -12L-22 -48L-8 -30Z`,
];

/**
 * One earring is drawn and both gives the second, so no point may pass x = 0. The fourth design
 * goes close to it: the gem's corner at -1 has its image at 1, and the pearl tips at 0 -38 meet.
 * Lines such as M-26 32L-26 32 have no length and show in SVG only through round or square caps.
 */
const EARRINGS: Series = [
  `
  both rod trim 4 M-24 -24C-36 -28 -34 -42 -25 -42C-18 -42 -17 -36 -19 -32
  both solid hemp M-33 0L-17 0L-8 28L-25 42L-42 28Z
  both ball wood -25 -10 16
  2 both line leather 4 M-36 22L-14 22
  3 both ball metal -25 24 7`,
  `
  both rod trim 4 M-24 -28C-36 -32 -34 -46 -25 -46C-18 -46 -17 -40 -19 -36
  both solid jade M-25 -8C-9 8 -4 20 -5 28C-8 50 -42 50 -45 28C-46 20 -41 8 -25 -8Z
  both patch white/70 M-28 6C-37 16 -39 26 -35 32C-33 24 -30 16 -28 6Z
  both solid metal M-25 -32L-8 -17L-25 -2L-42 -17Z
  2 both ball gem -25 -17 7
  3 both solid metal M-38 34L-12 34L-18 50L-25 56L-32 50Z`,
  `
  both rod trim 4 M-25 -32C-37 -36 -35 -50 -26 -50C-19 -50 -18 -44 -20 -40
  both line red 7 M-36 12L-38 38M-26 14L-26 44M-16 12L-14 38
  both solid metal M-26 -38C-12 -34 -4 -22 -2 -8C-6 12 -16 20 -26 22C-36 20 -46 12 -50 -8C-48 -22 -40 -34 -26 -38Z
  both ball jade -26 -8 15
  both ball gem -26 -8 8
  2 both ball pearl -26 24 7
  3 both line trim 5 M-38 28L-37 28M-26 32L-26 32M-15 28L-14 28`,
  `
  4 both solid metal M-14 -28C-34 -52 -54 -44 -60 -22C-52 -26 -48 -22 -46 -16C-40 -6 -26 -6 -14 -14Z
  both rod trim 4 M-25 -32C-37 -36 -35 -50 -26 -50C-19 -50 -18 -44 -20 -40
  both solid pearl M-26 -10C-40 -10 -50 -20 -52 -38C-42 -30 -34 -32 -26 -26C-18 -32 -10 -30 0 -38C-2 -20 -12 -10 -26 -10Z
  both solid gem M-26 -14L-1 12L-26 54L-51 12Z
  both patch white/75 M-26 -6L-44 12L-33 15Z
  both line white 2 M-48 12L-26 17L-4 12M-26 17L-26 48
  both solid metal M-26 -34L-13 -20L-26 -6L-39 -20Z
  2 both ball gem -26 -20 7
  3 both solid metal M-48 16L-26 62L-4 16L-14 26L-26 46L-38 26Z`,
];

/**
 * The fourth design's cloth is silk, which drawPiece recolours at qualities 10 to 13: #A8322C at
 * 10, #1F7E6C at 11. Its folds are written silk-35 and the lines on the feathers silk, so they
 * change with it. The third design names red, which no quality replaces, so its cloth looks alike
 * at 7, 8 and 9.
 */
const CAPES: Series = [
  `
  solid hemp M-20 -22C-42 -14 -48 10 -48 36Q-36 46 -24 38Q-12 48 0 40Q12 48 24 38Q36 46 48 36C48 10 42 -14 20 -22Z
  line leather 3 M-20 -4Q-28 14 -27 32M20 -4Q28 14 27 32M0 4L0 34
  solid hemp M0 -54C-22 -52 -28 -32 -26 -14Q0 6 26 -14C28 -32 22 -52 0 -54Z
  patch hide M0 -42C-14 -40 -18 -28 -16 -16Q0 -4 16 -16C18 -28 14 -40 0 -42Z
  line leather 4 M-6 -2L-9 14M6 -2L9 14
  2 ball metal 0 -4 8
  3 line trim 4 M-42 33Q-34 38 -24 32Q-12 40 0 33Q12 40 24 32Q34 38 42 33`,
  `
  solid silk M-18 -26C-34 -16 -40 10 -42 44Q-28 36 -14 46Q0 38 14 46Q28 36 42 44C40 10 34 -16 18 -26Z
  line silk-35 4 M-14 -4Q-20 18 -20 36M14 -4Q20 18 20 36M0 2L0 36
  both solid plate M-12 -34C-32 -40 -50 -26 -50 -2L-34 4Q-28 -10 -10 -12Z
  both line iron-20 3 M-46 -8Q-34 -24 -14 -24
  solid leather M-16 -36Q0 -26 16 -36L14 -16Q0 -6 -14 -16Z
  ball metal 0 -18 9
  2 ball gem 0 -18 5
  3 both line trim 4 M-47 -1L-36 3`,
  `
  solid red M-20 -24C-36 -12 -44 14 -46 46Q-30 36 -15 48Q0 38 15 48Q30 36 46 46C44 14 36 -12 20 -24Z
  line red-35 4 M-14 0Q-21 20 -21 38M14 0Q21 20 21 38M0 6L0 38
  line trim 4 M-43 40Q-30 31 -15 42Q0 32 15 42Q30 31 43 40
  both solid lacquer M-14 -20C-30 -24 -44 -14 -48 8L-32 12Q-28 0 -12 -4Z
  both solid metal M-12 -38C-34 -48 -54 -36 -56 -10Q-46 -16 -36 -10Q-28 -20 -10 -18Z
  solid snow M-24 -38Q-12 -28 0 -30Q12 -28 24 -38Q30 -24 20 -18Q12 -8 0 -12Q-12 -8 -20 -18Q-30 -24 -24 -38Z
  solid metal M0 -26L13 -12L0 4L-13 -12Z
  ball gem 0 -12 7
  2 both ball gem -38 -26 5
  3 both solid metal M-48 -30L-58 -48L-36 -42Z`,
  `
  4 both solid gem M-16 -20L-30 -62L-40 -44L-54 -66L-58 -40L-40 -8Z
  both solid pearl M-10 -18C-26 -22 -40 -36 -64 -42C-66 -28 -64 -20 -58 -14L-66 -12C-64 0 -56 8 -48 12L-54 18C-46 30 -28 34 -12 26Z
  both line silk 3 M-16 -4C-30 -8 -42 -16 -52 -24M-16 8C-28 8 -38 4 -48 -2
  solid silk M-20 -14L20 -14L30 48Q14 40 0 52Q-14 40 -30 48Z
  line silk-35 4 M-8 2L-11 36M8 2L11 36
  line trim 5 M-27 42Q-13 34 0 45Q13 34 27 42
  both solid metal M-8 -32C-26 -44 -40 -40 -46 -24Q-36 -24 -30 -14Q-20 -18 -8 -10Z
  solid metal M0 -40L17 -18L0 6L-17 -18Z
  ball gem 0 -18 10
  2 both ball gem -30 -27 6
  3 both solid metal M-34 -32L-50 -58L-20 -42Z`,
];

/**
 * Sleeves and skirt come before the chest, and the belt after it, over the joint. In the fourth
 * design the skirt starts at y = 12, the chest ends at 20 and the belt covers 12 to 24; the
 * hanging plates of quality 12 start at 26, below it. The gem-coloured spikes of quality 13 head
 * the list, to show behind the sleeves.
 */
const ROBES: Series = [
  `
  both solid hemp M-20 -34L-50 -8L-40 10L-22 -4Z
  solid hemp M-20 -36L20 -36L26 44Q0 50 -26 44Z
  line leather 4 M-10 -36L10 -10M12 -36L-12 -6L-12 8
  solid leather M-25 6Q0 12 25 6L26 18Q0 24 -26 18Z
  line leather 5 M2 18L-2 36M4 18L10 34
  2 both solid leather M-50 -8L-40 10L-34 4L-44 -14Z
  3 ball metal 2 14 7`,
  `
  both solid red M-22 -32L-50 -6L-38 12L-20 -2Z
  solid red M-24 14L24 14L32 46Q0 54 -32 46Z
  solid plate M-24 -38L-10 -38Q0 -26 10 -38L24 -38L24 18L-24 18Z
  line iron-20 3 M-23 -12L23 -12M-23 2L23 2M-8 -24L-8 14M8 -24L8 14
  both solid leather M-24 18L-4 18L-6 40L-28 38Z
  both solid plate M-14 -42C-34 -44 -44 -30 -42 -14L-24 -12Q-22 -24 -12 -28Z
  solid metal M-26 10L26 10L26 21L-26 21Z
  2 ball gem 0 15 7
  3 both ball metal -30 -28 5`,
  `
  both solid silk M-22 -30L-50 -2L-40 16L-20 0Z
  solid silk M-24 10L24 10L34 48Q0 56 -34 48Z
  line trim 4 M-31 42Q0 50 31 42
  solid lacquer M-26 -38L-10 -38Q0 -26 10 -38L26 -38L24 18L-24 18Z
  solid metal M-22 -26Q0 -14 22 -26Q24 4 0 14Q-24 4 -22 -26Z
  both solid lacquer+15 M-26 18L-6 18L-8 42L-32 38Z
  both solid metal M-12 -44C-38 -50 -52 -36 -52 -14Q-40 -20 -26 -12Q-24 -26 -10 -30Z
  solid metal M-27 10L27 10L27 22L-27 22Z
  ball gem 0 -8 9
  2 ball gem 0 16 5
  3 both solid metal M-40 -36L-54 -52L-28 -44Z`,
  `
  4 both solid gem M-20 -30L-34 -68L-44 -50L-60 -66L-60 -36L-40 -14Z
  both solid silk M-24 -28L-48 4L-38 18L-20 0Z
  solid silk M-22 12L22 12L34 50Q0 58 -34 50Z
  line trim 4 M-31 44Q0 52 31 44
  solid pearl M-28 -38L-10 -38Q0 -26 10 -38L28 -38L22 20L-22 20Z
  both solid pearl M-24 18L-4 22L-8 46L-34 38Z
  both line trim 3 M-27 34L-11 40
  both solid metal M-2 -6C-14 -8 -20 -16 -22 -30C-10 -28 -4 -24 -2 -18ZM-2 14C-12 12 -18 4 -20 -8C-10 -8 -4 -4 -2 4Z
  both solid metal M-12 -42C-34 -50 -46 -46 -60 -58C-62 -38 -56 -22 -42 -12Q-34 -24 -12 -28Z
  solid metal M-26 12L26 12L24 24L-24 24Z
  ball gem 0 -8 10
  2 both ball gem -40 -33 7
  2 ball gem 0 18 6
  3 both solid metal M-26 26L-6 26L-12 44L-20 52L-28 42Z`,
];

/** `from` and `to`: hours on a clock face. */
const arc = (radius: number, from = 0, to = 12) =>
  `M${Array.from({ length: 25 }, (_, i) => {
    const turn = ((from + ((to - from) * i) / 24) / 6) * Math.PI;
    return `${(radius * Math.sin(turn)).toFixed(1)} ${(-0.9 * radius * Math.cos(turn)).toFixed(1)}`;
  }).join("L")}`;

/**
 * Four strokes on one another. The ink is 8 wider than the ring, an edge of 4 on either side; then
 * comes the colour, then a shade a third as wide, moved out by a quarter of the width, from 2 to 7
 * o'clock, and last a white glint at the upper left. For radius 34 and width 15 that is 23, 15 and
 * 5 wide, with the shade at radius 37.75, still within the coloured ring. A prefix before a call
 * touches the first row alone.
 */
const hoop = (color: string, radius: number, width: number) =>
  `line ink ${width + 8} ${arc(radius)}
  line ${color} ${width} ${arc(radius)}
  line ${color}-30 ${width / 3} ${arc(radius + width / 4, 2, 7)}
  line white 3 ${arc(radius + width / 4, 8.6, 11.2)}`;

/**
 * Gives one ball row per bead, clockwise from the top, on the same flattened ring as arc. The line
 * break and spaces between them are what fitted splits at. Nothing keeps neighbours from
 * overlapping, so count, radius and size have to be chosen together.
 */
const beads = (color: string, count: number, radius: number, size: number) =>
  Array.from({ length: count }, (_, i) => {
    // Starting half a step in puts a bead on either side of the top rather than one on it. Of ten,
    // i = 2 lies at 2.5 / 10, a quarter turn, so exactly at the right.
    const turn = ((i + 0.5) / count) * 2 * Math.PI;
    // For i = 2 of ten at radius 34 this gives ball wood 34 0 10, and for i = 4 ball wood 11 29
    // 10. The factor 0.9 must match the one in arc if beads are to lie on such a ring.
    return `ball ${color} ${Math.round(radius * Math.sin(turn))} ${Math.round(-0.9 * radius * Math.cos(turn))} ${size}`;
  }).join("\n  ");

/**
 * The first design's cord runs from y = 30 to 44 in the gap that beads leaves at the bottom. In
 * the fourth, the crown of quality 13 comes before the hoop and lies behind it, while the lower
 * plate and the gem on it share the number 2, so they appear together, plate first.
 */
const BRACELETS: Series = [
  `
  line ink 4 M0 30L0 44
  solid hemp M-5 38L5 38L9 54L-9 54Z
  ${beads("wood", 10, 34, 10)}
  2 ball metal 0 30 9
  3 ball gem 0 -42 9`,
  `
  ${hoop("jade", 34, 15)}
  both solid metal M-46 -14L-24 -10L-24 8L-46 12Z
  2 solid metal M-12 -46L12 -46L9 -22L-9 -22Z
  2 ball gem 0 -34 6
  3 both ball gem -35 -1 5`,
  `
  ${hoop("jade", 36, 19)}
  line trim 4 ${arc(36, 3.2, 8.8)}
  both solid metal M-20 -40C-38 -50 -50 -36 -44 -24C-54 -20 -52 -4 -40 -6L-26 -14Z
  solid metal M0 -56L19 -34L0 -14L-19 -34Z
  ball gem 0 -34 10
  line red 6 M-8 44L-10 54M0 44L0 56M8 44L10 54
  2 ball gem 0 34 6
  3 both ball gem -36 -23 5`,
  `
  4 solid gem M-16 -40L-24 -66L-8 -54L0 -76L8 -54L24 -66L16 -40Z
  both solid gem M-26 26C-50 24 -58 2 -50 -18C-46 -10 -42 -10 -40 -14C-44 -30 -36 -46 -20 -56C-22 -42 -12 -40 -8 -46L-10 -20Z
  ${hoop("pearl", 33, 16)}
  line trim 5 ${arc(33)}
  both solid metal M-40 -4L-20 0L-24 16L-44 14Z
  solid metal M0 -60L20 -34L0 -10L-20 -34Z
  ball gem 0 -35 11
  both ball gem -32 6 5
  2 solid metal M-16 20L16 20L10 46L-10 46Z
  2 ball gem 0 32 8
  3 both solid metal M-30 16L-52 22L-38 30L-42 46L-20 36Z`,
];

/** Of a left hand, seen from its back. */
const fingers = (color: string) =>
  `solid ${color} M-20 -6L-24 -36Q-19 -48 -12 -40L-7 -6Z
  solid ${color} M-9 -6L-11 -46Q-4 -57 4 -47L5 -6Z
  solid ${color} M4 -6L5 -42Q12 -53 19 -42L17 -6Z
  solid ${color} M15 -4L21 -32Q29 -40 34 -30L27 0Z
  solid ${color} M20 8L38 -12Q50 -16 49 -3L28 24Z`;

/**
 * The first two designs draw the hand as one outline with lines between the fingers; the other two
 * take five shapes from fingers, whose lower ends the metal plate on the hand's back has to cover.
 * A number before a call to fingers would reach the first shape alone. In the fourth design, one
 * row numbered 3 holds four claws, one for each finger and none for the thumb.
 */
const GLOVES: Series = [
  `
  solid hemp M-18 -10L-20 -34Q-14 -42 -9 -34L-9 -42Q-3 -50 3 -42L4 -38Q10 -46 15 -36L16 -28Q22 -34 26 -26L24 2L38 -8Q48 -6 44 4L24 24L-20 22Z
  line leather 3 M-9 -34L-8 -14M3 -40L4 -15M15 -34L15 -14
  solid leather M-22 16L26 16L30 46L-26 46Z
  line hide 3 M-23 26L27 26M-24 36L28 36
  2 ball metal 2 31 7
  3 line trim 5 M-16 -4L22 -4`,
  `
  solid leather M-18 -10L-20 -34Q-14 -42 -9 -34L-9 -42Q-3 -50 3 -42L4 -38Q10 -46 15 -36L16 -28Q22 -34 26 -26L24 2L38 -8Q48 -6 44 4L24 24L-20 22Z
  line ink 3 M-9 -34L-8 -18M3 -40L4 -18M15 -34L15 -18
  solid plate M-22 -16Q2 -24 26 -14L24 14L-20 14Z
  line iron-20 3 M-20 -2Q2 -9 24 0
  solid plate M-24 12L28 12L36 48Q2 38 -32 48Z
  solid metal M-26 14L30 14L31 24L-28 24Z
  2 ball gem 2 19 7
  3 both ball metal -18 36 4`,
  `
  ${fingers("lacquer")}
  line trim 5 M-20 -30L-13 -31M-6 -38L0 -39M8 -34L15 -33M24 -24L29 -22
  solid lacquer+15 M-24 14L28 14L40 48Q2 36 -36 48Z
  solid metal M-22 -12Q4 -22 28 -10L24 18L-20 18Z
  ball gem 3 2 10
  2 both ball gem -20 34 5
  3 both solid metal M-22 14L-44 8L-33 28Z`,
  `
  4 both solid gem M-18 22L-46 -14L-46 4L-60 2L-50 18L-60 28L-40 38Z
  ${fingers("pearl")}
  both solid metal M-14 16L-46 2L-42 16L-52 24L-36 32L-42 42L-12 36Z
  solid pearl M-24 16L28 16L38 50Q2 38 -34 50Z
  line trim 5 M-28 40Q2 29 32 40
  solid metal M-22 -12Q4 -24 28 -10L22 20L-18 20Z
  ball gem 3 2 12
  2 ball gem 2 28 6
  3 solid metal M-24 -28L-17 -54L-10 -30ZM-11 -36L-3 -64L5 -36ZM4 -34L13 -58L19 -32ZM18 -26L30 -48L34 -24Z`,
];

/**
 * At its middle a strap's curve lies halfway between its control point and its ends. The second
 * design's edges, -18 2 -18 and 8 28 8 in y, pass -8 and 18 there, so the buckle from -18 to 24
 * covers the strap's full height. The fourth has no strap running through: its two pearl halves
 * end at x = -16 and 16, and the metal in the centre bridges the gap.
 */
const BELTS: Series = [
  `
  solid hemp M-4 8L-18 44L-8 46L6 12ZM2 8L12 44L22 40L10 8Z
  solid leather M-50 -16Q0 4 50 -16L50 6Q0 26 -50 6Z
  line hide 3 M-46 -8Q0 11 46 -8M-46 1Q0 20 46 1
  solid hemp M-14 -8Q0 0 14 -8L16 16Q0 24 -16 16Z
  2 ball metal 0 5 9
  3 both ball metal -34 0 5`,
  `
  both solid hide M-38 4L-20 8L-18 36L-36 34Z
  both line leather 4 M-35 16L-20 18
  solid leather M-52 -18Q0 2 52 -18L52 8Q0 28 -52 8Z
  line hemp 2.5 M-48 -11Q0 8 48 -11M-48 3Q0 22 48 3
  solid metal M-22 -18L22 -18L22 24L-22 24Z
  solid leather M-11 -7L11 -7L11 13L-11 13Z
  solid metal M-4 -2L20 -2L20 8L-4 8Z
  2 both ball metal -37 -2 5
  3 both ball gem -27 25 4`,
  `
  both line red 5 M-10 20L-16 50M-2 20L-4 54
  solid silk M-54 -20Q0 0 54 -20L54 12Q0 32 -54 12Z
  line trim 4 M-51 -13Q0 7 51 -13M-51 6Q0 26 51 6
  both solid jade M-46 -13L-30 -8L-30 14L-46 9Z
  solid metal M0 -30C14 -30 30 -18 30 2C30 20 14 32 0 32C-14 32 -30 20 -30 2C-30 -18 -14 -30 0 -30Z
  ball jade 0 1 18
  ball gem 0 1 9
  2 both ball gem -38 0 4
  3 both solid metal M-22 -18L-30 -36L-8 -30Z`,
  `
  4 both solid gem M-8 -10L-18 -50L-26 -32L-40 -46L-40 -14ZM-8 14L-18 50L-26 34L-40 46L-40 16Z
  solid silk M-12 14L12 14L15 46L0 56L-15 46Z
  line trim 3 M-8 40L0 47L8 40
  both solid pearl M-54 -20Q-34 -10 -16 -8L-16 26Q-36 24 -56 14Z
  both line trim 4 M-52 -11Q-36 -3 -20 0M-53 6Q-36 15 -20 17
  both solid metal M-10 -6C-24 -6 -32 -18 -30 -34C-22 -30 -10 -30 -4 -20ZM-10 12C-24 14 -32 24 -30 36C-22 34 -10 32 -4 22Z
  solid metal M0 -30L24 2L0 32L-24 2Z
  ball gem 0 1 13
  2 both ball gem -43 1 7
  3 both solid metal M-46 -18L-62 -34L-62 34L-46 22L-52 2Z`,
];

/**
 * One leg is drawn about x = -25 and each row has both for its twin, so the gem at -25 -16 returns
 * at 25 -16. The fourth design's points of quality 12, out to -62 -44, lie left of the leg and so
 * face outwards on either side. The plume of quality 13 is listed first, behind the cap.
 */
const KNEES: Series = [
  `
  both solid hemp M-40 -26L-10 -26L-12 44L-36 44Z
  both line leather 3 M-38 14L-12 8M-37 26L-12 20M-36 38L-12 32
  both solid leather M-42 -28Q-25 -50 -8 -28L-10 2Q-25 12 -40 2Z
  2 both ball metal -25 -16 7
  3 both line trim 4 M-38 2L-12 2`,
  `
  both solid hide M-40 -14L-10 -14L-12 46L-36 46Z
  both solid plate M-38 -6L-12 -6L-14 42Q-25 52 -35 42Z
  both line iron-20 3 M-25 6L-25 44
  both solid metal M-41 16L-9 16L-10 25L-40 25Z
  both solid plate M-44 -26Q-25 -56 -6 -26L-10 0Q-25 10 -40 0Z
  both line trim 4 M-39 -5Q-25 4 -11 -5
  2 both ball gem -25 -22 6
  3 both ball metal -25 20 5`,
  `
  both solid red M-42 -12L-8 -12L-6 30L-44 30Z
  both solid lacquer M-40 -4L-10 -4L-13 46L-25 54L-37 46Z
  both solid metal M-25 2L-15 14L-25 46L-35 14Z
  both solid metal M-48 -22L-40 -50L-25 -38L-10 -50L-3 -22L-10 2Q-25 12 -40 2Z
  both solid lacquer+15 M-38 -20L-25 -30L-12 -20L-15 -4Q-25 2 -35 -4Z
  both ball gem -25 -15 7
  2 both ball gem -25 16 4
  3 both line trim 4 M-41 28L-38 28M-12 28L-9 28`,
  `
  4 both solid gem M-30 -34L-38 -72L-25 -58L-12 -72L-20 -34Z
  both solid pearl M-40 -6L-10 -6L-13 46L-25 58L-37 46Z
  both solid metal M-38 -2C-50 -6 -58 -18 -58 -38C-50 -28 -44 -26 -36 -24ZM-38 18C-48 14 -54 6 -55 -6C-48 0 -42 0 -36 2Z
  both solid metal M-25 8L-15 20L-25 50L-35 20Z
  both solid metal M-46 -20L-38 -46L-25 -60L-12 -46L-4 -20L-10 4Q-25 14 -40 4Z
  both solid pearl M-37 -20L-25 -38L-13 -20L-16 -4Q-25 2 -34 -4Z
  both ball gem -25 -16 9
  2 both ball gem -25 24 6
  3 both solid metal M-46 -14L-62 -44L-40 -34Z`,
];

/**
 * One boot, toe to the right, with no row mirrored. In the fourth design the wing of quality 13 is
 * the first row, behind even the row in #FFFFFF>#A8D0FF, whose colours are fixed. pearl and silk
 * differ at each of the four qualities, so the shaft changes there as well as the trim.
 */
const BOOTS: Series = [
  `
  solid hemp M-18 -36L16 -36L16 8Q42 10 46 34L-20 34Z
  line leather 3 M-17 -22L16 -26M-17 -8L16 -12M-18 6L16 2
  solid leather M-22 30L48 30L48 42L-22 42Z
  solid leather M-20 -44L18 -44L18 -32L-20 -32Z
  2 line trim 5 M18 16L34 24
  3 ball metal -1 -38 6`,
  `
  solid leather M-20 -34L16 -34L14 6Q44 8 48 34L-22 34Z
  solid plate M-2 -26L18 -30L16 4L2 8Z
  solid plate M22 10Q44 12 48 32L26 32Z
  solid metal M-22 2L17 0L18 11L-22 13Z
  solid hide M-24 30L50 30L50 42L8 42L6 38L-6 38L-6 44L-24 44Z
  solid snow M-26 -46Q-16 -52 -8 -46Q2 -54 10 -46Q22 -50 22 -40Q26 -30 16 -28Q8 -22 0 -28Q-10 -22 -16 -28Q-28 -30 -26 -46Z
  2 ball gem -2 7 6
  3 ball metal 36 22 4`,
  `
  solid silk M-22 -40L14 -44L14 4Q34 8 42 18C46 10 44 0 52 -4C60 8 56 30 46 36L-24 36Z
  solid lacquer M-4 -34L16 -40L16 6L4 12L-6 -4Z
  solid metal M-26 -50Q-4 -40 18 -54L18 -38Q-4 -26 -26 -36Z
  line trim 4 M-16 22C-18 10 -4 8 -2 18C4 10 16 14 14 24M22 28L38 28
  solid metal M-26 32L46 32Q44 46 34 46L-26 46Z
  ball gem 6 -12 8
  2 ball gem -4 -42 5
  3 solid metal M-22 -16L-42 -28L-36 -10L-44 -2L-22 2Z`,
  `
  4 solid gem M-10 0L-30 -8L-60 -6L-48 8L-62 20L-42 20L-46 34L-16 28Z
  solid #FFFFFF>#A8D0FF M-40 52C-54 50 -52 36 -40 38C-36 28 -20 28 -14 36C-4 28 12 30 16 38C26 30 42 34 42 42C54 42 54 54 42 54Z
  solid pearl M-18 -40L16 -44L14 0Q34 4 42 12C46 4 44 -6 52 -12C62 4 58 26 48 32L-20 32Z
  solid silk M-4 -34L16 -38L16 2L4 8L-6 -8Z
  solid metal M-22 28L48 28Q46 42 36 42L-22 42Z
  solid metal M-24 -52Q-4 -40 20 -56L18 -38Q-4 -26 -22 -36Z
  solid metal M0 12C-20 14 -34 6 -38 -4L-30 -4C-42 -10 -50 -22 -50 -32L-40 -28C-48 -38 -50 -46 -48 -54C-34 -40 -14 -26 0 -4Z
  line #FFF6D0 3 M-6 4Q-24 -2 -36 -20
  line trim 4 M20 20C28 10 36 18 32 24
  ball gem 5 -14 9
  2 ball gem -2 -43 7
  3 solid metal M18 30L50 14L62 26L48 30L58 40L40 42Z`,
];

/**
 * A slot missing from the object would be a compile error, because the type is a Record over
 * EquipType. Attack gives SWORDS, the same array as the second entry of WEAPONS, so a change to it
 * shows in both.
 */
export const SERIES: Record<EquipType, Series> = {
  [EquipType.Attack]: SWORDS,
  [EquipType.Cap]: CAPS,
  [EquipType.Face]: EARRINGS,
  [EquipType.Scapula]: CAPES,
  [EquipType.Clothing]: ROBES,
  [EquipType.Bracelet]: BRACELETS,
  [EquipType.Glove]: GLOVES,
  [EquipType.Belt]: BELTS,
  [EquipType.Kneelet]: KNEES,
  [EquipType.Shoe]: BOOTS,
};

/** By career type, from 1. */
export const WEAPONS = [FISTS, SWORDS, SABRES];

/**
 * Has to stand above LIGHTS, which calls star while the module loads; a const used before its line
 * has run throws. The leading plus drops a trailing zero, so 5.0 is written as 5.
 */
const round = (value: number) => +value.toFixed(1);

/** Fills the picture. */
function star(points: number) {
  // A point by angle and distance, with angle 0 at the top and growing clockwise, written as x y
  // with one space. An eighth of pi, 22.5 degrees, and a radius of 41 give 15.7 -37.9.
  const at = (turn: number, radius: number) =>
    [radius * Math.sin(turn), -radius * Math.cos(turn)].map(round).join(" ");
  // Each ray is a kite from the centre, 0.2 radians to either side at radius 22, with its tip at
  // 41. With 8 or 12 points the half step keeps the tips off the vertical and the horizontal,
  // where 41 would pass the edge of the picture; with 12 they reach 39.6 along an axis. From 16
  // points on, neighbouring rays would overlap, as they are 0.4 wide and a sixteenth of the turn
  // is 0.39.
  return Array.from({ length: points }, (_, i) => ((i + 0.5) / points) * 2 * Math.PI)
    .map((turn) => `M0 0L${at(turn - 0.2, 22)}L${at(turn, 41)}L${at(turn + 0.2, 22)}Z`)
    .join("");
}

/** Behind the piece, by quality. */
const LIGHTS = [
  "",
  "",
  "",
  ...Array(3).fill("glow #FFF6DC/30 0 0 40 40"),
  "glow #FFF6DC/55 0 0 40 40",
  "glow #FFF6DC/65 0 0 40 40",
  "glow #FFF6DC/75 0 0 40 40",
  "glow gem/75 0 0 40 40",
  `glow gem/75 0 0 40 40\nline gem 2.5 ${arc(35)}`,
  `glow gem/80 0 0 40 40\npatch gem/45 ${star(8)}`,
  `patch #FFC24A/70 ${star(12)}\nglow #FFF3C4/95 0 0 36 36`,
];

/** So that drawings of simple pieces aren't enlarged to the size of splendid ones. */
const MAX_SCALE = 0.92;

/**
 * The moves used are a mirror and a turn, neither of which changes sizes; moved relies on that,
 * since it passes radii and widths through as they are.
 */
type Move = (x: number, y: number) => [x: number, y: number];

/** `row`: one shape's line in the notation for drawings. */
function moved(row: string, move: Move) {
  // Command and colour are cut off first, as a colour such as gem/45 has digits of its own. The
  // row must be free of its number and of both, or these would be taken for the command. A row
  // with nothing after the colour makes the match null, which throws here.
  const [, command, coordinates] = row.match(/^(\w+ \S+ )(.+)$/s)!;
  // map hands round an index as well, which it ignores. Mirroring 0 gives -0, which join writes as
  // 0.
  const pair = (_: string, x: string, y: string) => move(+x, +y).map(round).join(" ");
  // Finds numbers in twos with a space between, which fits M, L, Q and C. The width in line trim 5
  // M-27 42 has a letter after it, and ball gem 0 -18 10 leaves its 10 unpaired, so both stay as
  // they are.
  return command + coordinates.replace(/(-?[\d.]+) (-?[\d.]+)/g, pair);
}

/**
 * Reflects about x = 0, the middle of the upright drawing, and so has to come before the turn: -23
 * 7 gives 23 7.
 */
const mirror: Move = (x, y) => [-x, y];
/**
 * Turns about the origin, clockwise for positive degrees as y grows downwards. The origin needn't
 * be the piece's centre, because fitted measures and centres the result afterwards.
 */
const turn = (degrees: number): Move => {
  // Sine comes first in both lists, and swapping one alone would turn by the wrong angle. Degrees
  // become radians here, as Math works in those.
  const [sin, cos] = [Math.sin, Math.cos].map((axis) => axis((degrees * Math.PI) / 180));
  // For 30 degrees, sine 0.5 and cosine 0.866, the point 0 -10 goes to 5 -8.7.
  return (x, y) => [cos * x - sin * y, sin * x + cos * y];
};

/**
 * Common to coloured pieces and grey shades: quality chooses the design and its rows, while colors
 * comes from the caller, so the two needn't belong together. Coordinates are in the drawing's own
 * units until the last step, which brings them to the picture's.
 */
function fitted([plain, sound, fine, peerless, angle = 0]: Series, quality: number, colors: Colors) {
  // Three qualities go to a design, and min gives the last one a fourth: 12 gives floor(11 / 3) =
  // 3, while 13 gives 4, cut to 3.
  const design = Math.min(3, Math.floor((quality - 1) / 3));
  // A row begins at a line break followed by a lower-case letter or a digit, which the lookahead
  // keeps. That lets hoop, beads and fingers, which return several lines, stand in a design like
  // rows written by hand.
  const rows = split([plain, sound, fine, peerless][design], /\n\s*(?=[a-z\d])/).flatMap((row) => {
    // A row such as 3 both ball metal -27 28 4 comes apart into from = 3, both, and ball metal -27
    // 28 4. The prefix has to go, since moved expects the command first. An absent number is
    // undefined, and the default 1 steps in.
    const [, from = 1, both, drawing] = row.match(/^(?:(\d) )?(both )?(.+)$/s)!;
    // Quality 12 is 12 - 9 = 3 in its design, so rows marked 4 fall away while 2 and 3 stay; 13
    // comes to 4 and has them all. In the first three designs the count ends at 3, so a row marked
    // 4 would not appear there.
    if (quality - 3 * design < +from) return [];
    // Both halves keep the row's place in the list, so neither is lifted over later rows.
    return both ? [drawing, moved(drawing, mirror)] : [drawing];
  });
  // The mirror has been applied by now, so the turn carries left and right halves along together.
  // The points are turned before draw sees them, so whatever draw adds of its own is not turned
  // with the piece.
  const body = draw(rows.map((row) => moved(row, turn(angle))).join("\n"), colors);
  // The body is without its light here, as drawPiece adds that outside; a light in the measure
  // would shrink the piece.
  const { x, y, width, height } = bounds(body);
  // A body of 125 x 95 has the limits 0.92, 0.64 and 0.8, so it becomes 80 x 60.8. One of 70 x 60
  // stops at 0.92 and is 64.4 x 55.2. With the height held to 76, a tall piece keeps 2 free above
  // and below.
  const scale = Math.min(MAX_SCALE, 80 / width, 76 / height);
  // Puts the middle of the box at 40 40: a box from -30 to 70 has its middle at 20, and at a scale
  // of 0.8 it is moved by 40 - 16 = 24.
  return scaled(40 - scale * (x + width / 2), 40 - scale * (y + height / 2), scale, body);
}

/** 80 x 80. */
export function drawPiece(series: Series, quality: number) {
  // Entries for qualities 1 to 9 stop after the gem, so silk and pearl fall back to the common
  // colours; 10 to 13 bring their own. A quality outside 1 to 13 finds no entry and throws here.
  const [trim, deep, gem, silk = MATERIAL_COLORS.silk, pearl = MATERIAL_COLORS.pearl] = FITTINGS[quality - 1];
  // silk and pearl stand after the spread, or the common ones would win. At quality 10 metal is
  // #FFF0A0>#E08A22, light first.
  const colors = { ...MATERIAL_COLORS, trim, metal: `${trim}>${deep}`, gem, silk, pearl };
  // LIGHTS runs parallel to FITTINGS, with 13 entries from quality 1 on; a quality added to one
  // needs an entry in the other.
  const light = LIGHTS[quality - 1];
  // The brackets matter: + binds tighter than &&, so without them an entry with no text would
  // swallow the piece too. The light stands first to be painted below, and keeps its size whatever
  // scale fitted chooses.
  return (light && place(40, 40, draw(light, colors))) + fitted(series, quality, colors);
}

/** The grey silhouette in an empty slot, 80 x 80. */
export function drawShade(series: Series) {
  // Names that rows may give as their colour. red and snow are needed because the cap, the robe
  // and the boots of the design shown use them; another such name in a second design has to be
  // added here, or that part would not turn grey.
  const parts = [...Object.keys(MATERIAL_COLORS), "metal", "gem", "red", "wood", "snow"];
  const colors = Object.fromEntries(parts.map((part) => [part, COLOR.stone]));
  // Quality 4 is the first of the second design, so numbered rows stay out and the silhouette is
  // plain. white becomes the common grey too, which lets the highlights blend in, while trim gets
  // a lighter tone. No light is added, as fitted is called directly.
  return fitted(series, 4, { ...colors, trim: COLOR.stoneLight, white: COLOR.stone });
}
