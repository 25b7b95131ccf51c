/*
 * Paints a small landscape for one of three hours of the day and returns it as a picture with
 * rounded corners and a bronze edge. The hour picks a palette, the given size sets most positions,
 * and the layers are joined from back to front: sky, stars at night, sun, two mountain ranges,
 * path, then the caller's `front`. Later layers cover earlier ones, so their order matters.
 */
import { sharpPicture } from "../SvgPicture";
import { box, COLOR, mix, paint } from "../svg";
import { glow, gradientShape, mountainRange, stars } from "./landscapePainting";
import { pine } from "./props";

const HOURS = {
  morning: {
    sky: "#8DBDB6",
    haze: "#FBE7BE",
    far: "#9CC3BC",
    near: "#5C9490",
    tree: "#2F6A54",
    path: "#E9D09C",
  },
  dusk: {
    sky: "#8A6A86",
    haze: "#FFD0A0",
    far: "#C79A9C",
    near: "#96667A",
    tree: "#A8472E",
    path: "#E2B888",
  },
  night: {
    sky: "#1C3248",
    haze: "#7FA3A6",
    far: "#4A7484",
    near: "#2F5668",
    tree: "#1F4C50",
    path: "#70908A",
  },
};

export const clipped = (width: number, height: number, body: string) =>
  `<clipPath id="vista">${box(width, height, 1, 12, "")}</clipPath><g clip-path="url(#vista)">${body}</g>`;

/**
 * In a bronze frame. `sun` is the sun's position as a share of the width, `corners` the colour outside the rounded
 * corners.
 */
export function vista(
  width: number,
  height: number,
  hour: keyof typeof HOURS,
  sun: number,
  front: () => string,
  corners = "none",
) {
  const { sky, haze, far, near, tree, path } = HOURS[hour];
  // Only x and height are shares of the picture; the width stays in pixels. At 400 x 300, [0.08,
  // 150, 0.62] becomes "32 150 186", the row format that `mountainRange` parses.
  const peaks = (...all: number[][]) =>
    all.map(([x, wide, high]) => `${x * width} ${wide} ${high * height}`).join(", ");
  return sharpPicture(width, height, () => {
    // The path's upper edge at both sides. The ranges stand 8 and 12 lower, so that the path,
    // painted after them, hides their feet.
    const foot = height - 26;
    const view = [
      gradientShape(`M0 0H${width}V${height}H0Z`, { 0: sky, 85: haze }),
      hour === "night" ? stars(width, height / 2, 30) : "",
      glow(sun * width, height * 0.42, height * 0.7, height * 0.7, "#FFFBEA/70"),
      `<circle cx="${sun * width}" cy="${height * 0.4}" r="${height * 0.22}" fill="#FFFDF0"/>`,
      ...mountainRange(
        peaks([0.08, 150, 0.62], [0.3, 130, 0.42], [0.72, 140, 0.5], [0.92, 160, 0.74]),
        foot + 8,
        { color: far, haze },
        71,
      ),
      ...mountainRange(
        peaks([0, 140, 0.42], [1, 150, 0.5]),
        foot + 12,
        { color: near, haze, tree: pine(tree) },
        93,
      ),
      gradientShape(`M0 ${foot}Q${width / 2} ${foot - 10} ${width} ${foot}V${height}H0Z`, {
        0: mix(path, haze, 0.4),
        100: path,
      }),
      front(),
    ];
    return (
      box(width, height, 0, 0, `fill="${corners}"`) +
      clipped(width, height, view.join("")) +
      box(width, height, 1.5, 12, paint("none", COLOR.bronzeDark, 3))
    );
  });
}
