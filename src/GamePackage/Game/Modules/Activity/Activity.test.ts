/*
 * Tests the list of activities from end to end. The first table checks phaseOf as a pure function;
 * the other tests drive a client against the sandbox server, or hand pushes directly to the model
 * and the dispatcher. They share one client, so a test that needs a certain player enters with a
 * new one.
 */
import { expect, test } from "vitest";
import { Dispatcher } from "#core";
import { ActivityType, ModelManager, ModuleId, ModuleUtil, RedManager } from "#game";
import { forceBeginning, forceEnd } from "../../../../../sandbox/features/Activity/runningEvents";
import { DAY, HOUR, playing } from "../../../../../tests/client";
import { ActivityPhase, activityOf, phaseOf, type ShowContent } from "./activityInfo";

const client = playing("fresh");
const { Pending, Ready, Running, Reward, Ended } = ActivityPhase;
const YEAR_MS = 365 * DAY * 1000;
/** Must be unlocked for all parts of `FestivalAct1`. */
const FESTIVAL_MODULE = 127;

// biome-ignore format: a table
test.each([
  [{}, 99, [Ready, 1]], [{}, 100, [Running, 100]], [{}, 200, [Ended, 0]],
  [{ rewardTime: 150 }, 100, [Running, 50]], [{ rewardTime: 150 }, 150, [Reward, 50]], [{ rewardTime: 150 }, 200, [Reward, 0]],
  [{ readyTime: 50 }, 49, [Pending, 1]], [{ readyTime: 50 }, 100, [Running, 100]], [{ readyTime: 50 }, 200, [Running, 0]],
  [{ readyTime: 50, rewardTime: 150 }, 100, [Ready, 0]], [{ readyTime: 50, rewardTime: 150 }, 201, [Ended, 0]],
  [{ realEndMs: 100 + YEAR_MS }, 0, [Running, -1]],
])("phase of an activity that runs from 100 to 200, with %o at %i", (times, now, phase) => {
  // The second number is the time left in the phase. With a reward time of 150, the activity at
  // 100 runs for 50 more, and at 150 the reward phase has 50 left until 200. In the last row,
  // where the end is a year after the start, it is -1.
  expect(phaseOf(activityOf({ id: 1, type: 1, realStartMs: 100, realEndMs: 200, ...times }), now)).toEqual(phase);
});

function record(id: number, showContent: ShowContent, type = id) {
  // The priority is the negative id, so that sorting by priority reverses the order of arrival and
  // a missing sort would show.
  const now = ModelManager.ServerTimeModel.getServerTimeMS();
  return { id, type, priority: -id, realStartMs: now, realEndMs: now + HOUR * 1000, showContent };
}
/**
 * A push carries its showContent as a JSON string, unlike the record that phaseOf and the lists
 * work with.
 */
const pushed = (...given: Parameters<typeof record>) => ({
  ...record(...given),
  showContent: JSON.stringify(given[1]),
});

test("the client lists an event once, also after a reconnect and a new login, until it ends", async () => {
  const { game } = client.sandbox;
  const [player] = game.allPlayers();
  const type = ActivityType.CouponShop;
  // Counts instead of just looking for the type, so that a duplicate is noticed.
  const activityCount = () =>
    ModelManager.ActivityModel.actData.filter((activity) => activity.type === type).length;
  game.world.inTransaction(player, () => forceEnd(player, "CouponShop"));
  await client.until(() => activityCount() === 0);
  expect(ModelManager.ActivityModel.getLeftTimeSec(type)).toBe(0);

  // The connection is cut before the event begins, so the client has to learn of it after
  // reconnecting.
  game.disconnectAll();
  game.world.inTransaction(player, () => forceBeginning(player, "CouponShop"));
  await client.until(() => activityCount() === 1);
  await client.comeBack();
  expect(activityCount()).toBe(1);
});

test("at midnight the daily gifts start again, and no activity is listed twice", async () => {
  const { ActivityModel } = ModelManager;
  const types = () => ActivityModel.actData.map(({ type }) => type);
  // Both are read before the clock moves, because the model changes with it.
  const [before, end] = [types(), ActivityModel.getActivityEndMs(ActivityType.DayGift)];
  await client.skip(DAY);
  expect(ActivityModel.getActivityEndMs(ActivityType.DayGift)).toBe(end + DAY * 1000);
  // The Set removes duplicates but keeps the order, so this fails on a double entry and on a
  // changed order alike.
  expect(types()).toEqual([...new Set(before)]);
});

