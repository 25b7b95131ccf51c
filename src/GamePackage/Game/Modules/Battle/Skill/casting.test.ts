/*
 * Casts skills in a small simulated battle and checks what they leave behind: lost hit points,
 * buffs, positions, targets and the steps in which harm lands. A test sets up a SkillTestBattle,
 * adds foes or heroes, registers rows for skills, effects and rules through it, casts, and then
 * advances the battle by seconds with step or by single steps with steps. Echoes and the removal
 * of a clone also need real waits on the client. Chances and damage shares are ten-thousandths, so
 * an initial damage of 10,000 costs a plain foe 100 hit points. Where the outcome hangs on luck,
 * withChance fixes the draw.
 */
import { describe, expect, test, vi } from "vitest";
import { type Appearance, AppearanceType, FightAttrType as Attr, BattleType, DynamicConfigData } from "#game";
import { playing } from "../../../../../../tests/client";
import { BattleConfigure } from "../Const/BattleConfigure";
import { CharacterState, DamageType } from "../Const/enums";
import { Pokemon } from "../Entity/Pokemon";
import { type Attributes, COMMON, giveBuff, testBuff, withChance } from "../testing";
import { PassiveRuleKind as Rule } from "./Collection/PassiveRuleKind";
import { SkillUtil } from "./SkillUtil";
import {
  BuffMoment,
  BuffSide,
  BuffType,
  CAMP_BUFF,
  CollectionSkillUpdateType,
  DamageFormula,
  KNOCK_UP_BUFF,
  SkillTrigger,
  SkillType,
  STUN_BUFF,
} from "./skillEnums";
import { lostBy, SkillTestBattle } from "./testing";

const client = playing("fresh");
const { HitType } = BattleConfigure;
const ALWAYS = 10_000;

const attackOn = (field: SkillTestBattle) =>
  field.skill({ skillType: SkillType.NormalAttack }, { hitPoint: "" });
/**
 * One point of dodge is too little to disturb the damage figures; what counts is whether the
 * target has the buff.
 */
const forTarget = (more = {}) =>
  testBuff(BuffType.Add_Attr, [Attr.dodge, 1], { buffTarget: BuffSide.Target, ...more });

