/*
 * Builds two lookup maps of SVG pictures: one under short names, the other under game file paths.
 * Most drawing is delegated to the art modules; here the pictures get their size, scale and key.
 * The per-spirit entries are generated from the spirit list, so a new spirit gets its icon and
 * full figure without an edit here. In the second map, later entries replace earlier ones with the
 * same path, so the order of the spreads matters.
 */
import { CopyType } from "../../../src/GamePackage/Configs/GameDefType/CopyType";
import { mapFiles } from "../../art/backgrounds";
import { draw } from "../../art/figures/figureNotation";
import { pictureWithScale, type SvgPicture, sharpPicture } from "../../art/SvgPicture";
import { glow } from "../../art/scenery/landscapePainting";
import { COLOR, paint, scaled, verticalGradient } from "../../art/svg";
import { rowFiles } from "../Copy/dungeonArt";
import { bust, fullFigure, soulFire } from "./art";
import { soulAltar } from "./art/soulAltar";
import {
  blaze,
  clearing,
  hearth,
  lake,
  mountainPath,
  mountains,
  posters,
  river,
  shrine,
  tripod,
} from "./art/windowBackgrounds";
import { spirits } from "./spirits";

/**
 * Runs from x 4 to 132 in a picture 136 wide, which leaves room at the sides for the thick
 * outline.
 */
const ARCH = "M4 142V40Q4 20 30 16Q56 14 68 3Q80 14 106 16Q132 20 132 40V142Z";

/**
 * The niche draws its arch twice: first filled with a wide ink outline, then unfilled with a
 * thinner bronze line, so the ink shows on both sides of the bronze.
 */
export const pictures: Record<string, SvgPicture> = {
  spiritNiche: sharpPicture(
    136,
    144,
    () =>
      `<path d="${ARCH}" ${paint(verticalGradient("#0E181E", "#1E3A42"), COLOR.ink, 6)}/><path d="${ARCH}" ${paint("none", COLOR.bronze, 2.5)}/>` +
      glow(68, 126, 56, 14, "#A8F4E0/35"),
  ),
  spiritEmber: sharpPicture(64, 76, () => scaled(32, 76, 0.26, soulFire("#6AB0A0"))),
  spiritBlaze: blaze,
  oddsLantern: sharpPicture(104, 142, () =>
    draw(`
      shape #FFF3C4>#F8A858 M12 22C20 2 84 2 92 22C108 52 98 92 84 116L20 116C6 92 -4 52 12 22Z
      line #D9803A/60 2 M30 12C18 44 22 88 34 114M74 12C86 44 82 88 70 114
      shape bronze M18 112L86 112L84 122L20 122Z
      shape #FFE08A>#E8503A M52 122C60 128 60 138 52 138C44 138 44 128 52 122Z`),
  ),
  oddsLanternLight: pictureWithScale(170, 200, () => glow(85, 100, 85, 100, "#FFE9A8"), 1),
  spiritTripod: tripod,
};

/**
 * Spirit 81001 gets `Icon/item/spirit_81001.png`, which matches the `icon` of its item row, and
 * posters count from `icon0.png`.
 */
export const files: Record<string, SvgPicture> = {
  ...mapFiles("temple"),
  ...rowFiles(CopyType.WarriorSpirit, "temple", "ghost"),
  ...Object.fromEntries(
    spirits.flatMap((spirit) => [
      [`Icon/item/spirit_${spirit.id}.png`, bust(spirit)],
      [`UI/WarriorSpirit/spirit_${spirit.id}.png`, fullFigure(spirit)],
    ]),
  ),
  "UI/WarriorSpirit/shrine.png": shrine,
  "UI/WarriorSpirit/river.png": river,
  "UI/WarriorSpirit/hearth.png": hearth,
  "UI/WarriorSpirit/clearing.png": clearing,
  "UI/WarriorSpirit/soulAltar.png": soulAltar,
  ...Object.fromEntries(posters.map((poster, i) => [`UI/WarriorSpirit/icon${i}.png`, poster])),
  "UI/WarriorSpirit/lake.jpg": pictureWithScale(632, 640, lake, 1.5),
  "UI/WarriorSpirit/way.png": pictureWithScale(720, 1200, mountainPath, 1.5),
  "Bg/spiritTrial.jpg": pictureWithScale(720, 1720, mountains, 1),
};
