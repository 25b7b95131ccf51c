/*
 * Plays the cross-server contest through a driven client, from the positioning matches over
 * sign-up and group fights to the promotion at the end of the week. The tests build on each other:
 * they share one client and, until `enterNew`, one player, so money, remaining challenges and the
 * point in the week carry over. Several jump in time and then compare the page or the model with
 * what that moment should bring.
 */
import { expect, test } from "vitest";
import { SpineObj } from "#core";
import { DynamicConfigData, ModelManager, serverTime, TimeLib } from "#game";
import { DAY, HOUR, playing } from "../../../../../tests/client";

const client = playing("everything");
const PAGE = "CrossQualifyingView";
const FIGHT_TIMEOUT = 120;
const model = () => ModelManager.CrossQualifyingModel;

/** `time`: in seconds since the beginning of this week's Monday. */
const timeTo = (time: number) => TimeLib.nextWeekBeginTime() - 7 * DAY + time - serverTime();
const waitForFightEnd = () =>
  client.until(() => !client.visibleViews().includes("CrossQualifyingFightView"), "its end", FIGHT_TIMEOUT);

test("a new player fights a computer opponent, and a won match is only reported by a toast", async () => {
  await client.stopFighting();
  await client.open("ArenaMainView", { page: PAGE });
  expect(client.text(PAGE, "btn_go.txt_posTimesNum")).toContain("10");
  await client.tap(PAGE, "list_robot.0.btn_fight");
  await client.screen("CrossQualifyingFightView");
  // The model must report a positioning match, whatever `apply` says by the end.
  model().apply = [{ key: 2 }];
  await client.until(() => client.text().includes("定位赛得胜"), "the word", FIGHT_TIMEOUT);
  await waitForFightEnd();
  // Gives a result window time to appear, so that its absence below means something.
  await client.wait(3);
  expect(client.visibleViews()).not.toContain("ArenaResultView");
  expect([model().positioningLeft, model().getMatchWinCount()]).toEqual([9, [1, 2]]);
  expect(client.money("ArenaScore")).toBe(20);
});

test("after the positioning matches a player signs up, gets a group when the stage begins, and fights in it; the result shows their new place, even if the contest's page is closed", async () => {
  await client.command("CrossQualifying", 2, 3);
  await client.comeBack();
  await client.open("ArenaMainView", { page: PAGE });
  await client.tap(PAGE, "btn_sign");
  expect(client.text()).toContain("还没到报名的时候");
  expect(client.text(PAGE, "wait")).toContain("距报名");
  await client.tap(PAGE, "btn_reward");
  expect(client.text("CqRewardView", "own")).toContain("我的段位");
  await client.close("CqRewardView");
  // The second stage's sign-up has begun, but the server hasn't said so yet. The first stage is that of the next week.
  const [first, second] = model().statusTimestamp;
  // Moves the first stage's sign-up far into the future, so that the second one, whose start of 0
  // lies in the past, comes first.
  Object.assign(first, { startApplyTime: 1e15, endApplyTime: 1e15 });
  second.startApplyTime = 0;
  await client.wait(1.1);
  expect(client.text(PAGE, "wait.txt_begin")).toBe("00:00:00");

  // Thursday at 10:00, which is 82 hours after the week began. On a Tuesday at noon, after 36
  // hours, `timeTo` would give 46 hours in seconds.
  await client.comeBack(timeTo(3 * DAY + 10 * HOUR));
  await client.stopFighting();
  await client.open("ArenaMainView", { page: PAGE });
  // A double tap must count as one sign-up: the message about a repeated one may only appear after
  // the separate tap further down.
  client.tapsTwice = true;
  await client.tap(PAGE, "btn_sign");
  client.tapsTwice = false;
  await client.wait(1);
  expect(client.text()).not.toContain("无需重复报名");
  await client.tap(PAGE, "btn_sign");
  expect(client.text()).toContain("无需重复报名");
  // The stage begins on Friday at 6:00, 20 hours after the Thursday 10:00 set above, so moments
  // later the countdown reads 19:59.
  expect(client.text(PAGE, "wait.txt_begin")).toMatch(/^19:59:/);

  await client.skip(timeTo(4 * DAY + 6 * HOUR + 5));
  await client.until(() => client.find(PAGE, "list_rank").numItems === 20, "the room");
  await client.tap(PAGE, "btn_go");
  await client.screen("CrossQualifyingFightView");
  // Closed during the fight, because the result has to appear without the contest's page.
  await client.close("ArenaMainView");
  await client.until(() => client.isSeen("ArenaResultView"), "the result", FIGHT_TIMEOUT);
  await client.wait(1);
  const { roomInfo = [] } = await client.request("CrossQualifying_GetRoomInfo", {});
  const place = 1 + roomInfo.findIndex(({ playerId }) => playerId === ModelManager.PlayerModel.userid);
  expect(client.text("ArenaResultView", "places.txt_after")).toBe(`${place}`);
  await client.tap("ArenaResultView", "btn_ok");
  // One of five challenges is spent, and the score is 20 higher than after the first test.
  expect([model().getRankBattleTimes(), client.money("ArenaScore")]).toEqual([4, 40]);
});

