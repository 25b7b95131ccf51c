import { rules } from "#rules";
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
});
