/*
 * Paints, as SVG in code, the wall, furniture, stalls and silk scrolls for the pages with battle
 * passes and offers. Small functions return markup, either one string or a list of layers, in
 * which later layers cover earlier ones. `hanging` puts a painting from `paintings`, or the plain
 * sheet of `blank`, on the same scroll, so that two scrolls differ only in silk and art. The
 * results leave in two records: `files` by image path and `pictures` by a short name. The scenes'
 * coordinates are written for the sizes given there, so both have to change together.
 */
import { bystander } from "../../art/figures/bystander";
import { figureMarkup, unarmed } from "../../art/figures/figure";
import { draw } from "../../art/figures/figureNotation";
import { hero } from "../../art/figures/humans";
import { pet } from "../../art/figures/pets";
import { GIFT_ART, iconAt, shadow } from "../../art/giftAndPrivilegeCardArt";
import { pictureWithScale, type SvgPicture, sharpPicture } from "../../art/SvgPicture";
import { vista } from "../../art/scenery/framedLandscape";
import { framed } from "../../art/scenery/framedPainting";
import { glow, gradientShape, scatter, times } from "../../art/scenery/landscapePainting";
import { bamboo, crane, lantern } from "../../art/scenery/props";
import { COLOR, line, mix, paint, place, scaled, verticalGradient } from "../../art/svg";
import { sparrow, stall } from "../Gift/stallAndItemBackground";
import { HEIGHT, type PaintedPass, paintings, WIDTH } from "../WarOrder/passArt";

/**
 * File names without folder and ending. The key can't serve as the name, because that of
 * `WarOrderActivity`, for example, is `banner_chapter1`. The `Record` type demands an entry for a
 * new pass; without one, its path would contain "undefined".
 */
const PLACES: Record<PaintedPass, string> = {
  WarOrder: "WarOrder",
  WarOrder2: "WarOrder2",
  LevelWarOrder: "LevelWarOrder",
  FurnaceWarOrder: "FurnaceWarOrder",
  WarOrderActivity: "banner_chapter1",
  WarOrderPata: "banner_pata1",
  BattleFlagFund: "BattleFlagFund",
  TreasureFund: "TreasureFund",
  WarriorWarOrder: "WarriorWarOrder",
};

/** Y coordinate of a painting's lower rod. */
const LOW = 306;

/**
 * `y` counts from the upper rod and x 0 is the scroll's middle. The wood reaches from `y - 4` to
 * `y + 8`, so the rod at `LOW` covers 302 to 314 and hides the silk's lower edge at 306.
 */
const rod = (y: number) =>
  draw(`shape #7A3A26 M-104 ${y - 4}L104 ${y - 4}L104 ${y + 8}L-104 ${y + 8}Z
    shape bronze M-106 ${y - 7}L-98 ${y - 7}L-98 ${y + 11}L-106 ${y + 11}ZM106 ${y - 7}L98 ${y - 7}L98 ${y + 11}L106 ${y + 11}Z`);

/** With the cord from which a silk painting hangs. */
const nail =
  line("M-46 6L0 -22L46 6", COLOR.ink, 6) +
  line("M-46 6L0 -22L46 6", "#E8B04A", 2.6) +
  draw("oval bronze 0 -24 6");

/** Only visible where the page has no battle pass to show. */
const rolled = (silk: string) =>
  nail +
  draw(`shape #FFF3D9>#D8BE92 M-94 0L94 0L94 28L-94 28Z
    shape ${silk} M-94 0L-74 0L-74 28L-94 28ZM94 0L74 0L74 28L94 28Z
    shape red M-8 -1L8 -1L8 29L-8 29Z
    shape red M0 14L-22 4L-20 24ZM0 14L22 4L20 24Z`);

