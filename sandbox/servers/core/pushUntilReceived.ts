import { newId } from "./dice";
import { storedState } from "./featureState";
import type { Player } from "./Player";

type StoredPush<Name extends keyof Pushes = keyof Pushes> = [name: Name, body: Pushes[Name]];

/** Those that haven't arrived yet, by an id. */
const stored = storedState("core.pushes", (): Record<number, StoredPush> => ({}));

/**
 * For what the player must see, such as a reward that no tap has asked for. If the session ends before it has arrived,
 * it is sent again after the next login.
 */
export const pushUntilReceived = <Name extends keyof Pushes>(player: Player, ...push: StoredPush<Name>) =>
  send(player, newId(player), push);

export function resendUnreceived(player: Player) {
  for (const [id, push] of Object.entries(stored(player))) send(player, Number(id), push);
}

function send(player: Player, id: number, push: StoredPush) {
  stored(player)[id] = push;
  player.push(...push);
  player.whenReceived(() => {
    delete stored(player)[id];
  });
}
