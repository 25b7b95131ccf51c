import { musicRows } from "../../Shared/music";

export default [...musicRows("quiet", "ManorView", "ManorOtherView"), ...musicRows("duel", "ManorFightView")];