describe("casting skills", () => {
  test("a skill that is only triggered automatically can't be cast during its cooldown", () => {
    const field = new SkillTestBattle();
    const foe = field.foe(400);
    const skill = field.skill({ activeSkill: 0, coolDown: 5000 });
    // The result is the total lost since the start of the test, so a refused cast shows as an
    // unchanged number.
    const lostAfter = (seconds: number) => {
      field.step(seconds);
      field.caster.skillUtil.playSkillEx(DamageType.Use, field.caster, skill, 1);
      field.steps(1);
      return lostBy(foe);
    };
    // The casts come at about 3, 7 and 8 seconds. The second is only 4 seconds after the first and
    // is refused, while the third comes when the 5 seconds are over.
    expect([3, 4, 1].map(lostAfter)).toEqual([100, 100, 200]);
  });

  test("passive rules replace a skill or cast others after it, but no further ones after these", () => {
    const field = new SkillTestBattle();
    const foe = field.foe(400);
    // Damages of 100, 200, 400 and 800 give every combination of casts a different sum, so the
    // total tells exactly which skills were cast.
    const [requested, better, next, last] = [1, 2, 4, 8].map((n) =>
      field.skill({ initialDamage: 10_000 * n }),
    );
    field.rule(Rule.ReplaceSkill, [requested.skillId, better.skillId]);
    field.rule(Rule.FollowUp, [better.skillId, next.skillId, ALWAYS]);
    field.rule(Rule.FollowUp, [next.skillId, last.skillId, ALWAYS]);
    field.cast(requested);
    field.steps(2);
    // 600 is 200 from the replacement plus 400 from its follow-up. The requested skill would have
    // added 100, and a follow-up of the follow-up 800.
    expect(lostBy(foe)).toBe(600);
  });

  test("a skill with an echo casts its extra skill a second later", async () => {
    const field = new SkillTestBattle();
    const foe = field.foe(400);
    // Half the usual damage tells the echo's 50 points apart from the 100 of the skill that causes
    // it.
    const echo = field.skill({ initialDamage: 5000 });
    field.cast(field.skill({ triggerId: field.special(SkillTrigger.Echo, 1, echo.skillId, ALWAYS) }));
    field.steps(2);
    // The two waits lie on either side of the one-second delay: after 0.9 seconds the echo must
    // still be missing, after 1.1 it must have been cast.
    await client.wait(0.9);
    expect(lostBy(foe)).toBe(100);
    await client.wait(0.2);
    field.steps(2);
    expect(lostBy(foe)).toBe(150);
  });

  test("a normal attack uses the effect of the hero's outfit, or else of the weapon", () => {
    const field = new SkillTestBattle();
    const foe = field.foe(400);
    // The effects differ only in the frame of their hit, so the step of the first harm reveals
    // which effect was played.
    const [outfit, weapon] = [9, 5].map((frame) => field.skill({}, { hitPoint: `[${frame}]` }));
    const { careerId } = field.caster;
    Object.assign(DynamicConfigData.t_AppearanceEffect, {
      1: { id: 1, effectId: { [careerId]: outfit.skillEffect } },
      2: { id: 2, effectId: { [careerId]: weapon.skillEffect } },
    });
    // Twelve steps are enough to see the latest of the possible hits, the one in frame 9, before
    // the next cast begins.
    const firstBlow = (skillType: SkillType, appearance: Appearance) => {
      field.caster.appearance = appearance;
      field.cast(field.skill({ skillType }));
      return field.stepsOfHarm(foe, 12)[0];
    };
    const worn = { [AppearanceType.Fashion]: { useId: 1 }, [AppearanceType.Weapon]: { useId: 2 } };
    const armed = { [AppearanceType.Weapon]: { useId: 2 } };
    const { NormalAttack, Skill } = SkillType;
    // The outfit wins over the weapon when both are worn. With neither, and for a skill that isn't
    // a normal attack, the skill's own effect hits in step 1.
    expect([
      firstBlow(NormalAttack, worn),
      firstBlow(NormalAttack, armed),
      firstBlow(NormalAttack, {}),
      firstBlow(Skill, worn),
    ]).toEqual([9, 5, 1, 1]);
  });

  // The text is the total percentage over all hits. In the first row, 1000 + 10 × 100 = 2000 is 20
  // percent, and two hits make 40. A hit number of 0 counts as one hit, and fractions such as 12.5
  // are kept.
  test.each([
    [{ hitNum: 2, initialDamage: 1000, upgradeDamage: 100 }, "40"],
    [{ hitNum: 1, initialDamage: 1250, upgradeDamage: 0 }, "12.5"],
    [{ hitNum: 0, initialDamage: 1000, upgradeDamage: 0 }, "10"],
  ])("a skill's description shows its values after ten upgrades: %o", (numbers, text) => {
    expect(SkillUtil.getSkillDesc(new SkillTestBattle().skill({ skillDesc: "%s", ...numbers }), 10)).toBe(
      text,
    );
  });
});

