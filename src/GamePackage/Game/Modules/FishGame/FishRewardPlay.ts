import { type ScheduleHandle, Scheduler } from "#core";
import { ItemConfiger, ModelManager, playEffect } from "#game";
import type { Part } from "#uikit";
import { fishPicture } from "./fishDisplay";

/** On the hook, before the catch's window opens. */
export const CATCH_SHOWN_SECONDS = 1;

/** Shows the caught fish over the water, with a glow in the colour of its quality. */
export class FishRewardPlay {
  private timer?: ScheduleHandle;

  constructor(private readonly scene: Part<"FishGame/Water">) {}

  /** Loads the pictures while the angler is still reeling in. */
  prepare() {
    const { loader_fish, loader_fish_effect } = this.scene.ui;
    const { id } = ModelManager.FishModel.fishingData;
    const light = `lv${ItemConfiger.getQualityByCode(id)}`;
    loader_fish.url = fishPicture(id, "_leap");
    playEffect(loader_fish_effect, "Spine/UI/neigong_texiao_2", light, true);
  }

  playReward() {
    const { loader_fish, loader_fish_effect } = this.scene.ui;
    loader_fish.visible = loader_fish_effect.visible = true;
    this.scene.play("landed");
    this.exit();
    this.timer = Scheduler.scheduleOnce(CATCH_SHOWN_SECONDS, () => this.onEnd());
  }

  onEnd() {
    const { loader_fish, loader_fish_effect } = this.scene.ui;
    this.exit();
    loader_fish.visible = loader_fish_effect.visible = false;
    ModelManager.FishWikiModel.setPauseCheckFishWin(false);
  }

  exit() {
    Scheduler.unschedule(this.timer);
    this.timer = undefined;
  }
}
