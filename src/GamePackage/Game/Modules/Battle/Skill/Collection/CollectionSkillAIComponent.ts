/*
 * Drives a fighter's timed passive rules on every update. It takes the rules from the fighter's
 * rule manager, compares their last trigger times with the battle clock and passes due skills to
 * `skillUtil`. A controlled fighter still gets the casts drawn from a rule's candidates, but
 * nothing after them. Most waits depend on the trigger time being recorded after a cast; owned
 * skills keep their own `nextTime` instead.
 */
import { BaseComponent } from "../../Components/BaseComponent";
import { BattleConfigure } from "../../Const/BattleConfigure";
import { DamageType } from "../../Const/enums";
import { entriesOf } from "../../Const/playerFightData";
import { canBeAimedAt } from "../aiming";
import { damageTypeOf } from "../followUps";
import { effectRows, type SkillRow, scrollSkill, skillRow } from "../skillRows";

/** Battle seconds. */
const COMPARE_EVERY = 0.1;

/** Casts skills that passive rules trigger by time or by hit points, and adds the buffs of the rule `CompareHp`. */
export class CollectionSkillAIComponent extends BaseComponent {
  /**
   * Starts full, so the first update that adds any time already compares. The time also grows
   * while there are no buffs to compare.
   */
  private sinceComparison = COMPARE_EVERY;

  private get rules() {
    return this.entityNode.collectionSkillManager;
  }

  override update(dt: number) {
    const fighter = this.entityNode;
    this.castOneOfSeveral();
    if (fighter.isControlledState()) return;
    this.castOwnedSkills();
    this.castAtIntervals();
    fighter.battleUtil.onHpChangeUse(fighter);
    this.compareHp(dt);
    this.castAnyEquipped();
  }

  private castOneOfSeveral() {
    const { rules } = this;
    for (const [ruleId, { candidates, seconds }] of rules.timeRandomUseSkill2) {
      const last = rules.getTriggerSkillTime(ruleId);
      // Before the first cast only `seconds` counts, from battle time 0. With 5 seconds and a
      // cooldown of 3000, the first cast comes after 5000 ms; if that is at 5010, the next comes
      // after 13010.
      const pause = 1000 * seconds + (last ? (skillRow(ruleId)?.coolDown ?? 0) : 0);
      if (this.entityNode.battleUtil.getRunTimeMs() - last <= pause) continue;
      const skill = skillRow(this.entityNode.battleUtil.dice.pick(candidates) ?? 0);
      // A skill that is still cooling leaves the rule's time alone, so the next update draws
      // again.
      if (!skill || (skill.coolDown > 0 && !rules.isDue(skill.skillId, skill.coolDown))) continue;
      this.cast(skill, 1);
      rules.updateTriggerSkillTime(ruleId);
      rules.updateTriggerSkillTime(skill.skillId);
    }
  }

  private castOwnedSkills() {
    const now = this.entityNode.battleUtil.getRunTimeMs();
    for (const entry of this.rules.skillBag) {
      const skill = skillRow(entry.skillId);
      if (!skill || entry.nextTime >= now) continue;
      // All entries share this target, so the rest can't be cast either. Their `nextTime` stays,
      // and they remain ready.
      if (!canBeAimedAt(this.entityNode.targetObj)) return;
      entry.nextTime = now + entry.interval + (effectRows(skill.skillEffect)[0]?.duration ?? 0);
      this.cast(skill, entry.level);
    }
  }

  private castAtIntervals() {
    const { rules, entityNode: fighter } = this;
    for (const { skillId, interval } of rules.updateAddBuffList) {
      const skill = skillRow(skillId);
      if (!skill || !canBeAimedAt(fighter.targetObj) || !rules.isDue(skillId, interval)) continue;
      fighter.skillUtil.playSkillEx(damageTypeOf(skill), fighter, skill, 0);
      rules.updateTriggerSkillTime(skillId);
    }
  }

  private compareHp(dt: number) {
    const { hpChangeUseBuff } = this.rules;
    this.sinceComparison += dt;
    if (this.sinceComparison <= COMPARE_EVERY || hpChangeUseBuff.length === 0) return;
    this.entityNode.battleUtil.onHpChangeUseBuff(this.entityNode, hpChangeUseBuff);
    this.sinceComparison = 0;
  }

  private castAnyEquipped() {
    const { rules } = this;
    for (const ruleId of rules.timeRandomUseSkill) {
      if (!rules.isDue(ruleId, skillRow(ruleId)?.coolDown ?? 0)) continue;
      const slot = this.entityNode.battleUtil.dice.pick(entriesOf(this.entityNode.equipSkills));
      const skill = slot && scrollSkill(slot.id);
      if (!skill) continue;
      this.cast(skill, slot.level);
      rules.updateTriggerSkillTime(ruleId);
    }
  }

  private cast(skill: SkillRow, level: number) {
    // While `HeroStopUseSkill` is set nothing is cast, yet the callers record the time as usual.
    const fighter = this.entityNode;
    if (!BattleConfigure.HeroStopUseSkill)
      fighter.skillUtil.playSkillEx(DamageType.Use, fighter, skill, level);
  }
}
