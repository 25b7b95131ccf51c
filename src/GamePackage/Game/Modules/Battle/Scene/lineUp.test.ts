/*
 * Checks how heroes and pets take their places in a fight, replace one another, attack, and keep
 * or lose attributes and cooldowns. A test usually starts a fight with `started`, changes fighters
 * directly, lets time pass, and then compares their state or the calls that the game mode has
 * recorded. Pets come from a replaced getter of the local player, which has to be set before the
 * fight is created. HARMLESS is mixed into the mode's settings where the monsters must not disturb
 * the course of events.
 */
import { describe, expect, onTestFinished, test, vi } from "vitest";
import { Dispatcher } from "#core";
import { BattleLoseType, BattleType, DynamicConfigData, FightAttrType } from "#game";
import { sendLoginData } from "../../../../../../sandbox/servers/core/sendLoginData";
import { playing } from "../../../../../../tests/client";
import { BattleCampType, CharacterState } from "../Const/enums";
import type { Player } from "../Entity/Player";
import { PassiveRuleKind } from "../Skill/Collection/PassiveRuleKind";
import { BuffType } from "../Skill/skillEnums";
import { parseNumbers } from "../Skill/skillRows";
import { LocalPlayer } from "../Tools/LocalPlayer";
import {
  COMMON,
  fightRow,
  fightsIn,
  giveBuff,
  HARMLESS,
  inSlots,
  TestBattle,
  testBuff,
  withRows,
} from "../testing";

const client = playing("fresh");
const { started, beatWave } = fightsIn(client);
const { Left } = BattleCampType;

/**
 * Position in the argument list is the slot, and undefined leaves a slot empty. The getter is put
 * back when the calling test ends, so this must be called from within a test.
 */
function withPets(...ids: (number | undefined)[]) {
  const pets = vi.spyOn(LocalPlayer, "pets", "get").mockReturnValue(inSlots(ids));
  onTestFinished(() => pets.mockRestore());
}

