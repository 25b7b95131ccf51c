import { star } from "../../art/effects/effectElements";
import { figureMarkup } from "../../art/figures/figure";
import { mount } from "../../art/figures/mounts";
import { pictureWithScale, type SvgPicture, sharpPicture } from "../../art/SvgPicture";
import { framed } from "../../art/scenery/framedPainting";
import { glow, gradientShape, scatter } from "../../art/scenery/landscapePainting";
import { mist } from "../../art/skin/framesAndPanels";
import { icon } from "../../art/skin/icons";
import { box, COLOR, disc, paint, place, scaled, verticalGradient } from "../../art/svg";
import { cavern, grotto, nook, pedestalRock } from "./caveArt";
import { brightCave, contestedCave, ownGate, payingGate, raidedCave, stable } from "./windowScenes";

/** Px by which the background extends above and below the design's screen. */
const [ABOVE, BELOW] = [400, 40];

const rock = (light: string | undefined, seed: number) =>
  sharpPicture(400, 210, () => scaled(200, 42, 0.94, pedestalRock(light, seed)));

const ofSkill = (name: Parameters<typeof icon>[0], top: string, bottom: string) =>
  sharpPicture(
    96,
    96,
    () => box(96, 96, 1, 14, paint(verticalGradient(top, bottom), COLOR.ink)) + place(12, 12, icon(name, 72)),
  );

export const pictures: Record<string, SvgPicture> = {
  parkingRock: rock(undefined, 4),
  /** Golden: under the player's own mount in a yard, and for the free places in a list of yards. */
  parkingOwnRock: rock("#FFE08A", 3),
  /** On a mount that can be robbed. */
  parkingPrey: sharpPicture(
    72,
    72,
    () =>
      glow(36, 36, 36, 36, "#FF9A5A/90") +
      disc(36, 36, 27, paint(verticalGradient(COLOR.cinnabarLight, COLOR.cinnabar), COLOR.ink, 3)) +
      place(17, 17, icon("power", 38)),
  ),
  parkingFire: sharpPicture(80, 80, () => icon("yardFire", 80)),
  /** Fills the space below a short list. */
  parkingDeer: sharpPicture(330, 260, () => scaled(150, 250, 0.96, figureMarkup(mount("deer")))),
  /** Background of a yard in a list. */
  parkingCavern: framed(548, 184, () => [cavern(548, 184)]),
  /** Over the lower edge of a list, when there are more entries below. */
  parkingMist: sharpPicture(548, 56, () => mist(548, 56, "#3C7F98")),
  /** On a rock that is free for a mount. */
  parkingLight: sharpPicture(131, 112, () =>
    [
      gradientShape("M50 0H82L109 67Q66 90 22 67Z", { 0: "#FFF6C8/0", 60: "#FFF0A8/65", 100: "#FFE79A/80" }),
      glow(66, 68, 62, 26, "#FFF3B0/90"),
      scatter("40 40 0.7, 88 26 0.9, 70 56 0.5", star("#FFFFFF")),
    ].join(""),
  ),
};

export const files: Record<string, SvgPicture> = {
  "UI/Parking/stable.png": stable,
  "UI/Parking/brightCave.png": brightCave,
  "UI/Parking/raidedCave.png": raidedCave,
  "UI/Parking/contestedCave.png": contestedCave,
  "UI/Parking/ownGate.png": ownGate,
  "UI/Parking/payingGate.png": payingGate,
  "UI/Parking/news.png": framed(572, 692, () => [nook(572, 692)]),
  "UI/Parking/neighbours.png": framed(572, 888, () => [place(-74, -150, grotto())]),
  "Bg/Parking_bg.jpg": pictureWithScale(720, ABOVE + 1280 + BELOW, () => place(0, ABOVE, grotto()), 1.5),
  "Icon/skill/parkingWary.png": ofSkill("defense", "#7EB4E8", "#2E5A90"),
  "Icon/skill/parkingTired.png": ofSkill("stun", "#C8A0D8", "#5E3A78"),
  "Icon/skill/parkingKept.png": ofSkill("seal", "#9FD8B0", "#2E7A5A"),
};
