/*
 * Draws the scene of the recharge popup from vector shapes. moneyHouse lists its layers from back
 * to front, because later shapes cover earlier ones: first the wall and the coin window, then the
 * bystander and the table, and last the balance, the cushion and the lanterns.
 */
import { bystander } from "../../art/figures/bystander";
import { draw } from "../../art/figures/figureNotation";
import type { SvgPicture } from "../../art/SvgPicture";
import { solid, stroke } from "../../art/scenery/buildingParts";
import { woodenTable } from "../../art/scenery/countingTable";
import { glow, gradientShape, scatter, times } from "../../art/scenery/landscapePainting";
import { cushion } from "../../art/scenery/noticeBoard";
import { lantern } from "../../art/scenery/props";
import { popupScene } from "../../art/scenery/signboard";
import { COLOR, disc, paint, scaled, verticalGradient } from "../../art/svg";

/**
 * The wall ends at COUNTER and the table begins there. Bystander, balance and cushion are placed
 * relative to it, while the coin and the lanterns have fixed heights and would stay behind if it
 * moved.
 */
const [HEIGHT, COUNTER] = [560, 282];

/**
 * Drawn around its foot at 0 0, so it can be set down at the counter's height. The beam runs from
 * -116 on the left to -132 on the right; each pan hangs 52 below its end, which puts the left one
 * 16 lower.
 */
const balance = draw(`
  rod bronze 7 M0 0L0 -128M-70 -116L70 -132
  shape bronze M-34 4L34 4L26 -10L-26 -10Z
  oval #D5452D 0 -134 9
  line ink 3 M-70 -114L-98 -62M-70 -114L-42 -62M70 -130L42 -78M70 -130L98 -78
  oval #F0C05A -70 -72 22 12
  shape #E8B45E M-104 -64L-36 -64Q-44 -42 -70 -42Q-96 -42 -104 -64Z
  shape #E8B45E M36 -80L104 -80Q96 -58 70 -58Q44 -58 36 -80Z`);

/** The money house. Behind the cushion for what is paid with, its window is a huge coin. */
const moneyHouse = () => [
  gradientShape(`M0 0H606V${COUNTER}H0Z`, { 0: "#12443F", 100: "#3F9A88" }),
  stroke(times(10, (i) => `M${i * 67} 0V${COUNTER}`).join(""), "#0C302E", 3, 0.5),
  glow(303, 140, 280, 190, "#FFE19A/80"),
  disc(303, 172, 150, paint(verticalGradient(COLOR.bronzeLight, "#B8742E"), COLOR.ink, 4)),
  disc(303, 172, 132, paint("none", "#8A5426", 4)),
  solid("M231 100H375V244H231Z", "#12443F", "#2E7A6C", 4),
  bystander({ style: "elder", robe: "#8A3A5E", sash: "#E8B45E" }, 96, COUNTER + 44, 1, true),
  woodenTable(606, COUNTER, HEIGHT, "#8A5A42", "#3A201E"),
  scaled(498, COUNTER, 0.88, balance),
  scaled(303 - 210 * 0.62, COUNTER - 50, 0.62, cushion),
  scatter("40 40 1, 566 40 1", lantern),
];

export const files: Record<string, SvgPicture> = {
  "UI/Recharge/moneyHouse.png": popupScene(HEIGHT, moneyHouse),
};
