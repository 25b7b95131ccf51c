/*
 * Defines one one-time task about breakthroughs, tied to the PullThrough module.
 */
import { goods } from "../../../currenciesAndMaterials";
import { itemSpent, oneTimeTask } from "../../MainTask/taskTemplates";

export default [
  oneTimeTask("breakthrough", "冲穴%s次", { ...itemSpent(goods.essence), module: "PullThrough" }),
];
