/*
 * Holds the named colours, text styles and button styles that screens refer to, and the shades
 * that tell which background a text is meant for. Text styles are partial objects, so several
 * names can be merged into one look. `outlined` and `onButton` build the styles with a contour;
 * they are constants that run while `textStyles` is being created, so they must stay above it.
 */
import { type ButtonStyle, edgeOf } from "./art/skin/controls";
import { COLOR } from "./art/svg";

/** For `screens/*.xml`, by name. */
export const colors: Record<string, string> = {
  ink: COLOR.ink,
  soft: COLOR.inkSoft,
  good: "#22683A",
  bad: "#B02C1C",
  cream: COLOR.cream,
  shade: COLOR.paperShade,
  gold: COLOR.bronzeLight,
  cinnabar: COLOR.cinnabar,
  jade: "#8FE3B5",
  paper: COLOR.paper,
  line: COLOR.paperEdge,
  night: COLOR.night,
  white: "#FFFFFF",
};

/** The shades against which the contrast of a text is measured. */
export const textBackgrounds = { paper: COLOR.paperShade, dark: COLOR.lacquer };
/**
 * Derived from the keys above, so a shade added there is accepted here as well.
 */
export type TextBackground = keyof typeof textBackgrounds;

/** For texts in that colour, whatever their style says. */
export const backgroundOfColor: Record<string, TextBackground | undefined> = {
  ink: "paper",
  cinnabar: "paper",
  night: "paper",
  cream: "dark",
  shade: "dark",
  gold: "dark",
  jade: "dark",
  paper: "dark",
  white: "dark",
};

/**
 * Every field is optional, because a style sets just what it changes. "value good" gives size 24
 * in green. The order matters if both set the same field: "note good" is green, but "good note"
 * has the soft ink of `note`.
 */
export interface TextStyle {
  /** Paper by default. */
  on?: TextBackground;
  size?: number;
  /**
   * The colour itself, such as "#22683A", not a name from `colors`. Styles below that set a light
   * colour also set `on` to "dark", since paper is the default.
   */
  color?: string;
  weight?: number;
  lineHeight?: number;
  stroke?: [color: string, width: number];
  align?: "left" | "center" | "right";
}

/**
 * Leaves out the size, so that it can be combined with a style that sets one: "action scene" is
 * cream text of size 30 with an ink contour of width 5.
 */
const outlined = (color: string, outline = COLOR.ink): TextStyle => ({
  color,
  on: "dark",
  stroke: [outline, 5],
});
/**
 * Takes the contour from the edge colour of the button's style, so the text's outline follows the
 * button's skin.
 */
const onButton = (style: ButtonStyle) => outlined(COLOR.cream, edgeOf(style));

/** Several can be combined, and later ones override earlier ones: style="value good". */
export const textStyles: Record<string, TextStyle> = {
  // Sizes
  title: { size: 34, ...outlined(COLOR.bronzeLight) },
  action: { size: 30 },
  heading: { size: 26 },
  value: { size: 24 },
  label: { size: 22 },
  note: { size: 20, color: COLOR.inkSoft, weight: 400 },
  body: { size: 22, weight: 400, lineHeight: 34 },
  badge: { size: 18, color: "#FFFFFF", on: "dark" },
  // Colours
  soft: { color: COLOR.inkSoft },
  good: { color: "#22683A" },
  bad: { color: "#B02C1C" },
  dark: { color: COLOR.cream, on: "dark" },
  darkSoft: { color: COLOR.paperShade, on: "dark" },
  gold: { color: COLOR.bronzeLight, on: "dark" },
  scene: outlined(COLOR.cream),
  sceneGold: outlined(COLOR.bronzeLight),
  haloed: { stroke: [COLOR.cream, 4] },
  onPrimary: onButton("primary"),
  onSecondary: onButton("secondary"),
  onDisabled: onButton("disabled"),
  blow: { size: 28, color: "#FFFFFF", on: "dark", stroke: [COLOR.ink, 7], align: "center" },
  // Alignment
  left: { align: "left" },
  center: { align: "center" },
  right: { align: "right" },
};

/** By the value of `style` in <button style="…">. */
export const buttonStyles: Record<string, string> = {
  primary: "UIPublic/ButtonPrimary",
  secondary: "UIPublic/ButtonSecondary",
  price: "UIPublic/ButtonPrice",
  disabled: "UIPublic/ButtonDisabled",
  small: "UIPublic/ButtonSmall",
  plain: "UIPublic/ButtonPlain",
  close: "UIPublic/ButtonClose",
  back: "UIPublic/ButtonBack",
  help: "UIPublic/ButtonHelp",
  plus: "UIPublic/ButtonPlus",
  minus: "UIPublic/ButtonMinus",
  feature: "UIPublic/ButtonFeature",
  door: "UIPublic/ButtonDoor",
  tab: "UIPublic/ButtonTab",
  check: "UIPublic/ButtonCheck",
  radio: "UIPublic/ButtonRadio",
};
