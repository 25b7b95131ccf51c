import { LayerDepth, type View, ViewManager } from "#core";
import { ModelManager } from "../FMVC/Core/ModelManager";
import { isPopupShown } from "../UI/Rewards/RewardQueue";

/**
 * Whether a window may open by itself: the player is at home, and no reward waits for them to take it. Else it waits
 * for `view_close`, a moment after which it asks again.
 */
export const canAutoOpen = () => isFree() && !isPopupShown() && !ModelManager.ChapterModel.isGreeting;

/**
 * Opens a window by itself. Whoever has turned to something else while it was on its way isn't disturbed: it goes, and
 * `wait` keeps it until they are back. `greeted` says that it stands before them.
 */
export function autoOpen(name: string, args: object, wait: () => void, greeted?: () => void) {
  // One after the other: a second one of its kind would only change what the first one says.
  if (ViewManager.isShow(name)) return wait();
  ViewManager.openByName(name, args, (view) => {
    if (!view) return;
    if (isFree(view)) return greeted?.();
    wait();
    view.closeView();
  });
}

/** The player looks at the home screen, or at this window before it. The chat opens beside windows. */
function isFree(greeting?: View) {
  const front = ViewManager.getLayerTopWindow(LayerDepth.Window)?.window;
  return (!front || front === greeting) && !ViewManager.isShow("ChatView");
}
