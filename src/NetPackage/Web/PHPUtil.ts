/*
 * Builds the backend requests for server lists, payments, player data, feedback, gift codes and
 * invitations. Methods collect their parameters from the models in the static fields, and most
 * pass them to the module's `send`, which adds address, key and time before `HttpUtil` takes over.
 * Replies come back through `onSuccess` or `onFailed`; some methods first update a model, the
 * loading configuration or a stored flag. `LoginModel` must be set before nearly all calls, while
 * the other models may be missing. Only the server list is shared between callers, through
 * `listRequest`.
 */
import { FileCacheManager } from "#core";
import { monotonicNow } from "#engine";
import { globals } from "../../main/globals";
import { settings } from "../../settings";
import { HttpUtil } from "./HttpUtil";
import { HttpActionType } from "./PHPType";
import { RPUtil } from "./RPUtil";
import { laterClasses } from "./start/classesOfLaterBundles";
import { ReportStepType } from "./start/LoadingPHPType";
import { LoadingPHPUtil } from "./start/LoadingPHPUtil";
import {
  type HttpRequestOptions,
  isSuccess,
  TIMED_OUT,
  type WebParams,
  type WebReply,
} from "./start/SignedHttpClient";

type OnReply = (reply: WebReply) => void;

export interface WebHandlers {
  onSuccess?: OnReply;
  onFailed?: OnReply;
}

/**
 * Shared by the server list and the recommended server; the latter ignores `forceGetServerList`.
 */
interface ServerListOptions extends WebHandlers {
  /** Request the whole list, even if the client's version of it is current. */
  forceGetServerList?: boolean;
  /**
   * Sends an empty hash instead of the model's, so that the client doesn't claim to have a mapping
   * list.
   */
  forceGetMappingList?: boolean;
  /**
   * By default the login model's user name.
   */
  username?: string;
}

/**
 * Kept after the reply has arrived, so that a caller shortly afterwards can still use the same
 * promise.
 */
interface ListRequest {
  account: string;
  isRunning: boolean;
  reply: Promise<WebReply>;
}

interface VersionOptions extends WebHandlers {
  /** Send the app's version instead of that of the game's code. */
  isAppVersion?: boolean;
}

/**
 * Apart from the version flag and the handlers, these fields go to the backend under their names
 * here, so renaming one changes the request.
 */
interface PaymentOrder extends VersionOptions {
  product_id: unknown;
  product_name: string;
  product_num?: number;
  money_num: number;
  order_expand?: unknown;
}

/**
 * Except for the picture and the handlers, the fields are sent under these names.
 */
interface FeedbackUpload extends WebHandlers {
  qq?: string;
  phone?: string;
  title: string;
  content: string;
  /** The picture. */
  path?: Uint8Array;
}

/** The parts of the game's models that requests read or update. */
interface Models {
  login: {
    unit_serverIdFromServer: number;
    gsMemberType?: unknown;
    getUserName(): string;
    getServerId(): number;
    getUnitServerId(): number;
    getServerVersion(): number;
    getMappingMD5(): string;
    updateServerList(data: any): void;
    updateRecommendServer(data: any): void;
  };
  player: {
    userid: number | string;
    username: string;
    sex: number;
    level: number;
    head: unknown;
    createMS: number;
    getStatByType(type: number): number;
  };
  role: { combat?: unknown; getShowCombat(): string };
  bless: { vipLevel: number };
  guild: { getGuildId(): unknown; getGuildName(): string };
}

/**
 * Counted from the start of a request, not from its reply.
 */
const SERVER_LIST_MS = 1000;
/** A value of `StatType`. */
const TOTAL_PAID = 6;
/** Types of problem report. */
const PLAYER_REPORT = 1;
/**
 * Used while there is no player id, that is, before a character is loaded.
 */
const LOGIN_REPORT = 4;

/** Tries in quick succession help if a single request is lost, but not during a longer interruption. */
const THREE_TRIES = { retryTimes: 3, retryDelay: 1 };

/** Requests to the web backend, from the login on. */
export class PHPUtil {
  /**
   * Has no default: set it before any request that needs the user name or the server.
   */
  static LoginModel: Models["login"];
  /** These are undefined until the game starts. */
  static PlayerModel?: Models["player"];
  static PlayerRoleModel?: Models["role"];
  static BlessModel?: Models["bless"];
  static GuildModel?: Models["guild"];
  static ServerTimeModel?: unknown;

