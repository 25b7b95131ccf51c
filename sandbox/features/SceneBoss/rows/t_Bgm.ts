import { playedIn } from "../../Shared/music";

export default [...playedIn("fight", "SceneBossBattleView"), ...playedIn("duel", "SceneBossPlunderView")];
