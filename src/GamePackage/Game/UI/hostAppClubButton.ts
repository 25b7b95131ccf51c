import { type ClubButtonOptions, guarded, host } from "#host";
import { type UIObject, UIRoot } from "#uikit";

export const hasClub = () => host.app?.createGameClubButton !== undefined;

/**
 * Only the host app's own button may open its game club or a post there, so an invisible one is put over the game's.
 */
export function clubButtonOver(button: UIObject, more?: Pick<ClubButtonOptions, "openlink" | "hasRedDot">) {
  const { width, height, designWidth } = UIRoot.instance.stage;
  const { screenWidth = width, screenHeight = height } = host.app?.getSystemInfoSync?.() ?? {};
  const [scaleX, scaleY] = [screenWidth / width, screenHeight / height];
  const { x, y } = button.localToGlobal();
  const leftMargin = (width - designWidth) / 2; // In a wide window the game stands in the middle.
  const style = {
    left: (leftMargin + x) * scaleX,
    top: y * scaleY,
    width: button.width * scaleX,
    height: button.height * scaleX,
  };
  const options = { icon: "green", type: "text", text: "     ", style, ...more } as const;
  const clubButton = host.app?.createGameClubButton?.(options);
  // So that the window can be closed whatever happens to it.
  return clubButton && guarded(clubButton);
}
