import { draw } from "../../art/figures/notation";
import { panorama } from "../../art/maps";
import { drawn, type Picture, painted } from "../../art/Picture";
import { flat } from "../../art/scenery/edged";
import { glow, scatter, wash } from "../../art/scenery/painting";
import { stone } from "../../art/scenery/things";
import { place, scaled } from "../../art/svg";
import { view } from "../Copy/posters";
import { portal } from "../Guild/art/buildings";
import { COURT, court } from "../Guild/art/court";

/** The sky that a tall screen shows above the field. */
const SKY = 479;

/** The land of the dream with its path widened towards the viewer, to give the crowd room. */
function field() {
  const [raised, verge] = [104, 360];
  const ground = wash(`M0 ${verge}H720V548H0Z`, { 0: "#7A68B0/0", 8: "#7A68B0", 100: "#3F3272" });
  const stones = scatter("420 400 0.5, 690 440 0.7, 20 540 0.8, 442 542 0.6", stone);
  return `<path d="M0 0H720V${SKY}H0Z" fill="#161032"/>${place(0, SKY - raised, panorama("dream"))}${place(0, SKY, ground, stones)}`;
}

/** The guild's court late at night, lit by the portal alone. */
const vigil = () =>
  [
    place(360 - COURT.middle, COURT.above, court()),
    flat(`M0 0H720V${COURT.above + 1280 + COURT.below}H0Z`, "#120C30", 0.62),
    glow(360, COURT.above + 470, 420, 380, "#A060F0/80"),
    glow(360, COURT.above + 640, 360, 90, "#C898FF/70"),
    scaled(360, COURT.above + 590, 1.7, portal()),
  ].join("");

export const files: Record<string, Picture> = {
  "Bg/dreamland_field.png": painted(720, SKY + 548, field, 1.5),
  "Bg/dreamland_court.png": painted(720, COURT.above + 1280 + COURT.below, vigil, 1),
  "UI/DreamlandBoss/portal.png": view("dream", 616, 560, () => glow(308, 330, 250, 240, "#C898FF/60"), 700),
  "UI/DreamlandBoss/stage.png": view("dream", 616, 400, undefined, 720),
};

export const pictures: Record<string, Picture> = {
  dreamMarker: drawn(56, 64, () => draw("shape bronze M28 60L8 36C-4 16 12 4 28 4C44 4 60 16 48 36Z")),
};
