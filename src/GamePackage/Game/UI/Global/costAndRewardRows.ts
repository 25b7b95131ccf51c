/*
 * Fills the cells that show what something costs or yields. `CostRow` binds a `CostCell` to each
 * entry; the cell keeps the needed amount, so that `updateNum` can compare it with the held one
 * again whenever a bag changes. `RewardRow` picks a cell size once, then lists its rewards by
 * falling quality.
 */
import { StringUtil } from "#core";
import { DynamicConfigData } from "../../../Configs/DynamicConfigData";
import { ItemConfiger } from "../../ConfigReaders/ItemConfiger";
import { BindManager } from "../../FMVC/Core/BindManager";
import type { BigNumLike } from "../../Utils/BigNumUtil";
import { MathUtil } from "../../Utils/MathUtil";
import { ItemCell, type ShownEntry } from "./ItemCell";
import { ResourceWidget } from "./ResourceWidget";
import { Widget } from "./Widget";

export class CostCell extends ResourceWidget<Screens["UIPublic/CostCell"]> {
  private need: BigNumLike = 0;

  setData({ type, code, amount }: ShownEntry) {
    this.resource = { type, code };
    this.need = amount;
    const cell = BindManager.addBind(ItemCell, this.ui.itemCell);
    // The empty amount leaves the number to `txt_need`.
    cell.setData(code, type, "");
    this.ui.txt_need.text = StringUtil.format(
      DynamicConfigData.Desc.common_need,
      MathUtil.toMoneyStr(amount),
    );
    this.updateNum();
  }

  updateNum() {
    this.colorIfShort(this.need, this.held);
    this.ui.txt_held.text = MathUtil.toMoneyStr(this.held);
  }

  /** Pet and skill fragments and treasures have bags of their own. */
  pack_pet_change() {
    this.updateNum();
  }

  pack_skill_change() {
    this.updateNum();
  }

  pack_collection_change() {
    this.updateNum();
  }
}

export class CostRow extends Widget<Screens["UIPublic/CostRow"]> {
  setData(entries: readonly ShownEntry[] | undefined) {
    this.ui.list.fill(entries, (row, entry) => BindManager.addBind(CostCell, row).setData(entry));
  }
}

export class RewardRow extends Widget<Screens["UIPublic/RewardRow"]> {
  override _initOnce() {
    // The largest cell that fits the row's height: 100 gives 96, 90 gives 80, and anything below
    // 80 gives 64.
    const size = [96, 80].find((each) => each <= this.view.height) ?? 64;
    this.ui.list.defaultItem = `UIPublic/Cell${size}`;
    this.ui.list.isAsyncInit = false;
  }

  setData(entries: readonly ShownEntry[] = []) {
    const quality = ({ code }: ShownEntry) => ItemConfiger.getQualityByCode(code);
    // `toSorted` leaves the caller's array as it was, and rewards of equal quality keep their
    // order.
    ItemCell.fill(
      this.ui.list,
      entries.toSorted((a, b) => quality(b) - quality(a)),
    );
    // If all cells fit, a drag that starts on the row moves the list around it.
    this.ui.list.ensureBoundsCorrect();
    const pane = this.ui.list.scrollPane;
    if (pane) pane.touchEnabled = pane.contentWidth > pane.viewWidth;
  }
}
