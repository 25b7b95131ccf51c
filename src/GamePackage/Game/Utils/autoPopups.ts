import { LayerDepth, type View, ViewManager } from "#core";
import { isPopupShown } from "../UI/Rewards/RewardQueue";

/** Whether a window that comes before all others is about to open. Features add theirs. */
export const windowsDue: (() => boolean)[] = [];

/** If not, try again a moment after the event `view_close`. */
export const canAutoOpen = () => isPlayerFree() && !windowsDue.some((isDue) => isDue());

/**
 * If the player has opened something else while the window was loading, it closes again. `wait` should queue it for
 * later.
 */
export function autoOpen(name: string, args: object, wait: () => void, onOpened?: () => void) {
  // Opening the window again would only replace its content.
  if (ViewManager.isShow(name)) return wait();
  ViewManager.openByName(name, args, (view) => {
    if (!view) return;
    if (isPlayerFree(view)) return onOpened?.();
    wait();
    view.closeView();
  });
}

/** On the home screen and not busy there. An open `openedView` doesn't count. */
export function isPlayerFree(openedView?: View) {
  const front = ViewManager.getLayerTopWindow(LayerDepth.Window)?.window;
  const home = ViewManager.getView("MainUIView") || undefined;
  const isBusy = ViewManager.isShow("ChatView") || home?.isTraining || isPopupShown();
  return (!front || front === openedView) && !isBusy;
}
