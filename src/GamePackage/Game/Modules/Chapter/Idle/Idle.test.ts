/*
 * Plays through the online and offline idle income windows with a simulated client and a sandboxed
 * server, and checks label texts, model state and the gold balance. The tests share one client,
 * which enters a saved state anew before each of them. Time passes in several ways: `client.wait`
 * lets the game run, `client.skip` jumps ahead as if the device were asleep, and the
 * `ChapterAddTime` command adds idle time on the server. Faults such as slow replies or a lost
 * connection are set just before the step that they should affect.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { Scheduler, ViewManager } from "#core";
import { Clock } from "#engine";
import {
  ActivityType,
  CopyType,
  canAutoOpen,
  FightAttrType,
  homeButtons,
  MathUtil,
  ModelManager,
  ModuleId,
  PrivilegeCardType,
} from "#game";
import { SDKUtil } from "#login";
import { DAY, HOUR, playing } from "../../../../../../tests/client";
import { buyWithCoupons } from "../../Recharge/testing";

const client = playing("oneHour");
/**
 * Both windows have the same `win` part. The label holds a shortened number, so expected amounts
 * must go through `MathUtil.toShortBigStr` as well.
 */
const shown = (view: "HangUpView" | "OfflineHangView") => client.text(view, "win.txt_result1");

// The chapter battle is stopped because a new chapter would change the rate with which the tests
// calculate.
beforeEach(async () => {
  await client.enterNew("oneHour");
  await client.stopFighting();
});

test("at first there is no idle income, and claiming it says so", async () => {
  await client.open("HangUpView");
  await client.tap("HangUpView", "win.btn_ok");
  await client.until(() => client.text().includes("暂无可领取奖励"));
});

test("the open window updates the idle income every minute; claiming pays the shown amount once, and empties the treasure chest", async () => {
  await client.open("HangUpView");
  // Two full minutes, plus five seconds for the update to arrive, so the window must show 2 *
  // rate.
  await client.wait(125);
  const rate = ModelManager.ChapterModel.getChapterCoinIncome(ModelManager.ChapterModel.ChapterId);
  expect(shown("HangUpView")).toBe(MathUtil.toShortBigStr(2 * rate));
  const before = client.money("Gold");
  await client.tap("HangUpView", "win.btn_ok");
  // The second tap must add nothing: the gold may grow by 2 * rate in total.
  await client.tap("HangUpView", "win.btn_ok");
  await client.screen("AwardShowView");
  expect([client.money("Gold") - before, ViewManager.isShow("HangUpView")]).toEqual([2 * rate, false]);
  // Claiming restarts the count. The margin of ten seconds allows for the time that the claim
  // itself takes.
  expect(ModelManager.ChapterModel.getTotalOnlineTime()).toBeLessThan(10);
});

test("claiming idle income before the window has loaded it still pays it", async () => {
  await client.command("ChapterAddTime", 3600);
  // The slow reply makes the tap come first. The button must work then, because the window treats
  // the income as empty only after a reply that says so.
  client.sandbox.game.faults.set({ slow: 500 }, 3000);
  await client.open("HangUpView");
  await client.tap("HangUpView", "win.btn_ok");
  await client.screen("AwardShowView");
});

test("the home screen's treasure chest fills up over the hours, and is empty after claiming", async () => {
  const chest = () => homeButtons.find(({ id }) => id === ModuleId.HangUp.id)?.style?.().figure?.animation;
  const looks = [chest()];
  // Runs twice, once per character, and so adds two hours in total.
  for (const _hour of "12") {
    await client.command("ChapterAddTime", 3600);
    ModelManager.ChapterModel.reqGetHangReward();
    await client.wait(0.5);
    looks.push(chest());
  }
  await client.open("HangUpView");
  await client.tap("HangUpView", "win.btn_ok");
  await client.takeReward();
  // The looks after zero, one and two hours, then the one after claiming, which must equal the
  // first.
  expect([...looks, chest()]).toEqual(["animation2", "animation", "animation3", "animation2"]);
});

