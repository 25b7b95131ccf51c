import { ActivityType } from "../../../../src/GamePackage/Configs/GameDefType/ActivityType";
import { stagedPrices } from "../shop";

/** Of each shop, by the ware's id. */
export default { [ActivityType.DrugManorShop]: stagedPrices };
