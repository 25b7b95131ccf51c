/*
 * Describes example states of the privilege screens, keyed by view and an optional name after a
 * colon. Those built on `holder` first buy four cards.
 */
import { ActivityType, PrivilegeCardType as Card, ModelManager } from "#game";
import type { ClientDriver } from "../../../../../../tests/driver/ClientDriver";
import { buyWithCoupons } from "../../Recharge/testing";

/**
 * Bought by the cards' own ids, without further grades, so that upgrades remain to be shown.
 */
const owned = [Card.k_Monthly, Card.k_Life, Card.k_Lian_qi, Card.k_Fight];

const holder = {
  player: "everything",
  async before(client: ClientDriver) {
    await buyWithCoupons(client, ActivityType.Privilege, ...owned);
    // Otherwise the cards would still count as new and light their red dots.
    for (const card of owned) ModelManager.PrivilegeModel.setOpenType(card);
  },
} as const;

export default {
  "ActivityEnterView:cards": { args: { page: "PrivilegeMainView" } },
  FightCardView: {},
  "ActivityEnterView:ownedCards": { ...holder, args: { page: "PrivilegeMainView" } },
  PrivilegeCardView: { args: { id: Card.k_Life } },
  "PrivilegeCardView:month": { ...holder, args: { id: Card.k_Monthly } },
  "PrivilegeCardView:upgrade": {
    ...holder,
    args: { id: Card.k_Life },
    // The window offers the next grade only after today's reward is claimed.
    after: async (client) => {
      await client.tap("PrivilegeCardView", "giftItem.btn_getReward");
      await client.takeReward();
    },
  },
  "FightCardView:upgrade": holder,
} satisfies Examples;
