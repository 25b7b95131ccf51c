/*
 * Paints the pictures of the career screens as SVG markup: `pictures` holds small ones by name,
 * `files` holds portraits, skill icons, weapons and backgrounds by path. Scenes are lists of
 * layers in which later ones cover earlier ones. `choice` reuses `yard` without the tree on the
 * left, enlarged from a height of 372 to 440 and moved right by 68; the strip that this leaves
 * bare is hidden by the shade, which is opaque up to x = 120. The portraits and icons are derived
 * from `careers` and `skillsOf`, so a new career gets its files without a change here.
 */
import { CAREER_FIGURES, careerFigure, careerWeapon } from "../../art/careerFigures";
import { figureMarkup } from "../../art/figures/figure";
import { draw } from "../../art/figures/figureNotation";
import { HEROES } from "../../art/heroes";
import { clipped } from "../../art/portraits";
import { pictureWithScale, type SvgPicture, sharpPicture } from "../../art/SvgPicture";
import { backdrop, cloudSea, framed } from "../../art/scenery/framedPainting";
import { glow, gradientShape, mountainRange, scatter, times } from "../../art/scenery/landscapePainting";
import { crane, house, lanternPost, maple, pine } from "../../art/scenery/props";
import { twoColorIcon } from "../../art/skin/icons";
import { COLOR, disc, line, mirrored, mix, paint, place, scaled, verticalGradient } from "../../art/svg";
import { type Career, careers } from "./careers";
import { skillsOf } from "./skills";

/** Colours behind the portraits: for careers before they branch, then for the two branches of each type. */
const LOOKS = ["#7FA3A6", "#E0A23C", "#8DB565", "#5FA8E0", "#7A5AB8", "#D5452D", "#C9589A"];
/**
 * The keys become part of the picture names, as in `careerArrow_lit`.
 */
const ARROW_COLORS = { plain: "#8A8478", lit: "#E8862A" };

/** Of the skill icons, by type of career. */
const INKS = [
  ["#FFFAEC", "#E2CDA4"],
  ["#FFFDE8", "#FFD878"],
  ["#F4FCFF", "#B0DCF6"],
  ["#FFF6EE", "#FFB898"],
] as const;

/**
 * A dark rim with a paler disc on it, both shaded from a lighter tint at one end of the gradient.
 * The outer radius of 78 and half of the stroke of 3 make 79.5, which just fits into the 160 by
 * 160 picture.
 */
const medallion = (color: string) =>
  disc(80, 80, 78, paint(verticalGradient(mix(color, "#FFFFFF", 0.3), color), COLOR.ink, 3)) +
  disc(
    80,
    80,
    70,
    paint(verticalGradient(mix(color, "#FFFFFF", 0.75), mix(color, "#FFFFFF", 0.35)), COLOR.ink, 2),
  );

/**
 * Head and chest in a circle. The figure's origin is at y = 207, far below the lower edge of the
 * circle at 139, so the clipping removes the lower part of the body.
 */
function bust({ stage, spine }: Career) {
  // The first career has the look of an ordinary hero, so its `spine` must be a key of `HEROES`;
  // the others are looked up among the career figures.
  const figure = stage > 0 ? careerFigure(spine) : HEROES[spine]();
  return clipped(disc(70, 70, 69, ""), scaled(70, 207, 0.86, figureMarkup(figure)));
}

/** Spears; (0, 0) is between the feet. */
const rack = [
  ...times(3, (i) =>
    place(
      i * 22 - 22,
      0,
      draw(`line #6B4A36 4 M0 -4L0 -104
        patch #DCE8EC M0 -130L6 -108L0 -100L-6 -108Z
        patch red M0 -102L7 -88L-7 -88Z`),
    ),
  ),
  line("M-40 0V-76M40 0V-76M-46 -66H46M-40 -20H40", "#5A3A2A", 6),
].join("");

/** Of a school in the mountains; `beside` is drawn on the left. */
const yard = (beside = scatter("14 290 0.8", maple("#C8563A"))) => [
  gradientShape("M0 0H616V372H0Z", { 0: "#6FA9B4", 60: "#FBE7BE" }),
  disc(308, 150, 112, 'fill="#FFF8E4" opacity=".85"'),
  mountainRange(
    "40 190 240, 190 150 150, 440 160 170, 590 190 250",
    290,
    { color: "#8DB8B4", haze: "#F2E8CC" },
    31,
  ),
  scatter("308 272 0.9", house({ levels: 1, width: 420, taper: 0 })),
  gradientShape("M0 120H616V280H0Z", { 0: "#F6EBCD/0", 100: "#F6EBCD/75" }),
  beside,
  scatter("600 290 0.85", pine("#3F7A62")),
  gradientShape("M0 270H616V372H0Z", { 0: "#E6D2A4", 100: "#C9AB7B" }),
  line(
    `M0 296H616M0 330H616${times(9, (i) => `M${68 + i * 60} 272L${i * 100 - 92} 372`).join("")}`,
    "#BFA273",
    1.5,
  ),
  mirrored(616, scatter("142 292 0.8", rack)),
];

