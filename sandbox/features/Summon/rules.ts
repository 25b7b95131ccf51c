/*
 * Runs summoning, paid for or by watching a video. A request is first checked for its kind and
 * then for its batch or video limits; only then is anything paid or counted, and `summon` draws,
 * grants, adds experience and raises the counters. Everything works on one stored progress record
 * per summon type, so the reply and the pushed refresh show whatever the earlier steps wrote
 * there. Chapter wins, new days, fast-forwarding and the test commands change the same records.
 */
import {
  clamp,
  dice,
  grant,
  increaseCounter,
  itemAmount,
  levelOf,
  meetsConditions,
  mergeAmounts,
  multiplyAmounts,
  ownedAmount,
  type Player,
  pay,
  type Reason,
  raiseCounterTo,
  refuse,
  requireOpen,
  resEntries,
  rules,
  SummonTimesType,
  SummonType,
  storedState,
} from "#rules";
import { drawsUntil, SUMMON_BATCHES, SUMMON_LEVELS, summonLevelAfter } from "../../balance";
import { goods } from "../../currenciesAndMaterials";
import { KINDS, type Kind } from "./kinds";

type SummonProgress = Required<Records["SummonRecord"]>;

/** If there are more draws or rare rewards, equal rewards are sent together. The client merges them in any case. */
const MAX_SENT_SINGLY = { draws: SUMMON_BATCHES[SummonTimesType.Two].draws, rare: 10 };
/**
 * Compared with an item's `color`, so colours 5 and up count as rare when deciding how to send
 * rewards.
 */
const RARE_FROM = 5;
/** All count the same; a task or event may use any of them. */
const SUMMON_COUNTERS = ["SummonCount", "SummonCountEx", "SummonCountAcc"] as const;

const progressByType = storedState("Summon", (): Partial<Record<number, SummonProgress>> => ({}));

/**
 * Creates the record on first use and hands out the record itself, not a copy. Callers therefore
 * change a player's progress simply by writing to the result.
 */
const progressOf = (player: Player, type: SummonType) =>
  (progressByType(player)[type] ??= {
    type,
    level: 1,
    exp: 0,
    adTimes: 0,
    adSec: 0,
    adNum: 0,
    replaceCount: 0,
  });

const summonData = (player: Player) =>
  Object.fromEntries(KINDS.map(({ type }) => [type, progressOf(player, type)]));
/**
 * Refusing unknown types here keeps `progressOf` from creating records for types that don't exist.
 */
const kindOf = (type: number) => KINDS.find((kind) => kind.type === type) ?? refuse("Summon_ErrorData");
const constants = (player: Player) => player.row("t_SummonConst", 0);

function requireKind(player: Player, type: number) {
  const kind = kindOf(type);
  requireOpen(player, kind.module, "Summon_SummonNotOpen");
  return kind;
}

/**
 * Magic equipment has batches of its own, so an id of the other group is refused even though
 * `SUMMON_BATCHES` knows it.
 */
function batchOf(player: Player, { type }: Kind, id: SummonTimesType) {
  const { One, Two, Three, Four, Five } = SummonTimesType;
  if (!(type === SummonType.GodEquip ? [Four, Five] : [One, Two, Three]).includes(id))
    refuse("Summon_ErrorData");
  if (id === Three && levelOf(player) < constants(player).level) refuse("Summon_SummonLevelError");
  return SUMMON_BATCHES[id];
}

/**
 * Uses up the held tickets first and charges the replacement price for the rest: with 10 needed
 * and 7 held, it takes 7 tickets and 3 times the price. Only magic equipment has a daily limit.
 */
function payTickets(player: Player, { type, ticket }: Kind, tickets: number) {
  const { replaceCost, godReplaceCost, dayReplaceCount } = constants(player);
  const { code } = goods[ticket];
  const held = Math.min(tickets, Number(ownedAmount(player, itemAmount(code))));
  const isRationed = type === SummonType.GodEquip;
  if (isRationed && held < tickets) {
    const progress = progressOf(player, type);
    // The limit is compared before the new purchases are added. With a limit of 20 and 19 used, 3
    // more are allowed and make 22; the next purchase that day is refused.
    if (progress.replaceCount >= dayReplaceCount) refuse("Summon_SummonReplaceLimitError");
    progress.replaceCount += tickets - held;
  }
  pay(
    player,
    [itemAmount(code, held), ...multiplyAmounts(isRationed ? godReplaceCost : replaceCost, tickets - held)],
    "Summon_Summon",
  );
}

/**
 * Each draw has two stages: the quality by the rates of this level, then an item of that quality
 * by its weight. Items of other colours get weight 0, and an item without `summonWeight` counts as
 * 1.
 */
function roll(player: Player, type: SummonType, level: number, draws: number) {
  const rates = player.row("t_SummonShow", type)[level];
  const pool = player.rows("t_item").filter(({ summon }) => summon === type);
  if (pool.length === 0) refuse("Summon_ErrorConfig");
  const random = dice(player, "Summon");
  return Array.from({ length: draws }, () => {
    const quality = random.pick(rates, ({ draw }) => draw).id;
    return random.pick(pool, ({ color, summonWeight = 1 }) => (color === quality ? summonWeight : 0));
  });
}

