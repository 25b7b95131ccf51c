import type { BagType } from "../../Configs/GameDefType/BagType";
import type { UpdateCode } from "../../Configs/GameDefType/UpdateCode";
import { ItemConfiger } from "../ConfigReaders/ItemConfiger";
import type { ResEntry } from "./ResEntry";

/** A row of `t_item`, with the columns that only some items fill. */
export type ItemRow = Tables["t_item"] & {
  /** Higher ones are listed first. */
  sortFirst?: number;
  /** A word or two on the icon. */
  iconDesc?: string;
  /** 1: the cell has a mark in its corner. */
  iconMark?: number;
  /** 1: the icon sparkles. */
  effect1?: number;
  /** The base attributes of a piece of equipment: `type` is the attribute, `code` its value. */
  effectEx?: { type: number; code: number }[];
  /** 3: it opens as soon as it is received. */
  useType?: number;
  /** What a treasure chest holds. */
  para?: ResEntry[];
  star?: number;
  level?: number;
};

/** An item as the server tells of it; a line of a cost or a reward will do too. */
export type ItemData = Partial<Records["PItem_Item"]>;

/** One change of one bag. A bag's event carries all that one push has changed in it. */
export interface BagChangeRecord {
  /** Of an add: the record that arrived. */
  itemData: ItemBase;
  bagType: BagType;
  itemCode: number;
  /** The item's `ItemType`. */
  type: number;
  /** Below 0 for what went. */
  amountChange: number;
  itemId: number;
  updateCode?: UpdateCode;
  extend: false;
}

const UNKNOWN = { color: 1 };

/** One stack of an item: what the server says of it, joined with its row of `t_item`. */
export class ItemBase {
  private static made = 0;
  /** No other record has this key. */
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

  /** An item that the tables don't know has nothing but the lowest quality. */
  getItemInfo(): Partial<ItemRow> & Pick<ItemRow, "color"> {
    return this.row ?? UNKNOWN;
  }

  getItemCode() {
    return this.data?.code ?? 0;
  }

  /** Its number in its bag; 0 for a record that is only shown. */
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

  /** Its `ItemType`. */
  getType() {
    return this.row?.type ?? -1;
  }

  /** The bag that it belongs in. */
  getCategory() {
    return this.row?.category ?? -1;
  }

  getColorId() {
    return this.row?.color ?? 0;
  }

  /** What it means depends on the type: a level, a slot, the key of what it holds. */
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
