import { Dispatcher, ViewManager } from "#core";
import { isWithinTap, monotonicNow, published, retryStalledRequests } from "#engine";
import type { ReplyBody, RequestBody, RequestName } from "../messageTypes";
import { ReportOutbox } from "./ReportOutbox";
import { MAX_OUTAGE_MS } from "./sharedWithServer";
import {
  type DispatchResult,
  type IncomingReply,
  type IncomingRequest,
  type PackageExtension,
  type RequestBuilder,
  Sproto,
} from "./sproto";
import { WebSocketClient } from "./WebSocketClient";

declare global {
  interface EventNames {
    /** The player is sent back to the login screen, and sees this message there. */
    login_show_tips: [text: string];
    /** The request of this name couldn't be sent to the game server, or was lost with the connection. */
    network_sendmessage_fail: [name: string];
    /**
     * The server has sent its time. In ms: how far its clock is at least ahead of the device's, and how much further
     * ahead it may be (the request's round-trip time).
     */
    network_serverTime: [ahead: number, doubt: number];
  }
}

const HEARTBEAT_MS = 2000;
/** Sent in a row without receiving any packet. When the next one is due, the connection counts as lost. */
const MAX_SILENT_HEARTBEATS = 3;
const CLOSE_DELAY_S = 0.2;
/** Before the sixth attempt to reconnect and all later ones. The first ones follow each other faster. */
const MAX_RELINK_DELAY_S = 5;
/** If the connection breaks before the login data arrive. Later the session is resumed. */
const LOGIN_RETRIES = 3;
/** Older requests without a reply are dropped from time to time. */
const REPLY_AGE_MS = 30_000;
const PURGE_INTERVAL_MS = 50_000;

/** Reasons in the push "CloseClient". */
const LOGGED_IN_ELSEWHERE = [6, 13];
const MAINTENANCE = 5;
/** Code of an "Error" push. */
const ACCOUNT_LOCKED = 209;

/** Messages with login secrets. Their bodies aren't logged. */
const CONFIDENTIAL = ["ConnectHost", "SwitchConfirm", "Challenge", "StartAuth", "DoLogin"];

export type OnReply<Name = unknown> = (body: ReplyBody<Name>) => void;
/** Returns whether to show the error toast. */
export type OnError = (error: PackageExtension) => boolean;

interface PendingRequest {
  name: string;
  isTapped: boolean;
  body?: object;
  onOk?: (body: any) => void;
  onErr?: OnError;
  onFail?: () => void;
  time: number;
  /** For `whenAnswered`. */
  waiters?: (() => void)[];
}

interface RelinkData {
  srvHandle?: number;
  secret?: string;
  intUid?: number;
  /** `startNumber` of the `ReportOutbox`. */
  reportStart?: number;
  /** Attempts since the last reply to a heartbeat. Undefined if the client doesn't want to be connected. */
  relinkTimes?: number;
}

/**
 * The connection to the game server. Matches replies to requests by number, dispatches pushes as events, detects a
 * silent server by heartbeat, and reconnects and resumes the session.
 */
export class NetWork {
  static _instance?: NetWork;

  /** Identifies this object's listeners on the event bus. */
  readonly name = "NetWork";
  /** Messages to the player. Set by the login. */
  NetDesc: Record<string, string> = {};
  isInitSproto = false;
  /** Number of the last request, also if it has no reply. */
  sessionId = 1;
  /**
   * Number of the last packet received in this session. The server numbers its packets, and after a reconnect it
   * resends all later ones.
   */
  reciveId = 1;
  readonly reportOutbox = new ReportOutbox();

  private _sproto?: Sproto;
  private _client_request?: RequestBuilder;
  private _rpcCB = new Map<number, PendingRequest>();
  /** Requests up to this number were sent before the last reconnect, so some may never have arrived. */
  private possiblyLostUpTo = 0;
  private _lastClearTime = 0;
  private _wsClient = new WebSocketClient();
  private _address: [address: string, port: string | number, protocol: string] = ["", "", "ws"];

  private _isClose = true;
  /** "ConnectHost", the first message on a socket, is still to be sent. */
  private isFirstOpen = true;
  private _isLogged = false;
  /** The end of the connection is expected: the client closes it, or the server has announced that it will. */
  private _isSelfClose = false;

