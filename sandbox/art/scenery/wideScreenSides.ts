/** A valley in the evening. Each side begins at the game's edge. */
import { pictureWithScale } from "../SvgPicture";
import { flipped, place, scaled } from "../svg";
import { CLOUD } from "./battleMap";
import { glow, gradientShape, mountainRange, parseRows, scatter, stars, times } from "./landscapePainting";
import { crane, house, lanternPost, pine } from "./props";
import { skyLantern } from "./screenBackgrounds";

/**
 * The sky, the sea and the shore close their paths at these limits, so a change here moves their
 * edges. Mountains, houses and trees keep their literal coordinates and would have to be moved by
 * hand.
 */
const [WIDTH, HEIGHT] = [1200, 1280];

/**
 * Mountain colours for three depths, darker from `FAR` to `NEAR`, so that each range stands out
 * from the one behind it. Only `MIDDLE` brings a tree for its slopes.
 */
const FAR = { color: "#3B6172", haze: "#5F8790" };
const MIDDLE = { color: "#2A4A5B", haze: "#4C7480", tree: pine("#1A3542") };
const NEAR = { color: "#1D3745", haze: "#2F5360" };
const WOOD = pine("#12303A", "#1F4A52");
const WARM = { wall: "#8A3E30", roof: "#1E3947" };

/** Brightest behind the game. */
const sky = () => [
  gradientShape(`M0 0H${WIDTH}V${HEIGHT}H0Z`, {
    0: "#101E2C",
    30: "#1F3F54",
    58: "#56828B",
    74: "#9DA58F",
    100: "#35545A",
  }),
  stars(WIDTH, 420, 70),
  glow(0, 760, 900, 520, "#F3C78C/55"),
];

/** Clouds around the foot of the mountains. */
const sea = (top: number, color: string, light: string, banks: number[]) =>
  gradientShape(`M0 ${top}H${WIDTH}V${HEIGHT}H0Z`, { 0: `${color}/0`, 30: `${color}/85`, 100: color }) +
  banks.map((x, i) => glow(x, top + 100 + (i % 2) * 14, 420, 58, `${light}/70`)).join("");

/**
 * The strength is written after the slash of the upper colour: `cloud(26)` begins with
 * `#B9C9BE/26`. The lower colour has 0 there, so a cloud has no hard lower edge.
 */
const cloud = (strength: number) => gradientShape(CLOUD, { 0: `#B9C9BE/${strength}`, 100: "#7FA3A6/0" });

/**
 * `d` has to be an open path from x = 0 to x = `WIDTH`. The added commands go down from its end,
 * back along the lower edge and up to its start.
 */
const shore = (d: string) =>
  gradientShape(`${d}V${HEIGHT}H0Z`, { 0: "#2A4F50", 30: "#1A3540", 100: "#0F1E29" });

/**
 * Drawn as if the game were at the left. `WIDE_SCREEN_SIDES` mirrors the result, so x becomes 1200
 * - x: the tall house at 326 appears at 874.
 */
function monasterySide() {
  const pathLights = times(14, (i) => {
    // The lights come nearer along a winding path: sway, distance and size grow with `i`. The
    // first is at (322, 690) with radius 2, the last at y = 690 + 130 + 270.4 = 1090.4 with radius
    // 5.25.
    const [x, y, size] = [
      322 + Math.sin(i * 0.75) * (12 + i * 5) - i * 5,
      690 + i * 10 + i * i * 1.6,
      2 + i * 0.25,
    ];
    return `${glow(x, y, size * 7, size * 7, "#FFC865/80")}<circle cx="${x}" cy="${y}" r="${size}" fill="#FFF0BC"/>`;
  });
  // Later entries cover earlier ones. Each sea has to follow the range whose foot it hides: the
  // one from 700 follows `FAR`, the one from 840 follows `MIDDLE`. `flat` unpacks the lists of the
  // sky and the lights, which would otherwise be joined with commas.
  return [
    sky(),
    scatter("520 150 1.2, 130 250 0.9, 900 220 1", cloud(26)),
    mountainRange(
      "120 210 380, 300 180 250, 560 240 520, 760 200 330, 980 260 470, 1160 200 300",
      900,
      FAR,
      210,
    ),
    sea(700, "#8C9F98", "#E3CFA6", [40, 480, 900, 1240]),
    mountainRange("330 310 410, 690 240 300, 920 300 520, 60 230 230", 990, MIDDLE, 234),
    glow(326, 500, 190, 190, "#FFB650/30"),
    scaled(326, 590, 0.95, house({ levels: 5, width: 62, taper: 7, ...WARM })),
    sea(840, "#6C8A8C", "#C9C3A2", [120, 620, 1080]),
    pathLights,
    mountainRange("560 460 150, 900 480 190, 1180 420 230", 1130, NEAR, 250),
    shore("M0 1130Q160 1092 380 1118T800 1112T1200 1130"),
    scaled(690, 1150, 2.3, WOOD),
    scaled(58, 1150, 1.15, lanternPost),
  ].flat();
}

