import { publish } from "#engine";
import { LoadingConfig } from "../LoadingPackage/LoadingConfig";
import { globals } from "../main/globals";
import { settings } from "../settings";

/**
 * URLs, names and switches, mostly by store channel. Known once the version record is loaded, except `getRealGameId`:
 * the SDK's login may change it.
 */
export class AgentConfiger {
  static centerURL = "";
  static loginURL = "";
  /** For confirmations of payments. Without the channel's code at the end. */
  static payURL = "";
  static orderURL = "";
  static sharePicPath = "";
  static PlayerHeadPath = "";
  static PrivacyPolicyPath = settings.privacyPolicy;

  static get logkey() {
    return LoadingConfig.logkey;
  }

  static initUrls() {
    AgentConfiger.centerURL = LoadingConfig.serviceURL("client");
    AgentConfiger.loginURL = LoadingConfig.serviceURL("login");
    AgentConfiger.payURL = `${LoadingConfig.serviceURL("pay")}mvPay/platform/`;
    AgentConfiger.orderURL = LoadingConfig.serviceURL("order");
    AgentConfiger.sharePicPath = `https://cdn-${settings.project}.${globals.__URL__}/update/resource/public/p7/public/`;
    AgentConfiger.PlayerHeadPath = globals.__USE_HTTPS__
      ? settings.portraits
      : settings.portraits.replace("https:", "http:");
  }

  static useTestApi() {
    globals.__USE_TEST_URL__ = true;
    AgentConfiger.initUrls();
  }

  static useRealApi() {
    globals.__USE_TEST_URL__ = false;
    AgentConfiger.initUrls();
  }

  /** The store channel as the backend knows it. */
  static getRealAgent() {
    return globals.__AGENT_SUFFIX__ || globals.__AGENT_CODE__;
  }

  /** `parentPlatform` in the login to game servers. */
  static getLoginAgent() {
    return globals.__AGENT_LOGIN__ || AgentConfiger.getRealAgent();
  }

  static getRealGameId() {
    return globals.__GAME_ID_SUFFIX__ || globals.__GAME_ID__;
  }

  static isAudit() {
    return false;
  }

  /** @published */
  static isAuditFirstLogin() {
    return false;
  }

  static getService() {
    return settings.agentsWithoutService.includes(globals.__AGENT_CODE__) ? "" : settings.customerService;
  }

  static showGameClub() {
    const agent = globals.__AGENT_CODE__;
    return settings.gameClubs[agent] ?? (!globals.__IS_RELEASE__ || agent === "test");
  }

  /** @published */
  static useWxService() {
    return LoadingConfig.isWxMiniGame();
  }
}

declare global {
  interface PublishedClasses {
    AgentConfiger: typeof AgentConfiger;
  }
}

publish({ AgentConfiger });
