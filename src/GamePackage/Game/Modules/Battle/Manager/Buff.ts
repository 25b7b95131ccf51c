import type { Entity } from "../Entity/Entity";
import type { BuffTriggerType } from "../Skill/skillEnums";
import { type BuffRow, parseNumbers } from "../Skill/skillRows";
import type { BattleSpine } from "../Tools/BattleObjPoolUtil";

/** What the giver of a buff adds to it. */
export interface BuffExtra {
  /** The caster, or whom the caster follows. */
  skillTarget?: Entity;
  /** The damage of one second, as a big number. */
  lossHp?: string;
  /** Ten-thousandths by which it lasts longer. */
  buffTimeAddPercent?: number;
  /** Milliseconds by which a buff that piles up lasts longer. */
  stunDizzinessAdd?: number;
}

/** A buff in force. Its times are milliseconds of battle time. */
export interface Buff {
  readonly id: number;
  readonly data: BuffRow;
  /** The row's first list, whose meaning the kind gives. */
  readonly numbers: readonly number[];
  readonly level: number;
  readonly triggerType: BuffTriggerType;
  readonly extraData?: BuffExtra;
  startTime: number;
  endTime: number;
  /** How often it has piled up. */
  max: number;
  effectObj: readonly BattleSpine[];
  /** How often an instant kill has been tried with it. */
  effectiveTimes: number;
  /** When a growing bonus began to grow. */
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

/** Counts an addition, the first one too. Only a buff that piles up begins anew; it answers true. */
export function repeatBuff(buff: Buff, now: number, duration: number) {
  const pilesUp = buff.data.sameOverlay === 1;
  buff.max = pilesUp ? Math.max(1, Math.min(buff.max + 1, buff.data.maxSameOverlay)) : 1;
  if (pilesUp) Object.assign(buff, { startTime: now, endTime: now + duration });
  return pilesUp;
}
