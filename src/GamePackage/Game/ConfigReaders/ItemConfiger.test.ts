/*
 * Checks the names, colours and icons found for item codes, and the search for the heroes, pets
 * and skills that belong to an item. The tables have gaps on purpose, because much of the
 * behaviour lies in what is returned for a code without a row. Codes appear both as numbers and as
 * strings, and both must work.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { SDKUtil } from "#login";
import { useTables } from "../../Configs/testTables";
import { pictures } from "../Consts/pictures";
import { CodeType } from "../Types/CodeType";
import { ItemConfiger } from "./ItemConfiger";

const { EXP, MONEY, ITEM, HERO } = CodeType;

beforeEach(() => {
  // Codes without a row are looked up on purpose, and each lookup would print a warning.
  vi.spyOn(console, "warn").mockImplementation(() => {});
  useTables({
    Desc: { common_expType1: "经验", common_moneyType5: "战旗点" },
    t_const: { Vouchers: { value: 10017 } },
    t_item: {
      1: { name: "金币", color: 3, icon: "coins" },
      101: { name: "玉佩", color: 2, icon: "jade" },
      40001: { name: "剑客", color: 4, icon: "swordsman", iconType: 1 },
    },
    t_Equip: { 201: { icon: "sword" } },
    t_Hero: { 1: { itemId: 40001, name: "hero" } },
    t_Pet: { 1: { itemId: 30001, name: "first" }, 2: { itemId: 30001, name: "second" } },
  });
});

// Money 1 takes its name from `t_item`, money 5 from the texts as it has no row, and money 6 is in
// neither. Kinds other than these three have no names here, even if the code is an item's.
test.each([
  [1, EXP, "经验"],
  [1, MONEY, "金币"],
  [5, MONEY, "战旗点"],
  [6, MONEY, ""],
  ["101", ITEM, "玉佩"],
  [102, ITEM, ""],
  [101, HERO, ""],
])('the name of code %s of kind %d is "%s"', (code, type, name) => {
  expect(ItemConfiger.getItemNameByCode(code, type)).toBe(name);
});

// With `asMoney`, codes up to 100 and a few listed ones use the money pictures; 101 is the first
// to use its row again. Gold and diamonds have pictures of their own only if the kind is money, so
// item 1 gets `money1`.
test.each([
  ["gold", 1, MONEY, true, pictures.gold],
  ["diamonds", 2, MONEY, true, pictures.diamond],
  ["an item with a currency's code", 1, ITEM, true, "Icon/money/money1.png"],
  ["another money", 13, MONEY, true, "Icon/money/money13.png"],
  ["an item with a currency icon", 100_000, ITEM, true, "Icon/money/money100000.png"],
  ["the first code after the currencies", 101, ITEM, true, "Icon/item/jade.png"],
  ["gold in a cell", 1, MONEY, false, "Icon/item/coins.png"],
  ["a hero's card", "40001", ITEM, false, "Icon/heroCard/swordsman.png"],
  ["a code that isn't in the table", 102, ITEM, false, "Icon/item/102.png"],
  ["no code", undefined, ITEM, false, ""],
  ["no currency", undefined, MONEY, true, ""],
])("the right icon is found for %s", (_case, code, type, asMoney, icon) => {
  expect(ItemConfiger.getItemIconByCode(code, type, asMoney)).toBe(icon);
});

// The two calls take different ways to the same picture: the first because the code is listed as
// having a money picture, the second because the code has no row.
test("while a store reviews the client, the digging item has another picture", () => {
  const isVerifyApp = vi.spyOn(SDKUtil, "isVerifyApp").mockReturnValue(true);
  expect(ItemConfiger.getItemIconByCode(50001, ITEM, true)).toBe(pictures.reviewDiggingItem);
  expect(ItemConfiger.getItemIconByCode(50001)).toBe(pictures.reviewDiggingItem);
  isVerifyApp.mockReturnValue(false);
  expect(ItemConfiger.getItemIconByCode(50001, ITEM, true)).toBe("Icon/money/money50001.png");
  vi.restoreAllMocks();
});

test("a code without a table row has quality 1, an empty name, and the code as its icon's name", () => {
  expect(ItemConfiger.getItemColorNameByCode(101)).toBe("[color=#63d588]玉佩[/color]");
  // The tags stay even when there is no name between them.
  expect(ItemConfiger.getItemColorNameByCode(102)).toBe("[color=#FFFFFF][/color]");
  // The career becomes a suffix of the icon's name; code 202 has no equipment row and serves as
  // the name itself.
  expect(ItemConfiger.getEquipItemIconByCode(201, 2)).toBe("Icon/item/sword_2.png");
  expect(ItemConfiger.getEquipItemIconByCode(202)).toBe("Icon/item/202.png");
});

test("the rows of heroes, pets and skills are found by their item's code; if several match, the last one is used", () => {
  expect(ItemConfiger.getPetInfoByItemCode("30001")).toMatchObject({ name: "second" });
  expect(ItemConfiger.getPetInfoByItemCode(30002)).toBeUndefined();
  expect(ItemConfiger.getHeroInfoByItemCode(40001)).toMatchObject({ name: "hero" });
  // `t_SkillEquip` isn't among the tables here, which counts as no match.
  expect(ItemConfiger.getSkillInfoByItemCode(30001)).toBeUndefined();
  expect(ItemConfiger.getTicketItemInfo()).toEqual({ type: ITEM, code: 10017, amount: 1 });
});
