/*
 * Drives a simulated player through the battle passes and checks levels, rewards, red dots, tabs
 * and purchases. One client serves all tests: requests and taps go through it, while `onServer`
 * changes the player's state on the server, so that the models show what they make of the
 * resulting data. Tests that call `enterNew` begin with a player of their own. The test about
 * daily tasks doesn't, and needs the pass that the test before it has unlocked, so these two must
 * stay in this order.
 */
import { expect, onTestFinished, test } from "vitest";
import { ActivityType, DynamicConfigData, ModelManager, ModuleId, ModuleUtil, RedManager } from "#game";
import { grant, increaseCounter, moneyAmount } from "#rules";
import { fastForwardTo } from "../../../../../sandbox/servers/core/playerSetup";
import { DAY, playing } from "../../../../../tests/client";
import { stage } from "../../../../main/stage";
import { BOSS_FIGHT_ID_OFFSET } from "../Chapter/sharedWithServer";

const client = playing("oneHour");
/**
 * The red dots are named after the numbers of these types: 15 is the pass for chapters, 12 the one
 * with tasks.
 */
const { ChapterWarOrder, WarOrder } = ActivityType;

test("rewards of a battle pass are claimed once, and a pass bought late also pays the thresholds already reached", async () => {
  await client.stopFighting();
  await client.command("Chapters", 60);
  await client.comeBack();
  ModuleUtil.openModule(ModuleId.WarOrderActivity);
  const window = await client.screen("WarOrderActivityView");
  const { record } = ModelManager.WarOrderActivityModel.getMo(ChapterWarOrder)!;
  expect(record?.commonLevel).toBe(0);
  // Sends the request without the button, because the view doesn't send it when nothing is left to
  // claim. Only this way does the server's refusal show.
  const claim = () =>
    client.request("Activity_ChapterWarOrder_GetLevelReward", { activityType: ChapterWarOrder });
  await client.tap("WarOrderActivityView", "btn_getReward");
  await client.takeReward();
  await expect(claim()).rejects.toThrow("ChapterWarOrder_LevelRewardCanNotGet");
  expect(RedManager.getTips("V_ACTIVITY_15_REWARD")).toBe(false);

  // After the free rewards were claimed, the premium track can still be bought.
  expect(ModelManager.WarOrderActivityModel.getTabs()).toHaveLength(3);
  await client.give("Coupon", 68);
  // Read before the purchase, so that the later comparison covers everything that the premium
  // track pays.
  const diamonds = client.money("Diamond");
  await client.request("Activity_OneSalePurchaseGift", { rechargeType: ChapterWarOrder, id: 1, amount: 1 });
  expect(window.ui.buycmp.text).toBe("已购买");
  // The fallen lock takes no taps that are meant for the rewards under it.
  expect(window.ui.scroll.ui.btn_lock.touchable).toBe(false);
  // The same button works again: `isSenior` is now set while `seniorLevel` is still behind the
  // reached threshold, so `getIsHaveReward` is true although the free track is fully claimed.
  await client.tap("WarOrderActivityView", "btn_getReward");
  await client.takeReward();
  expect(client.money("Diamond")).toBeGreaterThan(diamonds);
  // The first edition is completed, so the window now starts with the second one.
  expect(ModelManager.WarOrderActivityModel.getTabs().map(({ title }) => title)).toEqual([
    "61至120关",
    "121关起",
  ]);
  await client.close("WarOrderActivityView");
});

test("a chapter won while a battle pass is open counts there at once, also in the list of passes, and unlocks the next edition", async () => {
  await client.enterNew("oneHour");
  await client.stopFighting();
  await client.onServer((player) => fastForwardTo(player, 58));
  await client.comeBack();
  await client.stopFighting();
  await client.open("ActivityEnterView", { page: "WarOrderMainView" });
  await client.tap("WarOrderMainView", "list_info.1");
  const { ui } = await client.screen("WarOrderActivityView");
  // Claims what is already due, so that the red dot can only light up again through the chapter
  // won below.
  await client.tap("WarOrderActivityView", "btn_getReward");
  await client.takeReward();
  const isLit = () => RedManager.getTips("V_ACTIVITY_15_REWARD");
  expect(isLit()).toBe(false);
  // Pairs the progress text in the window's head with the lock page of the second tab, so that one
  // comparison shows whether both were redrawn.
  const shown = () => [ui.head.ui.txt_reached.text, ui.tabBar.getRows()[1].pageOf("lock")];
  expect(shown()).toEqual(["已到第59关", "locked"]);
  const isPassNew = () => RedManager.getTips("V_ACTIVITY_12_BUY");
  expect(isPassNew()).toBe(false);
  // Reports the victory straight to the server without playing the fight. The boss fight's id is
  // the chapter's `monsterFight` plus the shared offset.
  const won = await client.request("Chapter_EndChapter", {
    fightId: DynamicConfigData.t_Chapter[59].monsterFight + BOSS_FIGHT_ID_OFFSET,
    result: 1,
    battleTime: 60_000,
    startBattleTime: 0,
  });
  // The request bypassed the game's own fight code, so its answer has to be handed to the model
  // here. Otherwise the client would still count 59 chapters.
  ModelManager.ChapterModel.setProgress(won);
  await client.wait(0.1);
  // A tab is locked while the progress is below its `limitLv`. The second edition needs 60, so it
  // is locked at 59 and opens at 60, without the window being opened anew.
  expect([shown(), isLit()]).toEqual([["已到第60关", "open"], true]);
  await client.until(isPassNew, "the badge of the pass that this chapter unlocks");
  await client.close("WarOrderActivityView");
  expect(client.text("WarOrderMainView", "list_info")).toContain("已到第60关");
  await client.goHome();
});

