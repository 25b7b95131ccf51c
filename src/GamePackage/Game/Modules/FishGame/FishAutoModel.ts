import { BaseModel, Dispatcher } from "#core";
import { ModelManager } from "#game";
import type { FishingHeroState } from "./FishingHeroState";

declare global {
  interface Models {
    FishAutoModel: FishAutoModel;
  }
}

/** Whether the angler goes on by himself: he strikes when a fish has bitten, and casts anew after each catch. */
export class FishAutoModel extends BaseModel {
  private isOn = false;
  private hero?: FishingHeroState;

  get auto() {
    return this.isOn;
  }
  set auto(on: boolean) {
    this.isOn = on;
    Dispatcher.dispatchEvent("Fish_AutoChanged");
  }

  /** Nobody while the fishing screen is closed. */
  setHeroState(hero?: FishingHeroState) {
    this.hero = hero;
  }

  FishState_BiteBaitZhengZha() {
    if (this.isOn) this.hero?.startFishing();
  }

  /** After a catch its popup says when to go on. */
  FishState_Idle() {
    if (!ModelManager.FishModel.fishingData.bGotFish) this.goOn();
  }

  FishInfoView_AutoContinue() {
    this.goOn();
  }

  private goOn() {
    if (this.isOn) Dispatcher.dispatchEvent("FishGame_BeginFishing");
  }
}
