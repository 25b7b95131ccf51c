/*
 * Runs the invitation event: the first share of a day counts as an invitation, and a simulated
 * player joins some time later. The share counter changes the stored state, from which
 * `taskProgress` works out each task's progress whenever data is sent or a reward is claimed. Only
 * days, arrival times and claims are kept, never the progress itself.
 */
import { grant, HOUR_MS, onlineJob, type Player, refuse, rules, showReward, storedState } from "#rules";
import { isRunning, sendActivityData } from "../Activity/runningEvents";
import { ShareTaskType, tasks } from "./tasks";

const shares = storedState("ActShare", () => ({
  isToday: false,
  /** Days with an invitation. */
  days: 0,
  /** When the invited players join, in ms since 1970. */
  arrivals: [] as number[],
  claimed: {} as Record<number, number>,
}));

/** The sandbox simulates the invited players: one joins this long after the first invitation of a day. */
const JOIN_DELAY_MS = HOUR_MS;

const newcomersOf = (player: Player) => shares(player).arrivals.filter((time) => time <= player.now()).length;
/**
 * Only refreshes the client: `newcomersOf` counts by the clock, with or without this notice.
 */
const arrivalNotice = onlineJob("ActShare.arrived", (player) => sendActivityData(player, "ShareToNewer"));

function taskProgress(player: Player, { id, type, value, times }: (typeof tasks)[number]) {
  // A newcomer task is all or nothing: with `value` 3, two arrivals give 0 and the third gives
  // `times`.
  const reached =
    type === ShareTaskType.Share ? shares(player).days : Number(newcomersOf(player) >= value) * times;
  // Capped, so a ninth day still shows 7 of 7.
  return { id, finishTimes: Math.min(times, reached), rewardTimes: shares(player).claimed[id] ?? 0 };
}

export default rules({
  Activity_ShareToNewer_GetTaskReward(player, { id }) {
    if (!isRunning(player, "ShareToNewer")) refuse("ShareToNewer_CanNotGetTaskReward");
    const task = tasks.find((one) => one.id === id) ?? refuse("ShareToNewer_CanNotFindTask");
    const { finishTimes, rewardTimes } = taskProgress(player, task);
    if (rewardTimes >= task.times) refuse("ShareToNewer_HadGotShareReward");
    if (rewardTimes >= finishTimes) refuse("ShareToNewer_CanNotGetTaskReward");
    // One request pays one step: after three days and one claim, the daily task can be claimed
    // twice more.
    shares(player).claimed[id] = rewardTimes + 1;
    showReward(player, grant(player, task.reward, "Activity_ShareToNewerTaskReward"));
    sendActivityData(player, "ShareToNewer");
    return {};
  },

  counterIncreased: {
    WeChatShare(player) {
      const state = shares(player);
      // Further shares on the same day add neither a day nor a newcomer.
      if (state.isToday || !isRunning(player, "ShareToNewer")) return;
      const arrival = player.now() + JOIN_DELAY_MS;
      state.isToday = true;
      state.days++;
      state.arrivals.push(arrival);
      arrivalNotice.plan(player, arrival);
      sendActivityData(player, "ShareToNewer");
    },
  },

  events: {
    ShareToNewer: {
      data: (player) => ({
        shareToNewer: {
          isShare: shares(player).isToday,
          tasks: Object.fromEntries(tasks.map((task) => [task.id, taskProgress(player, task)])),
          newcomers: newcomersOf(player),
        },
      }),
      // Days, arrivals and claims carry over to the next day.
      newDay(player) {
        shares(player).isToday = false;
      },
    },
  },
});