  private _isRelink = false;
  private _netData: RelinkData = {};
  /**
   * For the next step after the connection was lost: closing the socket, or an attempt to reconnect. Not by the frame
   * clock, which stops while the page is hidden.
   */
  private _relinkSchedulerId?: ReturnType<typeof setTimeout>;
  private _sendHartId?: ReturnType<typeof setInterval>;
  private _curRecvHartTimeOutCount = 0;
  /** By `monotonicNow`. */
  private lostAt = 0;

  static get getInstance() {
    return (NetWork._instance ??= new NetWork());
  }

  static send<Name extends RequestName>(
    name: Name,
    body?: RequestBody<Name>,
    onOk?: OnReply<Name>,
    onErr?: OnError,
    onFail?: () => void,
    reportNumber?: number,
  ) {
    const number = NetWork.getInstance.sendMessage(name, body, onOk, onErr, onFail, reportNumber);
    printfNetLog("SEND_MSG", name, body);
    return number;
  }

  private constructor() {
    this._wsClient.onOpen = () => this.onOpen();
    this._wsClient.onClose = () => this.onClose();
    this._wsClient.onError = () => this.onError();
    this._wsClient.onMessage = (bytes) => this.onMessage(bytes);
    this.addEvent();
  }

  get protocolVersion() {
    return this._sproto?.version;
  }

  /** Needed again whenever the event bus has been cleared. */
  addEvent() {
    Dispatcher.addEventListener("SwitchConfirm", this.SwitchConfirm, this);
    Dispatcher.addEventListener("NetWorkReset", this.NetWorkReset, this);
  }

  initSprotoByData(schema: string) {
    const start = monotonicNow();
    this._sproto = new Sproto(schema);
    this._client_request = this._sproto.attach();
    this.isInitSproto = true;
    this.firstOpen();
    pLog("initSproto ms", monotonicNow() - start);
  }

  /** Starts a new session, and cancels a reconnect. Does nothing if a connection is open. */
  connect(address: string, port: string | number = "", protocol = "ws") {
    if (!this._wsClient.isConected()) {
      this.leave();
      this._isSelfClose = false;
      this._netData = { relinkTimes: 0 };
    }
    this.open(address, port, protocol);
  }

  /**
   * Those that the server hasn't acknowledged, and those that it may have lost because it was killed before it saved
   * them. Call this before login, because the login closes open fights. The results come with the login data.
   */
  resendReports(playerId: number) {
    const { reportOutbox } = this;
    for (const { number, name, body, answeredAt } of reportOutbox.reportsOf(playerId)) {
      const acknowledge = () => reportOutbox.acknowledge(number, playerId);
      const remove = () => {
        reportOutbox.remove(number, playerId);
        return false;
      };
      const signedNumber = answeredAt === undefined ? number : -number;
      const request = this.sendMessage(name, body, acknowledge, remove, () => {}, signedNumber);
      // This version of the client no longer knows the report's message type.
      if (!this.isPending(request)) remove();
    }
  }

  /** Also ends the session. Events of the old socket are ignored from now on. */
  close() {
    pLog(" self close");
    this.leave();
    this._isSelfClose = true;
    this._wsClient.closeAndClear();
    showReconnectWait(false);
  }

  /**
   * Returns the request's number.
   *
   * - `onFail` is called at once if the request can't be sent, or after a reconnect if it never arrived.
   * - Without `onOk` and `onErr` the server sends no reply, unless a tap sends the request.
   * - While a tap's request is pending, another tap doesn't send it again, but its callbacks replace the first ones.
   * - `reportNumber` is set for reports (see `ReportOutbox`); it is negative if the server has already replied.
   */
  sendMessage(
    name: string,
    body?: object,
    onOk?: (body: any) => void,
    onErr?: OnError,
    onFail?: () => void,
    reportNumber?: number,
  ) {
    const isTapped = isWithinTap();
    const earlier = isTapped && this.findTappedRequest(name, body);
    if (earlier) {
      Object.assign(earlier.request, { onOk, onErr, onFail });
      return earlier.number;
    }
    const number = ++this.sessionId;
    const expectsReply = isTapped || onOk !== undefined || onErr !== undefined;
    if (this.canSend(name)) {
      const ud = { recvId: this.reciveId, reportNumber };
      const packet = this._client_request?.(name, body, expectsReply ? number : undefined, ud);
      if (packet) {
        const request = { name, isTapped, body, onOk, onErr, onFail, time: monotonicNow() };
        if (expectsReply) this._rpcCB.set(number, request);
        if (isTapped) ViewManager.buttonSpinners.expect(request);
        this._wsClient.send(packet);
        return number;
      }
    }
    notifyNotSent(name, onFail);
    return number;
  }

