import { AssetUtil, DeviceUtil, Dispatcher, OsType, Scheduler, ViewManager } from "#core";
import { later, publish, published, reportError, runSafely, withTimeout } from "#engine";
import {
  host,
  SdkCallbackType,
  type SdkFunctions,
  type SdkLoginRecord,
  SdkOperation,
  type SdkShareRecord,
} from "#host";
import { BugInfoType, LoadingPHPUtil, NetWork, PHPUtil, ReportStepType } from "#net";
import { Agent } from "../../LoadingPackage/Agent";
import { isUnderReview } from "../../LoadingPackage/contentAddresses";
import { LoadingConfig } from "../../LoadingPackage/LoadingConfig";
import { globals } from "../../main/globals";
import { settings } from "../../settings";
import { FlowManager } from "../FlowManager";
import { LoginDesc } from "../LoginDesc";
import { LoginUtil } from "../LoginUtil";
import { AdUtil } from "./AdUtil";
import { SDKHelp } from "./SDKHelp";
import { type GameModels, payRecord, roleReport, storeName } from "./SDKRecords";
import { signKeyName, signReport, uploadType } from "./storePartnerSignature";

/**
 * Values of the operators' setting for rewarded videos. `OwnWindow`: a window of the game with a short story replaces
 * them. `AdFree`: the reward is given without a video. Any other number: videos are shown normally.
 */
export enum AdSwitch {
  OwnWindow = 2,
  AdFree = 3,
}

/** Reported to the game server. */
export enum AdState {
  Started = 1,
  Watched = 2,
  Left = 3,
}

/** Seconds between two purchases of the same product. */
const PAY_INTERVAL = 5;
/** Seconds until the game server is told that the player has shared the game. */
const SHARE_DELAY = 2;
const AD_FREE_DELAY = 0.1;
/** Seconds. A text that the SDK hasn't checked by then may be sent. */
const TEXT_CHECK_TIMEOUT = 5;

/** Douyin passes one of these if the player has started the game from its side bar. */
const SIDE_BAR_SCENES = ["023040", "103040"];

/**
 * Access to the SDK of whatever host the client runs in. Calls go to the native app and to the functions that the page
 * or the mini-game bundle provides, whichever exists. Without an SDK most do nothing. Replies arrive in
 * `onSDKCallback`.
 */
export class SDKUtil {
  // Set when the game starts.
  static PlayerModel: GameModels["PlayerModel"];
  static RechargeModel: GameModels["RechargeModel"];
  static ServerTimeModel: GameModels["ServerTimeModel"];
  static BlessModel: GameModels["BlessModel"];
  static PlayerRoleModel: GameModels["PlayerRoleModel"];
  static ChapterModel: GameModels["ChapterModel"];
  static GuildModel: GameModels["GuildModel"];

  /** Give the rewards without showing videos. */
  static ingoreAd = false;
  /** Show short stories instead of rewarded videos. */
  static useDuanZiAd = false;
  static playVideoCallback?: () => void;
  static initAdCallback?: () => void;

  static _sdkInited = false;
  static _needCallLogin = false;
  static _loginSuccessData: SdkLoginRecord | false = false;
  static _isSdkClosePay = false;
  private static subscribing = 0;
  private static cancelShareReward?: () => void;

  static init() {
    publish({
      onSDKCallback: (type, data) =>
        void runSafely("the SDK's answer can't be used", () => SDKUtil.onSDKCallback(type, data)),
    });
    // In native apps the SDK has started before the client, so calls to it needn't wait.
    if (host.callNative) SDKUtil.markReady();
    callPage("sdkInit");
    AdUtil.init();
    if (!AdUtil.rewardedVideoAd) {
      SDKUtil.initAd(() => {
        AdUtil.adLoaded = true;
      });
    }
    host.onNetworkLost?.(() => NetWork.getInstance.onNetworkLost());
    host.onBack?.(() => ViewManager.goBack());
  }

  static getSDKLoginData(): SdkLoginRecord {
    return SDKUtil._loginSuccessData || {};
  }

  static getChannelId() {
    return globals.__CHANNEL_ID__;
  }

  static getGameId() {
    return settings.subscriptionGameId;
  }

  static getOsType() {
    return ["huawei", "oppo", "vivo"].includes(host.kind) ? OsType.Android : DeviceUtil.getOsType();
  }

