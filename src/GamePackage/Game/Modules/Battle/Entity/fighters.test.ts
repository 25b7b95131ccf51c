import { beforeEach, describe, expect, test, vi } from "vitest";
import { Dispatcher } from "#core";
import { FightAttrType as Attr } from "#game";
import { playing } from "../../../../../../tests/client";
import {
  BattleCampType,
  BattleResObjType,
  CharacterState,
  DamageType,
  FightType,
  HarmKind,
} from "../Const/enums";
import type { PetRow } from "../Const/rows";
import { BuffTriggerType, BuffType, DamageFormula, SkillTrigger, SkillType } from "../Skill/kinds";
import { BattleObjPoolUtil } from "../Tools/BattleObjPoolUtil";
import { Arena, type Attributes, buffOf, fightRow, give, skillOf, withChance, withRows } from "../testing";
import { MultipleMonster } from "./MultipleMonster";
import { Pet } from "./Pet";

const client = playing("fresh");
let arena: Arena;
beforeEach(() => {
  arena = new Arena();
});

const ALWAYS = 10_000;
const withTrigger = (trigger2: SkillTrigger, ...triggerPara2: number[]) => {
  withRows({ t_SkillTrigger: { 1: { id: 1, trigger2, triggerPara2 } } });
  return skillOf({ triggerId: "[1]" });
};

function petOf(hero: ReturnType<Arena["hero"]>, row: Partial<PetRow> = {}, level = 1) {
  const pet = arena.scene.enlist(new Pet());
  const usual = { name: "", model: "", quality: 1, scale: 100, skill: 0, squadSkill: "" };
  pet.petConfig = { ...usual, tag: [], attSpeed: 100, attPara: 5000, levelPara: 100, ...row };
  pet.follow(hero);
  pet.updateReportAttribute(
    { [Attr.finalAttack]: { id: Attr.finalAttack, value: "1000" } },
    { id: 1, pos: 0, level },
  );
  arena.battle.petList.push(pet);
  return pet;
}

describe("attributes", () => {
  test.each<[string, Attributes, [Attr, number][], Attr, string]>([
    ["a buff on one that was never written", {}, [[Attr.dodge, 500]], Attr.dodge, "500"],
    [
      "attack speed",
      { attackSpeed: 30_200, attackSpeedPercent: 1000 },
      [[Attr.attackSpeedPercent, 500]],
      Attr.attackSpeed,
      "34881",
    ],
    [
      "speed is rounded up",
      { moveSpeed: 75, moveSpeedPercent: -2000 },
      [[Attr.moveSpeedPercent, -1000]],
      Attr.moveSpeed,
      "53",
    ],
    ["speed stops at 0", { moveSpeed: 75, moveSpeedPercent: -12_000 }, [], Attr.moveSpeed, "0"],
    [
      "slowing is damped",
      {},
      [
        [Attr.moveSpeedPercent, -3000],
        [Attr.moveSpeedPercent, -3000],
      ],
      Attr.moveSpeedPercent,
      "-5100",
    ],
    ["a large one", { hp: "8691530285005" }, [[Attr.hp, 1]], Attr.hp, "8691530285006"],
    [
      "one that buffs don't reach",
      { attackPercent: 7 },
      [[Attr.attackPercent, 100]],
      Attr.attackPercent,
      "7",
    ],
  ])("%s", (_case, stored, buffs, asked, value) => {
    const hero = arena.hero(stored);
    for (const numbers of buffs) give(hero, buffOf(BuffType.Add_Attr, numbers));
    expect(hero.getAttr(asked)).toBe(value);
  });

  test("a growing bonus counts whole seconds, up to its limit", () => {
    const hero = arena.hero();
    give(hero, buffOf(BuffType.Add_Attr_Sec, [Attr.crit, 100, 1000]));
    const bonusAfter = (seconds: number) => {
      arena.step(seconds);
      return hero.attr(Attr.crit);
    };
    expect([0.9, 4.2, 8].map(bonusAfter)).toEqual([0, 500, 1000]);
  });

  test("a monster is weakened by the rules of whom it goes for, as long as that one lives", () => {
    const hero = arena.hero({ finalAttack: 1000, skillCoefficient: 10_000 });
    const monster = arena.monster({ finalAttack: 1000, moveSpeed: -90 }, { targetObj: hero });
    for (const attribute of [Attr.finalAttack, Attr.moveSpeed, Attr.skillReduceHurt])
      hero.collectionSkillManager.addMonsterReducedAttribute(attribute, -3000);
    expect([monster.getAttr(Attr.finalAttack), monster.getAttr(Attr.moveSpeed)]).toEqual(["700", "-63"]);
    expect(hero.calculateDamageValue(DamageType.Use, monster, skillOf(), 1)[1]).toBe("1300");
    hero.onClear();
    expect(monster.getAttr(Attr.finalAttack)).toBe("1000");
  });

  test("a pet has its hero's haste, and the bonus of the first of its tags that gets one", () => {
    const hero = arena.hero({ petSpeedPercent: 10_000 });
    const pet = petOf(hero, { tag: [1, 2, 3] });
    give(hero, buffOf(BuffType.Add_Pet_Attr, [Attr.petDamageAdd, 300], { buffEffect2: "[3]" }));
    give(hero, buffOf(BuffType.Add_Pet_Attr, [Attr.petDamageAdd, 200], { buffEffect2: "[2]" }));
    expect([pet.attr(Attr.finalAttackSpeed), pet.attr(Attr.petDamageAdd)]).toEqual([20_000, 200]);
  });
});

