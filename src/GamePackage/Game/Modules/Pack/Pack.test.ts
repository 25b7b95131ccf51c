import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { Dispatcher } from "#core";
import {
  type BagChangeRecord,
  BagType,
  DynamicConfigData,
  type ItemData,
  ItemsUtil,
  ModelManager,
  OperType,
  RollTips,
  serverTime,
} from "#game";
import { NetWork } from "#net";
import { grant, itemAmount } from "#rules";
import { sendLoginData } from "../../../../../sandbox/servers/core/sendLoginData";
import { HOUR, playing } from "../../../../../tests/client";

const client = playing("fresh");
const { Add, Update, Del, Move } = OperType;
const { Normal, Equip, Pet, GiftBox } = BagType;
const [PILL, ORE, FEED, LUCKY_MONEY, UNKNOWN] = [5000, 53003, 53001, 70004, 987_654];

const bag = (type = Normal) => ModelManager.PackModel.getPackByType(type);
const held = (code: number) => ModelManager.PackModel.getItemsFromAllPackByCode(code);
const stack = (id: number, code: number, amount: number, more?: ItemData) => ({
  id,
  type: 3,
  code,
  amount,
  ...more,
});
const push = (name: string, body: object) => Dispatcher.dispatchEvent(name, body);
const page = (type: number, bags: ItemData[] | undefined, bagEnd = 1) =>
  push("Bag_PostBagInfos", { type, bags, bagEnd });
const operate = (...all: [OperType, number, ItemData][]) =>
  push("Bag_ItemOpers", { itemOpers: all.map(([operType, bagType, item]) => ({ operType, bagType, item })) });

const listener = { name: "listener" };
let received: [event: string, ...changes: string[]][];

beforeEach(() => {
  ModelManager.PackModel.clear();
  received = [];
  const onEvent = (event: string, changes: BagChangeRecord[]) =>
    received.push([event, ...changes.map(({ itemCode, amountChange }) => `${itemCode} ${amountChange}`)]);
  for (const event of ["pack_item_change", "pack_equip_change"])
    Dispatcher.addEventListener(event, onEvent, listener);
});

afterEach(() => Dispatcher.removeAllEventListener(listener));

test("a bag is replaced once its last page has arrived, whatever came in between, and without a change event", () => {
  page(Normal, [stack(1, PILL, 4)]);
  page(Normal, [stack(2, ORE, 1), stack(3, ORE, 2)], 0);
  page(Equip, [stack(9, FEED, 1)]);
  expect([held(PILL), held(ORE)]).toEqual([4, 0]);
  page(Normal, [stack(4, ORE, 4)]);
  expect([held(PILL), held(ORE), bag().getAmount()]).toEqual([0, 7, 3]);
  page(Normal, undefined);
  expect([bag().getAmount(), received]).toEqual([0, []]);
});

test("the pages of an interrupted login are not used by the next one", async () => {
  page(Normal, [stack(77, ORE, 4)], 0);
  client.onServer(sendLoginData);
  await client.wait(0.5);
  expect(bag().getItemById(77)).toBeUndefined();
});

test("for each push message a bag raises one event with all its changes, in the message's order", () => {
  page(Equip, [stack(9, FEED, 1)]);
  operate(
    [Add, Normal, stack(1, ORE, 2)],
    [Del, Equip, { id: 9 }],
    [Add, Normal, stack(1, ORE, 3)],
    [Move, Normal, { id: 1 }],
  );
  expect(received).toEqual([
    ["pack_item_change", "53003 2", "53003 3"],
    ["pack_equip_change", "53001 -1"],
  ]);
  expect([held(ORE), bag().getAmount(), held(FEED)]).toEqual([5, 1, 0]);
});

test.each<[string, ItemData, ore: number, feed: number]>([
  ["only an amount", { amount: 9 }, 9, 0],
  ["no amount", {}, 5, 0],
  ["another code, but no uuid", { code: FEED, amount: 2 }, 2, 0],
  ["a uuid and another code", { uuid: "a", code: FEED, amount: 2 }, 0, 2],
  ["a uuid alone", { uuid: "a" }, 5, 0],
])("an update with %s changes the stack accordingly", (_case, update, ore, feed) => {
  page(Normal, [stack(1, ORE, 5)]);
  operate([Update, Normal, { id: 1, ...update }]);
  expect([held(ORE), held(FEED), bag().getItemById(1)?.getAmount()]).toEqual([ore, feed, ore + feed]);
});

test("unknown ids, bags and item codes affect only their own operation", () => {
  operate(
    [Update, Normal, { id: 77, amount: 1 }],
    [Del, Normal, { id: 77 }],
    [Add, 55, stack(1, ORE, 1)],
    [Add, Normal, stack(2, UNKNOWN, 3)],
    [Add, Normal, stack(3, ORE, 1)],
  );
  expect(received).toEqual([["pack_item_change", "53003 1"]]);
  expect([held(UNKNOWN), bag().getItemsByType(-1).size, bag().sort_bagDatas().length]).toEqual([3, 1, 2]);
});

