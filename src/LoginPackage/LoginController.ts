import {
  AlertUtil,
  ConfigManager,
  Controller,
  Dispatcher,
  DownloadManager,
  FileCacheManager,
  RollTipsUtil,
  type ScheduleHandle,
  Scheduler,
  StringUtil,
  ViewManager,
} from "#core";
import { later, monotonicNow, reportError, withTimeout } from "#engine";
import { host, SdkOperation } from "#host";
import {
  LoadingPHPUtil,
  NetWork,
  PHPUtil,
  ReportStepType,
  RPCReq,
  type WebParams,
  type WebReply,
} from "#net";
import { LoadingConfig } from "../LoadingPackage/LoadingConfig";
import { restartIfUpdated } from "../LoadingPackage/version";
import { globals } from "../main/globals";
import { LoadingScreen } from "../main/LoadingScreen";
import { retryWithBackoff } from "../main/retryWithBackoff";
import { settings } from "../settings";
import { doLoginRequest, startAuthRequest } from "./handshake";
import { LoginDesc } from "./LoginDesc";
import { type LoginModel, NoticeBoard } from "./LoginModel";
import { LoginPhase } from "./LoginPhase";
import { LoginUtil } from "./LoginUtil";
import { isServer, readStoredJson } from "./loginStorage";
import { type ServerRecord, ServerStatus } from "./servers";
import { serverRefusalOf } from "./serverTexts";
import { SDKHelp } from "./Utils/SDKHelp";
import { SDKUtil } from "./Utils/SDKUtil";

/** Seconds within which the player's data must have come. */
const LOGIN_TIME = 20;
/** Seconds that the way in waits for the word of an update, before the player is where that can't reach them. */
const VERSION_TIME = 3;
/** Seconds for which the login screen stays once the main screen stands. */
const FAREWELL = 1;
/** The main screen and the guide both say that they are ready. */
const FAREWELL_SIGNS = 2;
const NET_TEST_PORT = 2000;

/** Whoever is new on a server will stand before it. */
const FIRST_LANDSCAPE = "Map/1_1.png";

/** The code of a request that the backend has not answered, or not so that anybody can read it. */
const NO_ANSWER = -1;

enum AuthenticationError {
  Version = 53,
}

/** What the login screen and its ways of failing are counted as. */
const SHOW_LOGIN_STEP = 370;

/** Leads the player in: account, server, notices, the handshake with the game server, and back when it fails. */
export class LoginController extends Controller {
  private loginWaitTimer?: ScheduleHandle;
  private alertTimer?: ScheduleHandle;
  private farewellTimer?: ScheduleHandle;
  private search?: Promise<void>;
  private hasShownNotices = false;

  override init() {
    Dispatcher.addEventListener("Challenge", this.Challenge, this);
  }

  private get model(): LoginModel {
    return LoginUtil.LoginModel;
  }

  // The login screen

  login_showLoginView(_event: string, args?: object) {
    LoadingPHPUtil.reportStep(SHOW_LOGIN_STEP);
    if (!globals.__SDK_LOGIN__) {
      this.model.readSavedServerInfo();
      this.model.readLastLoginServer();
      void this.findServer();
    }
    this.model.openLoginView(args);
  }

  /** Asks for the server to recommend until the backend answers; meanwhile the login screen says so. */
  findServer() {
    this.search ??= this.searchServer();
    return this.search;
  }

  private async searchServer() {
    let account: string;
    do {
      account = this.model.getUserName();
      await this.askForServer();
    } while (account !== this.model.getUserName()); // another name was typed meanwhile
    this.search = undefined;
    Dispatcher.dispatchEvent("login_searching", 0);
  }

  private askForServer() {
    return retryWithBackoff(
      () =>
        new Promise<WebReply>((onSuccess, reject) =>
          PHPUtil.getRecommendServer({ onSuccess, onFailed: ({ data }) => reject(new Error(String(data))) }),
        ),
      (failures, error) => {
        reportError("no server was recommended", error);
        Dispatcher.dispatchEvent("login_searching", failures);
      },
    );
  }

  /** A server that lets nobody in now may do so by the next tap. */
  private askAgain() {
    void this.findServer();
    PHPUtil.getServerList();
  }

  login_openServerList() {
    PHPUtil.getServerList({
      onSuccess: () => this.isAtLogin && ViewManager.open("ServerListView"),
      onFailed: () => this.isAtLogin && RollTipsUtil.loginShow(LoginDesc.login_getServerFail),
    });
  }