  static isIos() {
    if (LoadingConfig.isOverseasGame() || ["alipay", "bytedance"].includes(host.kind)) return false;
    const system = host.app?.getSystemInfoSync?.()?.platform;
    return system ? system === "ios" : SDKUtil.getOsType() === OsType.Ios;
  }

  static isDouYinIos() {
    return host.kind === "bytedance" && SDKUtil.getOsType() === OsType.Ios;
  }

  static isHighPerMode() {
    return globals.GameGlobal?.isIOSHighPerformanceMode ? 1 : 0;
  }

  /**
   * An app store is reviewing this build. Much is hidden then, such as links to other pages and the home screen's chat.
   */
  static isVerifyApp() {
    const version = LoadingConfig.getVerData ?? {};
    return SDKUtil._isSdkClosePay || isUnderReview(version) || Number(version.extend?.zfReview) === 1;
  }

  /** Offers for money are hidden then. */
  static isIosReview() {
    return SDKUtil.isIos() && SDKUtil.isVerifyApp();
  }

  /** @published */
  static useSdkAgreement() {
    return false;
  }

  static login() {
    if (!SDKUtil._sdkInited) {
      SDKUtil._needCallLogin = true;
      return;
    }
    LoadingPHPUtil.reportStep(ReportStepType.SDK_LOGIN_START);
    if (!globals.__SDK_LOGIN__) return;
    if (SDKUtil._loginSuccessData) Dispatcher.dispatchEvent("login_loginCheck");
    else callPage("sdkLogin");
    SDKHelp.login();
  }

  static logout() {
    Scheduler.scheduleNextFrame(() => {
      callPage("sdkLogout");
      SDKHelp.logout();
    });
  }

  static onSDKCallback(type: SdkCallbackType, data?: any) {
    switch (type) {
      case SdkCallbackType.INIT:
        return SDKUtil.onStarted(data);
      case SdkCallbackType.LOGIN:
        return SDKUtil.onLoggedIn(data);
      case SdkCallbackType.LOGOUT:
        SDKUtil.forgetLogin();
        LoginUtil.LoginModel.setToken("");
        Dispatcher.dispatchEvent("login_sdkLogout_success");
        if (data === "changeAccount") SDKUtil.logout();
        return;
      case SdkCallbackType.EXT:
        if (data) SDKUtil.onReply(data);
        return;
    }
  }

  private static onStarted(data?: { dd?: number | string }) {
    SDKUtil._isSdkClosePay = String(data?.dd) === "0";
    LoadingPHPUtil.reportStep(ReportStepType.SDK_INIT_SUCCESS);
    Dispatcher.dispatchEvent("login_sdkInit_success");
    SDKUtil.markReady();
  }

  private static markReady() {
    SDKUtil._sdkInited = true;
    if (!SDKUtil._needCallLogin) return;
    SDKUtil._needCallLogin = false;
    SDKUtil.login();
  }

  private static onLoggedIn(record?: SdkLoginRecord) {
    if (!record) {
      LoadingPHPUtil.reportBug(BugInfoType.LOGIN_SDK_FAILED, LoginDesc.Collections_desc20);
      return;
    }
    record.noRead = false;
    const model = LoginUtil.LoginModel;
    if (!record.uid && !LoadingConfig.isSessionAgent()) {
      Dispatcher.dispatchEvent("login_sdklogin_failed");
      if (!model.getUserName() && record.type === "cancelLogin") SDKUtil.login();
      return;
    }
    // Some hosts report the login again while the player is in the game. The account is the same, because a change of
    // account has its own callback.
    if (model.hasPassedLogin) return;
    SDKUtil._loginSuccessData = record;
    globals.__CHANNEL_ID__ = record.channel_id ?? globals.__CHANNEL_ID__;
    if (record.gid) globals.__GAME_ID_SUFFIX__ = record.gid;
    model.setUserName(record.uid);
    model.setToken(record.vsign);
    model.setSessionTime(record.timestamp);
    LoadingPHPUtil.reportStep(ReportStepType.SDK_LOGIN_SUCCESS);
    Dispatcher.dispatchEvent("login_loginCheck");
  }

  /** Also restarts the client. */
  private static forgetLogin() {
    LoginUtil.LoginModel.updateSelectedServer(false);
    SDKUtil._loginSuccessData = false;
    FlowManager.backToLogin(true);
    LoginUtil.LoginModel.setUserName(globals.__DEFAULT_USERNAME__);
  }

