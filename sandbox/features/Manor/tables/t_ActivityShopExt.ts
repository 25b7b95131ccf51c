import { ActivityType } from "../../../../src/GamePackage/Configs/GameDefType/ActivityType";
import { stagedPrices } from "../shop";

/** By activity type and by the ware's id. */
export default { [ActivityType.DrugManorShop]: stagedPrices };