  /** When the last request for the list began. */
  static getServerListTime = 0;
  /**
   * Only the latest one. When another account's request replaces it, the earlier request still
   * answers its own callers.
   */
  private static listRequest?: ListRequest;

  /**
   * Callers for the same account share a request while it is running or less than a second old.
   * With calls at 0, 700 and 1200 ms, the second joins the first; the third does so only if the
   * first is still running, and otherwise starts a new request. Callers who join get the reply to
   * the first caller's options.
   */
  static getServerList(options: ServerListOptions = {}) {
    const last = PHPUtil.listRequest;
    const isRecent = monotonicNow() - PHPUtil.getServerListTime < SERVER_LIST_MS;
    const isShared = last?.account === accountOf(options) && (isRecent || last.isRunning);
    const { reply } = isShared ? last : PHPUtil.startListRequest(options);
    // Handlers run asynchronously even if the shared reply is already there, so callers can rely
    // on the same order in both cases.
    void reply.then((reply) => callHandlers(reply, options));
  }

  /**
   * The stored promise settles only after the model has been updated, so handlers of all callers
   * find the new list in `LoginModel`.
   */
  private static startListRequest(options: ServerListOptions) {
    const account = accountOf(options);
    const request: ListRequest = {
      account,
      isRunning: true,
      reply: fetchServerList(options).then((reply) => {
        // `request` is already assigned here, although this callback is part of its initializer:
        // promise callbacks never run before the current code has finished.
        request.isRunning = false;
        // A failure is passed on as a value and leaves the model unchanged. It is shared for the
        // rest of the second like a success.
        if (!isSuccess(reply)) return reply;
        LoadingPHPUtil.reportStep(ReportStepType.GET_SERVER_LIST);
        // The player may have typed another account meanwhile, which has its own list.
        if (account === accountOf(options)) PHPUtil.LoginModel.updateServerList(reply.data);
        return reply;
      }),
    };
    PHPUtil.getServerListTime = monotonicNow();
    PHPUtil.listRequest = request;
    return request;
  }

  static getRecommendServer({ username, forceGetMappingList, onSuccess, onFailed }: ServerListOptions = {}) {
    LoadingPHPUtil.reportStep(ReportStepType.GET_RECOMMEND_SERVER_START);
    send(HttpActionType.GET_RECOMMEND_SERVER, {
      params: {
        appVersion: globals.__APP_VERSION__,
        platform: agent(),
        username: username ?? userName(),
        mappingMD5: forceGetMappingList ? "" : PHPUtil.LoginModel.getMappingMD5(),
      },
      // The model is updated before the caller's handler runs, which may therefore read the
      // recommendation from it.
      onSuccess(reply) {
        PHPUtil.LoginModel.updateRecommendServer(reply.data);
        LoadingPHPUtil.reportStep(ReportStepType.GET_RECOMMEND_SERVER);
        onSuccess?.(reply);
      },
      onFailed,
    });
  }

  /** Sent even while an earlier request is running, because each caller needs a reply. */
  static getNotice({ isAppVersion, ...handlers }: VersionOptions) {
    // The handlers were split from `isAppVersion` because the rest is spread into the request's
    // options.
    const params = { appVersion: version(isAppVersion), platform: agent(), unit_server: unitServer() };
    send(HttpActionType.GAME_NOTICE, { params, ...THREE_TRIES, filterRepeat: false, ...handlers });
  }

  /** Has the backend check the player's login. */
  static mvLogin(fields: WebParams, onSuccess?: OnReply, onFailed?: OnReply) {
    // Goes to the login address instead of `centerURL`. The caller's fields come last in the
    // parameters and so win over the three defaults. Three tries are set for games that aren't
    // overseas versions.
    send(HttpActionType.MVLOGIN, {
      ip: laterClasses.AgentConfiger.loginURL,
      params: {
        platform: agent(),
        channel_id: globals.__CHANNEL_ID__,
        app_id: laterClasses.AgentConfiger.getRealGameId(),
        ...fields,
      },
      ...(laterClasses.LoadingConfig.isOverseasGame() ? {} : THREE_TRIES),
      filterRepeat: false,
      onSuccess,
      onFailed,
    });
  }

