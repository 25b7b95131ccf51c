/*
 * Draws the elixirs' icons and the scenes around them as SVG. `pill` puts a pill together from the
 * look of its attribute and from parts that depend on the grade. The icons and the pills above the
 * tripod both come from it, so a change there shows in both. `terrace` and `absorbing` stack their
 * parts from back to front, so the order of their entries decides what covers what. The results
 * leave through two maps: `pictures` by name and `files` by output path.
 */
import { draw } from "../../art/figures/figureNotation";
import { meditator } from "../../art/figures/meditator";
import { sharpPicture } from "../../art/SvgPicture";
import { cloudSea, framed } from "../../art/scenery/framedPainting";
import {
  glow,
  gradientShape,
  mountainRange,
  scatter,
  stars,
  times,
} from "../../art/scenery/landscapePainting";
import { pine } from "../../art/scenery/props";
import { sceneAround, sceneBand } from "../../art/scenery/signboard";
import { disc, line, paint, place, scaled, turned, verticalGradient } from "../../art/svg";
import { elixirs } from "./elixirs";

/**
 * The keys have to match the `points` of the elixirs, because `files` passes those to `pill`. Each
 * pair holds the colour of the body and the path of the sign on it, drawn around (0, 0).
 */
const LOOKS = {
  attack: ["#F0603C", "M0 14C-16 12 -13 -2 -6 -9Q-5 -3 -2 -3Q-3 -12 4 -18Q4 -8 9 -3C15 5 11 13 0 14Z"],
  hp: ["#4CBC84", "M-12 12C-17 -6 -2 -15 14 -14C15 2 6 15 -8 13L4 -4Z"],
  defense: ["#4C94DC", "M-16 11L-5 -14L3 0L8 -6L17 11Z"],
};

/** Radius up to 48. From the third grade on it lies in a dish, from the fifth on a ring surrounds it. */
function pill(points: keyof typeof LOOKS, grade: number) {
  // The notation below refers to this colour by the word `main`, so the variable can't be renamed
  // alone.
  const [main, sign] = LOOKS[points];
  // This ray points straight up from the centre, and its copies are turned around (0, 0) in steps
  // of 30 degrees. Six of them span 150 degrees. Grade 0, which the terraces use, gets no ray,
  // dish or ring.
  const ray = draw("shape bronze M0 -45L6 -34L0 -24L-6 -34Z");
  return [
    draw(`glow #FFF3C4/${30 + 10 * grade} 0 0 47`),
    ...times(grade, (i) => turned(0, 0, 30 * (i - (grade - 1) / 2), ray)),
    draw(`oval main 0 2 27\npatch cream ${sign}\nline white 4 M-20 -4Q-18 -14 -9 -18`, { main }),
    grade >= 5 ? draw("rod bronze 3 M-28 6C-58 24 20 26 38 4Q40 -2 28 -2") : "",
    grade >= 3 ? draw("shape horn M-30 26Q0 34 30 26Q24 40 12 40L14 45L-14 45L-12 40Q-24 40 -30 26Z") : "",
  ].join("");
}

/**
 * Flames and legs come before the bowl, which covers their upper ends. The feet end at y 60. At
 * scale 0.92 from y 132 they reach about 187, just where the slab begins at 188.
 */
const tripod = draw(`
  glow #FF9040/80 0 46 70 30
  shape #FFE070>#F06028 M-22 62Q-28 44 -14 36Q-10 46 -4 30Q4 42 12 34Q28 46 22 62Z
  rod #5C8C7C 9 M-34 28L-44 60M34 28L44 60
  rod #5C8C7C 6 M-46 -6Q-70 -8 -62 -34M46 -6Q70 -8 62 -34
  shape #6CA08C M-44 -18C-70 14 -40 42 0 42C40 42 70 14 44 -18Z
  shape bronze M-52 -26L52 -26L48 -14L-48 -14Z
  line bronze 3 M-42 8Q-34 -2 -26 8Q-20 16 -30 18M42 8Q34 -2 26 8Q20 16 30 18
  oval #FFD060>#F07030 0 12 13`);

