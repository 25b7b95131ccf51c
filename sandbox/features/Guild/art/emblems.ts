/** The emblems are about 100 wide and centred on (0, 0). */
import { draw } from "../../../art/figures/figureNotation";
import { solid, stroke } from "../../../art/scenery/buildingParts";
import { COLOR, disc, mix, paint, scaled, verticalGradient } from "../../../art/svg";

/**
 * Names that the drawings below use in place of a colour, each with two colours joined by >. Words
 * that are missing here, such as ink and steel, have to be known to draw itself.
 */
const GOLD = { gold: "#FFF3B8>#EFA93A", pale: "#FFFDF0>#F2DDAE" };

/**
 * The drawings are made once, when the module loads, and then reused at every size. Within a
 * drawing the lines are painted in order, so a body part further down covers those above it.
 * satisfies checks the shape of each entry but keeps the exact names, which the type below needs.
 */
export const EMBLEMS = {
  crane: {
    cloth: "#2E62AE",
    drawing: draw(
      `oval gold 6 -4 36
      patch #D8822E/35 M-26 12Q6 26 38 12Q30 32 6 32T-26 12Z
      shape #33303E M-22 14L-50 14L-40 21L-49 30L-36 29L-34 38L-12 24Z
      line ink 6 M-10 24Q-20 34 -30 46
      line #D5452D 2.5 M-10 24Q-20 34 -30 46
      shape pale-12 M2 8C-4 -14 -20 -34 -42 -40L-36 -28L-48 -24L-36 -16L-43 -8L-28 -4L-12 12Z
      rod pale 7 M20 12C36 8 24 -10 38 -20
      oval pale 39 -23 6.5
      shape gold M44 -27L58 -23L44 -19Z
      shape #D5452D M34 -27Q38 -33 44 -28Q39 -25 34 -27Z
      dot ink 41 -22 1.6
      shape pale M-26 16C-12 4 10 2 22 8C32 14 24 25 10 26C-6 27 -18 24 -26 16Z
      shape pale M16 12C24 -12 14 -38 -6 -50L-6 -36L-18 -38L-12 -25L-22 -22L-12 -12L-18 -6L-4 0L-2 14Z
      line #8FA3B8 2 M8 6Q8 -14 -2 -28M2 8Q0 -6 -8 -16`,
      GOLD,
    ),
  },
  flame: {
    cloth: "#C23E2A",
    drawing: draw(
      `shape gold M0 44C-34 44 -46 18 -36 -6C-34 4 -30 8 -25 10C-30 -14 -12 -24 -12 -46C6 -38 12 -24 12 -10C16 -14 18 -20 17 -27C38 -10 46 44 0 44Z
      shape pale M0 38C-18 38 -22 20 -10 8C-8 14 -5 15 -2 14C-6 2 2 -4 4 -12C18 4 24 38 0 38Z`,
      GOLD,
    ),
  },
  pine: {
    cloth: "#25806C",
    drawing: draw(
      `oval pale 8 -10 33
      shape gold M-6 44Q2 16 -8 -2L-24 -14L-21 -19L-6 -10Q-4 -22 4 -30L10 -27Q2 -14 4 0L20 -6L22 -1L6 10Q4 26 10 44Z
      shape gold M-48 -14C-44 -30 -34 -30 -28 -27C-20 -38 -8 -30 -8 -22C0 -20 0 -14 -4 -12C-20 -8 -38 -8 -48 -14Z
      shape gold M-12 -34C-8 -48 4 -50 10 -46C22 -52 32 -42 30 -36C32 -30 26 -28 20 -28C8 -25 -6 -28 -12 -34Z
      shape gold M12 2C14 -10 24 -13 30 -10C40 -14 48 -6 46 0C46 5 40 7 34 7C26 9 16 8 12 2Z`,
      GOLD,
    ),
  },
  lotus: {
    cloth: "#7B46A8",
    drawing: draw(
      `shape gold M-48 4C-34 -4 -20 0 -8 26C-28 28 -44 18 -48 4ZM48 4C34 -4 20 0 8 26C28 28 44 18 48 4Z
      shape pale M-36 -22C-18 -20 -6 -2 -3 26C-24 22 -38 2 -36 -22ZM36 -22C18 -20 6 -2 3 26C24 22 38 2 36 -22Z
      shape pale M0 -44C18 -26 20 2 0 28C-20 2 -18 -26 0 -44Z
      line #D8A0C8 2.5 M0 -28L0 14
      rod gold 4 M-34 36Q-17 28 0 36Q17 44 34 36`,
      GOLD,
    ),
  },
  sword: {
    cloth: "#47506A",
    drawing: draw(
      `shape gold M-48 34L-24 -8L-14 4L-6 -8L6 -8L14 4L24 -8L48 34Z
      patch #C8742A M24 -8L48 34L22 34Z
      shape steel M-6 14L-7 -34L0 -48L7 -34L6 14Z
      line #7FA3B2 2 M0 12L0 -38
      shape gold M-18 12L18 12L15 20L-15 20Z
      shape #D5452D M-4 20L4 20L4 34L-4 34Z
      oval gold 0 39 6`,
      GOLD,
    ),
  },
} satisfies Record<string, { cloth: string; drawing: string }>;
/**
 * Taken from the keys, so a new emblem extends the type by itself. It won't compile until FEET has
 * a lower edge for it too.
 */
