import { ModelManager, type ModuleName, RecordType, type RedKey, RedManager, type ResEntry } from "#game";
import type { Finger } from "../Finger";

/** Something that the simulated player sets out to do. It begins on the home screen and may end anywhere. */
export interface Routine {
  /** It waits for this module, and is expected to be run once that is open. */
  module?: ModuleName;
  /** The kinds of main task that it gets done. A task that no errand serves is left to its hand. */
  serves?: (keyof typeof RecordType)[];
  /** Seconds after which it is looked at again; sooner while it serves the task. */
  every: number;
  isDue(finger: Finger): unknown;
  run(finger: Finger): Promise<unknown>;
}

export type Routines = Record<string, Routine>;

export const hasRedDot =
  (...keys: RedKey[]) =>
  () =>
    keys.some((key) => RedManager.getTips(key));

/** The main task, while it is of this kind and not done. */
export function taskOf(kind: keyof typeof RecordType) {
  const { task, isFinished } = ModelManager.MainTaskModel;
  return task?.recordType === RecordType[kind] && !isFinished ? task : undefined;
}

export const canPay = (price: readonly ResEntry[]) => ModelManager.PlayerModel.isCostEnough(price, false);
