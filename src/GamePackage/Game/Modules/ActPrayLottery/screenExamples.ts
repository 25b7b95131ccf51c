import { ActivityMap, ActivityType, DynamicConfigData, GamePlayType, ModelManager } from "#game";
import type { ClientDriver } from "../../../../../tests/driver/ClientDriver";
import { openLoginPopup } from "../ActFestival/screenExamples";
import { WISH_SLOT } from "./sharedWithServer";

const { PrayLottery1, PrayLottery2, ActivityTask3, ActivityGift3, PrayShop1 } = ActivityType;

/** With tokens for draws. */
const during = (type: ActivityType) => async (client: ClientDriver) => {
  await client.command("Activity", type, 2);
  await client.give(58002, 46);
};
const args = (type: ActivityType) => () => ({ activityConfig: ActivityMap.actConfigByActType[type] });
const withSubActivity = (subAct: ActivityType) => () => ({ ...args(PrayLottery1)(), subAct });

export default {
  ActPrayLotteryView: { player: "everything", before: during(PrayLottery1), args: args(PrayLottery1) },
  "ActPrayLotteryView:title": {
    player: "everything",
    before: during(PrayLottery1),
    args: args(PrayLottery1),
    after: (client) => client.wait(4),
  },
  "ActPrayLotteryView:laden": {
    player: "everything",
    before: during(PrayLottery2),
    args: args(PrayLottery2),
  },
  "ActPrayLotteryView:wished": {
    player: "everything",
    before: async (client) => {
      await during(PrayLottery1)(client);
      for (const recruitNum of [10, 10, 1, 1, 1])
        await client.request("Recruit_Recruit", { recruitType: GamePlayType.PrayLottery1, recruitNum });
    },
    args: args(PrayLottery1),
  },
  "ActPrayLotteryView:blade": {
    player: "everything",
    before: async (client) => {
      await during(PrayLottery1)(client);
      await client.give(58002, 200);
      const recruitType = GamePlayType.PrayLottery1;
      const wishDatas = { [WISH_SLOT]: { index: WISH_SLOT, itemCode: 47002 } };
      const mayWish = () =>
        ModelManager.ActPrayLotteryModel.getRecruitData(recruitType)?.pondDatas?.[101]?.count;
      while (!mayWish()) await client.request("Recruit_Recruit", { recruitType, recruitNum: 10 });
      await client.request("Recruit_SetWishItem", { recruitType, wishDatas });
    },
    args: args(PrayLottery1),
    after: (client) => client.until(() => client.text("ActPrayLotteryView").includes("法宝残锋")),
  },
  "ActPrayLotteryView:wishing": {
    player: "everything",
    before: during(PrayLottery1),
    args: args(PrayLottery1),
    after: (client) => client.tap("ActPrayLotteryView", "bottom_node.btn_ten"),
    strip: { frames: 8, every: 0.12 },
  },
  ActLoginView: {
    player: "everything",
    before: during(PrayLottery1),
    open: openLoginPopup(PrayLottery1),
  },
  ActPrayChoseView: {
    player: "everything",
    args: () => ({
      isLock: false,
      rewards: DynamicConfigData.t_RecruitPond[101].pondItems,
      choseItemCode: 47001,
      tree: "ActFestival_bg4",
      okFun: () => {},
    }),
  },
  "ActPrayChoseView:locked": {
    player: "everything",
    args: () => ({
      isLock: true,
      rewards: DynamicConfigData.t_RecruitPond[201].pondItems,
      choseItemCode: 47001,
      tree: "ActFestival_bg6",
      okFun: () => {},
    }),
  },
  ActPrayLotteryRewardView: {
    player: "everything",
    before: during(PrayLottery1),
    open: async (client) => {
      await client.open("ActPrayLotteryView", args(PrayLottery1)());
      await client.tap("ActPrayLotteryView", "bottom_node.btn_ten");
      await client.wait(2);
    },
  },
  "ActPrayLotteryRewardView:auto": {
    player: "everything",
    before: async (client) => {
      await client.command("Activity", ActivityType.Dunhuang, 2);
      await client.give(58001, 46);
    },
    open: async (client) => {
      await client.open("ActTreasureView", args(ActivityType.Dunhuang)());
      await client.tap("ActTreasureView", "win.btn_auto");
      await client.wait(0.5);
    },
  },
  ActPrayLotteryBigRewardView: {
    player: "everything",
    args: () => ({ rewards: [DynamicConfigData.t_RecruitPond[102].pondItems[0]] }),
  },
  ActPrayLotteryRateView: { player: "everything", before: during(PrayLottery1), args: args(PrayLottery1) },
  ActPrayLotteryTaskView: {
    player: "everything",
    before: during(PrayLottery1),
    args: withSubActivity(ActivityTask3),
  },
  ActPrayLotteryGiftView: {
    player: "everything",
    before: during(PrayLottery1),
    args: withSubActivity(ActivityGift3),
  },
  ActShopView: { player: "everything", before: during(PrayLottery1), args: withSubActivity(PrayShop1) },
} satisfies Examples;
