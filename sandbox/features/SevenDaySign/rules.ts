/*
 * Pays one sign-in reward a day until seven have been claimed. The stored state holds the number
 * of claims and whether today's is taken; a new day clears only the latter, so a missed day delays
 * the rewards but loses none.
 */
import { grant, type Player, refuse, rules, storedState } from "#rules";
import { isRunning, sendActivityData } from "../Activity/runningEvents";
import { keepUnusableRewards } from "../HeldRewards/rules";

/**
 * Must equal the number of rows in `t_Sign`, since each claim reads the row of its number.
 */
const DAYS = 7;

const signInState = storedState("SevenDaySign", () => ({ day: 0, status: false }));

const hasAll = (player: Player) => signInState(player).day >= DAYS;

export default rules({
  Activity_SevenDaySign_Reward(player) {
    if (!isRunning(player, "SevenDaySign")) refuse("Active_NotStart");
    const state = signInState(player);
    if (state.status || hasAll(player)) refuse("Record_RewardGot");
    // Raised before the lookup because the row ids start at 1: the first claim goes from 0 to 1
    // and reads row 1.
    state.day++;
    state.status = true;
    const { reward } = player.row("t_Sign", state.day);
    const received = grant(player, keepUnusableRewards(player, reward), "Activity_SevenDaySign");
    // Sent after the state has changed, so the client sees today as claimed.
    sendActivityData(player, "SevenDaySign");
    return { reward: received };
  },

  events: {
    SevenDaySign: {
      begin: (player) => void Object.assign(signInState(player), { day: 0, status: false }),
      newDay: (player) => void (signInState(player).status = false),
      data: (player) => ({ sevenDaySign: { ...signInState(player) } }),
      isDone: hasAll,
    },
  },

  /** So its window doesn't pop up for ready-made test players. */
  fastForward(player) {
    if (!player.isBot) Object.assign(signInState(player), { day: DAYS, status: true });
  },
});
