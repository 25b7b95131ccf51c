/*
 * Registers the artwork of the run under the names by which it is looked up. One map holds small
 * parts under short names, the other holds whole images under file paths. Most entries pair a size
 * with a function that draws the picture, so the size here and the coordinates in the drawing must
 * fit together.
 */
import { CopyType } from "../../../src/GamePackage/Configs/GameDefType/CopyType";
import { mapFiles } from "../../art/backgrounds";
import { casket, glints, shadow } from "../../art/giftAndPrivilegeCardArt";
import { pictureWithScale, type SvgPicture, sharpPicture } from "../../art/SvgPicture";
import { framed } from "../../art/scenery/framedPainting";
import { popupScene } from "../../art/scenery/signboard";
import { icon } from "../../art/skin/icons";
import { place, scaled } from "../../art/svg";
import { bannerOf } from "../Activity/banners";
import { rowFiles } from "../Copy/dungeonArt";
import {
  badge,
  desertTrack,
  glare,
  plate,
  podium,
  recordFlag,
  road,
  rock,
  start,
  thermometer,
} from "./desertTrackArt";
import { LANDSCAPE, ranks } from "./track";

/** Units beyond the design size. */
const [ABOVE, BELOW] = [400, 40];

/**
 * From the plainest box to the best: the position gives the number in the file name, and the
 * reward bands in `track.ts` give box 4 to the first place and box 1 to the last band.
 */
const BOXES = ["#8A5230", "#3E7A5A", "#6A3FA0", "#C8322A"];

/**
 * The box stands on a point near the lower edge, over its shadow. Only the third and fourth boxes
 * glitter.
 */
const box = (color: string, i: number) =>
  sharpPicture(136, 136, () =>
    place(
      68,
      128,
      shadow(60) + scaled(0, 0, 1, casket(color)) + (i > 1 ? glints("-44 -104 0.9, 46 -96 0.7") : ""),
    ),
  );

/**
 * The rock just fits: with width 124 its shadow spans x = 1 to 149 of 150, and it ends at y = 80
 * of 84.
 */
export const pictures: Record<string, SvgPicture> = {
  runPlate: sharpPicture(196, 76, (width, height) => plate(width, height, false)),
  runOwnPlate: sharpPicture(196, 76, (width, height) => plate(width, height, true)),
  runThermometer: sharpPicture(44, 96, thermometer),
  runFlag: sharpPicture(190, 250, () => recordFlag),
  runRock: sharpPicture(150, 84, () => rock(75, 20, 124)),
  runGlow: pictureWithScale(72, 80, () => glare(72, 80), 1),
};

/**
 * The tall banner is 400 + 1280 + 40 = 1720 units high. Moving the scene down by ABOVE brings the
 * sky's upper edge, at -400, to the top of the picture.
 */
export const files: Record<string, SvgPicture> = {
  ...mapFiles(LANDSCAPE),
  ...rowFiles(CopyType.RunChampionship, LANDSCAPE, "scorpion"),
  ...Object.fromEntries(
    ranks.map(({ dan, icon: name }) => [
      `UI/RunChampionship/${name}.png`,
      sharpPicture(160, 160, () => badge(dan, place(46, 46, icon("horseshoe", 68, "gold")))),
    ]),
  ),
  ...Object.fromEntries(BOXES.map((color, i) => [`UI/RunChampionship/box_${i + 1}.png`, box(color, i)])),
  "UI/RunChampionship/banner1.jpg": pictureWithScale(
    720,
    ABOVE + 1280 + BELOW,
    () => place(0, ABOVE, desertTrack().flat().join("")),
    1.25,
  ),
  "UI/RunChampionship/podium.png": popupScene(606, podium),
  "UI/RunChampionship/road.png": framed(606, 540, () => road(606, 540)),
  "UI/RunChampionship/banner2.jpg": framed(616, 340, start),
  ...bannerOf("RunChampionship", "horseshoe", desertTrack, { x: 0, y: 290, width: 720 }),
};