  private static switchAccount(record: SdkLoginRecord) {
    SDKUtil.forgetLogin();
    Dispatcher.dispatchEvent("login_sdkLogout_success");
    SDKUtil._loginSuccessData = record;
    LoginUtil.LoginModel.setUserName(record.uid);
    LoginUtil.LoginModel.setToken(record.vsign);
    Dispatcher.dispatchEvent("login_loginCheck");
  }

  /** Some hosts send the operation's code as a number, some as text. */
  private static onReply(record: any) {
    const { type, data } = record;
    switch (Number(type) || type) {
      case "cancelLogin":
        return Dispatcher.dispatchEvent("login_sdkLogin_cancel");
      case "registerSuccess":
        return Dispatcher.dispatchEvent("login_sdkRegister_success");
      case "verifySuccess":
        return Dispatcher.dispatchEvent("login_sdkVerify_success");
      case "switchAccount":
        return SDKUtil.switchAccount(record);
      case SdkOperation.SDK_GET_BIND_PHONE:
        if (data?.code === 0) Dispatcher.dispatchEvent("bindPhone_updateState");
        return;
      case SdkOperation.SDK_BIND_PHONE:
        if (data?.code === 0) Dispatcher.dispatchEvent("bindPhone_updateState");
        else toast(data?.result);
        return;
      case SdkOperation.SDK_GET_CHECK_IMAGE:
        return Dispatcher.dispatchEvent("bindPhone_checkImage", data);
      case SdkOperation.SDK_DO_FOCUS:
        return Dispatcher.dispatchEvent("followPublicAcc_updateState");
      case SdkOperation.SDK_DO_SUBSCRIBE:
        return SDKUtil.onSubscribed(SDKUtil.subscribing, LoginUtil.LoginModel.getUserName());
      case SdkOperation.SDK_DO_SHARE:
        if (data?.code) SDKUtil.cancelShareReward?.();
        return;
      case SdkOperation.SDK_PRODUCTS_INFOMATION:
      case "queryProductPrice":
        return SDKUtil.onPrices(record);
      case SdkOperation.SDK_INIT_AD:
        return SDKUtil.initAdCallback?.();
      case SdkOperation.SDK_PLAY_AD:
        return SDKUtil.onAdClosed(typeof data === "string" ? JSON.parse(data) : data);
      case SdkOperation.SDK_GOOGLE_COMMENT:
        return Dispatcher.dispatchEvent("google_Comment_Complete", record);
      case SdkOperation.SDK_CALL_CLOSE:
        return Dispatcher.dispatchEvent("Close_Top_View");
    }
  }

  /** There is no callback: the game server reports when the payment is completed. */
  static pay(
    productId: string,
    productNum: number,
    name: string,
    money: number,
    orderExpand: unknown,
    price: number,
    extraGold?: unknown,
  ) {
    if (!globals.__SDK_LOGIN__) return;
    const { RechargeModel: rechargeModel } = SDKUtil;
    const { sdkPayTime } = rechargeModel;
    const now = SDKUtil.ServerTimeModel.getServerTime();
    if (SDKUtil.isVerifyApp() && SDKUtil.isDouYinIos()) return toast(LoginDesc.recharge_cannotIos);
    if (Number(LoadingConfig.getVerData?.extend?.closePay) === 1) return toast(LoginDesc.recharge_closePay);
    if (now - (sdkPayTime[productId] ?? Number.NEGATIVE_INFINITY) < PAY_INTERVAL)
      return toast(LoginDesc.recharge_wait);
    sdkPayTime[productId] = now;
    const onFailed = () => {
      delete sdkPayTime[productId];
      toast(LoginDesc.recharge_noOrder);
    };
    const productName = storeName(name);
    PHPUtil.mvOrder({
      product_id: productId,
      product_num: productNum,
      product_name: productName,
      money_num: money,
      ...(orderExpand ? { order_expand: orderExpand } : {}),
      onSuccess({ data }) {
        // Don't ask for the payment if the player has left the game meanwhile.
        if (SDKUtil.RechargeModel !== rechargeModel) return;
        // On a slow connection the order takes seconds, and the player may tap again before the payment opens.
        sdkPayTime[productId] = SDKUtil.ServerTimeModel.getServerTime();
        const purchase = { productId, productNum, productName, price, extraGold };
        const record = {
          ...payRecord(purchase, data.order_id, SDKUtil, LoginUtil.LoginModel),
          channel: SDKUtil.getChannelId() || "1",
          isVerifyApp: SDKUtil.isVerifyApp(),
        };
        if (!callPage("sdkPay", record) || !SDKHelp.pay(record)) onFailed();
      },
      onFailed,
    });
  }

