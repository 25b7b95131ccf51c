import { BaseModel, Dispatcher } from "#core";
import { AutoRepeat, DynamicConfigData, ModelManager, RollTips } from "#game";
import type { FishingHeroState } from "./FishingHeroState";

declare global {
  interface Models {
    FishAutoModel: FishAutoModel;
  }
}

/** Whether the angler goes on by himself: he strikes when a fish has bitten, and casts anew after each catch. */
export class FishAutoModel extends BaseModel {
  private hero?: FishingHeroState;
  private readonly run = new AutoRepeat({
    canContinue: hasBait,
    step: () => Dispatcher.dispatchEvent("FishGame_BeginFishing"),
    onToggle: () => Dispatcher.dispatchEvent("Fish_AutoChanged"),
  });

  get auto() {
    return this.run.isOn;
  }
  /** On with a cast; the next ones follow. */
  set auto(on: boolean) {
    if (on) this.run.startAfterManualStep();
    else this.run.stop();
  }

  /** Nobody while the fishing screen is closed. */
  setHeroState(hero?: FishingHeroState) {
    this.hero = hero;
  }

  FishState_BiteBaitZhengZha() {
    if (this.auto) this.hero?.startFishing();
  }

  FishState_End() {
    this.run.stepSucceeded();
  }

  /** After a catch its popup says when to go on. */
  FishState_Idle() {
    if (!ModelManager.FishModel.fishingData.bGotFish) this.run.scheduleNextStep();
  }

  FishInfoView_AutoContinue() {
    this.run.scheduleNextStep();
  }
}

/** Without one the angler is told why he stops. */
function hasBait() {
  const isThere = ModelManager.FishModel.getBaitInfo().some(({ amount }) => amount > 0);
  if (!isThere) RollTips.show(DynamicConfigData.Desc.Fish_Desc8);
  return isThere;
}