describe("damage", () => {
  const { Ordinary, Use, Automatic, Pelt, BeaBack } = DamageType;
  const crit = { crit: ALWAYS, critDamage: 15_000 };

  test.each<[string, DamageType, Attributes, Attributes, string]>([
    ["a cast skill", Use, {}, {}, "1050"],
    ["a bonus against a reduction, cut off once", Use, { hurtAdd: 2000 }, { hurtReduce: 500 }, "1207"],
    ["a reduction leaves a hundredth", Use, {}, { hurtReduce: 20_000 }, "10"],
    ["no coefficient leaves 1", Use, { skillCoefficient: 0 }, {}, "1"],
    ["a defence above the attack leaves 1 of it", Use, {}, { finalDefense: 5000 }, "1"],
    [
      "a critical skill adds a blow of its own",
      Use,
      { skillCrit: ALWAYS, skillCritHurt: 5000, attackCoefficient: 10_000 },
      {},
      "2100",
    ],
    ["strength without the chance of a critical skill", Use, { skillCritHurt: 5000 }, {}, "1050"],
    ["a critical hit", Ordinary, crit, { resistCritHit: 5000 }, "1575"],
    ["one whose chance is resisted in full", Ordinary, crit, { resistCrit: ALWAYS }, "1050"],
    ["one that does half damage", Ordinary, crit, { resistCritHit: 30_000 }, "525"],
    [
      "its factor has three decimals",
      Ordinary,
      { ...crit, critDamage: 20_000 },
      { resistCritHit: 30_000 },
      "699",
    ],
    ["a skill that casts itself", Automatic, { inbornSkillDamageAdd: 2000 }, {}, "1260"],
    ["a combo has its own coefficient", Pelt, { PeltCoefficient: 5000 }, { PeltReduceHit: 2000 }, "280"],
    [
      "a counter that is resisted in full",
      BeaBack,
      { beaBackCoefficient: 10_000 },
      { beaBackReduceHit: 12_000 },
      "1",
    ],
    ["what counts only against bosses", Use, { bossDamage: 5000 }, { bossReduceHit: 5000 }, "1050"],
  ])("%s", (_case, type, own, theirs, damage) => {
    const attacker = arena.hero({ finalAttack: 1000, skillCoefficient: 10_000, ...own });
    const target = arena.monster({ finalDefense: 300, ...theirs });
    expect(attacker.calculateDamageValue(type, target, skillOf({ initialDamage: 15_000 }), 1)[1]).toBe(
      damage,
    );
  });

  test.each([
    [FightType.Normal, 9999, "1800000"],
    [FightType.Special, 9999, "1200000"],
    [FightType.Pvp, 9999, "132"],
    [FightType.Pvp, 12_000, "132"],
  ])(
    "in a fight of type %d, against a boss with a reduction of %d against players",
    (fightType, pvpReduce, damage) => {
      arena.scene.setBattleConfig(fightRow({ fightType }));
      const attacker = arena.hero({
        finalAttack: 1e6,
        normalDamageAdd: 5000,
        pvpDefBuff: 1000,
        bossDamage: 5000,
      });
      const boss = arena.monster({ pvpReduce, bossReduceHit: 2000 }, { isBoss: true });
      expect(attacker.calculateDamageValue(Ordinary, boss, skillOf(), 1)[1]).toBe(damage);
    },
  );

  test("a career's skill has its caster's level, any other that of the cast", () => {
    const hero = Object.assign(arena.hero({ finalAttack: 1000, skillCoefficient: 10_000 }), { level: 11 });
    const damage = (skillId: number) =>
      hero.calculateDamageValue(Use, undefined, skillOf({ skillId, upgradeDamage: 1000 }), 3)[1];
    expect([damage(199_999), damage(200_000)]).toEqual(["2000", "1200"]);
  });

  test("a pet grows until level 100, and pets of a tag strengthen a skill up to its limit", () => {
    const hero = arena.hero({ finalAttack: 1000, skillCoefficient: 10_000 });
    const pets = [1, 100, 150].map((level) => petOf(hero, { tag: [4, 5] }, level));
    expect(pets.map((pet) => pet.calculateDamageValue(Use, undefined, skillOf(), 1)[1])).toEqual([
      "500",
      "1490",
      "1490",
    ]);
    const skill = withTrigger(SkillTrigger.PetTagBonus, 1000, 2500, 4, 5);
    expect(hero.calculateDamageValue(Use, undefined, skill, 1)[1]).toBe("1250");
    const addHurtList = [{ formula: DamageFormula.FixedSkill, initialDamage: 5000 }];
    expect(hero.calculateDamageValue(Ordinary, undefined, skillOf(), 1, { addHurtList })[1]).toBe("3000");
    // Poison that a pet gives takes a share of what all pets deal.
    const options = { initialDamage: 1000, addAllPetAtt: true };
    const [{ attributeManager }] = pets;
    expect(
      attributeManager.fixedSkillDamageValue(FightType.None, pets[0], undefined, undefined, 0, options)[1],
    ).toBe("300");
  });

  test("a share of the target's hit points is at most a fifth of the attacker's", () => {
    const hero = arena.hero({ finalAttack: 1, finalHp: 1e9 });
    give(hero, buffOf(BuffType.Recover_Hp_Probability, [ALWAYS, 500]));
    expect(hero.calculateDamageValue(Ordinary, arena.monster({ finalHp: 1e12 }), skillOf(), 1)[1]).toBe(
      "200000001",
    );
  });

  test("combos and counters are told as words that change no hit points", () => {
    const hero = arena.hero();
    for (const type of [Pelt, BeaBack]) hero.calculateDamageValue(type, undefined, skillOf(), 1);
    expect(hero.harms).toEqual(
      [HarmKind.Combo, HarmKind.Counter].map((kind) => ({ amount: "", kind, isNotice: true })),
    );
  });
});

