import { strengthOf } from "./attributes";
import { looksOf } from "./fellows";
import { levelOf } from "./level";
import { gather } from "./merge";
import type { Player } from "./Player";

/** What others see of a player, and fight against. */
export function profileOf(player: Player): Records["PlayerProfile"] {
  const { id: playerId, name, realm } = player;
  const own = { playerId, serverId: realm.id, name, level: levelOf(player), ...strengthOf(player) };
  return gather(player, "profile", { ...own, ...(player.isFellow && looksOf(player)) });
}
