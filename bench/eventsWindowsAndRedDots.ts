/*
 * Measures an event to 100 listeners, the opening and closing of a window, and 1,000 red dots that
 * change at once. The parts run one after another in the same process and share its managers, so
 * the first and the last remove what they have registered. Time passes only by the ticks in this
 * code, which are part of the measured work.
 */
import { Dispatcher, View, ViewManager } from "#core";
import { Clock } from "#engine";
import { addPackage, component, startScreens, text } from "../src/CorePackage/FMVC/testScreens";
import { RedManager } from "../src/GamePackage/Game/Manager/RedManager";
import { RedUpdateManager } from "../src/GamePackage/Game/Manager/RedUpdateManager";
import { bestTimes, FRAME_MS, inMicros, type Report } from "./timing";

export default function (report: Report) {
  events(report);
  windows(report);
  redDots(report);
}

function events(report: Report) {
  const name: string = "bench";
  const owners = Array.from({ length: 100 }, (_, index) => ({
    name: `owner ${index}`,
    sum: 0,
    // Needs the owner as `this`, which is why the owner is passed along when the listener is
    // added.
    onEvent(_event: string, value: number) {
      this.sum += value;
    },
  }));
  for (const owner of owners) Dispatcher.addEventListener(name, owner.onEvent, owner);
  // The yardstick: the same 100 method calls through plain closures, without a dispatcher.
  const functions = owners.map((owner) => (event: string, value: number) => owner.onEvent(event, value));
  const [event, loop] = bestTimes(2000, [
    () => Dispatcher.dispatchEvent(name, 1),
    () => {
      for (const call of functions) call(name, 1);
    },
  ]);
  for (const owner of owners) Dispatcher.removeAllEventListener(owner);
  report("event to 100 listeners / bare loop", event / loop, 3, inMicros(event));
}

class BenchView extends View {
  /**
   * Both names must match the package and the component that `windows` adds.
   */
  override init() {
    this._packName = "Bench";
    this._compName = "Window";
  }
}

function windows(report: Report) {
  startScreens();
  const row = (index: number) =>
    text(`row ${index}`, { text: { size: 24, color: "#2A1A1C", text: `第${index}行` } });
  addPackage("Bench", {
    Window: component(
      "0001",
      Array.from({ length: 100 }, (_, index) => row(index)),
    ),
  });
  ViewManager.register({ BenchView });
  // One tick follows the opening and one the closing, so that work which either leaves for the
  // next frame is counted too.
  const [open] = bestTimes(10, [
    () => {
      ViewManager.openByName("BenchView");
      Clock.tick(FRAME_MS / 1000);
      ViewManager.close<string>("BenchView");
      Clock.tick(FRAME_MS / 1000);
    },
  ]);
  report("window of 100 texts, opened from memory and closed / a frame", open / FRAME_MS, 1, inMicros(open));
}

function redDots(report: Report) {
  RedManager.start();
  for (let parent = 0; parent < 100; parent++) {
    // Ten dots for each of 100 parents: `test_dot99 9` belongs to `test_99`.
    const children = Array.from({ length: 10 }, (_, child) => `test_dot${parent} ${child}` as const);
    RedManager.addMap(`test_${parent}`, children);
  }
  let value = false;
  const [storm] = bestTimes(1, [
    () => {
      // Flipped on each call, because setting the same value again would change nothing.
      value = !value;
      // Takes one child of each parent before the next child: key 0 is child 0 of parent 0, and
      // key 999 is child 9 of parent 99.
      for (let key = 0; key < 1000; key++)
        RedManager.updateValue(`test_dot${key % 100} ${Math.floor(key / 100)}`, value);
      for (let frame = 0; frame < 30; frame++) Clock.tick(0.02);
    },
  ]);
  // Asks the parent of the last key. The measured time would mean nothing if changes were still
  // waiting after the 30 ticks.
  if (RedManager.getTips("test_99") !== value)
    throw new Error("the changes of the red dots were not applied");
  RedManager.clear();
  const budget = RedUpdateManager.frameTime;
  report("1,000 red dots at once / a frame", storm / budget, 1, `${storm.toFixed(2)} ms in all`);
}
