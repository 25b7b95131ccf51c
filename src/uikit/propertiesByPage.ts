/*
 * Applies to an object the value that its design gives for a controller's selected page, at once
 * or as an animation. `apply` picks the value, `slide` produces the steps in between, and both end
 * in `write`, which remembers what was last set. Because of that memory, a gear must serve a
 * single object.
 */
import { easeOf, tweenValue } from "#engine";
import { KitEvent } from "./events";
import type { GearData } from "./packageFormat";
import type { UIController } from "./UIController";
import type { UIObject } from "./UIObject";

export class Gear {
  readonly controller: string;
  /** Last value that this gear has set; an intermediate one during an animation. */
  private lastValue: unknown;
  private stop?: () => void;

  constructor(private readonly data: GearData) {
    this.controller = data.controller;
    // The object is taken to be in its `base` state at first; the first difference in position or
    // size is counted from there.
    if (data.kind !== "visible") this.lastValue = data.base;
  }

  apply(object: UIObject, controller: UIController, animate: boolean) {
    const { data } = this;
    const page = controller.selectedPage;
    // The key contains the controller's name, so gears of different controllers hide the object
    // independently.
    if (data.kind === "visible") return object.hideBy(`gear:${this.controller}`, !data.pages.includes(page));
    const value = data.values[page] ?? data.base;
    // An animation still running would go on writing its old values over the new one.
    this.stop?.();
    this.stop = undefined;
    // Only pairs of numbers can be animated; texts, colours and looks change at once.
    if (animate && data.tween && Array.isArray(value)) this.slide(object, value, data.tween);
    else this.write(object, value);
  }

  private slide(object: UIObject, goal: number[], tween: NonNullable<GearData["tween"]>) {
    const from = this.lastValue as number[];
    this.stop = tweenValue(0, 1, tween.duration, {
      ease: easeOf(tween.ease ?? "quadOut"),
      delay: tween.delay,
      onStep: (share) => {
        if (!object.isValid) return this.stop?.();
        this.write(
          object,
          from.map((start, index) => start + (goal[index]! - start) * share),
        );
      },
      onEnd: () => object.emit(KitEvent.GearStop, object),
    });
  }

  private write(object: UIObject, value: unknown) {
    if (value === undefined || value === null) return;
    write(object, this.data.kind, this.lastValue, value);
    this.lastValue = value;
  }
}

/** Positions and sizes are changed by the difference, so that changes by the layout are kept. */
function write(object: UIObject, kind: GearData["kind"], before: any, value: any) {
  // With a last value of 10 and a new one of 310, an object that a layout has moved to 15 goes to
  // 315.
  if (kind === "xy") object.setPosition(object.x + value[0] - before[0], object.y + value[1] - before[1]);
  else if (kind === "size")
    object.setSize(object.width + value[0] - before[0], object.height + value[1] - before[1]);
  else if (kind === "scale") object.setScale(value[0], value[1]);
  else if (kind === "look") {
    object.alpha = value.alpha ?? 1;
    object.rotation = value.rotation ?? 0;
    object.grayed = value.grayed ?? false;
    if (value.touchable !== undefined) object.touchable = value.touchable;
  } else Reflect.set(object, kind, value);
}
