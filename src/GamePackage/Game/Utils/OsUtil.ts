import { monotonicNow } from "#engine";

/** The device's clock and dates in the device's zone. */
export class OsUtil {
  /** In seconds, with their fraction. It never runs back. */
  static time() {
    return monotonicNow() / 1000;
  }

  /**
   * Fills a pattern such as "%Y-%m-%d %H:%M:%S" (also %w weekday, %X milliseconds), without leading zeros.
   * A text that is a number becomes one.
   */
  static date(pattern: string, seconds: number): string | number {
    const date = new Date(seconds * 1000);
    const values: Record<string, number> = {
      Y: date.getFullYear(),
      m: date.getMonth() + 1,
      d: date.getDate(),
      H: date.getHours(),
      M: date.getMinutes(),
      S: date.getSeconds(),
      w: date.getDay(),
      X: date.getMilliseconds(),
    };
    const text = pattern.replace(/%([YmdHMSwX])/g, (_token, letter) => String(values[letter]));
    return text.trim() === "" || Number.isNaN(Number(text)) ? text : Number(text);
  }
}
