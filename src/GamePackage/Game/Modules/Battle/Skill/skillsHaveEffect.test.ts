/**
 * For each part of a skill (passive rule, each buff, each special property, own hits), one fight runs with it and one
 * without. The results must differ as expected.
 */
import { beforeAll, expect, test } from "vitest";
import { ConfigManager } from "#core";
import { FightAttrType as Attr, DynamicConfigData } from "#game";
import { playing } from "../../../../../../tests/client";
import { share } from "../Tools/bigNumberArithmetic";
import { type Attributes, BOSS, COMMON, giveBuff, rowsOf, testBuff } from "../testing";
import { PassiveRuleKind as Rule } from "./Collection/PassiveRuleKind";
import { BuffSide, BuffType, CollectionSkillUpdateType, SkillTrigger as Special } from "./skillEnums";
import { type BuffRow, parseList, parseNumbers } from "./skillRows";
import {
  type FightSetup,
  type FightStats,
  type SkillSource,
  simulateFight,
  type TestedSkill,
} from "./skillTestFight";

const client = playing("everything");
beforeAll(() => client.stopFighting());

/**
 * A function, like the two below it, so the table is read when a test asks for it and not while
 * the module is being evaluated.
 */
const skills = () => DynamicConfigData.t_skill;
const scrolls = () => Object.values(DynamicConfigData.t_SkillEquip);
const pets = () => Object.values(DynamicConfigData.t_Pet);
/**
 * Several rows can share a name, and then all of them are returned. An unknown name gives an empty
 * list.
 */
const scrollNamed = (name: string) => scrolls().filter(({ skill }) => skills()[skill].skillName === name);
/**
 * A name without a matching row adds no scroll and raises no error, so a misspelt one shows only
 * in the outcome of the fight.
 */
const wearing = (...names: string[]) => ({ scrolls: names.flatMap(scrollNamed).map(({ id }) => id) });
/**
 * Of several rows with this name the last one counts. The result is undefined if there is none,
 * which is why callers fall back to 0.
 */
const skillNamed = (name: string) =>
  Object.values(rowsOf("t_skill")).findLast(({ skillName }) => skillName === name);

/**
 * Higher must mean more effect, because the tests ask only whether one fight's number is greater
 * than the other's.
 */
type Metric = (outcome: FightStats) => number;
/** What the tested part of a skill must raise, and a fight in which it does. */
type Expectation = [metric: Metric, setting?: () => FightSetup];

const dealt: Metric = (outcome) => outcome.dealt;
/**
 * Negated so that less damage counts as more: 300 taken with the part and 500 without it gives
 * -300 > -500.
 */
const spared: Metric = (outcome) => -outcome.taken;
const healed: Metric = (outcome) => outcome.healed;
const controlledSeconds: Metric = (outcome) => outcome.controlledSeconds;
/**
 * Rises with earlier casts and not only with more of them: a cast at second 10 adds 50, one at
 * second 12 adds 48. A shorter cooldown therefore shows even if the number of casts stays the
 * same.
 */
const buttons: Metric = (outcome) => outcome.buttons;
const ownCasts: Metric = (outcome) => outcome.ownCasts;
/**
 * An id that did nothing has no entry in the map. It must count as 0, because a comparison with
 * undefined is false even when the part worked in the other fight.
 */
const acts =
  (id: number): Metric =>
  (outcome) =>
    outcome.acts.get(id) ?? 0;

const hero = (attributes: Attributes) => () => ({ hero: attributes });
const casting = () => wearing("火球符", "烈焰掌", "冰锥符");
/** Long enough for every spell to be cast a second time. */
const LONG = { seconds: 30 };
const recasting = () => ({ ...casting(), ...LONG });
const slowFoes = () => ({ foes: { moveSpeedPercent: -9000 } });
const stunning = () => wearing("惊雷符");
/** Each hit takes more than a tenth of the hero's hit points, so that `Rule.Parry` applies too. */
const losing = () => ({ hero: { finalHp: 60_000 }, foes: { finalAttack: 7000 }, wave: [COMMON] });
/**
 * With 10,500 hit points in place of the default 1e7, foes can die to a hero whose attack is 1000,
 * so that kills and later waves come within reach.
 */
