import type { BagType } from "../../Configs/GameDefType/BagType";
import type { UpdateCode } from "../../Configs/GameDefType/UpdateCode";
import { ItemConfiger } from "../ConfigReaders/ItemConfiger";
import type { ResEntry } from "./ResEntry";

/** A row of `t_item`, including columns that only some items have. */
export type ItemRow = Tables["t_item"] & {
  /** Position of the item in lists: items with higher values come first. */
  sortFirst?: number;
  /** Short text on the item's icon. */
  iconDesc?: string;
  /** 1: the item's cell shows the mark of a fragment. */
  iconMark?: number;
  /** 1: the item's icon has a sparkling effect. */
  effect1?: number;
  /** Base attributes of a piece of equipment: `type` is the attribute, `code` its value. */
  effectEx?: { type: number; code: number }[];
  /** How the item is used. 3: it is opened as soon as it is received. */
  useType?: number;
  /** Contents of a treasure chest. */
  para?: ResEntry[];
  star?: number;
  level?: number;
};

/** An item as sent by the server. An entry of a cost or a reward also fits. */
export type ItemData = Partial<Records["PItem_Item"]>;

/** One change in one of the player's bags. The event for a changed bag contains all changes of one push message. */
export interface BagChangeRecord {
  /** The item whose amount in the bag has changed. */
  itemData: ItemBase;
  bagType: BagType;
  itemCode: number;
  type: number;
  /** Change of the item's amount; negative if items were removed. */
  amountChange: number;
  itemId: number;
  updateCode?: UpdateCode;
  extend: false;
}

const UNKNOWN = { color: 1 };

/** A stack of an item: the server's data combined with its row of `t_item`. */
export class ItemBase {
  private static made = 0;
  /** Unique key of this item object. */
  readonly belong = `ItemBase_${++ItemBase.made}`;
  private data?: ItemData;
  private row?: ItemRow;
  private bagType?: BagType;

  constructor({ data }: { data?: ItemData } = {}) {
    this.setData(data);
  }

  setData(data?: ItemData) {
    if (!data?.code) return;
    this.data = data;
    this.row = ItemConfiger.getInfoByCodeAndType(data.type, data.code);
    if (this.row) this.bagType = this.row.category;
  }

  getData() {
    return this.data;
  }

  /** Returns the item's table row. For an unknown item it only contains the lowest quality. */
  getItemInfo(): Partial<ItemRow> & Pick<ItemRow, "color"> {
    return this.row ?? UNKNOWN;
  }

  getItemCode() {
    return this.data?.code ?? 0;
  }

  /** Returns the item's id in its bag; 0 if the item is only displayed. */
  getItemId() {
    return this.data?.id ?? 0;
  }

  getUuid() {
    return this.data?.uuid;
  }

  getAmount() {
    return this.data?.amount ?? 0;
  }

  setAmount(amount: number) {
    if (this.data) this.data.amount = amount;
  }

  getItemSPecialData() {
    return this.data?.specialData;
  }

  getType() {
    return this.row?.type ?? -1;
  }

  /** Returns the type of the bag that the item belongs in. */
  getCategory() {
    return this.row?.category ?? -1;
  }

  getColorId() {
    return this.row?.color ?? 0;
  }

  /** Returns a number whose meaning depends on the item's type: a level, a slot, or the key of its contents. */
  geteEfect() {
    return this.row?.effect;
  }

  setBagType(bagType: BagType) {
    this.bagType = bagType;
  }

  /** @published */
  getBagType() {
    return this.bagType;
  }
}
