import { StringUtil } from "#core";
import type { UILoader, UIText } from "#uikit";
import { DynamicConfigData } from "../../../Configs/DynamicConfigData";
import { ItemConfiger } from "../../ConfigReaders/ItemConfiger";
import type { ResEntry } from "../../Types/ResEntry";
import { type BigNumLike, BigNumUtil } from "../../Utils/BigNumUtil";
import { MathUtil } from "../../Utils/MathUtil";
import { RollTips } from "../RollTips";
import { anchorOf } from "../Tips/positionBubble";
import { ResourceWidget } from "./ResourceWidget";
import { showPicture, TapTag, writeBeside } from "./Widget";

/** The player's amount of a currency or an item, optionally with a maximum. */
export class MoneyItem extends ResourceWidget<{ icon: UILoader; txt_num: UIText }> {
  /** Keeps the amount passed to `updateNum` when the player's own changes. */
  isFixed = false;
  /** An amount below the maximum is red. */
  isRed = false;
  private noColorChange = true;
  private maximum?: BigNumLike;
  private given: BigNumLike = 0;
  private text?: UIText;
  /** Already received, but its icons are still flying to this counter. */
  private inFlight = 0;

  /** Unlike in `CostItem`, the code comes before the type. */
  setData(code: number, type: ResEntry["type"], noColorChange = true) {
    this.resource = { type, code };
    this.noColorChange = noColorChange;
    this.given = 0;
    showPicture(this.ui.icon, ItemConfiger.getItemIconByCode(code, type, true));
    this.view.touchable = DynamicConfigData.t_item[code] !== undefined;
    this.view.addClickListener(
      () => RollTips.showItemTips({ type, code, ...anchorOf(this.ui.icon) }),
      TapTag.itemTips,
    );
    this.updateNum();
  }

  setMaxNum(maximum?: BigNumLike) {
    this.maximum = maximum;
    this.updateNum();
  }

  /** Holds back an amount until its icon has arrived. Then call it again with the negative amount. */
  expect(code: number, amount: number) {
    if (code !== this.resource?.code) return;
    this.inFlight += amount;
    this.updateNum();
  }

  /** @published */
  setNumTextField(text: UIText) {
    this.text = text;
  }

  override money_change(_event?: string, changed: Record<number, unknown> = {}) {
    if (this.resource && changed[this.resource.code]) this.updateNum();
  }

  updateNum(amount?: BigNumLike) {
    if (!this.resource) return;
    this.given = amount ?? this.given;
    const text = amount
      ? MathUtil.toMoneyStr(amount)
      : this.amountText(this.isFixed ? this.given : this.arrived);
    writeBeside(this.ui.icon, this.text ?? this.ui.txt_num, text);
  }

  private get arrived() {
    return this.inFlight === 0 ? this.held : BigNumUtil.BigNumSub(this.held, this.inFlight);
  }

  private amountText(amount: BigNumLike) {
    const held = MathUtil.toMoneyStr(amount);
    if (!this.maximum) return held;
    const isShort = this.colorIfShort(this.maximum, amount, !this.noColorChange);
    const form = isShort && this.isRed ? DynamicConfigData.Desc.ActTreasure_desc2 : "%s/%s";
    return StringUtil.format(form, held, MathUtil.toMoneyStr(this.maximum));
  }
}
