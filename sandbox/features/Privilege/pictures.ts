/*
 * Draws the card banners, the star marks of the grades and the backgrounds around them. Banners
 * and marks are derived from the card tables, so a new card or grade gets its images without a
 * change here. The file names contain the card type or the grade's id and must match what the
 * client asks for.
 */
import { glints, PRIVILEGE_CARD_ART } from "../../art/giftAndPrivilegeCardArt";
import { type SvgPicture, sharpPicture } from "../../art/SvgPicture";
import { vista } from "../../art/scenery/framedLandscape";
import { glow, scatter } from "../../art/scenery/landscapePainting";
import { crane, lanternPost } from "../../art/scenery/props";
import { star } from "../../art/skin/cellsAndBadges";
import { mist } from "../../art/skin/framesAndPanels";
import { place, scaled, sideBySide, svgDocument } from "../../art/svg";
import { itemBackground } from "../Gift/stallAndItemBackground";
import { cardPictures, grades, gradesOf } from "./cards";

/** In two sizes: the first card that the player doesn't own is shown large. */
const banners = Object.entries(cardPictures).flatMap(([card, [name, hue]]) =>
  [1, 2].map((size): [string, SvgPicture] => {
    // Size 1 is the low banner for the list, size 2 the large one, which also gets glints.
    const height = size === 1 ? 128 : 272;
    const back = itemBackground(612, height, hue, size === 1 ? 84 : 138);
    const tablet = scaled(size === 1 ? 80 : 134, height - 6 * size, 0.76 * size, PRIVILEGE_CARD_ART[name]);
    const shine = size === 1 ? "" : glints("40 60 0.9, 236 96 0.7, 226 214 1, 34 196 0.6");
    const svg = () => svgDocument(612, height, back.svg() + tablet + shine);
    // Spreading `back` keeps its other properties, and `svg` must follow to replace the plain
    // background with the finished banner.
    return [`UI/ActivityEnter/privilege${size === 1 ? "" : "Front"}_${card}.png`, { ...back, svg }];
  }),
);

/**
 * One star for each grade in the chain, gold up to this grade: 302 is second of three and shows
 * two gold stars and an empty one. A card with a single grade shows one gold star.
 */
const marks = grades.map((grade): [string, SvgPicture] => {
  const chain = gradesOf(grade.card);
  const one = (i: number) => scaled(-20, 0, 2, star(i <= chain.indexOf(grade) ? "gold" : "empty", 2.4));
  return [
    `UI/Gift/cardGrade${grade.id}.png`,
    sharpPicture(160, 40, () => place(80, 0, sideBySide(chain.length, 44, one))),
  ];
});

export const pictures: Record<string, SvgPicture> = {
  /** At the edge of the list of cards, in the colour of the wall behind it. */
  cardsMist: sharpPicture(616, 64, (width, height) => mist(width, height, "#C8A678")),
};

export const files: Record<string, SvgPicture> = {
  ...Object.fromEntries([...banners, ...marks]),
  "Bg/privilegeBg.png": vista(
    548,
    240,
    "morning",
    0.5,
    () => scatter("420 44 0.55, 462 70 0.4", crane) + place(40, 228, lanternPost),
  ),
  "UI/Gift/newFirstRechargeBg.png": vista(
    548,
    340,
    "night",
    0.5,
    () => glow(274, 310, 170, 26, "#FFE19A/70") + glints("120 120 0.9, 430 90 1.1, 400 230 0.7, 150 250 0.6"),
  ),
};
