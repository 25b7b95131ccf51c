import { ModelManager, type ModuleName, RecordType, type RedKey, RedManager, type ResEntry } from "#game";
import type { Finger } from "../Finger";

/** Begins on the home screen, and may end anywhere. */
export interface Routine {
  /** Must be unlocked for this routine. Once it is, tests expect that the simulated player completes the routine. */
  module?: ModuleName;
  /** Kinds of main task that this routine completes. */
  serves?: (keyof typeof RecordType)[];
  /** Seconds between two runs, except after a failure or for the main task. */
  every: number;
  isDue(finger: Finger): unknown;
  run(finger: Finger): Promise<unknown>;
}

export type Routines = Record<string, Routine>;

export const hasRedDot =
  (...keys: RedKey[]) =>
  () =>
    keys.some((key) => RedManager.getTips(key));

export function taskOf(kind: keyof typeof RecordType) {
  const { task, isFinished } = ModelManager.MainTaskModel;
  return task?.recordType === RecordType[kind] && !isFinished ? task : undefined;
}

export const canPay = (price: readonly ResEntry[]) => ModelManager.PlayerModel.canPay(price);
