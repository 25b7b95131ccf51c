import {
  ConfigManager,
  Dispatcher,
  DownloadManager,
  FileCacheManager,
  UIPackageManager,
  UiKitPoolExtension,
  ViewManager,
} from "#core";
import { Clock, publish } from "#engine";
import { LoadingPHPUtil, PHPUtil, ReportStepType, type WebHandlers } from "#net";
import { LoadingConfig } from "../LoadingPackage/LoadingConfig";
import { restartIfUpdated } from "../LoadingPackage/updateCheck";
import { globals } from "../main/globals";
import { settings } from "../settings";
import type { LoginController } from "./LoginController";
import type { LoginModel } from "./LoginModel";
import type { ServiceCommitModel } from "./ServiceCommitModel";
import type { TransitionController } from "./TransitionController";
import type { TransitionModel } from "./TransitionModel";

/** Ahead of UTC. Notices are muted until midnight in China. */
const CHINA_SECONDS = 8 * 3600;
const DAY_SECONDS = 24 * 3600;

/** Progress steps for the tables: the first ones, ten archives, and the end of reading. */
const CONFIG_UNITS = 12;

/** Any file in the parcel with the home screen's pictures is enough to preload the whole parcel. */
const HOME_SCREEN_FILE = "Spine/ui/ronglu.skel";

export enum Agreement {
  User = 1,
  Privacy = 2,
  Children = 3,
}

interface LoginParts {
  TransitionModel: TransitionModel;
  TransitionController: TransitionController;
  LoginModel: LoginModel;
  LoginController: LoginController;
  ServiceCommitModel: ServiceCommitModel;
}

export class LoginUtil {
  static TransitionModel: TransitionModel;
  static TransitionController: TransitionController;
  static LoginModel: LoginModel;
  static LoginController: LoginController;
  static ServiceCommitModel: ServiceCommitModel;
  /** "Ready" events so far, see `TransitionDegree_close`. */
  static timeNum = 0;
  private static isLoading = false;

  static init(parts: LoginParts) {
    Object.assign(LoginUtil, parts);
    parts.LoginModel.init();
    LoginUtil.listen();
  }

  /** Needed again after a restart of the game, which clears the event bus. */
  static listen() {
    const { TransitionModel, LoginModel, ServiceCommitModel } = LoginUtil;
    for (const model of [TransitionModel, LoginModel, ServiceCommitModel]) model.initListeners();
    for (const controller of [LoginUtil.TransitionController, LoginUtil.LoginController]) controller.__init();
  }

  static getServerList(handlers: WebHandlers & { username?: string } = {}) {
    PHPUtil.getServerList(handlers);
  }

  /**
   * If the player's data have arrived, the game restarts without them, because the next login may be that of another
   * account.
   */
  static backToLogin() {
    const hasPlayerData = globals.__ENTER_GAME__ || PHPUtil.PlayerModel?.userid;
    LoginUtil.LoginModel.goBack();
    Clock.timeScale = 1;
    void restartIfUpdated();
    if (!hasPlayerData && ViewManager.isOpenView("LoginView")) {
      ViewManager.backToLoginView();
      Dispatcher.dispatchEvent("NetWorkReset");
    } else Dispatcher.dispatchEvent("game_restart");
  }

  /** Tables and screens, in the background. */
  static loadGameRes() {
    if (LoginUtil.isLoading) return;
    LoginUtil.isLoading = true;
    const reportLoaded = (kind: "bin" | "uikit") =>
      Dispatcher.dispatchEvent("TransitionDegree_Update", { [kind]: 1 });
    Dispatcher.dispatchEvent("TransitionDegree_UpdateStart", { bin: CONFIG_UNITS, uikit: 1 });
    LoadingPHPUtil.reportStep(ReportStepType.LOAD_GAME_RES_START);
    // Tables come first, because the game's code can process them while the screens are downloading.
    ConfigManager.loadFirstConfig(() => reportLoaded("bin"));
    ConfigManager.initConfig(
      "config",
      () => reportLoaded("bin"),
      () => {
        LoadingPHPUtil.reportStep(ReportStepType.LOAD_GAME_CONFIG_END);
        reportLoaded("bin");
      },
    );
    UIPackageManager.initPackage(() => {
      LoadingPHPUtil.reportStep(ReportStepType.LOAD_MAINUI_END);
      reportLoaded("uikit");
      UiKitPoolExtension.startExtension();
      DownloadManager.prefetchParcelOf(HOME_SCREEN_FILE);
    });
  }

  static getThedaySecond(seconds: number) {
    return Math.floor((seconds + CHINA_SECONDS) / DAY_SECONDS);
  }

  static getServerTimeMS() {
    return Date.now();
  }

  /** Days since 1970, in China's time. */
  static today() {
    return LoginUtil.getThedaySecond(LoginUtil.getServerTimeMS() / 1000);
  }

  static get areNoticesMutedToday() {
    return FileCacheManager.getStringForKey("notice", "", false, true) === String(LoginUtil.today());
  }

  static get logo() {
    const agent = globals.__AGENT_CODE__;
    const defaultLogo = LoadingConfig.isOverseasGame() ? `login_logo_${agent}` : "login_logo";
    return `UI/Login/${settings.agentLogos[agent] ?? defaultLogo}.png`;
  }

  static get hasLogo() {
    const agent = globals.__AGENT_CODE__;
    return (
      settings.logoAgents.includes(agent) || agent in settings.agentLogos || LoadingConfig.isOverseasGame()
    );
  }

  // Store channel settings

  private static get extend() {
    return LoadingConfig.getVerData?.extend;
  }

  private static numberOf(name: string) {
    return Number(LoginUtil.extend?.[name]) || 0;
  }

  /** An `AgreementType` (`consent.ts`). */
  static getStateByAgreement() {
    return Number(LoginUtil.extend?.agreementType ?? -1);
  }

  /** A web page, a text file, or neither for the game's own text. */
  static getAgreementUrl(kind: Agreement): { agreementUrl: string; isUrl: boolean } {
    const extend = LoginUtil.extend ?? {};
    const [text, page] = {
      [Agreement.User]: [extend.userAgreementTxt, extend.userAgreementUrl],
      [Agreement.Privacy]: [extend.privacyAgreementTxt, extend.privacyAgreementUrl],
      [Agreement.Children]: [extend.childAgreementTxt, undefined],
    }[kind];
    if (text) return { agreementUrl: String(text), isUrl: false };
    const agreementUrl = String(page ?? "");
    return { agreementUrl, isUrl: agreementUrl.includes("http") };
  }

  static getCloseSpecialGift() {
    return LoginUtil.numberOf("specialGift") === 0;
  }
  static getFacebook() {
    return LoginUtil.numberOf("facebook");
  }
  static getScaleRate() {
    return LoginUtil.numberOf("onScaleRate");
  }
  static getShopAdType() {
    return LoginUtil.numberOf("shopAdType");
  }
  static getBTVersion() {
    return LoginUtil.numberOf("btVersion");
  }
}

declare global {
  interface PublishedClasses {
    LoginUtil: typeof LoginUtil;
  }
}

publish({ LoginUtil });