export type Emblem = keyof typeof EMBLEMS;

/** Inside a round gold border. */
export const crest = (name: Emblem, radius: number) => {
  const { cloth, drawing } = EMBLEMS[name];
  // The drawing is scaled to stay clear of the inner ring: a radius of 64 shows it at full size,
  // 36 at half. The radius has to be above 8, where the scale reaches 0. The cloth's colour is
  // darkened so that the gold stands out.
  return (
    disc(
      0,
      0,
      radius,
      paint(verticalGradient(mix(cloth, "#101828", 0.5), mix(cloth, "#101828", 0.3)), "#FFE19A", 2.5),
    ) +
    disc(0, 0, radius - 5, paint("none", "#FFE19A", 1)) +
    scaled(0, 0, (radius - 8) / 56, drawing)
  );
};

/** The lower edge, by which banners can also be told apart without their colours. */
const FEET: Record<Emblem, (w: number, h: number) => string> = {
  // Each of these continues a path that waits at the upper right corner. It has to go down the
  // right side, along the foot and end on the left side, where cloth closes the path. This one
  // ends in a single point, 26 below the sides.
  crane: (w, h) => `L${w} ${h - 26}L0 ${h}L${-w} ${h - 26}`,
  // Three points, at both sides and in the middle, with two notches 24 deep between them.
  flame: (w, h) => `L${w} ${h}L${w / 2} ${h - 24}L0 ${h}L${-w / 2} ${h - 24}L${-w} ${h}`,
  // Two round lobes. A curve only goes halfway to its control point, so h + 8 brings them down to
  // h - 2.
  pine: (w, h) => `L${w} ${h - 12}Q${w / 2} ${h + 8} 0 ${h - 12}Q${-w / 2} ${h + 8} ${-w} ${h - 12}`,
  // A wide middle lobe between two small ones. Its control point at h + 14 takes it to h + 3,
  // slightly below the given height.
  lotus: (w, h) =>
    `L${w} ${h - 20}Q${w * 0.9} ${h} ${w * 0.5} ${h - 8}Q0 ${h + 14} ${-w * 0.5} ${h - 8}Q${-w * 0.9} ${h} ${-w} ${h - 20}`,
  // A swallowtail: the corners reach the full height and the middle is cut in by 28.
  sword: (w, h) => `L${w} ${h}L0 ${h - 28}L${-w} ${h}`,
};

/** Without the emblem. The middle of the upper edge is at (0, 0). */
export function cloth(name: Emblem, width: number, height: number, sway = 0) {
  const color = EMBLEMS[name].cloth;
  const w = width / 2;
  // The outline, or with an inset a line that runs inside it. For a width of 100, an inset of 8
  // puts the sides at -42 and 42 and takes 8.8 off the height, while the upper edge lies at 6 for
  // any inset but 0.
  const d = (inset: number) =>
    `M${-w + inset} ${inset ? 6 : 0}L${w - inset} ${inset ? 6 : 0}${FEET[name](w - inset, height - inset * 1.1)}Z`;
  // Four folds at fixed shares of the half width, bending left and right by turns. They begin 9
  // below the upper edge and stop 26 above the given height, where the shaped foot begins.
  const folds = [-0.62, -0.2, 0.28, 0.7].map(
    (x, i) =>
      `M${x * w} 9Q${x * w + (i % 2 ? 8 : -7)} ${height / 2} ${x * w + (i % 2 ? -3 : 4)} ${height - 26}`,
  );
  // skewX leaves y = 0 in place, so the upper edge stays on its rod while the foot swings. The
  // light folds are the dark ones with only the start after each M moved right, by 5 for a width
  // of 100; the pairs part at the top and meet below. The gold seam comes last, over the folds,
  // and sits closer to the edge on banners up to 90 wide.
  return `<g transform="skewX(${sway})">${[
    solid(d(0), mix(color, "#FFFFFF", 0.18), mix(color, "#140C20", 0.26), 3),
    stroke(folds.join(""), mix(color, "#140C20", 0.6), width * 0.06, 0.2),
    stroke(
      folds.join("").replace(/M([-\d.]+)/g, (_, x) => `M${+x + width * 0.05}`),
      "#FFFFFF",
      width * 0.03,
      0.12,
    ),
    stroke(d(width > 90 ? 8 : 5), "#FFE19A", width > 90 ? 2.4 : 1.8, 0.95),
  ].join("")}</g>`;
}

/** With its rod. */
export const flag = (name: Emblem, width: number, height: number, sway = 0) =>
  cloth(name, width, height, sway) +
  scaled(sway * -0.4, height * 0.44, width / 128, EMBLEMS[name].drawing) +
  solid(`M${-width / 2 - 7} -5H${width / 2 + 7}V3H${-width / 2 - 7}Z`, "#C98A4A", "#7A4630", 2.4) +
  [-1, 1]
    .map((s) =>
      disc(s * (width / 2 + 9), -1, 4.6, paint(verticalGradient("#FFE19A", "#B87A2E"), COLOR.ink, 2)),
    )
    .join("");
