/*
 * Shows an item's icon with a text that compares the amount needed with the amount held. `setData`
 * stores the item, the need and the display flags, draws the pictures, then lets `updateNum` write
 * the text and its colour. After that `updateNum` can be called alone when the held amount
 * changes. The icon, its frame and the text can be replaced by objects from outside the widget.
 */
import type { UILoader, UIText } from "#uikit";
import { ItemConfiger } from "../../ConfigReaders/ItemConfiger";
import { PathConfiger } from "../../ConfigReaders/PathConfiger";
import type { ResEntry } from "../../Types/ResEntry";
import type { BigNumLike } from "../../Utils/BigNumUtil";
import { MathUtil } from "../../Utils/MathUtil";
import { explainOnTap } from "./CostIcon";
import type { ShownEntry } from "./ItemCell";
import { ResourceWidget } from "./ResourceWidget";
import { showPicture, writeBeside } from "./Widget";

export enum CostText {
  NeedFirst = 1,
  HeldFirst = 2,
}

/** The icon of a cost, with the amount needed, the amount that the player has, or both. */
export class CostItem extends ResourceWidget<{ icon: UILoader; txt_num: UIText }> {
  _noHasNum = false;
  _onlyHasNum = false;
  _noColorChange = false;
  _txtType = CostText.NeedFirst;
  _isNoTips = false;
  /** Only set if other items than the displayed one count too. */
  countHeld?: () => BigNumLike;
  /** Replace the design's colours. */
  colors: { enough?: string; short?: string } = {};
  private need: BigNumLike = 0;
  private text?: UIText;
  private framed?: { icon: UILoader; frame: UILoader };

  setData(
    type: ResEntry["type"],
    code: number,
    need: BigNumLike,
    needOnly = false,
    haveOnly = false,
    noColorChange = false,
    textType = CostText.NeedFirst,
  ) {
    this.resource = { type, code };
    this.need = need;
    // Each call overwrites all four display settings, so a choice made with `setNoColorChange`
    // lasts only until the next `setData`.
    this._noHasNum = needOnly;
    this._onlyHasNum = haveOnly;
    this._noColorChange = noColorChange;
    this._txtType = textType;
    showPicture(this.icon, ItemConfiger.getItemIconByCode(code, type));
    if (this.framed)
      showPicture(this.framed.frame, PathConfiger.getItemFrame(ItemConfiger.getQualityByCode(code)));
    this.updateNum();
    explainOnTap(this.view, this.resource, () => !this._isNoTips);
  }

  setEntry({ type, code, amount }: ShownEntry) {
    this.setData(type, code, amount, false, false, false, CostText.HeldFirst);
  }

  updateNum(amount?: BigNumLike) {
    // Nothing to write before the first `setData`, or for an item code of 0.
    if (!this.resource?.code) return;
    const held = amount || this.held;
    const text = this.text ?? this.ui.txt_num;
    // With colour changes off this is false even if the player has too little, so `colors.enough`
    // is used when it is set.
    const isShort = this.colorIfShort(this.need, held, !this._noColorChange) && !this._noColorChange;
    text.color = this.colors[isShort ? "short" : "enough"] ?? text.color;
    writeBeside(this.icon, text, this.wording(MathUtil.toMoneyStr(this.need), MathUtil.toMoneyStr(held)));
  }

  private wording(need: string, held: string) {
    // Comes before the flags: a need of 0 is written as a plain 0, even if only the held amount
    // was asked for.
    if (need === "0") return need;
    if (this._onlyHasNum) return held;
    if (this._noHasNum) return need;
    // For a need of 5 and 12 held, `HeldFirst` gives "12/5" and `NeedFirst` gives "5/12".
    return this._txtType === CostText.HeldFirst ? `${held}/${need}` : `${need}/${held}`;
  }

  /**
   * `updateNum` reads this when it gets no amount, so a `countHeld` set later takes effect at the
   * next update.
   */
  protected override get held() {
    return this.countHeld?.() ?? super.held;
  }

  private get icon() {
    return this.framed?.icon ?? this.ui.icon;
  }

  setNoTips(isSilent: boolean) {
    // Works at once, without another `setData`, because the function given to `explainOnTap` reads
    // the flag at the time of the tap.
    this._isNoTips = isSilent;
  }

  /** @published */
  setNoColorChange(staysNormal: boolean) {
    this._noColorChange = staysNormal;
    this.updateNum();
  }

  /** @published */
  setNumTextField(text: UIText) {
    this.text = text;
  }

  /** From the next `setData` on, these show the item instead of the widget's own icon. @published */
  setFrameItem(icon: UILoader, frame: UILoader) {
    this.framed = { icon, frame };
  }
}
