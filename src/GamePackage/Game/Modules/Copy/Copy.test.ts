/*
 * Plays the dungeons through the game's windows with a test client, and checks tickets, rewards
 * and which window is open. Each test begins with a fresh player from `beforeEach`, and some then
 * enter another prepared one. Commands and requests set up progress, `killMonsters` and
 * `killHeroes` cut fights short, and the sandbox's faults delay replies or drop the connection.
 * Many expected amounts are read from the config tables, so that a change of the balance doesn't
 * break the tests.
 */
import { beforeEach, describe, expect, test, vi } from "vitest";
import { Dispatcher, ViewManager } from "#core";
import {
  ActivityType,
  BigNumUtil,
  BindManager,
  CopyType,
  DynamicConfigData,
  GameResType,
  ModelManager,
  ModuleId,
  ModuleUtil,
  MoneyType,
  PrivilegeCardType,
  RedManager,
  RollTips,
} from "#game";
import { NetWork } from "#net";
import { createPart } from "#uikit";
import { DAY, playing } from "../../../../../tests/client";
import { BossHealthBar } from "../Battle/BossHealthBar";
import { battleSceneOf, FIGHT_TIMEOUT_SECONDS, killHeroes, killMonsters } from "../Battle/endFightForTests";
import { FightPrizePanel } from "../Battle/FightPrizePanel";
import { buyWithCoupons } from "../Recharge/testing";
import { offeredSkill } from "./Fight/BattleMountCopy";
import { stagePercentLeft } from "./trialStages";

const { Copy1, Copy2, Copy3, Copy4, MountCopy } = CopyType;
const client = playing("oneHour");
/**
 * The life card's grades. The additional ticket is checked after buying all three, while paying
 * for the trial's record is checked with the first alone.
 */
const LIFE_CARD_GRADES = [3, 302, 303];

const tickets = (id: CopyType) => ModelManager.CopyModel.getCopyTimesLeft(id);
const shownLevel = () => client.text("CopyEnterView", "copyEnter.txt_level");
const tapEntry = (
  button: "btn_enter" | "btn_sub" | "btn_add" | "btn_sweep" | "btn_videoEnter" | "checkBox",
) => client.tap("CopyEnterView", `copyEnter.${button}`);

/**
 * Gives each test its own player, `oneHour1`, `oneHour2` and so on, so that tickets used in one
 * test aren't missing in the next.
 */
let players = 0;
beforeEach(async () => {
  // Spies on shared objects such as `NetWork` and `ModuleUtil` would otherwise stay in place for
  // the following tests.
  vi.restoreAllMocks();
  await client.enter(`oneHour${++players}`);
  await client.stopFighting();
});

test("only a win in a dungeon uses a ticket, not leaving or losing, and the next day refills it", async () => {
  // The last argument is the last level won. With 0 the window offers level 1, and there is no
  // level below it to sweep.
  await client.command("Copy", 2, Copy1, 0);
  await client.open("MainUICopyView");
  await client.tap("MainUICopyView", "list_copy.1.btn_enter");
  await client.screen("CopyEnterView");
  expect(client.find("CopyEnterView", "copyEnter.btn_sweep").touchable).toBe(false);

  await tapEntry("btn_enter");
  await client.tap("CopyFightView", "btn_close");
  await tapEntry("btn_enter");
  await killHeroes(client, await client.screen("CopyFightView"));
  await client.screen("CopyFailedView");
  await client.close("CopyFailedView");
  // One fight was left and one lost by now, and both tickets are still there.
  expect(tickets(Copy1)).toBe(2);

  const diamonds = client.money("Diamond");
  await tapEntry("btn_enter");
  const fight = await client.screen("CopyFightView");
  const { mosterId1, mosterId2, mosterId3 } = (await battleSceneOf(client, fight)).battleConfig;
  // Three different monsters, so the "1/3" below counts real changes of the boss.
  expect(new Set([mosterId1, mosterId2, mosterId3].flat()).size).toBe(3);
  expect(client.text("CopyFightView", "txt_bossNum")).toBe("1/3");
  // Stops as soon as the second boss is up, so that the marks can be checked in the middle of the
  // fight.
  await killMonsters(client, fight, () => client.text("CopyFightView", "txt_bossNum") === "2/3");
  const seals = fight.ui.frame.ui.marks.getRows().map((seal) => seal.pageOf("state"));
  expect(seals).toEqual(["done", "ahead", "ahead"]);
  await killMonsters(client, fight);
  await client.tap("AwardShowView", "awardPanel.btn_ok");
  const [prize] = DynamicConfigData.t_Copy[Copy1][1].rewardList;
  // The win takes one of two tickets, moves the window from level 1 to 2, and pays the reward of
  // level 1, the level just won.
  expect([tickets(Copy1), shownLevel(), client.money("Diamond") - diamonds]).toEqual([1, "2", prize.amount]);

  await tapEntry("btn_enter");
  await killMonsters(client, await client.screen("CopyFightView"));
  await client.tap("AwardShowView", "awardPanel.btn_ok");
  await client.wait(0.5);
  // With the second ticket gone the entry window doesn't come back. The dungeon page offers level
  // 3 and the two videos instead.
  expect(client.isSeen("CopyEnterView")).toBe(false);
  expect(client.texts("MainUICopyView", "list_copy.1")).toEqual(
    expect.arrayContaining(["3", "领令牌", "2/2"]),
  );
  // The red dot stands for the videos on offer, so it must vanish the next day when the tickets
  // are back.
  expect(RedManager.getTips("AD_COPY")).toBe(true);

  await client.skip(DAY);
  expect([tickets(Copy1), RedManager.getTips("AD_COPY")]).toEqual([2, false]);
  expect(client.isSeen("MainUICopyView", "list_copy.1.btn_enter")).toBe(true);
});

