import type { PassiveRuleKind } from "../../../../src/GamePackage/Game/Modules/Battle/Skill/Collection/PassiveRuleKind";
import {
  BuffMoment,
  BuffSide,
  type BuffType,
  type BuffVictim,
  CAMP_BUFF,
  SkillTargetType,
  SkillTrigger,
  SkillType,
} from "../../../../src/GamePackage/Game/Modules/Battle/Skill/skillEnums";
import type {
  BuffRow,
  SkillRow,
  TriggerRow,
} from "../../../../src/GamePackage/Game/Modules/Battle/Skill/skillRowTypes";
import { type BuffEffectName, SKILL_EFFECTS, type SkillEffectName } from "../../../art/effects/battle";
import type { IconName } from "../../../art/skin/icons";
import { rowsFromFeatures } from "../../../rowsFromFeatures";
import { buffEffectId, skillEffectColumns } from "./animationAndSoundRows";

/** In a buff's numbers: the id of the skill that gives the buff. */
export const OWN_SKILL = Symbol("own skill");

/** In the tables, a skill or buff is replaced by its id. */
export type Para = number | string | SkillDesign | BuffDesign | typeof OWN_SKILL | Para[];

export interface BuffDesign {
  /** Needed if several skills share the buff. */
  id?: number;
  buffType: BuffType;
  /** `heroes`: up to five on the caster's side. */
  to: "self" | "heroes" | "ownSide" | "target" | "otherSide";
  seconds: number;
  values?: Para[];
  /** Tags of the pets, or the type of fight, for which the buff works. */
  only?: number[];
  /** For knock-ups and stuns; by default all enemies. */
  touches?: BuffVictim[];
  /** In percent. */
  chance?: number;
  stacks?: number;
  /** Minimum number of seconds between two stacks. */
  pause?: number;
  tries?: number;
  label?: string;
  shows?: BuffEffectName;
}

/** `Icon`: features that draw their own icons into "Icon/skill" can use any name. */
export interface SkillDesign<Icon extends string = IconName> {
  /**
   * Not needed for a skill that is defined inside the design of another one. Skills with an id below 200000 deal damage
   * by their caster's level if they are cast as `DamageType.Use`.
   */
  id?: number;
  name: string;
  /**
   * Text. "%s", allowed only for active skills, is replaced by the total damage at the skill's level, or else by the
   * value of its first buff.
   */
  says?: string;
  icon?: Icon;
  rank?: number;
  /** Default: a passive rule if `rule` is set and `look` isn't, otherwise a skill that is cast. */
  type?: SkillType;
  /** Has a button. The name is announced when the skill is cast. */
  active?: boolean;
  look?: SkillEffectName;
  /** Of all hits together, in percent of the attack. */
  damage?: number;
  /** Increase per level, in percent of the first level's damage. */
  growth?: number;
  withPets?: boolean;
  /** Seconds. */
  coolDown?: number;
  aim?: SkillTargetType;
  /** Maximum number of targets, and width of the area in which they are. */
  targets?: number;
  range?: number;
  /** A summoned creature or clone: the creature's key in `t_monster`, and the seconds that it stays. */
  creature?: number;
  stays?: number;
  buffs?: BuffDesign[];
  /**
   * When the buffs are added. Default: after the hits, or at once if the skill deals no damage. A passive rule adds its
   * buffs itself.
   */
  when?: BuffMoment;
  specials?: [type: SkillTrigger, ...numbers: Para[]][];
  rule?: [kind: PassiveRuleKind, ...numbers: Para[]];
}

/** An entry of a feature's `rows/t_skill.ts`. */
export type Skill<Icon extends string = IconName> = SkillDesign<Icon> & { id: number };

/** Longer than any fight, in seconds: for permanent buffs, and the cooldown of passive skills. */
export const FOREVER = 1_000_000;

/** In ten-thousandths. */
export const percent = (value: number) => Math.round(100 * value);

/**
 * Value of `triggerPara` for splash skills: the splash's damage is calculated without the attributes in `triggerPara2`,
 * both the attacker's and the target's.
 */
const LEFT_OUT = 1;

const jsonList = (values: unknown[] = []) => (values.length > 0 ? JSON.stringify(values) : "");

const SIDES = {
  self: { buffTarget: BuffSide.Caster, buffTargetType: 1, skillTargetNum: 1 },
  heroes: { buffTarget: BuffSide.Caster, buffTargetType: 1, skillTargetNum: 5 },
  ownSide: { buffTarget: BuffSide.Caster, buffTargetType: CAMP_BUFF, skillTargetNum: 1 },
  target: { buffTarget: BuffSide.Target, buffTargetType: 1, skillTargetNum: 1 },
  otherSide: { buffTarget: BuffSide.Target, buffTargetType: CAMP_BUFF, skillTargetNum: 1 },
};

