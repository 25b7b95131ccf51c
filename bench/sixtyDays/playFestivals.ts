/*
 * Plays the festival events one after another: eggs, caskets, login rewards, war orders and small
 * games. It doesn't check which of them are running, but relies on refusals to end its loops.
 */
import { ActivityType } from "#rules";
import { loginRewards } from "../../sandbox/features/ActFestival/festivalPrizesAndGoods";
import { LEVEL_COUNT } from "../../sandbox/features/SmallGame/levels";
import type { HeadlessPlayer } from "./HeadlessPlayer";

const { EggLottery1, EggLottery2, FestivalWarOrder1, FestivalWarOrder2 } = ActivityType;
const { BoxLottery, LoginReward, SmallGame1, SmallGame2 } = ActivityType;

const GREAT_PRIZES = 5;
const MAX_EGGS = 16;
const LUCKY_BAGS_PER_REQUEST = [30, 10, 3, 1];

/** Requests for events that aren't running are refused. */
export function playFestivals(me: HeadlessPlayer) {
  for (const activityType of [EggLottery1, EggLottery2]) {
    // Moves on only after at least one egg was smashed, so the loop ends once a floor yields
    // nothing.
    while (smashFloor(me, activityType)) me.tryRequest("Activity_EggLottery_Next", { activityType });
    me.tryRequest("Activity_EggLottery_GetTaskReward", { activityType });
  }
  const caskets = { activityType: BoxLottery };
  // Each opened board is refreshed before the next attempt.
  while (me.tryRequest("Activity_BoxLottery_Lottery", { ...caskets, openAll: 0 }))
    me.tryRequest("Activity_BoxLottery_Refresh", caskets);
  for (let day = 1; day in loginRewards; day++)
    me.tryRequest("Activity_LoginReward_GetRewards", { activityType: LoginReward, day });
  for (const activityType of [FestivalWarOrder1, FestivalWarOrder2]) {
    // Largest amounts first, to need few requests: 47 bags go as 30, 10, 3, 3 and 1.
    for (const useAmount of LUCKY_BAGS_PER_REQUEST)
      me.repeatUntilRefused("Activity_FestivalWarOrder_AddExp", { activityType, useAmount });
    me.tryRequest("Activity_FestivalWarOrder_GetLevelReward", { activityType });
    me.tryRequest("Activity_FestivalWarOrder_GetProgressReward", { activityType });
  }
  for (const activityType of [SmallGame1, SmallGame2])
    for (let level = 1; level <= LEVEL_COUNT; level++)
      me.tryRequest("Activity_SmallGame_Pass", { activityType, level });
}

function smashFloor(me: HeadlessPlayer, activityType: ActivityType) {
  // Settles on the lowest id that is accepted, before any egg is smashed.
  for (let id = 1; id <= GREAT_PRIZES; id++)
    if (me.tryRequest("Activity_EggLottery_SelectRare", { activityType, id })) break;
  // One request for the whole floor is tried first. If it is refused, the eggs are tried singly,
  // and a single success counts.
  if (me.tryRequest("Activity_EggLottery_Lottery", { activityType, id: 0, oneKey: true })) return true;
  let hasSmashed = false;
  for (let id = 1; id <= MAX_EGGS; id++)
    if (me.tryRequest("Activity_EggLottery_Lottery", { activityType, id })) hasSmashed = true;
  return hasSmashed;
}
