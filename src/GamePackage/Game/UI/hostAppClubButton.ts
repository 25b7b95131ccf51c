import { type ClubButtonOptions, host } from "#host";
import type { UIObject } from "#uikit";
import { GlobalUtil } from "../Utils/GlobalUtil";

/** Whether the host app has a game club for players. */
export const hasClub = () => host.app?.createGameClubButton !== undefined;

/**
 * Puts an invisible button of the host app over a button of the game, because only the app's own button may open its
 * game club or a post there.
 */
export function clubButtonOver(button: UIObject, more?: Pick<ClubButtonOptions, "openlink" | "hasRedDot">) {
  const { display } = GlobalUtil;
  const { screenWidth = display.width, screenHeight = display.height } =
    host.app?.getSystemInfoSync?.() ?? {};
  const [scaleX, scaleY] = [screenWidth / display.width, screenHeight / display.height];
  const { x, y } = button.localToGlobal();
  return host.app?.createGameClubButton?.({
    icon: "green",
    type: "text",
    text: "     ",
    style: {
      left: x * scaleX,
      top: y * scaleY,
      width: button.width * scaleX,
      height: button.height * scaleX,
    },
    ...more,
  });
}
