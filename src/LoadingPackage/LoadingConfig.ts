import { publish } from "#engine";
import { host } from "#host";
import { AppConfig } from "../main/AppConfig";
import { globals } from "../main/globals";
import { stage } from "../main/stage";
import { settings } from "../settings";
import { Agent } from "./Agent";
import { headHeight } from "./headHeight";

/** Hosts of small games inside another app. WeChat is one too, but differs so much that it is asked for by itself. */
const MINI_GAMES = ["alipay", "bytedance", "huawei", "vivo", "oppo"];

/** So many of the last console lines are kept while the console is closed. */
const KEPT_LINES = 1000;

/** Systems, as reports and orders name them. */
const systems = {
  ENGINE_PLATFORM_UNKNOWN: 0,
  ENGINE_PLATFORM_IOS: 1,
  ENGINE_PLATFORM_ANDROID: 2,
  ENGINE_PLATFORM_WIN32: 3,
  ENGINE_PLATFORM_MAC: 8,
  ENGINE_WECHAT_IOS: 1,
  ENGINE_WECHAT_ANDROID: 2,
};

export interface VersionRecord {
  /** The channel under which the backend wants to be asked. */
  platform?: string;
  htPlatform?: string;
  /** A folder on the content server, two below the files. */
  resUrl?: string;
  /** Changes with the file list. */
  md5?: string;
  serverVer?: number;
  /** 1 and 3 for a build under a store's review. */
  verifyApp?: number;
  /** Switches that the operators set for a channel. */
  extend?: Record<string, string | number | undefined>;
  zfinfo?: string;
  customerInfo?: { qq?: string };
}

/** Which channel this client belongs to and where its servers are; also what the start has learnt from them. */
export class LoadingConfig {
  static getVerData: VersionRecord | null = null;
  /** Switches that the operators have set for all clients, as the backend answered. */
  static publicSetting: any = null;
  /** The content server's name of each file by its path, and back. */
  static fileMd5Map: Map<string, string> | null = null;
  static reverseFileMd5Map: Map<string, string> | null = null;
  static parcels: Map<string, string> | null = null;
  /** The same for files that came with the app. */
  static packFileMd5Map = new Map<string, string>();
  static reversePackFileMd5Map = new Map<string, string>();
  /** Where the file lists lie. */
  static updatePath = "";
  static packagePath = "";
  /** Of the content with which the client has started. */
  static version?: string;
  /** Added to the file list's address, so that no cache gives an old one. */
  static fileListMd5 = String(Date.now());
  static fontVersion = "2";
  static logkey = settings.signingKey;
  static centerURL = "";
  static reportStepURL = "";
  static testCenterURL = "";

  /** Console lines that a closed console would have shown. */
  static loadingLogs: unknown[][] = [];
  static logFuc: (...what: unknown[]) => void = console.log;
  static warnFuc: (...what: unknown[]) => void = console.warn;
  static errorFuc: (...what: unknown[]) => void = console.error;

  static getUrlParam = AppConfig.getUrlParam;

  static isHttps() {
    const isInApp = !host.isSimulated && [...MINI_GAMES, "wechat", "qq"].includes(host.kind);
    return isInApp || AppConfig.isHttps();
  }

  static isMiniGame() {
    return MINI_GAMES.includes(host.kind);
  }

  static isWxMiniGame() {
    return host.kind === "wechat";
  }

  static isApp() {
    return host.kind === "ios" || host.kind === "android";
  }

  static isOverseasGame() {
    return settings.overseasAgents.includes(globals.__AGENT_CODE__);
  }

  /** A session of the host's SDK stands for the account, whose name the backend tells; the SDK has the agreements. */
  static isSessionAgent() {
    return settings.sessionAgents.includes(globals.__AGENT_CODE__) || LoadingConfig.isOverseasGame();
  }

  static isIosGame() {
    return settings.overseasIosAgents.includes(globals.__AGENT_CODE__);
  }

  /** The host keeps little: neither local storage nor loaded files outlive their use. */
  static isCloseCache() {
    return (
      settings.forgetfulAgents.includes(globals.__AGENT_CODE__) ||
      (LoadingConfig.isMiniGame() && !!globals.GameGlobal?.isIOSHighPerformanceMode)
    );
  }

