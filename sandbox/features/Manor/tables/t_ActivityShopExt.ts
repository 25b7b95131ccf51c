import { ActivityType } from "../../../../src/GamePackage/Configs/GameDefType/ActivityType";
import { stagedPrices } from "../shop";

/** The prices of goods that grow dearer, by activity type and the id of the goods. */
export default { [ActivityType.DrugManorShop]: stagedPrices };