  /** Several order ids may be requested at the same time. */
  static mvOrder({ isAppVersion, onSuccess, onFailed, ...order }: PaymentOrder) {
    // The order's fields are spread first, so the entries after them win if names are equal, and a
    // missing `product_num` becomes 1. Values from `PlayerModel` and `BlessModel` are undefined
    // before the game starts.
    send(HttpActionType.GET_ORDER_ID, {
      ip: laterClasses.AgentConfiger.orderURL,
      isGet: true,
      params: {
        ...order,
        product_num: order.product_num ?? 1,
        appVersion: version(isAppVersion),
        platform: agent(),
        player_id: PHPUtil.PlayerModel?.userid,
        money_type: 1,
        unit_server_id: unitServer(),
        username: userName(),
        identity: RPUtil.getDeviceId(),
        phone_type: RPUtil.getDeviceModel(),
        phone_system: globals.ENGINE_TARGET_PLATFORM,
        gold_tag_ver: globals.__SCRIPT_VERSION__,
        app_ver: globals.__APP_VERSION__,
        career: 1,
        game_ver: globals.__ENGINE_VERSION__,
        net_type: RPUtil.getNetType(),
        package_name: RPUtil.getPackageName(),
        player_level: PHPUtil.PlayerModel?.level,
        screen_height: RPUtil.getSscreenHeight() || "-1",
        screen_width: RPUtil.getSreenWidth() || "-1",
        vip_level: PHPUtil.BlessModel?.vipLevel,
        total_pay: PHPUtil.PlayerModel?.getStatByType(TOTAL_PAID),
        os_ver: RPUtil.getOsVer(),
      },
      filterRepeat: false,
      onSuccess,
      onFailed,
    });
  }

  /** The character's data for the server list. */
  static updatePlayer(handlers: WebHandlers = {}) {
    const { LoginModel, PlayerModel, PlayerRoleModel } = PHPUtil;
    // Without a player or a server id from the backend there is nothing to store. Neither handler
    // is called then, nor after the check of the combat power below.
    if (!PlayerModel?.userid || !LoginModel.unit_serverIdFromServer) return;
    // Undefined if the role model is missing, which `Number` also turns into NaN. So "350" and a
    // missing value are sent, while "0" stops the update.
    const combat = PlayerRoleModel?.getShowCombat();
    // A large combat power is a text with a unit, such as "27.1万". `Number` turns it into NaN, which passes this check.
    if (Number(combat) <= 0) return;
    send(HttpActionType.UPDATE_PLAYER, {
      params: {
        osCode: globals.ENGINE_TARGET_PLATFORM,
        platform: agent(),
        identity: RPUtil.getImeiOrIdfa(),
        mac: RPUtil.getDeviceId(),
        username: userName(),
        serverId: LoginModel.getServerId(),
        unitServerId: unitServer(),
        combat,
        playerId: PlayerModel.userid,
        name: PlayerModel.username,
        sex: PlayerModel.sex,
        level: PlayerModel.level,
        photo: PlayerModel.head,
        isMain: 1,
        camp: 1,
      },
      ...handlers,
    });
  }

  /**
   * Here `appVersion` carries the version of the game's code, unlike in the server list requests.
   */
  static getRechargeInfo(handlers: WebHandlers) {
    send(HttpActionType.GET_GOLD_TAG, {
      params: {
        appVersion: globals.__SCRIPT_VERSION__,
        osCode: globals.ENGINE_TARGET_PLATFORM,
        platform: agent(),
        username: userName(),
      },
      ...handlers,
    });
  }

  /** To customer service. */
  static commitProblem({ path: picture, onSuccess, onFailed, ...problem }: FeedbackUpload) {
    // `time` is set here because the upload with a picture bypasses the module's `send`, which
    // would otherwise add it. For a report without picture, this value replaces the one from
    // `send`.
    const params = {
      ...problem,
      email: "1",
      wechat: "1",
      source: PHPUtil.LoginModel.gsMemberType,
      platform: agent(),
      type: playerId() === "" ? LOGIN_REPORT : PLAYER_REPORT,
      playerId: playerId(),
      playerName: PHPUtil.PlayerModel?.username,
      unitServer: unitServer(),
      username: userName(),
      device: RPUtil.getDeviceModel(),
      identity: RPUtil.getImeiOrIdfa(),
      versions: `${globals.__APP_VERSION__}--${globals.__SCRIPT_VERSION__}`,
      time: Date.now(),
    };
    // Without a picture the report is an ordinary GET request.
    if (!picture) {
      send(HttpActionType.FEED_BACK, { isGet: true, params, onSuccess, onFailed });
      return;
    }
    // The file takes up the whole body, so the parameters travel in the query, signed with the
    // same key. This way doesn't pass through `HttpUtil.send`, so the common device data isn't
    // added.
    const { centerURL, logkey } = laterClasses.AgentConfiger;
    const query = HttpUtil.getFormatedURLData(params, logkey).sign;
    void HttpUtil.sendPostFile(`${centerURL}${HttpActionType.FEED_BACK}?${query}`, picture).then((reply) =>
      callHandlers(reply, { onSuccess, onFailed }),
    );
  }

