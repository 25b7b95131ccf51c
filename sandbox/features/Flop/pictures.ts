/*
 * Draws the card flip game: an evening pavilion with a table as the background, a cabinet for the
 * grand prizes, and the cards with their backs and fronts. The scenes are lists of SVG parts in
 * which later parts cover earlier ones, so their order is the depth of the picture. `files`
 * replaces pictures by path and `pictures` offers them by short name, and both build on the same
 * helpers: the card backs, for instance, also lie on the pavilion's table in the banner. Shared
 * measurements such as TABLE, CABINET and SIZE keep the parts aligned.
 */
import { figureMarkup, unarmed } from "../../art/figures/figure";
import { draw } from "../../art/figures/figureNotation";
import { hero } from "../../art/figures/humans";
import { pet } from "../../art/figures/pets";
import { GIFT_ART } from "../../art/giftAndPrivilegeCardArt";
import { picturesByKey, type SvgPicture, sharpPicture } from "../../art/SvgPicture";
import { groundShadow, roof, solid, stroke } from "../../art/scenery/buildingParts";
import { vista } from "../../art/scenery/framedLandscape";
import { backdrop } from "../../art/scenery/framedPainting";
import {
  glow,
  gradientShape,
  mountainRange,
  scatter,
  stars,
  times,
} from "../../art/scenery/landscapePainting";
import { lantern, maple } from "../../art/scenery/props";
import { skyLantern } from "../../art/scenery/screenBackgrounds";
import { popupScene } from "../../art/scenery/signboard";
import { seededRandom } from "../../art/seededRandom";
import { icon } from "../../art/skin/icons";
import {
  box,
  COLOR,
  disc,
  line,
  mirrored,
  mix,
  notchedLine,
  paint,
  place,
  scaled,
  verticalGradient,
} from "../../art/svg";
import { bannerOf } from "../Activity/banners";
import { titlePictures } from "../Appearance/titleArt";
import { stall } from "../Gift/stallAndItemBackground";
import { titles } from "./cardFlipPrizes";

/** Y coordinate of the table's far edge. */
const TABLE = 366;
/** Y coordinate of the pavilion's beam, which only tall screens show. */
const EAVES = -176;
/**
 * Leaves 24 free on both sides of the 720 wide scene and ends at y = 1122, above the rabbit and
 * the lamp.
 */
const CLOTH = { x: 24, y: 436, width: 672, height: 686 };

/**
 * The mirroring happens inside `scaled`, around the guest's own middle, so `x` means the same
 * position whichever way the guest looks.
 */
const guest = (look: Parameters<typeof hero>[0], x: number, y: number, size: number, looksLeft = false) =>
  scaled(
    x,
    y,
    size,
    `<g transform="scale(${looksLeft ? -1 : 1} 1)">${figureMarkup(unarmed(hero(look)))}</g>`,
  );

/**
 * Drawn around x = 0 with its foot near y = 0, like the cakes, so that both can be set down by
 * naming a point on the ground. The tray comes before the pot and cups that stand on it.
 */
const TEA = draw(`
  dot ink/28 0 2 112 13
  shape #5A2F22 M-108 -14L108 -14L96 2L-96 2Z
  line bronze 2.5 M-98 -9L98 -9
  rod #3E7A6E 7 M36 -52C66 -62 62 -24 34 -26
  shape #5FB09C M-42 -64L-62 -78L-70 -70L-42 -36Z
  shape #5FB09C M-40 -62L40 -62C56 -40 42 -16 26 -14L-26 -14C-42 -16 -56 -40 -40 -62Z
  line cream 3 M-38 -40Q0 -30 38 -40
  shape #3E7A6E M-30 -62Q0 -84 30 -62Z
  oval bronze 0 -78 6
  shape cream M-100 -36L-66 -36L-72 -14L-94 -14Z
  shape cream M66 -36L100 -36L94 -14L72 -14Z
  line #C9772E 3 M-95 -34L-71 -34M71 -34L95 -34`);

const cake = draw(`
  shape #D08A3C M-28 -20Q-28 -32 0 -32Q28 -32 28 -20L28 -6Q28 4 0 4Q-28 4 -28 -6Z
  patch #F0BE6E M-26 -22Q-26 -31 0 -31Q26 -31 26 -22Q26 -14 0 -14Q-26 -14 -26 -22Z
  line #B06A24 2.5 M-12 -22Q0 -30 12 -22Q0 -15 -12 -22Z`);

