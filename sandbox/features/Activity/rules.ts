import { HOUR, rules } from "#rules";
import { followCalendar } from "./calendar";
import { running } from "./running";

export default rules({
  newDay: followCalendar,

  /** A line that is taken up again keeps its session, so this comes once. */
  Login_PlayerDataFinished(player) {
    const { byId } = running(player);
    for (const { id, realEndMs } of Object.values(byId)) if (realEndMs < player.now()) delete byId[id];
    const addData = Object.values(byId);
    if (addData.length > 0) player.push("Activity_ActivityInfo", { addData });
  },

  commands: {
    /** Tells whether an activity of this type runs, or else which do. */
    Activity(player, { value1 }) {
      const all = Object.values(running(player).byId);
      const asked = all.find(({ type }) => type === value1);
      if (!asked) return `进行中的活动类型：${all.map(({ type }) => type).join(" ")}`;
      return `${asked.name}还有${Math.ceil((asked.realEndMs - player.now()) / HOUR)}小时结束`;
    },
  },
});
