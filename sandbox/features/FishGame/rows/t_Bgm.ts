import { playedIn } from "../../Shared/music";

export default playedIn("quiet", "FishGameView");
