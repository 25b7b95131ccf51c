import { draw } from "../../art/figures/figureNotation";
import { type SvgPicture, sharpPicture } from "../../art/SvgPicture";
import { tribune } from "../../art/scenery/arena";
import { glow, gradientShape, mountainRange, stars } from "../../art/scenery/landscapePainting";
import { boardHead } from "../../art/scenery/noticeBoard";
import { wideBattlefield } from "../../art/scenery/wideBattlefield";
import { place } from "../../art/svg";
import { landscapeCard, rowFiles } from "../Copy/dungeonArt";
import { COPY } from "./offerBossBalance";

export const files: Record<string, SvgPicture> = {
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

export const pictures: Record<string, SvgPicture> = {
  ownMarker: sharpPicture(56, 64, () => draw("shape bronze M28 60L8 36C-4 16 12 4 28 4C44 4 60 16 48 36Z")),
};
