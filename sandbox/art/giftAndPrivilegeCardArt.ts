/** The gifts and cards stand on (0, 0). `goodsPicture` shows 88 to each side of it, and 148 above. */
import { figureMarkup } from "./figures/figure";
import { draw } from "./figures/figureNotation";
import { pet } from "./figures/pets";
import { lamp } from "./scenery/buildingParts";
import { glow, scatter } from "./scenery/landscapePainting";
import { type IconName, icon, type Material } from "./skin/icons";
import { place, scaled, turned } from "./svg";

/**
 * (x, y) is the centre of the icon, while `place` needs its top left corner, hence the half size
 * taken off. An icon of 48 at (54, -16) is placed at (30, -40).
 */
export const iconAt = (name: IconName, x: number, y: number, size: number, material?: Material) =>
  place(x - size / 2, y - size / 2, icon(name, size, material));

/**
 * A flat ellipse around (0, 0), six times as wide as it is high: `shadow(54)` reaches 54 to each
 * side and 9 up and down. It has to come first in a picture, or it would darken what stands on it.
 */
export const shadow = (half: number) => draw(`dot ink/28 0 0 ${half} ${half / 6}`);

/**
 * A four-pointed star, 20 across and centred on (0, 0), so that it stays on its spot at any size.
 */
const glint = draw("patch #FFFBEA M0 -10Q1 -1 10 0Q1 1 0 10Q-1 1 -10 0Q-1 -1 0 -10Z");
/**
 * `places` is a list separated by commas, with x, y and a size factor for each star, as in "-58
 * -96 0.9, 58 -72 0.7".
 */
export const glints = (places: string) => scatter(places, glint);

/**
 * Just the front, with its rim at y -49. Add it after the contents, so that it hides their lower
 * parts and they seem to be inside; what is added after it, like the horseshoe on the hay, lies in
 * front.
 */
const basket = draw(`
  shape #C9964E M-60 -48L60 -48L48 -6Q46 0 38 0L-38 0Q-46 0 -48 -6Z
  line #8A5230 2.5 M-54 -32L54 -32M-49 -16L49 -16M-36 -44L-29 -3M-12 -44L-10 -3M12 -44L10 -3M36 -44L29 -3
  rod #E2B96E 7 M-62 -49L62 -49`);

/**
 * Its rim is at y -22 and its foot on the ground. Like the basket, it goes after whatever rests on
 * it.
 */
const saucer = draw(`
  shape #5A2F22 M-30 -10L30 -10L36 0L-36 0Z
  shape #B4432E M-58 -22L58 -22Q52 -8 34 -8L-34 -8Q-52 -8 -58 -22Z
  line bronze 2.5 M-50 -18L50 -18`);

/**
 * The icon reaches from y -106 to -14, so the saucer, drawn last, covers its lowest 8 units and
 * the icon sits in it instead of floating above.
 */
const onSaucer = (name: IconName) => shadow(50) + iconAt(name, 0, -60, 92) + saucer;

/** `holds` is drawn between lid and body. */
export const casket = (color: string, holds = "") =>
  draw(`
    shape ${color}-25 M-54 -50L-46 -100Q0 -112 46 -100L54 -50Z
    line bronze 3 M-38 -92Q0 -102 38 -92`) +
  holds +
  draw(`
    shape ${color} M-60 -52L60 -52L56 0L-56 0Z
    shape bronze M-46 -52L-34 -52L-33 0L-44 0ZM46 -52L34 -52L33 0L44 0Z
    oval bronze 0 -32 11
    dot ink 0 -32 3 5`);

/**
 * `holds` is drawn first, so the pouch covers its lower part and the rest looks out of the neck,
 * whose corners are at y -82. `color` is pasted into the notation, once with `+35` behind it.
 */
const pouch = (color: string, holds = "") =>
  holds +
  draw(`
    shape ${color} M-26 -66C-62 -48 -64 0 -30 0L30 0C64 0 62 -48 26 -66L38 -82Q0 -70 -38 -82Z
    rod bronze 4 M-27 -64Q0 -56 27 -64M8 -60Q22 -46 16 -32
    line ${color}+35 3 M-30 -42Q-38 -26 -32 -14`);

