/*
 * Paints the lucky wheel, its needle and light, and the observatory in which it stands. The wheel
 * is built around the point 0, 0: each part is drawn pointing upwards, turned to its angle and at
 * last moved to the picture's middle. The background leaves the wheel out, because it is a picture
 * of its own, while the banner paints both together. The gold fields have to agree with the order
 * of the prizes in `wheelPrizes.ts`.
 */
import { bystander } from "../../art/figures/bystander";
import { draw } from "../../art/figures/figureNotation";
import { pictureWithScale, type SvgPicture, sharpPicture } from "../../art/SvgPicture";
import { railing } from "../../art/scenery/buildingParts";
import { backdrop } from "../../art/scenery/framedPainting";
import { glow, gradientShape, mountainRange, stars, times } from "../../art/scenery/landscapePainting";
import { house, pine } from "../../art/scenery/props";
import { COLOR, disc, line, paint, place, scaled, turned, verticalGradient } from "../../art/svg";
import { bannerOf } from "../Activity/banners";

const SIZE = 680;
/**
 * Twelve places of 30 degrees each. The angles below and the shape of `field` are written for this
 * number, so changing it alone would break the wheel.
 */
const PLACES = 12;
/** A trigram. */
const bars = (code: number) =>
  times(3, (i) => {
    // Upwards is negative, so the lowest bit gives the bar nearest the centre, at -116, and the
    // third lies at -134.
    const y = -116 - i * 9;
    // A set bit is an unbroken bar, a cleared one has a gap of 8 in the middle. Code 3 thus gives
    // two whole bars inside and a broken one outside.
    return line((code >> i) & 1 ? `M-15 ${y}H15` : `M-15 ${y}H-4M4 ${y}H15`, "#FFE19A", 5);
  }).join("");

const wheel = () => {
  // One mark every 5 degrees. Each sixth is longer and paler, and since that makes 30 degrees, it
  // points to the middle of a field.
  const marks = times(72, (i) =>
    turned(
      0,
      0,
      i * 5,
      line(`M0 -326V${i % 6 ? -318 : -310}`, i % 6 ? COLOR.bronzeDark : "#FFF0B8", i % 6 ? 2.5 : 4),
    ),
  );
  // Shifted by half a field, so that the spokes run along the borders between two places.
  const spokes = times(PLACES, (i) =>
    turned(0, 0, i * 30 + 15, line("M0 -158V-298", `${COLOR.bronze}AA`, 3)),
  );
  // The two grand prizes lie opposite each other, on gold.
  const field = "M-41 -152L-78 -290A300 300 0 0 1 78 -290L41 -152A157 157 0 0 0 -41 -152Z";
  const fields = times(PLACES, (i) => {
    // Indexes 0 and 6 are the two places with the `GREAT` share in `wheelPrizes.ts`. If those
    // move, this condition has to follow. Of the other fields, every second one is slightly
    // lighter.
    const light =
      i % 6 === 0 ? 'fill="#F0B040" fill-opacity=".62"' : `fill="#FFE19A" fill-opacity="${i % 2 ? 0 : 0.1}"`;
    return turned(0, 0, i * 30, `<path d="${field}" ${light}/>`);
  });
  // At 45, 135, 225 and 315 degrees, each at the outer end of a spoke.
  const knobs = times(4, (i) =>
    turned(
      0,
      0,
      i * 90 + 45,
      disc(0, -318, 15, paint(verticalGradient("#FFE9A8", "#B8742E"), COLOR.ink, 3)) +
        disc(0, -318, 6, `fill="${COLOR.cinnabar}"`),
    ),
  );
  // From back to front: shadow, rim, marks, fields, spokes, hub, knobs. The spokes come after the
  // fields to cover their seams. The eight codes are ordered so that two opposite ones add up to
  // 7, as 3 and 4 do: where one has a whole bar, the other has a broken one.
  return place(
    SIZE / 2,
    SIZE / 2,
    disc(0, 8, 332, `fill="${COLOR.ink}" fill-opacity=".35"`),
    disc(0, 0, 332, paint(verticalGradient("#FFE19A", "#84501F"), COLOR.ink, 4)),
    disc(0, 0, 305, paint(verticalGradient("#5A2F22", "#33181A"), COLOR.ink, 4)),
    disc(0, 0, 299, paint("none", COLOR.bronze, 2)),
    ...marks,
    ...fields,
    ...spokes,
    disc(0, 0, 160, paint(verticalGradient("#FFE19A", "#9A6128"), COLOR.ink, 4)),
    disc(0, 0, 150, paint(verticalGradient("#3E8F84", "#1B5650"), COLOR.ink, 3)),
    glow(0, -20, 130, 110, "#9CE8CC/50"),
    ...times(8, (i) => turned(0, 0, i * 45, bars([7, 3, 5, 1, 0, 4, 2, 6][i]))),
    disc(0, 0, 96, paint("none", "#FFE19A", 2.5)),
    ...knobs,
  );
};

