/** For all bundles and patch scripts. */
export interface StartupGlobals {
  /** Of texts and files: "CN" is the original, any other value a translation. */
  __LANGUAGE__: string;
  __LANGUAGE_BASE__: string;
  /** The client connects to the game server for network tests. */
  __NET_TEST__: boolean;
  /** Store channel of this build, unless the page's URL names another one (`agentCode`). */
  __AGENT_CODE__: string;
  /** Store channel to use in requests to the backend, if the backend has sent one; otherwise empty or false. */
  __AGENT_SUFFIX__: string | false;
  /** `parentPlatform` in the login to game servers; empty if it is the store channel. */
  __AGENT_LOGIN__: string;
  __CHANNEL_ID__: string;
  __DEFAULT_USERNAME__: string;
  /** The main screen is shown, or is being built. */
  __ENTER_GAME__: boolean;
  __USE_HTTPS__: boolean;
  __IS_ONSCALE__: boolean;
  __PROJECT_NAME__: string;
  __GAME_ID__: string;
  __GAME_ID_SUFFIX__: string | false;
  /** Domain of the backend servers. */
  __URL__: string;
  /** The version record's `resUrl`. Only shown in debug information. */
  __RES_URL__: string;
  __APP_VERSION__: string;
  __ENGINE_VERSION__: string;
  __SCRIPT_VERSION__: string;
  __USE_WEBP__: boolean;
  __USE_ASTC__: boolean;
  /** Screens also use the area of the notch on tall screens. */
  NO_FIT_HEAD: boolean;
  /** Height that tall screens leave free at the top, for a notch or status bar, in design units. */
  __SCREEN_HEAD_HEIGHT__: number;
  ENGINE_TARGET_PLATFORM: number;
  /** On WeChat the name of the operating system, as the host reports it; elsewhere 0. */
  ENGINE_WECHAT_SYS: number | string;
  __IS_ITN__: boolean;
  __USE_TEST_URL__: boolean;
  /** No developer tools, and error reports are sent. */
  __IS_RELEASE__: boolean;
  /** Players log in with the host's SDK and don't type an account name. */
  __SDK_LOGIN__: boolean;
}

/** The page may set them before the client starts. */
export interface PageGlobals {
  /** Domain of the servers, in place of the build's; in development builds, the backend's address. */
  forceUrl?: string;
  __FORCE_TEST_URL__?: boolean;
  /** 1 shows the frame rate. */
  showFps?: number;
  /** Turns off the regular reports during a device's first start. */
  __noRpTime__?: boolean;
  /** Of the page, in Unix seconds. */
  publishTime?: number;
  /** Timeout of requests to the backend in milliseconds, in place of the client's own. */
  HTTP_TIMEOUT?: number;
  /** Global object of one of the apps that run mini-games. */
  GameGlobal?: { isIOSHighPerformanceMode?: boolean };
  /** Skips the SDK's check whether texts that players type may be shown to others. */
  closeMsgCheck?: boolean;
  closeWxSubscrip?: boolean;
  /**
   * Downloads the code that the page has requested so far into the browser's cache. Resolves to whether all of it has
   * arrived.
   */
  downloadCode?(): Promise<boolean>;
  openConsole?(whenOpen: () => void): void;
}

export const globals = globalThis as unknown as StartupGlobals & PageGlobals;
