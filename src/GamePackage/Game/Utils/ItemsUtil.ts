/*
 * Builds item objects from plain data and tells how much the player has of a currency or item.
 * `ownedAmount` looks in the bag for the item's category and otherwise falls back on
 * `spendableAmount`.
 */
import { deepCopy } from "#core";
import { ItemConfiger } from "../ConfigReaders/ItemConfiger";
import { ModelManager } from "../FMVC/Core/ModelManager";
import { CodeType } from "../Types/CodeType";
import { ItemBase, type ItemData, type ItemRow } from "../Types/ItemBase";
import type { ResEntry } from "../Types/ResEntry";

const EXPERIENCE = 1;

export class ItemsUtil {
  static createItemData(arg: { data: ItemData }): ItemBase;
  static createItemData(arg: { data?: ItemData }): ItemBase | undefined;
  static createItemData(arg: { data?: ItemData }) {
    if (!arg.data) return undefined;
    // A copy, so that setting the code below doesn't change the caller's data.
    const data = deepCopy(arg.data);
    if (data.type === CodeType.EXP) data.code = EXPERIENCE;
    return new ItemBase({ data });
  }

  /** Currencies as text: they may be big numbers. */
  static spendableAmount({ type, code }: Pick<ResEntry, "type" | "code">): string | number {
    if (type === CodeType.MONEY) return ModelManager.PlayerModel.getMoneyByType(code);
    // Types other than currencies and items count as 0.
    return type === CodeType.ITEM ? ModelManager.PackModel.getItemsFromAllPackByCode(code) : 0;
  }

  /** Like `spendableAmount`, but also counts items in other bags, such as fragments, gems and boxes. */
  static ownedAmount({ type, code }: Pick<ResEntry, "type" | "code">) {
    // Undefined for currencies, which therefore take the fallback below.
    const row: ItemRow | undefined = type === CodeType.ITEM ? ItemConfiger.getInfoByCode(code) : undefined;
    const bag = row && ModelManager.PackModel.getPackByType(row.category);
    return bag ? bag.getAmountByCode(code) : ItemsUtil.spendableAmount({ type, code });
  }
}
