import { LayerDepth, type View, ViewManager } from "#core";
import { ModelManager } from "../FMVC/Core/ModelManager";
import { isPopupShown } from "../UI/Rewards/RewardQueue";

/**
 * Whether a window may open by itself: the player is on the home screen and no reward pop-up is open. If not, try again
 * a moment after the event `view_close`.
 */
export const canAutoOpen = () => isFree() && !isPopupShown() && !ModelManager.ChapterModel.isGreeting;

/**
 * Opens a window by itself. If the player has opened something else while it was loading, the window closes again and
 * `wait` is called, which should queue it for later. `greeted` is called if it is shown.
 */
export function autoOpen(name: string, args: object, wait: () => void, greeted?: () => void) {
  // If a window of this name is already open, wait, because opening it again would only replace its content.
  if (ViewManager.isShow(name)) return wait();
  ViewManager.openByName(name, args, (view) => {
    if (!view) return;
    if (isFree(view)) return greeted?.();
    wait();
    view.closeView();
  });
}

/**
 * Whether the player is on the home screen, apart from this window. The chat isn't on the window layer, so it is
 * checked separately.
 */
function isFree(greeting?: View) {
  const front = ViewManager.getLayerTopWindow(LayerDepth.Window)?.window;
  return (!front || front === greeting) && !ViewManager.isShow("ChatView");
}
