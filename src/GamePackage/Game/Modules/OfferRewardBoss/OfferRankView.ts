import { LayerDepth, ViewManager } from "#core";
import { ModelManager, windowOf } from "#game";
import { traitText } from "./bountyBossTexts";
import { drawDamageBoard } from "./damageRanking";

/** By each player's best damage today. */
export class OfferRankView extends windowOf("OfferRewardBoss/OfferRankView") {
  override _rootDepth = LayerDepth.PopWindow;
  protected override isLarge = true;

  override _initUI() {
    const { btnreward, podium } = this.ui;
    podium.ui.scene.url = "UI/OfferRewardBoss/stage.png";
    btnreward.addClickListener(() => ViewManager.open("OfferRankRewardView"));
    this.offerReward_rankUpdate();
  }

  /** The ranking may arrive after the window has opened, and changes at midnight. */
  offerReward_rankUpdate() {
    this.ui.txtdesc.text = traitText();
    const { hasRanks, rankData, myRankData } = ModelManager.OfferRewardBossModel;
    if (hasRanks) drawDamageBoard(this.ui, rankData, myRankData);
  }
}
