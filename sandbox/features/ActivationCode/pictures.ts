/*
 * Draws an open chest in a square of 606 px, as layers of which each covers the ones before. The
 * wall, the floor and the light come first, then the lid and the icons. The front and its rim
 * follow after the icons, which makes these look as if they stuck out of the chest. The metal
 * straps are described for the left side only and mirrored across the full width.
 */
import { rays } from "../../art/effects/effectElements";
import { solid, stroke } from "../../art/scenery/buildingParts";
import { glow, gradientShape, times } from "../../art/scenery/landscapePainting";
import { popupScene } from "../../art/scenery/signboard";
import { icon } from "../../art/skin/icons";
import { COLOR, mirrored, place } from "../../art/svg";

/** A chest whose lock is a code. The screen puts the input field on its front. */
const chest = () => [
  gradientShape("M0 0H606V606H0Z", { 0: "#0F3A3E", 60: "#2E7A70", 78: "#1C5450" }),
  stroke(times(7, (i) => `M${i * 101} 0V430`).join(""), "#0A2A2E", 4, 0.5),
  gradientShape("M0 430H606V606H0Z", { 0: "#7A5238", 100: "#3E2620" }),
  place(303, 236, rays("#FFE9A8", 900)[0].drawing),
  glow(303, 220, 300, 200, "#FFD870/90"),
  solid("M66 196Q76 96 170 90H436Q530 96 540 196Z", "#D8553A", "#8E2A22", 4),
  stroke("M96 180Q104 118 176 112H430Q502 118 510 180", "#FFB080", 4, 0.5),
  mirrored(606, solid("M128 94H172V196H120Z", "#FFE19A", "#B87A2E")),
  solid("M78 196H528V262H78Z", "#FFF6C8", "#F6B84A"),
  place(116, 180, icon("purse", 84)),
  place(406, 180, icon("mail", 84)),
  place(243, 132, icon("gift", 120)),
  solid("M70 252H536L522 448H84Z", "#C8442E", "#7E221C", 4),
  mirrored(606, solid("M124 252H168V448H130Z", "#FFE19A", "#B87A2E")),
  solid("M62 244H544V270H62Z", "#FFE19A", "#B87A2E"),
  solid("M96 304H510V396H96Z", "#8A5230", "#5A2F22"),
  stroke("M106 314H500V386H106Z", COLOR.bronze, 2.5),
];

/**
 * The size must agree with the 606 that the coordinates and `mirrored` use in `chest`.
 */
export const files = { "UI/ActivationCode/chest.png": popupScene(606, chest) };
