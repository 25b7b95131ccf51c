/*
 * Paints the pictures of event screens as SVG: heaps of tokens for packs, banners, shop fronts,
 * tabs and login seals. Small helpers return SVG fragments, which are joined into one string per
 * picture. SVG paints in document order, so the order of a list is its depth: sky first, then
 * mountains, then trees and lanterns, and a frame last. The results leave through two records,
 * `files` with image paths as keys and `pictures` with short names.
 */
import { hero } from "../../art/figures/humans";
import { GIFT_ART, heaps, iconAt } from "../../art/giftAndPrivilegeCardArt";
import { picturesByKey, pictureWithScale, type SvgPicture, sharpPicture } from "../../art/SvgPicture";
import { glow, gradientShape, mountainRange, scatter, sunbeams } from "../../art/scenery/landscapePainting";
import { boardHead } from "../../art/scenery/noticeBoard";
import { house, lantern, maple, pine } from "../../art/scenery/props";
import { type Keeper, shopFront } from "../../art/scenery/shopFront";
import { type IconName, icon } from "../../art/skin/icons";
import { box, COLOR, disc, notchedLine, paint, place, scaled, verticalGradient } from "../../art/svg";
import { TOKEN } from "./drawTokens";
import { STALL_GOODS } from "./stallGoodsArt";

/** Above the packs. */
const parcelBoard = () =>
  boardHead(
    () => [
      gradientShape("M0 0H664V264H0Z", { 0: "#8A6A86", 85: "#FFD0A0" }),
      glow(140, 100, 170, 150, "#FFF0C0/70"),
      `<circle cx="140" cy="96" r="42" fill="#FFF6DC"/>`,
      ...mountainRange("60 180 120, 300 150 80, 600 190 140", 236, { color: "#C79A9C", haze: "#FFD0A0" }, 71),
      scaled(600, 240, 0.9, maple("#C9532E")),
      scatter("236 20 0.42, 470 14 0.46", lantern),
    ],
    [{ style: "buns", isWoman: true, robe: "#7A52B0", sash: "#E0607A" }],
    STALL_GOODS,
  );

/** Above the tasks. */
const innBoard = () =>
  boardHead(
    () => [
      gradientShape("M0 0H664V264H0Z", { 0: "#8DBDB6", 85: "#FBE7BE" }),
      glow(130, 96, 170, 150, "#FFFBEA/70"),
      `<circle cx="130" cy="92" r="44" fill="#FFFDF0"/>`,
      ...mountainRange("50 170 130, 240 150 90, 560 190 150", 236, { color: "#9CC3BC", haze: "#FBE7BE" }, 71),
      scaled(540, 236, 1.1, house({ levels: 2, width: 104, taper: 18 })),
      scatter("444 150 0.5, 636 150 0.5", lantern),
      scaled(48, 240, 0.8, pine("#2F6A54")),
    ],
    [{ style: "strawhat", robe: "#56744A", sash: "#C9702E" }],
  );

/** For the bottom edge of a panel. */
const inkwash = (width: number, height: number, front: string) =>
  pictureWithScale(
    width,
    height,
    () =>
      [
        ...mountainRange(
          `${width * 0.12} 150 ${height * 0.5}, ${width * 0.9} 190 ${height * 0.66}, ${width * 0.7} 130 ${height * 0.4}`,
          height + 4,
          { color: "#DCCBA4", haze: "#EEDDBC" },
          57,
        ),
        front,
      ].join(""),
    1,
  );

/**
 * The icon names are the same as those of the token items, so that a pack shows what the bag will
 * hold. The `Record` type makes a token without art a type error. `cloth` is the colour handed to
 * `heaps` for the token's wrapping or containers.
 */
const TOKEN_ART: Record<keyof typeof TOKEN, [IconName, cloth: string]> = {
  hunt: ["huntToken", "#7A52A8"],
  wish: ["wishSlip", "#3E7A8A"],
  hammer: ["goldenHammer", "#B4432E"],
  key: ["casketKey", "#3A5E9A"],
  flip: ["flipToken", "#2E7F74"],
  lamp: ["paperLamp", "#C8506A"],
};

/**
 * Makes five pictures for each of the six tokens, 30 in all. `heaps` returns at least six
 * drawings, and the fifth is skipped by the gap in the destructuring, so the chest becomes number
 * 5. File names use the token's item code: `hunt` is 58001 and gets `UI/Packs/58001_1.png` to
 * `UI/Packs/58001_5.png`. A changed code or order therefore changes which file holds which heap.
 * `place(90, 132, …)` puts the heap's origin at half the width of 180 and 12 above the bottom edge
 * of 144.
 */
const heapsOfTokens = Object.entries(TOKEN_ART).flatMap(([token, [name, cloth]]) => {
  const [two, three, purse, casket, , chest] = heaps((x, y, size) => iconAt(name, x, y, size), cloth);
  return [two, three, purse, casket, chest].map((heap, i): [string, SvgPicture] => [
    `UI/Packs/${TOKEN[token as keyof typeof TOKEN]}_${i + 1}.png`,
    sharpPicture(180, 144, () => place(90, 132, heap)),
  ]);
});

/** Background of the most expensive pack. */
const gold = sharpPicture(616, 136, (width, height) =>
  [
    `<clipPath id="packGold">${box(width, height, 1, 10, "")}</clipPath><g clip-path="url(#packGold)">`,
    `<path d="M0 0H${width}V${height}H0Z" fill="${verticalGradient("#FFF0B4", "#F3B84C")}"/>`,
    sunbeams(90, 74, 640, 22, "#FFFBE6"),
    glow(90, 74, 120, 90, "#FFFDF0/90"),
    "</g>",
    box(width, height, 1.5, 10, paint("none", COLOR.ink, 3)),
    notchedLine(width, height, 7, 8, "#B8701E"),
  ].join(""),
);

