/*
 * Plays the festival's games through a simulated client and its sandbox server: eggs, caskets, the
 * pass, login rewards, the shop and the end of the event. Tests bring the event, floor and token
 * amounts into a known state, tap the real windows, and then compare model state, owned tokens and
 * open windows. They share one client, which is why they go home first and why delays set in the
 * sandbox have to be limited or taken back. Much depends on timing, so waits are measured against
 * STEP or against the delay of the replies.
 */
import { describe, expect, onTestFinished, test, vi } from "vitest";
import { ActivityMap, ActivityType, ModelManager, ModuleId, ModuleUtil, RedManager } from "#game";
import { host, setHost } from "#host";
import { LUCKY_BAG, TOKEN } from "../../../../../sandbox/features/EventParts/drawTokens";
import { DAY, playing } from "../../../../../tests/client";
import { recordEvents } from "../../../../../tests/recordEvents";
import type { ActFestivalEggModel } from "./ActFestivalEggModel";
import type { ActOpenTreasureModel } from "./ActOpenTreasureModel";
import type { ActOrderModel } from "./ActOrderModel";

const { FestivalAct1, FestivalAct3, EggLottery1, BoxLottery, FestivalWarOrder1 } = ActivityType;
const client = playing("everything");

/** Seconds until an automatic draw's prizes have been shown. */
const STEP = 2;

/**
 * The models are looked up at each use rather than once, because the events they belong to are
 * started inside the tests.
 */
const eggs = () => ModelManager.getActModelByActType(EggLottery1) as ActFestivalEggModel;
const caskets = () => ModelManager.getActModelByActType(BoxLottery) as ActOpenTreasureModel;
const pass = () => ModelManager.getActModelByActType(FestivalWarOrder1) as ActOrderModel;
const args = (type: ActivityType) => ({ activityConfig: ActivityMap.actConfigByActType[type] });

/**
 * The event is started only if it isn't running yet. Floor and hammers are set before the window
 * opens, since the window reads them while it is being built, and the exact number of hammers lets
 * tests compare against fixed amounts.
 */
async function visitFloor(floor: number, hammers: number) {
  await client.goHome();
  if (!ModelManager.ActivityModel.hasActivity(EggLottery1)) await client.command("Activity", FestivalAct1, 2);
  await client.command("EggLottery", 1, floor);
  await client.setAmount(TOKEN.hammer, hammers);
  await client.open("ActEggView", args(EggLottery1));
}

