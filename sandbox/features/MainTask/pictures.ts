/*
 * Draws the task bar: a 356 by 64 box with a cream gradient, an ink outline and a notched line
 * inside its edge.
 */
import { type SvgPicture, sharpPicture } from "../../art/SvgPicture";
import { box, COLOR, notchedLine, paint, verticalGradient } from "../../art/svg";

export const pictures: Record<string, SvgPicture> = {
  taskBar: sharpPicture(
    356,
    64,
    () =>
      box(356, 64, 1.5, 12, paint(verticalGradient(COLOR.cream, COLOR.paperShade), COLOR.ink, 3)) +
      notchedLine(356, 64, 7, 8, COLOR.paperEdge),
  ),
};
