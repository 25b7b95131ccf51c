/*
 * Paints the bounty boss's pictures: the wall with the wanted poster, the battlefield, the stage,
 * the header above the rewards, the images of its rows and a marker. `files` is keyed by path,
 * `pictures` by plain name. Within a scene, later parts cover earlier ones, so shadows come before
 * the boards that cast them and the ogre comes after the poster's paper and glow.
 */
import { figureBounds, figureMarkup } from "../../art/figures/figure";
import { draw } from "../../art/figures/figureNotation";
import { monster } from "../../art/figures/monsters";
import { type SvgPicture, sharpPicture } from "../../art/SvgPicture";
import { tribune } from "../../art/scenery/arena";
import { flat, solid, stroke } from "../../art/scenery/buildingParts";
import {
  glow,
  gradientShape,
  mountainRange,
  scatter,
  stars,
  times,
} from "../../art/scenery/landscapePainting";
import { boardHead } from "../../art/scenery/noticeBoard";
import { lantern } from "../../art/scenery/props";
import { popupScene } from "../../art/scenery/signboard";
import { wideBattlefield } from "../../art/scenery/wideBattlefield";
import { COLOR, place, scaled } from "../../art/svg";
import { landscapeCard, rowFiles } from "../Copy/dungeonArt";
import { COPY } from "./offerBossBalance";

/**
 * `x` is the middle of the figure and `foot` the height of the ground under it. The figure stands
 * on y 0 and its `top` is negative, so `-top` is its height above the ground.
 */
function wanted(x: number, foot: number, height: number) {
  const ogre = monster("ogre", "chief");
  const { left, top, width } = figureBounds(ogre);
  // The smaller scale wins, so the ogre keeps its proportions and fits both the height and the 290
  // px of width. For a height of 224, a figure 100 high and 200 wide would get min(2.24, 1.45) =
  // 1.45.
  const size = Math.min(height / -top, 290 / width);
  // Centres the figure's bounds, not its origin, because they may reach further to one side. With
  // `left` -40 and `width` 100 the middle is at 10, so at size 2 the figure moves 20 px to the
  // left.
  return scaled(x - (left + width / 2) * size, foot, size, figureMarkup(ogre));
}

/**
 * The shadow is drawn first, slightly lower and to the right, so that the bronze head covers most
 * of it. It also serves as the hook for the tally.
 */
const nail = draw("dot ink/40 2 4 9\noval bronze 0 0 8");

/** The wanted ogre's poster, on which the damage is written, and a tally for the rank. */
const posterWall = popupScene(566, () => [
  gradientShape("M0 0H606V480H0Z", { 0: "#4A2E3A", 60: "#8A5A44", 100: "#6A4034" }),
  stroke(times(8, (i) => `M${i * 84 + 8} 0V476`).join(""), "#2E1C24", 4, 0.7),
  glow(303, 190, 330, 250, "#FFC46A/75"),
  gradientShape("M0 470H606V566H0Z", { 0: "#8C8894", 100: "#44445A" }),
  stroke("M0 470H606", COLOR.ink, 4) +
    stroke(
      "M0 516H606M90 470L70 516M250 470L246 516M410 470L420 516M560 470L584 516M160 516L130 566M330 516V566M500 516L530 566",
      "#2E2E42",
      3,
      0.5,
    ),
  flat("M62 62H412V452H62Z", COLOR.ink, 0.4),
  solid("M50 48L402 52L404 400L370 440L52 438Z", "#FFF6DC", "#E8CC98", 4),
  solid("M404 400L370 440L366 404Z", "#D8B47C", "#B88A54", 3),
  stroke("M66 64L388 67L390 390M66 64L67 424H352", "#C0402E", 4),
  glow(226, 190, 130, 110, "#F0A05A/60"),
  wanted(226, 292, 224),
  stroke("M84 306H372", "#C0402E", 3),
  scatter("62 62 1, 390 64 1, 62 426 1", nail),
  stroke("M494 96V150", COLOR.ink, 8) + stroke("M494 96V150", "#E0B070", 4),
  place(494, 94, nail),
  flat("M432 158H572V350L502 378L432 350Z", COLOR.ink, 0.4),
  solid("M424 146H564V336L494 364L424 336Z", "#C8402E", "#7E2420", 4),
  stroke("M434 156H554V330L494 353L434 330Z", "#F0C878", 3),
  scaled(494, 366, 0.8, lantern),
]);

export const files: Record<string, SvgPicture> = {
  "UI/OfferRewardBoss/poster.png": posterWall,
  "Bg/dreamland_bg.png": wideBattlefield("moor", "#1B1C35", "#8A7C9A", "#5A4C68"),
  "UI/OfferRewardBoss/stage.png": landscapeCard("moor", 616, 400, undefined, 720),
  // Rows of spectators above the list of rewards.
  "UI/OfferRewardBoss/rewards.png": boardHead(
    () => [
      gradientShape("M0 0H664V264H0Z", { 0: "#2A2848", 50: "#6E5A94", 85: "#D8A8C0" }),
      stars(664, 110, 26),
      mountainRange("70 180 130, 590 200 150", 200, { color: "#5A4C80", haze: "#A888B0" }, 31),
      glow(332, 112, 210, 150, "#FFE9B0/80"),
      place(0, 118, ...tribune(664).slice(1)),
    ],
    [],
  ),
  ...rowFiles(COPY, "moor", "ogre"),
};

/**
 * The drop's tip is at (28, 60), in the middle near the lower edge, so the marker points at
 * whatever is below it.
 */
export const pictures: Record<string, SvgPicture> = {
  ownMarker: sharpPicture(56, 64, () => draw("shape bronze M28 60L8 36C-4 16 12 4 28 4C44 4 60 16 48 36Z")),
};
