import { host } from "#host";

const DEFAULT_HEIGHT = 80;
const SCREEN_HEIGHT = 1280;
/** How far above WeChat's own button the game's content begins, by operating system. */
const ABOVE_BUTTON: Record<string, number> = { ios: 10, devtools: 10 };
const ABOVE_BUTTON_ELSEWHERE = 13;

/** Left free at the top of tall screens, in the game's units. */
export function notchHeight() {
  const button = host.kind === "wechat" && host.app?.getMenuButtonBoundingClientRect?.();
  const { platform = "", screenHeight } = host.app?.getSystemInfoSync?.() ?? {};
  if (!button || !screenHeight) return DEFAULT_HEIGHT;
  return (button.top / screenHeight) * SCREEN_HEIGHT - (ABOVE_BUTTON[platform] ?? ABOVE_BUTTON_ELSEWHERE);
}
