import { BaseModel, Dispatcher, ViewManager } from "#core";
import { host } from "#host";
import { LoadingPHPUtil, PHPUtil, type WebReply } from "#net";
import { LoadingConfig } from "../LoadingPackage/LoadingConfig";
import { AppConfig } from "../main/AppConfig";
import { globals } from "../main/globals";
import { AgentConfiger } from "./AgentConfiger";
import { FileDataType } from "./FileDataType";
import { LoginDesc } from "./LoginDesc";
import { LoginPhase } from "./LoginPhase";
import { isAccount, isServer, isServerList, readStoredJson, storeJson } from "./loginStorage";
import { serverNameOf } from "./serverStatusTexts";
import {
  groupServers,
  movedServer,
  type ServerGroup,
  type ServerListReply,
  type ServerRecord,
} from "./servers";
import { SDKUtil } from "./Utils/SDKUtil";

export interface Notice {
  status: number;
  title: string;
  subtitle?: string;
  /** A backslash followed by "n" starts a new line. */
  content: string;
  image_name?: string;
}

/**
 * Where the operators' notices appear, by `status`. Nothing shows those of `GameUpdates`; those with any other number
 * also appear at the login.
 */
export enum NoticeBoard {
  Login = 6,
  Game = 10,
  GameUpdates = 11,
}

/** Distance between the ports of one game server. */
const PORT_STEP = 100;
const PORT_COUNT = 10;
const FIRST_SECURE_PORT = 4000;
const FIRST_INSECURE_PORT = 2000;

/**
 * Developers select a test server with a number between `from` and `to`. The server's `unit_server` is `unit` plus the
 * last three digits of that number.
 */
const TEST_SERVERS = { from: 90_000, to: 99_000, unit: 99_000 };

/** The player's account, the game servers, the operators' notices, and how far the login has come. */
export class LoginModel extends BaseModel {
  /** From the login data that the game server has sent; 0 before that. */
  unit_serverIdFromServer = 0;
  gsMemberType?: unknown;
  _randPort = FIRST_INSECURE_PORT;
  _loginType: "ws" | "wss" = "ws";
  __recommendServerInfo: ServerRecord | null = null;
  __lastLoginServerInfo: ServerRecord | null = null;
  /** From the backend. Game servers check it. */
  accessToken = "";

  isMvLoginError = false;
  isVersionError = false;
  isChangeServer = false;
  isNewRole = false;
  noGuide = false;
  /** The game has received all of the player's login data. */
  hadEnterGame = false;
  /** By `monotonicNow`, when the data began to arrive. The game may read it much later. */
  playerDataTime = 0;
  /** Set a second after the main screen was first built, and never reset. */
  mainUIInited = false;
  moduleCheckFinished = false;

  private phase = LoginPhase.Login;
  private username = "";
  private token = "";
  private sessionTime: string | number = "";
  private serverVersion = 1;
  private serverList: Record<string, ServerRecord[]> = {};
  private groups: ServerGroup[] = [];
  private chosenServer: ServerRecord | null = null;
  private notices: Notice[] = [];

  override init() {
    this.testPort(AppConfig.isHttps());
    this.useNetTest(false);
  }

  /**
   * With `isTest` the client connects to the server for network tests instead of the chosen one. Pages with https and
   * mini-games only allow secure connections.
   */
  useNetTest(isTest: boolean) {
    globals.__NET_TEST__ = isTest || AppConfig.isNetTest;
    const isSecure = isTest || AppConfig.isHttps() || (LoadingConfig.isMiniGame() && !host.isSimulated);
    this._loginType = isSecure ? "wss" : "ws";
  }

  /** `getLoginPort` adds the server's `port` to the result. */
  testPort(isSecure: boolean) {
    this._randPort =
      (isSecure ? FIRST_SECURE_PORT : FIRST_INSECURE_PORT) +
      PORT_STEP * Math.floor(Math.random() * PORT_COUNT);
    this._loginType = isSecure ? "wss" : "ws";
    return this._randPort;
  }

  /** Has no effect if the player was sent back to the login screen meanwhile. */
  reach(phase: LoginPhase) {
    if (phase > this.phase && (this.hasPassedLogin || phase === LoginPhase.EnterRequested))
      this.setPhase(phase);
  }

  stopEntering() {
    this.setPhase(this.phase < LoginPhase.BuildingMainScreen ? LoginPhase.Login : LoginPhase.InGame);
  }

  goBack() {
    this.setPhase(LoginPhase.Login);
    this.hadEnterGame = false;
  }

