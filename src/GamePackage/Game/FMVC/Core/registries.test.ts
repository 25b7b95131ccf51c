/*
 * Checks the registries that `registerFeature` fills: models, controllers, models of activities
 * and binders of widgets. The small classes below write a line into the shared `calls` when they
 * are created, cleared or reached by an event, and the tests compare that log with the expected
 * order. `beforeEach` empties the managers, the dispatcher and the log, but classes registered by
 * one test are still known in the next, so a test that puts a faulty class under a name has to put
 * an ordinary one back.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { BaseModel, Controller, Dispatcher } from "#core";
import { Clock } from "#engine";
import { UIComponent } from "#uikit";
import { ActivityMap } from "./ActivityMap";
import { BindManager } from "./BindManager";
import { BindView } from "./BindView";
import { ControllerManager } from "./ControllerManager";
import { ModelManager } from "./ModelManager";
import { registerFeature } from "./registerFeature";

let calls: string[];
/**
 * `void` drops the new length that `push` returns.
 */
const record = (what: string) => void calls.push(what);

class LoggingModel extends BaseModel {
  constructor() {
    super();
    // The expected log needs `name` to be the class name right after `super()`, so the empty
    // subclasses below differ in their log lines.
    record(`new ${this.name}`);
  }
  loginPlayerDataInit() {
    record(`${this.name} gets the data`);
  }
  override clear() {
    record(`${this.name} cleared`);
  }
}
class PackModel extends LoggingModel {}
class SettingModel extends LoggingModel {}
class UnlistedModel extends LoggingModel {}
class LoadingModel extends LoggingModel {}

class HuntModel extends BaseModel {
  /**
   * Two activities share this class. The new name tells their models apart in the log: type 53
   * gives "HuntModel_53".
   */
  _initData({ actType }: { actType: number }) {
    this.name = `HuntModel_${actType}`;
  }
  /**
   * A handler has the name of its event, and gets that name as its first argument, before the
   * dispatched ones.
   */
  input_change(_event: string, text: string) {
    record(`${this.name} ${text}`);
  }
}

beforeEach(() => {
  Dispatcher.clear();
  ModelManager.clear();
  ControllerManager.clear();
  calls = [];
});

test("models are created once, in the listed order, and kept until a restart", () => {
  // Registered as an existing object, not as a class: `clear` neither clears nor drops it, as the
  // end of this test shows.
  ModelManager.register("LoadingModel", new LoadingModel());
  registerFeature({ models: { UnlistedModel, PackModel, SettingModel } });
  // Registered as Unlisted, Pack, Setting, but created as Setting, Pack, Unlisted: a class outside
  // the manager's own list comes last. The second `init` adds nothing to the log.
  ModelManager.init();
  ModelManager.init();
  expect(calls).toEqual(["new LoadingModel", "new SettingModel", "new PackModel", "new UnlistedModel"]);
  calls = [];
  ModelManager.loginPlayerDataInit({} as never);
  expect(calls).toEqual(
    ["LoadingModel", "SettingModel", "PackModel", "UnlistedModel"].map((name) => `${name} gets the data`),
  );
  const { PackModel: pack } = ModelManager as any;
  ModelManager.clear();
  expect(calls).not.toContain("LoadingModel cleared");
  expect((ModelManager as any).PackModel).toBeUndefined();
  ModelManager.init();
  expect((ModelManager as any).PackModel).not.toBe(pack);
  expect((ModelManager as any).LoadingModel).toBeInstanceOf(LoadingModel);
});

test("an error in one feature doesn't stop the others, neither at login nor at a restart", () => {
  const complaints = vi.spyOn(console, "error").mockImplementation(() => {});
  class BrokenModel extends LoggingModel {
    override loginPlayerDataInit(): never {
      throw new Error("no such hero");
    }
    override clear(): never {
      throw new Error("nothing to clear");
    }
  }
  // Takes the name of a model that comes before PackModel, so its errors are thrown before
  // PackModel has its turn.
  registerFeature({ models: { SettingModel: BrokenModel, PackModel } });
  ModelManager.init();
  calls = [];
  ModelManager.loginPlayerDataInit({} as never);
  ModelManager.clear();
  expect(calls).toEqual(expect.arrayContaining(["PackModel gets the data", "PackModel cleared"]));
  // One complaint from the login and one from the restart.
  expect(complaints).toHaveBeenCalledTimes(2);
  // Registrations outlive the test, so the name gets its working class back.
  registerFeature({ models: { SettingModel } });
});

