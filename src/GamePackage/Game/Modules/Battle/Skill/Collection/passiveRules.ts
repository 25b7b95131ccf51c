/** Chances and shares are ten-thousandths. */
import { DynamicConfigData } from "#game";
import type { PetRow } from "../../Const/fightRowTypes";
import { entriesOf } from "../../Const/playerFightData";
import type { Entity } from "../../Entity/Entity";
import { share } from "../../Tools/bigNumberArithmetic";
import { cleanse } from "../followUps";
import { DamageFormula, HUNDRED_PERCENT } from "../skillEnums";
import { parseList, parseNumbers, type SkillRow, skillRow } from "../skillRows";
import type { CollectionSkillManager, HitReaction } from "./CollectionSkillManager";
import { PassiveRuleKind as Kind } from "./PassiveRuleKind";

/**
 * What a handler gets besides the parsed numbers. `rules` is the fighter's own manager, and `row`
 * supplies values that aren't parameters, such as the cooldown.
 */
export interface RuleContext {
  fighter: Entity;
  rules: CollectionSkillManager;
  row: SkillRow;
  level: number;
}

/**
 * Handlers read `numbers` by position, so the order in `triggerPara` decides what each one means.
 * Missing ones at the end are undefined unless the handler gives a default.
 */
type Handler = (owner: RuleContext, numbers: readonly number[]) => void;

/**
 * Key in `beHitUseSkill` for rules whose skill id is 0 or absent. Several such rules share it, and
 * the last one wins.
 */
const NORMAL_ATTACK = -1;

/**
 * Stores a new array instead of pushing, so a loop over the former list isn't disturbed. The
 * returned array is the stored one, which lets `ReactToHit` sort it in place.
 */
function append<Key, Entry>(lists: Map<Key, Entry[]>, key: Key, entry: Entry) {
  const list = [...(lists.get(key) ?? []), entry];
  lists.set(key, list);
  return list;
}

/**
 * Lets one row hold several parameter sets. If the parameters contain the lists [1, 2] and [3, 4],
 * the handler runs once for each; with plain 1, 2 it runs once with both numbers.
 */
const oneOrSeveral =
  (handler: Handler): Handler =>
  (owner, numbers) => {
    const several = parseList<number | number[]>(owner.row.triggerPara).filter(Array.isArray);
    for (const one of several.length > 0 ? several : [numbers]) handler(owner, one);
  };

/**
 * Equipped pets that the pet table doesn't know are dropped.
 */
const petsOf = (fighter: Entity): PetRow[] =>
  entriesOf(fighter.battleUtil.getEquipPet(fighter)).flatMap(({ id }) => DynamicConfigData.t_Pet[id] ?? []);

/**
 * Counts pets, and a pet with several tags counts for each of them. For pets tagged [1, 2] and [2,
 * 3], tag 2 gives 2, and `tagsOf` gives 1, 2 and 3.
 */
const withTag = (fighter: Entity, tag: number) =>
  petsOf(fighter).filter((pet) => pet.tag.includes(tag)).length;

const tagsOf = (fighter: Entity) => [...new Set(petsOf(fighter).flatMap(({ tag }) => tag))];

const owns = (fighter: Entity, skillId: number) => fighter.battleUtil.isHaveSkill(fighter, skillId);

/** Reactions are tried from the last to the first. */
function byWeight(a: HitReaction, b: HitReaction) {
  // Higher weights go to the end and are thus tried first. If either weight is missing or 0, the
  // ids decide: 201 and 202 are stored as 202, 201, so 201 is tried first.
  const [one, other] = [skillRow(a.skillId)?.weight, skillRow(b.skillId)?.weight];
  return one && other ? one - other : b.skillId - a.skillId;
}

/**
 * The type demands a handler for each kind. Rules that `push` or `append` add up, while those that
 * assign or `set` replace an earlier rule for the same field or key; `Parry` keeps the larger cut
 * instead.
 */
