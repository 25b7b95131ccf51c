/*
 * Plays through the magic equipment windows with one shared client and checks texts, worn pieces,
 * spare pieces, dust and red dots. Before each test the client goes home and the spare pieces are
 * broken down. That step doesn't touch worn pieces or the player's level, so tests that depend on
 * them set them up themselves. Several tests slow the connection or let a piece arrive while a
 * question is open, to check that an answer still concerns the right piece.
 */
import { beforeEach, expect, test } from "vitest";
import { Dispatcher, ViewManager } from "#core";
import {
  AppearanceType,
  BagType,
  DynamicConfigData,
  FightAttrType,
  MagicEquipType,
  ModelManager,
  RedManager,
  SummonType,
} from "#game";
import { KitEvent } from "#uikit";
import { playing } from "../../../../../tests/client";
import { GodBulletSkill } from "../Battle/Skill/Bullets/GodBulletSkill";
import { chapterBattle } from "../Chapter/testing";
import { pieceCode, pieceId, pieceRow } from "./magicPieces";
import { codeAt, newest, stock, wear } from "./testing";

const client = playing("everything");
const { Attack, Cap, Shoe } = MagicEquipType;
const COMPARISON = "MagicEquipComparisonView";
const TIPS = "MagicEquipNewTipsView";
const LIST = "MagicEquipHasView";
const HUB = "MagicEquipDisposeMainView";
const STRENGTHENING = "MagicEquipDisposeStrengthenView";
const ADVANCING = "MagicEquipDisposeAdvancedView";
const BREAKING = "MagicEquipDisposeBreakDownView";
const DUST = 107033;

/**
 * These helpers are functions, so each call reads the present state and can be compared with an
 * earlier result.
 */
const model = () => ModelManager.MagicEquipModel;
const spare = () => model().getConditionList(13);
const wornCode = (slot: MagicEquipType) => model().getWearEquipByType(slot)?.itemData.getItemCode();
const dust = () => client.ownedAmount(DUST);

/**
 * Returns once the comparison has appeared and had a moment to settle. Tests that expect no
 * comparison call client.give directly.
 */
async function receivePiece(code: number) {
  await client.give(code, 1);
  await client.screen(COMPARISON);
  await client.wait(0.4);
}

async function tapAlertButton(button: "yesBtn" | "noBtn") {
  await client.tap("AlertView", button);
  await client.wait(0.5);
}

/**
 * The ids are read right before the request, and with no spare pieces no request is sent.
 */
async function emptyBag() {
  if (spare().length > 0)
    await client.request("Bag_Decompose", { bagType: BagType.GodEquip, itemIds: spare().map(pieceId) });
}

beforeEach(async () => {
  await client.goHome();
  await emptyBag();
});

test("the hero has the skills of the worn magic equipment, and those of a new sword as soon as it is worn", async () => {
  const scene = await chapterBattle(client);
  const skills = () => model().worn.flatMap((piece) => pieceRow(piece)?.skillIds ?? []);
  const flying = () =>
    scene.battleUtil.entityParent.children.filter((thing) => thing instanceof GodBulletSkill);
  // Kept to recognise the new weapon later: the configs are compared by identity.
  const before = await client.until(() => flying().at(0)?.skillConfig, "the flying weapon");
  await wear(client, Attack, 1, 1);
  // Without this check the next one could pass for nothing, as arrayContaining accepts everything
  // when its own list is empty.
  expect(skills()).toHaveLength(10);
  const hero = scene.playerleader;
  expect(hero?.skillBag.map(([id]) => id)).toEqual(expect.arrayContaining(skills()));
  // One of the skills adds resistance against stuns.
  const { ignoreStun } = FightAttrType;
  expect(hero?.attr(ignoreStun)).toBeGreaterThan(
    Number(ModelManager.PlayerRoleModel.getAttrValue(ignoreStun)),
  );
  await client.until(() => flying().length > 0, "the other weapon");
  await client.wait(12);
  // A single weapon has to be left in the air after the wait: the former one may not go on flying
  // beside the new one.
  expect(flying()).toHaveLength(1);
  expect(flying()[0].skillConfig).not.toBe(before);
  await client.stopFighting();
});

