/*
 * Checks the damage formulas first, then what a hit does to the fighter that takes it. Each test
 * builds fighters in a fresh arena, calls calculateDamageValue() or subHp(), and compares hit
 * points, buffs or the floating words collected in `harms`. Ratios are in ten-thousandths, so 5000
 * is a half. Unless a test sets other values, fighters have 1000 hit points.
 */
import { beforeEach, describe, expect, test, vi } from "vitest";
import { Dispatcher } from "#core";
import { FightAttrType as Attr } from "#game";
import { playing } from "../../../../../../tests/client";
import { CharacterState, DamageType, FightType, FlyTextKind } from "../Const/enums";
import { BuffType, DamageFormula, SkillTrigger, SkillType } from "../Skill/skillEnums";
import {
  type Attributes,
  fightRow,
  giveBuff,
  TestBattle,
  testBuff,
  testSkill,
  withChance,
  withRows,
} from "../testing";
import { MultipleMonster } from "./MultipleMonster";

playing("fresh");
let arena: TestBattle;
beforeEach(() => {
  arena = new TestBattle();
});

/**
 * As a chance this is 100%, so no test that uses it depends on a random draw.
 */
const ALWAYS = 10_000;
/**
 * The skill finds its trigger by id, so the row must be in the table before the skill is used.
 */
const withTrigger = (trigger2: SkillTrigger, ...triggerPara2: number[]) => {
  withRows({ t_SkillTrigger: { 1: { id: 1, trigger2, triggerPara2 } } });
  return testSkill({ triggerId: "[1]" });
};

