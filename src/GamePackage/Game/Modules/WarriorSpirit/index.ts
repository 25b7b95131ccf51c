/*
 * Connects the feature to the game when the module is loaded: it registers models and views, adds
 * the entry for its copy type and decides what a tap on a spirit item opens. The views object
 * serves both the registration and the global types, so a view added there is known to both.
 */
import { LayerDepth, ViewManager } from "#core";
import { CopyType, ItemTips, ItemType, ModelManager, registerFeature } from "#game";
import { copyEntries, entryOfModule } from "../Copy/Page/copyEntries";
import { WarriorSpiritLotteryModel } from "./Lottery/WarriorSpiritLotteryModel";
import { WarriorSpiritLotteryPreView, WarriorSpiritLotteryView } from "./Lottery/WarriorSpiritLotteryView";
import { WarriorSpiritMixModel } from "./Mix/WarriorSpiritMixModel";
import { WarriorSpiritMixView } from "./Mix/WarriorSpiritMixView";
import * as popups from "./spiritInfoAndChoiceViews";
import { WarriorSpiritCopyModel } from "./Trial/WarriorSpiritCopyModel";
import { WarriorSpiritCopyView } from "./Trial/WarriorSpiritCopyView";
import { WarriorSpiritFightView } from "./Trial/WarriorSpiritFightView";
import { WarriorSpiritDecomposeView } from "./WarriorSpiritDecomposeView";
import { WarriorSpiritItemView } from "./WarriorSpiritItemView";
import { WarriorSpiritMainView } from "./WarriorSpiritMainView";
import { WarriorSpiritModel } from "./WarriorSpiritModel";
import { WarriorSpiritSetView } from "./WarriorSpiritSetView";

const views = {
  WarriorSpiritMainView,
  WarriorSpiritSetView,
  WarriorSpiritDecomposeView,
  WarriorSpiritMixView,
  WarriorSpiritItemView,
  WarriorSpiritLotteryView,
  WarriorSpiritLotteryPreView,
  WarriorSpiritCopyView,
  WarriorSpiritFightView,
  ...popups,
};

declare global {
  // Merges into the global interface, which gives the views their types by name.
  interface Views extends Instances<typeof views> {}
}

registerFeature({
  models: { WarriorSpiritModel, WarriorSpiritMixModel, WarriorSpiritCopyModel, WarriorSpiritLotteryModel },
  views,
});

// A function, so the level is read when the entry asks for it and not while modules load.
copyEntries[CopyType.WarriorSpirit] = entryOfModule(() =>
  ModelManager.WarriorSpiritCopyModel.getCopyLv(false),
);

// Passes a type id and no uid, so the window opens as a preview, on the alert layer.
ItemTips.register(ItemType.WarriorSpirit, ({ code }) =>
  ViewManager.open("WarriorSpiritItemView", { id: code, depth: LayerDepth.AlertWindow }),
);
