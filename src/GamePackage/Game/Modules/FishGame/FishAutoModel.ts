import { BaseModel, Dispatcher } from "#core";
import { DynamicConfigData, ModelManager, RepeatUntilStopped, RollTips } from "#game";
import type { FishingHeroState } from "./FishingHeroState";

declare global {
  interface Models {
    FishAutoModel: FishAutoModel;
  }
}

/** Pulls when a fish has bitten, and then casts again, also if nothing was caught. */
export class FishAutoModel extends BaseModel {
  private hero?: FishingHeroState;
  private readonly run = new RepeatUntilStopped({
    canContinue: hasBait,
    step: () => Dispatcher.dispatchEvent("FishGame_BeginFishing"),
    onToggle: () => Dispatcher.dispatchEvent("Fish_AutoChanged"),
  });

  get auto() {
    return this.run.isOn;
  }
  /** Turn it on when the player has just cast the line: it continues from that cast. */
  set auto(on: boolean) {
    if (on) this.run.startAfterManualStep();
    else this.run.stop();
  }

  /** Undefined when the fishing screen closes. */
  setHeroState(hero?: FishingHeroState) {
    this.hero = hero;
  }

  FishState_BiteBaitZhengZha() {
    if (this.auto) this.hero?.startFishing();
  }

  FishState_End() {
    this.run.stepSucceeded();
  }

  /**
   * After a catch, the window with the fish decides when to continue. The player may already have closed that window.
   */
  FishState_Idle() {
    const { FishModel, FishWikiModel } = ModelManager;
    if (!FishModel.fishingData.bGotFish || !FishWikiModel.hasUnseenCatch) this.run.scheduleNextStep();
  }

  FishInfoView_AutoContinue() {
    this.run.scheduleNextStep();
  }
}

/** If not, the player is told why automatic fishing stops. */
function hasBait() {
  const isThere = ModelManager.FishModel.getBaitInfo().some(({ amount }) => amount > 0);
  if (!isThere) RollTips.show(DynamicConfigData.Desc.Fish_Desc8);
  return isThere;
}
