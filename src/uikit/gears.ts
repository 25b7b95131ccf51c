/*
 * Turns a controller's selected page into a value for an object's property: `apply` looks the
 * value up, then hides or shows the object, slides it or writes at once. Slides and direct changes
 * both end in `Gear.write`, which keeps `reached` up to date, because the next slide starts there
 * and positions and sizes change by their distance from it.
 */
import { easeOf, tweenValue } from "#engine";
import { KitEvent } from "./events";
import type { ChildData, GearData } from "./format";
import type { UIController } from "./UIController";
import type { UIObject } from "./UIObject";

/** Lets a page of a controller decide on one property of an object. */
export class Gear {
  readonly controller: string;
  /** What the last page asked for, and what of it has been reached. */
  private goal: unknown;
  private reached: unknown;
  private stop?: () => void;

  constructor(
    private readonly data: GearData,
    design: ChildData,
  ) {
    this.controller = data.controller;
    this.goal = designed(data.kind, design);
    this.reached = this.goal;
  }

  apply(object: UIObject, controller: UIController, animate: boolean) {
    const { data } = this;
    const page = controller.selectedPage;
    if (data.kind === "visible") {
      const pages = data.pages.map(String);
      return object.hideBy(
        "gear",
        !pages.includes(page) && !pages.includes(String(controller.selectedIndex)),
      );
    }
    // The page's name comes before its index, then `base`. With none of them, the goal of the
    // previous page stays, or at first the designed value.
    const value = data.values[page] ?? data.values[controller.selectedIndex] ?? data.base ?? this.goal;
    // Otherwise an interrupted slide would keep writing its own values between those of the new
    // page.
    this.stop?.();
    this.stop = undefined;
    this.goal = value;
    if (animate && data.tween && Array.isArray(value)) this.slide(object, value, data.tween);
    else this.write(object, value);
  }

  private slide(object: UIObject, goal: number[], tween: NonNullable<GearData["tween"]>) {
    // Not the old goal: a slide from 10 to 310 that is interrupted at 130 goes on from 130,
    // without a jump.
    const from = this.reached as number[];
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
    // Without a value, both the property and `reached` stay, so that later differences still fit.
    if (value === undefined || value === null) return;
    write(object, this.data.kind, this.reached, value);
    this.reached = value;
  }
}

/** What the property is before any page has spoken. */
function designed(kind: GearData["kind"], design: ChildData): unknown {
  switch (kind) {
    case "xy":
      return design.xy;
    case "size":
      return design.size;
    case "scale":
      return design.scale ?? [1, 1];
    case "look":
      return {
        alpha: design.alpha,
        rotation: design.rotation,
        grayed: design.grayed,
        touchable: design.touchable,
      };
    case "color":
      return design.text?.color ?? design.color;
    case "text":
      return design.text?.text ?? design.title;
    case "icon":
      return design.icon ?? design.src;
    case "fontSize":
      return design.text?.size;
  }
}

/** Places and sizes move by the difference, so that what the layout has done since stays. */
function write(object: UIObject, kind: GearData["kind"], before: any, value: any) {
  // With 130 reached, x at 135 and 70 as the new value, x becomes 135 + 70 - 130 = 75: the 5 from
  // elsewhere remain.
  if (kind === "xy") object.setPosition(object.x + value[0] - before[0], object.y + value[1] - before[1]);
  else if (kind === "size")
    object.setSize(object.width + value[0] - before[0], object.height + value[1] - before[1]);
  else if (kind === "scale") object.setScale(value[0], value[1]);
  else if (kind === "look") {
    // What a page leaves out goes back to its default, except `touchable`, which then stays as it
    // is.
    object.alpha = value.alpha ?? 1;
    object.rotation = value.rotation ?? 0;
    object.grayed = value.grayed ?? false;
    if (value.touchable !== undefined) object.touchable = value.touchable;
  } else Reflect.set(object, kind, value);
}
