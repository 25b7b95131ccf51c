/*
 * Adds the errand to absorb the first elixir, linked to its view.
 */
import { once, spending } from "../../MainTask/errands";
import { elixirs } from "../elixirs";

/**
 * The lowest code, as `elixirs` is sorted by it.
 */
const [first] = elixirs;

export default [once("elixirs", `吸收%s颗${first.name}`, { ...spending(first), module: "ElixirView" })];
