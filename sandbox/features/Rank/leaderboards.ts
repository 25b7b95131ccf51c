import { type Player, profileOf, RankType, type Realm, refuse, rulesOf } from "#rules";

/** Of rankings that aren't in `t_rank`. */
const SHOWN_ROWS = 50;

/** Scores may be negative. For equal ones, real players come before bots. */
export function rankPlayers(realm: Realm, scoreOf: (player: Player) => number) {
  return realm.world
    .read(() => realm.players.map((player) => ({ player, value: scoreOf(player) })))
    .filter(({ value }) => value !== 0)
    .sort(
      (a, b) =>
        b.value - a.value || Number(a.player.isBot) - Number(b.player.isBot) || a.player.id - b.player.id,
    )
    .map((standing, index) => ({ ...standing, rank: index + 1 }));
}

export function boardOf(player: Player, type: number) {
  const name = RankType[type] as keyof typeof RankType | undefined;
  const scoreOf = rulesOf(player).exclusiveHooks.scoreLeaderboards[name ?? refuse("ParamError")];
  return scoreOf ? rankPlayers(player.realm, scoreOf) : [];
}

export function boardReply(player: Player, type: number) {
  const places = boardOf(player, type);
  const { showNum = SHOWN_ROWS } = player.rows("t_rank").find((row) => row.rankType === type) ?? {};
  const rankData = places.slice(0, showNum).map(rankRow);
  const own = places.find((standing) => standing.player === player);
  return { rankData, myRankData: own && (rankData[own.rank - 1] ?? rankRow(own)) };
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