/** Darker on the left, where the careers to choose from are shown. */
const choice = () => [
  scaled(68, 0, 440 / 372, yard("").flat().join("")),
  `<linearGradient id="shade"><stop offset=".4" stop-color="#2A4650"/><stop offset="1" stop-color="#2A4650" stop-opacity="0"/></linearGradient>
  <rect width="300" height="440" fill="url(#shade)"/>`,
];

/** With a platform on which the hero stands. */
const terrace = () => [
  gradientShape("M0 0H720V900H0Z", { 0: "#35506E", 45: "#C98A86", 85: "#FFD49A" }),
  glow(360, 740, 520, 460, "#FFE8B8/75"),
  disc(360, 720, 200, 'fill="#FFF6DA" opacity=".9"'),
  mountainRange(
    "20 260 430, 200 200 230, 540 220 260, 710 260 470",
    880,
    { color: "#9A7488", haze: "#FBD6A4" },
    41,
  ),
  scatter("130 380 1, 200 330 0.7, 610 560 0.8", crane),
  mirrored(720, scatter("60 884 1.1", house({ levels: 3, width: 84, taper: 14 }))),
  gradientShape("M0 880H720V1600H0Z", { 0: "#E6C898", 35: "#A8785A", 100: "#3A2630" }),
  `<g opacity=".3">${line(
    `M0 910H720M0 960H720M0 1040H720M0 1170H720M0 1380H720${times(11, (i) => `M${10 + i * 70} 882L${i * 300 - 1140} 1600`).join("")}`,
    "#5A3A2A",
    2,
  )}</g>`,
  mirrored(720, scatter("96 1010 1.5", lanternPost)),
  ...[0, 1].map((step) =>
    scaled(
      360,
      984 - 38 * step,
      1 - 0.22 * step,
      `<path d="M-240 0V30A240 58 0 0 0 240 30V0Z" fill="#8A6A5A"/><ellipse rx="240" ry="58" fill="#E8D6B8"/>
        <ellipse rx="208" ry="46" ${paint("none", step ? COLOR.cinnabar : COLOR.bronze, 4)}/>`,
    ),
  ),
];

/** One for each type of career. */
const ranges = () => [
  gradientShape("M0 0H616V964H0Z", { 0: "#F7DDB0", 45: "#D9EADB", 100: "#F3CDB8" }),
  glow(120, 130, 150, 150, "#FFFFFF/80"),
  ...["#D2AE78", "#8DB8B4", "#C9958A"].flatMap((color, i) => [
    mountainRange(
      "40 190 170, 220 170 110, 560 220 230",
      320 * (i + 1),
      { color, haze: "#F8EEDA" },
      11 + 9 * i,
    ),
    place(0, 320 * i, cloudSea(616, 250, 324, "#F8EEDA")),
  ]),
  scatter("90 90 0.7, 150 62 0.5, 110 700 0.55", crane),
];

/**
 * The number in `careerLook_0` to `careerLook_6` is the index in `LOOKS`, so reordering the
 * colours changes which career gets which. The ring of `careerChosen` has an inner radius of 86 -
 * 4 = 82 and so leaves the medallion's 79.5 uncovered when both are centred at the same scale.
 */
export const pictures: Record<string, SvgPicture> = {
  ...Object.fromEntries(
    LOOKS.map((color, i) => [`careerLook_${i}`, sharpPicture(160, 160, () => medallion(color))]),
  ),
  careerChosen: sharpPicture(184, 184, () => disc(92, 92, 86, paint("none", COLOR.cinnabarLight, 8))),
  ...Object.fromEntries(
    Object.entries(ARROW_COLORS).map(([name, color]) => [
      `careerArrow_${name}`,
      sharpPicture(64, 26, () => `<path d="M0 9H38V0L62 13L38 26V17H0Z" fill="${color}"/>`, [4, 0, 30, 0]),
    ]),
  ),
};

/**
 * Where several entries have the same path, `Object.fromEntries` keeps the last one. That happens
 * for the skill icons: stages 2 to 5 of a branch share the icon of their own skill. They also
 * share the type and thus the colours, so it doesn't matter which of them stays.
 */
export const files: Record<string, SvgPicture> = {
  ...Object.fromEntries(
    careers.flatMap((career) => {
      // Not every career has to have a gift. Without one, the own icon is listed twice below,
      // which yields a single file.
      const { own, gift } = skillsOf(career);
      return [
        [`Icon/career/${career.id}.png`, pictureWithScale(140, 140, () => bust(career), 1.5)],
        ...[own, gift ?? own].map(({ icon }) => [
          `Icon/skill/${icon}.png`,
          sharpPicture(80, 80, () => twoColorIcon(icon, 80, INKS[career.type])),
        ]),
      ];
    }),
  ),
  ...Object.fromEntries(CAREER_FIGURES.map((name) => [`Spine/equip/${name}.png`, careerWeapon(name)])),
  "Bg/career_terrace.jpg": backdrop("#35506E", "#3A2630", terrace),
  "Bg/career_yard.png": framed(616, 372, yard),
  "Bg/career_choice.png": framed(616, 440, choice),
  "Bg/career_tree.png": framed(616, 964, ranges),
};
