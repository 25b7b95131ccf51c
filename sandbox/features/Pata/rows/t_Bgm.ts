import { playedIn } from "../../Shared/music";

export default playedIn("fight", "PataFightView", "PataView");
