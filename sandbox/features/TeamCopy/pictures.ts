/*
 * Turns the drawings of the gate into the team dungeon's pictures. Each drawing is passed as a
 * function together with a size that its coordinates must fit, so `place` moves many of them
 * first. One export names small pictures by key, the other names whole images by path.
 */
import { picturesByKey, pictureWithScale, type SvgPicture, sharpPicture } from "../../art/SvgPicture";
import { ellipse } from "../../art/scenery/buildingParts";
import { backdrop } from "../../art/scenery/framedPainting";
import { boardHead } from "../../art/scenery/noticeBoard";
import { place } from "../../art/svg";
import { rowFiles } from "../Copy/dungeonArt";
import {
  ajar,
  beam,
  beamCrack,
  beamNails,
  dust,
  LIGHTS,
  laneLight,
  lanes,
  mist,
  pass,
  plinth,
  seal,
  sealLight,
  struckDoor,
} from "./art/gate";
import { TEAM_DUNGEON } from "./teamDungeonBalance";

/** Weapons of the careers. */
const SIGNS = ["sword", "fists", "sabre"] as const;

/**
 * A seal sits in the middle of a 190 px square, because its glow reaches 92 px to each side.
 * Cracks are numbered from 1 and lanes from 0, as `beamCrack` and `LIGHTS` expect.
 */
export const pictures: Record<string, SvgPicture> = {
  ...picturesByKey("gateSeal", SIGNS, (sign) =>
    sharpPicture(190, 190, () => place(95, 95, seal(sign, false))),
  ),
  ...picturesByKey("gateSealLit", SIGNS, (sign) =>
    sharpPicture(190, 190, () => place(95, 95, seal(sign, true))),
  ),
  plinth: sharpPicture(300, 120, () => place(150, 40, plinth(130, false))),
  plinth_taken: sharpPicture(300, 120, () => place(150, 40, plinth(130, true))),
  gateAjar: pictureWithScale(300, 520, ajar, 1.25),
  sealLight: pictureWithScale(250, 390, sealLight, 0.5),
  struckDoor: sharpPicture(116, 214, struckDoor),
  gateDust: sharpPicture(136, 60, dust),
  gateBeam: sharpPicture(16, 56, beam, [7, 0, 7, 0]),
  gateNails: sharpPicture(720, 56, beamNails),
  ...picturesByKey("beamCrack", [1, 2, 3, 4], (at) => sharpPicture(112, 56, () => beamCrack(at))),
  ownRing: sharpPicture(140, 44, () =>
    ellipse(70, 22, 62, 16, 'fill="#FFE19A" fill-opacity=".2" stroke="#FFD23E" stroke-width="5"'),
  ),
  // Mist is blurred anyway.
  gateMist: pictureWithScale(440, 130, mist, 0.5),
  ...picturesByKey("wayLight", [0, 1, 2], (lane) =>
    pictureWithScale(720, LIGHTS[lane].height, () => laneLight(lane), 0.5),
  ),
};

/**
 * The two colours given to `backdrop` repeat the first colour of the scene's sky and the last of
 * its ground, so change them together with the scene.
 */
export const files: Record<string, SvgPicture> = {
  // A guard at the gate.
  "UI/TeamCopy/invitations.png": boardHead(
    () => [place(-28, -560, ...pass().flat())],
    [{ style: "helmet", robe: "#6A3A38", sash: "#E8A23A" }],
  ),
  "UI/TeamCopy/gate.jpg": backdrop("#27495E", "#587478", () => [place(0, 160, ...pass().flat())]),
  "UI/TeamCopy/team_battle.png": backdrop("#36546A", "#4A6A54", () => [place(0, 160, ...lanes().flat())]),
  ...rowFiles(TEAM_DUNGEON, "stronghold", "golem"),
};
