/*
 * Paints a garden wall as the backdrop of a pop-up, and a round gate in a plain and a chosen
 * state. The wall scene is stacked from back to front: sky, hills and trees come first, then the
 * wall, whose upper edge hides the feet of the trees, then the roof, the paving and the lamps. A
 * gate is a small landscape clipped to a round opening, with its rim painted on top.
 */
import { type SvgPicture, sharpPicture } from "../../art/SvgPicture";
import { flat, solid, stoneLamp, stroke } from "../../art/scenery/buildingParts";
import {
  glow,
  gradientShape,
  mountainRange,
  scatter,
  sunbeams,
  times,
} from "../../art/scenery/landscapePainting";
import { bamboo, maple, pine } from "../../art/scenery/props";
import { popupScene } from "../../art/scenery/signboard";
import { COLOR, disc, paint, scaled } from "../../art/svg";

/**
 * `EAVES` is where the roof ends and the wall begins, `FOOT` where the wall meets the paving. Some
 * paths write the width out as 606 or 616, and the 28 roof tiles span 28 * 23 = 644, so a
 * different `WIDTH` means changing those too.
 */
const [WIDTH, EAVES, FOOT] = [606, 98, 360];

/** The heroes stand before its gates, which the screen adds. */
export const gardenWall: SvgPicture = popupScene(540, () => [
  gradientShape(`M0 0H${WIDTH}V120H0Z`, { 0: "#78B8CC", 100: "#F2F0D0" }),
  ...mountainRange("60 170 90, 540 190 100", 120, { color: "#8CBCC0", haze: "#EEF2DA" }, 21),
  scatter("118 168 0.8, 492 172 0.76", maple("#F2A0B6")),
  scatter("24 160 0.44, 584 160 0.44", bamboo("#4C9458")),
  gradientShape(`M0 ${EAVES}H${WIDTH}V${FOOT}H0Z`, { 0: "#B8BCB0", 12: "#FBF7E8", 100: "#E6DCC2" }),
  solid(`M-10 64H616V${EAVES}H-10Z`, "#5E7E88", "#2C4652"),
  stroke(times(28, (i) => `M${i * 23 - 4} 70V${EAVES}`).join(""), "#1E3440", 4),
  times(28, (i) => disc(i * 23 + 7.5, EAVES, 8, paint("#7E9CA2", COLOR.ink, 2.5))).join(""),
  solid("M-10 54H616V68H-10Z", "#8CA6AA", "#4A6872"),
  solid(`M-10 ${FOOT - 16}H616V${FOOT}H-10Z`, "#B4BAAC", "#7E8A88", 2.5),
  gradientShape(`M0 ${FOOT}H${WIDTH}V540H0Z`, { 0: "#C6C4AC", 100: "#8E9C90" }),
  stroke(
    [388, 428, 480].map((y) => `M0 ${y}H606`).join("") +
      times(9, (i) => `M${303 + (i - 4) * 76} ${FOOT}L${303 + (i - 4) * 118} 540`).join(""),
    "#5E6E68",
    2.5,
    0.4,
  ),
  scaled(66, 520, 1.2, stoneLamp()) + scaled(540, 520, 1.2, stoneLamp()),
]);

/**
 * Returns a painter instead of the markup, since `sharpPicture` takes a function.
 */
const gate = (isChosen: boolean) => () => {
  const [sky, haze] = isChosen ? ["#FFC65E", "#FFF8D8"] : ["#5A9A9C", "#CFE4C4"];
  // An arc of radius 88 above a flat sill of the same width. It reaches from x 7 to 183, so the
  // ink rim of 14, half of it outside, just fills the picture's 190 units.
  const way = "M51 194A88 88 0 1 1 139 194Z";
  // The group clips everything up to its closing tag. The rim strokes come after it, otherwise
  // their outer half would be cut off.
  return [
    `<clipPath id="gate"><path d="${way}"/></clipPath><g clip-path="url(#gate)">`,
    gradientShape("M0 0H190V200H0Z", { 0: sky, 80: haze }),
    ...mountainRange(
      "40 90 100, 150 90 130",
      184,
      { color: isChosen ? "#E8A85A" : "#5E9890", haze, tree: pine("#3E6E68") },
      5,
    ),
    isChosen ? sunbeams(95, 104, 140, 14, "#FFFFFF") + glow(95, 104, 100, 100, "#FFFFF0/90") : "",
    flat("M0 168Q95 152 190 168V200H0Z", isChosen ? "#D8D070" : "#6FA870"),
    "</g>",
    stroke(way, COLOR.ink, 14),
    stroke(way, isChosen ? "#FFD978" : "#AEB6AA", 8),
  ].join("");
};

/**
 * Both have the same size and opening, so exchanging one for the other moves nothing on the
 * screen.
 */
export const gates: Record<string, SvgPicture> = {
  wearerGate: sharpPicture(190, 202, gate(false)),
  wearerGateChosen: sharpPicture(190, 202, gate(true)),
};
