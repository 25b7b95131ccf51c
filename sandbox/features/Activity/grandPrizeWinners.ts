/*
 * Keeps the latest grand prizes of a realm and lists them for the players, mixed with wins of
 * bots. Real wins are stored by `recordGrandPrize`, while those of bots are computed anew on each
 * request and never stored. `grandPrizeWinners` merges both by time and looks up the names last.
 */
import { HOUR_MS, type Player, type ResourceAmount, realmState, resEntries, seededDice } from "#rules";
import type { ActivityTypeName } from "./event";
import { eventStart } from "./runningEvents";

const MAX_WINNERS = 20;
/** On average, for all bots together. */
const BOT_WIN_INTERVAL_MS = 2 * HOUR_MS;

interface Win {
  id: number;
  at: number;
  reward: Records["ResEntry"][];
}

const winsByType = realmState("Activity.winners", (): { [Type in ActivityTypeName]?: Win[] } => ({}));

export function recordGrandPrize(player: Player, type: ActivityTypeName, reward: readonly ResourceAmount[]) {
  const wins = (winsByType(player)[type] ??= []);
  wins.push({ id: player.id, at: player.now(), reward: resEntries(reward) });
  // With fewer than 20 wins the count is negative, and `splice` removes nothing.
  wins.splice(0, wins.length - MAX_WINNERS);
}

/** Since the current event started, latest last. `prizes` are those that bots can win. */
export function grandPrizeWinners(player: Player, type: ActivityTypeName, prizes: readonly ResourceAmount[]) {
  // Without a current run the list starts now, which leaves out earlier wins.
  const start = eventStart(player, type) ?? player.now();
  const real = (winsByType(player)[type] ?? []).filter(({ at }) => at >= start);
  const all = [...real, ...botWins(player, type, start, prizes)].sort((a, b) => a.at - b.at);
  return all
    .slice(-MAX_WINNERS)
    .map(({ id, reward }) => ({ name: player.world.player(id)?.name ?? "", reward }));
}

/** Computed from the clock, so all players of a server see the same winners. */
function botWins(
  { world, realm }: Player,
  type: ActivityTypeName,
  start: number,
  prizes: readonly ResourceAmount[],
) {
  // Each interval holds one win at a random moment. Five hours after the start this is 2, so turns
  // 0 to 2 are computed, and the last one counts only if its moment has passed.
  const passed = Math.floor((world.now() - start) / BOT_WIN_INTERVAL_MS);
  const wins: Win[] = [];
  for (let turn = Math.max(0, passed - MAX_WINNERS); turn <= passed; turn++) {
    // The seed contains the turn, so a win keeps its time, winner and prize however often it is
    // computed.
    const random = seededDice(`${world.seed} ${realm.id} ${type} ${start} ${turn}`);
    const at = start + (turn + random.next()) * BOT_WIN_INTERVAL_MS;
    const { id } = random.pick(realm.record.fellows);
    if (at <= world.now()) wins.push({ id, at, reward: resEntries([random.pick(prizes)]) });
  }
  return wins;
}
