import { playedIn } from "../../Shared/music";

export default [...playedIn("quiet", "ManorView", "ManorOtherView"), ...playedIn("duel", "ManorFightView")];
