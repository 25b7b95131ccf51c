/** Eight schools of three. The player's slots can hold only one spirit of each school. */
import type { FightAttrType } from "../../../src/GamePackage/Configs/GameDefType/FightAttrType";
import type { LikenessName } from "./art";

/**
 * `Object.entries` turns these keys into strings, so the tag table converts them back to numbers.
 */
export const TAGS = { 1: "攻伐", 2: "守御", 3: "玄术" };

/** Pink spirits can't be wished for; they are made by merging others. */
export const RED = 7;
/**
 * The highest quality, so a filter up to it includes all spirits.
 */
export const PINK = 8;

type Design = [name: string, quality: number, likeness: LikenessName, story: string];

/**
 * A school's index also decides which slot ready-made players use for it, so the order of schools
 * matters. `critDamage` with 40 gives a red spirit 4000 at the highest level and 600 at level 1,
 * where the share is 0.15.
 */
interface School {
  tag: keyof typeof TAGS;
  /** The percentage is for a spirit of red quality at the highest level. */
  specialAttribute: [attribute: keyof typeof FightAttrType, maxPercent: number];
  flame: string;
  /** Lowest quality first. */
  members: Design[];
}

// biome-ignore format: a table
const schools: School[] = [
  { tag: 1, specialAttribute: ["critDamage", 40], flame: "#FF9A5A", members: [
    ["磨刀卒", 3, "whetter", "刀磨了一辈子，只等一声号角"],
    ["断岳校尉", 6, "cleaver", "一刀落下，山道从此分作两条"],
    ["焚城女帅", 8, "marshal", "她的旗烧了三日，没有一人后退"],
  ] },
  { tag: 1, specialAttribute: ["doubleAttack", 6], flame: "#8FE8FF", members: [
    ["追雨剑童", 4, "rainChaser", "练剑只在雨天，衣角从没湿过"],
    ["叠浪枪姬", 7, "tideLancer", "一枪未尽，一枪又到，如潮拍岸"],
    ["千霜剑主", 8, "frostMaster", "旁人只见一剑，地上却有千道霜痕"],
  ] },
  { tag: 1, specialAttribute: ["bossDamage", 20], flame: "#FFE07A", members: [
    ["守林猎户", 3, "hunter", "林子里的大家伙，都认得他的脚步"],
    ["伏蛟渔娘", 5, "fisher", "那年河水倒流，她提着鱼叉下了船"],
    ["穿云老将", 7, "oldArcher", "最后一支箭，至今没有落下来"],
  ] },
  { tag: 2, specialAttribute: ["hurtReduce", 6], flame: "#F8D8A0", members: [
    ["扛门力士", 4, "gateHolder", "城门闩断了，他便做了那根闩"],
    ["铁壁都头", 6, "shieldBearer", "他站过的桥头，青石陷下去三寸"],
    ["不动山翁", 8, "mountainElder", "坐得太久，山民把他当成了山"],
  ] },
  { tag: 2, specialAttribute: ["dodge", 5], flame: "#A8F4C0", members: [
    ["送信小驿", 3, "courier", "箭雨里走了十趟，信上没有一个洞"],
    ["踏苇客", 5, "reedWalker", "过江不用船，芦花也不曾低头"],
    ["无踪燕", 7, "swallow", "见过她的人都说，只是一阵风"],
  ] },
  { tag: 2, specialAttribute: ["beaBackProb", 6], flame: "#FFB0C0", members: [
    ["还礼书生", 5, "scholar", "受人一拳，必定恭恭敬敬还上一拳"],
    ["荆棘娘子", 6, "bramble", "她从不先动手，也从不吃亏"],
    ["回马骁骑", 7, "rider", "追他的人，都倒在他回头的那一刻"],
  ] },
  { tag: 3, specialAttribute: ["skillAddHurt", 20], flame: "#C79BFF", members: [
    ["抄经小道", 4, "copyist", "抄错了一个字，反倒招来了雷"],
    ["观星司辰", 7, "stargazer", "夜夜数星，少了一颗便亲手补上"],
    ["紫霄雷姑", 8, "thunderLady", "扇子一合，九天的雷都等她发话"],
  ] },
  { tag: 3, specialAttribute: ["petDamageAdd", 20], flame: "#C8F07A", members: [
    ["牧云童", 5, "cloudHerd", "羊放丢了，赶回来一群云"],
    ["唤鹰女", 6, "falconer", "一声呼哨，半边天都暗了下来"],
    ["百兽山君", 7, "beastLord", "他下山那天，满山的兽送了十里"],
  ] },
];

/**
 * The fourth school's third member has indexes 3 and 2 and gets 81001 + 30 + 2 = 81033. Codes come
 * from positions, so inserting or reordering schools or members changes the codes of existing
 * spirits. A school has room for ten members before codes collide with the next one's.
 */
const codeOf = (school: number, member: number) => 81_001 + 10 * school + member;

/**
 * Flattens the schools into one list, and each spirit gets its school's tag, special attribute and
 * flame. The order within a school stays lowest quality first, which the search for the best
 * spirit relies on. `rivals` includes the spirit itself, so two copies of it exclude each other
 * too.
 */
export const spirits = schools.flatMap(({ members, ...shared }, school) =>
  members.map(([name, quality, likeness, story], member) => ({
    ...shared,
    id: codeOf(school, member),
    school,
    name,
    quality,
    likeness,
    story,
    rivals: members.map((_, other) => codeOf(school, other)),
  })),
);

export type Spirit = (typeof spirits)[number];

/**
 * Keeps the list order: quality 8 gives 81003, 81013, 81033 and 81063. A quality that no spirit
 * has gives an empty array.
 */
export const spiritsOf = (quality: number) => spirits.filter((spirit) => spirit.quality === quality);

/** Item code of the choice box with all spirits of this quality. */
export const spiritBox = (quality: number) => 81_900 + quality;
