/** They have a dark outline, because players can tap many of the buildings. Unless noted, they stand on (0, 0). */
import { COLOR, disc, line, mix, paint, place, scaled, verticalGradient } from "../svg";
import { glow, gradientShape, times } from "./landscapePainting";

/**
 * Two hexadecimal digits for an opacity from 0 to 1: 0.45 gives 115, so "73". Small values need
 * the padding, and values above 1 would give three digits and an invalid colour.
 */
const hex = (share: number) =>
  Math.round(share * 255)
    .toString(16)
    .padStart(2, "0");

/**
 * Without a second colour, or with two equal ones, the fill is plain and no gradient is made.
 */
export const solid = (d: string, top: string, bottom = top, width = 3) =>
  `<path d="${d}" ${paint(top === bottom ? top : verticalGradient(top, bottom), COLOR.ink, width)} stroke-linejoin="round"/>`;
export const flat = (d: string, color: string, opacity = 1) =>
  `<path d="${d}" fill="${color}" fill-opacity="${opacity}"/>`;
/**
 * Below full opacity the colour must have the form #RRGGBB, because two digits for alpha are
 * appended to it.
 */
export const stroke = (d: string, color: string, width: number, opacity = 1) =>
  line(d, opacity < 1 ? color + hex(opacity) : color, width);
export const ellipse = (x: number, y: number, rx: number, ry: number, attributes: string) =>
  `<ellipse cx="${x}" cy="${y}" rx="${rx}" ry="${ry}" ${attributes}/>`;
/**
 * Opacity comes before the position, as most shadows here lie at the origin.
 */
export const groundShadow = (rx: number, ry: number, opacity = 0.3, x = 0, y = 0) =>
  ellipse(x, y, rx, ry, `fill="#14242E" fill-opacity="${opacity}"`);

export interface Roof {
  /** Half the width at the eaves, and half the width of the ridge. */
  eaves: number;
  /**
   * As it is half a width, the ridge runs from -ridge to ridge.
   */
  ridge: number;
  /**
   * From the eaves up to the ridge, without the ornaments on top.
   */
  height: number;
  /** By how much the corners are raised. */
  lift: number;
  /**
   * The middle tone, from which a lighter and a darker one are mixed for the gradient.
   */
  color: string;
  /** Lines of tiles on each half, including the one in the middle. */
  tiles?: number;
}

const TRIM = "#E8C07A";

