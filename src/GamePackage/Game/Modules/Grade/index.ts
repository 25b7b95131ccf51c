/*
 * Registers the grade module's model, views and binder with the game, and adds the grade as a
 * condition for opening other modules.
 */
import { StringUtil } from "#core";
import {
  addOpenCondition,
  DynamicConfigData,
  ModelManager,
  ModuleOpenConditionType,
  registerFeature,
  textOf,
} from "#game";
import { DutyName } from "./DutyName";
import { GradeModel } from "./GradeModel";
import { GradeUpView } from "./GradeUpView";
import { GradeView } from "./GradeView";
import { MainTaskUpgradeView } from "./MainTaskUpgradeView";

const views = { GradeView, GradeUpView, MainTaskUpgradeView };

declare global {
  interface Views extends Instances<typeof views> {}
}

registerFeature({ models: { GradeModel }, views, binders: { DutyName } });

addOpenCondition(ModuleOpenConditionType.Grade, {
  reached: () => ModelManager.GradeModel.getCurLevel(),
  // If the table has no row or name for the level, the text shows the bare number.
  describe: (level) =>
    StringUtil.format(textOf("moduleOpen_tips11"), DynamicConfigData.t_Grade?.[level]?.name ?? level),
});