/**
 * The cakes are added after the plate to lie on top of it: two side by side, and the third last,
 * above and in front of them.
 */
const CAKES =
  draw(`
    dot ink/28 0 2 84 11
    shape #3E7A92 M-28 -10L28 -10L36 0L-36 0Z
    shape snow M-82 -22L82 -22Q74 -6 44 -6L-44 -6Q-74 -6 -82 -22Z
    line #3E7A92 3 M-74 -17Q0 -8 74 -17`) + scatter("-38 -24 1, 38 -24 1, 0 -50 1", cake);

function pavilion() {
  // The fixed seed gives the background and the banner the same wood grain.
  const random = seededRandom(62);
  // The 26 strokes are joined into a single path, so that one element with one style draws them.
  // They start between y = 386 and 1386, below the table's far edge.
  const grain = times(26, () => {
    const [x, y] = [random() * 720, TABLE + 20 + random() * 1000];
    return `M${x.toFixed(0)} ${y.toFixed(0)}q44 -6 96 0t84 2`;
  }).join("");
  // From back to front. The guests and the posts reach below the table's edge and must come before
  // the table, which hides their lower ends: a guest's feet are at y = 432, and the table begins
  // at 366. The beam in turn must come after the sky, whose upper edge at -180 it covers.
  return [
    gradientShape("M0 -180H720V420H0Z", { 0: "#14203E", 50: "#2E4A72", 90: "#8A7A9A", 100: "#C89A92" }),
    stars(720, 220, 60),
    glow(524, 168, 210, 210, "#FFF0C8/70"),
    disc(524, 168, 62, 'fill="#FFF6DC"'),
    mountainRange("80 190 190, 300 200 130, 660 220 210", TABLE, { color: "#4A5F88", haze: "#B89AA0" }, 510),
    scaled(676, TABLE + 8, 0.9, maple("#B8443A")),
    scatter("212 196 0.44, 410 76 0.36, 632 300 0.3, 330 -60 0.34, 560 16 0.24", skyLantern),
    guest({ style: "flowing", robe: "#7A52B0", sash: "#E8C84A" }, 112, TABLE + 66, 0.92),
    guest({ style: "scholar", robe: "#2E7F74", sash: "#E8A23C" }, 612, TABLE + 66, 0.92, true),
    mirrored(720, draw(`rod #A8382C 16 M-2 ${EAVES}L-2 ${TABLE + 30}`)),
    `<path d="M-10 -300H730V${EAVES + 14}H-10Z" ${paint("#8A3A2E", COLOR.ink, 3)}/>`,
    `<path d="M-10 ${TABLE}H730V1460H-10Z" fill="${verticalGradient("#A8683C", "#5A3222")}"/>`,
    line(`M0 ${TABLE}H720`, COLOR.ink, 6),
    line(`M0 ${TABLE + 6}H720`, "#E8B070", 5),
    line("M0 560H720M0 760H720M0 960H720M0 1160H720", "#6A3C24", 3),
    `<path d="${grain}" fill="none" stroke="#6A3C24" stroke-width="2.5" stroke-opacity=".35"/>`,
    place(
      CLOTH.x + 4,
      CLOTH.y + 8,
      box(CLOTH.width, CLOTH.height, 0, 26, `fill="#1A1014" fill-opacity=".35"`),
    ),
    place(
      CLOTH.x,
      CLOTH.y,
      box(CLOTH.width, CLOTH.height, 1.5, 26, paint(verticalGradient("#8A2E3C", "#561C2C"), COLOR.ink, 3)),
      box(CLOTH.width, CLOTH.height, 9, 19, paint("none", "#E8C070", 3)),
      box(CLOTH.width, CLOTH.height, 16, 13, paint("none", "#C8586466", 2)),
    ),
    scaled(58, 1216, 0.86, figureMarkup(pet("rabbit"))),
    scaled(646, 1214, 0.66, GIFT_ART.lamp),
  ];
}

/** Only visible on tall screens. */
const supper = () => [
  scaled(80, 152, 1, GIFT_ART.scrolls),
  scaled(252, 156, 1, TEA),
  scaled(464, 152, 1.1, CAKES),
];

/** Of the cabinet: y of its upper and lower edge, and the height of a shelf. */
const CABINET = { top: 127, foot: 717, shelf: 118 };