  /**
   * Before the game starts the player id is empty, and only the user name and the device identify
   * whose reports are wanted.
   */
  static getProblems(handlers: WebHandlers) {
    const params = { playerId: playerId(), username: userName(), identity: RPUtil.getImeiOrIdfa() };
    send(HttpActionType.FEED_BACK_MY, { isGet: true, params, ...handlers });
  }

  /** Marks the reply to a problem report as read. */
  static upReadProblemsTag({ id, ...handlers }: WebHandlers & { id: number }) {
    // `id` belongs to the parameters; left among the handlers, it would be spread into the
    // request's options.
    const params = {
      id,
      playerId: playerId(),
      unitServer: unitServer(),
      username: userName(),
      identity: RPUtil.getImeiOrIdfa(),
    };
    send(HttpActionType.FEED_BACK_UPDATE, { isGet: true, params, ...handlers });
  }

  /** @published */
  static getCertificationState({
    identity,
    name,
    ...handlers
  }: WebHandlers & { identity: string; name: string }) {
    // `username` is joined with the agent, as in "anna_12" for the user "anna" and the agent "12",
    // whereas `user_id` is the plain name.
    send(HttpActionType.IDENTITY_CARD, {
      params: {
        identity,
        name,
        area_code: "CN",
        osCode: globals.ENGINE_TARGET_PLATFORM,
        platform: agent(),
        project: settings.identityProject,
        type: 3,
        unit_server: unitServer(),
        username: `${userName()}_${agent()}`,
        game_channel_id: laterClasses.SDKUtil.getChannelId(),
        user_id: userName(),
      },
      ...handlers,
    });
  }

  /**
   * Several gift codes may be redeemed at the same time. After a time-out the request is sent once more: the gift may
   * have been sent, and the backend recognises the request by its time.
   */
  static handleActivationCode(type: string, code: string, onSuccess?: OnReply, onFailed?: OnReply) {
    // Built once for both tries, so the second carries the same `time`. It replaces the fresh time
    // that `send` would add, by which the backend would see a different request.
    const params = {
      osCode: globals.ENGINE_TARGET_PLATFORM,
      platform: agent(),
      project: settings.giftCodeProject,
      username: userName(),
      unitServer: unitServer(),
      playerId: playerId(),
      time: Date.now(),
      type,
      code,
    };
    // The parameter hides the method's `onFailed`, so each try gets its own failure handler.
    const redeem = (onFailed?: OnReply) =>
      send(HttpActionType.ACTIVATION, { params, filterRepeat: false, onSuccess, onFailed });
    // Only the first try looks for a time-out; the second has the caller's handler directly, so
    // there is no third. After a time-out and then a success, the caller sees just `onSuccess`.
    // Any other failure of the first try is reported at once.
    redeem((failure) => (failure.data === TIMED_OUT ? redeem(onFailed) : onFailed?.(failure)));
  }

  /** For statistics, once per channel. @published */
  static deviceActivition() {
    // Contains device and channel, so the same device is counted again when the game runs under
    // another channel.
    const flag = `deviceActivition_${RPUtil.getDeviceId()}_${globals.__CHANNEL_ID__}`;
    if (FileCacheManager.getIntForKey(flag, 0, false, true) === 1) return;
    send(HttpActionType.DEVICE_ACTIVATION, {
      params: {
        osCode: globals.ENGINE_TARGET_PLATFORM,
        platform: agent(),
        channelId: globals.__CHANNEL_ID__,
        appVer: globals.__APP_VERSION__,
        codeVer: globals.__SCRIPT_VERSION__,
        gameVer: globals.__ENGINE_VERSION__,
        packageName: RPUtil.getPackageName(),
        osVer: RPUtil.getOsVer(),
        netType: RPUtil.getNetType(),
        deviceName: RPUtil.getDeviceModel(),
        deviceId: RPUtil.getDeviceId(),
        screenWidth: RPUtil.getSreenWidth() || "-1",
        screenHeight: RPUtil.getSscreenHeight() || "-1",
      },
      // Stored only on success, so a failed report is repeated at the next call.
      onSuccess: () => FileCacheManager.setIntForKey(flag, 1, false, true),
      onFailed: ({ code }) => console.log("deviceActivition failed", code),
    });
  }

