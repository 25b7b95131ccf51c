import { balancedFightRow } from "../../Battle/fightRows";
import { floors } from "../floors";

export default floors.map(({ fightId, chapter, guards }) => balancedFightRow(fightId, chapter, guards));
