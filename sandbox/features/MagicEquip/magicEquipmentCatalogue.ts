/*
 * Derives the magic equipment pieces from the slot designs: one piece for each slot and rank. The
 * rank is the central number, because stage, stars, quality and skill strength follow from it, and
 * slot and rank together give the item code. `rankAt` links ranks to chapters, for code that plans
 * a player's progress.
 */
import { MagicEquipType as Slot } from "../../../src/GamePackage/Configs/GameDefType/MagicEquipType";
import { MAGIC, magicRankChapter, oneTo, stepAt } from "../../balance";
import { MAGIC_SKILLS } from "../Battle/skills/catalogue";
import { MAX_STARS } from "../Battle/skills/catalogue/numbering";

type SkillName = keyof typeof MAGIC_SKILLS;

/** Names and skills by stage. */
const slotDesigns: [Slot, names: string, skills: (SkillName | undefined)[]][] = [
  [Slot.Attack, "裁雾剑 断虹剑 衔月剑 含霆剑", ["soulSword", "soulSword", "moonWheel", "thunderPearl"]],
  [Slot.Cap, "栖霞冠 簪星冠 承露冠 朝晖冠", fromSecondStage("fortune")],
  [Slot.Face, "映溪坠 凝霜坠 藏萤坠 悬曦坠", fromSecondStage("echo")],
  [Slot.Scapula, "绕藤戒 锁烟戒 噙焰戒 环宿戒", fromSecondStage("torment")],
  [Slot.Clothing, "叠浪镯 缠云镯 鸣泉镯 抱虹镯", fromSecondStage("shatter")],
  [Slot.Bracelet, "守夜灯 安岚铃 护元珠 长宁仪", fromSecondStage("pure")],
  [Slot.Glove, "破晓枪 分涛戟 扫霭刀 逐曜矛", fromSecondStage("slayer")],
  [Slot.Belt, "叠嶂甲 沉鳞甲 披霞甲 镇岳甲", fromSecondStage("ward")],
  [Slot.Kneelet, "束云带 系风带 流岚带 挽河带", fromSecondStage("ambush")],
  [Slot.Shoe, "涉溪履 逐岚履 蹑霜履 登霄履", fromSecondStage("vanguard")],
];

/**
 * Has to be a function declaration: `slotDesigns` above calls it while the module loads, when a
 * `const` would not be initialized yet.
 */
function fromSecondStage(skill: SkillName) {
  return [undefined, skill, skill, skill];
}

/** By stage. Each stage has pieces with one to `STARS` stars. */
export const QUALITIES = [5, 6, 7, 8];
/** Minimum quality of the pieces that can advance to the next rank. */
const RED = 7;
export const STARS = 3;
/** A piece's rank: its stars, plus all stars of the stages below. */
export const RANKS = QUALITIES.length * STARS;
export const SLOTS = slotDesigns.map(([slot]) => slot);
export const LEVELS = MAGIC.levels;

/** Worn by a player with normal progress. */
export const rankAt = (chapter: number) => stepAt(magicRankChapter, RANKS, chapter);

const stageOf = (rank: number) => Math.ceil(rank / STARS);
/**
 * Rank 7 is stage 3 with one star; rank 9 is stage 3 with three.
 */
const starsOf = (rank: number) => ((rank - 1) % STARS) + 1;

/**
 * Slot 1 at rank 7 gives 600000 + 1000 + 20 + 1 = 601021.
 */
export const codeOf = (slot: Slot, rank: number) =>
  600_000 + 1000 * slot + 10 * (stageOf(rank) - 1) + starsOf(rank);

export const magicPieces = slotDesigns.flatMap(([slot, names, skills]) => {
  // The rank at which the skill starts: 1 if the first stage has one, otherwise 4. From there
  // `growth` runs from 0 up to `MAX_STARS` at the last rank.
  const firstWithSkill = STARS * skills.findIndex(Boolean) + 1;
  return oneTo(RANKS).map((rank) => {
    const stage = stageOf(rank);
    const quality = QUALITIES[stage - 1];
    const skill = skills[stage - 1];
    const growth = Math.round((MAX_STARS * (rank - firstWithSkill)) / (RANKS - firstWithSkill));
    return {
      code: codeOf(slot, rank),
      slot,
      rank,
      stage,
      stars: starsOf(rank),
      quality,
      name: names.split(" ")[stage - 1],
      icon: `magic${slot}_${stage}`,
      skillIds: skill ? [MAGIC_SKILLS[skill][growth].id] : [],
      next: quality >= RED && rank < RANKS ? codeOf(slot, rank + 1) : 0,
    };
  });
});