describe("effects of skills without a projectile", () => {
  // Frame 0 lands in the first step, since nothing can hit before it. When fewer frames are listed
  // than the skill has hits, the others follow one step apart, hence 5, 6 and 7.
  test.each([
    ["[0,10,20]", [1, 10, 20]],
    ["[5]", [5, 6, 7]],
  ])("an effect's hits land in these frames: %s", (hitPoint, steps) => {
    const field = new SkillTestBattle();
    const foe = field.foe(400);
    field.cast(field.skill({ hitNum: 3 }, { hitPoint }));
    expect(field.stepsOfHarm(foe, 30)).toEqual(steps);
  });

  test("an effect hits a limited number of targets in range, who get buffs after the last hit; then the caster is healed", () => {
    const field = new SkillTestBattle();
    const foes = [400, 450, 480, 700].map((x) => field.foe(x));
    const buff = forTarget();
    const triggerId = field.special(SkillTrigger.HealAtEnd, 1000);
    const area = { hitNum: 2, skillTargetNum: 2, skillRange: 200, addBuff: field.buffs(buff), triggerId };
    // The caster must be hurt beforehand, or the healing at the end would not show.
    field.caster.loseHp("500");
    field.cast(field.skill(area, { hitPoint: "[1,5]" }));
    field.steps(5);
    // Both hits have landed by step 5, each costing the two nearest foes 100, but the buff is not
    // there yet. The third foe is in range too and is spared by the limit of two targets.
    expect([foes.map(lostBy), foes[0].hasBuff(buff.buffId)]).toEqual([[200, 200, 0, 0], false]);
    field.steps(1);
    expect(foes.map((foe) => foe.hasBuff(buff.buffId))).toEqual([true, true, false, false]);
    // The healing share of 1000 is a tenth of the maximum of 1000 hit points, which brings the
    // loss from 500 down to 400.
    expect(lostBy(field.caster)).toBe(400);
  });

  test("an effect without a fixed target hits a random enemy, and others around the target position", () => {
    const field = new SkillTestBattle();
    const foes = [400, 450, 480, 700].map((x) => field.foe(x));
    // A draw of 0.99 picks the last of the four enemies, the one at 700. It is 300 away from the
    // foe at 400, so the range of 200 alone could not have reached it.
    withChance(() => 0.99);
    field.cast(field.skill({ hitType: HitType.Follow, skillTargetNum: 3, skillRange: 200 }));
    field.steps(2);
    // The random enemy takes one of the three places, and the foes at 400 and 450 take the other
    // two. The one at 480 is left out although it is in range.
    expect(foes.map(lostBy)).toEqual([100, 100, 0, 100]);
  });

  test("an effect makes no more hits when its caster dies, even while the body is still visible", () => {
    const field = new SkillTestBattle();
    const foe = field.foe(400, { finalAttack: 100 });
    foe.setTarget(field.caster);
    // The hit is due in frame 2, so the foe can die after step 1 with its effect already under
    // way.
    field.cast(field.skill({}, { hitPoint: "[2]" }), DamageType.Use, foe);
    field.steps(1);
    foe.stateMachine.setState(CharacterState.Dead);
    field.steps(2);
    // The foe is still valid here, which shows that it is the death that ends the effect and not
    // the removal of the body.
    expect([foe.isValid, lostBy(field.caster)]).toEqual([true, 0]);
  });

  test("an effect can summon a creature, or a clone that enemies attack; both disappear when their time is up", async () => {
    const field = new SkillTestBattle();
    const foe = field.foe(600);
    // For both kinds of summoning, skillTargetNum is not a number of targets but a lifetime in
    // milliseconds: 2 seconds for the creature and 5 for the clone.
    field.cast(field.skill({ hitType: HitType.Conjure, skillRange: COMMON, skillTargetNum: 2000 }));
    field.cast(field.skill({ hitType: HitType.Ego, skillTargetNum: 5000 }));
    field.steps(1);
    // The test's skills have no animation, so both appear at the caster's position.
    expect([...field.all(Pokemon), ...field.heroes].map(({ x }) => x)).toEqual([100, 100, 100]);
    field.steps(1);
    // Sorting by isAssistHero puts the real hero first and the clone second, whatever their order
    // in the queue.
    const [, clone] = field.heroes.toSorted((a, b) => Number(a.isAssistHero) - Number(b.isAssistHero));
    expect(field.all(Pokemon)).toHaveLength(1);
    expect([clone.getMaxHp(), clone.attr(Attr.finalAttack), foe.targetObj === clone]).toEqual([
      "300",
      100,
      true,
    ]);
    field.step(4.8);
    // Hits by the summoned creature count as hits by its summoner.
    expect(new Set(foe.harms.map(({ attackerId }) => attackerId))).toEqual(new Set([field.caster.entityId]));
    // At about 4.8 seconds the creature's time is long over, while the clone still has a moment
    // left. A dying creature may remain in the list, so the filter looks at its state too.
    expect([
      field.battle.pokemonList.filter(({ isValid, state }) => isValid && state !== CharacterState.Dead),
      field.heroes.length,
    ]).toEqual([[], 2]);
    // This goes past the clone's 5 seconds. The wait that follows gives its body time to
    // disappear, after which the foe must turn back to the real hero.
    field.step(0.3);
    await client.wait(2);
    expect([field.heroes.length, foe.targetObj === field.caster]).toEqual([1, true]);
  });

  test("a clone dies with its hero, in a team fight too", () => {
    const field = new SkillTestBattle();
    // The battle type has to change before the clone is made. In this kind of fight the clone is
    // looked up in the queue of the left camp.
    Object.assign(field.battle.battleConfig!, { battleType: BattleType.TeamCopy });
    field.cast(field.skill({ hitType: HitType.Ego, skillTargetNum: 5000 }));
    field.steps(2);
    const [clone] = field.battle.heroLeftCampQueue.getAllObj();
    // No step follows, so the clone has to die in the same call that kills its hero.
    field.caster.stateMachine.setState(CharacterState.Dead);
    expect(clone.state).toBe(CharacterState.Dead);
  });
});

