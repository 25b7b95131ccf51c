/*
 * Sets up a battle in which a skill test states only what differs from a plain case. The helpers
 * build config rows, add them to the tables in `DynamicConfigData` and return the row or the text
 * that refers to it. A test adds foes, builds a skill, casts it or applies a passive rule, then
 * advances the battle by steps and looks at the harm done.
 */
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

/** Without animation. The only hit lands immediately. */
const PLAIN_EFFECT = { castEffectPoint: 1, bulletHitPoint: 1, hitPoint: "[0]", reduceEffect: 0 };

/**
 * Spread before a fighter's own attributes, so a test can override each of them.
 */
const COEFFICIENTS = { attackCoefficient: 10_000, skillCoefficient: 10_000, beaBackCoefficient: 10_000 };

/** So small that projectiles start at the hero's feet. */
export const TINY_SCALE = 1e-9;

/** The caster stands at x = 100 and deals 100 damage per hit. */
export class SkillTestBattle extends TestBattle {
  readonly caster;
  /**
   * Shared by skills and triggers, so each call gets a new id; the first one is 990001.
   */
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

  foe(x: number, attributes: Attributes = {}) {
    const foe = this.monster({ finalHp: 10_000, finalAttack: 10, ...COEFFICIENTS, ...attributes }, { x });
    foe.initSkin(DynamicConfigData.t_monster[COMMON].model);
    // The first foe becomes the target and later ones don't replace it, so the order in which a
    // test adds foes matters.
    if (!this.caster.targetObj) this.caster.setTarget(foe);
    return foe;
  }

  /** Without an effect it hits nobody. */
  skill(more: Partial<SkillRow> = {}, effect: Partial<EffectRow> | null = {}) {
    const skillId = ++this.lastId;
    // `more` comes last, so it can replace any default, even the link to the effect row that is
    // filed under the same id.
    const skill = testSkill({ ...PLAIN_SKILL, skillId, skillEffect: skillId, ...more });
    Object.assign(DynamicConfigData.t_skill, { [skillId]: skill });
    if (effect)
      Object.assign(DynamicConfigData.t_effect, {
        [skillId]: effectRow(skillId, "", { ...PLAIN_EFFECT, ...effect }),
      });
    return skill;
  }

  /** Returns the text for a skill's `addBuff`. */
  buffs(...rows: BuffRow[]) {
    for (const row of rows) Object.assign(DynamicConfigData.t_buff, { [row.buffId]: row });
    // Rows with the ids 7 and 8 give "[7,8]".
    return JSON.stringify(rows.map(({ buffId }) => buffId));
  }

  /** Returns the text for a skill's `triggerId`. */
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
    // Three steps ask for 2.5 frames. Staying half a frame off a whole multiple keeps rounding
    // errors from tipping the number of steps. `count` must be at least 1, or the duration is
    // negative.
    this.step((count - 0.5) * BattleConfigure.FrameDuration);
  }

  stepsOfHarm({ harms }: { harms: unknown[] }, count: number) {
    // The filter advances the battle by one step per number and keeps the numbers of those in
    // which `harms` grew. Harm in the second and fifth of six steps gives [2, 5]; several harms in
    // one step count once. `harms` must be the live list, not a copy.
    return Array.from({ length: count }, (_, i) => i + 1).filter(() => {
      const before = harms.length;
      this.steps(1);
      return harms.length > before;
    });
  }

  all<Kind>(Class: new () => Kind) {
    return this.battle.entityParent.children.flatMap((node) => (node instanceof Class ? [node] : []));
  }
}

/**
 * Measured against the present maximum, so 9900 of 10000 hit points gives 100, and a raised
 * maximum changes the result too.
 */
export const lostBy = (fighter: Entity) => Number(fighter.getMaxHp()) - Number(fighter.getHp());
