/*
 * Paints a popup scene of a terrace above clouds, with five pedestals in a row. The layers are
 * listed from back to front: sky, mountains and clouds, then the floor, the pedestals and the
 * inscriptions. The pedestals stand at x = 81, 192, 303, 414 and 525, so the third is in the
 * middle of the 606 wide scene.
 */
import { ellipse, solid, stroke } from "../../../art/scenery/buildingParts";
import { cloudSea } from "../../../art/scenery/framedPainting";
import { glow, gradientShape, mountainRange, scatter, times } from "../../../art/scenery/landscapePainting";
import { crane, pine } from "../../../art/scenery/props";
import { inscription, popupScene } from "../../../art/scenery/signboard";
import { COLOR, disc, place } from "../../../art/svg";

/** Middle of the first slot, and from one slot to the next. */
const [FIRST, STEP] = [81, 111];

/**
 * Drawn around x = 0, to be placed by its middle. The plate comes last and covers the upper edge
 * of the body, which begins at y = 8, while the plate reaches down to 10.
 */
const pedestal = [
  ellipse(0, 78, 62, 11, `fill="${COLOR.ink}" fill-opacity=".4"`),
  solid("M-43 8H43L48 76H-48Z", "#C2432E", "#7A2424"),
  stroke("M-38 66H38", "#F0C878", 3),
  solid("M-54 -6H54L49 10H-49Z", "#FFE9A8", "#C08A3E"),
].join("");

/** Above the clouds, with a pedestal for each skill or pet. */
export const planTerrace = popupScene(506, () => [
  gradientShape("M0 0H606V506H0Z", { 0: "#4A4488", 30: "#C8708A", 62: "#FFC890" }),
  glow(303, 230, 330, 200, "#FFF0B0/90"),
  disc(303, 226, 92, 'fill="#FFFBE0"'),
  mountainRange(
    "30 230 270, 150 190 160, 470 190 180, 590 230 290",
    410,
    { color: "#8A5E8E", haze: "#FFC8A0", tree: pine("#5A4272") },
    8,
  ),
  scatter("206 186 0.7, 170 212 0.5, 416 180 0.6", crane),
  cloudSea(606, 300, 400, "#FBE2D0"),
  gradientShape("M0 390H606V506H0Z", { 0: "#B8A8C4", 100: "#4E3E6A" }),
  stroke(
    times(8, (i) => `M${303 + (i - 3.5) * 90} 390L${303 + (i - 3.5) * 150} 506`).join(""),
    "#4E3E6A",
    3,
    0.5,
  ),
  stroke("M0 390H606", COLOR.ink, 4) + stroke("M0 397H606", "#F4ECF4", 5, 0.7),
  times(5, (i) => place(FIRST + i * STEP, 355, pedestal)),
  inscription(303, 73, 460),
  inscription(303, 121, 320),
]);
