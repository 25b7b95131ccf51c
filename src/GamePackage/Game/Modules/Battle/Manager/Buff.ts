import type { Entity } from "../Entity/Entity";
import type { BuffTriggerType } from "../Skill/skillEnums";
import { type BuffRow, parseNumbers } from "../Skill/skillRows";
import type { BattleSpine } from "../Tools/BattleObjPoolUtil";

/** Details that the caster adds to a buff. */
export interface BuffExtra {
  /** The fighter who has cast the buff. For a pet or a summoned creature: its owner. */
  skillTarget?: Entity;
  /** Damage per second by the buff, as a big number. */
  lossHp?: string;
  /** By how much the buff lasts longer than usual, in ten-thousandths of its duration. */
  buffTimeAddPercent?: number;
  /** Milliseconds that are added to the buff's duration, if it is a buff that stacks. */
  stunDizzinessAdd?: number;
}

/** An active buff. Its times are milliseconds of battle time. */
export interface Buff {
  readonly id: number;
  readonly data: BuffRow;
  /** The first list of numbers in the buff's table row. Their meaning depends on the kind of buff. */
  readonly numbers: readonly number[];
  readonly level: number;
  readonly triggerType: BuffTriggerType;
  readonly extraData?: BuffExtra;
  startTime: number;
  endTime: number;
  /** How many times the buff is stacked. */
  max: number;
  effectObj: readonly BattleSpine[];
  /** Number of times that the fighter has tried to kill a monster instantly with this buff. */
  effectiveTimes: number;
  /** Battle time in ms at which the buff's bonus began to grow, if it grows over time. */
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

/**
 * Called whenever the buff is added, also the first time. A buff that stacks gains a stack and starts its duration
 * again. Returns whether the buff stacks.
 */
export function repeatBuff(buff: Buff, now: number, duration: number) {
  const stacks = buff.data.sameOverlay === 1;
  buff.max = stacks ? Math.max(1, Math.min(buff.max + 1, buff.data.maxSameOverlay)) : 1;
  if (stacks) Object.assign(buff, { startTime: now, endTime: now + duration });
  return stacks;
}
