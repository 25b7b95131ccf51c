/*
 * Checks the balance plan in two ways. The tests of chapters, upgrade steps and training prices
 * compare the plan's numbers and the training table with the planned strength and income. The
 * others enter a `TestWorld` and measure the hero there, most of them after `fastForwardTo` has
 * brought the player to a chapter. Comparisons with planned amounts leave a tolerance, as many
 * numbers are rounded.
 */
import { expect, test } from "vitest";
import { attribute, FightAttrType } from "#rules";
import { TaskCategory } from "../src/GamePackage/Configs/GameDefType/TaskCategory";
import * as balance from "./balance";
import { ratioToCurve, sharesOf } from "./comparePowerWithPlan";
import { dailyPay } from "./currenciesAndMaterials";
import { finish } from "./features/DailyTask/testing";
import { t_Attribute } from "./features/PlayerRole/tables/training";
import { fastForwardTo } from "./servers/core/playerSetup";
import { TestWorld } from "./servers/testWorld";

const { CHAPTERS, opensAt, oneTo } = balance;
const pointSystems = Object.keys(balance.pointShares) as balance.PointSystem[];
const bonusSystems = Object.keys(balance.bonusShares) as balance.BonusSystem[];
const sum = (values: number[]) => values.reduce((total, value) => total + value, 0);

test("in every chapter the features together give the planned strength of a typical player", () => {
  for (const chapter of oneTo(CHAPTERS)) {
    const points = sum(pointSystems.map((system) => balance.pointsOf(system, chapter).attack));
    // Bonuses add up before they multiply the points: 3,000 and 2,000 give a factor of 1.5, not
    // 1.3 × 1.2.
    const bonus = sum(bonusSystems.map((system) => balance.bonusOf(system, chapter))) / 10_000;
    const part = (points * (1 + bonus)) / balance.attackAt(chapter);
    expect(Math.abs(part - 1), `chapter ${chapter}`).toBeLessThan(0.06);
  }
});

// The last column names the field of a step that has to grow; breakthrough is checked by its
// percentage bonus instead of points.
test.each([
  ["mount", 100, "mountFeed", "attack"],
  ["backDecoration", 200, "feathers", "hp"],
  ["breakthrough", 90, "essence", "bonus"],
] as const)(
  "the upgrade steps of %s never get cheaper or weaker, and cost the income of sixty days",
  (system, count, paidWith, gain) => {
    const steps = balance.upgradeSteps(system, count, paidWith);
    // `slice(1)` shifts the index, so `steps[i]` is the step before `step`. Prices may repeat, but
    // the gain must rise each time.
    steps.slice(1).forEach((step, i) => {
      expect(step.price).toBeGreaterThanOrEqual(steps[i].price);
      expect(step[gain]).toBeGreaterThan(steps[i][gain]);
    });
    const income = balance.incomeBetween(paidWith, opensAt[system], CHAPTERS);
    expect(sum(steps.map(({ price }) => price)) / income).toBeCloseTo(1, 1);
  },
);

test.each(balance.TRAINED_ATTRIBUTES)(
  "no level of %s costs less or gives less than the one before, and prices don't jump",
  (name) => {
    const bands = t_Attribute[FightAttrType[name]];
    bands.slice(1).forEach(({ minLevel, costGold, gain }, i) => {
      // Compares the first prices of neighbouring bands, not the last price of one with the first
      // of the next.
      const step = Number(costGold) / Number(bands[i].costGold);
      expect([step >= 0.98, step <= 3.3, gain >= bands[i].gain], `level ${minLevel}`).toEqual([
        true,
        true,
        true,
      ]);
    });
  },
);

test.each([28, 70, 130, 300])("attack training up to chapter %i costs its share of the gold", (chapter) => {
  const last = balance.trainingLevelAt("long", chapter);
  const prices = t_Attribute[FightAttrType.attack].flatMap(
    ({ minLevel, maxLevel, costGold, costGoldParam }) =>
      oneTo(Math.min(last, maxLevel) - minLevel + 1).map(
        (nth) => Number(costGold) * (costGoldParam / 10_000) ** (nth - 1),
      ),
  );
  // With a furnace share of 0.4, the target is 0.3 × 0.6 = 0.18 of all gold, give or take 0.05.
  expect(sum(prices) / balance.goldBetween(0, chapter)).toBeCloseTo(0.3 * (1 - balance.FURNACE_SHARE), 1);
});

test.each([15, 30, 55, 100, 130, 200, 300])(
  "a ready-made player of chapter %i has the planned strength, and each feature gives about its planned share",
  (chapter) => {
    const hero = new TestWorld().enter("somebody");
    hero.inTransaction((player) => fastForwardTo(player, chapter));
    for (const [name, times] of Object.entries(ratioToCurve(hero.player, chapter)))
      expect(Math.abs(times - 1), name).toBeLessThan(name === "defense" ? 0.25 : 0.15);
    for (const { system, has, planned } of sharesOf(hero.player, chapter))
      expect(Math.abs(has - planned), system).toBeLessThan(chapter < 100 ? 0.12 : 0.015 + planned / 3);
    for (const chance of ["crit", "doubleAttack", "dodge"] as const)
      expect(attribute(hero.player, chance), chance).toBeLessThan(balance.MAX_CHANCE);
  },
);

test.each([opensAt.dailyTasks, 100, 250])(
  "daily tasks and their chests pay the planned amounts in chapter %i",
  (chapter) => {
    const hero = new TestWorld().enter("somebody");
    hero.inTransaction((player) => fastForwardTo(player, chapter));
    const due = dailyPay("dailyTasks", chapter);
    const held = () => due.map((resource) => hero.ownedAmount(resource));
    // Finishing comes before the first reading, so that only the two claims below count as pay.
    hero.inTransaction((player) => finish(player, player.rows("t_TaskDaily")));
    const before = held();
    hero.request("Task_GetReward", { category: TaskCategory.Daily, id: 0 });
    hero.request("Task_GetAllActiveReward", {});
    // Each reward is rounded.
    held().forEach((amount, i) => {
      const paid = amount - before[i];
      expect(Math.abs(paid - due[i].amount), `${paid} of ${due[i].code}`).toBeLessThan(
        2 + 0.06 * due[i].amount,
      );
    });
  },
);

test("the summons of sixty days bring even the rarest skill and pet close to their last level", () => {
  const hero = new TestWorld().enter("everything");
  const { skill, pet } = hero.baseData;
  const lowest = (all: Record<number, { level: number }> = {}) =>
    Math.min(...Object.values(all).map(({ level }) => level));
  // The lowest level says something only if all pets are there: without data, `Math.min` gives
  // `Infinity`, which would pass the checks below.
  expect(Object.keys(pet?.petData ?? {})).toHaveLength(hero.player.rows("t_Pet").length);
  expect(Object.keys(skill?.skillData ?? {})).toHaveLength(hero.player.rows("t_SkillEquip").length);
  expect(lowest(pet?.petData) / balance.ROSTER_LEVELS.pets).toBeGreaterThan(0.85);
  expect(lowest(skill?.skillData) / balance.ROSTER_LEVELS.skills).toBeGreaterThan(0.85);
});
