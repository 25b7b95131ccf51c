import { BindManager } from "#game";
import { createPart } from "#uikit";
import { type ClientDriver, HOUR } from "../../../../../tests/driver/ClientDriver";
import { openOfferFight, skipToTimeOfDay, unlockOfferBoss } from "./testing";

async function openWithRanking(client: ClientDriver, chapter?: number) {
  await unlockOfferBoss(client, chapter);
  await client.request("Activity_BossReward_GetBattleInfos", {});
  await client.request("Activity_BossReward_FinishBoss", { battleTime: 60_000, score: 7_200_000, num: 5 });
  await client.tap("AwardShowView", "awardPanel.btn_ok");
  await client.open("OfferEnterView");
}

export default {
  OfferEnterView: { before: unlockOfferBoss },
  OfferRankView: { before: openWithRanking },
  "OfferRankView:empty": {
    before: async (client) => {
      await skipToTimeOfDay(client, 8 * HOUR);
      await client.open("OfferEnterView");
    },
  },
  OfferRankRewardView: { before: openWithRanking },
  OfferBattleView: {
    player: "everything",
    before: (client) => openWithRanking(client, 299),
    open: openOfferFight,
    after: (client) => client.wait(6),
  },
  OfferResultView: { args: { hurt: 7_200_000, rank: 6, isUp: true } },
  "MainUICopyView:withOffer": {
    before: unlockOfferBoss,
    async after(client) {
      const page = await client.screen("MainUICopyView");
      page.ui.list_copy.visible = false;
      const dungeonList = page.view.addChild(createPart("MainUI/MainUICopy"));
      // The page already shows the time until the next reset.
      const { txt_resetTime, list_copy } = dungeonList.ui;
      txt_resetTime.visible = false;
      dungeonList.height = page.ui.list_copy.height + list_copy.y;
      BindManager.bindMainUICopy(dungeonList).setPosition(0, page.ui.list_copy.y - list_copy.y);
      await client.wait(1);
    },
  },
} satisfies Examples;
