import type { Picture } from "../../art/Picture";
import { portraits } from "../../art/portraits";
import { pasture } from "../../art/scenery/stages";
import { backDecorations } from "../HiddenWeapons/backDecorations";
import { hiddenWeapons } from "../HiddenWeapons/hiddenWeapons";
import { mounts } from "../Mount/mounts";
import { modelRows } from "./Companion";

export const files: Record<string, Picture> = {
  "Bg/mount_bg.png": pasture(616, 400),
  "UI/Companion/risen.png": pasture(548, 264),
  // Large enough for the pop-up of a new level.
  ...Object.fromEntries(
    [mounts, hiddenWeapons, backDecorations]
      .flatMap(modelRows)
      .map(({ icon }) => [`Icon/appearance/${icon}.png`, { ...portraits[icon], scale: 4 }]),
  ),
};