const winning = () => ({ foes: { finalHp: 10_500 }, wave: [COMMON], ...LONG });
/**
 * At most five pets, in table order. For a tested pet, `equip` drops those whose first tag is the
 * same as its own. It also sets the squad skill of the lent ones to 0, so they take part without
 * adding squad skills that would blur the comparison.
 */
const withPets = (suits: (pet: Tables["t_Pet"]) => boolean) => ({
  pets: pets()
    .filter(suits)
    .slice(0, 5)
    .map(({ id }) => id),
});
const anyPets = () => withPets(() => true);
const weakFoes = (): FightSetup => ({
  ...LONG,
  // Runs after each second of battle, so the first second is fought before any change. From then
  // on each foe starts the second at a fifth of its hit points, for example 2e6 of 1e7, including
  // foes that arrive with a later wave.
  meanwhile(_hero, { monsters }) {
    for (const foe of monsters) foe.hpObj?.setHp(share(foe.getMaxHp(), 2000));
  },
});
/** For skills that remove harmful buffs. Passive rules do so when they are applied. */
const ailing = (): FightSetup => ({
  ...LONG,
  // The order matters: the poison has to be on the hero before the passive rules are applied
  // again, or there would be nothing to remove. So calls in the first two seconds of battle give
  // the poison, and the later ones refresh the rules.
  meanwhile(hero, arena) {
    const poison = testBuff(BuffType.Deduct_Hp_Sec, [], { buffLabel: '["poison"]' });
    if (arena.battle.getRunTime() < 2) giveBuff(hero, poison, { lossHp: "1000" });
    else arena.scene.refreshAllCollectionData(CollectionSkillUpdateType.Update);
  },
});

/** What is expected to change when the tested fighter has more of an attribute. */
const ATTRIBUTES: { [Attribute in Attr]?: Expectation } = {
  [Attr.hurtAdd]: [dealt],
  [Attr.crit]: [dealt],
  [Attr.critDamage]: [dealt, hero({ crit: 1 })],
  [Attr.doubleAttack]: [dealt],
  [Attr.beaBackProb]: [dealt],
  [Attr.bossDamage]: [dealt, () => ({ wave: [BOSS] })],
  [Attr.skillAddHurt]: [dealt, casting],
  [Attr.attackSpeedPercent]: [dealt],
  [Attr.petDamageAdd]: [dealt, () => ({ pets: withPets(({ tag }) => tag.includes(5)).pets.slice(0, 4) })],
  [Attr.petSpeedPercent]: [dealt, anyPets],
  [Attr.skillCdReduce]: [buttons, recasting],
  [Attr.dodge]: [spared],
  [Attr.hurtReduce]: [spared],
  [Attr.stun]: [controlledSeconds],
  [Attr.ignoreStun]: [dealt, () => ({ foes: { stun: 1 } })],
};

/** The same when an enemy's attribute changes. */
const OF_ENEMIES: { [Attribute in Attr]?: Expectation } = {
  [Attr.injureDamageAdd]: [dealt],
  [Attr.attackSpeedPercent]: [spared, () => ({ seconds: 45 })],
  [Attr.moveSpeedPercent]: [(outcome) => outcome.distance, () => ({ ...slowFoes(), ...LONG })],
};

/**
 * The first number in `buffEffect1` is the attribute. The same attribute can call for opposite
 * results: more attack speed for the caster raises the damage dealt, while a change to an enemy's
 * is measured by the damage taken. An attribute missing from the chosen table gives undefined,
 * which the test reports as a failure.
 */
const byAttribute = ({ buffTarget, buffEffect1 }: BuffRow) =>
  (buffTarget === BuffSide.Caster ? ATTRIBUTES : OF_ENEMIES)[parseNumbers(buffEffect1)[0] as Attr];

/**
 * The Record type makes the compiler demand an entry for each buff type. Where the result depends
 * on the buff's own row, the entry is a function, which `partsOf` recognises by its type and calls
 * with that row.
 */
