import { BigNumUtil, DynamicConfigData } from "#game";
import type { Part } from "#uikit";
import { difference } from "../../Battle/Tools/amounts";

const FULL = 100;
const COLORS = 5;
/** Seconds of each movement, and the most bars that are seen to empty one after another. */
const STEP = 0.1;
const MOST_STEPS = 5;

/** The trial's bar, which empties once for every stage that is left behind. */
export class TrialBar {
  curHpIndex = 0;
  curShowHpIndex = 0;
  isHpTweening = false;
  private target = FULL;

  constructor(private readonly bar: Part<"BattleScene/StageBar">) {
    bar.max = bar.value = FULL;
  }

  show({ id, healthValue }: Tables["t_LampTrials"], damage: string) {
    const below = DynamicConfigData.t_LampTrials[id - 1]?.healthValue;
    this.curHpIndex = id;
    this.target = BigNumUtil.getPercent(difference(healthValue, difference(damage, below)), healthValue);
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
      bar.turn({ state: ++this.curShowHpIndex % COLORS });
      bar.value = FULL;
      this.move();
    };
    bar.tweenValue(1, STEP, { onEnd: nextBar });
  }
}
