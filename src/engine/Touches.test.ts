/*
 * Plays pointer input into `Touches` and compares the log of events that the nodes receive,
 * including their order. Each test gets a fresh scene, `Touches` and log, so a touch left open in
 * one can't affect the next. Time passes only through `Clock.tick`, which lets the tests step
 * exactly through the period in which quick second taps are ignored.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { Clock } from "./Clock";
import { Node } from "./Node";
import { type Touch, Touches } from "./Touches";

let scene: Node;
let touches: Touches;
let events: string[];
beforeEach(() => {
  scene = new Node("scene");
  // Makes the scene active, and with it the nodes added later.
  scene.becomeScene();
  touches = new Touches(scene);
  events = [];
});

/** Its touch events are recorded in `events`. */
function pad(name: string, x: number, parent = scene) {
  const node = parent.addChild(new Node(name));
  // The position is the middle of the pad: with x = 50 it covers 0 to 100, and a pad at 150 begins
  // where it ends.
  node.setPosition(x, 50);
  node.setSize(100, 100);
  node.hitSelf = (px, py) => node.contains(px, py);
  for (const event of [
    "touch-start",
    "touch-move",
    "touch-end",
    "touch-cancel",
    "click",
    "mouse-enter",
    "mouse-leave",
  ])
    node.on(event, () => events.push(`${name} ${event}`));
  return node;
}

test("a touch stays with the node where it began, and clicks only if it ends there", () => {
  pad("left", 50);
  const right = pad("right", 150);
  // This touch ends over `right`, but its events all go to `left`, and neither is clicked.
  touches.begin(1, 60, 60);
  touches.move(1, 160, 60);
  touches.end(1, 160, 60);
  touches.begin(1, 160, 60);
  touches.end(1, 170, 60);
  expect(events).toEqual([
    "left touch-start",
    "left touch-move",
    "left touch-end",
    "right touch-start",
    "right touch-end",
    "right click",
  ]);
  // A hidden node isn't hit, so the log keeps its 6 entries.
  right.active = false;
  touches.begin(1, 160, 60);
  expect(events).toHaveLength(6);
});

test("an inner node gets touches before its parent, and can stop them", () => {
  const outer = pad("outer", 50);
  const inner = pad("inner", 0, outer);
  // Relative to the parent's middle, so that `inner` covers `outer` exactly.
  inner.setPosition(0, 0);
  const tap = () => {
    touches.begin(1, 60, 60);
    touches.end(1, 60, 60);
    // `splice(0)` returns the log and empties it, so that each tap is compared on its own.
    return events.splice(0);
  };
  expect(tap()).toEqual([
    "inner touch-start",
    "outer touch-start",
    "inner touch-end",
    "outer touch-end",
    "inner click",
    "outer click",
  ]);
  // Stopping the start shuts `outer` out of the whole touch: it gets no end and no click either.
  inner.on("touch-start", (touch: Touch) => touch.stopPropagation());
  expect(tap()).toEqual(["inner touch-start", "inner touch-end", "inner click"]);
});

test("a node that captures a touch gets its further events, even if the start of the touch is stopped", () => {
  // Far from the finger at 60, so its events can come only from the capture. It gets no
  // touch-start, because it is captured during that event.
  const away = pad("away", 250);
  pad("here", 50).on("touch-start", (touch: Touch) => {
    touch.capture(away);
    touch.stopPropagation();
  });
  touches.begin(1, 60, 60);
  touches.move(1, 70, 60);
  expect(events).toEqual(["here touch-start", "here touch-move", "away touch-move"]);
});

test("a drag, or a touch that the device cancels, causes no click", () => {
  const one = pad("one", 50);
  one.on("touch-move", (touch: Touch) => touch.cancelClick());
  touches.begin(1, 60, 60);
  touches.move(1, 70, 60);
  touches.end(1, 70, 60);
  touches.begin(1, 60, 60);
  touches.cancel(1, 60, 60);
  touches.begin(2, 60, 60);
  touches.cancelAll();
  // The touch is already cancelled, so its late end must add nothing to the log.
  touches.end(2, 60, 60);
  expect(events).toEqual(
    [
      "touch-start",
      "touch-move",
      "touch-end",
      "touch-start",
      "touch-cancel",
      "touch-start",
      "touch-cancel",
    ].map((event) => `one ${event}`),
  );
});

test("the second of two quick taps doesn't hit what the first one has uncovered", () => {
  const tap = (x: number) => {
    touches.begin(1, x, 60);
    touches.end(1, x, 60);
  };
  const clicked = () => events.splice(0).filter((one) => one.endsWith("click"));
  pad("behind", 50);
  const front = pad("front", 50);
  front.on("click", () => {
    // Called within the click, while the last tap is still the one on `front`. Without it, the tap
    // at 70 would reach `behind`, as `front` is hidden by then.
    touches.ignoreSecondTapOn(front);
    front.active = false;
  });
  tap(60);
  tap(70);
  expect(clicked()).toEqual(["front click"]);
  // 13 / 30 is about 0.43 seconds, enough for the second tap to count again.
  for (let frame = 0; frame < 13; frame++) Clock.tick(1 / 30);
  tap(60);
  expect(clicked()).toEqual(["behind click"]);

  pad("other", 250);
  front.active = true;
  tap(60);
  // Just as quick, but far from the first tap, so it counts.
  tap(260);
  expect(clicked()).toEqual(["front click", "other click"]);
  // No effect, because the last tap hit `other`, not `front`.
  touches.ignoreSecondTapOn(front);
  tap(260);
  expect(clicked()).toEqual(["other click"]);
});

