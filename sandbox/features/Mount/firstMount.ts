import { measure, type Player } from "#rules";
import { FIRST_MOUNT_FLOOR, opensAt, taskAfter } from "../../balance";

/** Called when a tower floor is won. One certain floor gives the first mount, unless the main tasks already have. */
export function offerFirstMount(player: Player) {
  if (measure(player, "Tower") !== FIRST_MOUNT_FLOOR) return;
  if (measure(player, "MainTask") < taskAfter(opensAt.mount))
    player.pushAfterReply("Mount_ActivateMount", { level: 1 });
}
