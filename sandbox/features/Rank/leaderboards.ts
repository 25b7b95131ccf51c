/*
 * Ranks a realm's players by a score and shapes the result for the client. boardReply takes the
 * places from boardOf, cuts them to the shown rows and turns each into a record with rankRow.
 * Profiles of others may come from the cache of recentProfileOf; the player's own is computed
 * anew.
 */
import { type Player, profileOf, RankType, type Realm, refuse, rulesOf, SECOND_MS } from "#rules";

/** Of rankings that aren't in `t_rank`. */
const SHOWN_ROWS = 50;
/** So old may others' profiles be: computing those of fifty players who are online takes a tenth of a second. */
const PROFILE_AGE_MS = 30 * SECOND_MS;

/**
 * Weak keys let an entry go together with its player object.
 */
const recentProfiles = new WeakMap<Player, { at: number; profile: Records["PlayerProfile"] }>();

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
  // A number without a name in RankType is refused, whereas a known type without a hook gives an
  // empty board.
  const scoreOf = rulesOf(player).exclusiveHooks.scoreLeaderboards[name ?? refuse("ParamError")];
  return scoreOf ? rankPlayers(player.realm, scoreOf) : [];
}

export function boardReply(player: Player, type: number) {
  const places = boardOf(player, type);
  const { showNum = SHOWN_ROWS } = player.rows("t_rank").find((row) => row.rankType === type) ?? {};
  const rankData = places
    .slice(0, showNum)
    .map((standing) =>
      rankRow(standing, standing.player === player ? undefined : recentProfileOf(standing.player)),
    );
  // Someone below the shown rows still gets an own row: at rank 73 of 50 shown, rankData[72] is
  // undefined and the row is made here.
  const own = places.find((standing) => standing.player === player);
  return { rankData, myRankData: own && (rankData[own.rank - 1] ?? rankRow(own)) };
}

function recentProfileOf(player: Player) {
  const at = player.now();
  const known = recentProfiles.get(player);
  if (known && at - known.at < PROFILE_AGE_MS) return known.profile;
  const profile = profileOf(player);
  recentProfiles.set(player, { at, profile });
  return profile;
}

export function rankRow(
  { player, value, rank }: ReturnType<typeof rankPlayers>[number],
  miniPlayer = profileOf(player),
): Records["RankRow"] {
  // BigInt writes huge scores without an exponent, but throws on fractions, so scores must be
  // whole numbers.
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
