/*
 * Plays research through the real windows against a sandbox server: starting it, speeding it up,
 * finishing it and automating it. The tests share one player and build on the levels, items and
 * running research that earlier ones left, so their order matters. Some switch to a new player
 * where they need a known state. Time is skipped rather than awaited, and delayed replies bring
 * out what happens between a tap and the server's answer.
 */
import { beforeAll, expect, test, vi } from "vitest";
import { ViewManager } from "#core";
import { runAsTap } from "#engine";
import {
  ActivityType,
  DynamicConfigData,
  ModelManager,
  PrivilegeCardType,
  RedManager,
  RollTips,
  serverTime,
} from "#game";
import { RPCReq } from "#net";
import { researchState } from "../../../../../sandbox/features/Research/researchState";
import { playing } from "../../../../../tests/client";
import { DAY } from "../../../../../tests/driver/ClientDriver";
import { buyWithCoupons } from "../Recharge/testing";

const client = playing("oneHour");
const VIEW = "ResearchView";
/**
 * Id of the first research, item code of the speed-up and id of the privilege card for automatic
 * research.
 */
const [FIRST, SPEED_UP, CARD] = [101, 51001, 14];
const model = () => ModelManager.ResearchModel;
const items = () => client.ownedAmount(SPEED_UP);
const begin = () => client.tap(VIEW, "showItemPanel.btn_upgrade");
/**
 * The result window opens by itself when research ends, so a test that lets research end has to
 * close it before it goes on.
 */
const closeResult = async () => {
  await client.screen("ResearchEndView");
  await client.tap("ResearchEndView", "btn_ok");
};

beforeAll(async () => {
  await client.stopFighting();
  await client.command("Chapters", 36);
  await client.give("Crystal", 2000);
  await client.comeBack(1);
});

test("research has no effect while it runs, and ends even while the sandbox is stopped", async () => {
  await client.open(VIEW);
  await client.wait(1);
  expect(RedManager.getTips("V_Research_Upgrade")).toBe(true);
  await expect(client.request("Research_Research", { id: 201 })).rejects.toThrow("ResearchNotUnlock");
  const weak = client.power();
  await begin();
  await client.wait(1);
  // Neither level, attributes nor power may change before the end.
  expect([model().getLevelById(FIRST), model().researchAttrMap, client.power()]).toEqual([0, {}, weak]);
  expect((["V_researching", "V_Research_Upgrade"] as const).map((key) => RedManager.getTips(key))).toEqual([
    true,
    false,
  ]);
  await expect(client.request("Research_Research", { id: FIRST })).rejects.toThrow("ResearchOnGoing");
  // The hour passes during the restart, so the research has to be completed from its stored end
  // time and not by a running timer.
  await client.restart(3600);
  expect([model().getLevelById(FIRST), model().getIsUnlockedById(201)]).toEqual([1, false]);
  expect(client.power()).toBeGreaterThan(weak);
});

test("the research window shows when research ends, and paying diamonds ends it at the displayed price", async () => {
  await client.open(VIEW);
  await begin();
  // Stops two seconds before the end, so that the research runs out while the window is open and
  // the client has to notice it.
  await client.skip(model().getTimeLeft() - 2);
  await client.wait(4);
  await closeResult();
  expect(model().getLevelById(FIRST)).toBe(2);

  await begin();
  // Diamonds are charged at 2 per started minute. The 3 seconds allow for the time until the tap:
  // with 600 seconds left, 597 / 60 is rounded up to 10 minutes, which cost 20 diamonds.
  const [diamonds, minutes] = [client.money("Diamond"), Math.ceil((model().getTimeLeft() - 3) / 60)];
  await client.tap(VIEW, "btn_speed");
  await client.tap("AlertView", "yesBtn");
  await closeResult();
  expect([model().getLevelById(FIRST), client.money("Diamond")]).toEqual([3, diamonds - 2 * minutes]);
  await expect(client.request("Research_Research", { id: FIRST })).rejects.toThrow("ResearchMaxLevel");
});

