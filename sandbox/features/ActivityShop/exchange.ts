/** In exchange shops, players buy the goods of `t_ActivityShop` for an activity's currency. */
import {
  ActivityType,
  grant,
  measure,
  multiplyAmounts,
  type Offer,
  type Player,
  type Reason,
  showReward,
} from "#rules";

/** Purchases aren't counted, so the limit applies to each purchase. */
export const exchange =
  (type: keyof typeof ActivityType, reason: Reason) =>
  (player: Player, id: number): Offer | undefined => {
    const wares: Partial<Tables["t_ActivityShop"]> = player.row("t_ActivityShop", ActivityType[type]);
    const ware = wares[id];
    const today = measure(player, "ServerOpenDays");
    if (!ware || today < ware.time[0] || (ware.time[1] && today > ware.time[1])) return undefined;
    const deliver = (count: number) =>
      showReward(player, grant(player, multiplyAmounts(ware.reward, count), reason));
    return { price: 0, cost: ware.price, left: ware.limit || Number.POSITIVE_INFINITY, deliver };
  };
