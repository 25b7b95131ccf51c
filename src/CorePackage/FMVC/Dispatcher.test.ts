import { beforeEach, expect, test } from "vitest";
import { BaseModel } from "./BaseModel";
import { Controller } from "./Controller";
import { Dispatcher } from "./Dispatcher";

let heard: string[];
beforeEach(() => {
  Dispatcher.clear();
  heard = [];
});

/** An owner that writes down what it hears. */
function listener(name: string, ...events: string[]) {
  const owner = {
    name,
    note: (event: string, ...args: unknown[]) => heard.push([name, event, ...args].join(" ")),
  };
  for (const event of events) Dispatcher.addEventListener(event, owner.note, owner);
  return owner;
}

test("every owner of an event hears it at once, in order of first registration", () => {
  const first = listener("first", "E");
  listener("second", "E", "other");
  Dispatcher.addEventListener("E", () => heard.push("first, replaced"), first);
  Dispatcher.dispatchEvent("E", 1, "two");
  expect(heard).toEqual(["first, replaced", "second E 1 two"]);
});

test("removing takes one event or all, and leaves the others alone", () => {
  const owner = listener("owner", "A", "B", "C");
  listener("bystander", "A", "B");
  Dispatcher.removeEventListener("A", undefined, owner);
  Dispatcher.dispatchEvent("A");
  Dispatcher.dispatchEvent("B");
  Dispatcher.removeAllEventListener(owner);
  Dispatcher.dispatchEvent("B");
  Dispatcher.dispatchEvent("C");
  expect(heard).toEqual(["bystander A", "owner B", "bystander B", "bystander B"]);
  expect(Dispatcher.listenerCount).toBe(2);
});

test("owners that come or go during a dispatch", () => {
  const trigger = { name: "trigger" };
  Dispatcher.addEventListener(
    "E",
    () => {
      Dispatcher.removeAllEventListener(leaving);
      listener("late", "E");
      Dispatcher.dispatchEvent("inner");
    },
    trigger,
  );
  const leaving = listener("leaving", "E");
  listener("staying", "E", "inner");
  Dispatcher.dispatchEvent("E");
  expect(heard).toEqual(["staying inner", "staying E"]);
});

test("a recording is played to those who heard nothing of an event, once", () => {
  listener("early", "E");
  Dispatcher.collection();
  Dispatcher.dispatchEvent("E", 1);
  Dispatcher.dispatchEvent("E", 2);
  Dispatcher.dispatchEvent("unheard", 3);
  listener("late", "E", "unheard");
  heard = [];
  Dispatcher.goDischarge();
  Dispatcher.goDischarge();
  expect(heard).toEqual(["late E 1", "late E 2", "late unheard 3"]);
});

test("what was recorded before a new entry or a restart is never played", () => {
  Dispatcher.collection();
  Dispatcher.dispatchEvent("E", "failed entry");
  Dispatcher.collection();
  Dispatcher.dispatchEvent("E", "this entry");
  listener("late", "E");
  Dispatcher.goDischarge();
  expect(heard).toEqual(["late E this entry"]);

  Dispatcher.collection();
  Dispatcher.dispatchEvent("F");
  Dispatcher.clear();
  listener("restarted", "F");
  Dispatcher.goDischarge();
  expect(heard).toHaveLength(1);
});

class BagBaseModel extends BaseModel {
  Bag_Base() {
    heard.push("Bag_Base");
  }
}

class BagModel extends BagBaseModel {
  Bag_Update(_event: string, count: number) {
    heard.push(`${this.name} Bag_Update ${count}`);
  }
  Bag_helper() {
    heard.push("never");
  }
  _onUpdate() {
    heard.push("never");
  }
  a_b() {
    heard.push("never");
  }
  override excludebindMapFun() {
    return { Bag_helper: true };
  }
}

test("a model's methods handle the events they are named after", () => {
  const model = new BagModel();
  model.initListeners();
  for (const event of ["Bag_Update", "Bag_Base", "Bag_helper", "_onUpdate", "a_b", "constructor"]) {
    Dispatcher.dispatchEvent(event, 7);
  }
  expect(heard).toEqual(["BagModel Bag_Update 7", "Bag_Base"]);

  model.changeListenerKey("Bag_Update", "Bag_Update_12");
  Dispatcher.dispatchEvent("Bag_Update", 8);
  Dispatcher.dispatchEvent("Bag_Update_12", 9);
  expect(heard.slice(2)).toEqual(["BagModel Bag_Update 9"]);
});

class BaseController extends Controller {
  Base_Push() {
    heard.push("never");
  }
}

class BagController extends BaseController {
  Bag_Push() {
    heard.push("Bag_Push");
  }
  override _initListeners() {
    this.addEventListener("extra", () => heard.push("extra"));
  }
}

test("a controller binds its own class's methods; clearing it takes only the listeners it added", () => {
  const controller = new BagController();
  controller.__init();
  const raise = () => {
    for (const event of ["Bag_Push", "Base_Push", "extra"]) Dispatcher.dispatchEvent(event);
  };
  raise();
  controller.clear();
  raise();
  expect(heard).toEqual(["Bag_Push", "extra", "Bag_Push"]);
});
