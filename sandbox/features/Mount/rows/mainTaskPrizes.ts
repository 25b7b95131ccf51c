/*
 * Adds three taming items, in the chapter that opens mounts, to the catalogue's task prizes.
 */
import { opensAt } from "../../../balance";
import { amountOf } from "../../../currenciesAndMaterials";
import { taskPrizes } from "../../Companion/companionKind";
import { mounts } from "../mountCatalogue";

export default [...taskPrizes(mounts), { chapter: opensAt.mount, reward: [amountOf("tamingItems", 3)] }];
