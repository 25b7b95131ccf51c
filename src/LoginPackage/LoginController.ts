import {
  AlertUtil,
  ConfigManager,
  Controller,
  Dispatcher,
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
import { restartIfUpdated } from "../LoadingPackage/updateCheck";
import { globals } from "../main/globals";
import { LoadingScreen } from "../main/LoadingScreen";
import { retryWithBackoff } from "../main/retryWithBackoff";
import { settings } from "../settings";
import { doLoginRequest, startAuthRequest } from "./gameServerLogin";
import { LoginDesc } from "./LoginDesc";
import { type LoginModel, NoticeBoard } from "./LoginModel";
import { LoginPhase } from "./LoginPhase";
import { LoginUtil } from "./LoginUtil";
import { isServer, readStoredJson } from "./loginStorage";
import { serverRefusalOf } from "./serverStatusTexts";
import { type ServerRecord, ServerStatus } from "./servers";
import { SDKHelp } from "./Utils/SDKHelp";
import { SDKUtil } from "./Utils/SDKUtil";

/** Seconds in which the player's data must begin to arrive. */
const LOGIN_TIMEOUT = 20;
/**
 * Seconds for which the check for an update may delay entering the game. It comes first, because an update can't
 * restart the client once the player is in the game.
 */
const UPDATE_CHECK_TIMEOUT = 3;
/** Seconds that the login's screens stay after the main screen and the guide are ready. */
const LOGIN_CLOSE_DELAY = 1;
/** Seconds until the login screen opens again. */
const REOPEN_DELAY = 2;
const READY_EVENTS = 2;
const NET_TEST_PORT = 2000;

const NO_VALID_REPLY = -1;

enum AuthenticationError {
  Version = 53,
}

const SHOW_LOGIN_STEP = 370;

/**
 * Runs the login: account, server list, notices and the handshake with the game server. Returns to the login screen if
 * a step fails.
 */
export class LoginController extends Controller {
  private loginWaitTimer?: ScheduleHandle;
  private alertTimer?: ScheduleHandle;
  private loginCloseTimer?: ScheduleHandle;
  private search?: Promise<void>;
  private hasShownNotices = false;

  override init() {
    Dispatcher.addEventListener("Challenge", this.Challenge, this);
  }

  private get model(): LoginModel {
    return LoginUtil.LoginModel;
  }

  login_showLoginView(_event: string, args?: object) {
    LoadingPHPUtil.reportStep(SHOW_LOGIN_STEP);
    if (!globals.__SDK_LOGIN__) {
      this.model.readSavedServerInfo();
      this.model.readLastLoginServer();
      void this.findServer();
    }
    this.model.openLoginView(args);
  }

  /**
   * Outside the game, the login screen is all there is. So it opens again if its files couldn't be loaded, or if
   * something else has closed it.
   */
  view_close(_event: string, name: string) {
    if (name !== "LoginView") return;
    later(REOPEN_DELAY, () => {
      if (!this.model.hasPassedLogin && !ViewManager.getView("LoginView")) this.model.openLoginView();
    });
  }

  /** Retries until the backend recommends a server. */
  findServer() {
    this.search ??= this.searchServer();
    return this.search;
  }

  private async searchServer() {
    let account: string;
    do {
      account = this.model.getUserName();
      const { data } = await this.fetchRecommendedServer();
      if (data?.knownAs && account === this.model.getUserName() && !this.model.hasPassedLogin) {
        this.model.setUserName(data.knownAs);
        this.model.saveLastLoginUserInfo();
      }
    } while (account !== this.model.getUserName());
    this.search = undefined;
    Dispatcher.dispatchEvent("login_searching", 0);
  }

  private fetchRecommendedServer() {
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

  /** After a refused login: by the player's next tap the server may be open again. */
  private refreshServers() {
    void this.findServer();
    PHPUtil.getServerList();
  }

  login_openServerList() {
    PHPUtil.getServerList({
      onSuccess: () => this.isAtLogin && ViewManager.open("ServerListView"),
      onFailed: () => this.isAtLogin && RollTipsUtil.loginShow(LoginDesc.login_getServerFail),
    });
  }

  /** Only then may a late reply open a window. */
  private get isAtLogin() {
    const login = ViewManager.getView("LoginView");
    return !this.model.isEntering && !!login && !login.isOccupied;
  }

  /** Only a recommended server comes with its record. */
  login_chooseServer(_event: string, data?: { serverInfo: ServerRecord } | number) {
    if (typeof data !== "object" || !data) return;
    PHPUtil.getNotice({
      onSuccess: (reply) => {
        this.model.setNotice(reply);
        Dispatcher.dispatchEvent("login_noticesLoaded");
        this.checkNoticeShow(data.serverInfo);
      },
    });
  }

  /** During a maintenance, and the first time after it, the notices open again, even if muted. */
  private checkNoticeShow({ health }: ServerRecord) {
    const before = Number(FileCacheManager.getStringForKey("health", "", false, true));
    FileCacheManager.setStringForKey("health", String(health), false, true);
    const isNews = [before, health].includes(ServerStatus.Maintenance);
    if (!this.isAtLogin || (!isNews && (this.hasShownNotices || LoginUtil.areNoticesMutedToday))) return;
    this.hasShownNotices = true;
    // The age rating uses the same window, which would stay as it is.
    const open = ViewManager.getView("LoginNoticeView") || undefined;
    if (open?._args.isTips) ViewManager.close("LoginNoticeView");
    Dispatcher.dispatchEvent("login_openNotice");
  }

  login_openNotice(_event: string, isWanted = false) {
    if (SDKUtil.isVerifyApp()) return;
    if (isWanted || this.model.getNotice(NoticeBoard.Login).length > 0) ViewManager.open("LoginNoticeView");
  }

  /** Has the backend check the SDK's latest login. */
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
    // A newer login has its own record, and is checked separately.
    const isLast = () => SDKUtil.getSDKLoginData() === record;
    this.check(
      (data) => {
        if (!isLast()) return;
        if (!needsName) this.sendAccountToNativeSdk(data);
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

  /** Retries until the backend accepts or refuses the account. */
  private async check(onSuccess: (data: any) => void, onFailed: () => void) {
    const account = this.model.getUserName();
    const fields = this.loginFields();
    LoadingPHPUtil.reportStep(ReportStepType.PHP_VARIFY_START);
    const reply = await retryWithBackoff(
      () =>
        new Promise<WebReply | undefined>((resolve, reject) =>
          PHPUtil.mvLogin(fields, resolve, ({ code, data }) =>
            code === NO_VALID_REPLY ? reject(new Error(String(data))) : resolve(undefined),
          ),
        ),
      (failures, error) => {
        reportError("the login was not checked", error);
        Dispatcher.dispatchEvent("login_searching", failures);
      },
    );
    // Another account has logged in meanwhile, which is checked separately.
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

  private sendAccountToNativeSdk({ user_id, unique_id, user_name, access_token }: Record<string, string>) {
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

  login_do_relogin() {
    this.login_doLogin();
  }

  /** Does nothing if entering is already under way, because the login screen may also enter by itself. */
  login_doLogin() {
    if (this.model.hasPassedLogin) return;
    const server = this.model.getLoginServerInfo();
    const refusal = server && serverRefusalOf(server);
    if (refusal) {
      RollTipsUtil.loginShow(refusal);
      this.refreshServers();
      if (server.health === ServerStatus.Maintenance) Dispatcher.dispatchEvent("login_openNotice");
      Dispatcher.dispatchEvent("login_loginFail");
    } else if (!this.model.getUserName()) this.fail(LoginDesc.login_userNameEmpty);
    else if (!server?.ip) this.fail(LoginDesc.login_chooseServerFirst);
    else {
      const isOutdated = withTimeout(UPDATE_CHECK_TIMEOUT, restartIfUpdated());
      const connect = async () => {
        if (!(await isOutdated) && this.model.isEntering) this.startConnect();
      };
      LoginUtil.timeNum = 0;
      this.model.reach(LoginPhase.EnterRequested);
      this.model.unit_serverIdFromServer = 0;
      // They may still be opening when a quick player enters the game.
      for (const name of ["LoginNoticeView", "ServerListView", "LoginServiceView"] as const)
        ViewManager.close(name);
      AlertUtil.closeAll();
      ViewManager.open("TransitionView");
      Dispatcher.collection();
      if (this.model.accessToken) void connect();
      // Typed accounts are only checked now. Any account that the game server has refused is checked again.
      else
        this.check(
          () => void connect(),
          () => {
            // Makes the client restart after the error message, because an SDK provides a login only once per start.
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
    this.loginWaitTimer = Scheduler.scheduleOnce(LOGIN_TIMEOUT, () => {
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

  /** The game server asks who wants to log in. */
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
      ({ repError = 0, repErrorStr }) => {
        this.refuse(this.explain(repError, repErrorStr));
        return false;
      },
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
    // The next login asks for a new one.
    this.model.accessToken = "";
    this.fail(text);
  }

  /** The player's data begins to arrive. */
  Login_PlayerData() {
    this.model.playerDataTime = monotonicNow();
    Scheduler.unschedule(this.loginWaitTimer);
  }

  Login_PlayerDataFinished() {
    this.model.reach(LoginPhase.PlayerDataLoaded);
  }

  /** Event: the game has read the first part of the player's login data. */
  user_login_success() {
    if (!LoadingConfig.isWxMiniGame()) return;
    this.model.setShareInfo();
    this.acceptInvitation();
  }

  /** From a friend. The backend is told at each login until that succeeds. */
  private acceptInvitation() {
    const { uuid, platform, userName, playerId, unitServer } = host.query;
    const key = `invitation_${uuid}`;
    if (!uuid || FileCacheManager.getBoolForKey(key, false)) return;
    PHPUtil.AcceptInvitation(
      platform!,
      decode(userName),
      playerId,
      Number(unitServer),
      uuid,
      this.model.getUserName(),
      () => FileCacheManager.setBoolForKey(key, true),
    );
  }

  /** Event: the main screen or the guide is ready. When both are, the login's screens close. */
  TransitionDegree_close() {
    if (++LoginUtil.timeNum < READY_EVENTS) return;
    LoginUtil.timeNum = 0;
    this.loginCloseTimer = Scheduler.scheduleOnce(LOGIN_CLOSE_DELAY, () => {
      this.model.reach(LoginPhase.InGame);
      ViewManager.close("LoginView");
      ViewManager.close("TransitionView");
      ViewManager.open("MainUIView", {}, LoadingScreen.hide);
    });
  }

  private fail(text: string) {
    this.stopEntering();
    NetWork.getInstance.close();
    Dispatcher.dispatchEvent("login_loginFail");
    Dispatcher.dispatchEvent("login_show_tips", text);
  }

  /** Event: the connection was lost, or the login has failed. */
  login_loginFail() {
    if (!this.model.isEntering || NetWork.getInstance.willReconnect) return;
    Dispatcher.dispatchEvent("login_show_tips", LoginDesc.login_nettips2);
    NetWork.getInstance.close();
  }

  private stopEntering() {
    this.model.stopEntering();
    Scheduler.unschedule(this.loginCloseTimer);
    Scheduler.unschedule(this.loginWaitTimer);
  }

  login_show_tips(_event: string, text: string) {
    ViewManager.showReconnectWait(false);
    const { isEntering } = this.model;
    this.stopEntering();
    if (isEntering) Dispatcher.dispatchEvent("login_loginFail");
    if (ViewManager.hadShowCloseTips) return;
    this.alertSoon(text, () => {
      const { isVersionError, isMvLoginError } = this.model;
      if (isVersionError || isMvLoginError) host.restart();
    });
  }

  login_stopWaiting() {
    NetWork.getInstance.close();
    this.stopEntering();
    Dispatcher.dispatchEvent("login_loginFail");
    this.goBack();
  }

  /** Another device has logged in. */
  login_elseLogin() {
    this.stopEntering();
    if (!ViewManager.hadShowCloseTips) this.alertSoon(LoginDesc.login_relogin, () => host.restart());
  }

  /** To a login screen that doesn't enter by itself: that might disconnect another device. */
  private goBack() {
    FileCacheManager.setIntForKey("isAutoLoginFailed", 1);
    LoginUtil.backToLogin();
  }

  /** Over the login screen. If there are several messages in one frame, only the last one appears. */
  private alertSoon(text: string, onOk: () => void) {
    Scheduler.unschedule(this.alertTimer);
    this.alertTimer = Scheduler.scheduleNextFrame(() => {
      this.goBack();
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

/** Some apps pass on a link's values still URL-encoded. */
function decode(value = "") {
  try {
    return decodeURIComponent(value);
  } catch {
    return value;
  }
}
