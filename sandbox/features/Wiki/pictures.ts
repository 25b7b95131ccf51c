/*
 * Paints the handbook's pictures: a night banner with an open album, lit and dim stars, the lines
 * between them, and a tall observatory as background. Small parts are drawn around their own
 * origin and then placed and scaled into a scene. In every scene the order of the list is the
 * order of painting, so later shapes cover earlier ones. Most results are exported by picture
 * name, the observatory by file path.
 */
import { figureMarkup } from "../../art/figures/figure";
import { draw } from "../../art/figures/figureNotation";
import { pet } from "../../art/figures/pets";
import { sharpPicture } from "../../art/SvgPicture";
import { framed } from "../../art/scenery/framedPainting";
import { glow, gradientShape, mountainRange, scatter, stars } from "../../art/scenery/landscapePainting";
import { sceneAround, sceneBand } from "../../art/scenery/signboard";
import { icon } from "../../art/skin/icons";
import { COLOR, line, paint, place, scaled, verticalGradient } from "../../art/svg";

/**
 * The sky and its glow follow the given size, but some of the mountains' numbers are fixed. A
 * banner of a very different height therefore needs new ones.
 */
const night = (width: number, height: number) => [
  gradientShape(`M0 0H${width}V${height}H0Z`, { 0: "#141E3C", 65: "#2C4470", 100: "#5C7C98" }),
  glow(width * 0.4, height * 0.45, width * 0.5, height * 0.4, "#7C8CE8/45"),
  stars(width, height * 0.85, 70),
  mountainRange(
    `${width * 0.1} 170 60, ${width * 0.55} 140 36, ${width * 0.9} 190 70`,
    height + 4,
    { color: "#1C2C4C", haze: "#34506C" },
    100,
  ),
];

/**
 * Centred on 0 0, so that it can be repeated at any position and scale without shifting.
 */
const sparkle = draw(
  "glow #FFE19A/70 0 0 20\npatch #FFF3C4 M0 -10Q1.5 -1.5 10 0Q1.5 1.5 0 10Q-1.5 1.5 -10 0Q-1.5 -1.5 0 -10Z",
);

/**
 * The spine lies at x = 0 and the two pages mirror each other, reaching to -110 and 110 on a cover
 * that reaches to 120. The skill icon goes on the left page and the pet on the right, after the
 * book, or the pages would hide them.
 */
const album = () =>
  place(
    140,
    92,
    glow(0, 0, 170, 110, "#FFE19A/60"),
    draw(`
      shape #3F6FA8 M-116 -46L116 -46L120 62L12 62Q0 70 -12 62L-120 62Z
      shape #FFF8E4>#F0DCB0 M0 -44Q-50 -66 -106 -54L-110 52Q-52 40 0 58Z
      shape #FFF8E4>#F0DCB0 M0 -44Q50 -66 106 -54L110 52Q52 40 0 58Z
      line #C9AB7B 3 M-92 32Q-56 26 -20 36M20 36Q56 26 92 32
      shape red M-4 56L8 56L10 76L3 70L-4 78Z`),
    place(-86, -44, icon("fireball", 64)),
    scaled(58, 20, 0.68, figureMarkup(pet("fox"))),
    scatter("112 -62 0.9, 140 -34 0.6, 150 -70 0.7, -120 -64 0.6", sparkle),
  );

/** A star atlas lies open below the constellation, with a page for each list of bonuses. */
const observatory = sceneAround(662, () => [
  sceneBand(340, { 0: "#1C1450", 45: "#54349C", 80: "#D06CA8", 100: "#FFC08A" }),
  glow(60, 20, 300, 90, "#8C7CFF/60"),
  glow(420, 120, 320, 100, "#FF9CD8/45"),
  stars(606, 300, 110),
  ...mountainRange(
    "20 150 60, 170 190 40, 330 160 50, 520 200 90",
    330,
    { color: "#4A2C74", haze: "#B45C98" },
    100,
  ),
  sceneBand(691, { 0: "#8C5C9C", 30: "#4C3474", 100: "#1C1440" }, 318),
  line("M-29 318H577", "#FFD8B0", 4),
  line("M60 318L-29 420M488 318L577 420M180 318L60 691M368 318L488 691M-29 560H577", "#2C1C54", 2),
  glow(274, 420, 330, 130, "#FFE19A/60"),
  draw(`
    patch ink/40 M-14 350L562 350L572 546L-24 546Z
    shape #3F6FA8>#24406C M-10 336L558 336L566 532L292 532Q274 544 256 532L-18 532Z
    shape #FFF8E4>#F0DCB0 M274 346Q200 318 2 330L-6 516Q190 504 274 526Z
    shape #FFF8E4>#F0DCB0 M274 346Q348 318 546 330L554 516Q358 504 274 526Z
    line #C9AB7B 3 M274 350L274 522
    shape red M264 524L284 524L286 566L274 554L262 566Z`),
]);

/**
 * Ten corners around the origin, mirrored about x = 0. It reaches 30 up and 26 down, so in a
 * square of 104 with its centre at 52 there is room for the outline and the glow.
 */
const STAR = "M0 -30L9 -11L29 -9L14 6L18 26L0 16L-18 26L-14 6L-29 -9L-9 -11Z";
/**
 * Takes the two colours of the gradient and that of the outline, so the lit and the dim star share
 * one shape.
 */
const star = (top: string, bottom: string, edge: string) =>
  `<path d="${STAR}" ${paint(verticalGradient(top, bottom), edge, 3)} stroke-linejoin="round"/>`;

/**
 * Both stars have the same size and centre, so nothing jumps when one replaces the other. The two
 * trails are mirror images: on a height of 80, one rises from 61 to 19 and the other falls from 19
 * to 61.
 */
export const pictures = {
  wikiBanner: framed(616, 176, () => [...night(616, 176), album()]),
  wikiStarLit: sharpPicture(104, 104, () =>
    place(52, 52, glow(0, 0, 52, 52, "#FFE19A/90"), star("#FFF3C4", "#F0B040", COLOR.ink)),
  ),
  wikiStarDim: sharpPicture(104, 104, () => place(52, 52, star("#4C5C84", "#2C3858", "#8C9CC0"))),
  /** Between the stars that stand for the levels of resonance. */
  wikiTrailUp: sharpPicture(110, 80, () => line("M26 61L84 19", "#FFFFFF", 4)),
  wikiTrailDown: sharpPicture(110, 80, () => line("M26 19L84 61", "#FFFFFF", 4)),
};

export const files = { "UI/Wiki/observatory.png": observatory };