  static payReport(_amount?: number) {}

  /** From the store. The reply replaces the prices that the game shows. */
  static getProductsInformation(products: string[]) {
    callPage("extraAPI", SdkOperation.SDK_PRODUCTS_INFOMATION, JSON.stringify({ products }));
    SDKHelp.extraAPI(SdkOperation.SDK_PRODUCTS_INFOMATION, { products });
  }

  private static onPrices(record: {
    currencyCode: string;
    currencySymbol: string;
    productPriceDict: unknown;
  }) {
    const usesCode = globals.__LANGUAGE__ === "tw" && SDKUtil.getOsType() === OsType.Ios;
    // The game's font only has the full-width yen sign.
    const symbol = record.currencySymbol.replaceAll("\u00a5", "\uffe5");
    SDKUtil.RechargeModel.currencySymbol = usesCode ? record.currencyCode : symbol;
    SDKUtil.RechargeModel.setProductPriceDict(record.productPriceDict);
  }

  /** Reports an event of the character, such as a login or a new level, to the SDK's statistics. */
  static recordRoleInfo(operation: SdkOperation, extra: object = {}) {
    // Before the game has started there is no character yet.
    if (!globals.__SDK_LOGIN__ || !SDKUtil.PlayerModel) return;
    runSafely("the role report failed", () => {
      if (!LoginUtil.LoginModel.getUnitServerId()) return console.log(LoginDesc.Collections_desc23);
      const record = { ...roleReport(SDKUtil, LoginUtil.LoginModel), ...extra };
      if (operation === SdkOperation.SDK_RECORD_ENTER_SERVER && !record.roleid) return;
      const keyName = signKeyName();
      if (!keyName) return callSdk(operation, record);
      record.upload_type = uploadType(operation);
      signReport(record, (signature) =>
        callSdk(operation, { ...record, SDK_Sign_Data: { [keyName]: signature } }),
      );
    });
  }

  static eventTrack(eventName: string) {
    callPage("extraAPI", SdkOperation.SDK_EVENT_TRACK, eventName);
    SDKHelp.extraAPI(SdkOperation.SDK_EVENT_TRACK, { eventName });
  }

  static getAdSwitch() {
    return Number(LoadingConfig.getVerData?.extend?.adSwitch) || 0;
  }

  static initAd(callback: () => void) {
    SDKUtil.initAdCallback = callback;
  }

  static getSDKAdId() {
    return LoadingConfig.getUrlParam("sdkAdId") || "1";
  }

  /** Calls back once the reward is earned. `kind` and `id` say which of the game's offers of a video it is. */
  static playVideo(kind: number | string, id: number | string, callback: () => void) {
    if (!kind || !id || !callback) return reportError("this video has no place in the table of ad marks");
    const adId = `${kind}_${id}`;
    const adSwitch = SDKUtil.getAdSwitch();
    if (SDKUtil.ingoreAd || adSwitch === AdSwitch.AdFree) {
      Scheduler.scheduleOnce(AD_FREE_DELAY, callback);
    } else if (adSwitch === AdSwitch.OwnWindow || SDKUtil.isVerifyApp()) {
      ViewManager.open("AdView", { callback, adId });
    } else if (Agent.isSDkAd && host.callNative) {
      SDKUtil.playVideoCallback = callback;
      if (!SDKHelp.extraAPI(SdkOperation.SDK_PLAY_AD, { adId })) SDKUtil.onNoAd();
    } else if (SDKUtil.useDuanZiAd || !globals.__SDK_LOGIN__) {
      ViewManager.open("AdView", { callback, adId });
    } else if (AdUtil.rewardedVideoAd) {
      SDKUtil.playPlatformAd(adId, callback);
    } else {
      SDKUtil.playVideoCallback = callback;
      const video = { sdkAdId: SDKUtil.getSDKAdId(), adId };
      if (!callPage("extraAPI", SdkOperation.SDK_PLAY_AD, video)) SDKUtil.onNoAd();
    }
  }