test("research uses only as many speed-up items as needed, and a video shortens the rest", async () => {
  await client.give(SPEED_UP, 5);
  await client.tap(VIEW, "list_research.1.item_1");
  await begin();
  const left = model().getTimeLeft();
  // One item saves a minute, and a started minute takes a whole item: 150 seconds need 3.
  const useful = Math.ceil(left / 60);
  await client.setAmount(SPEED_UP, 1);
  await client.tap(VIEW, "btn_speed");
  expect(client.text("ResearchSpeedView", "txt_num")).toBe("1/1");
  await client.give(SPEED_UP, 4);
  // The window is already open when the items arrive, so its limit has to follow the new amount,
  // but not beyond what the research can use.
  expect(client.text("ResearchSpeedView", "txt_num")).toBe(`${Math.min(useful, 5)}/${Math.min(useful, 5)}`);
  // A fraction is cut down to whole items: of the 5, one is used and 4 remain.
  await client.type("ResearchSpeedView", "txt_input", "1.5");
  await client.tap("ResearchSpeedView", "btn_ok");
  expect(items()).toBe(4);
  expect(model().getTimeLeft()).toBeLessThanOrEqual(left - 60);
  await client.close("ResearchSpeedView");
  await client.tap(VIEW, "btn_video");
  // The reply about the watched video is late, so the next tap falls into the wait. It must not
  // open another video.
  client.sandbox.game.faults.set({ slow: 1500 }, 3000);
  await client.watchVideo();
  await client.tap(VIEW, "btn_video");
  expect(client.isSeen("AdView")).toBe(false);
  await closeResult();
  expect(client.find(VIEW, "btn_video").text).toBe("4/5");
});

test("a video that ends after the research causes no error message", async () => {
  const refused = vi.spyOn(RollTips, "showError");
  await client.give("Crystal", 2000);
  await begin();
  await client.tap(VIEW, "btn_video");
  await client.screen("AdView");
  // The research ends while the video is still playing, so there is nothing left to shorten when
  // the video is over.
  await client.skip(model().getTimeLeft());
  await client.wait(1);
  await closeResult();
  await client.watchVideo();
  await client.wait(1);
  expect(refused).not.toHaveBeenCalled();
  refused.mockRestore();
});

test("the guild can be asked for help once per research", async () => {
  const isGrey = () => client.find(VIEW, "btn_sharehelp").grayed;
  // Help can only be asked for in a guild, so the player joins the first one recommended.
  const { infos = [] } = await client.request("Guild_GetRecommendGuild", {});
  await client.request("Guild_JoinGuildReq", { id: infos[0].id });
  await client.open(VIEW);
  await begin();
  await client.until(() => !isGrey(), "a research");
  await client.tap(VIEW, "btn_sharehelp");
  await client.until(isGrey, "a request");
});

test("finished research counts as soon as the next one starts, even if the client wasn't told about its end", async () => {
  await client.goHome();
  const [ended, next] = [201, 202];
  const level = model().getLevelById(ended);
  await client.skip(model().getTimeLeft());
  let hasBegun = false;
  // The level is checked as soon as the reply has come, as the reply itself has to make the client
  // count the finished research.
  model().reqResearch(next, () => (hasBegun = true));
  await client.until(() => hasBegun, "the next");
  expect(model().getLevelById(ended)).toBe(level + 1);
  await client.restart(DAY);
});

test("on a slow connection two quick taps buy speed-up items only once", async () => {
  await client.give("Diamond", 1000);
  const [price] = DynamicConfigData.t_ResearchConst[0].price;
  await client.open("ResearchBuyView");
  const before = client.money("Diamond");
  // With the delay, the second tap comes before the first purchase has been answered.
  client.sandbox.game.faults.set({ slow: 200 }, 2000);
  for (const _tap of [1, 2]) await client.tap("ResearchBuyView", "btn_ok");
  await client.wait(2);
  expect(before - client.money("Diamond")).toBe(price.amount);
});

test("a player who gets more diamonds while the window for buying speed-up items is open can buy several at once", async () => {
  const [price] = DynamicConfigData.t_ResearchConst[0].price;
  await client.setAmount("Diamond", 0);
  const { ui } = await client.open("ResearchBuyView");
  // The slider keeps a maximum of 1 even without diamonds. It has to grow with the balance while
  // the window stays open.
  expect(ui.pgBar.max).toBe(1);
  await client.give("Diamond", 3 * price.amount);
  expect([ui.pgBar.max, client.text("ResearchBuyView", "txt_held")]).toEqual([3, `拥有 ${3 * price.amount}`]);
  await client.close("ResearchBuyView");
});

test("while the server's clock is behind, the result of the research is requested only once a second", async () => {
  await client.wait(3);
  // Ends right now by the client's clock, while the mocked server keeps replying that the same
  // research is the current one. The client therefore has a reason to ask again and again.
  const last = { id: 201, level: 2, sec: serverTime() };
  const send = vi.spyOn(RPCReq, "send").mockImplementation((name, _body, onOk) => {
    if (name === "Research_GetLastResearch") (onOk as (reply: object) => void)({ last });
  });
  model().setNowData(last);
  await client.wait(4.5);
  // One request at once and one after each full second: 4.5 seconds give 1 + 4.
  expect(send.mock.calls.filter(([name]) => name === "Research_GetLastResearch")).toHaveLength(5);
  // The mock swallows all other requests, so it has to go before the client talks to the sandbox
  // again.
  send.mockRestore();
  await client.comeBack(1);
});

