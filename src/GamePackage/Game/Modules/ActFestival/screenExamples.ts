/*
 * Describes how to bring each festival window into a state worth showing, with a test client that
 * plays against the game. An example prepares the player in `before`, opens its window with `args`
 * or through `open`, and may play on in `after`. The helpers at the top build the common cases,
 * and bigger ones wrap the `before` of smaller ones, so the event is running before anything is
 * claimed or opened in it.
 */
import { ViewManager } from "#core";
import { ActivityMap, ActivityType, ModelManager } from "#game";
import { type ClientDriver, DAY } from "../../../../../tests/driver/ClientDriver";
import type { ActOpenTreasureModel } from "./ActOpenTreasureModel";

/**
 * `type` is the festival that gets started, while `shown` is the activity whose configuration the
 * window receives. They differ for windows that belong to a part of the festival, such as its egg
 * game.
 */
const { FestivalAct1, FestivalAct2, FestivalAct3, FestivalWarOrder1, EggLottery1, BoxLottery } = ActivityType;

/** `itemCount`: of hammers, keys and bags each. */
const during = (type: ActivityType, shown = type, itemCount = 37) => ({
  player: "everything" as const,
  before: async (client: ClientDriver) => {
    await client.command("Activity", type, 2);
    for (const token of [58003, 58004, 58005]) await client.give(token, itemCount);
  },
  // A function, so that the configuration is looked up when the window needs it and not when this
  // module loads.
  args: () => ({ activityConfig: ActivityMap.actConfigByActType[shown] }),
});

/**
 * Four days are passed in two halves with a claim between them. What the first two returns earned
 * is requested before the last two add further progress, so the window can show both claimed and
 * newly earned rewards.
 */
const afterFourLogins = (example: ReturnType<typeof during>) => ({
  ...example,
  before: async (client: ClientDriver) => {
    await example.before(client);
    for (const _ of [1, 2]) await client.comeBack(DAY);
    await client.request("Activity_PrayLottery_GetTaskReward", {
      activityType: ActivityType.ActivityTask1,
      id: 0,
    });
    for (const _ of [3, 4]) await client.comeBack(DAY);
  },
});

/**
 * `before` is listed after the spread and thereby replaces the one from `during`; it calls that
 * one first because the floor is set within a running event.
 */
const eggsOn = (floor: number) => {
  const example = during(FestivalAct1, EggLottery1);
  return {
    ...example,
    before: async (client: ClientDriver) => {
      await example.before(client);
      await client.command("EggLottery", 1, floor);
    },
  };
};

/**
 * The game queues this popup when the event starts, and `getLoginInfo` returns nothing until it has left the queue. In
 * screen examples, queued popups don't open by themselves.
 */
export const openLoginPopup = (type: ActivityType) => async (client: ClientDriver) => {
  // Gives undefined while the model or its popup information is missing, which keeps `until`
  // waiting.
  const findLoginPopup = () => ModelManager.getActModelByActType(type)?.getLoginInfo?.();
  const { view, args } = await client.until(findLoginPopup, "the event's login popup");
  ViewManager.openByName(view, args);
};

/**
 * Gives no items, since the popup only announces the event.
 */
const loginPopupExample = (type: ActivityType) => ({
  player: "everything" as const,
  before: (client: ClientDriver) => client.command("Activity", type, 2),
  open: openLoginPopup(type),
});

