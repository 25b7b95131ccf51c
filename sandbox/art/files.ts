import { BATTLE_PICTURES } from "./effects/battle";
import { WEAPONS, type WeaponKind, weaponPicture } from "./figures/weapons";
import { scenes } from "./maps";
import type { Picture } from "./Picture";

const hands = Object.keys(WEAPONS) as WeaponKind[];

/** Weapons for the hands of bodies, and pictures whose paths are fixed in the client. */
export const files: Record<string, Picture> = {
  ...Object.fromEntries(hands.map((kind) => [`Spine/equip/${kind}.png`, weaponPicture(kind)])),
  ...BATTLE_PICTURES,
  "UI/Login/login_logo.png": scenes.emblem,
  "Bg/common_bg.jpg": scenes.wall,
};
