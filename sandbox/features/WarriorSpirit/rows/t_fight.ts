import { suitedFight } from "../../Battle/fights";
import { floors } from "../floors";

export default floors.map(({ fightId, chapter, guards }) => suitedFight(fightId, chapter, guards));
