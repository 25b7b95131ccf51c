import type { BagType } from "../../Configs/GameDefType/BagType";
import type { UpdateCode } from "../../Configs/GameDefType/UpdateCode";
import { ItemConfiger } from "../ConfigReaders/ItemConfiger";
import type { ResEntry } from "./ResEntry";

export type ItemRow = Tables["t_item"] & {
  /** Items with higher values come first in all bags except that of the equipment. */
  sortFirst?: number;
  /** Short text on the icon. */
  iconDesc?: string;
  /** 1: the cell shows the mark of a fragment. */
  iconMark?: number;
  /** 1: the icon has a sparkling effect. */
  effect1?: number;
  /** Base attributes of equipment: `type` is the attribute, `code` its value. */
  effectEx?: { type: number; code: number }[];
  /** 3: the item is opened as soon as it is received. */
  useType?: number;
  /** Contents of a treasure chest. */
  para?: ResEntry[];
  star?: number;
  level?: number;
};

/** As sent by the server. An entry of a cost or a reward also fits. */
export type ItemData = Partial<Records["PItem_Item"]>;

/** The event for a changed bag contains all changes of one push message. */
export interface BagChangeRecord {
  itemData: ItemBase;
  bagType: BagType;
  itemCode: number;
  type: number;
  amountChange: number;
  itemId: number;
  updateCode?: UpdateCode;
  extend: false;
}

const UNKNOWN = { color: 1 };

/** A stack of an item: the server's data combined with its row of `t_item`. */
export class ItemBase {
  private static made = 0;
  /** Key in `PackBaseModel.getItemsByType`. */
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

  /** For an unknown item it only contains the lowest quality. */
  getItemInfo(): Partial<ItemRow> & Pick<ItemRow, "color"> {
    return this.row ?? UNKNOWN;
  }

  getItemCode() {
    return this.data?.code ?? 0;
  }

  /** In its bag; 0 if the item is only displayed. */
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

  /** Type of the bag that the item belongs in. */
  getCategory() {
    return this.row?.category ?? -1;
  }

  getColorId() {
    return this.row?.color ?? 0;
  }

  /** Its meaning depends on the item's type, for example a level, a slot or minutes. */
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