  private findTappedRequest(name: string, body?: object) {
    const text = JSON.stringify(body);
    for (const [number, request] of this._rpcCB)
      if (request.isTapped && request.name === name && JSON.stringify(request.body) === text)
        return { number, request };
    return undefined;
  }

  isPending(number: number) {
    return this._rpcCB.has(number);
  }

  /** Resolves when the request was answered or given up; never, if the session ends before that. */
  whenAnswered(number: number) {
    return new Promise<void>((resolve) => {
      const request = this._rpcCB.get(number);
      if (request) (request.waiters ??= []).push(resolve);
      else resolve();
    });
  }

  private settle(number: number, tellCaller = (_request: PendingRequest) => {}) {
    const request = this._rpcCB.get(number);
    if (!request) return;
    this._rpcCB.delete(number);
    try {
      tellCaller(request);
    } finally {
      ViewManager.buttonSpinners.forget(request);
      for (const resolve of request.waiters ?? []) resolve();
    }
  }

  pendingBodies(name: string) {
    return [...this._rpcCB.values()].filter((request) => request.name === name).map(({ body }) => body);
  }

  /** Reported by mini-game apps, before the heartbeats notice it. */
  onNetworkLost() {
    if (this._wsClient.isConected()) showReconnectWait(true);
  }

  /** For the developers' test screen. */
  testSendData() {
    const body = { action: "1", action_msg: "test", serverId: 10086 };
    const ud = { recvId: 1, handleCount: 1, sign: "abcdefghijklmnopqrstu" };
    const packet = this._client_request?.("Test_LogAction", body, ++this.sessionId, ud);
    if (!packet) return;
    if (this.canSend("Test_LogAction")) this._wsClient.send(packet);
    console.log("Test_LogAction", this._sproto?.dispatch(packet));
  }

  private canSend(name: string) {
    if (this._isClose) pLog(" 链接已断开，无法发送消息...", name);
    else if (this._isRelink && name !== "ConnectHost") pLog(" 正在重连中，无法发送消息...", name);
    else return true;
    return false;
  }

  private open(...address: [address: string, port: string | number, protocol: string]) {
    pLog("connect ", address[0], address[1]);
    if (this._wsClient.initWebSocket(...address)) this._address = address;
  }

  private onOpen() {
    this._isSelfClose = false;
    this._isClose = false;
    this.isFirstOpen = true;
    this.firstOpen();
    this.startSendHartSchedule();
  }

  /** Called when the socket opens and when the schema is loaded: "ConnectHost" needs both. */
  private firstOpen() {
    if (!this.isFirstOpen || !this.isInitSproto || !this._wsClient.isConected()) return;
    this._isLogged = false;
    this.isFirstOpen = false;
    this.sendMessage("ConnectHost", this._isRelink ? this.relinkBody() : {});
  }

  private onClose() {
    pLog("连接关闭.....");
    this.stopSendHartSchedule();
    this.clear();
    this.Relink();
    this._isSelfClose = false;
  }

  private onError() {
    pLog("网络错误.....");
    this.stopSendHartSchedule();
    this.clear();
    this._wsClient.closeAndClear();
  }

  private clear() {
    this._isClose = true;
    this.isFirstOpen = true;
    Dispatcher.dispatchEvent("login_loginFail");
  }

  private onMessage(bytes: Uint8Array) {
    const packet = this._sproto?.dispatch(bytes);
    let isAlive = true;
    this.count(packet);
    try {
      if (!packet) pLog("错误消息内容：", `${bytes.length} bytes`);
      else if (packet.replay === "REQUEST") isAlive = this.onPush(packet);
      else this.onReply(packet);
    } finally {
      if (isAlive) this.recvHeartbeat();
    }
  }

  /**
   * The server doesn't count "SwitchConfirm" and "Heartbeat" either. If its "SwitchConfirm" had no `reportStart`, only
   * the replies to heartbeats tell the number.
   */
  private count(packet?: DispatchResult) {
    if (this._netData.reportStart === undefined) return;
    const name = packet?.replay === "REQUEST" ? packet.name : this._rpcCB.get(packet?.session ?? 0)?.name;
    if (name !== "SwitchConfirm" && name !== "Heartbeat") this.reciveId++;
  }