/** Hipped. The middle of its eaves is at (0, 0). */
export function roof({ eaves, ridge, height, lift, color, tiles = 9 }: Roof) {
  const [light, dark] = [mix(color, "#FFF0C8", 0.26), mix(color, "#101C2C", 0.32)];
  // Control point for the slanting edge on one side, which makes the roof sag inwards. With eaves
  // 212, ridge 92 and height 62 it is at (128, -18.6), while a straight edge would pass x = 176 at
  // that height. Surface and hips both use it and therefore coincide.
  const bend = (side: number) => `${side * (ridge + (eaves - ridge) * 0.3)} ${-height * 0.3}`;
  // The eaves from the left corner to the right one: level within 62% of the half width, then
  // curving up by `lift`. The path must already be at the left corner, at y - lift.
  const edge = (y: number) =>
    `Q${-eaves * 0.84} ${y - 2} ${-eaves * 0.62} ${y}H${eaves * 0.62}Q${eaves * 0.84} ${y - 2} ${eaves} ${y - lift}`;
  const row = (i: number) => {
    // Runs from just above -1 to just below 1, so no line of tiles falls on a hip. With 9 tiles
    // the first is at -0.889, and i = 8 gives the middle, 0.
    const share = (i + 1) / tiles - 1;
    // Follows the raised corners of `edge`, starting at the same 62%. At a share of 0.889 and a
    // lift of 22 it is about 11.4. Without the lower limit of 0 the power of a negative number
    // would give NaN.
    const rise = lift * Math.max(0, (Math.abs(share) - 0.62) / 0.38) ** 1.9;
    const [top, foot] = [ridge * share, eaves * share];
    return {
      foot,
      rise,
      d: `M${top} ${-height}Q${top + (foot - top) * 0.32} ${-height * 0.3} ${foot} ${-rise}`,
    };
  };
  // The middle line belongs to both halves but is drawn once: 9 tiles make 17 lines.
  const rows = times(2 * tiles - 1, row);
  const hips = `M${ridge} ${-height}Q${bend(1)} ${eaves} ${-lift}M${-ridge} ${-height}Q${bend(-1)} ${-eaves} ${-lift}`;
  // Painted from back to front: the dark underside, the surface, tiles and trim, then the hips. A
  // wide ink line under a narrower light one gives the hips their outline. The ridge beam follows
  // and covers their upper ends, and the ornaments come last.
  return [
    `<path d="M${-eaves} ${-lift}${edge(0)}V${10 - lift}${`L${eaves * 0.62} 11H${-eaves * 0.62}L${-eaves} ${10 - lift}`}Z" ${paint(mix(dark, "#000000", 0.25), COLOR.ink, 3)}/>`,
    gradientShape(
      `M${-eaves} ${-lift}${edge(0)}Q${bend(1)} ${ridge} ${-height}H${-ridge}Q${bend(-1)} ${-eaves} ${-lift}Z`,
      { 0: light, 100: dark },
    ),
    line(rows.map(({ d }) => d).join(""), `${dark}C0`, 2.6),
    line(`M${-eaves} ${2 - lift}${edge(2)}`, TRIM, 2.4),
    rows.map(({ foot, rise }) => disc(foot, 4.5 - rise, 3.4, `fill="${TRIM}"`)).join(""),
    line(hips, COLOR.ink, 10),
    line(hips, light, 4.5),
    `<path d="M${-ridge - 3} ${-height - 8}H${ridge + 3}V${5 - height}H${-ridge - 3}Z" ${paint(light, COLOR.ink, 2.6)}/>`,
    [-1, 1]
      .map(
        (side) =>
          `<path transform="translate(${side * ridge} ${-height}) scale(${side} 1)" d="M-10 5H5Q16 -8 5 -24Q4 -12 -10 -9Z" ${paint(TRIM, COLOR.ink, 2.5)}/>`,
      )
      .join(""),
  ].join("");
}

/**
 * The stone base is 3 wider than the post on each side and is drawn last, over its foot.
 */
export const post = (height: number, width: number, color = "#C2432E") =>
  `<path d="M${-width / 2} ${-height}h${width}V0h${-width}Z" ${paint(color, COLOR.ink, 2.6)}/>
  <path d="M${2.5 - width / 2} ${2 - height}h${width * 0.24}V-2h${-width * 0.24}Z" fill="#FFD9A0" fill-opacity=".35"/>
  <path d="M${-width / 2 - 3} -7h${width + 6}v8h${-width - 6}Z" ${paint("#9BA29A", COLOR.ink, 2.2)}/>`;

export const postAt = (x: number, y: number, height: number, width: number, color?: string) =>
  place(x, y, post(height, width, color));

/** A paper window with light behind it. */
export function lattice(x: number, y: number, width: number, height: number, columns = 3, rows = 4) {
  // Bars between the panes, one fewer than there are panes: 3 columns on a width of 60 give bars
  // at 20 and 40. A single column or row gets none, as the outline comes from the shape below
  // them.
  const lines = [
    ...times(columns - 1, (i) => `M${x + ((i + 1) * width) / columns} ${y}v${height}`),
    ...times(rows - 1, (i) => `M${x} ${y + ((i + 1) * height) / rows}h${width}`),
  ];
  return (
    solid(`M${x} ${y}h${width}v${height}h${-width}Z`, "#FFE7A0", "#F5A445", 2.6) +
    stroke(lines.join(""), "#7A3A22", 2, 0.8)
  );
}

/**
 * Both ends are included: 3 numbers from 0 to 10 are 0, 5 and 10. The count must be at least 2,
 * since 1 would divide zero by zero. For the callers, which round their counts, this means a half
 * width of at least 16.5 for brackets and 24 for platforms, and a length of at least 15 for
 * railings.
 */
const spread = (count: number, from: number, to: number) =>
  times(count, (i) => from + (i * (to - from)) / (count - 1));

/** Of wood, below the eaves. */
export const brackets = (half: number, y: number, height: number, color = "#2E7A78") =>
  solid(`M${-half} ${y}H${half}V${y + height}H${-half}Z`, "#5A2A22", "#7A3526", 2.4) +
  spread(Math.round(half / 11), 11 - half, half - 11)
    .map((x, i) => flat(`M${x - 6} ${y + 2}h12l-3 ${height * 0.5}h-6Z`, i % 2 ? color : "#E3A94A", 0.95))
    .join("");

