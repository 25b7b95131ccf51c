/*
 * Runs small fights in a `TestBattle` and checks the fighters' attributes, buffs, cooldowns,
 * healing and search for targets, then a team's random draws and the pools of reusable objects.
 * Typically a test creates fighters, gives them buffs made by `testBuff`, advances the fight with
 * `step` and compares what can be read afterwards. Steps add up: each one continues where the last
 * one ended. `getAttr` and `getHp` return strings, `attr` returns numbers. Shares are in
 * ten-thousandths, so 500 is 5 %.
 */
import { beforeEach, describe, expect, test } from "vitest";
import { FightAttrType as Attr } from "#game";
import { playing } from "../../../../../../tests/client";
import { BattleCampType, BattleResObjType, CharacterState, DamageType } from "../Const/enums";
import { BuffTriggerType, BuffType } from "../Skill/skillEnums";
import { BattleObjPoolUtil } from "../Tools/BattleObjPoolUtil";
import { type Attributes, giveBuff, TestBattle, testBuff, testSkill, withChance, withRows } from "../testing";
import { MultipleMonster } from "./MultipleMonster";
import type { Pet } from "./Pet";

/**
 * The tests share this client, but each gets a new arena, so no fighter or buff carries over.
 */
const client = playing("fresh");
let arena: TestBattle;
beforeEach(() => {
  arena = new TestBattle();
});

describe("the attributes of fighters", () => {
  // Attack speed multiplies the bonus and the buff: 30,200 × 1.1 × 1.05 = 34,881. Walking speed
  // adds them first: 75 × (1 − 0.2 − 0.1) = 52.5, rounded up to 53. Two slowing buffs of 30 %
  // leave 0.7 × 0.7 = 0.49 of the speed, hence -5100 and not -6000.
  test.each<[string, Attributes, [Attr, number][], Attr, string]>([
    ["a buff on an attribute without a stored value", {}, [[Attr.dodge, 500]], Attr.dodge, "500"],
    [
      "attack speed with a bonus and a buff",
      { attackSpeed: 30_200, attackSpeedPercent: 1000 },
      [[Attr.attackSpeedPercent, 500]],
      Attr.attackSpeed,
      "34881",
    ],
    [
      "walking speed is rounded up",
      { moveSpeed: 75, moveSpeedPercent: -2000 },
      [[Attr.moveSpeedPercent, -1000]],
      Attr.moveSpeed,
      "53",
    ],
    ["walking speed is never below 0", { moveSpeed: 75, moveSpeedPercent: -12_000 }, [], Attr.moveSpeed, "0"],
    [
      "several slowing buffs together have less effect than their sum",
      {},
      [
        [Attr.moveSpeedPercent, -3000],
        [Attr.moveSpeedPercent, -3000],
      ],
      Attr.moveSpeedPercent,
      "-5100",
    ],
    ["a value too large for a number", { hp: "8691530285005" }, [[Attr.hp, 1]], Attr.hp, "8691530285006"],
    [
      "an attribute that buffs don't change",
      { attackPercent: 7 },
      [[Attr.attackPercent, 100]],
      Attr.attackPercent,
      "7",
    ],
  ])("the value of a fighter's attribute: %s", (_case, stored, buffs, attribute, value) => {
    const hero = arena.hero(stored);
    for (const numbers of buffs) giveBuff(hero, testBuff(BuffType.Add_Attr, numbers));
    expect(hero.getAttr(attribute)).toBe(value);
  });

  test("a bonus that grows over time counts whole seconds, up to its limit", () => {
    const hero = arena.hero();
    giveBuff(hero, testBuff(BuffType.Add_Attr_Sec, [Attr.crit, 100, 1000]));
    const bonusAfter = (seconds: number) => {
      arena.step(seconds);
      return hero.attr(Attr.crit);
    };
    // The steps add up to 0.9, 5.1 and 13.1 seconds, which are 0, 5 and 13 whole seconds at 100
    // each. The last result is cut from 1300 to 1000.
    expect([0.9, 4.2, 8].map(bonusAfter)).toEqual([0, 500, 1000]);
  });

  test("a monster is weakened by the passive rules of its target, as long as the target lives", () => {
    const hero = arena.hero({ finalAttack: 1000, skillCoefficient: 10_000 });
    const monster = arena.monster({ finalAttack: 1000, moveSpeed: -90 }, { targetObj: hero });
    // The rules are stored with the hero, yet they change what the monster's `getAttr` returns,
    // because the hero is its `targetObj`. A share of -3000 leaves 70 %: 1000 becomes 700, and -90
    // becomes -63.
    for (const attribute of [Attr.finalAttack, Attr.moveSpeed, Attr.skillReduceHurt])
      hero.collectionSkillManager.addMonsterReducedAttribute(attribute, -3000);
    expect([monster.getAttr(Attr.finalAttack), monster.getAttr(Attr.moveSpeed)]).toEqual(["700", "-63"]);
    // A lower `skillReduceHurt` works in the hero's favour: at -3000 the monster takes 30 % more,
    // so a hit of 1000 becomes 1300.
    expect(hero.calculateDamageValue(DamageType.Use, monster, testSkill(), 1)[1]).toBe("1300");
    hero.onClear();
    expect(monster.getAttr(Attr.finalAttack)).toBe("1000");
  });

  test("a pet gets its hero's attack speed bonus, and the bonus of the first of its tags that has one", () => {
    const hero = arena.hero({ petSpeedPercent: 10_000 });
    const pet = arena.pet(hero, { tag: [1, 2, 3] });
    // The buff for tag 3 is given before the one for tag 2, so the order of the buffs would give
    // 300. The order of the pet's tags decides instead: tag 1 has no bonus, tag 2 has 200, and tag
    // 3 isn't added to it.
    giveBuff(hero, testBuff(BuffType.Add_Pet_Attr, [Attr.petDamageAdd, 300], { buffEffect2: "[3]" }));
    giveBuff(hero, testBuff(BuffType.Add_Pet_Attr, [Attr.petDamageAdd, 200], { buffEffect2: "[2]" }));
    expect([pet.attr(Attr.finalAttackSpeed), pet.attr(Attr.petDamageAdd)]).toEqual([20_000, 200]);
  });
});

