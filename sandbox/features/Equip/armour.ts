/** The drawings of the pieces: what is worn in each slot, and the weapons of the three career lines. */
import { EquipType } from "../../../src/GamePackage/Configs/GameDefType/EquipType";
import { bounds, type Colors, draw, split } from "../../art/figures/notation";
import { place, scaled } from "../../art/svg";

/** What pieces are made of, whatever their quality. */
const STUFFS: Colors = {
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

/** Each quality's fittings, above and below, and its stone, which never has the colour of the cell's ground. */
const FITTINGS: [light: string, deep: string, gem: string][] = [
  ["#C99A68", "#84522E", "#D5452D"],
  ["#F0BE80", "#A8622E", "#D5452D"],
  ["#E6EEF2", "#8798A6", "#F0A83C"],
  ["#DDF4FF", "#5FA2CC", "#5BE0C0"],
  ["#FFCB98", "#CC5228", "#D5305A"],
  ["#FFF3CC", "#C89A50", "#4AA8F0"],
  ["#FFFFFF", "#A4B0D6", "#5BE0C0"],
  ["#FFF8C4", "#EFA52C", "#4A9CF0"],
  ["#FFF2A4", "#F08A24", "#F0508A"],
  ["#FFF4A8", "#F0961E", "#F0402A"],
  ["#FFF4A8", "#F0961E", "#3CE0A4"],
  ["#FFF4A8", "#F0961E", "#B878FF"],
  ["#FFF8C0", "#F0961E", "#4CD4FF"],
];

/**
 * Four designs, one for every three qualities, as the frames' corners have them, and by how many degrees they are turned.
 * A row that begins with 2 or 3 comes with the second or third quality of its design; "both" draws its mirror image too.
 */
type Series = [plain: string, sound: string, fine: string, peerless: string, turn?: number];

/**
 * Upright in its own coordinates: the blade runs up along x = 0 towards negative y, and rows
 * marked both are mirrored about that line. The closing 45 then turns the whole sword clockwise,
 * so the first design's tip at 0 -62 ends at 43.8 -43.8, in the upper right. Draw new parts
 * upright; points entered already slanted would be turned again.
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
  solid #E6F6FF M-12 8L-18 -34L-12 -46L0 -76L12 -46L18 -34L12 8Z
  patch #6CB8F4/60 M9 6L14 -33L9 -45L0 -66L0 6Z
  patch white/90 M-8 6L-14 -33L-8 -44L0 -64L0 6Z
  line gem 5 M0 -8L0 -50
  both patch gem M0 -26L-7 -34L0 -42Z
  both solid metal M0 -2C-12 4 -24 -2 -34 -22C-37 -4 -30 6 -22 9C-28 11 -32 11 -35 9C-30 24 -14 28 0 24Z
  both line #FFF6D0 3 M-9 10Q-21 9 -29 -6
  solid silk M-7 24L7 24L7 46L-7 46Z
  line trim 4 M-5 33L5 30M-5 41L5 38
  ball metal 0 52 10
  ball gem 0 10 11
  2 both ball pearl -20 12 6
  3 ball gem 0 52 6`,
  45,
];

/**
 * A sabre's blade isn't symmetrical, so it is written out whole, and both serves for parts of the
 * guard, mirrored about x = 0. The first design's tip lies left of the grip at -24 -64; the turn
 * of 57 degrees brings it to 40.6 -55. With the swords' 45 it would stand steeper.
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
  solid #E6F6FF M-10 8C-30 -14 -28 -50 -8 -78C-2 -64 12 -62 26 -66C22 -54 36 -44 32 -26C30 -10 20 0 14 8Z
  patch white/90 M-5 6C-22 -14 -21 -42 -8 -62C-8 -40 -8 -12 0 6Z
  solid metal M10 6C20 -6 20 -18 10 -24C22 -26 20 -40 10 -46C22 -48 28 -56 26 -66C38 -54 40 -40 34 -32C42 -20 34 0 20 8Z
  line gem 5 M-3 -4C-8 -20 -8 -34 -2 -46
  both solid metal M0 0C-12 6 -24 2 -32 -12C-36 10 -24 26 0 24Z
  solid silk M-7 24L7 24L7 46L-7 46Z
  line trim 4 M-5 33L5 30M-5 41L5 38
  ball metal 0 52 10
  ball gem 0 11 10
  2 both ball pearl -18 12 6
  3 ball gem 0 52 6`,
  57,
];

/** A fist that looks to the upper right. */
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
  solid #E6F6FF M16 -30Q44 -48 62 -32Q46 -30 26 -14ZM20 -8Q50 -18 68 0Q46 -2 26 10ZM16 18Q46 14 60 36Q38 32 18 34Z
  solid pearl M-50 -20L-16 -28L-16 32L-50 26Z
  line trim 6 M-42 -19L-42 25M-24 -24L-24 30
  solid pearl M-22 -32C-4 -44 18 -42 28 -28C36 -12 36 20 28 32C16 44 -6 44 -22 36Z
  solid metal M-18 -28Q2 -42 24 -28L30 -12L12 2L30 16L24 32Q2 46 -18 32L-8 2Z
  ball gem 2 2 13
  2 ball gem -33 3 6
  3 line gem 4 M34 -33L48 -36M38 -5L54 -5M34 24L46 28`,
  -20,
];

/**
 * Row order is layer order: the second design begins with the red plume so that the helmet covers
 * its root. The fourth design has no numbered rows, so qualities 10 to 13 share one shape. As
 * FITTINGS gives 10 to 12 the same trim and metal, those three differ only in the gem's colour,
 * here and in the glow.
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
  both solid pearl M-16 6C-40 4 -52 -14 -54 -44C-44 -32 -38 -30 -30 -30C-34 -36 -34 -42 -34 -48C-24 -36 -14 -30 -8 -18Z
  both line trim 3 M-20 -4Q-38 -8 -46 -26
  solid metal M0 -60C12 -44 16 -30 12 -8L-12 -8C-16 -30 -12 -44 0 -60Z
  both solid jade M-36 12L-26 12L-22 40L-30 50L-38 40Z
  solid metal M-42 -8Q-20 -2 -12 -14L0 -4L12 -14Q20 -2 42 -8L38 22Q0 10 -38 22Z
  ball gem 0 -28 9
  both ball pearl -24 7 6
  ball gem 0 7 6`,
];