  /** A reply may come when the player has long gone on into the game, or is about to. */
  private get isAtLogin() {
    const login = ViewManager.getView("LoginView");
    return !this.model.isEntering && !!login && !login.isOccupied;
  }

  /** Whoever knows which server it will be gets the notices with it. */
  login_chooseServer(_event: string, data?: { serverInfo: ServerRecord } | number) {
    if (typeof data !== "object" || !data) return;
    PHPUtil.getNotice({
      onSuccess: (reply) => {
        this.model.setNotice(reply);
        this.checkNoticeShow(data.serverInfo);
      },
    });
  }

  /**
   * Notices come up by themselves once a visit, until the player wants no more that day. While a maintenance lasts,
   * and once it is over, they always do.
   */
  private checkNoticeShow({ health }: ServerRecord) {
    const before = Number(FileCacheManager.getStringForKey("health", "", false, true));
    FileCacheManager.setStringForKey("health", String(health), false, true);
    const isNews = [before, health].includes(ServerStatus.Maintenance);
    if (!this.isAtLogin || (!isNews && (this.hasShownNotices || LoginUtil.areNoticesMutedToday))) return;
    this.hasShownNotices = true;
    Dispatcher.dispatchEvent("login_openNotice");
  }

  login_openNotice(_event: string, isWanted = false) {
    if (SDKUtil.isVerifyApp()) return;
    if (isWanted || this.model.getNotice(NoticeBoard.Login).length > 0) ViewManager.open("LoginNoticeView");
  }

  // The account

  /** The host's SDK knows who the player is; the backend has to agree. Each login of the SDK is judged by itself. */
  login_loginCheck() {
    const record = SDKUtil.getSDKLoginData();
    const needsName = !LoadingConfig.isSessionAgent();
    if (needsName && !this.model.getUserName()) {
      RollTipsUtil.loginShow(LoginDesc.login_userNameEmpty);
      Dispatcher.dispatchEvent("login_loginFail");
      return;
    }
    if (record.ismvLoginCheck) return;
    record.ismvLoginCheck = true;
    SDKUtil.recordRoleInfo(SdkOperation.SDK_RECORD_CHOOSE_SERVER);
    // The SDK may log in again meanwhile, with a record and a check of its own.
    const isLast = () => SDKUtil.getSDKLoginData() === record;
    this.check(
      (data) => {
        if (!isLast()) return;
        if (!needsName) this.tellNativeSdk(data);
        Dispatcher.dispatchEvent("login_sdklogin_success");
      },
      () => {
        record.ismvLoginCheck = false;
        if (!isLast()) return;
        this.model.isMvLoginError = true;
        Dispatcher.dispatchEvent("login_show_tips", LoginDesc.login_authFail);
      },
    );
  }

  /** Only the backend itself can refuse a login; until it answers, it is asked again. */
  private async check(onSuccess: (data: any) => void, onFailed: () => void) {
    const account = this.model.getUserName();
    const fields = this.loginFields();
    LoadingPHPUtil.reportStep(ReportStepType.PHP_VARIFY_START);
    const reply = await retryWithBackoff(
      () =>
        new Promise<WebReply | undefined>((resolve, reject) =>
          PHPUtil.mvLogin(fields, resolve, ({ code, data }) =>
            code === NO_ANSWER ? reject(new Error(String(data))) : resolve(undefined),
          ),
        ),
      (failures, error) => {
        reportError("the login was not checked", error);
        Dispatcher.dispatchEvent("login_searching", failures);
      },
    );
    // Another account has logged in meanwhile, with a check of its own.
    if (this.model.getUserName() !== account) return;
    if (!reply) return onFailed();
    LoadingPHPUtil.reportStep(ReportStepType.PHP_VARIFY_SUCCESS);
    const { data } = reply;
    if (LoadingConfig.isSessionAgent()) this.model.setUserName(data.user_id);
    this.model.accessToken = data?.access_token ?? "";
    onSuccess(data);
  }

  private loginFields(): WebParams {
    const { app_id, session_id, sign, wd_channel_id, ...record } = SDKUtil.getSDKLoginData();
    if (LoadingConfig.isSessionAgent())
      return { app_id, session_id, session_time: Math.floor(Date.now() / 1000) * 1000 };
    const uid = this.model.getUserName();
    if (!globals.__SDK_LOGIN__) return { uid };
    const { unique_id, user_id, channel_id, package_id, time } = record;
    return {
      uid,
      session_time: this.model.getSessionTime(),
      unique_id,
      user_id,
      channel_id,
      package_id,
      time,
      wd_channel_id,
      wd_sign: sign,
      session_id: sign,
    };
  }

