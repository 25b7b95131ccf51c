import { StringUtil, withDesign } from "#core";
import { MathUtil, type PodiumPlace, showWinner } from "#game";
import type { RankRow } from "./RankModel";
import { RankView } from "./RankView";

/** A board that opens over its feature, with the first three before a scene of that feature. */
export class PublcRankView extends withDesign(RankView, "Rank/PublicRankView") {
  override _initUI() {
    this.ui.list_rank.setArrow({ bottomArrowp: this.ui.more });
    super._initUI();
  }

  protected override updateRankHead() {
    super.updateRankHead();
    this.ui.podium.ui.titleLoader.url = `UI/Rank/title_${this._openType}.png`;
  }

  protected override updateRoleItem(place: PodiumPlace, row?: RankRow) {
    const score = StringUtil.format(this.board.attrShow, MathUtil.toShortBigStr(row?.value ?? 0));
    showWinner(this.ui.podium.ui[`rankRole_${place}`], this._openType, row, score);
  }
}
