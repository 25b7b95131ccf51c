// Battle passes for progress other than chapters and tower floors.
import { ActivityType, ModelManager, ModuleId } from "#game";
import { WarOrderActivityModel } from "./WarOrderActivityModel";

/**
 * Makes these models known to the type of ModelManager. The names must match those in the PASSES
 * list and in the feature's registration.
 */
declare global {
  interface Models {
    LevelWarOrderModel: LevelWarOrderModel;
    FurnaceWarOrderModel: FurnaceWarOrderModel;
    BattleFlagFundModel: BattleFlagFundModel;
    TreasureFundModel: TreasureFundModel;
    WarriorWarOrderModel: WarriorWarOrderModel;
  }
}

/**
 * Measures progress by the player's level. Like its siblings below, it only supplies the keys of
 * the pass and its source of progress; the rest is inherited from WarOrderActivityModel.
 */
export class LevelWarOrderModel extends WarOrderActivityModel {
  /**
   * The first type is the one by which PASSES lists this pass, so later editions belong after it.
   */
  protected override readonly types = [
    ActivityType.LevelWarOrder,
    ActivityType.LevelWarOrder2,
    ActivityType.LevelWarOrder3,
    ActivityType.LevelWarOrder4,
  ];
  protected override readonly module = ModuleId.LevelWarOrder.id;
  protected override readonly table = "t_LevelWarOrder";
  protected override readonly folder = "LevelWarOrder";
  protected override readonly lockTextKey = "role_unlockDesc";
  protected override readonly progressTextKey = "warorder_reachedLevel";
  protected override readonly unitTextKey = "common_level_1";

  /**
   * The number that progress is measured by. Each class here pairs it with handlers for the events
   * that change it.
   */
  override getBaseLv() {
    return ModelManager.PlayerModel.level;
  }

  player_updateLevel() {
    // The red dots depend on the level, so they would be out of date after a level gain without
    // this call.
    this.refreshAllRed();
  }
}

/**
 * Measures progress by the level of the furnace, which EquipModel holds.
 */
export class FurnaceWarOrderModel extends WarOrderActivityModel {
  protected override readonly types = [
    ActivityType.FurnaceWarOrder,
    ActivityType.FurnaceWarOrder2,
    ActivityType.FurnaceWarOrder3,
  ];
  protected override readonly module = ModuleId.FurnaceWarOrder.id;
  protected override readonly table = "t_FurnaceWarOrder";
  protected override readonly folder = "FurnaceWarOrder";
  protected override readonly lockTextKey = "WarOrder_unlockDesc4";
  protected override readonly progressTextKey = "warorder_reachedFurnace";
  protected override readonly unitTextKey = "common_level_1";

  override getBaseLv() {
    // Without furnace information, progress counts as level 1, not 0.
    return ModelManager.EquipModel.getFurnaceInfo()?.level ?? 1;
  }

  EquipModel_lvChange() {
    this.refreshAllRed();
  }
}

/**
 * Measures progress by the level in ContractModel. The activity types and the table say Contract,
 * the module and the folder BattleFlagFund; these are lookup keys, so neither can be renamed here
 * alone.
 */
export class BattleFlagFundModel extends WarOrderActivityModel {
  protected override readonly types = [
    ActivityType.ContractWarOrder,
    ActivityType.ContractWarOrder2,
    ActivityType.ContractWarOrder3,
  ];
  protected override readonly module = ModuleId.BattleFlagFund.id;
  protected override readonly table = "t_ContractPassWarOrder";
  protected override readonly folder = "BattleFlagFund";
  protected override readonly lockTextKey = "WarOrder_unlockDesc5";
  protected override readonly progressTextKey = "warorder_reachedBanner";
  protected override readonly unitTextKey = "common_level_1";

  override getBaseLv() {
    return ModelManager.ContractModel.level;
  }

  /**
   * Handled besides contract_levelUp, so that a newly received list refreshes the dots as well.
   */
  Contract_updateList() {
    this.refreshAllRed();
  }

  contract_levelUp() {
    this.refreshAllRed();
  }
}

/**
 * Measures progress by a total that CollectionModel works out. Here too the names differ:
 * Collection in the activity types and the table, TreasureFund in the module and the folder.
 */
export class TreasureFundModel extends WarOrderActivityModel {
  protected override readonly types = [
    ActivityType.CollectionWarOrder,
    ActivityType.CollectionWarOrder2,
    ActivityType.CollectionWarOrder3,
  ];
  protected override readonly module = ModuleId.TreasureFund.id;
  protected override readonly table = "t_CollectionWarOrder";
  protected override readonly folder = "TreasureFund";
  protected override readonly lockTextKey = "WarOrder_unlockDesc2";
  protected override readonly progressTextKey = "warorder_reachedTreasures";
  protected override readonly unitTextKey = "common_level_1";

  override getBaseLv() {
    // Being a total over the collection, it can change through a new treasure as well as through
    // an upgrade, which is why several handlers follow.
    return ModelManager.CollectionModel.getAllCollectTotalLevel();
  }

  Battle_Up_Collection() {
    this.refreshAllRed();
  }

  Battle_Get_Collection() {
    this.refreshAllRed();
  }

  /** Also raised when a treasure was received as an item. */
  Collection_updateCell() {
    this.refreshAllRed();
  }
}

/**
 * Measures progress by the level that WarriorSpiritCopyModel reports, and refreshes the dots when
 * that level changes.
 */
export class WarriorWarOrderModel extends WarOrderActivityModel {
  protected override readonly types = [
    ActivityType.WarriorSpiritWarOrder,
    ActivityType.WarriorSpiritWarOrder2,
    ActivityType.WarriorSpiritWarOrder3,
  ];
  protected override readonly module = ModuleId.WarriorWarOrder.id;
  protected override readonly table = "t_WarriorSpiritPass";
  protected override readonly folder = "WarriorWarOrder";
  protected override readonly lockTextKey = "WarOrder_unlockDesc1";
  protected override readonly progressTextKey = "warorder_reachedTemple";
  /**
   * The same unit text as on the track of the tower pass. The four classes above use
   * common_level_1 instead.
   */
  protected override readonly unitTextKey = "WarriorSpirit_str23";

  override getBaseLv() {
    return ModelManager.WarriorSpiritCopyModel.getCopyLv(false);
  }

  Warrior_LvChange() {
    this.refreshAllRed();
  }
}
