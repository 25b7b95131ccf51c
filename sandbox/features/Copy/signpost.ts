import { meditator } from "../../art/figures/meditator";
import { groundShadow, solid, stoneLamp, stroke } from "../../art/scenery/buildingParts";
import { glow, gradientShape, mountainRange, scatter, stars } from "../../art/scenery/landscapePainting";
import { pine, stone } from "../../art/scenery/props";
import { popupScene } from "../../art/scenery/signboard";
import { COLOR, disc, place, scaled } from "../../art/svg";

/** Where the defeated rest. Its boards show ways to get stronger. */
export const signpost = popupScene(702, () => [
  gradientShape("M0 0H606V702H0Z", { 0: "#1E3558", 18: "#33587C", 80: "#8FB8BE", 92: "#F4E0B8" }),
  stars(606, 110, 26),
  disc(500, 70, 30, 'fill="#FFF6DC"'),
  glow(500, 70, 90, 70, "#FFF6DC/45"),
  mountainRange(
    "70 220 300, 540 230 340, 250 200 150, 400 180 190",
    640,
    { color: "#5E8EA0", haze: "#E8DCBC" },
    17,
  ),
  gradientShape("M0 636Q160 616 303 630T606 626V702H0Z", { 0: "#6E9A72", 100: "#2E5A56" }),
  scaled(576, 650, 0.5, pine("#2C5C58")),
  groundShadow(60, 8, 0.35, 303, 672),
  solid("M290 104H316V672H290Z", "#B07A4A", "#6A4030", 4),
  solid("M282 102H324L316 90H290Z", "#E0A868", "#8A5A36", 4),
  stroke("M298 112V664", "#E8B878", 3, 0.6),
  scatter("272 680 0.7, 336 682 0.8", stone),
  place(84, 684, stoneLamp()),
  groundShadow(44, 7, 0.35, 486, 684),
  scaled(486, 684, 0.52, meditator()),
]);

/** One of its boards, which points to the right. */
export const signpostBoard = (width: number, height: number) =>
  solid(
    `M5 9L${width - 34} 4L${width - 4} ${height / 2}L${width - 34} ${height - 5}L8 ${height - 8}Z`,
    "#FBE2AE",
    "#D9A566",
    4,
  ) +
  stroke(`M14 16L${width - 38} 12`, "#FFFFFF", 3, 0.7) +
  stroke(`M12 ${height - 17}L${width - 40} ${height - 14}`, COLOR.bronzeDark, 3, 0.4);
