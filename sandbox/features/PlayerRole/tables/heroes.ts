import { FightAttrType } from "../../../../src/GamePackage/Configs/GameDefType/FightAttrType";
import { GameResType } from "../../../../src/GamePackage/Configs/GameDefType/GameResType";
import { chapterAtLevel, experiencePerPiece, LEVELS, piecesUntil, rounded, upTo } from "../../../balance";
import { table } from "../../../table";
import { GENERAL, SOURCE } from "../../Bag/items";
import { heroes, LEVELS_PER_STAGE, STAGES } from "../heroes";

const { attackPercent, hpPercent, crit, critDamage, hurtAdd } = FightAttrType;
const percent = (share: number) => share * 100;
const stages = Array.from({ length: STAGES }, (_, i) => i + 1);

export const t_Hero = table({
  key: "id",
  refers: { itemId: "t_item", heroPieceId: "t_item", selfSkill: "t_skill", getPath: "t_itemSource" },
  rows: heroes.map(({ id, name, model, quality, card, pieces, skill }) => ({
    id,
    itemId: card,
    name,
    model,
    quality,
    sort: id,
    selfSkill: skill,
    selfSkillUnlockLevel: 10,
    // What the hero gains at certain levels.
    ownSkill: [
      { level: 5, type: attackPercent, value: percent(quality) },
      { level: 15, type: hpPercent, value: percent(quality) },
      { level: 30, type: crit, value: percent(quality) },
      { level: 50, type: critDamage, value: percent(2 * quality) },
      { level: 80, type: hurtAdd, value: percent(quality) },
    ],
    heroPieceId: pieces,
    maxStage: STAGES,
    getPath: id === 1 ? 0 : SOURCE.summon,
    ...Object.fromEntries(
      stages.map((stage) => [
        `attStage${stage}`,
        [{ id: stage % 2 ? attackPercent : hpPercent, value: percent(quality * stage) }],
      ]),
    ),
    // Every third stage strengthens the hero's own skill.
    ...Object.fromEntries(
      stages.slice(2).map((stage) => [`skillStage${stage}`, stage % 3 ? [] : [skill + stage / 3]]),
    ),
  })),
});

const piecesAt = (level: number) => piecesUntil(chapterAtLevel(level));

/** What fills a level, for heroes and players alike: the pieces that are sold on the way to the next. */
export const t_HeroLevel = table({
  key: "level",
  rows: upTo(LEVELS).map((level) => ({
    level,
    process: rounded(experiencePerPiece * (piecesAt(level + 1) - piecesAt(level))),
  })),
});

export const t_HeroStage = table({
  key: "stage",
  rows: stages.map((stage) => ({
    stage,
    needLevel: LEVELS_PER_STAGE * stage,
    maxLevel: LEVELS_PER_STAGE * (stage + 1),
    costItem: [{ type: GameResType.Item, code: GENERAL.heroPill, amount: 20 * stage }],
    costHero: stage < 3 ? 0 : 10 * (stage - 2),
    tag: `${"一二三四五六七八九十"[stage - 1]}阶`,
  })),
});

export const t_HeroConst = table({
  key: "id",
  rows: [
    {
      id: 0,
      item: GENERAL.heroPill,
      adReward: [{ type: GameResType.Item, code: GENERAL.heroPill, amount: 20 }],
    },
  ],
});
