/*
 * Draws the wishing tree's pictures for spring and autumn. Backgrounds, popups, boards and the
 * crown all show the same `wishingTree(season)`, moved, scaled or cropped, so a change to the tree
 * appears in all of them. `files` holds pictures by their path, and `pictures` holds small parts,
 * such as slips and rays, by name.
 */
import { rays } from "../../art/effects/effectElements";
import { draw } from "../../art/figures/figureNotation";
import { pictureWithScale, type SvgPicture, sharpPicture } from "../../art/SvgPicture";
import { backdrop, framed } from "../../art/scenery/framedPainting";
import { glow, times } from "../../art/scenery/landscapePainting";
import { boardHead } from "../../art/scenery/noticeBoard";
import { croppable, disc, line, paint, place, scaled } from "../../art/svg";
import { bannerOf } from "../Activity/banners";
import { titlePictures } from "../Appearance/titleArt";
import { STALL_GOODS } from "../EventParts/stallGoodsArt";
import { titles } from "./titles";
import { AUTUMN, type Season, SPRING, slip, wishingTree } from "./wishingTreeArt";

/** A backdrop's layers begin 160 px above the designed screen. */
const onHill = (season: Season) =>
  backdrop(season.sky[0], "#26303C", () => [place(0, 160, ...wishingTree(season))]);

/** For the event's login popup. */
const greeting = (season: Season) => framed(600, 800, () => [place(-60, -90, ...wishingTree(season))]);

/**
 * The lengths look random but come from the index, so they are the same each time: 34, 63, 46 and
 * so on, always below 80. Every fourth slip, beginning with the second, is pale. The last hangs at
 * x = 598, inside the board's width of 664.
 */
const HUNG = times(15, (i) => place(24 + i * 41, 2, slip(34 + ((i * 29) % 46), i % 4 === 1))).join("");

/** From y = `top` down. */
const land = (season: Season, width: number, top: number) => {
  // The tree is painted 720 wide. For the crown, 606 / 720 gives a zoom of 0.84, and the tree
  // moves up by 196 * 0.84 = 165, which brings its y = 196 to the upper edge.
  const zoom = width / 720;
  return scaled(0, -top * zoom, zoom, croppable(wishingTree(season)));
};

/** The crown, with a rope from which the player's choices hang. */
const crown = (season: Season) =>
  framed(606, 650, () => [
    land(season, 606, 196),
    line("M-10 66Q303 92 616 66", "#5A2A22", 9),
    line("M-10 66Q303 92 616 66", "#E0483A", 4),
  ]);

/** Banners above the tasks and packs. */
const treeBoard = (season: Season, robe: string, style: "buns" | "flowing" = "buns", wares = "") =>
  boardHead(() => [land(season, 664, 690), HUNG], [{ style, isWoman: true, robe, sash: "#E8C84A" }], wares);

/**
 * The part of the tree that the banners show, in the tree's own coordinates; x runs from 20 to 710
 * of 720.
 */
const CROWN = { x: 20, y: 330, width: 690 };

/**
 * The names of backgrounds and boards have to match `activeBg`, `loginBg` and `bannerSrc` in
 * rows/events.ts: bg4 and bg5 are spring, bg6 and bg7 autumn. Each crown carries the name of the
 * background that it belongs to.
 */
export const files: Record<string, SvgPicture> = {
  ...titlePictures(titles),
  ...bannerOf("PrayLottery1", "wishSlip", () => wishingTree(SPRING), CROWN),
  ...bannerOf("PrayLottery2", "wishSlip", () => wishingTree(AUTUMN), CROWN),
  "UI/ActFestival/bannerSpring.png": treeBoard(SPRING, "#3E7A8A", "flowing", STALL_GOODS),
  "UI/ActFestival/bannerAutumn.png": treeBoard(AUTUMN, "#B8602E", "flowing", STALL_GOODS),
  "UI/ActFestival/boardSpring.png": treeBoard(SPRING, "#C8506A"),
  "UI/ActFestival/boardAutumn.png": treeBoard(AUTUMN, "#8A5A9A"),
  "Bg/ActFestival_bg4.jpg": onHill(SPRING),
  "Bg/ActFestival_bg6.jpg": onHill(AUTUMN),
  "UI/ActFestival/crown_ActFestival_bg4.png": crown(SPRING),
  "UI/ActFestival/crown_ActFestival_bg6.png": crown(AUTUMN),
  "Bg/ActFestival_bg5.png": greeting(SPRING),
  "Bg/ActFestival_bg7.png": greeting(AUTUMN),
};

const SPARK = draw("patch #FFFBE6 M0 -16Q2 -2 16 0Q2 2 0 16Q-2 2 -16 0Q-2 -2 0 -16Z");

/**
 * A cord, then a red tag whose lower edge is notched: 140 at the sides, 128 in the middle. The
 * picture places it at y = 4, so that the cord, which starts at -4, touches the upper edge.
 */
const wishName = draw(`
  line #5A2A22 4 M0 -4L0 8
  shape #C8301F M-23 6L23 6L23 140L0 128L-23 140Z
  line #FFD98A 2 M-17 12L17 12L17 128L0 119L-17 128Z`);

/**
 * Round pictures are drawn around (0, 0) and then moved to the middle. The ring's glow has a
 * radius of 158, which just fits into the 160 on each side.
 */
export const pictures: Record<string, SvgPicture> = {
  crownRing: pictureWithScale(
    320,
    320,
    () =>
      place(
        160,
        160,
        glow(0, 0, 158, 158, "#FFF6D0/70"),
        disc(0, 0, 134, paint("none", "#FFE19A", 5)),
        disc(0, 0, 146, paint("none", "#FFF3C4", 2)),
        scaled(-110, -92, 1.1, SPARK),
        scaled(118, -70, 0.9, SPARK),
        scaled(98, 96, 0.8, SPARK),
      ),
    1.5,
  ),
  crownRays: pictureWithScale(560, 560, () => place(280, 280, rays("#FFE9A8", 560)[0].drawing), 0.6),
  /** Below the grand prize. */
  crownCloud: sharpPicture(300, 60, () =>
    place(
      150,
      34,
      draw(`
        patch #FFF3C8 M-146 8C-150 -12 -126 -22 -110 -14C-98 -32 -66 -30 -56 -18C-36 -32 -6 -30 4 -16C24 -32 60 -30 68 -14
          C92 -28 122 -20 122 -2C142 -2 146 18 128 20L-130 20C-142 20 -148 14 -146 8Z
        patch #F6CF80/70 M-136 14Q-60 2 0 12Q70 2 134 12Q118 22 98 20L-118 20Z`),
    ),
  ),
  hungSlip: sharpPicture(24, 96, () => place(12, 12, slip(78))),
  /** For a name that is written downwards. */
  wishName: sharpPicture(56, 150, () => place(28, 4, wishName)),
  hungSlipPale: sharpPicture(24, 80, () => place(12, 12, slip(62, true))),
};
