/*
 * Keeps one number per player and game, the highest level passed, and pays a level's reward when
 * that number rises. The trial game only asks for the right order, while the event games also need
 * a running event and the level's day. The client never sees the bare number: it gets level
 * records rebuilt from it, at login, in a reply or with the event's data.
 */
import {
  ActivityType,
  dayNumber,
  grant,
  isIntegerWithin,
  type Player,
  refuse,
  rules,
  storedState,
} from "#rules";
import { displayOptionsOf, eventStart, isRunning, sendActivityData } from "../Activity/runningEvents";
import { explainLateReport } from "../Battle/unreadDuelResults";
import { frontLevels, LEVEL_COUNT, type Levels, SmallGame } from "./levels";

const GAMES = ["SmallGame1", "SmallGame2"] as const;
type Game = (typeof GAMES)[number];

/** Highest level. `front`: of the trial game. */
const passed = storedState("SmallGame", (): { [Type in Game | "front"]?: number } => ({}));

/**
 * Levels are passed in order, so the highest one implies all before it: 2 gives { 1: { level: 1 },
 * 2: { level: 2 } }, and undefined gives an empty object.
 */
const levelData = (last = 0) =>
  Object.fromEntries(Array.from({ length: last }, (_, i) => [i + 1, { level: i + 1 }]));

const frontRecord = (player: Player) => ({
  gameType: SmallGame.Cards,
  levelData: levelData(passed(player).front),
});

/**
 * Progress is dropped when the event begins, so that another run starts at level 1 and pays again.
 */
const lifecycleOf = (type: Game) => ({
  begin: (player: Player) => void delete passed(player)[type],
  data: (player: Player) => ({ smallGame: { levelData: levelData(passed(player)[type]) } }),
});

export default rules({
  Login_PlayerDataEx: (player) => ({ smallGame: { records: { [SmallGame.Cards]: frontRecord(player) } } }),

  SmallGame_Pass(player, { gameType, level }) {
    const last = passed(player).front ?? 0;
    // The upper limit is the next level, or the last one once all are passed, so
    // `frontLevels[level - 1]` exists below. Levels already passed stay valid and just get the
    // record back.
    if (gameType !== SmallGame.Cards || !isIntegerWithin(level, 1, Math.min(last + 1, frontLevels.length)))
      refuse("SmallGame_NoConfig");
    if (level > last) {
      passed(player).front = level;
      grant(player, frontLevels[level - 1].rewards, "SmallGame_PassReward");
    }
    return { record: frontRecord(player) };
  },

  /** The server trusts the client that the game was won. Each level pays only once, so cheating gains little. */
  Activity_SmallGame_Pass(player, { activityType, level }) {
    const type = ActivityType[activityType] as Game;
    if (!GAMES.includes(type)) refuse("Active_NotStart");
    // When a late report can be explained, the reply is empty and nothing is recorded or paid.
    if (!isRunning(player, type))
      return explainLateReport(player, "smallGame_late") ? {} : refuse("Active_End");
    if (!isIntegerWithin(level, 1, LEVEL_COUNT)) refuse("SmallGame_NoConfig");
    const { openDays, reward } = (displayOptionsOf(player, type).datas as Levels)[level];
    // The day of the start counts as 1: a start on day 100 gives 2 on day 101.
    const today = 1 + dayNumber(player.now()) - dayNumber(eventStart(player, type) ?? 0);
    const last = passed(player)[type] ?? 0;
    if (today < openDays || level > last + 1) refuse("SmallGame_NoConfig");
    // A repeated report is no error, but it must end here, before the grant.
    if (level <= last) return {};
    passed(player)[type] = level;
    // Not in the reply: the client knows each level's reward.
    grant(player, reward, `Activity_${type}Reward`);
    sendActivityData(player, type);
    return {};
  },

  events: { SmallGame1: lifecycleOf("SmallGame1"), SmallGame2: lifecycleOf("SmallGame2") },
});
