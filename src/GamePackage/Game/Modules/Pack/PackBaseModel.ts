import { Dispatcher } from "#core";
import { type BagType, type ItemBase, type ItemData, ItemsUtil, serverTime, type UpdateCode } from "#game";
import { type BagChange, PackUpdater } from "./PackUpdater";

declare global {
  interface EventNames {
    Bag_updateItem: [where: { bagType: BagType; uuid?: string }];
    Bag_RemoveItem: [uuid?: string];
  }
}

/** What has happened to an item: it came with the whole bag, arrived, changed or went. */
export type ChangeKind = "init" | "add" | "update" | "del";

/** All that a bag holds. */
export interface BagContents {
  type: BagType;
  items: ItemData[];
}

/** Small codes are those of moneys; the items that stand for them lie this far above. */
const LAST_MONEY = 300;
const MONEY_ITEMS = 2000;

/** One bag: its items as the server keeps them, counted ahead so that amounts cost one look-up. */
export class PackBaseModel {
  private readonly items = new Map<number, ItemBase>();
  private readonly byCode = new Groups();
  private readonly byType = new Groups();
  private readonly amounts = new Map<number, number>();
  /** Codes of which some stack runs out; they are counted anew at every question. */
  private readonly expiring = new Set<number>();
  private readonly firstGained = new Set<number>();

  constructor(readonly bagType: BagType) {}

  static new<Bag>(this: new (type: BagType) => Bag, { type }: { type: BagType }) {
    return new this(type);
  }

  // Hooks

  /** Called within every change, when the bag is right again and before anybody is told. */
  redCheck(_item: ItemBase, _amount: number, _kind: ChangeKind) {}

  /** Called when the bag has been filled. */
  initRedMap() {}

  /** What decides an item's place in a list, smaller values first. */
  protected sortKeys(item: ItemBase): number[] {
    return [-priorityOf(item), -item.getItemInfo().color, item.getItemCode()];
  }

  // Questions

  /** By id. */
  getPackItems(): ReadonlyMap<number, ItemBase> {
    return this.items;
  }

  getItemById(id: number) {
    return this.items.get(id);
  }

  /** The items of one `ItemType`, by their keys. */
  getItemsByType(type: number) {
    return this.byType.of(type);
  }

  /** How many stacks it holds. */
  getAmount() {
    return this.items.size;
  }

  getAmountByCode(asked: number) {
    const code = asked <= LAST_MONEY ? MONEY_ITEMS + asked : asked;
    if (!this.expiring.has(code)) return this.amounts.get(code) ?? 0;
    const now = serverTime();
    let amount = 0;
    for (const item of this.byCode.of(code).values()) {
      const end = item.getData()?.showExpire;
      if (item.getType() >= 0 && (!end || end / 1000 > now)) amount += item.getAmount();
    }
    return amount;
  }

  /** The code has arrived since the login, and nobody has shown it yet. */
  isFirstGet(code: number) {
    return this.firstGained.has(code);
  }

  delFirstGet(code: number) {
    this.firstGained.delete(code);
  }

  /** All items in the order in which they are shown. */
  sort_bagDatas() {
    return [...this.items.values()]
      .map((item) => ({ item, keys: this.sortKeys(item) }))
      .sort((a, b) => a.keys.reduce((order, key, i) => order || key - b.keys[i], 0))
      .map(({ item }) => item);
  }

  // Changes, which only the server makes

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

  /** An update with a `uuid` is the whole of a single piece; any other changes only the amount. */
  updateItem(update: ItemData, reason?: UpdateCode): BagChange | undefined {
    const item = this.expected(update.id);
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
    const item = this.expected(id);
    if (!item) return undefined;
    this.items.delete(item.getItemId());
    this.unindex(item);
    Dispatcher.dispatchEvent("Bag_RemoveItem", item.getUuid());
    this.redCheck(item, 0, "del");
    return PackUpdater.itemChange(this.bagType, item, -item.getAmount(), reason);
  }

  private expected(id = 0) {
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

  private count(code: number, more: number) {
    this.amounts.set(code, (this.amounts.get(code) ?? 0) + more);
  }
}

/** Items with a higher one come first in every bag but that of the equipment. */
export const priorityOf = (item: ItemBase) => Number(item.getItemInfo().sortFirst) || 0;

const NOTHING: ReadonlyMap<string, ItemBase> = new Map();

/** Items by something they have in common, each under its own key. */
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
