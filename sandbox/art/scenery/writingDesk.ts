/*
 * Draws a desk with an open book, a brush pot and a candle. The two small objects are finished
 * strings with their feet at (0, 0), so `desk` can stand them on its top at y = -92. Its list is
 * in painting order, from the shadow on the ground to the candle.
 */
import { COLOR, place } from "../svg";
import { groundShadow, solid, stroke } from "./buildingParts";
import { glow } from "./landscapePainting";

/**
 * The handles are drawn twice, and the wider dark stroke remains as an edge of 1.8. The pot comes
 * last to hide their lower ends.
 */
export const brushPot = [
  stroke("M-8 -26L-14 -64M0 -26V-70M8 -26L15 -62", COLOR.ink, 7),
  stroke("M-8 -26L-14 -64M0 -26V-70M8 -26L15 -62", "#E0B070", 3.4),
  solid("M-18 -30H18L14 0H-14Z", "#4F9A8C", "#1F5A58", 2.6),
].join("");

export const candle = [
  glow(0, -44, 120, 120, "#FFD88A/75"),
  solid("M-14 0H14L10 -8H-10Z", "#E0B45E", "#84501F", 2.6),
  solid("M-4 -8V-30H4V-8Z", "#FFF3D9", "#E8D3A4", 2.4),
  solid("M0 -62Q12 -44 6 -34Q0 -28 -6 -34Q-12 -44 0 -62Z", "#FFF0A8", "#F08A2E", 2.4),
].join("");

/** 388 wide. The feet are at (0, 0). */
export const desk = () => [
  groundShadow(210, 14, 0.35, 0, 2),
  solid("M-186 -92H186L194 -76H-194Z", "#D89A5A", "#A8683C"),
  solid("M-178 -76H178V-52H-178Z", "#8A5230", "#6A3C26"),
  solid("M-172 -52H-152L-156 0H-170ZM172 -52H152L156 0H170Z", "#8A5230", "#5A2F22"),
  stroke("M-60 -64H60M-8 -64V-58H8V-64", "#E0B45E", 3),
  solid(
    "M-74 -94Q-38 -108 0 -96Q38 -108 74 -94V-84Q38 -96 0 -86Q-38 -96 -74 -84Z",
    "#FFFAEC",
    "#E2CDA4",
    2.6,
  ),
  stroke("M-58 -96Q-34 -102 -12 -96M14 -96Q36 -102 58 -96", "#A8845A", 2),
  place(-126, -92, brushPot),
  place(126, -92, candle),
];
