import { Dispatcher, type ScheduleHandle, Scheduler } from "#core";
import { asIfUntapped, currentTap, deviceTime, isWithinTap } from "#engine";
import type { OrderName, ReportName, RequestBody, RequestName } from "../messages";
import { NetWork, type OnError, type OnReply } from "./NetWork";

const DELAY_MS = 1000;
const AGAIN_S = 1;
/** For so long after an answer the next tap may still mean what was there before it. */
const GLANCE_MS = 500;

declare global {
  interface EventNames {
    /** A purchase has never reached the server. */
    purchase_lost: [];
  }
}

/** What the line has swallowed, until its next try. */
interface Retry {
  name: RequestName;
  body: unknown;
  timer: ScheduleHandle;
}

/** Something that changes what the player has. */
interface Order {
  number: number;
  feature: string;
  /** 0 for what a held finger, a timer or the server has started. */
  tap: number;
  /** No other order of the feature goes beside it. */
  isAlone: boolean;
}

/**
 * How features speak to the game server: by orders, questions, words and reports.
 *
 * An order is what the player saw: while a tap's is on its way, its feature takes none from another tap, for the answer
 * may change what that is about. Nothing holds back the others, least of all a report of what has been earned. However
 * often a player taps while the line is slow, what the taps ask for in the same words is sent once, and the last of them
 * hears the reply.
 */
export class RPCReq {
  private static orders: Order[] = [];
  private static lastPurchase = { words: "", answeredAt: 0 };
  private static retries: Retry[] = [];
  /** By message name when `sendDelay` last let a request go. */
  private static sendTimeCache = new Map<string, number>();

  /**
   * `onErr` gets the error that the server answered with, and may return true to show the standard toast
   * too; without it the toast always shows. `onFail` tells that the request didn't leave, or got lost with its line.
   */
  static send<Name extends OrderName>(
    name: Name,
    body: RequestBody<Name>,
    onOk?: OnReply<Name>,
    onErr?: OnError,
    onFail?: () => void,
  ) {
    if (!RPCReq.order(true, name, body, onOk, onErr, onFail)) onFail?.();
  }

  /**
   * For what changes nothing about its like, such as the rewards of a list: several are on their way at a time, though
   * none beside another order of the feature. `otherwise` as for `sendOrUndo`; if it answers false, the player reads
   * nothing.
   */
  static sendFromList<Name extends OrderName>(
    name: Name,
    body: RequestBody<Name>,
    onOk?: OnReply<Name>,
    otherwise?: () => unknown,
  ) {
    const onErr = otherwise && (() => otherwise() !== false);
    if (!RPCReq.order(false, name, body, onOk, onErr, otherwise)) otherwise?.();
  }

  /** The answer is whether nothing was in its way. */
  private static order<Name extends OrderName>(
    isAlone: boolean,
    name: Name,
    body: RequestBody<Name>,
    onOk?: OnReply<Name>,
    onErr?: OnError,
    onFail?: () => void,
  ) {
    const tap = currentTap();
    const feature = name.slice(0, name.lastIndexOf("_"));
    const isInItsWay = (other: Order) =>
      other.tap > 0 && other.tap !== tap && other.feature === feature && (isAlone || other.isAlone);
    const isHeldBack = tap > 0 && RPCReq.ordersUnderWay().some(isInItsWay);
    if (isHeldBack && !RPCReq.isUnderWay(name, body)) return RPCReq.holdBack(name);
    const number = NetWork.send(name, body, onOk, onErr, onFail);
    RPCReq.orders.push({ number, feature, tap, isAlone });
    return true;
  }

  private static holdBack(name: RequestName) {
    console.warn(`拦截 ${name} 上一条协议尚未返回`);
    return false;
  }

  /** Those that are answered are forgotten. */
  private static ordersUnderWay() {
    return (RPCReq.orders = RPCReq.orders.filter(({ number }) => NetWork.getInstance.isPending(number)));
  }

  /** Settles once all orders that are under way now are answered, and what screens read holds; nothing if there are none. */
  static get answers() {
    return allAnswered(RPCReq.ordersUnderWay());
  }

  /** The same for what taps have ordered: that may change a price. What goes on by itself, as the furnace does, changes none. */
  static get answersToTaps() {
    return allAnswered(RPCReq.ordersUnderWay().filter(({ tap }) => tap > 0));
  }

  /** For words and news: each goes out at once, whatever else is on its way, and also if it was just said. */
  static tell<Name extends RequestName>(...request: Parameters<typeof NetWork.send<Name>>) {
    asIfUntapped(() => NetWork.send(...request));
  }