const BUFFS: Record<BuffType, Expectation | typeof byAttribute> = {
  [BuffType.Add_Attr]: byAttribute,
  [BuffType.Add_Pet_Attr]: byAttribute,
  [BuffType.Add_Attr_Sec]: byAttribute,
  [BuffType.Aizzy_Add_Attr]: byAttribute,
  [BuffType.Cut_CD]: [ownCasts, winning],
  [BuffType.Recover_Hp_Sec]: [buttons, recasting],
  [BuffType.Skill_Cut_CD]: [buttons, recasting],
  [BuffType.Invincible]: [spared],
  [BuffType.Shield]: [spared],
  [BuffType.KnockFly]: [controlledSeconds],
  [BuffType.Benumb]: [controlledSeconds],
  [BuffType.Deduct_Hp_Sec]: [dealt],
  [BuffType.Deduct_Attack_Sec]: [dealt],
  [BuffType.Deduct_Hp_Ex1]: [dealt],
  [BuffType.Recover_Hp_Probability]: [dealt],
  [BuffType.Attack_Deduct_Hp]: [dealt],
  [BuffType.Stun_Harm]: [dealt],
  [BuffType.Kill_Instantly]: [(outcome) => outcome.kills, winning],
  [BuffType.DrawCard_Skill]: [healed],
  [BuffType.Recover_Hp_Ex1]: [healed],
  [BuffType.Recover_Hp_BeaBack]: [healed],
  [BuffType.Invincible_Ex1]: [healed, losing],
};

/** As a metric: how often the last skill or buff among the rule's parameters is used. */
const NAMED = Symbol("the skill or buff that it names");
/**
 * Unlike in an `Expectation`, the setting receives the rule's parameters, so the fight can include
 * the very pets or scrolls that the rule is about. `ruleOf` converts one into the other.
 */
type RuleExpectation = [metric: Metric | typeof NAMED, setting?: (numbers: readonly number[]) => FightSetup];

/**
 * Relies on the tag being the first parameter of the rule. The pet may have it at any position
 * among its own tags.
 */
const petsOfTag = ([tag]: readonly number[]) => withPets((pet) => pet.tag.includes(tag));
/**
 * Takes all parameters of the rule without knowing which ones are skills: a number that no scroll
 * has as its skill simply selects nothing.
 */
const scrollsIn = (numbers: readonly number[]) => ({
  scrolls: scrolls().flatMap(({ id, skill }) => (numbers.includes(skill) ? id : [])),
});
/**
 * A tiny value is enough, because with the default draw of 0 everything that has a chance at all
 * happens.
 */
const critical = hero({ crit: 1 });

/**
 * An entry has one of three forms: a pair, whose metric may be `NAMED`; a function that works out
 * the whole expectation from the rule's parameters; or null if the rule itself has nothing to
 * test. A new rule doesn't compile until it has an entry.
 */
const RULES: Record<
  Rule,
  RuleExpectation | ((numbers: readonly number[]) => Expectation | undefined) | null