/**
 * The origin is at the foot of the rod, so that turning scrolls by -20 and 20 degrees spreads
 * their tops apart while the feet stay together.
 */
const scroll = (band: string) =>
  draw(`
    rod wood 6 M0 -104L0 0
    shape horn M-13 -96L13 -96L13 -8L-13 -8Z
    shape ${band} M-13 -80L13 -80L13 -66L-13 -66Z`);

/**
 * Rises 46 units from (x, y), with that point as its lower end.
 */
const smoke = (x: number, y: number) =>
  place(x, y, draw("line #FFFBEA 3.5 M0 0C-12 -12 10 -20 0 -32C-6 -38 -2 -44 4 -46"));

/**
 * Meant as the contents of a casket, whose body starts at y -52. The emerald comes last, in front
 * of the other two, and reaches from y -96 to -44, so the body hides its lowest 8 units.
 */
const gems = iconAt("ruby", -28, -62, 46) + iconAt("sapphire", 28, -62, 46) + iconAt("emerald", 0, -70, 52);

/**
 * Stands on its origin and is 54 high. At the scale of 0.85 used for `gemBoxes` that makes about
 * 46, which is why the third parcel there is placed at y -46: it rests on the lids of the other
 * two.
 */
const parcel = (color: string) =>
  draw(`
    shape ${color} M-40 -44L40 -44L40 0L-40 0Z
    shape ${color}+15 M-44 -54L44 -54L44 -40L-44 -40Z
    shape cream M-8 -54L8 -54L8 0L-8 0Z`);

/**
 * Shared by two gifts, so a change here shows in both. It brings its own shadow. The outer sticks
 * end at y -96 and the smoke starts 2 above them; it rises to y -144, close to the upper limit of
 * 148.
 */
const censer =
  shadow(50) +
  smoke(-16, -98) +
  smoke(16, -98) +
  draw(`
      rod #B4432E 2 M-10 -56L-16 -96M10 -56L16 -96M0 -56L0 -108
      rod #5FB59C 5 M-42 -46C-68 -66 -68 -26 -42 -30M42 -46C68 -66 68 -26 42 -30
      shape #3E8F7C M-32 -18L-38 0L-24 0L-16 -14ZM32 -18L38 0L24 0L16 -14Z
      shape #5FB59C M-36 -58L36 -58C56 -34 40 -10 0 -10C-40 -10 -56 -34 -36 -58Z
      rod bronze 5 M-40 -60L40 -60
      oval bronze 0 -34 9`);

/**
 * Each value is finished markup, built once when the module loads. The order in which the pieces
 * are added is the order of painting: the shadow first, then what stands behind, and last what
 * lies in front. Moving a piece within a sum therefore changes what covers what.
 */
