/*
 * Registers the skill feature: its model, its windows and the binder for plans. It also makes
 * skill items open their tips in `SkillTipsView`.
 */
import { ViewManager } from "#core";
import { ItemTips, ItemType, PlanComponent, registerFeature } from "#game";
import { SkillEquipModel } from "./SkillEquipModel";
import { SkillEquipBatchSuccessView, SkillEquipView } from "./SkillEquipView";
import { SkillTipsView } from "./SkillTipsView";
import { SkillUpgradeView } from "./SkillUpgradeView";
import { SkillPlanSetNameView, SkillPreinstallView } from "./skillPlanViews";

const views = {
  SkillEquipView,
  SkillEquipBatchSuccessView,
  SkillUpgradeView,
  SkillPlanSetNameView,
  SkillPreinstallView,
  SkillTipsView,
};

declare global {
  // Derives the global window types from `views`, so a window added there is typed without a
  // second list.
  interface Views extends Instances<typeof views> {}
}

registerFeature({ models: { SkillEquipModel }, views, binders: { PlanComponent } });

// The item becomes the window's arguments, of which the window reads `code`.
ItemTips.register(ItemType.Skill, (item) => ViewManager.open("SkillTipsView", item));
