/*
 * Paints the scenery of the friends window: a teahouse above a lake, a boat, a jetty and a strip
 * of mist. Each function returns pieces of SVG around an origin of its own, and later pieces cover
 * earlier ones, so the order in a list is the order in depth. Teahouse and lake form one painting
 * and overlap a little: the lake starts at y = 170, while the teahouse's water reaches down to
 * 176, so no gap shows between them.
 */
import { bystander } from "../../art/figures/bystander";
import { pictureWithScale, type SvgPicture, sharpPicture } from "../../art/SvgPicture";
import {
  ellipse,
  flat,
  lamp,
  lattice,
  postAt,
  railing,
  roof,
  solid,
  stroke,
} from "../../art/scenery/buildingParts";
import { framed } from "../../art/scenery/framedPainting";
import { glow, gradientShape, mountainRange, scatter, times } from "../../art/scenery/landscapePainting";
import { bamboo } from "../../art/scenery/props";
import { mist } from "../../art/skin/framesAndPanels";
import { icon } from "../../art/skin/icons";
import { disc, paint, place, scaled } from "../../art/svg";

/**
 * The table top is at y = 0, its legs reach down to 40, and what stands on it has negative y. The
 * cups at x = -48 and 46 are listed twice, for the cup and for its steam, so move both together. A
 * cup is 16 wide at the rim and 10 at the foot: the left one runs from -56 to -40 above and from
 * -53 to -43 below.
 */
const tea = () => [
  solid("M-66 0H66L60 12H-60Z", "#B06A3C", "#6A3C26", 2.4),
  solid("M-52 12H-44V40H-52ZM44 12H52V40H44Z", "#7C4630", "#5E3324", 2.2),
  solid("M-20 -2Q-24 -24 0 -26Q24 -24 20 -2Z", "#6AA89C", "#3E7A74", 2.4),
  stroke("M20 -18Q34 -20 32 -8M-20 -14L-34 -22", "#3E7A74", 4),
  disc(0, -28, 3.6, paint("#E0B45E", "#5E3324", 1.6)),
  ...[-48, 46].map((x) => solid(`M${x - 8} -12H${x + 8}L${x + 5} -1H${x - 5}Z`, "#FBF3DC", "#CDBB97", 2)),
  ...[-48, 46].map((x) => stroke(`M${x} -18q-6 -8 0 -14t0 -14`, "#FFFFFF", 2.4, 0.55)),
];

/** At the top of the window. */
const teahouse = () => [
  gradientShape("M0 0H616V176H0Z", { 0: "#2F5C74", 55: "#E8A777", 100: "#F7D9A4" }),
  glow(470, 96, 120, 60, "#FFE9B8/80"),
  mountainRange(
    "60 130 90, 250 140 80, 430 130 90, 600 140 70",
    120,
    { color: "#5D8890", haze: "#F0C396" },
    60,
  ),
  gradientShape("M0 124H616V176H0Z", { 0: "#7FA9A4", 100: "#3C6F78" }),
  scatter("36 150 0.62, 74 156 0.5, 588 150 0.6", bamboo("#2F6A54")),
  flat("M150 150H470V176H150Z", "#2B4A52", 0.5),
  place(
    310,
    152,
    solid("M-170 0H170V10H-170Z", "#C98A4A", "#7C4630", 2.6),
    ...[-140, -62, 62, 140].map((x) => postAt(x, 0, 92, 9)),
    lattice(-101, -84, 70, 18),
    lattice(101, -84, 70, 18),
    place(0, -92, roof({ eaves: 178, ridge: 96, height: 34, lift: 14, color: "#35505A" })),
    ...[-100, 100].map((x) => place(x, -72, lamp(0.62))),
    scaled(0, -14, 0.86, tea().join("")),
    railing(-168, -70, 0, 18),
    railing(70, 168, 0, 18),
  ),
];

/**
 * `flower` is SVG text in the leaf's own coordinates. It follows the leaf, so it lies on top, and
 * it is scaled along with it.
 */
