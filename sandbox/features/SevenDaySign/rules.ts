import { grant, type Player, refuse, rules, storedState } from "#rules";
import { isRunning, tellActivityData } from "../Activity/runningEvents";
import { keepUnusableRewards } from "../HeldRewards/rules";

const DAYS = 7;

const signs = storedState("SevenDaySign", () => ({ day: 0, status: false }));

const hasAll = (player: Player) => signs(player).day >= DAYS;

export default rules({
  Activity_SevenDaySign_Reward(player) {
    if (!isRunning(player, "SevenDaySign")) refuse("Active_NotStart");
    const sign = signs(player);
    if (sign.status || hasAll(player)) refuse("Record_RewardGot");
    sign.day++;
    sign.status = true;
    const { reward } = player.row("t_Sign", sign.day);
    const arrived = grant(player, keepUnusableRewards(player, reward), "Activity_SevenDaySign");
    tellActivityData(player, "SevenDaySign");
    return { reward: arrived };
  },

  events: {
    SevenDaySign: {
      begin: (player) => void Object.assign(signs(player), { day: 0, status: false }),
      newDay: (player) => void (signs(player).status = false),
      data: (player) => ({ sevenDaySign: { ...signs(player) } }),
      isDone: hasAll,
    },
  },

  /** Ready-made test players have finished the sign-in, so its window doesn't pop up for them. */
  fastForward(player) {
    if (!player.isBot) Object.assign(signs(player), { day: DAYS, status: true });
  },
});
