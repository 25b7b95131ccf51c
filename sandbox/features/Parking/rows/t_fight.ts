/*
 * Exports one duel row and the id under which it stands.
 */
import { duelFightRow } from "../../Battle/fightRows";

export const FIGHT = 205_001;

export default [duelFightRow(FIGHT)];
