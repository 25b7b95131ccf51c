/** A gate in a mountain pass: from the front for the team's window, and from the side for the fight. */

import {
  brackets,
  ellipse,
  flat,
  lamp,
  postAt,
  roof,
  solid,
  stroke,
} from "../../../art/scenery/buildingParts";
import { glow, gradientShape, mountainRange, scatter, times } from "../../../art/scenery/landscapePainting";
import { crane, maple, pine, stone } from "../../../art/scenery/props";
import { seededRandom } from "../../../art/seededRandom";
import { type IconName, icon } from "../../../art/skin/icons";
import { COLOR, disc, mix, paint, place, scaled, turned, verticalGradient } from "../../../art/svg";

/**
 * The one gold paint for nails: on the wings in front, on the side door and on the beam.
 */
const NAIL = paint(verticalGradient("#FFE19A", "#A8682A"), COLOR.ink, 2);
/**
 * Both roofs use it, so the gatehouse keeps its colour between the two views.
 */
const TILES = "#33506A";

/** Lines between the stones of the wall, drawn only here and there. */
function bricks(left: number, right: number, top: number, foot: number, seed: number) {
  // A fixed seed gives the same wall at every drawing. A seen line takes a second number for its
  // length, so changing the chance also changes the lines after it.
  const random = seededRandom(seed);
  // Rows are 30 px high and stones 62 px long. The call in `fortress` covers 98 to 622 across and
  // 380 to 800 down, which makes 14 rows of 10 places.
  return times(Math.floor((foot - top) / 30), (row) =>
    times(Math.ceil((right - left) / 62) + 1, (i) => {
      // Odd rows are shifted by half a stone, 31 px, so that the joints don't stand in one line.
      const x = left + i * 62 + (row % 2) * 31;
      // A line is at most 46 px long, so it can pass `right` by less than 2 px; `fortress` leaves
      // 12 px for that.
      const isSeen = random() < 0.42 && x + 44 < right;
      return isSeen ? `M${x} ${top + row * 30 + 15}h${30 + Math.round(random() * 16)}` : "";
    }).join(""),
  ).join("");
}

/**
 * Edges of the front wall. Their middle is (86 + 634) / 2 = 360, which the roof, the lamps and the
 * doorway use as a plain number, so they don't follow when the wall is moved.
 */
const [LEFT, RIGHT, TOP, FOOT] = [86, 634, 360, 800];

/**
 * Listed from back to front, because later shapes cover earlier ones: side walls, battlements,
 * front wall, gatehouse, lamps and last the doorway. `doorway` and `leaves` are constants defined
 * further down, so this may be called only after the module has loaded.
 */
const fortress = () =>
  [
    solid("M-20 470H120V800H-20ZM600 470H740V800H600Z", "#6E8688", "#4A6268"),
    times(7, (i) => solid(`M${LEFT - 10 + i * 81} ${TOP - 34}h46v40h-46Z`, "#93A8A6", "#63797C")),
    solid(`M${LEFT} ${TOP}H${RIGHT}L${RIGHT + 22} ${FOOT}H${LEFT - 22}Z`, "#90A6A4", "#566E74", 3.4),
    stroke(bricks(LEFT + 12, RIGHT - 12, TOP + 20, FOOT, 8), "#33505A", 3, 0.35),
    solid(`M${LEFT - 14} ${TOP - 4}H${RIGHT + 14}V${TOP + 18}H${LEFT - 14}Z`, "#C9D2C4", "#8FA39C"),
    place(
      360,
      326,
      flat("M-170 -92H170V14H-170Z", "#5A2A22"),
      ...times(6, (i) => solid(`M${-148 + i * 52} -70h36v56h-36Z`, "#FFE7A0", "#F5A445", 2.4)),
      ...[-168, -56, 56, 168].map((x) => postAt(x, 12, 100, 13)),
    ),
    place(360, 232, brackets(182, 0, 14)),
    place(360, 236, roof({ eaves: 246, ridge: 112, height: 70, lift: 26, color: TILES, tiles: 12 })),
    [-206, 206].map((x) => place(360 + x, 222, lamp(0.9))),
    doorway(1),
  ].flat();

/** Its wings are `gap` away from the middle. */
const doorway = (gap: number) =>
  solid("M214 800V560Q214 432 360 432T506 560V800Z", "#3E3038", "#1A1620", 5) +
  leaves(gap) +
  stroke("M214 800V560Q214 432 360 432T506 560V800", "#E3A94A", 6);

