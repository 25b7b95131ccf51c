/*
 * Holds the seven sign-in prizes and the head frame that is the last of them, so that the tables,
 * the item row and the icon all take its id and name from one place.
 */
import { AppearanceType } from "../../../src/GamePackage/Configs/GameDefType/AppearanceType";
import { amountOf, coupons, itemAmount } from "../../currenciesAndMaterials";
import type { AppearanceRow } from "../Appearance/appearanceCatalogue";

export const lanternFrame = {
  type: AppearanceType.HeadFrame,
  id: 81,
  name: "晨灯",
  icon: "frame_lanterns",
  color: 7,
  obtainDesc: "七日签到第七天获得",
  itemId: 45_181,
} satisfies AppearanceRow;

/**
 * The position is the day: the first entry is paid for the first sign-in, the seventh for the
 * last.
 */
export const prizes = [
  amountOf("skillTickets", 10),
  amountOf("petTickets", 10),
  coupons(4),
  amountOf("researchHaste", 30),
  coupons(8),
  amountOf("diamonds", 100),
  itemAmount(lanternFrame.itemId),
];
