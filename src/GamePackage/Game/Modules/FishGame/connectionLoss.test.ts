/*
 * Checks that a fish on the hook isn't lost, or caught twice, when the connection breaks or the
 * screen is closed around the pull and during the tension gauge. Each test starts with a new
 * player who has 200 worms and the fishing screen open. The casts come from the helpers in
 * `./testing`, and the results are read from the screen and from the fishing models.
 */
import { beforeEach, expect, test } from "vitest";
import { ModelManager } from "#game";
import { playing } from "../../../../../tests/client";
import { loseConnection } from "../../../../../tests/loseConnection";
import { FishingResult, FishingShouGanState } from "./IFishGame";
import { fishUntil, hookFish, landFish, strikeFish, tapRod, untilBite } from "./testing";

const client = playing("everything");
const WORM = 900_001;

/** At least one of them changes with every catch. */
const catches = () => [
  client.money("FishGame"),
  ...Object.values(ModelManager.FishWikiModel.fishInfo).map((best) => best?.attVal),
];

beforeEach(async () => {
  await client.enterNew("everything");
  await client.stopFighting();
  await client.give(WORM, 200);
  await client.open("FishGameView");
});

test("if the connection is lost just after the pull, the player gets the fish after the next login", async () => {
  await hookFish(client);
  const before = catches();
  // The freeze comes before the tap, so the pull is made while the game is frozen, and the
  // connection goes half a second later.
  client.sandbox.game.freeze();
  await tapRod(client);
  await client.wait(0.5);
  await loseConnection(client);
  await client.enter();
  await client.wait(5);
  // A strong fish must first be tired out with the tension gauge.
  await client.open("FishGameView");
  if (client.isSeen("FishGameView", "pb_up")) await landFish(client);
  expect(catches()).not.toEqual(before);
});

test("if the connection is lost while the player plays the tension gauge, it continues after the next login, and the fish is caught once", async () => {
  await fishUntil(client, async () => (await strikeFish(client)) === FishingShouGanState.QTE);
  await loseConnection(client);
  await client.enter();
  await client.open("FishGameView");
  expect(client.isSeen("FishGameView", "pb_up")).toBe(true);
  expect(await landFish(client)).toBe(true);
  await client.close("FishInfoView");
  // With the fish landed, a gauge that showed up again after another login would offer the same
  // fish a second time.
  await client.comeBack();
  await client.open("FishGameView");
  expect(client.isSeen("FishGameView", "pb_up")).toBe(false);
});

/** On a slow connection, before the reply to the pull. Returns false if nothing was on the hook. */
async function reopenAfterPull() {
  await untilBite(client);
  const isFish = ModelManager.FishModel.fishingData.result === FishingResult.SUCCESS;
  // The result is known from the bite on, so the delay is set only for a cast that has a fish to
  // request.
  if (isFish) client.sandbox.game.faults.set({ slow: 4000 }, 1000);
  await tapRod(client);
  if (!isFish) return false;
  await client.tap("FishGameView", "btnClose");
  await client.tap("AlertView", "yesBtn");
  await client.open("FishGameView");
  return true;
}

test.each([
  ["waits", async () => {}],
  ["casts the fishing line again", () => tapRod(client)],
])(
  "a strong fish isn't lost if the player opens the fishing screen again before the reply to the pull, and %s",
  async (_case, act) => {
    // An empty hook and an ordinary fish both give false, so `fishUntil` finishes that cast and
    // makes another.
    await fishUntil(client, async () => {
      if (!(await reopenAfterPull())) return false;
      await act();
      const isFighting = () => client.isSeen("FishGameView", "pb_up");
      await client.until(() => client.isSeen("FishInfoView") || isFighting(), "the fish", 30);
      return isFighting();
    });
    expect(await landFish(client)).toBe(true);
  },
);
