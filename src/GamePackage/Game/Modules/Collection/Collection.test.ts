/*
 * Plays through the treasure windows with one client and checks the results in the model, on the
 * screen and in a running fight. The tests build on each other and must run in this order: the
 * first starts the fight and equips the mirror, the next two spend Spade to raise it, and later
 * ones switch to and edit other loadouts. `battle` and `given` carry the fight and the mirror's
 * measured bonus from the first test to the loadout test. Slowed connections make requests
 * overlap, which exercises the handling of pending replies.
 */
import { expect, test, vi } from "vitest";
import { Dispatcher, ViewManager } from "#core";
import { DynamicConfigData, FightAttrType, ItemTips, ModelManager, RedManager, RollTips } from "#game";
import type { UIList } from "#uikit";
import { playing } from "../../../../../tests/client";
import { LocalPlayer } from "../Battle/Tools/LocalPlayer";
import { chapterBattle } from "../Chapter/testing";
import { treasureDescription } from "./treasureTexts";

const client = playing("oneHour");
/** Raises the chance of critical hits by a fixed amount for every hero that the player owns. */
const MIRROR = 602;
const model = () => ModelManager.CollectionModel;
let given = 0;
let battle: Awaited<ReturnType<typeof chapterBattle>>;
/**
 * The hero's value in the fight minus the player's own attribute, which leaves what the fight
 * itself adds. A missing leader counts as 0.
 */
const critInFight = () =>
  (battle.playerleader?.attr(FightAttrType.crit) ?? 0) - Number(LocalPlayer.attribute(FightAttrType.crit));

/**
 * The dropdown's list is looked up after the first tap, which opens it. The index counts from 0,
 * so 2 is the third entry.
 */
async function pickPlan(index: number) {
  const box = client.find("CollectionView", "win.planBox");
  await client.tap(box);
  const entry = box.dropdown?.getChild<UIList>("list")?.getChildAt(index);
  if (!entry) throw new Error(`the box has no entry ${index}`);
  await client.tap(entry);
}

test("the home screen leads to the treasures; one that is equipped there takes effect in the running fight", async () => {
  battle = await chapterBattle(client);
  await client.give(model().collectConfig[MIRROR].itemId);
  await client.tap("MainUIView", "equipPanel.equipTemp1");
  await client.screen("CollectionView");
  await client.tap("CollectionView", "win.cell7");
  expect(client.text()).toContain("敬请期待");
  await client.tap("CollectionView", "win.cell6");
  await client.screen("CollectionUpgradeView");
  await client.tap("CollectionUpgradeView", "stage.btn_left");
  await client.tap("CollectionUpgradeView", "foot.btn_equip");
  expect(client.text()).toMatch(/回天壶.*宝物未解锁/s);
  // One step left and two right end one treasure to the right of the one shown first.
  for (const _step of [0, 1]) await client.tap("CollectionUpgradeView", "stage.btn_right");
  const before = critInFight();
  await client.tap("CollectionUpgradeView", "foot.btn_equip");
  await client.wait(0.3);
  // Kept for the loadout test, which expects exactly this amount to disappear when a loadout
  // without the mirror takes effect.
  given = critInFight() - before;
  expect([model().getMaxCollect()?.id, given > 0]).toEqual([MIRROR, true]);
});

test("on a slow connection a held upgrade button requests no more treasure levels than the player can pay for", async () => {
  const refusal = vi.spyOn(RollTips, "showError");
  // The mirror belongs to main type 6, and a level's price is what it costs to leave that level.
  const price = (level: number) => model().levelCost(6, level)?.amount ?? 0;
  await client.give("Spade", price(1) + price(2) + price(3));
  let [level, left] = [1, client.money("Spade")];
  // Works out the expected result from the whole balance, since the player may have had Spade
  // before the gift. With exactly the three prices in hand and a dearer fourth, it ends at level 4
  // with 0 left.
  for (; price(level) <= left; level++) left -= price(level);
  client.sandbox.game.faults.set({ slow: 500 }, 5000);
  await client.longPress(client.find("CollectionUpgradeView", "foot.btn_upgrade"), 3);
  await client.wait(5);
  // An empty list of calls shows that no request was refused with an error, so the button stopped
  // by itself at the last affordable level.
  expect([model().getCollectLevel(MIRROR), client.money("Spade"), refusal.mock.calls]).toEqual([
    level,
    left,
    [],
  ]);
  refusal.mockRestore();
});

test("a held button raises a treasure to its maximum level and stops there", async () => {
  const { maxLevel, MainType } = model().collectConfig[MIRROR];
  await client.give("Spade", 1_000_000);
  await client.wait(0.5);
  expect(RedManager.getTips("M_Collection_Enhance6")).toBe(true);
  await client.longPress(client.find("CollectionUpgradeView", "foot.btn_upgrade"), maxLevel / 5);
  const { ownAtt } = DynamicConfigData.t_CollectionUpdata[MainType][maxLevel];
  // The table holds hundredths of a percent: values of 300, 300 and 300 would add up to 900 and
  // read as 9%.
  const percent = ownAtt.reduce((sum, { value }) => sum + value, 0) / 100;
  expect(client.texts("CollectionUpgradeView")).toEqual(
    expect.arrayContaining([`等级${maxLevel}`, `攻击&生命&防御加成+${percent}%`, "圆满"]),
  );
  // Money is no longer the limit here: the maximum level has no next cost, which turns the dot
  // off.
  expect(RedManager.getTips("M_Collection_Enhance6")).toBe(false);
  await client.close("CollectionUpgradeView");
});

