/** Paintings for the list of passes, and for the windows of those with daily tasks. */
import { rays } from "../../art/effects/effectElements";
import { matrix } from "../../art/figures/boneAnimation";
import { figureMarkup, figureMarkupAt } from "../../art/figures/figure";
import { draw } from "../../art/figures/figureNotation";
import { furnaceAtRest } from "../../art/figures/furnace";
import { hero } from "../../art/figures/humans";
import { GOLDEN_COLORS, meditator } from "../../art/figures/meditator";
import { mount } from "../../art/figures/mounts";
import { pet } from "../../art/figures/pets";
import { banner } from "../../art/figures/warBanner";
import { casket, GIFT_ART, glints, iconAt } from "../../art/giftAndPrivilegeCardArt";
import { glow, gradientShape, mountainRange, scatter, stars } from "../../art/scenery/landscapePainting";
import { house, pine } from "../../art/scenery/props";
import { disc, place, scaled } from "../../art/svg";

/**
 * Size of a painting. The skies and the ground fill it to the edges, while the figures stand at
 * fixed coordinates chosen for this size.
 */
export const WIDTH = 178;
export const HEIGHT = 196;

const sky = (top: string, low: string) => gradientShape(`M0 0H${WIDTH}V${HEIGHT}H0Z`, { 0: top, 100: low });
/**
 * Takes a still picture from the animated rays: only the first light's drawing, without its
 * movement.
 */
export const light = (x: number, y: number, size: number, color: string) =>
  scaled(x, y, size / 400, rays(color, size)[0].drawing);

/**
 * About 300 wide and centred on x = 0, so a scale of 0.56 makes it nearly as wide as a painting.
 */
const CLOUDLET = draw(
  "patch #FFFBE6/90 M-150 8C-156 -12 -130 -22 -112 -14C-100 -34 -66 -32 -56 -18C-36 -32 -6 -30 4 -16C24 -32 60 -30 68 -14C92 -28 124 -20 124 -2C146 -2 150 18 130 20L-134 20C-146 20 -152 14 -150 8Z",
);

/**
 * The horse is drawn first, so that the rider is in front of it. Both are caught at 0.3 of their
 * running animations.
 */
function rider() {
  const [horse, body] = [mount("horse"), hero()];
  // The last two numbers of the matrix are the place of the horse's `position` bone at that
  // moment. The time must be the same as in the horse's picture below, or the rider would leave
  // the saddle.
  const [, , , , x, y] = matrix(horse.bones, "position", horse.animations.run.tracks, 0.3);
  return figureMarkupAt(horse, "run", 0.3) + place(x, y, figureMarkupAt(body, "run", 0.3));
}

export const swordswoman = () => hero({ style: "braid", weapon: "sabre", robe: "#7A2A24", sash: "#F0C05A" });
/**
 * In the coordinates of a whole painting. The ruby comes last and overlaps the other two.
 */
export const treasures =
  iconAt("sapphire", 56, 104, 46) + iconAt("crystal", 122, 98, 52) + iconAt("ruby", 90, 90, 54);

