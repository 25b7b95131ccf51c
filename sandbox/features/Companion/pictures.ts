import type { SvgPicture } from "../../art/SvgPicture";
import { altar, kiteHill, pasture } from "../../art/scenery/companionBackgrounds";
import { gardenWall, gates } from "./gardenWall";
import { newLevelScenes } from "./newLevelScenes";

export const files: Record<string, SvgPicture> = {
  "Bg/mount_bg.png": pasture(616, 400),
  "Bg/hiddenWeapon_bg.png": altar(616, 400),
  "Bg/backDecoration_bg.png": kiteHill(616, 400),
  ...newLevelScenes,
  "UI/Companion/gardenWall.png": gardenWall,
};

export const pictures = gates;
