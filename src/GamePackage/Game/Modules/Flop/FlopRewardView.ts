/*
 * Lists the selectable grand prizes in groups, one group per layer step, and lets the player mark
 * one before the choice is sent. A tap on an available row only changes the local `chosen` id and
 * redraws the groups; the request goes out from `confirm`. The model supplies the groups, the
 * current layer and the win counts.
 */
import { LayerDepth, StringUtil } from "#core";
import {
  ActivityType,
  BindManager,
  DynamicConfigData,
  eventWindowOf,
  ItemConfiger,
  ModelManager,
  RollTips,
} from "#game";
import type { Part } from "#uikit";
import type { BigReward } from "./FlopModel";

/** The player chooses the layer's grand prize here. */
export class FlopRewardView extends eventWindowOf("Flop/FlopRewardView") {
  override _rootDepth = LayerDepth.PopWindow;
  private readonly flop = ModelManager.FlopModel;
  /**
   * 0 stands for no selection, which `confirm` answers with a hint instead of closing.
   */
  private chosen = this.flop.chosen?.id ?? 0;

  override get shownType() {
    return ActivityType.Flop;
  }

  override _initUI() {
    this.ui.win.ui.btn_ok.addClickListener(() => this.confirm());
    this.showGroups();
    // There may be fewer groups than layers: on layer 9 with 5 groups this scrolls to index 4, the
    // last group.
    this.ui.win.ui.rewardList.scrollToView(Math.min(this.layer, this.flop.groups.length) - 1);
  }

  FlopView_updateGrid() {
    this.showGroups();
  }

  private get layer() {
    return this.flop.getTaskData()?.layer ?? 1;
  }

  private showGroups() {
    const { Flop_desc1 } = DynamicConfigData.Desc;
    this.ui.win.ui.rewardList.fill(this.flop.groups, (group, rows, i) => {
      group.ui.title.text = StringUtil.format(Flop_desc1, i + 1);
      group.setPages({ reach: i < this.layer ? "open" : "closed" });
      group.ui.list.fill(rows, (row, reward) => this.draw(row, reward, i + 1));
    });
  }

  private draw(
    row: Part<"Flop/FlopRewardRow">,
    { id, floor, limit, reward: [prize] }: BigReward,
    group: number,
  ) {
    // With a limit of 3 and 1 win the row shows 2/3. At 0 it is drawn as used.
    const left = Math.max(0, limit - this.flop.timesWon(id));
    const isLocked = this.layer < floor;
    BindManager.bindItemCell(row.ui.itemCell).setEntry(prize);
    row.ui.txt_name.text = ItemConfiger.getItemNameByCode(prize.code, prize.type);
    row.ui.txt_num.text = `${left}/${limit}`;
    row.setPages({
      state: isLocked ? "locked" : left > 0 ? "open" : "used",
      chosen: id === this.chosen ? "yes" : "no",
    });
    // A locked row stays touchable so that a tap can show the hint and the prize's description.
    // Only a used-up row ignores taps.
    row.touchable = isLocked || left > 0;
    row.addClickListener(() => {
      if (isLocked) {
        RollTips.show(StringUtil.format(DynamicConfigData.Desc.Flop_desc1, group));
        RollTips.showItemTips(prize);
      } else {
        this.chosen = id;
        this.showGroups();
      }
    });
  }

  private confirm() {
    if (!this.chosen) return RollTips.show(DynamicConfigData.Desc.Flop_desc2);
    // Confirming the choice that is already set closes the window without a request.
    if (this.chosen !== this.flop.chosen?.id) this.flop.reqChooseBigReward(this.chosen);
    this.closeView();
  }
}
