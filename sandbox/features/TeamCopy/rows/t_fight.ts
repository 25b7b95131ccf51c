/*
 * Supplies the fights built in `teamDungeonBalance` as table rows.
 */
import { fights } from "../teamDungeonBalance";

export default fights;
