import { ModuleOpenConditionType as Condition } from "../../../../src/GamePackage/Configs/GameDefType/ModuleOpenConditionType";
import {
  DIAMOND_PRICES,
  drawsOfLevel,
  firstDropChapter,
  levelAt,
  levelChapter,
  oneTo,
  SUMMON_BATCHES,
  SUMMON_LEVELS,
  type SummonTicket,
  summonChances,
} from "../../../balance";
import { amountOf, goods } from "../../../currenciesAndMaterials";
import { table } from "../../../table";
import items from "../../Bag/tables/t_item";
import colors from "../../Shared/tables/t_Color";
import { KINDS, type Kind } from "../kinds";

const qualityWord = (quality: number) => colors.rows[quality - 1].name;

const levels = oneTo(SUMMON_LEVELS);

const byKindAndLevel = <Row>(make: (kind: Kind, level: number) => Row) =>
  Object.fromEntries(
    KINDS.map((kind) => [kind.type, Object.fromEntries(levels.map((level) => [level, make(kind, level)]))]),
  );

/** Reached without conditions. */
const FREE_LEVELS = 3;
/**
 * Higher levels require a chapter. It lies at this share of the way from the first chapter with tickets to the chapter
 * in which a typical player reaches the level.
 */
const PROGRESS_DEMANDED = 0.6;

function conditionsToLeave(ticket: SummonTicket, level: number) {
  if (level < FREE_LEVELS || level === SUMMON_LEVELS) return [];
  const from = firstDropChapter(ticket);
  return [
    {
      type: Condition.Chapter,
      val: Math.round(from + PROGRESS_DEMANDED * (levelChapter(ticket, level + 1) - from)),
    },
  ];
}

/** For reaching the next level. */
export default byKindAndLevel(({ ticket }, level) => ({
  exp: drawsOfLevel(ticket, level),
  condition: conditionsToLeave(ticket, level),
  openType: 1,
}));

/** The chance of each quality in millionths, best first. The server's rules use the same table. */
export const t_SummonShow = byKindAndLevel(({ type, ticket }, level) => {
  const pool = items.rows.filter(({ summon }) => summon === type);
  const qualities = [...new Set(pool.map(({ color }) => color))].sort((a, b) => a - b);
  const chances = qualities.length > 0 ? summonChances(ticket, level, qualities.length) : [];
  return qualities.map((id, index) => ({ id, name: qualityWord(id), draw: chances[index] })).reverse();
});

/** What each level improves, for summons of skills and pets. */
export const t_SummonDesc = table({
  key: "level",
  rows: levels.map((level) => ({ level, desc: `${qualityWord(3 + Math.floor(level / 7))}及以上` })),
});

export const t_SummonConst = table({
  key: "id",
  rows: [
    {
      id: 0,
      // From this player level the buttons offer larger batches of skills and pets.
      level: levelAt(100),
      summonCost: SUMMON_BATCHES[1].tickets,
      summonConsume: SUMMON_BATCHES[2].tickets,
      summonConsumeMax: SUMMON_BATCHES[3].tickets,
      skillSummonCost: goods.skillTickets.code,
      petSummonCost: goods.petTickets.code,
      GodEquipSummonCost: goods.magicTickets.code,
      // Prices of a missing ticket. `dayReplaceCount` is for magic tickets only; the last purchase may exceed it.
      replaceCost: [amountOf("diamonds", DIAMOND_PRICES.ticket)],
      godReplaceCost: [amountOf("diamonds", DIAMOND_PRICES.magicTicket)],
      dayReplaceCount: 20,
      // Videos per day, and their cooldown in seconds. Each video gives one more summon than the last, from `original`
      // to `max`. For magic equipment every video gives `godEquipNum`.
      adSummon: 2,
      godEquipAdSummon: 2,
      adSummonCd: 300,
      original: 5,
      max: 15,
      godEquipNum: 1,
    },
  ],
});
