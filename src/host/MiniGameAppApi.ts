interface AppCallbacks<Result = unknown> {
  success?(result: Result): void;
  fail?(error?: unknown): void;
  complete?(): void;
}

/** Each app has only some of these functions, so check whether one exists, not which app it is. */
export interface MiniGameAppApi {
  getSystemInfoSync?(): { platform?: string; screenWidth?: number; screenHeight?: number; appName?: string };
  /** `SDKVersion`: of the app's API, such as "2.25.4". */
  getAppBaseInfo?(): { SDKVersion?: string };
  /** The app's own menu button, which covers part of the game, in the device's units. */
  getMenuButtonBoundingClientRect?(): { top: number };
  getLaunchOptionsSync?(): { query?: Record<string, string>; path?: string; scene?: number | string };
  /** The value may have any format, because other code in the app stores here too. */
  getStorageSync?(key: string): any;
  /** `level`: from 0 to 100. */
  getBatteryInfo?(callbacks: AppCallbacks<{ level: number; isCharging: boolean }>): void;
  onShow?(callback: () => void): void;
  /** For uncaught errors. */
  onError?(callback: (error: unknown) => void): void;
  onMemoryWarning?(callback: () => void): void;
  triggerGC?(): void;
  setKeepScreenOn?(options: { keepScreenOn: boolean }): void;
  setPreferredFramesPerSecond?(fps: number): void;
  vibrateLong?(callbacks: AppCallbacks): void;
  restartMiniProgramSync?(): void;
  restartMiniProgram?(options: AppCallbacks): void;
  exitMiniProgram?(options: AppCallbacks): void;
  navigateTo?(options: { url: string }): void;
  onNetworkStatusChange?(callback: (status: { isConnected: boolean }) => void): void;

  showModal?(options: { title: string; content: string } & AppCallbacks<{ confirm: boolean }>): void;
  getUpdateManager?(): UpdateManager;

  showShareMenu?(options: { withShareTicket: boolean; menus: string[] }): void;
  /** `callback` returns what is shared when the player uses "share" in the app's menu. */
  onShareAppMessage?(callback: () => ShareMessage): void;
  shareAppMessage?(message: ShareMessage & AppCallbacks): void;

  createRewardedVideoAd?(options: { adUnitId: string }): RewardedVideoAd;
  /** For notifications. The result has "accept" or the reason of a refusal for each id. */
  requestSubscribeMessage?(options: { tmplIds: string[] } & AppCallbacks<Record<string, string>>): void;
  getUserProfile?(
    options: { desc: string } & AppCallbacks<{ userInfo: { nickName: string; avatarUrl: string } }>,
  ): void;
  openCustomerServiceConversation?(options: { type?: number } & AppCallbacks): void;
  checkScene?(options: { scene: string } & AppCallbacks<{ isExist: boolean }>): void;
  navigateToScene?(options: { scene: string } & AppCallbacks): void;
  /** To the device's home screen. */
  addShortcut?(callbacks: AppCallbacks): void;
  /** Once refused, a permission can only be granted in the app's settings (`openSetting`). */
  authorize?(options: { scope: string } & AppCallbacks): void;
  openSetting?(callbacks: AppCallbacks): void;

  /**
   * A native button over the game that opens the game's community page ("club"). Its position and size are in the
   * device's units.
   */
  createGameClubButton?(options: ClubButtonOptions): ClubButton;
  /** The player's activity in the club, encrypted for the game's servers. */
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
  /** A post to open instead of the club's start page. */
  openlink?: string;
  hasRedDot?: boolean;
}

export interface ClubButton {
  show(): void;
  hide(): void;
  destroy(): void;
  onTap?(callback: () => void): void;
}

export interface GameRecorder {
  /** `duration`: seconds after which the recording stops by itself. */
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
  /** Kind of the shared content, such as "video"; `extra` has its data. */
  channel?: string;
  extra?: Record<string, unknown>;
}

export interface UpdateManager {
  onCheckForUpdate(callback: (result: { hasUpdate: boolean }) => void): void;
  onUpdateReady(callback: () => void): void;
  onUpdateFailed(callback: () => void): void;
  /** Restarts the mini-game. */
  applyUpdate(): void;
}

export interface RewardedVideoAd {
  load(): Promise<unknown>;
  show(): Promise<unknown>;
  onLoad(callback: () => void): void;
  onError(callback: (error: unknown) => void): void;
  /** Old versions of the apps call this without a result. */
  onClose(callback: (result?: { isEnded: boolean }) => void): void;
}