test("a player whose maximum idle time is an hour longer sees the income grow until then", async () => {
  await client.command("AddAttr", FightAttrType.hangLimitAdd, 60);
  // A day is far beyond the limit, so the label shows the limit itself: 12 hours plus the 60
  // minutes added above.
  await client.command("ChapterAddTime", DAY);
  await client.open("HangUpView");
  expect(client.text("HangUpView", "win.txt_time")).toBe("13:00:00");
});

test("after the device was asleep, the open window immediately shows the idle income of that time", async () => {
  const { ChapterModel } = ModelManager;
  await client.open("HangUpView");
  // Five and a half minutes: five full ones count as income, and the half keeps the test away from
  // the next full minute if it runs a little late.
  await client.skip(330);
  const rate = ChapterModel.getChapterCoinIncome(ChapterModel.ChapterId);
  expect(shown("HangUpView")).toBe(MathUtil.toShortBigStr(5 * rate));
  expect(client.text("HangUpView", "win.txt_time")).toMatch(/^05:3\d$/);
});

test("a video gives idle income, then has a cooldown, and after the last one of the day waits until the next day", async () => {
  const { win } = (await client.open("HangUpView")).ui;
  // The page expected after each video. The third video is the last one of the day, so "spent"
  // takes the place of "cooling".
  for (const after of ["cooling", "cooling", "spent"]) {
    const before = client.money("Gold");
    await client.tap("HangUpView", "win.btn_exReward");
    await client.tap("HangUpAdView", "win.btn_video");
    await client.screen("AdView");
    await client.wait(2);
    await client.tap("AdView", "btn_close");
    await client.takeReward();
    expect([client.money("Gold") > before, win.pageOf("timeCtrl")]).toEqual([true, after]);
    await client.skip(300);
    // The window updates this button with a timer of one second, so 1.1 seconds let it run at
    // least once.
    await client.wait(1.1);
    expect(win.pageOf("timeCtrl")).toBe(after);
    // Together with the 300 seconds above, this passes ten minutes, after which the next video can
    // be watched.
    await client.skip(301);
    await client.wait(1.1);
  }
  // Once the page is "spent", the window's own timer no longer runs, so the new day must reach it
  // through `chaper_adverStateChange`.
  await client.skip(DAY);
  expect(win.pageOf("timeCtrl")).toBe("ready");
});

test("no video is offered that would give nothing, also not while the reward of the last one is pending", async () => {
  await client.open("HangUpView");
  await client.tap("HangUpView", "win.btn_exReward");
  await client.tap("HangUpAdView", "win.btn_video");
  ViewManager.close("HangUpAdView");
  await client.screen("AdView");
  await client.wait(2);
  // Keeps the reward pending while the button is tapped again, so the offer can still open.
  client.sandbox.setFaults({ slow: 1500 }, 3000);
  await client.tap("AdView", "btn_close");
  await client.tap("HangUpView", "win.btn_exReward");
  await client.screen("HangUpAdView");
  await client.takeReward();
  // With the reward the cooldown has begun, so the offer that was opened meanwhile must be gone.
  expect(client.isSeen("HangUpAdView")).toBe(false);
});

test("a new chapter reached while the window is open increases the idle income shown there", async () => {
  const { ChapterModel } = ModelManager;
  await client.open("HangUpView");
  await client.command("Chapters", 60);
  // The command changes the chapter on the server, and this makes the client load it.
  ChapterModel.updateChapterData();
  await client.until(() => ChapterModel.ChapterId === 60);
  await client.wait(1);
  const { coin } = await client.request("Chapter_GetHangReward", {});
  expect([client.text("HangUpView", "win.txt_speed1"), shown("HangUpView")]).toEqual([
    `${MathUtil.toShortBigStr(ChapterModel.getChapterCoinIncome(60))}/分钟`,
    MathUtil.toShortBigStr(coin),
  ]);
});

// Without a delay, the reply can arrive before the window closes, and `_exit` shows the income.
// With 800 ms it arrives too late for that, and `showPaidIncome` must show the list itself.
test.each([0, 800])(
  "a player who closes the window right after claiming idle income still sees what they got, with a reply after %i ms",
  async (slow) => {
    await client.command("ChapterAddTime", 3600);
    await client.open("HangUpView");
    client.sandbox.game.faults.set({ slow }, 1000);
    await client.tap("HangUpView", "win.btn_ok");
    await client.close("HangUpView");
    await client.takeReward();
  },
);

