/*
 * Draws the artwork of the tutorial as SVG: the parts of the speech bubble and the marks around a
 * target, and the scene with its two travellers. Small parts are keyed by name in `pictures`,
 * larger images by path in `files`. The painters are passed as functions, and within each the
 * order counts, because later shapes cover earlier ones.
 */
import { figureMarkup } from "../../art/figures/figure";
import { HEROES } from "../../art/heroes";
import { type SvgPicture, sharpPicture } from "../../art/SvgPicture";
import { groundShadow, platform } from "../../art/scenery/buildingParts";
import { glow, gradientShape, mountainRange, scatter, sunbeams } from "../../art/scenery/landscapePainting";
import { crane, pine, stone } from "../../art/scenery/props";
import { popupScene, signboard } from "../../art/scenery/signboard";
import { box, COLOR, disc, flipped, line, paint, place, scaled } from "../../art/svg";

/** Of the speech bubble. The open side covers the bubble's border. */
const tip = (d: string) =>
  sharpPicture(28, 18, () => `<path d="${d}" fill="${COLOR.cream}"/>${line(d, COLOR.ink, 3)}`);

/**
 * The two tips mirror each other within the height of 18: 1.5 becomes 16.5, and 16 becomes 2.
 * Change both paths together.
 */
export const pictures: Record<string, SvgPicture> = {
  guideBubble: sharpPicture(
    56,
    56,
    () => box(56, 56, 1.5, 16, paint(COLOR.cream, COLOR.ink, 3)),
    [22, 22, 22, 22],
  ),
  guideTipDown: tip("M2 1.5L14 16L26 1.5"),
  guideTipUp: tip("M2 16.5L14 2L26 16.5"),
  guideEdge: sharpPicture(
    40,
    40,
    () => box(40, 40, 4, 8, paint("none", COLOR.bronzeLight, 6)),
    [16, 16, 16, 16],
  ),
  guideGlow: sharpPicture(
    112,
    112,
    () =>
      glow(56, 56, 56, 56, "#FFF3D9/55") +
      disc(56, 56, 46, `${paint("none", COLOR.bronzeLight, 3)} opacity=".7"`) +
      disc(56, 56, 31, paint("none", COLOR.cream, 4)),
  ),
};

/** Where a journey begins: two heroes fit on the terrace, and the chosen name on its front. */
const terrace = () => [
  gradientShape("M0 0H606V632H0Z", { 0: "#4E8C9C", 28: "#A8D0B8", 55: "#FFF0C0" }),
  sunbeams(303, 230, 460, 16, "#FFFBE0"),
  disc(303, 226, 122, 'fill="#FFFDF0"'),
  mountainRange(
    "50 200 210, 190 140 90, 420 150 100, 570 210 230",
    360,
    { color: "#7FB4A8", haze: "#FFF0C0" },
    23,
  ),
  scatter("120 128 0.8, 470 112 0.7, 520 150 0.5", crane),
  scatter("14 366 1, 596 364 0.9", pine("#2F6A54")),
  place(303, 504, platform(312, 134, 34)),
  gradientShape("M0 502H606V632H0Z", { 0: "#A9C27A", 100: "#5E8A56" }),
  gradientShape("M190 502H416L520 632H86Z", { 0: "#F1D9A4", 100: "#D8B47A" }),
  scatter("30 566 1, 92 528 0.7, 514 526 0.7, 578 570 1", stone),
  place(204, 408, signboard(350, 84)),
];

/**
 * The horizontal position 135 is half the width of 270. `turn` receives the figure after scaling
 * and shifting, so a mirrored hero's shift of -12 is mirrored too, while the shadow stays as it
 * is.
 */
const traveller = (name: keyof typeof HEROES, turn = (body: string) => body) =>
  sharpPicture(270, 270, () =>
    place(135, 256, groundShadow(62, 10), turn(scaled(-12, 0, 1.06, figureMarkup(HEROES[name]())))),
  );

/**
 * The 632 equals the lower edge of the shapes in `terrace`, so change them together.
 */
export const files: Record<string, SvgPicture> = {
  "UI/Guide/terrace.png": popupScene(632, terrace),
  "UI/Guide/male.png": traveller("jianke"),
  "UI/Guide/female.png": traveller("nvxia", flipped),
};
