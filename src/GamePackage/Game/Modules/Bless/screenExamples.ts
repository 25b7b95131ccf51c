/*
 * Sets up the states in which the blessing window is shown: untouched, with an activated blessing
 * and one item claimed, and after a coupon purchase.
 */
import { ActivityType, ModelManager } from "#game";
import { buyWithCoupons } from "../Recharge/testing";

export default {
  BlessView: {},
  "BlessView:lit": {
    before: async (client) => {
      ModelManager.BlessModel.activeBless(3);
      await client.wait();
      await client.skip(3600);
    },
    after: (client) => client.tap("BlessView", "blessWin.blessItem_1.btn_get"),
  },
  "BlessView:forGood": { before: (client) => buyWithCoupons(client, ActivityType.WishGift, 1) },
} satisfies Examples;
