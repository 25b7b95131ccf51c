/*
 * Lists the task prizes of hidden weapons, then those of back decorations.
 */
import { taskPrizes } from "../../Companion/companionKind";
import { backDecorations } from "../backDecorations";
import { hiddenWeapons } from "../hiddenWeapons";

export default [hiddenWeapons, backDecorations].flatMap(taskPrizes);
