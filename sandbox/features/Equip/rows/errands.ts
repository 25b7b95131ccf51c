/*
 * Defines one task, which counts the washing stones spent.
 */
import { goods } from "../../../catalogue";
import { oneTimeTask, itemSpent } from "../../MainTask/taskTemplates";

export default [oneTimeTask("washing", "洗炼装备%s次", itemSpent(goods.washStones))];