describe("consequences of a normal attack", () => {
  // The first row shows the upper limit: 9000 is cut to 8000. In the second, 5000 − 1000 leaves
  // 4000. In the third the resistance is subtracted twice, which leaves 3000.
  test.each<[Attributes, Attributes, number, number]>([
    [{ stun: 9000 }, {}, STUN_BUFF, 0.8],
    [{ stun: 5000 }, { ignoreStun: 1000 }, STUN_BUFF, 0.4],
    [{ strikeToFly: 5000 }, { ignoreStrikeToFly: 1000 }, KNOCK_UP_BUFF, 0.3],
  ])("an attack with %o against %o adds buff %d with a chance of %d", (own, theirs, buffId, chance) => {
    const field = new SkillTestBattle(own);
    const foe = field.foe(400, theirs);
    let draw = 0;
    withChance(() => draw);
    const holdsAt = (at: number) => {
      draw = at;
      field.cast(attackOn(field), DamageType.Ordinary);
      field.steps(1);
      return foe.hasBuff(buffId);
    };
    // The failing draw must come first, because a buff added by the successful one would still be
    // there at the next check. The two draws lie just above and just below the expected chance.
    expect([chance + 0.001, chance - 0.001].map(holdsAt)).toEqual([false, true]);
  });

  // The pause is the interval divided by 1 plus the speed bonus, so 800 with a bonus of 10,000
  // gives 400. The last two rows hit the bounds: 5000 is cut to 1000 and 0 is raised to 10.
  test.each([
    [800, 0, 800],
    [800, 10_000, 400],
    [5000, 0, 1000],
    [0, 0, 10],
  ])(
    "an attack is countered; an interval of %d and a speed bonus of %d leave a pause of %d ms",
    (beaBackInterval, beaBackCd, pause) => {
      const field = new SkillTestBattle();
      const foe = field.foe(400, { beaBackProb: ALWAYS, beaBackInterval, beaBackCd });
      // The counterattack is replaced by a stub, which records the call and keeps the foe from
      // really striking back.
      const counter = vi.spyOn(foe, "onUseSkill").mockReturnValue();
      // Both attacks land in the single step below, so even the shortest pause must swallow the
      // second counter.
      for (const _ of [1, 2]) field.cast(attackOn(field), DamageType.Ordinary);
      field.steps(1);
      expect(counter.mock.calls).toEqual([[DamageType.BeaBack]]);
      expect(foe.beaBackTimeMs - field.battle.getRunTimeMs()).toBeCloseTo(pause);
    },
  );

  test("an attack may heal its caster by a share of the maximum hit points", () => {
    const field = new SkillTestBattle({ cureProb: ALWAYS, cureWeight: 500 });
    field.foe(400);
    field.caster.loseHp("500");
    field.cast(attackOn(field), DamageType.Ordinary);
    field.steps(1);
    // A weight of 500 is 5 percent of 1000 hit points, so 50 of the 500 lost come back.
    expect(lostBy(field.caster)).toBe(450);
  });

  test("a pet's attack is countered against the pet's owner, unless the pet resists that", () => {
    const field = new SkillTestBattle();
    const foe = field.foe(400, { beaBackProb: 5000 });
    // Following another hero makes the caster count that hero as its master, and counters are
    // aimed at the master.
    const master = (field.caster.followTargetObj = field.hero());
    const counter = vi.spyOn(foe, "onUseSkill").mockReturnValue();
    // A draw of 0 succeeds with even the smallest positive chance, so the resistance alone
    // decides.
    withChance(() => 0);
    const countersAgainst = (ignoreBeaBack: number) => {
      field.caster.setAttr(Attr.ignoreBeaBack, ignoreBeaBack);
      field.cast(attackOn(field), DamageType.Ordinary);
      field.steps(1);
      return counter.mock.calls.length;
    };
    // The calls add up over both rounds. A resistance of 5000 cancels the foe's chance of 5000
    // completely, while 4999 leaves one ten-thousandth, enough for the draw of 0.
    expect([5000, 4999].map(countersAgainst)).toEqual([0, 1]);
    expect(foe.targetObj).toBe(master);
  });

  test("a limited reaction to attacks is used up by each random draw, even an unsuccessful one", () => {
    const field = new SkillTestBattle();
    const foe = field.foe(400);
    foe.setTarget(field.caster);
    const [unlikely, sure] = [field.skill({ initialDamage: 50_000 }), field.skill()];
    // This reaction may be used once and has a chance of only one ten-thousandth, which the draw
    // of 0.5 misses. The other reaction names no chance and may be used twice.
    field.rule(Rule.ReactToHit, [DamageType.Ordinary, unlikely.skillId, 1, 1], foe);
    field.rule(Rule.ReactToHit, [DamageType.Ordinary, sure.skillId, 2], foe);
    withChance(() => 0.5);
    for (const _ of [1, 2, 3]) {
      field.cast(attackOn(field), DamageType.Ordinary);
      field.steps(3);
    }
    // Two reactions of 10 points each make 20 over the three attacks. The unlikely skill is five
    // times as strong and would have added 50.
    expect(lostBy(field.caster)).toBe(20);
    expect(foe.collectionSkillManager.hurtUseSkill.get(DamageType.Ordinary)).toEqual([]);
  });
});