test("better magic equipment shows a red dot, can be worn through details, list and comparison, and appears on the home screen", async () => {
  await client.tap("MainUIView", "btn_equipState");
  await client.tap("MainUIView", `magicEquipPanel.equip${Attack}`);
  await client.tap(TIPS, "win.buttons.btn_change");
  // The message says that there is no sword to change to. The bag was emptied before the test, so
  // the button has nothing to offer yet.
  expect(client.text()).toContain("没有可以更换的仙剑");
  await client.close(TIPS);

  await stock(client, codeAt(Attack, 2, 1), codeAt(Attack, 3, 2));
  await client.tap("MainUIView", `magicEquipPanel.equip${Attack}`);
  expect(client.isSeen(TIPS, "win.buttons.btn_change.img_red")).toBe(true);
  await client.tap(TIPS, "win.buttons.btn_change");
  // Closing the list has to lead back to the details, because the next tap is on their button
  // again.
  await client.tap(LIST, "win.frame.closeButton");
  await client.tap(TIPS, "win.buttons.btn_change");
  // Entry 0 is expected to be codeAt(Attack, 3, 2), the second of the two stocked pieces, as the
  // check of the worn code below shows.
  await client.tap(LIST, "win.list_equip.0");
  await client.tap(COMPARISON, "btnReplace");
  await client.wait(0.5);
  // One replacement closes comparison, details and list together. Filtering the names makes a
  // failure tell which window stayed open.
  expect([COMPARISON, TIPS, LIST].filter((name) => ViewManager.isShow(name))).toEqual([]);
  expect(wornCode(Attack)).toBe(codeAt(Attack, 3, 2));
  expect(client.text("MainUIView", `magicEquipPanel.equip${Attack}`)).toContain("3阶");
});

test("a confirmation about magic equipment applies to the piece that was asked about, even if another has arrived meanwhile", async () => {
  await receivePiece(codeAt(Attack, 4, 1));
  await client.tap(COMPARISON, "btnSell");
  await client.screen("AlertView");
  expect(client.text("AlertView")).toContain("分解，是否继续");
  // The second piece arrives while the question about the first is open. The answer may remove
  // only the first, and the comparison then has to be open for the second.
  await client.give(codeAt(Attack, 4, 3), 1);
  await tapAlertButton("yesBtn");
  expect(spare().map(pieceCode)).toEqual([codeAt(Attack, 4, 3)]);
  expect(client.isSeen(COMPARISON)).toBe(true);

  await receivePiece(codeAt(Attack, 1, 1));
  // This piece is no better than the worn one, so btnReplace asks before it sends the request.
  await client.tap(COMPARISON, "btnReplace");
  await client.give(codeAt(Attack, 1, 2), 1);
  await tapAlertButton("yesBtn");
  expect(wornCode(Attack)).toBe(codeAt(Attack, 1, 1));
});

test("on a slow connection, a second choice for the same magic equipment comes too late, and is ignored without a message", async () => {
  for (const second of ["btnReplace", "btnSell"] as const) {
    // Needed in each round: the round before ends with codeAt(Attack, 2, 1) worn, and the received
    // piece has to be the worse one again.
    await wear(client, Attack, 3, 1);
    await emptyBag();
    await receivePiece(codeAt(Attack, 2, 1));
    // Slowed only after the preparations, so that just the two competing choices are affected.
    client.sandbox.setFaults({ slow: 800 }, 2500);
    for (const button of ["btnReplace", second] as const) {
      await client.tap(COMPARISON, button);
      // The second tap may bring no question, so the alert is answered only if it is there.
      if (client.isSeen("AlertView")) await tapAlertButton("yesBtn");
    }
    await client.wait(1);
    // The text means "item does not exist", which would show that the late choice still reached
    // the server.
    expect(client.text()).not.toContain("道具不存在");
    await client.wait(1.5);
    // The first choice wins in both rounds: the received piece is worn, and one spare piece is
    // left.
    expect([wornCode(Attack), spare().length]).toEqual([codeAt(Attack, 2, 1), 1]);
  }
});

test("a slot counts as empty on the home screen and in red dots if its piece isn't in the worn bag", async () => {
  const godEquip = { holeDatas: { [Cap]: { type: Cap, strengthenLv: 3, wearItemId: 999_999 } } };
  // Only the client hears of this record: the event is dispatched locally, with an item id that no
  // worn piece has. The shoe below is really taken off by a request.
  Dispatcher.dispatchEvent("GodEquip_UpdateInfo", { godEquip });
  await client.request("GodEquip_UnWear", { partType: Shoe });
  await client.wait(1);
  // Two slots count as empty here, Cap and Shoe. After comeBack at the end nine pieces are worn,
  // as the faked cap record is gone and only the shoe is still missing.
  expect(model().worn).toHaveLength(8);
  // The shoe just taken off lies in the bag and could be worn again, so its slot has a red dot;
  // for the cap there is no spare piece.
  expect([Cap, Shoe].map((slot) => Boolean(RedManager.getTips(`M_MagicEquipItem${slot}`)))).toEqual([
    false,
    true,
  ]);
  expect(client.text("MainUIView", `magicEquipPanel.equip${Cap}`)).not.toContain("阶");
  const ticket = DynamicConfigData.t_SummonConst[0].GodEquipSummonCost;
  // With no spare cap, a tap on the empty slot leads to summoning and not to the list: 0 tickets
  // open the notice about missing items, 100 the summon window.
  for (const [tickets, view] of [
    [0, "ItemNotEnoughView"],
    [100, "SummonMainView"],
  ] as const) {
    await client.setAmount(ticket, tickets);
    await client.tap("MainUIView", `magicEquipPanel.equip${Cap}`);
    await client.screen(view);
    expect(client.isSeen(LIST)).toBe(false);
    await client.close(view);
  }
  await client.comeBack(1);
  await client.stopFighting();
  expect(model().worn).toHaveLength(9);
});

