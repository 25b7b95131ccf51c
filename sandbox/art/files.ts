import { WEAPONS, type WeaponKind, weaponPicture } from "./figures/weapons";
import { battleMaps, scenes } from "./maps";
import type { Picture } from "./Picture";
import { pictures } from "./pictures";

const hands = Object.keys(WEAPONS) as WeaponKind[];

/** Pictures that the client loads by path and that belong to no single feature. */
export const files: Record<string, Picture> = {
  ...battleMaps,
  ...Object.fromEntries(hands.map((kind) => [`Spine/equip/${kind}.png`, weaponPicture(kind)])),
  "loading/loading_bg.jpg": scenes.loading,
  "UI/Login/login_logo.png": scenes.emblem,
  "UI/AwardShow/gongxihuode.png": pictures.popupTitle,
  "UI/MainUI/attrBg.jpg": scenes.wall,
  "Bg/common_bg.jpg": scenes.wall,
  "Bg/duty_bg.jpg": scenes.wall,
  "Bg/GradeView_bg.png": scenes.wall,
  "Bg/PlayerRoleBg.png": scenes.loading,
};
