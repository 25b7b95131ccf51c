import { portraits } from "../../art/portraits";
import type { SvgPicture } from "../../art/SvgPicture";
import { type CompanionKind, modelRows } from "./companionKind";

/** Large enough for the pop-up that shows a new level. */
export const portraitsOf = (kind: CompanionKind): Record<string, SvgPicture> =>
  Object.fromEntries(
    modelRows(kind).map(({ icon }) => [`Icon/appearance/${icon}.png`, { ...portraits[icon], scale: 4 }]),
  );