test("the entry window offers the level after the last one entered, and sweeps the level below the shown one", async () => {
  await client.command("Copy", 2, Copy2, 8);
  await client.open("CopyEnterView", { id: Copy2 });
  expect(shownLevel()).toBe("9");
  // Six taps lead from level 9 down to 3. Entering 3 and leaving it makes the window offer 4 when
  // it is opened again, and sweeping there pays for level 3.
  for (const _ of "123456") await tapEntry("btn_sub");
  await tapEntry("btn_enter");
  await client.tap("CopyFightView", "btn_close");
  await client.close("CopyEnterView");
  await client.open("CopyEnterView", { id: Copy2 });
  expect(shownLevel()).toBe("4");

  const gold = client.money("Gold");
  // Holds back the reply to the sweep, so that the window with the other reward is open before it
  // arrives.
  client.sandbox.game.faults.set({ slow: 300 }, 1000);
  await tapEntry("btn_sweep");
  // The reward for sweeping is shown only when the window with the other reward has closed.
  RollTips.showReward([{ type: GameResType.Money, code: MoneyType.Diamond, amount: 77 }]);
  await client.wait(1);
  expect(client.text("AwardShowView")).toContain("77");
  // The two rewards come one after another, so the button has to be tapped once for each.
  for (const _reward of [1, 2]) await client.tap("AwardShowView", "awardPanel.btn_ok");
  await client.screen("CopyEnterView");
  expect(client.money("Gold") - gold).toBe(DynamicConfigData.t_Copy[Copy2][3].rewardList[0].amount);
  expect(tickets(Copy2)).toBe(1);
});

test("after the last level has been won, the entry window and the dungeon page offer it again", async () => {
  const last = ModelManager.CopyModel.getCopyMaxLevel(Copy1);
  await client.command("Copy", 2, Copy1, last);
  await client.open("MainUICopyView");
  expect(client.text("MainUICopyView", "list_copy.1.txt_lv")).toBe(`${last}`);
  await client.open("CopyEnterView", { id: Copy1 });
  // There is no level `last + 1` to offer, so the number stays at the last one.
  expect(shownLevel()).toBe(`${last}`);
});

/** Taps for the next fight before the server has replied to the first. */
async function winAndGoOn() {
  await tapEntry("btn_enter");
  const fight = await client.screen("CopyFightView");
  // Delays the reply to the win. The delay is taken away again before the next tap, which
  // therefore comes while the win is still unpaid.
  client.sandbox.game.faults.set({ slow: 1500 });
  await killMonsters(client, fight);
  client.sandbox.game.faults.set({ slow: 0 });
  await tapEntry("btn_enter");
}

