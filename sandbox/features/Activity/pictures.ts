/*
 * Builds two pictures as SVG strings, listed under their paths in `files`. `street` and `board`
 * return fragments that are joined into one image, and as SVG paints in document order, later
 * fragments cover earlier ones. Both halves measure from `STREET`, so changing it moves the seam
 * between the scene and the wall for both together. The corner picture depends on none of this and
 * sets two props side by side.
 */
import { bystander } from "../../art/figures/bystander";
import { pictureWithScale, type SvgPicture } from "../../art/SvgPicture";
import { post, roof } from "../../art/scenery/buildingParts";
import { bonsai, standingLamp } from "../../art/scenery/fullScreenWindowBackground";
import {
  glow,
  gradientShape,
  mountainRange,
  scatter,
  stars,
  times,
} from "../../art/scenery/landscapePainting";
import { house, lantern, pine } from "../../art/scenery/props";
import { skyLantern } from "../../art/scenery/screenBackgrounds";
import {
  box,
  COLOR,
  line,
  mirrored,
  notchedLine,
  paint,
  place,
  scaled,
  verticalGradient,
} from "../../art/svg";

/**
 * Size of `bg.png`. Sky and wall stretch with it, but houses, fireworks and figures have fixed x
 * coordinates, so a different width needs those adjusted too.
 */
const [WIDTH, HEIGHT] = [696, 1104];
/** Y coordinate of its lower end. */
const STREET = 250;

/**
 * Drawn around the origin, so the caller positions it with `scaled`. `color` must come without an
 * opacity, because the glow appends one.
 */
const firework = (color: string) =>
  glow(0, 0, 80, 80, `${color}/55`) +
  times(12, (i) => {
    const [x, y] = [Math.cos((i * Math.PI) / 6), Math.sin((i * Math.PI) / 6)];
    // Leaves the centre empty: rays start at radius 14, and even ones end at 34, odd ones at 46.
    return line(`M${x * 14} ${y * 14}L${x * (34 + (i % 2) * 12)} ${y * (34 + (i % 2) * 12)}`, color, 3.4);
  }).join("");

/**
 * From back to front: the ground comes after the houses to cover what reaches below its edge, and
 * the figures come after the ground.
 */
const street = () => [
  gradientShape(`M0 0H${WIDTH}V${STREET}H0Z`, { 0: "#1C2C52", 45: "#56548A", 78: "#D98A86", 100: "#FFD098" }),
  stars(WIDTH, 110, 34),
  mountainRange("90 180 150, 330 220 120, 620 190 170", STREET, { color: "#7A6A98", haze: "#F0A890" }, 210),
  mountainRange(
    "-10 170 110, 700 190 120",
    STREET,
    { color: "#54507E", haze: "#C88A8E", tree: pine("#383A62") },
    231,
  ),
  scaled(138, STREET - 8, 0.62, house({ levels: 4, width: 62, taper: 8, wall: "#A2452F", roof: "#2C3A5C" })),
  scaled(560, STREET - 8, 0.56, house({ levels: 3, width: 84, taper: 12, wall: "#A2452F", roof: "#2C3A5C" })),
  glow(138, STREET - 60, 120, 90, "#FFC060/45"),
  glow(560, STREET - 50, 130, 80, "#FFC060/45"),
  scaled(262, 92, 1, firework("#FFD98A")),
  scaled(486, 74, 0.8, firework("#FF9AA8")),
  scatter("46 96 0.5, 344 132 0.36, 632 84 0.5, 408 168 0.26", skyLantern),
  gradientShape(`M0 ${STREET - 22}Q${WIDTH / 2} ${STREET - 34} ${WIDTH} ${STREET - 22}V${STREET + 20}H0Z`, {
    0: "#E8B488",
    100: "#8A5A50",
  }),
  bystander({ style: "buns", robe: "#C04A62", sash: "#E8C84A" }, 270, STREET - 6, 0.5, true),
  bystander({ style: "scholar", robe: "#3E7A92", sash: "#E8C84A" }, 326, STREET - 6, 0.56),
  bystander({ style: "strawhat", robe: "#56744A", sash: "#C9702E" }, 436, STREET - 6, 0.54),
];

/** The wall behind the banners. */
const board = () => [
  place(
    0,
    STREET - 10,
    box(WIDTH, HEIGHT - STREET + 10, 1.5, 18, paint(verticalGradient("#54362E", "#2C1C20"), COLOR.ink, 3)),
  ),
  line(times(7, (i) => `M${(WIDTH * (i + 1)) / 8} ${STREET}V${HEIGHT - 12}`).join(""), `${COLOR.ink}38`, 3),
  glow(WIDTH / 2, STREET + 30, 380, 240, "#FFB060/40"),
  place(14, STREET + 2, notchedLine(WIDTH - 28, HEIGHT - STREET - 16, 0, 12, `${COLOR.bronze}88`)),
  mirrored(WIDTH, place(12, HEIGHT - 4, post(HEIGHT - STREET + 4, 18))),
  place(
    WIDTH / 2,
    STREET - 2,
    roof({ eaves: 356, ridge: 330, height: 26, lift: 14, color: "#2F6A74", tiles: 20 }),
  ),
  scatter(`64 ${STREET + 6} 0.4, ${WIDTH - 64} ${STREET + 6} 0.4`, lantern),
];

export const files: Record<string, SvgPicture> = {
  /** Shown below the last banner if the list is short. */
  "UI/Activity/Info/corner.png": pictureWithScale(
    636,
    340,
    () => scaled(130, 322, 1.5, bonsai()) + scaled(466, 322, 1.5, standingLamp),
    1.5,
  ),
  "UI/Activity/Info/bg.png": pictureWithScale(
    WIDTH,
    HEIGHT,
    () => {
      const sky = `<clipPath id="street">${box(WIDTH, STREET + 60, 1, 18, "")}</clipPath>
        <g clip-path="url(#street)">${street().flat().join("")}</g>${box(WIDTH, STREET + 60, 1.5, 18, paint("none", COLOR.ink, 3))}`;
      // The sky box ends at y 310 and the wall starts at 240, so the wall must come second to hide
      // the overlap.
      return [sky, ...board()].join("");
    },
    1.5,
  ),
};