  static reportAdState(adId: string, state: AdState) {
    Dispatcher.dispatchEvent("PlayAd_State", { adId, state });
  }

  private static playPlatformAd(adId: string, callback: () => void) {
    if (!AdUtil.adLoaded) {
      void AdUtil.load();
      return SDKUtil.onNoAd();
    }
    if (AdUtil.playing) return;
    SDKUtil.reportAdState(adId, AdState.Started);
    const closed = (isWatched: boolean) => {
      if (!isWatched) AdUtil.adLoaded = true;
      SDKUtil.reportAdState(adId, isWatched ? AdState.Watched : AdState.Left);
      if (isWatched) callback();
    };
    void AdUtil.playAd(closed, SDKUtil.onNoAd);
  }

  private static readonly onNoAd = () => {
    toast(LoginDesc.adViewNotLoaed);
    Dispatcher.dispatchEvent("PlayAd_Failed");
  };

  private static onAdClosed({ isEnd, adId }: { isEnd: boolean; adId: string }) {
    SDKUtil.reportAdState(adId, isEnd ? AdState.Watched : AdState.Left);
    if (isEnd) {
      const reward = SDKUtil.playVideoCallback;
      SDKUtil.playVideoCallback = undefined;
      reward?.();
    } else {
      AdUtil.adLoaded = true;
      toast(LoginDesc.ad_notEnd);
    }
  }

  /** For invitations to friends. */
  static setShareInfo(record: SdkShareRecord) {
    callPage("extraAPI", SdkOperation.SDK_SET_SHARE_INFO, record);
  }

  /**
   * Shares an invitation, or outside China a picture or web page. It counts as shared unless the host reports a
   * failure, because most hosts report nothing.
   */
  static wxShare([picture, page]: [picture: string, page: string]) {
    SDKUtil.cancelShareReward?.();
    SDKUtil.cancelShareReward = later(SHARE_DELAY, () => Dispatcher.dispatchEvent("Player_WeChatShare"));
    if (!LoadingConfig.isOverseasGame()) {
      if (!settings.agentsWithoutSharing.includes(globals.__AGENT_CODE__))
        callPage("extraAPI", SdkOperation.SDK_DO_SHARE, {});
      return;
    }
    const imagePath = AssetUtil.addressOf(picture);
    if (LoadingConfig.isIosGame()) SDKHelp.extraAPI(SdkOperation.SDK_SHARE, { shareUrl: page });
    else if (imagePath) SDKHelp.extraAPI(SdkOperation.SDK_SHARE, { imagePath });
    else reportError(`no picture to share: ${picture}`);
  }

  /** Asks the player to let the host app send them one notification later. `kind` is a `WXSubscribeType`. */
  static wxSubscrip(kind: number) {
    const templates = settings.agentTemplates[globals.__AGENT_CODE__] ?? settings.templates;
    const template = templates[kind - 1];
    if (!template || !host.app || globals.closeWxSubscrip) return;
    SDKUtil.subscribing = kind;
    if (settings.sdkSubscriptionAgents.includes(globals.__AGENT_CODE__)) {
      callPage("extraAPI", SdkOperation.SDK_DO_SUBSCRIBE, [template]);
      return;
    }
    if (!["wechat", "bytedance"].includes(host.kind)) return;
    host.app.requestSubscribeMessage?.({
      tmplIds: [template],
      success(answers) {
        if (answers[template] !== "accept") return;
        SDKUtil.onSubscribed(kind, SDKUtil.getSDKLoginData().user_id);
      },
    });
  }

  private static onSubscribed(kind: number, douyinId?: string) {
    const isDouyin = host.kind === "bytedance";
    const openId = isDouyin ? douyinId : host.app?.getStorageSync?.("xc_wxInfo")?.openid;
    Dispatcher.dispatchEvent("Player_WeChatSubscribe", { type: kind, openId, gameId: SDKUtil.getGameId() });
  }

