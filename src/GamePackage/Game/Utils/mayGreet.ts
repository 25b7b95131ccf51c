import { ViewManager } from "#core";
import { ModelManager } from "../FMVC/Core/ModelManager";
import { isPopupShown } from "../UI/Rewards/RewardQueue";

/**
 * Whether a window may open by itself: the player is at home, and no reward waits for them to take it. Else it waits
 * for `view_close`, a moment after which it asks again.
 */
export const mayGreet = () =>
  ViewManager.isInMainUIView() && !isPopupShown() && !ModelManager.ChapterModel.isGreeting;
