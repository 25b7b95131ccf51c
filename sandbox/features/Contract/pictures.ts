/*
 * Paints the camp of the war banner and the small lock icons of the contract feature. The camp is
 * a list of shapes from back to front, so a shape must come after whatever it should cover. It is
 * used twice: alone in a frame with the platform left empty, and as the backdrop of the naming
 * pop-up, where poles and cloth are painted over it.
 */
import { draw } from "../../art/figures/figureNotation";
import { type SvgPicture, sharpPicture } from "../../art/SvgPicture";
import { postAt, solid, stroke } from "../../art/scenery/buildingParts";
import { framed } from "../../art/scenery/framedPainting";
import { glow, gradientShape, mountainRange, scatter, times } from "../../art/scenery/landscapePainting";
import { popupScene } from "../../art/scenery/signboard";
import { icon } from "../../art/skin/icons";
import { disc, line, mirrored, place } from "../../art/svg";

/**
 * Its origin is the middle of the lower edge, so a scattered position is the spot where the tent
 * stands.
 */
const tent = draw(`
  patch #C9A07A M-70 0L-58 -44L0 -84L58 -44L70 0Z
  patch #E8CDA4 M-70 0L-58 -44L0 -84L-8 -44L-12 0Z
  patch #4E3040 M-18 0L0 -44L18 0Z
  line #9A3A2C 6 M-58 -44L58 -44
  line #4E3040 3 M0 -84L0 -112
  patch #B8472E M0 -112L26 -104L0 -96Z`);

/**
 * The bowl comes last to hide the foot of the flame, which reaches down to -42 while the bowl's
 * rim is at -48.
 */
const brazier =
  glow(0, -62, 60, 60, "#FFC865/75") +
  line("M-14 0L6 -40M14 0L-6 -40", "#33222A", 4) +
  place(-21, -84, icon("flame", 42, "cinnabar")) +
  draw("patch #4E3040 M-22 -48L22 -48L12 -34L-12 -34Z");

/** With a platform for the war banner in the middle. */
const camp = () => [
  gradientShape("M0 0H616V320H0Z", { 0: "#4A3A5E", 45: "#D9825E", 75: "#FFD08A" }),
  glow(308, 170, 240, 190, "#FFE8B8/70"),
  disc(308, 170, 96, 'fill="#FFF0C8" opacity=".85"'),
  mountainRange(
    "30 220 150, 170 150 90, 470 170 100, 600 220 160",
    246,
    { color: "#8A5A6C", haze: "#F7B98A" },
    67,
  ),
  line(times(45, (i) => `M${i * 14} 246V${218 + (i % 2) * 5}`).join(""), "#7A4A48", 9),
  gradientShape("M0 240H616V320H0Z", { 0: "#C8905E", 100: "#7E5240" }),
  mirrored(616, scatter("146 254 0.6, 52 280 0.95", tent)),
  place(
    308,
    300,
    draw(`patch #5E5058 M-104 0L104 0L104 14L-104 14Z
      patch #A8968E M-92 -12L92 -12L104 0L-104 0Z
      patch #6E5E64 M-66 -20L66 -20L66 -6L-66 -6Z
      patch #C4B2A4 M-56 -30L56 -30L66 -20L-66 -20Z`),
  ),
  mirrored(616, place(172, 310, brazier)),
];

export const pictures: Record<string, SvgPicture> = {
  contractLoose: sharpPicture(40, 40, () => icon("unlock", 40, "paper")),
  contractKept: sharpPicture(40, 40, () => icon("lock", 40, "jade")),
};

/** A new name is painted on the cloth between two poles. */
const campBanner = () => [
  place(-5, 0, ...camp().flat()),
  gradientShape("M0 318H606V420H0Z", { 0: "#7E5240", 100: "#5A3A38" }),
  [66, 540].map((x) => postAt(x, 326, 292, 14, "#8A5230")),
  solid("M60 88Q303 106 546 88L538 196L546 206Q303 222 60 206L68 196Z", "#D8503A", "#8E2A22"),
  stroke("M76 102Q303 118 530 102M76 192Q303 208 530 192", "#FFD98A", 2.6),
  stroke("M150 104Q140 150 152 200M452 104Q464 150 450 200", "#6A1A14", 10, 0.25),
  stroke("M60 90L66 70M546 90L540 70M60 204L66 222M546 204L540 222", "#E8C07A", 4),
];

/**
 * The camp is only 320 high, so the pop-up continues the ground from 318 to 420. That strip starts
 * in the colour with which the camp's ground ends, which hides the seam.
 */
export const files: Record<string, SvgPicture> = {
  "Bg/contract_camp.png": framed(616, 320, camp),
  "UI/Contract/naming.png": popupScene(420, campBanner),
};