// Goes on with the player of the previous test, whose last chapter unlocked this pass. With a new
// player, `taskData` might not have arrived.
test("finished tasks raise the level of a battle pass, even if unclaimed at midnight, until its period ends", async () => {
  const model = ModelManager.WarOrderModel;
  const openChest = () => client.onServer((player) => increaseCounter(player, "OpenFlyBox", 1));
  const claimTasks = () =>
    client.request("Activity_WarOrder_GetTaskReward", { activityType: WarOrder, taskId: 0 });
  expect({ level: model.taskData?.level, exp: model.taskData?.exp }).toEqual({ level: 0, exp: 0 });
  // Part of the first day is over.
  expect(model.getLeftTime()).toMatch(/^29天/);
  // Finished premium tasks light no red dot for a player who hasn't bought the pass.
  await client.onServer((player) => increaseCounter(player, "FurnaceSellEquip", 100));
  await client.wait(0.1);
  expect(RedManager.getTips("V_ACTIVITY_12_TASK")).toBe(false);
  await openChest();
  await claimTasks();
  expect(model.taskData?.exp).toBe(20);
  // The counter hasn't risen since the last claim, so no finished task is left.
  await expect(claimTasks()).rejects.toThrow("WarOrder_TaskNotFinish");
  await client.skip(DAY);
  // This task is left unclaimed on purpose. The next midnight has to credit its 20 experience,
  // which makes 20 + 20 = 40.
  await openChest();
  await client.skip(DAY);
  expect(model.taskData?.exp).toBe(40);

  await client.onServer((player) => void grant(player, [moneyAmount("WarOrderExp", 1500)], "Test_Panel"));
  // Together with the two days skipped above, 28 days have passed. The pass runs for 30, so it is
  // still open, but near its end.
  await client.skip(26 * DAY);
  const level = model.taskData?.level ?? 0;
  expect(level).toBeGreaterThan(4);
  expect(RedManager.getTips("V_ACTIVITY_12_REWARD")).toBe(true);
  await client.open("WarOrderView");
  // The pane is kept in a variable, because its position is compared again after the level has
  // risen and after the period has ended.
  const scrollPane = client.find("WarOrderView", "scroll.rewardList").scrollPane;
  const posY = scrollPane?.posY ?? 0;
  expect(posY).toBeGreaterThan(0);
  // The scroll moves to the newly reached level.
  await client.onServer((player) => void grant(player, [moneyAmount("WarOrderExp", 100)], "Test_Panel"));
  await openChest();
  await claimTasks();
  await client.until(() => scrollPane!.posY > posY);
  // Left open across the end of the period, to check that the window closes by itself.
  await client.open("WarOrderAdvancedView", { atype: WarOrder });
  // 28 + 2 = 30 days, so a new period begins and the level starts again from 0.
  await client.skip(2 * DAY);
  // Its rewards can no longer be bought.
  expect(client.isSeen("WarOrderAdvancedView")).toBe(false);
  expect({ ...model.taskData, records: {} }).toMatchObject({ level: 0, commonLevel: 0 });
  await client.until(() => scrollPane?.posY === 0, "the scroll to return to its start");
  // The end of the period also leaves a mail about its settlement.
  await client.open("EmailView");
  expect(client.text()).toContain("历练战令结算");
});

