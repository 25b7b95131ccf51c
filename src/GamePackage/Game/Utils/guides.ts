import { Dispatcher } from "#core";
import { MoneyType } from "../../Configs/GameDefType/MoneyType";
import { ModuleId } from "../Consts/ModuleId";
import { ModelManager } from "../FMVC/Core/ModelManager";
import { ModuleUtil } from "./ModuleUtil";

export enum GuideMode {
  /** Also any guide that is resumed. */
  First = 1,
  Named = 2,
}

/** A guide that runs once for an account. A name that no guide has starts nothing. */
export function startGuideOnce(guideName: string | undefined) {
  if (guideName) Dispatcher.dispatchEvent("guide_open", { guideMode: GuideMode.Named, guideName });
}

/** One that runs as often as it is asked for. */
export function startGuide(guideName: string) {
  Dispatcher.dispatchEvent("guide_open", { gRepeat: true, guideMode: GuideMode.Named, guideName });
}

export function openTaskModule(moduleId: number) {
  const args = moduleId === ModuleId.ActShare.id ? { fromTask: true } : undefined;
  ModuleUtil.openModule(moduleId, true, args, null, args);
}

/** Stamina for which it is worth while to set the furnace going. */
const ENOUGH_FOR_A_RUN = 20;

/** The furnace works by itself, or will go on once the player has looked at its pieces. */
export const isFurnaceAtWork = () =>
  ModelManager.StoveModel.isAutoRunning || ModelManager.StoveModel.isOnHold;

function couldFurnaceWork() {
  const stamina = Number(ModelManager.PlayerModel.getMoneyByType(MoneyType.Talent));
  return (
    ModuleUtil.moduleOpen(ModuleId.StoveAuto.id, false) && !isFurnaceAtWork() && stamina >= ENOUGH_FOR_A_RUN
  );
}

/**
 * Points at where a task is done, for whoever asks: a hint that still runs has had its turn. Some are better done by a
 * furnace that works by itself, if it stands still.
 */
export function showTaskHint(name: string) {
  const automatic = `moduleOpen_${ModuleId.StoveAuto.id}_${name}`;
  const isBetter = ModelManager.GuideModel.guide_AllConfig[automatic] && couldFurnaceWork();
  ModelManager.GuideModel.endHint();
  startGuide(isBetter ? automatic : name);
}

/** Leads to where an event's task is done, and points at what does it: home alone says nothing. */
export function goToTask({ windowId, recordType, p1 }: { windowId: number; recordType: number; p1: number }) {
  openTaskModule(windowId);
  showTaskHint(`taskClick${recordType}_${p1}`);
}
