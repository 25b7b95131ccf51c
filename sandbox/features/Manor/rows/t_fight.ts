import { duelFight } from "../../Battle/fights";

export const FIGHT = 204_001;

export default [duelFight(FIGHT, false)];
