/*
 * Gives the team dungeon's fight view the shared fight music.
 */
import { musicRows } from "../../Shared/musicRows";

export default musicRows("fight", "TeamCopyFightView");
