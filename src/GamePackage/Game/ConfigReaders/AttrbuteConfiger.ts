/*
 * Turns attribute ids and their stored numbers into names and texts, and adds up, sorts and looks
 * up attributes. `numType` in an attribute's row decides how its number is read; small values are
 * then shown exactly and large ones go through `MathUtil.toShortBigStr`. `getAttrShowStr2` deals
 * with the small values itself and hands the rest to `getAttrShowStr`. Attributes without a row
 * don't fail: they get an empty name, an empty text and order 0.
 */
import { DynamicConfigData } from "../../Configs/DynamicConfigData";
import type { FightAttrType } from "../../Configs/GameDefType/FightAttrType";
import { BigNumUtil } from "../Utils/BigNumUtil";
import { MathUtil } from "../Utils/MathUtil";

type Amount = number | string;

/** How a value is stored: the column `numType` of `t_AttEnum`. */
enum NumberKind {
  Amount = 1,
  /**
   * 1500 is 15%.
   */
  PerTenThousand = 2,
  /**
   * In ten-thousandths: 14,500 is the factor 1.45.
   */
  Factor = 3,
  Minutes = 4,
  /**
   * Shown in seconds: 250 is 0.25.
   */
  Milliseconds = 5,
}

export interface AttributeValue<Value = Amount> {
  id: FightAttrType;
  value: Value;
}

export class AttrbuteConfiger {
  static getAttrName(attribute: FightAttrType): string {
    return describe(attribute).name ?? "";
  }

  /** Such as "攻击加成+3%". */
  static getGainStr(attribute: FightAttrType, value: number | string) {
    return `${AttrbuteConfiger.getAttrName(attribute)}+${AttrbuteConfiger.getAttrShowStr(attribute, value)}`;
  }

  /**
   * 0 for an unknown attribute, which matches no `NumberKind`.
   */
  static getAttrNumType(attribute: FightAttrType): number {
    return describe(attribute).numType ?? 0;
  }

  /**
   * Both ends of a range belong to it; a level outside all ranges gives undefined.
   */
  static getConfigByIdAndLv(attribute: FightAttrType, level: number) {
    return trainingRowsOf(attribute).find(({ minLevel, maxLevel }) => minLevel <= level && level <= maxLevel);
  }

  /** At which the training is complete. */
  static getMaxLvById(attribute: FightAttrType): number {
    // Relies on the rows being in ascending order of level.
    const last = trainingRowsOf(attribute).at(-1);
    return last ? last.maxLevel + 1 : 0;
  }

  /** Large values in the short form. A single argument is a plain amount, not an attribute. */
  static getAttrShowStr(attribute: FightAttrType, value?: Amount): string {
    if (value === undefined) return MathUtil.toShortBigStr(attribute);
    // Used only to choose the form; the texts are mostly made from the value itself, which may be
    // a string.
    const whole = Math.trunc(Number(value));
    const { Desc } = DynamicConfigData;
    switch (AttrbuteConfiger.getAttrNumType(attribute)) {
      case NumberKind.Amount:
        return MathUtil.toShortBigStr(value);
      case NumberKind.PerTenThousand:
        // Below 1000% two decimals are possible, so 5 gives 0.05%. From there on the last two
        // digits are dropped: 50,000,000 becomes 500,000 and then 50万%.
        return `${whole < 100_000 ? whole / 100 : shortWithout(2, value)}%`;
      case NumberKind.Factor:
        // Exact up to a factor of 1000, so 24,680 gives 2.47.
        return whole <= 10_000_000 ? `${round(Number(value) / 10_000, 2)}` : shortWithout(4, value);
      case NumberKind.Minutes:
        return (whole <= 10_000 ? value : MathUtil.toShortBigStr(value)) + Desc.common_minuteFull;
      case NumberKind.Milliseconds:
        // Up to one second fractions are kept; above it only whole seconds count, so 1999 gives 1.
        return (whole <= 1000 ? Number(value) / 1000 : shortWithout(3, value)) + Desc.common_secondFull;
      default:
        return "";
    }
  }

  /** Like `getAttrShowStr`, but small values are rounded as the column `decimal` of `t_AttEnum` says. */
  static getAttrShowStr2(attribute: FightAttrType, value: number): string {
    const whole = Math.trunc(value);
    const decimals = describe(attribute).decimal ?? 0;
    const { Desc } = DynamicConfigData;
    switch (AttrbuteConfiger.getAttrNumType(attribute)) {
      case NumberKind.Amount:
        // Rounded before it is shortened: 12.6 without decimals gives 13.
        return MathUtil.toShortBigStr(value.toFixed(decimals));
      case NumberKind.PerTenThousand:
        if (whole < 100_000 && decimals > 0) return `${(whole / 100).toFixed(decimals)}%`;
        break;
      case NumberKind.Factor:
        if (whole <= 10_000_000) return `${round(value / 10_000, decimals)}`;
        break;
      case NumberKind.Minutes:
        if (whole <= 10_000) return value.toFixed(decimals) + Desc.common_minuteFull;
        break;
      case NumberKind.Milliseconds:
        // Rounds the milliseconds, not the seconds: 250.4 with no decimals becomes 250 and then
        // 0.25.
        if (whole <= 1000) return round(value, decimals) / 1000 + Desc.common_secondFull;
        break;
    }
    // Large values and unknown kinds end up here.
    return AttrbuteConfiger.getAttrShowStr(attribute, value);
  }

  static sum(attributes: readonly AttributeValue<number>[]) {
    const sums = new Map<FightAttrType, number>();
    // The map keeps the order in which the attributes first appear, and the input objects stay
    // unchanged.
    for (const { id, value } of attributes) sums.set(id, (sums.get(id) ?? 0) + value);
    return [...sums].map(([id, value]) => ({ id, value }));
  }

  static sort<Value>(attributes: AttributeValue<Value>[]) {
    // `map` makes a new array, so the caller's isn't reordered. The returned entries also carry
    // `sort`.
    return attributes
      .map(({ id, value }) => ({ sort: (describe(id).sort ?? 0) as number, id, value }))
      .sort((a, b) => a.sort - b.sort);
  }
}

/**
 * An empty object instead of undefined lets each caller choose its own default.
 */
function describe(attribute: FightAttrType) {
  return DynamicConfigData.t_AttEnum?.[attribute] ?? {};
}

function trainingRowsOf(attribute: FightAttrType): Tables["t_Attribute"] {
  return DynamicConfigData.t_Attribute?.[attribute] ?? [];
}

function round(value: number, decimals: number) {
  // Going back to a number drops trailing zeros: "2.50" becomes 2.5.
  return Number(value.toFixed(decimals));
}

/**
 * Leaves out the last `digits` digits, then shortens: 12,000 without 3 digits is 12.
 */
function shortWithout(digits: number, value: Amount) {
  return MathUtil.toShortBigStr(BigNumUtil.BitOffset(value, digits, true));
}
