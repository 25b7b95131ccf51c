import { Dispatcher } from "#core";
import { ModelManager, ModuleId, ModuleUtil } from "#game";

/** A guide that runs once for an account. A name that no guide has starts nothing. */
export function raiseGuide(guideName: string | undefined) {
  if (guideName) Dispatcher.dispatchEvent("guide_open", { guideMode: 2, guideName });
}

export function openTaskModule(moduleId: number) {
  const args = moduleId === ModuleId.ActShare.id ? { fromTask: true } : undefined;
  ModuleUtil.openModule(moduleId, true, args, null, args);
}

/** Points at where a task is done, as often as it is asked. Once the furnace can work by itself there may be a better way. */
export function showTheWay(name: string) {
  const { id } = ModuleId.StoveAuto;
  const automatic = `moduleOpen_${id}_${name}`;
  const isBetter = ModelManager.GuideModel.guide_AllConfig[automatic] && ModuleUtil.moduleOpen(id, false);
  const guideName = isBetter ? automatic : name;
  Dispatcher.dispatchEvent("guide_open", { gRepeat: true, guideMode: 2, guideName });
}
