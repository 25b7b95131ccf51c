/*
 * Publishes the network classes by name through `publish` and exports them, with their types, to
 * code that imports this package. It also passes on everything the start's web package exports;
 * loading that package publishes its own classes, so they aren't repeated in the call here.
 */
import { publish } from "#engine";
import { NetWork } from "./Net/NetWork";
import { RPCReq } from "./Net/RPCReq";
import { HttpUtil } from "./Web/HttpUtil";
import { PHPUtil } from "./Web/PHPUtil";
import { RPUtil } from "./Web/RPUtil";

export type { OrderName, ReplyBody, ReportName, RequestBody, RequestName } from "./messageTypes";
export type { OnError, OnReply } from "./Net/NetWork";
export type { OnFailed } from "./Net/RPCReq";
export * from "./Net/sproto";
export { WebSocketClient } from "./Net/WebSocketClient";
export { HttpActionType } from "./Web/PHPType";
export type { WebHandlers } from "./Web/PHPUtil";
export * from "./Web/start";
export { HttpUtil, NetWork, PHPUtil, RPCReq, RPUtil };

declare global {
  interface PublishedClasses {
    HttpUtil: typeof HttpUtil;
    NetWork: typeof NetWork;
    PHPUtil: typeof PHPUtil;
    RPCReq: typeof RPCReq;
    RPUtil: typeof RPUtil;
  }
}

publish({ HttpUtil, NetWork, PHPUtil, RPCReq, RPUtil });
