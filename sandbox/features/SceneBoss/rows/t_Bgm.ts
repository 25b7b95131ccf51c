import { musicRows } from "../../Shared/music";

export default [...musicRows("fight", "SceneBossBattleView"), ...musicRows("duel", "SceneBossPlunderView")];
