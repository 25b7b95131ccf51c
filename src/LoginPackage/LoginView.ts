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
import { LoadingPHPUtil, ReportStepType } from "#net";
import { KitEvent, type UIComponent } from "#uikit";
import { LoadingConfig } from "../LoadingPackage/LoadingConfig";
import { wasJustUpdated } from "../LoadingPackage/version";
import { globals } from "../main/globals";
import { LoadingScreen } from "../main/LoadingScreen";
import { settings } from "../settings";
import { Consent, hasConsented, missingConsent, setConsent } from "./consent";
import { DeveloperPanel } from "./DeveloperPanel";
import { LoginDesc } from "./LoginDesc";
import { Agreement, LoginUtil } from "./LoginUtil";
import { loadGamePackage } from "./loadGamePackage";
import { showFigures } from "./loginFigures";
import { quickTaps } from "./quickTaps";
import { ServerStatus } from "./servers";
import { serverNameOf, serverStatusOf } from "./serverTexts";
import { SDKHelp } from "./Utils/SDKHelp";
import { SDKUtil } from "./Utils/SDKUtil";

interface SideButton {
  icon: string;
  title: string;
  open(): void;
}

/** So soon after the screen stands, the game itself is fetched behind it. */
const GAME_DELAY = 0.2;
/** As loud as all music of the sound table, which comes later. */
const MUSIC_VOLUME = 75;

/** Quick taps on the version that show support what a release build has kept to itself. */
const LOG_TAPS = 6;
/** And those that ask again for the login of one host, which may have been dismissed. */
const SDK_TAPS = 2;

/** The first screen that a player works with: account, server, agreements, and the way in. */
export class LoginView extends viewOf("Login/LoginView") {
  override _rootDepth = LayerDepth.Window;
  protected override freesAssetsOnClose = true;
  private developer?: DeveloperPanel;
  /** Tries to reach the backend that have failed in a row. */
  private failures = 0;
  /** The player wants in as soon as they have a name and a server. */
  private wantsIn = false;

  override _initUI() {
    LoadingPHPUtil.reportStep(ReportStepType.SDK_LOGIN_UI_END0);
    LoadingScreen.showOnlyBackground();
    showFigures(this.ui.scene.ui.figures, this.SymbolId);
    SDKUtil.login();
    this.ui.logo.setURL(LoginUtil.logo);
    this.ui.logo.visible = LoginUtil.hasLogo;
    this.ui.txt_testApi.visible = globals.__USE_TEST_URL__;
    this.ui.versionText.text = versionLine();
    this.ui.txt_zfInfo.text = LoadingConfig.getVerData?.zfinfo ?? "";
    this.setUpSideButtons();
    this.setUpAgreements();
    this.setUpAccount();
    this.login_chooseServer();
    LoadingPHPUtil.reportStep(ReportStepType.SDK_LOGIN_UI_SHOW);
    later(GAME_DELAY, () => this.loadBehind());
    LoginUtil.LoginModel.setShareInfo();
    if (wasJustUpdated()) RollTipsUtil.loginShow(LoginDesc.login_updated);
  }

  /** The rest comes while the player looks around: notices and alerts beside the game's code, then its needs, the music. */
  private async loadBehind() {
    const notices = new Promise((resolve) =>
      UiKitUtil.loadPackage(UiKitUtil.packagePath("LoginPackage"), resolve),
    );
    await Promise.all([notices, loadGamePackage()]);
    LoginUtil.loadGameRes();
    // Whoever is on the way into the game will hear other music there.
    if (!this._isClosing && !ViewManager.isOpenView("TransitionView"))
      SoundManager.playBgMusic("Sound/bgm/login.mp3", MUSIC_VOLUME);
  }

