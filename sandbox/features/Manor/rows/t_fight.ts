/*
 * Defines the manor's one fight row and exports its id.
 */
import { duelFightRow } from "../../Battle/fightRows";

export const FIGHT = 204_001;

export default [duelFightRow(FIGHT, false)];
