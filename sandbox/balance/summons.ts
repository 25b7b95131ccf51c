/** What summons cost, how their levels rise, what they are likely to bring, and what skills and pets make of it. */
import { oneTo, piecewiseLinear, roundToSignificant, splitByWeight } from "./curves";
import { firstDropChapter, incomeBetween } from "./income";
import { CHAPTERS } from "./pace";

export type SummonTicket = "skillTickets" | "petTickets" | "magicTickets";

/** Chances are millionths. */
export const CHANCE_SCALE = 1_000_000;
export const SUMMON_LEVELS = 20;

/** The batches by their `SummonTimesType`: the larger, the cheaper a draw. */
export const SUMMON_BATCHES = {
  1: { draws: 15, tickets: 15 },
  2: { draws: 35, tickets: 30 },
  3: { draws: 175, tickets: 150 },
  4: { draws: 1, tickets: 1 },
  5: { draws: 10, tickets: 10 },
};

/** Tickets that the main tasks pay for skills, and as many for pets, in a chapter on average. */
const TICKETS_PER_CHAPTER = 1.25;

/** How often a player on time has drawn by a chapter. The task that opens a summon pays for a first batch. */
export function drawsUntil(ticket: SummonTicket, chapter: number) {
  const from = firstDropChapter(ticket);
  if (chapter < from) return 0;
  const daily = incomeBetween(ticket, from, chapter);
  if (ticket === "magicTickets") return SUMMON_BATCHES[5].draws + daily;
  const tickets = daily + TICKETS_PER_CHAPTER * (chapter - from);
  return SUMMON_BATCHES[1].draws + (tickets * SUMMON_BATCHES[2].draws) / SUMMON_BATCHES[2].tickets;
}

/** The chapter at which a player on time reaches a level of a summon; the first levels come quickly. */
export const levelChapter = (ticket: SummonTicket, level: number) =>
  firstDropChapter(ticket) +
  (CHAPTERS - 10 - firstDropChapter(ticket)) * ((level - 1) / (SUMMON_LEVELS - 1)) ** 1.6;

const drawsByLevel = new Map<SummonTicket, number[]>();

/** Draws that lead from a level to the next; never fewer than for the one before. */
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

/** The level and the draws within it, after so many in all. */
export function summonLevelAfter(ticket: SummonTicket, draws: number) {
  let [level, exp] = [1, Math.floor(draws)];
  while (level < SUMMON_LEVELS && exp >= drawsOfLevel(ticket, level)) exp -= drawsOfLevel(ticket, level++);
  return { level, exp: level < SUMMON_LEVELS ? exp : 0 };
}

/**
 * By the summon's level: how likely each quality is beside the one below it. At the last, skills and pets of all qualities
 * come alike: by then the lower ones are complete, and the highest take as many doubles to their last level as those.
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
/** The part of a pool's qualities that can come at all. */
const reachAt = piecewiseLinear([
  [1, 0.5],
  [12, 1],
]);

/** The chances at a level for a pool of so many qualities, the lowest first. What can't come yet has 0. */
export function summonChances(ticket: SummonTicket, level: number, qualities: number) {
  const reach = Math.ceil(qualities * reachAt(level));
  const odds = (ticket === "magicTickets" ? magicOdds : rosterOdds)(level);
  const weights = oneTo(qualities).map((place) => (place <= reach ? odds ** place : 0));
  // Players read chances to a hundredth of a percent.
  return splitByWeight(weights, CHANCE_SCALE / 100).map((chance) => 100 * chance);
}

/** How many of each quality a player on time has drawn by a chapter, the lowest first. */
export function drawnByQuality(ticket: SummonTicket, qualities: number, chapter: number) {
  const drawn = oneTo(qualities).map(() => 0);
  let left = drawsUntil(ticket, chapter);
  for (let level = 1; left > 0; level++) {
    const draws = level < SUMMON_LEVELS ? Math.min(left, drawsOfLevel(ticket, level)) : left;
    for (const [place, chance] of summonChances(ticket, level, qualities).entries())
      drawn[place] += (draws * chance) / CHANCE_SCALE;
    left -= draws;
  }
  return drawn;
}

// Skills and pets rise by their doubles

export const ROSTER_LEVELS = { skills: 50, pets: 60 };

/** The doubles that lead from a level to the next. */
export const duplicatesToLevelUp = (level: number) => 2 + Math.floor((level - 1) / 12);

/** What owning one adds to attack and life, in ten-thousandths: at its first level, and for each further one. */
export const ownedBonus = {
  skills: (quality: number) => ({ first: 48 + 19 * quality, step: 1 + quality }),
  pets: (quality: number) => ({ first: 50 + 22 * quality, step: 2 + quality }),
};

/** The handbook's sets rise with their weakest member. They give attack or life, and its resonance the rest of its share. */
export const HANDBOOK = {
  setLevels: 45,
  setBonus: (quality: number, level: number) => 60 + 4 * quality + 4 * level,
  resonanceLevels: 20,
  resonanceShare: 0.3,
};