  override _initEvent() {
    const { ui } = this;
    ui.bg.addClickListener(() => {
      if (!LoginUtil.LoginModel.getUserName()) SDKUtil.login();
    });
    ui.btn_server.addClickListener(() => {
      // Who looks for another server doesn't want in with the one that is being found.
      this.wantsIn = false;
      if (this.needsLogin) SDKUtil.login();
      else Dispatcher.dispatchEvent("login_openServerList");
    });
    ui.enterGame.ui.btn_begin.addClickListener(() => this.enter(true));
    ui.tipsbtn.addClickListener(() => {
      if (!SDKUtil.isVerifyApp()) ViewManager.open("LoginNoticeView", { isTips: true });
    });
    ui.btn_openDebug.addClickListener(quickTaps((taps) => this.versionTapped(taps)));
  }

  private versionTapped(taps: number) {
    const needsSdk = host.kind === "huawei" && !LoginUtil.LoginModel.getUserName();
    if (taps === SDK_TAPS && needsSdk) SDKUtil.login();
    if (this.developer) return this.developer.tapped(taps);
    if (taps !== LOG_TAPS) return;
    this.ui.versionText.text = `${versionLine()} LogOpened`;
    LoadingConfig.openLog();
  }

  // Events

  login_chooseServer(_event?: string, data?: unknown) {
    const isPassing = this.passesByItself;
    this.showServer();
    this.ui.enterGame.visible =
      !isPassing && (!globals.__SDK_LOGIN__ || !!LoginUtil.LoginModel.getUserName());
    this.developer?.showServer(data);
    if (isPassing) this.enter(false);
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
    // A screen that closes hears the events of one more frame. By then the player is in the game.
    if (this._isClosing) return;
    this.ui.enterGame.visible = true;
    ViewManager.backToLoginView();
  }

  login_update_loginAgree() {
    this.ui.btn_agree.selected = hasConsented();
  }

  /** The device's back key: it closes what stands before this screen, then the game. */
  Close_Top_View() {
    ViewManager.closeTopView({ LoginView: true });
  }

  // The server

  private showServer() {
    const server = LoginUtil.LoginModel.getLoginServerInfo();
    const pill = this.ui.btn_server;
    const { light, word } = server ? serverStatusOf(server) : { light: "closed", word: "" };
    pill.ui.txt_chosenId.text = server ? String(server.server_id) : "";
    pill.ui.txt_chosenName.text = server ? serverNameOf(server) : this.search;
    pill.ui.txt_status.text = word;
    pill.ui.loader_status.icon = `ui://Login/login_health_${light}`;
    pill.setPages({ newCtrl: server?.health === ServerStatus.Maintenance ? "closed" : "open" });
  }

  /** The host's SDK doesn't know yet who plays, or the player has sent its question away. */
  private get needsLogin() {
    return globals.__SDK_LOGIN__ && !SDKUtil._loginSuccessData;
  }

  /** What stands in place of a server until there is one. */
  private get search() {
    if (this.needsLogin) return LoginDesc.login_tapToLogin;
    return this.failures > 2 ? LoginDesc.login_lost : LoginDesc.login_searching;
  }