test("after buying a battle pass, red dots show the tasks and levels whose rewards are now available", async () => {
  await client.enterNew("oneHour");
  await client.stopFighting();
  await client.onServer((player) => fastForwardTo(player, 60));
  await client.comeBack();
  await client.stopFighting();
  await client.onServer((player) => {
    grant(player, [moneyAmount("WarOrderExp", 300)], "Test_Panel");
    increaseCounter(player, "OpenFlyBox", 1);
  });
  // Tasks come first, because their experience can raise the level. In the opposite order, a newly
  // reached level could stay unclaimed and keep its red dot lit.
  const claim = async () => {
    await client.request("Activity_WarOrder_GetTaskReward", { activityType: WarOrder, taskId: 0 });
    await client.request("Activity_WarOrder_GetLevelReward", { activityType: WarOrder, type: 0, level: 0 });
    await client.takeReward();
  };
  const redDots = async () => {
    await client.wait(0.1);
    return [RedManager.getTips("V_ACTIVITY_12_TASK"), RedManager.getTips("V_ACTIVITY_12_REWARD")];
  };
  await claim();
  await client.onServer((player) => increaseCounter(player, "FurnaceSellEquip", 100));
  // The finished premium task isn't available without the purchase, and `seniorLevel` doesn't
  // count until then, so both dots stay dark.
  expect(await redDots()).toEqual([false, false]);
  await client.give("Coupon", 68);
  await client.request("Activity_OneSalePurchaseGift", { rechargeType: WarOrder, id: 1, amount: 1 });
  // Nothing was earned in between. The purchase alone makes the finished premium task available
  // and lets `seniorLevel` count as behind the level.
  expect(await redDots()).toEqual([true, true]);
  await claim();
  expect(await redDots()).toEqual([false, false]);
});

test("the scroll of a battle pass fits the screen's height, also after the device is rotated", async () => {
  // The stage is shared, so its usual size is restored even if an expectation fails.
  onTestFinished(() => stage.fit(720, 1280));
  await client.enterNew("everything");
  const { ui } = await client.open("WarOrderPataView");
  const lengthOn = async (height: number) => {
    stage.fit(720, height);
    await client.wait();
    return ui.scroll.ui.sheet.height;
  };
  const usual = await lengthOn(1280);
  expect(await lengthOn(1560)).toBeGreaterThan(usual);
  // Returning to the first height must give exactly the first length, so that repeated rotations
  // don't add up.
  expect(await lengthOn(1280)).toBe(usual);
});

test("a treasure received as an item counts in its battle pass at once", async () => {
  await client.enterNew("oneHour");
  await client.stopFighting();
  await client.onServer((player) => fastForwardTo(player, 102));
  await client.comeBack();
  await client.stopFighting();
  const { CollectionModel: treasures, TreasureFundModel } = ModelManager;
  const activityType = ActivityType.CollectionWarOrder;
  const isLit = () => RedManager.getTips(`V_ACTIVITY_${activityType}_REWARD`);
  // Claims waiting rewards first, as the dot has to be dark before the treasure arrives.
  if (isLit()) await client.request("Activity_ChapterWarOrder_GetLevelReward", { activityType });
  const total = () => treasures.getAllCollectTotalLevel();
  const steps = TreasureFundModel.getMo(activityType)!.getLevelConfigs();
  const next = steps.find(({ chapter }) => chapter > total())!.chapter;
  await client.setAmount("Spade", 1e12);
  // Stops one level short of the next threshold. If that is 30, the loop ends at 29, and the first
  // level of a new treasure makes it 30.
  while (total() < next - 1) {
    const before = total();
    const [lowest] = Object.values(treasures.collectData).sort((one, other) => one.level - other.level);
    treasures.reqLevelUp(lowest.id);
    // Without this wait, the loop would read the old total and request the same level again.
    await client.until(() => total() > before, "the treasure's next level");
  }
  expect(isLit()).toBe(false);
  // It must be a treasure that the player doesn't own yet, since only a new one adds an entry with
  // a level of its own.
  const missing = Object.values(treasures.collectConfig).find((row) => !treasures.collectData[row.id])!;
  await client.give(missing.itemId);
  await client.wait(0.1);
  expect([total(), isLit()]).toEqual([next, true]);
});

test("a double tap that buys a battle pass doesn't say that it is sold out", async () => {
  await client.enterNew("everything");
  await client.open("LevelWarOrderView");
  // Applies to every tap of the shared client, so it is switched off right after the one tap that
  // needs it.
  client.tapsTwice = true;
  await client.tap("LevelWarOrderView", "buycmp");
  client.tapsTwice = false;
  await client.wait(0.5);
  expect([client.text("LevelWarOrderView", "buycmp"), client.text()]).toEqual([
    "已购买",
    expect.not.stringContaining("已售罄"),
  ]);
});
