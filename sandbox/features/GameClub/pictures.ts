/*
 * Paints the pictures of the game club: banners of a village square, small scenes for the posts,
 * and the parts of the window. A banner consists of `square` as background and a group of figures,
 * both computed from the height, so that one composition serves several formats. Posts instead
 * take a ready landscape and put figures on top. `files` lists the results by path and `pictures`
 * by name.
 */
import { bystander } from "../../art/figures/bystander";
import { figureMarkup } from "../../art/figures/figure";
import { draw } from "../../art/figures/figureNotation";
import { mount } from "../../art/figures/mounts";
import { pet } from "../../art/figures/pets";
import { pictureWithScale, type SvgPicture, sharpPicture } from "../../art/SvgPicture";
import { kiteHill, pasture } from "../../art/scenery/companionBackgrounds";
import { glade } from "../../art/scenery/figureBackdrops";
import { framed } from "../../art/scenery/framedPainting";
import { glow, gradientShape, mountainRange, scatter } from "../../art/scenery/landscapePainting";
import { bamboo, crane, house, lantern, maple, stone } from "../../art/scenery/props";
import { inscription } from "../../art/scenery/signboard";
import { plaque } from "../../art/skin/framesAndPanels";
import { COLOR, line, place, scaled, svgDocument } from "../../art/svg";

const WIDTH = 616;

/**
 * The control point lies at half the width, so the cord sags to about 0.475 of `foot` in the
 * middle. The lanterns are placed slightly below the curve, so that they seem to hang from it.
 */
const lanternCord = (foot: number, size: number) =>
  draw(`line #5E3324 2.4 M0 ${foot * 0.36}Q308 ${foot * 0.62} 616 ${foot * 0.3}`) +
  scatter(
    `90 ${foot * 0.45} ${0.6 * size}, 216 ${foot * 0.52} ${0.7 * size}, 400 ${foot * 0.5} ${0.7 * size}, 530 ${foot * 0.41} ${0.6 * size}`,
    lantern,
  );

function square(
  height: number,
  sky: Record<number, string>,
  [land, shade]: [string, string],
  hasLanterns = true,
) {
  // `foot` is the height of the horizon, on which the houses stand, and `size` scales the objects
  // relative to a height of 400. At a height of 480 they are 316.8 and 1.2. Widths don't scale,
  // because the banners are equally wide.
  const foot = height * 0.66;
  const size = height / 400;
  return [
    gradientShape(`M0 0H${WIDTH}V${height}H0Z`, sky),
    glow(WIDTH / 2, foot * 0.7, 240, height * 0.3, "#FFF1C8/70"),
    mountainRange(
      `60 ${150 * size} 110, 320 ${210 * size} 90, 560 ${160 * size} 120`,
      foot,
      { color: "#6E9C9C", haze: "#E9D9B8" },
      height,
    ),
    scatter(`120 ${70 * size} 0.5, 190 ${96 * size} 0.36`, crane),
    gradientShape(`M0 ${foot - 4}Q${WIDTH / 2} ${foot - 20} ${WIDTH} ${foot}V${height}H0Z`, {
      0: land,
      100: shade,
    }),
    scaled(130, foot + 10, 1.5 * size, house({ levels: 2, width: 92, taper: 16 })),
    scaled(500, foot + 4, 1.2 * size, house({ levels: 3, width: 74, taper: 14 })),
    scaled(320, foot, 0.8 * size, maple("#E0743E")),
    draw(`patch #F1D9A4 M250 ${foot + 4}L350 ${foot + 4}L${WIDTH - 60} ${height}L60 ${height}Z`),
    hasLanterns ? lanternCord(foot, size) : "",
    scaled(30, height - 20, 0.9 * size, bamboo("#3B7A56")),
    scaled(580, height - 24, 0.9 * size, stone),
  ];
}

/**
 * The skies are colours by percentage of the height. The ground covers everything from about 66
 * on, so the light colours at 60 and 70 end up at the horizon.
 */
const DAY = { 0: "#6FAFBE", 60: "#FBE7BE" };
const DUSK = { 0: "#3A4678", 50: "#D88A78", 70: "#F8D8A0" };
const MORNING = { 0: "#9CC8C4", 60: "#FFF3D4" };
const MEADOW: [string, string] = ["#A9C27E", "#7A9C64"];
const EARTH: [string, string] = ["#B79B6C", "#7E6A4E"];

/**
 * Figures with a larger `foot` stand lower in the picture and so seem nearer. At a height of 520
 * the outer two stand at 490 and the fox at 502.
 */
const crowd = (height: number) => {
  const [foot, size] = [height - 30, height / 420];
  return [
    bystander({ style: "scholar", robe: "#3E7A92", sash: "#E8C84A" }, 170, foot, size, true),
    bystander({ style: "buns", robe: "#7A52B0", sash: "#E0607A" }, 270, foot + 10, size * 0.9, true),
    scaled(334, foot + 12, size * 0.8, figureMarkup(pet("fox"))),
    bystander({ style: "strawhat", robe: "#56744A", sash: "#C9702E" }, 410, foot + 6, size),
    bystander({ style: "flowing", robe: "#C04A62", sash: "#E8C84A" }, 500, foot, size),
  ].join("");
};

