/*
 * Sells the first purchase packs and pays the daily rewards that follow. Delivering a pack stores
 * the day of the first purchase, and the request for a daily reward counts its days from there.
 * Both the event's data and its early end are derived from the purchase counts in `packOffers`.
 */
import {
  ActivityType,
  dayNumber,
  grant,
  type Offer,
  type Player,
  refuse,
  rules,
  showReward,
  storedState,
} from "#rules";
import { isRunning, sendActivityData } from "../Activity/runningEvents";
import { ActivityGiftOffers } from "../Gift/ActivityGiftOffers";

const TYPE = "NewFirstRecharge";

const firstPurchase = storedState("FirstOffer", () => ({
  /** Day number; 0 before the first purchase. */
  boughtOn: 0,
  /** Daily rewards. */
  claimed: 0,
}));

const packOffers = new ActivityGiftOffers(
  TYPE,
  "Activity_BuyFirstRecharge",
  (player) => sendActivityData(player, TYPE),
  (player) => isRunning(player, TYPE),
);

/**
 * Relies on `counts` having keys for bought packs only. Object keys are strings, hence the
 * conversion.
 */
const bought = (player: Player) => Object.keys(packOffers.counts(player)).map(Number);

function offer(player: Player, id: number): Offer | undefined {
  const pack = packOffers.offer(player, id);
  return (
    pack && {
      ...pack,
      deliver(count) {
        pack.deliver(count);
        // Comes after the delivery, so a delivery that throws doesn't start the days. `||=` keeps
        // the first day when further packs are bought.
        firstPurchase(player).boughtOn ||= dayNumber(player.now());
      },
    }
  );
}

export default rules({
  Activity_NewFirstRecharge_GetDayReward(player, { day: wanted }) {
    const state = firstPurchase(player);
    if (!state.boughtOn) refuse("NewFirstRecharge_NotBuy");
    // The day of the purchase is day 1.
    const day = dayNumber(player.now()) - state.boughtOn + 1;
    // With 0, the request claims nothing and just sends the current state.
    if (wanted > 0) {
      const rewards = player.rows("t_FristRecharge");
      // Rewards are paid in order, and missed days can be caught up: on day 3 with none claimed,
      // three requests succeed and a fourth is refused.
      if (state.claimed >= Math.min(day, rewards.length)) refuse("NewFirstRecharge_DataError");
      const { reward } = rewards[state.claimed++];
      showReward(player, grant(player, reward, "Activity_FirstRechargeDayReward"));
    }
    const newFirstRecharge = { buyIds: bought(player), isBuy: true, day, dayReward: state.claimed };
    player.push("Activity_UpdateData", { type: ActivityType[TYPE], newFirstRecharge });
    return {};
  },

  offers: { [TYPE]: offer },
  events: {
    [TYPE]: {
      /** Without the state of the daily rewards, because no window that players can reach shows them. */
      data: (player) => ({ newFirstRecharge: { buyIds: bought(player) } }),
      isDone: (player) => {
        // Has one key per pack, so the event is done when as many different packs are bought as
        // the table lists.
        const packs = Object.keys(player.row("t_ActivityGift", ActivityType[TYPE])[1]);
        return packs.length === bought(player).length;
      },
    },
  },
});