  static getClientPublicSetting(onDone?: () => void, onFailed?: OnReply) {
    send(HttpActionType.GET_CLIENT_PUBLIC_SETTING, {
      params: {
        username: userName(),
        platform: agent(),
        appVer: globals.__APP_VERSION__,
        gameCircle: laterClasses.AgentConfiger.showGameClub() ? 1 : 0,
      },
      ...THREE_TRIES,
      // The whole reply is stored, not just its `data`, and before `onDone`, which gets no
      // argument and can read the setting from there.
      onSuccess(reply) {
        laterClasses.LoadingConfig.publicSetting = reply;
        onDone?.();
      },
      onFailed,
    });
  }

  /** Lets the backend decrypt the host platform's data about the player's activity in its game club (a forum). */
  static WxBizDataCrypt(
    encryptedData: string,
    IV: string,
    _cloudId: string,
    appId: string,
    openId: string,
    sessionKey: string,
    onData?: (data: any) => void,
    onFailed?: OnReply,
  ) {
    send(HttpActionType.Wx_BizData_Crypt, {
      params: { encryptedData, sessionKey, appId, openId, IV },
      ...THREE_TRIES,
      filterRepeat: false,
      // A success without data calls neither handler, so callers can't count on hearing back.
      onSuccess: ({ data }) => data && onData?.(data),
      onFailed,
    });
  }

  /** @published */
  static doInvitation(
    platform: string,
    username: string,
    playerId: unknown,
    unitServer: number,
    uuid: string,
    onSuccess?: OnReply,
    onFailed?: OnReply,
  ) {
    // The inviting player comes from the arguments, not from the models. "v2" makes
    // `HttpUtil.send` change the version in the address.
    const params = { platform, username, playerId, unitServer, uuid };
    send(HttpActionType.INVITATION, { service: "v2", params, ...THREE_TRIES, onSuccess, onFailed });
  }

  /** `be…`: the player who sent the invitation. */
  static AcceptInvitation(
    platform: string,
    beUsername: string,
    bePlayerId: unknown,
    beUnitServer: number,
    uuid: string,
    toUsername: string,
    onSuccess?: OnReply,
    onFailed?: OnReply,
  ) {
    // Players can't accept their own invitation. Nothing is sent and no handler is called.
    if (beUsername === toUsername) return;
    const params = { platform, beUsername, bePlayerId, beUnitServer, toUsername, uuid };
    send(HttpActionType.ACCEPTINVITATION, { service: "v2", params, ...THREE_TRIES, onSuccess, onFailed });
  }

  static GetInvitationPlayer(
    platform: string,
    playerId: unknown,
    unitServer: number,
    onSuccess?: OnReply,
    onFailed?: OnReply,
  ) {
    // Identifies the player by platform, server and id; no user name is sent.
    const params = { platform, unitServer, playerId };
    send(HttpActionType.GET_INVITATION_PLAYER, {
      service: "v2",
      params,
      ...THREE_TRIES,
      onSuccess,
      onFailed,
    });
  }

  /** To the publisher. @published */
  static reportChat(_sender: unknown, _receiver: unknown, time: number, content: string, type: unknown) {
    // Without a text, an SDK login or a configured address the message is dropped silently. The
    // sender passed in isn't used: the data below always describes the current player.
    if (!content || !globals.__SDK_LOGIN__ || !settings.chatLog.address) return;
    const { PlayerModel, PlayerRoleModel, GuildModel } = PHPUtil;
    const game = { game_id: settings.chatLog.gameId, game_ver: globals.__APP_VERSION__ };
    const channel = {
      game_channel_id: settings.chatLog.channelId,
      package_name: settings.chatLog.packageName,
    };
    // Models that aren't loaded yet are replaced by defaults, such as level 1 and guild 0. The
    // `target_` fields are constant, so a private message doesn't name its receiver.
    const role = {
      role_id: playerId(),
      role_name: PlayerModel?.username ?? "",
      role_lv: PlayerModel?.level ?? 1,
      role_sex: 0,
      role_vip_lv: 0,
      role_exp: 0,
      role_power: PlayerRoleModel?.combat ?? 0,
      server_id: unitServer(),
      reg_server_id: unitServer(),
      create_role_ts: PlayerModel?.createMS ?? 0,
      chat_type: type,
      chat_content: content,
      org_id: GuildModel?.getGuildId() ?? 0,
      org_name: GuildModel?.getGuildName() || "0",
      target_role_id: 0,
      target_role_name: "0",
      target_role_lv: 0,
      target_career_id: 0,
      target_role_sex: 0,
      target_role_vip_lv: 0,
      target_server_id: 0,
    };
    // The body is a single flat form string, so the nested objects are turned into JSON texts
    // first. This bypasses `send`, and no handler learns of the result.
    HttpUtil.sendToPlatform(settings.chatLog.address, {
      event: "chat",
      data_ver: "1.0.14",
      server_ts: time,
      time_zone: "Asia/Shanghai",
      client_ip: "0.0.0.0",
      is_test: !globals.__IS_RELEASE__,
      game: JSON.stringify(game),
      channel: JSON.stringify(channel),
      user: userName(),
      role: JSON.stringify(role),
    });
  }

