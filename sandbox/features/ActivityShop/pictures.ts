/*
 * Paints the heads of the exchange shops, one for each entry of `keepers`, and the case they
 * share. An entry gives the cloth, the counter, the keeper's figure, the wares and, if wanted, a
 * background in layers from back to front; `shopHead` makes the picture of it. Backgrounds keep
 * the middle free for the keeper: the arena's weapons hang at x 62 to 178 and, after a jump of
 * 284, at 520 to 636.
 */
import { hero } from "../../art/figures/humans";
import { GIFT_ART, iconAt } from "../../art/giftAndPrivilegeCardArt";
import type { SvgPicture } from "../../art/SvgPicture";
import { gradientShape, mountainRange, scatter, times } from "../../art/scenery/landscapePainting";
import { bamboo, maple, pine } from "../../art/scenery/props";
import { type Keeper, shopCase, shopHead } from "../../art/scenery/shopFront";

/**
 * One thing on each side, 214 from the middle, which is x 0 here, unlike in the backgrounds.
 */
const wares = (left: keyof typeof GIFT_ART, right: keyof typeof GIFT_ART) =>
  scatter("-214 0 0.7", GIFT_ART[left]) + scatter("214 0 0.7", GIFT_ART[right]);

/**
 * Has to be the first layer, because it is opaque and covers the whole width of 696.
 */
const sky = (top: string, low: string) => gradientShape("M0 60H696V262H0Z", { 0: top, 100: low });

/** By page of the shop window's controller `titleCtrl`. */
const keepers: Record<string, Keeper> = {
  races: {
    cloth: "#D98A2E",
    counter: "swags",
    figure: hero({ style: "courtier", robe: "#B9472E", sash: "#E0B04A" }),
    wares: wares("gemBoxes", "scrolls"),
  },
  guild: {
    cloth: "#3E6A9A",
    counter: "scrolls",
    back: [
      sky("#3A4E6E", "#8FA4B4"),
      ...times(14, (i) => iconAt("scroll", 50 + i * 46, 170, 42)),
      gradientShape("M0 190H696V200H0Z", { 0: "#C08A50", 100: "#7E5230" }),
    ],
    figure: hero({ style: "scholar", robe: "#5A7AA0", sash: "#C8502A" }),
    wares: wares("scrolls", "censer"),
  },
  manor: {
    cloth: "#2E8F7C",
    counter: "willow",
    back: [
      sky("#7FC0B0", "#E9F0C4"),
      ...mountainRange("80 260 110, 340 300 90, 620 260 120", 250, { color: "#7FB58C", haze: "#E9F0C4" }, 14),
      scatter("240 262 0.5, 470 262 0.56", maple("#E08A9A")),
      scatter("40 264 0.5, 660 264 0.5", bamboo("#4E9A58")),
    ],
    figure: hero({ style: "strawhat", robe: "#56744A", sash: "#C9702E" }),
    wares: wares("fodder", "basket"),
  },
  arena: {
    cloth: "#C04A3A",
    counter: "lacquer",
    back: [
      sky("#6E2A2E", "#B4563E"),
      ...(["spear", "sabre", "armor", "staff", "bow", "sword"] as const).map((name, i) =>
        iconAt(name, 62 + i * 58 + (i > 2 ? 284 : 0), 176, 54, "steel"),
      ),
    ],
    figure: hero({ style: "braid", robe: "#C9862E", sash: "#33303E" }),
    wares: wares("bundle", "brazier"),
  },
  parking: {
    cloth: "#7A52B0",
    counter: "stones",
    back: [
      sky("#54487E", "#D8A8B4"),
      ...mountainRange(
        "50 200 130, 230 160 110, 480 180 120, 660 200 140",
        256,
        { color: "#6E5E92", haze: "#D8A8B4" },
        33,
      ),
      scatter("236 262 0.44, 470 262 0.5", pine("#3E5E6A")),
    ],
    figure: hero({ style: "elder", robe: "#6A5AA8", sash: "#B9A88E" }),
    wares: wares("hay", "gemChest"),
  },
};

/**
 * The keys of `keepers` become file names, so renaming one changes the path of its picture.
 */
export const files: Record<string, SvgPicture> = {
  "Bg/activityShop_bg.png": shopCase(),
  ...Object.fromEntries(
    Object.entries(keepers).map(([shop, keeper]) => [`UI/ActivityShop/${shop}.png`, shopHead(keeper)]),
  ),
};
