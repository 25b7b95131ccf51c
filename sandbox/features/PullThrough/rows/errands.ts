/*
 * Defines one errand row, whose text takes a count for "%s".
 */
import { goods } from "../../../catalogue";
import { once, spending } from "../../MainTask/errands";

export default [once("breakthrough", "冲穴%s次", { ...spending(goods.essence), module: "PullThrough" })];
