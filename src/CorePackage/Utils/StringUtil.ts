import { PatchStringUtil } from "../forPatches/PatchStringUtil";

/** Many, for speed. JavaScript engines limit the number of arguments. */
const BYTES_PER_CALL = 8192;

export class StringUtil extends PatchStringUtil {
  /** The game's texts. Set at its start. */
  static Desc = {} as Texts;

  /**
   * Replaces "%s" and "%d" by the values in order, "%.2f" by a number cut to two decimals, and "%%" by "%".
   * Placeholders without a value stay. Text and values can also be passed as one array.
   */
  static format(...args: unknown[]): string {
    const [text = "", ...values] = Array.isArray(args[0]) ? args[0] : args;
    return fill(String(text), values, /%(?:[sd%]|\.\df)/g);
  }

  /** Like `format`, but without "%.2f". @published */
  static formatByList([text = "", ...values]: unknown[]) {
    return fill(String(text), values, /%[sd%]/g);
  }

  static formatForArray(text: string, values: unknown[]) {
    return values.length ? StringUtil.format(text, ...values) : text;
  }

  /**
   * Formats a duration: "m" 62:05, "h" 01:02:05, "d" 0:1:2:5. "month" and "y" treat the seconds as a date in the
   * device's time zone. A custom `format` gets the same values.
   */
  static formatTime(seconds: number, mode: "m" | "h" | "d" | "month" | "y" = "m", format?: string) {
    const time = Math.floor(Math.max(seconds, 0));
    const [second, minute, hour] = [time % 60, Math.floor(time / 60) % 60, Math.floor(time / 3600)];
    const date = new Date(time * 1000);
    const month = date.getMonth() + 1;
    const write = (defaultFormat: string, ...values: unknown[]) =>
      StringUtil.format(format ?? defaultFormat, ...values);
    switch (mode) {
      case "m":
        return write("%s:%s", twoDigits(Math.floor(time / 60)), twoDigits(second));
      case "h":
        return write("%s:%s:%s", twoDigits(hour), twoDigits(minute), twoDigits(second));
      case "d":
        return write("%s:%s:%s:%s", Math.floor(hour / 24), hour % 24, minute, second);
      case "month":
        return write(
          "%s/%s %s:%s",
          twoDigits(month),
          twoDigits(date.getDate()),
          date.getHours(),
          date.getMinutes(),
        );
      case "y":
        return write(
          "%s-%s-%s:%s:%s:%s",
          date.getFullYear(),
          month,
          date.getDate(),
          date.getHours(),
          date.getMinutes(),
          second,
        );
      default:
        return "";
    }
  }

  /** 123456 becomes 12.3万. */
  static transValue(amount: number | string | undefined) {
    const value = Number(amount ?? 0);
    if (!(value >= 1)) return "0";
    if (value >= 1e8) return Math.floor(value / 1e7) / 10 + StringUtil.Desc.common_y;
    if (value >= 1e4) return Math.floor(value / 1e3) / 10 + StringUtil.Desc.common_w;
    return String(amount);
  }

  /** 23 becomes 二十三. */
  static transNumToChnNum(value: number | string | undefined) {
    const number = Number(value ?? -1);
    if (!(number >= 0 && number < 100)) return "";
    const word = (digit: number) => StringUtil.Desc[`common_${digit}` as "common_0"];
    if (number <= 10) return word(number);
    const [tens, ones] = [Math.floor(number / 10), number % 10];
    return (tens > 1 ? word(tens) : "") + word(10) + (ones ? word(ones) : "");
  }

  /** In Latin letters: a Chinese character counts as two. */
  static getStringLen(text: string) {
    return text.length + (text.match(/[\u4e00-\u9fa5]/g)?.length ?? 0);
  }

  /** Also removes white space within the text. */
  static trim(text: string) {
    return text.replace(/\s/g, "");
  }

  static base64_encode(text: string) {
    return StringUtil.bytesToBase64(new TextEncoder().encode(text));
  }

  static bytesToBase64(bytes: Uint8Array) {
    let binary = "";
    for (let start = 0; start < bytes.length; start += BYTES_PER_CALL)
      binary += Reflect.apply(String.fromCharCode, null, bytes.subarray(start, start + BYTES_PER_CALL));
    return btoa(binary);
  }

  static base64ToUint8Array(text: string) {
    const binary = atob(text);
    const bytes = new Uint8Array(binary.length);
    // `Uint8Array.from` is slower.
    for (let i = 0; i < bytes.length; i++) bytes[i] = binary.charCodeAt(i);
    return bytes;
  }
}

function fill(text: string, values: unknown[], placeholders: RegExp) {
  let next = 0;
  return text.replace(placeholders, (placeholder) => {
    if (placeholder === "%%") return "%";
    const value = values[next] ?? undefined;
    if (value === undefined) return placeholder;
    next++;
    return placeholder.endsWith("f") ? cutDecimals(Number(value), Number(placeholder[2])) : String(value);
  });
}

function cutDecimals(value: number, decimals: number) {
  const scale = 10 ** decimals;
  const scaled = Math.floor(Math.abs(value) * scale);
  const sign = value < 0 && scaled > 0 ? "-" : "";
  return `${sign}${Math.floor(scaled / scale)}.${String(scaled % scale).padStart(decimals, "0")}`;
}

function twoDigits(value: number) {
  return String(value).padStart(2, "0");
}
