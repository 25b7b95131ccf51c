import { duelFight } from "../../Battle/fights";

export const FIGHT = 203_001;

export default [duelFight(FIGHT)];
