/*
 * Sells packs whose empty slots the player fills first. A selection is checked and stored per
 * pack, and `offer` later combines it with the pack's fixed contents for the purchase code, which
 * calls back through `deliver`. Purchase counts and choices share one stored record, which is also
 * what the client is sent.
 */
import {
  grant,
  isIntegerWithin,
  multiplyAmounts,
  type Offer,
  type Player,
  type ResourceAmount,
  refuse,
  rules,
  showReward,
  storedState,
} from "#rules";
import { isRunning, sendActivityData, variantOf } from "../Activity/runningEvents";
import { buyWithoutMoney } from "../Recharge/purchases";

const TYPE = "SelectBuy";

const packState = storedState("DayBuy", () => ({
  giftInfos: {} as Record<number, Required<Records["SelectBuyGift"]>>,
}));

/**
 * Creates the record on first use, so even a lookup adds one. Callers change the returned object
 * directly.
 */
const infoOf = (player: Player, id: number) =>
  (packState(player).giftInfos[id] ??= { id, times: 0, selectIndex: [] });

/**
 * Undefined for an unknown id as well as when the event isn't running.
 */
function packOf(player: Player, id: number) {
  const packs: Partial<Tables["t_SelectBuy"]> = player.row("t_SelectBuy", variantOf(player, TYPE));
  return isRunning(player, TYPE) ? packs[id] : undefined;
}

/**
 * Undefined unless each slot has a valid item. With three slots and `selectIndex` [1, 4], the
 * third lookup finds nothing, and 2 of 3 is incomplete. A pack without slots is complete at once,
 * and so is an unknown pack, so callers check the pack themselves.
 */
function completeChoice(player: Player, id: number): ResourceAmount[] | undefined {
  const { selectIndex } = infoOf(player, id);
  const libraries = packOf(player, id)?.libIds ?? [];
  const resources = libraries.flatMap((library, index) => {
    const resource = player.row("t_SelectBuyItem", library).reward[selectIndex[index] - 1];
    return resource ?? [];
  });
  return resources.length === libraries.length ? resources : undefined;
}

function offer(player: Player, id: number): Offer | undefined {
  const pack = packOf(player, id);
  const choice = completeChoice(player, id);
  if (!pack || !choice) return undefined;
  const info = infoOf(player, id);
  const contents = [...pack.reward, ...choice];
  return {
    price: pack.price,
    cost: pack.cost,
    left: pack.limit - info.times,
    contents,
    // Doesn't check the limit itself; that is passed on as `left`.
    deliver(count) {
      info.times += count;
      showReward(player, grant(player, multiplyAmounts(contents, count), "SelectBuy_GetRewards"));
      sendActivityData(player, TYPE);
    },
  };
}

export default rules({
  Activity_SelectBuy_Select(player, { id, selectIndex = [] }) {
    const { libIds } = packOf(player, id) ?? refuse("Active_NotStart");
    if (selectIndex.length !== libIds.length) refuse("SelectBuy_SelectNumNotEnough");
    // Checked here because the stored positions are later used as indexes, less 1.
    for (const [index, library] of libIds.entries())
      if (!isIntegerWithin(selectIndex[index], 1, player.row("t_SelectBuyItem", library).reward.length))
        refuse("SelectBuy_SelectNumNotEnough");
    infoOf(player, id).selectIndex = [...selectIndex];
    sendActivityData(player, TYPE);
    return {};
  },

  Activity_SelectBuy_GetRewards(player, { activityType, id, amount }) {
    // Without a full choice there is no offer, so this gives the more telling error first.
    if (packOf(player, id) && !completeChoice(player, id)) refuse("SelectBuy_SelectNumNotEnough");
    buyWithoutMoney(player, activityType, id, amount);
    return {};
  },

  offers: { [TYPE]: offer },
  events: {
    [TYPE]: {
      // A new run forgets choices, too, whereas a new day only resets the counts.
      begin: (player) => void (packState(player).giftInfos = {}),
      newDay(player) {
        for (const info of Object.values(packState(player).giftInfos)) info.times = 0;
      },
      data: (player) => ({ selectBuy: { giftInfos: packState(player).giftInfos } }),
    },
  },
});
