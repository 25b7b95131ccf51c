/*
 * Registers the friend model and its five windows with the game, and adds the windows' types to
 * the global `Views` under their class names.
 */
import { registerFeature } from "#game";
import { FriendModel } from "./FriendModel";
import {
  FriendApplyView,
  FriendBlacklistView,
  FriendGameView,
  FriendMainView,
  FriendRecommendView,
} from "./friendViews";

const views = { FriendApplyView, FriendBlacklistView, FriendGameView, FriendMainView, FriendRecommendView };

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({ models: { FriendModel }, views });
