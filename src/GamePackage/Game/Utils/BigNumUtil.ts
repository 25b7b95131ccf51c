import { StringUtil } from "#core";

/**
 * Non-negative. Only multiplications take the fraction (`millionths`) into account. Stored and sent as decimal text,
 * without the fraction.
 */
export class BigNum {
  constructor(
    readonly whole: bigint,
    readonly millionths = 0n,
  ) {}

  toString() {
    return this.whole.toString();
  }

  toJSON() {
    return this.toString();
  }
}

/** Decimal text may have a fraction and a unit: "1.5A" is 1500, "2B" is two million. A missing value counts as 0. */
export type BigNumLike = BigNum | string | number | undefined | null;

/** For amounts too large for a JavaScript number: currencies, combat power, HP, damage. */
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

  static BigNumAdd(a: BigNumLike, b: BigNumLike) {
    const [left, right] = [BigNumUtil.strToBig(a), BigNumUtil.strToBig(b)];
    return new BigNum(left.whole + right.whole, left.millionths);
  }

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

  static BigNumCompare(a: BigNumLike, b: BigNumLike) {
    const [left, right] = [BigNumUtil.strToBig(a).whole, BigNumUtil.strToBig(b).whole];
    return left === right ? 0 : left > right ? 1 : -1;
  }

  /**
   * Drops the last `digits` digits. Used to apply rates stored in ten-thousandths or millionths. If no digit is left
   * the result is 1, so that every hit and every heal has an effect.
   */
  static BitOffset(a: BigNumLike, digits: number): BigNum;
  static BitOffset(a: BigNumLike, digits: number, asText: boolean): BigNum | string;
  static BitOffset(a: BigNumLike, digits: number, asText = false) {
    const value = BigNumUtil.strToBig(a);
    const text = digits > 0 ? value.toString().slice(0, -digits) || "1" : value.toString();
    if (asText) return text;
    return digits > 0 ? BigNumUtil.strToBig(text) : value;
  }

  /**
   * About 100 * a / b, but 100 if `a` has more digits than `b`. Only the leading digits are used, which is precise
   * enough for a progress bar.
   */
  static getPercent(a: BigNumLike, b: BigNumLike) {
    const part = BigNumUtil.strToBig(a).toString();
    const all = BigNumUtil.strToBig(b).toString();
    const missing = all.length - part.length;
    if (missing < 0) return 100;
    if (missing > 4) return 0;
    if (all === "0") return part === "0" ? 0 : 100;
    return (Number(part.slice(0, 4 - missing)) / Number(all.slice(0, 4))) * 100;
  }

  /**
   * From 100,000 on in a short form: 271828 becomes 27.1万. Amounts beyond the largest unit are written as a multiple of
   * it.
   */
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

/** Power of 1000: "A" to "Z" are 1 to 26, "AA" to "ZZ" (two equal letters) 27 to 52. */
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
