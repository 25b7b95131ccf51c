/*
 * Opens the description that suits an item's type. Features register an opener for their types,
 * and `show` looks it up through the item's row; without a row or an opener, `ItemTipsView` opens.
 */
import { ViewManager } from "#core";
import type { UIObject } from "#uikit";
import { DynamicConfigData } from "../../../Configs/DynamicConfigData";
import type { ItemType } from "../../../Configs/GameDefType/ItemType";
import type { ResEntry } from "../../Types/ResEntry";
import { type Anchor, anchorOf } from "./positionBubble";

export interface TappedItem extends Pick<ResEntry, "type" | "code">, Partial<Anchor> {
  /** As passed to `ItemTips.show`, for example with an amount. */
  data: Pick<ResEntry, "type" | "code"> & Partial<ResEntry>;
}

type OpenTips = (item: TappedItem, row: Tables["t_item"]) => void;

export class ItemTips {
  private static readonly openers = new Map<ItemType, OpenTips>();

  static register(types: ItemType | readonly ItemType[], open: OpenTips) {
    // `flat` lets a single type and a list share the loop. Registering a type again replaces its
    // opener.
    for (const type of [types].flat()) ItemTips.openers.set(type, open);
  }

  static show(entry: TappedItem["data"], anchor?: UIObject | null) {
    const row = DynamicConfigData.t_item[entry.code];
    const open = row && ItemTips.openers.get(row.type);
    if (open) open(toTappedItem(entry, anchor), row);
    else ItemTips.showPlain(entry, anchor);
  }

  static showPlain(entry: TappedItem["data"], anchor?: UIObject | null) {
    ViewManager.open("ItemTipsView", toTappedItem(entry, anchor));
  }
}

function toTappedItem(data: TappedItem["data"], anchor?: UIObject | null): TappedItem {
  // Without an anchor nothing is spread, so the position fields are absent. `data` is the caller's
  // own object, not a copy.
  return { type: data.type, code: data.code, data, ...(anchor && anchorOf(anchor)) };
}
