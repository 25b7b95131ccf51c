/** The path in the background passes seven ledges, one for each day. */
import { bystander } from "../../art/figures/bystander";
import { draw } from "../../art/figures/figureNotation";
import { glow, gradientShape, mountainRange, scatter, stars } from "../../art/scenery/landscapePainting";
import { house, lanternPost, pine } from "../../art/scenery/props";
import { box, COLOR, line, paint, place, scaled, verticalGradient } from "../../art/svg";

/**
 * Closed outline of the winding path, not a centre line: it runs down one edge, crosses at the
 * bottom and comes back up the other. The width gives the depth, from 20 at the top (322 to 342)
 * to 160 at the bottom (540 to 700).
 */
const WAY = `M322 186C330 214 300 226 380 240C500 258 580 262 574 292C566 330 120 340 98 384C84 424 560 440 574 492
  C584 540 110 548 92 600C84 650 566 660 578 706C588 754 110 764 90 816C80 868 470 880 540 962L700 962
  C660 880 170 850 168 816C166 790 660 762 652 706C646 656 172 640 168 600C164 570 640 540 638 492C634 440 158 410 156 384
  C154 360 620 344 622 292C622 250 520 240 420 228C340 220 362 210 342 186Z`;

/**
 * Each entry is x, y and scale. The scale grows from 0.3 at the top to 0.84 at the bottom, in
 * keeping with the widening path; prints that are moved up or down need a matching scale.
 */
const STEPS =
  "520 250 0.3, 560 262 0.34, 590 280 0.38, 580 312 0.42, 160 372 0.44, 128 388 0.48, 142 416 0.5, 560 472 0.54, 604 490 0.58, 586 522 0.6, 150 588 0.6, 122 606 0.66, 150 638 0.66, 574 690 0.7, 616 708 0.74, 590 744 0.76, 150 800 0.76, 124 824 0.82, 170 858 0.84";
/**
 * Drawn around the origin, so that each entry of STEPS can place and scale it.
 */
const footprint = draw("patch #8FA6C4/60 M-7 8C-10 -2 -8 -12 0 -12C8 -12 10 -2 7 8C3 12 -3 12 -7 8Z");

/**
 * Used both for the trees on the far hills and for those along the path, so the two always match.
 */
const SNOWY = pine("#3E6672", "#F2F7FA");
/**
 * Here the third number works as the radius, because the flake is a circle of radius 1.
 */
const FLAKES =
  "60 40 3, 140 96 2, 210 30 2.4, 470 60 3, 560 130 2.2, 620 40 2.6, 30 180 2.6, 250 150 2, 400 110 2.4, 520 210 2.2, 34 300 3, 640 380 2.6, 20 470 2.4, 650 590 3, 24 700 2.6, 650 800 2.6, 40 930 3, 330 970 2.6";
const flake = '<circle r="1" fill="#FFFFFF" fill-opacity=".85"/>';

/**
 * Paints from back to front: sky, hills and the distant house, then the snowfield, the path with
 * its footprints, and last the things standing on it. Later layers cover earlier ones, so the
 * order matters; the flakes come last to fall in front of everything. Some helpers return lists
 * and others strings, hence the flattening. The coordinates belong to a picture of 664 by 1012.
 */
