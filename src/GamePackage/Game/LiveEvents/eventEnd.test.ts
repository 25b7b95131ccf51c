/*
 * Checks what the player sees when an event ends while its windows are open. The first table opens
 * a window of a running event, ends the event by command, and expects one notice and then nothing
 * but the home screen. The second ends the event while freshly drawn prizes are shown, and expects
 * the event's window to stay until the player has closed them. The tests share one client, so they
 * make sure that the event is running before they open its window.
 */
import { expect, test } from "vitest";
import { ActivityMap, ActivityType, DynamicConfigData, ModelManager } from "#game";
import { TOKEN } from "../../../../sandbox/features/EventParts/drawTokens";
import { playing } from "../../../../tests/client";

const client = playing("everything");
const {
  Dunhuang,
  FestivalAct1,
  FestivalAct3,
  EggLottery1,
  BoxLottery,
  NewFirstRecharge,
  PrayLottery1,
  SelectBuy,
} = ActivityType;

const RESULT = "ActPrayLotteryRewardView";

const open = (view: "ActEggView" | "ActOpenTreasureView" | "ActTreasureView", type: ActivityType) =>
  client.open(view, { activityConfig: ActivityMap.actConfigByActType[type] });

test.each([
  {
    what: "a great prize to choose",
    event: FestivalAct1,
    async visit() {
      await client.command("EggLottery", 1, 5);
      await open("ActEggView", EggLottery1);
      await client.tap("ActEggView", "top_node.choseNode");
      await client.screen("BoxChoseGiftView");
    },
  },
  {
    what: "a run about to begin",
    event: FestivalAct3,
    async visit() {
      await client.setAmount(TOKEN.key, 9);
      await open("ActOpenTreasureView", BoxLottery);
      await client.tap("ActOpenTreasureView", "bottom_node.btn_auto_ten");
      await client.screen("ActTreasureAutoView");
    },
  },
  {
    what: "a pack to fill",
    event: SelectBuy,
    async visit() {
      await client.open("DayBuyView");
      await client.tap("DayBuyView", "win.list_task.1.list_chose.0.btn_touch");
      await client.screen("DayBuyChoseGiftView");
    },
  },
  {
    what: "the offer of a first purchase",
    event: NewFirstRecharge,
    async visit() {
      await client.open("FirstRechargeNewGiftView");
    },
  },
  {
    what: "its tasks",
    event: Dunhuang,
    async visit() {
      await open("ActTreasureView", Dunhuang);
      await client.tap("ActTreasureView", "win.btn_activity");
      await client.screen("ActTreasureTaskView");
    },
  },
])("an event that ends closes $what, and tells the player once", async ({ event, visit }) => {
  // The command's last argument is 2 to start the event and 3, further down, to end it.
  if (!ModelManager.ActivityModel.hasActivity(event)) await client.command("Activity", event, 2);
  await client.wait(1);
  while (client.isSeen("AwardShowView")) await client.takeReward();
  await visit();
  await client.command("Activity", event, 3);
  // Splitting gives one part more than the text has occurrences, so two parts mean that the notice
  // is shown exactly once. If two windows both reported the end, there would be three.
  expect(client.text().split(DynamicConfigData.Desc.common_txt2)).toHaveLength(2);
  if (client.isSeen("AlertView")) await client.tap("AlertView", "yesBtn");
  await client.wait(3);
  while (client.isSeen("AwardShowView")) await client.takeReward();
  expect(client.visibleViews()).toEqual(["MainUIView"]);
});

test.each([
  ["ActTreasureView", Dunhuang, "win.btn_ten", TOKEN.hunt],
  ["ActPrayLotteryView", PrayLottery1, "bottom_node.btn_ten", TOKEN.wish],
] as const)(
  "if an event ends just after a draw, %s closes only when the player has read what they have won",
  async (view, type, button, token) => {
    await client.enterNew("everything");
    await client.stopFighting();
    await client.command("Activity", type, 2);
    await client.setAmount(token, 50);
    await client.open(view, { activityConfig: ActivityMap.actConfigByActType[type] });
    // View and button come from a table of different pairs, so their types can't be matched here;
    // plain strings take the place of the checked paths.
    await client.tap<string, string>(view, button);
    await client.screen(RESULT);
    await client.wait(1);
    await client.command("Activity", type, 3);
    await client.wait(1);
    // The event is already over, but neither window may have closed yet. Only closing the prizes
    // lets the notice appear that the next lines confirm.
    expect(client.visibleViews()).toEqual([view, RESULT]);
    await client.close(RESULT);
    await client.tap("AlertView", "yesBtn");
    await client.wait(1);
    expect(client.isSeen(view)).toBe(false);
  },
);