describe("a hit", () => {
  test("doesn't reach the invincible", () => {
    const hero = arena.hero();
    give(hero, buffOf(BuffType.Invincible));
    expect([hero.subHp("500"), hero.getHp()]).toEqual([false, "1000"]);
    expect(hero.harms).toEqual([{ amount: "500", kind: HarmKind.Invincible, isNotice: true }]);
  });

  test("doesn't reach the dead, and one of 0 is none", () => {
    const fighters = [arena.monster(), arena.hero()];
    fighters[0].stateMachine.setState(CharacterState.Dead);
    expect([fighters[0].subHp("5"), fighters[1].subHp("0")]).toEqual([false, false]);
    expect(fighters.map(({ harms }) => harms)).toEqual([[], []]);
  });

  test.each([
    [SkillType.NormalAttack, 4000, 0.34, false],
    [SkillType.NormalAttack, 4000, 0.36, true],
    [SkillType.NormalAttack, 9000, 0.79, false],
    [SkillType.NormalAttack, 9000, 0.81, true],
    [SkillType.Skill, 9000, 0, true],
  ])(
    "of skill type %d with an aim of 500 against a dodge of %d lands at a draw of %d: %s",
    (skillType, dodge, draw, lands) => {
      withChance(() => draw);
      const [hero, attacker] = [arena.hero({ dodge }), arena.monster({ hit: 500 })];
      expect(hero.subHp("1", undefined, undefined, skillOf({ skillType }), { attacker })).toBe(lands);
      expect(hero.harms.map(({ kind }) => kind)).toEqual([lands ? HarmKind.Plain : HarmKind.Dodged]);
    },
  );

  test("finishes off the weak only if it is that of an active skill", () => {
    const attacker = arena.hero();
    attacker.collectionSkillManager.triggerDataByHurt = { threshold: 4000, bonus: 5000 };
    const lostTo = (type: DamageType, activeSkill: number) => {
      const weak = arena.monster();
      weak.hpObj?.setHp("400");
      weak.subHp("100", type, undefined, skillOf({ activeSkill }), { attacker });
      return 400 - Number(weak.getHp());
    };
    expect([lostTo(DamageType.Use, 1), lostTo(DamageType.Use, 0), lostTo(DamageType.Ordinary, 1)]).toEqual([
      150, 100, 100,
    ]);
  });

  test("breaks shields by rising id, and is told in full", () => {
    const hero = arena.hero();
    give(hero, buffOf(BuffType.Shield, [4000], { buffId: 9 }));
    give(hero, buffOf(BuffType.Shield, [3000], { buffId: 7 }));
    hero.subHp("500");
    expect([hero.hasBuff(7), hero.attributeManager.getShield(), hero.getHp(), hero.harms[0].amount]).toEqual([
      false,
      "200",
      "1000",
      "500",
    ]);
    hero.subHp("200");
    expect([hero.hasBuff(9), hero.getHp()]).toEqual([false, "1000"]);
  });

  test.each([
    ["300", undefined, "850"],
    ["40", undefined, "960"],
    ["300", "100", "900"],
  ])(
    "of %s is parried by the highest threshold that it reaches, then capped at %s",
    (amount, hurtLimit, left) => {
      const hero = arena.hero();
      Object.assign(hero.collectionSkillManager, { hurtLimit }).hurtParry.set(500, 1000).set(2000, 5000);
      hero.subHp(amount);
      expect(hero.getHp()).toBe(left);
    },
  );

  test("that is lethal leaves 1 while there is a last stand to try, even one that fails", () => {
    const hero = arena.hero();
    hero.collectionSkillManager.hurtUseSkill.set(DamageType.Deadly, [{ skillId: 1, count: 1, chance: 0 }]);
    const left = (amount: string) => hero.subHp(amount) && hero.getHp();
    expect(["300", "5000", "5000"].map(left)).toEqual(["700", "1", "0"]);
  });

  test("kills outright only whom it may", () => {
    const skill = withTrigger(SkillTrigger.Seckill, ALWAYS);
    const monsters = [true, false].map((isCrush) => arena.monster({}, { isCrush }));
    for (const monster of monsters) monster.subHp("1", DamageType.Use, undefined, skill);
    expect(monsters.map((monster) => monster.getHp())).toEqual(["0", "999"]);
  });

  test("sets off a last resort also where nothing of it is seen", () => {
    const hero = Object.assign(arena.hero(), { x: 900 });
    const cast = vi.spyOn(hero, "cast").mockReturnValue();
    const { buffId } = give(hero, buffOf(BuffType.Invincible_Ex1, [3000, 77]));
    hero.subHp("700", DamageType.Use, undefined, skillOf());
    expect(hero.hasBuff(buffId)).toBe(true);
    hero.subHp("1", DamageType.Use, undefined, skillOf());
    expect([hero.hasBuff(buffId), cast.mock.calls]).toEqual([false, [[77]]]);
  });

  test("leaves a trail that waits for the first of two, then catches up", () => {
    const { hpObj: bar } = arena.hero();
    bar?.subHp("200");
    bar?.onUpdate(0.1);
    bar?.subHp("300");
    bar?.onUpdate(0.09);
    expect(bar?.lastRate).toBe(1);
    bar?.onUpdate(0.15);
    expect(bar?.lastRate).toBeCloseTo(0.75);
    bar?.onUpdate(1);
    expect([bar?.lastRate, arena.hero({ finalHp: 0 }).hpObj?.nowRate]).toEqual([0.5, 0]);
  });

  test("takes a boss through its stages by all that was meant for it", () => {
    const stages: unknown[] = [];
    const owner = { name: "stages" };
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
    give(boss, buffOf(BuffType.Invincible));
    const attacks = ["99", "1", "250", "300"].map(
      (damage) => boss.subHp(damage) || boss.attr(Attr.finalAttack),
    );
    Dispatcher.removeAllEventListener(owner);
    expect([boss.getMaxHp(), attacks, stages]).toEqual(["1000", [1, 2, 3, 3], [0, 1, 2]]);
  });
});

