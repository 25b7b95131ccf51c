/*
 * Tests the rules of magic equipment through requests of a test player, from wearing and
 * strengthening to advancing and breaking down. `enter` creates a new world for each call and
 * returns helpers that read the bags or put pieces into them. Two further tests compare the attack
 * with the planned points and check that the pieces cover the skill catalogue.
 */
import { describe, expect, test } from "vitest";
import { AppearanceType, attribute, BagType, grant, itemAmount, itemsIn, pay, TestType } from "#rules";
import { pointsOf } from "../../balance";
import { goods } from "../../currenciesAndMaterials";
import { TestWorld } from "../../servers/testWorld";
import { MAGIC_SKILLS } from "../Battle/skills/catalogue";
import { codeOf, magicPieces, SLOTS } from "./magicEquipmentCatalogue";
import magic from "./rules";

const DUST = goods.magicDust.code;
const SWORD = 1;
/**
 * Rank 7 is the first of stage 3, the lowest rank that can advance.
 */
const RED = codeOf(SWORD, 7);

function enter(name = "everything") {
  const hero = new TestWorld().enter(name);
  const spare = () => itemsIn(hero.player, "GodEquip");
  // The slot is in the thousands of the code: 601021 gives 601, and the remainder by 100 is 1.
  const worn = (slot: number) =>
    itemsIn(hero.player, "GodEquipEquiped").filter(({ code }) => Math.floor(code / 1000) % 100 === slot);
  // Returns the ids of the new pieces. This relies on the bag listing them last, with an entry of
  // its own for each piece.
  const give = (code: number, amount = 1) => {
    hero.inTransaction((player) => grant(player, [itemAmount(code, amount)], "Test_Panel"));
    return spare()
      .slice(-amount)
      .map(({ id }) => id);
  };
  // In the order of `SLOTS`, with 0 for a slot that has no state yet.
  const levels = () =>
    SLOTS.map(
      (slot) => magic.Login_PlayerDataEx?.(hero.player).godEquip?.holeDatas?.[slot]?.strengthenLv ?? 0,
    );
  return { hero, spare, worn, give, levels };
}

test("wearing a piece of magic equipment returns the old one to the bag, keeps the slot's level, and updates the bags before the slot", () => {
  const { hero, spare, worn, give, levels } = enter();
  // The old piece is recognized by its `uuid`, because its `id` can change when it moves to
  // another bag.
  const [former, before] = [worn(SWORD)[0].uuid, levels()];
  const attack = attribute(hero.player, "attack");
  hero.request("GodEquip_Wear", { itemId: give(RED)[0] });
  // The client gets the slot's `wearItemId` after the bag that contains this item, so the last bag
  // message must precede the first slot message.
  expect(hero.received.lastIndexOf("Bag_ItemOpers")).toBeLessThan(
    hero.received.indexOf("GodEquip_UpdateInfo"),
  );
  expect(hero.last("GodEquip_UpdateInfo")?.godEquip.holeDatas?.[SWORD].wearItemId).toBe(worn(SWORD)[0].id);
  expect([worn(SWORD).map(({ code }) => code), spare().map(({ uuid }) => uuid)]).toEqual([[RED], [former]]);
  expect(levels()).toEqual(before);
  expect(attribute(hero.player, "attack")).toBeLessThan(attack);
});

test('"strengthen all" raises the lowest slots first, and stops when there is no more dust', () => {
  const { hero, levels } = enter();
  hero.inTransaction((player) => magic.fastForward?.(player, { chapter: 150, level: 1 }));
  // Puts the sword ahead, so that the lowest slot is a different one.
  for (const _time of [1, 2]) hero.request("GodEquip_Strengthen", { partType: SWORD });
  const before = levels();
  const lowest = Math.min(...before);
  // The row of level `lowest + 1` holds the price of getting there.
  const [{ amount: price }] = hero.player.row("t_GodEquipStrengthen", SWORD)[lowest + 1].cost;
  const surplus = itemsIn(hero.player, "Normal").find(({ code }) => code === DUST)?.amount ?? 0;
  // Leaves the price of one level plus 1 dust: the first step succeeds and a second one is too
  // expensive.
  hero.inTransaction((player) => pay(player, [itemAmount(DUST, surplus - price - 1)], "Test_Panel"));
  hero.request("GodEquip_Strengthen", { partType: 0 });
  expect(levels()).toEqual(before.with(before.indexOf(lowest), lowest + 1));
  // With 1 dust left, even the first level can't be paid, and the request fails instead of doing
  // nothing.
  expect(() => hero.request("GodEquip_Strengthen", { partType: 0 })).toThrow("ItemNotEnough");
  hero.inTransaction((player) => grant(player, [itemAmount(DUST, 10_000_000)], "Test_Panel"));
  // Now there is enough dust for the last level of all slots, so the sword has no next level.
  hero.request("GodEquip_Strengthen", { partType: 0 });
  expect(() => hero.request("GodEquip_Strengthen", { partType: SWORD })).toThrow("GodEquip_GodEquipMax");
});

