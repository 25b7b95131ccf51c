import { AssetUtil, DeviceUtil, Dispatcher, OsType, Scheduler, ViewManager } from "#core";
import { later, publish, published, reportError, runSafely } from "#engine";
import { host, SdkCallbackType, type SdkLoginRecord, SdkOperation, type SdkShareRecord } from "#host";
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
import { signKeyName, signReport, uploadType } from "./SDKSignature";

/** What the backend's ad switch may say; any other number is the usual. */
export enum AdSwitch {
  OwnWindow = 2,
  AdFree = 3,
}

/** How far a player came with a video. */
export enum AdState {
  Started = 1,
  Watched = 2,
  Left = 3,
}

/** Seconds in which a product is sold once. */
const PAY_INTERVAL = 5;
/** Seconds after which the game asks for what a share is worth. */
const SHARE_DELAY = 2;
const AD_FREE_DELAY = 0.1;

/** How one app calls its side bar when it starts the game from there. */
const SIDE_BAR_SCENES = ["023040", "103040"];

/**
 * The one way to the SDK of whatever the client runs in. Calls go to the native shell and to the functions
 * that the page or the bundle for mini-games offers, whichever is there; on a page without an SDK nothing
 * is. Answers come in at `onSDKCallback`.
 */
export class SDKUtil {
  // The game hands these over when it has started.
  static PlayerModel: GameModels["PlayerModel"];
  static RechargeModel: GameModels["RechargeModel"];
  static ServerTimeModel: GameModels["ServerTimeModel"];
  static BlessModel: GameModels["BlessModel"];
  static PlayerRoleModel: GameModels["PlayerRoleModel"];
  static ChapterModel: GameModels["ChapterModel"];
  static GuildModel: GameModels["GuildModel"];

  /** The player gets rewards for videos without seeing any. */
  static ingoreAd = false;
  /** The game's own ad window takes the place of videos. */
  static useDuanZiAd = false;
  static playVideoCallback?: () => void;
  static initAdCallback?: () => void;

  static _sdkInited = false;
  /** A login was asked for before the SDK had started. */
  static _needCallLogin = false;
  static _loginSuccessData: SdkLoginRecord | false = false;
  static _isSdkClosePay = false;
  private static subscribing = 0;
  private static forgetShare?: () => void;

  static init() {
    publish({ onSDKCallback: (type, data) => SDKUtil.onSDKCallback(type, data) });
    // The shell's SDK has started with the app.
    if (host.callNative) SDKUtil.takeCalls();
    published("sdkInit")?.();
    AdUtil.init();
    if (!AdUtil.rewardedVideoAd) {
      SDKUtil.initAd(() => {
        AdUtil.adLoaded = true;
      });
    }
    host.onNetworkLost?.(() => NetWork.getInstance.onNetworkLost());
    host.onBack?.(() => ViewManager.goBack());
  }

  // Who and where

  static getSDKLoginData(): SdkLoginRecord {
    return SDKUtil._loginSuccessData || {};
  }

  static getChannelId() {
    return globals.__CHANNEL_ID__;
  }

  /** The game's id in subscriptions. */
  static getGameId() {
    return settings.subscriptionGameId;
  }

  static getOsType() {
    return ["huawei", "oppo", "vivo"].includes(host.kind) ? OsType.Android : DeviceUtil.getOsType();
  }

  static isIos() {
    if (LoadingConfig.isOverseasGame() || ["alipay", "bytedance"].includes(host.kind)) return false;
    const system = host.app?.getSystemInfoSync?.().platform;
    return system ? system === "ios" : SDKUtil.getOsType() === OsType.Ios;
  }

  static isDouYinIos() {
    return host.kind === "bytedance" && SDKUtil.getOsType() === OsType.Ios;
  }

  static isHighPerMode() {
    return globals.GameGlobal?.isIOSHighPerformanceMode ? 1 : 0;
  }

  /** Whether this is a reduced edition, as stores want to review it: without payment, ads and links to the outside. */
  static isVerifyApp() {
    const version = LoadingConfig.getVerData ?? {};
    return SDKUtil._isSdkClosePay || isUnderReview(version) || Number(version.extend?.zfReview) === 1;
  }

  /** Nothing is sold while the store looks at the client on iOS. */
  static isIosReview() {
    return SDKUtil.isIos() && SDKUtil.isVerifyApp();
  }

  /** @published Whether the SDK shows its own agreements in place of the game's. */
  static useSdkAgreement() {
    return false;
  }

  // Login

