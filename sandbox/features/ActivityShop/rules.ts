/*
 * Passes a player's exchange on to `buyWithoutMoney` and registers `exchange` as the source of the
 * shop's offers.
 */
import { rules } from "#rules";
import { buyWithoutMoney } from "../Recharge/purchases";
import { exchange } from "./exchange";

export default rules({
  Activity_ShopExchange(player, { activityType, id, amount }) {
    buyWithoutMoney(player, activityType, id, amount);
    return {};
  },

  offers: { ExchangeShop: exchange("ExchangeShop", "ExchangeShop_Exchange") },
});
