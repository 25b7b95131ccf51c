/*
 * Draws the arena's pictures as SVG markup, from the backgrounds of duel and ranking to the steps
 * on which the figures stand. The painters of the two backgrounds use the coordinates of the
 * design, and `files` moves their drawings down by `ABOVE`, which makes room for the additional
 * sky. `pictures` is keyed by short names, `files` by image paths; the latter also takes in the
 * art of the arena's titles and robe.
 */
import { figureMarkup } from "../../art/figures/figure";
import { HEROES } from "../../art/heroes";
import { portraits } from "../../art/portraits";
import { pictureWithScale, type SvgPicture, sharpPicture } from "../../art/SvgPicture";
import { arenaStage, stands, torch, tribune } from "../../art/scenery/arena";
import { countingScene } from "../../art/scenery/countingTable";
import { framed } from "../../art/scenery/framedPainting";
import { glow, gradientShape, scatter } from "../../art/scenery/landscapePainting";
import { COLOR, disc, flipped, line, paint, place, scaled, verticalGradient } from "../../art/svg";
import { titlePictures } from "../Appearance/titleArt";
import { robe, titles } from "./titlesAndRobe";

/** Pixels beyond the design's height of 1280. */
const [ABOVE, BELOW] = [400, 40];

const scratches = "M20 768h70M640 776h80M40 1038h70M600 1048h90M330 1074h60";

/**
 * Starts at -400, so that after the shift by `ABOVE` it begins exactly at the picture's upper
 * edge.
 */
const sky = gradientShape(`M0 ${-ABOVE}H720V190H0Z`, { 0: "#2C6E80", 100: "#3F8896" });

/** Background of a duel. */
const ring = () =>
  [
    sky,
    place(0, 168, ...stands()),
    gradientShape("M0 724H720V1330H0Z", { 0: "#E4CB98", 30: "#CDB084", 100: "#8E7A62" }),
    line(scratches, "#7A624866", 3),
    place(360, 924, arenaStage(350, 108, 44)),
    glow(360, 912, 300, 100, "#FFF0B8/50"),
    scatter("30 934 0.9, 690 934 0.9", torch),
  ].join("");

/** Background of the ranking. */
const stairs = () =>
  [
    sky,
    place(0, -112, ...stands()),
    gradientShape("M0 440H720V1330H0Z", { 0: "#E4CB98", 30: "#A89A78", 100: "#5E6E6A" }),
  ].join("");

/** A player's figure stands on each step of the ranking. */
export function step(width: number, height: number, isOwn: boolean) {
  // The height at which the upright face ends and the lighter strip below it begins: 96 for a step
  // of 122, 130 for one of 156.
  const tread = height - 26;
  // Five seams at x = 120, 228, 336, 444 and 552. They don't adapt to the width, so a much
  // narrower step would need other numbers.
  const seams = Array.from({ length: 5 }, (_, i) => `M${120 + i * 108} 6V${tread - 4}`).join("");
  const [face, top] = isOwn
    ? [verticalGradient("#FFF6DE", "#F3DDB0"), verticalGradient("#FFE9A8", "#E3A94A")]
    : [verticalGradient("#7E9A98", "#56747A"), verticalGradient("#F2E6C6", "#C4B48C")];
  // Later shapes cover earlier ones, so the frame or the seams must follow the face. The player's
  // own step has a green frame instead of seams.
  return [
    `<path d="M10 2H${width - 10}V${tread}H10Z" ${paint(face, COLOR.ink, 3)}/>`,
    isOwn
      ? `<path d="M15 7H${width - 15}V${tread - 5}H15Z" ${paint("none", "#2E8F7C", 5)}/>`
      : line(seams, "#2E4A5052", 2),
    `<path d="M12 ${tread}H${width - 12}L${width - 2} ${height - 2}H2Z" ${paint(top, COLOR.ink, 3)}/>`,
  ].join("");
}

/** A duel before full stands, seen from the foot of the stage. */
const duel = countingScene(() => [
  place(0, 34, ...tribune(606)),
  gradientShape("M0 0H606V140H0Z", { 0: "#93C6BC", 26: "#F6E6C0/60", 100: "#F6E6C0/30" }),
  gradientShape("M0 168H606V706H0Z", { 0: "#E4CB98", 100: "#8E7A62" }),
  place(303, 222, arenaStage(330, 48, 460)),
  scatter("36 254 0.9, 570 254 0.9", torch),
  scaled(206, 240, 0.82, figureMarkup(HEROES.jianke())),
  scaled(400, 240, 0.82, flipped(figureMarkup(HEROES.shanke()))),
]);

export const pictures: Record<string, SvgPicture> = {
  arenaStep: sharpPicture(704, 122, (width, height) => step(width, height, false)),
  arenaOwnStep: sharpPicture(720, 156, (width, height) => step(width, height, true)),
  arenaPlace: sharpPicture(62, 62, () =>
    disc(31, 31, 29, paint(verticalGradient(COLOR.cinnabarLight, COLOR.cinnabar), COLOR.ink, 3)),
  ),
  arenaTribune: framed(548, 128, () => tribune(548)),
  arenaStage: sharpPicture(720, 250, () =>
    [place(360, 140, arenaStage(300, 58, 40)), scatter("40 188 0.84, 680 188 0.84", torch)].join(""),
  ),
};

/**
 * Both backgrounds are 400 + 1280 + 40 = 1720 high. Their ground reaches down to 1330 in the
 * design, 10 more than is visible, so no gap shows at the lower edge.
 */
export const files: Record<string, SvgPicture> = {
  "UI/SingleArena/duel.png": duel,
  "UI/Arena/arena_battle.jpg": pictureWithScale(
    720,
    ABOVE + 1280 + BELOW,
    () => place(0, ABOVE, ring()),
    1.5,
  ),
  "UI/Arena/arena_banner.jpg": pictureWithScale(
    720,
    ABOVE + 1280 + BELOW,
    () => place(0, ABOVE, stairs()),
    1.25,
  ),
  ...titlePictures(titles),
  [`Icon/appearance/${robe.icon}.png`]: portraits[robe.icon],
};