test("players without magic equipment are led from its strengthening to the slots where they can put it on", async () => {
  for (const { type } of model().worn) await client.request("GodEquip_UnWear", { partType: type });
  await client.open(HUB, { page: STRENGTHENING });
  // The button belongs to the part for an empty page, which is reached because redraw finds no
  // worn piece to select.
  await client.tap(STRENGTHENING, "none.btn_go");
  expect(client.isSeen("MainUIView", "magicEquipPanel")).toBe(true);
});

test("after a summon, only the magic equipment that is better than the worn one is offered, piece by piece", async () => {
  // With every slot empty, summoned pieces are sure to be an improvement, so comparisons have to
  // follow.
  for (const { type } of model().worn) await client.request("GodEquip_UnWear", { partType: type });
  await client.goHome();
  await emptyBag();
  await client.open("SummonMainView", { page: "SummonView", type: SummonType.GodEquip });
  await client.tap("SummonView", "btn_summon2");
  await client.screen("SummonRewardView");
  await client.wait(3);
  // The offers wait while the rewards are shown, and begin after that window has been closed.
  expect(client.isSeen(COMPARISON)).toBe(false);
  await client.close("SummonRewardView");
  await client.wait(0.5);

  await client.tap(COMPARISON, "btnSell");
  // Declining has to keep the piece and the comparison, since the loop below continues with them.
  await tapAlertButton("noBtn");
  while (client.isSeen(COMPARISON)) {
    // Whichever replace button is visible is tapped. Wearing closes the window, and closing offers
    // the next better piece, so the loop ends when none is left.
    await client.tap(COMPARISON, client.isSeen(COMPARISON, "btnReplace") ? "btnReplace" : "btnReplace2");
    await client.wait(0.5);
  }
  // The summon brings ten pieces and nothing was worn or spare before, so worn and spare pieces
  // together show that none was lost.
  expect(model().worn.length + spare().length).toBe(10);
  expect(spare().filter((piece) => model().checkEquipBetter(piece))).toEqual([]);
});

test("strengthening magic equipment adds exactly the attributes shown before, and the piece's details then show the new level", async () => {
  const piece = model().worn.find((each) => model().nextLevelOf(each));
  if (!piece) throw new Error("all slots are at their highest level");
  const next = model().nextLevelOf(piece);
  const attack = () => Number(ModelManager.PlayerRoleModel.getAttrValue(1));
  const bonus = (level?: number) => model().getEquipStrengthenAddition(pieceCode(piece), level, 1);
  const isLit = () => model().getRed_StrengthenByType(piece.type);
  // Taken before the first tap, because the checks below compare differences and not absolute
  // amounts.
  const before = { attack: attack(), dust: dust(), isLit: isLit() };
  await client.open(TIPS, { isMe: true, data: piece });
  await client.tap(TIPS, "win.buttons.btn_nurturance");
  await client.tap(STRENGTHENING, "btnStrengthen");
  // Only the step between the two levels may be gained: if the bonus rises from 20 to 30, attack
  // grows by 10.
  expect(attack() - before.attack).toBe(bonus(next?.level) - bonus(piece.strengthenLv));
  expect(before.dust - dust()).toBe(next?.cost[0].amount);
  // This slot has its highest level, but the price for strengthening the others is still shown.
  expect(client.text(STRENGTHENING, "level")).toBe("已满级");
  expect(client.find(STRENGTHENING, "cost.list").numItems).toBe(1);
  await client.tap(STRENGTHENING, "btnAutoStrengthen");
  // The slot's red dot was lit before strengthening and has to be out afterwards.
  expect([before.isLit, isLit()]).toEqual([true, false]);
  await client.tap(HUB, "frame.closeButton");
  // The strengthening was opened from the details, so closing its window brings them back.
  await client.screen(TIPS);
  expect(client.text(TIPS, "win.equipCellSmall")).toContain("+50");
});

