import {
  blockTapsBehind,
  Dispatcher,
  FileCacheManager,
  ignoreTouches,
  LayerDepth,
  RollTipsUtil,
  SoundManager,
  StringUtil,
  UiKitUtil,
  ViewManager,
  viewOf,
} from "#core";
import { later, type Point } from "#engine";
import { host, SdkOperation } from "#host";
import { LoadingPHPUtil, NetWork, ReportStepType } from "#net";
import { KitEvent, type UIComponent } from "#uikit";
import { LoadingConfig } from "../LoadingPackage/LoadingConfig";
import { wasJustUpdated } from "../LoadingPackage/updateCheck";
import { globals } from "../main/globals";
import { LoadingScreen } from "../main/LoadingScreen";
import { settings } from "../settings";
import { Consent, hasConsented, missingConsent, setConsent } from "./consent";
import { countQuickTaps } from "./countQuickTaps";
import { DeveloperPanel } from "./DeveloperPanel";
import { LoginDesc } from "./LoginDesc";
import { Agreement, LoginUtil } from "./LoginUtil";
import { loadGamePackage } from "./loadGamePackage";
import { showFigures } from "./loginFigures";
import { serverNameOf, serverStatusOf } from "./serverStatusTexts";
import { ServerStatus } from "./servers";
import { SDKHelp } from "./Utils/SDKHelp";
import { SDKUtil } from "./Utils/SDKUtil";

interface SideButton {
  icon: string;
  title: string;
  open(): void;
}

/** Seconds until the game starts loading behind the login screen. */
const GAME_DELAY = 0.2;
/** From 0 to 100. The same as that of all music in the sound table, which isn't loaded yet. */
const MUSIC_VOLUME = 75;

/** Quick taps on the version text that open the log in a release build. */
const LOG_TAPS = 6;
/** Quick taps on the version text that ask for Huawei's login again, in case the player closed it. */
const SDK_TAPS = 2;

export class LoginView extends viewOf("Login/LoginView") {
  override _rootDepth = LayerDepth.Window;
  protected override freesAssetsOnClose = true;
  private developer?: DeveloperPanel;
  /** In a row, to reach the backend. */
  private failures = 0;
  /** Until account and server are known. */
  private isWaitingToEnter = false;

  override _initUI() {
    LoadingPHPUtil.reportStep(ReportStepType.SDK_LOGIN_UI_END0);
    LoadingScreen.showOnlyBackground();
    showFigures(this.ui.scene.ui.figures, this.SymbolId);
    SDKUtil.login();
    this.ui.logo.setURL(LoginUtil.logo);
    this.ui.logo.visible = LoginUtil.hasLogo;
    this.ui.txt_testApi.visible = globals.__USE_TEST_URL__;
    this.ui.versionText.text = versionLine();
    const { entrance, txt_zfInfo } = this.ui;
    txt_zfInfo.text = LoadingConfig.getVerData?.zfinfo ?? "";
    // The text may have several lines.
    entrance.y = Math.min(entrance.y, txt_zfInfo.top - entrance.height);
    this.setUpSideButtons();
    this.setUpAgreements();
    this.setUpAccount();
    this.login_chooseServer();
    LoadingPHPUtil.reportStep(ReportStepType.SDK_LOGIN_UI_SHOW);
    later(GAME_DELAY, () => this.loadBehind());
    LoginUtil.LoginModel.setShareInfo();
    if (wasJustUpdated()) RollTipsUtil.loginShow(LoginDesc.login_updated);
  }

  /** Tables and screens don't wait for the code, so that the connection is never idle. */
  private async loadBehind() {
    const notices = new Promise((resolve) =>
      UiKitUtil.loadPackage(UiKitUtil.packagePath("LoginPackage"), resolve),
    );
    const code = loadGamePackage();
    await notices;
    LoginUtil.loadGameRes();
    await code;
    // If the player is already entering the game, it has its own music.
    if (!this._isClosing && !ViewManager.isOpenView("TransitionView"))
      SoundManager.playBgMusic("Sound/bgm/login.mp3", MUSIC_VOLUME);
  }