describe("how damage is calculated", () => {
  const { Ordinary, Use, Automatic, Pelt, BeaBack } = DamageType;
  const crit = { crit: ALWAYS, critDamage: 15_000 };

  // The base case is (1000 - 300) × 1.5 = 1050. A bonus of 20% less a reduction of 5% gives
  // 1207.5, cut to 1207. The factor 20,000 / 30,000 is cut to 0.666, which gives 699.3 and so 699;
  // rounded to 0.667 it would give 700. The combo's 280 equals 700 × 0.5 × 0.8.
  test.each<[string, DamageType, Attributes, Attributes, string]>([
    ["damage of a cast skill", Use, {}, {}, "1050"],
    [
      "a damage bonus minus a reduction; the result is rounded down once",
      Use,
      { hurtAdd: 2000 },
      { hurtReduce: 500 },
      "1207",
    ],
    ["after any reduction a hundredth of the damage remains", Use, {}, { hurtReduce: 20_000 }, "10"],
    ["without a coefficient the damage is 1", Use, { skillCoefficient: 0 }, {}, "1"],
    ["with a defence above the attack, 1 of the attack remains", Use, {}, { finalDefense: 5000 }, "1"],
    [
      "a critical skill adds the damage of a second hit",
      Use,
      { skillCrit: ALWAYS, skillCritHurt: 5000, attackCoefficient: 10_000 },
      {},
      "2100",
    ],
    ["more damage for critical skills, but no chance of one", Use, { skillCritHurt: 5000 }, {}, "1050"],
    ["damage of a critical hit", Ordinary, crit, { resistCritHit: 5000 }, "1575"],
    ["a critical hit whose chance is fully resisted", Ordinary, crit, { resistCrit: ALWAYS }, "1050"],
    ["a critical hit whose damage is reduced to half", Ordinary, crit, { resistCritHit: 30_000 }, "525"],
    [
      "the factor of a critical hit has three decimals",
      Ordinary,
      { ...crit, critDamage: 20_000 },
      { resistCritHit: 30_000 },
      "699",
    ],
    ["damage of an automatic skill", Automatic, { inbornSkillDamageAdd: 2000 }, {}, "1260"],
    ["a combo has its own coefficient", Pelt, { PeltCoefficient: 5000 }, { PeltReduceHit: 2000 }, "280"],
    [
      "a fully resisted counter-attack",
      BeaBack,
      { beaBackCoefficient: 10_000 },
      { beaBackReduceHit: 12_000 },
      "1",
    ],
    [
      "attributes that count only against bosses, on a common monster",
      Use,
      { bossDamage: 5000 },
      { bossReduceHit: 5000 },
      "1050",
    ],
  ])("the damage formula: %s", (_case, type, own, theirs, damage) => {
    const attacker = arena.hero({ finalAttack: 1000, skillCoefficient: 10_000, ...own });
    const target = arena.monster({ finalDefense: 300, ...theirs });
    // The result is a pair: whether the hit is critical, then the damage as a string.
    expect(attacker.calculateDamageValue(type, target, testSkill({ initialDamage: 15_000 }), 1)[1]).toBe(
      damage,
    );
  });

  // The boss bonus and reduction give 1.5 × 0.8 = 1.2, and a normal fight multiplies this by
  // another 1.5. Between players 1,200,000 shrinks to a ten-thousandth, 120, and the bonus of 10%
  // makes it 132. A reduction of 12,000 gives the same result, so a ten-thousandth is the least
  // that remains.
  test.each([
    [FightType.Normal, 9999, "1800000"],
    [FightType.Special, 9999, "1200000"],
    [FightType.Pvp, 9999, "132"],
    [FightType.Pvp, 12_000, "132"],
  ])(
    "damage in a fight of type %d to a boss with a reduction of %d for fights between players",
    (fightType, pvpReduce, damage) => {
      arena.scene.setBattleConfig(fightRow({ fightType }));
      const attacker = arena.hero({
        finalAttack: 1e6,
        normalDamageAdd: 5000,
        pvpDefBuff: 1000,
        bossDamage: 5000,
      });
      const boss = arena.monster({ pvpReduce, bossReduceHit: 2000 }, { isBoss: true });
      expect(attacker.calculateDamageValue(Ordinary, boss, testSkill(), 1)[1]).toBe(damage);
    },
  );

  test("a career's skill uses its caster's level, any other skill the level of the cast", () => {
    const hero = Object.assign(arena.hero({ finalAttack: 1000, skillCoefficient: 10_000 }), { level: 11 });
    // Each level above the first adds 10%: level 11 gives 1000 × 2, level 3 gives 1000 × 1.2. The
    // two ids lie on either side of the limit for career skills.
    const damage = (skillId: number) =>
      hero.calculateDamageValue(Use, undefined, testSkill({ skillId, upgradeDamage: 1000 }), 3)[1];
    expect([damage(199_999), damage(200_000)]).toEqual(["2000", "1200"]);
  });

  test("a pet's damage grows until level 100, and pets with a matching tag strengthen a skill up to a limit", () => {
    const hero = arena.hero({ finalAttack: 1000, skillCoefficient: 10_000 });
    const pets = [1, 100, 150].map((level) => arena.pet(hero, { tag: [4, 5] }, level));
    // Between level 1 and level 100 the damage rises by 10 per level: 500 + 99 × 10 = 1490. Level
    // 150 counts as 100.
    expect(pets.map((pet) => pet.calculateDamageValue(Use, undefined, testSkill(), 1)[1])).toEqual([
      "500",
      "1490",
      "1490",
    ]);
    const skill = withTrigger(SkillTrigger.PetTagBonus, 1000, 2500, 4, 5);
    // Three pets at 1000 each would add 30%, but the second parameter limits the bonus to 25%.
    expect(hero.calculateDamageValue(Use, undefined, skill, 1)[1]).toBe("1250");
    const addHurtList = [{ formula: DamageFormula.FixedSkill, initialDamage: 5000 }];
    // The ordinary hit deals 1000. The extra one takes half of the attack of the hero and his
    // three pets together, 4000 / 2 = 2000.
    expect(hero.calculateDamageValue(Ordinary, undefined, testSkill(), 1, { addHurtList })[1]).toBe("3000");
    // Poison given by a pet deals a share of the attack of all pets.
    const options = { initialDamage: 1000, addAllPetAtt: true };
    const [{ attributeManager }] = pets;
    expect(
      attributeManager.fixedSkillDamageValue(FightType.None, pets[0], undefined, undefined, 0, options)[1],
    ).toBe("300");
  });

  test("damage by a share of the target's hit points is at most a fifth of the attacker's hit points", () => {
    const hero = arena.hero({ finalAttack: 1, finalHp: 1e9 });
    giveBuff(hero, testBuff(BuffType.Recover_Hp_Probability, [ALWAYS, 500]));
    // The buff asks for 5% of 1e12, which is far above a fifth of the attacker's 1e9. So
    // 200,000,000 are added to the ordinary damage of 1.
    expect(hero.calculateDamageValue(Ordinary, arena.monster({ finalHp: 1e12 }), testSkill(), 1)[1]).toBe(
      "200000001",
    );
  });

  test("combos and counter-attacks are reported as floating words that change no hit points", () => {
    const hero = arena.hero();
    for (const type of [Pelt, BeaBack]) hero.calculateDamageValue(type, undefined, testSkill(), 1);
    // The amount is empty because these words only announce the kind of attack.
    expect(hero.harms).toEqual(
      [FlyTextKind.Combo, FlyTextKind.Counter].map((kind) => ({ amount: "", kind, isNotice: true })),
    );
  });
});