/** The screen writes the battle pass's name on the silk, below `art`. */
function hanging({ silk, art }: { silk: string; art: () => string[] }) {
  // In the painting's own coordinates, from its upper left corner. The clipping, the pale border
  // and, 2.5 further out, the dark one all follow this rectangle, so they stay together if its
  // size changes.
  const frame = `M0 0H${WIDTH}V${HEIGHT}H0Z`;
  // x 109 is the middle of a picture 218 wide, and 34 leaves room for the cord above the upper
  // rod. The order matters: the shadow comes first, then nail, silk and painting, and the rods
  // last, because they cover the silk's ends. The clip path keeps art that is wider than its frame
  // off the silk.
  return place(
    109,
    34,
    `<path d="M-90 20H104V${LOW + 6}H-90Z" fill="#0A0E14" fill-opacity=".3"/>`,
    nail,
    `<path d="M-95 8H95V${LOW}H-95Z" ${paint(verticalGradient(mix(silk, "#FFFFFF", 0.16), mix(silk, COLOR.ink, 0.18)), COLOR.ink, 3)}/>`,
    `<path d="M-92 14H92V${LOW - 4}H-92Z" fill="none" stroke="${mix(silk, "#FFE9B0", 0.55)}" stroke-width="1.6" stroke-dasharray="2 5"/>`,
    place(
      -WIDTH / 2,
      20,
      `<clipPath id="silk"><path d="${frame}"/></clipPath><g clip-path="url(#silk)">${art().join("")}</g>`,
      `<path d="${frame}" ${paint("none", "#FFE9B8", 3.5)}/>`,
      `<path d="M-2.5 -2.5H${WIDTH + 2.5}V${HEIGHT + 2.5}H-2.5Z" ${paint("none", COLOR.ink, 1.6)}/>`,
    ),
    rod(0) + rod(LOW),
  );
}

/** Behind the pale painting of a battle pass that isn't available yet. */
const blank = {
  silk: "#C9B48A",
  // Fills exactly the frame that `hanging` clips to, so no silk shows through. It is a function
  // that returns a list because `hanging` calls `art` and joins what it gets.
  art: () => [gradientShape(`M0 0H${WIDTH}V${HEIGHT}H0Z`, { 0: "#FFF8E6", 100: "#EAD9B4" })],
};

/**
 * The bamboo is rooted at 1100 and 1130, below the lower edge at 1084. The floor strip from 1010
 * comes after it and covers the lowest part of the stems that is still in the picture.
 */
const wall = () => [
  gradientShape("M0 0H664V1084H0Z", { 0: "#F2DDB0", 60: "#DCBE8C", 100: "#BE9C70" }),
  ...[scaled(30, 1100, 3, bamboo("#CDB98C")), scaled(640, 1130, 3.1, bamboo("#CAB588"))],
  glow(332, 20, 440, 220, "#FFF8DC/80"),
  gradientShape("M0 1010H664V1084H0Z", { 0: "#8A5A3A", 100: "#5E3826" }),
  line("M0 1010H664", "#D8A468", 3),
];

/**
 * Tied to the bone `arm_far`, the one whose angle `merchant` changes, so flag and arm have to be
 * adjusted together. The pole stands first in the notation because cloth and bronze lie over it.
 */
const SHOP_FLAG = `flag: arm_far -4 48 132
  rod wood+15 5 M0 26L0 -128
  shape red M2 -122L58 -116L46 -92L58 -68L2 -72Z
  line bronze 2.5 M6 -114L46 -110L36 -92L46 -75L6 -79
  oval bronze 20 -96 9
  oval red 0 -134 7`;

/**
 * The eight posts stand 76 apart, from x 44 to 576, between the beam at 40 and the floor at 208.
 * The last two digits of their colour are its opacity: 40 in hexadecimal is about a quarter.
 */
const shopRoom = () => [
  gradientShape("M0 0H616V250H0Z", { 0: "#B9703A", 60: "#F0B868", 100: "#FFE0A0" }),
  glow(330, 90, 260, 130, "#FFF6D0/70"),
  line("M0 34H616M0 40H616", "#7A3A26", 3),
  line(times(8, (i) => `M${44 + i * 76} 40V208`).join(""), "#8A4A2A40", 4),
  gradientShape("M0 208H616V250H0Z", { 0: "#96593A", 100: "#5E3324" }),
  line("M0 208H616", "#D8A468", 3),
];

