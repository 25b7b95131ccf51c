/*
 * Provides the arena's fight row and exports the id it uses.
 */
import { duelFightRow } from "../../Battle/fightRows";

export const FIGHT = 38_001;

export default [duelFightRow(FIGHT)];
