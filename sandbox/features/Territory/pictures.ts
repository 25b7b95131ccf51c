/*
 * Assembles the image files of the Territory page: one picture per building and the background.
 * The keys of `buildings` become file names, and its type demands an entry for every key of
 * `PLACES`, so a new place doesn't compile without a building.
 */
import { pictureWithScale, type SvgPicture, sharpPicture } from "../../art/SvgPicture";
import { plaque } from "../../art/skin/framesAndPanels";
import { place } from "../../art/svg";
import { bannerStand, cave, garden, mineEntrance, pavilion, pond, tower } from "./art/buildings";
import { ABOVE, BELOW, landscape } from "./art/landscape";
import type { PLACES } from "./places";

const buildings: Record<keyof typeof PLACES, [height: number, drawing: () => string]> = {
  tower: [336, tower],
  research: [276, pavilion],
  contract: [288, bannerStand],
  mine: [176, mineEntrance],
  parking: [176, cave],
  manor: [176, garden],
  fishing: [176, pond],
};

/**
 * The drawing's origin, its point on the ground, is centred 32 above the lower edge. For the tower
 * of height 336 that is (112, 304).
 */
const building = (height: number, drawing: () => string) =>
  sharpPicture(224, height, () => place(112, height - 32, drawing()));

export const pictures: Record<string, SvgPicture> = {
  placeName: sharpPicture(136, 48, plaque, [40, 20, 40, 20]),
};

export const files: Record<string, SvgPicture> = {
  // Single files, so that they are loaded only with the page: the feature's package is usually loaded earlier.
  ...Object.fromEntries(
    Object.entries(buildings).map(([name, [height, drawing]]) => [
      `UI/Territory/${name}.png`,
      building(height, drawing),
    ]),
  ),
  "Bg/Territory_bg.jpg": pictureWithScale(720, ABOVE + 1280 + BELOW, () => place(0, ABOVE, landscape()), 1.5),
};
