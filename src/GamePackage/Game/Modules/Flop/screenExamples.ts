import { ActivityType, ModelManager } from "#game";
import type { ClientDriver } from "../../../../../tests/driver/ClientDriver";

const during = async (client: ClientDriver) => {
  await client.command("Activity", ActivityType.Flop, 2);
  await client.give(58006, 30);
};
const playing = async (client: ClientDriver) => {
  await during(client);
  await client.request("Activity_Flop_ChooseBigReward", { id: 12 });
  for (const pos of [2, 7, 9, 16]) await client.request("Activity_Flop_Lottery", { pos });
  await client.comeBack();
};

export default {
  FlopView: { player: "everything", before: during },
  "FlopView:playing": {
    player: "everything",
    before: playing,
    after: async (client) => {
      for (const place of [0, 4, 5, 11, 13]) {
        if (ModelManager.FlopModel.getIsOpenBigRewards()) break;
        await client.tap("FlopView", `grid.${place}` as "grid.0");
        await client.wait(0.5);
      }
      await client.close("AwardShowView").catch(() => {});
    },
  },
  FlopRewardView: { player: "everything", before: during },
  FlopShopView: { player: "everything", before: during },
} satisfies Examples;
