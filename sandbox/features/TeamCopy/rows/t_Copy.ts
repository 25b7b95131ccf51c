/*
 * Supplies the levels built in `teamDungeonBalance` as table rows.
 */
import { levels } from "../teamDungeonBalance";

export default levels;
