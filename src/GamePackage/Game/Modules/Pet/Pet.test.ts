/*
 * Plays through the pets' windows and the squad in battle with one shared client, and compares
 * what the model holds with what the battle shows. State flows from test to test: the first one
 * gives the pets that later ones place, replace and upgrade, so the tests need their order. Most
 * changes go through the server, which is why a short wait stands between a tap or request and the
 * check. `placed` reads the squad from the model and `inBattle` reads it from the current battle.
 */
import { expect, test } from "vitest";
import { Dispatcher, ViewManager } from "#core";
import { AttrbuteConfiger, FightAttrType, ItemTips, ModelManager, RedManager, SummonType } from "#game";
import { petSlotsOpenAt, taskAfter } from "../../../../../sandbox/balance";
import { playing } from "../../../../../tests/client";
import { LocalPlayer } from "../Battle/Tools/LocalPlayer";
import { chapterBattle } from "../Chapter/testing";

const client = playing("fresh");
/**
 * Finds a pet's row by its model name, which keeps the tests free of ids.
 */
const pet = (model: string) =>
  Object.values(ModelManager.PetModel.rows).filter((row) => row.model === model)[0];
/**
 * Lists only the taken slots, in order of position: with slot 1 empty, the result is two names
 * without a gap between them.
 */
const placed = () =>
  Object.values(ModelManager.PetModel.petEquip).map(({ id }) => ModelManager.PetModel.rows[id].model);
const inBattle = async () => (await battle).battleUtil.petList.map(({ petConfig }) => petConfig.model);
/**
 * Set by the first test and again by the one about squads. `inBattle` waits for whichever is
 * current, so it can't be used before the first assignment.
 */
let battle: ReturnType<typeof chapterBattle>;

/**
 * Adds up the price of the levels from `from` up to, but not including, `to`: `fragments(3, 6)` is
 * the cost at 3, 4 and 5. A level without a price counts as 0.
 */
function fragments(from: number, to: number): number {
  return from < to ? (ModelManager.PetModel.costAt(from) ?? 0) + fragments(from + 1, to) : 0;
}

test("the pets of the squad follow the hero and attack", async () => {
  // Three pets are to be placed, so the tasks must be done up to the one that opens the third
  // slot.
  await client.command("Task", taskAfter(petSlotsOpenAt[2]));
  // Three of these six are placed now; the rabbit, the pigeon and the panda are kept for the later
  // tests.
  for (const model of ["rabbit", "pigeon", "panda", "crab", "ginseng", "tiger"])
    await client.give(pet(model).itemId);
  await client.comeBack();
  // Close the daily sign-in window, which opens by itself.
  await client.wait(2);
  await client.goHome();
  for (const [pos, model] of ["tiger", "ginseng", "crab"].entries())
    ModelManager.PetModel.reqPetEquip(pet(model).id, pos);
  await client.wait(0.3);
  battle = chapterBattle(client);
  const { battleUtil } = await battle;
  // The pets join the battle some time after it is created, so the list may still be empty here.
  await client.until(() => battleUtil.petList.length > 0, "the pets");
  expect(await inBattle()).toEqual(["tiger", "ginseng", "crab"]);
  await client.until(() => battleUtil.petList[0]?.skinObj?.getAniName() === "attack", "a pet's attack");
});

test("a pet in the squad gives its bonus in battle exactly once, even after updates during the fight", async () => {
  const { PetModel } = ModelManager;
  const scene = await battle;
  // What the hero in battle has beyond the player's own attributes. It is worked out anew at each
  // call, so a bonus added twice would show up as a larger difference.
  const squadBonus = () =>
    (scene.playerleader?.attr(FightAttrType.critDamage) ?? 0) -
    Number(LocalPlayer.attribute(FightAttrType.critDamage));
  const bonuses = [squadBonus()];
  for (const event of ["Battle_Change_PetLvUp", "Battle_Change_Pet"] as const) {
    Dispatcher.dispatchEvent(event);
    bonuses.push(squadBonus());
  }
  // Id 0 empties slot 0, then the tiger returns to it. The bonus must drop to 0 in between and
  // come back at its first value.
  for (const id of [0, pet("tiger").id]) {
    PetModel.reqPetEquip(id, 0);
    await client.wait(0.3);
    bonuses.push(squadBonus());
  }
  const [given] = bonuses;
  // The check that `given` is above 0 matters: without it, a bonus that never arrives would give
  // five zeros and pass.
  expect([given > 0, bonuses]).toEqual([true, [given, given, given, 0, given]]);
});

