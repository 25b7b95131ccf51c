/*
 * Holds the held weapons as text in the figure notation and turns one of them into an SVG picture.
 * Each entry of `WEAPONS` names an attack that is also a key of `TRAILS`, so a trail can be found
 * from the attack alone. `weaponPicture` takes just the `drawing` of an entry, adds fittings and
 * colours, and moves the hand from (0, 0) to its place in `WEAPON_ROOM`. Angle, attack, trail and
 * limbs don't affect that picture.
 */
import type { SvgPicture } from "../SvgPicture";
import { place, svgDocument } from "../svg";
import { type Colors, draw } from "./figureNotation";

/**
 * Coordinates are relative to the hand and y grows downwards, as in SVG: the sword's tip is at y
 * -120 and its sash hangs down to y 50.
 */
export interface Weapon {
  /** As held, in degrees from vertical. */
  angle: number;
  /**
   * A gust is a look and not a way of attacking, hence the exclusion. Any other key added to
   * `TRAILS` becomes a permitted attack too.
   */
  attack: Exclude<Trail, "gust">;
  /**
   * Set where the look differs from the attack: the fan attacks as a slash but shows a gust.
   */
  trail?: Trail;
  /** The hand is at (0, 0). Blades point up. */
  drawing: string;
  /**
   * Parts that are kept apart from `drawing`, each under a header with its name, parent and
   * position. The bow's string has two halves that start at its tips, (-18, -66) and (-18, 66).
   * Each is 66 long and measured from its own start, so they meet at (-18, 0), where the arrow
   * begins.
   */
  limbs?: string;
}

/** By kind of attack; `gust` is a fan's. */
export const TRAILS = {
  slash: `
    patch #FFF3C4/85 M-34 -262C60 -292 168 -226 190 -128C196 -100 194 -84 186 -66C180 -150 110 -236 -34 -262Z
    patch white M40 -262C120 -240 182 -180 188 -84C168 -170 110 -230 40 -262Z`,
  gust: `
    patch cream/90 M40 -214C116 -206 164 -140 146 -62C140 -120 106 -178 40 -214Z
    patch cream/90 M96 -206C170 -190 204 -120 178 -50C178 -110 154 -170 96 -206Z`,
  thrust: "patch #FFF3C4/90 M40 -92Q170 -108 300 -94Q170 -82 40 -92Z",
  punch: "patch #FFF3C4/90 M60 -112Q130 -120 170 -98Q130 -78 60 -86Q100 -100 60 -112Z",
  shoot: "",
};
/**
 * Derived from the keys, so a new trail needs no second list.
 */
type Trail = keyof typeof TRAILS;

/**
 * `satisfies` checks each entry against `Weapon` but keeps the exact keys, which `WeaponKind`
 * needs. A drawing has to stay between x -72 and 72 and between y -172 and 84 to fit
 * `WEAPON_ROOM`; the spear, from -166 to 76, nearly fills that height.
 */