test("the second of two quick taps doesn't hit another button that the first one has moved there", () => {
  const button = (name: string, x: number) => {
    const node = pad(name, x);
    // Unlike in the test above, nothing calls `ignoreSecondTapOn` here: `Touches` has to notice by
    // itself that another button is under the finger.
    node.owner = { hasHandCursor: true };
    return node;
  };
  const clicks = (...xs: number[]) => {
    for (const x of xs) {
      touches.begin(1, x, 60);
      touches.end(1, x, 60);
    }
    return events.splice(0).filter((one) => one.endsWith("click"));
  };
  const first = button("first", 50);
  const next = button("next", 150);
  // Quick taps on the same button all count, and so does one on its neighbour, 10 units further,
  // as long as no button has moved.
  expect(clicks(95, 95, 105)).toEqual(["first click", "first click", "next click"]);
  first.on("click", () => {
    first.setPosition(350, 50);
    next.setPosition(50, 50);
  });
  for (let frame = 0; frame < 13; frame++) Clock.tick(1 / 30);
  // The first tap moves `next` under the finger, so the other two are dropped instead of clicking
  // it.
  expect(clicks(60, 60, 60)).toEqual(["first click"]);
  for (let frame = 0; frame < 13; frame++) Clock.tick(1 / 30);
  expect(clicks(60)).toEqual(["next click"]);
});

test("after a tap that closed something, only taps there are ignored: a swipe, the wheel and the pointer still work", () => {
  const list = pad("list", 50);
  list.on("mouse-wheel", () => events.push("list mouse-wheel"));
  // Lets the pointer enter the list now, so that no mouse-enter shows up in the log later.
  touches.move(1, 60, 60);
  touches.begin(1, 60, 60);
  touches.end(1, 60, 60);
  touches.ignoreSecondTap();
  // Short enough that taps are still ignored.
  Clock.tick(0.2);
  events.length = 0;
  touches.move(1, 61, 60);
  expect(events).toEqual([]);
  touches.wheel(61, 60, 10);
  // It isn't known yet whether this is a tap or a swipe, so the start and the small move are held
  // back.
  touches.begin(1, 62, 58);
  touches.move(1, 64, 60);
  expect(events.splice(0)).toEqual(["list mouse-wheel"]);
  // Now the finger has moved far enough for a swipe: the held back start is delivered first,
  // followed by these two moves.
  for (const y of [90, 120]) touches.move(1, 62, y);
  touches.end(1, 62, 120);
  expect(events).toEqual(["list touch-start", "list touch-move", "list touch-move", "list touch-end"]);
});

test("a series of quick taps is ignored for a second at most", () => {
  pad("list", 50);
  const tap = () => {
    touches.begin(1, 60, 60);
    touches.end(1, 60, 60);
    for (let frame = 0; frame < 3; frame++) Clock.tick(0.1);
    return events.splice(0).includes("list click");
  };
  expect(tap()).toBe(true);
  touches.ignoreSecondTap();
  // The taps are 0.3 seconds apart: those at 0, 0.3, 0.6 and 0.9 seconds are ignored, and the one
  // at 1.2 seconds clicks.
  expect([tap(), tap(), tap(), tap(), tap()]).toEqual([false, false, false, false, true]);
});

test("on a device that draws one frame in two seconds, taps are ignored for two frames at most", () => {
  const list = pad("list", 50);
  const tapAfterFrame = () => {
    Clock.tick(2);
    touches.begin(1, 60, 60);
    touches.end(1, 60, 60);
    return events.splice(0).includes("list click");
  };
  expect(tapAfterFrame()).toBe(true);
  touches.ignoreSecondTap();
  // One frame takes longer than the longest time for ignoring taps, yet the first tap is still
  // ignored: the player may not have seen the change before tapping. So frames matter as well as
  // time.
  expect([tapAfterFrame(), tapAfterFrame()]).toEqual([false, true]);
  list.swallowsTouches = true;
  expect(tapAfterFrame()).toBe(false);
  list.swallowsTouches = false;
  // The swallowed tap has no effect on the one after it.
  expect(tapAfterFrame()).toBe(true);
});

test("a mouse pointer without a pressed button causes enter and leave events", () => {
  pad("left", 50);
  pad("right", 150);
  // 70 is still inside `left` and causes nothing. At 160 the old node is left before the new one
  // is entered, and at 500 there is no node.
  for (const x of [60, 70, 160, 500]) touches.move(1, x, 60);
  expect(events).toEqual(["left mouse-enter", "left mouse-leave", "right mouse-enter", "right mouse-leave"]);
});

test("a touch handler that throws doesn't stop the others", () => {
  // Keeps the expected error out of the test output, and counts it: it must be reported once, not
  // lost.
  const consoleError = vi.spyOn(console, "error").mockImplementation(() => {});
  const outer = pad("outer", 50);
  const inner = outer.addChild(new Node("inner"));
  // Hit everywhere, so that its failing handler runs before the one of `outer`.
  inner.hitSelf = () => true;
  inner.owner = {
    onTouch() {
      throw new Error("on purpose");
    },
  };
  touches.begin(1, 60, 60);
  expect([events, consoleError.mock.calls.length]).toEqual([["outer touch-start"], 1]);
  consoleError.mockRestore();
});
