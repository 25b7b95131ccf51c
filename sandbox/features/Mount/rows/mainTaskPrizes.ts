import { opensAt } from "../../../balance";
import { amountOf } from "../../../currenciesAndMaterials";
import { taskPrizes } from "../../Companion/companionKind";
import { mounts } from "../mounts";

export default [...taskPrizes(mounts), { chapter: opensAt.mount, reward: [amountOf("tamingItems", 3)] }];
