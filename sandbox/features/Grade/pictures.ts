/*
 * Draws the pictures for grades: title plaques, a slip behind titles, and three mountain scenes.
 * The scenes share one rock, `crag`, and two of them set a meditating figure on it through
 * `perch`, once as the lower and once as the higher grade. Each scene function returns its layers
 * from back to front, and the records at the end wrap them into pictures of matching size.
 */
import { draw } from "../../art/figures/figureNotation";
import { GOLDEN_COLORS, meditator } from "../../art/figures/meditator";
import { pictureWithScale, type SvgPicture, sharpPicture } from "../../art/SvgPicture";
import { stroke } from "../../art/scenery/buildingParts";
import { backdrop, cloudSea, framed } from "../../art/scenery/framedPainting";
import {
  glow,
  gradientShape,
  mountainRange,
  scatter,
  stars,
  sunbeams,
} from "../../art/scenery/landscapePainting";
import { crane, pine } from "../../art/scenery/props";
import { box, COLOR, disc, line, mirrored, mix, paint, place, scaled, verticalGradient } from "../../art/svg";

/** Two groups of grades share each colour. */
const GROUP_COLORS = ["#277A6D", "#2C62A8", "#A8701C", "#6E38A8", "#B02C1C"];

/** For a grade's title. */
function plaque(color: string, rank: number) {
  // The plaque's outline, drawn in by `inset`. 0 runs from 10 to 190 across and from 4 to 48 down;
  // 4.5 gives 15.85 to 184.15 and 8.5 to 43.5, which leaves a bronze rim around the coloured
  // field.
  const shape = (inset: number) =>
    `M${10 + inset * 1.3} 26L${28 + inset * 0.5} ${4 + inset}H${172 - inset * 0.5}L${190 - inset * 1.3} 26L${172 - inset * 0.5} ${48 - inset}H${28 + inset * 0.5}Z`;
  const bronze = verticalGradient(COLOR.bronzeLight, COLOR.bronzeDark);
  // Higher ranks get more ornament: none for ranks 0 and 1, one curl for 2 and 3, two for 4. Each
  // curl is a wide ink line under a narrower bronze one, so the ink remains as an outline.
  const curls = ["M24 12C12 2 2 12 10 17", "M24 40C12 50 2 40 10 35"].slice(0, Math.floor(rank / 2));
  return [
    mirrored(200, curls.map((d) => line(d, COLOR.ink, 7) + line(d, COLOR.bronzeLight, 3)).join("")),
    `<path d="${shape(0)}" ${paint(bronze, COLOR.ink, 2.5)} stroke-linejoin="round"/>`,
    `<path d="${shape(4.5)}" ${paint(verticalGradient(mix(color, "#FFFFFF", 0.12), mix(color, COLOR.ink, 0.45)), COLOR.ink, 1.5)}/>`,
    mirrored(200, disc(32, 26, 3.5, paint(COLOR.bronzeLight, COLOR.ink, 1.5))),
  ].join("");
}

/** Flat top, 200 wide around (0, 0). */
const crag = (rock: string, depth: number) =>
  [
    gradientShape(
      `M-100 0L-108 34L-92 62L-104 120L-90 170L-116 ${depth}H120L96 190L108 128L90 76L104 40L100 0Z`,
      {
        0: rock,
        45: rock,
        100: `${rock}/0`,
      },
    ),
    gradientShape(`M36 14L48 60L30 110L50 180L40 ${depth}H120L96 190L108 128L90 76L104 40L100 0Z`, {
      0: `${COLOR.night}/35`,
      100: `${COLOR.night}/0`,
    }),
    stroke(
      "M-62 30L-54 74L-66 108M-16 40L-8 66M-104 120L-70 132M-24 118L-32 168M48 60L90 76",
      mix(rock, "#FFFFFF", 0.35),
      2.5,
      0.35,
    ),
    draw("patch top M-100 0L-82 -14L-30 -20L40 -19L88 -12L100 0L84 14L36 21L-34 20L-84 13Z", {
      top: mix(rock, "#FFF3D9", 0.4),
    }),
  ].join("");

/**
 * The glow is painted over the rock but behind the figure. Only the upper figure gets the golden
 * colours and the stronger, warmer light.
 */
const perch = (rock: string, size: number, isLower: boolean) =>
  scaled(
    0,
    0,
    size,
    crag(rock, 260) +
      glow(0, -90, 170, 170, isLower ? "#C8FFE4/45" : "#FFE19A/90") +
      place(0, 6, meditator(isLower ? undefined : GOLDEN_COLORS)),
  );