> = {
  [Rule.BuffsOnly]: null,
  [Rule.PetsCastOwnedSkill]: [NAMED, petsOfTag],
  [Rule.PetHitCastsOwnedSkill]: [NAMED, petsOfTag],
  [Rule.PetHitMayBuff]: [NAMED, petsOfTag],
  [Rule.PetsGiveFollowUp]: [NAMED, (numbers) => ({ ...petsOfTag(numbers), ...scrollsIn(numbers) })],
  [Rule.PetAttackMayCast]: [NAMED, anyPets],
  [Rule.ReplaceSkill]: [NAMED, scrollsIn],
  [Rule.FollowUp]: [NAMED, scrollsIn],
  [Rule.CastAtEachWave]: [NAMED],
  [Rule.AfterEveryActiveSkill]: [NAMED],
  [Rule.CastMayCast]: [NAMED],
  [Rule.EveryNthCastCasts]: [NAMED],
  [Rule.CastEverySoOften]: [NAMED],
  // Counts how many different skills were used, not how often. If the rule lists three and two of
  // them acted, the result is 2, however many casts there were.
  [Rule.CastOneOfSeveral]: (ids) => [
    (outcome) => ids.filter((id) => outcome.acts.has(id)).length,
    () => LONG,
  ],
  [Rule.HitCasts]: [NAMED],
  [Rule.ReactToEveryHit]: [NAMED],
  [Rule.ReactToHit]: [NAMED, () => ({ ...losing(), foes: { finalAttack: 7000, crit: 1 }, wave: [BOSS] })],
  [Rule.CountersCast]: [NAMED, hero({ beaBackProb: 1 })],
  [Rule.BuffAtLowHp]: [
    NAMED,
    () => ({ ...losing(), foes: { finalAttack: 2500, finalHp: 10_000 }, wave: [BOSS, BOSS] }),
  ],
  [Rule.CastAtLowHp]: [NAMED, () => ({ foes: { finalHp: 10_000 }, wave: [BOSS] })],
  [Rule.CompareHp]: [NAMED],
  [Rule.CritGivesBuff]: [NAMED],
  [Rule.StunGivesBuff]: [NAMED],
  [Rule.StacksCast]: [NAMED, () => ({ worn: [skillNamed("刀势")?.skillId ?? 0] })],
  [Rule.BuffEndCasts]: [NAMED, () => LONG],
  [Rule.NewBuffCasts]: [NAMED, () => wearing("护体金钟")],
  [Rule.CastSelfAtLowHp]: [healed, losing],
  [Rule.PetHitsHeal]: [healed, (numbers) => ({ ...petsOfTag(numbers), ...LONG })],
  [Rule.PetsWeakenMonsters]: [spared, petsOfTag],
  [Rule.Parry]: [(outcome) => outcome.dealt, losing],
  [Rule.HurtLimit]: [(outcome) => outcome.dealt, () => ({ foes: { finalHp: 1500 }, wave: [BOSS] })],
  [Rule.Cleanse]: [spared, ailing],
  [Rule.LongerBuffs]: [controlledSeconds, stunning],
  [Rule.LongerLabelledBuffs]: [controlledSeconds, stunning],
  [Rule.BuffsHurt]: [dealt, stunning],
  [Rule.SkillsHurtTheWeak]: [dealt, () => ({ ...casting(), ...weakFoes() })],
  [Rule.HurtTheHealthy]: [dealt],
  [Rule.EveryNthAttackHurtsMore]: [dealt],
  [Rule.AttackMayHurtMore]: [dealt],
  [Rule.FirstAttackHurtsMore]: [dealt],
  [Rule.LongerCombo]: [dealt],
  [Rule.FirstDamageResetsCooldowns]: [buttons, () => ({ ...recasting(), ...slowFoes(), wave: [COMMON] })],
  [Rule.ShorterCooldown]: [buttons, (numbers) => ({ ...scrollsIn(numbers), ...LONG })],
  [Rule.PetHitShortensCooldown]: [buttons, () => ({ ...recasting(), ...anyPets() })],
  [Rule.RankShortensLongest]: [buttons, recasting],
  [Rule.AttackCastsSkillOfRank]: [buttons],
  [Rule.CastAnyEquipped]: [buttons, casting],
  [Rule.PetsShortenOwnSkills]: [
    ownCasts,
    ([quality]) => ({
      ...withPets((pet) => pet.quality === quality),
      worn: [skillNamed("踏阵")?.skillId ?? 0],
      ...LONG,
    }),
  ],
  [Rule.LongerFight]: [(outcome) => outcome.limit],
  [Rule.RolesGiveAttribute]: ([attribute]) => ATTRIBUTES[attribute as Attr],
  // The pets are lent only if the first parameter isn't 0. The attribute then decides what is
  // measured, as it does for a buff.
  [Rule.AlikePetsGiveAttribute]: ([count, attribute]) =>
    withSetup(count ? petsOfTag([2]) : {}, ATTRIBUTES[attribute as Attr]),
  [Rule.UnlikePetsGiveAttribute]: ([, attribute]) => withSetup(anyPets(), ATTRIBUTES[attribute as Attr]),
};

/**
 * `setting` is spread last, so its keys replace those of the expectation's own fight: lent pets
 * displace other pets, but a `hero` entry survives beside them. The merge is shallow. Undefined is
 * passed on, so that an attribute without an expectation still fails the test.
 */
