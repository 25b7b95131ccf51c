/*
 * Draws the pictures of the gift screens as SVG. Small drawing functions compose scenes from
 * shared art, and two exported records map names to finished pictures: `pictures` by short name,
 * `files` by the path of the image. Rows of `t_ActivityGift` refer to the files by name through
 * `bg` and `bgIcon`, so renaming art or a hue means changing those rows too.
 */
import { ActivityType } from "../../../src/GamePackage/Configs/GameDefType/ActivityType";
import { bystander } from "../../art/figures/bystander";
import { figureMarkup } from "../../art/figures/figure";
import { hero } from "../../art/figures/humans";
import { GIFT_ART, PRIVILEGE_CARD_ART, shadow } from "../../art/giftAndPrivilegeCardArt";
import { type SvgPicture, sharpPicture } from "../../art/SvgPicture";
import { vista } from "../../art/scenery/framedLandscape";
import { scatter, times } from "../../art/scenery/landscapePainting";
import { crane, lanternPost } from "../../art/scenery/props";
import { icon } from "../../art/skin/icons";
import { box, COLOR, disc, paint, place, scaled, verticalGradient } from "../../art/svg";
import { closedStall, giftStage, HUE_NAMES, itemBackground, stall } from "./stallAndItemBackground";

/**
 * Puts the drawing's origin in the middle of the width, 12 units above the lower edge, so art has
 * to be drawn upwards from its origin.
 */
export const goodsPicture = (drawing: string) => sharpPicture(176, 160, () => place(88, 148, drawing));

/**
 * The negative scale of the lantern post turns it both ways; the inner flip undoes the vertical
 * half, which leaves it mirrored left to right.
 */
const market = () =>
  scatter("196 122 0.4, 226 108 0.3", crane) +
  place(
    474,
    156,
    stall(
      COLOR.cinnabar,
      scatter("-62 0 0.42", GIFT_ART.scrolls) +
        scatter("0 0 0.42", GIFT_ART.gemBoxes) +
        scatter("60 0 0.42", GIFT_ART.censer),
    ),
  ) +
  scaled(598, 160, -0.8, `<g transform="scale(1 -1)">${lanternPost}</g>`);

/**
 * SVG paints in order, so the shadow comes before the bystander and shares the point 492, 326 with
 * the figure.
 */
const closedMarket = () =>
  scatter("80 60 0.6, 118 86 0.4", crane) +
  scaled(262, 322, 1.6, closedStall(COLOR.cinnabar)) +
  place(492, 326, shadow(40)) +
  bystander({ style: "buns", robe: "#C04A62", sash: "#E8C84A" }, 492, 326, 0.84);

const shopkeeper = () =>
  place(
    64,
    140,
    shadow(34),
    scaled(
      0,
      0,
      0.58,
      figureMarkup(hero({ style: "scholar", weapon: "fan", robe: "#B9772E", sash: "#2E8F7C" })),
    ),
  );

/**
 * Centres of the discs around the seal's edge: 14 steps of π/7 make one full turn. They lie 30
 * from the centre 40, 40, and with radius 8 they reach 38, which stays inside the 80 by 80
 * picture.
 */
const scallops = times(14, (i) => {
  const angle = (i * Math.PI) / 7;
  return [40 + 30 * Math.cos(angle), 40 + 30 * Math.sin(angle)];
});

/**
 * The right end is notched: the outline runs from the corners at x = 82 in to x = 72 at half
 * height.
 */
const ribbon = (top: string, bottom: string) =>
  sharpPicture(
    84,
    34,
    () =>
      `<path d="M2 2H82L72 17L82 32H2Z" ${paint(verticalGradient(top, bottom))} stroke-linejoin="round"/>`,
    [8, 0, 16, 0],
  );

/**
 * In the seal, the plain disc with radius 33 hides the inner parts of the edge discs before the
 * shaded one goes on top.
 */
export const pictures: Record<string, SvgPicture> = {
  giftSeal: sharpPicture(80, 80, () =>
    [
      ...scallops.map(([x, y]) => disc(x, y, 8, paint(COLOR.cinnabar))),
      disc(40, 40, 33, `fill="${COLOR.cinnabar}"`),
      disc(40, 40, 30, paint(verticalGradient(COLOR.cinnabar, COLOR.cinnabarDark), COLOR.bronzeLight, 1.5)),
    ].join(""),
  ),
  giftRibbon: ribbon(COLOR.cinnabarLight, COLOR.cinnabar),
  giftRibbonJade: ribbon(COLOR.jadeLight, COLOR.jade),
  giftVeil: sharpPicture(
    40,
    40,
    () => box(40, 40, 2, 11, `fill="${COLOR.paperShade}" opacity=".6"`),
    [16, 16, 16, 16],
  ),
};

/**
 * Later entries win if a path occurs twice, so no gift art may be named like a hue, such as
 * `jade`, or its picture would be replaced by a background. The titles at the end take their file
 * names from the enum's values.
 */
export const files: Record<string, SvgPicture> = {
  ...Object.fromEntries([
    ...Object.entries({ ...GIFT_ART, ...PRIVILEGE_CARD_ART }).map(([name, drawing]) => [
      `UI/Gift/${name}.png`,
      goodsPicture(drawing),
    ]),
    ...HUE_NAMES.flatMap((hue) => [
      [`UI/Gift/${hue}.png`, itemBackground(192, 208, hue)],
      [`UI/Gift/${hue}Band.png`, itemBackground(284, 124, hue)],
      [`UI/Gift/${hue}Stage.png`, giftStage(hue)],
    ]),
  ]),
  "UI/Gift/giftViewBg.png": vista(616, 168, "morning", 0.52, market),
  "UI/Gift/closedMarket.png": vista(616, 348, "morning", 0.72, closedMarket),
  "UI/Gift/giftViewRole.png": sharpPicture(144, 152, shopkeeper),
  [`UI/Shop/limit/title_${ActivityType.DailyGift}.png`]: sharpPicture(44, 44, () => icon("sevenDays", 44)),
  [`UI/Shop/limit/title_${ActivityType.WeekGift}.png`]: sharpPicture(44, 44, () => icon("monthCard", 44)),
};
