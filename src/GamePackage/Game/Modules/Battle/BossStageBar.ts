import type { Part } from "#uikit";

const FULL = 100;
const COLORS = 5;
/** Seconds of each movement, and the most bars that are seen to empty one after another. */
const STEP = 0.1;
const MOST_STEPS = 5;

/** The bar of a boss with many stages, which empties once for every stage that is left behind. */
export class BossStageBar {
  curHpIndex = 0;
  curShowHpIndex = 0;
  isHpTweening = false;
  private target = FULL;

  constructor(private readonly bar: Part<"BattleScene/StageBar">) {
    bar.max = bar.value = FULL;
  }

  /** The stage from 1, and the percent of it that is left. */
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
    this.curShowHpIndex = Math.max(this.curShowHpIndex, this.curHpIndex - MOST_STEPS);
    const nextBar = () => {
      bar.setPages({ state: ++this.curShowHpIndex % COLORS });
      bar.value = FULL;
      this.move();
    };
    bar.tweenValue(1, STEP, { onEnd: nextBar });
  }
}
