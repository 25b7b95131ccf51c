/*
 * Assigns the duel music to the arena's fight screen.
 */
import { musicRows } from "../../Shared/musicOfScreens";

export default musicRows("duel", "SingleArenaFightView");
