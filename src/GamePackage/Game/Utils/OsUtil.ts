import { monotonicNow } from "#engine";

export class OsUtil {
  /** The device's time in seconds with a fraction. Never goes backwards. */
  static time() {
    return monotonicNow() / 1000;
  }

  /**
   * In the device's time zone, without leading zeros, by a pattern such as "%Y-%m-%d %H:%M:%S". If the resulting text
   * is a number, returns a number.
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
