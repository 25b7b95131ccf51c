import { playedIn } from "../../Shared/music";

export default playedIn("duel", "CrossQualifyingFightView");