test("a video gives its idle income even if the connection was lost while it was playing", async () => {
  client.expectError(/onError/);
  // Instead of playing a video, cuts the connection and reports the video as watched half a second
  // later, while the connection is still gone.
  const video = vi.spyOn(SDKUtil, "playVideo").mockImplementation((_kind, _id, onWatched) => {
    client.sandbox.setFaults({ gone: true }, 3000);
    Scheduler.scheduleOnce(0.5, onWatched);
  });
  await client.open("HangUpAdView");
  await client.tap("HangUpAdView", "win.btn_video");
  video.mockRestore();
  await client.takeReward();
  expect(ModelManager.ChapterModel.advertTimes).toBe(1);
});

test("with the card that replaces videos, two quick taps give idle income once, without an error message", async () => {
  await buyWithCoupons(client, ActivityType.Privilege, PrivilegeCardType.k_Ad);
  await client.open("HangUpView");
  // Keeps the first request unanswered while the second tap arrives.
  client.sandbox.game.faults.set({ slow: 500 }, 1000);
  for (const _ of "12") await client.tap("HangUpView", "win.btn_exReward");
  await client.takeReward();
  await client.wait(1);
  // The second tap must neither count as another video nor bring up the message about the
  // cooldown.
  expect([ModelManager.ChapterModel.advertTimes, client.text().includes("广告收益冷却中")]).toEqual([
    1,
    false,
  ]);
});

/** The game's page is hidden meanwhile. */
async function lookAway(seconds: number) {
  await client.skip(seconds);
  // Hands the engine the whole gap as a single step, like the first frame after the page is
  // visible again.
  Clock.tick(seconds);
  await client.wait(1);
}

test("a player who returns to a page that was hidden for hours sees all unclaimed offline income each time", async () => {
  // Gives false if the window isn't open. Four characters, such as "02:0", leave up to nine
  // minutes of tolerance.
  const greeting = () =>
    ViewManager.isShow("OfflineHangView") && client.text("OfflineHangView", "win.txt_time").slice(0, 4);
  await lookAway(2 * HOUR);
  expect(greeting()).toBe("02:0");
  // Nothing was claimed, so the three hours add to the first two.
  await lookAway(3 * HOUR);
  expect(greeting()).toBe("05:0");
  await client.close("OfflineHangView");
  // A minute away is too short for the window to open again, but it isn't lost: the next hour
  // brings the total to just over six.
  await lookAway(60);
  expect(greeting()).toBe(false);
  await lookAway(HOUR);
  expect(greeting()).toBe("06:0");
  await client.tap("OfflineHangView", "win.btn_ok");
  await client.takeReward();
  // The claim has reset the total, so only this last hour is shown.
  await lookAway(HOUR);
  expect(greeting()).toBe("01:0");
});

test("a player who returns to a running fight sees the offline income only when they are back home", async () => {
  await client.open("CopyFightView", { id: CopyType.Copy1, level: 1 });
  await lookAway(HOUR);
  expect(client.visibleViews()).toEqual(["CopyFightView"]);
  await client.close("CopyFightView");
  await client.screen("OfflineHangView");
});

test("the time in the offline income's window stays the same when the chapter battle goes on", async () => {
  await client.goHome();
  await client.comeBack(8 * HOUR);
  await client.screen("OfflineHangView");
  await client.stopFighting();
  const time = () => client.text("OfflineHangView", "win.txt_time");
  const before = time();
  await client.command("Chapters", ModelManager.ChapterModel.ChapterId + 1);
  // The income is for time that has already passed, so reaching another chapter must not alter its
  // duration.
  ModelManager.ChapterModel.updateChapterData();
  await client.wait(2);
  expect(time()).toBe(before);
});

test("if the device closed the hidden page's connection, the offline income appears after the reconnect", async () => {
  await client.skip(HOUR);
  client.sandbox.setFaults({ gone: true });
  // Yields five times without letting game time pass, so that the client can react to the lost
  // connection before it returns.
  for (const _ of "12345") await null;
  client.sandbox.setFaults({ gone: false });
  Clock.tick(HOUR);
  await client.screen("OfflineHangView");
});

