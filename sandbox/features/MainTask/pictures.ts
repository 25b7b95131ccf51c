import { drawn, type Picture } from "../../art/Picture";
import { box, COLOR, fade, notchedLine, paint } from "../../art/svg";

export const pictures: Record<string, Picture> = {
  taskBar: drawn(
    356,
    64,
    () =>
      box(356, 64, 1.5, 12, paint(fade(COLOR.cream, COLOR.paperShade), COLOR.ink, 3)) +
      notchedLine(356, 64, 7, 8, COLOR.paperEdge),
  ),
};
