/*
 * Plays through gems, rerolls and equipment loadouts with a real client, mostly by tapping what a
 * player would tap. All tests share one client, and before each of them a new player enters, with
 * empty first holes and a known stock of rubies. Tests that need a richer player enter again as
 * "everything", which leaves that preparation behind. Requests sent straight to the model stand in
 * for taps where the way there isn't what is tested.
 */
import { beforeEach, expect, test } from "vitest";
import { font } from "#engine";
import { EquipType, ModelManager, ModuleId, ModuleUtil, RedManager } from "#game";
import { playing } from "../../../../../tests/client";

const client = playing("oneHour");
/**
 * Adding a level gives the code of a ruby: 35101 is the first level, 35104 the fourth.
 */
const RUBY = 35100;
/**
 * A numeric enum also lists its names among its values, so those are filtered out, and the range
 * keeps the types from 1 to the shoes.
 */
const SLOTS = Object.values(EquipType)
  .filter((type) => typeof type === "number" && type >= 1 && type <= EquipType.Shoe)
  .map(Number);
const TIPS = "EquipNewTipsView";

const gems = () => ModelManager.EquipGemModel;

/** Empty gem holes, and twelve first-level rubies. */
beforeEach(async () => {
  await client.enterNew("oneHour");
  await client.stopFighting();
  // Without a gem in the request, the hole is emptied.
  for (const type of SLOTS) await client.request("Equip_DressGem", { type, pos: 1 });
  await client.setAmount(RUBY + 1, 12);
  await client.comeBack();
});

/**
 * Puts the first gem that the model lists for this hole into it, so the bag must hold a fitting
 * one. The wait gives the reply time to arrive before the caller looks at the result.
 */
async function fillHole(type: EquipType) {
  gems().reqEquipDressGem(type, 1, gems().getGems(type, 1)[0].getItemId());
  await client.wait();
}

/**
 * Takes the player's way over the main screen and the details of the weapon, so closing the opened
 * window can lead back to them.
 */
async function openFromSlot(button: "btn_gem" | "btn_refresh") {
  await client.goHome();
  await client.tap("MainUIView", "equipPanel.equip1");
  await client.screen(TIPS);
  await client.tap(TIPS, `win.buttons.${button}`);
  await client.wait(0.5);
}

test("the red dot of an equipment slot leads to a gem hole; its gem adds power, and the equipment's details then show it", async () => {
  // Read before the gem goes in, as the test compares against it.
  const before = client.power();
  expect(RedManager.getTips("M_EquipItem1")).toBe(true);
  await openFromSlot("btn_gem");
  await client.tap("EquipGemView", "foot.btn_embed");
  await client.screen("EquipGemSelectView");
  await client.tap("EquipGemSelectView", "win.list.0.btn_embed");
  await client.wait(0.5);
  expect(client.power()).toBeGreaterThan(before);
  expect(client.isSeen("EquipGemView", "foot.btn_replace")).toBe(true);
  // Closing by the button is what brings the details back; the next test leaves by another way and
  // expects the opposite.
  await client.tap("EquipGemView", "frame.closeButton");
  await client.screen(TIPS);
  expect(client.text(TIPS)).toContain("1级赤焰符石");
  expect(RedManager.getTips("M_EquipItem1")).toBe(false);
});

test("going from the gem window to another page doesn't reopen the details of the equipment", async () => {
  await openFromSlot("btn_gem");
  ModuleUtil.openModule(ModuleId.Copy);
  await client.screen("MainUICopyView");
  await client.wait(0.5);
  // Half a second passes first, so that details opening late would be noticed as well.
  expect([client.isSeen("EquipGemView"), client.isSeen(TIPS)]).toEqual([false, false]);
});

test("merging gems is suggested only once all holes for their type are filled, and gems of lower levels count towards it", async () => {
  const advised = async () => {
    // The dots are given a second to catch up with the change before they are read.
    await client.wait(1);
    return RedManager.getTips("V_EquipUp1_1");
  };
  await fillHole(EquipType.Attack);
  expect(await advised()).toBe(false);
  // These two slots and the weapon's take the same type of gem. Three of the twelve rubies are
  // then in holes, and nine are left for merging.
  for (const slot of [EquipType.Clothing, EquipType.Kneelet]) await fillHole(slot);
  expect(await advised()).toBe(true);
  await openFromSlot("btn_gem");
  // The bag holds first-level rubies only, so the second merge, from level 2 to 3, works only if
  // lower levels are counted towards it.
  for (const level of [2, 3]) {
    await client.tap("EquipGemView", "foot.btn_up");
    await client.screen("EquipGemUpView");
    // Like a reward from the fight behind the window, which may come at any time.
    await client.give("Gold", 1);
    await client.wait(0.3);
    // The text has the form "held/needed", for example "9/3".
    const [held, needed] = client.text("EquipGemUpView", "costItem").split("/").map(Number);
    expect(held).toBeGreaterThanOrEqual(needed);
    // Opens the tips of the current gem over the window and closes them again, to show that
    // merging still works afterwards.
    await client.tap("EquipGemUpView", "step.curCell");
    await client.close("ItemTipsView");
    await client.tap("EquipGemUpView", "btn_up");
    await client.wait(0.5);
    expect(gems().getGemCode(EquipType.Attack, 1)).toBe(RUBY + level);
  }
  expect(await advised()).toBe(false);
  // The hole now has a ruby of level 3, so these of level 2 can help only by being merged up
  // themselves.
  await client.give(RUBY + 2, 6);
  expect(await advised()).toBe(true);
  // A ruby of level 4 beats the one in the hole, so replacing it is suggested.
  await client.give(RUBY + 4, 1);
  expect(RedManager.getTips("V_EquipReplace1_1")).toBe(true);
});

