/*
 * Assigns the duel music to the view of this contest's fights.
 */
import { musicRows } from "../../Shared/musicRows";

export default musicRows("duel", "CrossQualifyingFightView");
