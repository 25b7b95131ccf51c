import { ActivityType } from "../../../../src/GamePackage/Configs/GameDefType/ActivityType";
import { stagedPrices } from "../shop";

/** Prices that rise with the number of purchases, by activity type and by the ware's id. */
export default { [ActivityType.DrugManorShop]: stagedPrices };
