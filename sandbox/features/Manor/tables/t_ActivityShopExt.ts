import { ActivityType } from "../../../../src/GamePackage/Configs/GameDefType/ActivityType";
import { stagedPrices } from "../shop";

/** Prices that rise with each purchase, by activity type and item id. */
export default { [ActivityType.DrugManorShop]: stagedPrices };