  private setPhase(phase: LoginPhase) {
    this.phase = phase;
    globals.__ENTER_GAME__ = phase >= LoginPhase.BuildingMainScreen;
  }

  get hasPassedLogin() {
    return this.phase > LoginPhase.Login;
  }
  get isEntering() {
    return this.hasPassedLogin && this.phase < LoginPhase.InGame;
  }
  get hasPlayerData() {
    return this.phase >= LoginPhase.PlayerDataLoaded;
  }
  get hasLoadedAll() {
    return this.phase >= LoginPhase.AllLoaded;
  }
  /** @published */
  get hadClickEnterGame() {
    return this.hasPassedLogin && globals.__IS_RELEASE__;
  }

  getUserName() {
    return this.username;
  }

  /** The access token is valid for one account only. */
  setUserName(name = "") {
    if (name !== this.username) this.accessToken = "";
    this.username = String(name);
    LoadingPHPUtil.rpInfo.userName = this.username;
  }

  /** @published */
  getToken() {
    return this.token;
  }
  setToken(token = "") {
    this.token = token;
  }

  getSessionTime() {
    return this.sessionTime;
  }
  setSessionTime(time: string | number = "") {
    this.sessionTime = time;
  }

  /** @published */
  isTestAgent() {
    return globals.__AGENT_CODE__ === "test";
  }

  saveLastLoginUserInfo() {
    if (globals.__SDK_LOGIN__ || !this.username) return;
    storeJson(keyOf(FileDataType.LOGIN_LAST_LOGIN_ACCOUNT), { username: this.username });
  }

  getLoginServerInfo(): ServerRecord | null {
    const last = globals.__IS_RELEASE__ ? null : this.__lastLoginServerInfo;
    return this.chosenServer ?? last ?? this.__recommendServerInfo;
  }

  getLoginIp() {
    return this.getLoginServerInfo()?.ip;
  }

  getLoginPort() {
    const server = this.getLoginServerInfo();
    return server ? String(this._randPort + Number(server.port)) : "???";
  }

  getServerId() {
    return this.getLoginServerInfo()?.server_id ?? 0;
  }

  getUnitServerId() {
    return this.unit_serverIdFromServer || (this.getLoginServerInfo()?.unit_server ?? 0);
  }

  getRegUnitServerId() {
    const server = this.getLoginServerInfo();
    return server?.reg_unit_server ?? server?.unit_server ?? 0;
  }

  getServerName() {
    const server = this.getLoginServerInfo();
    return server ? serverNameOf(server) : "";
  }

  updateSelectedServer(server: ServerRecord | null | false) {
    this.chosenServer = server || null;
    if (!server) return;
    this.__lastLoginServerInfo = server;
    LoadingPHPUtil.rpInfo.uintServerId = server.unit_server;
    storeJson(keyOf(FileDataType.LOGIN_LAST_SEL_SERVER), server);
  }

  /** When another account is typed. */
  forgetServer() {
    this.chosenServer = this.__lastLoginServerInfo = this.__recommendServerInfo = null;
    storeJson(keyOf(FileDataType.LOGIN_LAST_SEL_SERVER), {});
    Dispatcher.dispatchEvent("login_chooseServer");
  }

  qucikChooseSrv(number: number) {
    const isTestServer = number > TEST_SERVERS.from && number < TEST_SERVERS.to;
    const unit = isTestServer ? TEST_SERVERS.unit + (number % 1000) : number;
    const server = Object.values(this.serverList)
      .flat()
      .findLast(({ unit_server }) => Number(unit_server) === unit);
    if (!server) return;
    this.updateSelectedServer(server);
    Dispatcher.dispatchEvent("login_chooseServer", isTestServer ? number : undefined);
  }

  readLastLoginServer() {
    this.__lastLoginServerInfo =
      readStoredJson(keyOf(FileDataType.LOGIN_LAST_SEL_SERVER), isServer) ?? this.__lastLoginServerInfo;
  }

  /** Usually the account's last server, or a new one for a new account. */
  updateRecommendServer(data: { serverInfo?: ServerRecord | [] | null } | undefined) {
    if (!data) return;
    const { serverInfo } = data;
    const isFound = !!serverInfo && !Array.isArray(serverInfo);
    this.__recommendServerInfo = isFound ? recommendedRecordOf(serverInfo) : null;
    if (isFound) LoadingPHPUtil.rpInfo.uintServerId = serverInfo.unit_server;
    Dispatcher.dispatchEvent("login_chooseServer", isFound ? { serverInfo } : undefined);
  }

  getServerVersion() {
    return this.serverVersion;
  }

