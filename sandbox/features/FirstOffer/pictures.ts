import { draw } from "../../art/figures/figureNotation";
import { type SvgPicture, sharpPicture } from "../../art/SvgPicture";
import { vista } from "../../art/scenery/framedLandscape";
import { glow, scatter } from "../../art/scenery/landscapePainting";
import { place, scaled } from "../../art/svg";
import { GIFT_ART, glints, iconAt, shadow } from "../Gift/giftAndPrivilegeCardArt";

const SIZE = [308, 280] as const;

/** A tied bundle of cloth. */
const wrapped = draw(`
  shape #C23A2A M-96 -70C-104 -20 -96 0 -70 0L70 0C96 0 104 -20 96 -70C84 -128 40 -136 0 -136C-40 -136 -84 -128 -96 -70Z
  line #8A1F1A 4 M-10 -126C-40 -90 -52 -50 -50 -10M10 -126C40 -90 52 -50 50 -10
  shape #E8583E M-14 -132C-44 -186 -92 -172 -86 -142C-80 -120 -40 -122 -14 -132ZM14 -132C44 -186 92 -172 86 -142C80 -120 40 -122 14 -132Z
  oval #F27A50 0 -134 20 16
  oval bronze -52 -52 9
  oval bronze 54 -52 9
  oval bronze 0 -66 9
  oval bronze -6 -22 9`);

const opened = () =>
  [
    glow(0, -110, 150, 120, "#FFE9A0/90"),
    iconAt("sword", 62, -150, 130),
    iconAt("skillTicket", -84, -136, 96),
    iconAt("petTicket", -4, -176, 96),
    iconAt("sycee", -36, -92, 92),
    iconAt("sycee", 44, -84, 74),
    draw(`shape #C23A2A M-128 -58C-90 -84 -58 -66 0 -66C58 -66 90 -84 128 -58C112 -10 84 0 60 0L-60 0C-84 0 -112 -10 -128 -58Z
      line #F27A50 4 M-104 -48C-60 -62 60 -62 104 -48
      oval bronze -60 -28 8
      oval bronze 0 -32 8
      oval bronze 60 -28 8`),
    glints("-128 -170 1.4, 128 -190 1.6, 106 -96 1, -120 -92 1"),
  ].join("");

const onGround = (body: string) => sharpPicture(...SIZE, () => place(SIZE[0] / 2, 268, shadow(110), body));

export const files: Record<string, SvgPicture> = {
  "UI/Gift/firstWrapped.png": onGround(wrapped),
  "UI/Gift/firstBundle.png": onGround(opened()),
  "UI/Gift/firstFurnace.png": onGround(scaled(0, 0, 1.7, GIFT_ART.brazier)),
  "UI/Gift/firstRechargeBg.png": vista(548, 340, "dusk", 0.5, () =>
    [glow(274, 310, 170, 26, "#FFE19A/70"), scatter("110 90 1, 440 70 1.2", glints("0 0 1"))].join(""),
  ),
};
