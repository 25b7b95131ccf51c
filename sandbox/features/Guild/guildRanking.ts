/*
 * Ranks the realm's guilds by the sum of their members' scores and picks out the asking player's
 * own row.
 */
import { type Player, shortProfileOf } from "#rules";
import { combatOf, guildIdOf, guilds, membersOf } from "./guilds";

/**
 * Sums are BigInt, so large totals stay exact; the default score may be some minutes old, as
 * `combatOf` caches it. Equal totals go by lower id.
 */
export function guildRanking(player: Player, scoreOf = (member: Player) => BigInt(combatOf(member))) {
  const { realm } = player;
  const rankData = guilds
    .ids(realm)
    .map((id) => ({
      id,
      combat: membersOf(realm, id).reduce((sum, member) => sum + scoreOf(member), 0n),
    }))
    .sort((a, b) => (a.combat > b.combat ? -1 : a.combat < b.combat ? 1 : a.id - b.id))
    .map(({ id, combat }, index): Records["RankRow"] => {
      const { name, icon, leaderId } = guilds(realm, id);
      const leader = realm.players.find((one) => one.id === leaderId);
      // Without a leader among the realm's players, `stage` and `miniPlayer` stay undefined.
      // Otherwise the profile's `combat` is replaced by the guild's total.
      const leaderProfile = leader && shortProfileOf(leader);
      return {
        id,
        name,
        guildIcon: icon,
        rank: index + 1,
        valueStr: `${combat}`,
        stage: leaderProfile?.stage,
        miniPlayer: leaderProfile && { ...leaderProfile, combat: `${combat}` },
      };
    });
  // A player without a guild has guild id 0, so `myRankData` is undefined.
  return { rankData, myRankData: rankData.find(({ id }) => id === guildIdOf(player)) };
}
