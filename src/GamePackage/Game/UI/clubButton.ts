import { type ClubButtonOptions, host } from "#host";
import type { UIObject } from "#uikit";
import { GlobalUtil } from "../Utils/GlobalUtil";

/** The app around the game has a club for its players. */
export const hasClub = () => host.app?.createGameClubButton !== undefined;

/** Only the app's own button may open its game club or a post there, so a blank one lies over ours. */
export function clubButtonOver(button: UIObject, more?: Pick<ClubButtonOptions, "openlink" | "hasRedDot">) {
  const { display } = GlobalUtil;
  const { screenWidth = display.width, screenHeight = display.height } =
    host.app?.getSystemInfoSync?.() ?? {};
  const [across, down] = [screenWidth / display.width, screenHeight / display.height];
  const { x, y } = button.localToGlobal();
  return host.app?.createGameClubButton?.({
    icon: "green",
    type: "text",
    text: "     ",
    style: { left: x * across, top: y * down, width: button.width * across, height: button.height * across },
    ...more,
  });
}
