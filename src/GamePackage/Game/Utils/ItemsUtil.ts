import { TableUtil } from "#core";
import { ItemConfiger } from "../ConfigReaders/ItemConfiger";
import { ModelManager } from "../FMVC/Core/ModelManager";
import { CodeType } from "../Types/CodeType";
import { ItemBase, type ItemData, type ItemRow } from "../Types/ItemBase";
import type { ResEntry } from "../Types/ResEntry";

/** There is one kind of experience. */
const EXPERIENCE = 1;

/** Makes item records, and knows how much of a thing the player has. */
export class ItemsUtil {
  /** A record over a copy of the server's data or of a reward's line. */
  static createItemData(arg: { data: ItemData }): ItemBase;
  static createItemData(arg: { data?: ItemData }): ItemBase | undefined;
  static createItemData(arg: { data?: ItemData }) {
    if (!arg.data) return undefined;
    const data = TableUtil.DeepCopy(arg.data);
    if (data.type === CodeType.EXP) data.code = EXPERIENCE;
    return new ItemBase({ data });
  }

  /** Of a money as a big number in digits, of an item as the bags count it, of all else 0. */
  static spendableAmount({ type, code }: Pick<ResEntry, "type" | "code">): string | number {
    if (type === CodeType.MONEY) return ModelManager.PlayerModel.getMoneyByType(code);
    return type === CodeType.ITEM ? ModelManager.PackModel.getItemsFromAllPackByCode(code) : 0;
  }

  /** The same, but of an item as its own bag counts it: also of fragments, gems, boxes and all that is no price. */
  static ownedAmount({ type, code }: Pick<ResEntry, "type" | "code">) {
    const row: ItemRow | undefined = type === CodeType.ITEM ? ItemConfiger.getInfoByCode(code) : undefined;
    const bag = row && ModelManager.PackModel.getPackByType(row.category);
    return bag ? bag.getAmountByCode(code) : ItemsUtil.spendableAmount({ type, code });
  }
}
