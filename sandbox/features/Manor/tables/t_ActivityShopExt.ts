import { ActivityType } from "../../../../src/GamePackage/Configs/GameDefType/ActivityType";
import { stagedPrices } from "../shop";

/** Prices that rise with a day's purchases, by shop and ware. */
export default { [ActivityType.DrugManorShop]: stagedPrices };