/** Three pills rise from a tripod at `x`. */
const terrace = (width: number, x: number) =>
  framed(width, 200, () => [
    gradientShape(`M0 0H${width}V200H0Z`, { 0: "#2C2848", 60: "#7A4C68", 100: "#E89868" }),
    stars(width, 110, 36),
    mountainRange(
      `50 170 130, ${width - 200} 150 70, ${width - 50} 190 110`,
      200,
      { color: "#4A3858", haze: "#A06C78" },
      520,
    ),
    cloudSea(width, 150, 200, "#D89C8C"),
    scatter("26 204 0.8", pine("#2C4448")),
    glow(x, 70, 150, 90, "#FFD890/70"),
    place(x, 188, draw("shape #8C8088 M-120 0L120 0L134 20L-134 20Z")),
    scaled(x, 132, 0.92, tripod),
    scaled(x - 62, 62, 0.6, pill("hp", 0)),
    scaled(x, 48, 0.74, pill("attack", 0)),
    scaled(x + 62, 62, 0.6, pill("defense", 0)),
  ]);

/**
 * Shared by the glow, both discs and the meditator. The streams of light and the seat have fixed
 * coordinates around x 128, so they must be moved along with it.
 */
const HALO = { x: 128, y: 96 };

/** The elixir floats before the sun. Its description is on the scroll. */
const absorbing = sceneAround(450, () => [
  sceneBand(400, { 0: "#2E2A56", 45: "#A0567A", 80: "#FFB070" }),
  stars(560, 120, 30),
  glow(HALO.x, HALO.y, 300, 260, "#FFD890/80"),
  mountainRange(
    "20 190 170, 250 170 120, 420 220 190, 560 190 140",
    360,
    { color: "#5C3E66", haze: "#E08C80" },
    520,
  ),
  cloudSea(606, 290, 400, "#F0A890"),
  disc(HALO.x, HALO.y, 106, `fill="${verticalGradient("#FFF8DC", "#FFC060")}"`),
  disc(HALO.x, HALO.y, 92, paint("none", "#FFFFFF", 3)),
  line(
    "M48 166C-10 210 20 262 76 286M208 166C266 210 236 262 180 286M92 186C60 214 70 236 100 250M164 186C196 214 186 236 156 250",
    "#FFF0B0",
    5,
  ),
  sceneBand(479, { 0: "#A88C98", 100: "#4A3A50" }, 344),
  line("M-29 344H577", "#FFE0B8", 4),
  line(
    "M-29 376H577M-29 424H577M60 346L20 376M250 346V376M440 346L480 376M130 376L100 424M380 376L400 424",
    "#3A2C44",
    2,
  ),
  draw("dot ink/35 128 352 92 13\noval #D5452D 128 346 82 13\nline bronze 3 M58 348Q128 362 198 348"),
  scaled(HALO.x, 344, 0.9, meditator()),
  draw(`
    line ink 3 M330 22L400 -30L470 22
    patch ink/30 M276 32L538 32L538 316L276 316Z
    shape #FFF8E4>#EBD3A4 M272 26L528 26L528 304L272 304Z
    line #C9AB7B 2 M282 40L518 40L518 290L282 290Z
    rod #8A4A30 13 M262 22L538 22M262 306L538 306
    rod bronze 13 M256 22L260 22M540 22L544 22M256 306L260 306M540 306L544 306`),
]);

/**
 * The second number is the centre of the tripod: 274 is the middle of 548, while 180 leaves the
 * right side of the wide one free.
 */
export const pictures = { elixirTerrace: terrace(616, 180), elixirTerraceSmall: terrace(548, 274) };

/**
 * The icons' names contain the same `elixir${code}` that `rows/t_item.ts` sets as the icon, so
 * change both together. Code 54001 gives `elixir54001.png`, for example. Pills are drawn around
 * (0, 0), so (48, 48) centres them in 96 pixels.
 */
export const files = Object.fromEntries([
  ["UI/Elixir/absorbing.png", absorbing],
  ...elixirs.map(({ code, points, grade }) => [
    `Icon/item/elixir${code}.png`,
    sharpPicture(96, 96, () => place(48, 48, pill(points, grade))),
  ]),
]);
