/*
 * Turns what happens to fighters into reports to `battleParam` and decides what follows. Damage
 * goes through `harmed` to `recordDamage`, which `SharedBossScene` calls directly to choose the
 * displayed hits itself. Deaths go to `heroDied` or `monsterDied`, which change state that the
 * whole scene shares: the queues, `lineUp.useHeroPos`, `triggerLevel` and `battleUtil.isGameEnd`.
 * While that flag is set, deaths and damage reports are ignored.
 */
import { BattleLoseType, CopyType, FightAttrType, IconFlyUtil } from "#game";
import { type BattleCampType, EntityType } from "../Const/enums";
import type { Entity } from "../Entity/Entity";
import type { HarmedEvent, HealedEvent } from "../Entity/fighterEvents";
import type { Monster } from "../Entity/Monster";
import { Player } from "../Entity/Player";
import { BuffUtil } from "../Skill/BuffUtil";
import { BuffTriggerType } from "../Skill/skillEnums";
import type { BattleScene } from "./BattleScene";

/**
 * Is told of damage, healing and deaths, informs the game mode, and ends a wave or the fight when one side has fallen.
 */
export class Referee {
  /** A passive rule resets a party's cooldowns once per fight, when the hero who has the rule first takes damage. */
  private readonly resetParties = new Set<number>();

  constructor(private readonly scene: BattleScene) {}

  forgetCooldownResets() {
    this.resetParties.clear();
  }

  harmed(fighter: Entity, harm: HarmedEvent) {
    if (!harm.isNotice) {
      this.recordDamage(fighter, harm);
      this.scene.battleUtil.onHpChangeUse(fighter);
    }
    if (fighter.isInSight) this.scene.showFlyText(fighter, harm);
  }

  recordDamage(fighter: Entity, harm: HarmedEvent) {
    const { scene } = this;
    const { battleUtil, battleParam, triggerLevel: wave } = scene;
    const { entityId, campType } = fighter;
    const isHero = fighter.entityType === EntityType.Hero;
    if (isHero) this.resetCooldownsAtFirstDamage(fighter);
    if (fighter.isBoss && !battleUtil.isGameEnd)
      battleParam.onBossSubHp(wave, entityId, harm.amount, fullHpOf(fighter), harm.attackerId);
    if (isHero && !battleUtil.isGameEnd) {
      // Leaves out assist heroes, but the damage they take is still reported by the next call.
      this.reportHp(fighter);
      battleParam.onHeroSubHp(wave, entityId, harm.amount, fullHpOf(fighter), campType);
    }
    scene.onSubHpAddBuff(fighter);
  }

  healed(fighter: Entity, { amount, isActive }: HealedEvent) {
    if (isActive) return;
    if (fighter.entityType === EntityType.Hero) this.reportHp(fighter);
    this.scene.onSubHpAddBuff(fighter);
    if (fighter.isInSight && !fighter.isDummy) this.scene.flyTexts.showHealing(fighter, amount);
  }

  /** Not for a clone, which has the same id as its hero. */
  reportHp(hero: Entity) {
    const { battleParam, triggerLevel } = this.scene;
    if (hero instanceof Player && hero.isAssistHero) return;
    battleParam.onChangeHeroHp(
      triggerLevel,
      hero.entityId,
      hero.getHp() ?? "0",
      fullHpOf(hero),
      hero.campType,
    );
  }

  giveEmergencyBuffs(fighter: Entity) {
    const rules = fighter.collectionSkillManager;
    for (const { share, buffs, coolDown, row } of rules.roleReduceHpPerAddBuff) {
      // A rule applies at or below its share: with 0.3, a health rate of 0.3 gives the buff and
      // 0.31 doesn't. A fighter without `hpObj` counts as having full health.
      if (share < (fighter.hpObj?.nowRate ?? 1) || !rules.isDue(row.skillId, coolDown)) continue;
      rules.updateTriggerSkillTime(row.skillId);
      BuffUtil.playBuff(fighter, row, fighter, buffs, 1, BuffTriggerType.CollectionSkill);
    }
  }

