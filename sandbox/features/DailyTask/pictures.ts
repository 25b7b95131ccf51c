/*
 * Paints the banner of the daily tasks as an SVG string. The layers are listed from back to front,
 * joined, clipped to a rounded box and framed.
 */
import { pictureWithScale, type SvgPicture } from "../../art/SvgPicture";
import { glow, gradientShape, mountainRange, scatter } from "../../art/scenery/landscapePainting";
import { crane, house, pine } from "../../art/scenery/props";
import { box, COLOR, disc, paint, scaled } from "../../art/svg";

const [WIDTH, HEIGHT] = [616, 280];

/** Above the daily tasks. The foreground is plain, because the chests are placed there. */
function sunrise() {
  const haze = "#FBE7BE";
  // Later entries cover earlier ones: the sky and sun come first, then mountains, cranes, house
  // and pine, and the dark foreground hides whatever reaches below its curve.
  const view = [
    gradientShape(`M0 0H${WIDTH}V${HEIGHT}H0Z`, { 0: "#6FA8AE", 30: "#F6D9A8", 50: "#FFC78A" }),
    glow(352, 92, 170, 120, "#FFF3D9/90"),
    disc(352, 92, 36, 'fill="#FFF8E4"'),
    mountainRange("30 150 130, 200 130 80, 470 150 90, 610 140 140", 170, { color: "#7FAAA4", haze }, 23),
    scatter("268 52 0.5, 300 34 0.36", crane),
    scaled(512, 136, 0.62, house({ levels: 2, width: 110, taper: 0.78 })),
    scaled(584, 140, 0.5, pine("#2F6A54")),
    gradientShape(`M0 132Q300 116 ${WIDTH} 132V${HEIGHT}H0Z`, {
      0: "#3F7468",
      40: "#24474A",
      100: "#1A3038",
    }),
  ];
  // Keeps the layers, which run to the full width and height, inside the rounded corners.
  const clip = `<clipPath id="sunrise">${box(WIDTH, HEIGHT, 1, 12, "")}</clipPath>`;
  // Drawn after the clipped group and outside it, so that the clip doesn't cut the stroke.
  const edge = box(WIDTH, HEIGHT, 1.5, 12, paint("none", COLOR.bronzeDark, 3));
  return `${clip}<g clip-path="url(#sunrise)">${view.flat().join("")}</g>${edge}`;
}

export const pictures: Record<string, SvgPicture> = {
  dailySunrise: pictureWithScale(WIDTH, HEIGHT, sunrise, 1.5),
};
