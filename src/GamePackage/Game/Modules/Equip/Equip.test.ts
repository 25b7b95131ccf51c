/*
 * Checks the equipment model through a playing client. One test compares two power estimates
 * directly; the other taps through the equipment window and then asks the model which piece is
 * worn.
 */
import { expect, test } from "vitest";
import { EquipType, FightAttrType, ModelManager } from "#game";
import { playing } from "../../../../../tests/client";

const client = playing("oneHour");
const SWORD = 20100;
/**
 * A function, so each use reads the model that `ModelManager` holds at that moment, also after
 * `enterNew`.
 */
const model = () => ModelManager.EquipModel;

test("a piece's estimated power includes what its attack speed adds to the player's other attack", async () => {
  const piece = (speed: number) => ({
    id: SWORD + 1,
    type: EquipType.Attack,
    level: 1,
    baseAttr: {
      [FightAttrType.attack]: { id: FightAttrType.attack, value: 2000 },
      [FightAttrType.attackSpeed]: { id: FightAttrType.attackSpeed, value: speed },
    },
  });
  const { PlayerRoleModel: role } = ModelManager;
  const others = Number(role.getAttrValue(FightAttrType.attack)) - 2000;
  // Both pieces have 2000 attack, so only the speed differs. If `others` is 50,000, the expected
  // gain is 500.
  const gain = model().getEquipFightPoint(piece(1000)) - model().getEquipFightPoint(piece(0));
  expect(Math.abs(gain - others / 100)).toBeLessThanOrEqual(1);
});

test("if two swords have the same code, the one chosen in the list is worn", async () => {
  await client.enterNew("fresh");
  await client.command("Chapters", 60);
  for (const _sword of [1, 2]) await client.command("Equip", 1, SWORD + 5);
  const [, second] = model().getEquipTempList();
  await client.goHome();
  await client.open("EquipView");
  await client.tap("EquipView", "win.list_equip.1");
  await client.tap("EquipView", "win.btn_equip");
  await client.wait(0.5);
  expect(model().getWearEquipByType(EquipType.Attack)?.uuid).toBe(second.uuid);
});
