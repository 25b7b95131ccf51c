/*
 * Makes one fight row per trial floor, balanced for its chapter.
 */
import { balancedFightRow } from "../../Battle/fightRows";
import { floors } from "../trialFloors";

export default floors.map(({ fightId, chapter, guards }) => balancedFightRow(fightId, chapter, guards));