/**
 * Each row is marked both, since one earring is drawn, about x = -24 or -25, and the mirror
 * supplies the other. Points must stay left of x = 0 or the two would overlap: the fourth design's
 * gem reaches -4 and its image 4. The third design's fringe has lines that end where they begin,
 * such as M-25 38L-25 38; in SVG those show only with round or square line caps.
 */
const EARRINGS: Series = [
  `
  both rod trim 4 M-24 -26C-34 -30 -32 -46 -22 -46C-14 -46 -12 -38 -14 -34
  both ball wood -24 -12 13
  both solid hemp M-30 2L-18 2L-14 34L-24 44L-34 34Z
  2 both line leather 3 M-24 10L-24 32
  3 both ball metal -24 2 6`,
  `
  both rod trim 4 M-24 -28C-34 -32 -32 -48 -22 -48C-14 -48 -12 -40 -14 -36
  both solid metal M-24 -30L-10 -16L-24 -2L-38 -16Z
  both solid jade M-24 -4C-10 10 -8 20 -10 28C-14 42 -34 42 -38 28C-40 20 -38 10 -24 -4Z
  both patch white/70 M-27 8C-34 16 -35 24 -32 29C-30 22 -28 14 -27 8Z
  2 both ball gem -24 -16 5
  3 both ball metal -24 41 5`,
  `
  both rod trim 4 M-25 -30C-35 -34 -33 -50 -23 -50C-15 -50 -13 -42 -15 -38
  both line red 5 M-34 12L-36 42M-25 14L-25 48M-16 12L-14 42
  both solid metal M-25 -34C-14 -30 -8 -20 -5 -6C-8 10 -16 16 -25 18C-34 16 -42 10 -45 -6C-42 -20 -36 -30 -25 -34Z
  both ball jade -25 -6 12
  both ball gem -25 -6 6
  2 both ball pearl -25 24 6
  3 both line trim 4 M-37 32L-34 32M-25 38L-25 38M-16 32L-13 32`,
  `
  both rod trim 4 M-25 -32C-35 -36 -33 -52 -23 -52C-15 -52 -13 -44 -15 -40
  both solid pearl M-25 -12C-36 -12 -46 -20 -48 -36C-38 -30 -32 -32 -25 -26C-18 -32 -12 -30 -2 -36C-4 -20 -14 -12 -25 -12Z
  both solid metal M-25 -32L-14 -19L-25 -6L-36 -19Z
  both solid gem M-25 -10L-4 12L-25 56L-46 12Z
  both patch white/75 M-25 -4L-40 12L-31 14Z
  both line white 2 M-44 12L-25 17L-6 12M-25 17L-25 50
  2 both ball pearl -25 -19 6`,
];

