/**
 * If the player spends real money on a day, that day's reward can be claimed twice. Rewards of past days can still be
 * claimed during the event.
 */
import {
  ActivityType,
  dayNumber,
  grant,
  type Player,
  type ResourceAmount,
  refuse,
  showReward,
  storedState,
} from "#rules";
import { displayOptionsOf, eventStart, isRunning, sendActivityData } from "../Activity/runningEvents";

/**
 * `day` stays 0 until updateDay has run, and with 0 no day can be claimed yet.
 */
const loginState = storedState("ActFestival.welcome", () => ({
  /** Day of the event, from 1. */
  day: 0,
  /** Number of claims, by day. */
  got: {} as Record<number, number>,
  paidOn: [] as number[],
}));

interface Day {
  days: number;
  reward: ResourceAmount[];
  rechargeGet: number;
}
/**
 * An event without `datas` yields an empty list, so there is simply nothing to claim.
 */
const daysOf = (player: Player) =>
  Object.values((displayOptionsOf(player, "LoginReward").datas ?? {}) as Record<number, Day>);

function updateDay(player: Player) {
  // The starting day itself counts as 1: with a start on day number 100, day number 102 is day 3.
  // If no start is known, the difference is 0 and the result is day 1.
  loginState(player).day =
    1 + dayNumber(player.now()) - dayNumber(eventStart(player, "LoginReward") ?? player.now());
}

/**
 * How often a day can be claimed regardless of whether it has come: twice only if the row allows
 * it and the player paid on that very day.
 */
const maxClaims = (player: Player, { days, rechargeGet }: Day) =>
  rechargeGet && loginState(player).paidOn.includes(days) ? 2 : 1;

/**
 * Days still to come count as 0 claims, which is also what the client is told.
 */
const claimsOf = (player: Player, day: Day) =>
  day.days > loginState(player).day ? 0 : maxClaims(player, day);

/**
 * Looks the day up in the event's own rows, so an unknown day is refused before anything is
 * counted.
 */
export function claimDay(player: Player, activityType: number, days: number) {
  if (activityType !== ActivityType.LoginReward || !isRunning(player, "LoginReward"))
    refuse("Active_NotStart");
  const day = daysOf(player).find((row) => row.days === days) ?? refuse("ParamError");
  const { day: today, got } = loginState(player);
  if (days > today) refuse("LoginReward_DaysNotEnough");
  // A payment made after the first claim raises the limit from 1 to 2, so the same day can then be
  // claimed once more.
  if ((got[days] ?? 0) >= claimsOf(player, day)) refuse("LoginReward_TimesNotEnough");
  got[days] = (got[days] ?? 0) + 1;
  showReward(player, grant(player, day.reward, "LoginReward_GetReward"));
  sendActivityData(player, "LoginReward");
  return {};
}

export function notePayment(player: Player) {
  const { day, paidOn } = loginState(player);
  // Several payments on one day are noted once. The note belongs to the current day only and does
  // not raise the limit of earlier days.
  if (!isRunning(player, "LoginReward") || paidOn.includes(day)) return;
  paidOn.push(day);
  sendActivityData(player, "LoginReward");
}

export const loginRewardLifecycle = {
  // Claims and payments are cleared because their day numbers start again at 1 with each event.
  begin(player: Player) {
    loginState(player).got = {};
    loginState(player).paidOn = [];
    updateDay(player);
  },
  newDay: updateDay,
  data(player: Player) {
    const days = daysOf(player).map((day) => {
      return {
        days: day.days,
        gotTimes: loginState(player).got[day.days] ?? 0,
        canGetTimes: claimsOf(player, day),
      };
    });
    return { loginReward: { dayDatas: Object.fromEntries(days.map((day) => [day.days, day])) } };
  },
  // Hands out what was left unclaimed, using maxClaims and not the current day. A day that was
  // paid on and claimed once yields 2 - 1 = 1 further reward; a fully claimed day yields none.
  end: (player: Player) =>
    daysOf(player).flatMap((day) => {
      const left = maxClaims(player, day) - (loginState(player).got[day.days] ?? 0);
      return Array.from({ length: left }, () => day.reward).flat();
    }),
};
