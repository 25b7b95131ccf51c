import { LayerDepth, type View, ViewManager } from "#core";
import { isPopupShown } from "../UI/Rewards/RewardQueue";

/** Functions that return whether a window that comes before all others is about to open. Features add theirs. */
export const windowsDue: (() => boolean)[] = [];

/**
 * Whether a window may open by itself: it would interrupt nothing, and the offline income, which comes first, has been
 * shown. If not, try again a moment after the event `view_close`.
 */
export const canAutoOpen = () => isPlayerFree() && !windowsDue.some((isDue) => isDue());

/**
 * Opens a window without a tap of the player. If the player has opened something else while the window was loading, it
 * closes again and `wait` is called, which should queue the window for later. `onOpened` is called if the window stays
 * open.
 */
export function autoOpen(name: string, args: object, wait: () => void, onOpened?: () => void) {
  // If a window of this name is already open, call `wait`: opening it again would only replace its content.
  if (ViewManager.isShow(name)) return wait();
  ViewManager.openByName(name, args, (view) => {
    if (!view) return;
    if (isPlayerFree(view)) return onOpened?.();
    wait();
    view.closeView();
  });
}

/**
 * Whether the player is on the home screen, and neither chats, trains nor reads a reward there. An open `openedView`
 * window doesn't count. What isn't on the window layer is checked separately.
 */
export function isPlayerFree(openedView?: View) {
  const front = ViewManager.getLayerTopWindow(LayerDepth.Window)?.window;
  const home = ViewManager.getView("MainUIView") || undefined;
  const isBusy = ViewManager.isShow("ChatView") || home?.isTraining || isPopupShown();
  return (!front || front === openedView) && !isBusy;
}
