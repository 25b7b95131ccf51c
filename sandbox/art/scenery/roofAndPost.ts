/** Parts of buildings seen slightly from above. They have a dark outline, because players can tap the buildings. */
import { COLOR, disc, line, mix, paint } from "../svg";
import { gradientShape, times } from "./landscapePainting";

export interface Roof {
  /** Half the width at the eaves, and half the width of the ridge. */
  eaves: number;
  ridge: number;
  height: number;
  /** By how much the corners are raised. */
  lift: number;
  color: string;
  /** Lines of tiles on each half. */
  tiles?: number;
}

const TRIM = "#E8C07A";

/** Hipped. The middle of its eaves is at (0, 0). */
export function roof({ eaves, ridge, height, lift, color, tiles = 9 }: Roof) {
  const [light, dark] = [mix(color, "#FFF0C8", 0.26), mix(color, "#101C2C", 0.32)];
  const bend = (side: number) => `${side * (ridge + (eaves - ridge) * 0.3)} ${-height * 0.3}`;
  const edge = (y: number) =>
    `Q${-eaves * 0.84} ${y - 2} ${-eaves * 0.62} ${y}H${eaves * 0.62}Q${eaves * 0.84} ${y - 2} ${eaves} ${y - lift}`;
  const row = (i: number) => {
    const share = (i + 1) / tiles - 1;
    const rise = lift * Math.max(0, (Math.abs(share) - 0.62) / 0.38) ** 1.9;
    const [top, foot] = [ridge * share, eaves * share];
    return {
      foot,
      rise,
      d: `M${top} ${-height}Q${top + (foot - top) * 0.32} ${-height * 0.3} ${foot} ${-rise}`,
    };
  };
  const rows = times(2 * tiles - 1, row);
  const hips = `M${ridge} ${-height}Q${bend(1)} ${eaves} ${-lift}M${-ridge} ${-height}Q${bend(-1)} ${-eaves} ${-lift}`;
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

/** Round, with its foot at (0, 0). */
export const post = (height: number, width: number, color = "#C2432E") =>
  `<path d="M${-width / 2} ${-height}h${width}V0h${-width}Z" ${paint(color, COLOR.ink, 2.6)}/>
  <path d="M${2.5 - width / 2} ${2 - height}h${width * 0.24}V-2h${-width * 0.24}Z" fill="#FFD9A0" fill-opacity=".35"/>
  <path d="M${-width / 2 - 3} -7h${width + 6}v8h${-width - 6}Z" ${paint("#9BA29A", COLOR.ink, 2.2)}/>`;