  /** Decides everything that depends on the build, the page's address and the page around the client. */
  static initUrls() {
    const agent = AppConfig.getUrlParam("agentCode") ?? Agent.agentCode;
    const isRelease = Agent.isSDKLogin;
    const hasNoHead = settings.forgetfulAgents.includes(agent);
    const intranet = AppConfig.getUrlParam("itn");
    Object.assign(globals, {
      __USE_HTTPS__: LoadingConfig.isHttps(),
      __AGENT_CODE__: agent,
      __CHANNEL_ID__: AppConfig.getUrlParam("channelId") ?? Agent.channelId,
      __IS_ONSCALE__: AppConfig.getUrlParam("onSale") === "1",
      __PROJECT_NAME__: projectOf(agent),
      __GAME_ID__: settings.gameId,
      __URL__:
        [globals.forceUrl, AppConfig.getUrlParam("forceUrl")].find(isAllowed) ??
        settings.agentDomains[agent] ??
        settings.domain,
      __APP_VERSION__: "1.1.14",
      __ENGINE_VERSION__: "1.0.0",
      __SCRIPT_VERSION__: "202406133",
      __AGENT_SUFFIX__: false,
      __GAME_ID_SUFFIX__: false,
      __USE_WEBP__: true,
      __USE_ASTC__: false,
      NO_FIT_HEAD: hasNoHead,
      __SCREEN_HEAD_HEIGHT__: hasNoHead ? 0 : (globals.__SCREEN_HEAD_HEIGHT__ ?? headHeight()),
      ENGINE_TARGET_PLATFORM: systems.ENGINE_PLATFORM_ANDROID,
      ENGINE_WECHAT_SYS: LoadingConfig.isWxMiniGame() ? host.app?.getSystemInfoSync?.().platform : 0,
      __IS_ITN__: intranet === null ? AppConfig.isIntranet : intranet === "1",
      __USE_TEST_URL__: Agent.isTestApi,
      __IS_RELEASE__: isRelease,
      __SDK_LOGIN__: isRelease,
    });
    stage.showsStatistics = globals.showFps === 1;
    // No bundle reads these; patch scripts may.
    publish({
      ...systems,
      __DEV_CORP__: "",
      __IS_EXPERIENCE__: false,
      wxService: 1,
      useHexie: LoadingConfig.isMiniGame() ? 1 : 0,
    });
    LoadingConfig.logkey = settings.agentKeys[agent] ?? settings.signingKey;
    LoadingConfig.centerURL = LoadingConfig.serviceURL("client");
    LoadingConfig.reportStepURL = LoadingConfig.serviceURL("client", "step");
    LoadingConfig.testCenterURL = LoadingConfig.serviceURL("client", "test");
    console.log("__SDK_LOGIN__=", globals.__SDK_LOGIN__, "__IS_RELEASE__=", globals.__IS_RELEASE__);
  }

  /** Another content server than the version record's, where the page's address names one. */
  static get contentServerOverride() {
    const address = AppConfig.getUrlParam("res");
    return isAllowed(address) ? address : undefined;
  }

  /** Address of one of the web backend's services. */
  static serviceURL(service: string, kind: "" | "step" | "test" | "itn" = usualKind()) {
    const { __PROJECT_NAME__: project, __URL__: domain } = globals;
    if (!Agent.isSDKLogin) return `${developmentServer()}/v1/${service}/`;
    return `https://api-${project}${kind && `-${kind}`}.${domain}/v1/${service}/`;
  }

  /** Release builds keep quiet on the console; the last lines can still be had, errors among them. */
  static closeLog() {
    if (!globals.__IS_RELEASE__) return;
    const { loadingLogs, errorFuc } = LoadingConfig;
    const keep = (...what: unknown[]) => {
      if (LoadingConfig.isCloseCache()) return;
      loadingLogs.push(what);
      if (loadingLogs.length > KEPT_LINES) loadingLogs.shift();
    };
    console.log = keep;
    console.error = (...what) => {
      keep(...what);
      errorFuc(...what);
    };
  }

  /** The console speaks again, first of what was kept; on the page too, for devices without another console. */
  static openLog() {
    if (!globals.__IS_RELEASE__) return;
    console.log = LoadingConfig.logFuc;
    console.error = LoadingConfig.errorFuc;
    const tell = () => {
      for (const line of LoadingConfig.loadingLogs.splice(0)) console.log(...line);
    };
    if (globals.openConsole) globals.openConsole(tell);
    else tell();
  }
}

function projectOf(agent: string) {
  const { languageProjects, overseasAgents, overseasProject, project } = settings;
  const usual = overseasAgents.includes(agent) ? overseasProject : project;
  return languageProjects[globals.__LANGUAGE__] ?? usual;
}

function usualKind() {
  if (!globals.__USE_TEST_URL__ && !globals.__FORCE_TEST_URL__) return "";
  return globals.__IS_ITN__ ? "itn" : "test";
}

/** The sandbox, or whatever else serves the page. */
function developmentServer() {
  const wanted = [globals.forceUrl, AppConfig.getUrlParam("forceUrl")].find(isAllowed);
  if (wanted) return wanted.includes("://") ? wanted : `https://${wanted}`;
  return globalThis.location?.origin ?? "http://sandbox";
}

/** Whoever sends a player a link must not choose where a release build gets its files and sends its logins. */
function isAllowed(address: string | null | undefined): address is string {
  if (!address) return false;
  if (!Agent.isSDKLogin) return true;
  try {
    const { protocol, hostname } = new URL(address.includes("://") ? address : `https://${address}`);
    const isKnown = (known: string) => hostname === known || hostname.endsWith(`.${known}`);
    return protocol === "https:" && settings.trustedHosts.some(isKnown);
  } catch {
    return false;
  }
}

declare global {
  interface PublishedClasses {
    LoadingConfig: typeof LoadingConfig;
  }
}
