import { Dispatcher, Scheduler } from "#core";
import { asIfUntapped, deviceTime } from "#engine";
import type { RequestBody, RequestName } from "../messages";
import { NetWork, type OnError, type OnReply } from "./NetWork";

const DELAY_MS = 1000;
const AGAIN_S = 1;

declare global {
  interface EventNames {
    /** A purchase has never reached the server. */
    purchase_lost: [];
  }
}

/**
 * How features ask the game server. However often a player taps while the line is slow, what the taps ask for in the
 * same words is sent once, and the last of them hears the reply.
 */
export class RPCReq {
  /** By message name the number of the last request sent in order. */
  private static sendStateCache = new Map<string, number>();
  /** By message name when `sendDelay` last let a request go. */
  private static sendTimeCache = new Map<string, number>();

  /**
   * `onErr` gets the error that the server answered with, and may return true to show the standard toast
   * too; without it the toast always shows. `onFail` tells that the request didn't leave, or got lost with its line.
   */
  static send<Name extends RequestName>(
    name: Name,
    body: RequestBody<Name>,
    onOk?: OnReply<Name>,
    onErr?: OnError,
    onFail?: () => void,
  ) {
    NetWork.send(name, body, onOk, onErr, onFail);
  }

  /** For a tap that means it anew each time, such as a word said twice. */
  static sendEach<Name extends RequestName>(...request: Parameters<typeof RPCReq.send<Name>>) {
    asIfUntapped(() => RPCReq.send(...request));
  }

  /**
   * Takes the player's money, or what stands in for it. The same purchase isn't sent twice, another one is, and the
   * player is told of one that the line has swallowed. The answer is whether it was sent.
   */
  static purchase<Name extends RequestName>(
    name: Name,
    body: RequestBody<Name>,
    onOk: OnReply<Name> = () => {},
  ) {
    if (RPCReq.isUnderWay(name, body)) return false;
    RPCReq.send(name, body, onOk, undefined, () => Dispatcher.dispatchEvent("purchase_lost"));
    return true;
  }

  /** `otherwise` runs when the request is refused, of which the player reads too, or never reaches the server. */
  static sendOr<Name extends RequestName>(
    name: Name,
    body: RequestBody<Name>,
    onOk: OnReply<Name> | undefined,
    otherwise: (() => void) | undefined,
  ) {
    const refused = () => {
      otherwise?.();
      return true;
    };
    RPCReq.send(name, body, onOk, refused, otherwise);
  }

  /**
   * Sends nothing while an earlier request of the name waits for its reply, whatever that asks for: the amounts may have
   * been reckoned anew. The answer is whether it was sent.
   */
  static sendOrder<Name extends RequestName>(
    name: Name,
    body: RequestBody<Name>,
    onOk: OnReply<Name> = () => {},
    onErr?: OnError,
    onFail?: () => void,
  ) {
    const last = RPCReq.sendStateCache.get(name);
    if (last !== undefined && NetWork.getInstance.isPending(last)) {
      console.warn(`拦截 ${name} 上一条协议尚未返回`);
      return false;
    }
    RPCReq.sendStateCache.set(name, NetWork.send(name, body, onOk, onErr, onFail));
    return true;
  }

  /**
   * For what can't be done again, such as a fight or a video: what hasn't reached the server is repeated until it
   * does. While it waits for its reply, the same isn't sent a second time.
   */
  static sendSurely<Name extends RequestName>(
    name: Name,
    body: RequestBody<Name>,
    onOk: OnReply<Name> = () => {},
    onErr?: OnError,
  ) {
    const isNew = () => !RPCReq.isUnderWay(name, body);
    if (isNew()) RPCReq.ask(name, body, onOk, isNew, onErr);
  }

  /** For what a screen waits to show: a question that got lost is asked anew, as long as somebody is `waiting`. */
  static ask<Name extends RequestName>(
    name: Name,
    body: RequestBody<Name>,
    onOk: OnReply<Name>,
    waiting = () => true,
    onErr?: OnError,
  ) {
    const again = () => waiting() && RPCReq.ask(name, body, onOk, waiting, onErr);
    RPCReq.send(name, body, onOk, onErr, () => Scheduler.scheduleOnce(AGAIN_S, again));
  }

  /** The same has been asked for, and still waits for its reply. */
  static isUnderWay<Name extends RequestName>(name: Name, body: RequestBody<Name>) {
    return RPCReq.underWay(name).some((earlier) => JSON.stringify(earlier) === JSON.stringify(body));
  }

  /** What the requests of a name ask for that still wait for their replies. A held button counts them. */
  static underWay<Name extends RequestName>(name: Name) {
    return NetWork.getInstance.underWay(name) as RequestBody<Name>[];
  }

  /** Sends nothing less than a second after the last request of the name. */
  static sendDelay<Name extends RequestName>(
    name: Name,
    body: RequestBody<Name>,
    onOk?: OnReply<Name>,
    onErr?: OnError,
  ) {
    const now = deviceTime();
    if (now - (RPCReq.sendTimeCache.get(name) ?? 0) < DELAY_MS) {
      console.warn(`拦截 ${name} 上一条协议尚未到点`);
      return;
    }
    RPCReq.sendTimeCache.set(name, now);
    NetWork.send(name, body, onOk, onErr);
  }
}
