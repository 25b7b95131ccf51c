/*
 * Drives a fighter's automatic skills, its buffs and the life span of clones, one step per
 * `update`. The components keep no state of their own: waiting times, cooldowns and survival time
 * live on the fighter, where other code can change them between steps. Loading the module also
 * registers the components, including the one for passive rules that it only imports.
 */
import { BaseComponent, registerComponents } from "../Components/BaseComponent";
import { PlayerAIComponent } from "../Components/PlayerAIComponent";
import { BattleConfigure } from "../Const/BattleConfigure";
import { BattleAssistHeroState, CharacterState, DamageType } from "../Const/enums";
import { Player } from "../Entity/Player";
import { canBeAimedAt } from "./aiming";
import { CollectionSkillAIComponent } from "./Collection/CollectionSkillAIComponent";
import { type SkillRow, skillRow } from "./skillRows";

/** Casts every automatic skill as soon as it is ready and there is a target. */
export class SkillAIComponent extends BaseComponent {
  getSkillData() {
    return this.entityNode.skillBag;
  }

  override update(dt: number) {
    const fighter = this.entityNode;
    if (!fighter.isValid) return;
    const isWaiting = fighter.waitSkillBagTime > 0;
    // The step that uses up the wait still casts nothing: with 10 left and a `dt` of 16 it ends at
    // -6, and the next step sets 0 and may cast.
    fighter.waitSkillBagTime = isWaiting ? fighter.waitSkillBagTime - dt : 0;
    if (isWaiting || fighter.isControlledState()) return;
    const now = fighter.battleUtil.getRunTimeMs();
    const assists = fighter instanceof Player && fighter.isAssistHero;
    for (const { 0: skillId, 1: level } of this.getSkillData()) {
      const isReady = fighter.getSkillEndCDTime(skillId) < now;
      // An assisting clone goes on, because its state is reported during cooldowns too.
      if (!isReady && !assists) continue;
      const skill = skillRow(skillId);
      if (!skill) {
        console.warn("没有找到技能id", skillId);
        continue;
      }
      if (assists) this.report(skill, now);
      if (!isReady) continue;
      // Ends the whole step, since all skills share this target. The cooldown hasn't started, so
      // the skill stays ready.
      if (!canBeAimedAt(fighter.targetObj)) return;
      // Starts even if `HeroStopUseSkill` then holds back the cast.
      fighter.updateSkillCDData(skillId, fighter.getInbornSkillCD(skillId));
      if (!BattleConfigure.HeroStopUseSkill)
        fighter.skillUtil.playSkill(DamageType.Automatic, fighter, skill, level);
    }
  }

  /** For clones that patch scripts create. Those of `EgoSkill` have no automatic skills. */
  private report({ skillId, speakType }: SkillRow, now: number) {
    const hero = this.entityNode;
    if (typeof speakType !== "number") return;
    const [start, useTime, coolDown] = hero.getSkillCDData(skillId);
    const emitState = (state: BattleAssistHeroState, elapsed = 0, total = 0) =>
      hero.battleUtil.eventUtil.emit(
        "AssistHeroState",
        hero.campType,
        hero.entityOrder,
        hero.entityId,
        state,
        skillId,
        elapsed,
        total,
      );
    // With a start at 1000, a use time of 500 and a cooldown of 3000, the time 1400 reports 400 of
    // 500 in use, 2500 reports 1000 of 3000 cooling down, and 5000 reports standing.
    const elapsed = now - start;
    if (elapsed <= useTime) emitState(BattleAssistHeroState.UseSkill, elapsed, useTime);
    else if (elapsed <= useTime + coolDown)
      emitState(BattleAssistHeroState.SkillCD, elapsed - useTime, coolDown);
    else emitState(BattleAssistHeroState.Stand);
  }
}

export class BuffComponent extends BaseComponent {
  override update(dt: number) {
    this.entityNode.attributeManager.onUpdateBuff(dt);
  }
}

export class EgoAIComponent extends PlayerAIComponent {
  override update(dt: number) {
    const clone = this.entityNode;
    clone.survivalTime -= dt;
    // A clone doesn't outlive its leader, even with time left.
    if (clone.survivalTime <= 0 || !clone.leaderObj?.isValid)
      clone.stateMachine.setState(CharacterState.Dead);
    else super.update(dt);
  }
}

registerComponents({ SkillAIComponent, CollectionSkillAIComponent, BuffComponent, EgoAIComponent });
