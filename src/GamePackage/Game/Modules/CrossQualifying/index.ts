/*
 * Registers the contest's model, windows and title binder with the game.
 */
import { registerFeature } from "#game";
import { CqRankView } from "./CqRankView";
import { CrossQualifyingFightView } from "./CrossQualifyingFightView";
import { CrossQualifyingModel } from "./CrossQualifyingModel";
import { CrossQualifyingTitle } from "./CrossQualifyingTitle";
import { CrossQualifyingView } from "./CrossQualifyingView";
import { CqBuyItemView, CqRecordView, CqRewardView, CqTipsView } from "./contestHistoryTicketAndRewardViews";

/**
 * The registration and the global `Views` type both derive from this object, so a new window needs
 * only an entry here. The keys are the names that `ViewManager.open` takes.
 */
const views = {
  CrossQualifyingView,
  CrossQualifyingFightView,
  CqRankView,
  CqRecordView,
  CqRewardView,
  CqBuyItemView,
  CqTipsView,
};

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({ models: { CrossQualifyingModel }, views, binders: { CrossQualifyingTitle } });
