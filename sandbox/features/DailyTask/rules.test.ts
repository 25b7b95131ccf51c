/*
 * Tests the daily tasks and their chests through a simulated world: players enter, finish tasks,
 * send requests and let days pass. Rewards that were not claimed are checked by reading the
 * player's mails after midnight. Several tests compare sums before and after a step, because mails
 * from earlier days stay in the mailbox.
 */
import { expect, test } from "vitest";
import {
  ActivityType,
  DAY_MS,
  goalRecords,
  increaseCounter,
  MoneyType,
  measure,
  type Player,
  TestType,
} from "#rules";
import { RecordType } from "../../../src/GamePackage/Configs/GameDefType/RecordType";
import { TaskCategory } from "../../../src/GamePackage/Configs/GameDefType/TaskCategory";
import { type TestPlayer, TestWorld } from "../../servers/testWorld";
import { EVENT_SOLD } from "../Activity/rows/t_Mail";
import { TOKEN } from "../EventParts/drawTokens";
import { DAY_OVER } from "./rows/t_Mail";
import { finish } from "./testing";

/**
 * Reads the first page of the mailbox; a reply without a list counts as no mails.
 */
const mailsOf = (hero: TestPlayer, template: number) =>
  (hero.request("Mail_GetMail", { page: 1 }).mailList ?? []).filter(({ confId }) => confId === template);

/**
 * The total of one resource over the daily mails found, so it grows from day to day unless mails
 * go away.
 */
const sentOf = (hero: TestPlayer, code: number) =>
  mailsOf(hero, DAY_OVER)
    .flatMap(({ gameRes = [] }) => gameRes)
    .reduce((sum, resource) => sum + (resource.code === code ? Number(resource.amount) : 0), 0);

/**
 * Raises two counters far enough to finish the tasks that go by them, without claiming anything.
 */
const work = (player: Player) => {
  increaseCounter(player, "SummonCount", 100);
  increaseCounter(player, "FurnaceEquipTimes", 1000);
};

test("claiming several daily tasks gives the points of each and counts for other goals, as does finishing all of a day's tasks", () => {
  const hero = new TestWorld().enter("oneHour");
  const known = hero.baseData.task?.[TaskCategory.Daily].records ?? {};
  // Tasks without a record at login, such as those of events that aren't running, are left out.
  // The last one is held back, so that the day is complete only with the second claim.
  const [last, ...others] = hero.player
    .rows("t_TaskDaily")
    .filter(({ recordId }) => known[recordId])
    .reverse();
  // Goals measured from the same counters that claiming increases.
  const counted = () =>
    hero.inTransaction((player) => [measure(player, "DailyTask"), measure(player, "FinishAllDailyTask")]);
  const [tasks, days] = counted();
  const claim = (done: (typeof last)[]) => {
    hero.inTransaction((player) => finish(player, done));
    hero.request("Task_GetReward", { category: TaskCategory.Daily, id: 0 });
    return { points: hero.last("Task_SyncTaskActiveData")?.activeValue, counted: counted() };
  };
  const points = others.reduce((sum, { activeValue }) => sum + activeValue, 0);
  // One task is still unclaimed, so the number of completed days must not change yet.
  expect(claim(others)).toEqual({ points, counted: [tasks + others.length, days] });
  expect(claim([last])).toEqual({
    points: points + last.activeValue,
    counted: [tasks + others.length + 1, days + 1],
  });
});

test("an event's unclaimed tasks count towards the day's chests, also on the event's last day", () => {
  const world = new TestWorld();
  const hero = world.enter("everything");
  // The card flip runs from the eleventh to the thirteenth day.
  world.skip(10 * DAY_MS);
  // The first resource in the last chest shows whether that chest was reached.
  const { code } = hero.player.rows("t_TaskDailyBox").at(-1)!.reward[0];
  // The event's tasks also finish four ordinary ones (55 points). With these two (25), the last chest still needs the
  // event's own 20 points.
  const others = [RecordType.FurnaceSellEquip, RecordType.OpenFlyBox];
  const tasks = hero.player
    .rows("t_TaskDaily")
    .filter(({ activeType, recordType }) => activeType > 0 || others.includes(recordType));
  // Nothing is claimed, so each midnight has to mail the day's rewards. The difference to `before`
  // isolates one day; the third midnight is also the end of the event.
  const sent = [1, 2, 3].map(() => {
    const before = sentOf(hero, code);
    hero.inTransaction((player) => finish(player, tasks));
    world.skip(DAY_MS);
    return sentOf(hero, code) - before;
  });
  expect(sent).toEqual([1, 1, 1]);
});

