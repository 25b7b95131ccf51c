/*
 * Checks the event bus, and how models and controllers bind their methods to it. Handlers append
 * lines to the shared `log`, and as the bus calls them synchronously, the order of the lines is
 * the order of the calls. The bus keeps its state in static fields, so without the reset before
 * each test, listeners and recordings would leak into the next one.
 */
import { beforeEach, expect, onTestFinished, test, vi } from "vitest";
import { BaseModel } from "./BaseModel";
import { Controller } from "./Controller";
import { Dispatcher, type EventHandler, type EventOwner } from "./Dispatcher";

let log: string[];
beforeEach(() => {
  Dispatcher.clear();
  log = [];
});

function listener(name: string, ...events: string[]) {
  const owner = {
    name,
    // The parts are joined by spaces: "second" receiving `E` with 1 and "two" logs "second E 1
    // two".
    note: (event: string, ...args: unknown[]) => log.push([name, event, ...args].join(" ")),
  };
  // The owner has no `uuid`, so its name is its key on the bus. Two listeners of one name would
  // replace each other's handlers.
  for (const event of events) Dispatcher.addEventListener(event, owner.note, owner);
  return owner;
}

/** Without type checks of the event's name. */
const dispatch: (event: string, ...args: unknown[]) => void = Dispatcher.dispatchEvent;
/**
 * Works detached from its class because the method refers to `Dispatcher` by name, not to `this`.
 */
const addListener: (event: string, handler: EventHandler, owner: EventOwner) => void =
  Dispatcher.addEventListener;

test("every owner of an event is called at once, in the order of their first registration", () => {
  const first = listener("first", "E");
  listener("second", "E", "other");
  addListener("E", () => log.push("first, replaced"), first);
  dispatch("E", 1, "two");
  expect(log).toEqual(["first, replaced", "second E 1 two"]);
});

test("an owner's listeners can be removed for one event or for all, without affecting other owners", () => {
  const owner = listener("owner", "A", "B", "C");
  listener("bystander", "A", "B");
  Dispatcher.removeEventListener("A", undefined, owner);
  dispatch("A");
  dispatch("B");
  Dispatcher.removeAllEventListener(owner);
  dispatch("B");
  dispatch("C");
  expect(log).toEqual(["bystander A", "owner B", "bystander B", "bystander B"]);
  // The two left are the bystander's, for `A` and `B`.
  expect(Dispatcher.listenerCount).toBe(2);
});

test("an owner removed during a dispatch isn't called any more, and a new one is only called at the next event", () => {
  const trigger = { name: "trigger" };
  addListener(
    "E",
    () => {
      // `leaving` is assigned further down, but this runs only at the dispatch of `E`. That
      // dispatch iterates over a list made earlier: the removed listener is still in it, without a
      // handler, and "late" is missing from it.
      Dispatcher.removeAllEventListener(leaving);
      listener("late", "E");
      dispatch("inner");
    },
    trigger,
  );
  const leaving = listener("leaving", "E");
  listener("staying", "E", "inner");
  dispatch("E");
  // The nested dispatch finishes before the outer one goes on, so "inner" comes first.
  expect(log).toEqual(["staying inner", "staying E"]);
});

test("recorded events are replayed once to owners that haven't received them, and then the recording ends", () => {
  listener("early", "E");
  Dispatcher.collection();
  dispatch("E", 1);
  dispatch("E", 2);
  // Recorded although nobody listens yet.
  dispatch("unheard", 3);
  listener("late", "E", "unheard");
  // Drops what "early" received live, so that only replayed events are compared.
  log = [];
  Dispatcher.goDischarge();
  dispatch("F", 4);
  listener("too late", "F");
  Dispatcher.goDischarge();
  expect(log).toEqual(["late E 1", "late E 2", "late unheard 3"]);
});

test("new listeners get each recorded event once, and the recording continues for later ones", () => {
  Dispatcher.collection();
  dispatch("E", 1);
  dispatch("E", 2);
  listener("model", "E");
  // Marks `E` as received by "model", so the final discharge replays it to "screen" alone,
  // including event 3, which "screen" was too late for.
  Dispatcher.replayToNewListeners();
  dispatch("E", 3);
  listener("screen", "E");
  Dispatcher.goDischarge();
  expect(log).toEqual(["model E 1", "model E 2", "model E 3", "screen E 1", "screen E 2", "screen E 3"]);
});

test("a listener that throws during the replay doesn't stop the others", () => {
  const failures = vi.spyOn(console, "error").mockImplementation(() => {});
  onTestFinished(() => failures.mockRestore());
  Dispatcher.collection();
  dispatch("E", 1);
  // Registered before "model", so the replay has to get past the error to reach it.
  addListener("E", () => expect.fail("as planned"), { name: "failing" });
  listener("model", "E");
  Dispatcher.replayToNewListeners();
  expect([log, failures.mock.calls.length]).toEqual([["model E 1"], 1]);
});

test("events recorded before a new login or a restart are never replayed", () => {
  Dispatcher.collection();
  dispatch("E", "failed entry");
  Dispatcher.collection();
  dispatch("E", "this entry");
  listener("late", "E");
  Dispatcher.goDischarge();
  expect(log).toEqual(["late E this entry"]);

  Dispatcher.collection();
  dispatch("F");
  Dispatcher.clear();
  listener("restarted", "F");
  Dispatcher.goDischarge();
  // `clear` has ended the recording, so the discharge did nothing and the one earlier line
  // remains.
  expect(log).toHaveLength(1);
});

class BagBaseModel extends BaseModel {
  Bag_Base() {
    log.push("Bag_Base");
  }
}

class BagModel extends BagBaseModel {
  Bag_Update(_event: string, count: number) {
    log.push(`${this.name} Bag_Update ${count}`);
  }
  Bag_helper() {
    log.push("never");
  }
  _onUpdate() {
    log.push("never");
  }
  a_b() {
    log.push("never");
  }
  override excludebindMapFun() {
    // Keeps `Bag_helper` unbound, although its name is built like that of a handler.
    return { Bag_helper: true };
  }
}

test("a model's methods handle the events they are named after", () => {
  const model = new BagModel();
  model.initListeners();
  for (const event of ["Bag_Update", "Bag_Base", "Bag_helper", "_onUpdate", "a_b", "constructor"]) {
    dispatch(event, 7);
  }
  expect(log).toEqual(["BagModel Bag_Update 7", "Bag_Base"]);

  model.changeListenerKey("Bag_Update", "Bag_Update_12");
  // The handler has moved to the new name, so 8 reaches nobody and only 9 is logged.
  dispatch("Bag_Update", 8);
  dispatch("Bag_Update_12", 9);
  expect(log.slice(2)).toEqual(["BagModel Bag_Update 9"]);
});

class BaseController extends Controller {
  Base_Push() {
    log.push("never");
  }
}

class BagController extends BaseController {
  Bag_Push() {
    log.push("Bag_Push");
  }
  override _initListeners() {
    // The cast widens the literal to `string`, which `KnownEvent` accepts without a declared
    // event.
    this.addEventListener("extra" as string, () => log.push("extra"));
  }
}

test("a controller binds its own class's methods, and `clear` removes only the listeners it added itself", () => {
  const controller = new BagController();
  controller.__init();
  const raiseAll = () => {
    for (const event of ["Bag_Push", "Base_Push", "extra"]) dispatch(event);
  };
  raiseAll();
  // `__init` registers `Bag_Push` directly on the bus, not in the controller's `added` map, so it
  // survives, while "extra" goes.
  controller.clear();
  raiseAll();
  expect(log).toEqual(["Bag_Push", "extra", "Bag_Push"]);
});
