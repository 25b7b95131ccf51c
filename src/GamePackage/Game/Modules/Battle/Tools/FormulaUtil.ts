import type { Point } from "#engine";
import { AttrbuteConfiger, clamp, type FightAttrType } from "#game";
import type { BattleCampType, BattleRecordMarkType } from "../Const/enums";
import type { BattleUtil } from "./BattleUtil";
import { toIntegerInRange } from "./Dice";

/** Identifies a random draw in a battle record. */
export interface RecordKey {
  target: {
    campType: BattleCampType;
    entityId: number;
    battleUtil: Pick<BattleUtil, "isPlayRecord" | "isCanSaveRecord" | "reportUtil" | "dice">;
  };
  type: BattleRecordMarkType;
  /** Of a skill or a buff; negative for neither. */
  skillId: number;
}

/** By the column `numType` of `t_AttEnum`. */
const DECIMAL_PLACES: Record<number, number | undefined> = { 2: 4, 3: 6 };

/**
 * Random draws that can be recorded and replayed by their key, and some geometry. Use draws without a key only for what
 * doesn't affect the fight.
 */
export class FormulaUtil {
  static getRandomNum(max: number, key?: RecordKey) {
    return FormulaUtil.getRandomInt(0, max, key);
  }

  /** Both limits are included. */
  static getRandomInt(low: number, high: number, key?: RecordKey) {
    return drawOrReplay(key, low, high, (fraction) => toIntegerInRange(low, high, fraction));
  }

  /** If the result is certain, no random number is drawn or recorded. */
  static isLottery(chance: number, outOf: number, key?: RecordKey) {
    if (!(chance > 0)) return 0;
    if (chance >= outOf) return 1;
    return drawOrReplay(key, 0, 1, (fraction) => (toIntegerInRange(0, outOf, fraction) <= chance ? 1 : 0));
  }

  /** Different whole numbers from 0 to `max`. @published */
  static generateRandomNumbers(max: number, count = 0) {
    const left = Array.from({ length: Math.max(0, max + 1) }, (_, number) => number);
    const taken: number[] = [];
    while (taken.length < count && left.length > 0)
      taken.push(...left.splice(FormulaUtil.getRandomNum(left.length - 1), 1));
    return taken;
  }

  /** Decimal places of an attribute, such as 4 for ten-thousandths. */
  static getPosition(attribute: FightAttrType) {
    return DECIMAL_PLACES[AttrbuteConfiger.getAttrNumType(attribute)] ?? 0;
  }

  /** From `b` to `a`, in degrees. */
  static getTargetAngle(a: Point, b: Point) {
    return (Math.atan2(a.y - b.y, a.x - b.x) * 180) / Math.PI;
  }

  /** False if the line ends before the circle, or lies inside it. A tangent always counts. */
  static checkLineCircleIntersect(
    x1: number,
    y1: number,
    x2: number,
    y2: number,
    centreX: number,
    centreY: number,
    radius: number,
  ) {
    const [dx, dy, fx, fy] = [x2 - x1, y2 - y1, x1 - centreX, y1 - centreY];
    const a = dx * dx + dy * dy;
    const b = 2 * (fx * dx + fy * dy);
    const discriminant = b * b - 4 * a * (fx * fx + fy * fy - radius * radius);
    if (discriminant <= 0) return discriminant === 0;
    const root = Math.sqrt(discriminant);
    return [(-b + root) / (2 * a), (-b - root) / (2 * a)].some((fraction) => fraction >= 0 && fraction <= 1);
  }
}

/**
 * A replay draws a random number all the same, so that draws that aren't recorded get the same numbers as in the
 * original fight.
 */
function drawOrReplay(
  key: RecordKey | undefined,
  low: number,
  high: number,
  outcomeOf: (fraction: number) => number,
) {
  if (!key) return outcomeOf(Math.random());
  const { campType, entityId, battleUtil } = key.target;
  const outcome = outcomeOf(battleUtil.dice.next());
  if (battleUtil.isPlayRecord) {
    const known = battleUtil.reportUtil.getPoint(campType, key.type, entityId, key.skillId);
    // Battle records come from players' devices, so their values may be out of range.
    return known === undefined ? outcome : clamp(known, Math.ceil(low), Math.floor(high));
  }
  if (battleUtil.isCanSaveRecord)
    battleUtil.reportUtil.savePoint(campType, key.type, entityId, key.skillId, outcome);
  return outcome;
}
