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
import { restartIfUpdated } from "../LoadingPackage/version";
import { globals } from "../main/globals";
import { settings } from "../settings";
import type { LoginController } from "./LoginController";
import type { LoginModel } from "./LoginModel";
import type { ServiceCommitModel } from "./ServiceCommitModel";
import type { TransitionController } from "./TransitionController";
import type { TransitionModel } from "./TransitionModel";

/** Days begin at midnight in China, whatever the device thinks. */
const CHINA_SECONDS = 8 * 3600;
const DAY_SECONDS = 24 * 3600;

/** First tables, ten archives, and all tables read. */
const CONFIG_UNITS = 12;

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

/** The login's models and controllers, and what its screens and the game share. */
export class LoginUtil {
  static TransitionModel: TransitionModel;
  static TransitionController: TransitionController;
  static LoginModel: LoginModel;
  static LoginController: LoginController;
  static ServiceCommitModel: ServiceCommitModel;
  /** How many parts of the game's first screen have said that they stand. */
  static timeNum = 0;
  private static isLoading = false;

  static init(parts: LoginParts) {
    Object.assign(LoginUtil, parts);
    parts.LoginModel.init();
    LoginUtil.listen();
  }

  /** Also after a restart of the game, which leaves the event bus empty. */
  static listen() {
    const { TransitionModel, LoginModel, ServiceCommitModel } = LoginUtil;
    for (const model of [TransitionModel, LoginModel, ServiceCommitModel]) model.initListeners();
    for (const controller of [LoginUtil.TransitionController, LoginUtil.LoginController]) controller.__init();
  }

  static getServerList(handlers: WebHandlers & { username?: string } = {}) {
    PHPUtil.getServerList(handlers);
  }

  /** In place while the game's world has not been entered; otherwise the game starts again. */
  static backToLogin() {
    const wasInGame = globals.__ENTER_GAME__;
    LoginUtil.LoginModel.goBack();
    Clock.timeScale = 1;
    void restartIfUpdated();
    if (!wasInGame && ViewManager.isOpenView("LoginView")) {
      ViewManager.backToLoginView();
      Dispatcher.dispatchEvent("NetWorkReset");
    } else Dispatcher.dispatchEvent("game_restart");
  }

  /** Fetches what the game needs, behind the login screen. Once is enough, however often the player tries to enter. */
  static loadGameRes() {
    if (LoginUtil.isLoading) return;
    LoginUtil.isLoading = true;
    const loaded = (kind: "bin" | "uikit") =>
      Dispatcher.dispatchEvent("TransitionDegree_Update", { [kind]: 1 });
    Dispatcher.dispatchEvent("TransitionDegree_UpdateStart", { bin: CONFIG_UNITS, uikit: 1 });
    LoadingPHPUtil.reportStep(ReportStepType.LOAD_GAME_RES_START);
    // With the tables the game's code has something to do while the screens come, and then what stands on them.
    ConfigManager.loadFirstConfig(() => loaded("bin"));
    ConfigManager.initConfig(
      "config",
      () => loaded("bin"),
      () => {
        LoadingPHPUtil.reportStep(ReportStepType.LOAD_GAME_CONFIG_END);
        loaded("bin");
      },
    );
    UIPackageManager.initPackage(() => {
      LoadingPHPUtil.reportStep(ReportStepType.LOAD_MAINUI_END);
      loaded("uikit");
      UiKitPoolExtension.startExtension();
    });
    DownloadManager.prefetchParcelOf("Bg/MainUI.jpg");
  }

  // Time

  static getThedaySecond(seconds: number) {
    return Math.floor((seconds + CHINA_SECONDS) / DAY_SECONDS);
  }

  static getServerTimeMS() {
    return Date.now();
  }

  /** The number of the day, as remembered when a player wants no more notices on it. */
  static today() {
    return LoginUtil.getThedaySecond(LoginUtil.getServerTimeMS() / 1000);
  }

  static get areNoticesMutedToday() {
    return FileCacheManager.getStringForKey("notice", "", false, true) === String(LoginUtil.today());
  }

  /** The game's emblem. Some channels have their own. */
  static get logo() {
    const agent = globals.__AGENT_CODE__;
    const abroad = LoadingConfig.isOverseasGame() ? `login_logo_${agent}` : "login_logo";
    return `UI/Login/${settings.agentLogos[agent] ?? abroad}.png`;
  }

  /** Most channels sell the game under a name of their own, and show no emblem. */
  static get hasLogo() {
    const agent = globals.__AGENT_CODE__;
    return (
      settings.logoAgents.includes(agent) || agent in settings.agentLogos || LoadingConfig.isOverseasGame()
    );
  }

  // Switches of the version record

  private static get extend() {
    return LoadingConfig.getVerData?.extend;
  }

  private static numberOf(name: string) {
    return Number(LoginUtil.extend?.[name]) || 0;
  }

  /** How strictly a channel asks for consent: -1 as usual there, 0 not at all, 1 by the box, 2 by a question. */
  static getStateByAgreement() {
    return Number(LoginUtil.extend?.agreementType ?? -1);
  }

  /** Where an agreement is to be read: a page outside, a file, or with neither the game's own text. */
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
