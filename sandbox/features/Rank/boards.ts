import { type Player, profileOf, RankType, type Realm, refuse, rulesOf } from "#rules";

/**
 * The players of a server by score, best first. Scores may be negative; players without a score are left out. For equal
 * scores, the older account comes first.
 */
export function rankPlayers(realm: Realm, scoreOf: (player: Player) => number) {
  return realm.players
    .map((player) => ({ player, value: scoreOf(player) }))
    .filter(({ value }) => value !== 0)
    .sort((a, b) => b.value - a.value || a.player.id - b.player.id)
    .map((standing, place) => ({ ...standing, rank: place + 1 }));
}

/** The ranking that a feature defines in its hook `scoreLeaderboards`; empty if there is none. */
export function boardOf(player: Player, type: number) {
  const name = RankType[type] as keyof typeof RankType | undefined;
  const scoreOf = rulesOf(player).exclusiveHooks.scoreLeaderboards[name ?? refuse("ParamError")];
  return scoreOf ? rankPlayers(player.realm, scoreOf) : [];
}

const made = new WeakMap<Realm, { moment: string; things: Map<string, unknown> }>();

/**
 * Caches something that all players of a server see alike, such as a ranking. It is made again after any change in the
 * world, and after one second at the latest, because some data expire by themselves.
 */
export function madeOnce<Thing>(player: Player, name: string, make: () => Thing) {
  const { realm, world } = player;
  const moment = `${world.changes} ${player.nowInSeconds()}`;
  let known = made.get(realm);
  if (known?.moment !== moment) made.set(realm, (known = { moment, things: new Map() }));
  if (!known.things.has(name)) known.things.set(name, make());
  return known.things.get(name) as Thing;
}

/** A ranking together with the rows that the client shows. */
export const cachedBoard = (player: Player, type: number) =>
  madeOnce(player, `board ${type}`, () => {
    const places = boardOf(player, type);
    const length = player.rows("t_rank").find((row) => row.rankType === type)?.showNum;
    return { places, rows: places.slice(0, length).map(rankRow) };
  });

/** The reply for a leaderboard that ranks all players by their score. */
export function boardReply(player: Player, type: number) {
  const { places, rows } = cachedBoard(player, type);
  const own = places.find((standing) => standing.player === player);
  return { rankData: rows, myRankData: own && (rows[own.rank - 1] ?? rankRow(own)) };
}

export function rankRow({ player, value, rank }: ReturnType<typeof rankPlayers>[number]): Records["RankRow"] {
  const miniPlayer = profileOf(player);
  return {
    id: player.id,
    name: miniPlayer.name,
    rank,
    value,
    valueStr: `${BigInt(value)}`,
    stage: miniPlayer.stage,
    miniPlayer,
  };
}
