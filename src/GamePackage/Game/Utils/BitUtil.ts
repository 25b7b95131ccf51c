/**
 * Bitwise operators as methods. They work on signed 32-bit integers, so `lshift(1, 31)` is
 * negative.
 */
export class BitUtil {
  static band(a: number, b: number) {
    return a & b;
  }

  /** @published */
  static lshift(a: number, bits: number) {
    return a << bits;
  }
}
