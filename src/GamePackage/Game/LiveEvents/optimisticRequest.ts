import { type OrderName, type RequestBody, RPCReq } from "#net";

/**
 * Sends a choice that counts from the tap on, as its model knows from `RPCReq.underWay`: it is shown at once, and what
 * stood before again if the server won't have it.
 */
export function sendOptimistically<Name extends OrderName>(
  name: Name,
  choice: RequestBody<Name>,
  show: () => void,
) {
  RPCReq.sendQueued(name, choice, show, show);
  show();
}