describe("what a hit does", () => {
  test("a hit doesn't harm an invincible fighter", () => {
    const hero = arena.hero();
    giveBuff(hero, testBuff(BuffType.Invincible));
    // The blocked hit returns false, yet its full amount is still reported as a notice.
    expect([hero.subHp("500"), hero.getHp()]).toEqual([false, "1000"]);
    expect(hero.harms).toEqual([{ amount: "500", kind: FlyTextKind.Invincible, isNotice: true }]);
  });

  test("a hit doesn't land if the attacker dies during the attack animation", () => {
    const monster = arena.monster();
    const blow = vi.spyOn(monster, "onUseSkill");
    monster.strikeAfter(0.06, 1);
    monster.stateMachine.setState(CharacterState.Dead);
    arena.step(0.06);
    // The monster is still valid at this point, so it is the dead state that stops the blow, not a
    // missing object.
    expect([monster.isValid, blow.mock.calls]).toEqual([true, []]);
  });

  test("a hit has no effect on a dead fighter, nor with a damage of 0", () => {
    const fighters = [arena.monster(), arena.hero()];
    fighters[0].stateMachine.setState(CharacterState.Dead);
    expect([fighters[0].subHp("5"), fighters[1].subHp("0")]).toEqual([false, false]);
    // Neither case may leave a floating word.
    expect(fighters.map(({ harms }) => harms)).toEqual([[], []]);
  });

  // The chance to dodge is dodge minus accuracy: 4000 - 500 gives 0.35, so a draw of 0.34 misses
  // and 0.36 lands. For 9000 - 500 the chance stops at 0.8 instead of 0.85. A skill lands even at
  // a draw of 0, so it can't be dodged.
  test.each([
    [SkillType.NormalAttack, 4000, 0.34, false],
    [SkillType.NormalAttack, 4000, 0.36, true],
    [SkillType.NormalAttack, 9000, 0.79, false],
    [SkillType.NormalAttack, 9000, 0.81, true],
    [SkillType.Skill, 9000, 0, true],
  ])(
    "a hit of skill type %d with an accuracy of 500 against a dodge of %d lands at a draw of %d: %s",
    (skillType, dodge, draw, lands) => {
      withChance(() => draw);
      const [hero, attacker] = [arena.hero({ dodge }), arena.monster({ hit: 500 })];
      expect(hero.subHp("1", undefined, undefined, testSkill({ skillType }), { attacker })).toBe(lands);
      expect(hero.harms.map(({ kind }) => kind)).toEqual([lands ? FlyTextKind.Plain : FlyTextKind.Dodged]);
    },
  );

  test("a hit deals extra damage to weak targets only if it comes from an active skill", () => {
    const attacker = arena.hero();
    attacker.collectionSkillManager.triggerDataByHurt = { threshold: 4000, bonus: 5000 };
    const lostTo = (type: DamageType, activeSkill: number) => {
      const weak = arena.monster();
      // 400 of 1000 is exactly the threshold of 4000, which already counts as weak.
      weak.hpObj?.setHp("400");
      weak.subHp("100", type, undefined, testSkill({ activeSkill }), { attacker });
      return 400 - Number(weak.getHp());
    };
    // The bonus of a half turns 100 into 150, but only if both the damage type and the skill row
    // mark an active skill.
    expect([lostTo(DamageType.Use, 1), lostTo(DamageType.Use, 0), lostTo(DamageType.Ordinary, 1)]).toEqual([
      150, 100, 100,
    ]);
  });

  test("a hit uses up shields by ascending buff id, and is reported with its full damage", () => {
    const hero = arena.hero();
    // The buff with the higher id is given first, so the test fails if shields are used in the
    // order in which they were added.
    giveBuff(hero, testBuff(BuffType.Shield, [4000], { buffId: 9 }));
    giveBuff(hero, testBuff(BuffType.Shield, [3000], { buffId: 7 }));
    hero.subHp("500");
    // The shields hold 400 and 300. The hit of 500 empties buff 7 and takes 200 from buff 9, which
    // keeps 200.
    expect([hero.hasBuff(7), hero.attributeManager.getShield(), hero.getHp(), hero.harms[0].amount]).toEqual([
      false,
      "200",
      "1000",
      "500",
    ]);
    // Takes exactly what is left: the empty shield disappears and no hit point is lost.
    hero.subHp("200");
    expect([hero.hasBuff(9), hero.getHp()]).toEqual([false, "1000"]);
  });

  // 300 of 1000 is 3000, which reaches the threshold of 2000 and is halved to 150. 40 is only 400,
  // below both thresholds. With a limit of 100 the halved 150 is cut to 100; limiting first and
  // then halving would leave 950.
  test.each([
    ["300", undefined, "850"],
    ["40", undefined, "960"],
    ["300", "100", "900"],
  ])(
    "a hit of %s is reduced by the highest parry threshold that it reaches, then capped at %s",
    (amount, hurtLimit, left) => {
      const hero = arena.hero();
      Object.assign(hero.collectionSkillManager, { hurtLimit }).hurtParry.set(500, 1000).set(2000, 5000);
      hero.subHp(amount);
      expect(hero.getHp()).toBe(left);
    },
  );

  test("a lethal hit leaves one hit point if there is a skill that reacts to death, even if that skill fails", () => {
    const hero = arena.hero();
    // With a chance of 0 the skill never succeeds, yet the hero is still saved once. The second
    // lethal hit kills him.
    hero.collectionSkillManager.hurtUseSkill.set(DamageType.Deadly, [{ skillId: 1, count: 1, chance: 0 }]);
    const left = (amount: string) => hero.subHp(amount) && hero.getHp();
    expect(["300", "5000", "5000"].map(left)).toEqual(["700", "1", "0"]);
  });

  test("an instant kill works only on monsters that allow it", () => {
    const skill = withTrigger(SkillTrigger.Seckill, ALWAYS);
    const monsters = [true, false].map((isCrush) => arena.monster({}, { isCrush }));
    for (const monster of monsters) monster.subHp("1", DamageType.Use, undefined, skill);
    expect(monsters.map((monster) => monster.getHp())).toEqual(["0", "999"]);
    // The monster is already dead, so crushing it again must not report a second harm.
    monsters[0].onCrush();
    expect(monsters[0].harms).toHaveLength(1);
  });

  test("a hit triggers the last-resort buff even if the hero is out of sight", () => {
    const hero = Object.assign(arena.hero(), { x: 900 });
    const cast = vi.spyOn(hero, "cast").mockReturnValue();
    // The first hit leaves 300 of 1000, exactly the 3000 of the buff, and the buff stays. The next
    // hit uses it up and casts skill 77 once.
    const { buffId } = giveBuff(hero, testBuff(BuffType.Invincible_Ex1, [3000, 77]));
    hero.subHp("700", DamageType.Use, undefined, testSkill());
    expect(hero.hasBuff(buffId)).toBe(true);
    hero.subHp("1", DamageType.Use, undefined, testSkill());
    expect([hero.hasBuff(buffId), cast.mock.calls]).toEqual([false, [[77]]]);
  });

  test("after a hit the lost part of the health bar stays visible for a moment, even if another hit follows", () => {
    const { hpObj: bar } = arena.hero();
    bar?.subHp("200");
    bar?.onUpdate(0.1);
    bar?.subHp("300");
    bar?.onUpdate(0.09);
    // 0.19 seconds after the first hit the trailing part hasn't moved, although the bar itself is
    // already at 0.5.
    expect(bar?.lastRate).toBe(1);
    bar?.onUpdate(0.15);
    expect(bar?.lastRate).toBeCloseTo(0.75);
    bar?.onUpdate(1);
    // A fighter without hit points must give a rate of 0, not the NaN of 0 / 0.
    expect([bar?.lastRate, arena.hero({ finalHp: 0 }).hpObj?.nowRate]).toEqual([0.5, 0]);
  });

  test("a boss reaches its next stage by the total damage dealt, including blocked damage", () => {
    const stages: unknown[] = [];
    const owner = { name: "stages" };
    // Registered before the boss is made, because initHp() already reports stage 0.
    Dispatcher.addEventListener(
      "Battle_Change_LvMultipleMonster",
      (_event, stage) => stages.push(stage),
      owner,
    );
    const boss = arena.monster(
      {},
      {},
      new MultipleMonster([
        [100, 1],
        [300, 2],
        [600, 3],
      ]),
    );
    // Makes subHp() return false, so that `||` goes on to read the attack after each hit.
    giveBuff(boss, testBuff(BuffType.Invincible));
    const attacks = ["99", "1", "250", "300"].map(
      (damage) => boss.subHp(damage) || boss.attr(Attr.finalAttack),
    );
    Dispatcher.removeAllEventListener(owner);
    // The total rises to 99, 100, 350 and 650. Reaching a mark exactly ends its stage, so 100
    // starts the second one. 650 is beyond the last mark, so the boss stays there and no further
    // event follows.
    expect([boss.getMaxHp(), attacks, stages]).toEqual(["1000", [1, 2, 3, 3], [0, 1, 2]]);
  });
});
