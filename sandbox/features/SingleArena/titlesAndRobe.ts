/*
 * Declares the arena's titles and its robe as entries for the appearances.
 */
import { AppearanceType } from "../../../src/GamePackage/Configs/GameDefType/AppearanceType";
import type { AppearanceRow, TitleAward } from "../Appearance/appearanceCatalogue";

/**
 * Only the title with an `itemId` is exchanged for in the shop, as its text says. The other two
 * texts name ranks of the daily ranking.
 */
export const titles: TitleAward[] = [
  { id: 81, name: "擂台之主", picture: "victory", color: 11, obtainDesc: "本服擂台日榜第1名获得" },
  { id: 82, name: "擂台好手", picture: "honor", color: 7, obtainDesc: "本服擂台日榜前10名获得" },
  { id: 83, name: "擂台常客", picture: "arena", color: 5, obtainDesc: "在擂台铺换取", itemId: 45_183 },
];

export const robe = {
  type: AppearanceType.Fashion,
  id: 81,
  itemId: 45_004,
  name: "得胜袍",
  color: 10,
  spine: "desheng",
  icon: "head_desheng",
  obtainDesc: "在擂台铺换取，在时装页解锁",
} satisfies AppearanceRow;
