/*
 * Builds a player's public profile in two sizes. The full one is the short one merged with the
 * attributes, the power and whatever the features add through their hooks.
 */
import { attributesAndPower } from "./attributes";
import { botShortProfile } from "./bots";
import type { ShortProfile } from "./hooks";
import { levelOf } from "./level";
import { merge, mergeHooks } from "./mergeHookResults";
import type { Player } from "./Player";

/** For lists and chat messages. Faster than the full profile, because a bot's stored state needn't be updated. */
export function shortProfileOf(player: Player): ShortProfile {
  const { id: playerId, realm, record } = player;
  const name = player.name || (player.row("t_const", "InitialName").valueStr ?? "");
  const own = player.isBot ? botShortProfile(player) : { level: levelOf(player) };
  // In a league, the player's home server is shown instead of the league's own number.
  return mergeHooks(player, "shortProfile", {
    playerId,
    serverId: realm.isLeague ? record.homeId : realm.id,
    name,
    ...own,
  });
}

export function profileOf(player: Player): Records["PlayerProfile"] {
  return player.world.read(() => merge(shortProfileOf(player), profileDetailsOf(player), "profile"));
}

function profileDetailsOf(
  player: Player,
): Omit<Records["PlayerProfile"], keyof ShortProfile> & Partial<ShortProfile> {
  const compute = () => mergeHooks(player, "profile", attributesAndPower(player));
  player.world.enlist(player);
  // The details are kept in the player's cache only while the world allows it. Otherwise they are
  // computed anew on each call.
  return player.world.mayCache(player) ? (player.cache.profile ??= compute()) : compute();
}
