/*
 * Paints a single night scene, in which a bystander and a rabbit stand before hills and a starry
 * sky. `night` supplies the landscape and the second callback the figures, both in the same 548 by
 * 220 coordinates.
 */
import { bystander } from "../../art/figures/bystander";
import { figureMarkup } from "../../art/figures/figure";
import { pet } from "../../art/figures/pets";
import type { SvgPicture } from "../../art/SvgPicture";
import { framed } from "../../art/scenery/framedPainting";
import { glow, gradientShape, mountainRange, scatter, stars } from "../../art/scenery/landscapePainting";
import { pine, stone } from "../../art/scenery/props";
import { star } from "../../art/skin/cellsAndBadges";
import { scaled } from "../../art/svg";

/**
 * Listed from back to front. The five gold stars form an arch whose middle one, at 330, is the
 * highest and largest; the ground, pine and stone come after the mountains.
 */
const night = () => [
  gradientShape("M0 0H548V220H0Z", { 0: "#16213F", 60: "#3E5C86", 100: "#86A2A8" }),
  stars(548, 130, 60),
  glow(300, 70, 230, 80, "#BFD8F0/30"),
  scatter("170 56 1.3, 246 34 1.7, 330 26 2.1, 420 40 1.7, 492 64 1.3", star("gold")),
  mountainRange("60 130 90, 260 160 70, 480 140 100", 166, { color: "#2E4A66", haze: "#7C9CAA" }, 71),
  gradientShape("M0 170Q274 150 548 172V220H0Z", { 0: "#4A7468", 100: "#2C4C4C" }),
  scaled(40, 186, 0.66, pine("#1F3E40")),
  scaled(500, 204, 0.6, stone),
];

export const files: Record<string, SvgPicture> = {
  "UI/GoogleGrade/stars.png": framed(548, 220, night, () =>
    [
      bystander({ style: "buns", robe: "#C04A62", sash: "#E8C84A" }, 150, 204, 0.72, true),
      scaled(224, 206, 0.6, figureMarkup(pet("rabbit"))),
    ].join(""),
  ),
};
