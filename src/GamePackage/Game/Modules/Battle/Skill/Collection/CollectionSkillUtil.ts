/*
 * Rebuilds a fighter's passive rules from treasures and skills. Each refresh clears the old rules
 * and their buffs, goes through the rows that exist and aren't banned, enters each in the
 * fighter's rule manager and then plays the row's own buffs. Clearing has to come first, because
 * many handlers add to lists or sums and would otherwise count twice.
 */
import type { Entity } from "../../Entity/Entity";
import type { BattleUtil } from "../../Tools/BattleUtil";
import { LocalPlayer } from "../../Tools/LocalPlayer";
import { BuffUtil } from "../BuffUtil";
import { BuffTriggerType, CollectionSkillUpdateType, SkillType } from "../skillEnums";
import { parseList, type SkillRow, skillRow } from "../skillRows";
import { applyPassiveRule } from "./passiveRules";

type Levelled = readonly [skillId: number, level: number];

/** Applies the passive rules of treasures and skills. */
export class CollectionSkillUtil {
  constructor(readonly battleUtil: BattleUtil) {}

  updateCollectionData(hero: Entity, banned: readonly number[], update: CollectionSkillUpdateType) {
    this.updateReportCollectionData(hero, LocalPlayer.collections, banned, update);
  }

  updateReportCollectionData(
    hero: Entity,
    treasures: readonly Levelled[],
    banned: readonly number[],
    update: CollectionSkillUpdateType,
  ) {
    const follows = !!hero.leaderObj && !hero.isLeader();
    // Reset before the rules run, since one of them may set it again. Refreshing a follower
    // doesn't reset it.
    if (!follows) this.battleUtil.AddLimitedTime = 0;
    clearRules(hero, update);
    for (const [row, level] of rowsOf(treasures, banned)) {
      // Followers get only the treasures marked with `miBaoOverlay`, but all their own passive
      // skills.
      if (follows && !row.miBaoOverlay) continue;
      if (!this.applyWithBuffs(hero, row, level)) console.log(`缺少藏品技能逻辑trigger=${row.trigger}`);
    }
    this.applyPassives(hero, hero.skillBag, banned);
  }

  updateMonsterCollectionData(
    monster: Entity,
    skillIds: readonly number[],
    banned: readonly number[],
    update: CollectionSkillUpdateType,
  ) {
    clearRules(monster, update);
    this.applyPassives(
      monster,
      skillIds.map((skillId) => [skillId, 0]),
      banned,
    );
  }

  /** A single rule, without its buffs. It lasts until the rules are refreshed. */
  apply(fighter: Entity, row: SkillRow, level: number) {
    return applyPassiveRule(fighter, row, level);
  }

  onTrigger(fighter: Entity, row: SkillRow, level: number) {
    const [condition, fightType] = parseList(row.triggerPara);
    // Parameters of "fightType" and 3 limit the buffs to fights whose `fightType` is 3. Rules with
    // other parameters play them in every fight.
    if (condition === "fightType" && fightType !== this.battleUtil.fightType) return;
    BuffUtil.playBuff(fighter, row, fighter, row.addBuff, level, BuffTriggerType.CollectionSkill);
  }

  private applyPassives(fighter: Entity, skills: readonly Levelled[], banned: readonly number[]) {
    for (const [row, level] of rowsOf(skills, banned))
      if (row.skillType === SkillType.Passive) this.applyWithBuffs(fighter, row, level);
  }

  private applyWithBuffs(fighter: Entity, row: SkillRow, level: number) {
    const isKnown = this.apply(fighter, row, level);
    if (isKnown) this.onTrigger(fighter, row, level);
    return isKnown;
  }
}

function clearRules(
  { collectionSkillManager: rules, attributeManager }: Entity,
  update: CollectionSkillUpdateType,
) {
  // Other refreshes keep the times and use counts, so cooldowns go on and limited reactions aren't
  // refilled.
  if (update === CollectionSkillUpdateType.Init) rules.clearAllTriggerSkillTime();
  rules.clearAllData();
  // Finds the buffs by the trigger type that `onTrigger` gives them.
  attributeManager.removeBuffByTriggerType(BuffTriggerType.CollectionSkill);
}

function* rowsOf(skills: readonly Levelled[], banned: readonly number[]): Generator<[SkillRow, number]> {
  for (const [skillId, level] of skills) {
    const row = skillRow(skillId);
    if (row && !banned.includes(skillId)) yield [row, level];
  }
}