/** Shown once all three players are ready. */
export const ajar = () =>
  place(
    -210,
    -428,
    doorway(16),
    flat("M344 440H376L470 940H250Z", "#FFF3C4", 0.28),
    glow(360, 660, 120, 260, "#FFF0B0/90"),
  );

/** Falls from a seal in the gate onto the figure below. */
export const sealLight = () =>
  gradientShape("M96 0H154L250 390H0Z", { 0: "#FFF3C4/70", 70: "#FFF3C4/30", 100: "#FFF3C4/0" });

/**
 * The two wings with the light behind them. The left one ends at `360 - gap` and the right one
 * begins at `360 + gap`: a gap of 1 leaves a slit of 2 px, and 16 opens from 344 to 376, the same
 * span from which the beam of light in `ajar` spreads.
 */
const leaves = (gap: number) => {
  // Five rows with three nails on each wing, mirrored about x = 360: 238, 274, 310 and 410, 446,
  // 482. They don't move with `gap`.
  const nails = times(5, (row) =>
    times(
      3,
      (i) => disc(238 + i * 36, 640 + row * 34, 7, NAIL) + disc(410 + i * 36, 640 + row * 34, 7, NAIL),
    ),
  );
  // The wings are plain rectangles; the clip gives them their arch, 4 px inside the outline that
  // `doorway` draws. The light must come first, so that the wings cover it everywhere but in the
  // gap.
  return `<clipPath id="gateway"><path d="M218 800V560Q218 436 360 436T502 560V800Z"/></clipPath>
    <g clip-path="url(#gateway)">${[
      gradientShape("M200 430H520V810H200Z", { 0: "#FFFBE0", 60: "#FFE49A", 100: "#FFC860" }),
      solid(`M210 420H${360 - gap}V810H210ZM${360 + gap} 420H510V810H${360 + gap}Z`, "#B8452E", "#74241E", 4),
      ...nails.flat(),
    ].join("")}</g>`;
};

/**
 * A bank is its centre, two radii and a strength, which goes behind the slash of the colour: the
 * first one in `pass` becomes a glow at (40, 640) with `#F4F8F0/90`.
 */
const fog = (banks: number[][]) =>
  banks.map(([x, y, rx, ry, strength]) => glow(x, y, rx, ry, `#F4F8F0/${strength}`));

/**
 * Painted from the sky forwards. The ground begins at 790 or higher, above the wall's foot at 800,
 * and so hides its lower edge. Some entries are lists themselves, which is why the callers flatten
 * the result.
 */
export const pass = () => [
  gradientShape("M0 -100H720V800H0Z", { 0: "#27495E", 34: "#5F93A0", 70: "#D8DDC0", 100: "#FBE7BE" }),
  glow(360, 330, 460, 360, "#FFE9B4/90"),
  scatter("120 190 0.6, 166 168 0.44, 600 210 0.5", crane),
  mountainRange("30 250 620, 690 260 640", 800, { color: "#7FA8AC", haze: "#E6E4C8" }, 44),
  mountainRange(
    "-20 250 480, 742 250 500",
    810,
    { color: "#3F6E78", haze: "#B9CDC0", tree: pine("#23505A") },
    61,
  ),
  fortress(),
  gradientShape("M0 790Q360 770 720 790V1700H0Z", { 0: "#D9D3B0", 20: "#9FB0A0", 50: "#587478" }),
  gradientShape("M250 786H470L870 1500H-150Z", { 0: "#FFF0BE/55", 40: "#FFF0BE/40", 100: "#FFF0BE/0" }),
  stroke("M60 850h70M600 846h80M30 930h50M640 940h60M300 1050h120", "#4A6264", 3, 0.3),
  scatter("44 846 1, 690 850 1.1, 20 1010 1.2", stone),
  fog([
    [40, 640, 240, 130, 90],
    [680, 640, 240, 130, 90],
    [-10, 760, 260, 120, 100],
    [730, 760, 260, 120, 100],
  ]),
];

