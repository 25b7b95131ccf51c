/*
 * Draws the treasure basin's background, the coupon piles for the shop and the small pictures for
 * the multipliers. `coupon` is the shared building block: it fills the basin in `hall` and forms
 * the heaps of `pile`. The hall is painted from back to front around `MIDDLE`, so the rings, the
 * rays and the basin move together when that point changes.
 */
import { rays } from "../../art/effects/effectElements";
import { draw } from "../../art/figures/figureNotation";
import { glints, iconAt } from "../../art/giftAndPrivilegeCardArt";
import { pictureWithScale, type SvgPicture, sharpPicture } from "../../art/SvgPicture";
import { glow, gradientShape, parseRows, stars, times } from "../../art/scenery/landscapePainting";
import { lantern } from "../../art/scenery/props";
import { icon } from "../../art/skin/icons";
import { box, COLOR, disc, paint, place, scaled, turned, verticalGradient } from "../../art/svg";

const coupon = (x: number, y: number, turn: number, size: number) =>
  turned(x, y, turn, iconAt("coupon", 0, 0, size));

const [WIDTH, HEIGHT] = [700, 1120];
/** Of the eight multipliers around the basin. */
const MIDDLE = [350, 492] as const;

/**
 * The coupons are painted before the bowl, which covers whatever reaches below its rim, so they
 * seem to stick out of it.
 */
const basin = () =>
  [
    draw("dot ink/40 0 132 150 18"),
    glow(0, -60, 190, 150, "#FFE9A0/100"),
    ...parseRows("-84 -52 -24, 84 -52 26, -42 -84 -8, 40 -88 12, 0 -58 4").map(([x, y, turn]) =>
      coupon(x, y, turn, 104),
    ),
    draw(`shape #9A5A26 M-84 84L-112 132L-78 132L-56 92ZM84 84L112 132L78 132L56 92Z
      shape #C9823A M-140 -30L140 -30C140 60 84 104 0 104C-84 104 -140 60 -140 -30Z
      line #F0C05A 5 M-118 2C-106 54 -62 84 0 84C62 84 106 54 118 2
      shape #E0A04A M-156 -46L156 -46L150 -20L-150 -20Z
      line #FFE9B0 4 M-146 -40L146 -40
      oval bronze 0 38 28
      dot #7A3A12 0 38 12
      rod bronze 9 M-154 -26C-190 -20 -190 26 -146 26M154 -26C190 -20 190 26 146 26`),
    glints("-120 -110 1.6, 120 -130 1.8, 0 -160 1.4"),
  ].join("");

/**
 * The group is clipped to the rounded box because the rays and the sky would otherwise paint over
 * the corners. The two frames come after the closing tag, so they aren't clipped.
 */
const hall = () => [
  `<clipPath id="hall">${box(WIDTH, HEIGHT, 1, 26, "")}</clipPath><g clip-path="url(#hall)">`,
  gradientShape(`M0 0H${WIDTH}V${HEIGHT}H0Z`, { 0: "#5A1E2A", 40: "#A8402E", 70: "#5E2430", 100: "#2A1420" }),
  stars(WIDTH, 300, 40),
  place(...MIDDLE, scaled(0, 0, 2.6, rays("#FFD98A", 400)[0].drawing)),
  disc(...MIDDLE, 330, paint("none", "#F0C05A", 4)),
  disc(...MIDDLE, 180, paint("none", "#F0C05A", 3)),
  ...[60, 640].map((x) => scaled(x, 130, 1.5, lantern)),
  place(MIDDLE[0], MIDDLE[1] + 14, scaled(0, 0, 0.82, basin())),
  "</g>",
  box(WIDTH, HEIGHT, 3, 26, paint("none", COLOR.ink, 6)),
  box(WIDTH, HEIGHT, 7, 22, paint("none", COLOR.bronze, 5)),
];

/**
 * Stacks up to six coupons in rows of three, two and one.
 */
const pile = (count: number) =>
  times(count, (i) => {
    // Row 0 takes coupons 0 to 2, row 1 takes 3 and 4, row 2 takes 5.
    const [row, place] = i < 3 ? [0, i] : i < 5 ? [1, i - 3] : [2, i - 5];
    // How many coupons the row really holds, so that a part-filled row is centred too. With
    // `count` 4, coupon 3 is alone in row 1 and lies at (60, 48); with `count` 5 it moves to x 45
    // to make room for its neighbour.
    const inRow = Math.min(count - [0, 3, 5][row], 3 - row);
    return coupon(60 + (place - (inRow - 1) / 2) * 30, 70 - row * 22, ((i * 37) % 30) - 15, 56);
  }).join("");

/**
 * A seventh coupon would have no place in the pile, hence the limit of 6: pictures 6 and 7 look
 * the same.
 */
export const files: Record<string, SvgPicture> = {
  "Bg/TreasureBasin_bg.png": pictureWithScale(WIDTH, HEIGHT, () => hall().join(""), 1),
  ...Object.fromEntries(
    times(7, (i) => [`UI/Shop/OnSale/${i + 1}.png`, sharpPicture(120, 100, () => pile(Math.min(6, i + 1)))]),
  ),
};

/**
 * The centre of `basinLit` is 12 further right and down than that of `basinPlate`. Laid 12 to the
 * left and above, its ring of radius 64 surrounds the plate of radius 58.
 */
export const pictures: Record<string, SvgPicture> = {
  basinPlate: sharpPicture(124, 124, () =>
    [
      disc(62, 64, 58, `fill="${COLOR.ink}" fill-opacity=".4"`),
      disc(62, 60, 58, paint(verticalGradient("#FFE19A", "#84501F"), COLOR.ink, 3)),
      disc(62, 60, 49, paint(verticalGradient("#7E3A34", "#3E1A22"), COLOR.ink, 2)),
    ].join(""),
  ),
  basinLit: sharpPicture(148, 156, () =>
    [glow(74, 72, 74, 74, "#FFF3B0/100"), disc(74, 72, 64, paint("none", "#FFF6C8", 7))].join(""),
  ),
  coupon: sharpPicture(64, 64, () => icon("coupon", 64)),
};
