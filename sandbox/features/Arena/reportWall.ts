/** The wall below the arena's stands, on which the reports of duels hang. */
import type { SvgPicture } from "../../art/SvgPicture";
import { tribune } from "../../art/scenery/arena";
import { postAt, solid, stroke } from "../../art/scenery/buildingParts";
import { glow, gradientShape, scatter, stars, times } from "../../art/scenery/landscapePainting";
import { lantern } from "../../art/scenery/props";
import { popupScene } from "../../art/scenery/signboard";
import { type IconName, icon } from "../../art/skin/icons";
import { COLOR, place } from "../../art/svg";

/**
 * The seams, posts, ledge and bottom beam are measured from these, while the wall's top at 216 and
 * the sky's end at 240 are fixed. The sky reaches 24 below the wall's top, so no gap can show
 * between them.
 */
const [WIDTH, HEIGHT] = [606, 666];

/**
 * Painted from back to front: the wall covers the foot of the stands, and the ledge from 212 to
 * 236 hides the wall's upper edge. The nine seams stand 61 apart, from 61 to 549, which leaves 57
 * of the width 606 at the right. Ledge and beam run 6 beyond both sides, so their ends fall
 * outside the picture. The lanterns at 44 and 562 are equally far from the edges.
 */
export const reportWall: SvgPicture = popupScene(HEIGHT, () => [
  gradientShape(`M0 0H${WIDTH}V240H0Z`, { 0: "#1D2B52", 50: "#7A5A92", 100: "#F0A878" }),
  stars(WIDTH, 90, 24),
  glow(WIDTH / 2, 90, 300, 110, "#FFE9B0/90"),
  place(0, 82, ...tribune(WIDTH).slice(1)),
  gradientShape(`M0 216H${WIDTH}V${HEIGHT}H0Z`, { 0: "#8A4A3A", 100: "#4A2430" }),
  stroke(times(9, (i) => `M${(i + 1) * 61} 216V${HEIGHT}`).join(""), "#2E1420", 3, 0.5),
  glow(WIDTH / 2, 230, 330, 130, "#FFC865/50"),
  [14, WIDTH - 14].map((x) => postAt(x, HEIGHT, HEIGHT - 216, 24)),
  solid(`M-6 212H${WIDTH + 6}V236H-6Z`, "#E0A860", "#9A5A36"),
  scatter("44 62 1, 562 62 1", lantern),
  solid(`M-6 ${HEIGHT - 44}H${WIDTH + 6}V${HEIGHT + 6}H-6Z`, "#D8603E", "#8A2A22"),
  stroke(`M0 ${HEIGHT - 34}H${WIDTH}`, COLOR.bronzeLight, 3),
]);

/** Of paper, on two cords, with a pennant that tells the outcome. */
export const duelReport =
  (outcome: IconName, paper: [string, string], [light, dark]: [string, string], light2: string) =>
  (width: number, height: number) =>
    [
      stroke(`M150 0V22M${width - 40} 0V22`, COLOR.ink, 7) +
        stroke(`M150 0V22M${width - 40} 0V22`, "#E8B45E", 3),
      solid(`M30 16H${width - 10}L${width - 3} 24V${height - 14}L${width - 10} ${height - 6}H30Z`, ...paper),
      stroke(`M124 ${height - 13}H${width - 14}`, "#C9AB7B", 2),
      solid(`M6 6H118V${height - 2}L62 ${height - 20}L6 ${height - 2}Z`, light, dark, 3.5),
      stroke(`M14 14V${height - 15}L62 ${height - 30}L110 ${height - 15}V14`, "#FFE19A", 2.5, 0.7),
      glow(62, 54, 52, 46, light2),
      solid("M0 2H124V14H0Z", "#FFE19A", "#A8703A"),
      place(20, 14, icon(outcome, 84)),
    ].join("");
