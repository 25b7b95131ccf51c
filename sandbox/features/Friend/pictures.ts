import type { Picture } from "../../art/Picture";
import { roof } from "../../art/scenery/buildings";
import { flat, lamp, lattice, postAt, railing, solid, stroke } from "../../art/scenery/edged";
import { framed } from "../../art/scenery/framed";
import { glow, range, scatter, wash } from "../../art/scenery/painting";
import { bamboo } from "../../art/scenery/things";
import { disc, paint, place, scaled } from "../../art/svg";

/** A pot and two cups that still steam. */
const tea = () => [
  solid("M-66 0H66L60 12H-60Z", "#B06A3C", "#6A3C26", 2.4),
  solid("M-52 12H-44V40H-52ZM44 12H52V40H44Z", "#7C4630", "#5E3324", 2.2),
  solid("M-20 -2Q-24 -24 0 -26Q24 -24 20 -2Z", "#6AA89C", "#3E7A74", 2.4),
  stroke("M20 -18Q34 -20 32 -8M-20 -14L-34 -22", "#3E7A74", 4),
  disc(0, -28, 3.6, paint("#E0B45E", "#5E3324", 1.6)),
  ...[-48, 46].map((x) => solid(`M${x - 8} -12H${x + 8}L${x + 5} -1H${x - 5}Z`, "#FBF3DC", "#CDBB97", 2)),
  ...[-48, 46].map((x) => stroke(`M${x} -18q-6 -8 0 -14t0 -14`, "#FFFFFF", 2.4, 0.55)),
];

/** An open house over the water, where friends sit in the evening. */
const teahouse = () => [
  wash("M0 0H616V176H0Z", { 0: "#2F5C74", 55: "#E8A777", 100: "#F7D9A4" }),
  glow(470, 96, 120, 60, "#FFE9B8/80"),
  range("60 130 90, 250 140 80, 430 130 90, 600 140 70", 120, { color: "#5D8890", haze: "#F0C396" }, 60),
  wash("M0 124H616V176H0Z", { 0: "#7FA9A4", 100: "#3C6F78" }),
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

export const files: Record<string, Picture> = {
  "UI/Friend/teahouse.png": framed(616, 176, () => teahouse().flat()),
};
