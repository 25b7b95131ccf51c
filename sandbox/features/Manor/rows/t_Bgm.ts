import { musicRows } from "../../Shared/musicOfScreens";

export default [...musicRows("quiet", "ManorView", "ManorOtherView"), ...musicRows("duel", "ManorFightView")];