test("after the server was stopped for eight hours, the offline income window opens before all offers", async () => {
  await client.request("Chapter_GetHangReward", {});
  await client.restart(8 * HOUR);
  await client.screen("OfflineHangView");
  await client.stopFighting();
  expect(client.text("OfflineHangView", "win.txt_time")).toMatch(/^08:0\d:00$/);
  const [before, promised] = [client.money("Gold"), shown("OfflineHangView")];
  const [hours, minutes] = client.text("OfflineHangView", "win.txt_time").split(":").map(Number);
  const rate = client.text("OfflineHangView", "win.txt_speed1");
  // Stands for the offers: it must not be called while the pop-up with the income is open, and
  // exactly once after that.
  const offers = vi.spyOn(ModelManager.GiftModel, "checkRecharge");
  await client.tap("OfflineHangView", "win.btn_ok");
  await client.screen("AwardShowView");
  expect(offers).not.toHaveBeenCalled();
  await client.takeReward();
  expect(offers).toHaveBeenCalledOnce();
  const paid = client.money("Gold") - before;
  // The rate is derived from the gold that was really paid. For 08:02:00 the divisor is 60 * 8 + 2
  // = 482 minutes.
  expect([promised, rate]).toEqual([
    MathUtil.toShortBigStr(paid),
    `${MathUtil.toShortBigStr(paid / (60 * hours + minutes))}/分钟`,
  ]);
});

test("a player who stopped after ten minutes sees the offline income the next day, and can get more for a video", async () => {
  await client.enterNew("tenMinutes");
  await client.comeBack(22 * HOUR);
  await client.screen("OfflineHangView");
  await client.stopFighting();
  const gold = () => client.money("Gold");
  const before = gold();
  await client.tap("OfflineHangView", "win.btn_exReward");
  await client.tap("HangUpAdView", "win.btn_video");
  await client.watchVideo();
  await client.takeReward();
  const afterVideo = gold();
  await client.tap("OfflineHangView", "win.btn_ok");
  await client.takeReward();
  expect(afterVideo).toBeGreaterThan(before);
  expect(gold()).toBeGreaterThan(afterVideo);
  // Leaves time for a window that might wrongly open later; only the home screen may remain.
  await client.wait(10);
  expect(client.visibleViews()).toEqual(["MainUIView"]);
});

test.each(["claims", "closes"])(
  "a player who %s the first night's income window gets the full income of two nights after the second",
  async (does) => {
    const rate = ModelManager.ChapterModel.getChapterOfflineCoinIncome(ModelManager.ChapterModel.ChapterId);
    const sleep = async () => {
      await client.comeBack(10 * HOUR);
      await client.screen("OfflineHangView");
      await client.stopFighting();
    };
    // Claims, and converts the gold back to hours: the rate is per minute, hence the division by
    // 60.
    const claim = async () => {
      const before = client.money("Gold");
      await client.tap("OfflineHangView", "win.btn_ok");
      await client.takeReward();
      return (client.money("Gold") - before) / rate / 60;
    };
    await sleep();
    const first = does === "claims" ? await claim() : 0;
    if (does === "closes") {
      await client.tap("OfflineHangView", "win.frame.closeButton");
      await client.until(() => client.text().includes("下次登录时领取"));
    }
    await sleep();
    // If the first night's income wasn't claimed, the window offers the gold of both nights (20 hours), but the
    // displayed time stops at 12 hours.
    const shownTime = client.text("OfflineHangView", "win.txt_time");
    expect(shownTime).toMatch(does === "claims" ? /^10:/ : /^12:00:00$/);
    // Either 10 + 10 or 0 + 20 hours. With a precision of 0, the sum may differ by less than half
    // an hour.
    expect(first + (await claim())).toBeCloseTo(20, 0);
  },
);

test("during an app store review, other windows don't wait for the offline income window, which stays closed", async () => {
  const isReviewed = vi.spyOn(SDKUtil, "isVerifyApp").mockReturnValue(true);
  await client.comeBack(2 * HOUR);
  await client.wait(1);
  // Other windows wait for the offline income window, so if it stays closed, this must be true or
  // they would never open.
  expect(canAutoOpen()).toBe(true);
  isReviewed.mockRestore();
});
