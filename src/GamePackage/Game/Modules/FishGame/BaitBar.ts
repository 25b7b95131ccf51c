/*
 * Shows the baits as a list with one of them selected. The selection is kept in bSel of the
 * entries, and select is the one place that changes it and redraws the rows. The countdown touches
 * only the time texts, so it can run again without a redraw.
 */
import { StringUtil } from "#core";
import {
  BindManager,
  DynamicConfigData,
  ItemConfiger,
  ModelManager,
  RollTips,
  serverTime,
  TimeLib,
} from "#game";
import type { ListOf } from "#uikit";
import type { BaitEntry } from "./FishModel";

export class BaitBar {
  private baits: BaitEntry[] = [];

  constructor(private readonly list: ListOf<"FishGame/Bait">) {}

  get selected(): BaitEntry | undefined {
    return this.baits.find(({ bSel }) => bSel);
  }

  refresh() {
    // Must be read before the baits are replaced, since the old entries hold the selection. If
    // none was selected, the model's baitSelIndex is used.
    const index = this.baits.findIndex(({ bSel }) => bSel);
    this.baits = ModelManager.FishModel.getBaitInfo();
    this.select(index < 0 ? ModelManager.FishModel.baitSelIndex : index);
  }

  select(index: number) {
    // An index out of range selects the first bait. This includes the -1 that selectHeld passes if
    // the player holds no bait at all.
    const chosen = this.baits[index] ?? this.baits[0];
    for (const bait of this.baits) bait.bSel = bait === chosen;
    this.list.fill(this.baits, (row, { code, type, amount, bAct, bSel }, baitIndex) => {
      BindManager.bindItemCell(row.ui.itemCell).setData(code, type, amount);
      row.ui.txt_name.text = ItemConfiger.getItemNameByCode(code);
      row.setPages({ isActCtrl: bAct ? "contest" : "usual", isSelCtrl: bSel ? "yes" : "no" });
      row.addClickListener(() => {
        if (ModelManager.FishAutoModel.auto) RollTips.show(DynamicConfigData.Desc.Fish_Desc21);
        else this.select(baitIndex);
      });
    });
    this.countDown();
  }

  selectHeld() {
    // Changes the selection only if none of the selected bait is left.
    if (!this.selected?.amount) this.select(this.baits.findIndex(({ amount }) => amount > 0));
  }

  /** Until the fishing contest's free bait expires. */
  countDown() {
    const now = serverTime();
    for (const [index, { endTime }] of this.baits.entries()) {
      // A bait may have no row in the list; it is then skipped.
      const text = this.list.getItem(index)?.ui.txt_time;
      if (!text) continue;
      text.visible = endTime > 0;
      if (endTime > now)
        text.text = StringUtil.format(
          DynamicConfigData.Desc.Fish_Desc3,
          TimeLib.GetTimeFormatDay2(endTime - now),
        );
    }
  }
}
