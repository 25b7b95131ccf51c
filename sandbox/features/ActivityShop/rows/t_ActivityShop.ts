import { ActivityType } from "../../../../src/GamePackage/Configs/GameDefType/ActivityType";
import { amountOf, prizes } from "../../../catalogue";
import { waresOf } from "../goods";

/** What the races pay buys what lags when they begin. */
const laurels = (amount: number) => amountOf("laurels", amount);

export default waresOf(ActivityType.ExchangeShop, [
  [prizes("skillTickets", 2), laurels(20)],
  [prizes("petTickets", 2), laurels(20)],
  [prizes("crystals", 2), laurels(20)],
  [prizes("ore", 2), laurels(20)],
  [prizes("mountFeed", 2), laurels(20)],
  [prizes("oldCoins", 2), laurels(20)],
  [prizes("washStones", 2), laurels(20)],
  [prizes("researchHaste", 2), laurels(20)],
  [prizes("feathers", 2), laurels(20)],
]);
