/** The festivals' tasks, packs and shops are in features/EventParts. */
import { rules } from "#rules";
import { casketLifecycle, refill, unlock } from "./casketRules";
import { choose, claimStages, eggGoals, eggLifecycles, goToNextFloor, smash, visitFloor } from "./eggRules";
import { claimDay, loginRewardLifecycle, notePayment } from "./loginRewards";
import { claimExtraRewards, claimSteps, giveBags, passLifecycles, passOffers } from "./passRules";

/**
 * Requests only get unpacked here, so checks on a day, an id or an amount belong in the called
 * functions. `smash` and `unlock` are registered as they are and read the whole request
 * themselves.
 */
export default rules({
  Activity_EggLottery_Lottery: smash,
  // `activityType` is handed on because the called function has to know which of the player's
  // events the request concerns.
  Activity_EggLottery_Next: (player, { activityType }) => goToNextFloor(player, activityType),
  Activity_EggLottery_SelectRare: (player, { activityType, id }) => choose(player, activityType, id),
  Activity_EggLottery_GetTaskReward: (player, { activityType }) => claimStages(player, activityType),

  Activity_BoxLottery_Refresh: (player, { activityType }) => refill(player, activityType),
  Activity_BoxLottery_Lottery: unlock,

  Activity_LoginReward_GetRewards: (player, { activityType, day }) => claimDay(player, activityType, day),

  // `useAmount` goes on unchanged as the number of items to hand in, so `giveBags` has to cope
  // with zero or with more than the player owns.
  Activity_FestivalWarOrder_AddExp: (player, { activityType, useAmount }) =>
    giveBags(player, activityType, useAmount),
  Activity_FestivalWarOrder_GetLevelReward: (player, { activityType }) => claimSteps(player, activityType),
  Activity_FestivalWarOrder_GetProgressReward: (player, { activityType }) =>
    claimExtraRewards(player, activityType),

  goals: eggGoals,
  offers: passOffers,
  counterIncreased: { AccRMB: notePayment },
  events: {
    ...eggLifecycles,
    ...passLifecycles,
    BoxLottery: casketLifecycle,
    LoginReward: loginRewardLifecycle,
  },

  commands: { EggLottery: (player, { value2: floor }) => visitFloor(player, floor) },
});