  override _initEvent() {
    const { ui } = this;
    ui.bg.addClickListener(() => {
      if (!LoginUtil.LoginModel.getUserName()) SDKUtil.login();
    });
    ui.btn_server.addClickListener(() => {
      // The player wants to choose a server, so don't enter automatically with the recommended one.
      this.isWaitingToEnter = false;
      if (this.needsLogin) SDKUtil.login();
      else Dispatcher.dispatchEvent("login_openServerList");
    });
    ui.enterGame.ui.btn_begin.addClickListener(() => this.enter(true));
    ui.tipsbtn.addClickListener(() => {
      if (!SDKUtil.isVerifyApp()) ViewManager.open("LoginNoticeView", { isTips: true });
    });
    ui.btn_openDebug.addClickListener(countQuickTaps((taps) => this.versionTapped(taps)));
  }

  private versionTapped(taps: number) {
    const needsSdk = host.kind === "huawei" && !LoginUtil.LoginModel.getUserName();
    if (taps === SDK_TAPS && needsSdk) SDKUtil.login();
    if (this.developer) return this.developer.tapped(taps);
    if (taps !== LOG_TAPS) return;
    this.ui.versionText.text = `${versionLine()} LogOpened`;
    LoadingConfig.openLog();
  }

  login_chooseServer(_event?: string, data?: unknown) {
    const isEnteringAutomatically = this.entersAutomatically;
    this.showServer();
    this.ui.enterGame.visible =
      !isEnteringAutomatically && (!globals.__SDK_LOGIN__ || !!LoginUtil.LoginModel.getUserName());
    this.developer?.showServer(data);
    if (isEnteringAutomatically) this.enter(false);
  }

  login_loginCheck() {
    this.showServer();
  }

  login_searching(_event: string, failures: number) {
    this.failures = failures;
    this.showServer();
  }

  login_sdklogin_success() {
    LoginUtil.loadGameRes();
    this.login_chooseServer();
  }

  login_loginFail() {
    // After the player has entered the game, the closing login screen still receives events for one frame.
    if (this._isClosing || NetWork.getInstance.willReconnect) return;
    this.ui.enterGame.visible = true;
    ViewManager.backToLoginView();
  }

  login_update_loginAgree() {
    this.ui.btn_agree.selected = hasConsented();
  }

  /** The device's "back" key. */
  Close_Top_View() {
    ViewManager.closeTopView({ LoginView: true });
  }

  private showServer() {
    const server = LoginUtil.LoginModel.getLoginServerInfo();
    const pill = this.ui.btn_server;
    const { light, text } = server ? serverStatusOf(server) : { light: "closed", text: "" };
    pill.ui.txt_chosenId.text = server ? String(server.server_id) : "";
    pill.ui.txt_chosenName.text = server ? serverNameOf(server) : this.searchText;
    pill.ui.txt_status.text = text;
    pill.ui.loader_status.icon = `ui://Login/login_health_${light}`;
    pill.setPages({ newCtrl: server?.health === ServerStatus.Maintenance ? "closed" : "open" });
  }

  /** The player may have cancelled the SDK's login. */
  private get needsLogin() {
    return globals.__SDK_LOGIN__ && !SDKUtil._loginSuccessData;
  }

  /** Shown instead of a game server's name until one is found. */
  private get searchText() {
    if (this.needsLogin) return LoginDesc.login_tapToLogin;
    return this.failures > 2 ? LoginDesc.login_lost : LoginDesc.login_searching;
  }

  /** Never in WeChat and QQ, which `isMiniGame` excludes. */
  private get entersAutomatically() {
    const { LoginModel } = LoginUtil;
    const server = LoginModel.__recommendServerInfo;
    if (!LoadingConfig.isMiniGame() || !globals.__SDK_LOGIN__ || !LoginModel.getUserName() || !server)
      return false;
    if (ViewManager.isCovered(this.ui.enterGame)) return false;
    if (FileCacheManager.getIntForKey("isAutoLoginFailed", 0) !== 0) return false;
    if (settings.carefulAgents.includes(globals.__AGENT_CODE__) && !(server.roleInfo && hasConsented()))
      return false;
    return server.health !== ServerStatus.Maintenance && server.health !== ServerStatus.OpeningSoon;
  }