test("a worn piece of magic equipment advances in its slot and keeps its special attributes", () => {
  const { hero, spare, worn, give } = enter();
  for (const slot of SLOTS) {
    // Rank 9 is the last of stage 3. Advancing leads to stage 4, where a piece has three special
    // attributes instead of two.
    const [main, material] = give(codeOf(slot, 9), 2);
    hero.request("GodEquip_Wear", { itemId: main });
    // Read again after wearing, since the piece may have a new id in the other bag.
    const [old] = worn(slot);
    hero.request("Bag_UpLevel", {
      bagType: BagType.GodEquipEquiped,
      itemId: old.id,
      materialIds: [material],
    });
    const [advanced] = worn(slot);
    expect(advanced).toMatchObject({ code: codeOf(slot, 10), uuid: old.uuid });
    expect(Object.keys(advanced.specialData?.specialAttr ?? {})).toHaveLength(3);
    for (const kind of ["baseAttr", "specialAttr"] as const)
      for (const { id, value } of Object.values(old.specialData?.[kind] ?? {}))
        expect(advanced.specialData?.[kind]?.[id].value).toBeGreaterThanOrEqual(value);
  }
  // Both copies are gone from the bag, one worn and one used up. What remains is the piece that
  // each slot held before.
  expect(spare()).toHaveLength(SLOTS.length);
});

describe("a refused request uses up no piece of magic equipment", () => {
  // The cases share this player. Each must leave the six spare pieces and the worn one in place,
  // or the following cases fail too.
  const { hero, spare, worn, give } = enter();
  const [[a, b, c], [other], [plain, plain2]] = [give(RED, 3), give(RED + 1), give(codeOf(SWORD, 1), 2)];
  // Returns a function, so that the request is sent inside `expect` and its refusal can be caught.
  const advance = (itemId: number, materialIds: number[]) => () =>
    hero.request("Bag_UpLevel", { bagType: BagType.GodEquip, itemId, materialIds });
  const breakDown = (bagType: BagType, itemIds: number[]) => () =>
    hero.request("Bag_Decompose", { bagType, itemIds });
  test.each([
    ["to use a piece as its own material", advance(a, [a]), "ItemNotExist"],
    ["to use different pieces as material", advance(a, [other]), "ParamError"],
    ["to take too many materials", advance(a, [b, c]), "ParamError"],
    ["to advance a piece below red quality", advance(plain, [plain2]), "GodEquip_GodEquipMax"],
    ["to break down the same piece twice", breakDown(BagType.GodEquip, [a, a]), "ItemNotExist"],
    ["to break down a worn piece", breakDown(BagType.GodEquipEquiped, [worn(SWORD)[0].id]), "ParamError"],
  ])("in requests about magic equipment, the server refuses %s", (_case, sendRequest, refusal) => {
    expect(sendRequest).toThrow(refusal);
    expect([spare().length, worn(SWORD).length]).toEqual([6, 1]);
  });
});

test("more than a hundred pieces of magic equipment can be broken down at once", () => {
  const { hero, spare, give } = enter();
  // The same dust from 150 pieces has to arrive as one merged amount.
  const { reward } = hero.request("Bag_Decompose", { bagType: BagType.GodEquip, itemIds: give(RED, 150) });
  const [each] = hero.player.row("t_GodEquip", RED).decompose;
  expect([spare(), reward?.map(({ amount }) => Number(amount))]).toEqual([[], [150 * each.amount]]);
});

test("magic equipment can't be worn below its required level", () => {
  const { hero, give } = enter();
  // Pieces of the first stage have no level condition, so the test needs a higher one such as
  // `RED`.
  hero.request("Test_Cmd", { type: TestType.RoleLevel, value1: 1 });
  expect(() => hero.request("GodEquip_Wear", { itemId: give(RED)[0] })).toThrow("RoleLevelError");
});

test("before magic equipment is unlocked, no piece can be worn, and no light effect can be chosen that wasn't earned", () => {
  const { hero, give } = enter("oneHour");
  expect(() => hero.request("GodEquip_Wear", { itemId: give(RED)[0] })).toThrow("Common_NotOpen");
  const light = { appearanceType: AppearanceType.GodEquip1, appearanceId: 1 };
  expect(() => hero.request("Appearance_ChangeAppearance", light)).toThrow("Appearance_NotActive");
});

test.each([130, 150, 200, 300])(
  "in chapter %i, a player with normal progress gets about the planned attack from magic equipment",
  (chapter) => {
    const { hero } = enter();
    hero.inTransaction((player) => magic.fastForward?.(player, { chapter, level: 1 }));
    // Sums the attribute with id 1 over worn pieces and slot levels.
    const attack = [...(magic.attributes?.(hero.player) ?? [])].reduce(
      (sum, { id, value }) => sum + (id === 1 ? Number(value) : 0),
      0,
    );
    // 1 would be exactly as planned. The bounds leave room for random values and for the ranks and
    // levels by which `fastForward` stays behind.
    const share = attack / pointsOf("magicEquipment", chapter).attack;
    expect(share).toBeGreaterThan(0.55);
    expect(share).toBeLessThan(1.2);
  },
);

test("every magic skill of the catalogue belongs to a piece", () => {
  const given = new Set(magicPieces.flatMap(({ skillIds }) => skillIds));
  // A skill counts as used if at least one of its rows is on a piece; the result lists the skills
  // without any.
  expect(Object.entries(MAGIC_SKILLS).filter(([, rows]) => !rows.some(({ id }) => given.has(id)))).toEqual(
    [],
  );
});
