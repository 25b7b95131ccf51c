import { Dispatcher, type ScheduleHandle, Scheduler, ViewManager } from "#core";
import {
  continueTap,
  currentTap,
  isCausedByPlayer,
  isWithinTap,
  monotonicNow,
  published,
  runOutsideTap,
  type Tap,
} from "#engine";
import type { OrderName, ReportName, RequestBody, RequestName } from "../messageTypes";
import { NetWork, type OnError, type OnReply } from "./NetWork";
import type { PackageExtension } from "./sproto";

const SEND_DELAY_MS = 1000;
const RETRY_DELAY_S = 1;
/**
 * After the reply to a purchase, a tap on the same purchase is ignored for this long: it may still be meant for the old
 * price.
 */
const REPURCHASE_DELAY_MS = 500;

declare global {
  interface EventNames {
    /** A purchase request couldn't be sent, or was lost with the connection. */
    purchase_lost: [];
  }
}

interface Retry {
  name: RequestName;
  body: unknown;
  timer: ScheduleHandle;
}

/**
 * Called once if a request has changed nothing. `error` says why the server has refused it; without one the request
 * wasn't sent or was lost. Returning false hides the error toast.
 */
export type OnFailed = (error?: PackageExtension) => unknown;

const bothFailures = (onFailed?: OnFailed): [onErr?: OnError, onFail?: () => void] =>
  onFailed ? [(error) => onFailed(error) !== false, () => void onFailed()] : [];

/** How an order behaves while others of its feature are pending. */
interface OrderRules {
  /** If either order is exclusive, a tap's order isn't sent before that of an earlier tap is answered. */
  isExclusive?: boolean;
  /** May wait for the others, because they change neither its effect nor its price. */
  canQueue?: boolean;
  beginsFight?: boolean;
}

/** An order is a request that changes the player's state, such as a purchase or an upgrade. */
interface Order extends OrderRules {
  name: RequestName;
  body: unknown;
  feature: string;
  /** Undefined if a held button, a timer or the server caused the order. */
  tap?: Tap;
  /** Caused by a tap or a held button. */
  isPlayers: boolean;
  send(): number;
  /** Undefined while the order is queued. */
  number?: number;
  /** Unanswered orders of earlier taps that may affect it. */
  before: Order[];
  /** Only of queued orders. */
  whenSent?: Promise<void>;
}

/**
 * How features send requests to the game server.
 *
 * | Request | Method |
 * | --- | --- |
 * | an order | `send`, `sendOrder`, `purchase` and similar ones |
 * | a query, whose reply a screen waits for | `sendQuery` |
 * | a report, such as that of a won fight, which must not get lost | `sendReliably` |
 * | anything else, such as a chat message | `sendNow` |
 *
 * While an order from one tap is pending, other taps normally can't send orders of the same feature, because the reply
 * may change what the player sees. They get a "one moment" toast, or wait if `canQueue`. The other kinds are never held
 * back. If the player taps repeatedly on a slow connection, equal requests in a row are sent once, except with
 * `sendNow`.
 *
 * A lost order can be repeated by another tap. If the player hasn't caused it, it is repeated by itself, unless the
 * caller handles the failure.
 */
export class RPCReq {
  private static orders: Order[] = [];
  private static lastPurchase = { text: "", answeredAt: 0 };
  private static retries: Retry[] = [];
  /** Of `sendDelay`, by message name. */
  private static sendTimeCache = new Map<string, number>();

  /** `onFail`: the order wasn't sent, or was lost. */
  static send<Name extends OrderName>(
    name: Name,
    body: RequestBody<Name>,
    onOk?: OnReply<Name>,
    onErr?: OnError,
    onFail?: () => void,
  ) {
    if (!RPCReq.order({ isExclusive: true }, name, body, onOk, onErr, onFail)) onFail?.();
  }

  static sendOrUndo<Name extends OrderName>(
    name: Name,
    body: RequestBody<Name>,
    onOk?: OnReply<Name>,
    onFailed?: OnFailed,
  ) {
    RPCReq.send(name, body, onOk, ...bothFailures(onFailed));
  }

  /** For orders that mean and cost the same at any time, such as changing a setting or an outfit. */
  static sendQueued<Name extends OrderName>(
    name: Name,
    body: RequestBody<Name>,
    onOk: OnReply<Name> = () => {},
    onFailed?: OnFailed,
  ) {
    RPCReq.order({ isExclusive: true, canQueue: true }, name, body, onOk, ...bothFailures(onFailed));
  }

  /**
   * For orders that don't affect others of their kind, such as claiming one of several rewards. They may be pending
   * together, but not beside an exclusive one.
   */
  static sendConcurrently<Name extends OrderName>(
    name: Name,
    body: RequestBody<Name>,
    onOk?: OnReply<Name>,
    onFailed?: OnFailed,
  ) {
    if (!RPCReq.order({}, name, body, onOk, ...bothFailures(onFailed))) onFailed?.();
  }