  private setUpAgreements() {
    const { btn_agree, btn_service1, txt_and, btn_service2, secrectHint } = this.ui;
    const { userAgreement = "1" } = LoadingConfig.getVerData?.extend ?? {};
    const isOffered = Number(userAgreement) === 1;
    for (const part of [btn_agree, btn_service1, txt_and, btn_service2]) part.visible = isOffered;
    btn_agree.selected = hasConsented();
    btn_agree.addClickListener(() => setConsent(btn_agree.selected));
    btn_service1.addClickListener(() => this.readAgreement("agreement"));
    btn_service2.addClickListener(() => this.readAgreement("secret"));
    secrectHint.ui.txt_desc.addEventListener(KitEvent.Link, (link: string) => this.readAgreement(link));
    secrectHint.ui.noBtn.addClickListener(() => {
      this.closePanel(secrectHint);
      SDKUtil.closeGame();
    });
    secrectHint.ui.yesBtn.addClickListener(() => {
      this.closePanel(secrectHint);
      setConsent(true);
      btn_agree.selected = true;
      this.enter(true);
    });
  }

  private readAgreement(link: string) {
    if (link === "secret" && LoadingConfig.isSessionAgent())
      SDKHelp.extraAPI(SdkOperation.SHOW_PRIVACY_PRIVACYPOLICY);
    else
      ViewManager.open("LoginServiceView", { type: link === "secret" ? Agreement.Privacy : Agreement.User });
  }

  private setUpAccount() {
    const { accountPanel } = this.ui;
    const input = accountPanel.ui.frame.ui.username;
    // Accounts are case-sensitive.
    input.verbatim = true;
    const confirmAccount = () => {
      const name = input.text.trim();
      if (name === "") return RollTipsUtil.loginShow(LoginDesc.login_userNameEmpty);
      const { LoginModel, LoginController } = LoginUtil;
      const before = LoginModel.getUserName();
      const { isWaitingToEnter } = this;
      this.closeAccount();
      if (name === before) return;
      LoginModel.setUserName(name);
      LoginModel.saveLastLoginUserInfo();
      if (before) LoginModel.forgetServer();
      // The player may have chosen a server, but the recommended one was for nobody. Entering waits for a new one.
      else LoginModel.__recommendServerInfo = null;
      if (isWaitingToEnter) void this.enterWhenFound();
      else void LoginController.findServer();
    };
    accountPanel.ui.frame.ui.okBtn.addClickListener(confirmAccount);
    for (const closeTarget of [accountPanel.ui.frame.ui.closeButton, accountPanel.ui.dim])
      closeTarget.addClickListener(() => this.closeAccount());
    input.addEventListener(KitEvent.Submit, confirmAccount);
    if (!globals.__IS_RELEASE__) this.developer = new DeveloperPanel(this);
  }

  private closeAccount() {
    const { accountPanel } = this.ui;
    this.isWaitingToEnter = false;
    accountPanel.ui.frame.ui.username.loseFocus();
    this.closePanel(accountPanel);
  }

  /** The second of two quick taps neither presses the panel's buttons nor reaches what is behind it. */
  private openPanel(panel: UIComponent) {
    panel.visible = true;
    ignoreTouches(panel, this.touchBlockSeconds);
  }

  private closePanel(panel: UIComponent) {
    if (panel.visible) blockTapsBehind(panel);
    panel.visible = false;
  }

  private get hasOpenPanel() {
    return this.inited && (this.ui.secrectHint.visible || this.ui.accountPanel.visible);
  }

  override closeOpenPanel() {
    if (!this.hasOpenPanel) return false;
    this.closePanel(this.ui.secrectHint);
    this.closeAccount();
    return true;
  }

  /** Then nothing may open by itself. */
  get isOccupied() {
    return this.isWaitingToEnter || this.hasOpenPanel;
  }

  showAccount(enterAfterwards = false) {
    const { accountPanel } = this.ui;
    this.isWaitingToEnter = enterAfterwards;
    accountPanel.ui.frame.ui.username.text = LoginUtil.LoginModel.getUserName();
    this.openPanel(accountPanel);
  }

