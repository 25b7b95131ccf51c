/*
 * Makes one fight row for each floor, balanced for its chapter.
 */
import { balancedFightRow } from "../../Battle/fightRows";
import { floors } from "../towerBalance";

export default floors.map(({ fightId, chapter, guards }) => balancedFightRow(fightId, chapter, guards));