  static login() {
    if (!SDKUtil._sdkInited) {
      SDKUtil._needCallLogin = true;
      return;
    }
    LoadingPHPUtil.reportStep(ReportStepType.SDK_LOGIN_START);
    if (!globals.__SDK_LOGIN__) return;
    if (SDKUtil._loginSuccessData) Dispatcher.dispatchEvent("login_loginCheck");
    else published("sdkLogin")?.();
    SDKHelp.login();
  }

  static logout() {
    Scheduler.scheduleNextFrame(() => {
      published("sdkLogout")?.();
      SDKHelp.logout();
    });
  }

  // Answers of the SDK

  static onSDKCallback(type: SdkCallbackType, data?: any) {
    switch (type) {
      case SdkCallbackType.INIT:
        return SDKUtil.started(data);
      case SdkCallbackType.LOGIN:
        return SDKUtil.loggedIn(data);
      case SdkCallbackType.LOGOUT:
        SDKUtil.forgetLogin();
        LoginUtil.LoginModel.setToken("");
        Dispatcher.dispatchEvent("login_sdkLogout_success");
        if (data === "changeAccount") SDKUtil.logout();
        return;
      case SdkCallbackType.EXT:
        if (data) SDKUtil.answered(data);
        return;
    }
  }

  private static started(data?: { dd?: number | string }) {
    SDKUtil._isSdkClosePay = String(data?.dd) === "0";
    LoadingPHPUtil.reportStep(ReportStepType.SDK_INIT_SUCCESS);
    Dispatcher.dispatchEvent("login_sdkInit_success");
    SDKUtil.takeCalls();
  }

  private static takeCalls() {
    SDKUtil._sdkInited = true;
    if (!SDKUtil._needCallLogin) return;
    SDKUtil._needCallLogin = false;
    SDKUtil.login();
  }

  private static loggedIn(record?: SdkLoginRecord) {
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
    // Some hosts say it again while the player plays. Another account is told as a switch.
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

  /** The client starts anew after this. */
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

  /** Some hosts send the code of an operation as a number, some as a text. */
  private static answered(record: any) {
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
        return SDKUtil.subscribed(SDKUtil.subscribing, LoginUtil.LoginModel.getUserName());
      case SdkOperation.SDK_DO_SHARE:
        if (data?.code) SDKUtil.forgetShare?.();
        return;
      case SdkOperation.SDK_PRODUCTS_INFOMATION:
      case "queryProductPrice":
        return SDKUtil.tookPrices(record);
      case SdkOperation.SDK_INIT_AD:
        return SDKUtil.initAdCallback?.();
      case SdkOperation.SDK_PLAY_AD:
        return SDKUtil.playedAd(typeof data === "string" ? JSON.parse(data) : data);
      case SdkOperation.SDK_GOOGLE_COMMENT:
        return Dispatcher.dispatchEvent("google_Comment_Complete", record);
      case SdkOperation.SDK_CALL_CLOSE:
        return Dispatcher.dispatchEvent("Close_Top_View");
    }
  }

  // Payment