test("on a slow connection the last ticket of a dungeon can't be used twice", async () => {
  await client.command("Copy", 2, Copy1, 1);
  // Uses one of the day's two tickets, so that the fight below is for the last one.
  await client.request("Copy_Sweep", { id: Copy1, level: 1 });
  await client.open("CopyEnterView", { id: Copy1 });
  await winAndGoOn();
  // The second fight is refused with a message although the first win hasn't been paid yet. Its
  // reward still arrives afterwards, and the count ends at 0, not below.
  expect([client.text().includes("次数不足"), ViewManager.isOpenView("CopyFightView")]).toEqual([
    true,
    false,
  ]);
  await client.screen("AwardShowView");
  expect(tickets(Copy1)).toBe(0);
});

test("a tap before a dungeon win is paid doesn't start the same level again", async () => {
  await client.open("CopyEnterView", { id: Copy2 });
  // Read before the fight, because the window must show exactly one level more once the win is
  // paid.
  const won = Number(shownLevel());
  await winAndGoOn();
  await client.takeReward();
  expect([ViewManager.isOpenView("CopyFightView"), shownLevel()]).toEqual([false, `${won + 1}`]);
});

test("a fight that is won while the connection is lost pays after reconnecting", async () => {
  const fight = await client.open("CopyFightView", { id: Copy2, level: 3 });
  await battleSceneOf(client, fight);
  await client.wait(3);
  client.expectError(/onError/);
  client.sandbox.setFaults({ gone: true }, 3000);
  await client.wait(0.5);
  // Reports the win directly, which makes sure that it falls into the time without a connection.
  Dispatcher.dispatchEvent("battle_onCopyBattleWin", {
    copyId: Copy2,
    bossNum: 1,
    totalHp: "1",
    fight: fight.paramObj!,
  });
  await client.wait(1);
  // The fight window has closed, but both tickets are left, as the win hasn't been paid. The
  // reward and the used ticket follow after reconnecting.
  expect([fight._isClosing, tickets(Copy2)]).toEqual([true, 2]);
  await client.screen("AwardShowView");
  expect(tickets(Copy2)).toBe(1);
});

test("without tickets a video gives one on the dungeon page, or starts the fight in the entry window", async () => {
  // The loop runs once per character, so two sweeps use up both tickets.
  for (const _ of "12") await client.request("Copy_Sweep", { id: Copy3, level: 1 });
  await client.open("MainUICopyView");
  await client.tap("MainUICopyView", "list_copy.3.btn_video");
  await client.tap("CopyConsumeVideoView", "win.btn_video");
  await client.watchVideo();
  await client.until(() => tickets(Copy3) === 1);

  // Spends the ticket from the video, so that the entry window has to offer the second video,
  // shown as "1/2".
  await client.request("Copy_Sweep", { id: Copy3, level: 1 });
  await client.open("CopyEnterView", { id: Copy3 });
  expect(client.text("CopyEnterView", "copyEnter.btn_videoEnter.txt_videoTimes")).toBe("1/2");
  await tapEntry("btn_videoEnter");
  await client.watchVideo();
  await client.screen("CopyFightView");
  expect([ViewManager.isOpenView("CopyEnterView"), ModelManager.CopyModel.saveLevels[Copy3]]).toEqual([
    false,
    undefined,
  ]);
});

test("when a privilege card adds a ticket, the entry window offers the fight instead of a video", async () => {
  for (const _ of "12") await client.request("Copy_Sweep", { id: Copy1, level: 1 });
  // Keeps the part of the window that was opened before the purchase, to prove that the open
  // window changes its page by itself.
  const { copyEnter } = (await client.open("CopyEnterView", { id: Copy1 })).ui;
  expect(copyEnter.pageOf("timesCtrl")).toBe("video");
  await buyWithCoupons(client, ActivityType.Privilege, PrivilegeCardType.k_Monthly);
  expect(copyEnter.pageOf("timesCtrl")).toBe("tickets");
});

test("the boss valleys come first and locked dungeons last, with a text on how to unlock them", async () => {
  await client.enter("tenMinutes");
  await client.open("MainUICopyView");
  expect(client.text("MainUICopyView", "list_copy.1.txt_lock")).toMatch(/个主线任务或通关第\d+关开启$/);
  await client.command("Task", 50);
  await client.wait(1);
  const locks = client
    .find("MainUICopyView", "list_copy")
    .getRows()
    .map((row) => row.pageOf("lockCtrl"));
  // The first row is a boss valley, which stays on top although it is locked. The two open
  // dungeons come next, then the six locked ones.
  expect(locks).toEqual(["locked", "open", "open", ...Array(6).fill("locked")]);
});