const leaf = (x: number, y: number, size: number, flower = "") =>
  scaled(
    x,
    y,
    size,
    solid("M0 0L34 -12Q46 2 24 14T-34 12T-36 -12T18 -18Z", "#6FAE7C", "#3E7A62", 2.4) + flower,
  );
/**
 * One lotus shared by three leaves. Its offset is scaled too: on the leaf of size 1.2 it moves by
 * -36 and -55.2.
 */
const lily = place(-30, -46, icon("lotus", 44));

/** Shown below empty and very short lists. The keel is at (0, 0). */
const boat = () => [
  ellipse(0, -2, 190, 16, 'fill="#16323E" fill-opacity=".35"'),
  bystander({ style: "flowing", robe: "#C04A62", sash: "#2E8F7C" }, -62, -18, 0.72, true),
  bystander({ style: "strawhat", robe: "#56744A", sash: "#C9702E" }, 50, -18, 0.72),
  solid("M-176 -62Q-90 -40 0 -40T176 -62Q160 -10 112 -2H-112Q-160 -10 -176 -62Z", "#C9824A", "#7A4630"),
  stroke("M-160 -44Q-80 -26 0 -26T160 -44", "#E8B878", 3),
  place(150, -104, stroke("M0 44V-6H-14", "#5E3324", 5), place(-14, -6, lamp(0.7))),
  stroke("M-150 12H-60M-30 18H70M96 10H170", "#DDF0E4", 3, 0.5),
];

/** Below the teahouse, behind the lists. */
const lake = (width: number, height: number) => [
  gradientShape(`M0 170H${width}V${height}H0Z`, { 0: "#3C6F78", 100: "#1F4654" }),
  glow(470, 176, 190, 60, "#F7D9A4/45"),
  ...times(16, (i) =>
    stroke(`M${(i * 149) % 560} ${210 + i * 43}h${34 + ((i * 37) % 50)}`, "#BFE0D2", 2.6, 0.28),
  ),
  leaf(70, height - 250, 1, lily),
  leaf(560, height - 330, 0.9),
  leaf(520, height - 300, 1.1, lily),
  leaf(46, height - 60, 1.3),
  leaf(572, height - 70, 1.2, lily),
];

/** A recommended player stands on it. */
const jetty = () => [
  ...[36, 296, 556].map((x) => solid(`M${x - 8} 26H${x + 8}V47H${x - 8}Z`, "#7C4630", "#3E2A2A", 2.4)),
  solid("M12 3H580L590 24H2Z", "#E0A868", "#B4743E", 2.6),
  stroke(times(9, (i) => `M${70 + i * 56} 4l${(i - 4) * 1.4} 19`).join(""), "#7C4630", 2, 0.7),
  solid("M2 24H590V34H2Z", "#9A6238", "#6A3E28", 2.6),
];

/**
 * The jetty is drawn to fit these 592 by 48 exactly, with planks up to x = 590 and posts down to y
 * = 47, so a change of size needs new paths. Its posts come first, so the beam hides their tops.
 * The seams between the planks lean outwards from the middle one, from -5.6 on the left to 5.6 on
 * the right, which makes the deck seem to come towards the viewer.
 */
export const pictures: Record<string, SvgPicture> = {
  jetty: sharpPicture(592, 48, () => jetty().join("")),
  lakeMist: sharpPicture(616, 48, (width, height) => mist(width, height, "#285260")),
};

/**
 * The lake has to come after the teahouse to cover its lower edge. Its leaves are placed from the
 * bottom and follow the height, but its 16 waves are placed from the top and end at 210 + 15 * 43
 * = 855, so a much taller painting would need more. The boat's keel is put at (210, 236), which
 * leaves the hull, 176 to each side, between x = 34 and 386 and keeps the ripples below it inside
 * the 260.
 */
export const files: Record<string, SvgPicture> = {
  "UI/Friend/teahouse.png": framed(616, 900, () => [...teahouse().flat(), ...lake(616, 900)]),
  "UI/Friend/boat.png": pictureWithScale(420, 260, () => place(210, 236, ...boat()), 1.5),
};
