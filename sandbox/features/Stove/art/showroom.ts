/*
 * Paints a scene 606 wide from back to front: the wall with a round light and lanterns, the floor
 * with a ledge along its upper edge, then two lit niches, each with a shelf below it. Later parts
 * cover earlier ones, so their order matters. The three glows of a niche sit in the middle of its
 * compartments.
 */
import type { SvgPicture } from "../../../art/SvgPicture";
import { solid, stroke } from "../../../art/scenery/buildingParts";
import { glow, gradientShape, scatter, sunbeams, times } from "../../../art/scenery/landscapePainting";
import { lantern } from "../../../art/scenery/props";
import { popupScene } from "../../../art/scenery/signboard";
import { COLOR, disc, paint, verticalGradient } from "../../../art/svg";

/**
 * `NICHE` is the top of the first niche and `PITCH` the step to the next, so they start at 409 and
 * 575. A shelf reaches 150 below that top, to 559, and the next niche's back begins at 569. A
 * `PITCH` below 156 would make them overlap.
 */
const [HEIGHT, FLOOR, NICHE, PITCH] = [836, 290, 409, 166];

/** A stand for the chosen furnace, and two shelves with room for three each. Their edges are for texts. */
export const showroom: SvgPicture = popupScene(HEIGHT, () => [
  gradientShape(`M0 0H606V${FLOOR}H0Z`, { 0: "#1C3E4A", 100: "#3F7A7E" }),
  sunbeams(303, 160, 420, 18, "#8FD0C4"),
  disc(303, 160, 134, paint(verticalGradient("#FFF0B8", "#F0A050"), COLOR.ink, 20)),
  disc(303, 160, 134, paint("none", COLOR.bronze, 13)),
  glow(303, 170, 150, 140, "#FFFBE0/80"),
  scatter("62 40 1.2, 544 40 1.2", lantern),
  gradientShape(`M0 ${FLOOR}H606V${HEIGHT}H0Z`, { 0: "#7A3A2C", 100: "#4A2020" }),
  solid(`M-4 ${FLOOR - 22}H610V${FLOOR + 6}H-4Z`, "#E0A868", "#A8683C"),
  ...times(2, (i) => NICHE + i * PITCH).flatMap((y) => [
    gradientShape(`M24 ${y - 6}H582V${y + 114}H24Z`, { 0: "#2A1618", 100: "#5A3226" }),
    ...[116, 303, 490].map((x) => glow(x, y + 70, 84, 64, "#FFC878/50")),
    stroke(
      `M210 ${y - 6}V${y + 114}M396 ${y - 6}V${y + 114}M24 ${y - 6}V${y + 114}M582 ${y - 6}V${y + 114}`,
      "#A8683C",
      7,
    ),
    solid(`M14 ${y + 112}H592V${y + 150}H14Z`, "#9A5A38", "#5E3324"),
    stroke(`M18 ${y + 116}H588`, COLOR.bronzeLight, 2.5),
  ]),
]);