const withSetup = (setting: FightSetup, expected?: Expectation): Expectation | undefined =>
  expected && [expected[0], () => ({ ...expected[1]?.(), ...setting })];

const SPECIALS: Record<Special, Expectation> = {
  [Special.Echo]: [dealt],
  [Special.TemporaryAttr]: [dealt],
  [Special.PetTagBonus]: [dealt, () => petsOfTag([5])],
  [Special.LowHpBonus]: [dealt, weakFoes],
  [Special.Seckill]: [dealt],
  [Special.SplashOfAttack]: [dealt, critical],
  [Special.HealAtEnd]: [healed],
  [Special.KillResetsCooldown]: [ownCasts, () => ({ foes: { finalHp: 100 }, hero: { finalAttackSpeed: 1 } })],
  [Special.ShortensLongestCooldown]: [buttons, recasting],
  [Special.Cleanse]: [spared, ailing],
};

interface Part {
  name: string;
  /**
   * If it is absent, both fights score 0 and the part is reported as broken. A kind without an
   * expectation is thus noticed and not skipped.
   */
  expected?: Expectation;
  /** Changes to the skill's row that remove the part. */
  without: Partial<TestedSkill["skill"]>;
}

function ruleOf({ trigger, triggerPara }: TestedSkill["skill"]): Part[] {
  const expectation = trigger ? RULES[Number(trigger) as Rule] : null;
  if (expectation === null) return [];
  // Parameters may be nested one level deep: `[3,[101,102]]` becomes 3, 101, 102. The result is a
  // new array, which matters because `parseList` hands out the same cached one to all callers.
  const numbers = parseList<number | number[]>(triggerPara).flat();
  // Only the trigger is exchanged. The skill's buffs, special properties and hits stay in its row,
  // so the two fights differ in the rule alone.
  const part = { name: Rule[Number(trigger)], without: { trigger: Rule.BuffsOnly } };
  if (typeof expectation === "function") return [{ ...part, expected: expectation(numbers) }];
  const [metric, setting] = expectation;
  // Searching from the end skips trailing numbers that aren't ids: of 3, 101, 5000 it picks 101 if
  // 5000 is in neither table. With no match it is 0.
  const named = numbers.findLast((id) => skills()[id] ?? DynamicConfigData.t_buff[id]) ?? 0;
  // Binds the parameters to the setting and replaces `NAMED` with a counter for the id just found,
  // so callers get an ordinary `Expectation`.
  return [{ ...part, expected: [metric === NAMED ? acts(named) : metric, () => setting?.(numbers) ?? {}] }];
}

function partsOf({ skill }: TestedSkill): Part[] {
  const { t_buff, t_SkillTrigger } = DynamicConfigData;
  // Writes the list back as text, since that is how the row stores it. `[11,12]` without 11
  // becomes `[12]`, and a list with a single id becomes `[]`. An id that occurs twice is removed
  // in both places.
  const others = (list: string, id: number) =>
    JSON.stringify(parseNumbers(list).filter((other) => other !== id));
  const buffs = parseNumbers(skill.addBuff).map((id): Part => {
    const expectation = BUFFS[t_buff[id].buffType as BuffType];
    const expected = typeof expectation === "function" ? expectation(t_buff[id]) : expectation;
    return { name: `buff ${id}`, expected, without: { addBuff: others(skill.addBuff, id) } };
  });
  const specials = parseNumbers(skill.triggerId).map((id): Part => {
    const kind: Special = t_SkillTrigger[id].trigger2;
    return {
      name: Special[kind],
      expected: SPECIALS[kind],
      without: { triggerId: others(skill.triggerId, id) },
    };
  });
  // Taking away `skillEffect` is meant to remove just the hits, so the buffs and special
  // properties remain in the row for the comparison.
  const blows: Part[] =
    skill.initialDamage > 0 ? [{ name: "blows", expected: [dealt], without: { skillEffect: 0 } }] : [];
  const rules = ruleOf(skill);
  // A skill that is cast by its own passive rule needs that rule's condition.
  const occasion = Number(skill.trigger) === Rule.CastSelfAtLowHp ? losing() : {};
  // The order is used by the treasure test below, which searches from the end: own hits come first
  // there, then the last buff, and the rule last.
  return [
    ...rules,
    ...buffs,
    ...specials.map((part) => ({ ...part, expected: withSetup(occasion, part.expected) })),
    ...blows,
  ];
}

