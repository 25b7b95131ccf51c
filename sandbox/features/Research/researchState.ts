/*
 * Keeps each player's finished levels and the one research that may be running, and moves a
 * research from start to finish. `startResearch` prepares the entry and hands the end time to
 * `runUntil`, which either sets the alarm or calls `finish` at once. Shortening goes through
 * `runUntil` again with an earlier end. The remaining functions derive records, costs, effects and
 * durations from that state without changing it.
 */
import { clearAlarm, increaseCounter, measure, type Player, SECOND_MS, setAlarm, storedState } from "#rules";

export const ALARM = "Research_done";

export const researchState = storedState("Research", () => ({
  /** Finished levels, by node of the tree. */
  levels: {} as Record<number, number>,
  running: null as { id: number; sec: number } | null,
  /** The node whose end the client hasn't been told about yet; 0 for none. */
  untold: 0,
  adTimes: 0,
}));

/**
 * While a node is being researched, its record shows the level in progress: with 2 finished levels
 * it says 3 and has `sec`. Otherwise it shows the finished level, without `sec`.
 */
export function researchRecord(player: Player, id: number): Records["ResearchNodeRecord"] {
  const { levels, running } = researchState(player);
  const level = levels[id] ?? 0;
  return running?.id === id ? { id, level: level + 1, sec: running.sec } : { id, level };
}

/**
 * A node without an entry counts as level 0, and an empty `lock` is open from the start.
 */
export const isUnlocked = ({ lock }: Tables["t_Research"], levels: Record<number, number>) =>
  lock.every(({ id, level }) => (levels[id] ?? 0) >= level);

/**
 * Undefined for an unknown node and for one that is already at its highest level.
 */
export const nextLevelOf = (player: Player, id: number, levels: Record<number, number>) =>
  player.tables.t_ResearchData[id]?.[(levels[id] ?? 0) + 1];

/**
 * One row per node at its current level, as rows hold totals. Level 0 has no row and adds nothing.
 */
export const effectsOf = (player: Player) =>
  Object.entries(researchState(player).levels).flatMap(
    ([id, level]) => player.row("t_ResearchData", +id)[level] ?? [],
  );

/**
 * Speed is in ten-thousandths and divides the time: 10 minutes at a speed of 2000 take 600 / 1.2 =
 * 500 seconds.
 */
export function secondsFor(player: Player, minutes: number) {
  const speed = measure(player, "ResearchTime") + measure(player, "ResearchReduceTime");
  return Math.ceil((60 * minutes) / (1 + speed / 10_000));
}

/**
 * The entry must exist before `runUntil`, because `finish` increments it and would turn a missing
 * one into NaN.
 */
export function startResearch(player: Player, id: number, seconds: number) {
  researchState(player).levels[id] ??= 0;
  researchState(player).untold = 0;
  increaseCounter(player, "BeginResearchCount");
  runUntil(player, id, player.nowInSeconds() + seconds);
}

export function runUntil(player: Player, id: number, sec: number) {
  if (sec * SECOND_MS <= player.now()) return finish(player, id);
  researchState(player).running = { id, sec };
  setAlarm(player, ALARM, sec * SECOND_MS);
}

/**
 * For guild members, who can shorten it. `level` identifies research and level in a request for help. `whole`: total
 * time in milliseconds.
 */
export function runningResearch(player: Player) {
  const { running, levels } = researchState(player);
  const next = running && nextLevelOf(player, running.id, levels);
  return running && next
    ? {
        level: 1000 * running.id + levels[running.id],
        whole: secondsFor(player, next.time) * SECOND_MS,
        end: running.sec * SECOND_MS,
      }
    : undefined;
}

/** By the help of guild members. `time`: milliseconds. */
export function shortenResearch(player: Player, time: number) {
  const { running } = researchState(player);
  if (!running) return;
  runUntil(player, running.id, running.sec - Math.round(time / SECOND_MS));
  player.push("Research_Hastened", { data: researchRecord(player, running.id) });
}

/**
 * Clearing the alarm first keeps it from ending a research that has already been counted.
 */
export function finish(player: Player, id: number) {
  clearAlarm(player, ALARM);
  researchState(player).running = null;
  researchState(player).levels[id]++;
  increaseCounter(player, "ResearchCount");
}
