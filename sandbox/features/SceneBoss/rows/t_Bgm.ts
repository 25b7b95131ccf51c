import { musicRows } from "../../Shared/musicOfScreens";

export default [...musicRows("fight", "SceneBossBattleView"), ...musicRows("duel", "SceneBossPlunderView")];