  /** Sends or queues an order. Returns false if it must wait but can't be queued. */
  private static order<Name extends OrderName>(
    rules: OrderRules,
    name: Name,
    body: RequestBody<Name>,
    onOk?: OnReply<Name>,
    onErr?: OnError,
    onFail?: () => void,
  ) {
    const tap = currentTap();
    const feature = name.slice(0, name.lastIndexOf("_"));
    const blocksOrder = (other: Order) =>
      other.tap !== undefined &&
      other.tap !== tap &&
      other.feature === feature &&
      (rules.isExclusive || other.isExclusive);
    const before = tap ? RPCReq.pendingOrders().filter(blocksOrder) : [];
    const repeat = () => {
      Dispatcher.dispatchEvent("network_sendmessage_fail", name);
      RPCReq.repeat(name, body, () => RPCReq.order(rules, name, body, onOk, onErr));
    };
    const isPlayers = isCausedByPlayer();
    const onLost = onFail ?? (isPlayers ? undefined : repeat);
    const send = () => NetWork.send(name, body, onOk, onErr, onLost);
    const order: Order = { ...rules, name, body, feature, tap, isPlayers, send, before };
    // An equal order that is unanswered isn't sent again: the new callbacks only replace the old ones. An order that can
    // be queued is only compared with the last one before it: the player may choose A, then B, then A again.
    const repeated = (rules.canQueue ? before.slice(-1) : before).find(
      (other) => other.name === name && isSame(other.body, body),
    );
    if (repeated && repeated.number === undefined) repeated.send = send;
    else if (before.length === 0 || repeated) {
      order.number = send();
      RPCReq.orders.push(order);
    } else if (rules.canQueue) RPCReq.queue(order);
    else {
      RPCReq.showOneMoment(name, body);
      return false;
    }
    return true;
  }

  private static queue(order: Order) {
    order.whenSent = allAnswered(order.before).then(() =>
      continueTap(order.tap, () => (order.number = order.send())),
    );
    ViewManager.buttonSpinners.waitFor(order.whenSent);
    RPCReq.orders.push(order);
  }

  /** After a tap it shows a "one moment" toast, unless this is the same request again. */
  static mustWaitFor<Name extends RequestName>(name: Name, body?: RequestBody<Name>) {
    if (!RPCReq.isPending(name)) return false;
    RPCReq.showOneMoment(name, body);
    return true;
  }

  /**
   * Before a question: it would hide the result of an earlier tap, and a "yes" might replace what nobody has seen. While
   * that tap's reply is pending, shows a "one moment" toast.
   */
  static mustShowResult() {
    if (!isWithinTap()) return false;
    const isPending = RPCReq.pendingTapReplies !== undefined;
    if (isPending) toastOneMoment();
    return isPending || RPCReq.hasJustPurchased;
  }

  private static get hasJustPurchased() {
    return monotonicNow() - RPCReq.lastPurchase.answeredAt < REPURCHASE_DELAY_MS;
  }

  private static showOneMoment<Name extends RequestName>(name: Name, body?: RequestBody<Name>) {
    console.warn(`拦截 ${name} 上一条协议尚未返回`);
    if (isWithinTap() && !(body && RPCReq.isPending(name, body))) toastOneMoment();
  }

  /** Forgets the answered ones first. */
  private static pendingOrders() {
    return (RPCReq.orders = RPCReq.orders.filter(isPendingOrder));
  }

  private static queuedOrders(name: RequestName) {
    return RPCReq.pendingOrders().filter((order) => order.name === name && order.number === undefined);
  }

  /** Resolves when all pending orders are answered and the models are updated; undefined if none is pending. */
  static get pendingReplies() {
    return RPCReq.repliesTo(() => true);
  }

  /** The same for orders from taps or held buttons. Others, such as the automatic furnace's, change no price. */
  static get pendingTapReplies() {
    return RPCReq.repliesTo(({ isPlayers }) => isPlayers);
  }

  private static repliesTo(isMeant: (order: Order) => boolean) {
    const orders = RPCReq.pendingOrders().filter(isMeant);
    return orders.length > 0 ? allAnswered(orders) : undefined;
  }

  static sendNow<Name extends RequestName>(
    name: Name,
    body: RequestBody<Name>,
    onOk?: OnReply<Name>,
    onFailed?: OnFailed,
  ) {
    runOutsideTap(() => NetWork.send(name, body, onOk, ...bothFailures(onFailed)));
  }

  /**
   * Other purchases may be pending meanwhile. If the request is lost with the connection, the player is told.
   * `onFailed` isn't called while the same purchase is pending. Returns false if the request was held back.
   */
  static purchase<Name extends OrderName>(
    name: Name,
    body: RequestBody<Name>,
    onOk?: OnReply<Name>,
    onFailed?: OnFailed,
  ) {
    const text = name + JSON.stringify(body);
    const isRepeated = RPCReq.lastPurchase.text === text && RPCReq.hasJustPurchased;
    if (RPCReq.isPending(name, body)) return false;
    const answered: OnReply<Name> = (reply) => {
      RPCReq.lastPurchase = { text, answeredAt: monotonicNow() };
      onOk?.(reply);
    };
    const failed: OnFailed = (error) => {
      if (!error) Dispatcher.dispatchEvent("purchase_lost");
      return onFailed?.(error);
    };
    const isSent =
      !(isWithinTap() && isRepeated) && RPCReq.order({}, name, body, answered, ...bothFailures(failed));
    if (!isSent) onFailed?.();
    return isSent;
  }

