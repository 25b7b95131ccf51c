/*
 * Builds two tables when the module is loaded: one of pictures by name, one of pictures by the
 * path of an image file. The large scenes come from popupScenes and the pieces from equipmentArt,
 * while the alcoves, scrolls and seals are put together here as SVG strings. In each string the
 * order of the parts is the order of painting, so later parts cover earlier ones. The files of
 * pieces and slots follow the lists of the catalogue, and those of the alcoves follow the list of
 * quality colours.
 */
import { EquipType } from "../../../src/GamePackage/Configs/GameDefType/EquipType";
import { pictureWithScale, type SvgPicture, sharpPicture } from "../../art/SvgPicture";
import { glow, gradientShape } from "../../art/scenery/landscapePainting";
import { icon } from "../../art/skin/icons";
import {
  box,
  COLOR,
  disc,
  line,
  mix,
  paint,
  place,
  QUALITY,
  shadowOf,
  verticalGradient,
} from "../../art/svg";
import { drawPiece, drawShade, SERIES, WEAPONS } from "./equipmentArt";
import { pieces, SLOTS } from "./equipmentCatalogue";
import {
  forgeMouth,
  gemBench,
  gemCircle,
  gemHalo,
  gemHoard,
  gemTray,
  pattern,
  patternRoom,
  washingSpring,
  washSlat,
} from "./popupScenes";

/** Behind a piece of equipment, whose centre is at (x, y). */
function alcove(width: number, height: number, x: number, y: number, quality: number) {
  // Qualities count from 1, the list of colours from 0.
  const color = QUALITY[quality - 1];
  // Better pieces get more beams: 10 at quality 1, 12 at quality 2, and 18 from quality 5 on.
  const count = 2 * Math.min(9, 4 + quality);
  // Gives a point on a circle around the piece; `turn` counts in steps from one beam to the next,
  // and `count` steps make a full circle. The radius is the whole width, so that the beams reach
  // past the corners and the clip path cuts them off.
  const tip = (turn: number) =>
    [Math.cos, Math.sin].map((axis) => axis((turn / count) * 2 * Math.PI) * width);
  // Each beam is a triangle from the centre, 0.44 of a step wide, which leaves 0.56 of a step dark
  // before the next one. The point from `tip` is an array, and the template joins it with a comma,
  // as a path allows.
  const beams = Array.from({ length: count }, (_, i) => `M0 0L${tip(i - 0.22)}L${tip(i + 0.22)}Z`).join("");
  // The beams also get stronger with the quality, from an opacity of 0.025 to at most 0.16. The
  // frame comes after the clipped group, so that neither beams nor glow paint over it.
  return sharpPicture(width, height, () =>
    [
      `<clipPath id="alcove">${box(width, height, 1, 11, "")}</clipPath><g clip-path="url(#alcove)">`,
      box(
        width,
        height,
        0,
        0,
        `fill="${verticalGradient(shadowOf(quality, 0.72, COLOR.night), shadowOf(quality, 0.9, COLOR.night))}"`,
      ),
      place(x, y, `<path d="${beams}" fill="${color}" fill-opacity="${Math.min(0.16, 0.025 * quality)}"/>`),
      glow(x, y, 140, 110, `${color}/70`),
      gradientShape(`M0 ${0.55 * height}H${width}V${height}H0Z`, {
        0: `${COLOR.night}/0`,
        60: `${COLOR.night}/70`,
      }),
      "</g>",
      box(width, height, 1, 11, paint("none", mix(color, COLOR.ink, 0.45))),
    ].join(""),
  );
}

/** A closed scroll: a rerollable attribute that isn't known yet. */
const roll = () => {
  // The knobs are 18 wide and stand at 0 and 178, which fills the picture's width of 196. They are
  // painted before the paper, which runs from 12 to 184 and covers their inner ends.
  const knob = (x: number) => place(x, 11, box(18, 26, 1, 6, paint(verticalGradient("#A8613C", "#5A2A20"))));
  const cord = (x: number) =>
    place(x, 4, box(10, 40, 1, 2, paint(verticalGradient(COLOR.cinnabarLight, COLOR.cinnabar))));
  return [
    `<ellipse cx="98" cy="43" rx="86" ry="4" fill="${COLOR.ink}" fill-opacity=".2"/>`,
    knob(0) + knob(178),
    place(12, 4, box(172, 38, 1.25, 5, paint(verticalGradient("#FFF6DE", "#CFA868"), COLOR.ink, 2.5))),
    line("M18 11H178", "#FFFFFF", 3),
    line("M18 30H178M18 36H178", "#A87E46", 1.5),
    cord(42) + cord(144),
  ].join("");
};