export const passiveRules: Record<Kind, Handler> = {
  // Skills cast repeatedly

  [Kind.PetsCastOwnedSkill]({ fighter, rules, row }, [tag, pets, skillId]) {
    if (withTag(fighter, tag) < pets || !owns(fighter, skillId)) return;
    const level = fighter.battleUtil.getSkillLv(fighter, skillId);
    // The level is fixed here until the next refresh. With `nextTime` 0 the skill is ready once
    // the battle clock has left 0, and a refresh starts again from there.
    rules.skillBag.push({ skillId, level, interval: row.coolDown, nextTime: 0 });
  },
  [Kind.CastAtEachWave]({ fighter, rules }, [skillId]) {
    if (owns(fighter, skillId) || fighter.skillBag.some(([id]) => id === skillId))
      rules.useSkillByBatchData.push(skillId);
  },
  [Kind.CastEverySoOften]: ({ rules }, [skillId, interval]) =>
    rules.updateAddBuffList.push({ skillId, interval }),
  [Kind.CastAnyEquipped]: ({ rules, row }) => rules.timeRandomUseSkill.push(row.skillId),
  [Kind.CastOneOfSeveral]({ rules, row }, [, seconds]) {
    // The first parameter is itself a list, so it has to be read with `parseList`. Parameters
    // [[11, 12], 5] mean skills 11 and 12, and 5 seconds.
    const [candidates = []] = parseList<number[]>(row.triggerPara);
    rules.timeRandomUseSkill2.set(row.skillId, { candidates, seconds });
  },

  // When a skill is cast

  [Kind.ReplaceSkill]: oneOrSeveral(({ rules }, [skillId, by]) => rules.replaceSkillBag.set(skillId, by)),
  [Kind.FollowUp]: ({ rules }, [after, skillId, chance]) =>
    append(rules.continuousSkillBag, after, { skillId, chance }),
  [Kind.PetsGiveFollowUp]({ fighter, rules }, [tag, pets, after, skillId]) {
    if (withTag(fighter, tag) >= pets)
      append(rules.continuousSkillBag, after, { skillId, chance: HUNDRED_PERCENT });
  },
  [Kind.AfterEveryActiveSkill]: ({ rules, level }, [skillId]) =>
    rules.useSkillNextSkill.push({ skillId, level }),
  [Kind.CastMayCast]: ({ rules }, [chance, skillId, ...damageTypes]) =>
    rules.roleAttackRatioUseSkill.push({ chance, skillId, damageTypes }),
  [Kind.EveryNthCastCasts]: ({ rules }, [every, skillId, ...damageTypes]) =>
    rules.roleAttackTimesUseSkill.push({ every, skillId, damageTypes, counter: 0 }),

  // Time limit and cooldowns

  [Kind.LongerFight]: ({ fighter }, [milliseconds]) => (fighter.battleUtil.AddLimitedTime = milliseconds),
  [Kind.FirstDamageResetsCooldowns]: ({ rules }) => (rules.triggerSubHpResetSkillCDNum = 0),
  [Kind.ShorterCooldown]: ({ rules }, [cut, skillId]) => rules.reduceSkillCDTable.set(skillId, cut),
  [Kind.PetsShortenOwnSkills]({ fighter, rules }, [quality, perPet, max]) {
    const pets = petsOf(fighter).filter((pet) => pet.quality === quality).length;
    // With 500 per pet, three pets and a maximum of 1200, the cut is 1200 instead of 1500 and the
    // factor 0.88.
    rules.ownRoleSkillReduceTimeRatio = 1 - Math.min(perPet * pets, max) / HUNDRED_PERCENT;
  },
  [Kind.RankShortensLongest]: ({ rules }, [rank, cut]) =>
    rules.useQualitySkillReduceLongTimeRationTable.set(rank, 1 - cut / HUNDRED_PERCENT),

  // Attributes

  [Kind.BuffsOnly]() {},
  [Kind.PetsWeakenMonsters]({ fighter, rules }, [tag, pets, attribute, cut]) {
    if (withTag(fighter, tag) >= pets) rules.addMonsterReducedAttribute(attribute, -cut);
  },
  [Kind.AlikePetsGiveAttribute]({ fighter, rules, level }, [pets, attribute, base, perLevel = 0]) {
    // Size of the largest group of pets that share a tag. The 0 covers a fighter without pets, for
    // whom `Math.max` would otherwise return -Infinity.
    const alike = Math.max(0, ...tagsOf(fighter).map((tag) => withTag(fighter, tag)));
    // A base of 300 and 50 per level give 500 at level 4.
    if (alike >= pets) rules.addRoleAttributeAddition(attribute, base + perLevel * level);
  },
  [Kind.UnlikePetsGiveAttribute]({ fighter, rules, level }, [tags, attribute, base, perLevel = 0]) {
    if (tagsOf(fighter).length >= tags) rules.addRoleAttributeAddition(attribute, base + perLevel * level);
  },
  [Kind.RolesGiveAttribute]: ({ fighter, rules }, [attribute, perRole]) =>
    rules.addRoleAttributeAddition(attribute, perRole * fighter.battleUtil.getRoleCount(fighter)),

  // The fighter's own hits

  [Kind.AttackCastsSkillOfRank]({ rules, row }, [quality, chance, rank]) {
    rules.roleAttackOddsUseSkill.set(quality, { chance, rank });
    // The pause is shared by all hero qualities, so the last such rule sets it for the others too.
    // A cooldown of 3000 becomes 3 seconds.
    rules.roleAttackOddsPause = { seconds: row.coolDown / 1000, lastTime: 0 };
  },
  [Kind.SkillsHurtTheWeak]: ({ rules }, [threshold, bonus]) =>
    (rules.triggerDataByHurt = { threshold, bonus }),
  [Kind.HurtTheHealthy]: ({ rules }, [threshold, bonus]) =>
    rules.increaseDamageList.push({ threshold, bonus }),
  [Kind.EveryNthAttackHurtsMore]: ({ rules }, [every, formula, initialDamage]) =>
    rules.roleAttackTimesAddHurt.push({ every, formula, initialDamage, counter: 0 }),
  [Kind.AttackMayHurtMore]: ({ rules }, [chance, formula, initialDamage]) =>
    rules.roleAttackOddsAddHurt.push({ chance, formula, initialDamage }),
  [Kind.FirstAttackHurtsMore]({ fighter, rules }, [initialDamage]) {
    // The use count survives ordinary refreshes, so a fighter who has already attacked doesn't get
    // the bonus again until an `Init` refresh clears the count.
    if (!rules.usesOf(fighter.attackId))
      rules.roleAttackOneAddHurt.push({ formula: DamageFormula.Ordinary, initialDamage });
  },
  [Kind.LongerCombo]: ({ rules }, [extraHits]) => (rules.addAttackTimes = extraHits),
  [Kind.CritGivesBuff]: ({ rules, row }, [buffId, ...skillTypes]) =>
    rules.critAddBuffList.push({ buffId, row, skillTypes }),
  [Kind.StunGivesBuff]: ({ rules, row }, [buffId]) => rules.stunAddBuffList.push({ buffId, row }),
  [Kind.HitCasts]({ rules }, [skillId, ...damageTypes]) {
    for (const type of damageTypes) append(rules.hitTagUseSkill, type, skillId);
  },
  [Kind.CountersCast]: ({ rules, row }, [every, skillId]) =>
    rules.hurtBackNumCallSkillList.push({
      key: row.skillId,
      every,
      skillId,
      coolDown: row.coolDown,
      counter: 0,
    }),

  // Hits that the fighter takes

  [Kind.ReactToEveryHit]: ({ rules }, [coefficient, skillId = 0, level]) =>
    rules.beHitUseSkill.set(skillId || NORMAL_ATTACK, { coefficient, skillId, level: level || 1 }),
  [Kind.ReactToHit]({ rules }, [key, skillId, count = 0, chance = HUNDRED_PERCENT]) {
    // Tries made before a refresh still count. With a limit of 3 and two uses, one try is left;
    // with three uses the rule isn't added. The count belongs to the skill, so rules for different
    // keys share it.
    const left = count - rules.usesOf(skillId);
    if (count && left <= 0) return;
    // `count && left` keeps 0 for rules without a limit.
    append(rules.hurtUseSkill, key, { skillId, count: count && left, chance }).sort(byWeight);
  },
  [Kind.Parry]: ({ rules: { hurtParry } }, [threshold, cut]) =>
    hurtParry.set(threshold, Math.max(cut, hurtParry.get(threshold) ?? 0)),
  [Kind.HurtLimit]({ fighter, rules }, [max]) {
    const hp = fighter.getHp();
    // The limit is a fixed amount taken from the hit points at this refresh, and it doesn't follow
    // later changes. Without hit points there is nothing to take a share of.
    if (hp && hp !== "0") rules.hurtLimit = share(hp, max);
  },
  [Kind.BuffAtLowHp]({ fighter, rules, row }, [below, buffId, fightType]) {
    // A missing or zero `fightType` lets the rule apply in every fight.
    if (fightType && fightType !== fighter.battleUtil.fightType) return;
    // A threshold of 3000 is stored as 0.3.
    rules.roleReduceHpPerAddBuff.push({
      share: below / HUNDRED_PERCENT,
      buffs: `[${buffId}]`,
      coolDown: row.coolDown,
      row,
    });
  },
  [Kind.CastSelfAtLowHp]: ({ rules, row: { skillId, coolDown } }, [below]) =>
    rules.triggerInbornSkillList.push({ skillId, share: below / HUNDRED_PERCENT, coolDown }),
  // Unlike `CastSelfAtLowHp`, this casts another skill and uses that skill's cooldown, not the
  // rule's.
  [Kind.CastAtLowHp]: ({ rules }, [skillId, below]) =>
    rules.triggerInbornSkillList.push({
      skillId,
      share: below / HUNDRED_PERCENT,
      coolDown: skillRow(skillId)?.coolDown ?? 0,
    }),
  [Kind.CompareHp]: ({ rules }, buffs) => (rules.hpChangeUseBuff = buffs),

  // Buffs

  [Kind.LongerBuffs]: ({ rules }, [percent]) => (rules.buffTimeAddPercent = percent),
  // The labels are stored as text, so 7 becomes "7".
  [Kind.LongerLabelledBuffs]: ({ rules }, [percent, ...labels]) =>
    (rules.buffTimeTagAdjustPercent = { percent, labels: labels.map(String) }),
  // The damage comes before the formula here, the other way round than in
  // `EveryNthAttackHurtsMore` and `AttackMayHurtMore`.
  [Kind.BuffsHurt]({ rules }, [initialDamage, formula, ...buffTypes]) {
    for (const type of buffTypes) append(rules.addBuffTriggerDamage, type, { formula, initialDamage });
  },
  [Kind.NewBuffCasts]({ rules }, [skillId, ...buffTypes]) {
    for (const type of buffTypes) append(rules.addBuffTypeUseSkill, type, skillId);
  },
  [Kind.StacksCast]: ({ rules }, [buffId, stacks, skillId]) =>
    rules.totalBuffUseSkill.set(buffId, { stacks, skillId }),
  [Kind.BuffEndCasts]: ({ rules }, [buffId, skillId]) => rules.BuffDelUseSkill.set(buffId, skillId),
  // Acts at once, on every refresh, and leaves nothing in `rules`.
  [Kind.Cleanse]: ({ fighter }, labels) => cleanse(fighter, labels),

  // Pets

  [Kind.PetAttackMayCast]: ({ rules }, [chance, skillId]) =>
    rules.oddsTriggerSkillByPetAttack.push({ chance, skillId }),
  [Kind.PetHitCastsOwnedSkill]: oneOrSeveral(({ fighter, rules }, [tag, chance, skillId]) => {
    // Ownership is checked only at the refresh. For each tag, the last owned skill wins.
    if (owns(fighter, skillId)) rules.oddsTriggerSkillByPetAttackHit.set(tag, { chance, skillId });
  }),
  [Kind.PetHitMayBuff]: oneOrSeveral(({ rules }, [tag, chance, buffId]) =>
    rules.oddsTriggerBuffByPetAttackHit.set(tag, { chance, buffId }),
  ),
  [Kind.PetHitsHeal]: ({ rules }, [tag, hits, heal]) =>
    rules.hitCountsToPetData.set(tag, { hits, heal, counter: 0 }),
  [Kind.PetHitShortensCooldown]: ({ rules }, [milliseconds]) =>
    (rules.petAttackReduceSkillCD = milliseconds / 1000),
};

/**
 * The result only says that the kind has a handler, not that its conditions were met: a rule that
 * lacks the required pets still returns true, and so its buffs are played. An unknown or
 * non-numeric trigger changes nothing and returns false.
 */
export function applyPassiveRule(fighter: Entity, row: SkillRow, level: number) {
  const kind: Kind = Number(row.trigger);
  const handler: Handler | undefined = passiveRules[kind];
  handler?.({ fighter, rules: fighter.collectionSkillManager, row, level }, parseNumbers(row.triggerPara));
  return !!handler;
}
