/*
 * Gives two views quiet music and the fight view "duel".
 */
import { musicRows } from "../../Shared/musicRows";

export default [...musicRows("quiet", "ManorView", "ManorOtherView"), ...musicRows("duel", "ManorFightView")];
