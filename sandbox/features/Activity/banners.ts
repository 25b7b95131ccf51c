/** For the activity list: a section of the event's scenery, and its icon. */

import { ActivityType } from "../../../src/GamePackage/Configs/GameDefType/ActivityType";
import { pictureWithScale, type SvgPicture, sharpPicture } from "../../art/SvgPicture";
import { scatter } from "../../art/scenery/landscapePainting";
import { type IconName, icon } from "../../art/skin/icons";
import { place as at, box, COLOR, croppable, paint, ring, scaled, verticalGradient } from "../../art/svg";
import type { ActivityTypeName } from "./event";

const [WIDTH, HEIGHT] = [636, 178];
const SIGN = 84;

interface Section {
  x: number;
  y: number;
  width: number;
}

/** Entries for the `files` of the event's feature. */
export const bannerOf = (
  type: ActivityTypeName,
  sign: IconName,
  scene: () => (string | string[])[],
  { x, y, width }: Section,
): Record<string, SvgPicture> => ({
  [`UI/Activity/Info/banner_${ActivityType[type]}.png`]: pictureWithScale(
    WIDTH,
    HEIGHT,
    () => {
      const zoom = WIDTH / width;
      const view = scaled(0, 0, zoom, at(-x, -y, croppable(scene().flat())));
      // So that the text on the left can be read.
      const shade = `<linearGradient id="shade"><stop stop-color="${COLOR.night}" stop-opacity=".85"/>
        <stop offset=".35" stop-color="${COLOR.night}" stop-opacity=".68"/>
        <stop offset=".65" stop-color="${COLOR.night}" stop-opacity="0"/></linearGradient>`;
      return `<clipPath id="banner">${box(WIDTH, HEIGHT, 1, 14, "")}</clipPath>
        <g clip-path="url(#banner)">${view}${shade}${box(WIDTH, HEIGHT, 0, 0, 'fill="url(#shade)"')}</g>
        ${box(WIDTH, HEIGHT, 1.5, 14, paint("none", COLOR.ink, 3))}${box(WIDTH, HEIGHT, 4, 11, paint("none", COLOR.bronze, 2))}`;
    },
    1.5,
  ),
  [`UI/Activity/Info/icon_${ActivityType[type]}.png`]: sharpPicture(
    SIGN,
    SIGN,
    () =>
      ring(SIGN / 2, SIGN / 2, 40, verticalGradient(COLOR.dusk, COLOR.night)) +
      at(15, 15, icon(sign, 54, "gold")),
  ),
});

/** `thing` carries a prize in the announcement of an event. */
export const underPreviewPrizes = (thing: string) =>
  scatter("300 568 1.6, 110 524 1.25, 490 524 1.25", thing);