describe("the buffs of fighters", () => {
  test("a stacking buff restarts with each addition, up to its limit; any other buff keeps its original end", () => {
    const hero = arena.hero();
    const stacking = testBuff(BuffType.Add_Attr, [Attr.crit, 100, 10], {
      duration: 3000,
      sameOverlay: 1,
      maxSameOverlay: 3,
    });
    const plain = testBuff(BuffType.Add_Attr, [Attr.dodge, 100], { duration: 3000 });
    for (let times = 0; times < 5; times++) {
      // Additions come at 0, 0.5, 1, 1.5 and 2 seconds, the checks at 2.5, 3.5 and 5. The plain
      // buff is over at 3 seconds. The stacking one must outlast that and be gone at 5, three
      // seconds after the last addition.
      for (const buff of [stacking, plain]) giveBuff(hero, buff, {}, 3);
      arena.step(0.5);
    }
    // 360 is three stacks of 120, each made of 100 plus twice the 10, for the 3 passed to
    // `giveBuff`. The fourth and fifth additions bring no further stack.
    expect([hero.attr(Attr.crit), hero.attr(Attr.dodge)]).toEqual([360, 100]);
    arena.step(1);
    expect([hero.attr(Attr.crit), hero.attr(Attr.dodge)]).toEqual([360, 0]);
    arena.step(1.5);
    expect(hero.attr(Attr.crit)).toBe(0);
  });

  test("adding a buff again too soon after its start has no effect", () => {
    const hero = arena.hero();
    const buff = giveBuff(
      hero,
      testBuff(BuffType.Add_Attr, [Attr.crit, 1], { sameOverlay: 1, maxSameOverlay: 9, sameBuffCd: 1000 }),
    );
    const repeatAfter = (seconds: number) => {
      arena.step(seconds);
      // `giveBuff` returns a buff, so `&&` merely goes on to the attribute. The attempts come 0.8
      // and 1.2 seconds after the start. The second one counts although the refused one was only
      // 0.4 seconds earlier, so a refusal doesn't restart the wait.
      return giveBuff(hero, buff) && hero.attr(Attr.crit);
    };
    expect([repeatAfter(0.8), repeatAfter(0.4)]).toEqual([1, 2]);
  });

  // Each fighter starts with 500 of 1000 hit points, and two ticks fall into 2.1 seconds. Two
  // bleeding buffs, or two stacks of poison, take 2 × 2 × 75 = 300. A healing share of 1000 gives
  // 100 per tick, or 100 once without a duration. Half of the 500 lost hit points is 250, given
  // once.
  test.each([
    [
      "two bleeding buffs add up",
      [testBuff(BuffType.Deduct_Hp_Sec), testBuff(BuffType.Deduct_Hp_Sec)],
      "200",
    ],
    [
      "poison deals damage for each stack",
      Array(2).fill(testBuff(BuffType.Deduct_Attack_Sec, [], { sameOverlay: 1, maxSameOverlay: 5 })),
      "200",
    ],
    ["healing by a share of the maximum hit points", [testBuff(BuffType.DrawCard_Skill, [1000])], "700"],
    [
      "healing without a duration happens once, even if another buff follows",
      [
        testBuff(BuffType.DrawCard_Skill, [1000], { duration: 0 }),
        testBuff(BuffType.Add_Attr, [Attr.crit, 1]),
      ],
      "600",
    ],
    [
      "healing by a share of the lost hit points",
      [testBuff(BuffType.Recover_Hp_Ex1, [2, 5000], { buffEffect2: "[1]" })],
      "750",
    ],
    [
      "healing meant for another type of fight",
      [testBuff(BuffType.Recover_Hp_Ex1, [2, 5000], { buffEffect2: "[3]" })],
      "500",
    ],
  ])("a fighter with half of its hit points, two seconds after it got a buff: %s", (_case, buffs, left) => {
    const hero = arena.hero();
    hero.subHp("500");
    // The poison case gives the same buff twice, which makes a stack, whereas the bleeding case
    // has two separate buffs. The healing buffs get `lossHp` too, but it doesn't affect their
    // result.
    for (const buff of buffs) giveBuff(hero, buff, { lossHp: "75" });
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
    // Two ticks fall into 2.2 seconds, and the remaining time up to 5 seconds adds nothing: 500 +
    // 2 × 100 = 700, or 500 − 2 × 75 = 350.
    giveBuff(hero, testBuff(kind, numbers, { duration: 2200 }), { lossHp: "75" });
    arena.step(5);
    expect(hero.getHp()).toBe(left);
  });

  test("a curse takes a share of its target's hit points that depends on its caster's stage, but no more than a fifth of that stage's", () => {
    const stages = [1, 2, 3, 4, 50_000].map((mark) => [mark, 1] as const);
    const caster = arena.monster({}, {}, new MultipleMonster(stages));
    // Brings the caster to the stage marked 50,000, for which the last of the three shares counts:
    // 300, or 3 %. The first hero loses 300 of its 10,000. The second would lose 30,000, but a
    // fifth of 50,000 is the limit, so it loses 10,000.
    caster.subHp("4");
    const heroes = [10_000, 1e6].map((finalHp) => arena.hero({ finalHp }));
    for (const hero of heroes)
      giveBuff(hero, testBuff(BuffType.Deduct_Hp_Ex1, [100, 200, 300]), { skillTarget: caster });
    arena.step(0.03);
    expect(heroes.map((hero) => hero.getHp())).toEqual(["9700", "990000"]);
  });

  test.each<[string, Attributes, string, boolean]>([
    ["nearly immune", { ignoreStun: 9999 }, "", true],
    ["immune", { ignoreStun: 10_000 }, "", false],
    ["not a boss, if the stun affects only bosses", {}, "[2]", false],
  ])("whether a stun works on a target that is %s", (_case, attributes, buffEffect3, holds) => {
    const monster = arena.monster(attributes);
    const { buffId } = giveBuff(monster, testBuff(BuffType.KnockFly, [0], { buffEffect3 }));
    // A refused stun must not stay on the fighter as a buff without effect, so both the state and
    // the buff are checked.
    expect([monster.isControlledState(), monster.hasBuff(buffId)]).toEqual([holds, holds]);
  });

  test("a fighter can move again, and lands, when its last stun ends; effects tied to the stun end one step later", async () => {
    const monster = arena.monster();
    giveBuff(monster, testBuff(BuffType.KnockFly, [80], { duration: 600 }));
    giveBuff(monster, testBuff(BuffType.Benumb, [], { duration: 1200 }));
    giveBuff(monster, testBuff(BuffType.Aizzy_Add_Attr, [Attr.hurtReduce, -500]));
    await client.wait(0.3);
    // It keeps its position on the ground, at which other fighters aim.
    expect([monster.lift, monster.y]).toEqual([expect.closeTo(80, 0), expect.closeTo(0)]);
    // At 0.9 seconds the throw of 0.6 is over and the monster is back on the ground. The other
    // stun lasts until 1.2, which keeps the state `KnockFly` and the -500 tied to it.
    await client.wait(0.6);
    expect([monster.lift, monster.state, monster.attr(Attr.hurtReduce)]).toEqual([
      expect.closeTo(0),
      CharacterState.KnockFly,
      -500,
    ]);
    // At 1.4 seconds both stuns are over, and there was time for the further step that removes the
    // tied effect.
    await client.wait(0.5);
    expect([monster.state, monster.attr(Attr.hurtReduce)]).toEqual([CharacterState.Standby, 0]);
  });

  test("a buff for instant kills is used up by its attempts, successful or not, but has no effect on bosses", () => {
    const hero = arena.hero();
    const [strong, weak, boss] = [arena.monster(), arena.monster(), arena.monster({}, { isBoss: true })];
    for (const monster of [weak, boss]) monster.subHp("900");
    giveBuff(hero, testBuff(BuffType.Kill_Instantly, [0, 2000], { effectiveTimes: 2 }));
    // The buff has two attempts. The boss uses none of them, the strong monster uses the first in
    // vain, and the weak one, with 100 of 1000 hit points, is below the share of 2000, so the
    // second succeeds. Nothing is left for the last try. If the boss used up an attempt, the third
    // result would be false.
    const tries = [boss, strong, weak, weak].map((target) => hero.attributeManager.executeBuffType16(target));
    expect(tries).toEqual([false, false, true, false]);
  });

  test("a buff of a whole side counts once for each of its fighters, also for later ones, and ends for all", () => {
    const [hero, first, rival] = [arena.hero(), arena.monster(), arena.hero({}, BattleCampType.Right)];
    for (const kind of [BuffType.Add_Attr, BuffType.Aizzy_Add_Attr]) {
      // Four additions fill the three stacks, so each of the two kinds gives 300 and both give
      // 600. The number of fighters on the side doesn't multiply this.
      const buff = testBuff(kind, [Attr.crit, 100], { duration: 1000, sameOverlay: 1, maxSameOverlay: 3 });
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

  test("a pet that was placed during a buff of its side loses the buff when it ends", () => {
    const hero = arena.hero();
    const buff = testBuff(BuffType.Add_Attr, [Attr.attackSpeedPercent, 2500], { duration: 1000 });
    const { Left } = BattleCampType;
    arena.battle.addBuff(Left, hero, undefined, buff.buffId, buff, 1, BuffTriggerType.Skill);
    const pet = arena.pet(hero);
    // Must be read before the step, which ends the buff: 10,000 × 1.25 = 12,500.
    const before = pet.attr(Attr.finalAttackSpeed);
    arena.step(1.1);
    expect([before, pet.attr(Attr.finalAttackSpeed)]).toEqual([12_500, 10_000]);
  });
});

test("a kill resets a skill's cooldown only once until a given second; resetting all may spare the fighter's own skills", () => {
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
    // Both rounds happen at second 1. The first call clears skill 2 and the cooldown its side
    // shares. `begin` then starts them again, and the second call changes nothing, because the
    // first one counts until second 9.
    hero.resetSkillCD(2, 9);
    expect(ends()).toEqual(after);
  }
  // The refused reset has left every cooldown running, so there is something to clear here. Skill
  // 1 is spared because it is in `skillBag`; skill 2 isn't in it.
  hero.clearAllSkillCD(true);
  expect(ends()).toEqual([5000, 0, 0]);
});

test("healing an unhurt fighter is reported as 1; a fighter without hit points counts as having all of them", () => {
  const hero = arena.hero();
  const healed: string[] = [];
  hero.setCallState(CharacterState.Treatment, (_hero, { amount }) => healed.push(amount));
  // Half of no lost hit points would be 0, so the reported 1 isn't an actual gain: the hit points
  // stay at their maximum.
  hero.addLoseHpByRatio(5000);
  expect([healed, hero.getHp()]).toEqual([["1"], hero.getMaxHp()]);
  hero.loseHp(hero.getMaxHp());
  expect(hero.getNotRate()).toBe(1);
});

test("a hero regenerates its share each second, at least 1, and in the run championship loses the share set for that second", () => {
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
  // Three ticks fall into 3.2 seconds. A share of 500 restores 50 per tick, and without a share it
  // is 1. The chased hero loses 1 % in second 1, nothing in second 2, which no row covers, and 3 %
  // in second 3: 500 − 10 − 30 = 460.
  arena.step(3.2);
  expect([hale, plain, chased].map((hero) => hero.getHp())).toEqual(["650", "503", "460"]);
});

describe("how fighters find their targets", () => {
  const { Left, Right, Not } = BattleCampType;
  const monstersAt = (...places: number[]) => places.map((x) => arena.monster({}, { x }));

  test("the search for the nearest monster skips those without hit points, unless told otherwise; a random target is in sight", () => {
    const [middle, near] = monstersAt(400, 300, 800, 900);
    near.subHp("1000");
    // A draw this high picks the last candidate. The result is the monster at 400, so the one
    // without hit points at 300 and the distant ones at 800 and 900 aren't candidates.
    withChance(() => 0.99);
    const { battle } = arena;
    const found = [
      battle.getNearestToMonster(Left),
      battle.getNearestToMonster(Left, undefined, false),
      battle.getRandomToMonster(Left),
    ];
    expect(found.map((monster) => monster?.x)).toEqual([middle.x, near.x, middle.x]);
  });

  test("an area includes its borders; a pet searches the same area as its hero, a monster finds heroes", () => {
    const [monster] = monstersAt(50, 100, 150, 151);
    const hero = Object.assign(arena.hero(), { x: 120 });
    // `skillRange` is the full width of the area: 100 around x = 100 reaches from 50 to 150, which
    // leaves out the monster at 151. The argument `max` takes precedence over `skillTargetNum`.
    const skill = testSkill({ skillRange: 100, skillTargetNum: 9 });
    const reached = (caster: Pet | typeof monster, max?: number) =>
      arena.battle
        .getRangeToEntity(caster, caster.campType, { x: 100, y: 0 }, skill, undefined, max)
        .map(({ x }) => x);
    expect([reached(arena.pet(hero)), reached(arena.pet(hero), 2), reached(monster)]).toEqual([
      [50, 100, 150],
      [50, 100],
      [120],
    ]);
  });

  test("without monsters each side targets the other side's hero", () => {
    const right = arena.hero({}, Right);
    // The only hero is on the right, so just the left side finds it; it must not become the target
    // of its own side.
    expect([Left, Right, Not].map((camp) => arena.battle.getNearestToMonster(camp) === right)).toEqual([
      true,
      false,
      false,
    ]);
  });
});

test("in a team, random draws use the server's numbers in order; chances and other draws each start with the first number", () => {
  const { battle } = arena;
  battle.randomNums = [0, 9999];
  // Chances of 0 and 10,000 are settled without using up a number. The other three get 0, 9999
  // and, as the list starts over, 0 again. A chance of 1 succeeds with 0 and fails with 9999.
  expect([1, 0, 1, 10_000, 1].map((chance) => battle.proxyIsLottery(chance, 10_000))).toEqual([
    1, 0, 0, 1, 1,
  ]);
  // The chances stopped just before 9999. These draws still begin with 0, which gives the lower
  // bound, so they keep a position of their own; 9999 gives the upper bound.
  expect([battle.getProxyRandomInt(10, 20), battle.getProxyRandomInt(10, 20)]).toEqual([10, 20]);
});

describe("pools of reusable objects", () => {
  const PATH = "Spine/pet/fox";

  test("a pool keeps up to twenty objects of a kind, returns them as new, and drops them after half an hour", async () => {
    const spines = Array.from({ length: 21 }, () => BattleObjPoolUtil.takeSpine(PATH));
    Object.assign(spines[19], { angle: 40, scale: 3, color: 0x789aff, active: false, isFollow: true });
    // The first object is returned twice. If the repetition took up a place, the twentieth object
    // would no longer fit and the set would hold 19. `spines[20]` comes when the pool is full and
    // is destroyed.
    for (const spine of [spines[0], ...spines]) BattleObjPoolUtil.returnSpine(spine);
    expect([new Set(BattleObjPoolUtil.objTable.get(PATH)).size, spines[20].isValid]).toEqual([20, false]);
    // The object kept last is handed out first. It is the one whose properties were changed above,
    // so the checks show that they were reset.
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
      // The waits add up to 29 and then 31 minutes, one on each side of the limit.
      await client.skip(60 * minutes);
      BattleObjPoolUtil.onOrganizeObj();
      expect(spines[0].isValid).toBe(isKept);
    }
  });

  test("a pool doesn't return a component that was destroyed with its layer", () => {
    const take = () => BattleObjPoolUtil.getObject(BattleResObjType.UiKit, "DamageComponent");
    const number = take();
    BattleObjPoolUtil.recoveryObject(BattleResObjType.UiKit, number);
    // Destroyed while it lies in the pool, so `take` has to notice that it is no longer valid and
    // supply another one.
    number.dispose();
    expect(take().isValid).toBe(true);
  });
});