describe("the egg game", () => {
  test("automatic draws go from floor to floor until the player must choose a grand prize", async () => {
    await visitFloor(8, 60);
    await client.tap("ActEggView", "bottom_node.btn_auto_ten");
    await client.until(() => client.isSeen("BoxChoseGiftView"));
    // Floor 10 offers several grand prizes, so the draws that began on floor 8 must stop there and
    // switch themselves off rather than choose for the player.
    expect([eggs().getFloor(), eggs().auto]).toEqual([10, false]);
    // No icon is tapped first: the window opens with the prize of row 1 preselected, and
    // confirming it is enough to make a choice.
    await client.tap("BoxChoseGiftView", "win.btn_ok");
    expect(eggs().mustChoose).toBe(false);
  });

  test.each(["btn_oneKey", "btn_auto_ten"] as const)(
    "after the last floor, %s goes on from the fourth, where all eggs can be smashed at once",
    async (button) => {
      await visitFloor(10, 60);
      await client.tap("ActEggView", "top_node.choseNode");
      await client.tap("BoxChoseGiftView", "win.btn_ok");
      // Smashing all eggs of floor 10 finds its grand prize, so the next draw has to enter a new
      // floor before it can smash anything.
      await client.tap("ActEggView", "bottom_node.btn_oneKey");
      await client.close("ActPrayLotteryRewardView");
      // Counted after floor 10 is finished, so a lower number later can only come from the draw on
      // the new floor.
      const left = client.ownedAmount(TOKEN.hammer);
      await client.tap("ActEggView", `bottom_node.${button}`);
      await client.wait(STEP);
      // The tip says that smashing all eggs opens on floor 4. It must not appear, because canRun
      // skips the floor check once the grand prize is found, and sendDraw makes it after the move
      // to floor 4.
      expect(client.text()).not.toContain("4层开启一键砸蛋");
      // Not exactly 4, because automatic draws may have gone further within the wait.
      expect(eggs().getFloor()).toBeGreaterThanOrEqual(4);
      expect(client.ownedAmount(TOKEN.hammer)).toBeLessThan(left);
    },
  );

  test("after automatic draws have ended with a popup, a single egg costs one hammer, and no more draws follow", async () => {
    await visitFloor(6, 60);
    await client.tap("ActEggView", "bottom_node.btn_auto_ten");
    await client.screen("ActPrayLotteryRewardView");
    await client.close("ActPrayLotteryRewardView");
    await client.wait(STEP);
    // The second visit starts with 20 hammers, so one egg must leave exactly 19.
    await visitFloor(6, 20);
    await client.tap("ActEggView", "egg_node.egg5.btn_touch");
    // Long enough for a leftover automatic draw to spend more hammers, which would make the count
    // drop below 19.
    await client.wait(2 * STEP);
    expect(client.ownedAmount(TOKEN.hammer)).toBe(19);
  });

  test("a player who leaves before or while an egg bursts still sees its prize", async () => {
    for (const [egg, seconds] of [
      ["egg_node.egg1.btn_touch", 0],
      ["egg_node.egg2.btn_touch", 0.3],
    ] as const) {
      await visitFloor(6, 60);
      // With 0 seconds the reply takes 800 ms, so the window closes before it arrives. With 0.3
      // seconds the reply isn't delayed, and the window closes while the egg is bursting.
      client.sandbox.game.faults.set({ slow: seconds ? 0 : 800 }, 3000);
      await client.tap("ActEggView", egg);
      await client.wait(seconds);
      await client.close("ActEggView");
      await client.until(() => client.isSeen("AwardShowView"), "the prize", 3);
      await client.takeReward();
    }
  });

  test("a chosen grand prize counts at once, before the server replies", async () => {
    await visitFloor(5, 60);
    client.sandbox.setFaults({ slow: 800 });
    await client.tap("ActEggView", "top_node.choseNode");
    await client.tap("BoxChoseGiftView", "win.list_icon.2");
    await client.tap("BoxChoseGiftView", "win.btn_ok");
    // Shorter than the 800 ms delay, so the egg is tapped while the choice is still unanswered.
    // getSelectId then has to read it from the pending request; otherwise the tap would open the
    // choice again.
    await client.wait(0.3);
    await client.tap("ActEggView", "egg_node.egg3.btn_touch");
    await client.wait(STEP);
    // Places in the list start at 0, so list_icon.2 is the third prize, whose row id is 3.
    expect([eggs().getSelectId(), client.isSeen("BoxChoseGiftView")]).toEqual([3, false]);
    // The delay was set without a time limit and would slow down the tests that follow.
    client.sandbox.setFaults({ slow: 0 });
  });

  test("automatic draws end if the request never reaches the server", async () => {
    await visitFloor(6, 60);
    client.sandbox.game.freeze();
    await client.tap("ActEggView", "bottom_node.btn_auto_ten");
    await client.tap("ActEggView", "egg_node.egg3.btn_touch");
    // The tapped egg gets a message that automatic draws are running, and no draw of its own.
    expect([eggs().auto, client.text()]).toEqual([true, expect.stringContaining("正在自动抽奖中")]);
    // The wait has to outlast the time after which an unanswered request is given up. Its failure
    // ends the automatic draws, and no hammer is spent.
    await client.wait(14);
    expect([eggs().auto, client.ownedAmount(TOKEN.hammer)]).toEqual([false, 60]);
  });
});

