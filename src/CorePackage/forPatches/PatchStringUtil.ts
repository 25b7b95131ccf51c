/** The methods of `StringUtil` that only patch scripts call. @published */
export class PatchStringUtil {
  /**
   * Keeps at least one character, even for a limit of 0 or less.
   */
  static limitStringLen(text: string, limit: number) {
    return text.slice(0, Math.max(limit, 1));
  }

  static len(text: string) {
    return text.length;
  }

  /**
   * Counts UTF-16 units like `len`, not bytes: "背包" gives 2, and most emoji count as 2 each.
   */
  static utf8len(text: string) {
    return text.length;
  }

  /**
   * Also true for an empty text.
   */
  static isOnlySpace(text: string) {
    return text.trim() === "";
  }

  static split(text: string, separator: string) {
    return text.split(separator);
  }

  /** Splits at each match, but removes only its first character. */
  static lua_string_split(text: string, pattern: string | RegExp) {
    // A text as pattern is read as a regular expression by `search`, so "." matches any character.
    // Splitting "a--b" at "--" gives "a" and "-b".
    const pieces: string[] = [];
    let rest = text;
    // The check of `rest` ends the loop for patterns that match an empty text, which would
    // otherwise be found forever.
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
    // "&" must come first, or the "&" of the codes added after it would be escaped again. The last
    // step makes the codes fit for an address: "<" ends up as "%26lt;".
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

  /**
   * Positions start at 0; -1 means not found or no text.
   */
  static findPos(text: string | undefined, part: string, start = 0) {
    return text?.indexOf(part, start) ?? -1;
  }

  /** A plain text is replaced only once; for a regular expression its flags decide. */
  static gsub(text: string, pattern: string | RegExp, replacement: string) {
    // The function makes the replacement literal: "$&" or "$1" in it has no special meaning.
    return text.replace(pattern, () => replacement);
  }

  /**
   * `end` is exclusive, and `substring` swaps the two if `start` is larger: ("abcd", 1, 3) gives
   * "bc".
   */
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

  /**
   * Returns a position if the part is found, but the whole text if not.
   */
  static match(text: string, part: string) {
    const at = text.indexOf(part);
    return at < 0 ? text : at;
  }

  /**
   * Matches don't overlap: "aa" is counted once in "aaa".
   */
  static count(text: string, part: string) {
    return text.split(part).length - 1;
  }

  /**
   * A mixture such as "a1" fails both checks.
   */
  static isOnlyNumberOrCharacter(text: string) {
    return PatchStringUtil.isOnlyNumber(text) || /^[A-Za-z]+$/.test(text);
  }

  /** Any number except 0. */
  static isOnlyNumber(text: string) {
    return Boolean(Number(text));
  }

  /**
   * Follows `Number`, so an empty text and null pass, while undefined doesn't.
   */
  static isdigit(value: unknown) {
    return !Number.isNaN(Number(value));
  }

  static fillInSpaceToText(text: string, separator: string) {
    return text.split("").join(separator);
  }

  static Utf8ArrayToStr(bytes: Uint8Array) {
    return new TextDecoder().decode(bytes);
  }
}
