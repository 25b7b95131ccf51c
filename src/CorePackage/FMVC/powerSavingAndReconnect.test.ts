/*
 * Runs ViewManager on simulated time to check two waits: the one before the power saving screen,
 * and the one after which the cover for a lost connection gives up. The setup swaps the host,
 * starts a stage and adds the two designs, because the request function of the swapped host
 * answers 404. Both tests use the one shared ViewManager, and the clock moves only through
 * advance. The first host is put back at the end.
 */
import { afterAll, beforeAll, expect, test, vi } from "vitest";
import type { Stage } from "#engine";
import { host, setHost } from "#host";
import { LayerDepth } from "../Consts/LayerDepthType";
import { Dispatcher } from "./Dispatcher";
import { addPackage, advance, component, startScreens, text } from "./testScreens";
import { View } from "./View";
import { ViewManager } from "./ViewManager";

const realHost = host;
let stage: Stage;

class PowerSavingView extends View {
  override init() {
    this._packName = "UIPublic";
    this._compName = "Plain";
  }
}

beforeAll(() => {
  vi.spyOn(console, "log").mockImplementation(() => {});
  vi.spyOn(console, "error").mockImplementation(() => {});
  setHost({ ...realHost, kind: "android", request: async () => ({ status: 404, body: new Uint8Array() }) });
  stage = startScreens();
  addPackage("UIPublic", {
    Plain: component("0001", []),
    ReconnectingView: component("0002", [text("hint")]),
  });
  ViewManager.register({ PowerSavingView });
});
afterAll(() => {
  vi.restoreAllMocks();
  setHost(realHost);
});

test("power saving starts five minutes after the last touch, if the player has turned it on", () => {
  // getView answers false, not undefined, when there is no such screen.
  const isPowerSaving = () => ViewManager.getView("PowerSavingView") !== false;
  ViewManager.hadEnterGame = true;
  advance(301);
  expect(isPowerSaving()).toBe(false);
  ViewManager.openPowerSaveMode = true;
  // The touch restarts the wait: 299 seconds after it nothing is open yet, and 299 + 2 = 301
  // seconds after it the screen is.
  advance(299);
  stage.touches.begin(1, 100, 100);
  stage.touches.end(1, 100, 100);
  advance(299);
  expect(isPowerSaving()).toBe(false);
  advance(2);
  expect(isPowerSaving()).toBe(true);
});

test("the cover for a lost connection sends an event when it appears or disappears, but not when it gives up 40 seconds after the last call", () => {
  const events: string[] = [];
  // The third part of the name is kept, so "NetWork_ShowReconnectWait_True" is noted as "True".
  for (const event of ["NetWork_ShowReconnectWait_True", "NetWork_ShowReconnectWait_False"])
    Dispatcher.addEventListener(event, (name) => events.push(name.split("_")[2]!), { name: "test" });
  const covers = () => ViewManager.getParentLayer(LayerDepth.OverGame).children.map(({ visible }) => visible);
  ViewManager.showReconnectWait(false);
  ViewManager.showReconnectWait(true);
  ViewManager.showReconnectWait(true);
  ViewManager.showReconnectWait(false);
  expect([events, covers()]).toEqual([["True", "False"], [false]]);
  // The second call restarts the 40 seconds, so the cover is still there after 39 + 39 = 78
  // seconds. It goes 41 seconds after that call, without a "False".
  for (const _call of [1, 2]) {
    ViewManager.showReconnectWait(true);
    advance(39);
    expect(covers()).toEqual([true]);
  }
  advance(2);
  expect([events, covers()]).toEqual([["True", "False", "True"], [false]]);
});
