import { ViewManager } from "#core";
import type { UIObject } from "#uikit";
import { DynamicConfigData } from "../../../Configs/DynamicConfigData";
import type { ItemType } from "../../../Configs/GameDefType/ItemType";
import type { ResEntry } from "../../Types/ResEntry";
import { type Anchor, anchorOf } from "./bubbles";

/** A thing that the player has tapped, and where it is shown if that is known. */
export interface TappedItem extends Pick<ResEntry, "type" | "code">, Partial<Anchor> {
  /** The line as the caller has it. */
  data: Pick<ResEntry, "type" | "code"> & Partial<ResEntry>;
}

type OpenTips = (item: TappedItem, row: Tables["t_item"]) => void;

/** Opens the window that tells what an item is. A feature brings the windows for its own types of items. */
export class ItemTips {
  private static readonly ways = new Map<ItemType, OpenTips>();

  /** `ItemTips.register(ItemType.Pet, (item) => ViewManager.open("PetTipsView", item))`, in the feature's `index.ts`. */
  static register(types: ItemType | readonly ItemType[], open: OpenTips) {
    for (const type of [types].flat()) ItemTips.ways.set(type, open);
  }

  /** The tips of the item's type, or the plain ones where it has none of its own. */
  static show(entry: TappedItem["data"], anchor?: UIObject | null) {
    const row = DynamicConfigData.t_item[entry.code];
    const open = row && ItemTips.ways.get(row.type);
    if (open) open(tapped(entry, anchor), row);
    else ItemTips.showPlain(entry, anchor);
  }

  static showPlain(entry: TappedItem["data"], anchor?: UIObject | null) {
    ViewManager.open("ItemTipsView", tapped(entry, anchor));
  }
}

function tapped(data: TappedItem["data"], anchor?: UIObject | null): TappedItem {
  return { type: data.type, code: data.code, data, ...(anchor && anchorOf(anchor)) };
}
