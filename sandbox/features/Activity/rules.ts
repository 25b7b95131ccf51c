/*
 * Connects the events to the game: a new day or a newly opened module makes the calendar catch up,
 * a login sends the client the current state, and a command lets testers begin, end or inspect an
 * event.
 */
import { ActivityType, HOUR_MS, rules } from "#rules";
import type { ActivityTypeName } from "./event";
import {
  activityRecords,
  followCalendar,
  forceBeginning,
  forceEnd,
  moduleOpenings,
  sendAllActivities,
} from "./runningEvents";

enum Command {
  Show = 1,
  Begin = 2,
  End = 3,
}

export default rules({
  newDay: (player) => followCalendar(player, true),
  opened: moduleOpenings,

  /** Once per login: a reconnect continues the session. */
  Login_PlayerDataFinished: sendAllActivities,

  commands: {
    Activity(player, { value1, value2 }) {
      const type = ActivityType[value1] as ActivityTypeName;
      if (value2 === Command.Begin) forceBeginning(player, type);
      else if (value2 === Command.End) forceEnd(player, type);
      // Read after the change, so a forced beginning is answered with its remaining hours, rounded
      // up, and a forced end with the list of types still running.
      const records = activityRecords(player);
      const requested = records.get(type);
      if (requested)
        return `${requested.name}还有${Math.ceil((requested.realEndMs - player.now()) / HOUR_MS)}小时结束`;
      const types = [...records.values()].map((record) => record.type);
      return `进行中的活动类型：${types.join(" ")}。param2：1查看 2开始 3结束`;
    },
  },
});
