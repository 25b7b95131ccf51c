/** The floors are won in order. There is a daily reward for the highest floor of the day before. */
import { grant, measure, type Player, refuse, showReward, storedState } from "#rules";
import { checkWin } from "../Battle/cheatChecks";

/**
 * `id` is the highest cleared floor, `yesterdayId` its value when the day began, and `getReward`
 * tells whether today's daily reward has been taken.
 */
export const trial = storedState("WarriorSpirit.trial", () => ({ id: 0, yesterdayId: 0, getReward: false }));

/** Returns the highest cleared floor. */
export function endFight(player: Player, floor: number, isWon: boolean) {
  const state = trial(player);
  // With floor 4 cleared, only floor 5 is accepted, so no first reward can be won twice and no
  // floor skipped.
  if (floor !== state.id + 1) refuse("ParamError");
  const { openDay, fightId, firstReward } = player.row("t_WarriorSpiritTrial", floor);
  const daysLeft = openDay - measure(player, "ServerOpenDays");
  // A floor with `openDay` 5 is refused on day 3 with 2 days left. Floor 1 has no such wait.
  if (floor > 1 && daysLeft > 0) refuse("WarriorSpirit_DayLimit", daysLeft);
  if (!isWon) return state.id;
  checkWin(player, player.row("t_fight", fightId));
  state.id = floor;
  showReward(player, grant(player, firstReward, "WarriorSpirit_TrialFirstReward"));
  return floor;
}

export function claimDailyReward(player: Player) {
  const state = trial(player);
  if (state.getReward || state.yesterdayId === 0) refuse("WarriorSpirit_GetRewardError");
  state.getReward = true;
  const { dailyReward } = player.row("t_WarriorSpiritTrial", state.yesterdayId);
  showReward(player, grant(player, dailyReward, "WarriorSpirit_TrialDailyReward"));
}

export function beginDay(player: Player) {
  const state = trial(player);
  // Clearing more floors during the day doesn't change the daily reward: whoever starts at floor 7
  // and reaches 9 still claims that of 7.
  state.yesterdayId = state.id;
  state.getReward = false;
  if (state.id > 0) player.push("WarriorSpirit_Refresh", { warriorSpiritTrial: state });
}