/** On the scroll of an attribute that is unlocked, but wasn't rolled yet. */
const wax = () =>
  disc(20, 21, 17, paint(COLOR.cinnabarDark)) +
  disc(20, 19, 17, paint(verticalGradient(COLOR.cinnabarLight, COLOR.cinnabar))) +
  disc(20, 19, 12, paint("none", COLOR.cinnabarDark, 1.5)) +
  `<path d="M20 10C24 16 26 19 26 22A6 6 0 0 1 14 22C14 19 16 16 20 10Z" fill="${COLOR.cream}"/>`;

/** For an empty slot. */
const shade = (drawing: string) =>
  pictureWithScale(112, 112, `<g opacity=".4" transform="translate(16 16)">${drawing}</g>`, 1.5);

/**
 * washSlat and gemTray are passed as functions that take the width and the height, whereas the
 * other drawings have fixed coordinates.
 */
export const pictures: Record<string, SvgPicture> = {
  washSlat: sharpPicture(64, 72, washSlat, [20, 20, 20, 20]),
  gemTray: sharpPicture(64, 112, gemTray, [24, 2, 24, 2]),
  gemHalo: sharpPicture(144, 144, gemHalo),
  washRoll: sharpPicture(196, 48, roll),
  washWax: sharpPicture(40, 40, wax),
  gemWell: sharpPicture(
    76,
    76,
    () =>
      disc(38, 38, 36, paint(verticalGradient(COLOR.bronzeLight, COLOR.bronzeDark), COLOR.ink)) +
      disc(38, 38, 29, paint(verticalGradient("#2A1A1C", "#5A3A30"), COLOR.ink)),
  ),
  /** For a rerollable attribute. The window tints it in the colour of the attribute's quality. */
  washSeal: sharpPicture(
    48,
    48,
    () =>
      `<path d="M5 3Q24 1 44 4Q47 24 45 44Q25 47 4 45Q1 25 5 3Z" ${paint("#FFFFFF", "#7A7A7A", 2)}/>` +
      `<path d="M9 7.500Q24 6 40 8Q42 24 40.500 40Q25 42 8.500 40.500Q6.500 25 9 7.500Z" ${paint("none", "#C8C8C8", 1.5)}/>`,
  ),
  ...Object.fromEntries(
    (["mount", "hiddenWeapon", "wings"] as const).map((name) => [
      `shade_${name}`,
      sharpPicture(46, 46, () => `<g opacity=".45">${icon(name, 46, "stone")}</g>`),
    ]),
  ),
};

/**
 * Every piece has a file by its code, and a weapon has one more for each entry of WEAPONS,
 * numbered from 1. The frames of treasure and spirit take the two numbers after the count of
 * SLOTS: ten slots would give def11 and def12. A tall alcove has the piece in the middle of its
 * width, at 148 of 296; a wide one has it near the left edge.
 */
export const files: Record<string, SvgPicture> = Object.fromEntries([
  ["UI/Equip/forgeMouth.png", forgeMouth],
  ["UI/Equip/gemBench.png", gemBench],
  ["UI/Equip/gemCircle.png", gemCircle],
  ["UI/Equip/gemHoard.png", gemHoard],
  ["UI/Equip/pattern.png", pattern],
  ["UI/Equip/patternRoom.png", patternRoom],
  ["UI/Equip/washingSpring.png", washingSpring],
  ...pieces.flatMap(({ code, part, quality }) => [
    [`Icon/item/piece${code}.png`, sharpPicture(80, 80, () => drawPiece(SERIES[part], quality))],
    ...(part === EquipType.Attack ? WEAPONS : []).map((series, i) => [
      `Icon/item/piece${code}_${i + 1}.png`,
      sharpPicture(80, 80, () => drawPiece(series, quality)),
    ]),
  ]),
  ...SLOTS.map((part) => [`Icon/equipItemFrame/def${part}.png`, shade(drawShade(SERIES[part]))]),
  // Their slots are beside the equipment.
  ...(["treasure", "spirit"] as const).map((name, i) => [
    `Icon/equipItemFrame/def${SLOTS.length + 1 + i}.png`,
    shade(icon(name, 80, "stone")),
  ]),
  ...QUALITY.flatMap((_, i) => [
    [`Icon/equipAlcove/tall${i + 1}.png`, { ...alcove(296, 232, 148, 84, i + 1), scale: 1.5 }],
    [`Icon/equipAlcove/wide${i + 1}.png`, { ...alcove(548, 144, 76, 72, i + 1), scale: 1.5 }],
  ]),
]);