/**
 * The cloth's outline holds its left and right halves in one row, so a change on one side has to
 * be repeated by hand on the other, with x negated; the shoulder pieces use both instead. Folds in
 * the second and third designs name the cloth's colour with a suffix, as silk-35 beside silk, and
 * must be renamed along with it.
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
  both solid pearl M-8 -20C-34 -26 -54 -14 -58 14L-48 12L-50 30L-38 26L-38 42L-26 36L-22 50L-12 40L0 48L0 -16Z
  both line #9CB4E8 3 M-14 0Q-32 0 -46 12M-12 14Q-26 16 -36 27M-8 26Q-16 28 -23 38
  solid silk M-10 -10L10 -10L14 44L0 52L-14 44Z
  line trim 3 M0 0L0 42M-7 36L0 42L7 36
  both solid metal M-10 -34C-32 -48 -54 -38 -58 -14Q-46 -18 -36 -10Q-28 -18 -10 -14Z
  both solid metal M-40 -34L-56 -56L-26 -40Z
  solid metal M0 -36L17 -16L0 6L-17 -16Z
  both ball gem -36 -24 5
  ball gem 0 -16 9`,
];

/**
 * Layers hide the seams. In the second design the sleeves come first, so that the chest covers
 * their inner ends; the skirt begins at y = 14, the plate ends at y = 18, and the belt from 10 to
 * 21, later in the list, covers both edges. Moving the belt up the list, or by more than a few
 * units, would lay the joint open.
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
  both solid silk M-24 -28L-48 4L-38 18L-20 0Z
  solid silk M-22 12L22 12L34 50Q0 58 -34 50Z
  line trim 4 M-31 44Q0 52 31 44
  solid pearl M-28 -38L-10 -38Q0 -26 10 -38L28 -38L22 20L-22 20Z
  both solid pearl M-24 18L-4 22L-8 46L-34 38Z
  both line trim 3 M-27 34L-11 40
  both solid metal M-2 -6C-14 -8 -20 -16 -22 -30C-10 -28 -4 -24 -2 -18ZM-2 14C-12 12 -18 4 -20 -8C-10 -8 -4 -4 -2 4Z
  both solid metal M-12 -42C-34 -50 -46 -46 -60 -58C-62 -38 -56 -22 -42 -12Q-34 -24 -12 -28Z
  solid metal M-26 12L26 12L24 24L-24 24Z
  both ball gem -40 -36 5
  ball gem 0 -8 10`,
];

/** A part of a ring, from one hour of the clock to another. */
const arc = (radius: number, from = 0, to = 12) =>
  `M${Array.from({ length: 25 }, (_, i) => {
    const turn = ((from + ((to - from) * i) / 24) / 6) * Math.PI;
    return `${(radius * Math.sin(turn)).toFixed(1)} ${(-0.9 * radius * Math.cos(turn)).toFixed(1)}`;
  }).join("L")}`;

/** A ring that one looks through, lit like everything else. */
const hoop = (color: string, radius: number, width: number) =>
  `line ink ${width + 8} ${arc(radius)}
  line ${color} ${width} ${arc(radius)}
  line ${color}-30 ${width / 3} ${arc(radius + width / 4, 2, 7)}
  line white 3 ${arc(radius + width / 4, 8.6, 11.2)}`;

/**
 * Beads evenly spread on a ring flattened to nine tenths of its height, as arc draws it. The rows
 * are joined by a line break and spaces, because drawPiece splits at just that before a lower-case
 * letter. A number or both written before a call would apply to the first bead alone.
 */
const beads = (color: string, count: number, radius: number, size: number) =>
  Array.from({ length: count }, (_, i) => {
    // The half step leaves the top free and, with an even count, the bottom too: ten beads stand
    // at 18, 54 and so on up to 342 degrees, so the cord at x = 0 hangs in the gap between those
    // at 162 and 198.
    const turn = ((i + 0.5) / count) * 2 * Math.PI;
    // Runs clockwise from the top, as y grows downwards: for ten beads on a radius of 34 the first
    // is ball wood 11 -29 10. One space must part x from y, since moved finds points by that.
    return `ball ${color} ${Math.round(radius * Math.sin(turn))} ${Math.round(-0.9 * radius * Math.cos(turn))} ${size}`;
  }).join("\n  ");