/** The merchant beside his desk, on which the screen puts a gift. */
const merchant = () => {
  // He stands at x 112, left of the desk top, which begins at 188. The bundle and the boxes stand
  // at 462 and 546, so the desk's left part stays free for the gift.
  const seller = unarmed(hero({ style: "scholar", robe: "#B9772E", sash: "#2E8F7C", behind: SHOP_FLAG }));
  // Copies the one bone that gets another angle and passes the others on as they are, so the
  // figure's own list isn't changed. If no bone had this name, the arm would silently keep its old
  // pose.
  const bones = seller.bones.map((bone) => (bone.name === "arm_far" ? { ...bone, angle: -126 } : bone));
  return [
    draw("dot ink/25 112 236 74 8\ndot ink/25 394 238 214 8"),
    scaled(112, 236, 0.84, figureMarkup({ ...seller, bones })),
    draw(`
      shape #6A3222 M206 222L206 240L226 240L234 222ZM588 222L588 240L568 240L560 222Z
      shape #8A4630 M200 150L594 150L588 230L206 230Z
      shape #A85A3C M188 138L606 138L600 154L194 154Z
      line #F0B98A/70 2.5 M200 144L594 144`),
    scaled(462, 140, 0.66, GIFT_ART.bundle),
    scaled(546, 140, 0.56, GIFT_ART.gemBoxes),
  ].join("");
};

/** For the lower part of the pages with offers and with privilege cards. */
const sideboard = () =>
  place(
    280,
    306,
    draw(`dot ink/25 0 2 270 12
      shape #6A3222 M-236 -26L-236 0L-214 0L-206 -26ZM236 -26L236 0L214 0L206 -26Z
      shape #8A4630 M-244 -112L244 -112L238 -22L-238 -22Z
      shape #A85A3C M-258 -126L258 -126L252 -108L-252 -108Z
      shape bronze M-84 -96L-76 -96L-76 -36L-84 -36ZM76 -96L84 -96L84 -36L76 -36Z
      oval bronze 0 -66 10
      oval bronze -160 -66 9
      oval bronze 160 -66 9`),
    scaled(-178, -124, 1, GIFT_ART.scrolls),
    scaled(-56, -124, 0.9, GIFT_ART.censer),
    scaled(62, -124, 1.15, figureMarkup(pet("owl"))),
    scaled(180, -124, 0.95, GIFT_ART.lanterns),
  );

/**
 * The goods' coordinates count from the stall's origin at 430, 222, which `nightStall` shares.
 * Moving the stall therefore takes them along, but not the cranes, which are placed in the whole
 * picture.
 */
const teaStall = () =>
  scatter("90 60 0.5, 130 84 0.36", crane) +
  place(
    430,
    222,
    stall(
      COLOR.jade,
      iconAt("tea", -54, -24, 56) + iconAt("peach", 4, -19, 42) + iconAt("gourd", 58, -24, 52),
    ),
  );

/** In the evening, under lanterns. */
const nightStall = () =>
  [
    line("M-10 12Q150 66 308 16Q466 66 626 12", COLOR.ink, 3),
    scatter("70 32 0.5, 150 40 0.6, 230 34 0.5, 386 34 0.5, 466 40 0.6, 546 32 0.5", lantern),
    glow(430, 180, 190, 90, "#FFC060/70"),
    place(
      430,
      222,
      stall(
        COLOR.cinnabar,
        iconAt("gift", -54, -24, 56) + iconAt("sycee", 4, -19, 48) + iconAt("skillTicket", 58, -24, 52),
      ),
    ),
    bystander({ style: "buns", robe: "#7A52B0", sash: "#E8C84A" }, 574, 226, 0.46),
  ].join("");