  /** The game server tells of a completed payment; nothing comes back here. */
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
    const { RechargeModel: payer } = SDKUtil;
    const { sdkPayTime } = payer;
    const now = SDKUtil.ServerTimeModel.getServerTime();
    if (SDKUtil.isVerifyApp() && SDKUtil.isDouYinIos()) return toast(LoginDesc.recharge_cannotIos);
    if (Number(LoadingConfig.getVerData?.extend?.closePay) === 1) return toast(LoginDesc.recharge_closePay);
    if (now - (sdkPayTime[productId] ?? Number.NEGATIVE_INFINITY) < PAY_INTERVAL)
      return toast(LoginDesc.recharge_wait);
    sdkPayTime[productId] = now;
    const productName = storeName(name);
    PHPUtil.mvOrder({
      product_id: productId,
      product_num: productNum,
      product_name: productName,
      money_num: money,
      ...(orderExpand ? { order_expand: orderExpand } : {}),
      onSuccess({ data }) {
        // Who has left the game since isn't asked for money.
        if (SDKUtil.RechargeModel !== payer) return;
        const purchase = { productId, productNum, productName, price, extraGold };
        const record = {
          ...payRecord(purchase, data.order_id, SDKUtil, LoginUtil.LoginModel),
          channel: SDKUtil.getChannelId() || "1",
          isVerifyApp: SDKUtil.isVerifyApp(),
        };
        published("sdkPay")?.(record);
        SDKHelp.pay(record);
      },
      onFailed() {
        delete sdkPayTime[productId];
        toast(LoginDesc.recharge_noOrder);
      },
    });
  }

  static payReport(_amount?: number) {}

  /** Asks what the store takes for its products; the answer changes the prices that the game shows. */
  static getProductsInformation(products: string[]) {
    published("extraAPI")?.(SdkOperation.SDK_PRODUCTS_INFOMATION, JSON.stringify({ products }));
    SDKHelp.extraAPI(SdkOperation.SDK_PRODUCTS_INFOMATION, { products });
  }

  private static tookPrices(record: {
    currencyCode: string;
    currencySymbol: string;
    productPriceDict: unknown;
  }) {
    const usesCode = globals.__LANGUAGE__ === "tw" && SDKUtil.getOsType() === OsType.Ios;
    // The game's font has only the wide sign.
    const symbol = record.currencySymbol.replaceAll("\u00a5", "\uffe5");
    SDKUtil.RechargeModel.currencySymbol = usesCode ? record.currencyCode : symbol;
    SDKUtil.RechargeModel.setProductPriceDict(record.productPriceDict);
  }

  // Reports

  /** Tells the SDK's statistics what became of a character. */
  static recordRoleInfo(operation: SdkOperation, extra: object = {}) {
    // Before the game has started there is no character.
    if (!globals.__SDK_LOGIN__ || !SDKUtil.PlayerModel) return;
    runSafely("the role report failed", () => {
      if (!LoginUtil.LoginModel.getUnitServerId()) return console.log(LoginDesc.Collections_desc23);
      const record = { ...roleReport(SDKUtil, LoginUtil.LoginModel), ...extra };
      if (operation === SdkOperation.SDK_RECORD_ENTER_SERVER && !record.roleid) return;
      const keyName = signKeyName();
      if (!keyName) return tellSdk(operation, record);
      record.upload_type = uploadType(operation);
      signReport(record, (signature) =>
        tellSdk(operation, { ...record, SDK_Sign_Data: { [keyName]: signature } }),
      );
    });
  }

  static eventTrack(eventName: string) {
    published("extraAPI")?.(SdkOperation.SDK_EVENT_TRACK, eventName);
    SDKHelp.extraAPI(SdkOperation.SDK_EVENT_TRACK, { eventName });
  }

  // Rewarded videos

  static getAdSwitch() {
    return Number(LoadingConfig.getVerData?.extend?.adSwitch) || 0;
  }

  static initAd(callback: () => void) {
    SDKUtil.initAdCallback = callback;
  }

  static getSDKAdId() {
    return LoadingConfig.getUrlParam("sdkAdId") || "1";
  }

  /** Calls back once the player has earned the reward. Kind and id are those of the table of ad marks. */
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
      SDKHelp.extraAPI(SdkOperation.SDK_PLAY_AD, { adId });
    } else if (SDKUtil.useDuanZiAd || !globals.__SDK_LOGIN__) {
      ViewManager.open("AdView", { callback, adId });
    } else if (AdUtil.rewardedVideoAd) {
      SDKUtil.playPlatformAd(adId, callback);
    } else {
      SDKUtil.playVideoCallback = callback;
      published("extraAPI")?.(SdkOperation.SDK_PLAY_AD, { sdkAdId: SDKUtil.getSDKAdId(), adId });
    }
  }

  /** The game server counts what players watch. */
  static tellAdState(adId: string, state: AdState) {
    Dispatcher.dispatchEvent("PlayAd_State", { adId, state });
  }

  private static playPlatformAd(adId: string, callback: () => void) {
    if (!AdUtil.adLoaded) {
      AdUtil.load();
      return toast(LoginDesc.adViewNotLoaed);
    }
    if (AdUtil.playing) return;
    SDKUtil.tellAdState(adId, AdState.Started);
    const closed = (isWatched: boolean) => {
      if (!isWatched) AdUtil.adLoaded = true;
      SDKUtil.tellAdState(adId, isWatched ? AdState.Watched : AdState.Left);
      if (isWatched) callback();
    };
    void AdUtil.playAd(closed, () => toast(LoginDesc.adViewNotLoaed));
  }

  private static playedAd({ isEnd, adId }: { isEnd: boolean; adId: string }) {
    SDKUtil.tellAdState(adId, isEnd ? AdState.Watched : AdState.Left);
    if (isEnd) {
      const reward = SDKUtil.playVideoCallback;
      SDKUtil.playVideoCallback = undefined;
      reward?.();
    } else {
      AdUtil.adLoaded = true;
      toast(LoginDesc.ad_notEnd);
    }
  }

  // Sharing and subscriptions

  /** What invitations to the game say of the player. */
  static setShareInfo(record: SdkShareRecord) {
    published("extraAPI")?.(SdkOperation.SDK_SET_SHARE_INFO, record);
  }

  /** Shares a picture or a page, whichever the host takes. It counts unless the host says no: most say nothing. */
  static wxShare([picture, page]: [picture: string, page: string]) {
    SDKUtil.forgetShare?.();
    SDKUtil.forgetShare = later(SHARE_DELAY, () => Dispatcher.dispatchEvent("Player_WeChatShare"));
    if (!LoadingConfig.isOverseasGame()) {
      if (!settings.agentsWithoutSharing.includes(globals.__AGENT_CODE__))
        published("extraAPI")?.(SdkOperation.SDK_DO_SHARE, {});
      return;
    }
    const imagePath = AssetUtil.addressOf(picture);
    if (LoadingConfig.isIosGame()) SDKHelp.extraAPI(SdkOperation.SDK_SHARE, { shareUrl: page });
    else if (imagePath) SDKHelp.extraAPI(SdkOperation.SDK_SHARE, { imagePath });
    else reportError(`no picture to share: ${picture}`);
  }

  /** Asks the player's leave to send one message later on; kinds are those of `WXSubscribeType`. */
  static wxSubscrip(kind: number) {
    const templates = settings.agentTemplates[globals.__AGENT_CODE__] ?? settings.templates;
    const template = templates[kind - 1];
    if (!template || !host.app || globals.closeWxSubscrip) return;
    SDKUtil.subscribing = kind;
    if (settings.sdkSubscriptionAgents.includes(globals.__AGENT_CODE__)) {
      published("extraAPI")?.(SdkOperation.SDK_DO_SUBSCRIBE, [template]);
      return;
    }
    if (!["wechat", "bytedance"].includes(host.kind)) return;
    host.app.requestSubscribeMessage?.({
      tmplIds: [template],
      success(answers) {
        if (answers[template] !== "accept") return;
        SDKUtil.subscribed(kind, SDKUtil.getSDKLoginData().user_id);
      },
    });
  }

  private static subscribed(kind: number, douyinId?: string) {
    const isDouyin = host.kind === "bytedance";
    const openId = isDouyin ? douyinId : host.app?.getStorageSync?.("xc_wxInfo")?.openid;
    Dispatcher.dispatchEvent("Player_WeChatSubscribe", { type: kind, openId, gameId: SDKUtil.getGameId() });
  }

  // What else the host can do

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

  /** Answers `ret` 1 for a text that may be shown to others, also where nobody checks. */
  static checkMsg(text: string, callback: (answer: { ret: number }) => void) {
    const extraAPI = published("extraAPI");
    if (globals.closeMsgCheck || !extraAPI) callback({ ret: 1 });
    else extraAPI(SdkOperation.SDK_CHECK_MSG, { text, callback });
  }

  static openCustomerservic() {
    tellSdk(SdkOperation.SDK_OPEN_CUSTOMERSERVICE);
  }

  /** Opens the host's conversation with customer service, or answers that there is none. */
  static openService() {
    const { app, kind } = host;
    app?.openCustomerServiceConversation?.(kind === "bytedance" ? { type: 2 } : {});
    return app?.openCustomerServiceConversation !== undefined;
  }

  static exitGameBySdk() {
    tellSdk(SdkOperation.SDK_CALL_CLOSE);
    if (!host.exitOnNextBack) return;
    host.exitOnNextBack();
    toast(LoginDesc.login_leave);
  }

  static closeGame() {
    if (host.app?.exitMiniProgram) host.app.exitMiniProgram({});
    else SDKUtil.exitGameBySdk();
  }

  static playShakeToPhone(_style?: string, success?: () => void, fail?: () => void, complete?: () => void) {
    if (host.app?.vibrateLong) host.app.vibrateLong({ success, fail, complete });
    else host.vibrate?.();
  }

  /** Asks whether players can enter the game from this host's side bar. */
  static checkScene(callback: (isThere: boolean) => void) {
    if (!host.app?.checkScene) return callback(false);
    host.app.checkScene({
      scene: "sidebar",
      success: ({ isExist }) => callback(isExist),
      fail: () => callback(false),
    });
  }

  /** The app has started the game from its side bar. */
  static isFromSideBar() {
    if (host.kind !== "bytedance") return false;
    const scene = String(host.app?.getLaunchOptionsSync?.().scene);
    console.log("started from scene", scene);
    return SIDE_BAR_SCENES.includes(scene);
  }

  static navigateToScene(success: () => void, fail: () => void) {
    if (host.app?.navigateToScene) host.app.navigateToScene({ scene: "sidebar", success, fail });
    else fail();
  }
}

/** On both roads; at most one leads anywhere. */
function tellSdk(operation: SdkOperation, data?: object) {
  published("extraAPI")?.(operation, data);
  SDKHelp.extraAPI(operation, data);
}

/** Only the game has toasts. */
function toast(text: string) {
  published("RollTips")?.show(text);
}

declare global {
  interface EventNames {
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
