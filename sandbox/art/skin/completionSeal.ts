/*
 * Builds a round seal between two mirrored clouds, and a burst of rays, as SVG strings. Both are
 * laid out around (0, 0) and moved into their pictures by `place`. Later shapes cover earlier
 * ones, so the order of the parts matters.
 */
import { draw } from "../figures/figureNotation";
import { times } from "../scenery/landscapePainting";
import { COLOR, disc, flipped, line, paint, place, verticalGradient } from "../svg";

const GOLD = verticalGradient("#FFF3B0", "#D8902A");

/**
 * Even steps lie on the circle, odd ones are control points 1.26 times as far out, which makes
 * each curve bulge. With 12 petals a step is 15 degrees, and the last curve ends at step 24, back
 * at the top.
 */
function petals(radius: number, count: number) {
  const at = (i: number, reach: number) => {
    const angle = (i * Math.PI) / count;
    return `${(reach * Math.sin(angle)).toFixed(1)} ${(-reach * Math.cos(angle)).toFixed(1)}`;
  };
  const arcs = times(count, (i) => `Q${at(2 * i + 1, radius * 1.26)} ${at(2 * i + 2, radius)}`);
  return `M${at(0, radius)}${arcs.join("")}Z`;
}

const cloud =
  draw(`solid #FFF6DC>#F0C878 M0 36L-138 36C-160 36 -162 10 -142 8C-142 -12 -116 -16 -106 -2C-98 -28 -58 -30 -50 -4Z
  line #C8842E 3 M-140 24C-128 24 -126 12 -136 12M-96 26C-76 26 -72 2 -90 0C-102 0 -102 14 -92 14`);

/** 360 x 132, for two characters in the middle. */
export const completionSeal = () =>
  place(
    180,
    64,
    place(0, 18, cloud, flipped(cloud)),
    `<path d="${petals(52, 12)}" ${paint(GOLD, COLOR.ink, 3.5)}/>`,
    disc(0, 0, 46, paint(verticalGradient("#C8452A", "#E8A83C"), COLOR.ink, 2)),
    disc(0, 0, 40, paint(verticalGradient("#FFF0B4", "#F2B84A"), "#A8641F", 2)),
    line("M-30 -18A35 35 0 0 1 8 -34", "#FFFFFF", 4),
  );

/** Flies apart when the seal is set. 300 x 300. */
export const completionRays = () =>
  place(
    150,
    150,
    ...times(20, (i) => {
      const angle = (i * Math.PI) / 10;
      const at = (radius: number) => `${Math.sin(angle) * radius} ${Math.cos(angle) * radius}`;
      const d = `M${at(78)}L${at(i % 2 ? 112 : 140)}`;
      return line(d, COLOR.ink, 9) + line(d, COLOR.bronzeLight, 5);
    }),
  );
