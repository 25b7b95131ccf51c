/*
 * The goods of the race shop, each priced at 20 laurels.
 */
import { ActivityType } from "../../../../src/GamePackage/Configs/GameDefType/ActivityType";
import { amountOf, eventPrizes } from "../../../currenciesAndMaterials";
import { waresOf } from "../wareRows";

/** Players earn them in races. */
const laurels = (amount: number) => amountOf("laurels", amount);

/**
 * A ware's id is its position, counted from 1. New ones belong at the end, since a row inserted
 * higher up would shift the ids of those after it.
 */
export default waresOf(ActivityType.ExchangeShop, [
  [eventPrizes("skillTickets", 2), laurels(20)],
  [eventPrizes("petTickets", 2), laurels(20)],
  [eventPrizes("crystals", 2), laurels(20)],
  [eventPrizes("ore", 2), laurels(20)],
  [eventPrizes("mountFeed", 2), laurels(20)],
  [eventPrizes("oldCoins", 2), laurels(20)],
  [eventPrizes("washStones", 2), laurels(20)],
  [eventPrizes("researchHaste", 2), laurels(20)],
  [eventPrizes("feathers", 2), laurels(20)],
]);