test("automatic draws open caskets until the keys are used up", async () => {
  await client.goHome();
  await client.command("Activity", FestivalAct3, 2);
  // Ten keys open all nine caskets, and one is left over. It could pay for new caskets, but then no key would remain to
  // open one.
  for (const [keys, left] of [
    [10, 1],
    [6, 0],
  ]) {
    await client.goHome();
    await client.setAmount(TOKEN.key, keys);
    await client.open("ActOpenTreasureView", args(BoxLottery));
    await client.tap("ActOpenTreasureView", "bottom_node.btn_auto_ten");
    await client.tap("ActTreasureAutoView", "win.btn_downReward2");
    await client.tap("ActTreasureAutoView", "win.btn_refreshOrGet");
    await client.until(() => client.ownedAmount(TOKEN.key) === left);
    // Reaching the expected number of keys isn't enough; the draws must also have stopped there
    // and not spend another one.
    await client.wait(2 * STEP);
    expect([caskets().auto, client.ownedAmount(TOKEN.key)]).toEqual([false, left]);
  }

  // Two quick taps buy new caskets only once, because the player hasn't seen the first ones yet.
  await client.close("ActPrayLotteryRewardView");
  for (const keys of [5, 1]) {
    await client.setAmount(TOKEN.key, keys);
    client.tapsTwice = true;
    await client.tap("ActOpenTreasureView", "bottom_node.btn_refresh");
    client.tapsTwice = false;
    await client.wait(0.5);
    // New caskets cost one key. Starting with a single key, a second purchase would find none left
    // and open ItemNotEnoughView.
    expect([client.ownedAmount(TOKEN.key), client.isSeen("ItemNotEnoughView")]).toEqual([keys - 1, false]);
  }

  // If two caskets are opened before the first reply arrives, each prize is shown once, at its own casket.
  await client.goHome();
  await client.setAmount(TOKEN.key, 9);
  await client.open("ActOpenTreasureView", args(BoxLottery));
  await client.tap("ActOpenTreasureView", "bottom_node.btn_refresh");
  const shown = recordEvents("ActEggView_reward", (_type, opened) => opened.map(({ id }) => id));
  client.sandbox.setFaults({ slow: 500 }, 3000);
  await client.tap("ActOpenTreasureView", "egg_node.egg1.btn_touch");
  await client.tap("ActOpenTreasureView", "egg_node.egg2.btn_touch");
  await client.until(() => shown.length === 2);
  // Two separate lists show that the replies weren't merged and that neither prize was repeated.
  expect(shown).toEqual([[1], [2]]);

  // An activity type of the festival is the same number as this module's id. The module must still open its own window.
  await client.goHome();
  ModuleUtil.openModule(ModuleId.BackDecoration);
  await client.screen(ModuleId.BackDecoration.view as "BagView");
});

test("automatic opening doesn't spend the last key on new caskets, but can open more of the present ones", async () => {
  await client.goHome();
  await client.command("Activity", FestivalAct3, 2);
  await client.open("ActOpenTreasureView", args(BoxLottery));
  const hasFoundGreat = () =>
    caskets()
      .getRewardList()
      .some(({ isFound, isGreat }) => isFound && isGreat);
  const closed = () =>
    caskets()
      .getRewardList()
      .filter(({ isFound }) => !isFound).length;
  // Prizes are random, so this repeats until the great prize is found while at least one casket is
  // still closed. If a round opens the last casket, new ones are bought and the search starts
  // again.
  while (!hasFoundGreat() || closed() === 0) {
    await client.setAmount(TOKEN.key, 20);
    if (closed() === 0) caskets().sendRefresh();
    await client.wait(0.5);
    caskets().openAll(false);
    await client.wait(0.5);
  }
  await client.goHome();
  await client.takeReward();
  await client.setAmount(TOKEN.key, 1);
  await client.open("ActOpenTreasureView", args(BoxLottery));
  const before = closed();
  await client.tap("ActOpenTreasureView", "bottom_node.btn_auto_ten");
  await client.tap("ActTreasureAutoView", "win.btn_refreshOrGet");
  await client.wait(STEP);
  // With the great prize found, going on would mean buying new caskets, and the only key would be
  // gone before one could be opened. Nothing may be spent.
  expect([client.ownedAmount(TOKEN.key), closed()]).toEqual([1, before]);
  await client.close("ItemNotEnoughView");
  // This option lets the opening go on with the caskets that are still closed, so the last key now
  // opens one of them.
  await client.tap("ActTreasureAutoView", "win.btn_downReward2");
  await client.tap("ActTreasureAutoView", "win.btn_refreshOrGet");
  await client.wait(STEP);
  expect([client.ownedAmount(TOKEN.key), closed()]).toEqual([0, before - 1]);
});

