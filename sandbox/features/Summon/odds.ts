/** What summons cost, how their levels rise and what they are likely to bring. */
import { CHAPTERS, chances, dropsFrom, earned, line, rounded, TASKS_PER_CHAPTER, upTo } from "../../balance";

export type Ticket = "skillTickets" | "petTickets" | "magicTickets";

/** Chances are millionths. */
export const CERTAIN = 1_000_000;
export const SUMMON_LEVELS = 20;

/** The batches by their `SummonTimesType`: the larger, the cheaper a draw. */
export const BATCHES = {
  1: { draws: 15, tickets: 15 },
  2: { draws: 35, tickets: 30 },
  3: { draws: 175, tickets: 150 },
  4: { draws: 1, tickets: 1 },
  5: { draws: 10, tickets: 10 },
};

/** Tickets that the main tasks pay for skills and for pets, for each task on average. */
const TICKETS_PER_TASK = 1;

/** How often a player on time has drawn by a chapter. The task that opens a summon pays for a first batch. */
export function drawsUntil(ticket: Ticket, chapter: number) {
  const from = dropsFrom(ticket);
  if (chapter < from) return 0;
  const daily = earned(ticket, from, chapter);
  if (ticket === "magicTickets") return BATCHES[5].draws + daily;
  const tickets = daily + TICKETS_PER_TASK * TASKS_PER_CHAPTER * (chapter - from);
  return BATCHES[1].draws + (tickets * BATCHES[2].draws) / BATCHES[2].tickets;
}

/** The chapter at which a player on time reaches a level of a summon; the first levels come quickly. */
export const levelChapter = (ticket: Ticket, level: number) =>
  dropsFrom(ticket) + (CHAPTERS - 10 - dropsFrom(ticket)) * ((level - 1) / (SUMMON_LEVELS - 1)) ** 1.6;

const drawsByLevel = new Map<Ticket, number[]>();

/** Draws that lead from a level to the next; never fewer than for the one before. */
export function drawsOfLevel(ticket: Ticket, level: number) {
  const until = (reached: number) => (reached > 1 ? drawsUntil(ticket, levelChapter(ticket, reached)) : 0);
  let last = 0;
  const all =
    drawsByLevel.get(ticket) ??
    upTo(SUMMON_LEVELS).map(
      (from) => (last = Math.max(last, 5 * Math.round(rounded(until(from + 1) - until(from)) / 5))),
    );
  drawsByLevel.set(ticket, all);
  return all[level - 1];
}

/** The level and the draws within it, after so many in all. */
export function standingAfter(ticket: Ticket, draws: number) {
  let [level, exp] = [1, Math.floor(draws)];
  while (level < SUMMON_LEVELS && exp >= drawsOfLevel(ticket, level)) exp -= drawsOfLevel(ticket, level++);
  return { level, exp: level < SUMMON_LEVELS ? exp : 0 };
}

/** How far up a pool's qualities the commonest one lies, and the best that can come: shares of their number. */
const luckAt = line([
  [1, 0],
  [5, 0.15],
  [SUMMON_LEVELS, 0.44],
]);
const reachAt = line([
  [1, 0.5],
  [12, 1],
]);

/** The chances at a level for a pool of so many qualities, the lowest first. What can't come yet has 0. */
export function chancesAt(level: number, qualities: number) {
  const reach = Math.min(qualities, Math.ceil(qualities * reachAt(level)));
  // Players read chances to a hundredth of a percent.
  const open = chances(0.5 + luckAt(level) * (qualities - 1), reach, CERTAIN / 100);
  return upTo(qualities).map((place) => 100 * (open[place - 1] ?? 0));
}

/** How many of each quality a player on time has drawn by a chapter, the lowest first. */
export function drawnUntil(ticket: Ticket, qualities: number, chapter: number) {
  const drawn = upTo(qualities).map(() => 0);
  let left = drawsUntil(ticket, chapter);
  for (let level = 1; left > 0; level++) {
    const draws = level < SUMMON_LEVELS ? Math.min(left, drawsOfLevel(ticket, level)) : left;
    for (const [place, chance] of chancesAt(level, qualities).entries())
      drawn[place] += (draws * chance) / CERTAIN;
    left -= draws;
  }
  return drawn;
}
