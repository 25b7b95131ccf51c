import { strengthOf } from "./attributes";
import { looksOf } from "./fellows";
import { levelOf } from "./level";
import { gather } from "./merge";
import type { Player } from "./Player";

/** What others see of a player, and fight against. Whoever has no name yet goes by the one that all begin with. */
export function profileOf(player: Player): Records["PlayerProfile"] {
  const { id: playerId, realm } = player;
  const name = player.name || (player.row("t_const", "InitialName").valueStr ?? "");
  const own = { playerId, serverId: realm.id, name, level: levelOf(player), ...strengthOf(player) };
  return gather(player, "profile", { ...own, ...(player.isFellow && looksOf(player)) });
}
