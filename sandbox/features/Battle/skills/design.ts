/** A skill as its designer writes it, with all that belongs to it, and the rows that come of it. */
import type { PassiveRuleKind } from "../../../../src/GamePackage/Game/Modules/Battle/Skill/Collection/PassiveRuleKind";
import {
  BuffMoment,
  BuffSide,
  type BuffType,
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
import { lookColumns, stateEffectId } from "./skillEffects";

/** Among the numbers of a buff: the skill that gives it. */
export const OWN_SKILL = Symbol("own skill");

/** A skill or a buff among the numbers of a rule, a buff or a special stands for its id. */
export type Para = number | string | SkillDesign | BuffDesign | typeof OWN_SKILL | Para[];

export interface BuffDesign {
  /** Only for one that several skills name. */
  id?: number;
  buffType: BuffType;
  /** The caster, all heroes of its side, that whole side; the one who is hit, or that one's whole side. */
  to: "self" | "heroes" | "ownSide" | "target" | "otherSide";
  seconds: number;
  values?: Para[];
  /** Pets' tags, or the type of fight in which it works. */
  only?: number[];
  /** Whom it may touch: 1 common monsters, 2 bosses, 3 players. */
  touches?: number[];
  /** Percent. */
  chance?: number;
  stacks?: number;
  /** Seconds in which it doesn't pile up further. */
  pause?: number;
  tries?: number;
  label?: string;
  shows?: BuffEffectName;
}

/** A feature that draws its own icons into "Icon/skill" names them freely. */
export interface SkillDesign<Icon extends string = IconName> {
  /** What another design holds needs none. Below 200000 a skill has the level of its caster. */
  id?: number;
  name: string;
  /** Only equipped skills and the careers' own ones are shown with a number for "%s"; all others as they stand. */
  says?: string;
  icon?: Icon;
  rank?: number;
  /** Without it: a rule if it has one and no look, otherwise a skill. */
  type?: SkillType;
  /** It has a button, and its name is called out. */
  active?: boolean;
  look?: SkillEffectName;
  /** Percent of the attack, all blows together. */
  damage?: number;
  /** Percent of that which each level adds. */
  growth?: number;
  withPets?: boolean;
  /** Seconds. */
  coolDown?: number;
  aim?: SkillTargetType;
  /** How many it reaches, and across what width. */
  targets?: number;
  range?: number;
  /** What it calls: the key of a creature in `t_monster`, and the seconds that this or a clone stays. */
  creature?: number;
  stays?: number;
  buffs?: BuffDesign[];
  /** Without it: after the blows, or at once if there are none. */
  when?: BuffMoment;
  specials?: [type: SkillTrigger, ...numbers: Para[]][];
  rule?: [kind: PassiveRuleKind, ...numbers: Para[]];
}

/** What a feature's `rows/t_skill.ts` lists. */
export type Skill<Icon extends string = IconName> = SkillDesign<Icon> & { id: number };

/** Seconds that no sitting lasts. */
export const FOREVER = 1_000_000;

/** Ten-thousandths. */
export const percent = (value: number) => Math.round(100 * value);

/** The modifiers that a splash lists don't count at all. Other specials keep their time under their own id. */
const LEFT_OUT = 1;

const listed = (values: unknown[] = []) => (values.length > 0 ? JSON.stringify(values) : "");

const SIDES = {
  self: { buffTarget: BuffSide.Caster, buffTargetType: 1, skillTargetNum: 1 },
  heroes: { buffTarget: BuffSide.Caster, buffTargetType: 1, skillTargetNum: 5 },
  ownSide: { buffTarget: BuffSide.Caster, buffTargetType: CAMP_BUFF, skillTargetNum: 1 },
  target: { buffTarget: BuffSide.Target, buffTargetType: 1, skillTargetNum: 1 },
  otherSide: { buffTarget: BuffSide.Target, buffTargetType: CAMP_BUFF, skillTargetNum: 1 },
};

/** Writes designs out as rows. What a design holds gets its holder's id with one more digit. */
export class Rows {
  readonly skills: SkillRow[] = [];
  readonly buffs: BuffRow[] = [];
  readonly triggers: TriggerRow[] = [];
  private readonly written = new Set<object>();

  addSkill(design: SkillDesign<string>, skillId: number) {
    if (this.isWritten(design)) return skillId;
    let held = 0;
    const nextId = () => skillId * 10 + ++held;
    const ids = new Map<object, number>();
    const resolved = (para: Para): unknown => {
      if (para === OWN_SKILL) return skillId;
      if (typeof para !== "object") return para;
      if (Array.isArray(para)) return para.map(resolved);
      if (!ids.has(para)) {
        const id = para.id ?? nextId();
        ids.set(para, "buffType" in para ? this.addBuff(para, id, resolved) : this.addSkill(para, id));
      }
      return ids.get(para);
    };
    const { name, look, damage = 0, growth = 0, targets = 1, rule, buffs = [], specials = [] } = design;
    const type = design.type ?? (rule && !look ? SkillType.Passive : SkillType.Skill);
    const columns = lookColumns(look);
    const each = percent(damage) / columns.hitNum;
    const strikes = damage > 0 && !design.creature;
    // A rule never strikes, so the buffs that it gives its owner are not given again when it lies among cast skills.
    const moment =
      type === SkillType.Passive ? BuffMoment.EveryBlow : strikes ? BuffMoment.AfterBlows : BuffMoment.Cast;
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
      addBuff: listed(buffs.map(resolved)),
      addBuffTime: design.when ?? moment,
      skillTarget: isOnItself ? 1 : 0,
      speakType: design.active ? (strikes ? 1 : 2) : "",
      triggerId: listed(
        specials.map(([trigger2, ...numbers]) => {
          const id = nextId();
          const triggerPara2 = numbers.map(resolved) as TriggerRow["triggerPara2"];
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
      triggerPara: listed(rule?.slice(1).map(resolved)),
      miBaoOverlay: 0,
      weight: 0,
    });
    if (held > 9) throw new Error(`${name} holds more than nine things`);
    return skillId;
  }

  addBuff(design: BuffDesign, buffId: number, resolved: (para: Para) => unknown = (para) => para) {
    if (this.isWritten(design)) return buffId;
    const { stacks = 1 } = design;
    this.buffs.push({
      buffId,
      buffType: design.buffType,
      probability: percent(design.chance ?? 100),
      ...SIDES[design.to],
      buffEffect1: listed(design.values?.map(resolved)),
      buffEffect2: listed(design.only),
      buffEffect3: listed(design.touches),
      buffEffect: design.shows ? stateEffectId(design.shows) : 0,
      buffLabel: listed(design.label ? [design.label] : []),
      duration: Math.round(1000 * design.seconds),
      sameBuffCd: 1000 * (design.pause ?? 0),
      sameOverlay: design.stacks ? 1 : 0,
      maxSameOverlay: stacks,
      effectiveTimes: design.tries ?? 0,
    });
    return buffId;
  }

  /** What has an id of its own is written once, however many name it. */
  private isWritten(design: SkillDesign<string> | BuffDesign) {
    if (!design.id) return false;
    return this.written.has(design) || !this.written.add(design);
  }
}

/** The rows of all that the features list. */
export async function allRows() {
  const rows = new Rows();
  for (const skill of await rowsFromFeatures<Skill<string>>("t_skill")) rows.addSkill(skill, skill.id);
  return rows;
}
