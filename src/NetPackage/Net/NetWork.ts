import { Dispatcher, ViewManager } from "#core";
import { Clock, isWithinTap, monotonicNow, published, retryStalledRequests } from "#engine";
import type { ReplyBody, RequestBody, RequestName } from "../messages";
import { ReportOutbox } from "./ReportOutbox";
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
    /** Ends the game with this word. */
    login_show_tips: [text: string];
    /** The request of this name couldn't be sent. */
    network_sendmessage_fail: [name: string];
    /** Milliseconds that the server is ahead of the device at least, and by how many more it may be. */
    network_serverTime: [ahead: number, doubt: number];
  }
}

const HEARTBEAT_MS = 2000;
/** Heartbeats without any packet from the server that are put up with. */
const SILENT_HEARTBEATS = 3;
const CLOSE_DELAY_S = 0.2;
const RELINK_TRIES = 6;
/** Who has watched for so long sees no further try. */
const LONGEST_LOSS_S = 30;
/** Who has watched for less than this gets more tries. */
const SHORTEST_LOSS_S = 10;
/** A request without reply is forgotten when the next purge finds it this old. */
const REPLY_AGE_MS = 30_000;
const PURGE_INTERVAL_MS = 50_000;
/** Seconds after which who has tapped wants to see that it was heard. */
const PATIENCE_S = 0.4;

/** Reasons of "CloseClient". */
const LOGGED_IN_ELSEWHERE = [6, 13];
const MAINTENANCE = 5;
/** Code of "Error" for an account that the operators have locked. */
const ACCOUNT_LOCKED = 209;

/** Their bodies carry what proves who the player is, and stay out of the log. */
const CONFIDENTIAL = ["ConnectHost", "SwitchConfirm", "Challenge", "StartAuth", "DoLogin"];

export type OnReply<Name = unknown> = (body: ReplyBody<Name>) => void;
/** Gets the reply's error; the answer true asks for the standard toast as well. */
export type OnError = (error: PackageExtension) => unknown;

interface PendingRequest {
  name: string;
  /** A tap has sent it. */
  isTapped: boolean;
  body?: object;
  onOk?: (body: any) => void;
  onErr?: OnError;
  onFail?: () => void;
  time: number;
  /** Wait until it is over, whatever comes of it. */
  waiting?: (() => void)[];
}

/** What the server wants to hear from a client that comes back after a loss. */
interface RelinkData {
  srvHandle?: number;
  secret?: string;
  intUid?: number;
  /** The number before those of what the player earns until the next login. Only some servers name one. */
  words?: number;
  /** Tries made since the server sent this. */
  relinkTimes?: number;
}

/**
 * The line to the game server: numbers requests and finds the callbacks of their replies, raises pushes
 * as events, notices when the server has fallen silent and takes up the session again.
 */
export class NetWork {
  static _instance?: NetWork;

  /** Owner of the handlers on the event bus. */
  readonly name = "NetWork";
  /** Texts for the player; the login flow hands them over. */
  NetDesc: Record<string, string> = {};
  isInitSproto = false;
  /** Number of the last request; it also counts those without a reply. */
  sessionId = 1;
  /** How far the client has heard, as the server counts; it learns from it what a relinked client has missed. */
  reciveId = 1;
  /** What must reach the server, if need be after the next login. */
  readonly reportOutbox = new ReportOutbox();

  private _sproto?: Sproto;
  private _client_request?: RequestBuilder;
  private _rpcCB = new Map<number, PendingRequest>();
  /** Requests up to this number left over a line that was lost since; some may never have arrived. */
  private possiblyLostUpTo = 0;
  private _lastClearTime = 0;
  private _wsClient = new WebSocketClient();
  private _address: [address: string, port: string | number, protocol: string] = ["", "", "ws"];

  private _isClose = true;
  /** The first message is still to be sent on this socket. */
  private isFirstOpen = true;
  private _isLogged = false;
  /** The next close was asked for: no relink, no message. */
  private _isSelfClose = false;

  private _isRelink = false;
  private _netData: RelinkData = {};
  /** The next step after a loss: the forced close or a relink try. Not on the frame clock: a hidden page has no frames. */
  private _relinkSchedulerId?: ReturnType<typeof setTimeout>;
  private _sendHartId?: ReturnType<typeof setInterval>;
  private _curRecvHartTimeOutCount = 0;
  /** When the loss was noticed, by the frame clock: it stands still while the device sleeps, or the page is hidden. */
  private _lostAt = 0;

  static get getInstance() {
    return (NetWork._instance ??= new NetWork());
  }