  private resetCooldownsAtFirstDamage({ collectionSkillManager: rules, party }: Entity) {
    // Only the value 0 stands for having the rule; undefined doesn't.
    if (rules.triggerSubHpResetSkillCDNum !== 0 || this.resetParties.has(party)) return;
    const { battleUtil, skillPanelCom, virtualPanels } = this.scene;
    // Noted before the panels cast skills below, so that damage to this party during those casts
    // can't start a second reset.
    this.resetParties.add(party);
    for (const hero of battleUtil.allHeroes) if (hero.party === party) hero.clearAllSkillCD(true);
    skillPanelCom.setData();
    for (const panel of [skillPanelCom, ...virtualPanels])
      if (panel.useSkillTarget?.party === party) panel.autoUseSkill();
  }

  /** Returns whether the hero leaves the field. */
  heroDied(hero: Player) {
    const { scene } = this;
    const { battleUtil, battleParam, triggerLevel: wave, lineUp } = scene;
    if (battleUtil.isGameEnd) return false;
    const reportDeath = () => battleParam.onHeroDead(wave, hero.entityId, hero.campType);
    // The position advances with each death that counts, even if nobody is left to come in. With
    // two entries, the first death moves it from 0 to 1 and brings in the next hero; the second
    // moves it to 2, finds no entry and goes on to the queue.
    if (battleParam.getBattleHeros()[++lineUp.useHeroPos]) {
      reportDeath();
      lineUp.bringInNext();
      return false;
    }
    // Removed first, so that the count covers only the others.
    battleUtil.heroQueue.delObj(hero);
    if (battleUtil.heroQueue.getObjCount() > 0) {
      reportDeath();
      scene.changePlayerLeader();
      return true;
    }
    scene.clearAllNextScheduler();
    scene.clearBattleCountdown();
    reportDeath();
    battleParam.onBattleLose(wave, BattleLoseType.RoleDead, hero.campType, battleUtil.reportUtil.encode());
    battleUtil.isGameEnd = true;
    this.forgetCooldownResets();
    scene.rollBgCom.rollSpeed = 0;
    scene.clearAllPet();
    return true;
  }

  monsterDied(monster: Monster) {
    const { battleUtil, battleParam, triggerLevel, ui } = this.scene;
    if (battleUtil.isGameEnd) return;
    // Determined while the monster is still in the queue; an empty queue would also count as the
    // last death.
    const isLast = battleUtil.monsterQueue.getAllObj().every((other) => other === monster);
    battleParam.onMonsterDead(triggerLevel, monster.entityId, isLast);
    const isSeen = isLast && battleUtil.isShown;
    IconFlyUtil.monsterPos = isSeen ? ui.com_battle.localToGlobal(monster.x, -monster.y) : undefined;
    battleUtil.monsterQueue.delObj(monster);
    if (isLast) this.waveWon(monster.campType);
    else this.scene.waves.closeRanks();
  }

  private waveWon(camp: BattleCampType) {
    const { scene } = this;
    const { battleUtil, battleParam, waveTransition } = scene;
    // Must come before `isGameEnd` is set. Finishing the return counts the run as played, whereas
    // with the flag set it would call `onCallRunWin` instead. If one run is planned, the count
    // goes from 0 to 1 here, and `isPlanned` below is false.
    waveTransition.endReturnToSlot();
    for (const hero of battleUtil.allHeroes) hero.attributeManager.executeBuff();
    battleParam.onBatchEnd(scene.triggerLevel);
    scene.triggerLevel++;
    if (scene.isHasNextTriggerLevel()) {
      if (battleParam.copyId === CopyType.MountCopy) scene.clearBattleCountdown();
      else scene.next();
      return;
    }
    battleUtil.isGameEnd = true;
    scene.clearBattleCountdown();
    // The win is not reported yet: when the run ends, `meetWave` finds `isGameEnd` set and calls
    // `onCallRunWin`.
    if (waveTransition.isPlanned) return scene.next();
    // Receives the level already raised above, so 4 after a third and last wave. The reset to 1
    // has to follow.
    battleParam.onBattleWin(scene.triggerLevel, camp, battleUtil.reportUtil.encode());
    scene.triggerLevel = 1;
    this.forgetCooldownResets();
    battleUtil.resetRunRoundTimeMs();
  }
}

export const fullHpOf = (fighter: Entity) => fighter.getAttr(FightAttrType.finalHp);