export const GIFT_ART = {
  bundle:
    shadow(62) +
    iconAt("sword", 30, -82, 104) +
    draw(`
      shape #3E7A92 M-6 -76C-24 -104 -46 -104 -48 -88C-46 -76 -26 -72 -6 -76ZM-2 -76C8 -106 32 -106 34 -92C32 -78 14 -74 -2 -76Z
      shape #3E7A92 M-8 -76C-70 -62 -74 0 -34 0L28 0C68 0 62 -62 0 -76Z
      line #24505F 3 M-6 -70Q-34 -44 -38 -12M-2 -70Q24 -44 30 -12
      oval #4C8EA6 -4 -76 11 9
      dot cream -18 -28 4
      dot cream 8 -34 4
      dot cream -2 -14 4
      dot cream -48 -32 4
      dot cream 42 -30 4`) +
    iconAt("coins", 54, -16, 48),

  scrolls:
    shadow(54) +
    turned(-8, -22, -20, scroll("#D5452D")) +
    turned(10, -22, 20, scroll("#2E8F7C")) +
    place(0, -36, scroll("#7A52B0")) +
    draw(`
      shape snow M-34 -66L34 -66C48 -44 44 -12 30 0L-30 0C-44 -12 -48 -44 -34 -66Z
      line #3A6EB0 3.5 M-36 -54L36 -54M-32 -10L32 -10M-22 -28C-22 -42 -4 -42 -4 -32C4 -44 22 -40 20 -28C12 -22 -14 -22 -22 -28`) +
    glints("-58 -96 0.9, 58 -72 0.7"),

  basket:
    shadow(58) +
    scaled(-26, -22, 1.05, figureMarkup(pet("rabbit"))) +
    scaled(18, -20, 1.05, figureMarkup(pet("fox"))) +
    basket,

  brazier:
    shadow(56) +
    glow(0, -84, 76, 66, "#FFD887/90") +
    draw(`
      shape #F0603C M-34 -58C-50 -84 -30 -96 -28 -112C-18 -104 -14 -98 -12 -92C-14 -114 -4 -132 10 -142C8 -120 44 -104 38 -72L34 -58Z
      patch #FFD23E M-16 -58C-24 -76 -6 -86 2 -104C8 -88 26 -78 18 -58Z
      oval #4A4048 -32 -60 15 11
      oval #4A4048 32 -60 15 11
      oval #5A4A50 0 -58 18 12
      shape #9A6A34 M-40 -24L-46 0L-32 0L-22 -20ZM40 -24L46 0L32 0L22 -20Z
      shape #C9964E M-56 -54L56 -54C54 -24 32 -14 0 -14C-32 -14 -54 -24 -56 -54Z
      rod bronze 6 M-60 -54L60 -54
      line #84501F 3 M-30 -38L-20 -38L-20 -30L-6 -30L-6 -38L6 -38L6 -30L20 -30L20 -38L30 -38`),

  hay:
    shadow(58) +
    iconAt("fodder", -24, -84, 92) +
    iconAt("carrot", 36, -76, 72) +
    iconAt("herb", 4, -76, 72) +
    basket +
    iconAt("horseshoe", 46, -20, 42),

  censer,

  /** Speeds up research. */
  haste: censer + iconAt("crystal", 58, -100, 44),

  lanterns:
    shadow(40) +
    draw("rod wood 5 M0 0L0 -140M-14 0L14 0M-52 -120Q0 -136 52 -120") +
    scatter("-46 -120 1.2, 46 -120 1.2, 0 -118 1.6", lamp()),

  hamper:
    shadow(58) +
    iconAt("ore", -28, -72, 76) +
    iconAt("crystal", 26, -84, 88) +
    basket +
    glints("-52 -118 0.8"),

  lamp:
    shadow(44) +
    glow(0, -100, 78, 60, "#FFFBEA/100") +
    draw(`
      shape #C9964E M-8 -56L8 -56L10 -18Q34 -14 36 0L-36 0Q-34 -14 -10 -18Z
      oval bronze 0 -36 14 7
      shape #FFB650 M0 -78C-24 -92 -12 -116 2 -138C6 -118 26 -94 0 -78Z
      patch #FFFBEA M0 -82C-10 -90 -6 -100 1 -110C4 -100 10 -90 0 -82Z
      shape #F29AB0 M0 -52C-34 -50 -56 -64 -60 -86C-34 -88 -12 -76 0 -52ZM0 -52C34 -50 56 -64 60 -86C34 -88 12 -76 0 -52Z
      shape #F8B8C6 M0 -50C-26 -56 -36 -74 -32 -92C-14 -86 -2 -72 0 -50ZM0 -50C26 -56 36 -74 32 -92C14 -86 2 -72 0 -50Z
      shape #FCD2DA M0 -50C-18 -60 -14 -78 0 -88C14 -78 18 -60 0 -50Z`),

  coal: onSaucer("coal"),
  fodder: onSaucer("fodder"),
  lasso: onSaucer("lasso"),
  wishLantern: onSaucer("wishLantern"),
  spiritDust: onSaucer("spiritDust"),
  gemBox: shadow(52) + scaled(0, 0, 0.85, casket("#3A6EB0", iconAt("sapphire", 0, -66, 56))),
  gemBoxes:
    shadow(70) +
    scatter("-38 0 0.85, 38 0 0.85, 0 -46 0.85", parcel("#3A6EB0")) +
    iconAt("sapphire", 0, -110, 44),
  gemChest: shadow(66) + scaled(0, 0, 1.1, casket("#C9962E", gems)) + glints("-62 -104 0.9, 64 -88 0.7"),
};

