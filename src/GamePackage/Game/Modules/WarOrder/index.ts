/*
 * Registers the battle passes as one feature: their models, their windows, the binder of the
 * reward track and the activities that open them. The views object feeds both the registration and
 * the global Views type, so the two cannot drift apart. Passes with several editions get their
 * activities from editionsOf, which ties a window and a model to the ids. The passes with daily
 * tasks and the tower's have a model and a window here, but no entry among the activities.
 */
import { ActivityType, registerFeature } from "#game";
import {
  BattleFlagFundModel,
  FurnaceWarOrderModel,
  LevelWarOrderModel,
  TreasureFundModel,
  WarriorWarOrderModel,
} from "./battlePassModels";
import { PassScroll } from "./PassScroll";
import { WarOrderAdvancedView } from "./premiumOffer";
import { editionsOf, WarOrderActivityModel } from "./WarOrderActivityModel";
import {
  BattleFlagFundView,
  FurnaceWarOrderView,
  LevelWarOrderView,
  TreasureFundView,
  WarOrderActivityView,
  WarriorWarOrderView,
} from "./WarOrderActivityView";
import { WarOrder2Model, WarOrderModel } from "./WarOrderModel";
import { WarOrderPataModel } from "./WarOrderPataModel";
import { WarOrderPataView } from "./WarOrderPataView";
import { WarOrder2View, WarOrderView } from "./WarOrderView";

/**
 * The keys are the names by which ViewManager.open finds a window, such as "WarOrderAdvancedView".
 * With the shorthand, renaming a class renames its key too.
 */
const views = {
  WarOrderActivityView,
  LevelWarOrderView,
  FurnaceWarOrderView,
  BattleFlagFundView,
  TreasureFundView,
  WarriorWarOrderView,
  WarOrderView,
  WarOrder2View,
  WarOrderPataView,
  WarOrderAdvancedView,
};

declare global {
  // Taken from the object above, so a window added there is typed without a further step.
  interface Views extends Instances<typeof views> {}
}

/**
 * One per edition of a battle pass. In `activities` below, the first has the module id of the pass, the others have ids
 * of their own.
 */
const { ChapterWarOrder, ChapterWarOrder2, ChapterWarOrder3 } = ActivityType;
/**
 * This pass has four editions, the others in this group three.
 */
const { LevelWarOrder, LevelWarOrder2, LevelWarOrder3, LevelWarOrder4 } = ActivityType;
const { FurnaceWarOrder, FurnaceWarOrder2, FurnaceWarOrder3 } = ActivityType;
/**
 * These belong to BattleFlagFundModel and its window.
 */
const { ContractWarOrder, ContractWarOrder2, ContractWarOrder3 } = ActivityType;
/**
 * These belong to TreasureFundModel and its window.
 */
const { CollectionWarOrder, CollectionWarOrder2, CollectionWarOrder3 } = ActivityType;
const { WarriorSpiritWarOrder, WarriorSpiritWarOrder2, WarriorSpiritWarOrder3 } = ActivityType;

// An edition needs its activity type in two places: here beside its id, and in the types of its
// model.
registerFeature({
  models: {
    WarOrderModel,
    WarOrder2Model,
    WarOrderActivityModel,
    LevelWarOrderModel,
    FurnaceWarOrderModel,
    BattleFlagFundModel,
    TreasureFundModel,
    WarriorWarOrderModel,
    WarOrderPataModel,
  },
  views,
  binders: { PassScroll },
  activities: {
    ...editionsOf("WarOrderActivityView", WarOrderActivityModel, {
      51: ChapterWarOrder,
      1301: ChapterWarOrder2,
      1302: ChapterWarOrder3,
    }),
    ...editionsOf("LevelWarOrderView", LevelWarOrderModel, {
      87: LevelWarOrder,
      1305: LevelWarOrder2,
      1306: LevelWarOrder3,
      1313: LevelWarOrder4,
    }),
    ...editionsOf("FurnaceWarOrderView", FurnaceWarOrderModel, {
      88: FurnaceWarOrder,
      1303: FurnaceWarOrder2,
      1304: FurnaceWarOrder3,
    }),
    ...editionsOf("BattleFlagFundView", BattleFlagFundModel, {
      142: ContractWarOrder,
      1307: ContractWarOrder2,
      1308: ContractWarOrder3,
    }),
    ...editionsOf("TreasureFundView", TreasureFundModel, {
      143: CollectionWarOrder,
      1309: CollectionWarOrder2,
      1310: CollectionWarOrder3,
    }),
    ...editionsOf("WarriorWarOrderView", WarriorWarOrderModel, {
      150: WarriorSpiritWarOrder,
      1311: WarriorSpiritWarOrder2,
      1312: WarriorSpiritWarOrder3,
    }),
  },
});
