import { host } from "#host";

/** Room for a notch. */
const USUAL = 80;
const SCREEN_HEIGHT = 1280;
/** One app lays a button of its own over the game, which begins this far above it, by the device's system. */
const ABOVE_BUTTON: Record<string, number> = { ios: 10, devtools: 10 };
const ABOVE_BUTTON_ELSEWHERE = 13;

/** Units at the top of a tall screen that the device keeps for itself. */
export function headHeight() {
  const button = host.kind === "wechat" && host.app?.getMenuButtonBoundingClientRect?.();
  const { platform = "", screenHeight } = host.app?.getSystemInfoSync?.() ?? {};
  if (!button || !screenHeight) return USUAL;
  return (button.top / screenHeight) * SCREEN_HEIGHT - (ABOVE_BUTTON[platform] ?? ABOVE_BUTTON_ELSEWHERE);
}
