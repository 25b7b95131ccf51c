import type { Part } from "#uikit";

const FULL = 100;
const COLORS = 5;
/** Seconds per bar, and how many bars are shown emptying one after another. */
const STEP = 0.1;
const MAX_STEPS = 5;

/** For a boss with many stages, each with a full bar of its own. */
export class BossHealthBar {
  curHpIndex = 0;
  curShowHpIndex = 0;
  isHpTweening = false;
  private target = FULL;

  constructor(private readonly bar: Part<"BattleScene/StageBar">) {
    bar.max = bar.value = FULL;
  }

  /** Stages count from 1. `left`: what the bar then shows, in percent. */
  show(stage: number, left: number) {
    this.curHpIndex = stage;
    this.target = left;
    if (this.isHpTweening) return;
    this.isHpTweening = true;
    this.move();
  }

  private move() {
    const { bar } = this;
    if (this.curShowHpIndex >= this.curHpIndex)
      return bar.tweenValue(this.target, STEP, { onEnd: () => (this.isHpTweening = false) });
    this.curShowHpIndex = Math.max(this.curShowHpIndex, this.curHpIndex - MAX_STEPS);
    const nextBar = () => {
      bar.setPages({ state: ++this.curShowHpIndex % COLORS });
      bar.value = FULL;
      this.move();
    };
    bar.tweenValue(1, STEP, { onEnd: nextBar });
  }
}
