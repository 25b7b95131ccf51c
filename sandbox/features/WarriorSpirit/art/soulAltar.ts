/*
 * Paints the scene behind a popup, from the back wall to the altar cloth, as one list in which
 * later entries cover earlier ones. The light and its rings come first, then posts, floor and
 * altar top, and last the casket and the cloth. Casket and cloth are drawn around x = 0 and are
 * moved into place only when the scene is put together. The rings come from a `map` and so form a
 * nested list, which is why the whole list is flattened at the end.
 */
import { brackets, groundShadow, postAt, solid, stroke } from "../../../art/scenery/buildingParts";
import { glow, gradientShape, sunbeams, times } from "../../../art/scenery/landscapePainting";
import { popupScene } from "../../../art/scenery/signboard";
import { COLOR, disc, mirrored, paint, place } from "../../../art/svg";

/**
 * The altar top is written in plain numbers for this width: its corners at 14 and 592 add up to
 * 606. Another width would move the light, posts and casket but leave the altar top behind.
 */
const WIDTH = 606;
/**
 * At 303, the cloth's upper edge of 282 to either side runs from 21 to 585, just inside the altar
 * top's 14 to 592.
 */
const MIDDLE = WIDTH / 2;

/** Open, with the middle of its foot at (0, 0). */
const casket = [
  groundShadow(96, 10, 0.5),
  solid("M-74 -54L-88 -98H88L74 -54Z", "#8A2E2A", "#5A1A1E", 3.4),
  solid("M-64 -58L-74 -89H74L64 -58Z", "#FFFBE0", "#FFC05A", 2.6),
  solid("M-78 -56H78L70 0H-70Z", "#D84A34", "#8A2626", 3.4),
  stroke("M-67 -44H67L61 -11H-61Z", COLOR.bronzeLight, 3),
  solid("M-16 -62H16V-30Q0 -17 -16 -30Z", "#FFE19A", "#B87A2E", 3),
  disc(0, -42, 5, `fill="${COLOR.ink}"`),
].join("");

/** Covers the altar's front. */
const cloth = (height: number) =>
  [
    solid(`M-282 0H282L274 ${height}H-274Z`, "#FFF6DE", "#E8D0A0", 3),
    stroke(`M-268 10H268L261 ${height - 10}H-261Z`, "#C9503A", 3),
    stroke(times(28, (i) => `M${i * 20 - 270} ${height + 2}v10`).join(""), COLOR.ink, 7),
    stroke(times(28, (i) => `M${i * 20 - 270} ${height + 2}v10`).join(""), "#E8B45E", 4),
  ].join("");

/** In an old temple. The souls' cells hang left and right of the light from their casket. */
export const soulAltar = popupScene(736, () =>
  [
    gradientShape(`M0 0H${WIDTH}V736H0Z`, { 0: "#0C1E2C", 50: "#1E4A54", 70: "#12303A", 100: "#0C1E26" }),
    sunbeams(MIDDLE, 210, 420, 18, "#FFD98A"),
    glow(MIDDLE, 220, 300, 300, "#FFC45A/85"),
    [118, 134].map((radius) => disc(MIDDLE, 200, radius, paint("none", "#FFE19A", 4))),
    disc(MIDDLE, 200, 116, 'fill="#FFF6D8" fill-opacity=".4"'),
    gradientShape(`M${MIDDLE - 110} 60H${MIDDLE + 110}L${MIDDLE + 66} 350H${MIDDLE - 66}Z`, {
      0: "#FFF3C0/0",
      100: "#FFF8D8/90",
    }),
    mirrored(WIDTH, postAt(156, 430, 430, 22) + postAt(4, 430, 430, 22)),
    place(MIDDLE, 0, brackets(MIDDLE, 0, 30)),
    gradientShape(`M0 420H${WIDTH}V736H0Z`, { 0: "#5E3A34", 100: "#2A1A20" }),
    solid("M14 404H592L600 436H6Z", "#E08A5A", "#A8503A", 3.4),
    place(MIDDLE, 428, casket),
    place(MIDDLE, 434, cloth(196)),
  ].flat(),
);
