import { type OrderName, type RequestBody, RPCReq } from "#net";

/**
 * Shows the player's choice at once. Models include pending choices through `RPCReq.pendingBodies`, so the previous
 * state is shown again if the server refuses.
 */
export function sendOptimistically<Name extends OrderName>(
  name: Name,
  choice: RequestBody<Name>,
  show: () => void,
) {
  RPCReq.sendQueued(name, choice, show, show);
  show();
}
