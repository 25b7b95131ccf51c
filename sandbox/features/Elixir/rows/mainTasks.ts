/*
 * Adds the one-time task to absorb the first elixir, linked to its view.
 */
import { itemSpent, oneTimeTask } from "../../MainTask/taskTemplates";
import { elixirs } from "../elixirs";

/**
 * The lowest code, as `elixirs` is sorted by it.
 */
const [first] = elixirs;

export default [
  oneTimeTask("elixirs", `吸收%s颗${first.name}`, { ...itemSpent(first), module: "ElixirView" }),
];
