/*
 * Registers the dungeons' model, windows and embeddable list with the game when it is loaded. The
 * `views` object serves twice: `registerFeature` receives it at run time, and the global `Views`
 * type is derived from it, so a window added there is known to both.
 */
import { registerFeature } from "#game";
import { CopyFailedView } from "./CopyFailedView";
import { CopyModel } from "./CopyModel";
import { CopyResultView } from "./CopyResultView";
import { CopyRewardView } from "./CopyRewardView";
import { CopyConsumeVideoView } from "./Entry/CopyConsumeVideoView";
import { CopyEnterView } from "./Entry/CopyEnterView";
import { CopyTrialEnterView } from "./Entry/CopyTrialEnterView";
import { CopyFightView } from "./Fight/CopyFightView";
import { MountCopySelectView } from "./Fight/MountCopySelectView";
import { MountFightView } from "./Fight/MountFightView";
import { MainUICopy } from "./Page/MainUICopy";
import { MainUICopyView } from "./Page/MainUICopyView";

const views = {
  MainUICopyView,
  CopyEnterView,
  CopyTrialEnterView,
  CopyConsumeVideoView,
  CopyFightView,
  MountFightView,
  MountCopySelectView,
  CopyFailedView,
  CopyRewardView,
  CopyResultView,
};

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({ models: { CopyModel }, views, binders: { MainUICopy } });