describe("buffs", () => {
  test("one that piles up begins anew and stops at its limit; another keeps its first end", () => {
    const hero = arena.hero();
    const piling = buffOf(BuffType.Add_Attr, [Attr.crit, 100, 10], {
      duration: 3000,
      sameOverlay: 1,
      maxSameOverlay: 3,
    });
    const plain = buffOf(BuffType.Add_Attr, [Attr.dodge, 100], { duration: 3000 });
    for (let times = 0; times < 5; times++) {
      for (const buff of [piling, plain]) give(hero, buff, {}, 3);
      arena.step(0.5);
    }
    expect([hero.attr(Attr.crit), hero.attr(Attr.dodge)]).toEqual([360, 100]);
    arena.step(1);
    expect([hero.attr(Attr.crit), hero.attr(Attr.dodge)]).toEqual([360, 0]);
    arena.step(1.5);
    expect(hero.attr(Attr.crit)).toBe(0);
  });

  test("a repeat too soon after the start counts for nothing", () => {
    const hero = arena.hero();
    const buff = give(
      hero,
      buffOf(BuffType.Add_Attr, [Attr.crit, 1], { sameOverlay: 1, maxSameOverlay: 9, sameBuffCd: 1000 }),
    );
    const repeatAfter = (seconds: number) => {
      arena.step(seconds);
      return give(hero, buff) && hero.attr(Attr.crit);
    };
    expect([repeatAfter(0.8), repeatAfter(0.4)]).toEqual([1, 2]);
  });

  test.each([
    ["bleeding adds up", [buffOf(BuffType.Deduct_Hp_Sec), buffOf(BuffType.Deduct_Hp_Sec)], "200"],
    [
      "poison by its stacks",
      Array(2).fill(buffOf(BuffType.Deduct_Attack_Sec, [], { sameOverlay: 1, maxSameOverlay: 5 })),
      "200",
    ],
    ["healing by the full hit points", [buffOf(BuffType.DrawCard_Skill, [1000])], "700"],
    [
      "healing without a duration, once, whatever else is given",
      [buffOf(BuffType.DrawCard_Skill, [1000], { duration: 0 }), buffOf(BuffType.Add_Attr, [Attr.crit, 1])],
      "600",
    ],
    ["healing by what is lost", [buffOf(BuffType.Recover_Hp_Ex1, [2, 5000], { buffEffect2: "[1]" })], "750"],
    [
      "but not in another type of fight",
      [buffOf(BuffType.Recover_Hp_Ex1, [2, 5000], { buffEffect2: "[3]" })],
      "500",
    ],
  ])("two seconds from half the hit points: %s", (_case, buffs, left) => {
    const hero = arena.hero();
    hero.subHp("500");
    for (const buff of buffs) give(hero, buff, { lossHp: "75" });
    arena.step(2.1);
    expect(hero.getHp()).toBe(left);
  });

  test.each([
    ["healing", BuffType.DrawCard_Skill, [1000], "700"],
    ["bleeding", BuffType.Deduct_Hp_Sec, [], "350"],
    ["poison", BuffType.Deduct_Attack_Sec, [], "350"],
  ])("%s ends with its buff", (_case, kind, numbers, left) => {
    const hero = arena.hero();
    hero.subHp("500");
    give(hero, buffOf(kind, numbers, { duration: 2200 }), { lossHp: "75" });
    arena.step(5);
    expect(hero.getHp()).toBe(left);
  });

  test("a curse takes the share of its caster's stage at once, but no more than a fifth of that stage", () => {
    const stages = [1, 2, 3, 4, 50_000].map((mark) => [mark, 1] as const);
    const caster = arena.monster({}, {}, new MultipleMonster(stages));
    caster.subHp("4");
    const heroes = [10_000, 1e6].map((finalHp) => arena.hero({ finalHp }));
    for (const hero of heroes)
      give(hero, buffOf(BuffType.Deduct_Hp_Ex1, [100, 200, 300]), { skillTarget: caster });
    arena.step(0.03);
    expect(heroes.map((hero) => hero.getHp())).toEqual(["9700", "990000"]);
  });

  test.each<[string, Attributes, string, boolean]>([
    ["nearly immune", { ignoreStun: 9999 }, "", true],
    ["immune", { ignoreStun: 10_000 }, "", false],
    ["no boss, when only bosses are meant", {}, "[2]", false],
  ])("a stun on one who is %s", (_case, attributes, buffEffect3, holds) => {
    const monster = arena.monster(attributes);
    const { buffId } = give(monster, buffOf(BuffType.KnockFly, [0], { buffEffect3 }));
    expect([monster.isControlledState(), monster.hasBuff(buffId)]).toEqual([holds, holds]);
  });

  test("a fighter is free, and back on the ground, when the last hold ends; what came with it goes a step later", async () => {
    const monster = arena.monster();
    give(monster, buffOf(BuffType.KnockFly, [80], { duration: 600 }));
    give(monster, buffOf(BuffType.Benumb, [], { duration: 1200 }));
    give(monster, buffOf(BuffType.Aizzy_Add_Attr, [Attr.hurtReduce, -500]));
    await client.pass(0.3);
    // Whoever aims at it aims at the ground.
    expect([monster.lift, monster.y]).toEqual([expect.closeTo(80, 0), expect.closeTo(0)]);
    await client.pass(0.6);
    expect([monster.lift, monster.state, monster.attr(Attr.hurtReduce)]).toEqual([
      expect.closeTo(0),
      CharacterState.KnockFly,
      -500,
    ]);
    await client.pass(0.5);
    expect([monster.state, monster.attr(Attr.hurtReduce)]).toEqual([CharacterState.Standby, 0]);
  });

  test("an instant kill is spent by its tries, whatever came of them, but not on bosses", () => {
    const hero = arena.hero();
    const [strong, weak, boss] = [arena.monster(), arena.monster(), arena.monster({}, { isBoss: true })];
    for (const monster of [weak, boss]) monster.subHp("900");
    give(hero, buffOf(BuffType.Kill_Instantly, [0, 2000], { effectiveTimes: 2 }));
    const tries = [boss, strong, weak, weak].map((target) => hero.attributeManager.executeBuffType16(target));
    expect(tries).toEqual([false, false, true, false]);
  });

  test("a side's buff counts once for all of that side, also for who comes later, and ends for all", () => {
    const [hero, first, rival] = [arena.hero(), arena.monster(), arena.hero({}, BattleCampType.Right)];
    for (const kind of [BuffType.Add_Attr, BuffType.Aizzy_Add_Attr]) {
      const buff = buffOf(kind, [Attr.crit, 100], { duration: 1000, sameOverlay: 1, maxSameOverlay: 3 });
      for (let times = 0; times < 4; times++)
        arena.battle.addBuff(
          BattleCampType.Right,
          first,
          undefined,
          buff.buffId,
          buff,
          1,
          BuffTriggerType.Skill,
        );
    }
    const all = [hero, first, rival, arena.monster()];
    expect(all.map((fighter) => fighter.attr(Attr.crit))).toEqual([0, 600, 600, 600]);
    arena.step(1.1);
    expect(all.map((fighter) => fighter.attr(Attr.crit))).toEqual([0, 0, 0, 0]);
  });
});

