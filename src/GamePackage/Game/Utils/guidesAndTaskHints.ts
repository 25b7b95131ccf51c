import { Dispatcher } from "#core";
import { MoneyType } from "../../Configs/GameDefType/MoneyType";
import { ModuleId } from "../Consts/ModuleId";
import { ModelManager } from "../FMVC/Core/ModelManager";
import { ModuleUtil } from "./ModuleUtil";

export enum GuideMode {
  /** Mode of the first guide (the tutorial), and of any guide that is resumed. */
  First = 1,
  Named = 2,
}

/** Starts a guide that runs only once per account. Does nothing if there is no guide of this name. */
export function startGuideOnce(guideName: string | undefined) {
  if (guideName) Dispatcher.dispatchEvent("guide_open", { guideMode: GuideMode.Named, guideName });
}

/** Starts a guide, even if it has run before. */
export function startGuide(guideName: string) {
  Dispatcher.dispatchEvent("guide_open", { gRepeat: true, guideMode: GuideMode.Named, guideName });
}

export function openTaskModule(moduleId: number) {
  const args = moduleId === ModuleId.ActShare.id ? { fromTask: true } : undefined;
  ModuleUtil.openModule(moduleId, true, args, null, args);
}

/** Stamina from which the hint suggests starting the furnace's automatic mode. */
const ENOUGH_FOR_A_RUN = 20;

/** Whether the furnace runs automatically, or is paused until the player has decided about new equipment. */
export const isFurnaceAtWork = () =>
  ModelManager.StoveModel.isAutoRunning || ModelManager.StoveModel.isOnHold;

function couldFurnaceWork() {
  const stamina = Number(ModelManager.PlayerModel.getMoneyByType(MoneyType.Talent));
  return ModuleUtil.isOpen(ModuleId.StoveAuto.id) && !isFurnaceAtWork() && stamina >= ENOUGH_FOR_A_RUN;
}

/**
 * Shows a hint where a task can be done, and ends the running hint. Some tasks have a second hint, which suggests the
 * furnace's automatic mode while that is off.
 */
export function showTaskHint(name: string) {
  const automatic = `moduleOpen_${ModuleId.StoveAuto.id}_${name}`;
  const suggestsAutoMode = ModelManager.GuideModel.guide_AllConfig[automatic] && couldFurnaceWork();
  ModelManager.GuideModel.endHint();
  startGuide(suggestsAutoMode ? automatic : name);
}

/** Opens the screen where an event's task can be done, and shows a hint there. */
export function goToTask({ windowId, recordType, p1 }: { windowId: number; recordType: number; p1: number }) {
  openTaskModule(windowId);
  showTaskHint(`taskClick${recordType}_${p1}`);
}