  /**
   * Takes the player's money, or what stands in for it; other goods may be bought meanwhile. The same again may cost
   * more, so it is taken only from who has had time to see that. The player is told of a purchase that the line has
   * swallowed. `otherwise` as for `sendOrUndo`. The answer is whether it was sent.
   */
  static purchase<Name extends OrderName>(
    name: Name,
    body: RequestBody<Name>,
    onOk?: OnReply<Name>,
    otherwise?: () => void,
  ) {
    const words = name + JSON.stringify(body);
    const { lastPurchase } = RPCReq;
    const isRepeated = lastPurchase.words === words && deviceTime() - lastPurchase.answeredAt < GLANCE_MS;
    if (RPCReq.isUnderWay(name, body)) return false;
    const answered: OnReply<Name> = (reply) => {
      RPCReq.lastPurchase = { words, answeredAt: deviceTime() };
      onOk?.(reply);
    };
    const refused = () => {
      otherwise?.();
      return true;
    };
    const lost = () => {
      otherwise?.();
      Dispatcher.dispatchEvent("purchase_lost");
    };
    const isSent = !(isWithinTap() && isRepeated) && RPCReq.order(false, name, body, answered, refused, lost);
    if (!isSent) otherwise?.();
    return isSent;
  }

  /** `otherwise` runs when the request is refused, of which the player reads too, or never reaches the server. */
  static sendOrUndo<Name extends OrderName>(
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
   * For what may go on without taps, too: nothing is sent while an earlier request of the name waits for its reply. The
   * answer is whether it was sent.
   */
  static sendOrder<Name extends OrderName>(
    name: Name,
    body: RequestBody<Name>,
    onOk: OnReply<Name> = () => {},
    onErr?: OnError,
    onFail?: () => void,
  ) {
    if (RPCReq.isUnderWay(name)) return RPCReq.holdBack(name);
    return RPCReq.order(true, name, body, onOk, onErr, onFail);
  }

  /** Begins a fight: one at a time, and after the `report` of the last one, which the server takes to go on until then. */
  static beginFight<Name extends OrderName>(
    report: ReportName,
    ...start: Parameters<typeof RPCReq.sendOrder<Name>>
  ) {
    return !RPCReq.isUnderWay(report) && RPCReq.sendOrder(...start);
  }

  /**
   * For what can't be done again, such as a fight or a video: what hasn't reached the server is repeated until it
   * does. Until then the same isn't sent a second time. It outlives the line and the page, and is said before the player's
   * next login then.
   */
  static deliver<Name extends RequestName>(
    name: Name,
    body: RequestBody<Name>,
    onOk: OnReply<Name> = () => {},
    onErr?: OnError,
  ) {
    if (RPCReq.isUnderWay(name, body)) return;
    const { owed } = NetWork.getInstance;
    const word = owed.add(name, body);
    const answered: OnReply<Name> = (reply) => {
      owed.settle(word);
      onOk(reply);
    };
    const refused: OnError = (error) => {
      owed.settle(word);
      return onErr ? onErr(error) : true;
    };
    RPCReq.ask(name, body, answered, undefined, refused, word);
  }

  /** For what a screen waits to show: a question that got lost is asked anew, as long as somebody is `waiting`. */
  static ask<Name extends RequestName>(
    name: Name,
    body: RequestBody<Name>,
    onOk: OnReply<Name>,
    waiting = () => true,
    onErr?: OnError,
    word?: number,
  ) {
    const again = () => waiting() && RPCReq.ask(name, body, onOk, waiting, onErr, word);
    const lost = () => RPCReq.retries.push({ name, body, timer: Scheduler.scheduleOnce(AGAIN_S, again) });
    NetWork.send(name, body, onOk, onErr, lost, word);
  }

  /** The same has been asked for and isn't answered yet; without a `body`, anything of the name. */
  static isUnderWay<Name extends RequestName>(name: Name, body?: RequestBody<Name>) {
    const asked = RPCReq.underWay(name);
    return body
      ? asked.some((earlier) => JSON.stringify(earlier) === JSON.stringify(body))
      : asked.length > 0;
  }

  /**
   * What the requests of a name ask for that aren't answered yet, also those that the line has swallowed and that wait
   * for their next try. A held button counts them.
   */
  static underWay<Name extends RequestName>(name: Name) {
    RPCReq.retries = RPCReq.retries.filter(({ timer }) => Scheduler.stack.has(timer.sign));
    const swallowed = RPCReq.retries.filter((retry) => retry.name === name).map(({ body }) => body);
    return [...NetWork.getInstance.underWay(name), ...swallowed] as RequestBody<Name>[];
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

const allAnswered = (orders: readonly Order[]) =>
  orders.length > 0
    ? Promise.all(orders.map(({ number }) => NetWork.getInstance.settled(number)))
    : undefined;