describe("buffs that skills add", () => {
  test("buffs go to the first heroes of the side, and a dead one counts too; buffs for a whole side need no hero", () => {
    const field = new SkillTestBattle();
    for (const _ of [2, 3, 4]) field.hero();
    const heroes = field.battle.heroQueue.getAllObj();
    // The second hero only reports being dead and stays in the queue, so it can still take up one
    // of the three places.
    vi.spyOn(heroes[1], "isAlive", "get").mockReturnValue(false);
    const forThree = testBuff(BuffType.Add_Attr, [Attr.crit, 100], { skillTargetNum: 3 });
    const forSide = testBuff(BuffType.Add_Attr, [Attr.hit, 70], { buffTargetType: CAMP_BUFF });
    const never = testBuff(BuffType.Add_Attr, [Attr.hit, 5], { probability: 0 });
    // Without an effect the skill hits nothing, and the buffs have to arrive all the same.
    field.cast(field.skill({ addBuff: field.buffs(forThree, forSide, never) }, null));
    expect(heroes.map((hero) => hero.hasBuff(forThree.buffId))).toEqual([true, false, true, false]);
    // The fourth hero is beyond the limit of three and still has the bonus meant for the whole
    // side. A total of 75 would mean that the buff with probability 0 had been added.
    expect(heroes[3].attr(Attr.hit)).toBe(70);
  });

  test("damage over time is never critical, whatever the caster's chance", () => {
    const field = new SkillTestBattle({ crit: ALWAYS, critDamage: 20_000 });
    const foe = field.foe(400);
    const burn = testBuff(BuffType.Deduct_Attack_Sec, [ALWAYS, DamageFormula.Ordinary], {
      buffTarget: BuffSide.Target,
    });
    field.cast(field.skill({ addBuff: field.buffs(burn) }));
    field.step(1.5);
    // With a critical chance of 100 percent, a tick that could be critical would push the loss
    // above 200.
    expect(lostBy(foe)).toBe(200);
  });

  // The buff lasts 1 second, and both rules apply to it. The general one adds 50 percent and the
  // one for the label 30; they are summed, so the result is 1.8 and not 1.95.
  test.each([
    ["any", BuffType.Benumb, 1, 1.8],
    ["invincibility, only by the rule for its label", BuffType.Invincible, 1, 1.3],
    ["buffs of a skill without a button don't last longer", BuffType.Benumb, 0, 1],
  ])("buffs last longer by the caster's passive rules: %s", (_case, kind, activeSkill, seconds) => {
    const field = new SkillTestBattle();
    field.rule(Rule.LongerBuffs, [5000]);
    field.rule(Rule.LongerLabelledBuffs, [3000, "ward"]);
    const buff = testBuff(kind, [], { duration: 1000, buffLabel: '["ward"]' });
    field.cast(
      field.skill(
        { activeSkill, addBuff: field.buffs(buff), addBuffTime: BuffMoment.Cast, skillTarget: 1 },
        null,
      ),
    );
    // The two checks lie 0.1 seconds before and after the expected end.
    field.step(seconds - 0.1);
    expect(field.caster.hasBuff(buff.buffId)).toBe(true);
    field.step(0.2);
    expect(field.caster.hasBuff(buff.buffId)).toBe(false);
  });
});

