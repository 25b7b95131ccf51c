/*
 * Plays through a whole week of sign-ins in a test world and checks that a reward the player can't
 * use yet is held back and paid later.
 */
import { expect, test } from "vitest";
import { ActivityType, DAY_MS, TestType } from "#rules";
import { opensAt } from "../../balance";
import { fastForwardTo } from "../../servers/core/playerSetup";
import { TestWorld } from "../../servers/testWorld";
import { ownedAmounts, winChapter } from "../HeldRewards/testing";

test("a player who signs in for a week without progress gets the research speed-ups once research is unlocked", () => {
  const world = new TestWorld();
  const hero = world.enter("somebody");
  hero.inTransaction((player) => fastForwardTo(player, opensAt.signIn));
  hero.request("Test_Cmd", { type: TestType.Activity, value1: ActivityType.SevenDaySign, value2: 2 });
  // Each day allows one claim, and the second is refused. Skipping a day then clears the mark, so
  // the next round can claim again.
  for (let day = 1; day <= 7; day++) {
    hero.request("Activity_SevenDaySign_Reward", {});
    expect(() => hero.request("Activity_SevenDaySign_Reward", {})).toThrow("Record_RewardGot");
    world.skip(DAY_MS);
  }
  // The speed-ups of the fourth day are still missing here, although that day was claimed.
  expect(ownedAmounts(hero, "skillTickets", "researchHaste")).toEqual([10, 0]);
  // Winning this chapter unlocks research, which releases the 30 held speed-ups.
  winChapter(hero, opensAt.research);
  expect(ownedAmounts(hero, "researchHaste")).toEqual([30]);
});
