import { UIButton, type UILoader, type UIObject } from "#uikit";
import { DynamicConfigData } from "../../../Configs/DynamicConfigData";
import { ItemConfiger } from "../../ConfigReaders/ItemConfiger";
import type { ResEntry } from "../../Types/ResEntry";
import { ItemTips } from "../Tips/ItemTips";
import { showPicture, TapTag } from "./widget";

type Kind = ResEntry["type"];

/** The picture of a money or an item, which explains itself when it is tapped. */
export class CostIcon {
  constructor(readonly view: UILoader) {}

  setData(type: Kind, code: number) {
    showPicture(this.view, ItemConfiger.getItemIconByCode(code, type, true));
    explainOnTap(this.view, { type, code });
  }
}

/** What the tables don't know can't be explained, and takes no touch; nor does a price that stands on a button. */
export function explainOnTap(object: UIObject, thing: { type: Kind; code: number }, isWanted = () => true) {
  object.touchable = DynamicConfigData.t_item[thing.code] !== undefined && !standsOnButton(object);
  object.addClickListener(() => {
    if (isWanted()) ItemTips.showPlain(thing, object);
  }, TapTag.itemTips);
}

function standsOnButton({ parent }: UIObject): boolean {
  return !!parent && (parent instanceof UIButton || standsOnButton(parent));
}