test("a chest of the daily tasks can be opened as soon as its points are reached exactly", () => {
  const hero = new TestWorld().enter("oneHour");
  const [{ point }] = hero.player.rows("t_TaskDailyBox");
  // Two tasks worth half a chest each: the first leaves the points short, the second reaches them
  // exactly. This would fail if the chest needed more than its points.
  const small = hero.player.rows("t_TaskDaily").filter(({ activeValue }) => activeValue === point / 2);
  const claim = (task: (typeof small)[number]) => {
    hero.inTransaction((player) => finish(player, [task]));
    hero.request("Task_GetReward", { category: TaskCategory.Daily, id: 0 });
  };
  claim(small[0]);
  // Half of the points open no chest, and the request is refused.
  expect(() => hero.request("Task_GetAllActiveReward", {})).toThrow("Task_LackActiveValue");
  claim(small[1]);
  expect(hero.last("Task_SyncTaskActiveData")?.activeValue).toBe(point);
  hero.request("Task_GetAllActiveReward", {});
});

test("unclaimed rewards of a day's tasks and chests are sent at midnight in one mail, without those already claimed", () => {
  const world = new TestWorld();
  const hero = world.enter("oneHour");
  const [task] = hero.player.rows("t_TaskDaily");
  const [chest, second] = hero.player.rows("t_TaskDailyBox");
  const diamonds = task.reward[0].code;
  hero.inTransaction(work);
  hero.request("Task_GetReward", { category: TaskCategory.Daily, id: 0 });
  hero.request("Task_GetAllActiveReward", {});
  hero.leave();
  world.skip(DAY_MS);
  // Points that are left from yesterday must not open any of today's chests.
  const next = world.enter("oneHour");
  // Everything earned on the first day was claimed, so nothing is left to send.
  expect(mailsOf(next, DAY_OVER)).toEqual([]);
  next.inTransaction(work);
  next.leave();
  // The tasks are finished on one day, followed by two days of absence that must not add a second
  // mail.
  world.skip(3 * DAY_MS);
  const back = world.enter("oneHour");
  expect(mailsOf(back, DAY_OVER)).toHaveLength(1);
  // Lower bounds, because the mail sums up the rewards of several tasks and chests.
  expect(sentOf(back, diamonds)).toBeGreaterThanOrEqual(3 * task.reward[0].amount);
  expect(sentOf(back, chest.reward[0].code)).toBeGreaterThanOrEqual(chest.reward[0].amount);
  expect(sentOf(back, second.reward[0].code)).toBeGreaterThanOrEqual(second.reward[0].amount);
  // The new day has also set the points back to zero.
  expect(back.baseData.taskActive).toMatchObject({ activeValue: 0 });
});

test("days of absence pay no tasks, not even to players who have nothing left to train", () => {
  const world = new TestWorld();
  // Plays one day, stays away for the given number of days and returns the diamonds mailed so far,
  // including those of earlier calls.
  const sentAfter = (days: number) => {
    const hero = world.enter("everything");
    hero.leave();
    for (let day = 0; day < days; day++) {
      world.skip(DAY_MS);
      // As while others are playing. Otherwise no day begins before the player comes back.
      world.world.update(hero.player, true);
    }
    return sentOf(world.enter("everything"), MoneyType.Diamond);
  };
  const once = sentAfter(1);
  // The second call adds one more paid day to the first, which gives twice the amount. If absence
  // paid too, it would be 1 + 4 = 5 times.
  expect([once > 0, sentAfter(4)]).toEqual([true, 2 * once]);
});

test("an event's tasks exist only during it, and unclaimed rewards of its last day are sent once, in the event's own mail", () => {
  const world = new TestWorld();
  const hero = world.enter("everything");
  const order = (value2: number) =>
    hero.request("Test_Cmd", { type: TestType.Activity, value1: ActivityType.Flop, value2 });
  const tasks = () => hero.inTransaction((player) => Object.keys(goalRecords(player, "TaskDaily")).length);
  // The number of goals without the event, to compare with during and after it.
  const usual = tasks();
  order(2);
  expect(tasks()).toBeGreaterThan(usual);
  // Leaves finished tasks unclaimed, so that the end of the event has something to send.
  hero.inTransaction((player) => increaseCounter(player, "SummonCount", 30));
  for (const _time of [1, 2]) order(3);
  expect(tasks()).toBe(usual);
  // `others` must be empty, or the rewards would have been sent more than once.
  const [mail, ...others] = mailsOf(hero, EVENT_SOLD);
  expect([mail.gameRes?.[0].code, others]).toEqual([MoneyType.Diamond, []]);
});

test("an event's tasks pay nothing for the day before the event", () => {
  const world = new TestWorld();
  const hero = world.enter("everything");
  // Leads to the tenth day, one day before the card flip begins.
  world.skip(9 * DAY_MS);
  hero.inTransaction(work);
  world.skip(DAY_MS);
  // When this mail is written, the event has already begun and its tasks exist, yet the work was
  // done the day before.
  expect(sentOf(hero, TOKEN.flip)).toBe(0);
  hero.inTransaction(work);
  world.skip(DAY_MS);
  // The same work during the event does pay its tokens, so the zero above isn't due to the work
  // itself.
  expect(sentOf(hero, TOKEN.flip)).toBeGreaterThan(0);
});