test("the way to more war banner points leads to their dungeon, although it isn't among the first rows", async () => {
  await client.enter("everything");
  await client.open("ItemNotEnoughView", { code: MoneyType.Contract, type: GameResType.Money });
  await client.tap("ItemNotEnoughView", "win.list_source.0.btn_go");
  const { list_copy: list } = (await client.screen("MainUICopyView")).ui;
  await client.wait(0.5);
  const row = list
    .getRows()
    .find(({ ui }) => ui.txt_name.text === DynamicConfigData.t_CopyConst[Copy4].name)!;
  const bottom = row.y + row.height;
  // Makes sure that the row lies below the first screen. Otherwise the next check would pass even
  // if the list had never scrolled.
  expect(bottom).toBeGreaterThan(list.height);
  expect(bottom - list.scrollPane!.posY).toBeLessThanOrEqual(list.height);
});

test("the gold from the thief grows with the damage, up to the whole reward", async () => {
  const { battleParam: mode } = await battleSceneOf(
    client,
    await client.open("CopyFightView", { id: Copy2, level: 3 }),
  );
  const [{ amount }] = DynamicConfigData.t_Copy[Copy2][3].rewardList;
  // Each hit takes 5 of 10 parts of the boss's health. The sums are 0.5, 1 and 1.5, and the last
  // one must still show the whole reward, hence the second 1.
  for (const part of [0.5, 1, 1]) {
    mode.onBossSubHp(1, 0, `5${"0".repeat(20)}`, `1${"0".repeat(21)}`);
    expect(client.text("CopyFightView", "txt_goldNum")).toBe(BigNumUtil.bigToStr(amount * part));
  }
});

test.each([
  ["CopyEnterView", Copy2],
  ["CopyTrialEnterView", Copy4],
] as const)("%s counts the additional ticket of a life card that is bought meanwhile", async (view, id) => {
  // Opened before the purchase, so the count has to rise from the usual two tickets to three in a
  // window that is already there.
  await client.open(view, { id });
  await buyWithCoupons(client, ActivityType.Privilege, ...LIFE_CARD_GRADES);
  expect(client.text(view, "copyEnter.btn_enter.costItem")).toBe("3/3");
});

