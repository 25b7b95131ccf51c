/*
 * Provides the stall, open or shuttered, and two backgrounds for gifts, all as SVG. The stalls are
 * markup strings around an origin on the ground in their middle; the backgrounds are finished
 * pictures, clipped to their frame. `closedStall` reuses `stall` by passing the shutters as its
 * wares, which puts them behind the counter and under the awning. Both backgrounds take their
 * colours from the same pair per hue.
 */
import { draw } from "../../art/figures/figureNotation";
import { pictureWithScale, type SvgPicture, sharpPicture } from "../../art/SvgPicture";
import { stroke } from "../../art/scenery/buildingParts";
import { clipped } from "../../art/scenery/framedLandscape";
import { glow, gradientShape, mountainRange, sunbeams, times } from "../../art/scenery/landscapePainting";
import { lanternPost } from "../../art/scenery/props";
import { inscription } from "../../art/scenery/signboard";
import { COLOR, mirrored, mix, paint, place, scaled, verticalGradient } from "../../art/svg";
import type { Hue } from "./giftFormat";

const STRIPES = 7;
export const awning = (color: string) =>
  times(STRIPES, (i) => {
    // Top and bottom edges advance by different steps, which spreads the cloth. The first stripe
    // starts at -91 above and -112 below, the seventh ends at 91 and 112. The hem's curve sags to
    // about -99.
    const [top, low] = [-91 + 26 * i, -112 + 32 * i];
    const cloth = `M${top} -136L${top + 26} -136L${low + 32} -108Q${low + 16} -90 ${low} -108Z`;
    // Even stripes take the given colour and odd ones cream, so with seven stripes both outer ones
    // are coloured.
    const dye = i % 2 ? [COLOR.cream, COLOR.paperShade] : [mix(color, "#FFFFFF", 0.2), color];
    return `<path d="${cloth}" ${paint(verticalGradient(dye[0], dye[1]), COLOR.ink, 2.5)} stroke-linejoin="round"/>`;
  }).join("");

/**
 * Kept apart from the posts because the wares are painted between the two. The front edge then
 * overlaps whatever stands on the counter.
 */
const counter = (color: string) =>
  draw(`
    shape wood M-100 -34L100 -34L96 0L-96 0Z
    shape #B07A44 M-106 -40L106 -40L106 -31L-106 -31Z
    shape ${color} M-34 -40L34 -40L34 -12L0 -5L-34 -12Z
    oval bronze 0 -23 7`);

/** 224 wide and 136 high. (0, 0) of `wares` is the middle of the counter's top. */
export const stall = (color: string, wares: string) =>
  [
    draw("dot ink/22 0 0 116 8\nrod wood 4 M-96 0L-96 -112M96 0L96 -112"),
    place(0, -38, wares),
    counter(color),
    awning(color),
  ].join("");

/** Asleep. */
export const sparrow = draw(`
  oval #8A6A4E 0 -11 13 11
  shape #8A6A4E M10 -13L30 -7L10 -3Z
  oval #A8845E -11 -19 9
  shape #F2B23A M-19 -21L-28 -17L-19 -15Z
  line ink 2.5 M-16 -21Q-13 -18 -10 -21`);

/** Behind its shutters, with paper for a notice. */
export const closedStall = (color: string) =>
  stall(
    color,
    draw(`
      shape #B98A58 M-92 -72L92 -72L92 0L-92 0Z
      line #7E5A38/70 2 M-55 -70L-55 0M-18 -70L-18 0M18 -70L18 0M55 -70L55 0
      shape cream M-76 -56L76 -58L75 -12L-75 -10Z
      oval red -70 -52 3
      oval red 70 -53 3`),
  ) + place(50, -134, scaled(0, 0, 0.8, sparrow));

const HUES: Record<Hue, [top: string, bottom: string]> = {
  jade: ["#8DC4B0", "#E4EBC8"],
  cinnabar: ["#E59A78", "#FBE0B8"],
  violet: ["#AE98CC", "#F0DCDC"],
  water: ["#88B4D0", "#E2ECDC"],
  gold: ["#E6BC6A", "#FCEEC4"],
};

/** `x`: centre of the bright disc behind the goods. */
export function itemBackground(width: number, height: number, hue: Hue, x = width / 2): SvgPicture {
  const [top, bottom] = HUES[hue];
  // The range borrows both colours from the sky, so it stays in tone with any hue. Its two peaks
  // stand at the left and right edges and leave the disc behind the goods free.
  const rock = { color: mix(top, COLOR.ink, 0.08), haze: bottom };
  return sharpPicture(width, height, () =>
    clipped(
      width,
      height,
      [
        gradientShape(`M0 0H${width}V${height}H0Z`, { 0: top, 100: bottom }),
        `<circle cx="${x}" cy="${height * 0.48}" r="${height * 0.37}" fill="#FFFDF0" opacity=".6"/>`,
        ...mountainRange(`4 90 ${height * 0.55}, ${width - 2} 100 ${height * 0.66}`, height + 2, rock, 17),
      ].join(""),
    ),
  );
}

/** A table below the sky, for a gift with what it holds. */
export function giftStage(hue: Hue) {
  // The table's edge is at 236. Mountains based at 300 and lantern posts standing at 240 are
  // painted before the table, which hides their feet; the two strokes then draw its rim. Some
  // entries are arrays and some strings, so `flat` must run before `join`, or commas would get
  // into the markup.
  const [top, bottom] = HUES[hue];
  const dark = mix(top, COLOR.ink, 0.5);
  return pictureWithScale(
    672,
    468,
    () =>
      clipped(
        672,
        468,
        [
          gradientShape("M0 0H672V468H0Z", { 0: mix(top, COLOR.ink, 0.35), 30: top, 60: bottom }),
          ...sunbeams(336, 170, 560, 18, "#FFFBE0"),
          glow(336, 170, 250, 180, "#FFFDF0/100"),
          mountainRange(
            "20 190 190, 130 150 110, 560 160 120, 660 190 200",
            300,
            { color: mix(top, COLOR.ink, 0.2), haze: bottom },
            17,
          ),
          mirrored(672, scaled(112, 240, 0.9, lanternPost)),
          gradientShape("M0 236H672V468H0Z", { 0: "#D0503A", 46: "#A8362C", 100: dark }),
          stroke("M0 236H672", COLOR.ink, 4) + stroke("M0 245H672", "#F6CE7E", 6),
          inscription(336, 52, 350),
        ]
          .flat()
          .join(""),
      ),
    1.25,
  );
}

export const HUE_NAMES = Object.keys(HUES) as Hue[];
