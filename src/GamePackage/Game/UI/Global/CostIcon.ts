/*
 * Puts an item's icon on a loader and makes display objects open the item's tips when tapped.
 * `CostIcon` does both for one loader, while `explainOnTap` also serves objects that other widgets
 * draw themselves.
 */
import { UIButton, type UILoader, type UIObject } from "#uikit";
import { DynamicConfigData } from "../../../Configs/DynamicConfigData";
import { ItemConfiger } from "../../ConfigReaders/ItemConfiger";
import type { ResEntry } from "../../Types/ResEntry";
import { ItemTips } from "../Tips/ItemTips";
import { showPicture, TapTag } from "./Widget";

type Kind = ResEntry["type"];

/** Not only of costs. */
export class CostIcon {
  constructor(readonly view: UILoader) {}

  setData(type: Kind, code: number) {
    showPicture(this.view, ItemConfiger.getItemIconByCode(code, type, true));
    explainOnTap(this.view, { type, code });
  }
}

/** The value before `explainOnTap` changed it. False on buttons, where a tap must only press the button. */
const touchable = new WeakMap<UIObject, boolean>();

export function explainOnTap(object: UIObject, item: { type: Kind; code: number }, isWanted = () => true) {
  // Recorded only on the first call, because the next line overwrites `touchable`. Otherwise one
  // item without a row in `t_item` would leave the object untouchable for all later items.
  if (!touchable.has(object)) touchable.set(object, object.touchable && !standsOnButton(object));
  object.touchable = touchable.get(object)! && DynamicConfigData.t_item[item.code] !== undefined;
  object.addClickListener(() => {
    if (isWanted()) ItemTips.showPlain(item, object);
  }, TapTag.itemTips);
}

/**
 * Climbs through all ancestors, so a button further up counts too.
 */
function standsOnButton({ parent }: UIObject): boolean {
  return !!parent && (parent instanceof UIButton || standsOnButton(parent));
}
