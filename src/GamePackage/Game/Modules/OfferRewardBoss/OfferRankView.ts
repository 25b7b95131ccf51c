import { LayerDepth, ViewManager } from "#core";
import {
  MathUtil,
  ModelManager,
  nameText,
  RankConfiger,
  RankType,
  showHead,
  showPlayer,
  windowOf,
} from "#game";
import type { Part } from "#uikit";
import { damageText, showOwnStanding, traitText } from "./standings";

const FIGURE_SCALE = 0.3;

/** Today's damage to the boss: the first three on their stones, the others in a list. */
export class OfferRankView extends windowOf("OfferRewardBoss/OfferRankView") {
  override _rootDepth = LayerDepth.PopWindow;

  override _initUI() {
    const { board, txtdesc, btnreward } = this.ui;
    board.ui.ranklist.setArrow({ bottomArrowp: board.ui.more });
    txtdesc.text = traitText();
    btnreward.addClickListener(() => ViewManager.open("OfferRankRewardView"));
    this.offerReward_rankUpdate();
  }

  /** The rows may come after the window. */
  offerReward_rankUpdate() {
    const { podium, board, own } = this.ui;
    const { rankRole_1, rankRole_2, rankRole_3 } = podium.ui;
    const { rankData, myRankData } = ModelManager.OfferRewardBossModel;
    if (!myRankData) return;
    const stones = [rankRole_1, rankRole_2, rankRole_3];
    for (const [place, stone] of stones.entries()) drawStone(stone, rankData.at(place));
    board.ui.ranklist.fill(rankData.slice(stones.length), ({ ui }, row) => {
      ui.txtrank.text = `${row.rank}`;
      ui.txtname.text = nameText(row);
      ui.txthurt.text = damageText(row);
      showHead(ui.heroCell, row);
    });
    board.ui.tip.visible = rankData.length === 0;
    showOwnStanding(own);
  }
}

function drawStone(stone: Part<"OfferRewardBoss/Podium">, row?: Records["RankRow"]) {
  const { ui } = stone;
  stone.turn({ state: row ? "taken" : "empty" });
  showPlayer(ui.roleModel, row, FIGURE_SCALE);
  if (!row) return;
  ui.txt_name.text = nameText(row);
  ui.txt_attrName.text = RankConfiger.getAttrName2(RankType.BossReward);
  ui.txt_attr.text = MathUtil.toShortBigStr(row.value ?? 0);
  showHead(ui.headItem, row);
}
