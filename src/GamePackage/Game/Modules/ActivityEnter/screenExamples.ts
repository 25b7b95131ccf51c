import { ActivityType } from "#game";

export default {
  ActivityEnterView: {},
  "ActivityEnterView:pedlar": {
    player: "everything",
    before: (client) => client.command("Activity", ActivityType.SelectBuy, 2),
  },
  "ActivityEnterView:claimed": {
    async after(client) {
      await client.tap("RechargeActMainView", "list_info.0.desk.btn_claim");
      await client.takeReward();
    },
  },
  "ActivityEnterView:passes": { args: { page: "WarOrderMainView" } },
  "ActivityEnterView:allPasses": { player: "everything", args: { page: "WarOrderMainView" } },
  MainLineRebateView: {},
  MainLineServerView: {},
} satisfies Examples;
