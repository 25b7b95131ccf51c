import { Dispatcher, type ScheduleHandle, Scheduler } from "#core";
import { continueTap, currentTap, isWithinTap, monotonicNow, published, runOutsideTap } from "#engine";
import type { OrderName, ReportName, RequestBody, RequestName } from "../messages";
import { NetWork, type OnError, type OnReply } from "./NetWork";

const DELAY_MS = 1000;
const AGAIN_S = 1;
/** For so long after an answer the next tap may still mean what was there before it. */
const REPURCHASE_DELAY_MS = 500;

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

/** How an order gets on with those of other taps in its feature. */
interface OrderRules {
  /** No other one goes beside it. */
  isExclusive?: boolean;
  /** It means and costs the same after them. Any other one isn't given while they are under way, and the player reads so. */
  canQueue?: boolean;
}

/** Something that changes what the player has. */
interface Order extends OrderRules {
  name: RequestName;
  body: unknown;
  feature: string;
  /** 0 for what a held finger, a timer or the server has started. */
  tap: number;
  /** Sends it; the answer is its number. */
  request(): number;
  /** None as long as it waits for its turn. */
  number?: number;
  /** What other taps have ordered before it, and may change what it is about. */
  before: Order[];
  turn?: Promise<void>;
}

/**
 * How features speak to the game server: by orders, questions, words and reports.
 *
 * An order is what the player saw: while a tap's is on its way, its feature takes none from another tap, for the answer
 * may change what that is about. The player reads that it takes a moment; only what means the same whenever it comes waits
 * for its turn. Nothing holds back the others, least of all a report of what has been earned. However often a player taps
 * while the line is slow, what the taps ask for in the same words is sent once, and the last of them hears the reply.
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
    if (!RPCReq.order({ isExclusive: true }, name, body, onOk, onErr, onFail)) onFail?.();
  }

  /**
   * For what means and costs the same whenever it comes, such as a plan, a look or a setting: it waits for whatever its
   * feature has under way. `otherwise` as for `sendOrUndo`.
   */
  static sendQueued<Name extends OrderName>(
    name: Name,
    body: RequestBody<Name>,
    onOk?: OnReply<Name>,
    otherwise?: () => void,
  ) {
    const refused = () => {
      otherwise?.();
      return true;
    };
    RPCReq.order({ isExclusive: true, canQueue: true }, name, body, onOk, refused, otherwise);
  }

  /**
   * For what changes nothing about its like, such as the rewards of a list: several are on their way at a time, though
   * none beside another order of the feature. `otherwise` as for `sendOrUndo`; if it answers false, the player reads
   * nothing.
   */
  static sendConcurrently<Name extends OrderName>(
    name: Name,
    body: RequestBody<Name>,
    onOk?: OnReply<Name>,
    otherwise?: () => unknown,
  ) {
    const onErr = otherwise && (() => otherwise() !== false);
    if (!RPCReq.order({}, name, body, onOk, onErr, otherwise)) otherwise?.();
  }

  /** The answer is whether it is on its way, or will be. */
  private static order<Name extends OrderName>(
    manners: OrderRules,
    name: Name,
    body: RequestBody<Name>,
    onOk?: OnReply<Name>,
    onErr?: OnError,
    onFail?: () => void,
  ) {
    const tap = currentTap();
    const feature = name.slice(0, name.lastIndexOf("_"));
    const isInItsWay = (other: Order) =>
      other.tap > 0 &&
      other.tap !== tap &&
      other.feature === feature &&
      (manners.isExclusive || other.isExclusive);
    const before = tap > 0 ? RPCReq.ordersUnderWay().filter(isInItsWay) : [];
    const request = () => NetWork.send(name, body, onOk, onErr, onFail);
    const order: Order = { ...manners, name, body, feature, tap, request, before };
    const send = () => {
      order.number = order.request();
      RPCReq.orders.push(order);
    };
    // Where another one waits in between, the same as before it is a new choice.
    const last = RPCReq.waiting(name).at(-1);
    if (last && isSame(last.body, body)) last.request = request;
    else if (before.length === 0 || (!last && RPCReq.isPending(name, body))) send();
    else if (!manners.canQueue) return RPCReq.showOneMoment(name, body);
    else {
      order.turn = allAnswered(before).then(() => continueTap(tap, send));
      RPCReq.orders.push(order);
    }
    return true;
  }

  /**
   * Whether a request of the name waits for its answer, without which nobody can say what a tap means. Then the player
   * reads that it takes a moment, unless the tap only repeats in the same words what that one asked for.
   */
  static mustWaitFor<Name extends RequestName>(name: Name, body?: RequestBody<Name>) {
    return RPCReq.isPending(name) && !RPCReq.showOneMoment(name, body);
  }

  private static showOneMoment<Name extends RequestName>(name: Name, body?: RequestBody<Name>) {
    console.warn(`拦截 ${name} 上一条协议尚未返回`);
    if (isWithinTap() && !(body && RPCReq.isPending(name, body)))
      published("RollTips")?.show(published("DynamicConfigData")?.Desc.common_oneMoment ?? "");
    return false;
  }

  /** Those that are answered are forgotten. */
  private static ordersUnderWay() {
    return (RPCReq.orders = RPCReq.orders.filter(isOnItsWay));
  }

  /** The orders of a name whose turn is still to come. */
  private static waiting(name: RequestName) {
    return RPCReq.ordersUnderWay().filter((order) => order.name === name && order.number === undefined);
  }

  /** Settles once all orders that are under way now are answered, and what screens read holds; nothing if there are none. */
  static get pendingReplies() {
    return RPCReq.answersTo(() => true);
  }

  /** The same for what taps have ordered: that may change a price. What goes on by itself, as the furnace does, changes none. */
  static get pendingTapReplies() {
    return RPCReq.answersTo(({ tap }) => tap > 0);
  }

  private static answersTo(isMeant: (order: Order) => boolean) {
    const orders = RPCReq.ordersUnderWay().filter(isMeant);
    return orders.length > 0 ? allAnswered(orders) : undefined;
  }

  /** For words and news: each goes out at once, whatever else is on its way, and also if it was just said. */
  static sendNow<Name extends RequestName>(...request: Parameters<typeof NetWork.send<Name>>) {
    runOutsideTap(() => NetWork.send(...request));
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
    const isRepeated =
      lastPurchase.words === words && monotonicNow() - lastPurchase.answeredAt < REPURCHASE_DELAY_MS;
    if (RPCReq.isPending(name, body)) return false;
    const answered: OnReply<Name> = (reply) => {
      RPCReq.lastPurchase = { words, answeredAt: monotonicNow() };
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
    const isSent = !(isWithinTap() && isRepeated) && RPCReq.order({}, name, body, answered, refused, lost);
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
    if (RPCReq.mustWaitFor(name, body)) return false;
    return RPCReq.order({ isExclusive: true }, name, body, onOk, onErr, onFail);
  }

  /** Begins a fight: one at a time, and after the `report` of the last one, which the server takes to go on until then. */
  static beginFight<Name extends OrderName>(
    report: ReportName,
    ...start: Parameters<typeof RPCReq.sendOrder<Name>>
  ) {
    return !RPCReq.mustWaitFor(report) && RPCReq.sendOrder(...start);
  }

  /**
   * For what can't be done again, such as a fight or a video: what hasn't reached the server is repeated until it
   * does. Until then the same isn't sent a second time. It outlives the line and the page, and is said before the player's
   * next login then.
   */
  static sendReliably<Name extends RequestName>(
    name: Name,
    body: RequestBody<Name>,
    onOk: OnReply<Name> = () => {},
    onErr?: OnError,
  ) {
    if (RPCReq.isPending(name, body)) return;
    const { reportOutbox } = NetWork.getInstance;
    const word = reportOutbox.add(name, body);
    const answered: OnReply<Name> = (reply) => {
      reportOutbox.acknowledge(word);
      onOk(reply);
    };
    const refused: OnError = (error) => {
      reportOutbox.acknowledge(word);
      return onErr ? onErr(error) : true;
    };
    RPCReq.sendQuery(name, body, answered, undefined, refused, word);
  }

  /** For what a screen waits to show: a question that got lost is asked anew, as long as somebody is `waiting`. */
  static sendQuery<Name extends RequestName>(
    name: Name,
    body: RequestBody<Name>,
    onOk: OnReply<Name>,
    waiting = () => true,
    onErr?: OnError,
    word?: number,
  ) {
    const again = () => waiting() && RPCReq.sendQuery(name, body, onOk, waiting, onErr, word);
    const lost = () => RPCReq.retries.push({ name, body, timer: Scheduler.scheduleOnce(AGAIN_S, again) });
    NetWork.send(name, body, onOk, onErr, lost, word);
  }

  /** The same has been asked for and isn't answered yet; without a `body`, anything of the name. */
  static isPending<Name extends RequestName>(name: Name, body?: RequestBody<Name>) {
    const asked = RPCReq.pendingBodies(name);
    return body ? asked.some((earlier) => isSame(earlier, body)) : asked.length > 0;
  }

  /**
   * What the requests of a name ask for that aren't answered yet, also those that wait for their turn, or that the line
   * has swallowed and that wait for their next try. A held button counts them.
   */
  static pendingBodies<Name extends RequestName>(name: Name) {
    RPCReq.retries = RPCReq.retries.filter(({ timer }) => Scheduler.stack.has(timer.sign));
    const swallowed = RPCReq.retries.filter((retry) => retry.name === name).map(({ body }) => body);
    const waiting = RPCReq.waiting(name).map(({ body }) => body);
    return [...NetWork.getInstance.pendingBodies(name), ...waiting, ...swallowed] as RequestBody<Name>[];
  }

  /** Sends nothing less than a second after the last request of the name. */
  static sendDelay<Name extends RequestName>(
    name: Name,
    body: RequestBody<Name>,
    onOk?: OnReply<Name>,
    onErr?: OnError,
  ) {
    const now = monotonicNow();
    if (now - (RPCReq.sendTimeCache.get(name) ?? 0) < DELAY_MS) {
      console.warn(`拦截 ${name} 上一条协议尚未到点`);
      return;
    }
    RPCReq.sendTimeCache.set(name, now);
    NetWork.send(name, body, onOk, onErr);
  }
}

const isSame = (words: unknown, others: unknown) => JSON.stringify(words) === JSON.stringify(others);

/** Its answer is still to come. */
const isOnItsWay = ({ number, before }: Order): boolean =>
  number === undefined ? before.some(isOnItsWay) : NetWork.getInstance.isPending(number);

const allAnswered = (orders: readonly Order[]) =>
  Promise.all(
    orders.map(async (order) => {
      await order.turn;
      if (order.number !== undefined) await NetWork.getInstance.whenAnswered(order.number);
    }),
  );
