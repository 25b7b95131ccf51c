/*
 * Gathers pictures from the art modules into one record, keyed by the path under which the game
 * asks for each. Some paths are computed, from icon names, portraits and quality numbers; others
 * are written out, mostly for backgrounds. Scenery that needs a certain size is drawn here with
 * its width and height.
 */
import { battleMaps, scenes } from "../../art/backgrounds";
import { files as fixed } from "../../art/fixedPathPictures";
import { particles } from "../../art/particlePictures";
import { portraits } from "../../art/portraits";
import { pictureWithScale, type SvgPicture } from "../../art/SvgPicture";
import { dressingRoom, sheetHills } from "../../art/scenery/figureBackdrops";
import { pictures as shared } from "../../art/sharedPictures";
import { ICON_NAMES } from "../../art/skin/icons";
import { QUALITY } from "../../art/svg";
import { attributeIcons } from "./attributeIcons";

/**
 * Qualities count from 1 but the array index from 0, hence `i + 1`: a count of 10 gives the paths
 * for 1 to 10. Quality 0 is never produced, so empty cells have entries of their own below.
 */
const qualityFrames = (path: (quality: number) => string, count = QUALITY.length) =>
  Object.fromEntries(QUALITY.slice(0, count).map((_, i) => [path(i + 1), shared[`quality_${i + 1}`]]));

/**
 * Order matters, because a later entry replaces an earlier one with the same path: a portrait wins
 * over an icon of the same name in `Icon/item`.
 */
export const files: Record<string, SvgPicture> = {
  ...Object.fromEntries(
    ICON_NAMES.flatMap((name) =>
      ["item", "skill", "appearance", "module"].map((folder) => [
        `Icon/${folder}/${name}.png`,
        shared[`icon_${name}`],
      ]),
    ),
  ),
  ...Object.fromEntries(
    Object.entries(portraits).map(([name, picture]) => [`Icon/item/${name}.png`, picture]),
  ),
  ...qualityFrames((quality) => `Icon/itemFrame/itemFrame_${quality}.png`),
  ...qualityFrames((quality) => `Icon/itemFrame/itemFrameS_${quality}.png`),
  ...qualityFrames((quality) => `Icon/equipItemFrame/colorBg${quality}.png`, 10),
  ...qualityFrames((quality) => `Icon/mountFrame/MountFrame_${quality}.png`),
  ...qualityFrames((quality) => `Icon/weaponFrame/WeaponFrame_${quality}.png`),
  "Icon/equipItemFrame/colorBg0.png": shared.emptyCell,
  "Icon/mountFrame/MountFrame_0.png": shared.emptyCell,
  "Icon/weaponFrame/WeaponFrame_0.png": shared.emptyCell,
  ...battleMaps,
  ...particles,
  ...fixed,
  "Bg/login.jpg": scenes.login,
  "Bg/stage.png": scenes.stage,
  "Bg/stageLow.png": scenes.stageLow,
  "Bg/stageSmall.png": scenes.stageSmall,
  "Bg/dressingRoom.png": dressingRoom(616, 446),
  "Bg/dressingRoomSmall.png": dressingRoom(548, 280, false),
  "UI/Common/hills.png": pictureWithScale(616, 240, () => sheetHills(616, 240), 1),
  ...attributeIcons,
  "Icon/head/10006.png": portraits.face_jianke,
  "Icon/head/10002.png": portraits.face_nvxia,
  "UI/emblem.png": scenes.emblem,
};