/**
 * A Map keeps the last value set for a key, so the order of `found` decides which of several
 * namesakes is tested.
 */
const testedSkills = (source: SkillSource, found: [skillId: number, id?: number][]): TestedSkill[] => [
  // Skills with the same name differ at most in their stars: test the one with the most.
  ...new Map(
    found.map(([skillId, id]) => [skills()[skillId].skillName, { source, id, skill: skills()[skillId] }]),
  ).values(),
];
/**
 * These have no `id`, because nothing but the skill itself is worn: `arenaFor` adds its id to the
 * hero's other skills.
 */
const worn = (ids: readonly number[]) =>
  testedSkills(
    "worn",
    ids.map((id) => [id]),
  );
/**
 * These tables are nested one level deeper than the others, hence the two steps before the rows
 * are reached.
 */
const seniors = (table: object) =>
  worn(
    Object.values(table)
      .flatMap(Object.values)
      .flatMap((row) => row.skillId),
  );
const treasures = () =>
  testedSkills(
    "treasure",
    Object.values(DynamicConfigData.t_CollectionSkill).map(({ skill }) => [skill]),
  );
const spells = () =>
  testedSkills(
    "scroll",
    scrolls().map(({ skill, id }) => [skill, id]),
  );
const careers = () => Object.values(DynamicConfigData.t_Career);

/**
 * The lists are functions because test titles are needed before the tables are. The test of
 * chances goes through the same groups, so a group added here is covered by both.
 */
const OWNED: [string, () => TestedSkill[]][] = [
  ["treasures", treasures],
  [
    "pets",
    () =>
      testedSkills(
        "pet",
        pets().map(({ squadSkill, id }) => [squadSkill, id]),
      ),
  ],
  ["mounts", () => seniors(DynamicConfigData.t_MountSeniorAttr)],
  ["hidden weapons", () => seniors(DynamicConfigData.t_HiddenWeaponsSeniorAttr)],
  ["back decorations", () => seniors(DynamicConfigData.t_BackSeniorAttr)],
  [
    "magic equipment",
    () => worn(Object.values(DynamicConfigData.t_GodEquip).flatMap(({ skillIds }) => skillIds)),
  ],
  ["spells", spells],
  [
    "careers' skills",
    () =>
      testedSkills(
        "career",
        careers()
          .filter(({ stage }) => stage <= 3)
          .map(({ selfSkill, id }) => [selfSkill[0], id]),
      ),
  ],
  [
    "careers' passive skills",
    () => worn(careers().flatMap(({ skillStage4, skillStage5 }) => [...skillStage4, ...skillStage5])),
  ],
  [
    "skills offered in the mount dungeon",
    () =>
      testedSkills(
        "chosen",
        Object.values(DynamicConfigData.t_MountCopySkill).map(({ skillId }) => [skillId]),
      ),
  ],
  [
    "bosses",
    () =>
      testedSkills(
        "boss",
        Object.values(ConfigManager.get("t_monster") as Tables["t_monster"][]).flatMap(({ passiveSkills }) =>
          passiveSkills.map((id): [number] => [id]),
        ),
      ),
  ],
];

test.each(OWNED)("%s have the effects that their table rows describe", async (_what, all) => {
  // Failures are collected, so that one run names every broken part of the group and not just the
  // first.
  const broken = [];
  // An empty group would otherwise pass without a single fight.
  expect(all().length).toBeGreaterThan(0);
  for (const tested of all())
    for (const { name, expected, without } of partsOf(tested)) {
      const [metric, setting] = expected ?? [() => 0];
      // The fights must run one after the other. `simulateFight` replaces members of shared
      // objects and keeps the undo steps in one module-wide list, so two at once would undo each
      // other's changes. The random draws are fixed, which leaves the removed part as the
      // difference between the two.
      const whole = await simulateFight(client, tested, setting?.() ?? {});
      const less = await simulateFight(
        client,
        { ...tested, skill: { ...tested.skill, ...without } },
        setting?.() ?? {},
      );
      // Written as a negation so that equal results count as broken, and so does NaN, for which
      // `<=` would be false.
      if (!(metric(whole) > metric(less)))
        broken.push(`${tested.skill.skillName}, ${name}: ${metric(whole)}, without it ${metric(less)}`);
    }
  expect(broken).toEqual([]);
});