test("a pet that leaves the squad fades out where it stands", async () => {
  const { battleUtil } = await battle;
  // The figure is kept from before the removal, because the battle's list no longer contains the
  // crab afterwards.
  const crab = battleUtil.petList[2].skinObj;
  const isOnField = () => crab?.parent === battleUtil.entityParent;
  ModelManager.PetModel.reqPetEquip(0, 2);
  // Short enough to catch the fade halfway: the pet has left the list, but its figure is still on
  // the field and partly transparent.
  await client.wait(0.15);
  expect([await inBattle(), isOnField(), (crab?.opacity ?? 255) < 255]).toEqual([
    ["tiger", "ginseng"],
    true,
    true,
  ]);
  await client.wait(0.3);
  expect(isOnField()).toBe(false);
  // Puts the crab back into slot 2, where the next test expects it.
  ModelManager.PetModel.reqPetEquip(pet("crab").id, 2);
  await client.wait(0.3);
});

test("a pet is put into a free slot, or into the one that the player chooses", async () => {
  await client.open("PetMainPageView");
  // The button on a taken slot removes its pet, here the ginseng from slot 1.
  await client.tap("PetMainView", "board.list_equip.1.add");
  await client.wait(0.3);
  expect([placed(), RedManager.getTips("M_PetPage")]).toEqual([["tiger", "crab"], true]);
  // Slot 1 is free, so the rabbit goes there without a question. The pigeon then finds the squad
  // full, and its window leads to the choice of a slot.
  await client.tap("PetMainView", "board.list_all.0.add");
  await client.tap("PetMainView", "board.list_all.1");
  await client.screen("PetUpgradeView");
  await client.tap("PetUpgradeView", "foot.btn_equip");
  await client.wait(0.3);
  expect(client.isSeen("PetMainView", "board.clickArea")).toBe(true);
  await client.tap("PetMainView", "board.list_equip.2");
  await client.wait(0.3);
  // The same list is expected twice, from the model and from the battle. The pigeon has taken the
  // crab's place in slot 2.
  expect([placed(), await inBattle()]).toEqual(Array(2).fill(["tiger", "rabbit", "pigeon"]));
  // With no free unlocked position left, `freePosition` is -1 and the mark goes out.
  expect(RedManager.getTips("M_Pet_equip")).toBe(false);
  await client.tap("PetMainView", "board.list_equip.3");
  expect(client.text()).toContain("后解锁");
});

test('"place all" chooses by quality, then by level; if the server refuses one pet, the battle still gets the others', async () => {
  const { PetModel } = ModelManager;
  // Exactly the price of two levels, so "upgrade all" takes the crab from 1 to 3 and leaves
  // nothing over.
  await client.give(pet("crab").itemId, fragments(1, 3));
  await client.wait(0.5);
  await client.tap("PetMainView", "btn_strengthAll");
  await client.screen("PetBatchSuccessView");
  await client.wait(0.5);
  expect(client.texts("PetBatchSuccessView", "win.list_equip")).toEqual(["1", "3"]);
  await client.tap("PetBatchSuccessView", "win.btn_ok");
  await client.wait(0.3);
  await client.tap("PetMainView", "btn_equipAll");
  await client.wait(0.3);
  // The tiger leads by quality although the crab has the higher level; level decides only between
  // pets of equal quality.
  expect(placed()).toEqual(["tiger", "crab", "panda"]);

  // Only the client's data contain this pet.
  PetModel.updatePetInfo(pet("dragon").id, { id: pet("dragon").id, level: 1 });
  // The dragon now counts among the best three and pushes out the panda. The server refuses it, so
  // only two pets remain placed.
  await client.tap("PetMainView", "btn_equipAll");
  await client.wait(0.3);
  expect([placed(), await inBattle()]).toEqual(Array(2).fill(["tiger", "crab"]));
  await client.comeBack();
  expect(placed()).toEqual(["tiger", "crab"]);
});

