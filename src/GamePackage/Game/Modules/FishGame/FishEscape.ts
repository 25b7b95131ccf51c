/*
 * Counts down from the bite and dispatches `Fish_Escape` at the end if the cast is still in one of
 * the two phases of the bite.
 */
import { Dispatcher, type ScheduleHandle, Scheduler, ViewManager } from "#core";
import { ModelManager } from "#game";
import { FishUtil } from "./FishUtil";
import { FishingPhase } from "./IFishGame";

/** A hooked fish escapes if the player doesn't pull in time. */
export class FishEscape {
  private timer?: ScheduleHandle;

  start() {
    this.stopTimer();
    let left = FishUtil.getConst().escapeTime || 100_000;
    this.timer = Scheduler.schedule((seconds) => {
      // Time without a connection doesn't count.
      if (!ViewManager.isConnectionLost) left -= seconds;
      if (left > 0) return;
      // Stopped before the dispatch, so that one start leads to at most one escape.
      this.stopTimer();
      const { phase } = ModelManager.FishModel.fishingState;
      if (phase === FishingPhase.AFTER_BITE_BAIT || phase === FishingPhase.BITE_BAIT_ZHENG_ZHA)
        Dispatcher.dispatchEvent("Fish_Escape");
    });
  }

  stopTimer() {
    Scheduler.unschedule(this.timer);
    this.timer = undefined;
  }

  exit() {
    this.stopTimer();
  }
}
