import { duelFight } from "../../Battle/fights";

export const FIGHT = 205_001;

export default [duelFight(FIGHT)];
