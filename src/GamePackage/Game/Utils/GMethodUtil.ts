import { ItemConfiger } from "../ConfigReaders/ItemConfiger";
import { CodeType } from "../Types/CodeType";

/** Codes above it are items. */
const lastMoney = 100;
const firstSticker = 300;

/** For markup, and for texts that players write. */
export class GMethodUtil {
  static formatBracketsStr(text: string) {
    return `[${text}]`;
  }

  static getRichTextMoneyImgStr1(code: number, offset: number) {
    return code <= lastMoney ? picture(`Icon/money/money${code}.png`, offset) : "";
  }

  static getRichTextItemImgStr1(code: number, offset = 0) {
    return picture(ItemConfiger.getItemIconByCode(code, CodeType.ITEM, true), offset);
  }

  /** A sticker is a single code such as "{/301}". */
  static isfacesetURL(token: string): [isSticker: boolean, emoji: number] | [] {
    if (token === "") return [];
    const match = /^\{\/(...)\}$/.exec(token);
    if (!match) return [false, 401];
    const number = Number(match[1]) || 0;
    return [number >= firstSticker, number];
  }

  /** @published */
  static clearHTML(text: string) {
    return text
      .replace(/<script.*?>.*?<\/script>/gs, "")
      .replace(/<style.*?>.*?<\/style>/gs, "")
      .replace(/<.*?>/gs, "")
      .replace(/[ \t\v\f\r\n]*\n[ \t\v\f\r\n]*/g, "\n")
      .replace(/^[ \t\v\f\r\n]+|[ \t\v\f\r\n]+$/g, "");
  }

  /** Hides what may be the player's account in another app. @published */
  static checkThreeStar(text: string) {
    return text.replace(/[0-9]{4,}|[A-Za-z]{3,}/g, (run) => "*".repeat(run.length));
  }

  /** Whether the name looks like an account in another app. */
  static hasFirstIndexLettered(text: string) {
    const fromLetter = text.slice(text.search(/[A-Za-z]|$/));
    return /[\w—-]{6}/.test(text) || fromLetter.replace(/[^\w—-]/g, "").length >= 6;
  }
}

function picture(path: string, offset: number) {
  return `<img src='${path}' width = 30 height = 30 offset=${offset}/>`;
}
