import { LayerDepth, StringUtil } from "#core";
import {
  BindManager,
  bindCountInput,
  bindPlusMinus,
  clamp,
  DynamicConfigData,
  ItemConfiger,
  ModelManager,
  type ResEntry,
  showItemName,
  TimeLib,
  windowOf,
} from "#game";

/** Lets the player choose how many speed-up items shorten a waiting time. `okCb` must close the window. */
export class UseItemView extends windowOf("Research/UseItemView") {
  declare _args: {
    itemConfig: Pick<ResEntry, "type" | "code">;
    /** Seconds. */
    leftTime: number;
    /** Selected at first; by default the maximum. */
    amount?: number;
    /** Picture of the place where the items are used; by default the furnace. */
    place?: string;
    okCb(count: number): void;
  };
  override _rootDepth = LayerDepth.PopWindow;
  private secondsOfOne = 0;
  private count = 1;
  private max = 1;

  override _initUI() {
    const { ui } = this;
    const { itemConfig, leftTime, amount, place = "UI/Stove/haste.png" } = this._args;
    const row = ItemConfiger.getInfoByCode(itemConfig.code);
    const held = ModelManager.PackModel.getItemsFromAllPackByCode(itemConfig.code);
    ui.frame.icon = place;
    BindManager.bindItemCell(ui.itemCell).setEntry({ ...itemConfig, amount: "" });
    showItemName(ui.txt_name, row);
    ui.txt_desc.text = row?.descStr ?? "";
    ui.txt_held.text = StringUtil.format(DynamicConfigData.Desc.bag_owned, held);
    this.secondsOfOne = (row?.effect ?? 0) * 60;
    this.max = Math.min(Math.ceil(leftTime / this.secondsOfOne), held) || 1;
    this.setCount(amount || this.max);

    bindPlusMinus(ui, (by) => this.setCount(this.count + by));
    ui.btn_addTen.addClickListener(() => this.setCount(this.count + 10));
    ui.btn_subTen.addClickListener(() => this.setCount(this.count - 10));
    ui.btn_ok.addClickListener(() => this.use());
    bindCountInput(ui, { read: () => this.count, write: (count) => this.setCount(count) });
  }

  /** If there are too few, `isCostEnough` shows where to get more. */
  private use() {
    const { itemConfig, okCb } = this._args;
    const price = { ...itemConfig, amount: this.count };
    if (ModelManager.PlayerModel.isCostEnough([price])) okCb(this.count);
    else this.closeView();
  }

  private setCount(count: number) {
    this.count = clamp(count, 1, this.max);
    this.ui.txt_num.text = String(this.count);
    this.ui.txt_time.text = TimeLib.getTimeFormatOneDay3(this.count * this.secondsOfOne);
  }
}