export const WEAPONS = {
  sword: {
    angle: 30,
    attack: "slash",
    drawing: `
      line sash 4 M0 20C-6 32 4 38 -2 50
      shape steel M-6 -14L-7 -104L0 -120L7 -104L6 -14Z
      line #7FA3B2 2.5 M0 -20L0 -104
      shape sash M-4 -8L4 -8L4 14L-4 14Z
      shape metal M-18 -16Q0 -24 18 -16L14 -7Q0 -12 -14 -7Z
      oval metal 0 17 5`,
  },
  sabre: {
    angle: 34,
    attack: "slash",
    drawing: `
      line sash 4 M0 24C10 32 0 40 8 52M0 24C-6 34 -2 40 -8 48
      shape steel M-7 -12C-12 -46 -10 -84 4 -122C20 -100 22 -50 9 -12Z
      line #7FA3B2 2.5 M-2 -22C-5 -50 -3 -80 5 -104
      shape sash M-4 -8L4 -8L4 16L-4 16Z
      shape metal M-15 -15L15 -15L13 -6L-13 -6Z
      oval metal 0 21 7
      dot ink 0 21 2.5`,
  },
  spear: {
    angle: 14,
    attack: "thrust",
    drawing: `
      rod wood 5 M0 76L0 -118
      shape sash M-9 -112C-16 -100 -14 -90 -18 -80L-6 -86L0 -76L6 -86L18 -80C14 -90 16 -100 9 -112Z
      shape steel M0 -166C12 -148 14 -134 6 -116L-6 -116C-14 -134 -12 -148 0 -166Z
      line #7FA3B2 2.5 M0 -154L0 -122
      shape metal M-8 -119L8 -119L7 -110L-7 -110Z`,
  },
  staff: {
    angle: 20,
    attack: "slash",
    drawing: `
      rod wood+15 8 M0 66L0 -120
      shape metal M-7 -132L7 -132L7 -104L-7 -104ZM-7 50L7 50L7 76L-7 76Z
      line sash 4 M-3 -98L3 -92M-3 -90L3 -84M-3 34L3 40`,
  },
  pickaxe: {
    angle: 26,
    attack: "slash",
    drawing: `
      rod wood+15 8 M0 40L0 -78
      shape steel M-54 -62C-36 -92 36 -92 54 -62C36 -76 12 -80 0 -78C-12 -80 -36 -76 -54 -62Z
      shape #C8924E M-9 -88L9 -88L9 -66L-9 -66Z`,
  },
  fan: {
    angle: 22,
    attack: "slash",
    trail: "gust",
    drawing: `
      line sash 4 M0 12C8 22 -2 30 4 42
      shape cream M0 8L-62 -38C-46 -86 46 -86 62 -38Z
      patch sash/85 M-60 -38C-44 -84 44 -84 60 -38L44 -26C32 -56 -32 -56 -44 -26Z
      line ink 2 M0 4L-40 -58M0 4L-16 -70M0 4L16 -70M0 4L40 -58
      shape metal M-6 -4L6 -4L5 14L-5 14Z`,
  },
  bow: {
    angle: 4,
    attack: "shoot",
    drawing: `
      rod #A4523A 7 M-18 -66C-14 -50 8 -36 4 0C8 36 -14 50 -18 66
      shape metal M-2 -13L10 -13L10 13L-2 13Z
      line metal 6 M-18 -66L-13 -56M-18 66L-13 56`,
    limbs: `
    string_top: wuqi -18 -66 0
      line cream 2.5 M0 0L0 66
    string_low: wuqi -18 66 0
      line cream 2.5 M0 0L0 -66
    arrow: wuqi -18 0 0
      rod wood 3 M0 0L84 0
      shape cream M-4 -8L14 -8L20 0L14 8L-4 8L2 0Z
      shape steel M82 -8L102 0L82 8Z`,
  },
  fists: {
    angle: 0,
    attack: "punch",
    drawing: `
      line sash 4 M-6 6C-14 12 -8 19 -15 27
      shape steel M-2 -16C14 -22 28 -14 28 0C28 14 14 22 -2 16Z
      line ink 2.5 M17 -7L27 -7M17 0L28 0M17 7L27 7
      shape metal M-6 -18L5 -18L5 18L-6 18Z`,
  },
} satisfies Record<string, Weapon>;
/**
 * A union of the keys above, so a new entry is accepted by `weaponPicture` without further
 * changes.
 */
export type WeaponKind = keyof typeof WEAPONS;

/** Size of a weapon's picture, and the hand's position in it: the same for all, so that one can replace another. */
export const WEAPON_ROOM = { left: 72, top: 172, width: 144, height: 256 };

/** Pixels per unit. */
export const WEAPON_DENSITY = 2;

/** The client attaches it to a character's hand. */
export function weaponPicture(kind: WeaponKind, colors: Colors = {}, fittings: string[] = []): SvgPicture {
  // `left` and `top` are the hand's distances from the picture's edges. Moving the drawing by (72,
  // 172) leaves 144 - 72 = 72 units to the right of the hand and 256 - 172 = 84 below it.
  const { left, top, width, height } = WEAPON_ROOM;
  // Fittings follow the weapon, each from a new line, so they are painted over it and must use the
  // same hand coordinates. `colors` is spread last and therefore replaces the default sash and
  // metal.
  const drawing = () =>
    place(
      left,
      top,
      draw([WEAPONS[kind].drawing, ...fittings].join("\n"), { sash: "#D5452D", metal: "#F0C05A", ...colors }),
    );
  // The markup is built when `svg` is called, and anew on each call. With 2 pixels per unit the
  // picture comes to 288 by 512 pixels.
  return { width, height, scale: WEAPON_DENSITY, svg: () => svgDocument(width, height, drawing()) };
}