test("cooldowns: a kill resets one only once before its limit; a general reset may spare a fighter's own skills", () => {
  const hero = Object.assign(arena.hero(), { skillBag: [[1, 0]] });
  const begin = () => {
    for (const id of [1, 2]) hero.updateSkillCDData(id, [0, 0, 5000]);
    arena.battle.updateCommonSkillCDData(BattleCampType.Left, 2, [0, 0, 5]);
  };
  const ends = () => [
    hero.getSkillEndCDTime(1),
    hero.getSkillEndCDTime(2),
    arena.battle.getCommonSkillCDData(BattleCampType.Left, 2)[2],
  ];
  arena.step(1);
  for (const after of [
    [5000, 0, 0],
    [5000, 5000, 5],
  ]) {
    begin();
    hero.resetSkillCD(2, 9);
    expect(ends()).toEqual(after);
  }
  hero.clearAllSkillCD(true);
  expect(ends()).toEqual([5000, 0, 0]);
});

test("one who has lost nothing is told of a healing of 1; one who has nothing left counts as whole", () => {
  const hero = arena.hero();
  const healed: string[] = [];
  hero.setCallState(CharacterState.Treatment, (_hero, { amount }) => healed.push(amount));
  hero.addLoseHpByRatio(5000);
  expect([healed, hero.getHp()]).toEqual([["1"], hero.getMaxHp()]);
  hero.loseHp(hero.getMaxHp());
  expect(hero.getNotRate()).toBe(1);
});

