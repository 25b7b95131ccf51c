import { ActivityType, dayOf, grant, isWithin, memory, type Player, refuse, rules } from "#rules";
import { isRunning, startOf, tell } from "../Activity/running";
import { levels } from "./levels";

const GAMES = ["SmallGame1", "SmallGame2"] as const;
type Game = (typeof GAMES)[number];

/** The highest level that is passed in each game; all before it are too. */
const passed = memory("SmallGame", (): { [Type in Game]?: number } => ({}));

const life = (type: Game) => ({
  begin: (player: Player) => void delete passed(player)[type],
  data(player: Player) {
    const done = levels.slice(0, passed(player)[type] ?? 0);
    return { smallGame: { levelData: Object.fromEntries(done.map(({ level }) => [level, { level }])) } };
  },
});

export default rules({
  /** Whether a game was really won only the client knows. Each level pays once, so it doesn't matter much. */
  Activity_SmallGame_Pass(player, { activityType, level }) {
    const type = ActivityType[activityType] as Game;
    if (!GAMES.includes(type) || !isRunning(player, type)) refuse("Active_NotStart");
    if (!isWithin(level, 1, levels.length)) refuse("SmallGame_NoConfig");
    const { openDays, reward } = levels[level - 1];
    const today = 1 + dayOf(player.now()) - dayOf(startOf(player, type) ?? 0);
    const last = passed(player)[type] ?? 0;
    if (today < openDays || level > last + 1) refuse("SmallGame_NoConfig");
    if (level <= last) return {};
    passed(player)[type] = level;
    // The client shows it once the game's last moment is over.
    grant(player, reward, `Activity_${type}Reward`);
    tell(player, type);
    return {};
  },

  events: { SmallGame1: life("SmallGame1"), SmallGame2: life("SmallGame2") },
});
