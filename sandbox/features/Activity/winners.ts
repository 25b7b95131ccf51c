/** Who has drawn a grand prize: the last of a realm, the computer's players among them. */
import { HOUR, type Line, type Player, resEntries, seededDice, shared } from "#rules";
import type { TypeName } from "./event";
import { startOf } from "./running";

const SHOWN = 20;
/** One of the computer's players wins in each such time. */
const PAUSE = 2 * HOUR;

interface Win {
  id: number;
  at: number;
  reward: Records["ResEntry"][];
}

const hall = shared("Activity.winners", (): { [Type in TypeName]?: Win[] } => ({}));

/** Remembers that a player has drawn a grand prize. */
export function hasWon(player: Player, type: TypeName, reward: readonly Line[]) {
  const wins = (hall(player)[type] ??= []);
  wins.push({ id: player.id, at: player.now(), reward: resEntries(reward) });
  wins.splice(0, wins.length - SHOWN);
}

/** The winners of the event that runs, the latest last. `prizes` are those that the computer's players may draw. */
export function winners(player: Player, type: TypeName, prizes: readonly Line[]) {
  const start = startOf(player, type) ?? player.now();
  const real = (hall(player)[type] ?? []).filter(({ at }) => at >= start);
  const all = [...real, ...fellowsWho(player, type, start, prizes)].sort((a, b) => a.at - b.at);
  return all.slice(-SHOWN).map(({ id, reward }) => ({ name: player.world.player(id)?.name ?? "", reward }));
}

/** Worked out from the clock, the same for all who ask. */
function fellowsWho({ world, realm }: Player, type: TypeName, start: number, prizes: readonly Line[]) {
  const passed = Math.floor((world.now() - start) / PAUSE);
  const wins: Win[] = [];
  for (let turn = Math.max(0, passed - SHOWN); turn <= passed; turn++) {
    const luck = seededDice(`${world.seed} ${realm.id} ${type} ${start} ${turn}`);
    const at = start + (turn + luck.next()) * PAUSE;
    const { id } = luck.pick(realm.record.fellows);
    if (at <= world.now()) wins.push({ id, at, reward: resEntries([luck.pick(prizes)]) });
  }
  return wins;
}
