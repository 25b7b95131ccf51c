/** Tasks, packs and shops that accompany a draw event or a festival. */
import { moneyAmount, type Player, rules } from "#rules";
import { mapValues } from "../../mapValues";
import type { ActivityTypeName } from "../Activity/event";
import { buyBack, TaskList } from "../Activity/rewards";
import { refundPrices, sendActivityData, variantOf } from "../Activity/runningEvents";
import { ActivityGiftOffers } from "../Gift/ActivityGiftOffers";
import { buyWithoutMoney } from "../Recharge/purchases";
import { EVENT_MONEY, LUCKY_BAG, LUCKY_BAG_REFUND, TOKEN, TOKEN_REFUND } from "./drawTokens";

// Runs once on import and fills the shared `refundPrices` map, so this module has to be loaded
// before leftovers are refunded. The loop covers whatever `TOKEN` holds, so a token added there
// gets its price here.
for (const token of Object.values(TOKEN)) refundPrices.set(token, moneyAmount("Diamond", TOKEN_REFUND));
// The lucky bag isn't part of `TOKEN` and has a lower price, so the loop doesn't reach it.
refundPrices.set(LUCKY_BAG, moneyAmount("Diamond", LUCKY_BAG_REFUND));

/**
 * Looks up the rows on every call, because the variant depends on the player. The last argument
 * follows from the type: `ActivityTask2` gives `Activity_ActivityTask2TaskRewards`.
 */
const tasksOf = (type: `ActivityTask${1 | 2 | 3 | 4}`) =>
  new TaskList(
    type,
    type,
    (player) => Object.values(player.row("t_ActivityTask", variantOf(player, type))),
    `Activity_${type}TaskRewards`,
  );

const tasks = {
  ActivityTask1: tasksOf("ActivityTask1"),
  ActivityTask2: tasksOf("ActivityTask2"),
  ActivityTask3: tasksOf("ActivityTask3"),
  ActivityTask4: tasksOf("ActivityTask4"),
};

/**
 * The callback sends the data of the same type, so each instance refreshes just its own event.
 * Taking the type of `reason` from the constructor makes a misspelt reason fail to compile.
 */
const createOffers = (type: ActivityTypeName, reason: ConstructorParameters<typeof ActivityGiftOffers>[1]) =>
  new ActivityGiftOffers(type, reason, (player) => sendActivityData(player, type));

const packs = {
  ActivityGift1: createOffers("ActivityGift1", "Activity_ActivityGift1GiftRewards"),
  ActivityGift2: createOffers("ActivityGift2", "Activity_ActivityGift2GiftRewards"),
  ActivityGift3: createOffers("ActivityGift3", "Activity_ActivityGift3GiftRewards"),
  ActivityGift4: createOffers("ActivityGift4", "Activity_ActivityGift4GiftRewards"),
};

const shops = {
  FestivalShop1: createOffers("FestivalShop1", "Activity_FestivalShop1BuyGift"),
  FestivalShop2: createOffers("FestivalShop2", "Activity_FestivalShop2BuyGift"),
  PrayShop1: createOffers("PrayShop1", "Activity_PrayShop1BuyGift"),
  PrayShop2: createOffers("PrayShop2", "Activity_PrayShop2BuyGift"),
};

/** At the end of a festival. The wishing tree events do this themselves. */
const refundCurrency =
  (reason: "Activity_FestivalShop1Sell" | "Activity_FestivalShop2Sell") => (player: Player) =>
    buyBack(player, moneyAmount("FestivalAct1", EVENT_MONEY.perDiamond), moneyAmount("Diamond"), reason);

/**
 * The pray shops have no entry, so their `refund` below is undefined.
 */
const shopRefunds: { [Type in ActivityTypeName]?: (player: Player) => ReturnType<typeof buyBack> } = {
  FestivalShop1: refundCurrency("Activity_FestivalShop1Sell"),
  FestivalShop2: refundCurrency("Activity_FestivalShop2Sell"),
};

/**
 * Goals, offers and events are all derived from the three maps above, so a new entry there shows
 * up in each place that needs it. Destructuring detaches the members from their instances, so
 * `offer`, `begin`, `clear` and the others have to work without `this`.
 */
export default rules({
  Activity_ActivityGift_GetReward(player, { activityType, id, num }) {
    buyWithoutMoney(player, activityType, id, num);
    return {};
  },

  goals: mapValues(tasks, ({ goals }) => goals),
  offers: mapValues({ ...packs, ...shops }, ({ offer }) => offer),
  events: {
    ...mapValues(tasks, ({ begin, records, end }) => ({
      begin,
      data: (player) => ({ activityTask: records(player) }),
      end,
    })),
    ...mapValues(packs, ({ clear, counts }) => ({
      begin: clear,
      data: (player) => ({ activityGift: counts(player) }),
    })),
    ...mapValues(shops, ({ clear, counts }, type) => ({
      begin: clear,
      // The pray shops, too, send their counts as `festivalShop`.
      data: (player) => ({ festivalShop: counts(player) }),
      refund: shopRefunds[type],
    })),
  },
});