  private onPush({ name, result }: IncomingRequest) {
    if (name === "Login_PlayerData") this._isLogged = true;
    else if (name === "Challenge" && this._isRelink) {
      // As for a new client: the session has ended, for example because the servers were restarted.
      this.close();
      this.showErrorTips("login_nettips2");
      return false;
    } else if (name === "Error") {
      if (result.code === ACCOUNT_LOCKED) {
        this.showErrorTips("NP_gmLock");
        return false;
      }
      const error = published("DynamicConfigData")?.ErrorCodeDict?.[result.code];
      published("RollTips")?.show(error?.desc ?? `ErrorCode:${result.code}`);
    } else if (name === "CloseClient") {
      this._isLogged = false;
      this._isSelfClose = true;
      if (LOGGED_IN_ELSEWHERE.includes(result.reason)) {
        this.close();
        Dispatcher.dispatchEvent("login_elseLogin");
        return false;
      }
      this.showErrorTips(result.reason === MAINTENANCE ? "login_nettips4" : "login_nettips5");
    }
    printfNetLog("REQUEST", name, result);
    Dispatcher.dispatchEvent(name, result);
    return true;
  }

  private onReply({ session, result, ud }: IncomingReply) {
    this.settle(session, ({ name, onOk, onErr }) => {
      if (ud?.repError) {
        if (!onErr || onErr(ud) === true) published("RollTips")?.showError(ud);
      } else {
        printfNetLog("RESPONSE", name, result);
        onOk?.(result);
      }
    });
  }

  private startSendHartSchedule() {
    this.stopSendHartSchedule();
    this._curRecvHartTimeOutCount = 0;
    this._sendHartId = setInterval(() => {
      if (++this._curRecvHartTimeOutCount > MAX_SILENT_HEARTBEATS) {
        this.stopSendHartSchedule();
        this.onHeartbeatTimeOut();
      } else this.sendHeartbeat();
    }, HEARTBEAT_MS);
  }

  private stopSendHartSchedule() {
    clearInterval(this._sendHartId);
  }

  private sendHeartbeat(lostUpTo = this.possiblyLostUpTo) {
    if (!this._isLogged) return;
    const sentAt = monotonicNow();
    const onReply = ({ sendId, serverMs }: ReplyBody<"Heartbeat">) => {
      this.reciveId = sendId;
      this._netData.relinkTimes = 0;
      const receivedAt = monotonicNow();
      // Listeners that are created later during the login get this event late. By then the server's time would be
      // outdated, but not the difference between the clocks.
      if (serverMs)
        Dispatcher.dispatchEvent("network_serverTime", serverMs - receivedAt, receivedAt - sentAt);
      showReconnectWait(false);
      this.reportOutbox.removeSaved();
      this.failLostRequests(lostUpTo);
      this.clearRpcCB(sentAt);
    };
    this.sendMessage("Heartbeat", { reciveId: this.reciveId }, onReply, undefined, () => {});
  }

  /**
   * The server has resent all replies by now, so it never got the requests up to this number that are still pending.
   */
  private failLostRequests(lostUpTo: number) {
    if (lostUpTo === 0) return;
    this.possiblyLostUpTo = 0;
    for (const number of [...this._rpcCB.keys()])
      if (number <= lostUpTo) this.settle(number, ({ name, onFail }) => notifyNotSent(name, onFail));
  }

  /** Any packet shows that the server is alive. */
  private recvHeartbeat() {
    this._curRecvHartTimeOutCount = 0;
    showReconnectWait(false);
  }

  private onHeartbeatTimeOut() {
    pLog("心跳超时.....");
    showReconnectWait(true);
    this.nextStep(CLOSE_DELAY_S, () => {
      if (this._isClose) return;
      pLog("主动断开链接.....");
      this._wsClient.closeAndClear();
    });
  }

  /**
   * Drops requests that had already waited too long when the heartbeat was sent. Does nothing while some may have been
   * lost with the connection: `failLostRequests` drops those, and tells their callers.
   */
  private clearRpcCB(now: number) {
    if (this.possiblyLostUpTo > 0) return;
    if (now - this._lastClearTime < PURGE_INTERVAL_MS) return;
    this._lastClearTime = now;
    for (const [number, request] of this._rpcCB) {
      if (now - request.time > REPLY_AGE_MS) this.settle(number);
    }
  }