/**
 * Text from beads, hoop and arc is put in when the module loads, so those constants have to stand
 * above this one. hoop gives four rows, and a prefix before its call would reach the first of them
 * alone. The third design's trim follows arc from 3.2 to 8.8 hours, the lower part of the ring,
 * and leaves the top to the metal and the gem.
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
  ${hoop("jade", 36, 15)}
  line trim 4 ${arc(36, 3.2, 8.8)}
  both solid metal M-20 -40C-38 -50 -50 -36 -44 -24C-54 -20 -52 -4 -40 -6L-26 -14Z
  solid metal M0 -58L17 -38L0 -18L-17 -38Z
  ball gem 0 -38 9
  line red 5 M-6 42L-9 58M2 42L2 60M10 42L13 58
  2 ball gem 0 34 6
  3 both ball gem -36 -23 5`,
  `
  both solid #FFF0A0>#FF7A3C M-26 26C-50 24 -58 2 -50 -18C-46 -10 -42 -10 -40 -14C-44 -30 -36 -46 -20 -56C-22 -42 -12 -40 -8 -46L-10 -20Z
  ${hoop("pearl", 33, 16)}
  line trim 5 ${arc(33)}
  both solid metal M-40 -4L-20 0L-24 16L-44 14Z
  solid metal M0 -60L20 -34L0 -10L-20 -34Z
  ball gem 0 -35 11
  both ball gem -32 6 5
  2 ball gem 0 32 7`,
];

/** The back of a right hand. */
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
  solid lacquer M-18 -10L-22 -38Q-14 -48 -9 -38L-9 -46Q-3 -56 4 -46L4 -42Q11 -50 16 -40L17 -32Q23 -38 28 -28L24 2L40 -12Q52 -8 46 4L24 24L-20 22Z
  line trim 4 M-20 -28L-11 -30M-7 -34L2 -35M6 -32L15 -31M19 -24L26 -21
  solid metal M-24 -18L-12 -10L-2 -20L8 -10L18 -18L28 -10L22 14L-20 14Z
  solid lacquer+15 M-24 12L28 12L40 50Q2 36 -36 50Z
  solid metal M2 10L24 18L32 30Q2 20 -28 30L-20 18Z
  ball gem 2 4 9
  2 both ball gem -20 37 4
  3 both solid metal M-24 14L-44 10L-31 30Z`,
  `
  solid pearl M-18 -10L-24 -38L-20 -50L-10 -40L-10 -48L-2 -60L6 -48L6 -44L16 -56L18 -42L19 -34L30 -44L29 -24L25 2L40 -14L54 -18L46 4L24 24L-20 22Z
  line ink 3 M-10 -40L-8 -18M5 -46L4 -18M18 -38L16 -18
  both solid metal M-14 16L-50 -4L-44 14L-54 20L-38 30L-42 40L-12 36Z
  solid metal M-20 -14L-8 -18L2 -26L12 -18L26 -14L20 16L-16 16Z
  solid pearl M-22 14L26 14L36 52Q2 38 -32 52Z
  line trim 5 M-26 41Q2 29 30 41
  ball gem 2 -2 11
  2 ball gem 2 23 5
  3 both ball metal -16 25 4`,
];

/**
 * Straps sag by a quadratic curve, which at its middle lies halfway between its control point and
 * the line joining its ends. The first design's upper edge, -16 4 -16 in y, thus passes y = -6 at
 * the centre and the lower, 6 26 6, y = 16, so the ball at 0 5 sits in the middle of the strap.
 * Hanging parts are listed before the strap and the buckle after it, to lie behind and in front.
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
  solid silk M-12 14L12 14L15 46L0 56L-15 46Z
  line trim 3 M-8 40L0 47L8 40
  both solid pearl M-54 -20Q-34 -10 -16 -8L-16 26Q-36 24 -56 14Z
  both line trim 4 M-52 -11Q-36 -3 -20 0M-53 6Q-36 15 -20 17
  both solid metal M-10 -6C-24 -6 -32 -18 -30 -34C-22 -30 -10 -30 -4 -20ZM-10 12C-24 14 -32 24 -30 36C-22 34 -10 32 -4 22Z
  solid metal M0 -30L24 2L0 32L-24 2Z
  ball gem 0 1 13
  both ball gem -43 1 5
  2 ball gem 0 38 5`,
];