  static getPlayerWxInfo(callback: (player: { name: string; head: string }) => void) {
    const { app, kind } = host;
    if (kind !== "wechat" || !app?.getUserProfile) return toast("非微信环境无法获取昵称、头像");
    app.getUserProfile({
      desc: "获取你的昵称、头像",
      success: ({ userInfo }) => callback({ name: userInfo.nickName, head: userInfo.avatarUrl }),
      fail: () => toast("获取失败"),
    });
  }

  static openURL(url: string, title = "") {
    if (SDKUtil.isVerifyApp()) return;
    if (LoadingConfig.isOverseasGame()) SDKHelp.extraAPI(SdkOperation.SDK_OPEN_WEBVIEW, { title, url });
    else host.openAddress(url);
  }

  /** `ret` is 1 if the text may be shown to other players. */
  static checkMsg(text: string, callback: (answer: { ret: number }) => void) {
    const unchecked = { ret: 1 };
    if (globals.closeMsgCheck || !published("extraAPI")) return callback(unchecked);
    const answer = new Promise<{ ret: number }>((resolve) => {
      if (!callPage("extraAPI", SdkOperation.SDK_CHECK_MSG, { text, callback: resolve })) resolve(unchecked);
    });
    const checked = withTimeout(TEXT_CHECK_TIMEOUT, answer);
    ViewManager.buttonSpinners.waitFor(checked);
    void checked.then((result = unchecked) => callback(result));
  }

  static openCustomerservic() {
    callSdk(SdkOperation.SDK_OPEN_CUSTOMERSERVICE);
  }

  static openService() {
    const { app, kind } = host;
    app?.openCustomerServiceConversation?.(kind === "bytedance" ? { type: 2 } : {});
    return app?.openCustomerServiceConversation !== undefined;
  }

  static exitGameBySdk() {
    callSdk(SdkOperation.SDK_CALL_CLOSE);
    if (!host.exitOnNextBack) return;
    host.exitOnNextBack();
    toast(LoginDesc.login_leave);
  }

  static closeGame() {
    if (host.app?.exitMiniProgram) host.app.exitMiniProgram({});
    else callSdk(SdkOperation.SDK_CALL_CLOSE);
  }

  static playShakeToPhone(_style?: string, success?: () => void, fail?: () => void, complete?: () => void) {
    if (host.app?.vibrateLong) host.app.vibrateLong({ success, fail, complete });
    else host.vibrate?.();
  }

  /** Whether players can start the game from the host app's side bar. */
  static checkScene(callback: (isThere: boolean) => void) {
    if (!host.app?.checkScene) return callback(false);
    host.app.checkScene({
      scene: "sidebar",
      success: ({ isExist }) => callback(isExist),
      fail: () => callback(false),
    });
  }

  static isFromSideBar() {
    if (host.kind !== "bytedance") return false;
    const scene = String(host.app?.getLaunchOptionsSync?.()?.scene);
    console.log("started from scene", scene);
    return SIDE_BAR_SCENES.includes(scene);
  }

  static navigateToScene(success: () => void, fail: () => void) {
    if (host.app?.navigateToScene) host.app.navigateToScene({ scene: "sidebar", success, fail });
    else fail();
  }
}

type PageSdk = Omit<SdkFunctions, "onSDKCallback">;

/** Calls a function that the page or the mini-game bundle provides, if any. Returns false if it failed. */
function callPage<Name extends keyof PageSdk>(name: Name, ...args: Parameters<PageSdk[Name]>) {
  const call = published(name) as ((...args: Parameters<PageSdk[Name]>) => void) | undefined;
  return runSafely(`the SDK's ${name} failed`, () => call?.(...args));
}

/** At most one of the two exists: the page's SDK or the native app's. */
function callSdk(operation: SdkOperation, data?: object) {
  callPage("extraAPI", operation, data);
  SDKHelp.extraAPI(operation, data);
}

/** Only if the game's bundle is already loaded. */
function toast(text: string) {
  published("RollTips")?.show(text);
}

declare global {
  interface EventNames {
    /** The host app can't play a video. Unlike an `AdState`, this isn't reported. */
    PlayAd_Failed: [];
    PlayAd_State: [video: { adId: number | string; state: AdState }];
    Player_WeChatSubscribe: [subscription: { type: number; openId?: string; gameId: string }];
    bindPhone_checkImage: [image: unknown];
    google_Comment_Complete: [record: unknown];
  }
  interface PublishedClasses {
    SDKUtil: typeof SDKUtil;
  }
}

publish({ SDKUtil });
