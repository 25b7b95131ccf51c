import { StringUtil } from "#core";
import type { UILoader, UIText } from "#uikit";
import { DynamicConfigData } from "../../../Configs/DynamicConfigData";
import { ItemConfiger } from "../../ConfigReaders/ItemConfiger";
import type { ResEntry } from "../../Types/ResEntry";
import { type BigNumLike, BigNumUtil } from "../../Utils/BigNumUtil";
import { MathUtil } from "../../Utils/MathUtil";
import { RollTips } from "../RollTips";
import { anchorOf } from "../Tips/bubbles";
import { ResourceWidget } from "./ResourceWidget";
import { showPicture, TapTag, writeBeside } from "./widget";

/** How much the player has of one money or item, perhaps of how much. */
export class MoneyItem extends ResourceWidget<{ icon: UILoader; txt_num: UIText }> {
  /** It shows what `updateNum` was given, never what the player has. */
  isFixed = false;
  /** Too little is written in red. */
  isRed = false;
  private noColorChange = true;
  private maximum?: BigNumLike;
  private given: BigNumLike = 0;
  private text?: UIText;
  /** Won, but still on its way. */
  private coming = 0;

  /** Mind the order: the code comes first. */
  setData(code: number, type: ResEntry["type"], noColorChange = true) {
    this.thing = { type, code };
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

  /** What flies here counts once it has arrived: then the same comes again, below 0. */
  expect(code: number, amount: number) {
    if (code !== this.thing?.code) return;
    this.coming += amount;
    this.updateNum();
  }

  /** @published */
  setNumTextField(text: UIText) {
    this.text = text;
  }

  override money_change(_event?: string, changed: Record<number, unknown> = {}) {
    if (this.thing && changed[this.thing.code]) this.updateNum();
  }

  /** An amount given here is written as it is. */
  updateNum(amount?: BigNumLike) {
    if (!this.thing) return;
    this.given = amount ?? this.given;
    const words = amount
      ? MathUtil.toMoneyStr(amount)
      : this.wording(this.isFixed ? this.given : this.arrived);
    writeBeside(this.ui.icon, this.text ?? this.ui.txt_num, words);
  }

  private get arrived() {
    return this.coming === 0 ? this.held : BigNumUtil.BigNumSub(this.held, this.coming);
  }

  private wording(amount: BigNumLike) {
    const held = MathUtil.toMoneyStr(amount);
    if (!this.maximum) return held;
    const isShort = this.colorIfShort(this.maximum, amount, !this.noColorChange);
    const form = isShort && this.isRed ? DynamicConfigData.Desc.ActTreasure_desc2 : "%s/%s";
    return StringUtil.format(form, held, MathUtil.toMoneyStr(this.maximum));
  }
}
