/*
 * Plays through the screens where appearances are unlocked, worn, taken off and raised in level.
 * The tests share one client and depend on their order: the wardrobe that the first one reaches
 * stays open, on the tab last tapped, until `goHome` in the outfit test. Items and unlocked
 * outfits also carry over to later tests. Results are read from the worn id in the model as well
 * as from the buttons on the screen.
 */
import { expect, test } from "vitest";
import {
  AppearanceType,
  DynamicConfigData,
  GameResType,
  ItemTips,
  ModelManager,
  wornAppearanceId,
} from "#game";
import { playing } from "../../../../../tests/client";

const client = playing("oneHour");
const { HeadFrame, Bubble, Weapon, Fashion } = AppearanceType;
const WARDROBE = "PlayerAppearanceView";
/**
 * Codes of items, not ids of appearances: the tests show 45123 unlocking frame 3, 45001 outfit 1
 * and 45002 outfit 2.
 */
const [BLOSSOM_FRAME, BROCADE, NIGHT_SUIT] = [45123, 45001, 45002];

/**
 * Taps one after the other, since a tap on a tab refills the lists that the next path points into.
 */
async function tapAll(...paths: string[]) {
  for (const path of paths) await client.tap(WARDROBE, path);
}

test("an avatar frame's item shows red dots that lead to it; the frame can be unlocked, worn and taken off", async () => {
  await client.give(BLOSSOM_FRAME, 1);
  await client.open("PlayerSettingView");
  await client.wait(1);
  expect(client.isSeen("PlayerSettingView", "roleSettingView.btnchange.img_red")).toBe(true);
  await client.tap("PlayerSettingView", "roleSettingView.btnchange");
  await tapAll("tablist.1", "itemlist.3");
  // This frame is locked and its item isn't in the pack, so there is nothing to tap.
  expect(client.isSeen(WARDROBE, "btndress")).toBe(false);
  await tapAll("itemlist.2");
  expect(client.text(WARDROBE, "btndress")).toBe("激活");
  // The first tap unlocks the frame and the second wears it, because the same button changes its
  // meaning with the state.
  await tapAll("btndress", "btndress");
  expect(wornAppearanceId(HeadFrame)).toBe(3);
  await client.wait(1);
  expect(client.isSeen(WARDROBE, "tablist.1.img_red")).toBe(false);
  await tapAll("btndress");
  expect(wornAppearanceId(HeadFrame)).toBeUndefined();
});

test("a chat bubble can be replaced, but not taken off", async () => {
  // The tab of the avatar frames is still selected from the test before, so `subtablist.2` is the
  // bubble.
  await tapAll("subtablist.2", "btndress");
  expect(wornAppearanceId(Bubble)).toBe(1);
  expect(client.isSeen(WARDROBE, "btndress")).toBe(false);
});

test("in the appearance window, the first cell removes a weapon's appearance, and wearing a mount sends the mount feature's own request", async () => {
  await tapAll("tablist.0", "itemlist.1", "btndress");
  expect(wornAppearanceId(Weapon)).toBe(1);
  // Cell 0 is the "wear none" entry, so the button sends a request without an id.
  await tapAll("itemlist.0", "btndress");
  expect(wornAppearanceId(Weapon)).toBeUndefined();

  const { MountModel } = ModelManager;
  const ridden = MountModel.wornId;
  await tapAll("subtablist.2", "btndress");
  expect(MountModel.wornId).toBeFalsy();
  // The mount stays chosen after it is taken off, so a second tap puts the same one back on.
  await tapAll("btndress");
  expect(MountModel.wornId).toBe(ridden);
});

test("appearances that a companion's level unlocks are locked as long as the companion itself is", async () => {
  await tapAll("subtablist.4");
  expect([client.text(WARDROBE, "subtablist.4"), client.isSeen(WARDROBE, "btndress")]).toEqual([
    "背饰",
    false,
  ]);
});

test("an outfit's item can also unlock it in the appearance window", async () => {
  await client.give(BROCADE, 1);
  await tapAll("subtablist.3", "btndress", "btndress");
  expect(wornAppearanceId(Fashion)).toBe(1);
  // Taken off again, so that the next tests start without an outfit.
  await tapAll("btndress");
  await client.goHome();
});

test("the settings window can unlock an outfit, wear it, and raise it to its highest level", async () => {
  const tap = (path: "itemlist.1" | "btn_unlock" | "btn_dress") =>
    client.tap("PlayerSettingView", `arraySettingView.${path}`);
  // Enough copies to pay for the unlocking and for each level up to the highest.
  await client.give(NIGHT_SUIT, 55);
  await client.open("PlayerSettingView", { index: 1 });
  await tap("itemlist.1");
  expect(client.isSeen("PlayerSettingView", "arraySettingView.btn_dress")).toBe(false);
  await tap("btn_unlock");
  await tap("btn_dress");
  expect(wornAppearanceId(Fashion)).toBe(2);
  const last = Object.keys(DynamicConfigData.Fashionable[2]).length;
  // Unlocking has already given level 1, so `last - 1` taps remain: with 10 levels, 9 taps.
  for (let level = 1; level < last; level++) await tap("btn_unlock");
  expect(client.text("PlayerSettingView", "arraySettingView.txt_lv")).toBe(`Lv.${last}`);
  expect(client.isSeen("PlayerSettingView", "arraySettingView.btn_unlock")).toBe(false);
  await tap("btn_dress");
  expect(wornAppearanceId(Fashion)).toBeUndefined();
  await client.goHome();
});

test("a double tap puts an outfit on, or takes it off, and doesn't undo that", async () => {
  const states: boolean[] = [];
  await client.open("PlayerSettingView", { index: 1 });
  client.tapsTwice = true;
  // The first round starts without an outfit and puts one on, and the second takes it off. If both
  // taps of a pair counted, each round would end where it began.
  for (let times = 0; times < 2; times++) {
    await client.tap("PlayerSettingView", "arraySettingView.btn_dress");
    await client.wait(1);
    states.push(wornAppearanceId(Fashion) !== undefined);
  }
  client.tapsTwice = false;
  expect(states).toEqual([true, false]);
  await client.goHome();
});

test("the window for choosing an appearance lets the player wear owned ones, and return to the default", async () => {
  await client.open("EquipAdornView", { appearanceType: Weapon });
  await client.tap("EquipAdornView", "list_equip.13");
  expect(client.isSeen("EquipAdornView", "btnUser")).toBe(false);
  // Cell 0 is the default and cell 1 the first appearance. The default comes last, so that it has
  // something to replace.
  for (const [cell, worn] of [
    ["list_equip.1", 1],
    ["list_equip.0", undefined],
  ] as const) {
    await client.tap("EquipAdornView", cell);
    await client.tap("EquipAdornView", "btnUser");
    expect(wornAppearanceId(Weapon)).toBe(worn);
  }
  await client.close("EquipAdornView");
});

test("the details of an outfit's item show the outfit", async () => {
  ItemTips.show({ type: GameResType.Item, code: NIGHT_SUIT });
  await client.screen("SkinInfoView");
  await client.wait(0.5);
  // The name has to be followed by a bonus that doesn't start with zero, so an empty attribute
  // list fails here.
  expect(client.text("SkinInfoView")).toMatch(/夜行衣.*攻击加成.*[1-9][\d.]*%/);
});
