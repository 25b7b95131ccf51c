/*
 * Paints a landscape with a road for the chapter event and registers it, framed, under its image
 * path.
 */
import type { SvgPicture } from "../../art/SvgPicture";
import { framed } from "../../art/scenery/framedPainting";
import { gradientShape, mountainRange, scatter } from "../../art/scenery/landscapePainting";
import { crane, pine, stone } from "../../art/scenery/props";
import { line } from "../../art/svg";

/**
 * Layers go from back to front, so their order matters: sky, two mountain ranges, cranes, meadow,
 * pines, road and stones. The light line repeats the road's upper edge and has to change along
 * with it.
 */
const road = () => [
  gradientShape("M0 0H616V240H0Z", { 0: "#5FA0A6", 60: "#FBE7BE" }),
  mountainRange("90 190 120, 300 170 100, 520 240 170", 150, { color: "#9CC3BC", haze: "#F2E8CC" }, 100),
  mountainRange("20 180 90, 420 180 100, 620 200 130", 165, { color: "#5C9490", haze: "#E0E2C8" }, 128),
  scatter("220 60 0.5, 260 44 0.36", crane),
  gradientShape("M0 148Q200 128 360 142T616 134V240H0Z", { 0: "#A8C47C", 60: "#4A7E5A" }),
  scatter("34 156 0.4, 250 148 0.34, 560 146 0.46", pine("#2F6A54")),
  gradientShape("M0 166Q200 152 400 164T616 156V232H0Z", { 0: "#FFE9C0", 100: "#C9A98C" }),
  line("M0 166Q200 152 400 164T616 156", "#FFF6DC", 3),
  scatter("150 162 0.5, 470 164 0.6", stone),
];

export const files: Record<string, SvgPicture> = {
  "UI/ChapterActivity/road.png": framed(616, 240, () => road()),
};