test("the server can change how an activity is shown, and end it", () => {
  const model = ModelManager.ActivityModel;
  const [id, type] = [31, ActivityType.SevenDaySign];
  model.updateDataInfo({ addData: [pushed(id, { moduleId: 2, sort: 5 }, type)] });
  const showContent = JSON.stringify({ moduleId: 7 });
  Dispatcher.dispatchEvent("Activity_ActivityShowContent", { id, type, showContent });
  // New content is merged into the old: moduleId is replaced, while sort stays although the push
  // doesn't mention it.
  expect(model.getActityByType(type)).toMatchObject({ showContent: { moduleId: 7, sort: 5 } });
  Dispatcher.dispatchEvent("Activity_UpdateData", { type, endState: true });
  expect(model.getActityByType(type)).toBe(false);
});

test("activities are sorted into groups, rows and rankings, each with its red dot", async () => {
  const model = ModelManager.ActivityModel;
  const member = (mainActiveId: number, more?: ShowContent) => ({
    activitymark: 2,
    enterType: 1,
    mainActiveId,
    ...more,
  });
  // Group 3 is entered by 2, the only member with a row. Group 40 is never listed, row 12 lies
  // between the lists and the rankings, 9 waits for a locked module, and 11 has unreadable content
  // and must not disturb the others.
  model.updateDataInfo({
    addData: [
      pushed(1, member(3)),
      pushed(2, member(3, { row: 2 })),
      pushed(3, member(3)),
      pushed(4, member(40)),
      pushed(5, { activitymark: 1 }),
      pushed(6, { activitymark: 1, column: 5 }),
      pushed(7, { activitymark: 1, row: 12 }),
      pushed(8, { activitymark: 1, row: 999 }),
      pushed(9, member(3, { moduleOpen: ModuleId.Guild.id })),
      { ...pushed(11, {}), showContent: "{broken" },
    ],
  });
  const ids = (list: { id: number }[]) => list.map(({ id }) => id);
  // Row 1 comes first, with 6 before 5, because 5 has no column and goes last. Then comes row 2
  // with the entry of group 3.
  expect(ids(model.getActivityInfoList())).toEqual([6, 5, 2]);
  // This call also maps the red dot of the rankings, which is checked further down.
  expect(ids(model.getRankActivityInfoList())).toEqual([8]);
  expect(model.marketUIWinData(3).map(({ actType }) => actType)).toEqual([3, 2, 1]);
  // Group 40 has members even though it has no entry in the list.
  expect([model.getDataByShowData(40, 4), model.getDataByShowData(3, 9)]).toEqual([true, false]);

  for (const type of [2, 8]) RedManager.updateValue(`V_ACTIVITY_${type}`, true);
  await client.wait(1);
  // Activity 2 is in row 2, so it lights the dot of its group but not M_ACTIVITY, which covers row
  // 1 only.
  expect((["M_ACTIVITY", "M_ACTIVITYFRAME_3", "M_ACTIVITY_RANK"] as const).map(RedManager.getTips)).toEqual([
    false,
    true,
    true,
  ]);
});

test("an event's red dots light up when its module is unlocked", async () => {
  const type = ActivityType.ActivityGift1;
  const isLit = () => RedManager.getTips(`V_ACTIVITY_${type}`);
  await client.enterNew("everything");
  ModuleUtil.clear();
  ModuleUtil.setCloseModuleId([FESTIVAL_MODULE]);
  ModuleUtil.checkModuleOpen(0, 0, true);
  await client.command("Activity", ActivityType.FestivalAct1, 2);
  await client.wait(1);
  expect(isLit()).toBe(false);
  // The event is already running at this point, so the dot has to light up through the unlocking
  // alone.
  ModuleUtil.setCloseModuleId([]);
  ModuleUtil.checkModuleOpen();
  await client.wait(1);
  expect(isLit()).toBe(true);

  // The pedlar event (SelectBuy) also runs for players who haven't unlocked its module, but its red dot stays off.
  await client.enterNew("oneHour");
  await client.command("Activity", ActivityType.SelectBuy, 2);
  await client.wait(1);
  expect([RedManager.getTips("V_ACTIVITY_117free"), RedManager.getTips("V_ACTIVITY_117")]).toEqual([
    true,
    false,
  ]);
});
