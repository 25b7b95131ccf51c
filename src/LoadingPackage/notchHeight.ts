import { host } from "#host";

/** Default height that is left free for a notch at the top of the screen, in the game's units. */
const DEFAULT_HEIGHT = 80;
const SCREEN_HEIGHT = 1280;
/** The game's content begins this far above WeChat's own button, in the game's units, by operating system. */
const ABOVE_BUTTON: Record<string, number> = { ios: 10, devtools: 10 };
const ABOVE_BUTTON_ELSEWHERE = 13;

/** Height at the top of a tall screen that the game must leave free, in the game's units. */
export function notchHeight() {
  const button = host.kind === "wechat" && host.app?.getMenuButtonBoundingClientRect?.();
  const { platform = "", screenHeight } = host.app?.getSystemInfoSync?.() ?? {};
  if (!button || !screenHeight) return DEFAULT_HEIGHT;
  return (button.top / screenHeight) * SCREEN_HEIGHT - (ABOVE_BUTTON[platform] ?? ABOVE_BUTTON_ELSEWHERE);
}
