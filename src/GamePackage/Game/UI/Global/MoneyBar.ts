/*
 * Fills a list with one pill per currency or item and keeps the amounts current. `setData` chooses
 * the resources and fits the list into the bar, while the change events only refill it. Each
 * refill runs `showMoney` for the rows, which remembers the displayed amounts so that the next
 * refill can tell a gain from a first display.
 */
import { UIBatchUtil, ViewManager } from "#core";
import type { Part } from "#uikit";
import { GameResType } from "../../../Configs/GameDefType/GameResType";
import { MoneyType } from "../../../Configs/GameDefType/MoneyType";
import { ModuleId } from "../../Consts/ModuleId";
import { ItemsUtil } from "../../Utils/ItemsUtil";
import { MathUtil } from "../../Utils/MathUtil";
import { ModuleUtil } from "../../Utils/ModuleUtil";
import { CostIcon } from "./CostIcon";
import { TapTag, Widget } from "./Widget";

export interface ShownMoney {
  type: GameResType;
  code: number;
  iconType?: GameResType;
}

const COMMON_MONEYS: readonly ShownMoney[] = [
  { type: GameResType.Money, code: MoneyType.Gold },
  { type: GameResType.Money, code: MoneyType.Diamond },
];

/** Opened by the plus button and the icon. */
const waysToMore: Record<number, (() => void) | undefined> = {
  [MoneyType.Gold]: () =>
    ViewManager.open("ItemNotEnoughView", { type: GameResType.Money, code: MoneyType.Gold, amount: 0 }),
  [MoneyType.Diamond]: () => ModuleUtil.openModule(ModuleId.Recharge.id),
};

/** Also for items. */
export class MoneyBar extends Widget<Screens["UIPublic/MoneyBar"]> {
  showMoneyType = COMMON_MONEYS;
  private shown: (string | number)[] = [];

  override _initUI() {
    UIBatchUtil.addListBatching(this.ui.list_money);
    this.setData(this.showMoneyType);
  }

  /**
   * Forgets the old amounts, because a row's new resource must not be compared with the one it
   * replaces. The list is filled before it is measured: if it is 400 wide in a view of 300, it
   * shrinks to 0.75, but it is never enlarged.
   */
  setData(moneys: readonly ShownMoney[]) {
    this.showMoneyType = moneys;
    this.shown = [];
    this.money_forceUpdate();
    const list = this.ui.list_money;
    list.resizeToFit();
    list.setScale(Math.min(1, this.view.width / list.width));
  }

  money_change() {
    this.money_forceUpdate();
  }

  pack_item_change() {
    this.money_forceUpdate();
  }

  pack_equip_change() {
    this.money_forceUpdate();
  }

  /** At login, when all bags have arrived. */
  Event_Bag_PostFinish() {
    this.money_forceUpdate();
  }

  money_forceUpdate() {
    this.ui.list_money.fill(this.showMoneyType, (pill, money, index) => this.showMoney(pill, money, index));
  }

  private showMoney(pill: Part<"UIPublic/MoneyPill">, money: ShownMoney, index: number) {
    const { type, code, iconType = type } = money;
    const { title, icon, btn_add } = pill.ui;
    const held = ItemsUtil.spendableAmount(money);
    // On first display the amount is compared with itself, so nothing plays. Going from 100 to 150
    // is a gain, going from 150 to 120 is not.
    if (MathUtil.isBigger(held, this.shown[index] ?? held)) pill.play("gain");
    this.shown[index] = held;
    title.text = MathUtil.toMoneyStr(held);
    new CostIcon(icon).setData(iconType, code);
    // The type is checked too, since an item's code may equal that of a currency.
    const getMore = type === GameResType.Money ? waysToMore[code] : undefined;
    btn_add.visible = getMore !== undefined;
    for (const target of [btn_add, icon]) {
      if (getMore) target.addClickListener(getMore, TapTag.moreMoney);
      else target.removeClickListener(TapTag.moreMoney);
    }
    // The icon's own tap handler would open a second window.
    if (getMore) icon.removeClickListener(TapTag.itemTips);
  }
}
