import { BaseModel } from "#core";
import { ActivityType, ModelManager, ModuleId, type ModuleName, ModuleUtil } from "#game";

declare global {
  interface Models {
    ActivityEnterModel: ActivityEnterModel;
  }
  interface RedDots {
    /** Red dots on tabs of the window with offers: one for all battle passes, one for the recharge offers. */
    V_ACTIVITY_Waroder: true;
    V_ACTIVITY_RECHARGE: true;
  }
}

/** Modules of offers and battle passes whose conditions are checked each time, even if they were met before. */
const TESTED_ANEW: ModuleName[] = ["AccRecharge", "DayGift", "WarOrder", "WarOrderActivity"];

const isOpen = (module: ModuleName) =>
  ModuleUtil.moduleOpen(ModuleId[module].id, false, undefined, TESTED_ANEW.includes(module));

const activityOf = (type: ActivityType, module: ModuleName) =>
  (isOpen(module) && ModelManager.ActivityModel.getActityByType(type)) || [];

/** Lists the recharge offers and the battle passes for the window that combines both. */
export class ActivityEnterModel extends BaseModel {
  getRechargeActMainViewData() {
    return [
      activityOf(ActivityType.AccRecharge, "AccRecharge"),
      activityOf(ActivityType.DayGift, "DayGift"),
      activityOf(ActivityType.WeekGift, "GiftWeek"),
      // List the spending event and the pedlar here although they have buttons on the home screen: the home screen
      // shows only one button for such offers at a time.
      activityOf(ActivityType.NewAccRecharge, "NewAccRecharge"),
      activityOf(ActivityType.SelectBuy, "DayBuyView"),
    ].flat();
  }

  /** Returns the running battle passes that still offer something to the player. */
  getWarOrderMainViewData() {
    const { WarOrderModel, WarOrder2Model, WarOrderPataModel } = ModelManager;
    const { LevelWarOrderModel, FurnaceWarOrderModel, WarOrderActivityModel } = ModelManager;
    const { BattleFlagFundModel, TreasureFundModel, WarriorWarOrderModel } = ModelManager;
    const hasTabs = (model: { getTabs(): unknown[] }) => model.getTabs().length > 0;
    const passes: [ActivityType, ModuleName, isAvailable: () => unknown][] = [
      [ActivityType.WarOrder, "WarOrder", () => WarOrderModel.taskData],
      [ActivityType.WarOrder2, "WarOrder2", () => WarOrder2Model.taskData],
      [ActivityType.LevelWarOrder, "LevelWarOrder", () => hasTabs(LevelWarOrderModel)],
      [ActivityType.FurnaceWarOrder, "FurnaceWarOrder", () => hasTabs(FurnaceWarOrderModel)],
      [ActivityType.ChapterWarOrder, "WarOrderActivity", () => hasTabs(WarOrderActivityModel)],
      [ActivityType.TowerWarOrder, "WarOrderPata", () => WarOrderPataModel.taskData],
      [ActivityType.ContractWarOrder, "BattleFlagFund", () => hasTabs(BattleFlagFundModel)],
      [ActivityType.CollectionWarOrder, "TreasureFund", () => hasTabs(TreasureFundModel)],
      [ActivityType.WarriorSpiritWarOrder, "WarriorWarOrder", () => hasTabs(WarriorWarOrderModel)],
    ];
    return passes.flatMap(([type, module, isAvailable]) => (isAvailable() ? activityOf(type, module) : []));
  }

  /** Returns the model of the battle pass with this activity type. */
  getWarModel(type: number) {
    return ModelManager.getActModelByActType(type) ?? this.getSoldPass(type);
  }

  /**
   * Returns the model of a battle pass whose premium track is sold in a separate window; undefined for other passes.
   */
  getSoldPass(type: number) {
    const { WarOrderModel, WarOrder2Model, WarOrderPataModel } = ModelManager;
    return [WarOrderModel, WarOrder2Model, WarOrderPataModel].find((model) => model.getActType() === type);
  }

  /**
   * Returns the model that gives the player's progress in this battle pass, as text and as a fraction. One model
   * handles all editions of a pass.
   */
  getPassProgressModel(type: number) {
    const { LevelWarOrderModel, FurnaceWarOrderModel, WarOrderActivityModel } = ModelManager;
    const { BattleFlagFundModel, TreasureFundModel, WarriorWarOrderModel } = ModelManager;
    const models = [
      ...[LevelWarOrderModel, FurnaceWarOrderModel, WarOrderActivityModel],
      ...[BattleFlagFundModel, TreasureFundModel, WarriorWarOrderModel],
    ];
    return models.find((model) => model.getActList().includes(type)) ?? this.getSoldPass(type);
  }
}