/** Of stone, seen slightly from above. */
export const platform = (half: number, height: number, depth: number, top = "#DAD7C2", front = "#8C9A96") =>
  solid(
    `M${-half} ${-height}H${half}V0H${-half}Z`,
    mix(front, "#FFFFFF", 0.15),
    mix(front, "#24404C", 0.35),
  ) +
  stroke(
    spread(Math.round(half / 16), 18 - half, half - 18)
      .map((x) => `M${x} ${5 - height}V-4`)
      .join(""),
    "#3E5558",
    1.8,
    0.45,
  ) +
  solid(
    `M${depth * 0.6 - half} ${-height - depth}H${half - depth * 0.6}L${half + 3} ${-height}v6H${-half - 3}v-6Z`,
    top,
    mix(top, front, 0.35),
    2.6,
  );

/** In front of a platform, with their top at (0, 0). */
export const steps = (half: number, count: number, rise: number, wider = 4) =>
  times(count, (i) => {
    // Steps go downwards and get wider: with half = 40, rise = 6 and wider = 4, the third is 48 to
    // each side and spans y = 12 to 18. The whole flight is count * rise high, which should match
    // the height of the platform behind it.
    const [w, y] = [half + i * wider, i * rise];
    // The darker strip over the lower 44% is the front of the step, and the light rest its tread.
    // It stays 1 inside the shape at the sides and bottom, so the outline remains visible.
    return (
      solid(`M${-w} ${y}H${w}v${rise}H${-w}Z`, "#EFE6C8", "#CDC8B2", 2) +
      flat(`M${1 - w} ${y + rise * 0.56}H${w - 1}V${y + rise - 1}H${1 - w}Z`, "#9AA5A0", 0.9)
    );
  }).join("");

/** Of stone. */
export const railing = (from: number, to: number, y: number, height = 22) =>
  solid(`M${from} ${y - height + 5}H${to}v5H${from}Z`, "#F0EBD6", "#C3C6B6", 2) +
  solid(`M${from} ${y - 8}H${to}v5H${from}Z`, "#DDD9C4", "#A9B0A4", 2) +
  spread(Math.round(Math.abs(to - from) / 30) + 1, from, to)
    .map((x) => solid(`M${x - 4} ${y - height - 4}q4 -6 8 0V${y}h-8Z`, "#F6F0DC", "#AEB5AA", 2))
    .join("");

/** Hangs from (0, 0), 54 high. */
export const lamp = (size = 1, color = "#F0603C") =>
  scaled(
    0,
    0,
    size,
    [
      glow(0, 24, 44, 44, "#FFC865/70"),
      stroke("M0 0V8", COLOR.ink, 2.4),
      solid("M-8 10H8Q17 12 17 24T8 38H-8Q-17 36 -17 24T-8 10Z", mix(color, "#FFE08A", 0.45), color, 2.6),
      stroke("M-6 11Q-11 24 -6 37M6 11Q11 24 6 37M0 11V37", "#FFE9A8", 1.4, 0.7),
      solid("M-8 7H8V12H-8ZM-8 36H8V41H-8Z", "#FFE19A", "#B87A2E", 2),
      stroke("M0 43V54", "#E8A23A", 3),
    ].join(""),
  );

/** 78 high. */
export const stoneLamp = () =>
  [
    groundShadow(24, 6),
    solid("M-16 0L-12 -10H12L16 0Z", "#C9CBBB", "#87948F", 2.6),
    solid("M-6 -10V-34H6V-10Z", "#C9CBBB", "#87948F", 2.6),
    glow(0, -46, 46, 46, "#FFC865/85"),
    solid("M-13 -34H13V-56H-13Z", "#FFF0B0", "#F6A845", 2.6),
    stroke("M-4.5 -35V-55M4.5 -35V-55", "#87948F", 3),
    solid("M-22 -54Q-8 -60 -4 -72H4Q8 -60 22 -54Z", "#D8D8C6", "#87948F", 2.6),
    disc(0, -74, 3.4, paint("#D8D8C6", COLOR.ink, 2)),
  ].join("");
