/*
 * Plays two activities to their end through requests, where an empty reply ends a step. Both buy
 * pack 1 first, choose a big prize, draw until the layer or round is done and ask for the next,
 * then collect the rewards for the number of draws.
 */
import { ActivityType } from "#rules";
import { oneTo } from "../../sandbox/balance";
import type { HeadlessPlayer } from "./HeadlessPlayer";

const CARDS = 16;
const CHOSEN_PRIZE = 2;

export function turnCards(me: HeadlessPlayer) {
  const { Flop: activityType } = ActivityType;
  const prizes = Object.values(me.player.row("t_Flop", 1)).flatMap((layer) => Object.values(layer));
  // Tries the prizes from the last backwards and stops at the first that the request accepts.
  const choose = () => prizes.findLast(({ id }) => me.tryRequest("Activity_Flop_ChooseBigReward", { id }));
  const find = () => oneTo(CARDS).some((pos) => me.tryRequest("Activity_Flop_Lottery", { pos })?.big);
  me.tryRequest("Activity_BuyGift", { activityType, id: 1, num: 1 });
  // A new layer needs its own choice before cards are turned. The loop ends when no card was big
  // or no layer follows.
  do choose();
  while (find() && me.tryRequest("Activity_Flop_NextLayer", {}));
  for (const { times } of Object.values(me.player.row("t_FlopReward", 1)))
    me.tryRequest("Activity_Flop_GetTimesReward", { times });
}

export function lightLamps(me: HeadlessPlayer) {
  const { KoiDraw: activityType } = ActivityType;
  me.tryRequest("Activity_BuyGift", { activityType, id: 1, num: 1 });
  me.tryRequest("Activity_PrayLottery_GetTaskReward", { activityType, id: 0 });
  do {
    me.tryRequest("Activity_KoiDraw_SelectKoiBigReward", { id: CHOSEN_PRIZE });
    me.repeatUntilRefused("Activity_KoiDraw_StartDraw", { isTen: false });
  } while (me.tryRequest("Activity_KoiDraw_OpenNewRound", {}));
  for (const { number: id } of Object.values(me.player.row("t_KoiTimesRewardConfig", 1)))
    me.tryRequest("Activity_KoiDraw_GetCumLigatureReward", { id });
}
