import { figureBounds, figureMarkup } from "../../art/figures/figure";
import { draw } from "../../art/figures/figureNotation";
import { monster } from "../../art/figures/monsters";
import { pictureWithScale, type SvgPicture, sharpPicture } from "../../art/SvgPicture";
import { flat } from "../../art/scenery/buildingParts";
import { framed } from "../../art/scenery/framedPainting";
import { glow, gradientShape } from "../../art/scenery/landscapePainting";
import { wideBattlefield } from "../../art/scenery/wideBattlefield";
import { type IconName, icon } from "../../art/skin/icons";
import { COLOR, place, scaled } from "../../art/svg";
import { bossPortrait, landscapeCard } from "../Copy/dungeonArt";
import { portal } from "../Guild/art/buildings";
import { COURT, court } from "../Guild/art/court";

const vigil = () =>
  [
    place(360 - COURT.middle, COURT.above, court()),
    flat(`M0 0H720V${COURT.above + 1280 + COURT.below}H0Z`, "#120C30", 0.62),
    glow(360, COURT.above + 470, 420, 380, "#A060F0/80"),
    glow(360, COURT.above + 640, 360, 90, "#C898FF/70"),
    scaled(360, COURT.above + 590, 1.7, portal()),
  ].join("");

/** The defeated boss, lying on its back. */
const FALLEN = { width: 250, height: 172 };
const fallen = sharpPicture(FALLEN.width, FALLEN.height, () => {
  const beast = monster("scorpion", "chief");
  const { left, top, width } = figureBounds(beast);
  const zoom = Math.min((FALLEN.width - 8) / width, (FALLEN.height - 30) / -top);
  const middle = FALLEN.width / 2 - (left + width / 2) * zoom;
  return `<ellipse cx="${FALLEN.width / 2}" cy="${FALLEN.height - 12}" rx="94" ry="11" fill="${COLOR.ink}" fill-opacity=".3"/>
    <g transform="translate(${middle} ${FALLEN.height - 10 + top * zoom}) scale(${zoom} ${-zoom})">${figureMarkup(beast)}</g>`;
});

/** Stands for a way to earn rewards. */
const gate = (sign: IconName) =>
  framed(266, 172, () => [
    gradientShape("M0 0H266V172H0Z", { 0: "#161032", 70: "#4A3A86", 100: "#2E2458" }),
    glow(133, 80, 130, 90, "#C898FF/70"),
    scaled(133, 162, 0.78, portal(place(-34, -34, icon(sign, 68)))),
  ]);

export const files: Record<string, SvgPicture> = {
  "Bg/dreamland_field.png": wideBattlefield("dream", "#161032", "#7A68B0", "#3F3272"),
  "Bg/dreamland_court.png": pictureWithScale(720, COURT.above + 1280 + COURT.below, vigil, 1),
  "UI/DreamlandBoss/portal.png": landscapeCard(
    "dream",
    616,
    560,
    () => glow(308, 330, 250, 240, "#C898FF/60"),
    700,
  ),
  "UI/DreamlandBoss/end.png": landscapeCard(
    "dream",
    548,
    220,
    () => glow(274, 120, 200, 110, "#FFE0B0/70"),
    700,
  ),
  "UI/DreamlandBoss/beast.png": bossPortrait("scorpion"),
  "UI/DreamlandBoss/fallen.png": fallen,
  "UI/DreamlandBoss/stage.png": landscapeCard("dream", 616, 400, undefined, 720),
};

export const pictures: Record<string, SvgPicture> = {
  dreamGate_apply: gate("challenge"),
  dreamGate_join: gate("power"),
  dreamGate_rank: gate("rank"),
  dreamGate_kill: gate("boss"),
  dreamMarker: sharpPicture(56, 64, () => draw("shape bronze M28 60L8 36C-4 16 12 4 28 4C44 4 60 16 48 36Z")),
};
