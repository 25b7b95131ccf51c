/*
 * Builds the whole tree of careers as one flat list, in which a career is tied to its predecessor
 * only by `before`. The first career leads to three types, and each of these splits into two
 * branches that run from stage 2 to stage 5. Ids are computed from type, stage and side, so the
 * links need no lookup while the list is built. `careerPath` follows them back to the start.
 */
import type { WeaponKind } from "../../art/figures/weapons";
import { careerLevels } from "../../balance";

export interface Career {
  /** The client reads the branch from the last digit. */
  id: number;
  /** Weapon type: 0 before the first choice, then 1 fists, 2 swords, 3 sabres. */
  type: number;
  stage: number;
  /** Id of the previous career; 0 for the first one. */
  before: number;
  name: string;
  weaponName: string;
  position: string;
  description: string;
  spine: string;
}

type CareerTexts = [name: string, weaponName: string, description: string];

export const FIRST_CAREER_ID = 1001;
export const BRANCHING_STAGE = 2;

/**
 * One decimal digit each for type, stage and branch: type 2, stage 3, branch 1 gives 1231. A stage
 * or branch above 9 would run into the digit before it. Careers that haven't branched end in 0.
 */
const idOf = (type: number, stage: number, branch = 0) => 1000 + 100 * type + 10 * stage + branch;
const textFields = ([name, weaponName, description]: CareerTexts) => ({ name, weaponName, description });

const career = (type: number, spine: string, position: string, texts: CareerTexts): Career => ({
  id: idOf(type, 1),
  type,
  stage: 1,
  before: FIRST_CAREER_ID,
  spine,
  position,
  ...textFields(texts),
});

/**
 * The order of `stages` sets the stage numbers, beginning at `BRANCHING_STAGE`. For type 1 and
 * side 2 the ids are 1122, 1132, 1142 and 1152, with spines such as "lingyuan2".
 */
const branch = (type: number, side: 1 | 2, figure: string, position: string, stages: CareerTexts[]) =>
  stages.map((texts, i): Career => {
    const stage = BRANCHING_STAGE + i;
    // The first career of a branch follows the unbranched one of its type, so both 1121 and 1122
    // have 1110 before them; later ones stay on their side.
    const before = i === 0 ? idOf(type, 1) : idOf(type, stage - 1, side);
    return {
      id: idOf(type, stage, side),
      type,
      stage,
      before,
      spine: figure + stage,
      position,
      ...textFields(texts),
    };
  });

export const careers: Career[] = [
  {
    id: FIRST_CAREER_ID,
    type: 0,
    stage: 0,
    before: 0,
    spine: "jianke",
    position: "初入江湖",
    ...textFields(["少侠", "铁剑", "怀揣一柄铁剑，踏上修行之路"]),
  },
  career(1, "quanshi", "近战·坚韧", ["拳师", "拳套", "拳脚生风，越战越勇"]),
  career(2, "jianshi", "近战·迅捷", ["剑客", "长剑", "剑走轻灵，出手如电"]),
  career(3, "daoke", "近战·强攻", ["刀客", "长刀", "刀势沉雄，一往无前"]),
  ...branch(1, 1, "jingang", "近战·守护", [
    ["金刚拳师", "金刚拳套", "筋骨如铁，挨一拳便还一拳"],
    ["磐石武师", "磐石拳套", "立地生根，风雨不能撼动"],
    ["铁壁宗师", "玄铁拳套", "一人当关，便是一道城墙"],
    ["不坏拳尊", "赤金拳套", "百炼之躯，万钧之力也难伤"],
  ]),
  ...branch(1, 2, "lingyuan", "近战·连击", [
    ["灵猿拳师", "灵猿拳套", "身如灵猿，拳影重重"],
    ["穿林快手", "青藤拳套", "穿林而过，片叶不沾身"],
    ["千影宗师", "流影拳套", "一拳未收，千拳已至"],
    ["万象拳尊", "碧玉拳套", "山川草木，皆可入拳"],
  ]),
  ...branch(2, 1, "yujian", "远程·群攻", [
    ["御剑仙", "飞剑", "御剑千里，剑气纵横"],
    ["凌云剑仙", "凌云剑", "踏云而行，法随剑走"],
    ["星河剑仙", "星河剑", "剑指长空，引得星落如雨"],
    ["九霄剑尊", "九霄剑", "一念既起，万剑相随"],
  ]),
  ...branch(2, 2, "yingjian", "近战·暴击", [
    ["影剑客", "影剑", "剑出无影，一击必杀"],
    ["追月剑客", "追月剑", "月光照到的地方，剑已先到"],
    ["夜阑剑主", "夜阑剑", "夜深人静，第一剑最是致命"],
    ["无痕剑尊", "无痕剑", "来时无声，去后无痕"],
  ]),
  ...branch(3, 1, "badao", "近战·重击", [
    ["霸刀", "厚背刀", "霸刀一出，群雄俯首"],
    ["破阵刀将", "破阵刀", "千军之中，只取主将"],
    ["镇关刀王", "镇关刀", "刀背一震，来敌胆寒"],
    ["开山刀尊", "开山刀", "山若挡路，便劈开这山"],
  ]),
  ...branch(3, 2, "kuangdao", "近战·吸血", [
    ["狂刀", "狂风刀", "刀如狂风，愈战愈狂"],
    ["烈风刀客", "烈风刀", "风越烈，刀越狠"],
    ["焚野刀王", "焚野刀", "刀过之处，野火不熄"],
    ["燎天刀尊", "燎天刀", "伤得越重，烧得越旺"],
  ]),
];

/**
 * From the first career to the given one, so that the index in the result equals the stage: 1221
 * gives 1001, 1210, 1221. The recursion ends at `before` 0, which no career has as its id; an
 * unknown id gives an empty list.
 */
export function careerPath(id: number): Career[] {
  const career = careers.find((each) => each.id === id);
  return career ? [...careerPath(career.before), career] : [];
}

/** By type. */
export const WEAPONS: WeaponKind[] = ["sword", "fists", "sword", "sabre"];

/** Player levels, by stage. */
export const STAGE_LEVELS = [0, ...careerLevels];