export const homeward = () =>
  [
    gradientShape("M0 0H664V1012H0Z", { 0: "#3C4E84", 10: "#8A8CB4", 17: "#F4C8B0", 19: "#FFE4C0" }),
    stars(664, 80, 20),
    glow(332, 170, 330, 120, "#FFEBC4/85"),
    mountainRange(
      "30 160 130, 190 150 100, 500 170 120, 640 170 160",
      204,
      { color: "#8EA2C4", haze: "#F0DCD4" },
      44,
    ),
    mountainRange("-10 180 100, 680 190 110", 212, { color: "#6E88AE", haze: "#D0D4E0", tree: SNOWY }, 71),
    scaled(332, 192, 0.4, house({ levels: 4, width: 70, taper: 9, wall: "#B4432E", roof: "#DCE6F0" })),
    gradientShape("M0 190Q180 176 332 186T664 182V1012H0Z", {
      0: "#FBF3EE",
      12: "#E4ECF6",
      60: "#BCCFE6",
      100: "#93ACCE",
    }),
    gradientShape(WAY, { 0: "#FFFFFF", 30: "#F4EDEA", 100: "#E4DCE6" }),
    scatter(STEPS, footprint),
    scatter("250 200 0.3, 214 206 0.36, 452 202 0.32, 494 214 0.3, 640 252 0.42, 40 262 0.5", SNOWY),
    scatter("508 276 0.24, 196 384 0.32, 528 494 0.38, 204 600 0.44, 520 712 0.5, 214 820 0.54", lanternPost),
    scatter("650 420 0.54, 20 540 0.6, 654 650 0.66, 12 760 0.72, 656 850 0.7", SNOWY),
    bystander({ style: "buns", robe: "#C8402E", sash: "#FFE19A" }, 410, 232, 0.2, true),
    glow(572, 930, 170, 130, "#FFC060/85"),
    scaled(572, 988, 0.86, house({ levels: 2, width: 92, taper: 22, wall: "#B4532E", roof: "#F4F8FC" })),
    scatter("396 1006 0.74, 120 1010 0.9, 30 1000 0.8", SNOWY),
    scatter(FLAKES, flake),
  ].flat();

/** `isWarm`: the day's rewards can be claimed. */
export const ledge = (width: number, height: number, isWarm: boolean) => {
  // Only colours differ between the two states; the shape is the same, so a row does not shift
  // when its reward becomes available.
  const [top, low, rim] = isWarm ? ["#FFFBEC", "#FFDD96", "#C8802A"] : ["#F6FAFE", "#C8D8EA", "#8FA6C4"];
  // The right end of the snow is measured from here, while its middle has fixed points up to x =
  // 330. At a width of 456 this is 454, and the right part begins at 394; a width below about 392
  // would make the outline fold back over itself.
  const right = width - 2;
  // From bottom to top: the shaded underside, the slab with its dark edge, a thinner rim set
  // inside it, and the snow cap that hides the slab's upper edge.
  return [
    `<path d="M16 ${height - 12}H${width - 16}L${width - 30} ${height - 2}H30Z" ${paint(isWarm ? "#9A6230" : "#5E7698", COLOR.ink, 2.5)} stroke-linejoin="round"/>`,
    place(0, 6, box(width, height - 14, 1.5, 14, paint(verticalGradient(top, low), COLOR.ink, 3))),
    place(0, 6, box(width, height - 14, 5.5, 10, paint("none", rim, 2))),
    draw(`shape white M2 26C-2 8 16 2 34 7C70 -1 120 2 160 6C230 0 330 1 ${right - 60} 6C${right - 30} 0 ${right + 3} 6 ${right} 26
      C${right - 8} 30 ${right - 14} 16 ${right - 30} 15C${right - 46} 24 ${right - 62} 14 ${right - 84} 14C300 17 210 11 150 15C110 18 74 11 50 15C30 26 12 30 2 26Z`),
  ].join("");
};

/**
 * The lantern is drawn around the origin and moved to 36, 40, the middle of a 72 by 80 picture.
 * Lit, it gets a glow behind it; unlit, a white stroke is laid over its top instead, in picture
 * coordinates and therefore outside `place`.
 */
export const dayLantern = (isLit: boolean) =>
  place(
    36,
    40,
    draw(`
      ${isLit ? "glow #FFB84A/90 0 0 36 38" : ""}
      line #5A3A2A 3 M0 -38L0 -26
      shape ${isLit ? "#F0603C" : "#8E9AAE"} M-22 -20C-32 -10 -32 12 -22 22L22 22C32 12 32 -10 22 -20Z
      line ${isLit ? "#FFD98A" : "#C4D0E0"} 2.5 M-11 -19Q-18 1 -11 21M11 -19Q18 1 11 21
      shape ${isLit ? "bronze" : "#6E7A90"} M-13 -27L13 -27L13 -19L-13 -19ZM-13 21L13 21L13 28L-13 28Z`),
  ) + (isLit ? "" : line("M14 20Q36 10 58 20", "#FFFFFF", 6));
