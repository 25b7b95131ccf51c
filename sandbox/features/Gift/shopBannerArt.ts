/*
 * Builds SVG markup for a framed landscape, a market stall and a tinted backdrop for goods. The
 * landscape and the backdrop pass their layers through `clipped` and hand the result to
 * `sharpPicture`, while `stall` returns bare markup for a caller to place. Colours come from two
 * tables, one keyed by hour and one by hue. Within each drawing the order of the strings is the
 * order of painting, so a layer moved forward in a list disappears behind its successors.
 */
import { draw } from "../../art/figures/figureNotation";
import { type SvgPicture, sharpPicture } from "../../art/SvgPicture";
import { glow, gradientShape, mountainRange, stars, times } from "../../art/scenery/landscapePainting";
import { pine } from "../../art/scenery/props";
import { box, COLOR, mix, paint, place, verticalGradient } from "../../art/svg";
import type { Hue } from "./giftFormat";

const HOURS = {
  morning: {
    sky: "#8DBDB6",
    haze: "#FBE7BE",
    far: "#9CC3BC",
    near: "#5C9490",
    tree: "#2F6A54",
    path: "#E9D09C",
  },
  dusk: {
    sky: "#8A6A86",
    haze: "#FFD0A0",
    far: "#C79A9C",
    near: "#96667A",
    tree: "#A8472E",
    path: "#E2B888",
  },
  night: {
    sky: "#1C3248",
    haze: "#7FA3A6",
    far: "#4A7484",
    near: "#2F5668",
    tree: "#1F4C50",
    path: "#70908A",
  },
};

/**
 * The clip shape has the fixed id `vista`, and `url(#vista)` refers to it. Ids count for a whole
 * SVG document.
 */
const clipped = (width: number, height: number, body: string) =>
  `<clipPath id="vista">${box(width, height, 1, 12, "")}</clipPath><g clip-path="url(#vista)">${body}</g>`;

/**
 * In a bronze frame. `sun` is the sun's position as a share of the width, `corners` the colour outside the rounded
 * corners.
 */
export function vista(
  width: number,
  height: number,
  hour: keyof typeof HOURS,
  sun: number,
  front: () => string,
  corners = "none",
) {
  const { sky, haze, far, near, tree, path } = HOURS[hour];
  // Positions and heights are shares of the picture, widths are not scaled. At 500 by 200, `[0.08,
  // 150, 0.62]` becomes `40 150 124`.
  const peaks = (...all: number[][]) =>
    all.map(([x, wide, high]) => `${x * width} ${wide} ${high * height}`).join(", ");
  return sharpPicture(width, height, () => {
    // The path's edge starts 26 above the bottom. Both ranges stand 8 or 12 lower than that, so
    // the path covers their feet.
    const foot = height - 26;
    const view = [
      gradientShape(`M0 0H${width}V${height}H0Z`, { 0: sky, 85: haze }),
      hour === "night" ? stars(width, height / 2, 30) : "",
      glow(sun * width, height * 0.42, height * 0.7, height * 0.7, "#FFFBEA/70"),
      `<circle cx="${sun * width}" cy="${height * 0.4}" r="${height * 0.22}" fill="#FFFDF0"/>`,
      ...mountainRange(
        peaks([0.08, 150, 0.62], [0.3, 130, 0.42], [0.72, 140, 0.5], [0.92, 160, 0.74]),
        foot + 8,
        { color: far, haze },
        71,
      ),
      ...mountainRange(
        peaks([0, 140, 0.42], [1, 150, 0.5]),
        foot + 12,
        { color: near, haze, tree: pine(tree) },
        93,
      ),
      gradientShape(`M0 ${foot}Q${width / 2} ${foot - 10} ${width} ${foot}V${height}H0Z`, {
        0: mix(path, haze, 0.4),
        100: path,
      }),
      front(),
    ];
    // The `corners` box lies beneath the clipped view and shows only where the clip cuts it off.
    // The frame comes last, as the view would otherwise paint over its inner half.
    return (
      box(width, height, 0, 0, `fill="${corners}"`) +
      clipped(width, height, view.join("")) +
      box(width, height, 1.5, 12, paint("none", COLOR.bronzeDark, 3))
    );
  });
}

const STRIPES = 7;
export const awning = (color: string) =>
  times(STRIPES, (i) => {
    // Each stripe is 26 wide at the top and 32 at the bottom. Seven of them span -91 to 91 above
    // and -112 to 112 below, so a new `STRIPES` needs new starting points too.
    const [top, low] = [-91 + 26 * i, -112 + 32 * i];
    const cloth = `M${top} -136L${top + 26} -136L${low + 32} -108Q${low + 16} -90 ${low} -108Z`;
    const dye = i % 2 ? [COLOR.cream, COLOR.paperShade] : [mix(color, "#FFFFFF", 0.2), color];
    return `<path d="${cloth}" ${paint(verticalGradient(dye[0], dye[1]), COLOR.ink, 2.5)} stroke-linejoin="round"/>`;
  }).join("");

/** 224 wide and 136 high. `wares` stand on the middle of the counter. */
export function stall(color: string, wares: string) {
  // Wares stand at -38 and the counter's board reaches up to -40, so the board, painted later,
  // hides their lowest 2 units. The awning covers the upper ends of the posts.
  return [
    draw("dot ink/22 0 0 116 8\nrod wood 4 M-96 0L-96 -112M96 0L96 -112"),
    place(0, -38, wares),
    draw(`
      shape wood M-100 -34L100 -34L96 0L-96 0Z
      shape #B07A44 M-106 -40L106 -40L106 -31L-106 -31Z
      shape ${color} M-34 -40L34 -40L34 -12L0 -5L-34 -12Z
      oval bronze 0 -23 7`),
    awning(color),
  ].join("");
}

const HUES: Record<Hue, [top: string, bottom: string]> = {
  jade: ["#8DC4B0", "#E4EBC8"],
  cinnabar: ["#E59A78", "#FBE0B8"],
  violet: ["#AE98CC", "#F0DCDC"],
  water: ["#88B4D0", "#E2ECDC"],
  gold: ["#E6BC6A", "#FCEEC4"],
};

/** A tinted sky with a round gate of light at `x`. */
export function itemBackground(width: number, height: number, hue: Hue, x = width / 2): SvgPicture {
  const [top, bottom] = HUES[hue];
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

/**
 * `Record<Hue, …>` demands an entry for each hue, so this list is complete. The cast is needed
 * because `Object.keys` returns plain strings.
 */
export const HUE_NAMES = Object.keys(HUES) as Hue[];
