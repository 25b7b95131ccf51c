import type { Entity } from "../Entity/Entity";
import type { BuffTriggerType } from "../Skill/skillEnums";
import { type BuffRow, parseNumbers } from "../Skill/skillRows";
import type { BattleSpine } from "../Tools/BattleObjPoolUtil";

/** Set when the buff is cast. */
export interface BuffExtra {
  /** Who has cast the buff; for a pet or a summoned creature, its owner. */
  skillTarget?: Entity;
  /** Damage per second, as a big number. `Deduct_Attack_Sec` deals it for each stack. */
  lossHp?: string;
  /** In ten-thousandths. */
  buffTimeAddPercent?: number;
  /** Milliseconds added to the duration, if the buff stacks. Only patch scripts set it. */
  stunDizzinessAdd?: number;
}

/** Times are milliseconds of battle time. */
export interface Buff {
  readonly id: number;
  readonly data: BuffRow;
  /** From `buffEffect1`. Their meaning depends on the kind of buff. */
  readonly numbers: readonly number[];
  readonly level: number;
  readonly triggerType: BuffTriggerType;
  readonly extraData?: BuffExtra;
  startTime: number;
  endTime: number;
  /** Current number of stacks. */
  max: number;
  effectObj: readonly BattleSpine[];
  /** Attempts to kill a monster instantly. */
  effectiveTimes: number;
  /** When a bonus that grows over time began to grow. */
  tempData?: number;
}

export function newBuff(
  id: number,
  data: BuffRow,
  level: number,
  triggerType: BuffTriggerType,
  extraData: BuffExtra | undefined,
  now: number,
  duration: number,
): Buff {
  const times = { startTime: now, endTime: now + duration };
  const numbers = parseNumbers(data.buffEffect1);
  return {
    id,
    data,
    numbers,
    level,
    triggerType,
    extraData,
    ...times,
    max: 0,
    effectObj: [],
    effectiveTimes: 0,
  };
}

/** Called whenever the buff is added, also the first time. Returns whether it stacks. */
export function repeatBuff(buff: Buff, now: number, duration: number) {
  const stacks = buff.data.sameOverlay === 1;
  buff.max = stacks ? Math.max(1, Math.min(buff.max + 1, buff.data.maxSameOverlay)) : 1;
  if (stacks) Object.assign(buff, { startTime: now, endTime: now + duration });
  return stacks;
}