/** A figure stands on it, with its feet at (0, 0). */
export const plinth = (rx: number, isTaken: boolean) =>
  [
    ellipse(0, 46, rx * 1.12, rx * 0.3, 'fill="#14242E" fill-opacity=".3"'),
    solid(`M${-rx} 0V36A${rx} ${rx * 0.26} 0 0 0 ${rx} 36V0Z`, "#9DB0A8", "#4E6468", 3.4),
    ellipse(0, 0, rx, rx * 0.26, paint(verticalGradient("#E6EBDC", "#A9BAB0"), COLOR.ink, 3.4)),
    ellipse(0, 0, rx * 0.8, rx * 0.2, paint("none", COLOR.ink, 8)),
    ellipse(
      0,
      0,
      rx * 0.8,
      rx * 0.2,
      paint(isTaken ? "#FFE08A" : "none", isTaken ? "#FFB53A" : "#6D827E", 4.5),
    ),
    isTaken ? glow(0, -6, rx * 1.1, rx * 0.5, "#FFE08A/80") : "",
  ].join("");

/**
 * Side of the weapon's icon. `seal` moves the icon left and up by half of it, 26 px, to centre it.
 */
const SIGN = 52;

/** A hero's weapon. It is lit when that player is ready. */
export const seal = (weapon: IconName, isLit: boolean) =>
  [
    isLit ? glow(0, 0, 92, 92, "#FFD25A/100") : "",
    ...(isLit ? times(8, (i) => turned(0, 0, i * 45, flat("M-5 -58L0 -86L5 -58Z", "#FFF3C4", 0.9))) : []),
    disc(0, 0, 52, paint(verticalGradient("#FFE19A", "#A8682A"), COLOR.ink, 4)),
    disc(
      0,
      0,
      41,
      paint(
        isLit ? verticalGradient("#FFF8D8", "#FFB53A") : verticalGradient("#5C6E74", "#2E3E48"),
        COLOR.ink,
        3,
      ),
    ),
    disc(0, 0, 34, paint("none", isLit ? "#E0702A" : "#8FA3A8", 2.5)),
    place(-SIGN / 2, -SIGN / 2, icon(weapon, SIGN, isLit ? "cinnabar" : "stone")),
  ].join("");

/**
 * A point on the middle line of a lane, which reaches from `y - half` to `y + half`: [70, 690, 30]
 * covers 660 to 720. The light of a lane is a picture cut to its `top` and `height` in `LIGHTS`,
 * so when knots move up or down, that span must still contain them.
 */
type Knot = readonly [x: number, y: number, half: number];
/** Monsters come on them to the gate. `half`: half the lane's width. */
const LANES: readonly Knot[][] = [
  [
    [70, 690, 30],
    [150, 600, 34],
    [250, 504, 38],
    [420, 470, 40],
    [780, 458, 40],
  ],
  [
    [70, 730, 34],
    [200, 730, 44],
    [380, 718, 48],
    [560, 722, 50],
    [790, 718, 52],
  ],
  [
    // Begins outside the picture, because otherwise the player would see the lane's end in front of the door.
    [-40, 772, 36],
    [150, 864, 44],
    [260, 972, 52],
    [430, 1006, 58],
    [790, 1008, 62],
  ],
];

/** Outline, `more` px wider on both sides. */
function ribbon(lane: readonly Knot[], more = 0) {
  // Leaves out the move to the first point, so that both edges can be joined into one outline.
  const along = (points: readonly (readonly [number, number])[]) =>
    points.slice(1).map(([x, y], i) => {
      // `slice(1)` drops the first point, so `points[i]` is the one before (x, y).
      const [fromX, fromY] = points[i];
      // Both control points lie halfway across, each at the height of its own end. The curve is
      // therefore level at every knot, and the pieces join without a kink. From (70, 660) to (150,
      // 566) this gives `C110 660 110 566 150 566`.
      const middle = (fromX + x) / 2;
      return `C${middle} ${fromY} ${middle} ${y} ${x} ${y}`;
    });
  // The upper edge, from left to right. `lanes` passes 7 for a dark border around the lane, and
  // `laneLight` passes -5 to keep the light inside it.
  const upper = lane.map(([x, y, half]) => [x, y - half - more] as const);
  // Reversed, because the outline comes back from right to left along the lower edge. In the order
  // of the upper edge it would cross itself.
  const lower = lane.map(([x, y, half]) => [x, y + half + more] as const).reverse();
  return `M${upper[0].join(" ")}${along(upper).join("")}L${lower[0].join(" ")}${along(lower).join("")}Z`;
}