  /** Push with the session's data, sent after a login and after an accepted reconnect. */
  private SwitchConfirm(_event: string, body: RelinkData) {
    pLog("SwitchConfirm....");
    const isRelink = this._isRelink;
    if (isRelink) this._isLogged = true;
    this._isRelink = false;
    this._netData = { ...body, relinkTimes: this._netData.relinkTimes };
    this.reportOutbox.begin(body.intUid, body.reportStart);
    if (!isRelink && body.reportStart !== undefined) this.reciveId = 1;
    this._curRecvHartTimeOutCount = 0;
    if (isRelink) {
      this.possiblyLostUpTo = this.sessionId;
      retryStalledRequests();
    }
    // With 0, the reply to this heartbeat doesn't make older requests fail yet: the server may still be working on
    // them. The reply to the next one does.
    this.sendHeartbeat(0);
  }

  /** If the connection ends now. */
  get willReconnect() {
    return (this.hasSession || this.tries < LOGIN_RETRIES) && !this._isSelfClose;
  }

  private get tries() {
    return this._netData.relinkTimes ?? Number.POSITIVE_INFINITY;
  }

  private get hasSession() {
    return this._isLogged || this._isRelink;
  }

  /** Players who don't want to wait can return to the login screen (see `ReconnectCover`). */
  private Relink() {
    const { tries, hasSession } = this;
    if (tries === 0) this.lostAt = monotonicNow();
    if (!this.willReconnect || monotonicNow() - this.lostAt > MAX_OUTAGE_MS) {
      pLog("not relink ");
      const isLoss = !this._isSelfClose;
      this.forgetSession();
      if (isLoss) this.showErrorTips("login_nettips2");
      return;
    }
    if (!hasSession) this.forgetSession();
    this.nextStep(Math.min(tries, MAX_RELINK_DELAY_S), () => {
      this._netData.relinkTimes = tries + 1;
      pLog("开始重连.....", tries + 1);
      this._isRelink = hasSession;
      this.open(...this._address);
    });
    showReconnectWait(true);
  }

  private relinkBody() {
    const { srvHandle, secret, intUid } = this._netData;
    const proof = secret ? { secret } : typeof intUid === "number" ? { intUid } : {};
    return { srvHandle, ...proof, recvId: this.reciveId };
  }

  /** Event: the player is back at the login screen. The next login needs a new connection. */
  private NetWorkReset() {
    this.close();
  }

  private leave() {
    this._isClose = true;
    this.stopSendHartSchedule();
    this.forgetSession();
  }

  /** Pending requests get no reply. */
  private forgetSession() {
    clearTimeout(this._relinkSchedulerId);
    this._relinkSchedulerId = undefined;
    this._isRelink = false;
    this._isLogged = false;
    this._netData = {};
    ViewManager.buttonSpinners.forgetAll();
    this._rpcCB.clear();
    this.possiblyLostUpTo = 0;
  }

  private nextStep(delay: number, step: () => void) {
    clearTimeout(this._relinkSchedulerId);
    this._relinkSchedulerId = setTimeout(step, delay * 1000);
  }

  private showErrorTips(key: string) {
    Dispatcher.dispatchEvent("login_show_tips", this.NetDesc[key]);
  }
}

function notifyNotSent(name: string, onFail?: () => void) {
  if (onFail) onFail();
  else Dispatcher.dispatchEvent("network_sendmessage_fail", name);
}

function showReconnectWait(shown: boolean) {
  published("ViewManager")?.showReconnectWait(shown);
}

function pLog(message: string, ...values: unknown[]) {
  const now = new Date();
  const time = `${now.getHours()}:${now.getMinutes()}:${now.getSeconds()}`;
  const write = published("LoadingConfig")?.logFuc ?? console.log;
  write(`${time} NetWork:`, message, ...values);
}

function printfNetLog(kind: "SEND_MSG" | "REQUEST" | "RESPONSE", name: string, body: unknown) {
  if (!published("AppConfig")?.printMsg || name === "Heartbeat") return;
  const content = CONFIDENTIAL.includes(name) ? "…" : JSON.stringify(body);
  console.log("%c %s\n%s\n%s", "color:#669900;", kind, name, content);
}