/**
 * Background of the window, with the player's rock below and a higher one above. The screen adds the steps between
 * them.
 */
function ascent() {
  // `mountainRange` returns several strings and is spread here because `files` joins this list
  // directly; a nested array would put commas into the markup. The clouds come last and cover the
  // lower part of the player's rock.
  const haze = "#F7C9A0";
  return [
    gradientShape("M0 0H664V1012H0Z", {
      0: "#38386A",
      22: "#8A6A94",
      48: "#E0A088",
      72: "#FFC890",
      100: "#FFE2B0",
    }),
    stars(664, 210, 60),
    glow(500, 130, 270, 230, "#FFE8B8/75"),
    ...mountainRange("40 220 600, 320 240 520, 630 240 680", 1020, { color: "#B8889A", haze }, 77),
    ...mountainRange("-10 240 390, 660 230 360", 1020, { color: "#8A6684", haze }, 41),
    scatter("300 206 0.5, 352 182 0.36", crane),
    place(502, 196, perch("#6E4A62", 0.86, false)),
    place(146, 850, perch("#4E3650", 0.84, true)),
    cloudSea(664, 930, 1012, "#FBE7CE"),
  ];
}

/** For the window that announces a new grade: the rock of the old grade, and above it that of the new one. */
function risen() {
  // Glow and sunbeams share the centre (388, 96), straight above the new grade's rock at x 388.
  // The old rock is lower and smaller, 0.5 against 0.74, so the eye goes to the new one.
  const haze = "#FFDFB4";
  return [
    gradientShape("M0 0H548V260H0Z", { 0: "#4A4680", 34: "#A87A9C", 68: "#F2B090", 100: "#FFE0AC" }),
    stars(548, 90, 24),
    glow(388, 96, 250, 170, "#FFF0C0/95"),
    sunbeams(388, 96, 460, 16, "#FFF6D0"),
    mountainRange("20 170 150, 230 150 120, 540 170 190", 270, { color: "#9A7292", haze }, 33),
    scatter("250 66 0.42, 214 88 0.3", crane),
    place(388, 168, perch("#6E4A62", 0.74, false)),
    place(136, 214, perch("#4E3650", 0.5, true)),
    cloudSea(548, 214, 260, "#FBE7CE"),
  ];
}

/** For the animation of a new grade: the figure stands on the rock. */
function summit() {
  // At scale 1.7 the rock's flat top spans x 190 to 530 at y 940. Its depth of 460 becomes 782 and
  // ends below the picture's edge at 1600, so no underside shows. No figure is painted here.
  const haze = "#4E6A8C";
  return [
    gradientShape("M0 0H720V1600H0Z", { 0: "#0E1630", 45: "#26356A", 75: "#6A6A9A", 100: "#B58CA0" }),
    stars(720, 900, 120),
    glow(360, 800, 420, 420, "#8FB8E8/55"),
    mountainRange("40 260 560, 690 280 640", 1460, { color: "#33466E", haze }, 91),
    scaled(360, 940, 1.7, crag("#2E3458", 460)),
    scatter("508 936 0.8", pine("#24505A")),
    gradientShape("M0 1260H720V1700H0Z", { 0: "#8C88B0/0", 40: "#8C88B0" }),
    cloudSea(720, 1330, 1600, "#8C88B0"),
  ];
}

export const pictures: Record<string, SvgPicture> = {
  /** Behind a grade's title on paper, so that the colours of the groups are readable. */
  dutySlip: sharpPicture(
    40,
    30,
    () => box(40, 30, 1, 11, paint(COLOR.lacquerDark, COLOR.bronzeDark)),
    [14, 0, 14, 0],
  ),
};

/**
 * File names count from 1 but `rank` from 0: `plaque_1` has the first colour and no curls,
 * `plaque_5` the last colour and both.
 */
export const files: Record<string, SvgPicture> = {
  ...Object.fromEntries(
    GROUP_COLORS.map((color, i) => [
      `UI/Grade/plaque_${i + 1}.png`,
      sharpPicture(200, 52, () => plaque(color, i)),
    ]),
  ),
  "Bg/GradeView_bg.png": pictureWithScale(664, 1012, () => ascent().join(""), 1.25),
  "UI/Grade/risen.png": framed(548, 260, risen),
  "Bg/duty_bg.jpg": backdrop("#0E1630", "#8C88B0", summit),
};
