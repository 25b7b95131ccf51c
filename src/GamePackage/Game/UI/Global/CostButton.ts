/*
 * Shows the price of an action on a button, as an item's icon with the amount needed beside it.
 * `setData` keeps the resource and the amount, and `updateNum` compares that amount with the
 * inherited `held`, so it can run alone when only the player's stock has changed.
 */
import type { UILoader, UIText } from "#uikit";
import { ItemConfiger } from "../../ConfigReaders/ItemConfiger";
import type { BigNumLike } from "../../Utils/BigNumUtil";
import { MathUtil } from "../../Utils/MathUtil";
import type { ShownEntry } from "./ItemCell";
import { ResourceWidget } from "./ResourceWidget";
import { showPicture, writeBeside } from "./Widget";

/** The caller handles taps and checks the price. */
export class CostButton extends ResourceWidget<{ icon: UILoader; txt_num: UIText }> {
  private need: BigNumLike = 0;

  setData(entry?: ShownEntry | null) {
    this.resource = entry ? { type: entry.type, code: entry.code } : undefined;
    // Without an entry the need becomes 0, so a reused button doesn't keep the last price.
    this.need = entry?.amount ?? 0;
    showPicture(this.ui.icon, ItemConfiger.getItemIconByCode(entry?.code, entry?.type, true));
    this.updateNum();
  }

  updateNum() {
    this.colorIfShort(this.need, this.held);
    writeBeside(this.ui.icon, this.ui.txt_num, MathUtil.toMoneyStr(this.need));
  }

  setTitle(title: string) {
    this.view.text = title;
  }

  /** @published */
  setGrayed(isGrayed: boolean) {
    this.view.grayed = isGrayed;
  }

  removeClickListener(tag?: number) {
    this.view.removeClickListener(tag);
  }
}
