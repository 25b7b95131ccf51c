import type { WeaponKind } from "../../art/figures/weapons";
import { careerLevels } from "../../balance";

interface Career {
  id: number;
  /** 0 before the choice, then 1 fists, 2 swords, 3 sabres. */
  type: number;
  stage: number;
  name: string;
  weaponName: string;
  position: string;
  description: string;
  spine: string;
}

/** From the second stage on, the last digit of the id is the branch. */
export const careers: Career[] = [
  career(1001, 0, 0, "少侠", "木剑", "初入江湖", "怀揣一柄木剑，踏上修行之路", "jianke"),
  career(1110, 1, 1, "拳师", "拳套", "近战·坚韧", "拳脚生风，越战越勇", "quanshi"),
  career(1210, 2, 1, "剑客", "长剑", "近战·迅捷", "剑走轻灵，出手如电", "jianke"),
  career(1310, 3, 1, "刀客", "长刀", "近战·强攻", "刀势沉雄，一往无前", "daoke"),
  career(1121, 1, 2, "金刚拳师", "金刚拳套", "近战·守护", "金刚之躯，万法不侵", "gunseng"),
  career(1122, 1, 2, "灵猿拳师", "灵猿拳套", "近战·连击", "身如灵猿，拳影重重", "quanshi"),
  career(1221, 2, 2, "御剑仙", "飞剑", "远程·群攻", "御剑千里，剑气纵横", "xianweng"),
  career(1222, 2, 2, "影剑客", "影剑", "近战·暴击", "剑出无影，一击必杀", "yeyi"),
  career(1321, 3, 2, "霸刀", "霸王刀", "近战·重击", "霸刀一出，群雄俯首", "daoke"),
  career(1322, 3, 2, "狂刀", "狂风刀", "近战·吸血", "刀如狂风，愈战愈狂", "jinyi"),
];

/** What each line holds in its hand. */
export const WEAPONS: WeaponKind[] = ["sword", "fists", "sword", "sabre"];

/** Player levels at which the stages open. */
export const STAGE_LEVELS = [0, ...careerLevels];

function career(
  id: number,
  type: number,
  stage: number,
  name: string,
  weaponName: string,
  position: string,
  description: string,
  spine: string,
): Career {
  return { id, type, stage, name, weaponName, position, description, spine };
}
