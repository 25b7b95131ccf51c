import { firstDropChapter, incomeBetween } from "./income";
import { oneTo, piecewiseLinear, roundToSignificant, splitByWeight } from "./mathFunctions";
import { CHAPTERS } from "./progressSpeed";

export type SummonTicket = "skillTickets" | "petTickets" | "magicTickets";

/** A chance of 100 %. */
export const CHANCE_SCALE = 1_000_000;
export const SUMMON_LEVELS = 20;

/** By `SummonTimesType`. */
export const SUMMON_BATCHES = {
  1: { draws: 15, tickets: 15 },
  2: { draws: 35, tickets: 30 },
  3: { draws: 175, tickets: 150 },
  4: { draws: 1, tickets: 1 },
  5: { draws: 10, tickets: 10 },
};

/** Average from main tasks for skills, and the same for pets. */
const TICKETS_PER_CHAPTER = 1.25;

/** Includes the first batch, which a main task pays for. */
export function drawsUntil(ticket: SummonTicket, chapter: number) {
  const from = firstDropChapter(ticket);
  if (chapter < from) return 0;
  const daily = incomeBetween(ticket, from, chapter);
  if (ticket === "magicTickets") return SUMMON_BATCHES[5].draws + daily;
  const tickets = daily + TICKETS_PER_CHAPTER * (chapter - from);
  return SUMMON_BATCHES[1].draws + (tickets * SUMMON_BATCHES[2].draws) / SUMMON_BATCHES[2].tickets;
}

/** In which a typical player reaches a level of the summon. The first levels come quickly. */
export const levelChapter = (ticket: SummonTicket, level: number) =>
  firstDropChapter(ticket) +
  (CHAPTERS - 10 - firstDropChapter(ticket)) * ((level - 1) / (SUMMON_LEVELS - 1)) ** 1.6;

const drawsByLevel = new Map<SummonTicket, number[]>();

/** To the next level; never fewer than for the level before. */
export function drawsOfLevel(ticket: SummonTicket, level: number) {
  const until = (reached: number) => (reached > 1 ? drawsUntil(ticket, levelChapter(ticket, reached)) : 0);
  let last = 0;
  const all =
    drawsByLevel.get(ticket) ??
    oneTo(SUMMON_LEVELS).map(
      (from) =>
        (last = Math.max(last, 5 * Math.round(roundToSignificant(until(from + 1) - until(from)) / 5))),
    );
  drawsByLevel.set(ticket, all);
  return all[level - 1];
}

/** `exp`: the draws that already count towards the next level. */
export function summonLevelAfter(ticket: SummonTicket, draws: number) {
  let [level, exp] = [1, Math.floor(draws)];
  while (level < SUMMON_LEVELS && exp >= drawsOfLevel(ticket, level)) exp -= drawsOfLevel(ticket, level++);
  return { level, exp: level < SUMMON_LEVELS ? exp : 0 };
}

/**
 * For skills and pets: the chance of each quality relative to the one below, by summon level. At the last level all are
 * equally likely: by then, players have completed those of the lowest qualities.
 */
const rosterOdds = piecewiseLinear([
  [1, 0.25],
  [6, 0.4],
  [12, 0.65],
  [16, 0.92],
  [SUMMON_LEVELS, 1],
]);
const magicOdds = piecewiseLinear([
  [1, 0.25],
  [SUMMON_LEVELS, 0.45],
]);
/** Share of the qualities, from the lowest, that can be drawn at a summon level. */
const reachAt = piecewiseLinear([
  [1, 0.5],
  [12, 1],
]);

/** Lowest quality first. Qualities that can't be drawn yet have 0. */
export function summonChances(ticket: SummonTicket, level: number, qualities: number) {
  const reach = Math.ceil(qualities * reachAt(level));
  const odds = (ticket === "magicTickets" ? magicOdds : rosterOdds)(level);
  const weights = oneTo(qualities).map((place) => (place <= reach ? odds ** place : 0));
  // Rounded to a hundredth of a percent, as shown to players.
  return splitByWeight(weights, CHANCE_SCALE / 100).map((chance) => 100 * chance);
}

/** Lowest quality first. */
export function drawnByQuality(ticket: SummonTicket, qualities: number, chapter: number) {
  const drawn = oneTo(qualities).map(() => 0);
  let left = drawsUntil(ticket, chapter);
  for (let level = 1; left > 0; level++) {
    const draws = level < SUMMON_LEVELS ? Math.min(left, drawsOfLevel(ticket, level)) : left;
    for (const [index, chance] of summonChances(ticket, level, qualities).entries())
      drawn[index] += (draws * chance) / CHANCE_SCALE;
    left -= draws;
  }
  return drawn;
}