test("the worn sword can advance with an identical one, but can't be used up as material", async () => {
  await wear(client, Attack, 3, 1);
  await emptyBag();
  await stock(client, codeAt(Attack, 4, 1), codeAt(Attack, 3, 1), codeAt(Attack, 1, 1));
  expect(model().getRed_AdcancedByType(Attack)).toBe(true);
  // The list also contains the worn sword: place 0 is the identical spare one, place 1 the worn
  // one and place 2 another piece.
  await client.open(HUB, { page: ADVANCING });
  const [tapIdentical, tapWorn, tapOther] = [0, 1, 2].map(
    (place) => () => client.tap(ADVANCING, `list_consume.${place}`),
  );
  await client.wait(0.3);
  await tapIdentical();
  await tapWorn();
  expect(client.text()).toContain("穿戴中的仙器不可作为材料");
  // Chosen first, the spare sword made the worn one count as material, which was refused. A second
  // tap drops the spare one, so that the worn sword can be chosen first.
  await tapIdentical();
  await tapWorn();
  await tapOther();
  await client.tap(ADVANCING, "btn_up");
  // The text asks to choose material first, so the tap on the different piece has not been
  // accepted as material.
  await client.until(() => client.text().includes("请先选择仙器材料"));
  await tapIdentical();
  await client.tap(ADVANCING, "btn_up");
  await client.tap(ADVANCING, "btn_up");
  client.sandbox.setFaults({ slow: 400 }, 3000);
  await client.wait(0.8);
  // The first request is still pending.
  await client.tap(ADVANCING, "btn_up");
  await client.wait(2);
  expect(client.text()).not.toContain("道具不存在");
  // One step up in spite of the repeated taps, from codeAt(Attack, 3, 1) to codeAt(Attack, 3, 2),
  // and the two unrelated pieces remain.
  expect(wornCode(Attack)).toBe(codeAt(Attack, 3, 2));
  expect(spare().map(pieceCode)).toEqual([codeAt(Attack, 4, 1), codeAt(Attack, 1, 1)]);
  expect((await client.screen(ADVANCING)).pageOf("dataCtrl")).toBe("none");
  expect(model().getRed_AdcancedByType(Attack)).toBe(false);
});

test("magic equipment above the player's level shows no red dot, isn't offered, and a worn piece can't advance to it", async () => {
  // Remembered to be put back at the end, as the preparation before each test doesn't restore it.
  const { level } = ModelManager.PlayerModel;
  // The sword is put on before the level drops to 1, while the player may still wear it.
  await wear(client, Attack, 3, 1);
  await emptyBag();
  await client.command("RoleLevel", 1);
  await stock(client, codeAt(Attack, 3, 1));
  expect(model().getRed_AdcancedByType(Attack)).toBe(false);
  await client.open(HUB, { page: ADVANCING });
  await client.wait(0.3);
  // The worn sword at place 1 goes first, as the piece to advance, then the identical one at place
  // 0 as its material.
  for (const place of [1, 0]) await client.tap(ADVANCING, `list_consume.${place}`);
  await client.tap(ADVANCING, "btn_up");
  expect(client.text()).toContain("后可进阶");
  await client.goHome();
  await client.open("SummonMainView", { page: "SummonView", type: SummonType.GodEquip });
  await client.give(codeAt(Attack, 4, 1), 1);
  await client.wait(0.5);
  expect(client.isSeen(COMPARISON)).toBe(false);
  await client.command("RoleLevel", level);
});

test("only chosen magic equipment is broken down, at most a hundred pieces at once, and valuable ones only after a confirmation", async () => {
  await client.open(HUB, { page: BREAKING });
  // Three more than the limit of 100, so that a remainder has to stay in the bag.
  await client.give(codeAt(Attack, 1, 1), 103);
  await client.wait(0.3);
  const before = dust();
  (await client.screen(BREAKING)).ui.list_icon.scrollToView(102);
  await client.wait(0.5);
  // Choosing the last piece first shows that "choose all" keeps it: 1 chosen and 99 added make
  // 100, and 103 - 100 leaves 3.
  await client.tap(BREAKING, "list_icon.102");
  await client.tap(BREAKING, "btn_all");
  const shown = Number(client.text(BREAKING, "list_reward"));
  await client.tap(BREAKING, "btn_up");
  expect([spare().length, dust() - before]).toEqual([3, shown]);

  await client.give(codeAt(Attack, 3, 1), 1);
  const { planBox } = (await client.screen(BREAKING)).ui;
  planBox.selectedIndex = 2;
  // The page reacts to this event, so after setting the index from code the test sends it by hand.
  planBox.emit(KitEvent.StatusChanged, planBox);
  await client.wait(0.3);
  await client.tap(BREAKING, "list_icon.0");
  await client.tap(BREAKING, "btn_up");
  expect(client.text("AlertView")).toContain("高品仙器");
  await tapAlertButton("noBtn");
  expect(spare()).toHaveLength(4);
  await client.tap(BREAKING, "btn_up");
  // This arrival clears the choice on the page, but the open question keeps its own pieces. One
  // leaves and one comes, so the count stays at 4.
  await client.give(codeAt(Attack, 3, 3), 1);
  await tapAlertButton("yesBtn");
  expect([spare().length, pieceCode(newest(Attack))]).toEqual([4, codeAt(Attack, 3, 3)]);
});

