/*
 * Plays equipment requests through a ready-made player's session and compares replies, pushes,
 * attributes and owned amounts. Every test builds its own `TestWorld`, so nothing carries over
 * between tests, but within a test the requests build on each other and their order matters.
 */
import { expect, test } from "vitest";
import { attribute, EquipType, grant, itemAmount, itemsIn } from "#rules";
import { pointsOf, READY_MADE_PLAYERS } from "../../balance";
import { TestWorld } from "../../servers/testWorld";

/**
 * The level is added to these bases to get a gem's code: a level 3 ruby is 35103, and merging
 * raises the code by one.
 */
const RUBY = 35100;
const EMERALD = 35200;
const weapon = { type: EquipType.Attack, pos: 1 };

test.each(["tenMinutes", "oneHour", "everything"] as const)(
  "the equipment worn by the ready-made player %s gives about its planned share of HP",
  (account) => {
    const { wearEquip = {} } = new TestWorld().enter(account).baseData.equip ?? {};
    const life = Object.values(wearEquip).reduce((sum, { baseAttr }) => sum + (baseAttr?.[2]?.value ?? 0), 0);
    // The accepted range is wide because the quality and level of ready-made equipment are partly
    // random.
    const share = life / pointsOf("equipment", READY_MADE_PLAYERS[account].chapter).hp;
    expect(share).toBeGreaterThan(0.7);
    expect(share).toBeLessThan(1.2);
  },
);

test("equipment kept by any loadout can't be sold, and a sale that includes such a piece sells nothing", () => {
  const hero = new TestWorld().enter("everything");
  const worn = hero.baseData.equip?.wearEquip ?? {};
  const [waiting] = Object.values(hero.request("Furnace_GetEquip", {}).equipData);
  const attack = attribute(hero.player, "attack");
  hero.request("Equip_EquipSquad", { id: 2 });
  // The reply has to reach the client before the push, which replaces its list of unworn pieces.
  expect(hero.received.slice(-2)).toEqual(["reply", "Equip_ActivateEquip"]);
  expect(Object.keys(hero.last("Equip_ActivateEquip")?.equipData ?? {})).toHaveLength(11);
  expect(attribute(hero.player, "attack")).toBeLessThan(attack);
  // Each sale starts with a piece that could be sold alone. The second is kept by plan 1, repeats
  // the first, or is a name that plain objects inherit, which a careless lookup by key would find.
  for (const second of [worn[EquipType.Attack].uuid, waiting.uuid, "constructor"])
    expect(() => hero.request("Equip_EquipSell", { uuids: [waiting.uuid, second] })).toThrow("Equip_Equip");
  // This works only if the failed sales left the piece in place. It goes into plan 2, so plan 1
  // must come back unchanged.
  hero.request("Equip_EquipEquip", { id: waiting.id, type: 1 });
  expect(hero.request("Equip_EquipSquad", { id: 1 }).wearEquip).toEqual(worn);
  expect(() => hero.request("Equip_EquipSquad", { id: 4 })).toThrow("Equip_EquipNoSquads");
});

test("a gem fits only an unlocked hole of its type, returns to the bag when replaced, and is merged from lower levels", () => {
  const hero = new TestWorld().enter("oneHour");
  const give = (code: number, amount: number) =>
    hero.inTransaction((player) => grant(player, [itemAmount(code, amount)], "Test_Panel"));
  const dress = (code: number, pos = 1) => {
    const itemId = itemsIn(hero.player, "EquipGem").find((stack) => stack.code === code)?.id;
    return hero.request("Equip_DressGem", { ...weapon, pos, itemId });
  };
  give(EMERALD + 1, 1);
  expect(() => dress(EMERALD + 1)).toThrow("ParamError");
  expect(() => dress(EMERALD + 1, 2)).toThrow("EquipGem_LevelNotEnough");
  // Tops up to 12, whatever the player already had.
  give(RUBY + 1, 12 - hero.ownedAmount(RUBY + 1));
  give(RUBY + 3, 2);
  dress(RUBY + 1);
  // Counts the dressed gem, which has to come back when the level 3 ruby takes its hole.
  const small = hero.ownedAmount(RUBY + 1) + 1;
  dress(RUBY + 3);
  expect([hero.ownedAmount(RUBY + 1), hero.ownedAmount(RUBY + 3)]).toEqual([small, 1]);
  // Merging takes three gems. One is in the hole and one in the bag, so the third is made from 3 ×
  // 3 = 9 level 1 rubies.
  expect(hero.request("Equip_GemUpLevel", weapon).equipHole.gems?.[1].code).toBe(RUBY + 4);
  expect([hero.ownedAmount(RUBY + 1), hero.ownedAmount(RUBY + 3)]).toEqual([small - 9, 0]);
  expect(() => hero.request("Equip_GemUpLevel", weapon)).toThrow("EquipGem_ItemNotEnough");
  expect(hero.ownedAmount(RUBY + 1)).toBe(small - 9);
});

test("a reroll of an equipment slot's attributes keeps locked ones and charges for them, and at least one attribute must stay unlocked", () => {
  const hero = new TestWorld().enter("everything");
  const before = hero.baseData.equip?.equipHole?.[EquipType.Attack].washs ?? {};
  for (const pos of [1, 2, 3, 4]) hero.request("Equip_WashLock", { ...weapon, pos, lock: true });
  // Four of five attributes are locked by now; a fifth lock would leave nothing to reroll.
  expect(() => hero.request("Equip_WashLock", { ...weapon, pos: 5, lock: true })).toThrow(
    "EquipWash_CannotLockAll",
  );
  const held = [hero.ownedAmount("EquipWash"), hero.ownedAmount("EquipWashLock")];
  const { washs = {} } = hero.request("Equip_Wash", { type: EquipType.Attack }).equipHole;
  for (const pos of [1, 2, 3, 4]) expect(washs[pos]).toEqual({ ...before[pos], lock: true });
  // One rerolled attribute costs 10 stones, and four locked ones cost 8 locks.
  expect([held[0] - hero.ownedAmount("EquipWash"), held[1] - hero.ownedAmount("EquipWashLock")]).toEqual([
    10, 8,
  ]);
});
