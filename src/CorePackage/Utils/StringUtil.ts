/** Many, for speed. JavaScript engines limit the number of arguments. */
const BYTES_PER_CALL = 8192;

/** @published */
export class StringUtil {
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

  /** Like `format`, but without "%.2f". */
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

  static limitStringLen(text: string, limit: number) {
    return text.slice(0, Math.max(limit, 1));
  }

  static len(text: string) {
    return text.length;
  }

  static utf8len(text: string) {
    return text.length;
  }

  /** Also removes white space within the text. */
  static trim(text: string) {
    return text.replace(/\s/g, "");
  }

  static isOnlySpace(text: string) {
    return text.trim() === "";
  }

  static split(text: string, separator: string) {
    return text.split(separator);
  }

  /** Splits at each match, but removes only its first character. */
  static lua_string_split(text: string, pattern: string | RegExp) {
    const pieces: string[] = [];
    let rest = text;
    for (let at = rest.search(pattern); at >= 0 && rest; at = rest.search(pattern)) {
      pieces.push(rest.slice(0, at));
      rest = rest.slice(at + 1);
    }
    return [...pieces, rest];
  }

  static capitalize(text: string) {
    return text.slice(0, 1).toUpperCase() + text.slice(1);
  }

  /** For a parameter in a web address. */
  static htmlSpecialchars(text: string) {
    return text
      .replaceAll("&", "&amp;")
      .replaceAll('"', "&quot;")
      .replaceAll("<", "&lt;")
      .replaceAll(">", "&gt;")
      .replaceAll("&", "%26");
  }

  static find(text: string | undefined, part: string, start = 0) {
    return text?.includes(part, start) ?? false;
  }

  static findPos(text: string | undefined, part: string, start = 0) {
    return text?.indexOf(part, start) ?? -1;
  }

  /** A plain text is replaced only once; for a regular expression its flags decide. */
  static gsub(text: string, pattern: string | RegExp, replacement: string) {
    return text.replace(pattern, () => replacement);
  }

  static sub(text: string, start: number, end?: number) {
    return text.substring(start, end);
  }

  static utf8sub(text: string, start: number, count: number) {
    return text.slice(start, start + Math.max(count - 1, 0));
  }

  static expendtabs(text: string, width = 8) {
    return text.replace("\t", " ".repeat(width));
  }

  static expendEnter(text: string) {
    return text.replace("\n", "");
  }

  static match(text: string, part: string) {
    const at = text.indexOf(part);
    return at < 0 ? text : at;
  }

  static count(text: string, part: string) {
    return text.split(part).length - 1;
  }

  static isOnlyNumberOrCharacter(text: string) {
    return StringUtil.isOnlyNumber(text) || /^[A-Za-z]+$/.test(text);
  }

  /** Any number except 0. */
  static isOnlyNumber(text: string) {
    return Boolean(Number(text));
  }

  static isdigit(value: unknown) {
    return !Number.isNaN(Number(value));
  }

  static fillInSpaceToText(text: string, separator: string) {
    return text.split("").join(separator);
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

  static Utf8ArrayToStr(bytes: Uint8Array) {
    return new TextDecoder().decode(bytes);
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
