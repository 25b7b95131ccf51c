/*
 * Shows the player's bag as tabs, a grid of cells and a details panel. A tap on a tab resets the
 * selection, then the page is read from the pack, filtered and drawn, with the cells first and the
 * details of the selected item last. Pushes about bag changes enter the same path at the page
 * step, so the tab and the selected place survive them. `items` holds the list as drawn, and
 * `selected` is a place in that list, so the two must change together.
 */
import { LayerDepth, StringUtil, ViewManager } from "#core";
import {
  BagType,
  BindManager,
  clamp,
  DynamicConfigData,
  type ItemBase,
  ItemType,
  KEEP_OPENER_VISIBLE,
  MathUtil,
  ModelManager,
  ModuleUtil,
  padToLength,
  RedManager,
  showItemName,
  textOf,
  windowOf,
} from "#game";
import { canCompose, redKeys } from "./fragmentsAndRedDots";

/** For using an item. */
const dialogs: Record<number, "BagExchangeView" | "BagChoseView" | "BagBatchView" | undefined> = {
  [ItemType.Fragment]: "BagExchangeView",
  [ItemType.ChoiceBox]: "BagChoseView",
  [ItemType.GiftBox]: "BagBatchView",
};

const CELLS_PER_LINE = 5;
/**
 * A multiple of `CELLS_PER_LINE`, so that a nearly empty grid also ends in a full line.
 */
const MIN_CELLS = 25;

export class BagView extends windowOf("bag/BagView") {
  override _rootDepth = LayerDepth.PopWindow;
  override showMoneyType = this._commonMoneyType;
  private bagType: number = BagType.Normal;
  private items: ItemBase[] = [];
  private selected = 0;

  override _initUI() {
    const tabs = Object.values(DynamicConfigData.t_bagConfig).filter(({ isShow }) => isShow);
    this.ui.tabBar.fill(tabs, (tab, { name, type }) => {
      tab.text = name;
      RedManager.register(redKeys[type], tab.ui.img_red);
      tab.addClickListener(() => this.showTab(type));
    });
    this.ui.tabBar.selectedIndex = 0;
    this.ui.list_bag.setArrow({ bottomArrowp: this.ui.more });
    // The action is looked up at the tap, not when the listener is added, so it follows the
    // current selection.
    this.ui.btn_use.addClickListener(() => this.actionOf(this.items[this.selected])?.());
    this.showTab(tabs[0]?.type);
  }

  /**
   * A push for other bags is ignored, since the page is read afresh when its tab is opened. A push
   * without `itemOpers` counts as no change.
   */
  Bag_ItemOpers(_event: string, { itemOpers = [] }: Pushes["Bag_ItemOpers"]) {
    if (itemOpers.some(({ bagType }) => bagType === this.bagType)) this.showPage();
  }

  Bag_PostFinish() {
    this.showPage();
  }

  private showTab(bagType: number) {
    this.bagType = bagType;
    this.selected = 0;
    this.ui.list_bag.scrollPane?.setPosY(0);
    this.showPage();
  }

  private showPage() {
    const { bagType } = this;
    const all = ModelManager.PackModel.getPackByType(bagType)?.sort_bagDatas() ?? [];
    this.items = all.filter((item) => item.getItemInfo().isShow);
    // Puts fragments that can be combined first. The sort is stable, so the order from
    // `sort_bagDatas` holds within both groups, and `filter` has made a new array, so the pack's
    // own list is not reordered.
    if (bagType === BagType.Fragment)
      this.items.sort((a, b) => Number(canCompose(b)) - Number(canCompose(a)));
    this.setPages({ empty: this.items.length === 0 ? "yes" : "no" });
    this.ui.emptyList.text = textOf(`bag_empty${bagType}`) || DynamicConfigData.Desc.bag_empty;
    // The list may have become shorter: with place 7 selected and 7 items left, the last place, 6,
    // is taken. In an empty list no place has an item, and the details are hidden.
    this.select(clamp(this.selected, 0, this.items.length - 1));
    // Seeing the page clears its dot, also when a push redraws the tab that is open.
    const dot = redKeys[bagType];
    if (dot) RedManager.updateValue(dot, false);
  }

  private select(place: number) {
    this.selected = place;
    this.showCells();
    this.showDetails(this.items[place]);
  }

  /**
   * Pads the list with free cells up to whole lines: 3 items give 25 cells, and 27 items give 6
   * lines, so 30 cells.
   */
  private showCells() {
    const places = padToLength(
      this.items,
      Math.max(MIN_CELLS, Math.ceil(this.items.length / CELLS_PER_LINE) * CELLS_PER_LINE),
    );
    this.ui.list_bag.fill(places, (row, item, place) => {
      row.setPages({ state: item ? "item" : "free" });
      if (!item) return;
      const cell = BindManager.bindItemCell(row.ui.itemCell);
      cell.setData(item.getItemCode(), item.getData()?.type, item.getAmount());
      cell.setSelected(place === this.selected);
      cell.onClick = () => {
        this.select(place);
        this.play("pick");
        return true;
      };
    });
  }

  private showDetails(item?: ItemBase) {
    this.setPages({ showDesc: item ? "yes" : "no" });
    if (!item) return;
    const { ui } = this;
    const { Desc } = DynamicConfigData;
    BindManager.bindItemCell(ui.itemCell).setData(item.getItemCode(), item.getData()?.type, item.getAmount());
    showItemName(ui.txt_itemName, item.getItemInfo());
    ui.txt_desc.ui.txt_desc.text = item.getItemInfo().descStr ?? "";
    ui.txt_num.text = StringUtil.format(Desc.bag_owned, MathUtil.toMoneyStr(item.getAmount()));
    ui.btn_use.visible = this.actionOf(item) !== undefined;
    ui.btn_use.text = item.getType() === ItemType.Fragment ? Desc.bag_use_type30 : Desc.bag_use_type;
  }

  /**
   * Returns what the use button does, or undefined, which also hides the button. A dialog for the
   * item's type comes first; otherwise a normal item may lead to the module in its `t_itemSource`
   * row. `KEEP_OPENER_VISIBLE` is spread last, so the item's data can't override it.
   */
  private actionOf(item?: ItemBase) {
    const dialog = item && dialogs[item.getType()];
    if (dialog) return () => ViewManager.open(dialog, { ...item.getData(), ...KEEP_OPENER_VISIBLE });
    const { category, jump = 0 } = item?.getItemInfo() ?? {};
    const place = category === BagType.Normal ? DynamicConfigData.t_itemSource[jump] : undefined;
    return place && (() => ModuleUtil.openModule(place.module, true, place.args));
  }
}