test("a fight of the cross-server contest can be watched again", async () => {
  await client.open("ArenaMainView", { page: PAGE });
  await client.tap(PAGE, "myRankItem.btn_record");
  await client.tap("CqRecordView", "win.list_record.0.btn_replay");
  await client.screen("CrossQualifyingFightView");
  await client.tap("CrossQualifyingFightView", "frame.btn_Exit");
  await client.close("CqRecordView");
  // Still 4, as before the replay: watching costs no challenge.
  expect(model().getRankBattleTimes()).toBe(4);
});

test("at midnight the challenges are renewed, even if the device's clock runs a little fast", async () => {
  // Three seconds before Saturday begins. With its clock 990 ms ahead, the client reaches midnight
  // after about 2 seconds and the server after 3; the wait of 6 seconds covers both.
  await client.skip(timeTo(5 * DAY) - 3);
  const clock = ModelManager.ServerTimeModel;
  clock.startClock(clock.getServerTimeMS() + 990);
  await client.wait(6);
  expect(model().getRankBattleTimes()).toBe(5);
});

test("more wins in the positioning matches lead to higher rank tiers, as defined in the table", () => {
  const own = model().qualifyingInfo;
  const tiersWith = (record: Records["QualifyingRecord"]) => {
    model().qualifyingInfo = record;
    return [model().getMatchWinCount(), model().getMatchBattleDan(), model().getMatchDan()];
  };
  expect(tiersWith({ matchWinCount: 3 })).toEqual([[1, 3], 2, 1]);
  expect(tiersWith({ matchWinCount: 10, matchDan: 5 })).toEqual([[10, 5], 5, 5]);
  // Later tests go on with this player, so the real record is put back.
  model().qualifyingInfo = own;
});

test("a promotion at the end of a contest stage is celebrated, and the page shows the old and the new rank tier", async () => {
  await client.command("CrossQualifying", 3, 500);
  await client.skip(timeTo(7 * DAY - 60));
  await client.tap(PAGE, "btn_go");
  await client.until(() => client.text().includes("正在结算，下一轮再来"), "the last call");
  // Leads from the last minute of the week to about 5 seconds into the next one, past the end of
  // the stage.
  await client.skip(65);
  await client.screen("CqTipsView");
  expect(client.text("CqTipsView")).toContain("铁牌");
  // The `s` flag lets the dots match line breaks; the old tier has to come before the new one.
  expect(client.text(PAGE, "myRankItem")).toMatch(/上轮晋级.*石牌.*铁牌/s);
});

test("a player who hasn't signed up for the contest can look at a group, but can't buy challenges there", async () => {
  await client.enterNew("everything");
  await client.command("CrossQualifying", 2, 4);
  // Monday of next week at 2:00, the same as `timeTo(7 * DAY + 2 * HOUR)`.
  await client.comeBack(TimeLib.nextWeekBeginTime() - serverTime() + 2 * HOUR);
  await client.open("ArenaMainView", { page: PAGE });
  await client.wait(1);
  const seen = (path: string) => client.isSeen(PAGE, path);
  expect(["list_rank.0", "btn_go", "btn_buyItem", "list_rank.0.body.btn_fight"].map(seen)).toEqual([
    true,
    false,
    false,
    false,
  ]);
});

test("on the contest's page the player's figure wears the clothes of their career", async () => {
  await client.enterNew("everything1");
  await client.open("ArenaMainView", { page: PAGE });
  const [body] = client.find(PAGE, "fighter_1.roleModel").node.children;
  const { spine } = DynamicConfigData.t_Career[ModelManager.PlayerModel.getCareerId()];
  // If the first child isn't a `SpineObj`, the expression is false and the test fails.
  expect(body instanceof SpineObj && body.getSpinePath()).toBe(`Spine/role/${spine}`);
});
