import { pictures } from "../../art/pictures";
import type { IconName } from "../../art/skin/icons";
import { GENERAL } from "./items";
import source from "./tables/t_itemSource";

/** Moneys of events, and items that are shown as plainly as money. */
const moneys: Record<number, IconName> = {
  19: "lock",
  20: "spirit",
  21: "purse",
  22: "redPacket",
  23: "fish",
  25: "incense",
  26: "flame",
  27: "firework",
  28: "ticket",
  [GENERAL.voucher]: "voucher",
  [GENERAL.silverNote]: "ticket",
  [GENERAL.shovel]: "shovel",
  [GENERAL.researchSpeedUp]: "incense",
};

export const files = {
  ...Object.fromEntries(
    Object.entries(moneys).map(([code, name]) => [`Icon/money/money${code}.png`, pictures[`icon_${name}`]]),
  ),
  ...Object.fromEntries(source.rows.map(({ icon }) => [`Icon/module/${icon}.png`, pictures[`icon_${icon}`]])),
};