/**
 * Goes first in a shop's `back`, as it would cover whatever was painted before it. Where mountains
 * follow, their `haze` repeats the `low` colour, so that they fade into the sky.
 */
const sky = (top: string, low: string) => gradientShape("M0 60H696V262H0Z", { 0: top, 100: low });
/**
 * Each entry is an x, a y and a scale. The equal distances of -214 and 214 put the two goods
 * symmetrically around the origin, at 70% of their size.
 */
const wares = (left: string, right: string) => scatter("-214 0 0.7", left) + scatter("214 0 0.7", right);

/** The event's settings name the picture, by default "bg3". */
const eventShops: Record<string, Keeper> = {
  bg3: {
    cloth: "#C8506A",
    counter: "swags",
    back: [
      sky("#8FC4D8", "#FBE7DA"),
      ...mountainRange("90 220 90, 600 260 100", 256, { color: "#9CC3BC", haze: "#FBE7DA" }, 5),
      scatter("60 264 0.8, 640 264 0.84, 250 262 0.5, 452 262 0.5", maple("#F2A0B8")),
    ],
    figure: hero({ style: "flowing", robe: "#C04A62", sash: "#E8C84A" }),
    wares: wares(GIFT_ART.censer, GIFT_ART.wishLantern),
  },
  harvest: {
    cloth: "#B5652A",
    counter: "drawers",
    back: [
      sky("#E8A25A", "#FFE9B8"),
      scatter("70 264 0.8, 630 264 0.84, 244 262 0.5, 460 262 0.54", maple("#D0602E")),
    ],
    figure: hero({ style: "beaded", robe: "#C9862E", sash: "#8A3A26" }),
    wares: wares(GIFT_ART.basket, GIFT_ART.censer),
  },
  river: {
    cloth: "#2F6E92",
    counter: "waves",
    back: [
      sky("#16284C", "#5E7EA0"),
      ...mountainRange("70 220 120, 620 240 120", 256, { color: "#2E4A70", haze: "#5E7EA0" }, 8),
      scatter("70 120 0.5, 246 112 0.42, 450 112 0.42, 626 120 0.5", lantern),
    ],
    figure: hero({ style: "buns", isWoman: true, robe: "#E0789A", sash: "#FFE19A" }),
    wares: wares(GIFT_ART.lanterns, GIFT_ART.hamper),
  },
  maples: {
    cloth: "#8A3A5E",
    counter: "willow",
    back: [
      sky("#5A4A6E", "#FFC08A"),
      ...mountainRange("90 220 120, 610 240 130", 256, { color: "#8A5A6C", haze: "#FFC08A" }, 8),
      scatter("60 264 0.84, 640 264 0.8, 250 262 0.5, 452 262 0.46", maple("#C8442E")),
    ],
    figure: hero({ style: "ponytail", isWoman: true, robe: "#7A3E5A", sash: "#E8B04A" }),
    wares: wares(GIFT_ART.hamper, GIFT_ART.lamp),
  },
};

/**
 * The keys are the paths under which the pictures are found, so they have to match the names in
 * tables and event settings exactly. Each shop's name becomes part of its path: `river` gives
 * `Bg/ActFestivalshop_river.png`, and a new entry in `eventShops` needs no further line here. If
 * two parts had the same path, the later one would win.
 */
export const files: Record<string, SvgPicture> = {
  ...Object.fromEntries(heapsOfTokens),
  "UI/Packs/gold.png": gold,
  "UI/ActTreasure/banner_1.png": parcelBoard(),
  "UI/ActTreasure/banner_2.png": innBoard(),
  "UI/ActTreasure/rewardBg.png": inkwash(
    584,
    300,
    glow(292, 60, 240, 120, "#FFE6A8/60") + scatter("60 150 0.7, 524 120 0.8", lantern),
  ),
  ...Object.fromEntries(
    Object.entries(eventShops).map(([name, keeper]) => [`Bg/ActFestivalshop_${name}.png`, shopFront(keeper)]),
  ),
};

/**
 * Both day pictures have the same size and centre, so one can take the other's place without a
 * shift. Their outlines stay inside the 56 units: the ring's radius of 25 plus half of its stroke
 * of 3 reaches 26.5, less than the 28 to the edge. The plain `eventTab` is the background, while
 * the four icons made from the same name are drawn separately, without it.
 */
export const pictures: Record<string, SvgPicture> = {
  ...picturesByKey("eventTab", ["gift", "task", "shop", "pass"] as const, (name) =>
    sharpPicture(56, 56, () => icon(name, 56, "gold")),
  ),
  /** For login rewards: `daySeal` once earned, `dayRing` before. */
  daySeal: sharpPicture(
    56,
    56,
    () =>
      disc(28, 28, 26, paint(verticalGradient("#E8583A", "#B02C1C"), COLOR.cinnabarDark, 3)) +
      disc(28, 28, 20, paint("none", "#FFD9B0", 2)),
  ),
  dayRing: sharpPicture(
    56,
    56,
    () =>
      `<circle cx="28" cy="28" r="25" fill="#E4CFA4" fill-opacity=".5" stroke="#A8845A" stroke-width="3" stroke-dasharray="8 6"/>`,
  ),
  /** Background of buttons that open, for example, an event's tasks. */
  eventTab: sharpPicture(
    88,
    62,
    (width, height) =>
      box(width, height, 1.5, 14, paint(verticalGradient("#8A5238", COLOR.lacquer), COLOR.ink, 3)) +
      notchedLine(width, height, 6, 8, COLOR.bronze),
    [28, 0, 28, 0],
  ),
};