  private tellNativeSdk({ user_id, unique_id, user_name, access_token }: Record<string, string>) {
    SDKHelp.extraAPI(SdkOperation.SDK_LOGIN_VERIFICATION, {
      uid: user_id,
      unique_id,
      user_name,
      access_token,
    });
  }

  login_sdklogin_success() {
    Dispatcher.dispatchEvent("login_showLoginView");
    const changed = readStoredJson("changeServer", isServer);
    if (changed) {
      FileCacheManager.setStringForKey("changeServer", "", false, true);
      this.model.isChangeServer = true;
      this.model.updateRecommendServer({ serverInfo: changed });
      LoadingPHPUtil.reportStep(ReportStepType.GET_RECOMMEND_SERVER);
    } else void this.findServer();
    later(0.3, () => PHPUtil.getServerList());
  }

  // Into the game

  login_do_relogin() {
    this.login_doLogin();
  }

  /** Once is enough, by however many ways the player gets here. */
  login_doLogin() {
    if (this.model.hasPassedLogin) return;
    const server = this.model.getLoginServerInfo();
    const closed = server && serverRefusalOf(server);
    if (closed) {
      RollTipsUtil.loginShow(closed);
      this.askAgain();
      if (server.health === ServerStatus.Maintenance) Dispatcher.dispatchEvent("login_openNotice");
      Dispatcher.dispatchEvent("login_loginFail");
    } else if (!this.model.getUserName()) this.fail(LoginDesc.login_userNameEmpty);
    else if (!server?.ip) this.fail(LoginDesc.login_chooseServerFirst);
    else {
      const isOutdated = withTimeout(VERSION_TIME, restartIfUpdated());
      const connect = async () => {
        if (!(await isOutdated) && this.model.isEntering) this.startConnect();
      };
      if (!server.roleInfo) DownloadManager.prefetchParcelOf(FIRST_LANDSCAPE);
      LoginUtil.timeNum = 0;
      this.model.reach(LoginPhase.EnterRequested);
      this.model.unit_serverIdFromServer = 0;
      // Quick fingers enter while one of these is still being built.
      for (const name of ["LoginNoticeView", "ServerListView", "LoginServiceView"] as const)
        ViewManager.close(name);
      ViewManager.open("TransitionView");
      Dispatcher.collection();
      if (this.model.accessToken) void connect();
      // Typed accounts have not been checked yet.
      else
        this.check(
          () => void connect(),
          () => {
            // What the SDK has said holds no longer, and it says it once a start.
            this.model.isMvLoginError = globals.__SDK_LOGIN__;
            this.fail(LoginDesc.login_authFail);
          },
        );
    }
  }

  startConnect() {
    const { model } = this;
    const address = model.getLoginIp();
    if (!address) return this.fail(LoginDesc.login_nettips9);
    Scheduler.unschedule(this.loginWaitTimer);
    this.loginWaitTimer = Scheduler.scheduleOnce(LOGIN_TIME, () => {
      this.fail(LoginDesc.login_nettips2);
    });
    const network = NetWork.getInstance;
    network.NetDesc = { ...LoginDesc };
    if (globals.__NET_TEST__) {
      network.connect(settings.netTestServer, Number(model.getLoginPort()) + NET_TEST_PORT, model._loginType);
      return;
    }
    if (address.includes(".com")) model.testPort(true);
    network.connect(address, model.getLoginPort(), model._loginType);
  }

  /** Push: the game server wants to know who is there. */
  Challenge(_event: string, { challenge }: Pushes["Challenge"]) {
    LoadingPHPUtil.reportStep(ReportStepType.CONNNECT_SERVER_SUCCESS);
    RPCReq.send(
      "StartAuth",
      startAuthRequest(challenge, this.model),
      ({ isNew, userDataSeq }) => {
        this.model.isNewRole = isNew ?? false;
        LoadingPHPUtil.reportStep(ReportStepType.SERVER_CHECK_SUCCESS);
        const [character] = userDataSeq ?? [];
        if (!character) return this.refuse(LoginDesc.login_authFail);
        NetWork.getInstance.resendReports(character.playerId);
        NetWork.send("DoLogin", doLoginRequest(character.playerId));
      },
      ({ repError = 0, repErrorStr }) => this.refuse(this.explain(repError, repErrorStr)),
    );
  }

