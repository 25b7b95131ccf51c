import { rules } from "#rules";
import { buyFor } from "../Recharge/till";
import { exchange } from "./exchange";

export default rules({
  Activity_ShopExchange(player, { activityType, id, amount }) {
    buyFor(player, activityType, id, amount);
    return {};
  },

  offers: { ExchangeShop: exchange("ExchangeShop", "ExchangeShop_Exchange") },
});
