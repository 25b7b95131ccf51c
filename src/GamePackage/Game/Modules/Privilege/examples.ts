import { PrivilegeCardType as Card, ModelManager } from "#game";
import type { Visitor } from "../../../../../tests/visitor/Visitor";
import { own, takeReward } from "../Recharge/testing";

const holder = {
  player: "everythingCards",
  before: (client: Visitor) => own(client, Card.k_Monthly, Card.k_Life, Card.k_Lian_qi, Card.k_Fight),
} as const;

export default {
  "PrivilegeMainView:owned": holder,
  PrivilegeCardView: { args: { id: Card.k_Life } },
  "PrivilegeCardView:month": { ...holder, args: { id: Card.k_Monthly } },
  "PrivilegeCardView:upgrade": {
    ...holder,
    args: { id: Card.k_Life },
    after: async (client) => {
      if (!ModelManager.PrivilegeModel.isHaveRewwad(Card.k_Life)) return;
      await client.tap("PrivilegeCardView", "giftItem.btn_getReward");
      await takeReward(client);
    },
  },
  "FightCardView:upgrade": holder,
} satisfies Examples;