/** For the banner of the daily spending event. */
const stairs = () =>
  [0, 1, 2, 3]
    .map((i) =>
      place(
        300 + 76 * i,
        222,
        draw(`shape #B8905E M-38 0L-38 ${-30 * (i + 1)}L38 ${-30 * (i + 1)}L38 0Z`),
        i < 3 ? place(0, -30 * (i + 1), iconAt("coins", 0, -18, 40)) : "",
      ),
    )
    .join("") + place(528, 102, shadow(30), scaled(0, 0, 0.5, GIFT_ART.bundle));

/** For a rebate window without offers. */
const noticeBoard = () =>
  scaled(
    180,
    186,
    0.94,
    draw(`
      dot ink/16 0 4 128 12
      shape #7A4630 M-104 4L-104 -126L-90 -126L-90 4ZM90 4L90 -126L104 -126L104 4Z
      shape #B98A58 M-98 -24L-98 -114L98 -114L98 -24Z
      patch #E2BC86/50 M-92 -108L92 -108L92 -100L-92 -100Z
      line #7E5A38/70 2.5 M-94 -84L94 -84M-94 -54L94 -54
      shape cream M-62 -96L-40 -99L-36 -88L-46 -84L-50 -78L-60 -82Z
      patch #8E5A32/30 M4 -96L70 -96L70 -42L4 -42Z
      shape #2E6A72 M-126 -112C-108 -118 -96 -132 -86 -150L86 -150C96 -132 108 -118 126 -112L120 -104L-120 -104Z
      line #1D4A52 3 M-60 -148L-76 -108M-30 -148L-38 -108M0 -148L0 -108M30 -148L38 -108M60 -148L76 -108
      shape bronze M-92 -156L92 -156L88 -146L-88 -146Z
      oval red -50 -92 5
      oval red 37 -90 5`) + place(60, -159, sparrow),
  );

/**
 * The scenes are handed over as functions, not as finished markup. In `stairs`, each step is 30
 * higher than the one before: the fourth is 120 high and reaches from 222 up to 102, which is
 * where the bundle stands. Change the step height and that 102 has to follow.
 */
export const files: Record<string, SvgPicture> = {
  ...Object.fromEntries(
    (Object.keys(paintings) as PaintedPass[]).map((pass) => [
      `UI/Activity/WarOrderChapter/${PLACES[pass]}.png`,
      sharpPicture(218, 350, () => hanging(paintings[pass])),
    ]),
  ),
  "UI/ActivityEnter/wall.png": pictureWithScale(664, 1084, () => wall().join(""), 1),
  "UI/ActivityEnter/sideboard.png": sharpPicture(560, 320, sideboard),
  "UI/ActivityEnter/weekGifts.png": vista(616, 244, "night", 0.24, nightStall),
  "UI/ActivityEnter/merchant.png": framed(616, 250, shopRoom, merchant),
  "UI/Activity/WarOrderChapter/dayGift.png": vista(616, 244, "morning", 0.3, teaStall),
  "UI/Activity/WarOrderChapter/banner_waroder4.png": vista(616, 244, "dusk", 0.24, stairs),
};

/**
 * `passBlank` has the size of the real passes' scrolls, so it can take the place of one. On the
 * rail, the rolled scrolls have their middles at 111, 331 and 551; each is 188 wide, which leaves
 * 32 between neighbours.
 */
export const pictures: Record<string, SvgPicture> = {
  noticeBoard: sharpPicture(360, 200, noticeBoard),
  passBlank: sharpPicture(218, 350, () => hanging(blank)),
  passRail: sharpPicture(664, 72, () =>
    [
      draw("shape #8A5230 M2 23L662 23L662 33L2 33Z\nline #D89A5E 2 M6 26L658 26"),
      ...["#8A3A34", "#3E6A62", "#6A5230"].map((silk, i) => place(111 + i * 220, 34, rolled(silk))),
    ].join(""),
  ),
};
