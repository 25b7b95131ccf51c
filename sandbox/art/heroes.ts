import type { Figure } from "./figures/figure";
import { hero } from "./figures/humans";

/** Bodies of heroes, faces and outfits. The first is everyone's until they choose a career. */
export const HEROES: Record<string, () => Figure> = {
  jianke: () => hero(),
  qiangke: () => hero({ style: "braid", weapon: "spear", robe: "#C9862E", sash: "#2C5E7E", hair: "#3A2A22" }),
  gongshou: () =>
    hero({ style: "scholar", weapon: "bow", robe: "#C9CDC2", sash: "#2E7A8A", metal: "#5FC2A4" }),
  shanke: () => hero({ style: "buns", weapon: "fan", robe: "#7A52B0", sash: "#E0607A" }),
  gunseng: () => hero({ style: "strawhat", weapon: "staff", robe: "#56744A", sash: "#C9702E" }),
  nvxia: () => hero({ style: "flowing", weapon: "sword", robe: "#C04A62", sash: "#2E8F7C" }),
  xianweng: () => hero({ style: "elder", weapon: "sword", robe: "#3E7A92", sash: "#B9A88E", rarity: 10 }),
  chiyan: () =>
    hero({ style: "braid", weapon: "sabre", robe: "#C8502A", sash: "#33303E", hair: "#6A2A1E", rarity: 5 }),
  taxue: () => hero({ style: "flowing", weapon: "sword", robe: "#D8D2E6", sash: "#C9284C", rarity: 7 }),
  tinglei: () => hero({ style: "elder", weapon: "staff", robe: "#4A3C86", sash: "#5BC8C4", rarity: 9 }),
  jinyi: () => hero({ robe: "#8A2430", sash: "#E0B04A", metal: "#FFE19A", rarity: 7 }),
  xueyi: () => hero({ style: "flowing", robe: "#B9D3E0", sash: "#5A78B8", rarity: 9, hair: "#4A4460" }),
  yeyi: () => hero({ style: "scholar", weapon: "sabre", robe: "#343A5A", sash: "#8A3FC6", rarity: 8 }),
};
