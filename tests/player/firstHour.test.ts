/*
 * Plays one new player through the first hour and compares the progress at four moments with the
 * plan in `chapterAtMinute`. All tests share one client and one simulated player, so they build on
 * each other and must run in this order: the last two check the state that the hour has left
 * behind.
 */
import { expect, test } from "vitest";
import { ModelManager } from "#game";
import { chapterAtMinute } from "../../sandbox/balance";
import { MINUTE, playing } from "../client";
import { recordEvents } from "../recordEvents";
import { stateOnBothSides } from "./clientAndServerState";
import { SimulatedPlayer } from "./SimulatedPlayer";

const client = playing("fresh");
const player = new SimulatedPlayer(client);
const TASK_TIMEOUT = 5 * MINUTE;

// Each part of the hour is a test of its own, so that slow machines have enough time for it.
test.each([10, 25, 40, 60])(
  "after %i minutes a new player has at least three quarters of the planned progress, and automatic refining has sold no upgrade",
  async (minute) => {
    if (player.playedSeconds === 0) await player.begin("freshPlayer");
    const { EquipModel } = ModelManager;
    const soldUpgrades = recordEvents("Stove_Show_Sell", () =>
      EquipModel.equipAutoStoveInfo?.sellList.filter((piece) => EquipModel.isBetter(piece)),
    );
    // Plays the time still missing: the test for 25 minutes adds 15 to the 10 already played.
    await player.play(minute * MINUTE - player.playedSeconds, TASK_TIMEOUT);
    const share = (ModelManager.ChapterModel.ChapterMaxId - 1) / chapterAtMinute(minute);
    // If the plan for this minute is 20, `ChapterMaxId` must be at least 16, because 15 / 20 =
    // 0.75.
    expect(share).toBeGreaterThanOrEqual(0.75);
    expect(soldUpgrades.flat()).toEqual([]);
  },
);

test("the simulated player has used every feature that the first hour has opened", async () => {
  // For features that opened at the end of the hour.
  for (let minutes = 0; minutes < 5 && player.unused.length > 0; minutes++) await player.play(MINUTE);
  expect(player.unused).toEqual([]);
  // Other routines may be in `done` too; these seven must be.
  expect([...player.done]).toEqual(
    expect.arrayContaining(["skills", "pets", "career", "tower", "treasures", "mount", "hiddenWeapon"]),
  );
});

test("client and sandbox have the same data about the player", async () => {
  const { inClient, inSandbox } = await stateOnBothSides(client);
  expect(inClient).toEqual(inSandbox);
});
