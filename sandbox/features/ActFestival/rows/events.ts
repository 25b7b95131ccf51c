/*
 * Describes three timed festivals as data: when each one runs, which activities belong to it and
 * what the client needs to show them. A festival's own entry lists the tabs of its window, and
 * each tab names an activity type that must also be a member of the same event. The small builders
 * above the list turn shared prizes, goods and prices into display options. The prize and goods
 * tables themselves are imported, so amounts are changed there.
 */
import { ActivityType } from "../../../../src/GamePackage/Configs/GameDefType/ActivityType";
import { amountOf, itemAmount } from "../../../currenciesAndMaterials";
import type { ActivityTypeName, DisplayOptions, TimedEvent } from "../../Activity/event";
import { EVENT_MONEY, LUCKY_BAG, TOKEN } from "../../EventParts/drawTokens";
import { packsForClient, shopGoodsForClient } from "../../EventParts/packsForClient";
import { gameDisplayOptions, SmallGame } from "../../SmallGame/levels";
import { pools } from "../casketPrizes";
import { LOOP_FLOOR, ONE_KEY_FLOOR } from "../eggPrizes";
import { extraPassRewards, loginRewards, sold, TRACKS } from "../festivalPrizesAndGoods";

/** `tabSrc`: picture of the stall that stands for this tab in the festival's window. */
const tab = (type: ActivityTypeName, tabSrc: string, tabName: string) => ({
  activityType: ActivityType[type],
  tabSrc,
  tabName,
});

/**
 * The options are spread before the cost, rewards and tabs, so a caller can add pictures but
 * cannot replace those. The two tabs are copied with other picture names, because this window does
 * not show the stalls of the festival's main window.
 */
const eggs = (
  moduleId: number,
  { pass, shop }: Record<"pass" | "shop", ReturnType<typeof tab>>,
  options: DisplayOptions = {},
): DisplayOptions => ({
  moduleId,
  ...options,
  cost: [itemAmount(TOKEN.hammer)],
  reward: [amountOf("fortune", EVENT_MONEY.each)],
  oneKey: ONE_KEY_FLOOR,
  loopFloor: LOOP_FLOOR,
  tabList: [
    { ...pass, tabSrc: "pass" },
    { ...shop, tabSrc: "shop" },
  ],
});

/**
 * Number and name are matched by position: AUTUMN gets banner2 and board2.
 */
const [RIVER, AUTUMN, SNOW] = [1, 2, 3].map((town) => ({
  packs: { bannerSrc: `banner${town}` },
  tasks: { bannerSrc: `board${town}` },
}));

/**
 * The names become rewardName1, rewardName2 and so on. The first is 同乐, and the tracks follow in
 * the order of TRACKS, so reordering them there renames the columns here.
 */
const pass = (moduleId: number, materials: Parameters<typeof extraPassRewards>[0]): DisplayOptions => ({
  moduleId,
  itemCode: LUCKY_BAG,
  expName: "心意",
  rewards: extraPassRewards(materials),
  ...Object.fromEntries(
    ["同乐", ...TRACKS.map(({ name }) => name)].map((name, i) => [`rewardName${i + 1}`, name]),
  ),
});

/**
 * Used both for the festival's main window and for the egg game, so that the two lead to the same
 * pass and shop.
 */
const river = {
  pass: tab("FestivalWarOrder1", "stall_pass", "福路"),
  shop: tab("FestivalShop1", "stall_shop", "福气铺"),
};
/**
 * Same stalls and labels as by the river, but activity types of its own.
 */
const autumn = {
  pass: tab("FestivalWarOrder2", "stall_pass", "福路"),
  shop: tab("FestivalShop2", "stall_shop", "福气铺"),
};

/**
 * Two events may use the same activity type: ActivityGift1 and ActivityTask1 serve the river and
 * the snow with different options, SmallGame2 the snow and the maples with different tokens. Such
 * events lie in different weeks. Casket pools are numbered from 1 by their position, so the order
 * of pools matters.
 */
