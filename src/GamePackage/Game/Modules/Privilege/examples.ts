/*
 * Describes example states of the privilege windows. A key names a window and, after a colon, a
 * variant of it. The variants that need owned cards share `holder`, whose `before` step acquires
 * four of them.
 */
import { ActivityType, PrivilegeCardType as Card } from "#game";
import type { Visitor } from "../../../../../tests/visitor/Visitor";
import { acquire } from "../Recharge/testing";

const holder = {
  player: "everything",
  before: (client: Visitor) =>
    acquire(client, ActivityType.Privilege, Card.k_Monthly, Card.k_Life, Card.k_Lian_qi, Card.k_Fight),
} as const;

export default {
  PrivilegeMainView: {},
  FightCardView: {},
  "PrivilegeMainView:owned": holder,
  PrivilegeCardView: { args: { id: Card.k_Life } },
  "PrivilegeCardView:month": { ...holder, args: { id: Card.k_Monthly } },
  "PrivilegeCardView:upgrade": {
    ...holder,
    args: { id: Card.k_Life },
    // The reward is claimed in the window first, and then taken.
    after: async (client) => {
      await client.tap("PrivilegeCardView", "giftItem.btn_getReward");
      await client.takeReward();
    },
  },
  "FightCardView:upgrade": holder,
} satisfies Examples;
