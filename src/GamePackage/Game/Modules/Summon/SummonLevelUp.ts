/*
 * Shows the old and the new summon level with the new level's description, plays an animation and
 * an effect, and hides itself again after a fixed time.
 */
import { StringUtil } from "#core";
import { binderOf, DynamicConfigData, playEffect } from "#game";
import type { LevelRise } from "./SummonModel";

declare global {
  interface Binders {
    SummonLevelUp: SummonLevelUp;
  }
}

const SECONDS_SHOWN = 2.2;

/** A banner across the page. */
export class SummonLevelUp extends binderOf("Summon/SummonLevelUp") {
  /**
   * An arrow function, so that `this` is still the banner when the scheduler calls it.
   */
  private readonly hide = () => this.setVisible(false);

  show({ oldLevel, newLevel }: LevelRise) {
    const { Desc, t_SummonDesc } = DynamicConfigData;
    const { txt_desc, txt_levelOld, txt_levelNew, effectLoader } = this.ui;
    txt_desc.text = StringUtil.format(Desc.summon_levelUp, t_SummonDesc[newLevel].desc);
    txt_levelOld.text = StringUtil.format(Desc.summon_level2, oldLevel);
    txt_levelNew.text = StringUtil.format(Desc.summon_level2, newLevel);
    this.view.visible = true;
    this.play("show");
    playEffect(effectLoader, "Spine/UI/p7_touxian_shengji", "animation");
    this.scheduleOnce(this.hide, SECONDS_SHOWN);
  }
}
