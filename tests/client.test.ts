/*
 * Checks the simulated client itself: errors have to surface while frames pass, taps have to fail
 * where a person couldn't tap, and client and servers have to agree about the date. One running
 * client serves the whole file, so money, players and the clock carry over from test to test,
 * while the screen goes back to the main one in between.
 */
import { afterEach, expect, test } from "vitest";
import { AlertUtil, Dispatcher, Scheduler, SoundManager } from "#core";
import { ServerTimeModel, SpineUtil, textOf } from "#game";
import { createObject, type Part, UIComponent, UILoader } from "#uikit";
import { DAY, HOUR, playing } from "./client";

const client = playing("oneHour");
const fail = () => {
  throw new Error("out of order");
};

const button = () => createObject("LoginPackage", "GateCheck") as Part<"LoginPackage/GateCheck">;

afterEach(() => client.goHome());

test.each<[string, () => unknown, string]>([
  ["a timer that throws", () => Scheduler.scheduleNextFrame(fail), "out of order"],
  ["a missing picture", () => new UILoader().setURL("Icon/none.png"), "no file Icon/none.png"],
  ["a missing picture of a package", () => new UILoader().setURL("ui://UIPublic/none"), "no picture"],
  ["a missing page", () => button().setPages({ button: 7 }), "no page 7 of button"],
  ["a missing movement", () => button().play("none" as never), "no transition none"],
  ["a missing sound", () => SoundManager.playUISound("none"), "no sound none"],
  ["a missing text", () => textOf("none"), "no text none"],
  [
    "a missing animation",
    () => SpineUtil.createSpineObj(new UIComponent(), { x: 0, y: 0 }, "none", "Spine/pet", "fox"),
    "no animation none",
  ],
])("%s fails the test", async (_case, act, complaint) => {
  // `act` itself has to return normally. The complaint is looked for during the 30 frames that
  // `wait(1)` runs, because the error monitor is checked after each frame.
  act();
  await expect(client.wait(1)).rejects.toThrow(complaint);
});

test("an expected error doesn't fail the test, but its absence does", async () => {
  client.expectError("out of order");
  Scheduler.scheduleNextFrame(fail);
  await client.wait(1);
  client.expectError("never");
  // The hook in `playing` calls `verify` again after the test, so the test can pass only if this
  // failing call also drops the expectation.
  expect(() => client.errorMonitor.verify()).toThrow("the expected error did not occur: never");
});

test("a tap throws if its target is hidden, covered or doesn't exist, or if its handler throws", async () => {
  await client.open("ServiceCommitView");
  const path = "com_serviceCommit.$btn_Commit";
  const button = client.find("ServiceCommitView", path);
  button.addClickListener(fail);
  await expect(client.tap(button)).rejects.toThrow("out of order");
  // @ts-expect-error: there is no such child
  expect(() => client.isSeen("ServiceCommitView", `${path}t`)).toThrow("is missing");
  // The failing listener stays on the button. The next two taps must therefore be refused before a
  // touch begins, or the complaint would be "out of order".
  button.visible = false;
  expect(client.isSeen("ServiceCommitView", path)).toBe(false);
  await expect(client.tap("ServiceCommitView", path)).rejects.toThrow("hidden");
  button.visible = true;
  AlertUtil.show({ text: "?", type: "ok" });
  await client.wait(1);
  await expect(client.tap("ServiceCommitView", path)).rejects.toThrow(/meets .*AlerSystView/);
});

test("client and servers have the same date after skipped days and a restart, and report the new day once", async () => {
  let days = 0;
  Dispatcher.addEventListener("serverTime_crossDay", () => days++, { name: "test" });
  const lag = () => Math.abs(client.sandbox.game.clock.now() - ServerTimeModel.current.getServerTimeMS());
  // The client starts in the morning, so the hour stays within the first day and only the
  // following `DAY` changes the date: one event in all.
  await client.skip(HOUR);
  await client.skip(DAY);
  await client.wait(10);
  expect([days, lag() < 100]).toEqual([1, true]);

  await client.give("Diamond", 7);
  const diamonds = client.money("Diamond");
  const [before, players] = [Date.now(), client.sandbox.store.state.players.map(({ id }) => id)];
  await client.restart(DAY);
  // `Date.now()` is simulated too. `restart` jumps by a whole day and then spends more frames on
  // the login, hence strictly more than `DAY * 1000` ms.
  expect(Date.now() - before).toBeGreaterThan(DAY * 1000);
  expect(lag()).toBeLessThan(100);
  expect(client.sandbox.store.state.players.map(({ id }) => id)).toEqual(players);
  expect(client.money("Diamond")).toBe(diamonds);
});