  /**
   * On mini-game hosts, whose players have already tapped their way here, nobody has to tap again: unless they read
   * something, the server is closed, the last try has failed, or a careful channel misses the player's consent.
   */
  private get passesByItself() {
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

  // Agreements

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
      this.putAway(secrectHint);
      SDKUtil.closeGame();
    });
    secrectHint.ui.yesBtn.addClickListener(() => {
      this.putAway(secrectHint);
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

  // The account

  private setUpAccount() {
    const { accountPanel } = this.ui;
    const input = accountPanel.ui.frame.ui.username;
    const take = () => {
      const name = input.text.trim();
      if (name === "") return RollTipsUtil.loginShow(LoginDesc.login_userNameEmpty);
      const { LoginModel, LoginController } = LoginUtil;
      const before = LoginModel.getUserName();
      const { wantsIn } = this;
      this.closeAccount();
      if (name === before) return;
      LoginModel.setUserName(name);
      LoginModel.saveLastLoginUserInfo();
      if (before) LoginModel.forgetServer();
      if (wantsIn) void this.enterWhenFound();
      else void LoginController.findServer();
    };
    accountPanel.ui.frame.ui.okBtn.addClickListener(take);
    for (const wayOut of [accountPanel.ui.frame.ui.closeButton, accountPanel.ui.dim])
      wayOut.addClickListener(() => this.closeAccount());
    input.addEventListener(KitEvent.Submit, take);
    if (!globals.__IS_RELEASE__) this.developer = new DeveloperPanel(this);
  }

  private closeAccount() {
    const { accountPanel } = this.ui;
    this.wantsIn = false;
    accountPanel.ui.frame.ui.username.loseFocus();
    this.putAway(accountPanel);
  }

  /** A second quick tap neither answers what the first has brought, nor means what lies behind it. */
  private bring(sheet: UIComponent) {
    sheet.visible = true;
    ignoreTouches(sheet, this.touchBlockSeconds);
  }

  private putAway(sheet: UIComponent) {
    if (sheet.visible) blockTapsBehind(sheet);
    sheet.visible = false;
  }

  /** A question, or the panel for the name. */
  private get hasSheet() {
    return this.inited && (this.ui.secrectHint.visible || this.ui.accountPanel.visible);
  }

  override closeSheet() {
    if (!this.hasSheet) return false;
    this.putAway(this.ui.secrectHint);
    this.closeAccount();
    return true;
  }

  /** The player answers, types, or waits to be let in: what comes by itself would be in the way. */
  get isOccupied() {
    return this.wantsIn || this.hasSheet;
  }

  /** Only for accounts that are typed. */
  showAccount(wantsIn = false) {
    const { accountPanel } = this.ui;
    this.wantsIn = wantsIn;
    accountPanel.ui.frame.ui.username.text = LoginUtil.LoginModel.getUserName();
    this.bring(accountPanel);
  }

  /** The test server of the list lets everybody type. */
  LoginView_showInput() {
    if (!globals.__IS_RELEASE__) this.showAccount();
  }

  // The way in

  private enter(isTapped: boolean) {
    const { LoginModel } = LoginUtil;
    // They may still be on their way, and would come over what is asked here.
    if (isTapped) ViewManager.close("LoginNoticeView");
    const missing = missingConsent();
    if (missing !== Consent.Given) {
      this.ui.enterGame.visible = true;
      if (missing === Consent.ByQuestion || !this.ui.btn_agree.visible) this.bring(this.ui.secrectHint);
      else if (isTapped) RollTipsUtil.loginShow(LoginDesc.Login_desc20);
      return;
    }
    if (!globals.__SDK_LOGIN__ && !LoginModel.getUserName()) return this.showAccount(true);
    if (isTapped && !LoginModel.getLoginServerInfo()) {
      RollTipsUtil.loginShow(this.search);
      return void this.enterWhenFound();
    }
    LoadingPHPUtil.reportStep(ReportStepType.CLICK_ENTER_BTN);
    LoginModel.saveLastLoginUserInfo();
    this.developer?.takeAddress();
    FileCacheManager.setIntForKey("isAutoLoginFailed", 0);
    LoginUtil.loadGameRes();
    Dispatcher.dispatchEvent("login_doLogin");
  }

  /** The server was all that was missing, unless the player has turned to something else meanwhile. */
  private async enterWhenFound() {
    this.wantsIn = true;
    await LoginUtil.LoginController.findServer();
    const { wantsIn } = this;
    this.wantsIn = false;
    if (wantsIn && !this._isClosing && !ViewManager.isCovered(this.ui.enterGame)) this.enter(false);
  }

  /** A tap beside what lies over this screen counts for the way in, where that shows through. */
  tappedThrough(place: Point) {
    const { btn_begin } = this.ui.enterGame.ui;
    const { x, y } = btn_begin.globalToLocal(place);
    const isOnIt = x >= 0 && x < btn_begin.width && y >= 0 && y < btn_begin.height;
    if (isOnIt && this.ui.enterGame.visible) this.enter(true);
  }

  // What stands at the side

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

  /** Some hosts have a customer service of their own. */
  private get hasConversation() {
    const isOffered = LoadingConfig.isOverseasGame() || !!host.app?.openCustomerServiceConversation;
    return isOffered && LoginUtil.LoginModel.getIsShowCustomerservic();
  }

  /** The operators close the form for single versions. */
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
