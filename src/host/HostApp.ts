interface AppCallbacks<Result = unknown> {
  success?(result: Result): void;
  fail?(error?: unknown): void;
  complete?(): void;
}

/**
 * An app that runs the client as a mini-game: its own functions, as far as the client calls them. Each app
 * offers a selection, so ask for a function rather than for an app.
 */
export interface HostApp {
  getSystemInfoSync?(): { platform?: string; screenWidth?: number; screenHeight?: number; appName?: string };
  /** The version of its own functions, such as "2.25.4". */
  getAppBaseInfo?(): { SDKVersion?: string };
  /** Where the app's own button lies over the game, in the device's units. */
  getMenuButtonBoundingClientRect?(): { top: number };
  getLaunchOptionsSync?(): { query?: Record<string, string>; path?: string; scene?: number | string };
  /** What other code of the app has stored, in whatever form. */
  getStorageSync?(key: string): any;
  /** The level runs from 0 to 100. */
  getBatteryInfo?(answers: AppCallbacks<{ level: number; isCharging: boolean }>): void;
  onShow?(callback: () => void): void;
  /** Hears of errors that nobody has caught. */
  onError?(callback: (error: unknown) => void): void;
  onMemoryWarning?(callback: () => void): void;
  triggerGC?(): void;
  setKeepScreenOn?(options: { keepScreenOn: boolean }): void;
  setPreferredFramesPerSecond?(fps: number): void;
  vibrateLong?(answers: AppCallbacks): void;
  restartMiniProgramSync?(): void;
  restartMiniProgram?(options: AppCallbacks): void;
  exitMiniProgram?(options: AppCallbacks): void;
  navigateTo?(options: { url: string }): void;
  onNetworkStatusChange?(callback: (status: { isConnected: boolean }) => void): void;

  showModal?(options: { title: string; content: string } & AppCallbacks<{ confirm: boolean }>): void;
  getUpdateManager?(): UpdateManager;

  showShareMenu?(options: { withShareTicket: boolean; menus: string[] }): void;
  /** What the callback returns is shared when the player asks for it in the app's menu. */
  onShareAppMessage?(callback: () => ShareMessage): void;
  shareAppMessage?(message: ShareMessage & AppCallbacks): void;

  createRewardedVideoAd?(options: { adUnitId: string }): RewardedVideoAd;
  /** Answers "accept" or a refusal for each template. */
  requestSubscribeMessage?(options: { tmplIds: string[] } & AppCallbacks<Record<string, string>>): void;
  getUserProfile?(
    options: { desc: string } & AppCallbacks<{ userInfo: { nickName: string; avatarUrl: string } }>,
  ): void;
  openCustomerServiceConversation?(options: { type?: number } & AppCallbacks): void;
  checkScene?(options: { scene: string } & AppCallbacks<{ isExist: boolean }>): void;
  navigateToScene?(options: { scene: string } & AppCallbacks): void;
  /** Lays the game onto the device's desktop. */
  addShortcut?(answers: AppCallbacks): void;
  /** Asks for a right; once it was refused, only the app's settings can give it. */
  authorize?(options: { scope: string } & AppCallbacks): void;
  openSetting?(answers: AppCallbacks): void;

  /** A button of the app's own over the game, in the device's units. A tap on it opens the game's club. */
  createGameClubButton?(options: ClubButtonOptions): ClubButton;
  /** What the player has done in the game's club, enciphered for the game's servers. */
  getGameClubData?(
    options: { dataTypeList: { type: number }[] } & AppCallbacks<{
      encryptedData: string;
      iv: string;
      cloudID?: string;
    }>,
  ): void;

  getGameRecorderManager?(): GameRecorder;
}

export interface ClubButtonOptions {
  type: "text";
  text: string;
  icon?: "green";
  style: { left: number; top: number; width: number; height: number };
  /** The post that it opens, in place of the club. */
  openlink?: string;
  hasRedDot?: boolean;
}

export interface ClubButton {
  show(): void;
  hide(): void;
  destroy(): void;
  onTap?(callback: () => void): void;
}

/** Records what the game shows. */
export interface GameRecorder {
  /** Ends by itself after so many seconds. */
  start(options: { duration: number }): void;
  stop(): void;
  pause(): void;
  resume(): void;
  onStart(callback: () => void): void;
  onPause(callback: () => void): void;
  onResume(callback: () => void): void;
  onStop(callback: (recording: { videoPath: string }) => void): void;
  onError(callback: (error: unknown) => void): void;
}

export interface ShareMessage {
  title?: string;
  imageUrlId?: string;
  imageUrl?: string;
  query?: string;
  /** What is shared, where it isn't a link to the game, and what belongs to that. */
  channel?: string;
  extra?: Record<string, unknown>;
}

export interface UpdateManager {
  onCheckForUpdate(callback: (result: { hasUpdate: boolean }) => void): void;
  onUpdateReady(callback: () => void): void;
  onUpdateFailed(callback: () => void): void;
  /** Restarts the client with its new version. */
  applyUpdate(): void;
}

export interface RewardedVideoAd {
  load(): Promise<unknown>;
  show(): Promise<unknown>;
  onLoad(callback: () => void): void;
  onError(callback: (error: unknown) => void): void;
  /** Old apps close without a result. */
  onClose(callback: (result?: { isEnded: boolean }) => void): void;
}
