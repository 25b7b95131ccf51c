/*
 * Derives the hero tables from the same list and formulas in `../heroes` that the server rules
 * use, so that displayed costs and bonuses match those applied. `t_HeroStage` and `t_Hero` also
 * feed back into the rules, which read level limits, prices and level bonuses from them.
 */
import { FightAttrType } from "../../../../src/GamePackage/Configs/GameDefType/FightAttrType";
import { chapterAtLevel, experienceUntil, oneTo, PLAYER_LEVELS, roundToSignificant } from "../../../balance";
import { itemAmount } from "../../../currenciesAndMaterials";
import { table } from "../../../table";
import { ITEM_CODE, SOURCE } from "../../Bag/itemRows";
import {
  helperSkillId,
  heroes,
  levelForStage,
  piecesForStage,
  pillsForStage,
  SKILL_STAGES,
  STAGES,
  stageBonus,
} from "../heroes";

const { attackPercent, hpPercent, crit, critDamage, hurtAdd } = FightAttrType;
/**
 * Player level, attribute and the first hero's value. Later heroes get half as much again per
 * place: 100 becomes 150, 200 and 250. Even values keep the results whole.
 */
const LEVEL_BONUSES = [
  [30, attackPercent, 100],
  [35, hpPercent, 100],
  [70, crit, 50],
  [110, critDamage, 500],
  [150, hurtAdd, 100],
];
const stages = oneTo(STAGES);

/**
 * `skillStage3`, `skillStage6` and `skillStage9` point to the stronger versions of the skill: 102,
 * 103 and 104 for the first hero. These ids must exist in `t_skill`.
 */
export const t_Hero = table({
  key: "id",
  refers: {
    itemId: "t_item",
    heroPieceId: "t_item",
    selfSkill: "t_skill",
    assistSkill: "t_skill",
    getPath: "t_itemSource",
  },
  rows: heroes.map((hero, index) => ({
    id: hero.id,
    itemId: hero.card,
    name: hero.name,
    model: hero.model,
    quality: hero.quality,
    sort: hero.id,
    selfSkill: hero.skill,
    assistSkill: helperSkillId(hero),
    selfSkillUnlockLevel: 25,
    ownSkill: LEVEL_BONUSES.map(([level, type, value]) => ({ level, type, value: value * (1 + index / 2) })),
    heroPieceId: hero.pieces,
    maxStage: STAGES,
    getPath: index === 0 ? 0 : SOURCE.tower,
    ...Object.fromEntries(stages.map((stage) => [`attStage${stage}`, [stageBonus(hero, stage)]])),
    ...Object.fromEntries(SKILL_STAGES.map((stage, i) => [`skillStage${stage}`, [hero.skill + i + 1]])),
  })),
});

const experienceAt = (level: number) => experienceUntil(chapterAtLevel(level));

/** `process`: experience needed for the next level, the same for heroes and players. */
export const t_HeroLevel = table({
  key: "level",
  rows: oneTo(PLAYER_LEVELS).map((level) => ({
    level,
    process: roundToSignificant(experienceAt(level + 1) - experienceAt(level)),
  })),
});

/**
 * The last stage has no successor, so its `maxLevel` is the player's maximum level. The tag has
 * numerals for ten stages at most.
 */
export const t_HeroStage = table({
  key: "stage",
  rows: stages.map((stage) => ({
    stage,
    needLevel: levelForStage(stage),
    maxLevel: levelForStage(stage + 1),
    costItem: [itemAmount(ITEM_CODE.heroPill, pillsForStage(stage))],
    costHero: piecesForStage(stage),
    tag: `${"一二三四五六七八九十"[stage - 1]}阶`,
  })),
});

export const t_HeroConst = table({
  key: "id",
  rows: [
    {
      id: 0,
      item: ITEM_CODE.heroPill,
      adReward: [itemAmount(ITEM_CODE.heroPill, 20)],
    },
  ],
});