/**
 * The legs come before the case and the roof comes last, so that the case hides the tops of the
 * legs and the roof hides the upper edge of the case. The inside is 717 - 127 = 590 high, which is
 * exactly five shelves of 118, as many as `bigRewards` has groups. A further group would need
 * other measurements.
 */
const cabinet = () => [
  gradientShape("M0 0H606V850H0Z", { 0: "#14203E", 30: "#2E4A72", 70: "#8A7A9A" }),
  stars(606, 200, 40),
  glow(303, 120, 330, 220, "#FFF0C8/60"),
  disc(303, 118, 176, 'fill="#FFF6DC"'),
  mountainRange("10 150 150, 596 160 170", 300, { color: "#4A5F88", haze: "#B89AA0" }, 510),
  gradientShape("M0 298H606V734H0Z", { 0: "#B89AA0", 100: "#8A7A9A" }),
  scaled(8, 744, 1.5, maple("#B8443A")),
  scaled(602, 744, 1.4, maple("#C8603A")),
  gradientShape("M0 732H606V850H0Z", { 0: "#A8683C", 100: "#5A3222" }),
  stroke("M0 732H606", COLOR.ink, 5) + stroke("M0 738H606M0 790H606", "#E8B070", 2, 0.5),
  groundShadow(290, 16, 0.45, 303, 748),
  mirrored(606, solid("M50 716H96L84 750H62Z", "#8A4A30", "#4A2420")),
  solid(`M28 ${CABINET.top - 8}H578V${CABINET.foot + 8}H28Z`, "#A8553A", "#5A2A26"),
  solid(`M43 ${CABINET.top}H563V${CABINET.foot}H43Z`, "#3A2028", "#24141C"),
  place(
    303,
    CABINET.top - 6,
    roof({ eaves: 296, ridge: 210, height: 50, lift: 22, color: "#2E6A72", tiles: 16 }),
  ),
];

/**
 * Side of a card. The inner parts of the cards have fixed coordinates made for 150, so they must
 * be adapted when this changes. The inner face leaves 4 free at the top and sides but 12 at the
 * bottom, where the edge colour shows as the thickness of the card.
 */
const SIZE = 150;
const card = (edge: string, fill: string) =>
  box(SIZE, SIZE, 1.5, 18, paint(edge, COLOR.ink, 3)) +
  `<rect x="4" y="4" width="142" height="134" rx="14" fill="${fill}"/>`;

/** For four layers of cards; they repeat after that. */
const BACKS = [
  ["#3E8F84", "lotus"],
  ["#4A6AB0", "cloud"],
  ["#7A52A8", "butterfly"],
  ["#B8642E", "peaks"],
] as const;

const back = (layer: number) => {
  // `layer` counts from 0 and isn't wrapped around here: callers must keep it within the four
  // entries of BACKS.
  const [color, sign] = BACKS[layer];
  // The emblem is centred on (75, 71), the middle of the inner face, and not on the middle of the
  // whole card, because of the thicker lower edge. The 60 wide icon therefore starts at (45, 41).
  // The shades are mixed from the layer's one colour, so a new layer needs only a colour and a
  // sign.
  return [
    card(
      mix(color, COLOR.ink, 0.5),
      verticalGradient(mix(color, "#FFFFFF", 0.16), mix(color, COLOR.ink, 0.18)),
    ),
    place(8, 8, notchedLine(134, 126, 0, 10, "#FFE19A")),
    disc(75, 71, 42, paint(mix(color, COLOR.ink, 0.3), "#FFE19A", 2.5)),
    place(45, 41, icon(sign, 60, "gold")),
    scatter("24 26 1, 126 26 1, 24 116 1, 126 116 1", draw("patch #FFE19A/80 M0 -6L6 0L0 6L-6 0Z")),
  ].join("");
};

/** For the activity list. */
const dealt = () => [
  ...pavilion().flat(),
  ...BACKS.map((_, i) => scaled(236 + 116 * i, 342 + 12 * (i % 2), 0.72, back(i))),
];

/**
 * In the background, the pavilion is moved down by 160. This puts the lower edge of the beam, at
 * -162, just above the picture's normal top, and the table's far edge at 526. Anything placed on
 * the table by other code has to allow for this shift.
 */