export default [
  {
    name: "河灯节",
    module: 127,
    week: 2,
    members: {
      FestivalAct1: {
        activitymark: 1,
        activeBg: "ActFestival_bg1",
        loginPic: "ActFestival_greeting1",
        tabList1: [tab("ActivityGift1", "stall_packs", "礼包铺"), river.shop],
        tabList2: [
          tab("EggLottery1", "stall_eggs", "砸金蛋"),
          tab("ActivityTask1", "stall_tasks", "灯谜任务"),
          river.pass,
          tab("SmallGame1", "stall_river", "引水送灯"),
        ],
      },
      EggLottery1: eggs(1, river),
      ActivityTask1: { moduleId: 1, ...RIVER.tasks },
      ActivityGift1: { ...RIVER.packs, ...packsForClient(sold.river.packs) },
      FestivalShop1: {
        shopName: "福气铺",
        activeBg: "ActFestivalshop_river",
        ...shopGoodsForClient(sold.river.wares),
      },
      FestivalWarOrder1: { bannerSrc: "hill1", ...pass(1, ["heroPills", "ore", "crystals"]) },
      SmallGame1: gameDisplayOptions(SmallGame.River, "smallgameNight", TOKEN.hammer),
    },
  },
  {
    name: "踏雪集",
    module: 156,
    week: 4,
    members: {
      FestivalAct3: {
        activitymark: 1,
        activeBg: "ActFestival_bg3",
        loginPic: "ActFestival_greeting3",
        tabList1: [tab("LoginReward", "snow_login", "踏雪礼"), tab("ActivityGift1", "snow_packs", "礼包铺")],
        tabList2: [
          tab("BoxLottery", "snow_boxes", "开宝箱"),
          tab("ActivityTask1", "snow_tasks", "集市任务"),
          tab("SmallGame2", "snow_herbs", "拣药"),
        ],
      },
      BoxLottery: {
        costItemCode: TOKEN.key,
        refreshCost: [itemAmount(TOKEN.key)],
        datas: pools.map((_, i) => ({ poolId: i + 1 })),
      },
      LoginReward: { datas: loginRewards },
      ActivityTask1: { moduleId: 5, ...SNOW.tasks },
      ActivityGift1: { moduleId: 2, ...SNOW.packs, ...packsForClient(sold.snow.packs) },
      SmallGame2: gameDisplayOptions(SmallGame.Cards, "smallgameSnow", TOKEN.key),
    },
  },
  {
    name: "赏枫会",
    module: 128,
    week: 6,
    members: {
      FestivalAct2: {
        activitymark: 1,
        activeBg: "ActFestival_bg2",
        loginPic: "ActFestival_greeting2",
        tabList1: [tab("ActivityGift2", "stall_packs", "礼包铺"), autumn.shop],
        tabList2: [
          tab("EggLottery2", "stall_eggs", "砸金蛋"),
          tab("ActivityTask2", "stall_tasks", "枫下任务"),
          autumn.pass,
          tab("SmallGame2", "stall_herbs", "拣药"),
        ],
      },
      EggLottery2: eggs(2, autumn, {
        activeBg: "ActFestival_eggs2",
        eggSrc1: "egg_close2",
        eggSrc2: "egg_open2",
      }),
      ActivityTask2: { moduleId: 2, ...AUTUMN.tasks },
      ActivityGift2: { ...AUTUMN.packs, ...packsForClient(sold.autumn.packs) },
      FestivalShop2: {
        shopName: "福气铺",
        activeBg: "ActFestivalshop_maples",
        ...shopGoodsForClient(sold.autumn.wares),
      },
      FestivalWarOrder2: { bannerSrc: "hill2", ...pass(2, ["mountFeed", "feathers", "magicDust"]) },
      SmallGame2: gameDisplayOptions(SmallGame.Cards, "smallgameAutumn", TOKEN.hammer),
    },
  },
] satisfies TimedEvent[];
