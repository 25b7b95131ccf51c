/*
 * Lets a finger set the value of a progress bar by moving a grip along it. A touch sets the value
 * at once, then the same finger is followed until it is lifted, which sends `GearStop`.
 */
import type { Touch, TouchKind } from "#engine";
import { KitEvent } from "./events";
import { followFinger, screenPoint } from "./fingers";
import type { ComponentData } from "./packageFormat";
import type { UIObject } from "./UIObject";
import { UIProgressBar } from "./UIProgressBar";

/** Sends `StatusChanged` only for changes by touch. */
export class UISlider extends UIProgressBar {
  private grip: UIObject | null = null;
  wholeNumbers = false;

  protected override onConstruct(data: ComponentData) {
    super.onConstruct(data);
    this.grip = this.getChild("grip");
  }

  /**
   * The distance the grip's left edge can travel.
   */
  private get trackLength() {
    return this.width - (this.grip?.width ?? 0);
  }

  override onTouch(kind: TouchKind, touch: Touch) {
    super.onTouch(kind, touch);
    if (kind === "begin") this.drag(touch);
  }

  private drag(start: Touch) {
    start.stopPropagation();
    this.setByFinger(this.globalToLocal(screenPoint(start)).x);
    followFinger(
      start.id,
      (touch) => {
        touch.cancelClick();
        this.setByFinger(this.globalToLocal(screenPoint(touch)).x);
      },
      () => this.emit(KitEvent.GearStop, this),
    );
  }

  private setByFinger(x: number) {
    if (!this.isValid || this.trackLength <= 0) return;
    const grip = this.grip?.width ?? 0;
    // The grip is centred on the finger: with width 220, grip 20 and `x` 60, this is (60 - 10) /
    // 200 = 0.25.
    const fraction = Math.max(0, Math.min((x - grip / 2) / this.trackLength, 1));
    const value = this.min + fraction * (this.max - this.min);
    this.value = this.wholeNumbers ? Math.round(value) : value;
    super.emit(KitEvent.StatusChanged, this);
  }

  /**
   * Replaces the parent's event, so values set by code move the grip silently; `setByFinger` sends
   * the event itself.
   */
  protected override changed() {
    if (this.grip) this.grip.x = this.trackLength * this.fraction;
  }
}
