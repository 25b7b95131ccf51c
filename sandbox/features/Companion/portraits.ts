import type { Picture } from "../../art/Picture";
import { portraits } from "../../art/portraits";
import { type Companion, modelRows } from "./Companion";

/** Of all of a kind, large enough for the pop-up of a new level. */
export const portraitsOf = (kind: Companion): Record<string, Picture> =>
  Object.fromEntries(
    modelRows(kind).map(({ icon }) => [`Icon/appearance/${icon}.png`, { ...portraits[icon], scale: 4 }]),
  );