test("the result of the research is requested only once while the reply is pending", async () => {
  const send = vi.spyOn(RPCReq, "send");
  client.sandbox.setFaults({ slow: 800 }, 1000);
  for (let times = 0; times < 2; times++) model().getLastResearch();
  expect(send.mock.calls.filter(([name]) => name === "Research_GetLastResearch")).toHaveLength(1);
  send.mockRestore();
  // Lets the delayed reply arrive before the next test.
  await client.wait(2);
});

test("the privilege card's automatic research uses all crystals, and costs the diamonds that were shown", async () => {
  await expect(client.request("Research_ResearchAuto", { opType: 1, show: false })).rejects.toThrow(
    "AutoNotOpen",
  );
  await client.open(VIEW);
  const shownTime = () => client.text(VIEW, "showItemPanel.txt_time");
  const slow = shownTime();
  await buyWithCoupons(client, ActivityType.Privilege, CARD);
  // Compares texts, which orders times only because both have the same format.
  expect(shownTime() < slow).toBe(true);
  await client.give("Diamond", 5000);
  await client.tap(VIEW, "btn_one");
  await client.tap("ResearchAutoView", "win.btn_downReward2");
  await client.tap("ResearchAutoView", "win.btn_refreshOrGet");
  const shownPrice = () => Number(client.text().match(/消耗\D*(?:#\w+\])?(\d+)/)?.[1]);
  const before = shownPrice();
  const diamonds = client.money("Diamond");
  // With more crystals, more levels can be finished, for more diamonds than the alert has said. So the player is asked
  // again.
  await client.give("Crystal", 300);
  await client.tap("AlertView", "yesBtn");
  await client.wait(1);
  const shown = shownPrice();
  // The first confirmation spends nothing: the price has risen since the alert was shown, so a
  // second alert names the new one.
  expect([shown > before, client.money("Diamond")]).toEqual([true, diamonds]);
  await client.tap("AlertView", "yesBtn");
  await client.wait(1);
  // Exactly the price in the second alert is paid, and the speed-up items are used up as well.
  expect([client.money("Diamond"), items()]).toEqual([diamonds - shown, 0]);
  expect([model().getIsFullById(202), ViewManager.isOpenView("ResearchAutoView")]).toEqual([true, false]);
  // Without crystals for another level there is no hint. It returns once the player has enough
  // again.
  expect(RedManager.getTips("V_Research_Upgrade")).toBe(false);
  await client.give("Crystal", 2000);
  await client.wait(1);
  expect(RedManager.getTips("V_Research_Upgrade")).toBe(true);
});

test("research that ended while the device slept counts as soon as the device wakes", async () => {
  await begin();
  await client.goHome();
  // The end passes while the client is away from the window, with a minute to spare.
  await client.skip(model().getTimeLeft() + 60);
  await client.wait(2);
  expect(RedManager.getTips("V_researching")).toBe(false);
});

test("research takes the displayed time, and the card for automatic research is offered only after the player has closed the result", async () => {
  await client.enterNew("oneHour");
  await client.stopFighting();
  await client.command("Chapters", 36);
  const levelsOf = (id: number) => Object.keys(DynamicConfigData.t_ResearchData[id]).length;
  // Completes the researches up to 1001 on the server, except for the last level of 1001 itself,
  // so that this level is the one to start.
  client.onServer((player) => {
    const { levels } = researchState(player);
    for (const { id } of player.rows("t_Research")) if (id <= 1001) levels[id] = levelsOf(id);
    levels[1001]--;
  });
  await client.give("Crystal", 1e7);
  await client.comeBack(1);
  await client.open(VIEW);
  const shownTime = client.text(VIEW, "showItemPanel.txt_time").split(":");
  await begin();
  // Turns the displayed time into seconds: "01:30:05" becomes 1, then 60 + 30 = 90, then 5400 + 5
  // = 5405.
  const seconds = shownTime.reduce((sum, part) => 60 * sum + Number(part), 0);
  expect(Math.abs(seconds - model().getTimeLeft())).toBeLessThan(5);
  await client.skip(model().getTimeLeft() - 2);
  await client.wait(4);
  await client.screen("ResearchEndView");
  // The offer must wait, or it would cover the result that the player hasn't seen yet.
  expect(ViewManager.isOpenView("PrivilegeCardView")).toBe(false);
  await client.tap("ResearchEndView", "btn_ok");
  await client.screen("PrivilegeCardView");
});

test("the question whether to speed up research closes when the research has ended", async () => {
  await client.goHome();
  // Without speed-up items the button asks about diamonds instead, and that question is what has
  // to close.
  await client.setAmount(SPEED_UP, 0);
  await client.open(VIEW);
  await begin();
  await client.tap(VIEW, "btn_speed");
  await client.screen("AlertView");
  await client.skip(model().getTimeLeft());
  await client.wait(1);
  expect(client.isSeen("AlertView")).toBe(false);
  await closeResult();
});

test("on a slow connection research can be started as soon as its window is open again", async () => {
  await client.goHome();
  await client.skip(model().getTimeLeft());
  await client.give("Crystal", 2000);
  await client.comeBack(1);
  await client.open(VIEW);
  await client.goHome();
  client.sandbox.game.faults.set({ slow: 1500 }, 5000);
  runAsTap(() => ViewManager.open(VIEW));
  // Shorter than the delay, so the tap comes while the window's requests are still unanswered.
  await client.wait(0.7);
  await begin();
  await client.wait(4);
  expect(model().getTimeLeft()).toBeGreaterThan(0);
});

test("just after research has ended, a tap doesn't pay for the next level, whose price isn't shown yet", async () => {
  await client.enterNew("oneHour");
  await client.stopFighting();
  await client.command("Chapters", 36);
  await client.give("Crystal", 2000);
  await client.comeBack(1);
  await client.open(VIEW);
  await begin();
  // Taken after the research has been paid for, so any further loss would be the next level's
  // price.
  const crystals = client.money("Crystal");
  await client.skip(model().getTimeLeft() - 3);
  client.sandbox.setFaults({ slow: 1500 }, 6000);
  await client.until(() => model().getTimeLeft() === 0, "the end");
  // By now it has ended on the server too.
  await client.wait(1);
  // The client knows that the time is up but hasn't received the result yet, so this tap must be
  // ignored.
  await begin();
  await closeResult();
  await client.wait(3);
  expect([client.money("Crystal"), model().getTimeLeft()]).toEqual([crystals, 0]);
});

test("a double tap uses the chosen speed-up items only once", async () => {
  await client.setAmount(SPEED_UP, 5);
  await begin();
  await client.tap(VIEW, "btn_speed");
  await client.type("ResearchSpeedView", "txt_input", "1");
  // From here on a tap counts as two, until the flag is reset. Only the tap on the button under
  // test should be doubled.
  client.tapsTwice = true;
  await client.tap("ResearchSpeedView", "btn_ok");
  client.tapsTwice = false;
  expect(items()).toBe(4);
  await client.close("ResearchSpeedView");
});

test("a double tap that starts research causes no error message", async () => {
  await client.enterNew("oneHour");
  await client.stopFighting();
  await client.command("Chapters", 36);
  await client.give("Crystal", 2000);
  await client.comeBack(1);
  await client.open(VIEW);
  client.tapsTwice = true;
  await begin();
  client.tapsTwice = false;
  // The text is the message for research that is already running, which a second request would
  // bring up.
  expect([model().getTimeLeft() > 0, client.text().includes("正在修炼中")]).toEqual([true, false]);
});

test("with the card that replaces videos, a double tap uses up one speed-up of research", async () => {
  await client.enterNew("oneHour");
  await client.stopFighting();
  await client.command("Chapters", 36);
  client.onServer((player) => {
    // Only the last research is left. It takes hours.
    for (const { id } of player.rows("t_Research").slice(0, -1))
      researchState(player).levels[id] = Object.keys(player.row("t_ResearchData", id)).length;
  });
  await client.give("Crystal", 1e9);
  await client.comeBack(1);
  await buyWithCoupons(client, ActivityType.Privilege, PrivilegeCardType.k_Ad);
  await client.open(VIEW);
  await begin();
  const button = client.find(VIEW, "btn_video");
  // Taps the middle of the button by its position on the screen, so that both taps hit the same
  // place whatever the window shows by then.
  const place = button.localToGlobal(button.width / 2, button.height / 2);
  for (const _tap of [1, 2]) {
    await client.tapAt(place);
    await client.wait(0.15);
  }
  await client.wait(0.5);
  // One of the five speed-ups is gone, not two, and the research is still running, so its end
  // can't have hidden a second use.
  expect([model().getTimeLeft() > 0, button.text]).toEqual([true, "4/5"]);
});
