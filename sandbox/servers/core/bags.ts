/*
 * Keeps a player's items in separate bags and describes each change as an entry for the client.
 * Additions end in `store` and partial removals in `reduceStack`, which change the stored list and
 * return such an entry. `takeFromBag` and `putInBag` also send it, but `addItems`, `removeItems`
 * and `emptyBag` only return theirs, so their caller has to pass them to `sendItemChanges`. At
 * login, `sendBags` sends the full contents instead.
 */
import { newId } from "./dice";
import { BagType, GameResType, ItemType, OperType, UpdateCode } from "./enums";
import { storedState } from "./featureState";
import type { ItemTypeRules } from "./hooks";
import type { Player } from "./Player";
import { parseAmount, type Reason } from "./priceAndRewardAmounts";
import { rulesOf } from "./RuleRegistry";
import { refuse } from "./refusal";

/** A stack of equal items, or a single item that can't be stacked. */
export type Item = Records["PItem_Item"];

/** A bag's name, or its number as requests and tables give it. */
export type Bag = keyof typeof BagType | BagType;

type Change = Records["PItem_ItemOper"];

/** When the login sends the bags. */
const ITEMS_PER_MESSAGE = 200;

/** Because each of these items is stored separately. */
const MAX_UNSTACKABLE_PER_GRANT = 1000;

/**
 * A numeric enum also maps its numbers back to names, so the names have to be filtered out.
 */
export const ALL_BAGS = Object.values(BagType).filter((type) => typeof type === "number");

/** Each bag is stored separately, so that a transaction copies only those that it uses. */
const bags = new Map(
  ALL_BAGS.map((type) => [type, storedState(`core.bag${type}`, () => ({ items: [] as Item[] }))]),
);

/**
 * This is the list that `store` and `reduceStack` work on. Callers must not change its items, as
 * the client would not be told.
 */
export function itemsIn(player: Player, bag: Bag): readonly Item[] {
  return contents(player, bag);
}

export function takeFromBag(player: Player, bag: Bag, id: number, reason: Reason, amount?: number): Item {
  const item = find(player, bag, id);
  // Copied before the stack shrinks, so the caller gets what was taken: 3 from a stack of 10
  // returns an item with amount 3 and leaves 7. Without `amount` the whole stack goes.
  const taken = { ...item, amount: amount ?? item.amount };
  if (parseAmount(taken.amount) === 0n) refuse("ParamError");
  sendItemChanges(player, [reduceStack(player, typeOf(bag), item, taken.amount)], reason);
  return taken;
}

/** For an item that was taken out of a bag. It gets a new id, or joins the stack of the same item. */
export function putInBag(player: Player, bag: Bag, item: Item, reason: Reason): Item {
  const change = store(player, typeOf(bag), item);
  sendItemChanges(player, [change], reason);
  return change.item;
}

export function itemRow(player: Player, code: number) {
  return player.tables.t_item[code] ?? refuse("ItemConfigNotExist");
}

export function itemTypeRules(player: Player, { type }: Tables["t_item"]): ItemTypeRules {
  return rulesOf(player).exclusiveHooks.items[ItemType[type] as keyof typeof ItemType] ?? {};
}

/**
 * Looks only in the bag that the item's row names. The result is a new array, so `removeItems` can
 * delete from the bag while looping over it.
 */
export function stacksOf(player: Player, code: number) {
  return contents(player, itemRow(player, code).category).filter((item) => item.code === code);
}

export const isUnstackable = (player: Player, row: Tables["t_item"]) =>
  itemTypeRules(player, row).roll !== undefined;

export function addItems(player: Player, things: { code: number; amount: number }[]): Change[] {
  const pieces = things.filter(({ code }) => isUnstackable(player, itemRow(player, code)));
  // The limit is for the whole call and is checked before anything is stored: 600 pieces of one
  // item and 500 of another are refused together.
  if (pieces.reduce((sum, { amount }) => sum + amount, 0) > MAX_UNSTACKABLE_PER_GRANT)
    refuse("NotEnoughSpace");
  return things.flatMap(({ code, amount }) => {
    const row = itemRow(player, code);
    const { roll } = itemTypeRules(player, row);
    const type = GameResType.Item;
    if (!roll) return store(player, row.category, { type, code, amount });
    // Each piece is rolled by itself and becomes its own entry. Its `uuid` keeps `store` from
    // merging it into a stack.
    return Array.from({ length: amount }, () => {
      const uuid = `${player.id}-${newId(player)}`;
      return store(player, row.category, { type, code, amount: 1, uuid, specialData: roll(player, row) });
    });
  });
}

