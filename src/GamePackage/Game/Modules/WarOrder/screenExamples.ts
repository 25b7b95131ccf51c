/*
 * Sets out the states in which the windows of the passes are shown as examples. Each key is a
 * window's name, with a variant after a colon where there is more than one. An entry can choose a
 * player, prepare the state with `before`, pass arguments and act on the open window with `after`.
 */
import { ActivityType } from "#game";
import type { ClientDriver } from "../../../../../tests/driver/ClientDriver";

const { ChapterWarOrder, TowerWarOrder, WarOrder, WarOrder2 } = ActivityType;

/**
 * Claims at chapter 31 and then moves on to 42, so the pass has both claimed rewards and later
 * progress.
 */
async function makeProgress(client: ClientDriver) {
  await client.command("Chapters", 31);
  await client.request("Activity_ChapterWarOrder_GetLevelReward", { activityType: ChapterWarOrder });
  await client.takeReward();
  await client.command("Chapters", 42);
  await client.comeBack();
}

export default {
  WarOrderActivityView: { before: makeProgress },
  "WarOrderActivityView:bought": {
    before: async (client) => {
      // The free claim comes first, so the premium track is bought by a player who is already
      // under way.
      await makeProgress(client);
      await client.give("Coupon", 68);
      await client.request("Activity_OneSalePurchaseGift", {
        rechargeType: ChapterWarOrder,
        id: 1,
        amount: 1,
      });
    },
  },
  LevelWarOrderView: { player: "everything" },
  FurnaceWarOrderView: { player: "everything" },
  BattleFlagFundView: { player: "everything" },
  TreasureFundView: { player: "everything" },
  WarriorWarOrderView: { player: "everything" },
  WarOrderView: { player: "everything" },
  "WarOrderView:tasks": {
    player: "everything",
    // The window opens on the reward track, so the tasks need a tap on the second tab.
    after: (client) => client.tap("WarOrderView", "btn_tab2"),
  },
  WarOrder2View: { player: "everything" },
  WarOrderPataView: { player: "everything" },
  WarOrderAdvancedView: { player: "everything", args: { atype: WarOrder } },
  "WarOrderAdvancedView:knowledge": { player: "everything", args: { atype: WarOrder2 } },
  "WarOrderAdvancedView:tower": { player: "everything", args: { atype: TowerWarOrder } },
  "WarOrderAdvancedView:underWay": {
    player: "everything",
    // Moves the tower before the window opens, because the offer works out the reached steps only
    // once.
    before: (client) => client.command("Tower", 90),
    args: { atype: TowerWarOrder },
  },
} satisfies Examples;