  /** Sends a request and answers its number. */
  static send<Name extends RequestName>(
    name: Name,
    body?: RequestBody<Name>,
    onOk?: OnReply<Name>,
    onErr?: OnError,
    onFail?: () => void,
    word?: number,
  ) {
    const number = NetWork.getInstance.sendMessage(name, body, onOk, onErr, onFail, word);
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

  /** Of the messages that this client knows. */
  get protocolVersion() {
    return this._sproto?.version;
  }

  /** Called again whenever the event bus has been cleared. */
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

  /** Enters a server anew; a session that was being relinked is given up. */
  connect(address: string, port: string | number = "", protocol = "ws") {
    if (!this._wsClient.isConected()) {
      this.leave();
      this._isSelfClose = false;
    }
    this.open(address, port, protocol);
  }

  /**
   * Tells what a player has earned before, and nobody has answered. To be said before the login, which ends the fights that
   * were open. What comes of it stands in the login's data.
   */
  resendReports(playerId: number) {
    for (const { number: word, name, body } of this.reportOutbox.unacknowledgedOf(playerId)) {
      const settle = () => this.reportOutbox.acknowledge(word, playerId);
      const number = this.sendMessage(name, body, settle, settle, () => {}, word);
      // This version of the game has no such message any more.
      if (!this.isPending(number)) settle();
    }
  }

  /** Ends the connection, and with it the session. How long the line itself takes to end concerns nobody any more. */
  close() {
    pLog(" self close");
    this.leave();
    this._isSelfClose = true;
    this._wsClient.closeAndClear();
    showReconnectWait(false);
  }

  /**
   * `onOk` gets the reply's body, `onErr` the error in its place. `onFail` is called at once when the request can't be
   * sent, and after a relink when the lost line has swallowed it. Without any of them the server is asked for no reply,
   * unless a tap sends the request: while that waits, the same from another tap isn't sent again, but hears the reply.
   * `word` is the number of what the player has earned.
   */
  sendMessage(
    name: string,
    body?: object,
    onOk?: (body: any) => void,
    onErr?: OnError,
    onFail?: () => void,
    word?: number,
  ) {
    const isTapped = isWithinTap();
    const earlier = isTapped && this.tappedBefore(name, body);
    if (earlier) {
      Object.assign(earlier.request, { onOk, onErr, onFail });
      return earlier.number;
    }
    const number = ++this.sessionId;
    const expectsReply = isTapped || onOk !== undefined || onErr !== undefined;
    if (this.canSend(name)) {
      const ud = { recvId: this.reciveId, word };
      const packet = this._client_request?.(name, body, expectsReply ? number : undefined, ud);
      if (packet) {
        const request = { name, isTapped, body, onOk, onErr, onFail, time: monotonicNow() };
        if (expectsReply) this._rpcCB.set(number, request);
        if (isTapped) ViewManager.loadingSign.expect(request, PATIENCE_S);
        this._wsClient.send(packet);
        return number;
      }
    }
    notSent(name, onFail);
    return number;
  }

  /** What another tap has asked for already, in the same words. */
  private tappedBefore(name: string, body?: object) {
    const words = JSON.stringify(body);
    for (const [number, request] of this._rpcCB)
      if (request.isTapped && request.name === name && JSON.stringify(request.body) === words)
        return { number, request };
    return undefined;
  }

  /** Whether a request still waits for its reply. */
  isPending(number: number) {
    return this._rpcCB.has(number);
  }

  /** Settles once a request has been answered, or given up. */
  whenAnswered(number: number) {
    return new Promise<void>((resolve) => {
      const request = this._rpcCB.get(number);
      if (request) (request.waiting ??= []).push(resolve);
      else resolve();
    });
  }

  /** Nothing comes for a request any more, once its caller has heard what has. */
  private settle(number: number, tellCaller = (_request: PendingRequest) => {}) {
    const request = this._rpcCB.get(number);
    if (!request) return;
    this._rpcCB.delete(number);
    try {
      tellCaller(request);
    } finally {
      ViewManager.loadingSign.forget(request);
      for (const resolve of request.waiting ?? []) resolve();
    }
  }

  /** The bodies of all requests of a name that still wait for their replies. */
  pendingBodies(name: string) {
    return [...this._rpcCB.values()].filter((request) => request.name === name).map(({ body }) => body);
  }

  /** The device has lost its network: the player learns of it before the heartbeat does. */
  onNetworkLost() {
    if (this._wsClient.isConected()) showReconnectWait(true);
  }

  /** For the developers' test screen: a packet with a full header, sent and read back. */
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

  /** Introduces the client once both the socket is open and the schema is there. */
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

  /** A server that names the stay's `words` numbers all that it sends, but for what takes up a session and keeps it alive. */
  private count(packet?: DispatchResult) {
    if (this._netData.words === undefined) return;
    const name = packet?.replay === "REQUEST" ? packet.name : this._rpcCB.get(packet?.session ?? 0)?.name;
    if (name !== "SwitchConfirm" && name !== "Heartbeat") this.reciveId++;
  }

  /** The answer is false when the push ends the connection's life. */
  private onPush({ name, result }: IncomingRequest) {
    if (name === "Login_PlayerData") this._isLogged = true;
    else if (name === "Error") {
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
      if (++this._curRecvHartTimeOutCount > SILENT_HEARTBEATS) {
        this.stopSendHartSchedule();
        this.onHeartbeatTimeOut();
      } else this.sendHeartbeat();
    }, HEARTBEAT_MS);
  }

