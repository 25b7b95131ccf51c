/*
 * Paints the background of the mounts' window: a meadow under a wide sky, with fences, maples and
 * flowers, and a wooden gate with shelves in front. The parts are painted in the order of the
 * list, so distant things come first and the gate covers them. Everything is shifted by 5 px,
 * which is why the sky runs from -5 to `WIDTH` + 5: after the shift it fills 0 to 606.
 */
import { draw } from "../../art/figures/figureNotation";
import type { SvgPicture } from "../../art/SvgPicture";
import { solid, stroke } from "../../art/scenery/buildingParts";
import { glow, gradientShape, mountainRange, scatter, times } from "../../art/scenery/landscapePainting";
import { crane, maple, pine } from "../../art/scenery/props";
import { popupScene } from "../../art/scenery/signboard";
import { box, COLOR, paint, place, scaled, verticalGradient } from "../../art/svg";

/** Without the 5 px on each side that the frame's edge covers. */
const WIDTH = 596;

/**
 * Strokes the same path three times, each narrower than the last, which gives an outlined beam
 * with a highlight. For a width of 20 the strokes are 26, 20 and 5 px, so 3 px of ink stay visible
 * on each side.
 */
const rails = (d: string, width: number) =>
  stroke(d, COLOR.ink, width + 6) + stroke(d, "#C98A52", width) + stroke(d, "#F0C08A", width / 4, 0.7);

/**
 * The stems start at y 0, so a position passed to `scatter` is the ground from which they grow.
 */
const FLOWERS = draw(`
  line #5C9A48 4 M-10 0L-14 -14M0 0L0 -20M10 0L14 -14
  dot #FFFFFF -14 -17 5
  dot #F58AA8 0 -24 6
  dot #FFFFFF 14 -17 5`);

/** The mount's name hangs from its gate, and the other mounts' cells lie on its fence. */
export const paddock: SvgPicture = popupScene(606, () => [
  place(
    5,
    5,
    gradientShape(`M-5 -5H${WIDTH + 5}V601H-5Z`, { 0: "#4FA4D0", 34: "#BFE6E8", 50: "#FBF6D8" }),
    glow(120, 130, 120, 34, "#FFFFFF/90") + glow(470, 170, 130, 36, "#FFFFFF/90"),
    scatter("150 190 0.6, 196 166 0.5", crane),
    ...mountainRange(
      "40 200 170, 240 170 110, 540 240 180",
      320,
      { color: "#7FB4C0", haze: "#F2F4D4", tree: pine("#4E8C84") },
      21,
    ),
    gradientShape(`M-5 306Q298 268 ${WIDTH + 5} 306V601H-5Z`, {
      0: "#D2EC94",
      45: "#86BE58",
      100: "#4E8A48",
    }),
    rails("M-10 318Q298 284 606 318M-10 336Q298 302 606 336", 5),
    rails(
      times(9, (i) => `M${18 + i * 70} ${298 - 20 * Math.sin(((18 + i * 70) / WIDTH) * Math.PI)}v48`).join(
        "",
      ),
      7,
    ),
    scaled(54, 372, 1.05, maple("#F2A0B6")),
    scaled(548, 376, 0.95, maple("#F2A0B6")),
    scatter("70 430 1.1, 130 408 0.8, 530 432 1.1, 470 406 0.8", FLOWERS),
    rails("M26 36V596M570 36V596M-10 40H606", 20),
    stroke("M80 48V66M248 48V66", COLOR.bronzeDark, 4),
    place(48, 60, box(232, 56, 1.5, 10, paint(verticalGradient("#FFF0CC", "#E8C890"), COLOR.ink, 3))),
    solid("M8 456H588V576H8Z", "#B4784A", "#74482E", 4),
    stroke("M16 496H580M16 536H580", "#4A2E24", 3, 0.45),
    solid("M2 446H594V464H2Z", "#E8B480", "#B4784A", 3.5),
  ),
]);
