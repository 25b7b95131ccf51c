import { Dispatcher } from "#core";
import { ModuleId } from "../Consts/ModuleId";
import { ModelManager } from "../FMVC/Core/ModelManager";
import { ModuleUtil } from "./ModuleUtil";

export enum GuideMode {
  /** Also any guide that is resumed. */
  First = 1,
  Named = 2,
}

/** A guide that runs once for an account. A name that no guide has starts nothing. */
export function raiseGuide(guideName: string | undefined) {
  if (guideName) Dispatcher.dispatchEvent("guide_open", { guideMode: GuideMode.Named, guideName });
}

/** One that runs as often as it is asked for. */
export function repeatGuide(guideName: string) {
  Dispatcher.dispatchEvent("guide_open", { gRepeat: true, guideMode: GuideMode.Named, guideName });
}

export function openTaskModule(moduleId: number) {
  const args = moduleId === ModuleId.ActShare.id ? { fromTask: true } : undefined;
  ModuleUtil.openModule(moduleId, true, args, null, args);
}

/** Points at where a task is done. Once the furnace can work by itself there may be a better way. */
export function showTheWay(name: string) {
  const { id } = ModuleId.StoveAuto;
  const automatic = `moduleOpen_${id}_${name}`;
  const isBetter = ModelManager.GuideModel.guide_AllConfig[automatic] && ModuleUtil.moduleOpen(id, false);
  repeatGuide(isBetter ? automatic : name);
}
