/*
 * Assembles the pictures of both treasure hunts, one on a lake and one at sea, from shared
 * drawings. `place` moves a drawing's parts to their position, and the function around it sets the
 * size of the picture. The functions are kept in two maps, one by file path and one by name.
 */
import { pictureWithScale, type SvgPicture } from "../../art/SvgPicture";
import { backdrop, framed } from "../../art/scenery/framedPainting";
import { glow } from "../../art/scenery/landscapePainting";
import { place } from "../../art/svg";
import { bannerOf, underPreviewPrizes } from "../Activity/banners";
import { island, lake, pad, RING, sea, seaIsland, shell, track } from "./treasureHuntArt";

/**
 * Twice the radius of the ring, with a margin of 20 on each side.
 */
const [WIDE, HIGH] = [2 * RING.rx + 40, 2 * RING.ry + 40];

/**
 * The sea banner replaces only `y`, so a change to `x` or `width` affects both banners.
 */
const SHORE = { x: 20, y: 180, width: 690 };

export const files: Record<string, SvgPicture> = {
  ...bannerOf("Dunhuang", "huntToken", lake, SHORE),
  ...bannerOf("Dunhuang2", "huntToken", sea, { ...SHORE, y: 274 }),
  "UI/Activity/Preview/hunt.png": framed(600, 800, () => [
    place(-60, -110, ...lake()),
    place(300, 374, ...island()),
    underPreviewPrizes(pad),
  ]),
  "UI/Activity/Preview/hunt2.png": framed(600, 800, () => [
    place(-60, -110, ...sea()),
    place(300, 374, ...seaIsland()),
    underPreviewPrizes(shell),
  ]),
  "UI/ActTreasure/mainBg2.jpg": backdrop("#1F5E96", "#0E2B4E", () => [place(0, 160, ...sea())]),
  "UI/ActTreasure/main_center2.png": pictureWithScale(400, 130, () => place(200, 28, ...seaIsland()), 1.5),
  "UI/ActTreasure/mainBg.jpg": backdrop("#16304C", "#142E44", () => [place(0, 160, ...lake())]),
  "UI/ActTreasure/bg3.png": pictureWithScale(WIDE, HIGH, () => track(WIDE, HIGH).join(""), 1),
  "UI/ActTreasure/main_center.png": pictureWithScale(400, 130, () => place(200, 28, ...island()), 1.5),
};

/**
 * The pads sit in the middle of the width, and the light fades out from the centre of its square.
 */
export const pictures: Record<string, SvgPicture> = {
  prizePad: pictureWithScale(124, 40, () => place(62, 18, pad), 1.5),
  prizeShell: pictureWithScale(124, 40, () => place(62, 18, shell), 1.5),
  prizeLight: pictureWithScale(180, 180, () => glow(90, 90, 90, 90, "#FFF0A8"), 1),
};
