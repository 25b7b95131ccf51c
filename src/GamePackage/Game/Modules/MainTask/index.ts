/*
 * Registers the main task's model and view, and lets modules open by main task id: if 12 is needed
 * and 9 is reached, the hint is given 3.
 */
import { StringUtil } from "#core";
import { addOpenCondition, ModelManager, ModuleOpenConditionType, registerFeature, textOf } from "#game";
import { MainTaskModel } from "./MainTaskModel";

import { MainTaskView } from "./MainTaskView";

registerFeature({ models: { MainTaskModel }, binders: { MainTaskView } });

addOpenCondition(ModuleOpenConditionType.MainTask, {
  reached: () => ModelManager.MainTaskModel.getCurMainTaskId(),
  describe: (task, reached = 0) => StringUtil.format(textOf("moduleOpen_tips10"), task - reached),
});
