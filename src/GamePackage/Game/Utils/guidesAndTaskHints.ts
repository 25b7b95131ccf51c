import { Dispatcher } from "#core";
import { ModuleId } from "../Consts/ModuleId";
import { ModuleUtil } from "./ModuleUtil";

declare global {
  interface EventNames {
    guide_taskHint: [guideName: string];
  }
}

export enum GuideMode {
  /** The tutorial, and any guide that is resumed. */
  First = 1,
  Named = 2,
}

/** At most once per player. Does nothing if there is no guide of this name. */
export function startGuideOnce(guideName: string | undefined, isOutdated?: () => boolean) {
  if (guideName)
    Dispatcher.dispatchEvent("guide_open", { guideMode: GuideMode.Named, guideName, isOutdated });
}

/** A weak guide, which is only a hint, is dropped while another guide is running. */
export function startGuide(guideName: string) {
  Dispatcher.dispatchEvent("guide_open", { gRepeat: true, guideMode: GuideMode.Named, guideName });
}

export function openTaskModule(moduleId: number) {
  const args = moduleId === ModuleId.ActShare.id ? { fromTask: true } : undefined;
  ModuleUtil.openModule(moduleId, true, args, null, args);
}

/** Also ends the running hint. */
export function showTaskHint(name: string) {
  Dispatcher.dispatchEvent("guide_taskHint", name);
}

export function goToTask({ windowId, recordType, p1 }: { windowId: number; recordType: number; p1: number }) {
  openTaskModule(windowId);
  showTaskHint(`taskClick${recordType}_${p1}`);
}
