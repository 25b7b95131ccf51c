import { Dispatcher } from "#core";
import { type BagType, type ItemBase, type ItemData, ItemsUtil, serverTime, type UpdateCode } from "#game";
import { type BagChange, PackUpdater } from "./PackUpdater";

declare global {
  interface EventNames {
    Bag_updateItem: [where: { bagType: BagType; uuid?: string }];
    Bag_RemoveItem: [uuid?: string];
  }
}

/** "init": loaded with the whole bag. */
export type ChangeKind = "init" | "add" | "update" | "del";

export interface BagContents {
  type: BagType;
  items: ItemData[];
}

/** Codes up to this one are currencies. In a bag, they are items with codes higher by `MONEY_ITEMS`. */
const LAST_MONEY = 300;
const MONEY_ITEMS = 2000;

/** Amounts are counted in advance, so that reading them is fast. */
export class PackBaseModel {
  private readonly items = new Map<number, ItemBase>();
  private readonly byCode = new Groups();
  private readonly byType = new Groups();
  private readonly amounts = new Map<number, number>();
  /** Codes of items with an expiry date. Their amounts can't be counted in advance. */
  private readonly expiring = new Set<number>();
  private readonly firstGained = new Set<number>();

  constructor(readonly bagType: BagType) {}

  static new<Bag>(this: new (type: BagType) => Bag, { type }: { type: BagType }) {
    return new this(type);
  }

  // Hooks for single kinds of bags

  /** Called for each loaded item, and after each change of one, before the bag's event, such as `pack_item_change`. */
  redCheck(_item: ItemBase, _amount: number, _kind: ChangeKind) {}

  /** Called when the whole bag has arrived. */
  initRedMap() {}

  /** Most important first. Items with smaller values come first. */
  protected sortKeys(item: ItemBase): number[] {
    return [-priorityOf(item), -item.getItemInfo().color, item.getItemCode()];
  }

  // Reading

  getPackItems(): ReadonlyMap<number, ItemBase> {
    return this.items;
  }

  getItemById(id: number) {
    return this.items.get(id);
  }

  /** `type`: an `ItemType`. The result's keys are the items' `belong`. */
  getItemsByType(type: number) {
    return this.byType.of(type);
  }

  /** Number of stacks. */
  getAmount() {
    return this.items.size;
  }

  getAmountByCode(requestedCode: number) {
    const code = requestedCode <= LAST_MONEY ? MONEY_ITEMS + requestedCode : requestedCode;
    if (!this.expiring.has(code)) return this.amounts.get(code) ?? 0;
    const now = serverTime();
    let amount = 0;
    for (const item of this.byCode.of(code).values()) {
      const end = item.getData()?.showExpire;
      if (item.getType() >= 0 && (!end || end / 1000 > now)) amount += item.getAmount();
    }
    return amount;
  }

  /** Whether a stack of it was added after login. */
  isFirstGet(code: number) {
    return this.firstGained.has(code);
  }

  delFirstGet(code: number) {
    this.firstGained.delete(code);
  }

  sort_bagDatas() {
    return [...this.items.values()]
      .map((item) => ({ item, keys: this.sortKeys(item) }))
      .sort((a, b) => a.keys.reduce((order, key, i) => order || key - b.keys[i], 0))
      .map(({ item }) => item);
  }

  // Changes from the server

  clear() {
    for (const index of [this.items, this.byCode, this.byType, this.amounts, this.expiring]) index.clear();
  }

  setPack({ items }: BagContents) {
    this.clear();
    for (const data of items) {
      const item = ItemsUtil.createItemData({ data });
      item.setBagType(this.bagType);
      this.items.set(item.getItemId(), item);
      this.index(item);
      this.redCheck(item, this.items.size, "init");
    }
    this.initRedMap();
  }

  increateItem(item: ItemBase, reason?: UpdateCode): BagChange | undefined {
    const amount = item.getAmount();
    const stack = this.items.get(item.getItemId());
    if (stack) {
      stack.setAmount(stack.getAmount() + amount);
      this.count(stack.getItemCode(), amount);
    } else {
      this.firstGained.add(item.getItemCode());
      this.items.set(item.getItemId(), item);
      this.index(item);
    }
    this.redCheck(item, amount, "add");
    return PackUpdater.itemChange(this.bagType, item, amount, reason);
  }

  /** With a `uuid`, the update contains the whole item; others only change the amount. */
  updateItem(update: ItemData, reason?: UpdateCode): BagChange | undefined {
    const item = this.findOrWarn(update.id);
    if (!item) return undefined;
    const before = item.getAmount();
    const amount = update.amount ?? before;
    this.unindex(item);
    if (update.uuid) item.setData({ ...update, code: update.code || item.getItemCode(), amount });
    else item.setAmount(amount);
    this.index(item);
    Dispatcher.dispatchEvent("Bag_updateItem", { bagType: this.bagType, uuid: item.getUuid() });
    this.redCheck(item, amount, "update");
    return PackUpdater.itemChange(this.bagType, item, amount - before, reason);
  }

  deleteItem(id: number | undefined, reason?: UpdateCode): BagChange | undefined {
    const item = this.findOrWarn(id);
    if (!item) return undefined;
    this.items.delete(item.getItemId());
    this.unindex(item);
    Dispatcher.dispatchEvent("Bag_RemoveItem", item.getUuid());
    this.redCheck(item, 0, "del");
    return PackUpdater.itemChange(this.bagType, item, -item.getAmount(), reason);
  }

  private findOrWarn(id = 0) {
    const item = this.items.get(id);
    if (!item) console.warn(`error item with id:${id} !exist!`);
    return item;
  }

  private index(item: ItemBase) {
    const code = item.getItemCode();
    this.byCode.add(code, item);
    this.byType.add(item.getType(), item);
    this.count(code, item.getAmount());
    if (item.getData()?.showExpire) this.expiring.add(code);
  }

  private unindex(item: ItemBase) {
    this.byCode.remove(item.getItemCode(), item);
    this.byType.remove(item.getType(), item);
    this.count(item.getItemCode(), -item.getAmount());
  }

  private count(code: number, change: number) {
    this.amounts.set(code, (this.amounts.get(code) ?? 0) + change);
  }
}

/** Higher ones come first, in all bags except that of the equipment. */
export const priorityOf = (item: ItemBase) => Number(item.getItemInfo().sortFirst) || 0;

const NOTHING: ReadonlyMap<string, ItemBase> = new Map();

/** Items by a number that they share, such as their type. */
class Groups {
  private readonly groups = new Map<number, Map<string, ItemBase>>();

  of(group: number) {
    return this.groups.get(group) ?? NOTHING;
  }

  add(group: number, item: ItemBase) {
    this.groups.set(group, (this.groups.get(group) ?? new Map()).set(item.belong, item));
  }

  remove(group: number, item: ItemBase) {
    this.groups.get(group)?.delete(item.belong);
  }

  clear() {
    this.groups.clear();
  }
}
