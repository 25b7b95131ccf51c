/*
 * Switches the home screen's button between a running countdown and an offered speed. Both ways in
 * go through `show`, which stops the former countdown before it changes the page, the red dot and
 * the light. Leaving ends the countdown too.
 */
import { type SpineObj, ViewManager } from "#core";
import { addSkeleton, binderOf, HomeDot, TimeLib, withHomeDotLimit } from "#game";

const LIGHT = { animation: "animation", at: { x: 50, y: -25 }, scale: 0.6 };

/** On the home screen. Shows the speed on offer, or the time left. */
export class SpeedButton extends binderOf("MainUI/SpeedButton") {
  private countdown?: number;
  private light?: SpineObj;

  override _initOnce() {
    this.setVisible(true);
    this.addClickListener(() => ViewManager.open("SpeedPrivilegeView"));
  }

  override _exit() {
    TimeLib.clearCountDown(this.countdown);
  }

  countDown(seconds: number, onEnd: () => void) {
    this.show("running", false);
    this.countdown = TimeLib.newCountDown(seconds, (left) => (this.ui.txt_time.text = left), onEnd);
  }

  offer(speed: number, isHighlighted: boolean) {
    this.show("idle", isHighlighted);
    this.ui.txt_time.text = `X${speed}`;
  }

  private show(state: "idle" | "running", isHighlighted: boolean) {
    // Otherwise an old countdown would go on writing its time over the new text.
    TimeLib.clearCountDown(this.countdown);
    this.setPages({ state });
    withHomeDotLimit(this.ui.img_red, HomeDot.Offer).setVisible(isHighlighted);
    // Created at the first highlight, then kept and only shown or hidden.
    if (isHighlighted) this.light ??= addSkeleton(this.ui.light, "Spine/UI/p7_huanganniu", LIGHT);
    this.light?.setVisible(isHighlighted);
  }
}