/**
 * A pair, so each row is marked both and drawn about x = -25; the image lands at 25. The shin
 * parts come before the knee cap, which covers their upper ends. The fourth design's side spikes
 * are drawn left of the leg and so point outwards on both.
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
  both solid pearl M-40 -6L-10 -6L-13 46L-25 58L-37 46Z
  both solid metal M-38 -2C-50 -6 -58 -18 -58 -38C-50 -28 -44 -26 -36 -24ZM-38 18C-48 14 -54 6 -55 -6C-48 0 -42 0 -36 2Z
  both solid metal M-25 8L-15 20L-25 50L-35 20Z
  both solid metal M-46 -20L-38 -46L-25 -60L-12 -46L-4 -20L-10 4Q-25 14 -40 4Z
  both solid pearl M-37 -20L-25 -38L-13 -20L-16 -4Q-25 2 -34 -4Z
  both ball gem -25 -16 9
  2 both ball gem -25 22 5`,
];

/**
 * A single boot with its toe to the right, so no row is marked both. The first row of the fourth
 * design names its colours outright, #FFFFFF>#A8D0FF, and stays the same at qualities 10 to 13,
 * while trim, metal and gem follow FITTINGS.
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
  solid #FFFFFF>#A8D0FF M-40 52C-54 50 -52 36 -40 38C-36 28 -20 28 -14 36C-4 28 12 30 16 38C26 30 42 34 42 42C54 42 54 54 42 54Z
  solid pearl M-18 -40L16 -44L14 0Q34 4 42 12C46 4 44 -6 52 -12C62 4 58 26 48 32L-20 32Z
  solid silk M-4 -34L16 -38L16 2L4 8L-6 -8Z
  solid metal M-22 28L48 28Q46 42 36 42L-22 42Z
  solid metal M-24 -52Q-4 -40 20 -56L18 -38Q-4 -26 -22 -36Z
  solid metal M0 12C-20 14 -34 6 -38 -4L-30 -4C-42 -10 -50 -22 -50 -32L-40 -28C-48 -38 -50 -46 -48 -54C-34 -40 -14 -26 0 -4Z
  line #FFF6D0 3 M-6 4Q-24 -2 -36 -20
  line trim 4 M20 20C28 10 36 18 32 24
  ball gem 5 -14 9
  2 ball gem -2 -43 5`,
];

/**
 * Record makes the compiler ask for a drawing for each EquipType, so a new slot can't be
 * forgotten. The weapon slot has the swords here; the other weapon lines are reached through
 * WEAPONS. These slots' series, but for the swords, end without a turn, for which drawPiece takes
 * 0.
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

/** The weapons of the career lines 1 to 3: fists, swords and sabres. */
export const WEAPONS = [FISTS, SWORDS, SABRES];

/** What glows behind a piece of each design. */
const LIGHTS = ["", "", "glow #FFF6DC/65 0 0 39 38", "glow gem/75 0 0 40 40"];

/** A plain piece doesn't grow to the size of a splendid one. */
const LARGEST = 0.84;

/**
 * Maps a point to another in the drawing's own coordinates, where y grows downwards. The moves
 * used here, mirror and turn, keep lengths, which is why moved can leave radii and line widths
 * alone.
 */
type Move = (x: number, y: number) => [x: number, y: number];

/** The same row with its points elsewhere. */
function moved(row: string, move: Move) {
  // look takes the first two words, command and colour, so that digits in a colour such as
  // white/45 aren't mistaken for coordinates; places is the rest. The s flag lets a path run over
  // several lines. Prefixes must be gone by now: with both in front, the colour would end up in
  // places. A row that doesn't match gives null, and the destructuring throws.
  const [, look, places] = row.match(/^(\w+ \S+ )(.+)$/s)!;
  // The unary plus after toFixed drops a trailing zero, so 5.0 is written as 5. With mirror, -20 7
  // comes back as 20 7.
  const pair = (_: string, x: string, y: string) =>
    move(+x, +y)
      .map((value) => +value.toFixed(1))
      .join(" ");
  // Matches two numbers with one space between. In line hide 3 M-5 34L5 31 the width 3 is followed
  // by a letter and so is passed over; in ball metal 0 54 8 the pair is 0 54 and the 8 is left
  // alone. Paths must keep to commands made of x y pairs, such as M, L, Q and C: H and V would
  // stay unmoved and A would be garbled.
  return look + places.replace(/(-?[\d.]+) (-?[\d.]+)/g, pair);
}

