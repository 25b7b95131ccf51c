import { strengthOf } from "./attributes";
import { fellowFace } from "./fellows";
import type { Face } from "./hooks";
import { levelOf } from "./level";
import { gather, merge } from "./merge";
import type { Player } from "./Player";

/**
 * What lists and letters show of a player. It takes a twentieth of the time of a profile, since a fellow's follows from
 * the day alone.
 */
export function faceOf(player: Player): Face {
  const { id: playerId, realm, record } = player;
  // Whoever has no name yet goes by the one that all begin with.
  const name = player.name || (player.row("t_const", "InitialName").valueStr ?? "");
  const own = player.isFellow ? fellowFace(player) : { level: levelOf(player) };
  return gather(player, "face", {
    playerId,
    serverId: realm.isLeague ? record.homeId : realm.id,
    name,
    ...own,
  });
}

/** All that others see of a player, and fight against. */
export function profileOf(player: Player): Records["PlayerProfile"] {
  return player.world.read(() => merge(faceOf(player), bodyOf(player), "profile"));
}

/** What a profile shows beside the face. */
function bodyOf(player: Player): Omit<Records["PlayerProfile"], keyof Face> & Partial<Face> {
  const anew = () => gather(player, "profile", strengthOf(player));
  if (!player.isFellow) return anew();
  player.world.meet(player);
  return (player.body ??= anew());
}
