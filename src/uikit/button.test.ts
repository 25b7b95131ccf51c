/*
 * Checks buttons by sending touches to a stage and reading the controller page, the events and the
 * sounds that result. make() builds a button of 100 by 40 in the top left corner of the root, with
 * the pages and settings that a test needs. A mock takes the place of the published sound player,
 * so each test can count what was played.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { Clock, publish, Stage } from "#engine";
import {
  type ComponentData,
  createObject,
  KitEvent,
  type UIButton,
  UIComponent,
  UIPackage,
  UIRoot,
} from "./index";

let stage: Stage;
const played = vi.fn();
beforeEach(() => {
  stage = new Stage();
  UIRoot.start(stage);
  publish({ UISounds: { play: played } });
});
// The mock is shared by all tests, so its calls are cleared, and the published player is
// withdrawn.
afterEach(() => {
  publish({ UISounds: undefined });
  played.mockClear();
});

function make(pages: string[], button: ComponentData["button"] = {}) {
  const controllers = [{ name: "button", pages }];
  const Button: ComponentData = {
    type: "component",
    id: "0001",
    role: "button",
    size: [100, 40],
    children: [],
    controllers,
    button,
  };
  UIPackage.add({ id: "buttonst", name: "Buttons", pages: [], items: { Button } }, []);
  return UIRoot.instance.addChild(createObject("Buttons", "Button") as UIButton);
}

const press = () => stage.touches.begin(1, 50, stage.height - 20);
const release = () => stage.touches.end(1, 50, stage.height - 20);

// The second row has neither a down nor a disabled page: pressing then leaves the page as it is,
// and a disabled button that is selected still shows selected.
test.each([
  [
    ["up", "down", "selected", "disabled"],
    ["up", "down", "selected", "disabled", "selected"],
  ],
  [
    ["up", "selected"],
    ["up", "up", "selected", "selected", "selected"],
  ],
])(
  "a button with the pages %s shows %s when it is pressed, released, disabled and enabled",
  (pages, shown) => {
    const button = make(pages, { mode: "check" });
    const page = () => button.getController("button")!.selectedPage;
    const seen = [page()];
    press();
    seen.push(page());
    release();
    seen.push(page());
    button.enabled = false;
    seen.push(page());
    button.enabled = true;
    expect([...seen, page()]).toEqual(shown);
  },
);

test("a tap on the edge of a button counts, although the button becomes smaller while it is pressed", () => {
  const button = make(["up"]);
  const tapped = vi.fn();
  button.addClickListener(tapped);
  // Half a unit inside each of the four corners, where a button that shrinks under the finger
  // would no longer be hit.
  const corners = [0.5, 99.5].flatMap((x) => [0.5, 39.5].map((y) => [x, stage.height - y] as const));
  for (const corner of corners) {
    stage.touches.begin(1, ...corner);
    // Gives the button time to shrink before the touch ends.
    Clock.tick(0.1);
    stage.touches.end(1, ...corner);
    Clock.tick(0.2);
  }
  expect(tapped).toHaveBeenCalledTimes(corners.length);
  stage.touches.begin(1, 50, stage.height - 20);
  // One unit outside the width of 100, so this release is no tap and the count stays at 4.
  stage.touches.end(1, 101, stage.height - 20);
  expect(tapped).toHaveBeenCalledTimes(corners.length);
});

test("a radio button is turned on by a tap and off only by code, and each tap plays its sound", () => {
  const button = make(["up", "selected"], { mode: "radio", sound: "Sound/ui/tap.wav" });
  const turned = vi.fn();
  button.on(KitEvent.StatusChanged, turned);
  for (let taps = 0; taps < 2; taps++) {
    press();
    release();
  }
  // The second tap changes nothing and sends no event, but it still plays the sound.
  expect([button.selected, turned.mock.calls.length]).toEqual([true, 1]);
  expect(played.mock.calls).toEqual([["Sound/ui/tap.wav"], ["Sound/ui/tap.wav"]]);
  button.selected = false;
  // Turning it off by code sends no event, so the count is still 1.
  expect([button.selected, turned.mock.calls.length]).toEqual([false, 1]);
});

test("the pointer becomes a hand over buttons and clickable parts, but not over the screen's background", () => {
  const root = UIRoot.instance;
  make(["up"]);
  const [background, cell] = [root.addChild(new UIComponent()), root.addChild(new UIComponent())];
  root.setChildIndex(background, 0);
  background.setSize(root.width, root.height);
  cell.setSize(100, 40);
  cell.setPosition(200, 0);
  // The background is clickable too, so a click listener alone must not be enough for the hand.
  for (const part of [background, cell]) part.addClickListener(() => {});
  const isHandAt = (x: number) => {
    // Moves without a touch having begun, as a mouse pointer does. At 150 there is just the
    // background between the button and the cell.
    stage.touches.move(1, x, stage.height - 20);
    return stage.touches.isOverButton;
  };
  expect({ button: isHandAt(50), background: isHandAt(150), cell: isHandAt(250) }).toEqual({
    button: true,
    background: false,
    cell: true,
  });
});
