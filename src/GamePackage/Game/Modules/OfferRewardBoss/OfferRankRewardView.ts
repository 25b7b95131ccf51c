/*
 * Lists the reward for each band of ranks and, above the list, what the player's present rank
 * would earn. The bands come from t_BRRankReward and the rank from the model; everything is filled
 * again when a new ranking arrives.
 */
import { type Steps, StringUtil } from "#core";
import { DynamicConfigData, ItemCell, ModelManager, windowOf } from "#game";
import type { StepwiseScreenBuilder } from "#uikit";

const MEDALS = 3;

/** The rewards are sent at midnight. */
export class OfferRankRewardView extends windowOf("OfferRewardBoss/OfferRankRewardView") {
  protected override isLarge = true;

  protected override *prepare(parts: StepwiseScreenBuilder): Steps {
    yield* super.prepare(parts);
    yield* parts.prepareRows(
      "OfferRewardBoss/PrizeRow",
      Object.keys(DynamicConfigData.t_BRRankReward).length,
    );
  }

  override _initUI() {
    this.offerReward_rankUpdate();
  }

  offerReward_rankUpdate() {
    const { txtrank, txttitle, txt_note, list, rankList } = this.ui;
    const { Desc, t_BRRankReward } = DynamicConfigData;
    const rows = Object.values(t_BRRankReward);
    // 0 stands for a player without a rank and matches no band that starts at 1 or higher.
    const rank = ModelManager.OfferRewardBossModel.myRankData?.rank ?? 0;
    const own = rows.find(({ rank: [first, last] }) => first <= rank && rank <= last);
    txtrank.text = own ? StringUtil.format(Desc.Offer_Reward_Tip4, rank) : Desc.Offer_Reward_Tip5;
    txttitle.text = own ? Desc.Offer_Reward_Tip3 : Desc.Offer_Reward_Tip2;
    txt_note.text = Desc.Offer_mailed;
    ItemCell.fill(list, own?.reward ?? []);
    rankList.fill(rows, (row, band, index) => {
      const { id, rank: range, reward } = band;
      row.ui.slip.setPages({ own: band === own ? "yes" : "no" });
      // The first three rows have pages 0 to 2 and the rest share page 3: index 5 gives min(5, 3)
      // = 3.
      row.setPages({ state: Math.min(index, MEDALS) });
      row.ui.txt_rank.text = index < MEDALS ? `${id}` : range.join("-");
      ItemCell.fill(row.ui.list, reward);
    });
  }
}
