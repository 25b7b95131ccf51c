/*
 * Keeps a start time, a use time and a cooldown for each skill of one fighter. fresh() only
 * computes such an entry; it takes effect when it is passed to set(). Changes to a cooldown are
 * passed on to the party's shared cooldowns in `battleUtil`, so both must be changed together.
 */
import { FightAttrType } from "#game";
import { BattleConfigure } from "../Const/BattleConfigure";
import { HUNDRED_PERCENT } from "../Skill/skillEnums";
import { effectRows, skillRow } from "../Skill/skillRows";
import type { Cooldown } from "../Tools/BattleUtil";
import type { Entity } from "./Entity";

/**
 * Of the skills that a fighter casts automatically, in battle time. Shortening or resetting one also affects the
 * skill's button.
 */
export class SkillCooldowns {
  private readonly skillCDTable = new Map<number, Cooldown>();
  /** By skill: the battle second until which further kills don't reset the cooldown. */
  private readonly resetSkillCDTable = new Map<number, number>();

  constructor(private readonly owner: Entity) {}

  /** As if the skill were cast now. */
  fresh(skillId: number): Cooldown {
    const { collectionSkillManager: rules, battleUtil } = this.owner;
    const skill = skillRow(skillId);
    // The attribute divides instead of subtracting, so no reduction brings the cooldown to 0: a
    // reduction equal to HUNDRED_PERCENT turns 8 into 4.
    const hastened =
      (skill?.coolDown ?? 0) / (1 + this.owner.attr(FightAttrType.skillCdReduce) / HUNDRED_PERCENT);
    const coolDown = rules.getSkillCD(skillId, hastened) * rules.ownRoleSkillReduceTimeRatio;
    const useTime = (skill && effectRows(skill.skillEffect)[0]?.duration) ?? 0;
    return [battleUtil.getRunTimeMs(), useTime, Math.max(coolDown, BattleConfigure.AttrMinimum)];
  }

  get(skillId: number): Cooldown {
    return this.skillCDTable.get(skillId) ?? [0, 0, 0];
  }

  set(skillId: number, cooldown: Cooldown) {
    this.skillCDTable.set(skillId, cooldown);
  }

  scale(skillId: number, factor: number) {
    const { battleUtil, party } = this.owner;
    // Changes the stored entry in place and leaves its start time alone. For a skill without an
    // entry it only touches a temporary one.
    this.get(skillId)[2] *= factor;
    const [, , coolDown] = battleUtil.getCommonSkillCDData(party, skillId);
    battleUtil.updateCommonSkillCD(party, skillId, coolDown * factor);
  }

  reset(skillId: number, until: number) {
    // Compares seconds, unlike the milliseconds of fresh(). With `until` at 12, a kill at second
    // 12 still has no effect.
    if (this.owner.battleUtil.getRunTime() <= (this.resetSkillCDTable.get(skillId) ?? 0)) return;
    this.resetSkillCDTable.set(skillId, until);
    this.clear(skillId);
  }

  clear(skillId: number) {
    this.skillCDTable.delete(skillId);
    this.owner.battleUtil.clearCommonSkillCD(this.owner.party, skillId);
  }

  clearAll(sparesOwnSkills: boolean) {
    const { skillBag, battleUtil, party } = this.owner;
    // Deleting from a Map while going through its keys skips no other key. The limits set by
    // reset() stay.
    for (const id of this.skillCDTable.keys())
      if (!sparesOwnSkills || !skillBag.some(([skillId]) => skillId === id)) this.skillCDTable.delete(id);
    battleUtil.clearAllCommonSkillCD(party);
  }
}
