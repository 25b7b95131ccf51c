/*
 * Puts the portraits of both companion kinds into one map of files.
 */
import { portraitsOf } from "../Companion/portraits";
import { backDecorations } from "./backDecorations";
import { hiddenWeapons } from "./hiddenWeapons";

export const files = { ...portraitsOf(hiddenWeapons), ...portraitsOf(backDecorations) };
