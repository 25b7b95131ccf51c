/*
 * Joins the companion scenes and the garden wall into one list of picture files, and passes on the
 * gates separately.
 */
import type { SvgPicture } from "../../art/SvgPicture";
import { companionScenes } from "./companionScenes";
import { gardenWall, gates } from "./gardenWall";

export const files: Record<string, SvgPicture> = {
  ...companionScenes,
  "UI/Companion/gardenWall.png": gardenWall,
};

export const pictures = gates;
