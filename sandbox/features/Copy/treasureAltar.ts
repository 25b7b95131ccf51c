/*
 * Paints the altar scene from back to front: the wall and its joints, the bright arch with beams
 * and glow, then the floor, the altar and a brazier on each side. Each part covers what was
 * painted before it, so the order of the list matters. `blocks` is the path of all joints, drawn
 * as one line.
 */
import { draw } from "../../art/figures/figureNotation";
import { GIFT_ART } from "../../art/giftAndPrivilegeCardArt";
import { glow, gradientShape, sunbeams, times } from "../../art/scenery/landscapePainting";
import { popupScene } from "../../art/scenery/signboard";
import { COLOR, line, scaled } from "../../art/svg";

const blocks = times(8, (row) => {
  const y = row * 52;
  // Odd rows are shifted by 58, half a block, so the upright joints alternate as in brickwork: at
  // 0, 116, 232 in one row and at 58, 174, 290 in the next. Joints that reach below the wall are
  // covered by the floor.
  const joints = times(6, (i) => `M${i * 116 + (row % 2) * 58} ${y}v52`).join("");
  return `M0 ${y}H606${joints}`;
}).join("");

/** At the end of a dungeon. The reward floats above it, its amount is written on its front. */
export const treasureAltar = popupScene(540, () => [
  gradientShape("M0 0H606V400H0Z", { 0: "#28324C", 100: "#4A5470" }),
  line(blocks, "#1A2238", 3),
  draw("shape #FFF0B8>#F0A040 M160 330L160 170Q164 56 303 44Q442 56 446 170L446 330Z"),
  sunbeams(303, 190, 640, 18, "#FFE9A0"),
  glow(303, 190, 200, 180, "#FFFFFF/90"),
  gradientShape("M0 392Q303 372 606 392V540H0Z", { 0: "#6A6880", 100: "#2A2C44" }),
  line("M0 392Q303 372 606 392", COLOR.ink, 3),
  draw(`
    patch ink/35 M96 420L510 420L540 446L66 446Z
    solid #7C8AA4 M140 312L466 312L478 428L128 428Z
    shape #DCE6EE>#A8B8CA M160 284L446 284L480 314L126 314Z
    shape #3A2A44>#1E1830 M166 334L440 334L448 363L440 392L166 392L158 363Z
    line #F0C05A 3 M170 339L436 339L443 363L436 387L170 387L163 363Z`),
  scaled(70, 448, 1.05, GIFT_ART.brazier),
  scaled(536, 448, 1.05, GIFT_ART.brazier),
]);
