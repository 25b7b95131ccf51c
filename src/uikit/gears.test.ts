/*
 * Checks that a gear slide which is interrupted starts from the value it has reached, and keeps
 * movement that came from elsewhere.
 */
import { expect, test } from "vitest";
import { Clock } from "#engine";
import { Gear } from "./gears";
import { UIComponent } from "./index";
import { UIController } from "./UIController";

test("a slide that another page interrupts goes back from where it is", () => {
  const owner = new UIComponent();
  const object = owner.addChild(new UIComponent());
  const state = new UIController(owner, { name: "state", pages: ["here", "there"] });
  object.setPosition(10, 20);
  const tween = { duration: 1, ease: "linear" };
  object.gears = [
    new Gear(
      { kind: "xy", controller: "state", values: { there: [310, 20] }, base: [10, 20], tween },
      { type: "component", name: "", xy: [10, 20], size: [0, 0] },
    ),
  ];
  const after = (seconds: number) => {
    // The threshold absorbs rounding: five steps down from 0.5 leave about 3e-17, which would
    // otherwise cause a sixth tick.
    for (let left = seconds; left > 0.001; left -= 0.1) Clock.tick(0.1);
    return Math.round(object.x);
  };
  state.selectedPage = "there";
  expect(after(0.4)).toBe(130);
  object.x += 5;
  state.selectedPage = "here";
  // Halfway from 130 back to 10 is 70, plus the 5 that were added in between.
  expect(after(0.5)).toBe(75);
  expect(after(0.5)).toBe(15);
});
