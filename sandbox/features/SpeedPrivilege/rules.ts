import {
  ActivityType,
  increaseCounter,
  MAX_FIGHT_MS,
  measure,
  type Player,
  refuse,
  requireOpen,
  rules,
  SECOND_MS,
  storedState,
} from "#rules";

/** Factor; a privilege card can raise it. */
const MIN_SPEED = 2;

const speedUpState = storedState("SpeedPrivilege", () => ({ expireSec: 0, adTimes: 0, freeTimes: 0 }));

function sendSpeedUp(player: Player) {
  const speedPrivilege = { ...speedUpState(player), isGift: true };
  player.push("Activity_UpdateData", { type: ActivityType.SpeedPrivilege, speedPrivilege });
}

export default rules({
  Login_PlayerDataFinished: sendSpeedUp,

  Activity_SpeedPrivilege_GetSpeedUp(player) {
    requireOpen(player, "SpeedPrivilege");
    const state = speedUpState(player);
    const { free, ad, time } = player.row("t_Speed", 0);
    if (state.expireSec > player.secondsOnClient()) refuse("SpeedPrivilege_UnderSpeedUp");
    if (state.freeTimes < free) state.freeTimes++;
    else if (state.adTimes < ad + measure(player, "QuickFight")) state.adTimes++;
    else refuse("SpeedPrivilege_TimesDone");
    state.expireSec = player.nowInSeconds() + time;
    increaseCounter(player, "BattleSpeedUp");
    sendSpeedUp(player);
    return {};
  },

  measures: {
    /**
     * Maximum speed. After a speed-up has ended, it stays raised for the longest duration of a fight, because a fight
     * may have started during the speed-up.
     */
    BattleClock: (player) =>
      speedUpState(player).expireSec * SECOND_MS > player.now() - MAX_FIGHT_MS
        ? Math.max(MIN_SPEED, measure(player, "FightSpeed"))
        : 1,
  },

  newDay(player) {
    Object.assign(speedUpState(player), { adTimes: 0, freeTimes: 0 });
    sendSpeedUp(player);
  },
});
