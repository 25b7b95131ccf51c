import { ModelManager, type ModuleName, RecordType, type RedKey, RedManager, type ResEntry } from "#game";
import type { Finger } from "../Finger";

/** Something that the simulated player does regularly. It begins on the home screen and may end anywhere. */
export interface Routine {
  /**
   * Module (part of the game) that must be unlocked for this routine. Once it is, tests expect that the simulated
   * player completes the routine.
   */
  module?: ModuleName;
  /**
   * Kinds of main task that the simulated player completes with this routine. For kinds without a routine, the player
   * follows the guide's hand.
   */
  serves?: (keyof typeof RecordType)[];
  /**
   * Seconds after which the simulated player checks again whether the routine is due. It happens sooner while the
   * routine serves the main task.
   */
  every: number;
  isDue(finger: Finger): unknown;
  run(finger: Finger): Promise<unknown>;
}

export type Routines = Record<string, Routine>;

export const hasRedDot =
  (...keys: RedKey[]) =>
  () =>
    keys.some((key) => RedManager.getTips(key));

/** Returns the current main task if it is of this kind and not finished. */
export function taskOf(kind: keyof typeof RecordType) {
  const { task, isFinished } = ModelManager.MainTaskModel;
  return task?.recordType === RecordType[kind] && !isFinished ? task : undefined;
}

export const canPay = (price: readonly ResEntry[]) => ModelManager.PlayerModel.canPay(price);