describe("heroes on the field", () => {
  /** A running cooldown, and the rule that the first damage resets cooldowns. */
  function prepareFirstDamage(hero: Player) {
    hero.collectionSkillManager.triggerSubHpResetSkillCDNum = 0;
    // The third number is what `getSkillEndCDTime(7)` gives back: 9000 while the cooldown is
    // untouched, 0 once damage has reset it.
    hero.updateSkillCDData(7, [0, 0, 9000]);
  }

  async function killHero(arena: TestBattle, place = 0) {
    arena.heroes[place].onCrush();
    // The change of leader or line-up is checked only after this short pause. By then a fallen
    // hero has left the list, so a second call with place 0 hits the next one.
    await client.wait(0.1);
  }

  test("heroes stand in the slots of their line-up; if the leader falls the next one leads; when the last one falls, the fight is lost", async () => {
    // The entry -1 puts no hero on the field, yet its place stays reserved: the two heroes stand
    // in loader_player and loader_pet_5, not side by side.
    const lineUp = [[1], [-1], [1]] as const;
    withPets(Object.values(DynamicConfigData.t_Pet)[0].id);
    const arena = await started(
      { battleType: BattleType.Tower },
      { ...HARMLESS, getBattleHeros: () => [lineUp] },
    );
    // Taken before the first death, so the checks below can tell that this same object becomes
    // leader, target and master of the pet.
    const [, second] = arena.heroes;
    expect(arena.heroes.map(({ bornPoint }) => bornPoint)).toEqual(
      ["loader_player", "loader_pet_5"].map((slot) => arena.scene.slotOf(slot)),
    );
    await killHero(arena);
    expect([
      arena.scene.playerleader === second,
      arena.monsters[0].targetObj === second,
      arena.battle.petList.map(({ master }) => master === second),
      arena.isOver,
    ]).toEqual([true, true, [true], false]);
    await killHero(arena);
    expect(arena.callsOf("onHeroDead")).toHaveLength(2);
    // Two deaths, but one defeat: it is reported only when nobody is left to lead.
    expect(arena.callsOf("onBattleLose")).toEqual([[1, BattleLoseType.RoleDead, Left, []]]);
  });

  test("a follower moves again after its leader was stunned", async () => {
    const arena = await started(
      { battleType: BattleType.Tower },
      { ...HARMLESS, getBattleHeros: () => [[[1], [1]]] },
    );
    const [leader, follower] = arena.heroes;
    // Only the leader is stunned. The follower has to reach its own attack after that, instead of
    // staying where it stopped.
    giveBuff(leader, testBuff(BuffType.Benumb, [], { duration: 300 }));
    await client.until(() => follower.state === CharacterState.Attacking, "the follower to attack");
  });

  test("a fallen hero comes back as the hero of the next line-up", async () => {
    const arena = await started({}, { ...HARMLESS, getBattleHeros: () => [[[1]], [[2]]] });
    const [hero] = arena.heroes;
    await killHero(arena);
    // The same object lives on with full hit points as the hero of the second line-up. There is no
    // third one, so its next death ends the fight.
    expect([hero.isAlive, hero.getHp(), arena.isOver]).toEqual([true, hero.getMaxHp(), false]);
    await killHero(arena);
    expect(arena.isOver).toBe(true);
  });

  test("a hero attacks every 31 steps at one attack per second, also when hidden, and only targets within its range", async () => {
    const arena = await started();
    const [hero] = arena.heroes;
    const [monster] = arena.monsters;
    await client.until(() => hero.skinObj?.isLoadComplete());
    hero.attackCd = 0;
    hero.setAttr(FightAttrType.finalAttackSpeed, 10_000);
    // The monster has to stay where the test puts it, or it would walk into range by itself.
    monster.setAttr(FightAttrType.moveSpeed, 0);
    const attack = vi.spyOn(hero, "onUseSkill");
    // Just 0.01 out of range, which must prevent an attack for two whole seconds. The step of 1 to
    // the left further down brings the monster 0.99 inside.
    monster.x = hero.x + hero.AttackRange + 0.01;
    arena.step(2);
    expect(attack).not.toHaveBeenCalled();
    monster.x--;
    const blows: number[] = [];
    // The 155 steps are five periods of 31, so exactly five blows fit wherever the first one
    // falls: with the first at step 1, the fifth is at 125 and a sixth would come at 156.
    for (let step = 1; step <= 155; step++) {
      // Hidden from step 70 on. The last blow falls at step 125 or later, so the rhythm is
      // measured across the change from visible to hidden.
      arena.view.visible = step < 70;
      attack.mockClear();
      arena.step(0.03);
      if (attack.mock.calls.length > 0) blows.push(step);
    }
    const [first] = blows;
    expect(blows).toEqual([0, 31, 62, 93, 124].map((later) => first + later));
  });

  test.each([
    [BattleType.Chapter, true],
    [BattleType.Boss, false],
  ])(
    "a fighter who has left the field of a fight of type %d makes the fight restart: %s",
    async (battleType, begins) => {
      const arena = await started({ battleType });
      // With no monster left, only the hero's position can decide whether the fight restarts.
      arena.scene.clearAllMonster();
      arena.heroes[0].x = 720;
      arena.step(0.07);
      expect(arena.callsOf("onBattleExceptional").length > 0).toBe(begins);
    },
  );

  test("a floating word isn't reported as damage, and doesn't use up the cooldown reset of the first damage", async () => {
    const arena = await started();
    const [hero] = arena.heroes;
    prepareFirstDamage(hero);
    // Empties the recorded list in place, so that only calls caused by the buff can show up in it.
    arena.calls.length = 0;
    giveBuff(hero, testBuff(BuffType.KnockFly, [0]));
    expect([arena.calls, hero.getSkillEndCDTime(7), client.text()]).toEqual([
      [],
      9000,
      expect.stringContaining("击晕"),
    ]);
    hero.subHp("1");
    expect(hero.getSkillEndCDTime(7)).toBe(0);
    hero.addHp("1");
    // One point was lost and one is healed, so the reported hit points are back at the maximum.
    expect(arena.callsOf("onChangeHeroHp").at(-1)?.[2]).toBe(hero.getMaxHp());
  });

  test("the first damage ends all cooldowns once per fight", async () => {
    const arena = await started();
    // Sets a new cooldown on each call, so true means that this wound left it running. The heroes
    // are read again each time, as a restart may bring other ones.
    const coolsAfterWound = () => {
      const [hero] = arena.heroes;
      prepareFirstDamage(hero);
      hero.subHp("1");
      return hero.getSkillEndCDTime(7) > 0;
    };
    expect([coolsAfterWound(), coolsAfterWound()]).toEqual([false, true]);
    arena.scene.restart();
    expect(coolsAfterWound()).toBe(false);
  });

  test("heroes get the player's new attributes; a new career restarts the wave, but not a fight that is decided", async () => {
    const arena = await started();
    const before = Number(arena.heroes[0].getMaxHp());
    await client.command("AddAttr", FightAttrType.hp, 1000);
    // At least 1000 more, not exactly, since other bonuses may enlarge the added hit points.
    expect(Number(arena.heroes[0].getMaxHp())).toBeGreaterThanOrEqual(before + 1000);
    Dispatcher.dispatchEvent("Battle_Change_Role");
    await beatWave(arena);
    Dispatcher.dispatchEvent("Battle_Change_Role");
    // The first change of career accounts for the second start of the wave. The change after the
    // victory must not add a third.
    expect([arena.callsOf("onBatchStart").length, arena.battle.isGameEnd]).toEqual([2, true]);
  });

  test("a pet that can't take part leaves its slot empty; the best pet of each tag gives its squad skill", async () => {
    const { monsterSkill } = DynamicConfigData.t_monster[COMMON];
    const row = {
      model: "fox",
      scale: 35,
      skill: monsterSkill,
      squadSkill: monsterSkill,
      attSpeed: 100,
      attPara: 1,
      levelPara: 0,
    };
    withRows({ t_Pet: { 1: { ...row, tag: [3], quality: 4 }, 2: { ...row, tag: [3], quality: 4 } } });
    // The gaps take no loader, but a pet that is refused keeps its own one empty. Of the three
    // pets the second, in slot 3, can't take part, so the others stand in loader_pet_1 and
    // loader_pet_3.
    withPets(1, undefined, 1, undefined, 2);
    const arena = new TestBattle(fightRow(), { isOpenPetPos: (slot) => slot !== 3 });
    const casts = vi.spyOn(arena.scene.skillUtil, "playSkill");
    arena.scene.start();
    expect(arena.battle.petList.map(({ position }) => position)).toEqual(
      [1, 3].map((slot) => arena.scene.slotOf(`loader_pet_${slot}`)),
    );
    // Both pets have tag 3 and quality 4, so one skill is cast for the tag, and the tie goes to
    // the pet of order 1.
    expect(casts.mock.calls.map(([, caster]) => caster.entityOrder)).toEqual([1]);
  });
});

