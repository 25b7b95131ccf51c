/** Where the guild keeps the boxes that its members win in the trial. */
import { bystander } from "../../art/figures/bystander";
import { sharpPicture } from "../../art/SvgPicture";
import { brackets, groundShadow, lamp, postAt, solid, stroke } from "../../art/scenery/buildingParts";
import { glow, gradientShape, times } from "../../art/scenery/landscapePainting";
import { popupScene } from "../../art/scenery/signboard";
import { COLOR, disc, mirrored, place, scaled } from "../../art/svg";

/**
 * By the box's id in the trial: light side, dark side and metal fittings.
 */
const WOOD = { 1: ["#D89A5A", "#8A5230", "#C9CFD2"], 2: ["#FFE08A", "#D08A2A", "#FFF3C0"] } as const;

/** 94 high, standing on (0, 0). */
export const chest = (kind: keyof typeof WOOD) => {
  const [light, dark, fitting] = WOOD[kind];
  // Later shapes cover earlier ones, so the order matters. The horizontal band from -56 to -44
  // hides the seam where the lid, ending at -50, overlaps the body, starting at -52. The lock
  // comes after the band and the keyhole last. The two vertical bands are drawn from their left
  // edges, so -36 and 24 are mirror images: with a width of 12 they cover -36 to -24 and 24 to 36.
  return [
    groundShadow(52, 8, 0.26, 0, 2),
    solid("M-50 -52H50L46 0H-46Z", light, dark),
    solid("M-54 -50C-54 -84 -34 -94 0 -94C34 -94 54 -84 54 -50Z", light, dark),
    stroke("M-46 -56C-44 -78 -30 -86 0 -86", "#FFFFFF", 4, 0.5),
    [-36, 24].map((x) => solid(`M${x} -90h12V0h-12Z`, fitting, dark, 2.4)).join(""),
    solid("M-56 -56H56V-44H-56Z", fitting, dark, 2.6),
    solid("M-13 -62H13V-32Q0 -22 -13 -32Z", fitting, dark, 2.6),
    disc(0, -46, 5, `fill="${COLOR.ink}"`),
  ].join("");
};

/**
 * Other coordinates in the hall are centred for this width by hand, such as the glows at 163 and
 * 443 and the beam from 22 to 584, so they have to change with it.
 */
const WIDTH = 606;
const MIDDLE = WIDTH / 2;

/** Says what a member has brought back. Tallies hang from each other. */
export const tally = sharpPicture(
  548,
  92,
  () =>
    [
      stroke("M70 0V20M478 0V20", COLOR.ink, 7),
      stroke("M70 0V20M478 0V20", "#C9503A", 3.4),
      solid("M10 8H538L546 16V80L538 88H10L2 80V16Z", "#FFE9C0", "#E0B880"),
      stroke("M14 16H534", "#FFF8E4", 3),
      stroke("M16 80H220M300 82H530M330 14H500", "#B07A44", 2, 0.35),
    ].join(""),
  [90, 0, 90, 0],
);

/**
 * `y` is the ground. The pole is a wide dark stroke with a narrower light one on top, which leaves
 * an outline. The chest comes last to cover the lower ends of the ropes, and its base is 6 above
 * the ground, so that it seems to be carried.
 */
const bearers = (y: number) =>
  [
    groundShadow(210, 12, 0.35, MIDDLE, y),
    bystander({ style: "ponytail", robe: "#3A6EA8", sash: "#E0B04A" }, MIDDLE - 122, y, 0.6, true),
    bystander({ style: "shaven", robe: "#B8763A", sash: "#D5452D" }, MIDDLE + 112, y, 0.6, true),
    stroke(`M${MIDDLE - 40} ${y - 62}L${MIDDLE} ${y - 46}L${MIDDLE + 40} ${y - 62}`, COLOR.ink, 5),
    stroke(`M${MIDDLE - 170} ${y - 62}H${MIDDLE + 170}`, COLOR.ink, 12),
    stroke(`M${MIDDLE - 170} ${y - 63}H${MIDDLE + 170}`, "#D8A050", 6),
    scaled(MIDDLE, y - 6, 0.56, chest(1)),
  ].join("");

/** Only the wall in the middle, on which the members' tallies hang, may stretch. */
export const boxHall = (height: number) =>
  popupScene(
    height,
    () => [
      gradientShape(`M0 0H${WIDTH}V${height}H0Z`, { 0: "#35706E", 100: "#1C444A" }),
      stroke(times(9, (i) => `M${i * 76} 0V${height}`).join(""), "#163A40", 3, 0.6),
      [163, 443].map((x) => glow(x, 140, 150, 130, "#FFD98A/80")),
      gradientShape(`M0 ${height - 96}H${WIDTH}V${height}H0Z`, { 0: "#C99A6A", 100: "#7A4A34" }),
      stroke(`M0 ${height - 96}H${WIDTH}`, COLOR.ink, 3),
      mirrored(WIDTH, postAt(8, height - 90, height - 90, 24)),
      place(MIDDLE, 0, brackets(MIDDLE, 0, 28)),
      mirrored(WIDTH, place(54, 28, lamp(0.9))),
      place(MIDDLE, 28, lamp(1.2)),
      solid("M22 214H584V234H22Z", "#E0A468", "#96593A"),
    ],
    () => bearers(height - 22),
  );