describe("the trial dungeon", () => {
  test("the trial pays even if the hero is defeated, keeps the record, and pays for it without a fight only with the life card", async () => {
    await client.open("CopyTrialEnterView", { id: Copy4 });
    // There is no record yet, so the player is told to fight first.
    await client.tap("CopyTrialEnterView", "copyEnter.btn_wipe");
    expect(client.text()).toContain("挑战试炼机关后即可扫荡");
    const points = client.money("Contract");
    await client.tap("CopyTrialEnterView", "copyEnter.btn_enter");
    const fight = await client.screen("CopyFightView");
    // Lets the hero open two boxes before the defeat, so that there is something to pay for.
    await client.until(() => client.text("CopyFightView", "txt_boxNum") === "2", "the second box", 30);
    await killHeroes(client, fight);
    await client.screen("CopyRewardView");
    await client.wait(0.5);
    // Read from the result instead of assuming 2, as another box may open before the heroes are
    // dead.
    const boxes = client.text("CopyRewardView", "txt_boxNum");
    expect(client.money("Contract") - points).toBe(DynamicConfigData.t_LampTrials[boxes].reward[0].amount);
    await client.tap("CopyRewardView", "btn_ok");
    await client.screen("CopyTrialEnterView");
    expect(client.text("CopyTrialEnterView", "copyEnter.txt_boxNum")).toBe(boxes);

    // The spy has no replacement, so the module really opens and the test can count the calls.
    const open = vi.spyOn(ModuleUtil, "openModule");
    await client.tap("CopyTrialEnterView", "copyEnter.btn_wipe");
    // Without the card the tap leads to the page that sells it, and the remaining ticket isn't
    // touched.
    expect([open.mock.calls.flat(), tickets(Copy4)]).toEqual([[ModuleId.Privilege_Forever], 1]);

    await client.goHome();
    // Without tickets the window offers a video instead. That must lead to the same page, a second
    // call, and not play the video.
    await client.setAmount(DynamicConfigData.t_CopyConst[Copy4].itemId, 0);
    await client.open("CopyTrialEnterView", { id: Copy4 });
    await client.tap("CopyTrialEnterView", "copyEnter.btn_videoWipe");
    expect([open.mock.calls.length, client.isSeen("AdView")]).toEqual([2, false]);
  });

  test("the trial pays for the record again if the player has the card, for a ticket or a video", async () => {
    const { healthValue: damage } = DynamicConfigData.t_LampTrials[1];
    // Sets the record of two boxes by a request, which spares the test a fight.
    await client.request("Copy_GetReward", { id: Copy4, level: 20, damage, num: 2, battleTime: 30_000 });
    await buyWithCoupons(client, ActivityType.Privilege, LIFE_CARD_GRADES[0]);
    await client.setAmount(DynamicConfigData.t_CopyConst[Copy4].itemId, 1);
    await client.open("CopyTrialEnterView", { id: Copy4 });
    // The first round uses the single ticket and the second a video, so the count is 0 after both.
    for (const button of ["btn_wipe", "btn_videoWipe"] as const) {
      await client.tap("CopyTrialEnterView", `copyEnter.${button}`);
      if (button === "btn_videoWipe") await client.watchVideo();
      expect(client.text("CopyRewardView", "txt_boxNum")).toBe("2");
      await client.tap("CopyRewardView", "btn_ok");
      await client.screen("CopyTrialEnterView");
      expect(tickets(Copy4)).toBe(0);
    }
  });

  test("a player who opens another page from the result isn't taken back to the trial", async () => {
    await client.open("CopyRewardView", { reward: [], boxNum: 1, hpNum: "1" });
    await client.open("MainUICopyView");
    expect(client.visibleViews()).toEqual(["MainUIView", "MainUICopyView"]);
    await client.goHome();
  });

  test("the trial's bar shows at most five stages one after another, and ends with what is left of the last", async () => {
    const bar = createPart("BattleScene/StageBar");
    const turn = vi.spyOn(bar, "setPages");
    const { t_LampTrials: stages } = DynamicConfigData;
    // Stage 9 gets twice the health of stage 8, so 1.5 times stage 8's health is three quarters of
    // it. That gives the 75 expected at the end, whatever the config holds.
    const ninth = { ...stages[9], healthValue: `${2 * Number(stages[8].healthValue)}` };
    new BossHealthBar(bar).show(ninth.id, stagePercentLeft(ninth, `${1.5 * Number(stages[8].healthValue)}`));
    await client.wait(1.5);
    // Stage 9 was passed in, yet the bar turns through just five states, 0 to 4.
    expect(turn.mock.calls.flat()).toEqual([0, 1, 2, 3, 4].map((state) => ({ state })));
    expect(bar.value).toBeCloseTo(75, 0);
    bar.dispose();
  });
});

test("one mark below the fight is stamped for each defeated monster, and more than five marks continue on another page", () => {
  const frame = createPart("BattleScene/FightFrame");
  const prize = BindManager.addBind(FightPrizePanel, frame);
  const marks = () => frame.ui.marks.getRows().map((mark) => [mark.text, mark.pageOf("state")]);
  const [first, second] = Object.values(DynamicConfigData.t_BossCopy).map(({ monsterId: [foe] }) => foe);
  // The first monster comes twice. One defeat must stamp its first mark and leave the third one
  // ahead.
  prize.setFoes([first, second, first]);
  prize.markBeaten(first);
  expect(marks().map(([, state]) => state)).toEqual(["done", "ahead", "ahead"]);
  prize.setMilestones([1, 2, 3, 4, 5, 6, 7].map((chest) => ({ text: `${chest}` })));
  // The fifth milestone still belongs to the first page of five. Reaching the sixth turns the
  // page, which then holds just 6 and 7.
  prize.reach(5);
  expect(marks().map(([text]) => text)).toEqual(["1", "2", "3", "4", "5"]);
  prize.reach(6);
  expect(marks()).toEqual([
    ["6", "done"],
    ["7", "ahead"],
  ]);
  frame.dispose();
});