  /** Event: the test server in the list was chosen, which accepts any typed account. */
  LoginView_showInput() {
    if (!globals.__IS_RELEASE__) this.showAccount();
  }

  private enter(isTapped: boolean) {
    const { LoginModel } = LoginUtil;
    // The notices may still be opening, and would cover the consent dialog.
    if (isTapped) ViewManager.close("LoginNoticeView");
    const missing = missingConsent();
    if (missing !== Consent.Given) {
      this.ui.enterGame.visible = true;
      if (missing === Consent.ByDialog || !this.ui.btn_agree.visible) this.openPanel(this.ui.secrectHint);
      else if (isTapped) RollTipsUtil.loginShow(LoginDesc.Login_desc20);
      return;
    }
    if (!globals.__SDK_LOGIN__ && !LoginModel.getUserName()) return this.showAccount(true);
    if (isTapped && !LoginModel.getLoginServerInfo()) {
      RollTipsUtil.loginShow(this.searchText);
      return void this.enterWhenFound();
    }
    LoadingPHPUtil.reportStep(ReportStepType.CLICK_ENTER_BTN);
    LoginModel.saveLastLoginUserInfo();
    this.developer?.useTypedAddress();
    FileCacheManager.setIntForKey("isAutoLoginFailed", 0);
    LoginUtil.loadGameRes();
    Dispatcher.dispatchEvent("login_doLogin");
  }

  /** Unless the player has done something else meanwhile. */
  private async enterWhenFound() {
    this.isWaitingToEnter = true;
    await LoginUtil.LoginController.findServer();
    const { isWaitingToEnter } = this;
    this.isWaitingToEnter = false;
    if (isWaitingToEnter && !this._isClosing && !ViewManager.isCovered(this.ui.enterGame)) this.enter(false);
  }

  /** Called when the player taps beside `LoginNoticeView`. */
  tappedThrough(place: Point) {
    const { btn_begin } = this.ui.enterGame.ui;
    const { x, y } = btn_begin.globalToLocal(place);
    const isOnIt = x >= 0 && x < btn_begin.width && y >= 0 && y < btn_begin.height;
    if (isOnIt && this.ui.enterGame.visible) this.enter(true);
  }

  private setUpSideButtons() {
    const buttons = [
      {
        icon: "notice",
        title: LoginDesc.login_notice,
        open: () => Dispatcher.dispatchEvent("login_openNotice", true),
      },
      !globals.__SDK_LOGIN__ && {
        icon: "account",
        title: LoginDesc.login_account,
        open: () => this.showAccount(),
      },
      this.hasService && {
        icon: "service",
        title: LoginDesc.login_service,
        open: () => ViewManager.open("ServiceCommitView"),
      },
      this.hasConversation && {
        icon: "service",
        title: LoginDesc.login_conversation,
        open: () => LoginUtil.LoginModel.openCustomerservic(),
      },
    ].filter((button): button is SideButton => !!button);
    this.ui.btnList.fill(buttons, (item, { icon, title, open }) => {
      item.icon = `ui://Login/login_icon_${icon}`;
      item.text = title;
      item.addClickListener(open);
    });
  }

  /** Customer service of the host app or, outside China, of the SDK. */
  private get hasConversation() {
    const isOffered = LoadingConfig.isOverseasGame() || !!host.app?.openCustomerServiceConversation;
    return isOffered && LoginUtil.LoginModel.getIsShowCustomerservic();
  }

  /** The problem form. The operators can switch it off, also for single versions. */
  private get hasService() {
    const contact = LoadingConfig.getVerData?.customerInfo?.qq ?? "";
    return contact !== "-" && !contact.includes(globals.__APP_VERSION__) && !SDKUtil.isVerifyApp();
  }
}

function versionLine() {
  const { __APP_VERSION__: app, __SCRIPT_VERSION__: script, publishTime = 0 } = globals;
  const built = globals.__IS_RELEASE__
    ? LoadingConfig.fileListMd5.slice(0, 5)
    : publishTime && StringUtil.formatTime(publishTime, "y");
  return StringUtil.format("%s_%s_%s", app, script, built);
}
