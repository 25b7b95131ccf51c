/*
 * Shows a cost as a list with one `CostItem` for each entry. The setters store colours and the
 * order of held and needed amounts, and `setData` hands these to each row as it fills the list.
 * `setDarkBg` replaces green and red, so a caller's own choice of these must be set after it.
 */
import type { ListOf } from "#uikit";
import { BindManager } from "../../FMVC/Core/BindManager";
import { ColorUtil } from "../../Utils/ColorUtil";
import { CostItem, CostText } from "./CostItem";
import type { ShownEntry } from "./ItemCell";
import { Widget } from "./Widget";

const ITEMS = { paper: "UIPublic/CostItem", dark: "UIPublic/CostItemDark" };

/** Settings such as colours apply from the next `setData` on. */
export class CostBar extends Widget<{ list_cost: ListOf<"UIPublic/CostItem"> }> {
  private readonly colors: { normal?: string; green?: string; red?: string } = {};
  private isGreenWhenEnough = false;
  private isHeldOnRight = true;

  override _initOnce() {
    if (this.view.getController("textColor")?.selectedIndex === 1) this.setDarkBg(true);
  }

  setData(entries: readonly ShownEntry[] | undefined, needOnly = true, haveOnly = false) {
    const { normal, green, red } = this.colors;
    const order = this.isHeldOnRight ? CostText.NeedFirst : CostText.HeldFirst;
    this.ui.list_cost.fill(entries, (row, { type, code, amount }) => {
      // A row gets at most an equal share of the bar: with 300 units and three entries, one
      // designed 120 wide shrinks to 100. Starting from `sourceWidth` lets a reused row grow back
      // when there are fewer entries.
      row.width = Math.min(row.sourceWidth || row.width, this.view.width / (entries?.length ?? 1));
      const cost = BindManager.addBind(CostItem, row);
      cost.colors = { enough: this.isGreenWhenEnough ? green : normal, short: red };
      cost.setData(type, code, amount, needOnly, haveOnly, false, order);
    });
  }

  setDarkBg(isDark: boolean) {
    const list = this.ui.list_cost;
    // Rows already made keep their design, so they leave the list before `defaultItem` changes.
    list.removeChildrenToPool();
    list.defaultItem = isDark ? ITEMS.dark : ITEMS.paper;
    const { green, red } = isDark ? ColorUtil.textColorStr_Light : ColorUtil.textColorStr;
    Object.assign(this.colors, { green, red });
  }

  /** @published */
  setAllInfoChangeColor(isGreen: boolean) {
    this.isGreenWhenEnough = isGreen;
    // Unless `setDarkBg` or `setGreenColor` has set a green, there is none yet; one already set
    // stays.
    this.colors.green ??= ColorUtil.textColorStr.green;
  }

  /** @published */
  setHasNumOnRight(isOnRight: boolean) {
    this.isHeldOnRight = isOnRight;
  }

  /** @published */
  setNormalColor(color?: string) {
    if (color) this.colors.normal = color;
  }

  /** @published */
  setGreenColor(color?: string) {
    if (color) this.colors.green = color;
  }

  /** @published */
  setRedColor(color?: string) {
    if (color) this.colors.red = color;
  }
}
