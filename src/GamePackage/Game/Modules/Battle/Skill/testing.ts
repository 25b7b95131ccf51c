/** A battle for tests that cast skills of their own. */
import { DynamicConfigData } from "#game";
import { effectRow } from "../../../../../../sandbox/features/Battle/skills/animationAndSoundRows";
import { BattleConfigure } from "../Const/BattleConfigure";
import { DamageType } from "../Const/enums";
import type { Entity } from "../Entity/Entity";
import { LocalPlayer } from "../Tools/LocalPlayer";
import { type Attributes, COMMON, TestBattle, testSkill, withRows } from "../testing";
import type { PassiveRuleKind } from "./Collection/PassiveRuleKind";
import { BuffMoment, SkillTargetType, SkillType } from "./skillEnums";
import type { BuffRow, EffectRow, SkillRow } from "./skillRows";

const PLAIN_SKILL = {
  hitType: BattleConfigure.HitType.Unfollow,
  hitNum: 1,
  skillTargetType: SkillTargetType.Current,
  skillTargetNum: 1,
  skillRange: 0,
  addBuff: "",
  addBuffTime: BuffMoment.AfterHits,
  coolDown: 0,
};

/** An effect without animation, whose only hit lands immediately. */
const PLAIN_EFFECT = { castEffectPoint: 1, bulletHitPoint: 1, hitPoint: "[0]", reduceEffect: 0 };

const COEFFICIENTS = { attackCoefficient: 10_000, skillCoefficient: 10_000, beaBackCoefficient: 10_000 };

/** Scale of a hero so small that its projectiles start at its feet. */
export const TINY_SCALE = 1e-9;

/** A battle whose caster stands at x = 100 and deals 100 damage per hit. */
export class SkillTestBattle extends TestBattle {
  readonly caster;
  private lastId = 990_000;

  constructor(attributes: Attributes = {}) {
    super();
    withRows({ t_skill: {}, t_effect: {}, t_buff: {}, t_SkillTrigger: {}, t_AppearanceEffect: {} });
    this.caster = this.hero({ finalAttack: 100, ...COEFFICIENTS, ...attributes });
    this.caster.careerId = LocalPlayer.careerId;
    this.caster.initSkin(`role/${LocalPlayer.spine()}`);
    this.caster.skinObj?.setScale(TINY_SCALE, TINY_SCALE);
    this.caster.setPosition(100, 0);
  }

  /** Adds an enemy. The first one is the caster's target. */
  foe(x: number, attributes: Attributes = {}) {
    const foe = this.monster({ finalHp: 10_000, finalAttack: 10, ...COEFFICIENTS, ...attributes }, { x });
    foe.initSkin(DynamicConfigData.t_monster[COMMON].model);
    if (!this.caster.targetObj) this.caster.setTarget(foe);
    return foe;
  }

  /** Creates a skill for a test. Without an effect it hits nobody. */
  skill(more: Partial<SkillRow> = {}, effect: Partial<EffectRow> | null = {}) {
    const skillId = ++this.lastId;
    const skill = testSkill({ ...PLAIN_SKILL, skillId, skillEffect: skillId, ...more });
    Object.assign(DynamicConfigData.t_skill, { [skillId]: skill });
    if (effect)
      Object.assign(DynamicConfigData.t_effect, {
        [skillId]: effectRow(skillId, "", { ...PLAIN_EFFECT, ...effect }),
      });
    return skill;
  }

  /** Adds buffs to `t_buff`, and returns the text for a skill's `addBuff`. */
  buffs(...rows: BuffRow[]) {
    for (const row of rows) Object.assign(DynamicConfigData.t_buff, { [row.buffId]: row });
    return JSON.stringify(rows.map(({ buffId }) => buffId));
  }

  /**
   * Adds a row to `t_SkillTrigger`, which gives a skill a special property. Returns the text for the skill's
   * `triggerId`.
   */
  special(trigger2: number, ...triggerPara2: (number | string)[]) {
    const id = ++this.lastId;
    Object.assign(DynamicConfigData.t_SkillTrigger, { [id]: { id, trigger2, triggerPara: 0, triggerPara2 } });
    return `[${id}]`;
  }

  ruleRow(trigger: PassiveRuleKind, numbers: unknown[], more: Partial<SkillRow> = {}) {
    const rule = { skillType: SkillType.Passive, trigger, triggerPara: JSON.stringify(numbers) };
    return this.skill({ ...rule, ...more }, null);
  }

  rule(kind: PassiveRuleKind, numbers: unknown[], owner: Entity = this.caster) {
    this.scene.collectionSkillUtil.apply(owner, this.ruleRow(kind, numbers), 1);
  }

  cast(skill: SkillRow, type = DamageType.Use, caster: Entity = this.caster) {
    caster.skillUtil.playSkill(type, caster, skill, 1);
  }

  steps(count: number) {
    this.step((count - 0.5) * BattleConfigure.FrameDuration);
  }

  /** Runs `count` battle steps, and returns the numbers (from 1) of the steps in which the fighter is hit. */
  stepsOfHarm({ harms }: { harms: unknown[] }, count: number) {
    return Array.from({ length: count }, (_, i) => i + 1).filter(() => {
      const before = harms.length;
      this.steps(1);
      return harms.length > before;
    });
  }

  /** Returns all objects of this class on the battlefield. */
  all<Kind>(Class: new () => Kind) {
    return this.battle.entityParent.children.flatMap((node) => (node instanceof Class ? [node] : []));
  }
}

export const lostBy = (fighter: Entity) => Number(fighter.getMaxHp()) - Number(fighter.getHp());
