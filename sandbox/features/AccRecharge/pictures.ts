/*
 * Builds two pictures as SVG markup. The larger one is a stairway of six rising columns with a
 * casket on the last and a figure at the foot, and it is handed to `vista` as a function to be
 * framed in a landscape. The other is a patch of light that widens upwards from a gold line.
 */
import { figureMarkup } from "../../art/figures/figure";
import { draw } from "../../art/figures/figureNotation";
import { hero } from "../../art/figures/humans";
import { casket, glints, iconAt, shadow } from "../../art/giftAndPrivilegeCardArt";
import { type SvgPicture, sharpPicture } from "../../art/SvgPicture";
import { vista } from "../../art/scenery/framedLandscape";
import { glow, gradientShape, scatter, times } from "../../art/scenery/landscapePainting";
import { crane } from "../../art/scenery/props";
import { line, place, scaled } from "../../art/svg";

const STEPS = ["coins", "sycee", "scroll", "crystal", "ruby"] as const;
/**
 * The sixth column is 6 * 24 = 144 high, so its top lies at y = 226 - 144 = 82, where the casket
 * is placed.
 */
const RISE = 24;

const stair = () =>
  [
    scatter("60 60 0.5, 100 84 0.36", crane),
    ...times(6, (i) => {
      // Columns are 76 wide and 76 apart, so they touch without gaps; their centres run from x =
      // 170 to 550.
      const height = RISE * (i + 1);
      return place(
        170 + 76 * i,
        226,
        draw(`shape #C9A478 M-38 0L-38 ${-height}L38 ${-height}L38 0Z
          line #F2DDB4 3 M-36 ${3 - height}L36 ${3 - height}`),
        i < 5 ? iconAt(STEPS[i], 0, -height - 20, 42) : "",
      );
    }),
    glow(550, 60, 90, 70, "#FFF3B0/100"),
    place(550, 226 - 6 * RISE, scaled(0, 0, 0.62, casket("#C23A2A", iconAt("sycee", 0, -96, 60)))),
    place(
      84,
      226,
      shadow(40),
      scaled(0, 0, 0.6, figureMarkup(hero({ style: "buns", weapon: "fan", robe: "#C2588A" }))),
    ),
    glints("500 40 1, 606 50 1.2, 590 110 0.8"),
  ].join("");

export const pictures: Record<string, SvgPicture> = {
  /** Marks how far the player has come. */
  stairLight: sharpPicture(100, 110, () =>
    [
      gradientShape("M12 100L0 4H100L88 100Z", { 0: "#FFE48A/0", 60: "#FFDC6E/30", 100: "#FFD04A/75" }),
      line("M12 100H88", "#FFD23E", 6),
      glints("14 34 0.7, 88 22 0.9"),
    ].join(""),
  ),
};

export const files: Record<string, SvgPicture> = {
  "UI/AccRecharge/stairs.png": vista(616, 240, "morning", 0.4, stair),
};
