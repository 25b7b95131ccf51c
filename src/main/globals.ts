/** Values on the global object that every bundle and every patch script reads. They are set while the game starts. */
export interface StartupGlobals {
  /** "CN" is the base language; any other selects translated files, texts and fonts. */
  __LANGUAGE__: string;
  __LANGUAGE_BASE__: string;
  /** Connects to the game server for network tests. */
  __NET_TEST__: boolean;
  /** The store channel this build was made for. */
  __AGENT_CODE__: string;
  /** The channel under which the backend wants to be asked, once it has said so. */
  __AGENT_SUFFIX__: string | false;
  /** The channel that game servers are told; empty for the one above. */
  __AGENT_LOGIN__: string;
  __CHANNEL_ID__: string;
  __DEFAULT_USERNAME__: string;
  /** The player is in the game world. */
  __ENTER_GAME__: boolean;
  __USE_HTTPS__: boolean;
  __IS_ONSCALE__: boolean;
  __PROJECT_NAME__: string;
  __GAME_ID__: string;
  __GAME_ID_SUFFIX__: string | false;
  /** Domain of the backend's hosts. */
  __URL__: string;
  /** The folder on the content server that the version record names. */
  __RES_URL__: string;
  __APP_VERSION__: string;
  __ENGINE_VERSION__: string;
  __SCRIPT_VERSION__: string;
  __USE_WEBP__: boolean;
  __USE_ASTC__: boolean;
  /** Screens use the top of a tall screen too. */
  NO_FIT_HEAD: boolean;
  /** Units at the top of a tall screen that the device keeps for itself. */
  __SCREEN_HEAD_HEIGHT__: number;
  ENGINE_TARGET_PLATFORM: number;
  /** On WeChat the system's name, as the host says it. */
  ENGINE_WECHAT_SYS: number | string;
  __IS_ITN__: boolean;
  __USE_TEST_URL__: boolean;
  /** No developer entries; reports go out. */
  __IS_RELEASE__: boolean;
  /** Accounts come from the host's SDK and are not typed. */
  __SDK_LOGIN__: boolean;
}

/** What the page around the client may have set before it starts. */
export interface PageGlobals {
  /** Domain of the backend's hosts. */
  forceUrl?: string;
  __FORCE_TEST_URL__?: boolean;
  /** 1 shows how many frames a second there are. */
  showFps?: number;
  /** Ends the reports of how long a first start takes. */
  __noRpTime__?: boolean;
  /** When the page was published, in seconds. */
  publishTime?: number;
  /** Milliseconds that a request to the backend may take, in place of the client's own limit. */
  HTTP_TIMEOUT?: number;
  /** What one app tells of itself. */
  GameGlobal?: { isIOSHighPerformanceMode?: boolean };
  /** Texts pass unchecked. */
  closeMsgCheck?: boolean;
  closeWxSubscrip?: boolean;
  openConsole?(whenOpen: () => void): void;
}

export const globals = globalThis as unknown as StartupGlobals & PageGlobals;
