/*
 * Keeps the palettes for item qualities and texts, and wraps texts in colour markup. All colours
 * are strings with a leading "#", either written out or built by `newColor`. Lookups by quality
 * differ for unknown ones: `getItemColor` falls back to white, while `getItemColorStr` returns
 * undefined and leaves the choice to its caller.
 */
import { StringUtil } from "#core";

export class ColorUtil {
  /**
   * Static fields are set from top to bottom, so this has to stay above the tables that use it.
   */
  static readonly WHITE = ColorUtil.newColor(255, 255, 255);
  static readonly GREEN = ColorUtil.newColor(0, 255, 0);
  /** Lowest quality whose cells glow. */
  static readonly Item_StartEffect = 6;

  /** By item quality, for pictures and for texts without markup. */
  static readonly itemColor: Readonly<Record<number, string>> = {
    1: ColorUtil.WHITE,
    2: ColorUtil.newColor(114, 173, 140),
    3: ColorUtil.newColor(115, 158, 187),
    4: ColorUtil.newColor(149, 108, 207),
    5: ColorUtil.newColor(234, 226, 137),
    6: ColorUtil.newColor(244, 119, 87),
    7: ColorUtil.newColor(247, 58, 111),
    8: ColorUtil.newColor(221, 94, 199),
    9: ColorUtil.newColor(0, 255, 255),
    10: ColorUtil.newColor(254, 215, 33),
    11: ColorUtil.newColor(254, 215, 33),
    12: ColorUtil.newColor(254, 215, 33),
    13: ColorUtil.newColor(254, 215, 33),
  };

  /** By item quality, mostly for markup. */
  static readonly itemColorStr: Readonly<Record<number, string>> = {
    1: "#FFFFFF",
    2: "#63d588",
    3: "#55bada",
    4: "#9259ed",
    5: "#f1bb03",
    6: "#e6802a",
    7: "#ef4532",
    8: "#dd5ec7",
    9: "#00FFFF",
    10: "#fed721",
    11: "#fed721",
    12: "#fed721",
    13: "#fed721",
  };

  static readonly textColor = {
    white: ColorUtil.WHITE,
    gray: ColorUtil.newColor(209, 209, 209),
    black: ColorUtil.newColor(69, 69, 69),
    yellow: ColorUtil.newColor(202, 86, 0),
    green: ColorUtil.newColor(17, 145, 23),
    red: ColorUtil.newColor(209, 33, 33),
    blue: ColorUtil.newColor(138, 212, 255),
  };

  /**
   * Not interchangeable with `textColor`: `black` and `yellow` are other shades here, and `blue`
   * is missing.
   */
  static readonly textColorStr = {
    white: "#FFFFFF",
    gray: "#D1D1D1",
    black: "#282D36",
    yellow: "#FFC35B",
    green: "#119117",
    red: "#D12121",
  };

  /** For dark backgrounds. */
  static readonly textColorStr_Light = { green: "#7FD077", red: "#FF8A6E" };

  static getItemColor(quality?: number) {
    return ColorUtil.itemColor[quality ?? 1] ?? ColorUtil.WHITE;
  }

  static getItemColorStr(quality: number): string | undefined {
    return ColorUtil.itemColorStr[quality];
  }

  /** @published */
  static getChatColorStr(quality: number) {
    return ColorUtil.getItemColorStr(quality);
  }

  static formatColorString(text: string, color: string) {
    return StringUtil.format("<font color='%s'>%s</font>", color, text);
  }

  /**
   * Takes the undefined that `getItemColorStr` gives for an unknown quality, and then leaves the
   * text without markup.
   */
  static formatColorString1(text: string, color?: string) {
    return color ? `[color=${color}]${text}[/color]` : text;
  }

  /**
   * Parts must be from 0 to 255, since a larger one would take three digits. Alpha goes last and
   * is left out when opaque: (255, 0, 0, 128) gives "#ff000080", and (255, 0, 0) gives "#ff0000".
   */
  static newColor(red: number, green: number, blue: number, alpha = 255) {
    const parts = alpha === 255 ? [red, green, blue] : [red, green, blue, alpha];
    return `#${parts.map((part) => Math.round(part).toString(16).padStart(2, "0")).join("")}`;
  }
}