test("on a slow connection, magic equipment chosen while other pieces are being broken down is broken down too", async () => {
  await client.open(HUB, { page: BREAKING });
  await client.give(codeAt(Attack, 1, 1), 2);
  await client.wait(0.3);
  const before = dust();
  client.sandbox.setFaults({ slow: 500 }, 3000);
  // The second piece is chosen and sent without waiting for the first answer, while both are still
  // listed at places 0 and 1.
  for (const place of [0, 1] as const) {
    await client.tap(BREAKING, `list_icon.${place}`);
    await client.tap(BREAKING, "btn_up");
  }
  await client.wait(3);
  const [each] = model().getEquipConfigById(codeAt(Attack, 1, 1))?.decompose ?? [];
  expect([spare(), dust() - before]).toEqual([[], 2 * each.amount]);
});

test("a light effect is put on from the sword's details, and removed by choosing the default entry", async () => {
  const inUse = () => ModelManager.PlayerModel.useAppearance[AppearanceType.GodEquip1]?.useId;
  await client.open(TIPS, { isMe: true, jump: true });
  await client.tap(TIPS, "win.tipsEmbellishBtn");
  expect(client.isSeen("MagicEquipAdornView", "btnUser")).toBe(false);
  // The default entry at index 0 is in use, so stepping left wraps around to the last effect.
  await client.tap("MagicEquipAdornView", "btn_left");
  await client.tap("MagicEquipAdornView", "btnUser");
  await client.close("MagicEquipAdornView");
  expect([inUse(), client.text(TIPS, "win.tipsEmbellishBtn")]).toEqual([6, "已选择装扮"]);
  await client.tap(TIPS, "win.tipsEmbellishBtn");
  // From the last effect, a step to the right wraps around to the default entry, for which no id
  // is sent.
  await client.tap("MagicEquipAdornView", "btn_right");
  await client.tap("MagicEquipAdornView", "btnUser");
  expect(inUse()).toBeUndefined();
});

test("better magic equipment is neither suggested nor marked until the player has the level to wear it", async () => {
  await wear(client, Cap, 1, 1);
  await emptyBag();
  const code = codeAt(Cap, 3, 1);
  const [{ val: level }] = model().getEquipConfigById(code)?.condition ?? [];
  // One level below the requirement, to check the exact boundary: the same piece is marked as soon
  // as the level is reached, without arriving again.
  await client.command("RoleLevel", level - 1);
  await receivePiece(code);
  expect(client.find(COMPARISON, "btnReplace").pageOf("advised")).toBe("no");
  expect(model().getRed_canChange(Cap)).toBe(false);
  await client.command("RoleLevel", level);
  expect(model().getRed_canChange(Cap)).toBe(true);
});

test("a double tap on a piece of magic equipment chooses it, and doesn't drop it again", async () => {
  await client.open(HUB, { page: BREAKING });
  await client.give(codeAt(Attack, 1, 1), 1);
  await client.wait(0.3);
  client.tapsTwice = true;
  await client.tap(BREAKING, "list_icon.0");
  client.tapsTwice = false;
  // If both taps counted, the second would drop the piece and the page would be "none".
  expect((await client.screen(BREAKING)).pageOf("choice")).toBe("some");
});

test("a double tap that breaks magic equipment down doesn't ask the player to choose some first", async () => {
  await client.open(HUB, { page: BREAKING });
  await client.give(codeAt(Attack, 1, 1), 1);
  await client.wait(0.3);
  await client.tap(BREAKING, "list_icon.0");
  // A second tap that counted could find the choice already emptied and show the message that asks
  // for pieces.
  client.tapsTwice = true;
  await client.tap(BREAKING, "btn_up");
  client.tapsTwice = false;
  expect(client.text()).not.toContain(DynamicConfigData.Desc.GodEquip_decompose1);
});