test("a hero regains its share each second, at least 1, and bleeds in a chase by the band of that second", () => {
  withRows({
    t_ChaseHealth: [
      { timeMin: 0, timeMax: 1, percentage: 100 },
      { timeMin: 3, timeMax: 9, percentage: 300 },
    ],
  });
  const [hale, plain, chased] = [arena.hero({ finalHpRecover: 500 }), arena.hero(), arena.hero()];
  for (const hero of [hale, plain, chased]) {
    hero.subHp("500");
    hero.addComp(hero === chased ? "TimeBleedComponent" : "HpRecoverComponent");
  }
  arena.step(3.2);
  expect([hale, plain, chased].map((hero) => hero.getHp())).toEqual(["650", "503", "460"]);
});

describe("targets", () => {
  const { Left, Right, Not } = BattleCampType;
  const at = (...places: number[]) => places.map((x) => arena.monster({}, { x }));

  test("the nearest monster is one with hit points, unless any will do; a random one is one in sight", () => {
    const [middle, near] = at(400, 300, 800, 900);
    near.subHp("1000");
    withChance(() => 0.99);
    const { battle } = arena;
    const found = [
      battle.getNearestToMonster(Left),
      battle.getNearestToMonster(Left, undefined, false),
      battle.getRandomToMonster(Left),
    ];
    expect(found.map((monster) => monster?.x)).toEqual([middle.x, near.x, middle.x]);
  });

  test("an area includes its ends; a pet searches it as its hero does, a monster finds heroes", () => {
    const [monster] = at(50, 100, 150, 151);
    const hero = Object.assign(arena.hero(), { x: 120 });
    const skill = skillOf({ skillRange: 100, skillTargetNum: 9 });
    const reached = (caster: Pet | typeof monster, most?: number) =>
      arena.battle
        .getRangeToEntity(caster, caster.campType, { x: 100, y: 0 }, skill, undefined, most)
        .map(({ x }) => x);
    expect([reached(petOf(hero)), reached(petOf(hero), 2), reached(monster)]).toEqual([
      [50, 100, 150],
      [50, 100],
      [120],
    ]);
  });

  test("without monsters each side finds the other's hero", () => {
    const right = arena.hero({}, Right);
    expect([Left, Right, Not].map((camp) => arena.battle.getNearestToMonster(camp) === right)).toEqual([
      true,
      false,
      false,
    ]);
  });
});

