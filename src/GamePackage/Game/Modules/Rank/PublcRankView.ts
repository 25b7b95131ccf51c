/*
 * Shows a ranking in another design than `RankView`, whose hooks it overrides. The winners stand
 * on a podium whose title picture depends on the ranking's type, and the other rows show their
 * score.
 */
import { StringUtil, withDesign } from "#core";
import { MathUtil, type PodiumPlace } from "#game";
import type { RankRow } from "./RankModel";
import { type BoardRow, RankView } from "./RankView";
import { showWinner } from "./showWinner";

/** Opens over its feature's screen. */
export class PublcRankView extends withDesign(RankView, "Rank/PublicRankView") {
  protected override isLarge = true;

  override _initUI() {
    this.ui.list_rank.setArrow({ bottomArrowp: this.ui.more });
    super._initUI();
  }

  protected override updateRankHead() {
    super.updateRankHead();
    this.ui.podium.ui.titleLoader.url = `UI/Rank/title_${this._openType}.png`;
  }

  protected override updateItemSpec({ ui }: BoardRow, place: number, row: RankRow) {
    // Places count from 1, so a row without a place gets no score texts here.
    if (place <= 0) return;
    ui.txt_attr1.text = MathUtil.toShortBigStr(row.value ?? 0);
    ui.txt_attr1_2.text = this.scoreOf(row);
  }

  /**
   * `row` is missing if too few are ranked to fill the podium; the score text is then made from 0.
   */
  protected override updateRoleItem(place: PodiumPlace, row?: RankRow) {
    showWinner(this.ui.podium.ui[`rankRole_${place}`], this._openType, row, this.scoreOf(row));
  }

  private scoreOf(row?: RankRow) {
    return StringUtil.format(this.board.attrShow, MathUtil.toShortBigStr(row?.value ?? 0));
  }
}
