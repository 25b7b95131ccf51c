/*
 * Paints a popup scene: a garden wall with a round opening onto a landscape. The layers are listed
 * from back to front, so the wall hides the foot of the bamboo, and the floor hides the foot of
 * the wall. An SVG clip path cuts the landscape to a circle, and the ring painted afterwards
 * covers the cut edge. `view` and the row of tiles are lists themselves, so everything is
 * flattened at the end.
 */
import { groundShadow, solid, stroke } from "../../../art/scenery/buildingParts";
import { glow, gradientShape, mountainRange, scatter, times } from "../../../art/scenery/landscapePainting";
import { bamboo, crane, house, stone } from "../../../art/scenery/props";
import { inscription, popupScene } from "../../../art/scenery/signboard";
import { COLOR, disc, paint, scaled } from "../../../art/svg";

const WIDTH = 606;
/**
 * The opening extends from 32 to 352 across and from 104 to 424 down. Clip path and ring follow
 * these values, but `view` and the steps have coordinates of their own and must be moved with
 * them.
 */
const [X, Y, RADIUS] = [192, 264, 160];

const BLOSSOM = disc(0, 0, 15, 'fill="#FFB8CC"') + disc(-3, -4, 9, 'fill="#FFE4EC"');

/**
 * In the coordinates of the whole scene. It covers 0 to 400 across and 80 to 440 down, more than
 * the opening, so that no gap shows at the edge of the circle.
 */
const view = [
  gradientShape("M0 80H400V440H0Z", { 0: "#6FB8C4", 55: "#FFF0CC" }),
  glow(262, 196, 120, 110, "#FFFFFF/80"),
  disc(262, 196, 38, 'fill="#FFFDF0"'),
  scatter("126 170 0.55, 164 148 0.42", crane),
  ...mountainRange("90 120 120, 300 130 130, 200 90 60", 306, { color: "#86BCB4", haze: "#F4EBCB" }, 21),
  gradientShape("M0 296H400V440H0Z", { 0: "#B4E4DC", 100: "#4E9A9C" }),
  scaled(98, 308, 0.42, house({ levels: 1, width: 130, taper: 0, wall: "#B4533A", roof: "#35606A" })),
  scatter("336 372 0.6, 52 380 0.7", bamboo("#4E8A5E")),
  gradientShape("M0 372Q196 344 400 372V440H0Z", { 0: "#C4DC8C", 100: "#7FB256" }),
];

/** In a garden wall. A visitor stands in it; on the right, the wall is empty. */
export const moonGate = popupScene(546, () =>
  [
    gradientShape(`M0 0H${WIDTH}V80H0Z`, { 0: "#7FC0CC", 100: "#DDEFD8" }),
    scatter("410 90 0.8, 566 110 1", bamboo("#6FAE84")),
    gradientShape(`M0 60H${WIDTH}V440H0Z`, { 0: "#FFF9EA", 60: "#F4E6CC", 100: "#D8BF9C" }),
    gradientShape(`M0 84H${WIDTH}V116H0Z`, { 0: "#7E6A5A/60", 100: "#7E6A5A/0" }),
    solid(`M-6 62H${WIDTH + 6}V86H-6Z`, "#6E9498", "#35565E", 3),
    times(26, (i) =>
      solid(`M${i * 24 - 9} 62V88Q${i * 24} 100 ${i * 24 + 9} 88V62Z`, "#8FB0AE", "#4E767C", 2.4),
    ),
    solid(`M-6 48H${WIDTH + 6}V64H-6Z`, "#A8C4BE", "#5E868A", 3),
    `<clipPath id="gate"><circle cx="${X}" cy="${Y}" r="${RADIUS}"/></clipPath><g clip-path="url(#gate)">`,
    view,
    "</g>",
    disc(X, Y, RADIUS, paint("none", COLOR.ink, 22)),
    disc(X, Y, RADIUS, paint("none", "#8FA6A4", 15)),
    disc(X, Y, RADIUS + 5, paint("none", "#EEF4E6", 2.5)),
    gradientShape(`M0 420H${WIDTH}V546H0Z`, { 0: "#DCCFB0", 100: "#8E9A8E" }),
    stroke(`M0 420H${WIDTH}`, COLOR.ink, 3),
    stroke(
      `M120 422L40 546M264 422L344 546M0 470H${WIDTH}M400 422L500 546M500 422L640 546`,
      "#6E6A5E",
      2.4,
      0.35,
    ),
    solid("M92 408H292L312 428H72Z", "#F4ECD4", "#C4BCA4", 3),
    groundShadow(64, 8, 0.35, X, 414),
    stroke("M428 88V470M562 88V470", COLOR.ink, 7),
    stroke("M428 88V470M562 88V470", "#C9503A", 3.4),
    stroke("M612 146Q560 118 520 134Q480 150 446 118", "#5E3A34", 7),
    scatter(
      "600 136 1.3, 578 112 1, 554 138 1.1, 530 118 0.9, 506 142 0.9, 486 124 0.8, 462 134 0.8, 446 116 0.6",
      BLOSSOM,
    ),
    scatter("378 428 0.5, 590 440 0.8", stone),
    inscription(X, 492, 330),
  ].flat(),
);