test("a team draws the server's numbers in turn, chances and places each by themselves", () => {
  const { battle } = arena;
  battle.randomNums = [0, 9999];
  expect([1, 0, 1, 10_000, 1].map((chance) => battle.proxyIsLottery(chance, 10_000))).toEqual([
    1, 0, 0, 1, 1,
  ]);
  expect([battle.getProxyRandomInt(10, 20), battle.getProxyRandomInt(10, 20)]).toEqual([10, 20]);
});

describe("the pools", () => {
  const PATH = "Spine/pet/fox";

  test("keep twenty of a kind, each once, hand them out as new, and let them go after half an hour", async () => {
    const spines = Array.from({ length: 21 }, () => BattleObjPoolUtil.takeSpine(PATH));
    Object.assign(spines[19], { angle: 40, scale: 3, color: 0x789aff, active: false, isFollow: true });
    for (const spine of [spines[0], ...spines]) BattleObjPoolUtil.returnSpine(spine);
    expect([new Set(BattleObjPoolUtil.objTable.get(PATH)).size, spines[20].isValid]).toEqual([20, false]);
    const again = BattleObjPoolUtil.takeSpine(PATH);
    expect([
      again === spines[19],
      again.angle,
      again.scale,
      again.color,
      again.active,
      again.isFollow,
      again.isPause(),
    ]).toEqual([true, 0, 1, 0xffffff, true, false, false]);
    for (const [minutes, isKept] of [
      [29, true],
      [2, false],
    ] as const) {
      await client.skip(60 * minutes);
      BattleObjPoolUtil.onOrganizeObj();
      expect(spines[0].isValid).toBe(isKept);
    }
  });

  test("don't hand out a component that went down with its layer", () => {
    const take = () => BattleObjPoolUtil.getObject(BattleResObjType.UiKit, "DamageComponent");
    const number = take();
    BattleObjPoolUtil.recoveryObject(BattleResObjType.UiKit, number);
    number.dispose();
    expect(take().isValid).toBe(true);
  });
});
