/*
 * Adds up a player's spending, and the days on which it happened, while the event runs, and pays
 * rewards for thresholds reached in either. Increased counters feed `count`, which updates the
 * stored state and pushes it to the client. The two request handlers look up a tier and leave the
 * checks and the payout to `claim`. The event's hooks reset the state at the beginning and gather
 * what was earned but not claimed at the end.
 */
import {
  ActivityType,
  dayNumber,
  grant,
  MoneyType,
  type Player,
  type Reason,
  type ResourceAmount,
  refuse,
  rules,
  showReward,
  storedState,
} from "#rules";
import { isRunning, sendActivityData } from "../Activity/runningEvents";
import { ITEM_CODE } from "../Bag/itemRows";

const TYPE = "NewAccRecharge";

const spendingState = storedState("AccRecharge", () => ({
  accRecharge: 0,
  accRewardIds: [] as number[],
  rechargeDays: 0,
  dayRewardIds: [] as number[],
  /** Day number of the last counted payment. */
  lastDay: 0,
}));

/** Count as spending, one yuan each. */
const COUNTED: (number | undefined)[] = [ITEM_CODE.voucher, MoneyType.Coupon];

function count(player: Player, yuan: number) {
  if (!isRunning(player, TYPE)) return;
  const state = spendingState(player);
  const today = dayNumber(player.now());
  state.accRecharge += yuan;
  // Several payments on one day count as one day. The comparison must come before `lastDay` is
  // overwritten, or no day would ever be added.
  if (state.lastDay !== today) state.rechargeDays++;
  state.lastDay = today;
  sendActivityData(player, TYPE);
}

interface Tier {
  id: number;
  reward: readonly ResourceAmount[];
}

/**
 * `claimed` is the player's stored array itself, so the id pushed into it is what blocks a second
 * claim and keeps the tier out of the rewards at the end.
 */
function claim(
  player: Player,
  tier: Tier | undefined,
  isReached: boolean,
  claimed: number[],
  reason: Reason,
) {
  if (!isRunning(player, TYPE)) refuse("Active_NotStart");
  // An unknown id gets the same refusal as a tier out of reach.
  if (!tier || !isReached) return refuse("Record_NoReward");
  if (claimed.includes(tier.id)) refuse("Record_RewardGot");
  claimed.push(tier.id);
  showReward(player, grant(player, tier.reward, reason));
  sendActivityData(player, TYPE);
  return {};
}

export default rules({
  Activity_NewAccRecharge_GetAccRewards(player, { id }) {
    const { accRecharge, accRewardIds } = spendingState(player);
    const tier: Tables["AccRecharge"] | undefined = player.tables.AccRecharge[id];
    const isReached = !!tier && tier.num <= accRecharge;
    return claim(player, tier, isReached, accRewardIds, "NewAccRecharge_GetAccRewards");
  },

  Activity_NewAccRecharge_GetDayRewards(player, { id }) {
    const { rechargeDays, dayRewardIds } = spendingState(player);
    const tier: Tables["AccRechargeDay"] | undefined = player.tables.AccRechargeDay[id];
    const isReached = !!tier && tier.days <= rechargeDays;
    return claim(player, tier, isReached, dayRewardIds, "NewAccRecharge_GetDayRewards");
  },

  counterIncreased: {
    // Item codes outside `COUNTED` add nothing.
    ItemCost: (player, amount, code) => void (COUNTED.includes(code) && count(player, amount)),
    /** Coupons count when they are used. */
    AccRMB: (player, yuan, type) => void (type !== ActivityType.CouponShop && count(player, yuan)),
  },

  events: {
    [TYPE]: {
      // Fresh arrays replace the old ones, so ids claimed in an earlier run don't block claims in
      // this one.
      begin: (player) =>
        void Object.assign(spendingState(player), {
          accRecharge: 0,
          accRewardIds: [],
          rechargeDays: 0,
          dayRewardIds: [],
          lastDay: 0,
        }),
      // Leaves out `lastDay`, which only `count` needs.
      data(player) {
        const { lastDay: _, ...newAccRecharge } = spendingState(player);
        return { newAccRecharge };
      },
      // With a total of 20 and tier 1 claimed, the rows for 6 and 18 are reached and only the
      // reward for 18 is returned, besides those for days.
      end(player) {
        const { accRecharge, accRewardIds, rechargeDays, dayRewardIds } = spendingState(player);
        return [
          ...player
            .rows("AccRecharge")
            .filter(({ id, num }) => num <= accRecharge && !accRewardIds.includes(id)),
          ...player
            .rows("AccRechargeDay")
            .filter(({ id, days }) => days <= rechargeDays && !dayRewardIds.includes(id)),
        ].flatMap(({ reward }) => reward);
      },
    },
  },
});
