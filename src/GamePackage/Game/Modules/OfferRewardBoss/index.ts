import { CopyType, registerFeature } from "#game";
import { copyEntries } from "../Copy/Page/copyEntries";
import { bountyBossDungeonEntry } from "./bountyBossDungeonEntry";
import { OfferBattleScene } from "./OfferBattleScene";
import { OfferBattleView } from "./OfferBattleView";
import { OfferEnterView } from "./OfferEnterView";
import { OfferRankRewardView } from "./OfferRankRewardView";
import { OfferRankView } from "./OfferRankView";
import { OfferResultView } from "./OfferResultView";
import { OfferRewardBossModel } from "./OfferRewardBossModel";

const views = { OfferEnterView, OfferBattleView, OfferRankView, OfferRankRewardView, OfferResultView };

declare global {
  interface Views extends Instances<typeof views> {}
}

copyEntries[CopyType.BossReward] = bountyBossDungeonEntry;
registerFeature({ models: { OfferRewardBossModel }, views, binders: { OfferBattle: OfferBattleScene } });
