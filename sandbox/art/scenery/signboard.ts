/** Paintings that fill pop-ups, and the signs in them. */
import type { SvgPicture } from "../SvgPicture";
import { box, COLOR, notchedLine, place } from "../svg";
import { solid, stroke } from "./buildingParts";
import { framed } from "./framedPainting";
import { gradientShape } from "./landscapePainting";

const SCENE_WIDTH = 606;

/** Fills the window frame `SceneFrame`, which is 14 higher. */
export const popupScene = (
  height: number,
  layers: () => (string | string[])[],
  inFront?: () => string,
): SvgPicture => framed(SCENE_WIDTH, height, layers, inFront);

/** Its content, `height` high, begins at (0, 0). */
export const sceneAround = (height: number, layers: () => (string | string[])[]) =>
  popupScene(height + 86, () => [place(29, 57, ...layers().flat())]);

/** As wide as `sceneAround`. By default it begins at the upper edge. */
export const sceneBand = (bottom: number, colors: Record<number, string>, top = -57) =>
  gradientShape(`M-29 ${top}H577V${bottom}H-29Z`, colors);

/** Its middle is at (0, 0). */
export const brush =
  stroke("M0 0L40 -52", COLOR.ink, 9) +
  stroke("M0 0L40 -52", "#C98A4A", 4.5) +
  solid("M-16 22Q-16 2 -4 -6L6 2Q2 16 -16 22Z", "#6A4A3A", "#1C1418", 2.4);

/** Of lacquered wood, with the middle of its upper edge at (0, 0), and a brush beside the name. */
export const signboard = (width: number, height: number, top = "#2F5E68", bottom = "#16323E") => {
  const [half, ear] = [width / 2, 12];
  return [
    solid(
      `M${-half - ear} -8H${half + ear}L${half} ${height / 2}L${half + ear} ${height + 8}H${-half - ear}L${-half} ${height / 2}Z`,
      "#E8B45E",
      "#84501F",
    ),
    solid(`M${8 - half} 2H${half - 8}V${height - 2}H${8 - half}Z`, top, bottom, 2.6),
    place(8 - half, 2, notchedLine(width - 16, height - 4, 7, 9, "#E8B45EB0")),
    place(half - 56, height - 34, brush),
  ].join("");
};

/** Dark ground for a line of text, with its middle at (x, y). */
export const inscription = (x: number, y: number, width: number) =>
  place(x - width / 2, y - 20, box(width, 40, 0, 12, `fill="${COLOR.night}" fill-opacity=".72"`));
