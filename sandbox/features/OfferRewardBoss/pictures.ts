import { panorama } from "../../art/maps";
import { drawn, type Picture } from "../../art/pictures";
import { draw } from "../../art/figures/notation";
import { place } from "../../art/svg";
import { rowFiles, view } from "../Copy/posters";
import { COPY } from "./hunt";

/** The sky that a tall screen shows above the field. */
const SKY = 479;

export const files: Record<string, Picture> = {
  "Bg/dreamland_bg.png": { ...drawn(720, SKY + 548, () => place(0, SKY, panorama("moor"))), scale: 1.5 },
  "UI/OfferRewardBoss/stage.png": view("moor", 616, 400, undefined, 720),
  ...rowFiles(COPY, "moor", "ogre"),
};

export const pictures: Record<string, Picture> = {
  ownMarker: drawn(56, 64, () => draw("shape bronze M28 60L8 36C-4 16 12 4 28 4C44 4 60 16 48 36Z")),
};