/**
 * Matches the chance in a skill's Chinese text: "with a chance of …%", or the increase of a chance that is 0 otherwise.
 */
const CHANCE = /(?:有|(?<!抗|侠客，)(?:暴击|闪避|连击|反击|击晕)提高)([\d.]+)%/g;

test("every chance in a skill's text is the real one: a draw just below it succeeds, one just above it doesn't", async () => {
  // On the scale from 0 to 1: for 12.5% in the text, the two draws are 0.1245 and 0.1255.
  const HAIR = 0.0005;
  const named = OWNED.flatMap(([, all]) => all()).flatMap((tested) =>
    [...tested.skill.skillDesc.matchAll(CHANCE)].map(([, percent]) => ({
      tested,
      chance: Number(percent) / 100,
    })),
  );
  // One part that does better with the lucky draw is enough, since the text doesn't say which part
  // its chance belongs to. If none does, the result is undefined, which counts as untrue.
  const decides = async (tested: TestedSkill, chance: number) => {
    for (const { expected: [metric, setting] = [() => 0] } of partsOf(tested)) {
      const at = (draw: number) => simulateFight(client, tested, { ...setting?.(), draw });
      const [lucky, unlucky] = [await at(chance - HAIR), await at(chance + HAIR)];
      // The chance may be that of an attribute which a rule's buff raises, such as dodging. The usual measure of such a
      // rule only counts how often the buff is added, so compare the damage taken too.
      if ([metric, spared].some((measure) => measure(lucky) > measure(unlucky))) return true;
    }
  };
  const untrue = [];
  for (const { tested, chance } of named)
    if (!(await decides(tested, chance))) untrue.push(`${tested.skill.skillName}: ${chance}`);
  // Guards against texts that no longer match the pattern, in which case nothing would have been
  // checked.
  expect(named.length).toBeGreaterThan(0);
  expect(untrue).toEqual([]);
});

test("a spell draws the chance in its text once per cast, not with every hit", async () => {
  const tries = [];
  for (const tested of spells())
    for (const [, percent] of tested.skill.skillDesc.matchAll(CHANCE)) {
      // The fight ends before a second cast, so all draws that are counted belong to one.
      const { draws } = await simulateFight(client, tested, { draw: 0.999 });
      // Draws are counted by chance in ten-thousandths, so 25% is looked up as 2500. If no draw
      // had exactly that chance, the result is undefined and fails the comparison with 1 below.
      tries.push([tested.skill.skillName, draws.get(100 * Number(percent))]);
    }
  expect(tries.length).toBeGreaterThan(0);
  expect(tries).toEqual(tries.map(([name]) => [name, 1]));
});

test("every treasure has more effect in a fight at a higher level", async () => {
  const flat = [];
  for (const tested of treasures()) {
    // Takes the part nearest the end whose name isn't one of `Special`. At least one such part
    // must exist, or the next line throws.
    const [growing] = partsOf(tested)
      .toReversed()
      .filter(({ name }) => !Object.hasOwn(Special, name));
    const [metric, setting] = growing.expected ?? [() => 0];
    // For this rule the usual metric counts how often the named skill is used, which needn't
    // change with the level, so the damage is compared.
    const measure = growing.name === Rule[Rule.AfterEveryActiveSkill] ? dealt : metric;
    // `equip` passes the level on only for treasures. Everything else about the two fights is the
    // same.
    const [first, later] = [
      await simulateFight(client, { ...tested, level: 1 }, setting?.() ?? {}),
      await simulateFight(client, { ...tested, level: 10 }, setting?.() ?? {}),
    ];
    if (!(measure(later) > measure(first))) flat.push(tested.skill.skillName);
  }
  expect(flat).toEqual([]);
});
