import type { Point } from "#engine";
import { type BigNumLike, BigNumUtil } from "./BigNumUtil";

/** The value, held between two bounds; where they cross, the lower counts. */
export const clamp = (value: number, least: number, most: number) => Math.max(least, Math.min(most, value));

/** Amounts as screens show them, and small sums. */
export class MathUtil {
  /** A number below ten thousand as it is, all else short. */
  static toShortBigStr(amount: BigNumLike, _decimals = 2, force = false) {
    if (typeof amount === "number" && amount < 1e4 && !force) return String(amount);
    return BigNumUtil.bigToStr(BigNumUtil.strToBig(amount));
  }

  /** Up to four digits in full, more of them short. */
  static toMoneyStr(amount: BigNumLike) {
    const value = BigNumUtil.strToBig(amount);
    const text = value.toString();
    return text.length <= 4 ? text : BigNumUtil.bigToStr(value);
  }

  static strToBig(value: BigNumLike) {
    return BigNumUtil.strToBig(value);
  }

  static isBigger(a: BigNumLike, b: BigNumLike) {
    return BigNumUtil.BigNumCompare(a, b) === 1;
  }

  static isBigEqual(a: BigNumLike, b: BigNumLike) {
    return BigNumUtil.BigNumCompare(a, b) === 0;
  }

  /** Rounds down; 0 for what is no number. */
  static tointeger(value: unknown) {
    return Math.floor(Number(value)) || 0;
  }

  /** A whole number from 1 to `a`, or from `a` to `b`, both included. */
  static random(a: number, b?: number) {
    const [least, most] = b === undefined ? [1, a] : [a, b];
    return Math.trunc(Math.random() * (most - least + 1) + least);
  }

  /** @published */
  static getDistanceTwoPoint(a: Point, b: Point) {
    return Math.hypot(a.x - b.x, a.y - b.y);
  }
}

/** 1, 2, … `last`. */
export const upTo = (last: number) => Array.from({ length: last }, (_, i) => i + 1);
