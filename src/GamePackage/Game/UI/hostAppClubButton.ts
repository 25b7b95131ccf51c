import { type ClubButtonOptions, host } from "#host";
import { type UIObject, UIRoot } from "#uikit";

/** Whether the host app has a game club for players. */
export const hasClub = () => host.app?.createGameClubButton !== undefined;

/**
 * Puts an invisible button of the host app over a button of the game, because only the app's own button may open its
 * game club or a post there.
 */
export function clubButtonOver(button: UIObject, more?: Pick<ClubButtonOptions, "openlink" | "hasRedDot">) {
  const { width, height, designWidth } = UIRoot.instance.stage;
  const { screenWidth = width, screenHeight = height } = host.app?.getSystemInfoSync?.() ?? {};
  const [scaleX, scaleY] = [screenWidth / width, screenHeight / height];
  const { x, y } = button.localToGlobal();
  const leftMargin = (width - designWidth) / 2; // in a wide window the game stands in the middle
  return host.app?.createGameClubButton?.({
    icon: "green",
    type: "text",
    text: "     ",
    style: {
      left: (leftMargin + x) * scaleX,
      top: y * scaleY,
      width: button.width * scaleX,
      height: button.height * scaleX,
    },
    ...more,
  });
}
