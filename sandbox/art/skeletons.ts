import { EFFECTS } from "./effects/catalogue";
import { BACK_KINDS, back, banner, HIDDEN_WEAPON_KINDS, hiddenWeapon } from "./figures/companions";
import type { Figure } from "./figures/figure";
import { furnace } from "./figures/furnace";
import { hero } from "./figures/humans";
import { MONSTER_KINDS, monster } from "./figures/monsters";
import { MOUNT_KINDS, mount } from "./figures/mounts";
import { PET_KINDS, pet } from "./figures/pets";
import { type SkeletonAssets, skeletonOf } from "./figures/skeletonOf";

export type { SkeletonAssets };

/** Bodies of players: careers first, then outfits. */
const HEROES: Record<string, () => Figure> = {
  jianke: () => hero(),
  daoke: () => hero({ style: "helmet", weapon: "sabre", robe: "#8A2E3A", sash: "#3A4668" }),
  qiangke: () => hero({ style: "braid", weapon: "spear", robe: "#C9862E", sash: "#2C5E7E", hair: "#3A2A22" }),
  gongshou: () =>
    hero({ style: "scholar", weapon: "bow", robe: "#C9CDC2", sash: "#2E7A8A", metal: "#5FC2A4" }),
  shanke: () => hero({ style: "buns", weapon: "fan", robe: "#7A52B0", sash: "#E0607A" }),
  quanshi: () => hero({ style: "shaven", weapon: "fists", robe: "#D8962E", sash: "#9A3A2E" }),
  gunseng: () => hero({ style: "strawhat", weapon: "staff", robe: "#56744A", sash: "#C9702E" }),
  nvxia: () => hero({ style: "flowing", weapon: "sword", robe: "#C04A62", sash: "#2E8F7C" }),
  xianweng: () => hero({ style: "elder", weapon: "sword", robe: "#3E7A92", sash: "#B9A88E", rarity: 10 }),
  jinyi: () => hero({ robe: "#8A2430", sash: "#E0B04A", metal: "#FFE19A", rarity: 7 }),
  xueyi: () => hero({ style: "flowing", robe: "#B9D3E0", sash: "#5A78B8", rarity: 9, hair: "#4A4460" }),
  yeyi: () => hero({ style: "scholar", weapon: "sabre", robe: "#343A5A", sash: "#8A3FC6", rarity: 8 }),
};

const FURNACES: Record<string, () => Figure> = {
  ronglu: () => furnace(),
  ronglu_kelianzhi: () => furnace({ metal: "#4F8F80" }),
  ronglu_xuantie: () => furnace({ metal: "#6A7486" }),
};

const under = <Kind extends string>(folder: string, kinds: readonly Kind[], make: (kind: Kind) => Figure) =>
  Object.fromEntries(kinds.map((kind) => [`${folder}/${kind}`, () => make(kind)]));

const FIGURES: Record<string, () => Figure> = {
  ...under("Spine/role", Object.keys(HEROES), (name) => HEROES[name]()),
  "Spine/role/zhanqi": banner,
  ...under("Spine/monster", MONSTER_KINDS, monster),
  ...under("Spine/elite", MONSTER_KINDS, (kind) => monster(kind, "elite")),
  ...under("Spine/chief", MONSTER_KINDS, (kind) => monster(kind, "chief")),
  ...under("Spine/pet", PET_KINDS, pet),
  ...under("Spine/mount", MOUNT_KINDS, mount),
  ...under("Spine/back", BACK_KINDS, back),
  ...under("Spine/weapon", HIDDEN_WEAPON_KINDS, hiddenWeapon),
  ...under("Spine/UI", Object.keys(FURNACES), (name) => FURNACES[name]()),
  ...EFFECTS,
};

/** Every skeleton by the path under which the client asks for it; its files lie there, each with its ending. */
export const skeletons: Record<string, () => SkeletonAssets> = Object.fromEntries(
  Object.entries(FIGURES).map(([path, make]) => [path, () => skeletonOf(path.split("/").at(-1)!, make())]),
);
