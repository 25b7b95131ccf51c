import { BaseModel } from "#core";
import { ActivityType, ModelManager, ModuleId, type ModuleName, ModuleUtil } from "#game";

declare global {
  interface Models {
    ActivityEnterModel: ActivityEnterModel;
  }
  interface RedDots {
    /** Over all passes, and over the offers beside them. */
    V_ACTIVITY_Waroder: true;
    V_ACTIVITY_RECHARGE: true;
  }
}

/** These may have opened since the last check. */
const TESTED_ANEW: ModuleName[] = ["AccRecharge", "DayGift", "WarOrder", "WarOrderActivity"];

const isOpen = (module: ModuleName) =>
  ModuleUtil.moduleOpen(ModuleId[module].id, false, undefined, TESTED_ANEW.includes(module));

const activityOf = (type: ActivityType, module: ModuleName) =>
  (isOpen(module) && ModelManager.ActivityModel.getActityByType(type)) || [];

/** What the hub of the offers lists. */
export class ActivityEnterModel extends BaseModel {
  getRechargeActMainViewData() {
    return [
      activityOf(ActivityType.AccRecharge, "AccRecharge"),
      activityOf(ActivityType.DayGift, "DayGift"),
      // Their own doors take turns with others.
      activityOf(ActivityType.NewAccRecharge, "NewAccRecharge"),
      activityOf(ActivityType.SelectBuy, "DayBuyView"),
    ].flat();
  }

  /** The passes that run and hold something for the player. */
  getWarOrderMainViewData() {
    const { WarOrderModel, WarOrder2Model, WarOrderPataModel } = ModelManager;
    const { LevelWarOrderModel, FurnaceWarOrderModel, WarOrderActivityModel } = ModelManager;
    const { BattleFlagFundModel, TreasureFundModel, WarriorWarOrderModel } = ModelManager;
    const hasTabs = (model: { getTabs(): unknown[] }) => model.getTabs().length > 0;
    const passes: [ActivityType, ModuleName, holds: () => unknown][] = [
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
    return passes.flatMap(([type, module, holds]) => (holds() ? activityOf(type, module) : []));
  }

  /** The model that serves the activity of a pass. */
  getWarModel(type: number) {
    return ModelManager.getActModelByActType(type) ?? this.getSoldPass(type);
  }

  /** Those passes whose premium side has a window that sells it. */
  getSoldPass(type: number) {
    const { WarOrderModel, WarOrder2Model, WarOrderPataModel } = ModelManager;
    return [WarOrderModel, WarOrder2Model, WarOrderPataModel].find((model) => model.getActType() === type);
  }

  /** The model that answers for all editions of a pass: how far the player is, in words and as a share. */
  getPassStanding(type: number) {
    const { LevelWarOrderModel, FurnaceWarOrderModel, WarOrderActivityModel } = ModelManager;
    const { BattleFlagFundModel, TreasureFundModel, WarriorWarOrderModel } = ModelManager;
    const heads = [
      ...[LevelWarOrderModel, FurnaceWarOrderModel, WarOrderActivityModel],
      ...[BattleFlagFundModel, TreasureFundModel, WarriorWarOrderModel],
    ];
    return heads.find((model) => model.getActList().includes(type)) ?? this.getSoldPass(type);
  }
}
