/*
 * Defines a single task, fulfilled by spending washing stones.
 */
import { goods } from "../../../currenciesAndMaterials";
import { itemSpent, oneTimeTask } from "../../MainTask/taskTemplates";

export default [oneTimeTask("washing", "洗炼装备%s次", itemSpent(goods.washStones))];
