/** Values and texts on the global object that the start of the game has put there. */
interface Surroundings {
  /** Units at the top of a tall screen that the device keeps for itself. */
  __SCREEN_HEAD_HEIGHT__?: number;
  /** Screens use the top of a tall screen too. */
  NO_FIT_HEAD?: boolean;
  __LANGUAGE__?: string;
  /** The texts that are there before the game's own. */
  LoginDesc?: Record<string, string>;
  HotUpdateUtil?: { runScripts(bundle: string): void };
  SDKUtil?: { isIos(): boolean; isVerifyApp(): boolean; exitGameBySdk(): void };
}

export const surroundings = globalThis as unknown as Surroundings;
