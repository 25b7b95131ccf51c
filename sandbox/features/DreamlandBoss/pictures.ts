/*
 * Paints the pictures of the Dreamland fight as SVG and exports them in two tables: one keyed by
 * image path, the other by short name. Each scene is a list of layers joined in painting order, so
 * a later entry covers an earlier one. Several pictures repeat the same portal at different
 * scales, which ties the court, the spoils window and the gates together visually.
 */
import { figureBounds, figureMarkup } from "../../art/figures/figure";
import { draw } from "../../art/figures/figureNotation";
import { monster } from "../../art/figures/monsters";
import { pictureWithScale, type SvgPicture, sharpPicture } from "../../art/SvgPicture";
import { ellipse, flat, solid } from "../../art/scenery/buildingParts";
import { framed } from "../../art/scenery/framedPainting";
import { glow, gradientShape, stars } from "../../art/scenery/landscapePainting";
import { popupScene } from "../../art/scenery/signboard";
import { wideBattlefield } from "../../art/scenery/wideBattlefield";
import { type IconName, icon } from "../../art/skin/icons";
import { COLOR, paint, place, scaled } from "../../art/svg";
import { bossPortrait, landscapeCard } from "../Copy/dungeonArt";
import { portal } from "../Guild/art/buildings";
import { COURT, court } from "../Guild/art/court";

/**
 * The court is shifted so that its middle falls on x = 360, half of the 720 width. The dark veil
 * comes after the court but before the glows and the portal, so it dims only the court. Its height
 * must equal the height given for dreamland_court.png below, or a strip would stay unveiled.
 */
const vigil = () =>
  [
    place(360 - COURT.middle, COURT.above, court()),
    flat(`M0 0H720V${COURT.above + 1280 + COURT.below}H0Z`, "#120C30", 0.62),
    glow(360, COURT.above + 470, 420, 380, "#A060F0/80"),
    glow(360, COURT.above + 640, 360, 90, "#C898FF/70"),
    scaled(360, COURT.above + 590, 1.7, portal()),
  ].join("");

/** The defeated boss, lying on its back. */
const FALLEN = { width: 340, height: 234 };
const fallen = sharpPicture(FALLEN.width, FALLEN.height, () => {
  // The figure is drawn upwards from y = 0, so its top is negative and -top is its height.
  const beast = monster("scorpion", "chief");
  const { left, top, width } = figureBounds(beast);
  // The smaller ratio wins, so the beast fits both the width of 332 and the height of 204 without
  // distortion. A figure 400 wide and 300 high gets min(0.83, 0.68) = 0.68.
  const zoom = Math.min((FALLEN.width - 8) / width, (FALLEN.height - 30) / -top);
  const middle = FALLEN.width / 2 - (left + width / 2) * zoom;
  // The negative vertical scale turns the beast over. Its highest point then lands at y = 224,
  // just above the bottom edge, and with a zoom of 0.68 and a height of 300 its feet point up to y
  // = 20.
  return `<ellipse cx="${FALLEN.width / 2}" cy="${FALLEN.height - 12}" rx="128" ry="15" fill="${COLOR.ink}" fill-opacity=".3"/>
    <g transform="translate(${middle} ${FALLEN.height - 10 + top * zoom}) scale(${zoom} ${-zoom})">${figureMarkup(beast)}</g>`;
});

/** The way out of the dream. The window's stairs lead down from it. */
const spoils = popupScene(842, () => [
  gradientShape("M0 0H606V842H0Z", { 0: "#161032", 24: "#5A3E9C", 30: "#3A2A70", 100: "#1C1440" }),
  stars(606, 200, 60),
  glow(303, 150, 300, 190, "#D8A8FF/90"),
  scaled(303, 258, 1.15, portal()),
  gradientShape("M0 250Q303 226 606 250V842H0Z", { 0: "#6A52A8", 20: "#3A2A70", 100: "#1C1440" }),
  glow(303, 770, 280, 90, "#B070F0/70"),
]);

/** Its lit upper side and its dark front. */
const dreamStep = sharpPicture(548, 64, () =>
  [
    solid("M1.5 15H546.5V62.5H1.5Z", "#4E3E86", "#2E2458"),
    solid("M12 1.5H536L546.5 15H1.5Z", "#D9C6FF", "#A78BE0"),
  ].join(""),
);

/**
 * The side wall runs from x = 40 to 508, exactly the width of the upper ellipse (274 ± 234), which
 * is painted later and hides the wall's straight top edge.
 */
const dreamDais = sharpPicture(548, 132, () =>
  [
    glow(274, 80, 270, 52, "#D8A8FF/80"),
    solid("M40 78V96A234 32 0 0 0 508 96V78Z", "#4E3E86", "#2E2458"),
    ellipse(274, 78, 234, 34, paint("#A78BE0", COLOR.ink, 3)),
    ellipse(274, 78, 206, 26, paint("none", "#F1E4FF", 3)),
  ].join(""),
);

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
  "UI/DreamlandBoss/spoils.png": spoils,
  "UI/DreamlandBoss/beast.png": bossPortrait("scorpion"),
  "UI/DreamlandBoss/fallen.png": fallen,
  "UI/DreamlandBoss/stage.png": landscapeCard("dream", 616, 400, undefined, 720),
};

export const pictures: Record<string, SvgPicture> = {
  dreamStep,
  dreamDais,
  dreamGate_apply: gate("challenge"),
  dreamGate_join: gate("power"),
  dreamGate_rank: gate("rank"),
  dreamGate_kill: gate("boss"),
  dreamMarker: sharpPicture(56, 64, () => draw("shape bronze M28 60L8 36C-4 16 12 4 28 4C44 4 60 16 48 36Z")),
};