export default {
  ActMainView: during(FestivalAct1),
  "ActMainView:autumn": during(FestivalAct2),
  "ActMainView:snow": during(FestivalAct3),
  "ActivityInfoView:festival": {
    player: "everything",
    before: (client) => client.command("Activity", FestivalAct1, 2),
  },
  "ActLoginView:river": loginPopupExample(FestivalAct1),
  "ActLoginView:autumn": loginPopupExample(FestivalAct2),
  "ActLoginView:snow": loginPopupExample(FestivalAct3),
  ActGiftView: during(FestivalAct1, ActivityType.ActivityGift1),
  ActTaskView: during(FestivalAct2, ActivityType.ActivityTask2),
  "ActTaskView:fourLogins": afterFourLogins(during(FestivalAct1, ActivityType.ActivityTask1)),
  ActLoginRewardView: during(FestivalAct3, ActivityType.LoginReward),
  /** The third day's reward can still be claimed. Claiming today's again needs a purchase. */
  "ActLoginRewardView:underWay": {
    ...during(FestivalAct3, ActivityType.LoginReward),
    // Three returns lead to the fourth day. Days 1, 2 and 4 are then claimed, which leaves day 3
    // open.
    before: async (client: ClientDriver) => {
      await during(FestivalAct3).before(client);
      for (const _ of [1, 2, 3]) await client.comeBack(DAY);
      for (const day of [1, 2, 4]) {
        await client.request("Activity_LoginReward_GetRewards", {
          activityType: ActivityType.LoginReward,
          day,
        });
        // Each claim brings up a reward that has to be taken before the next request.
        await client.takeReward();
      }
    },
  },
  ActOrderView: during(FestivalAct1, FestivalWarOrder1),
  "ActOrderView:walked": {
    ...during(FestivalAct1, FestivalWarOrder1),
    // The claim sits between two gains: 22 are used and the level rewards fetched, then 6 more are
    // used. So the window shows progress of 28 with the claims made at 22.
    after: async (client) => {
      await client.request("Activity_FestivalWarOrder_AddExp", {
        activityType: FestivalWarOrder1,
        useAmount: 22,
      });
      await client.request("Activity_FestivalWarOrder_GetLevelReward", { activityType: FestivalWarOrder1 });
      await client.takeReward();
      await client.request("Activity_FestivalWarOrder_AddExp", {
        activityType: FestivalWarOrder1,
        useAmount: 6,
      });
    },
  },
  ActEggView: during(FestivalAct1, EggLottery1),
  "ActEggView:autumn": during(FestivalAct2, ActivityType.EggLottery2),
  "ActEggView:nine": {
    ...eggsOn(4),
    // The short wait skips the start of the animation. Eight frames at 0.12 seconds then span 0.84
    // seconds, which takes in the burst and the prize's appearance.
    after: async (client) => {
      await client.tap("ActEggView", "egg_node.egg2.btn_touch");
      await client.wait(0.2);
    },
    strip: { frames: 8, every: 0.12 },
  },
  "ActEggView:sixteen": eggsOn(10),
  "ActEggView:found": {
    ...eggsOn(8),
    // Opening everything brings up the popup, which has to be closed to reveal the opened eggs
    // behind it.
    after: async (client) => {
      await client.tap("ActEggView", "bottom_node.btn_oneKey");
      await client.close("ActPrayLotteryRewardView");
    },
  },
  "ActShopView:festival": during(FestivalAct1, ActivityType.FestivalShop1),
  "SGameEnterView:snow": during(FestivalAct3, ActivityType.SmallGame2),
  "ActPrayLotteryRewardView:eggs": {
    player: "everything",
    before: eggsOn(8).before,
    // The popup is reached by playing, not opened directly, so it shows prizes from a real draw.
    // The wait at the end gives it time to finish appearing.
    open: async (client) => {
      await client.open("ActEggView", { activityConfig: ActivityMap.actConfigByActType[EggLottery1] });
      await client.tap("ActEggView", "bottom_node.btn_oneKey");
      await client.screen("ActPrayLotteryRewardView");
      await client.wait(2);
    },
  },
  "ActEggView:run": {
    ...eggsOn(6),
    // Twelve frames at 0.4 seconds span 4.4 seconds, long enough to see more than one step of the
    // run.
    after: (client) => client.tap("ActEggView", "bottom_node.btn_auto_ten"),
    strip: { frames: 12, every: 0.4 },
  },
  ActEggRateView: during(FestivalAct1, EggLottery1),
  "ActEggRateView:toChoose": eggsOn(5),
  ActOpenTreasureView: during(FestivalAct3, BoxLottery),
  "ActOpenTreasureView:opened": {
    ...during(FestivalAct3, BoxLottery),
    // Each opening needs about 1 second until its prize is visible, so waiting 2 seconds keeps the
    // two animations apart.
    after: async (client) => {
      await client.tap("ActOpenTreasureView", "egg_node.egg2.btn_touch");
      await client.wait(2);
      await client.tap("ActOpenTreasureView", "egg_node.egg6.btn_touch");
      await client.wait(2);
    },
  },
  ActOpenTreasureRateView: during(FestivalAct3, BoxLottery),
  ActTreasureAutoView: {
    player: "everything",
    before: (client) => client.command("Activity", FestivalAct3, 2),
    args: () => ({
      model: ModelManager.getActModelByActType(BoxLottery) as ActOpenTreasureModel,
      // Does nothing, so confirming in this window starts no draws.
      begin: () => {},
    }),
  },
} satisfies Examples;