/** Cut off by the screen's edge. */
const gateFromSide = () => [
  solid("M-20 420H150L164 724H-20Z", "#90A6A4", "#4E666C", 3.4),
  stroke(
    "M20 460h34M78 490h40M10 520h30M96 548h34M112 610h36M118 668h30M10 452h20M118 440h22",
    "#33505A",
    3,
    0.4,
  ),
  times(3, (i) => solid(`M${-8 + i * 62} 384h38v40h-38Z`, "#A3B5B0", "#6E8688")).join(""),
  solid("M-20 414H162V434H-20Z", "#C9D2C4", "#8FA39C"),
  place(
    54,
    384,
    flat("M-80 -70H64V8H-80Z", "#5A2A22"),
    ...times(3, (i) => solid(`M${-62 + i * 42} -54h28v40h-28Z`, "#FFE7A0", "#F5A445", 2.4)),
    postAt(62, 8, 78, 11),
    postAt(-24, 8, 78, 11),
  ),
  place(40, 314, brackets(92, 0, 12)),
  place(40, 316, roof({ eaves: 136, ridge: 58, height: 56, lift: 20, color: TILES, tiles: 8 })),
  place(150, 304, lamp(0.8)),
  solid("M-20 722V560Q20 496 70 520Q116 546 118 600V722Z", "#3E3038", "#1A1620", 4),
  door(),
];

/**
 * Shared by the side view and `struckDoor`, so a new shape changes both and they still match.
 * `struckDoor` moves it up by 510 px to bring its top to the upper edge of the picture.
 */
const door = () =>
  solid("M-20 720V572Q20 512 64 532Q106 554 108 606V720Z", "#C2503A", "#74241E", 4) +
  times(3, (row) => times(3, (i) => disc(14 + i * 34, 614 + row * 36, 6, NAIL)).join("")).join("");

/** Shakes when a monster gets through. */
export const struckDoor = () =>
  place(
    0,
    -510,
    door(),
    stroke("M92 626L70 646L84 664L58 690", COLOR.ink, 5),
    stroke("M70 646L52 640M84 664L100 676", COLOR.ink, 4),
  );

/**
 * Height of the beam in px. The pictures of the beam, its nails and its cracks repeat 56 as their
 * own height in `pictures.ts`, so change them together.
 */
const BEAM = 56;

/** Keeps the gate shut, seen from inside. */
export const beam = () =>
  gradientShape(`M0 0H16V${BEAM}H0Z`, { 0: "#B4503A", 12: "#A03E2C", 100: "#5E1F1C" }) +
  stroke("M0 2H16", COLOR.ink, 5) +
  stroke("M0 6H16", "#E3A94A", 2.5);

/**
 * Ten nails 72 px apart, from x = 36 to 684, which leaves 36 px at both ends of the 720 px
 * picture.
 */
export const beamNails = () => times(10, (i) => disc(36 + i * 72, 33, 8, NAIL)).join("");

/** With light behind it. */
export const beamCrack = (at: number) => {
  // `at` runs from 1, the smallest crack, to 4, the largest. Other numbers have no path.
  const d = [
    "M62 5L50 20L64 30L54 56M50 20L36 26",
    "M58 5L70 18L54 32L68 56M54 32L38 40M70 18L86 22",
    "M60 5L44 16L62 28L46 42L58 56M62 28L84 34M44 16L24 12M46 42L28 50",
    "M56 5L72 16L50 28L74 40L58 56M50 28L24 24M74 40L98 46M72 16L94 10M24 24L12 34",
  ][at - 1];
  // The dark line goes first and is wider, so that it frames the light one. Both grow with `at`: 7
  // and 1.7 px at 1, 10 and 3.8 px at 4.
  return stroke(d, COLOR.ink, 6 + at) + stroke(d, "#FFD28A", 1 + 0.7 * at);
};

/** In front of the teammates' feet in the team's window. */
export const mist = () =>
  glow(120, 66, 116, 46, "#F4F8F0/85") +
  glow(220, 58, 130, 52, "#F4F8F0/90") +
  glow(326, 70, 108, 42, "#F4F8F0/80");

/**
 * Four overlapping puffs, given as centre and half width; the half height is 0.8 of that. They
 * have to fit the picture of 136 by 60 px: the last one ends at x = 112 + 16 = 128.
 */
