import { type OrderName, type RequestBody, RPCReq } from "#net";

/**
 * Sends the player's choice to the server, and shows it at once, without waiting for the reply. Models include pending
 * choices through `RPCReq.pendingBodies`, so the previous state is shown again if the server refuses.
 */
export function sendOptimistically<Name extends OrderName>(
  name: Name,
  choice: RequestBody<Name>,
  show: () => void,
) {
  RPCReq.sendQueued(name, choice, show, show);
  show();
}
