import { expect, test } from "vitest";
import { ActivityType, DAY, TestType } from "#rules";
import { opensAt } from "../../balance";
import { advance } from "../../servers/core/birth";
import { TestWorld } from "../../servers/testWorld";
import { held, winChapter } from "../Storehouse/testing";

test("who signs in for a week without playing on gets the haste for research once research is open", () => {
  const world = new TestWorld();
  const hero = world.enter("somebody");
  hero.act((player) => advance(player, opensAt.signIn));
  hero.ask("Test_Cmd", { type: TestType.Activity, value1: ActivityType.SevenDaySign, value2: 2 });
  for (let day = 1; day <= 7; day++) {
    hero.ask("Activity_SevenDaySign_Reward", {});
    expect(() => hero.ask("Activity_SevenDaySign_Reward", {})).toThrow("Record_RewardGot");
    world.skip(DAY);
  }
  expect(held(hero, "skillTickets", "researchHaste")).toEqual([10, 0]);
  winChapter(hero, opensAt.research);
  expect(held(hero, "researchHaste")).toEqual([30]);
});