/**
 * Takes from the stacks in bag order: removing 2 from three single pieces deletes the first two,
 * and the third gets a part of 0 and no entry.
 */
export function removeItems(player: Player, code: number, amount: number): Change[] {
  const changes: Change[] = [];
  let left = amount;
  for (const item of stacksOf(player, code)) {
    const part = Math.min(left, item.amount);
    if (part > 0) changes.push(reduceStack(player, itemRow(player, code).category, item, part));
    left -= part;
  }
  // A shortage shows only after stacks have been reduced, so a caller must not catch this refusal
  // and carry on.
  return left === 0 ? changes : refuse("ItemNotEnough");
}

export function emptyBag(player: Player, bag: BagType): Change[] {
  return contents(player, bag)
    .splice(0)
    .map((item) => ({ operType: OperType.Del, bagType: bag, item }));
}

export function sendItemChanges(player: Player, itemOpers: Change[], reason: Reason) {
  if (itemOpers.length > 0) player.push("Bag_ItemOpers", { reasonType: UpdateCode[reason], itemOpers });
}

/** Also empty ones. */
export function sendBags(player: Player) {
  for (const type of ALL_BAGS) {
    // A copy, because the splice below would otherwise empty the stored bag.
    const left = [...contents(player, type)];
    // Runs at least once, so an empty bag also gets its closing message. 450 items go out as 200,
    // 200 and 50; `bagEnd` is evaluated after the splice and is 1 only for the last.
    do
      player.push("Bag_PostBagInfos", {
        type,
        bags: left.splice(0, ITEMS_PER_MESSAGE),
        bagEnd: left.length === 0 ? 1 : 0,
      });
    while (left.length > 0);
  }
  player.push("Bag_PostFinish", {});
}

function store(player: Player, bagType: BagType, arriving: Omit<Item, "id">): Change {
  const items = contents(player, bagType);
  const stack = arriving.uuid ? undefined : items.find(({ code, uuid }) => code === arriving.code && !uuid);
  // The id follows the spread so that it replaces one that an item from `putInBag` still carries.
  // The amount starts at 0 because the next line adds to new and old stacks alike.
  const item = stack ?? { ...arriving, id: newId(player), amount: 0 };
  item.amount += arriving.amount;
  // Beyond this range, numbers can no longer hold every whole amount exactly.
  if (!Number.isSafeInteger(item.amount)) refuse("NotEnoughSpace");
  if (!stack) items.push(item);
  // The entry holds a copy, so later changes to the stack don't alter it.
  return { operType: stack ? OperType.Update : OperType.Add, bagType, item: { ...item } };
}

/**
 * `item` must be the stored object itself: `indexOf` compares by identity, and for a copy its -1
 * would make `splice` delete the last item of the bag.
 */
function reduceStack(player: Player, bagType: BagType, item: Item, amount: number): Change {
  if (amount > item.amount) refuse("ItemNotEnough");
  const items = contents(player, bagType);
  const isGone = amount === item.amount;
  if (isGone) items.splice(items.indexOf(item), 1);
  else item.amount -= amount;
  // An update carries the amount that is left, a deletion the amount that the stack had.
  return { operType: isGone ? OperType.Del : OperType.Update, bagType, item: { ...item } };
}

function find(player: Player, bag: Bag, id: number) {
  return contents(player, bag).find((item) => item.id === id) ?? refuse("ItemNotExist");
}

function contents(player: Player, bag: Bag) {
  return (bags.get(typeOf(bag)) ?? refuse("ParamError"))(player).items;
}

const typeOf = (bag: Bag) => (typeof bag === "string" ? BagType[bag] : bag);
