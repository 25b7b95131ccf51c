/*
 * Draws the scenery for the hero recommendation windows as SVG. `pictures` holds stages, the empty
 * squad seat and a mirrored speech bubble under short names, while `files` holds one emblem for
 * each skill set under an image path. Both stages use `arenaStage` at different sizes.
 */
import { type SvgPicture, sharpPicture } from "../../art/SvgPicture";
import { arenaStage } from "../../art/scenery/arena";
import { framed } from "../../art/scenery/framedPainting";
import { glow, gradientShape, mountainRange, scatter } from "../../art/scenery/landscapePainting";
import { crane, pine } from "../../art/scenery/props";
import { speechBubble } from "../../art/skin/framesAndPanels";
import { icon } from "../../art/skin/icons";
import { disc, flipped, paint, place } from "../../art/svg";
import { skillSets } from "./skillSets";

/**
 * Painted from back to front, so the order of the entries matters: sky, glow and sun, cranes, two
 * mountain ranges, ground, and last the stage. The stage stands at x = 308, half of the width of
 * 616.
 */
const heroStage = () => [
  gradientShape("M0 0H616V388H0Z", { 0: "#2E4A66", 34: "#7E8EA0", 62: "#F4C79A", 80: "#FBE7BE" }),
  glow(308, 190, 330, 250, "#FFF0C4/90"),
  disc(308, 186, 150, 'fill="#FFF6DC" fill-opacity=".92"'),
  scatter("56 112 0.42, 92 96 0.3, 508 112 0.44", crane),
  mountainRange("10 170 250, 606 180 270", 400, { color: "#8FA6AC", haze: "#F6DDB4" }, 41),
  mountainRange(
    "-20 150 170, 630 160 190",
    410,
    { color: "#5C8088", haze: "#E8C8A0", tree: pine("#2F5A5E") },
    57,
  ),
  gradientShape("M0 360H616V388H0Z", { 0: "#E0BC8C/0", 30: "#C89A70", 100: "#7A5248" }),
  place(308, 336, arenaStage(196, 34, 24)),
];

export const pictures: Record<string, SvgPicture> = {
  heroStage: framed(616, 388, () => [heroStage().flat()]),
  smallStage: sharpPicture(136, 44, () => place(68, 16, arenaStage(62, 12, 10))),
  /** In a player's squad. */
  emptySeat: sharpPicture(
    104,
    104,
    () =>
      disc(52, 52, 46, paint("#E8D6B0", "#C9AB7B", 3)) +
      disc(52, 42, 15, 'fill="#CDB68A"') +
      `<path d="M24 82C26 58 78 58 80 82Q52 102 24 82Z" fill="#CDB68A"/>`,
  ),
  ownWords: sharpPicture(96, 64, place(96, 0, flipped(speechBubble(96, 64))), [24, 24, 48, 24]),
};

/**
 * The path comes from the set's icon, so two sets with the same icon would share one file.
 */
export const files: Record<string, SvgPicture> = Object.fromEntries(
  skillSets.map((suit) => [`Icon/Emblem/${suit.icon}.png`, sharpPicture(72, 72, () => icon(suit.icon, 72))]),
);
