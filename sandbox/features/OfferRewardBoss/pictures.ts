import { draw } from "../../art/figures/notation";
import { panorama } from "../../art/maps";
import { drawn, type Picture, painted } from "../../art/Picture";
import { boardHead } from "../../art/scenery/board";
import { glow, range, scatter, stars, wash } from "../../art/scenery/painting";
import { tribune } from "../../art/scenery/ring";
import { stone } from "../../art/scenery/things";
import { place } from "../../art/svg";
import { rowFiles, view } from "../Copy/posters";
import { COPY } from "./hunt";

/** The sky that a tall screen shows above the field. */
const SKY = 479;

/** The moor with its path widened towards the viewer, to give the crowd room. */
function clearing() {
  const [raised, verge] = [104, 360];
  const ground = wash(`M0 ${verge}H720V548H0Z`, { 0: "#8A7C9A/0", 8: "#8A7C9A", 100: "#5A4C68" });
  const stones = scatter("420 400 0.5, 690 440 0.7, 20 540 0.8, 440 542 0.6", stone);
  return `<path d="M0 0H720V${SKY}H0Z" fill="#1B1C35"/>${place(0, SKY - raised, panorama("moor"))}${place(0, SKY, ground, stones)}`;
}

export const files: Record<string, Picture> = {
  "Bg/dreamland_bg.png": painted(720, SKY + 548, clearing, 1.5),
  "UI/OfferRewardBoss/stage.png": view("moor", 616, 400, undefined, 720),
  // Who has joined in the hunts waits for what they bring.
  "UI/OfferRewardBoss/rewards.png": boardHead(
    () => [
      wash("M0 0H664V264H0Z", { 0: "#2A2848", 50: "#6E5A94", 85: "#D8A8C0" }),
      stars(664, 110, 26),
      range("70 180 130, 590 200 150", 200, { color: "#5A4C80", haze: "#A888B0" }, 31),
      glow(332, 112, 210, 150, "#FFE9B0/80"),
      place(0, 118, ...tribune(664).slice(1)),
    ],
    [],
  ),
  ...rowFiles(COPY, "moor", "ogre"),
};

export const pictures: Record<string, Picture> = {
  ownMarker: drawn(56, 64, () => draw("shape bronze M28 60L8 36C-4 16 12 4 28 4C44 4 60 16 48 36Z")),
};