  /**
   * For orders that may also be sent without a tap, such as by a timer: one of this name at a time. Returns false if it
   * was held back.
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

  /** `report` tells the server that the last fight has ended. */
  static beginFight<Name extends OrderName>(
    report: ReportName,
    name: Name,
    body: RequestBody<Name>,
    onOk: OnReply<Name>,
    onFailed?: OnFailed,
  ) {
    if (RPCReq.mustWaitFor(report) || RPCReq.mustWaitFor(name, body)) return false;
    const rules = { isExclusive: true, beginsFight: true };
    return RPCReq.order(rules, name, body, onOk, ...bothFailures(onFailed));
  }

  /** The fight opens with the reply. */
  static get isBeginningFight() {
    return RPCReq.pendingOrders().some(({ beginsFight }) => beginsFight);
  }

  /** Resent until the server replies, even after a restart of the game: then just before the next login. */
  static sendReliably<Name extends ReportName>(
    name: Name,
    body: RequestBody<Name>,
    onOk: OnReply<Name> = () => {},
    onFailed?: OnFailed,
  ) {
    if (RPCReq.isPending(name, body)) return;
    const { reportOutbox } = NetWork.getInstance;
    const reportNumber = reportOutbox.add(name, body);
    const answered: OnReply<Name> = (reply) => {
      reportOutbox.acknowledge(reportNumber);
      onOk(reply);
    };
    const refused: OnFailed = (error) => {
      reportOutbox.remove(reportNumber);
      return onFailed?.(error);
    };
    RPCReq.sendQuery(name, body, answered, refused, undefined, reportNumber);
  }

  /** If the query can't be sent or is lost, it is sent again, as long as `isWanted` returns true. */
  static sendQuery<Name extends RequestName>(
    name: Name,
    body: RequestBody<Name>,
    onOk: OnReply<Name>,
    onFailed?: OnFailed,
    isWanted = () => true,
    reportNumber?: number,
  ) {
    const again = () => isWanted() && RPCReq.sendQuery(name, body, onOk, onFailed, isWanted, reportNumber);
    const [onErr] = bothFailures(onFailed);
    const onLost = () => RPCReq.repeat(name, body, again);
    NetWork.send(name, body, onOk, onErr, onLost, reportNumber);
  }

  private static repeat(name: RequestName, body: unknown, again: () => void) {
    RPCReq.pendingRetries().push({ name, body, timer: Scheduler.scheduleOnce(RETRY_DELAY_S, again) });
  }

  /** Forgets the finished ones first. */
  private static pendingRetries() {
    return (RPCReq.retries = RPCReq.retries.filter(({ timer }) => Scheduler.stack.has(timer.sign)));
  }

  static isPending<Name extends RequestName>(name: Name, body?: RequestBody<Name>) {
    const pending = RPCReq.pendingBodies(name);
    return body ? pending.some((earlier) => isSame(earlier, body)) : pending.length > 0;
  }

  /**
   * Includes queued requests, and lost ones that will be sent again. Screens count them as done, so that further taps
   * don't spend the same items again.
   */
  static pendingBodies<Name extends RequestName>(name: Name) {
    const lost = RPCReq.pendingRetries()
      .filter((retry) => retry.name === name)
      .map(({ body }) => body);
    const queued = RPCReq.queuedOrders(name).map(({ body }) => body);
    return [...NetWork.getInstance.pendingBodies(name), ...queued, ...lost] as RequestBody<Name>[];
  }

  /** Unless it has sent one with the same name less than a second ago. @published */
  static sendDelay<Name extends RequestName>(
    name: Name,
    body: RequestBody<Name>,
    onOk?: OnReply<Name>,
    onErr?: OnError,
  ) {
    const now = monotonicNow();
    if (now - (RPCReq.sendTimeCache.get(name) ?? 0) < SEND_DELAY_MS) {
      console.warn(`拦截 ${name} 上一条协议尚未到点`);
      return;
    }
    RPCReq.sendTimeCache.set(name, now);
    NetWork.send(name, body, onOk, onErr);
  }
}

const toastOneMoment = () =>
  published("RollTips")?.show(published("DynamicConfigData")?.Desc.common_oneMoment ?? "");

const isSame = (body: unknown, other: unknown) => JSON.stringify(body) === JSON.stringify(other);

const isPendingOrder = ({ number, before }: Order): boolean =>
  number === undefined ? before.some(isPendingOrder) : NetWork.getInstance.isPending(number);

const allAnswered = (orders: readonly Order[]) =>
  Promise.all(
    orders.map(async (order) => {
      await order.whenSent;
      if (order.number !== undefined) await NetWork.getInstance.whenAnswered(order.number);
    }),
  );