  private explain(error: number, detail?: string) {
    if (error === AuthenticationError.Version && detail) {
      this.model.isVersionError = true;
      return StringUtil.format(LoginDesc.Login_desc2, ...detail.split(","));
    }
    const text: string | undefined = ConfigManager.get("ErrorCodeDict")?.[error]?.desc;
    return text?.replace("%s", () => detail ?? "") ?? LoginDesc.login_authFail;
  }

  private refuse(text: string) {
    // A proof of login that was refused once is asked for anew.
    this.model.accessToken = "";
    this.fail(text);
    NetWork.getInstance.close();
  }

  /** Push: the player's data has begun to arrive. The game that reads it may still be on its way. */
  Login_PlayerData() {
    this.model.playerDataTime = monotonicNow();
    Scheduler.unschedule(this.loginWaitTimer);
  }

  Login_PlayerDataFinished() {
    this.model.reach(LoginPhase.PlayerDataLoaded);
  }

  /** The game has taken the player's data. */
  user_login_success() {
    if (!LoadingConfig.isWxMiniGame()) return;
    this.model.setShareInfo();
    this.acceptInvitation();
  }

  /** Whoever came through a friend's link says so, until the backend has heard it. */
  private acceptInvitation() {
    const { uuid, platform, userName, playerId, unitServer } = host.query;
    const key = `invitation_${uuid}`;
    if (!uuid || FileCacheManager.getBoolForKey(key, false)) return;
    PHPUtil.AcceptInvitation(
      platform!,
      decoded(userName),
      playerId,
      Number(unitServer),
      uuid,
      this.model.getUserName(),
      () => FileCacheManager.setBoolForKey(key, true),
    );
  }

  /** Another part of the game's first screen stands. */
  TransitionDegree_close() {
    if (++LoginUtil.timeNum < FAREWELL_SIGNS) return;
    LoginUtil.timeNum = 0;
    this.farewellTimer = Scheduler.scheduleOnce(FAREWELL, () => {
      this.model.reach(LoginPhase.InGame);
      ViewManager.close("LoginView");
      ViewManager.close("TransitionView");
      ViewManager.open("MainUIView", {}, LoadingScreen.hide);
    });
  }

  // Back out

  private fail(text: string) {
    this.stopEntering();
    Dispatcher.dispatchEvent("login_loginFail");
    Dispatcher.dispatchEvent("login_show_tips", text);
  }

  /** A line that ends on the way in is not taken up again: the progress screen has gone with it. */
  login_loginFail() {
    if (!this.model.isEntering) return;
    Dispatcher.dispatchEvent("login_show_tips", LoginDesc.login_nettips2);
    NetWork.getInstance.close();
  }

  private stopEntering() {
    this.model.stopEntering();
    Scheduler.unschedule(this.farewellTimer);
    Scheduler.unschedule(this.loginWaitTimer);
  }

  /** Tells the player why it went wrong; then the login begins again. */
  login_show_tips(_event: string, text: string) {
    ViewManager.showReconnectWait(false);
    this.stopEntering();
    if (ViewManager.hadShowCloseTips) return;
    this.alertSoon(text, LoginUtil.backToLogin, () => {
      const { isVersionError, isMvLoginError } = this.model;
      if (isVersionError || isMvLoginError) host.restart();
    });
    FileCacheManager.setIntForKey("isAutoLoginFailed", 1);
  }

  /** The game stays until the player has read it: a login screen may enter by itself, and throw the other device out. */
  login_elseLogin() {
    this.stopEntering();
    if (!ViewManager.hadShowCloseTips)
      this.alertSoon(LoginDesc.login_relogin, undefined, () => host.restart());
  }

  /** Within a frame the last text wins. */
  private alertSoon(text: string, before: (() => void) | undefined, onOk: () => void) {
    Scheduler.unschedule(this.alertTimer);
    this.alertTimer = Scheduler.scheduleNextFrame(() => {
      before?.();
      AlertUtil.closeAll();
      AlertUtil.show({
        text,
        type: "ok",
        lock: true,
        noClose: "yes",
        onOk: () => {
          ViewManager.hadShowCloseTips = false;
          LoginUtil.backToLogin();
          onOk();
        },
      });
      ViewManager.hadShowCloseTips = true;
    });
  }
}

/** Apps hand over a link's values as they stand in it. */
function decoded(value = "") {
  try {
    return decodeURIComponent(value);
  } catch {
    return value;
  }
}
