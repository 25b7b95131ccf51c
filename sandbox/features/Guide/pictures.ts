import { type SvgPicture, sharpPicture } from "../../art/SvgPicture";
import { glow } from "../../art/scenery/landscapePainting";
import { box, COLOR, disc, line, paint } from "../../art/svg";

/** Of the speech bubble. The open side covers the bubble's border. */
const tip = (d: string) =>
  sharpPicture(28, 18, () => `<path d="${d}" fill="${COLOR.cream}"/>${line(d, COLOR.ink, 3)}`);

export const pictures: Record<string, SvgPicture> = {
  guideBubble: sharpPicture(
    56,
    56,
    () => box(56, 56, 1.5, 16, paint(COLOR.cream, COLOR.ink, 3)),
    [22, 22, 22, 22],
  ),
  guideTipDown: tip("M2 1.5L14 16L26 1.5"),
  guideTipUp: tip("M2 16.5L14 2L26 16.5"),
  guideEdge: sharpPicture(
    40,
    40,
    () => box(40, 40, 4, 8, paint("none", COLOR.bronzeLight, 6)),
    [16, 16, 16, 16],
  ),
  guideGlow: sharpPicture(
    112,
    112,
    () =>
      glow(56, 56, 56, 56, "#FFF3D9/55") +
      disc(56, 56, 46, `${paint("none", COLOR.bronzeLight, 3)} opacity=".7"`) +
      disc(56, 56, 31, paint("none", COLOR.cream, 4)),
  ),
};