test("the login data after a reconnect change neither a hero nor the skills learned in this fight", async () => {
  const { t_MountCopySkill, t_skill } = DynamicConfigData;
  const arena = await started();
  const [hero] = arena.heroes;
  for (const { skillId } of Object.values(t_MountCopySkill)) arena.scene.learnSkill(hero, t_skill[skillId]);
  const { roleAttackTimesAddHurt: taught } = hero.collectionSkillManager;
  client.onServer((player) => sendLoginData(player));
  await client.wait(0.5);
  // Checked after the login data have arrived: `taught` may be the very list the hero still uses,
  // so its length would reveal skills that were removed or added twice in place.
  expect(taught).toHaveLength(1);
  expect([arena.heroes[0] === hero, hero.collectionSkillManager.roleAttackTimesAddHurt]).toEqual([
    true,
    taught,
  ]);
});

test("a pet's passive rule for its hero survives a change of treasures, and passes to the next leader", async () => {
  const { t_Pet, t_skill } = DynamicConfigData;
  const giver = Object.values(t_Pet).find(
    ({ squadSkill }) => t_skill[squadSkill].trigger === PassiveRuleKind.AlikePetsGiveAttribute,
  );
  // The second number of the rule's parameters is the id of the attribute that it raises.
  const [, attribute] = parseNumbers(t_skill[giver?.squadSkill ?? 0].triggerPara);
  withPets(giver?.id);
  const twoHeroes = { ...HARMLESS, getBattleHeros: () => [[[1], [1]]] as const };
  const arena = await started({ battleType: BattleType.Tower }, twoHeroes);
  const [hero, follower] = arena.heroes;
  // Leader and follower are read at the same moment. The leader's higher value shows that the rule
  // works for him alone, and the follower has to reach that value once he leads.
  const [before, without] = [hero, follower].map((one) => one.attr(attribute));
  Dispatcher.dispatchEvent("Battle_Change_Collection");
  expect(before).toBeGreaterThan(without);
  expect(hero.attr(attribute)).toBe(before);
  hero.onCrush();
  await client.wait(0.1);
  expect(follower.attr(attribute)).toBe(before);
});
