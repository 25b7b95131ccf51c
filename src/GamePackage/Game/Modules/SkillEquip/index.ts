import { PlanComponent, registerFeature } from "#game";
import { SkillEquipModel } from "./SkillEquipModel";
import { SkillEquipBatchSuccessView, SkillEquipView } from "./SkillEquipView";
import { SkillUpgradeView } from "./SkillUpgradeView";
import { SkillPlanSetNameView, SkillPreinstallView } from "./skillPlanViews";

const views = {
  SkillEquipView,
  SkillEquipBatchSuccessView,
  SkillUpgradeView,
  SkillPlanSetNameView,
  SkillPreinstallView,
};

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({ models: { SkillEquipModel }, views, binders: { PlanComponent } });