export const dust = () =>
  [
    [24, 34, 20],
    [52, 24, 25],
    [86, 26, 23],
    [112, 36, 16],
  ]
    .map(([x, y, size]) =>
      ellipse(x, y, size, 0.8 * size, `fill="${verticalGradient("#FFF3D9", "#D8B48A")}" fill-opacity=".92"`),
    )
    .join("");

/** Px downwards. The position of `struckDoor` in `fight.xml` includes it. */
const GATE_SHIFT = 52;
/** Of the coloured light on each lane. */
export const LIGHTS = [
  { top: 420, height: 300 },
  { top: 664, height: 120 },
  { top: 730, height: 346 },
];

/**
 * At a quarter of its strength: the window shows four copies on top of each other. The light is white, because the
 * window sets its colour.
 */
export const laneLight = (lane: number) =>
  `<clipPath id="outside"><path d="M168 400H720V1100H0V776H168Z"/></clipPath>` +
  place(
    0,
    -LIGHTS[lane].top,
    `<g clip-path="url(#outside)">${flat(ribbon(LANES[lane], -5), "#FFFFFF", 0.16)}</g>`,
  );

/**
 * Three ellipses in tints of one colour: darker on the left, plain on the right, and a lighter one
 * on top that is painted last.
 */
const bush = (x: number, y: number, size: number, color = "#4E7A56") =>
  scaled(
    x,
    y,
    size,
    ellipse(-24, -8, 26, 18, `fill="${mix(color, "#1A2A2C", 0.2)}"`) +
      ellipse(22, -8, 28, 20, `fill="${color}"`) +
      ellipse(-2, -18, 28, 20, `fill="${mix(color, "#FFF0B0", 0.18)}"`),
  );

/**
 * Tufts as small arcs, 12 px wide on the far ground and 14 px nearer to the viewer.
 */
const GRASS =
  "M300 590q6 -12 12 0M480 580q6 -12 12 0M640 606q6 -12 12 0M360 830q6 -14 14 0M520 848q6 -14 14 0M660 826q6 -14 14 0M60 990q6 -14 14 0M110 1050q6 -14 14 0M40 900q6 -14 14 0";

/**
 * Painted from back to front. The gate is last, because it must cover the left ends of the lanes.
 * `GATE_SHIFT` puts the foot of its wall at 724 + 52 = 776, the height below which the clip in
 * `laneLight` lets light reach the left edge, so a new shift needs a new clip.
 */
export const lanes = () => [
  gradientShape("M0 -100H720V430H0Z", { 0: "#36546A", 40: "#7E9C9C", 80: "#F2C892", 100: "#FBD9A4" }),
  glow(520, 290, 300, 170, "#FFF0C0/95"),
  disc(520, 276, 56, 'fill="#FFF6DA"'),
  mountainRange("250 170 190, 400 200 130, 660 220 230", 400, { color: "#8FA3A0", haze: "#F2D8AC" }, 44),
  mountainRange(
    "190 150 120, 560 200 100, 740 200 190",
    410,
    { color: "#5E7A7A", haze: "#D8C49C", tree: pine("#2C5458") },
    61,
  ),
  gradientShape("M0 386Q300 366 720 384V1700H0Z", {
    0: "#C8BC82",
    16: "#9AA870",
    40: "#6E8C60",
    60: "#4A6A54",
  }),
  stroke(GRASS, "#3E5E40", 3, 0.6),
  LANES.map(
    (lane) =>
      flat(ribbon(lane, 7), "#5A4636", 0.5) + gradientShape(ribbon(lane), { 0: "#F4DCA8", 100: "#D8B480" }),
  ),
  scatter("330 590 0.8, 640 588 0.7, 690 850 0.9, 400 846 0.8, 30 1050 1", stone),
  bush(420, 600, 0.9),
  bush(700, 596, 0.8, "#5E8A5A"),
  bush(640, 846, 1.1, "#5E8A5A"),
  bush(250, 590, 0.6),
  bush(60, 960, 1),
  bush(96, 1092, 0.9, "#5E8A5A"),
  scaled(704, 610, 0.46, maple("#C8602E")),
  scaled(640, 850, 0.6, maple("#D0803A")),
  scaled(40, 950, 0.5, pine("#2F6A54")),
  place(0, GATE_SHIFT, ...gateFromSide()),
];
