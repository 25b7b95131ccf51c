/*
 * Draws the flame, its bars and the percentage from `GradeModel`. `_initUI` starts the looping
 * animations and draws the first state; later the `Grade_` methods redraw it or play the pulse.
 * Both ways of updating the progress end in `showPercent`, which sets all parts that depend on it.
 */
import { BindManager, binderOf, ModelManager, playEffect, throttleEffect } from "#game";

const FIRE = "Spine/UI/huo_texiao";
const PULSE = "Spine/UI/jingmai_texiao";
/** The bars already look full at this share. */
const BAR_SHARE = 0.8;

/** Shows the progress to the next grade. Pulses when the player trains. */
export class MainPlayerUpgradeFire extends binderOf("MainUI/TrainingFire") {
  /**
   * Both halves go through one throttle, so they start together however quickly the training
   * events follow each other.
   */
  private readonly pulse = throttleEffect(() => {
    playEffect(this.ui.bgEffect, PULSE, "animation");
    playEffect(this.ui.bgEffect2, PULSE, "animation2");
  });

  override _initUI() {
    const { bgLoader, pgLine, effectLoader } = this.ui;
    playEffect(bgLoader, FIRE, "di_down", true);
    playEffect(pgLine.ui.lineLoader, FIRE, "xian_up", true);
    playEffect(effectLoader, FIRE, "man_up", true);
    this.Grade_updateData();
  }

  Grade_updateData() {
    const { GradeModel } = ModelManager;
    // Until the task data is there, name and progress stay as they are.
    if (!GradeModel.taskData) return;
    BindManager.bindDutyName(this.ui.txt_name).setData(GradeModel.grade);
    this.showPercent(GradeModel.getExpPercent());
  }

  Grade_updateExp(_event: string, percent: number) {
    this.showPercent(percent);
  }

  Grade_playEffect() {
    this.pulse();
  }

  private showPercent(percent: number) {
    const { GradeModel } = ModelManager;
    const { txt_percent, pgLine, pgFire, bgLoader, effectLoader } = this.ui;
    const isHighest = GradeModel.isMaxLevel();
    const isFull = isHighest || percent >= 100;
    // Full progress isn't enough: the grade's tasks must be finished too, and there must be a next
    // grade.
    const isReady = isFull && !isHighest && GradeModel.checkTaskFinish();
    this.setPages({ exp: isFull ? "full" : "gathering", tupo: isReady ? "ready" : "no" });
    // Rounding down keeps 99.97 at "99.9%"; `toFixed` alone would show "100.0%" too early.
    txt_percent.text = isHighest ? "MAX" : isFull ? "100%" : `${(Math.floor(percent * 10) / 10).toFixed(1)}%`;
    // 50 percent sets the bars to 40, and 100 percent or more to 80.
    pgLine.value = pgFire.value = BAR_SHARE * Math.min(percent, 100);
    for (const part of [bgLoader, pgLine, pgFire]) part.visible = !isFull;
    // The full flame takes the place of the three parts hidden above.
    effectLoader.visible = isFull;
  }
}
