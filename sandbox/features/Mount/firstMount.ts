import { measure, meetsConditions, type Player } from "#rules";
import { FIRST_MOUNT_FLOOR, opensAt } from "../../balance";
import { opensAfter } from "../Shared/opensAfter";

/** Called when a tower floor is won. A main task or a chapter may have given the first mount before. */
export function offerFirstMount(player: Player) {
  if (measure(player, "Tower") !== FIRST_MOUNT_FLOOR) return;
  if (!meetsConditions(player, { condition: opensAfter(opensAt.mount) }))
    player.pushAfterReply("Mount_ActivateMount", { level: 1 });
}