test("squads can be created, named (without markup) and switched, and the battle uses the current one", async () => {
  // The test before ended with `comeBack`, so the battle is set up again here, and the tests below
  // read this one.
  battle = chapterBattle(client);
  await battle;
  await client.open("PetMainPageView");
  await client.tap("PetMainView", "board.btn_changePlan");
  await client.tap("PetMainView", "board.panel_plan.list_plan.1.btn_planSetName");
  await client.screen("SkillPlanSetNameView");
  await client.type("SkillPlanSetNameView", "input_name", "[b]打");
  await client.tap("SkillPlanSetNameView", "btn_Change");
  await client.wait(0.5);
  await client.tap("PetMainView", "board.panel_plan.list_plan.1.btn_select");
  await client.wait(0.3);
  // The name appears exactly as typed, with its tag as plain text. A new squad has no pets, and
  // the battle must lose its own too.
  expect([client.text("PetMainView", "board.btn_changePlan"), placed(), await inBattle()]).toEqual([
    "[b]打",
    [],
    [],
  ]);
  ModelManager.PetModel.usePlan(1);
  await client.wait(0.3);
  expect(await inBattle()).toEqual(["tiger", "crab"]);

  // As a patch script would.
  for (const [id, squad] of [
    [2, []],
    [1, ["tiger", "crab"]],
  ] as const) {
    // Setting the id only selects the plan; `changePetPlan` then loads its slots. Both work at
    // once, so no wait is needed. Plan 1 comes last because the next test needs its pets.
    ModelManager.PetModel.petSquadId = id;
    ModelManager.PetModel.changePetPlan();
    expect(placed()).toEqual(squad);
  }
});

test("a placed pet's window pages through the squad, shows each level's price, and can remove the shown pet", async () => {
  // One fragment less than the way from level 3 to 6 costs: two upgrades succeed and the third is
  // just out of reach.
  await client.give(pet("crab").itemId, fragments(3, 6) - 1);
  await client.tap("PetMainView", "board.list_equip.1");
  await client.screen("PetUpgradeView");
  await client.tap("PetUpgradeView", "btn_right");
  // Paging must have arrived at the crab, since the taps below upgrade the pet that is shown.
  expect(client.text("PetUpgradeView", "card.stage")).toBe("铁钳蟹");
  for (const _level of [4, 5]) await client.tap("PetUpgradeView", "foot.btn_strenth");
  await client.wait(0.3);
  expect([
    client.text("PetUpgradeView", "card.pg_exp"),
    client.find("PetUpgradeView", "foot.btn_strenth").grayed,
    RedManager.getTips("M_PetStrengthAll"),
  ]).toEqual([`${fragments(5, 6) - 1}/${fragments(5, 6)}`, true, false]);
  // The one missing fragment: the price of level 6 can now be paid, so the mark returns.
  await client.give(pet("crab").itemId, 1);
  await client.wait(0.3);
  expect(RedManager.getTips("M_PetStrengthAll")).toBe(true);
  // The battle must have taken over the crab's new level while the tiger stays at 1.
  expect((await battle).battleUtil.petList.map(({ level }) => level)).toEqual([1, 5]);
  await client.tap("PetUpgradeView", "foot.btn_equip");
  await client.wait(0.3);
  expect([placed(), ViewManager.isShow("PetUpgradeView")]).toEqual([["tiger"], false]);
});

test("the details of a fragment show its pet, and lead to the list of similar pets", async () => {
  const { itemId, attPara, ownAtt } = pet("dragon");
  // The bonus at level 1 is the base value alone, because its growth is multiplied by the level
  // minus 1.
  const bonus = AttrbuteConfiger.getAttrShowStr(ownAtt[0].id, ownAtt[0].value);
  ItemTips.show({ type: 3, code: itemId });
  await client.screen("PetTipsView");
  await client.wait(0.5);
  // The same holds for the attack: at level 1 only `attPara` counts, so 12345 would be shown as
  // +1.234.
  expect(client.texts("PetTipsView")).toEqual(
    expect.arrayContaining(["衔珠幼龙", "等级:1", `+${Math.floor(attPara / 10) / 1000}`, `+${bonus}`]),
  );
  await client.tap("PetTipsView", "card.typeList.0");
  await client.screen("EnumView");
  // The names must come in this order; the `s` flag lets the pattern run across line breaks.
  expect(client.text("EnumView")).toMatch(/瑞兽.*金铃狮.*衔珠幼龙/s);
  await client.tap("EnumView", "list.0.itemCell");
  await client.screen("PetTipsView");
  expect(client.text("PetTipsView")).toContain("金铃狮");
});

