/*
 * Runs the lucky wheel: it checks that a turn is allowed, draws a place by its odds and grants the
 * prize. The count and the time of the next turn are stored per player, and both limits are
 * checked before either changes. The answer's `reward` is the prize as it lies on the wheel,
 * `contents` what was granted for it.
 */
import {
  dayNumber,
  dice,
  grant,
  isIntegerWithin,
  measure,
  type Player,
  refuse,
  requireOpen,
  resEntries,
  rules,
  SECOND_MS,
  storedState,
} from "#rules";
import { contentsAt } from "./wheelPrizes";

const wheelState = storedState("ActivityLuckyPlate", () => ({ times: 0, next: 0 }));

function poolOf(player: Player) {
  // The opening day counts as 1, so a week later the age is 8 and the second wheel applies.
  const age = dayNumber(player.now()) - dayNumber(player.world.openedAt) + 1;
  const pool = player
    .rows("t_PoolSelect")
    .find(({ openDays: [first, last] }) => isIntegerWithin(age, first, last));
  return Object.values(player.row("t_Turntable", pool?.poolId ?? 1));
}

export default rules({
  Activity_OnlineTurntable_ChooseReward(player) {
    requireOpen(player, "OnlineTurntable");
    const { times, advTimes, cd } = player.row("t_TurntableConst", 0);
    const state = wheelState(player);
    if (state.times >= times + advTimes) refuse("OLTurntable_TimesNotEnough");
    if (state.next > player.now()) refuse("OLTurntable_CD");
    state.times++;
    state.next = player.now() + cd * SECOND_MS;
    const { reward } = dice(player, "ActivityLuckyPlate").pick(poolOf(player), (place) => place.odds);
    // Granted now, but the client shows it only when the needle stops.
    const won = reward.map((resource) => contentsAt(measure(player, "ChapterPass"), resource));
    const contents = grant(player, won, "OnlineTurntable_Reward");
    return { times: state.times, cd: state.next, reward: resEntries(reward), contents };
  },

  events: {
    OnlineTurntable: {
      data: (player) => ({
        onlineTurntable: { times: wheelState(player).times, cd: wheelState(player).next },
      }),
      newDay(player) {
        // `next` stays, so a pause that began before midnight still runs on.
        wheelState(player).times = 0;
      },
    },
  },
});
