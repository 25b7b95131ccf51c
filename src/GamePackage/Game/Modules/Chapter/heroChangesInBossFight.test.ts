/*
 * Checks that the hero in a running chapter battle keeps up with changes made to the character: a
 * new sex must not reset the fight, and newly equipped skills must reach the hero.
 */
import { expect, test } from "vitest";
import { FightAttrType, ModelManager, SexType } from "#game";
import { playing } from "../../../../../tests/client";
import { chapterBattle, loseFight, meetBoss } from "./testing";

const client = playing("everything");

test("changing the character's sex during a boss fight keeps the lost HP and the bonuses of treasures and companions", async () => {
  const scene = await meetBoss(client);
  const { hurtReduce, stun } = FightAttrType;
  // Looks up `scene.playerleader` at each call, so that the second reading comes from whichever
  // hero is in the scene after the change.
  const gifts = () => [stun, hurtReduce].map((id) => Number(scene.playerleader!.attr(id)));
  const isWounded = () => scene.playerleader!.getHp() !== scene.playerleader!.getMaxHp();
  // HP are strings, and `BigInt` halves them without the rounding of floating-point numbers: of
  // "101", 50 are lost.
  scene.playerleader!.subHp(String(BigInt(scene.playerleader!.getMaxHp()) / 2n));
  const before = gifts();
  const other = ModelManager.PlayerModel.sex === SexType.Male ? SexType.Female : SexType.Male;
  ModelManager.PlayerModel.reqModifySex(other, () => {});
  await client.wait(1);
  expect([gifts(), isWounded()]).toEqual([before, true]);
});

test("while waiting for the next boss challenge, the hero uses the skills that are equipped now", async () => {
  await client.enterNew("everything");
  await meetBoss(client);
  await loseFight(client);
  await client.wait(8);
  const scene = await chapterBattle(client);
  ModelManager.SkillEquipModel.reqSkillEquip(0, 0);
  await client.wait(1);
  const cast = Object.values(scene.playerleader!.equipSkills).map((skill) => skill?.id);
  expect(cast).toEqual(Object.values(ModelManager.SkillEquipModel.skillEquip).map(({ id }) => id));
});
