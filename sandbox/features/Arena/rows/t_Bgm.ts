/*
 * Gives the music rows that musicRows builds for duels in ArenaFightView.
 */
import { musicRows } from "../../Shared/music";

export default musicRows("duel", "ArenaFightView");