/** By the pass's module. `silk`: colour of the hanging scroll around the painting. */
export const paintings = {
  WarOrder: {
    silk: "#C23A2A",
    // The layers go from back to front: first the sky, then light and scenery, then the figure.
    art: () => [
      sky("#F0703E", "#FFD98A"),
      light(89, 110, 420, "#FFF3C0"),
      scaled(74, 178, 0.72, figureMarkupAt(swordswoman(), "attack", 0.24)),
    ],
  },
  WarOrder2: {
    silk: "#8A5A2A",
    art: () => [
      sky("#3A2E4E", "#C98A52"),
      stars(WIDTH, 90, 16),
      glow(89, 116, 110, 90, "#FFD98A/90"),
      scaled(126, 176, 0.86, GIFT_ART.scrolls),
      scaled(60, 178, 1.14, figureMarkup(pet("owl"))),
    ],
  },
  LevelWarOrder: {
    silk: "#2E7A6E",
    // The cloud comes after the meditator and hides the lower edge of the figure, which seems to
    // float on it.
    art: () => [
      sky("#1F6A68", "#8FD8B4"),
      light(89, 96, 420, "#FFF6C0"),
      disc(89, 94, 62, 'fill="#FFF3B8" fill-opacity=".75"'),
      scaled(89, 166, 0.92, meditator(GOLDEN_COLORS)),
      scaled(89, 176, 0.56, CLOUDLET),
    ],
  },
  FurnaceWarOrder: {
    silk: "#6A3222",
    // The glow lies behind the furnace and the glints in front. Each glint is given by x, y and
    // scale.
    art: () => [
      sky("#2E1A1E", "#A8381E"),
      glow(89, 110, 130, 120, "#FF9A3E/95"),
      scaled(89, 176, 0.56, figureMarkup(furnaceAtRest("ronglu"))),
      glints("30 60 0.9, 150 44 1, 140 92 0.7, 44 28 0.7"),
    ],
  },
  WarOrderActivity: {
    silk: "#3E7A36",
    // `mountainRange` gives several layers, so the list must be flattened. The meadow follows it
    // and covers the foot of the mountains; the rider comes last.
    art: () =>
      [
        sky("#7FC4C8", "#F2F0C4"),
        mountainRange(
          "30 90 110, 120 100 140",
          160,
          { color: "#6FA890", haze: "#D8E8C0", tree: pine("#2F6A4A") },
          100,
        ),
        gradientShape(`M0 150Q60 134 ${WIDTH} 152V${HEIGHT}H0Z`, { 0: "#9CC86A", 100: "#5A9A4A" }),
        scaled(88, 178, 0.46, rider()),
      ].flat(),
  },
  WarOrderPata: {
    silk: "#4A3A86",
    // The glow and the disc share the centre 124, 56, so the moon has an even halo.
    art: () =>
      [
        sky("#1A1E46", "#7A5AA8"),
        stars(WIDTH, 120, 30),
        glow(124, 56, 90, 90, "#E8D0FF/60"),
        disc(124, 56, 34, 'fill="#FFF3D0"'),
        mountainRange("20 80 70, 150 90 80", 190, { color: "#3A3470", haze: "#6A5298" }, 100),
        scaled(78, 186, 0.72, house({ levels: 5, width: 56, taper: 6, wall: "#A2452F", roof: "#23284E" })),
      ].flat(),
  },
  BattleFlagFund: {
    silk: "#A8762A",
    art: () => [
      sky("#F6B04E", "#FFF0C0"),
      scatter("40 60 0.4, 150 90 0.36", CLOUDLET),
      gradientShape(`M0 160Q90 140 ${WIDTH} 164V${HEIGHT}H0Z`, { 0: "#C98A4E", 100: "#8A5230" }),
      scaled(89, 180, 0.62, figureMarkupAt(banner(), "stand", 0.5)),
    ],
  },
  TreasureFund: {
    silk: "#1F6A86",
    // `place` cancels the shift to 89, 178, because `treasures` already has the coordinates of a
    // painting. Only the scale of 1.1 around that point remains: the ruby moves from 90, 90 to
    // about 90, 81.
    art: () => [
      sky("#0F3A5A", "#4FA8B8"),
      glow(89, 120, 120, 110, "#FFF0A0/100"),
      light(89, 120, 400, "#FFF3C0"),
      scaled(89, 178, 1.1, casket("#A8683C", place(-89, -178, treasures))),
      glints("40 60 1.2, 146 54 1.4, 88 34 1.1"),
    ],
  },
  WarriorWarOrder: {
    silk: "#5A7A92",
    // The snowfield is painted over the foot of the mountains, and the house and the spirit over
    // the snow.
    art: () =>
      [
        sky("#8FB4CC", "#F4F1EA"),
        mountainRange(
          "150 90 120, 20 80 100",
          170,
          { color: "#A8C0D0", haze: "#F0F2F0", tree: pine("#4E7682", "#F2F6F4") },
          100,
        ),
        gradientShape(`M0 154Q90 138 ${WIDTH} 158V${HEIGHT}H0Z`, { 0: "#FFFFFF", 100: "#C8D8E0" }),
        scaled(
          98,
          168,
          0.74,
          house({ levels: 2, width: 76, taper: 18, wall: "#B4533A", roof: "#5E7E92", trim: "#FFFFFF" }),
        ),
        iconAt("spirit", 38, 134, 62),
      ].flat(),
  },
};

/**
 * Follows the keys of `paintings`, so a new painting extends the type by itself.
 */
export type PaintedPass = keyof typeof paintings;
