/** What stands beside a festival: cards to turn over, and lamps on a pond. */
import { ActivityType } from "#rules";
import { upTo } from "../../sandbox/balance";
import type { Steward } from "./Steward";

const CARDS = 16;
/** Of the pond's great prizes. */
const CHOSEN_PRIZE = 2;

/** Looks for the greatest prize that may be chosen, layer by layer, as far as the tokens go. */
export function turnCards(me: Steward) {
  const { Flop: activityType } = ActivityType;
  const prizes = Object.values(me.player.row("t_Flop", 1)).flatMap((layer) => Object.values(layer));
  const choose = () => prizes.findLast(({ id }) => me.tries("Activity_Flop_ChooseBigReward", { id }));
  const find = () => upTo(CARDS).some((pos) => me.tries("Activity_Flop_Lottery", { pos })?.big);
  me.tries("Activity_BuyGift", { activityType, id: 1, num: 1 });
  do choose();
  while (find() && me.tries("Activity_Flop_NextLayer", {}));
  for (const { times } of Object.values(me.player.row("t_FlopReward", 1)))
    me.tries("Activity_Flop_GetTimesReward", { times });
}

/** Lights all lamps that there are, board after board. */
export function lightLamps(me: Steward) {
  const { KoiDraw: activityType } = ActivityType;
  me.tries("Activity_BuyGift", { activityType, id: 1, num: 1 });
  me.tries("Activity_PrayLottery_GetTaskReward", { activityType, id: 0 });
  do {
    me.tries("Activity_KoiDraw_SelectKoiBigReward", { id: CHOSEN_PRIZE });
    me.repeats("Activity_KoiDraw_StartDraw", { isTen: false });
  } while (me.tries("Activity_KoiDraw_OpenNewRound", {}));
  for (const { number: id } of Object.values(me.player.row("t_KoiTimesRewardConfig", 1)))
    me.tries("Activity_KoiDraw_GetCumLigatureReward", { id });
}
