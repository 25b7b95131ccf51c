/*
 * Schedules the two small games as timed events: the river game in week 2, the card game in week
 * 6.
 */
import type { TimedEvent } from "../../Activity/event";
import { SmallGame, shownGame } from "../levels";

export default [
  {
    name: "引水送灯",
    module: 1205,
    week: 2,
    members: { SmallGame1: shownGame(SmallGame.River, "smallgameNight") },
  },
  {
    name: "拣药",
    module: 1206,
    week: 6,
    members: { SmallGame2: shownGame(SmallGame.Cards, "smallgameAutumn") },
  },
] satisfies TimedEvent[];