/** Skills and buffs inside a design that have no id get that of the design, with one more digit. */
export class Rows {
  readonly skills: SkillRow[] = [];
  readonly buffs: BuffRow[] = [];
  readonly triggers: TriggerRow[] = [];
  private readonly written = new Set<object>();

  addSkill(design: SkillDesign<string>, skillId: number) {
    if (this.isWritten(design)) return skillId;
    let nestedCount = 0;
    const nextId = () => skillId * 10 + ++nestedCount;
    const ids = new Map<object, number>();
    const resolve = (para: Para): unknown => {
      if (para === OWN_SKILL) return skillId;
      if (typeof para !== "object") return para;
      if (Array.isArray(para)) return para.map(resolve);
      if (!ids.has(para)) {
        const id = para.id ?? nextId();
        ids.set(para, "buffType" in para ? this.addBuff(para, id, resolve) : this.addSkill(para, id));
      }
      return ids.get(para);
    };
    const { name, look, damage = 0, growth = 0, targets = 1, rule, buffs = [], specials = [] } = design;
    const type = design.type ?? (rule && !look ? SkillType.Passive : SkillType.Skill);
    const columns = skillEffectColumns(look);
    const each = percent(damage) / columns.hitNum;
    const strikes = damage > 0 && !design.creature;
    // A passive rule adds its buffs itself, so casting it must not add them again. It makes no hits, so the moment
    // "with every hit" never comes.
    const moment =
      type === SkillType.Passive ? BuffMoment.EveryHit : strikes ? BuffMoment.AfterHits : BuffMoment.Cast;
    const isOnItself = !look || (!damage && !SKILL_EFFECTS[look].blows);
    this.skills.push({
      ...columns,
      skillId,
      skillName: name,
      skillDesc: design.says ?? "",
      skillType: type,
      activeSkill: design.active ? 1 : 0,
      skillRank: design.rank ?? 1,
      icon: design.icon ?? "skill",
      coolDown: 1000 * (design.coolDown ?? (type === SkillType.Passive ? FOREVER : 0)),
      skillTargetType: design.aim ?? (isOnItself ? SkillTargetType.Self : SkillTargetType.Current),
      skillTargetNum: design.stays ? 1000 * design.stays : targets,
      skillRange: design.creature ?? design.range ?? (targets > 1 ? 120 * targets : 0),
      initialDamage: Math.round(each),
      upgradeDamage: Math.round((each * growth) / 100),
      isPetAtt: design.withPets ? 1 : 0,
      addBuff: jsonList(buffs.map(resolve)),
      addBuffTime: design.when ?? moment,
      skillTarget: isOnItself ? 1 : 0,
      speakType: design.active ? (strikes ? 1 : 2) : "",
      triggerId: jsonList(
        specials.map(([trigger2, ...numbers]) => {
          const id = nextId();
          const triggerPara2 = numbers.map(resolve) as TriggerRow["triggerPara2"];
          this.triggers.push({
            id,
            trigger2,
            triggerPara: trigger2 === SkillTrigger.SplashOfAttack ? LEFT_OUT : id,
            triggerPara2,
          });
          return id;
        }),
      ),
      trigger: rule?.[0] ?? "",
      triggerPara: jsonList(rule?.slice(1).map(resolve)),
      miBaoOverlay: 0,
      weight: 0,
    });
    if (nestedCount > 9)
      throw new Error(
        `the skill ${name} contains more than nine buffs and skills without an id: give some an id`,
      );
    return skillId;
  }

  addBuff(design: BuffDesign, buffId: number, resolve: (para: Para) => unknown = (para) => para) {
    if (this.isWritten(design)) return buffId;
    const { stacks = 1 } = design;
    this.buffs.push({
      buffId,
      buffType: design.buffType,
      probability: percent(design.chance ?? 100),
      ...SIDES[design.to],
      buffEffect1: jsonList(design.values?.map(resolve)),
      buffEffect2: jsonList(design.only),
      buffEffect3: jsonList(design.touches),
      buffEffect: design.shows ? buffEffectId(design.shows) : 0,
      buffLabel: jsonList(design.label ? [design.label] : []),
      duration: Math.round(1000 * design.seconds),
      sameBuffCd: 1000 * (design.pause ?? 0),
      sameOverlay: design.stacks ? 1 : 0,
      maxSameOverlay: stacks,
      effectiveTimes: design.tries ?? 0,
    });
    return buffId;
  }

  /**
   * Also marks the design as converted. A design with its own id may be used in several places, but gets only one table
   * row.
   */
  private isWritten(design: SkillDesign<string> | BuffDesign) {
    if (!design.id) return false;
    return this.written.has(design) || !this.written.add(design);
  }
}

export async function allRows() {
  const rows = new Rows();
  for (const skill of await rowsFromFeatures<Skill<string>>("t_skill")) rows.addSkill(skill, skill.id);
  return rows;
}
