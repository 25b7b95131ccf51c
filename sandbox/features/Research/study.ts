/** What a player has researched, and the one research that runs. */
import { clearAlarm, did, measure, memory, type Player, SECOND, setAlarm } from "#rules";

export const ALARM = "Research_done";

export const study = memory("Research", () => ({
  /** The finished levels, by node. */
  levels: {} as Record<number, number>,
  running: null as { id: number; sec: number } | null,
  /** The node whose end the client hasn't heard of yet. */
  untold: 0,
  adTimes: 0,
}));

export function recordOf(player: Player, id: number): Records["ResearchNodeRecord"] {
  const { levels, running } = study(player);
  const level = levels[id] ?? 0;
  return running?.id === id ? { id, level: level + 1, sec: running.sec } : { id, level };
}

export const isUnlocked = ({ lock }: Tables["t_Research"], levels: Record<number, number>) =>
  lock.every(({ id, level }) => (levels[id] ?? 0) >= level);

export const nextLevelOf = (player: Player, id: number, levels: Record<number, number>) =>
  player.tables.t_ResearchData[id]?.[(levels[id] ?? 0) + 1];

/** The finished level's row of every node. */
export const effectsOf = (player: Player) =>
  Object.entries(study(player).levels).flatMap(
    ([id, level]) => player.row("t_ResearchData", +id)[level] ?? [],
  );

/** What a level of so many minutes takes this player. */
export function secondsFor(player: Player, minutes: number) {
  const speed = measure(player, "ResearchTime") + measure(player, "ResearchReduceTime");
  return Math.ceil((60 * minutes) / (1 + speed / 10_000));
}

export function begin(player: Player, id: number, seconds: number) {
  study(player).levels[id] ??= 0;
  study(player).untold = 0;
  did(player, "BeginResearchCount");
  runUntil(player, id, player.second() + seconds);
}

export function runUntil(player: Player, id: number, sec: number) {
  if (sec * SECOND <= player.now()) return finish(player, id);
  study(player).running = { id, sec };
  setAlarm(player, ALARM, sec * SECOND);
}

/** The research that runs, under the number by which others are asked for help, and how long it takes in all. */
export function researchOf(player: Player) {
  const { running, levels } = study(player);
  const next = running && nextLevelOf(player, running.id, levels);
  return running && next
    ? {
        level: 1000 * running.id + levels[running.id],
        whole: secondsFor(player, next.time) * SECOND,
        end: running.sec * SECOND,
      }
    : undefined;
}

/** Others help with the research that runs. */
export function shortenResearch(player: Player, time: number) {
  const { running } = study(player);
  if (!running) return;
  runUntil(player, running.id, running.sec - Math.round(time / SECOND));
  player.push("Research_Hastened", { data: recordOf(player, running.id) });
}

export function finish(player: Player, id: number) {
  clearAlarm(player, ALARM);
  study(player).running = null;
  study(player).levels[id]++;
  did(player, "ResearchCount");
}
