export type { ReplyBody, RequestBody, RequestName } from "./messages";
export { NetWork, type OnError, type OnReply } from "./Net/NetWork";
export { RPCReq } from "./Net/RPCReq";
export * from "./Net/sproto";
export { WebSocketClient } from "./Net/WebSocketClient";