describe("automatic skills and passive rules", () => {
  test("automatic skills wait for the wave, a target and the end of a stun; an attribute shortens their cooldown", () => {
    const field = new SkillTestBattle({ skillCdReduce: 2500 });
    const { caster } = field;
    caster.skillBag = [[field.skill({ coolDown: 10_000 }).skillId, 0]];
    caster.addComp("SkillAIComponent");
    // A second passes with no enemy around, so that the wait measured below starts from a skill
    // that is ready but has no target.
    field.step(1);
    const foe = field.foe(400);
    caster.waitSkillBagTime = 0.5;
    const [first, second] = field.stepsOfHarm(foe, 280);
    // The second hit comes in step 18 + 243 = 261, inside the 280 steps watched.
    expect([first, second - first]).toEqual([18, 243]);
    giveBuff(caster, testBuff(BuffType.KnockFly, [0]));
    // A third hit would be due around step 504, counted from the first window, and this second
    // window runs to 560. It stays empty only because the caster can't act.
    expect(field.stepsOfHarm(foe, 280)).toEqual([]);
  });

  test("a skill whose cooldown ends with a kill is ready again, even if the monster was attacking another hero", () => {
    const field = new SkillTestBattle();
    const { caster } = field;
    const [weak, next] = [field.foe(400, { finalHp: 100 }), field.foe(500)];
    // The kill must count for the caster who made it, so the victim is made to fight someone else.
    weak.setTarget(field.hero());
    const triggerId = field.special(SkillTrigger.KillResetsCooldown, 0);
    caster.skillBag = [[field.skill({ coolDown: 10_000, triggerId }).skillId, 0]];
    caster.addComp("SkillAIComponent");
    field.step(1);
    caster.setTarget(next);
    field.step(1);
    // The second foe is hit within two seconds although the cooldown is 10, which is possible only
    // if the kill ended it.
    expect([weak, next].map(lostBy)).toEqual([100, 100]);
  });

  test("refreshed passive rules keep their cooldowns and don't add up; a restart resets the cooldowns", () => {
    const field = new SkillTestBattle();
    const foe = field.foe(400);
    const every = field.ruleRow(Rule.CastEverySoOften, [field.skill().skillId, 60_000]);
    // With an interval of a tenth of a second, this rule would show up in the damage at once if
    // the ban were ignored.
    const banned = field.ruleRow(Rule.CastEverySoOften, [field.skill().skillId, 100]);
    const lasting = [
      field.ruleRow(Rule.HurtTheHealthy, [1000, 1000]),
      field.ruleRow(Rule.LongerFight, [10_000]),
    ];
    const treasures = [every, banned, ...lasting].map(({ skillId }) => [skillId, 1] as const);
    field.caster.addComp("CollectionSkillAIComponent");
    const lostAfter = (update: CollectionSkillUpdateType) => {
      field.scene.collectionSkillUtil.updateReportCollectionData(
        field.caster,
        treasures,
        [banned.skillId],
        update,
      );
      field.step(1);
      return lostBy(foe);
    };
    const { Init, Update } = CollectionSkillUpdateType;
    // The skill's 100 points grow to 110 by the damage rule. The two updates cast nothing new,
    // because the interval of a minute goes on. The restart allows one more cast, again worth 110
    // and not more, so the bonus has not piled up.
    expect([Init, Update, Update, Init].map(lostAfter)).toEqual([110, 110, 110, 220]);
    // Four refreshes in a row must still leave the extra time of a single rule.
    expect(field.battle.AddLimitedTime).toBe(10_000);
  });

  test("a rule that works once per fight doesn't work again after the rules were refreshed", () => {
    const field = new SkillTestBattle();
    const { caster } = field;
    const rescue = field.ruleRow(Rule.ReactToHit, [DamageType.Deadly, field.skill({}, null).skillId, 1]);
    const leftAfter = (update: CollectionSkillUpdateType) => {
      field.scene.collectionSkillUtil.updateReportCollectionData(caster, [[rescue.skillId, 1]], [], update);
      // Refilling the hit points gives each round the same start, so only the state of the rule
      // can change the result.
      caster.initHp();
      caster.subHp("9999");
      return caster.getHp();
    };
    const { Init, Update } = CollectionSkillUpdateType;
    // The rule saves the hero with 1 hit point, and its single use survives an update. Only a
    // restart makes it available again.
    expect([Init, Update, Init].map(leftAfter)).toEqual(["1", "0", "1"]);
  });

  test("a follower gets only the treasures that apply to all heroes", () => {
    const field = new SkillTestBattle();
    const follower = Object.assign(field.hero(), { leaderObj: field.caster });
    // The overlay value also serves as the rule's first parameter, under which the parry is
    // stored. The remaining key therefore tells which treasure was kept.
    const treasures = [0, 1].map(
      (miBaoOverlay) =>
        [field.ruleRow(Rule.Parry, [miBaoOverlay, 100], { miBaoOverlay }).skillId, 1] as const,
    );
    field.scene.collectionSkillUtil.updateReportCollectionData(
      follower,
      treasures,
      [],
      CollectionSkillUpdateType.Init,
    );
    expect([...follower.collectionSkillManager.hurtParry.keys()]).toEqual([1]);
  });
});