describe("the mount dungeon", () => {
  test("the mount dungeon selects the best of each three offered skills automatically", async () => {
    const fight = await client.open("MountFightView", { id: MountCopy, level: 1 });
    const offers: number[] = Reflect.get((await battleSceneOf(client, fight)).battleParam, "skills");
    await killMonsters(client, fight);
    const quality = (id: number) => offeredSkill(id)?.quality ?? 0;
    // Takes the offers in groups of three: 0 to 2, 3 to 5, up to 15 to 17, which makes six
    // choices. Qualities are compared instead of ids, because two skills of one offer may be
    // equally good.
    const best = [0, 3, 6, 9, 12, 15].map((at) => Math.max(...offers.slice(at, at + 3).map(quality)));
    expect(fight.curSkills.map(quality)).toEqual(best);
    await client.screen("AwardShowView");
    expect(tickets(MountCopy)).toBe(1);
  });

  test("the mount dungeon pauses while the player selects a skill, and continues with a skill or without", async () => {
    await client.open("CopyEnterView", { id: MountCopy });
    // Turns off the automatic selection, or the window for selecting a skill wouldn't open.
    await tapEntry("checkBox");
    await tapEntry("btn_enter");
    const fight = await client.screen("MountFightView");
    const { battleUtil } = await battleSceneOf(client, fight);
    const nextOffer = () => killMonsters(client, fight, () => client.isSeen("MountCopySelectView"));
    await nextOffer();
    const time = battleUtil.getRunTime();
    await client.wait(30);
    // The battle's clock must stand still during the whole wait, not just run slower.
    expect(battleUtil.getRunTime()).toBe(time);
    await client.tap("MountCopySelectView", "btn_cancel");
    await nextOffer();
    const chosen = client.text("MountCopySelectView", "item2.txt_desc");
    await client.tap("MountCopySelectView", "item2");
    await client.tap("MountFightView", "item0");
    expect(client.text("MountFightView", "item0.desc1")).toBe(chosen);
    // The cancelled offer added nothing, so the skill chosen from the second one is the only one,
    // in the first place.
    expect(client.isSeen("MountFightView", "item1")).toBe(false);
  });

  test("the player's choice to select the mount dungeon's skills by hand is kept while the request is pending", async () => {
    await client.open("CopyEnterView", { id: MountCopy });
    client.sandbox.game.faults.set({ slow: 500 }, 1000);
    await tapEntry("checkBox");
    // Changes the level while the request is pending, and the checkbox must not fall back to its
    // old state.
    await tapEntry("btn_sub");
    await client.wait(1.5);
    expect(client.find("CopyEnterView", "copyEnter.checkBox").selected).toBe(false);
  });

  test("the mount dungeon continues without skills if the offers can't be loaded", async () => {
    // Taken before the spy is set. The replacement calls it, and would call itself without end
    // through `NetWork.send`.
    const { send } = NetWork;
    // Swaps the request for the offers for another one, so no offers reach the fight. Other
    // requests go through unchanged.
    vi.spyOn(NetWork, "send").mockImplementation((name, ...rest) =>
      name === "Copy_GetMountCopyRandomSkills"
        ? send("Copy_SetFlag", { id: 0, flag: 0 }, undefined, rest[2])
        : send(name, ...rest),
    );
    const fight = await client.open("MountFightView", { id: MountCopy, level: 1 });
    await killMonsters(client, fight);
    await client.screen("AwardShowView");
    expect(fight.curSkills).toEqual([]);
  });

  test("the mount dungeon is lost when a wave takes too long", async () => {
    await client.command("AddAttr", 3, 1e9);
    await client.open("MountFightView", { id: MountCopy, level: 5 });
    // The test doesn't end this fight itself: the defeat has to come from the wave's own time
    // limit, within 22 seconds.
    await client.until(() => client.isSeen("CopyFailedView"), "the end", 22);
  });
});

describe("dungeons at normal progress, without a tap", () => {
  test.each([Copy1, Copy2, Copy3, MountCopy])("a normal player wins dungeon %i's last level", async (id) => {
    // A separate player for each dungeon, so that one case can't use up or change what the next
    // one needs.
    await client.enter(`everything${id}`);
    await client.stopFighting();
    const fight = await client.open(id === MountCopy ? "MountFightView" : "CopyFightView", {
      id,
      level: 100,
    });
    // Nothing is killed by the test here, so the player's own strength decides. The window closes
    // after a defeat too; the award window below is what proves the win.
    await client.until(() => fight._isClosing, "the fight's end", FIGHT_TIMEOUT_SECONDS);
    await client.screen("AwardShowView");
  });
});
