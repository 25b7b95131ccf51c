import { StringUtil } from "#core";

/**
 * A big number as calculations hand it on: not negative, its fraction only counts in products. Where it
 * is kept or sent it is decimal text.
 */
export class BigNum {
  constructor(
    readonly whole: bigint,
    readonly millionths = 0n,
  ) {}

  /** The whole part, so that every text of a big number is cut, never rounded up. */
  toString() {
    return this.whole.toString();
  }

  toJSON() {
    return this.toString();
  }
}

/** Decimal text may have a fraction and a unit: "1.5A" is 1500, "2B" two million. What is missing is 0. */
export type BigNumLike = BigNum | string | number | undefined | null;

/** Arithmetic and display of amounts that outgrow a number: moneys, power, hit points, damage. */
export class BigNumUtil {
  static strToBig(value: BigNumLike): BigNum {
    if (value instanceof BigNum) return value;
    if (typeof value === "number") return fromNumber(value);
    if (!value) return ZERO;
    if (/^\d+$/.test(value)) return new BigNum(BigInt(value));
    const [, whole, fraction, unit] = /^(\d*)\.?(\d*)([A-Z]*)/.exec(value)!;
    const thousandths = BigInt(whole + fraction.slice(0, 3).padEnd(3, "0")) * 1000n ** unitPower(unit);
    return new BigNum(thousandths / 1000n, (thousandths % 1000n) * 1000n);
  }

  static ToString(value: BigNumLike | false) {
    return String(value || 0);
  }

  /** Adds the whole parts; the fraction is that of the first. */
  static BigNumAdd(a: BigNumLike, b: BigNumLike) {
    const [left, right] = [BigNumUtil.strToBig(a), BigNumUtil.strToBig(b)];
    return new BigNum(left.whole + right.whole, left.millionths);
  }

  /** Never less than 0. */
  static BigNumSub(a: BigNumLike, b: BigNumLike) {
    const [left, right] = [BigNumUtil.strToBig(a), BigNumUtil.strToBig(b)];
    return right.whole > left.whole ? ZERO : new BigNum(left.whole - right.whole, left.millionths);
  }

  static BigNumMul(a: BigNumLike, b: BigNumLike) {
    const [left, right] = [BigNumUtil.strToBig(a), BigNumUtil.strToBig(b)];
    if (!left.millionths && !right.millionths) return new BigNum(left.whole * right.whole);
    const product = (inMillionths(left) * inMillionths(right)) / MILLION;
    return new BigNum(product / MILLION, product % MILLION);
  }

  /** 1, 0 or -1, by the whole parts. */
  static BigNumCompare(a: BigNumLike, b: BigNumLike) {
    const [left, right] = [BigNumUtil.strToBig(a).whole, BigNumUtil.strToBig(b).whole];
    return left === right ? 0 : left > right ? 1 : -1;
  }

  /**
   * Drops the last digits, which applies a rate that is kept as so many ten-thousandths or millionths.
   * What has no more digits than that becomes 1: no blow and no healing comes to nothing.
   */
  static BitOffset(a: BigNumLike, digits: number): BigNum;
  static BitOffset(a: BigNumLike, digits: number, asText: boolean): BigNum | string;
  static BitOffset(a: BigNumLike, digits: number, asText = false) {
    const value = BigNumUtil.strToBig(a);
    const text = digits > 0 ? value.toString().slice(0, -digits) || "1" : value.toString();
    if (asText) return text;
    return digits > 0 ? BigNumUtil.strToBig(text) : value;
  }

  /** About 100 a / b, from the leading digits: enough for a bar. */
  static getPercent(a: BigNumLike, b: BigNumLike) {
    const part = BigNumUtil.strToBig(a).toString();
    const all = BigNumUtil.strToBig(b).toString();
    const missing = all.length - part.length;
    if (missing < 0) return 100;
    if (missing > 4) return 0;
    if (all === "0") return part === "0" ? 0 : 100;
    return (Number(part.slice(0, 4 - missing)) / Number(all.slice(0, 4))) * 100;
  }

  /** Short text: 271828 is 27.1 ten-thousands. What outgrows the largest unit is counted in it by the same rule. */
  static bigToStr(value: BigNumLike): string {
    const amount = Number(BigNumUtil.ToString(value));
    const { common_w, common_y, common_wy } = StringUtil.Desc;
    if (amount < 1e5) return String(Math.floor(amount * 100) / 100);
    if (amount < 1e9) return oneDecimal(amount / 1e4) + common_w;
    if (amount < 1e13) return oneDecimal(amount / 1e8) + common_y;
    if (amount < 1e17) return oneDecimal(amount / 1e12) + common_wy;
    return BigNumUtil.bigToStr(BigNumUtil.BitOffset(value, 12)) + common_wy;
  }

  static bigStrToChinese(text: string) {
    return BigNumUtil.bigToStr(BigNumUtil.strToBig(text));
  }
}

const ZERO = new BigNum(0n);
const MILLION = 1_000_000n;

function fromNumber(value: number): BigNum {
  if (!(value >= 0.001)) return ZERO;
  return Number.isInteger(value) ? new BigNum(BigInt(value)) : BigNumUtil.strToBig(String(value));
}

/** "A" to "Z", then "AA" to "ZZ" of two equal letters: each a thousand times the one before. */
function unitPower(unit: string) {
  const letter = unit.charCodeAt(0) - 64;
  if (unit.length === 1) return BigInt(letter);
  return unit.length === 2 && unit[0] === unit[1] ? BigInt(letter + 26) : 0n;
}

function inMillionths({ whole, millionths }: BigNum) {
  return whole * MILLION + millionths;
}

function oneDecimal(value: number) {
  return Math.floor(value * 10) / 10;
}