/**
 * Drawn around its own centre, which is then put at (0, -66) and tilted by 7 degrees. The plate
 * reaches 68 below the centre, so it ends near the ground line. The sign is inside the turned part
 * and leans with it; at a size of 68 around y 2 it spans -32 to 36 and keeps clear of the
 * ornaments at -48 and 48. No shadow is included.
 */
export const tablet = (color: string, sign: IconName, material: Material = "gold") =>
  turned(
    0,
    -66,
    -7,
    draw(`
      rod red 3 M0 -50C20 -72 48 -70 56 -48L60 -20
      shape red M55 -16L65 -16L71 22L51 22Z
      oval bronze 60 -20 7
      shape bronze M-48 -44Q-48 -54 -36 -54Q-26 -72 0 -72Q26 -72 36 -54Q48 -54 48 -44L48 58Q48 68 38 68L-38 68Q-48 68 -48 58Z
      shape ${color} M-39 -40Q-39 -45 -30 -45Q-22 -62 0 -62Q22 -62 30 -45Q39 -45 39 -40L39 54Q39 59 34 59L-34 59Q-39 59 -39 54Z
      oval bronze 0 -48 5
      line bronze 2.5 M-26 48L-8 48M8 48L26 48
      dot bronze 0 48 3`) + iconAt(sign, 0, 2, 68, material),
  );

/**
 * All signs keep the default gold. `cardQuiet` and `cardGift` have the same colour, so the sign
 * alone tells them apart.
 */
export const PRIVILEGE_CARD_ART = {
  cardMoon: tablet("#2F5690", "monthCard"),
  cardPine: tablet("#7A3A26", "privilege"),
  cardQuiet: tablet("#277A6D", "skip"),
  cardPickaxe: tablet("#6A4A36", "pickaxe"),
  cardFlame: tablet("#A8321F", "stove"),
  cardSwords: tablet("#3A3550", "power"),
  cardLotus: tablet("#6A3FA0", "lotus"),
  cardGift: tablet("#277A6D", "gift"),
  cardPeaks: tablet("#8A4A56", "peaks"),
  cardFish: tablet("#2E7CA8", "fishingRod"),
  cardFan: tablet("#B4552E", "fan"),
  cardPeach: tablet("#3E7A4A", "peach"),
};

/** Six heaps of growing size. */
export function heaps(one: (x: number, y: number, size: number) => string, color: string) {
  // Each place is x, y and size, in that order; the type `number[][]` doesn't check that all three
  // are there. Later pieces are painted over earlier ones.
  const pile = (...places: number[][]) => places.map(([x, y, size]) => one(x, y, size)).join("");
  // The contents shared by all three caskets, with the largest piece last and so in front. It
  // reaches from y -100 to -44, and the casket's body, starting at -52, covers its foot. As it is
  // passed to `casket`, it is scaled along with it.
  const top = pile([-28, -62, 48], [28, -62, 48], [0, -72, 56]);
  // The position in the list is the rank, from the smallest heap to the largest. `one` must return
  // markup centred on the x and y it gets, as `iconAt` does, or the pieces miss the pouch and
  // caskets. `color` affects the pouch and the first casket; the last two caskets have fixed
  // colours. In the last heap two extra pieces go before `top`, so they show behind it.
  return [
    shadow(40) + pile([-16, -24, 56], [20, -20, 48]),
    shadow(52) + pile([-26, -40, 52], [26, -40, 52], [0, -58, 58]) + saucer,
    shadow(54) + pouch(color, pile([-16, -86, 44], [14, -90, 50])) + pile([52, -16, 40]),
    shadow(56) + scaled(0, 0, 0.9, casket(color, top)),
    shadow(70) + scaled(0, 0, 1.08, casket("#8A5230", top)) + pile([-60, -14, 40], [60, -14, 40]),
    glow(0, -70, 84, 74, "#FFE19A/100") +
      shadow(74) +
      scaled(0, 0, 1.12, casket("#C9962E", pile([-18, -92, 46], [20, -94, 48]) + top)) +
      pile([-62, -16, 44], [62, -16, 44], [-34, -8, 34], [36, -8, 34]) +
      glints("-64 -112 1, 66 -96 0.8"),
  ];
}
