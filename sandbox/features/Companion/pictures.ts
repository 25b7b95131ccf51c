import type { Picture } from "../../art/Picture";
import { pasture } from "../../art/scenery/stages";

export const files: Record<string, Picture> = {
  "Bg/mount_bg.png": pasture(616, 400),
  "UI/Companion/risen.png": pasture(548, 264),
};
