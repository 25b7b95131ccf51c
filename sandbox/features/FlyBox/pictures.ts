/*
 * Paints the sky that the flying chest crosses, with mountains, two cranes and a bank of bright
 * haze along the bottom.
 */
import { pictureWithScale, type SvgPicture } from "../../art/SvgPicture";
import { glow, gradientShape, mountainRange, scatter, times } from "../../art/scenery/landscapePainting";
import { crane } from "../../art/scenery/props";
import { box, COLOR, paint } from "../../art/svg";

const [WIDTH, HEIGHT] = [548, 260];

/** The middle is free for the flying chest. */
function sky() {
  const view = [
    gradientShape(`M0 0H${WIDTH}V${HEIGHT}H0Z`, { 0: "#3F7F94", 60: "#9CCBC8", 100: "#FBE7BE" }),
    mountainRange(
      "20 130 190, 110 110 110, 450 110 120, 540 130 200",
      270,
      { color: "#5C9490", haze: "#F2E8CC" },
      41,
    ),
    scatter("96 52 0.55, 136 34 0.4", crane),
    times(8, (i) => glow(i * 80, 250 + (i % 3) * 8, 100, 46, "#FFF8E8/95")),
  ];
  // The haze reaches past the right and bottom edges, so the view is cut to a rounded box.
  const clip = `<clipPath id="sky">${box(WIDTH, HEIGHT, 1, 12, "")}</clipPath>`;
  // Drawn after the clipped group and outside it, so that the view can't cover the frame and the
  // clip can't cut it.
  const edge = box(WIDTH, HEIGHT, 1.5, 12, paint("none", COLOR.bronzeDark, 3));
  return `${clip}<g clip-path="url(#sky)">${view.flat().join("")}</g>${edge}`;
}

export const pictures: Record<string, SvgPicture> = { flySky: pictureWithScale(WIDTH, HEIGHT, sky, 1.5) };
