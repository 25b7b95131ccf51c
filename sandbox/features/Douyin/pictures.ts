/*
 * Paints two backdrops for the platform rewards, a gate by day and a lantern party at dusk, and
 * puts figures in front of them. Both share the canvas size, the ground line and the shape of the
 * ground. The backdrops are lists of SVG pieces from back to front; `framed` receives them apart
 * from the figures.
 */
import { bystander } from "../../art/figures/bystander";
import { figureMarkup } from "../../art/figures/figure";
import { draw } from "../../art/figures/figureNotation";
import { pet } from "../../art/figures/pets";
import type { SvgPicture } from "../../art/SvgPicture";
import { lamp, postAt, roof, solid } from "../../art/scenery/buildingParts";
import { framed } from "../../art/scenery/framedPainting";
import { glow, gradientShape, mountainRange, scatter } from "../../art/scenery/landscapePainting";
import { bamboo, lantern, maple, pine, stone } from "../../art/scenery/props";
import { place, scaled } from "../../art/svg";

/**
 * Many coordinates below are written out for this size, such as the middle at 274, and don't
 * follow a change here. The friends stand in pairs around that middle: 190 and 358 are both 84
 * away from it.
 */
const [WIDTH, HEIGHT] = [548, 316];
/**
 * Where buildings meet the ground. The hills end slightly higher, and the ground is painted after
 * them.
 */
const FOOT = 172;
const whole = `M0 0H${WIDTH}V${HEIGHT}H0Z`;
/**
 * A low rise: the edge starts at y 168, ends at 170 and is pulled towards 156, which it doesn't
 * reach. In the middle it lies at (168 + 2 * 156 + 170) / 4 = 162.5.
 */
const ground = (top: string, foot: string) =>
  gradientShape(`M0 ${FOOT - 4}Q${WIDTH / 2} ${FOOT - 16} ${WIDTH} ${FOOT - 2}V${HEIGHT}H0Z`, {
    0: top,
    100: foot,
  });

/** For the reward for opening the game from the app's side bar. */
const gate = () => [
  gradientShape(whole, { 0: "#7FB7C4", 60: "#F7E5BC" }),
  glow(400, 90, 170, 110, "#FFF8DC/80"),
  mountainRange("70 120 90, 250 150 70, 470 130 100", FOOT - 10, { color: "#8DBBB4", haze: "#EFE3C4" }, 91),
  ground("#A9C27E", "#7A9C64"),
  solid(`M0 ${FOOT}V104H210V${FOOT}ZM338 ${FOOT}V104H${WIDTH}V${FOOT}Z`, "#F1E4C8", "#CDB78E", 2.4),
  solid("M0 94H214V106H0ZM334 94H548V106H334Z", "#3E5C66", "#2B434C", 2.4),
  place(274, FOOT, postAt(-58, 0, 96, 12), postAt(58, 0, 96, 12)),
  place(274, 80, roof({ eaves: 104, ridge: 52, height: 34, lift: 14, color: "#35505A" })),
  place(228, 96, lamp(0.7)) + place(320, 96, lamp(0.7)),
  draw(`patch #E9CF9C M238 ${FOOT}H310L420 ${HEIGHT}H128Z`),
  scatter("40 180 0.5, 506 182 0.56", bamboo("#3B7A56")),
  scaled(492, 292, 0.8, stone),
];

/**
 * The lanterns' positions follow the cord by hand, so both have to be moved together. The cord
 * sags to y 56 in the middle, and the lanterns next to it hang at 58 and 60.
 */
const friends = () => [
  gradientShape(whole, { 0: "#34406C", 55: "#C97F78", 100: "#F6CF9C" }),
  glow(274, 130, 220, 80, "#FFE2A8/60"),
  mountainRange("60 140 100, 280 170 80, 500 130 110", FOOT - 8, { color: "#6C6688", haze: "#E0A78C" }, 131),
  ground("#8C8A62", "#5E6A52"),
  scaled(40, 180, 0.62, pine("#2C4C4C")) + scaled(508, 182, 0.66, maple("#D9663E")),
  draw("line #4A3340 2.4 M60 30Q274 84 490 26"),
  scatter("130 46 0.5, 214 58 0.56, 300 60 0.5, 386 48 0.56", lantern),
];

/** The reward lies on a cushion in front of the figures, in the middle. */
export const files: Record<string, SvgPicture> = {
  "UI/Douyin/gate.png": framed(WIDTH, HEIGHT, gate, () =>
    [
      bystander({ style: "ponytail", robe: "#C04A62", sash: "#E8C84A" }, 142, 272, 0.94, true),
      scaled(412, 274, 0.86, figureMarkup(pet("fox"))),
    ].join(""),
  ),
  "UI/Douyin/friends.png": framed(WIDTH, HEIGHT, friends, () =>
    [
      bystander({ style: "buns", robe: "#7A52B0", sash: "#E0607A" }, 190, 230, 0.7, true),
      bystander({ style: "strawhat", robe: "#56744A", sash: "#C9702E" }, 358, 230, 0.72),
      bystander({ style: "scholar", robe: "#3E7A92", sash: "#E8C84A" }, 106, 270, 0.8, true),
      bystander({ style: "flowing", robe: "#C04A62", sash: "#E8C84A" }, 442, 270, 0.8),
    ].join(""),
  ),
};
