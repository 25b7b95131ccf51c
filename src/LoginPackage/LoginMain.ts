/*
 * Prepares the login and then asks for its first screen. initPackage synchronously registers the
 * views and hands the shared models and controllers to LoginUtil, through which the views reach
 * them. It then starts begin, which downloads pictures, font, texts and the screen's UI package,
 * partly at the same time. Texts and UI package go through retryWithNotice, while the wait for the
 * pictures is limited. onUILoaded comes last, because the view that opens on its event uses all of
 * these.
 */
import {
  ConfigManager,
  Dispatcher,
  DownloadManager,
  Scheduler,
  UICacheManager,
  UiKitUtil,
  ViewManager,
} from "#core";
import { withTimeout } from "#engine";
import { host } from "#host";
import { LoadingPHPUtil, NetWork, PHPUtil, ReportStepType } from "#net";
import { BasePackage } from "../LoadingPackage/BasePackage";
import { AppConfig } from "../main/AppConfig";
import { preloadCode } from "../main/bundles";
import { globals } from "../main/globals";
import { retryWithNotice } from "../main/retryWithNotice";
import { AgentConfiger } from "./AgentConfiger";
import { GameNoticeView } from "./GameNoticeView";
import { GmTestView } from "./GmTestView";
import { LoginController } from "./LoginController";
import { LoginDesc } from "./LoginDesc";
import { LoginModel } from "./LoginModel";
import { LoginNoticeView } from "./LoginNoticeView";
import { LoginRollTipsView } from "./LoginRollTipsView";
import { LoginServiceView } from "./LoginServiceView";
import { LoginUtil } from "./LoginUtil";
import { LoginView } from "./LoginView";
import { loadFont } from "./loadFont";
import { ServerListView } from "./ServerListView";
import { ServiceCommitModel } from "./ServiceCommitModel";
import { ServiceCommitTipsView } from "./ServiceCommitTipsView";
import { ServiceCommitView } from "./ServiceCommitView";
import { TransitionController } from "./TransitionController";
import { TransitionModel } from "./TransitionModel";
import { TransitionView } from "./TransitionView";
import { SDKUtil } from "./Utils/SDKUtil";

/**
 * The keys are the names by which views are opened, as in ViewManager.open("LoginNoticeView"). The
 * global Views type derives from this object, so an entry here covers both registration and
 * typing.
 */
const views = {
  GameNoticeView,
  GmTestView,
  LoginNoticeView,
  LoginRollTipsView,
  LoginServiceView,
  LoginView,
  ServerListView,
  ServiceCommitTipsView,
  ServiceCommitView,
  TransitionView,
};

declare global {
  interface Views extends Instances<typeof views> {}
}

const BACKGROUND = "Bg/login.jpg";
const PICTURE_TIMEOUT = 3;

export class LoginMain extends BasePackage {
  override atPackage = "LoginPackage";

  initPackage() {
    AgentConfiger.initUrls();
    ViewManager.register(views);
    // Also initialises LoginModel and attaches the listeners of models and controllers, so it has
    // to run before begin sends any event.
    LoginUtil.init({
      TransitionModel: new TransitionModel(),
      TransitionController: new TransitionController(),
      LoginModel: new LoginModel(),
      ServiceCommitModel: new ServiceCommitModel(),
      LoginController: new LoginController(),
    });
    PHPUtil.LoginModel = LoginUtil.LoginModel;
    const version = AppConfig.getUrlParam("ver");
    if (version && !host.app) globals.__SCRIPT_VERSION__ = version;
    void this.begin();
  }

  private async begin() {
    // Pictures and font start here without being awaited, so they download alongside the texts.
    const pictures = Promise.all([BACKGROUND, LoginUtil.logo].map((path) => this.loadPicture(path)));
    const font = loadFont();
    // LoginView reads LoginDesc while it is being built, for example for its side buttons, so the
    // texts must be merged before onUILoaded.
    await retryWithNotice("the login's texts", loadTexts);
    await retryWithNotice("the login screen", loadFirstScreen);
    await font;
    await withTimeout(PICTURE_TIMEOUT, pictures);
    // The connection is idle while the screen is built.
    DownloadManager.prefetchParcelOf("uikit_ver/LoginPackage.bin");
    preloadCode("game-code");
    this.onUILoaded();
    UICacheManager.clearViewLoadData(this.atPackage);
  }

  /** In advance, so that the whole screen appears at once. The picture stays loaded until the screen itself uses it. */
  private loadPicture(path: string) {
    UICacheManager.initViewLoadData(this.atPackage);
    // Resolves whatever the callback receives and never rejects, so a picture can't make begin
    // fail.
    return new Promise<void>((resolve) =>
      UICacheManager.load(this.atPackage, path, "texture", () => resolve()),
    );
  }

  private onUILoaded() {
    LoadingPHPUtil.reportStep(ReportStepType.SDK_LOGIN_UI_END);
    LoadingPHPUtil.reportStep(ReportStepType.SDK_INIT_START);
    Dispatcher.dispatchEvent("login_showLoginView");
    Scheduler.scheduleNextFrame(() => SDKUtil.init());
    ConfigManager.loadSprotoZip((schema) => NetWork.getInstance.initSprotoByData(schema));
  }
}

/**
 * Fills the existing LoginDesc object instead of replacing it, so modules that imported it see the
 * texts. The 1 allows a single try, because repeating is left to retryWithNotice.
 */
async function loadTexts() {
  Object.assign(LoginDesc, JSON.parse(await DownloadManager.read("LoginConfig/LoginDesc.json", "text", 1)));
}

/**
 * Loads only "Login", the package LoginView is built from. LoginView itself loads "LoginPackage",
 * which holds windows such as LoginNoticeView.
 */
function loadFirstScreen() {
  return new Promise<void>((resolve, reject) => {
    UiKitUtil.loadPackage(UiKitUtil.packagePath("Login"), (error) => (error ? reject(error) : resolve()));
  });
}