  /**
   * The reply goes only to the handlers; `gsMemberType` in the login model isn't changed here.
   */
  static gsMember(onSuccess?: OnReply, onFailed?: OnReply) {
    const params = {
      platform: agent(),
      unitServer: unitServer(),
      source: PHPUtil.LoginModel.gsMemberType,
      playerId: playerId(),
    };
    send(HttpActionType.GS_MEMBER, { params, ...THREE_TRIES, onSuccess, onFailed });
  }

  /** For the region of the player's IP address. */
  static checkIp(handlers: WebHandlers) {
    // There are no parameters of its own; `send` still adds the time, and `HttpUtil` the common
    // data.
    send(HttpActionType.CHECK_IP, { params: {}, filterRepeat: false, ...handlers });
  }

  /**
   * Overlapping calls are allowed, so each caller gets its own reply with the balance.
   */
  static getPlatformCoin(handlers: WebHandlers) {
    const params = { username: userName() };
    send(HttpActionType.GET_COIN_INFO, { params, filterRepeat: false, ...handlers });
  }
}

/**
 * An empty name counts as given and doesn't fall back to the model's; only a missing one does.
 */
const accountOf = ({ username }: ServerListOptions) => username ?? userName();

function fetchServerList({ forceGetServerList, forceGetMappingList, username }: ServerListOptions) {
  const model = PHPUtil.LoginModel;
  // Resolves for failures too and leaves it to `isSuccess` to tell them apart, so the callers need
  // no `catch` for a failed request.
  return new Promise<WebReply>((resolve) => {
    // Repeats aren't filtered here, because `getServerList` already shares requests by account,
    // and those for two accounts may overlap. An empty user name is sent as "aa", but sharing
    // still compares the empty name.
    send(HttpActionType.GET_SERVER, {
      params: {
        appVersion: globals.__APP_VERSION__,
        getType: 2,
        platform: agent(),
        serverVersion: forceGetServerList ? 1 : model.getServerVersion(),
        mappingMD5: forceGetMappingList ? "" : model.getMappingMD5(),
        username: accountOf({ username }) || "aa",
      },
      retryTimes: 3,
      filterRepeat: false,
      onSuccess: resolve,
      onFailed: resolve,
    });
  });
}

/**
 * To the backend's client service, unless the options name another one. The current time is added, so that each
 * signature is unique.
 */
function send(action: HttpActionType, { params, ...options }: Partial<HttpRequestOptions>) {
  // Spread order decides: a caller's `time` replaces the current one, and options such as `ip`
  // replace the defaults. An option that is present but undefined also does so, so leave it out
  // instead.
  const { centerURL, logkey } = laterClasses.AgentConfiger;
  HttpUtil.send({ ip: centerURL, key: logkey, action, params: { time: Date.now(), ...params }, ...options });
}

/**
 * Calls at most one of the two, depending on the reply.
 */
function callHandlers(reply: WebReply, { onSuccess, onFailed }: WebHandlers) {
  if (isSuccess(reply)) onSuccess?.(reply);
  else onFailed?.(reply);
}

/**
 * These helpers are functions because the values change during a session, for example when the
 * player types another account; each request reads them anew.
 */
const agent = () => laterClasses.AgentConfiger.getRealAgent();
const userName = () => PHPUtil.LoginModel.getUserName();
const unitServer = () => PHPUtil.LoginModel.getUnitServerId();
/**
 * Falls back only if there is no player or no id: an id of 0 stays 0 and would count as a player
 * in `commitProblem`.
 */
const playerId = () => PHPUtil.PlayerModel?.userid ?? "";

/**
 * Without an argument it gives the version of the game's code.
 */
function version(isAppVersion?: boolean) {
  return isAppVersion ? globals.__APP_VERSION__ : globals.__SCRIPT_VERSION__;
}
