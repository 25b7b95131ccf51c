import { attributesAndPower } from "./attributes";
import { botShortProfile } from "./bots";
import type { ShortProfile } from "./hooks";
import { levelOf } from "./level";
import { merge, mergeHooks } from "./mergeHooks";
import type { Player } from "./Player";

/**
 * What lists and letters show of a player. It takes a twentieth of the time of a profile, since a fellow's follows from
 * the day alone.
 */
export function shortProfileOf(player: Player): ShortProfile {
  const { id: playerId, realm, record } = player;
  // Whoever has no name yet goes by the one that all begin with.
  const name = player.name || (player.row("t_const", "InitialName").valueStr ?? "");
  const own = player.isBot ? botShortProfile(player) : { level: levelOf(player) };
  return mergeHooks(player, "shortProfile", {
    playerId,
    serverId: realm.isLeague ? record.homeId : realm.id,
    name,
    ...own,
  });
}

/** All that others see of a player, and fight against. */
export function profileOf(player: Player): Records["PlayerProfile"] {
  return player.world.read(() => merge(shortProfileOf(player), bodyOf(player), "profile"));
}

/** What a profile shows beside the face. */
function bodyOf(player: Player): Omit<Records["PlayerProfile"], keyof ShortProfile> & Partial<ShortProfile> {
  const anew = () => mergeHooks(player, "profile", attributesAndPower(player));
  if (!player.isBot) return anew();
  player.world.enlist(player);
  return (player.cachedStrength ??= anew());
}
