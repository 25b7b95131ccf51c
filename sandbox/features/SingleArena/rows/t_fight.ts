import { duelFight } from "../../Battle/fights";

export const FIGHT = 38_001;

export default [duelFight(FIGHT)];