test("the amount of an item is that of the first bag that has some, without expired stacks", async () => {
  const showExpire = (serverTime() + 2) * 1000;
  page(Normal, [stack(1, ORE, 2), stack(2, ORE, 10, { showExpire }), stack(3, 2007, 6)]);
  page(Pet, [stack(4, ORE, 5), stack(5, FEED, 5)]);
  page(GiftBox, [stack(6, PILL, 1)]);
  expect([ORE, FEED, PILL, 7].map(held)).toEqual([12, 5, 0, 6]);
  await client.wait(3);
  expect(held(ORE)).toBe(2);
});

test("only items received after login count as new, until they have been shown", () => {
  const { PackModel } = ModelManager;
  page(Pet, [stack(1, ORE, 1)]);
  operate([Add, Pet, stack(2, FEED, 1)]);
  expect([ORE, FEED].map((code) => PackModel.getIsFirstGetByCode(code))).toEqual([false, true]);
  PackModel.setIsFirstGetByCode(FEED);
  expect(PackModel.getIsFirstGetByCode(FEED)).toBe(false);
});

test("fragments of an owned pet don't count as new, even if the player had none left", async () => {
  await client.comeBack();
  const [own, other] = Object.values(DynamicConfigData.t_Pet);
  ModelManager.PetModel.updatePetInfo(own.id, { id: own.id, level: 1 });
  const codes = [own.itemId, other.itemId];
  operate(...codes.map((code, i): [OperType, number, ItemData] => [Add, Pet, stack(901 + i, code, 1)]));
  expect(codes.map((code) => ModelManager.PackModel.getIsFirstGetByCode(code))).toEqual([false, true]);
});

test.each([
  ["ordinary items: by type, quality, code", Normal, [ORE, 53004, FEED, PILL]],
  ["equipment: by quality, higher codes first", Equip, [53004, ORE, FEED, PILL]],
  ["other bags: by quality, code", Pet, [ORE, 53004, PILL, FEED]],
])("the items of a bag are sorted: %s", (_case, type, order) => {
  page(
    type,
    [PILL, FEED, 53004, ORE].map((code, i) => stack(i + 1, code, 1)),
  );
  expect(
    bag(type)
      .sort_bagDatas()
      .map((item) => item.getItemCode()),
  ).toEqual(order);
});

test("an item object doesn't share data with the entry it was created from", () => {
  const entry = { type: 3, code: ORE, amount: 2 };
  ItemsUtil.createItemData({ data: entry }).setAmount(7);
  expect(entry.amount).toBe(2);
});

test("boxes that open automatically wait while a window pauses them", async () => {
  await client.comeBack(HOUR);
  const before = client.money("Diamond");
  const send = vi.spyOn(NetWork, "send");
  ModelManager.PackModel.setPauseOpenBox(true);
  await client.give(LUCKY_MONEY, 1);
  await client.give(LUCKY_MONEY, 2);
  await client.wait(1);
  expect(client.money("Diamond")).toBe(before);
  ModelManager.PackModel.setPauseOpenBox(false);
  await client.wait(1);
  expect([client.money("Diamond") - before, bag(BagType.OpenBox).getAmount()]).toEqual([60, 0]);
  expect(send.mock.calls.filter(([name]) => name === "Bag_UseItem")).toHaveLength(1);
});

test("surplus cards of a hero are converted to its pieces, at once or when the pause ends", async () => {
  await client.comeBack();
  const { itemId: card, heroPieceId: pieces } = DynamicConfigData.t_Hero[2];
  await client.give(card, 3);
  await client.wait(1);
  expect([held(card), held(pieces)]).toEqual([1, 20]);
  ModelManager.PackModel.setPauseUseAllItems(Normal, true);
  await client.give(card, 1);
  await client.wait(1);
  expect(held(card)).toBe(2);
  ModelManager.PackModel.setPauseUseAllItems(Normal, false);
  await client.wait(1);
  expect([held(card), held(pieces)]).toEqual([1, 30]);
});

test("more boxes and cards may arrive before the server has replied about the first ones, and none is refused", async () => {
  await client.comeBack();
  const { itemId: card } = DynamicConfigData.t_Hero[2];
  const refused = vi.spyOn(RollTips, "showError");
  client.sandbox.game.faults.set({ slow: 500 });
  for (let arrival = 0; arrival < 3; arrival++) {
    client.onServer((player) =>
      grant(player, [itemAmount(LUCKY_MONEY, 1), itemAmount(card, 1)], "Test_Panel"),
    );
    await client.wait(0.3);
  }
  await client.wait(4);
  client.sandbox.game.faults.set({ slow: 0 });
  expect([refused.mock.calls, held(card), bag(BagType.OpenBox).getAmount()]).toEqual([[], 1, 0]);
});