test("the window of a pet that the player doesn't own leads to the summons", async () => {
  await client.goHome();
  await client.open("PetMainPageView");
  // The last entry of the list, a pet that the tests haven't given to the player.
  await client.tap("PetMainView", `board.list_all.${Object.keys(ModelManager.PetModel.rows).length - 1}`);
  await client.screen("PetUpgradeView");
  await client.tap("PetUpgradeView", "foot.btn_get");
  expect((await client.screen("SummonView")).curType).toBe(SummonType.Pet);
});

test("without enough fragments, the player is shown where to get more, and going there closes the pet's window", async () => {
  await client.goHome();
  // The rabbit has received a single fragment, in the first test, so there is nothing to pay for
  // an upgrade.
  await client.open("PetUpgradeView", { config: pet("rabbit"), index: 0 });
  await client.tap("PetUpgradeView", "foot.btn_strenth");
  await client.screen("ItemNotEnoughView");
  await client.tap("ItemNotEnoughView", "win.list_source.0.btn_go");
  expect((await client.screen("SummonView")).curType).toBe(SummonType.Pet);
  expect(ViewManager.isShow("PetUpgradeView")).toBe(false);
});

test("while the player chooses which pet to replace, updates from the server don't end the selection", async () => {
  const { PetModel } = ModelManager;
  await client.goHome();
  await client.open("PetMainPageView");
  await client.tap("PetMainView", "btn_equipAll");
  const { board } = (await client.screen("PetMainView")).ui;
  const [chosen] = PetModel.owned.filter(({ id }) => PetModel.positionOf(id) === undefined);
  // Sorted as the list on the screen is, so that the index found here points to the right entry.
  const list = Object.values(PetModel.rows).sort((a, b) => a.sort - b.sort);
  await client.tap("PetMainView", `board.list_all.${list.findIndex(({ id }) => id === chosen.id)}.add`);
  expect(board.pageOf("state")).toBe("selecting");
  // The new fragment makes the page refresh in the middle of the choice. The tap on slot 0 must
  // still place the chosen pet.
  await client.give(chosen.itemId);
  await client.tap("PetMainView", "board.list_equip.0");
  expect(PetModel.petEquip[0].id).toBe(chosen.id);
});

test('after "upgrade all", the result window is as high as the list of upgraded pets', async () => {
  await client.goHome();
  // Nine fragments for each pet, so that enough of them rise to make the result list long.
  for (const { itemId } of Object.values(ModelManager.PetModel.rows)) await client.give(itemId, 9);
  await client.open("PetMainPageView");
  await client.tap("PetMainView", "btn_strengthAll");
  const { list_equip, btn_ok } = (await client.screen("PetBatchSuccessView")).ui.win.ui;
  // The gap between the end of the list and the button: a list from 100 with height 700 and a
  // button at 820 leave 20, within the allowed 30.
  const blank = btn_ok.top - (list_equip.top + list_equip.height);
  expect({ isHigh: list_equip.height > 600, isBlank: blank > 30 }).toEqual({ isHigh: true, isBlank: false });
});

test("while choosing which pet to replace, a double tap neither cancels the choice nor opens the replaced pet", async () => {
  const { PetModel } = ModelManager;
  await client.goHome();
  await client.open("PetMainPageView");
  await client.tap("PetMainView", "btn_equipAll");
  const list = Object.values(PetModel.rows).sort((a, b) => a.sort - b.sort);
  // An owned pet outside the squad; `levelOf` gives 0 for one that isn't owned.
  const index = list.findIndex(({ id }) => PetModel.levelOf(id) && PetModel.positionOf(id) === undefined);
  client.tapsTwice = true;
  await client.tap("PetMainView", `board.list_all.${index}.add`);
  // Read between the two double taps, because the second one ends the choice.
  const isAsked = client.isSeen("PetMainView", "board.clickArea");
  await client.tap("PetMainView", "board.list_equip.0");
  client.tapsTwice = false;
  await client.wait(0.5);
  // A window of the replaced pet would appear in `views`, as a second tap on the slot normally
  // opens it.
  expect({ isAsked, placed: PetModel.petEquip[0].id, views: client.visibleViews() }).toEqual({
    isAsked: true,
    placed: list[index].id,
    views: ["PetMainPageView"],
  });
});
