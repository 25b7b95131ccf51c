/*
 * Gives the ladder's one fight row, under an id exported for others.
 */
import { duelFightRow } from "../../Battle/fightRows";

export const FIGHT = 203_001;

export default [duelFightRow(FIGHT)];
