/*
 * Adds the head frame of the seventh sign-in to the appearance table.
 */
import { lanternFrame } from "../prizes";

export default [lanternFrame];
