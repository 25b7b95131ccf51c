/*
 * Provides a single constant row, whose value lists guide names.
 */
import { idleWhileFurnaceWorks } from "../weakGuides";

export default [{ name: "StoveIgnoreGuide", valueArray: idleWhileFurnaceWorks }];