test("activities that share a class get a model each, which receives events until the restart", () => {
  registerFeature({
    activities: {
      701: { view: "HuntView", actType: 53, model: HuntModel },
      702: { view: "HuntView", actType: 54, model: HuntModel },
      703: { view: "PlainView", actType: 55 },
    },
  });
  ActivityMap.initConfig();
  const first = ModelManager.getActModelByActType(53);
  expect(ModelManager.getActModelByActType(54)).not.toBe(first);
  expect(ModelManager.getActModelByActType(53)).toBe(first);
  // Type 55 is registered without a model and 56 not at all. The method is passed without its
  // object, so it must not rely on the caller's `this`.
  expect([55, 56].map(ModelManager.getActModelByActType)).toEqual([undefined, undefined]);
  Dispatcher.dispatchEvent("input_change", "gold");
  expect(calls).toEqual(["HuntModel_53 gold", "HuntModel_54 gold"]);
  ModelManager.clear();
  expect(ModelManager.getActModelByActType(53)).not.toBe(first);
});

test("a controller that exists is neither replaced nor created again", () => {
  const log = vi.spyOn(console, "log").mockImplementation(() => {});
  class BagController extends Controller {
    view_change() {
      record("full");
    }
  }
  registerFeature({ controllers: { BagController } });
  // Registered before `init`, so `init` finds the name taken and leaves this object in place,
  // although the class is registered too.
  const own = new BagController();
  ControllerManager.register("BagController", own);
  ControllerManager.register("BagController", new BagController());
  expect(log).toHaveBeenCalledWith("BagController already existed!");
  ControllerManager.init();
  expect(ControllerManager._controllers.get("BagController")).toBe(own);
  ControllerManager.clear();
  ControllerManager.init();
  // After the restart the controller is created from its class. A single "full" shows that the two
  // earlier objects don't handle the event as well.
  Dispatcher.dispatchEvent("view_change");
  expect(calls).toEqual(["full"]);
});

class Cell extends BindView {
  override init(item?: string) {
    record(`${this.constructor.name} shows ${item}`);
  }
  override _initOnce() {
    record("once");
  }
  override _exit() {
    record(`${this.constructor.name} ends`);
  }
  input_change(_event: string, text: string) {
    record(`${this.constructor.name} ${text}`);
  }
}
class GoldenCell extends Cell {}
class Clockwork extends BindView {}

test("a component keeps its binder until it gets one of another class or is removed", () => {
  registerFeature({ binders: { Cell } });
  const component = new UIComponent();
  // `registerFeature` added this method under the name of the binder, so the type of `BindManager`
  // doesn't know it here.
  const cell = (BindManager as any).bindCell(component, "a sword");
  expect(BindManager.addBind(Cell, component, "a shield")).toBe(cell);
  Dispatcher.dispatchEvent("input_change", "5");
  // `init` runs at each binding and comes before `_initOnce`, which runs for the first binding
  // alone.
  expect(calls).toEqual(["Cell shows a sword", "once", "Cell shows a shield", "Cell 5"]);

  const golden = BindManager.addBind(GoldenCell, component);
  // A binder of a subclass satisfies a request for its base class, so GoldenCell stays.
  expect(BindManager.addBind(Cell, component)).toBe(golden);
  calls = [];
  // Clockwork isn't related to GoldenCell, so the old binder ends and no longer hears events: "6"
  // leaves no line.
  BindManager.addBind(Clockwork, component);
  Dispatcher.dispatchEvent("input_change", "6");
  expect(calls).toEqual(["GoldenCell ends"]);

  const other = new UIComponent();
  BindManager.addBind(Cell, other);
  calls = [];
  other.dispose();
  Dispatcher.dispatchEvent("input_change", "7");
  expect(calls).toEqual(["Cell ends"]);
  expect(Dispatcher.listenerCount).toBe(0);
  // Binders without a component, whether they lost it or never had one, report no size and count
  // as invisible.
  expect([cell.getWidth(), new Cell().getWidth(), new Cell().getVisible()]).toEqual([0, 0, false]);
});

test("a widget's timers and late replies are ignored once its component is gone", () => {
  const component = new UIComponent();
  const cell = BindManager.addBind(Clockwork, component);
  const [tick, once, late] = [vi.fn(), vi.fn(), vi.fn()];
  const advance = (seconds: number) => {
    // Ten ticks of 0.1 make a second.
    for (let frame = 0; frame < seconds * 10; frame++) Clock.tick(0.1);
  };
  const reply = cell.whileOpen(late);
  cell.schedule(tick, 1);
  cell.schedule(tick, 1); // Restarts the timer.
  cell.scheduleOnce(once, 1);
  // The restarted timer fires after 1 and 2 seconds, so `tick` has 2 calls; two separate timers
  // would give 4.
  advance(2.5);
  reply("in time");
  // Still pending when the component is disposed, so `once` stays at 1 call.
  cell.scheduleOnce(once, 1);
  component.dispose();
  advance(3);
  reply("too late");
  expect([tick, once].map(({ mock }) => mock.calls.length)).toEqual([2, 1]);
  expect(late.mock.calls).toEqual([["in time"]]);
});
