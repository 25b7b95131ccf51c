/*
 * Repeats whole rounds of play and compares the client's leak counts, which must stop growing once
 * caches are filled. The tests share one client, so each of the first two leaves it on the way
 * back to the login, where the next one enters again.
 */
import { expect, test } from "vitest";
import { Dispatcher, ViewManager } from "#core";
import { playing } from "./client";

const client = playing("fresh");

async function openBag() {
  await client.tap("MainUIView", "MainUIAvatar.btnleftbar");
  await client.tap("PlayerLeftBarView", "list_menu.0");
  await client.screen("BagView");
}

test("logging in, opening a window and going back to the login ten times leaks nothing", async () => {
  const rounds: object[] = [];
  for (let round = 0; round < 10; round++) {
    await client.enter();
    await client.stopFighting();
    await client.wait(3);
    // Counted before this round's bag is opened, so round 0 knows nothing of the bag yet. Round 1
    // is the first that includes what an opened bag and a return to the login leave behind, which
    // makes it the measure for rounds 2 to 9.
    rounds.push(client.leakCounts());
    await openBag();
    Dispatcher.dispatchEvent("game_restart");
  }
  // What the first round loads may stay in caches.
  expect(rounds.slice(2)).toEqual(rounds.slice(2).map(() => rounds[1]));
});

test("opening a window 200 times leaks nothing", async () => {
  await client.enter();
  await client.stopFighting();
  const openAndClose = async () => {
    ViewManager.open("BagView");
    await client.screen("BagView");
    ViewManager.close("BagView");
    await client.wait();
  };
  const settled = async () => {
    await client.wait(3);
    return client.leakCounts();
  };
  // One opening before the first count, so that what is loaded once isn't taken for a leak.
  await openAndClose();
  const before = await settled();
  for (let round = 0; round < 200; round++) await openAndClose();
  expect(await settled()).toEqual(before);
  Dispatcher.dispatchEvent("game_restart");
});

test('if the event "game files loaded" comes again, the player returns to the main screen', async () => {
  const main = await client.enter();
  await openBag();
  Dispatcher.dispatchEvent("TransitionDegree_UpdateEnd");
  await client.wait(1);
  expect([ViewManager.getView("BagView"), ViewManager.getView("MainUIView")]).toEqual([false, main]);
  expect(main.getVisible()).toBe(true);
});
