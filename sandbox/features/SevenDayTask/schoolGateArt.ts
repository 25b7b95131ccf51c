/*
 * Draws the courtyard before the school gate in the colours of a given season. `gateScene` returns
 * the layers from back to front, on a canvas 720 wide and 620 high. The gate is built around the
 * middle of its base from posts, beams, boards and roofs, then placed into the scene as one piece.
 * A new time of day needs only another `Season`.
 */
import { draw } from "../../art/figures/figureNotation";
import { post, roof } from "../../art/scenery/buildingParts";
import { glow, gradientShape, mountainRange, scatter, times } from "../../art/scenery/landscapePainting";
import { crane, lantern, maple, pine, stone } from "../../art/scenery/props";
import { COLOR, disc, line, paint, place, scaled, verticalGradient } from "../../art/svg";

/** Morning for the first week, evening for the second. */
export interface Season {
  /**
   * Gradient colours by their position in percent, as for `grass` and `court`.
   */
  sky: Record<number, string>;
  sun: string;
  far: { color: string; haze: string };
  /**
   * `tree` is the colour of the pines on the nearer mountains.
   */
  near: { color: string; haze: string; tree: string };
  grass: Record<number, string>;
  court: Record<number, string>;
  /**
   * Colours of the two maples beside the gate.
   */
  trees: [left: string, right: string];
}

export const MORNING: Season = {
  sky: { 0: "#5FA0A6", 30: "#A8CDBE", 62: "#FBE7BE" },
  sun: "#FFFBEA",
  far: { color: "#9CC3BC", haze: "#F2E8CC" },
  near: { color: "#5C9490", haze: "#E0E2C8", tree: "#2F6A5C" },
  grass: { 0: "#A8C47C", 40: "#6E9E64", 100: "#4A7E5A" },
  court: { 0: "#EADBB4", 45: "#C9B48C", 100: "#A89270" },
  trees: ["#F2A0B6", "#E0743E"],
};

export const EVENING: Season = {
  sky: { 0: "#4A3E6E", 34: "#B86A78", 66: "#FFC58A" },
  sun: "#FFE0A0",
  far: { color: "#A87A90", haze: "#F7C9A0" },
  near: { color: "#7A5470", haze: "#E8A888", tree: "#4E3A54" },
  grass: { 0: "#C89A58", 40: "#94683E", 100: "#64483C" },
  court: { 0: "#E8C49A", 45: "#B88E74", 100: "#8A6660" },
  trees: ["#D8552E", "#E8883A"],
};

/**
 * A closed shape with a vertical gradient and an ink outline, shared by the beams and the sign
 * board.
 */
const solid = (d: string, top: string, bottom: string) =>
  `<path d="${d}" ${paint(verticalGradient(top, bottom), COLOR.ink, 3)} stroke-linejoin="round"/>`;

/**
 * Lies centred on x 0. `beam(96, -176, 26)` reaches from x -96 to 96 and from y -176 down to -150.
 */
const beam = (half: number, top: number, height: number) =>
  solid(`M${-half} ${top}H${half}v${height}H${-half}Z`, "#B8463A", "#7A2622");

/** The middle of its base is at (0, 0). */
function gate() {
  // At x 144 the beam spans 92 to 196, exactly from post to post, so a new width must fit the post
  // positions below. Its lower edge is at -128 + 22 = -106, where the lantern hangs.
  const side = (x: number) =>
    place(
      x,
      0,
      beam(52, -128, 22),
      place(0, -140, roof({ eaves: 78, ridge: 46, height: 42, lift: 20, color: "#2F6A74", tiles: 6 })),
      scaled(0, -106, 0.6, lantern),
    );
  // The posts come first, so that the beams cover them. The middle lanterns hang at -150, the
  // lower edge of the main beam.
  return [
    ...[-196, 196].map((x) => place(x, 0, post(138, 20))),
    ...[-92, 92].map((x) => place(x, 0, post(178, 24))),
    side(-144),
    side(144),
    beam(96, -176, 26),
    solid("M-62 -216H62V-168H-62Z", "#3E7A86", "#1F4654"),
    solid("M-54 -209H54V-175H-54Z", "#16323E", "#1F4654"),
    // The school's emblem.
    draw("dot #FFE19A 0 -197 7\nline #FFE19A 4 M-40 -182L-24 -196L-12 -184L0 -180L12 -184L24 -196L40 -182"),
    place(0, -228, roof({ eaves: 140, ridge: 84, height: 60, lift: 30, color: "#2F6A74", tiles: 9 })),
    ...[-70, 70].map((x) => scaled(x, -150, 0.62, lantern)),
  ].join("");
}

/**
 * The order is the depth: sky, sun, mountains, grass, stairs, trees, gate, courtyard. The stairs
 * must precede the gate to be seen through it, and the courtyard follows it because its edge at y
 * 388 lies just in front of the gate's base at 384. The steps widen by 2.1 on each side as they
 * descend 11.4, which keeps them within the sloping sides of the stairs: for i = 14 the line runs
 * from 290.6 to 429.4.
 */
export const gateScene = ({ sky, sun, far, near, grass, court, trees }: Season) => [
  gradientShape("M0 0H720V620H0Z", sky),
  glow(360, 190, 330, 190, `${sun}/100`),
  disc(360, 176, 84, `fill="${sun}" opacity=".9"`),
  mountainRange("40 210 250, 230 150 150, 520 180 190, 690 220 280", 400, far, 100),
  mountainRange("-20 230 210, 750 250 240", 430, { ...near, tree: pine(near.tree) }, 128),
  scatter("120 150 0.5, 164 130 0.36, 596 166 0.44", crane),
  gradientShape("M-10 380Q180 340 360 352T730 372V640H-10Z", grass),
  // Stairs behind the gate.
  gradientShape("M322 200H398L430 380H290Z", { 0: "#FFF6DC/0", 30: "#F2E6C8", 100: "#D8C8A0" }),
  line(times(15, (i) => `M${320 - i * 2.1} ${216 + i * 11.4}H${400 + i * 2.1}`).join(""), "#B09A78", 2),
  scaled(62, 396, 0.98, maple(trees[0])),
  scaled(676, 398, 0.84, maple(trees[1])),
  place(360, 384, gate()),
  gradientShape("M130 388H590L720 470V620H0V470Z", court),
  line("M0 470L130 388H590L720 470", "#FFF6DC", 4),
  line("M20 440H700M0 478H720M240 388L140 560M360 388V560M480 388L580 560", "#8A745880", 2),
  scatter("26 470 0.9, 694 476 0.9", stone),
];