test("an equipment slot that was never rerolled has a red dot as soon as the player can pay for it, until the first reroll", async () => {
  const lit = async () => {
    await client.wait(1);
    return RedManager.getTips(`V_Wash${EquipType.Attack}`);
  };
  await client.command("Chapters", 60);
  await client.comeBack();
  // Rerolling is within reach by now but can't be paid yet, so the dot has to stay dark until the
  // currency arrives.
  expect(await lit()).toBe(false);
  await client.give("EquipWash", 100);
  expect(await lit()).toBe(true);
  gems().reqEquipWash(EquipType.Attack);
  expect(await lit()).toBe(false);
});

test("at least one attribute of an equipment slot must stay unlocked, and replacing a rare unlocked one needs a confirmation", async () => {
  await client.enterNew("everything");
  // Enough for both prices, because the window asks for no confirmation when the cost isn't
  // covered.
  for (const money of ["EquipWash", "EquipWashLock"] as const) await client.give(money, 1_000_000);
  await openFromSlot("btn_refresh");
  const hole = () => gems().getEquipHole(EquipType.Attack);
  // The first four taps lock a line each. The fifth would leave none free, so it brings the
  // message instead.
  for (const line of [0, 1, 2, 3, 4] as const)
    await client.tap("EquipRefreshView", `refreshlist.${line}.lock`);
  expect(client.text()).toContain("无法锁定全部属性条");
  // Frees the first line again, which gives the reroll a line to replace and the rare colour below
  // an unlocked place.
  await client.tap("EquipRefreshView", "refreshlist.0.lock");
  const times = hole()?.washTimes ?? 0;
  // Getting a rare attribute by chance would take too many rerolls.
  Object.assign(hole()?.washs?.[1] ?? {}, { color: 7 });
  await client.tap("EquipRefreshView", "btn_refresh");
  await client.wait(0.5);
  // While the question is open, nothing may have been sent yet.
  expect(hole()?.washTimes).toBe(times);
  await client.tap("AlertView", "yesBtn");
  await client.wait(0.5);
  expect(hole()?.washTimes).toBe(times + 1);
});

test("the bonuses of the best gems are written in letters of a readable size", async () => {
  await client.enterNew("everything");
  await client.tap("MainUIView", "equipPanel.equip1");
  await client.screen(TIPS);
  const rows = client.find(TIPS, "win.list_gems").getRows();
  const lineHeights = rows.map(({ ui }) => ui.gemValue.textHeight);
  // A line is as high as its font size times `leading`, so the smallest row must have letters of
  // at least size 20.
  expect(Math.min(...lineHeights)).toBeGreaterThanOrEqual(20 * font.leading);
});

test("on a slow connection a second tap neither rerolls attributes nor merges gems again", async () => {
  await client.enterNew("everything");
  const counts = () => [
    gems().getEquipHole(EquipType.Attack)?.washTimes,
    gems().getGemCode(EquipType.Attack, 1),
  ];
  const data = ModelManager.EquipModel.getWearEquipByType(EquipType.Attack);
  if (!data) throw new Error("no weapon is worn");
  await client.request("Equip_DressGem", { type: EquipType.Attack, pos: 1 });
  // Plenty of spare gems, so that a second merge would be possible and only the handling of the
  // taps prevents it.
  await client.give(RUBY + 2, 50);
  const gem = gems()
    .getGems(EquipType.Attack, 1)
    .find((one) => one.getItemCode() === RUBY + 2);
  gems().reqEquipDressGem(EquipType.Attack, 1, gem?.getItemId());
  await client.wait();
  const [times = 0, code = 0] = counts();
  // Set after the preparation, so that only the taps below meet slow replies.
  client.sandbox.game.faults.set({ slow: 500 }, 5000);
  await client.open("EquipGemUpView", { data, gem: { pos: 1, code } });
  for (let tap = 0; tap < 2; tap++) await client.tap("EquipGemUpView", "btn_up");
  await client.wait(1);
  await client.open("EquipRefreshView", data);
  for (let tap = 0; tap < 2; tap++) {
    await client.tap("EquipRefreshView", "btn_refresh");
    // A rare attribute may have come up by chance, and then the reroll waits for a confirmation.
    if (client.isSeen("AlertView")) await client.tap("AlertView", "yesBtn");
  }
  await client.wait(5);
  // Two taps each, but one step each: one more reroll, and a gem code that is higher by one level.
  expect(counts()).toEqual([times + 1, code + 1]);
});