/**
 * The figures are larger in relation to the height than those of `crowd`, since there are fewer of
 * them to fill the picture.
 */
const welcome = (height: number) =>
  [
    bystander({ style: "flowing", robe: "#C04A62", sash: "#E8C84A" }, 230, height - 34, height / 380, true),
    bystander({ style: "ponytail", robe: "#3E7A92", sash: "#E0607A" }, 400, height - 34, height / 380),
    scaled(316, height - 26, height / 480, figureMarkup(pet("rabbit"))),
  ].join("");

/** Leaves room for the sign above. */
const messenger = (height: number) =>
  [
    bystander({ style: "buns", robe: "#7A52B0", sash: "#E0607A" }, 148, height - 66, 0.9, true),
    bystander({ style: "strawhat", robe: "#56744A", sash: "#C9702E" }, 478, height - 62, 0.92),
    bystander({ style: "scholar", robe: "#8A4A38", sash: "#F0C05A" }, 318, height - 36, 1.2),
    scaled(222, height - 34, 0.9, figureMarkup(pet("fox"))),
  ].join("");

/**
 * The origin is the upper end of the cord, so `scatter` can place a tassel by the point from which
 * it hangs.
 */
const tassel = draw(
  "line #84201A 4 M0 0L0 14\nsolid #D5452D M-7 14L7 14L11 52L-11 52Z\nline bronze 4 M-8 18L8 18",
);

/** Hangs in the picture, with the name of the account that players can follow. */
const sign = (width: number, height: number) =>
  [
    line("M70 0V66M370 0V66", COLOR.ink, 11) + line("M70 0V66M370 0V66", "#C8963E", 6),
    scatter("30 190 1, 410 190 1", tassel),
    place(0, 60, plaque(width, height - 116)),
  ].join("");

/**
 * Parts of the window, found by name. The banners and post pictures are in `files`, under the
 * paths that `clubContent` mentions.
 */
export const pictures: Record<string, SvgPicture> = {
  clubSign: sharpPicture(440, 250, sign),
  /** Behind a post's title, so that it is readable on any picture. */
  postShade: pictureWithScale(
    610,
    72,
    () => gradientShape("M0 0H610V60Q610 72 598 72H12Q0 72 0 60Z", { 0: "#1A1014/0", 100: "#1A1014/85" }),
    1,
  ),
};

const postPicture = (background: SvgPicture, ...figures: string[]): SvgPicture => ({
  ...background,
  // The background is drawn when the picture is requested, while the figures are finished markup
  // by then. They follow the background and so lie above it, in its coordinates.
  svg: () => svgDocument(background.width, background.height, background.svg() + figures.join("")),
});

/**
 * The origin is the centre of the kite. The string ends at (34, 116); in the post, scaled by 0.76
 * and moved to (304, 44), that is about (330, 132), beside the figure at 376.
 */
const kite = draw(`
  line cream 2 M0 0Q40 60 34 116
  shape red M0 -34L26 0L0 34L-26 0Z
  line #FFD98A 3 M0 -34L0 34M-26 0L26 0
  line #FFD98A 4 M0 34Q-14 48 0 58Q12 68 2 80`);

/**
 * The paths must match the `image_name` values in `clubContent`, including one `post` picture per
 * post id. Within a banner, the same height goes to the frame, the square and the figures. The
 * official one differs: its figures are laid out for 724 of 796, which leaves the lowest 72 for
 * the inscription, and it has no lanterns.
 */
export const files: Record<string, SvgPicture> = {
  "UI/GameClub/newcomers.png": framed(
    WIDTH,
    480,
    () => square(480, DAY, MEADOW),
    () => welcome(480),
  ),
  "UI/GameClub/activities.png": framed(
    WIDTH,
    520,
    () => square(520, DUSK, EARTH),
    () => crowd(520),
  ),
  "Bg/gameClub_main.png": framed(
    WIDTH,
    520,
    () => square(520, MORNING, MEADOW),
    () => crowd(520),
  ),
  "UI/GameClub/official.png": framed(
    WIDTH,
    796,
    () => square(796, MORNING, MEADOW, false),
    () => messenger(724) + inscription(WIDTH / 2, 752, 572),
  ),
  "UI/GameClub/post1.png": postPicture(
    pasture(WIDTH, 196),
    scaled(316, 146, 0.56, figureMarkup(mount("deer"))),
    bystander({ style: "scholar", robe: "#3E7A92", sash: "#E8C84A" }, 404, 148, 0.52),
  ),
  "UI/GameClub/post2.png": postPicture(
    kiteHill(WIDTH, 196),
    scaled(304, 44, 0.76, kite),
    bystander({ style: "strawhat", robe: "#56744A", sash: "#C9702E" }, 376, 148, 0.54),
  ),
  "UI/GameClub/post3.png": postPicture(
    glade(WIDTH, 196),
    bystander({ style: "flowing", robe: "#C04A62", sash: "#E8C84A" }, 290, 148, 0.54, true),
    scaled(346, 150, 0.46, figureMarkup(pet("rabbit"))),
    bystander({ style: "elder", robe: "#7A52B0", sash: "#E8C84A" }, 404, 148, 0.54),
  ),
};