  getMappingMD5() {
    return "1";
  }

  getServerGroups() {
    return this.groups.map(({ servers }) => servers);
  }

  getServerGroupsName() {
    return this.groups.map(({ name }) => name);
  }

  /** @published */
  getGroupNum() {
    return this.groups.length;
  }

  updateServerList(reply: ServerListReply | undefined) {
    if (!reply) return;
    const version = Number(reply.serverVersion);
    if (version && version !== this.serverVersion) {
      this.serverVersion = version;
      this.serverList = reply.serverList ?? {};
      storeJson(keyOf(FileDataType.LOGIN_SERVER_LIST), reply);
    }
    this.groups = groupServers(this.serverList, reply, {
      region: LoginDesc.Login_desc5,
      fresh: LoginDesc.login_newServer,
      own: LoginDesc.login_userServer,
    });
    this.chosenServer = this.currentEntryOf(this.chosenServer);
    this.__lastLoginServerInfo = this.currentEntryOf(this.__lastLoginServerInfo);
    Dispatcher.dispatchEvent("login_serverListUpdated");
  }

  /** Since it was chosen, the server may have opened, closed or been merged. */
  private currentEntryOf(server: ServerRecord | null) {
    const listed = this.groups
      .flatMap(({ servers }) => servers)
      .find(({ server_id }) => server_id === server?.server_id);
    return listed ?? server;
  }

  /** Platforms with their own login remember the account themselves. */
  readSavedServerInfo() {
    if (globals.__SDK_LOGIN__) return;
    const { username } = readStoredJson(keyOf(FileDataType.LOGIN_LAST_LOGIN_ACCOUNT), isAccount) ?? {};
    if (username && !this.username) this.setUserName(username);
    this.updateServerList(readStoredJson(keyOf(FileDataType.LOGIN_SERVER_LIST), isServerList));
  }

  setNotice({ data }: WebReply) {
    this.notices = Object.values(data ?? {});
  }

  getNotice(board: NoticeBoard) {
    const isOnBoard = ({ status }: Notice) =>
      board === NoticeBoard.Login ? !(Number(status) in gameBoards) : Number(status) === board;
    return this.notices.filter(isOnBoard);
  }

  setShareInfo() {
    const platform = AgentConfiger.getRealAgent();
    const playerId = PHPUtil.PlayerModel?.userid;
    const server = this.getUnitServerId();
    const query = {
      platform: platform || "default",
      userName: this.username || "default",
      playerId: playerId || -1,
      unitServer: server || -1,
      uuid: `${server || -1}_${playerId || -1}_`,
    };
    SDKUtil.setShareInfo({
      platform,
      userName: this.username,
      playerId,
      unit_server: server,
      sharePicPath: AgentConfiger.sharePicPath,
      picNum: 11,
      p7_extrasParams: Object.entries(query)
        .map(([name, value]) => `&${name}=${encodeURIComponent(value)}`)
        .join(""),
    });
  }

  getIsShowCustomerservic() {
    if ((SDKUtil.isIos() || SDKUtil.isDouYinIos()) && SDKUtil.isVerifyApp()) return false;
    return Number(LoadingConfig.getVerData?.extend?.customerQuestion ?? 1) === 1;
  }

  openCustomerservic() {
    if (LoadingConfig.isOverseasGame()) SDKUtil.openCustomerservic();
    else if (!SDKUtil.openService()) ViewManager.open("ServiceCommitTipsView");
  }

  openLoginView(args?: object) {
    this.unit_serverIdFromServer = 0;
    // The access token may be days old. For a typed account a new one can be requested at any time, but an SDK provides
    // a login only when the client starts.
    if (!globals.__SDK_LOGIN__) this.accessToken = "";
    ViewManager.open("LoginView", args);
  }
}

const gameBoards = { [NoticeBoard.Game]: true, [NoticeBoard.GameUpdates]: true };

/**
 * If the account's character is from a server that was merged into this one, returns the record of that merged server
 * instead.
 */
function recommendedRecordOf(server: ServerRecord): ServerRecord {
  const { merged_info, roleInfo } = server;
  const mergedServer =
    roleInfo && Object.values(merged_info ?? []).find(({ server_id }) => server_id === roleInfo.server_id);
  const record = mergedServer ? { ...movedServer(server, mergedServer), roleInfo } : server;
  return { ...record, name: String(record.name ?? "").split("_")[0]! };
}

/** Several channels' games may run on one device. */
function keyOf(name: FileDataType) {
  return `${name}_${AgentConfiger.getRealAgent()}`;
}
