/*
 * Builds the chapter screens' pictures as SVG markup and registers them, in `pictures` under short
 * names and in `files` under image paths. Mist, banner and flag are strings put together once,
 * when the module loads. The idle income scenes are passed as functions that draw the same view at
 * different times of day.
 */
import { pictureWithScale, type SvgPicture, sharpPicture } from "../../art/SvgPicture";
import { plaque } from "../../art/skin/framesAndPanels";
import { COLOR, disc, line, paint, place, verticalGradient } from "../../art/svg";
import { idleIncomePicture, worldMap } from "./chapterArt";
import { MAP_SIZE } from "./worldMap";

/** Covers the battlefield between two fights. */
function mist() {
  // A bank is a rectangle from the left side to `edge`, with six discs that hide its straight
  // border. The discs are 108 apart and at least 70 in radius, so neighbours overlap and leave no
  // gap.
  const bank = (edge: number, shift: number, color: string, curl: string) => {
    const puffs = [0, 1, 2, 3, 4, 5].map((i) => {
      // With edge 500 and shift 0, the first disc is at (500, -20) with radius 70, and the last is
      // at y 520, so they span the full height of 540.
      const [x, y, radius] = [
        edge + 26 * Math.sin(2.3 * i + shift),
        108 * i + 14 * shift - 20,
        70 + 8 * ((i + shift) % 3),
      ];
      const spiral = line("M-30 20C0 44 42 26 38-6C34-34-6-38-14-12C-18 6 4 14 12 0", curl, 5);
      return disc(x, y, radius, `fill="${color}"`) + place(x + 8, y, spiral);
    });
    return `<path d="M0 0H${edge}V540H0Z" fill="${color}"/>${puffs.join("")}`;
  };
  // The widest bank must come first: each later one is narrower and is painted over it. Discs
  // reach at most 500 + 26 + 86 = 612, which still fits the width of 620.
  return (
    bank(500, 0, "#8FAFB0", "#779A9E") +
    bank(400, 3, "#B2C9C4", "#98B5B3") +
    bank(270, 1, "#D5DFD2", "#B9CCC4")
  );
}

/** Behind the outcome of a fight, also a defeat. */
const banner = `<path d="M4 40L40 30L22 22L90 16Q220 4 352 12L338 22L396 26L366 40L392 54L350 62L372 74Q200 92 54 84L70 74L14 72L36 56Z"
  ${paint(verticalGradient(COLOR.cinnabarLight, "#A82C1E"), COLOR.ink, 3)}/>${line("M84 24Q220 14 320 20M80 76Q200 82 316 72", COLOR.bronzeLight, 2)}`;

/**
 * The pole is drawn twice: the bronze line, 3 wide, on the ink line, 7 wide, leaves an outline of
 * 2 on both sides.
 */
const flag = `${line("M6 88V6", COLOR.ink, 7)}${line("M6 88V6", COLOR.bronzeLight, 3)}
  <path d="M9 8L52 24L9 44Z" ${paint(verticalGradient(COLOR.cinnabarLight, "#A82C1E"), COLOR.ink, 3)}/>`;

/**
 * The right-hand mist is the same drawing turned by 180 degrees around (310, 270), the centre of
 * the picture, so it stays inside the frame.
 */
export const pictures: Record<string, SvgPicture> = {
  chapterMist: pictureWithScale(620, 540, mist(), 0.75),
  chapterMistRight: pictureWithScale(620, 540, `<g transform="rotate(180 310 270)">${mist()}</g>`, 0.75),
  chapterBanner: pictureWithScale(400, 96, banner, 1.5),
  chapterStop: sharpPicture(12, 12, disc(6, 6, 4.5, paint(COLOR.cream))),
  mapPointName: sharpPicture(160, 48, plaque(160, 48)),
  mapFlag: sharpPicture(56, 92, flag),
};

export const files: Record<string, SvgPicture> = {
  "Bg/world_bg.png": pictureWithScale(MAP_SIZE.width, MAP_SIZE.height, worldMap, 1.25),
  "UI/Chapter/idle.png": pictureWithScale(548, 240, () => idleIncomePicture("morning"), 1.5),
  "UI/Chapter/offline.png": pictureWithScale(548, 240, () => idleIncomePicture("night"), 1.5),
  "UI/Summon/ad_7.png": pictureWithScale(548, 240, () => idleIncomePicture("dusk"), 1.5),
};
