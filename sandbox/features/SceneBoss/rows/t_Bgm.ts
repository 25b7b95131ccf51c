/*
 * Gives the boss battle view fight music and the plunder view duel music.
 */
import { musicRows } from "../../Shared/musicRows";

export default [...musicRows("fight", "SceneBossBattleView"), ...musicRows("duel", "SceneBossPlunderView")];
