/*
 * Paints the banner of the daily gifts: a hostess beside her tea stall on a misty morning, with
 * bamboo and cranes.
 */
import { figureMarkup } from "../../art/figures/figure";
import { hero } from "../../art/figures/humans";
import { iconAt, shadow } from "../../art/giftAndPrivilegeCardArt";
import type { SvgPicture } from "../../art/SvgPicture";
import { vista } from "../../art/scenery/framedLandscape";
import { scatter } from "../../art/scenery/landscapePainting";
import { bamboo, crane } from "../../art/scenery/props";
import { COLOR, place, scaled } from "../../art/svg";
import { stall } from "../Gift/stallAndItemBackground";

const hostess = () => figureMarkup(hero({ style: "buns", weapon: "fan", robe: "#4E9A84", sash: "#E0607A" }));

/**
 * The pieces are joined from back to front, so the hostess comes last and stands before the rest.
 * Her shadow is drawn under her at the same spot, and moving her by the coordinates of `place`
 * moves both.
 */
const teaStall = () =>
  scaled(14, 330, 0.8, bamboo("#3E7C4C")) +
  scatter("400 50 0.55, 446 76 0.4", crane) +
  scaled(
    270,
    322,
    1.3,
    stall(
      COLOR.jade,
      iconAt("tea", -54, -24, 56) + iconAt("peach", 4, -19, 42) + iconAt("gourd", 58, -24, 52),
    ),
  ) +
  place(84, 330, shadow(44), scaled(0, 0, 0.74, hostess()));

export const files: Record<string, SvgPicture> = {
  "Bg/DayGift.jpg": vista(616, 344, "morning", 0.5, teaStall, COLOR.paper),
};
