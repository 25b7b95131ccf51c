/** What other bundles have put on the global object. Whatever comes with the game is missing until it starts. */
interface Surroundings {
  __AGENT_CODE__: string;
  __AGENT_SUFFIX__?: string | false;
  __APP_VERSION__: string;
  __CHANNEL_ID__: string;
  __ENGINE_VERSION__: string;
  __GAME_ID__: string;
  __IS_RELEASE__?: boolean;
  __SCRIPT_VERSION__: string;
  __SDK_LOGIN__?: boolean;
  /** Code of the system that reports name. */
  ENGINE_TARGET_PLATFORM: number;
  /** Milliseconds that a try may take, in place of the client's own limit. */
  HTTP_TIMEOUT?: number;
  AppConfig?: { printMsg?: boolean };
  LoadingConfig: {
    logFuc(...values: unknown[]): void;
    centerURL: string;
    reportStepURL: string;
    testCenterURL: string;
    logkey: string;
    publicSetting: unknown;
    isOverseasGame(): boolean;
  };
  AgentConfiger: {
    centerURL: string;
    loginURL: string;
    orderURL: string;
    logkey: string;
    getRealAgent(): string;
    getRealGameId(): string;
    showGameClub(): boolean;
  };
  SDKUtil: {
    getOsType(): number;
    getChannelId(): string;
    checkMsg(text: string, callback: (answer: { ret: number }) => void): void;
  };
  ViewManager?: { showReconnectWait(shown: boolean): void };
  DynamicConfigData?: { ErrorCodeDict?: Record<number, { desc: string } | undefined> };
  RollTips?: { show(text: string): void; showError(ud: object): void };
}

export const surroundings = globalThis as unknown as Surroundings;
