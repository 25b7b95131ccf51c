import type { ListOf } from "#uikit";
import type { FightAttrType } from "../../../Configs/GameDefType/FightAttrType";
import { AttrbuteConfiger } from "../../ConfigReaders/AttrbuteConfiger";
import { PathConfiger } from "../../ConfigReaders/PathConfiger";
import { BindManager } from "../../FMVC/Core/BindManager";
import { BigNumUtil } from "../../Utils/BigNumUtil";
import { MathUtil } from "../../Utils/MathUtil";
import { showPicture, Widget } from "./Widget";

export interface ShownAttribute {
  id: FightAttrType;
  value: number | string;
  /** Only its difference from `value` is shown. */
  next?: number | string;
}

/** UI units. `MARGIN` is at the right edge. `GAIN_WIDTH` is reserved for the gain if there is room. */
const MARGIN = 12;
const GAP = 10;
const GAIN_WIDTH = 72;

export class AttrRow extends Widget<Screens["UIPublic/AttrRow"]> {
  private shown?: ShownAttribute;

  static fill(
    list: ListOf<"UIPublic/AttrRow" | "UIPublic/AttrLine">,
    attributes: readonly ShownAttribute[] | undefined,
  ) {
    list.fill(attributes, (row, attribute) => BindManager.addBind(AttrRow, row).setData(attribute));
  }

  setData(attribute: ShownAttribute) {
    const { id, value, next = value } = attribute;
    if (this.shown?.id === id && MathUtil.isBigger(value, this.shown.value))
      this.view.getTransition("grown")?.play();
    this.shown = { ...attribute };
    const isWorse = MathUtil.isBigger(value, next);
    const change = String(isWorse ? BigNumUtil.BigNumSub(value, next) : BigNumUtil.BigNumSub(next, value));
    this.setTexts(
      PathConfiger.getAttrIcon(id),
      AttrbuteConfiger.getAttrName(id),
      AttrbuteConfiger.getAttrShowStr(id, value),
      change === "0" ? "" : (isWorse ? "-" : "+") + AttrbuteConfiger.getAttrShowStr(id, change),
    );
  }

  /** Also for values that aren't attributes. A `gain` that begins with "-" is red. */
  setTexts(icon: string, name: string, value: string, gain = "") {
    const { ui } = this;
    showPicture(ui.icon, icon);
    ui.txt_name.text = name;
    ui.txt_value.text = value;
    ui.txt_gain.text = gain;
    this.setPage("change", gain.startsWith("-") ? 2 : gain !== "");
    this.lineUp();
  }

  /** The name is aligned left, the numbers right. If they don't fit, all texts shrink by the same factor. */
  private lineUp() {
    const { txt_name: name, txt_value: value, txt_gain: gain } = this.ui;
    const right = this.view.width - MARGIN;
    const needed = name.width + GAP + value.width + (gain.text ? GAP + gain.width : 0);
    const spare = right - name.x - needed;
    const scale = Math.min(1, (right - name.x) / needed);
    for (const text of [name, value, gain]) text.setScale(scale);
    gain.x = right - gain.width * scale;
    const padding = Math.max(0, Math.min(spare, GAIN_WIDTH - gain.width));
    value.x = (gain.text ? gain.x - GAP * scale - padding : right) - value.width * scale;
  }
}
