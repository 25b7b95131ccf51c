/** What this bundle uses of later ones; each is missing until its bundle has been loaded. */
interface Above {
  ViewManager?: { showReconnectWait(shown: boolean): void };
  RollTips?: { show(text: string): void; showError(ud: object): void };
  DynamicConfigData?: { ErrorCodeDict?: Record<number, { desc: string } | undefined> };
  AppConfig?: { printMsg?: boolean };
  LoadingConfig?: { logFuc(...values: unknown[]): void };
}

export const above = globalThis as unknown as Above;
