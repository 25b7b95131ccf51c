/*
 * Plays two passes from the player's side in a fresh test world, through requests and purchases
 * instead of calls into the rules. Both tests compare what the player owns with sums computed from
 * the pass definitions, so changed rewards don't require changed numbers here.
 */
import { expect, test } from "vitest";
import { ActivityType } from "#rules";
import { amountOf } from "../../currenciesAndMaterials";
import { fastForwardTo } from "../../servers/core/playerSetup";
import { type TestPlayer, TestWorld } from "../../servers/testWorld";
import { finish } from "../DailyTask/testing";
import { payFor } from "../Recharge/testing";
import { progressPasses, type Step, taskPasses } from "./passes";

const { ChapterWarOrder, WarOrder } = ActivityType;

/** Rewards that the player receives at once, because their features are already unlocked. */
const PAYS = (["diamonds", "skillTickets", "petTickets"] as const).map((good) => amountOf(good, 0));
const held = (hero: TestPlayer) => PAYS.map((resource) => hero.ownedAmount(resource));

/**
 * Expected totals in the order of PAYS, so that they can be compared with `held` position by
 * position. Other resources in the steps are ignored.
 */
const sumOf = (steps: readonly Step[], isBought: boolean) =>
  PAYS.map(({ type, code }) =>
    steps
      .flatMap(({ freeReward, reward }) => [...freeReward, ...(isBought ? reward : [])])
      .filter((resource) => resource.type === type && resource.code === code)
      .reduce((sum, { amount }) => sum + Number(amount), 0),
  );

test("both tracks of a battle pass pay each threshold once, in whatever order the player claims and buys", () => {
  const hero = new TestWorld().enter("somebody");
  const [first, second] = progressPasses.t_ChapterWarOrder.editions;
  const upTo = (chapter: number) => first.steps.filter(({ at }) => at <= chapter);
  const paid = PAYS.map(() => 0);
  /** Returns everything that the pass has paid so far. */
  const claimAt = (chapter: number) => {
    hero.inTransaction((player) => fastForwardTo(player, chapter - 1));
    // Taken after the fast-forward, so that anything the player gains by progressing isn't counted
    // as paid by the pass.
    const before = held(hero);
    hero.request("Activity_ChapterWarOrder_GetLevelReward", { activityType: ChapterWarOrder });
    for (const [i, amount] of held(hero).entries()) paid[i] += amount - before[i];
    return [...paid];
  };
  expect(claimAt(35)).toEqual(sumOf(upTo(35), false));
  payFor(hero, ChapterWarOrder, 1);
  // Once bought, the offer has nothing left, which makes a second purchase fail.
  expect(() => payFor(hero, ChapterWarOrder, 1)).toThrow("BuyGift_GiftTimesDone");
  // The second edition can't be bought yet, because the player hasn't reached its chapters.
  expect(payFor(hero, ActivityType[second.type], 1)).not.toBe("");
  // Includes the premium rewards up to chapter 35, which the first claim couldn't pay because the
  // track wasn't bought.
  expect(claimAt(45)).toEqual(sumOf(upTo(45), true));
  expect(claimAt(60)).toEqual(sumOf(first.steps, true));
  // No progress since the last claim, so nothing is due and the request is refused.
  expect(() => claimAt(60)).toThrow("ChapterWarOrder_LevelRewardCanNotGet");
});

test("some tasks of a battle pass only count for players who have bought it", () => {
  const hero = new TestWorld().enter("somebody");
  hero.inTransaction((player) => fastForwardTo(player, 60));
  const [{ tasks, money }] = taskPasses;
  const experience = () => hero.ownedAmount(money);
  // The rule reads the activity type alone and claims all finished tasks that count, so the task
  // id makes no difference.
  const claim = () => hero.request("Activity_WarOrder_GetTaskReward", { activityType: WarOrder, taskId: 0 });
  // Counts the first resource of a task's reward, which is taken to be the experience.
  const worth = (some: typeof tasks) =>
    some.reduce((sum, { reward: [resource] }) => sum + Number(resource.amount), 0);
  hero.inTransaction((player) => finish(player, tasks));
  claim();
  expect(experience()).toBe(worth(tasks.filter(({ pay }) => !pay)));
  payFor(hero, WarOrder, 1);
  // The paid tasks were left unclaimed by the first call, so buying the pass makes them claimable
  // afterwards.
  claim();
  expect(experience()).toBe(worth(tasks));
});
