/*
 * Plays one account through its first fourteen days and checks the main screen on each. A day's
 * round sets the progress, reads the buttons, collects rewards, looks at the red dots and then
 * lets the client come back a day later to count the open windows. The rounds share one client and
 * build on each other, so their order matters. The days on which each button was seen are gathered
 * on the way and compared with the timetable at the end.
 */
import { expect, test } from "vitest";
import { ActivityType, DynamicConfigData, ModelManager, RedManager } from "#game";
import { chapterAtMinute, FIRST_DAY_PLAY_MINUTES, MINUTES_A_DAY, taskAfter } from "../sandbox/balance";
import { DAY, HOUR, playing } from "./client";

const client = playing("fresh");

/** More would cover the battle. A button that is there only for some hours or days may be the seventh. */
const MAX_BUTTONS = 6;
const TEMPORARY_BUTTONS = ["货郎", "惊喜", "累充返礼", "宗务"];
/** Days on which each event's button is shown, for a player with normal progress. */
const EVENTS: Record<string, [first: number, last: number]> = {
  首礼: [1, 3],
  七日: [1, 7],
  活动: [8, 14],
  冲榜: [4, 14],
  请柬: [4, 5],
  闯关: [6, 7],
};

/**
 * Day 1 counts only the first day's minutes, and day 3 adds `MINUTES_A_DAY` twice. Rounding down
 * leaves out a chapter that is only partly played.
 */
const wonBy = (day: number) =>
  Math.floor(chapterAtMinute(FIRST_DAY_PLAY_MINUTES + (day - 1) * MINUTES_A_DAY));

async function playDay(day: number) {
  await client.command("Task", taskAfter(wonBy(day)));
  await client.command("Chapters", wonBy(day) + 1);
  ModelManager.ChapterModel.updateChapterData();
  await client.wait(2);
  await client.goHome();
}

async function activityButtons() {
  const { ui } = await client.screen("MainUIView");
  const places = ui.MainUIMutual.ui.list_btns.getRows();
  // A place that can't be touched gives an empty list, which `flatMap` drops, so it doesn't count
  // as a button.
  return places.flatMap(({ text, touchable }) => (touchable ? text : []));
}

const { SevenDayTask, SecondWeekTask, ChapterTask, WiveTask } = ActivityType;

/** Only guild members have one of the buttons. */
async function joinGuild() {
  const { infos = [] } = await client.request("Guild_GetRecommendGuild", {});
  await client.request("Guild_JoinGuildReq", { id: infos[0].id });
}

/** Most of these requests are refused on most days. */
async function takeAll() {
  const races = ModelManager.ActivityModel.getRankActivityInfoList().map(({ type }) => type);
  // Swallows a refusal, so that the requests after it are still sent.
  const tryRequest = (...request: Parameters<typeof client.request>) =>
    client.request(...request).catch(() => {});
  for (const activityType of [SevenDayTask, SecondWeekTask]) {
    await tryRequest("Activity_SevenDayTask_GetTaskReward", { activityType, taskId: 0 });
    await tryRequest("Activity_SevenDayTask_GetProcessReward", { activityType, id: 0 });
  }
  await tryRequest("Activity_ChapterTask_GetTaskReward", { taskId: 0 });
  await tryRequest("Activity_WiveTask_GetTaskReward", { activityType: WiveTask });
  for (const activityType of races) {
    await tryRequest("Activity_ServerRank_GetTaskReward", { taskId: 0, activityType });
    await tryRequest("Activity_ServerRank_GetRoundReward", { activityType });
  }
  // Only gifts that cost nothing are taken. A type without an entry in the table goes through no
  // rounds.
  for (const activityType of [SevenDayTask, SecondWeekTask, ChapterTask, ...races])
    for (const { id, price } of Object.values(DynamicConfigData.t_ActivityGift[activityType]?.[1] ?? {}))
      if (price === 0) await tryRequest("Activity_BuyGift", { activityType, id, num: 1 });
  await client.wait(2);
  await client.goHome();
}

test("for fourteen days there are few activity buttons, one window opens at a time, and no event's red dot stays after collecting", async () => {
  client.showsAnnouncements = true;
  await client.stopFighting();
  await client.skip(HOUR);
  const seen = new Map<string, number[]>();
  for (let day = 1; day <= 14; day++) {
    await playDay(day);
    if (day === 2) await joinGuild();
    const buttons = await activityButtons();
    const permanentButtons = buttons.filter((button) => !TEMPORARY_BUTTONS.includes(button));
    expect(permanentButtons.length, `day ${day}: ${buttons}`).toBeLessThanOrEqual(MAX_BUTTONS);
    // Six permanent buttons and a temporary one make 7 and pass. A second temporary one makes 8
    // and fails.
    expect(buttons.length, `day ${day}: ${buttons}`).toBeLessThanOrEqual(MAX_BUTTONS + 1);
    for (const button of buttons) seen.set(button, [...(seen.get(button) ?? []), day]);
    await takeAll();
    const keys = [
      "V_ACTIVITY_10",
      "V_ACTIVITY_40",
      "V_ACTIVITY_16_TASK",
      "V_ACTIVITY_16_Gift",
      "M_ACTIVITY_RANK",
    ] as const;
    expect(
      keys.filter((key) => RedManager.getTips(key)),
      `day ${day}`,
    ).toEqual([]);

    // From here on it is the next day, so the round of day 14 checks the windows of day 15.
    await client.comeBack(DAY);
    await client.wait(4);
    const popups = client.visibleViews().filter((view) => !/^(MainUIView|RollTips)/.test(view));
    expect(popups.length, `day ${day + 1}: ${popups}`).toBeLessThanOrEqual(1);
    await client.goHome();
    await client.stopFighting();
  }
  // Days were added in ascending order, so the ends of the list are the first and last day. A
  // button that never appeared gives `undefined` twice and fails the comparison.
  const daysOf = (button: string) => [seen.get(button)?.at(0), seen.get(button)?.at(-1)];
  expect(Object.fromEntries(Object.keys(EVENTS).map((button) => [button, daysOf(button)]))).toEqual(EVENTS);
});
