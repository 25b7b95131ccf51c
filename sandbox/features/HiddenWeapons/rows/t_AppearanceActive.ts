/*
 * Joins the appearance rows of both companion kinds into one list.
 */
import { lookRows } from "../../Companion/Companion";
import { backDecorations } from "../backDecorations";
import { hiddenWeapons } from "../hiddenWeapons";

export default [hiddenWeapons, backDecorations].flatMap(lookRows);