export const files: Record<string, SvgPicture> = {
  ...titlePictures(titles),
  ...bannerOf("Flop", "flipToken", dealt, { x: 20, y: 300, width: 690 }),
  "Bg/Flop_bg.jpg": backdrop("#14203E", "#4A2A1E", () => [place(0, 160, ...pavilion().flat())]),
  "UI/Flop/cabinet.png": popupScene(850, cabinet),
  "UI/Flop/supper.png": sharpPicture(560, 164, () => supper().join("")),
  "UI/Activity/Info/rankActivityBg.png": vista(616, 208, "night", 0.24, () =>
    [
      scatter("336 120 0.4", lantern),
      scaled(
        462,
        196,
        1.14,
        stall("#7A52B0", scatter("-60 0 0.42", GIFT_ART.bundle) + scatter("58 0 0.42", GIFT_ART.lanterns)),
      ),
      guest({ style: "buns", robe: "#C04A62", sash: "#E8C84A" }, 280, 200, 0.58),
    ].join(""),
  ),
};

/**
 * The keys of `flopBack` must agree with BACKS, as each is passed to `back` as the layer.
 * `flopShelf` and `flopShelfLight` are 520 wide because the inside of the cabinet goes from x = 43
 * to 563, and the light takes its height from CABINET to fill one shelf. `flopFront` and
 * `flopFrontBig` share the outline of `card`, so a card keeps its shape when it is turned.
 */
export const pictures: Record<string, SvgPicture> = {
  ...picturesByKey("flopBack", [0, 1, 2, 3] as const, (layer) => sharpPicture(SIZE, SIZE, () => back(layer))),
  flopFront: sharpPicture(SIZE, SIZE, () =>
    [
      card("#C08A4A", verticalGradient("#FFFBEE", "#F6E3BC")),
      place(9, 9, box(132, 124, 0, 10, paint("none", "#DCC08C", 2))),
      // A pale emblem, seen on cards that were turned before the screen was opened: the client doesn't know their
      // prizes.
      disc(75, 71, 30, paint("none", "#EAD3A2", 4)),
      line("M55 71H95M75 51V91M61 57L89 85M89 57L61 85", "#EAD3A2", 4),
      disc(75, 71, 10, 'fill="#F8EACB"'),
    ].join(""),
  ),
  flopFrontBig: sharpPicture(
    SIZE,
    SIZE,
    () =>
      card("#B8701E", verticalGradient("#FFF6C8", "#F6B84A")) +
      glow(75, 66, 66, 60, "#FFFFFF/80") +
      place(8, 8, notchedLine(134, 126, 0, 10, "#B8701E")),
  ),
  /** Of the cabinet with the grand prizes. */
  flopShelf: sharpPicture(520, 14, () => solid("M-6 2H526V12H-6Z", "#D8905A", "#8A4A30")),
  /** Shines on the shelves whose prizes can be chosen. */
  flopShelfLight: sharpPicture(520, CABINET.shelf, () =>
    [
      gradientShape(`M0 0H520V${CABINET.shelf}H0Z`, { 0: "#A8622E", 100: "#6E3A2A" }),
      glow(310, 20, 260, 90, "#FFC868/30"),
    ].join(""),
  ),
  /** The grand prize of a layer lies on it. */
  flopCushion: sharpPicture(220, 74, () =>
    place(
      110,
      30,
      draw(`
        dot ink/35 0 34 104 12
        shape #B8382E M-98 4C-104 -16 -60 -22 0 -22C60 -22 104 -16 98 4C94 30 60 38 0 38C-60 38 -94 30 -98 4Z
        patch #E8705A/70 M-84 -2C-70 -16 -30 -17 0 -17C30 -17 70 -16 84 -2C40 8 -40 8 -84 -2Z
        line #FFD98A 3 M-94 12Q0 36 94 12
        oval #FFD98A -98 10 8
        oval #FFD98A 98 10 8`),
    ),
  ),
  flopUnknown: sharpPicture(112, 112, () =>
    [
      box(112, 112, 2, 16, paint(verticalGradient("#5A4A7A", "#2E2648"), "#FFE19A", 4)),
      glow(56, 56, 50, 50, "#C8A8FF/60"),
      place(26, 26, icon("gift", 60, "gold")),
    ].join(""),
  ),
  flopSwap: sharpPicture(
    54,
    54,
    () =>
      disc(27, 27, 25, paint(verticalGradient(COLOR.dusk, COLOR.night), COLOR.bronze, 3)) +
      place(10, 10, icon("swap", 34, "gold")),
  ),
};
