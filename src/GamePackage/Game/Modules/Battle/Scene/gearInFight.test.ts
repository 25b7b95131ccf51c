/** `skillsHaveEffect.test.ts` checks what the skills of treasures, pets and equipment do. */
import { afterEach, expect, test, vi } from "vitest";
import { Dispatcher } from "#core";
import { DynamicConfigData, FightAttrType, ModelManager } from "#game";
import { playing } from "../../../../../../tests/client";
import { chapterBattle } from "../../Chapter/testing";
import { DamageType } from "../Const/enums";
import { Monster } from "../Entity/Monster";
import { CollectionSkillUtil } from "../Skill/Collection/CollectionSkillUtil";
import { SkillUtil } from "../Skill/SkillUtil";

const client = playing("everything");
/** Arguments of the test command "Equip". */
const [BY_CODE, SWORD] = [1, 20_103];
// The spies sit on prototypes, so they would otherwise go on recording in the tests that follow.
afterEach(() => vi.restoreAllMocks());

/** A paused fight doesn't end, so its hero isn't replaced. */
async function pausedHero() {
  const scene = await chapterBattle(client);
  // The condition's value is the leader itself, so `until` hands back the hero as soon as a
  // monster is queued as well.
  const hero = await client.until(
    () => scene.battleUtil.monsterQueue.getObjCount() > 0 && scene.playerleader,
  );
  scene.pause();
  return hero;
}

test("each senior mount, hidden weapon and back decoration shows its skeleton and gives the skill for its stars", async () => {
  const { t_MountSeniorAttr, t_HiddenWeaponsSeniorAttr, t_BackSeniorAttr } = DynamicConfigData;
  const { MountModel, HiddenWeaponsModel, BackDecorationModel, PlayerRoleModel } = ModelManager;
  const hero = await pausedHero();
  for (const [model, stars, part] of [
    [MountModel, t_MountSeniorAttr, "mount"],
    [HiddenWeaponsModel, t_HiddenWeaponsSeniorAttr, "hiddenWeapon"],
    [BackDecorationModel, t_BackSeniorAttr, "backDecoration"],
  ] as const)
    for (const id of Object.keys(stars).map(Number)) {
      model.reqEquip(PlayerRoleModel.roleInfo.id, id);
      // The slash and the end anchor make the whole last part of the path count: model 1 doesn't
      // match a path that ends in /11 or /12.
      const path = new RegExp(`/${model.getModelConfigs()[id].model}$`);
      await client.until(() => hero.figure[part]?.getSpinePath().match(path), `the figure of ${part} ${id}`);
      // The skills of all items and star rows of this kind. Narrowing the bag to them leaves out
      // skills from other gear, while a skill left behind by the item worn before still makes the
      // comparison fail.
      const ofAll = Object.values(stars).flatMap((rows) =>
        Object.values(rows).flatMap(({ skillId }) => skillId),
      );
      const held = hero.skillBag.map(([skillId]) => skillId).filter((skillId) => ofAll.includes(skillId));
      // Without a star row the expected value is undefined, which even an empty list doesn't
      // equal, so an item that wasn't put on can't pass.
      expect(held).toEqual(model.wornStarRow?.skillId);
    }
});

test("the emblem of a career's last stage is shown only without a back decoration", async () => {
  const hero = await pausedHero();
  const emblem = () => hero.skinObj?.getNodeForSlot("emblem")?.attachment;
  await client.until(() => hero.figure.backDecoration);
  // Null means that the slot exists and is empty. If the skeleton or the slot were missing, the
  // optional chain would give undefined and the check would fail.
  expect(emblem()).toBeNull();
  // Called without an argument, this leaves the hero without a decoration; the emblem has to
  // appear at once, as nothing waits in between.
  hero.addBackDecoration();
  expect(emblem()).toBe("emblem");
});

test("each treasure applies its passive rule at the treasure's level", async () => {
  const { CollectionModel: model } = ModelManager;
  const hero = await pausedHero();
  // The spy only records; the rule is still applied, and calls from any instance are seen.
  const applied = vi.spyOn(CollectionSkillUtil.prototype, "apply");
  for (const { id, itemId, skill, MainType } of Object.values(DynamicConfigData.t_CollectionSkill)) {
    if (!model.getCollectLevel(id)) await client.give(itemId);
    // Forgets the calls made for earlier treasures and by the gift, so the check below sees only
    // what equipping this one sets off.
    applied.mockClear();
    model.reqCollectEquip(model.currentSquadId, "", id, MainType);
    await client.wait(0.1);
    // A call for another fighter becomes false, which can never equal the pair of skill and level.
    const given = applied.mock.calls.map(([fighter, row, level]) => fighter === hero && [row.skillId, level]);
    expect(given).toContainEqual([skill, model.getCollectLevel(id)]);
  }
});

