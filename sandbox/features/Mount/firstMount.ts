import { measure, type Player } from "#rules";
import { FIRST_MOUNT_FLOOR, opensAt, taskAfter } from "../../balance";

/** A floor of the tower has been won. One of them gives the first mount, unless the main tasks have been quicker. */
export function offerFirstMount(player: Player) {
  if (measure(player, "Tower") !== FIRST_MOUNT_FLOOR) return;
  if (measure(player, "MainTask") < taskAfter(opensAt.mount))
    player.pushAfterReply("Mount_ActivateMount", { level: 1 });
}