/**
 * The axis is x = 0, so a part that straddles it lands partly on itself.
 */
const mirror: Move = (x, y) => [-x, y];
/**
 * Gives a rotation about the origin, clockwise for positive degrees since y grows downwards: with
 * 90, the point 0 -10 at the top goes to 10 0 on the right.
 */
const turn = (degrees: number): Move => {
  // Worked out once per turn rather than for each point; the function returned keeps both values.
  const [sin, cos] = [Math.sin, Math.cos].map((axis) => axis((degrees * Math.PI) / 180));
  // The fists' turn of -20 goes the other way: their knuckle at 46 -8 becomes 40.5 -23.3, further
  // up.
  return (x, y) => [cos * x - sin * y, sin * x + cos * y];
};

/** A piece of a quality, 80 x 80. */
export function drawPiece([plain, sound, fine, peerless, angle = 0]: Series, quality: number) {
  // Qualities 1 to 3 give 0, 4 to 6 give 1, 7 to 9 give 2 and 10 to 12 give 3. Quality 13 would
  // give 4, past the last design, so min holds it at 3.
  const design = Math.min(3, Math.floor((quality - 1) / 3));
  // Quality counts from 1 and must be whole: FITTINGS has 13 entries, and 0, 14 or 2.5 would find
  // undefined, on which the destructuring throws.
  const [trim, deep, gem] = FITTINGS[quality - 1];
  // The names that follow the quality join the fixed materials. For quality 1 metal becomes
  // #C99A68>#84522E, light first, then deep. Rows also use names that are in neither table, such
  // as ink, white, wood, red and snow, so draw has to know those by itself.
  const colors = { ...STUFFS, trim, metal: `${trim}>${deep}`, gem };
  // Breaks the chosen text at line breaks followed by a lower-case letter or a digit. The
  // lookahead leaves that character in the row, while the break and the indent go. A line that
  // begins with a capital, such as M, continues the row before it; a continuation must not begin
  // with a digit. flatMap lets one row turn into none, one or two.
  const rows = split([plain, sound, fine, peerless][design], /\n\s*(?=[a-z\d])/).flatMap((row) => {
    // Takes a prefix apart: 2 both ball gem -20 7 4 gives from = 2, both, and the drawing ball gem
    // -20 7 4. The number must stand before both, or it would stay in the drawing. Without a
    // number from is 1, so the row is there from the design's first quality.
    const [, from = 1, both, drawing] = row.match(/^(?:(\d) )?(both )?(.+)$/s)!;
    // Compares the place within the design with the row's number: quality 8 is the second of its
    // design, as 8 - 6 = 2, so rows with 2 stay and rows with 3 go. Quality 13 comes to 4 and has
    // the same rows as 12.
    if (quality - 3 * design < +from) return [];
    // The image follows its original, so where the two overlap the image lies on top.
    return both ? [drawing, moved(drawing, mirror)] : [drawing];
  });
  // Turned after mirroring, because the mirror's axis is the middle of the upright piece; the
  // other way round, a sword's guard would be reflected across the picture's vertical instead.
  // Pieces with angle 0 pass through as well and come out rounded to one decimal.
  const body = draw(rows.map((row) => moved(row, turn(angle))).join("\n"), colors);
  // Measured after the turn, as a slanted sword needs another box than an upright one, and without
  // the light, which would otherwise take part in the fit.
  const { x, y, width, height } = bounds(body);
  // The tightest of three limits wins. A body of 100 x 80 has 0.84, 0.79 and 0.9, so it is drawn
  // at 0.79, 79 wide and 63.2 high. One of 70 x 60 could grow to 1.13 but stays at 0.84, 58.8 x
  // 50.4.
  const scale = Math.min(LARGEST, 79 / width, 72 / height);
  // The light is centred on the picture and not scaled with the piece, so its size doesn't depend
  // on the piece's. It takes the same colours, which is how the fourth design's glow gets the
  // gem's. An entry with no text passes through the && unchanged and adds nothing.
  const light = LIGHTS[design] && place(40, 40, draw(LIGHTS[design], colors));
  // Moves the middle of the measured box to 40 40. With x = -30, a width of 80 and a scale of 0.84
  // the middle is at 10, the offset 40 - 8.4 = 31.6, and 31.6 + 8.4 is 40 again. The light goes
  // first in the string, as SVG paints later elements over earlier ones.
  return light + scaled(40 - scale * (x + width / 2), 40 - scale * (y + height / 2), scale, body);
}
