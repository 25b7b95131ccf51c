import { publish } from "#engine";
import { host } from "#host";
import { AppConfig } from "../main/AppConfig";
import { globals } from "../main/globals";
import { stage } from "../main/stage";
import { settings } from "../settings";
import { Agent } from "./Agent";
import { notchHeight } from "./notchHeight";

/** WeChat has its own checks. QQ doesn't count as a mini-game. */
const MINI_GAMES = ["alipay", "bytedance", "huawei", "vivo", "oppo"];

/** While the console is switched off. */
const KEPT_LINES = 1000;

/** Numbered as in requests to the web backend. */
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
  /** Store channel for requests to the backend. */
  platform?: string;
  htPlatform?: string;
  /** The content server's addresses are derived from it: see `contentAddresses`. */
  resUrl?: string;
  /** Changes whenever the content or the client's code does. */
  md5?: string;
  serverVer?: number;
  /** 1 or 3 if this build is under review by an app store. */
  verifyApp?: number;
  /** The operators' settings for this store channel. */
  extend?: Record<string, string | number | undefined>;
  zfinfo?: string;
  customerInfo?: { qq?: string };
}

/** The client's store channel, host and server addresses, what the backend has told it, and its console output. */
export class LoadingConfig {
  static getVerData: VersionRecord | null = null;
  /** More of the operators' settings, loaded with the main screen. */
  static publicSetting: any = null;
  /** File names on the content server by path, and the reverse. */
  static fileMd5Map: Map<string, string> | null = null;
  static reverseFileMd5Map: Map<string, string> | null = null;
  static parcels: Map<string, string> | null = null;
  /** Files that are included in the app: names by path, and the reverse. */
  static packFileMd5Map = new Map<string, string>();
  static reversePackFileMd5Map = new Map<string, string>();
  /** URLs of the content server's folder with the file lists, and of one in it that only patch scripts use. */
  static updatePath = "";
  static packagePath = "";
  /** `md5` of the version record that the client has started with. */
  static version?: string;
  /** Added to the file list's URL, so that no cache returns an old list. */
  static fileListMd5 = String(Date.now());
  static fontVersion = "2";
  static logkey = settings.signingKey;
  static centerURL = "";
  static reportStepURL = "";
  static testCenterURL = "";

  /** Lines kept by `closeLog`. */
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

  /**
   * Whether the SDK's session identifies the player. Then the backend supplies the account name, and the SDK shows the
   * privacy policy.
   */
  static isSessionAgent() {
    return settings.sessionAgents.includes(globals.__AGENT_CODE__) || LoadingConfig.isOverseasGame();
  }

  static isIosGame() {
    return settings.overseasIosAgents.includes(globals.__AGENT_CODE__);
  }

  /** Whether the client should cache as little as possible. */
  static isCloseCache() {
    return (
      settings.forgetfulAgents.includes(globals.__AGENT_CODE__) ||
      (LoadingConfig.isMiniGame() && !!globals.GameGlobal?.isIOSHighPerformanceMode)
    );
  }

  /** Sets the globals and addresses that depend on the build, the page's URL and the host. */
  static initUrls() {
    const agent = AppConfig.getUrlParam("agentCode") ?? Agent.agentCode;
    const isRelease = Agent.isSDKLogin;
    const ignoresNotch = settings.forgetfulAgents.includes(agent);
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
      NO_FIT_HEAD: ignoresNotch,
      __SCREEN_HEAD_HEIGHT__: ignoresNotch ? 0 : (globals.__SCREEN_HEAD_HEIGHT__ ?? notchHeight()),
      ENGINE_TARGET_PLATFORM: systems.ENGINE_PLATFORM_ANDROID,
      ENGINE_WECHAT_SYS: LoadingConfig.isWxMiniGame() ? host.app?.getSystemInfoSync?.()?.platform : 0,
      __IS_ITN__: intranet === null ? AppConfig.isIntranet : intranet === "1",
      __USE_TEST_URL__: Agent.isTestApi,
      __IS_RELEASE__: isRelease,
      __SDK_LOGIN__: isRelease,
    });
    stage.showsStatistics = globals.showFps === 1;
    // Only for patch scripts.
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

  static get contentServerOverride() {
    const address = AppConfig.getUrlParam("res");
    return isAllowed(address) ? address : undefined;
  }

  /** Of the web backend. */
  static serviceURL(service: string, kind: "" | "step" | "test" | "itn" = usualKind()) {
    const { __PROJECT_NAME__: project, __URL__: domain } = globals;
    if (!Agent.isSDKLogin) return `${developmentServer()}/v1/${service}/`;
    return `https://api-${project}${kind && `-${kind}`}.${domain}/v1/${service}/`;
  }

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

  /** Also shows a console on the page, for devices without one. */
  static openLog() {
    if (!globals.__IS_RELEASE__) return;
    console.log = LoadingConfig.logFuc;
    console.error = LoadingConfig.errorFuc;
    const printKeptLines = () => {
      for (const line of LoadingConfig.loadingLogs.splice(0)) console.log(...line);
    };
    if (globals.openConsole) globals.openConsole(printKeptLines);
    else printKeptLines();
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

function developmentServer() {
  const wanted = [globals.forceUrl, AppConfig.getUrlParam("forceUrl")].find(isAllowed);
  if (wanted) return wanted.includes("://") ? wanted : `https://${wanted}`;
  return globalThis.location?.origin ?? "http://sandbox";
}

/** Without this check, a link could send players of a release build to a foreign server. */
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
