import { measure, meetsConditions, type Player } from "#rules";
import { FIRST_MOUNT_FLOOR, opensAt } from "../../balance";
import { opensAfter } from "../Shared/opensAfter";

/**
 * Called when a tower floor is won. One certain floor gives the first mount, unless a main task or a chapter already
 * has.
 */
export function offerFirstMount(player: Player) {
  if (measure(player, "Tower") !== FIRST_MOUNT_FLOOR) return;
  if (!meetsConditions(player, { condition: opensAfter(opensAt.mount) }))
    player.pushAfterReply("Mount_ActivateMount", { level: 1 });
}