test("each pet follows the hero and applies its passive rule", async () => {
  const { PetModel: model } = ModelManager;
  const hero = await pausedHero();
  const applied = vi.spyOn(CollectionSkillUtil.prototype, "apply");
  const cast = vi.spyOn(SkillUtil.prototype, "playSkill");
  // Pet id 0 empties a slot. The squad has to be empty first, because the check below expects
  // exactly one pet on the field.
  for (const { pos } of Object.values(model.petEquip)) model.reqPetEquip(0, pos);
  for (const { id, itemId, squadSkill } of Object.values(DynamicConfigData.t_Pet)) {
    if (!model.getPetLevel(id)) await client.give(itemId);
    model.reqPetEquip(id, 0);
    await client.wait(0.1);
    expect(hero.battleUtil.petList.map((pet) => [pet.entityId, pet.master === hero])).toEqual([[id, true]]);
    // A squad skill may arrive in either of two ways: as a rule, with its row as the second
    // argument of `apply`, or as a cast, with its row as the third argument of `playSkill`.
    const rows = [...applied.mock.calls.map(([, row]) => row), ...cast.mock.calls.map(([, , row]) => row)];
    expect(rows.map(({ skillId }) => skillId)).toContain(squadSkill);
  }
});

test("each spirit adds its attribute", async () => {
  const { WarriorSpiritModel: model } = ModelManager;
  const all = () => model.recordsOf(model.getAllCellUidList(true));
  const hero = await pausedHero();
  for (const { id } of Object.values(DynamicConfigData.t_WarriorSpiritType)) {
    await client.give(id);
    // Takes off the worn spirits, including one that the gift may have put on, so that `before` is
    // measured without the share of the spirit under test.
    for (const record of all()) model.reqDown(record);
    await client.wait(0.1);
    const [spirit] = all().filter((record) => record.id === id);
    // Only the last attribute in the list for the spirit's level is compared.
    const [attribute] = model.getLvAttrList(id, spirit.lv).slice(-1);
    const before = hero.attr(attribute.id);
    model.reqUp(spirit);
    await client.wait(0.1);
    expect(hero.attr(attribute.id) - before).toBe(attribute.value);
  }
});

/**
 * Gives the damage of the next ordinary, non-critical hit on a monster. Other damage types and
 * critical hits are skipped, since they could differ from a plain attack even if the hero hadn't
 * grown.
 */
async function nextHitDamage() {
  const hits = vi.spyOn(Monster.prototype, "subHp");
  // Ignore attacks that may have started before the hero became stronger.
  await client.wait(0.5);
  hits.mockClear();
  const [damage] = await client.until(() =>
    hits.mock.calls.find(([, type, , , context]) => type === DamageType.Ordinary && !context?.isCrit),
  );
  return Number(damage);
}

test.each<[string, () => Promise<unknown>]>([
  [
    "training attack",
    async () => {
      await client.give("Gold", 10_000);
      Dispatcher.dispatchEvent("Attr_Guide_CLick", FightAttrType.attack);
      await client.wait(0.5);
      await client.tap("MainUIView", "trainPanel.training.attUpItem_1.btn_upgrade");
    },
  ],
  [
    "wearing better equipment",
    async () => {
      await client.command("Equip", BY_CODE, SWORD);
      await client.open("EquipComparisonView");
      await client.tap("EquipComparisonView", "btnReplace");
    },
  ],
])("%s increases the damage in the running fight", async (what, grow) => {
  // The titles have 15 and 24 characters, so the cases enter as fresh15 and fresh24, and what one
  // gains doesn't strengthen the other's hero.
  await client.enter(`fresh${what.length}`);
  const { playerleader: hero } = await chapterBattle(client);
  const before = await nextHitDamage();
  await grow();
  expect(await nextHitDamage()).toBeGreaterThan(before);
  // This is the hero object from before the growth: it must have become stronger within the fight,
  // without dying.
  expect(hero?.isAlive).toBe(true);
});
