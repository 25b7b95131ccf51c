import type { Point } from "#engine";
import { type BigNumLike, BigNumUtil } from "./BigNumUtil";

/** If `min` is above `max`, returns `min`. */
export const clamp = (value: number, min: number, max: number) => Math.max(min, Math.min(max, value));

export class MathUtil {
  /** Like `toMoneyStr`, but a number below ten thousand keeps its fraction. */
  static toShortBigStr(amount: BigNumLike, _decimals = 2, force = false) {
    if (typeof amount === "number" && amount < 1e4 && !force) return String(amount);
    return BigNumUtil.bigToStr(BigNumUtil.strToBig(amount));
  }

  /** Without a fraction: in full below 100,000, otherwise in a short form such as 27.1万. */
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

  /** @published */
  static tointeger(value: unknown) {
    return Math.floor(Number(value)) || 0;
  }

  /** An integer from 1 to `a`, or from `a` to `b`, both included. */
  static random(a: number, b?: number) {
    const [min, max] = b === undefined ? [1, a] : [a, b];
    return Math.trunc(Math.random() * (max - min + 1) + min);
  }

  /** @published */
  static getDistanceTwoPoint(a: Point, b: Point) {
    return Math.hypot(a.x - b.x, a.y - b.y);
  }
}

export const upTo = (last: number) => Array.from({ length: last }, (_, i) => i + 1);
