import { CopyType } from "../../../src/GamePackage/Configs/GameDefType/CopyType";
import { mapFiles } from "../../art/backgrounds";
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

const ARCH = "M4 142V40Q4 20 30 16Q56 14 68 3Q80 14 106 16Q132 20 132 40V142Z";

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
  spiritTripod: tripod,
};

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
