import { type ScheduleHandle, Scheduler, ViewManager } from "#core";
import { clamp, ModelManager } from "#game";
import type { Part } from "#uikit";
import { FishUtil } from "./FishUtil";
import { FishingResult } from "./IFishGame";

const FULL = 100;
/** The float's x position at value 0, and its distance from there to value 100. */
const FLOAT = { from: -14, distance: 640 };
/**
 * Automatic fishing stays out of the red zone: when the value comes within `before` of that zone, it drops to `rest`
 * below the end of the green zone.
 */
const CAUTION = { before: 10, rest: 20 };

/**
 * Gauge for the tension of the line, which rises by itself. Time in the green zone catches the fish, time in the red
 * zone loses it.
 */
export class FishingQte {
  private readonly rules = FishUtil.getConst();
  private value = 0;
  private collected = { green: 0, red: 0 };
  private isHeld = false;
  private timer?: ScheduleHandle;

  constructor(private readonly gauge: Part<"FishGame/Gauge">) {}

  start(quality: number) {
    const { successTime, failureTime } = FishUtil.getQteConfig(quality);
    this.stop();
    this.value = 0;
    this.collected = { green: 0, red: 0 };
    this.isHeld = false;
    this.gauge.visible = true;
    this.show();
    this.timer = Scheduler.schedule((seconds) => {
      if (ViewManager.isConnectionLost) return;
      this.advance(seconds);
      if (this.collected.green >= successTime) this.end(FishingResult.SUCCESS);
      else if (this.collected.red >= failureTime) this.end(FishingResult.FAIL);
    });
  }

  onClick() {
    if (this.timer) this.value -= this.rules.decrease1;
  }

  /** While the button is held, line is let out, and time in the green or red zone doesn't count. */
  onLongPress() {
    this.isHeld = this.timer !== undefined;
  }

  onLongPressUp() {
    this.isHeld = false;
  }

  stop() {
    Scheduler.unschedule(this.timer);
    this.timer = undefined;
    this.gauge.visible = false;
  }

  exit() {
    this.stop();
  }

  private advance(seconds: number) {
    const { increase, decrease2, green, red } = this.rules;
    const pull = this.isHeld ? -decrease2 : increase;
    this.value = clamp(this.value + pull * seconds, 0, FULL);
    const isNearRed = this.value >= red[0].start - CAUTION.before && this.value <= red[0].end;
    if (isNearRed && ModelManager.FishAutoModel.auto) this.value = green[0].end - CAUTION.rest;
    this.show();
    if (this.isHeld) return;
    if (this.isIn(green[0])) this.collected.green += seconds;
    if (this.isIn(red[0])) this.collected.red += seconds;
  }

  private isIn({ start, end }: { start: number; end: number }) {
    return this.value >= start && this.value <= end;
  }

  private show() {
    const { img_up, float, glow } = this.gauge.ui;
    const share = this.value / FULL;
    img_up.fillAmount = share;
    float.x = FLOAT.from + FLOAT.distance * share;
    glow.x = float.x + float.width / 2;
    this.gauge.setPages({ band: this.isIn(this.rules.green[0]) ? "green" : "other" });
  }

  private end(result: FishingResult) {
    this.stop();
    ModelManager.FishModel.FishGame_GetHighFish(result);
  }
}
