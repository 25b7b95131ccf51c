import type { SvgPicture } from "../../art/SvgPicture";
import { solid, stroke } from "../../art/scenery/buildingParts";
import { framed } from "../../art/scenery/framedPainting";
import { glow, gradientShape, times } from "../../art/scenery/landscapePainting";
import { COLOR, scaled } from "../../art/svg";
import { brushPot, candle } from "../Guild/art/windowBackgrounds";

const [WIDTH, HEIGHT, DESK] = [664, 1012, 572];

/** The desk, and the beam above the bookshelves, which are visible in between. */
export const study: SvgPicture = framed(WIDTH, HEIGHT, () => [
  solid(`M-4 -4H${WIDTH + 4}V22H-4Z`, "#C2432E", "#7A2420"),
  stroke(`M0 15H${WIDTH}`, COLOR.bronzeLight, 2.5),
  gradientShape(`M0 ${DESK - 26}H${WIDTH}V${DESK}H0Z`, { 0: "#1C1012/0", 100: "#1C1012/70" }),
  gradientShape(`M0 ${DESK}H${WIDTH}V${HEIGHT}H0Z`, { 0: "#B87444", 70: "#8A5030", 100: "#6A3C26" }),
  stroke(
    times(7, (i) => `M${WIDTH / 2 + (i - 3) * 104} ${DESK}L${WIDTH / 2 + (i - 3) * 132} ${HEIGHT}`).join(""),
    "#4A2820",
    2.5,
    0.4,
  ),
  glow(WIDTH / 2, DESK + 120, 380, 220, "#FFD08A/50"),
  solid(`M-4 ${DESK - 8}H${WIDTH + 4}V${DESK + 6}H-4Z`, "#F0B878", "#B87444"),
  solid(`M-4 ${HEIGHT - 16}H${WIDTH + 4}V${HEIGHT + 4}H-4Z`, "#A8683C", "#5A2F22"),
  scaled(40, DESK + 2, 1.25, candle),
  scaled(624, DESK + 2, 1.25, brushPot),
]);