  private stopSendHartSchedule() {
    clearInterval(this._sendHartId);
  }

  private sendHeartbeat(doubtful = this.possiblyLostUpTo) {
    if (!this._isLogged) return;
    const sentAt = monotonicNow();
    const alive = ({ sendId, serverMs }: ReplyBody<"Heartbeat">) => {
      this.reciveId = sendId;
      const heardAt = monotonicNow();
      // Who is late on the way in hears this again, whenever that is.
      if (serverMs) Dispatcher.dispatchEvent("network_serverTime", serverMs - heardAt, heardAt - sentAt);
      showReconnectWait(false);
      this.giveUp(doubtful);
      this.clearRpcCB(sentAt);
    };
    this.sendMessage("Heartbeat", { reciveId: this.reciveId }, alive, undefined, () => {});
  }

  /** By now the server has sent again what it had for us: whatever still waits has never reached it. */
  private giveUp(doubtful: number) {
    if (doubtful === 0) return;
    this.possiblyLostUpTo = 0;
    for (const number of [...this._rpcCB.keys()])
      if (number <= doubtful) this.settle(number, ({ name, onFail }) => notSent(name, onFail));
  }

  /** Any packet is a sign of life. */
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
   * Only what a living server leaves unanswered is forgotten: whoever asked over a lost line is still to be told. What
   * was young when the server was asked may have its reply on the way, however long the device has slept since.
   */
  private clearRpcCB(now: number) {
    if (this.possiblyLostUpTo > 0) return;
    if (now - this._lastClearTime < PURGE_INTERVAL_MS) return;
    this._lastClearTime = now;
    for (const [number, request] of this._rpcCB) {
      if (now - request.time > REPLY_AGE_MS) this.settle(number);
    }
  }

  /** Push: the player was moved to another service, or a relink was accepted. */
  private SwitchConfirm(_event: string, body: RelinkData) {
    pLog("SwitchConfirm....");
    const isRelink = this._isRelink;
    if (isRelink) this._isLogged = true;
    this._isRelink = false;
    this._netData = { ...body };
    this.reportOutbox.begin(body.intUid, body.words);
    if (!isRelink && body.words !== undefined) this.reciveId = 1;
    this._curRecvHartTimeOutCount = 0;
    if (isRelink) {
      this.possiblyLostUpTo = this.sessionId;
      retryStalledRequests();
    }
    // This one settles no doubt yet: the server may still be at work on a request.
    this.sendHeartbeat(0);
  }

  private Relink() {
    if (!this._isLogged || this._isSelfClose) {
      pLog("not relink ");
      const isLoss = !this._isSelfClose;
      this.forgetSession();
      if (isLoss) this.showErrorTips("login_nettips2");
      return;
    }
    const tries = this._netData.relinkTimes ?? 0;
    if (tries === 0) this._lostAt = Clock.now();
    const watched = Clock.now() - this._lostAt;
    if (watched > LONGEST_LOSS_S || (tries >= RELINK_TRIES && watched > SHORTEST_LOSS_S)) {
      pLog("_curRecvHartTimeSec time out ");
      this.forgetSession();
      this.showErrorTips("login_nettips2");
      return;
    }
    this.nextStep(Math.min(tries, RELINK_TRIES - 1), () => {
      this._netData.relinkTimes = tries + 1;
      pLog("开始重连.....", tries + 1);
      this._isRelink = true;
      this.open(...this._address);
    });
    showReconnectWait(true);
  }

  private relinkBody() {
    const { srvHandle, secret, intUid } = this._netData;
    const proof = secret ? { secret } : typeof intUid === "number" ? { intUid } : {};
    return { srvHandle, ...proof, recvId: this.reciveId };
  }

  /** Event: the player is back at the login screen. The next entry needs a line of its own, also if this one still stands. */
  private NetWorkReset() {
    this.close();
  }

  private leave() {
    this._isClose = true;
    this.stopSendHartSchedule();
    this.forgetSession();
  }

  /** Whoever connects next starts afresh. Requests that were under way will get no reply any more. */
  private forgetSession() {
    clearTimeout(this._relinkSchedulerId);
    this._relinkSchedulerId = undefined;
    this._isRelink = false;
    this._isLogged = false;
    this._netData = {};
    for (const request of this._rpcCB.values()) ViewManager.loadingSign.forget(request);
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

function notSent(name: string, onFail?: () => void) {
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

/** Every message but the heartbeat, for developers who have switched it on. */
function printfNetLog(kind: "SEND_MSG" | "REQUEST" | "RESPONSE", name: string, body: unknown) {
  if (!published("AppConfig")?.printMsg || name === "Heartbeat") return;
  const content = CONFIDENTIAL.includes(name) ? "…" : JSON.stringify(body);
  console.log("%c %s\n%s\n%s", "color:#669900;", kind, name, content);
}
