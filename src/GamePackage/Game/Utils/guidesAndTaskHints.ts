import { Dispatcher } from "#core";
import { ModuleId } from "../Consts/ModuleId";
import { ModuleUtil } from "./ModuleUtil";

declare global {
  interface EventNames {
    guide_taskHint: [guideName: string];
  }
}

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

/** Shows a hint where a task can be done, and ends the running hint. */
export function showTaskHint(name: string) {
  Dispatcher.dispatchEvent("guide_taskHint", name);
}

/** Opens the screen where an event's task can be done, and shows a hint there. */
export function goToTask({ windowId, recordType, p1 }: { windowId: number; recordType: number; p1: number }) {
  openTaskModule(windowId);
  showTaskHint(`taskClick${recordType}_${p1}`);
}
