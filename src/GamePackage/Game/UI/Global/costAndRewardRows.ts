// The rows that windows have in common, each filled by one call.
import { StringUtil } from "#core";
import { DynamicConfigData } from "../../../Configs/DynamicConfigData";
import { ItemConfiger } from "../../ConfigReaders/ItemConfiger";
import { BindManager } from "../../FMVC/Core/BindManager";
import type { BigNumLike } from "../../Utils/BigNumUtil";
import { MathUtil } from "../../Utils/MathUtil";
import { ItemCell, type ShownEntry } from "./ItemCell";
import { ResourceWidget } from "./ResourceWidget";
import { Widget } from "./widget";

/** One thing that a step takes: its cell, what the player has of it, and what is needed. */
export class CostCell extends ResourceWidget<Screens["UIPublic/CostCell"]> {
  private need: BigNumLike = 0;

  setData({ type, code, amount }: ShownEntry) {
    this.thing = { type, code };
    this.need = amount;
    const cell = BindManager.addBind(ItemCell, this.ui.itemCell);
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

  /** Pets and skills are paid with their own copies. */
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

/** All that a step takes. */
export class CostRow extends Widget<Screens["UIPublic/CostRow"]> {
  setData(lines: readonly ShownEntry[] | undefined) {
    this.ui.list.fill(lines, (row, line) => BindManager.addBind(CostCell, row).setData(line));
  }
}

/** What there is to get, the highest quality first, in cells as high as the row. */
export class RewardRow extends Widget<Screens["UIPublic/RewardRow"]> {
  override _initOnce() {
    const size = [96, 80].find((each) => each <= this.view.height) ?? 64;
    this.ui.list.defaultItem = `UIPublic/Cell${size}`;
    this.ui.list.isAsyncInit = false;
  }

  setData(lines: readonly ShownEntry[] = []) {
    const quality = ({ code }: ShownEntry) => ItemConfiger.getQualityByCode(code);
    ItemCell.fill(
      this.ui.list,
      lines.toSorted((a, b) => quality(b) - quality(a)),
    );
    // A row that has room for all leaves the finger to the list in which it stands.
    this.ui.list.ensureBoundsCorrect();
    const pane = this.ui.list.scrollPane;
    if (pane) pane.touchEnabled = pane.contentWidth > pane.viewWidth;
  }
}

/** Stands where a list has nothing to show. */
export class EmptyList extends Widget<Screens["UIPublic/EmptyList"]> {
  /** Why it is empty, and the button that leads to where that can be changed. */
  setData(why: string, way?: { title: string; go(): void }) {
    this.view.text = why;
    this.setPage("way", way !== undefined);
    this.ui.btn_go.text = way?.title ?? "";
    this.ui.btn_go.addClickListener(() => way?.go());
  }
}