test("giving lucky bags away is progress in the festival pass, and a newly bought track pays all steps already reached", async () => {
  await client.goHome();
  await client.command("Activity", FestivalAct1, 2);
  await client.setAmount(LUCKY_BAG, 12);
  await client.open("ActOrderView", args(FestivalWarOrder1));
  await client.tap("ActOrderView", "win.btn_send");
  await client.tap("OnSaleBuyItemView", "btn_ok");
  // Twelve bags given away count as 12 in the pass, one for each bag.
  expect([client.text("ActOrderView", "win.txt_lv"), client.ownedAmount(LUCKY_BAG)]).toEqual(["12", 0]);
  await client.tap("ActOrderView", "win.list_task.1.item0.cell");
  await client.takeReward();
  await client.tap("ActOrderView", "win.list_task.0.item1.lock");
  await client.until(() => pass().getIdIsBuy(1));
  await client.tap("ActOrderView", "win.list_task.0.item1.cell");
  await client.takeReward();
  // The tap on the first step of track 1 also paid the second, so that track has caught up with
  // track 0 at 2. Track 2 hasn't been bought and stays at 0.
  expect([0, 1, 2].map((track) => pass().getIdLv(track))).toEqual([2, 2, 0]);

  // A player without lucky bags is sent to the festival's tasks, which give more of them. This also works while no
  // other main event runs.
  await client.command("Activity", ActivityType.Dunhuang, 3);
  await client.tap("ActOrderView", "win.btn_send");
  await client.tap("ItemNotEnoughView", "win.list_source.0.btn_go");
  await client.close("ActTaskView");
});

test("a login is stamped on the card below an event's tasks, and a tap on the stamp claims its reward", async () => {
  await client.goHome();
  if (!ModelManager.ActivityModel.hasActivity(FestivalAct1))
    await client.command("Activity", FestivalAct1, 2);
  // Coming back a day later counts as a new login, which is what puts a stamp on the card.
  await client.comeBack(DAY);
  await client.open("ActTaskView", args(ActivityType.ActivityTask1));
  const before = client.ownedAmount(TOKEN.hammer);
  await client.tap("ActTaskView", "win.card.list_day.0");
  await client.takeReward();
  expect(client.ownedAmount(TOKEN.hammer)).toBe(before + 5);
});

// Both texts name the same moment, 16:00 UTC on June 1, when the second day begins at midnight in
// UTC+8. At UTC+8 that is June 2, so the date is enough; at UTC+1 it is 17:00 on June 1, so the
// hour is added.
test.each([
  [8, "6.2可领"],
  [1, "6.1\n17:00可领"],
])("at UTC+%i, the second day's login reward says %s", async (hoursFromUtc, words) => {
  const home = host;
  // Registered before the host is replaced, so the real one returns even if the test fails.
  onTestFinished(() => setHost(home));
  setHost({ ...home, hoursFromUtc: () => hoursFromUtc });
  await client.goHome();
  if (!ModelManager.ActivityModel.hasActivity(FestivalAct3))
    await client.command("Activity", FestivalAct3, 2);
  // Months count from 0 in Date.UTC, so 5 is June.
  vi.spyOn(ModelManager.ActivityModel, "getRealStartMs").mockReturnValue(Date.UTC(2026, 5, 1));
  const { ui } = await client.open("ActLoginRewardView", args(ActivityType.LoginReward));
  expect(ui.win.ui.list_gift.getRows()[1].ui.ledge.ui.txt_desc.text).toBe(words);
});

test("the festival shop's red dot is lit once the player has earned enough of its currency", async () => {
  const isLit = () => RedManager.getTips("V_ACTIVITY_77");
  await client.goHome();
  // Emptied before the event starts, so the dot can't be lit by currency left from earlier.
  await client.setAmount("FestivalAct1", 0);
  await client.command("Activity", FestivalAct1, 2);
  expect(isLit()).toBe(false);
  await client.give("FestivalAct1", 200);
  await client.wait(STEP);
  expect(isLit()).toBe(true);
});

test("when a festival ends, its windows close and its red dot goes out", async () => {
  await client.goHome();
  await client.command("Activity", FestivalAct1, 2);
  await client.open("ActMainView", args(FestivalAct1));
  await client.tap("ActMainView", "place.btn_gift1");
  await client.screen("ActGiftView");
  // Checked while the event runs, so that the dark dot at the end proves a change.
  expect(RedManager.getTips("V_ACTIVITY_63")).toBe(true);
  await client.command("Activity", FestivalAct1, 3);
  await client.wait(STEP);
  expect([client.isSeen("ActGiftView"), client.isSeen("ActMainView")]).toEqual([false, false]);
  expect(RedManager.getTips("V_ACTIVITY_63")).toBe(false);
});