test("the late reply to a reroll isn't mistaken for a merged gem", async () => {
  await client.enterNew("everything");
  await client.give("EquipWash", 1_000_000);
  const data = ModelManager.EquipModel.getWearEquipByType(EquipType.Attack);
  if (!data) throw new Error("no weapon is worn");
  const gem = { pos: 1, code: gems().getGemCode(EquipType.Attack, 1) };
  const times = () => gems().getEquipHole(EquipType.Attack)?.washTimes ?? 0;
  const before = times();
  await client.open("EquipGemUpView", { data, gem });
  // Sent past the reroll window, so that its reply arrives while the merge window is open. That
  // window must not take the changed slot for its own success and close.
  gems().reqEquipWash(EquipType.Attack);
  await client.wait(0.5);
  expect([times(), client.isSeen("EquipGemUpView")]).toEqual([before + 1, true]);
});

test("a second equipment loadout can be named and worn; the first keeps its pieces, and no piece counts as new, also after a new login", async () => {
  await client.enterNew("everything");
  // Kept from the start, to compare with what is worn after going to the second loadout and back.
  const { wearEquip: worn } = ModelManager.EquipModel;
  await client.tap("MainUIView", "btnPlan");
  await client.screen("EquipPlanView");
  await client.tap("EquipPlanView", "tabBar.1");
  await client.tap("EquipPlanView", "tabBar.1.btn_setName");
  await client.screen("SkillPlanSetNameView");
  await client.type("SkillPlanSetNameView", "input_name", "闪避");
  await client.tap("SkillPlanSetNameView", "btn_Change");
  await client.wait(0.5);
  await client.tap("EquipPlanView", "btn_use");
  await client.tap("EquipPlanView", "tabBar.0");
  // The second loadout is worn now, yet the first still shows a level for all ten of its pieces.
  expect(client.text("EquipPlanView", "magicEquipPanel").match(/Lv\./g)).toHaveLength(10);
  await client.tap("EquipPlanView", "magicEquipPanel.equip1");
  await client.screen(TIPS);
  // The piece belongs to the first loadout and the worn slot is empty, so there is nothing that
  // gems or rerolls could be applied to.
  expect(client.isSeen(TIPS, "win.buttons")).toBe(false);
  await client.goHome();
  expect(client.text("MainUIView", "equipPanel")).not.toContain("Lv.");
  await client.comeBack();
  expect(ModelManager.EquipModel.hasEquipTemp()).toBe(false);
  await client.open("EquipPlanMainView");
  // The named loadout stands between two that keep their default names. The flag `s` lets the dots
  // match line breaks between the tabs.
  expect(client.text("EquipPlanView", "tabBar")).toMatch(/方案一.*闪避.*方案三/s);
  await client.tap("EquipPlanView", "tabBar.0");
  await client.tap("EquipPlanView", "btn_use");
  expect(ModelManager.EquipModel.wearEquip).toEqual(worn);
});

test("the list of gems for a hole begins with the best boxes, and its last visible row is cut if there are more", async () => {
  // Given in rising order, 36001, 36003 and 36005, so the falling order expected below can't come
  // from the order of arrival.
  const BOXES = [1, 3, 5].map((level) => 36_000 + level);
  for (const code of BOXES) await client.give(code, 1);
  for (const level of [2, 3, 4, 5]) await client.give(RUBY + level, 1);
  await client.open("EquipGemSelectView", { type: EquipType.Attack, pos: 1 });
  const { list } = (await client.screen("EquipGemSelectView")).ui.win.ui;
  const names = list.getRows().map(({ ui }) => ui.txt_name.text);
  expect(names.slice(0, 3)).toEqual(["5级符石自选箱", "3级符石自选箱", "1级符石自选箱"]);
  // The last row that begins above the lower edge. In a list 500 high, a row at 450 with a height
  // of 100 ends at 550 and is cut, which tells the player to scroll.
  const lastVisible = list.getRows().findLast(({ y }) => y < list.height)!;
  expect(lastVisible.y + lastVisible.height).toBeGreaterThan(list.height);
});

test("the list of gems shows the gem in the hole, also if it is opened again before the reply that puts the gem there", async () => {
  await openFromSlot("btn_gem");
  await client.tap("EquipGemView", "foot.btn_embed");
  await client.screen("EquipGemSelectView");
  // Has to come before the tap, so that the list is closed and opened again while the reply is
  // still on its way.
  client.sandbox.game.faults.set({ slow: 1500 }, 1000);
  await client.tap("EquipGemSelectView", "win.list.0.btn_embed");
  await client.close("EquipGemSelectView");
  await client.tap("EquipGemView", "foot.btn_embed");
  const { list } = (await client.screen("EquipGemSelectView")).ui.win.ui;
  expect(list.getRows()[0].pageOf("gemctrl")).toBe("inHole");
});