/** Points upwards and turns around the picture's centre. */
const needle = () =>
  place(
    42,
    150,
    draw(`
      shape #E8503A M0 -144L15 -96L10 -20L-10 -20L-15 -96Z
      patch #FFB08A/80 M0 -134L-10 -94L-6 -24L0 -24Z
      shape #C8D6DC M-9 20L9 20L7 74L0 96L-7 74Z
      shape #FFD98A M0 -30C17 -30 30 -17 30 0C30 17 17 30 0 30C-17 30 -30 17 -30 0C-30 -17 -17 -30 0 -30Z
      oval #2F8074 0 0 17
      dot #FFFFFF/70 -5 -6 5`),
  );

const FLOOR = 1060;

/**
 * The bystander has to stay the last entry, because the banner cuts off the last one to leave him
 * out. The sky begins at -180 and the floor ends at 1460, so the scene still fills the background
 * when it is moved down by 160.
 */
const observatory = () => [
  gradientShape("M0 -180H720V1460H0Z", {
    0: "#101C3C",
    30: "#233E6A",
    58: "#5A7A9C",
    72: "#E0B890",
    76: "#F2CFA0",
  }),
  stars(720, 760, 110),
  glow(360, 578, 560, 560, "#8FD0E8/45"),
  line("M70 210L126 168L196 190L236 140M560 130L604 190L664 176L690 240", "#CFE6FF66", 2.4),
  ...[
    [70, 210],
    [126, 168],
    [196, 190],
    [236, 140],
    [560, 130],
    [604, 190],
    [664, 176],
    [690, 240],
  ].map(([x, y]) => disc(x, y, 4.5, 'fill="#FFF6DC"')),
  mountainRange(
    "60 220 360, 300 200 180, 520 200 210, 690 220 400",
    FLOOR - 40,
    { color: "#4E6A90", haze: "#D8B898" },
    310,
  ),
  mountainRange(
    "-10 210 210, 736 230 250",
    FLOOR - 20,
    { color: "#34507A", haze: "#A89AA0", tree: pine("#26385A") },
    331,
  ),
  scaled(96, FLOOR - 26, 0.74, house({ levels: 4, width: 62, taper: 8, wall: "#8A3A38", roof: "#22344E" })),
  glow(96, FLOOR - 90, 110, 90, "#FFC060/40"),
  gradientShape(`M0 ${FLOOR - 90}H720V${FLOOR + 10}H0Z`, { 0: "#F6DCC0/0", 100: "#F6DCC0/75" }),
  place(0, 0, railing(-10, 730, FLOOR + 4, 34)),
  gradientShape(`M0 ${FLOOR}H720V1460H0Z`, { 0: "#A89CA0", 8: "#867F92", 40: "#4C4C68", 100: "#24263E" }),
  line(`M0 ${FLOOR + 1}H720`, "#E8DCCB", 4),
  line(
    `M0 ${FLOOR + 58}H720M0 ${FLOOR + 138}H720M360 ${FLOOR}V1460M150 ${FLOOR}L40 1460M570 ${FLOOR}L680 1460`,
    "#2A2A4466",
    3,
  ),
  `<ellipse cx="360" cy="${FLOOR + 46}" rx="300" ry="44" fill="#1A1C34" fill-opacity=".4"/>`,
  // The wheel's stand.
  draw(`
    shape #B8742E M200 1040L250 820L290 820L262 1096L176 1096Z
    shape #B8742E M520 1040L470 820L430 820L458 1096L544 1096Z
    shape #8A5428 M160 1090L560 1090L580 1120L140 1120Z`),
  bystander({ style: "scholar", robe: "#3A4E8A", sash: "#E8C84A" }, 630, FLOOR + 52, 0.74),
];

/**
 * In the banner, 340 is half the wheel's size, so its middle comes to 360, 578, where the
 * observatory has its glow. It is painted last and covers the upper ends of the stand.
 */
export const files: Record<string, SvgPicture> = {
  ...bannerOf(
    "OnlineTurntable",
    "wheel",
    () => [...observatory().flat().slice(0, -1), scaled(360 - 340, 578 - 340, 1, wheel())],
    { x: 10, y: 330, width: 700 },
  ),
  "UI/ActivityLuckyPlate/bg.jpg": backdrop("#101C3C", "#24263E", () => [
    place(0, 160, ...observatory().flat()),
  ]),
  "UI/ActivityLuckyPlate/wheel.png": pictureWithScale(SIZE, SIZE, wheel, 1.5),
};

/**
 * The needle's pivot at 42, 150 is the exact middle of its 84 by 300 picture, so it can be turned
 * around the centre.
 */
export const pictures: Record<string, SvgPicture> = {
  wheelNeedle: sharpPicture(84, 300, needle),
  wheelLight: pictureWithScale(170, 170, () => glow(85, 85, 85, 85, "#FFF0A8"), 1),
};
