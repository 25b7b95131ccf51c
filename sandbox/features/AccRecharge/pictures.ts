import { resting } from "../../art/figures/figure";
import { hero } from "../../art/figures/humans";
import { draw } from "../../art/figures/notation";
import { drawn, type Picture } from "../../art/Picture";
import { glow, scatter, times } from "../../art/scenery/painting";
import { crane } from "../../art/scenery/things";
import { place, scaled } from "../../art/svg";
import { casket, glints, shadow, thing } from "../Gift/stillLifes";
import { vista } from "../Gift/vistas";

const STEPS = ["coins", "gem", "scroll", "crystal", "ruby"] as const;
const RISE = 24;

/** A stair with something on each step, and a coffer of light at its top. */
const stair = () =>
  [
    scatter("60 60 0.5, 100 84 0.36", crane),
    ...times(6, (i) => {
      const height = RISE * (i + 1);
      return place(
        170 + 76 * i,
        226,
        draw(`shape #C9A478 M-38 0L-38 ${-height}L38 ${-height}L38 0Z
          line #F2DDB4 3 M-36 ${3 - height}L36 ${3 - height}`),
        i < 5 ? thing(STEPS[i], 0, -height - 20, 42) : "",
      );
    }),
    glow(550, 60, 90, 70, "#FFF3B0/100"),
    place(550, 226 - 6 * RISE, scaled(0, 0, 0.62, casket("#C23A2A", thing("gem", 0, -96, 60)))),
    place(
      84,
      226,
      shadow(40),
      scaled(0, 0, 0.6, resting(hero({ style: "buns", weapon: "fan", robe: "#C2588A" }))),
    ),
    glints("500 40 1, 606 50 1.2, 590 110 0.8"),
  ].join("");

export const pictures: Record<string, Picture> = {
  /** Behind what lies on the next step. */
  stairLight: drawn(
    120,
    120,
    () => glow(60, 60, 56, 56, "#FFF6C0/100") + glints("24 30 0.8, 98 40 1, 84 96 0.7"),
  ),
};

export const files: Record<string, Picture> = {
  "UI/AccRecharge/stairs.png": vista(616, 240, "morning", 0.4, stair),
};