test("a new treasure is shown above the window, and a second quick tap doesn't pay for another", async () => {
  const owned = model().getCurCollectNum();
  client.sandbox.game.faults.set({ slow: 500 }, 1000);
  // The second tap falls while the first reply is still delayed. The count at the end may
  // therefore rise by one, not two.
  for (const _tap of [1, 2]) await client.tap("CollectionView", "win.btn_find");
  await client.screen("CollectionGetView");
  expect(client.isSeen("CollectionView")).toBe(true);
  await client.tap("CollectionGetView", "btn_ok");
  await client.wait(0.3);
  expect(client.text("CollectionView", "win.owner")).toBe(`${owned + 1}/24`);
});

test("a treasure is described with the damage that it deals at its level", () => {
  const treasure = {
    ...model().collectConfig[MIRROR],
    desc: "%s%",
    initialDamage: 25_000,
    upgradeDamage: 500,
  };
  // Level 1 uses the initial damage, 25,000 / 100 = 250. Level 3 adds two upgrades: (25,000 + 2 ×
  // 500) / 100 = 260.
  expect([1, 3].map((level) => treasureDescription(treasure, level))).toEqual(["250%", "260%"]);
});

test("another loadout of treasures can be renamed and takes effect in the fight; a rejected edit changes nothing", async () => {
  const before = critInFight();
  await pickPlan(2);
  await client.tap("CollectionView", "win.btn_switch");
  await client.wait(0.3);
  // The switch button disappears because the chosen loadout is now the current one, and the fight
  // loses the mirror's bonus.
  expect([client.isSeen("CollectionView", "win.btn_switch"), before - critInFight()]).toEqual([false, given]);
  await client.tap("CollectionView", "win.btn_edit");
  await client.screen("CollectionNameEditView");
  // The name with a space is tried first, so the window must stay usable after a refusal.
  for (const [name, answer] of [
    ["打 首领", "不能包含空格"],
    ["打首领", "改名成功"],
  ]) {
    await client.type("CollectionNameEditView", "edittext", name);
    await client.tap("CollectionNameEditView", "Btn");
    await client.wait(0.3);
    expect(client.text()).toContain(answer);
  }
  // Position 1 doesn't match the mirror's main type, so the edit is rejected. The stored name and
  // the empty set of skills must survive it.
  model().reqCollectEquip(3, "错的", MIRROR, 1);
  await client.wait(0.3);
  expect([model().collectionSquads[3]?.name, model().getAllCollectSkillId()]).toEqual(["打首领", []]);

  await client.comeBack();
  // Showing the item of a treasure leads to the treasure window in place of the usual item tips.
  ItemTips.show({ type: 3, code: model().collectConfig[MIRROR].itemId });
  await client.screen("CollectionView");
  expect([client.text("CollectionView", "win.planBox"), ViewManager.isShow("ItemTipsView")]).toEqual([
    "打首领",
    false,
  ]);
});

test("on a slow connection a loadout of treasures keeps its new name, and two treasures added one after the other", async () => {
  // The first owned treasure of each of the first two main types. Object keys are strings, so the
  // kind is turned back into a number to serve as position.
  const wanted = Object.entries(model().mainTypeConfig)
    .slice(0, 2)
    .flatMap(([kind, owned]) => owned?.slice(0, 1).map(({ id }) => ({ id, pos: Number(kind) })) ?? []);
  client.sandbox.setFaults({ slow: 500 }, 2000);
  model().reqCollectEquip(2, "守城", 0, 0);
  // Sent without waiting for the rename, so each request has to build on the one before it. The
  // name passed here must be ignored, because the pending rename has already named the loadout.
  for (const { id, pos } of wanted) model().reqCollectEquip(2, "方案二", id, pos);
  await client.wait(3);
  const { name, squads = {} } = model().collectionSquads[2] ?? {};
  expect([name, Object.values(squads)]).toEqual(["守城", wanted]);
});

test("a red dot shows that a treasure of the current loadout can be raised", async () => {
  // A treasure at level 1 still has levels to gain, and the Spade given earlier is expected to
  // cover the next one.
  const young = Object.values(model().collectData).find(({ level }) => level === 1)?.id ?? 0;
  const { MainType } = model().collectConfig[young];
  const isLit = () => RedManager.getTips(`M_Collection_Enhance${MainType}`);
  model().reqCollectEquip(3, "打首领", young, MainType);
  await client.wait(0.3);
  expect(isLit()).toBe(true);
  await client.open("CollectionUpgradeView", { mainType: MainType, squadId: 3, name: "打首领" });
  const isOnButton = () => client.isSeen("CollectionUpgradeView", "foot.btn_upgrade.img_red");
  expect(isOnButton()).toBe(true);
  // An unpayable price followed by a refresh event shows that the dot on the button follows the
  // cost while the window is open.
  const price = vi.spyOn(model(), "levelCost").mockReturnValue({ type: 2, code: 4, amount: 1e15 });
  Dispatcher.dispatchEvent("Collection_updateCell");
  expect(isOnButton()).toBe(false);
  price.mockRestore();
  await client.close("CollectionUpgradeView");
  // The dots are worked out from the current loadout, so switching away from this treasure puts
  // its dot out.
  model().ReplaceCollectionSquad(2);
  await client.wait(0.3);
  expect(isLit()).toBe(false);
});