/** If the next level's conditions aren't met yet, the progress is kept until they are. */
function gainExp(player: Player, progress: SummonProgress, draws: number) {
  // `levels[n].exp` is the price of leaving level n. With prices of 10 and 20, 35 points at level
  // 1 lead to level 3 with 5 left. Passing 0 draws only checks the conditions again.
  const levels = player.row("t_Summon", progress.type);
  progress.exp += draws;
  while (
    levels[progress.level + 1] &&
    progress.exp >= levels[progress.level].exp &&
    meetsConditions(player, levels[progress.level])
  )
    progress.exp -= levels[progress.level++].exp;
  // Without a next level there is nothing to save for, so the surplus is dropped.
  if (!levels[progress.level + 1]) progress.exp = 0;
}

/** Winning a chapter may meet the conditions of a new level. */
function updateSummonLevels(player: Player) {
  // Plain numbers are kept, because `gainExp` changes the records themselves and the old levels
  // couldn't be read afterwards.
  const before = KINDS.map(({ type }) => progressOf(player, type).level);
  for (const { type } of KINDS) gainExp(player, progressOf(player, type), 0);
  if (KINDS.some(({ type }, index) => progressOf(player, type).level > before[index])) refresh(player);
}

function summon(player: Player, type: SummonType, draws: number, reason: Reason) {
  const data = progressOf(player, type);
  // Drawn before `gainExp`, so a batch that reaches a new level is still rolled entirely at the
  // old one.
  const drawn = roll(player, type, data.level, draws);
  const won = drawn.map(({ code }) => itemAmount(code));
  grant(player, won, reason);
  gainExp(player, data, draws);
  for (const counter of SUMMON_COUNTERS) increaseCounter(player, counter, draws, type);
  const rare = drawn.filter(({ color }) => color >= RARE_FROM).length;
  const isLong = draws > MAX_SENT_SINGLY.draws || rare > MAX_SENT_SINGLY.rare;
  return { data, rewards: resEntries(isLong ? mergeAmounts(won) : won) };
}

const refresh = (player: Player) => player.push("Summon_RefreshAdTimes", { summonData: summonData(player) });

export default rules({
  Login_PlayerDataEx: (player) => ({ summon: { summonData: summonData(player) } }),

  Summon_Summon(player, { type, id }) {
    const kind = requireKind(player, type);
    const { draws, tickets } = batchOf(player, kind, id);
    // Comes after both checks, so that a wrong type or batch costs nothing.
    payTickets(player, kind, tickets);
    return summon(player, type, draws, "Summon_Summon");
  },

  Summon_AdvertSummon(player, { type }) {
    requireKind(player, type);
    const { adSummon, godEquipAdSummon, adSummonCd, original, max, godEquipNum } = constants(player);
    const progress = progressOf(player, type);
    const isMagic = type === SummonType.GodEquip;
    const now = player.nowInSeconds();
    if (progress.adTimes >= (isMagic ? godEquipAdSummon : adSummon)) refuse("Summon_AdvertTimesDone");
    if (player.secondsOnClient() < progress.adSec + adSummonCd) refuse("Summon_AdvertSummonInCd");
    // With `original` 5 and `max` 15, the first video gives 5 draws, the second 6, and from the
    // eleventh on it stays at 15.
    const draws = isMagic ? godEquipNum : Math.min(max, original + progress.adNum);
    progress.adTimes++;
    progress.adSec = now;
    // Stops counting once `max` is reached, so `adNum` never grows past what is needed.
    if (!isMagic && draws < max) progress.adNum++;
    return summon(player, type, draws, "Summon_AdvertSummon");
  },

  counterIncreased: { ChapterPassTimes: updateSummonLevels },

  newDay(player) {
    // `adNum` is left alone: the growing number of draws per video carries over to the next day.
    for (const { type } of KINDS) Object.assign(progressOf(player, type), { adTimes: 0, replaceCount: 0 });
    refresh(player);
  },

  fastForward(player, { chapter }) {
    for (const { type, ticket } of KINDS) {
      const draws = Math.floor(drawsUntil(ticket, chapter));
      Object.assign(progressOf(player, type), summonLevelAfter(ticket, draws));
      for (const counter of SUMMON_COUNTERS) raiseCounterTo(player, counter, draws, type);
    }
  },

  commands: {
    Summon(player, { value1: type, value2: level }) {
      Object.assign(progressOf(player, kindOf(type).type), { level: clamp(level, 1, SUMMON_LEVELS), exp: 0 });
      refresh(player);
    },

    /**
     * Simulates summons without granting anything, and reports how often each quality came. Level 0 stands for the
     * player's own.
     */
    PrintSummon(player, { value1: type, value2, value3: draws }) {
      // The clamp comes after the fallback; clamping first would turn 0 into level 1 instead of
      // the player's own.
      const level = clamp(value2 || progressOf(player, kindOf(type).type).level, 1, SUMMON_LEVELS);
      const won = roll(player, kindOf(type).type, level, clamp(draws, 1, 10_000));
      const rates = player.row("t_SummonShow", type)[level];
      return rates
        .map(({ id, name }) => `${name}${won.filter(({ color }) => color === id).length}`)
        .join(" ");
    },
  },
});