function waterfallSide() {
  // Takes y before x, whereas the rows of `ripples` hold x, y and half the length. The first row,
  // 420 1010 70, gives `M350 1010h140`.
  const water = (y: number, x: number, half: number) => `M${x - half} ${y}h${2 * half}`;
  const ripples = parseRows("420 1010 70, 396 1034 46, 430 1058 60, 408 1082 30, 690 1040 40, 800 1070 50");
  // The waterfall comes after the range that it runs down and before the sea that veils its lower
  // end at 960. The first four ripples lie within 20 of x = 410, the middle of the bright disc,
  // like its reflection.
  return [
    sky(),
    glow(410, 250, 330, 330, "#9CC4C4/60"),
    gradientShape("M330 250a80 80 0 1 0 160 0a80 80 0 1 0 -160 0", { 0: "#FFF3D2", 100: "#F3D9B4" }),
    scatter("300 290 1.2, 700 160 0.9, 60 170 0.8, 980 250 1", cloud(34)),
    scatter("150 400 0.7, 214 372 0.55, 98 374 0.45", crane),
    mountainRange(
      "60 220 300, 240 190 400, 480 230 250, 700 220 480, 930 260 360, 1150 240 520",
      900,
      FAR,
      310,
    ),
    sea(700, "#8C9F98", "#E3CFA6", [200, 640, 1080]),
    mountainRange("110 260 260, 560 330 450, 850 300 330, 1120 280 480", 990, MIDDLE, 341),
    gradientShape("M560 570Q574 562 590 570L598 780Q604 880 620 960H536Q554 880 556 780Z", {
      0: "#DCEBE2/85",
      60: "#A9CBC8/75",
      100: "#DCEBE2/20",
    }),
    sea(840, "#6C8A8C", "#C9C3A2", [60, 470, 900]),
    gradientShape(`M0 985H${WIDTH}V${HEIGHT}H0Z`, { 0: "#5C8088/0", 15: "#557A84", 60: "#27485A" }),
    `<path d="${ripples.map(([x, y, half]) => water(y, x, half)).join("")}" stroke="#F3DDB0" stroke-width="4" stroke-linecap="round" stroke-opacity=".45"/>`,
    mountainRange("1010 460 190", 1120, NEAR, 365),
    shore("M0 1160Q120 1150 300 1160Q440 1168 540 1124T1200 1110"),
    glow(640, 1060, 260, 150, "#FFB650/30"),
    scaled(640, 1128, 1.15, house({ levels: 2, width: 96, taper: 30, ...WARM })),
    scaled(1030, 1180, 2.6, WOOD),
    scaled(232, 1178, 1.1, lanternPost),
    scaled(60, 1175, 1.5, WOOD),
  ].flat();
}

/**
 * The sides are passed as functions and drawn on demand, while the lantern is put together at
 * once. Only the left side is mirrored: flipping moves it to negative x, and `place` brings it
 * back by `WIDTH`.
 */
export const WIDE_SCREEN_SIDES = {
  "Bg/valleyLeft.jpg": pictureWithScale(
    WIDTH,
    HEIGHT,
    () => place(WIDTH, 0, flipped(monasterySide().join(""))),
    0.8,
  ),
  "Bg/valleyRight.jpg": pictureWithScale(WIDTH, HEIGHT, () => waterfallSide().join(""), 0.8),
  "Bg/valleyLantern.png": pictureWithScale(150, 150, place(75, 75, skyLantern), 0.8),
};
