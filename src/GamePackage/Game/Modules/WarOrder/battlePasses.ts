import { ActivityType, ModelManager, type ModuleName } from "#game";

/** In the order in which the player sees them. The module unlocks the pass. */
const PASSES = [
  [ActivityType.WarOrder, "WarOrder", "WarOrderModel"],
  [ActivityType.WarOrder2, "WarOrder2", "WarOrder2Model"],
  [ActivityType.LevelWarOrder, "LevelWarOrder", "LevelWarOrderModel"],
  [ActivityType.FurnaceWarOrder, "FurnaceWarOrder", "FurnaceWarOrderModel"],
  [ActivityType.ChapterWarOrder, "WarOrderActivity", "WarOrderActivityModel"],
  [ActivityType.TowerWarOrder, "WarOrderPata", "WarOrderPataModel"],
  [ActivityType.ContractWarOrder, "BattleFlagFund", "BattleFlagFundModel"],
  [ActivityType.CollectionWarOrder, "TreasureFund", "TreasureFundModel"],
  [ActivityType.WarriorSpiritWarOrder, "WarriorWarOrder", "WarriorWarOrderModel"],
] as const satisfies [ActivityType, ModuleName, keyof Models][];

/** One model serves all editions of a pass; `type` is that of the first. */
export const battlePasses = () =>
  PASSES.map(([type, module, model]) => ({ type, module, model: ModelManager[model] }));

export const battlePassOf = (activityType: number) =>
  battlePasses().find(({ type }) => type === activityType)?.model;
