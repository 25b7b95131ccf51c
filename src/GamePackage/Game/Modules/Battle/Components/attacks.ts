import { FightAttrType } from "#game";
import { BattleCampType, BattleRecordMarkType, CharacterState, EntityType } from "../Const/enums";
import type { Entity } from "../Entity/Entity";
import type { AttackTiming } from "../Entity/Figure";
import { HUNDRED_PERCENT } from "../Skill/skillEnums";
import { canBeAttacked } from "../Tools/Battlefield";
import { BaseComponent } from "./BaseComponent";

const LANES = [0, 1, 2];

export class AttackComponent extends BaseComponent {
  /** Seconds since the last attack. */
  private attackTime = Number.POSITIVE_INFINITY;
  /** Unknown until the skeleton is loaded. */
  protected attackTiming?: AttackTiming = undefined;

  override update(dt: number) {
    const fighter = this.entityNode;
    this.seekTargetObj();
    if (fighter.isBanAttack) return;
    this.attackTime += dt;
    const target = fighter.targetObj;
    if (fighter.state !== CharacterState.Attacking || !target?.isValid || target.getHp() === "0") return;
    // Not earlier: this decodes the animation, and the first frame of a fight is long enough.
    this.attackTiming ??= fighter.figure.attackTiming;
    if (!this.attackTiming) return;
    const rate = fighter.attr(FightAttrType.finalAttackSpeed) / HUNDRED_PERCENT;
    if (this.attackTime < 1 / rate + fighter.attackCd) return;
    const chance = fighter.attr(FightAttrType.doubleAttack) - target.attr(FightAttrType.ignorePelt);
    const isDouble = fighter.rollChance(chance, BattleRecordMarkType.DoubleHit, fighter.attackId);
    this.attackTime = 0;
    this.onExecuteAttack(rate, isDouble ? 2 + fighter.collectionSkillManager.addAttackTimes : 1);
  }

  override seekTargetObj() {
    const fighter = this.entityNode;
    const { battleUtil, campType, targetObj } = fighter;
    if (fighter.isOpenSeekLineTargetObj && (!targetObj?.isValid || targetObj.getHp() === "0"))
      for (const lane of [fighter.entityOrder, ...LANES]) {
        const monster = battleUtil.getLineNearestToMonster(lane);
        if (monster) return fighter.setTarget(monster);
      }
    if (!fighter.isOpenSeekTargetObj) return;
    const isMonster = fighter.entityType === EntityType.Monster;
    fighter.setTarget(
      isMonster ? battleUtil.getNearestPlayers(campType) : battleUtil.getNearestToMonster(campType),
    );
  }

  /** `rate`: attacks per second. The hit lands at the animation's hit event, even if the fighter isn't visible. */
  onExecuteAttack(rate: number, hits: number) {
    const { entityNode: fighter, attackTiming } = this;
    const haste = this.isFasterThanAnimation(rate) ? rate * hits : hits;
    if (fighter.activeInHierarchy) fighter.figure.strike(haste);
    fighter.strikeAfter((attackTiming?.landsAt ?? 0) / haste, hits);
  }

  /**
   * Compares attacks per second with a length in seconds. Since attack animations last less than a second, they end
   * before the next attack in both cases.
   */
  protected isFasterThanAnimation(rate: number) {
    return rate > (this.attackTiming?.duration ?? 0);
  }
}

/** Targets the clone if there is one, otherwise the hero. */
export class PvpAttackComponent extends AttackComponent {
  override seekTargetObj() {
    const { battleUtil, campType } = this.entityNode;
    const enemies =
      campType === BattleCampType.Left ? battleUtil.heroRightCampQueue : battleUtil.heroLeftCampQueue;
    this.entityNode.setTarget(enemies.getMaxObj());
  }
}

export class PokemonAttackComponent extends AttackComponent {
  override seekTargetObj() {
    const creature = this.entityNode;
    const { battleUtil, campType } = creature;
    const { monsterQueue } = battleUtil;
    if (creature.master.entityType === EntityType.Monster)
      creature.setTarget(battleUtil.getNearestPlayers(campType));
    else if (monsterQueue.getObjCount() === 0) creature.setTarget(battleUtil.opposingHero(campType));
    else
      creature.setTarget(nearest(monsterQueue.getAllObj().filter(canBeAttacked), ({ x }) => x - creature.x));
  }
}

/**
 * Lets heroes and pets attack while running. Only a mounted hero plays the attack animation, because the mount goes on
 * running.
 */
export class CoinAttackCompont extends AttackComponent {
  override onExecuteAttack(rate: number, hits: number) {
    const fighter = this.entityNode;
    if (fighter.isHaveMount()) return super.onExecuteAttack(rate, hits);
    if (fighter.activeInHierarchy) fighter.figure.loop("run");
    const pause = (this.attackTiming?.duration ?? 0) / (this.isFasterThanAnimation(rate) ? rate * hits : 1);
    for (let hit = 1; hit <= hits; hit++) fighter.after(hit * pause, () => fighter.onUseSkill());
  }
}

/** For monsters in the tower, who attack clones first. */
export class SearchTargetComponent extends BaseComponent {
  override update() {
    const monster = this.entityNode;
    if (!monster.isAlive || (monster.state === CharacterState.Attacking && monster.liveTarget)) return;
    const heroes = monster.battleUtil.heroQueue.getAllObj();
    monster.targetObj = heroes.find((hero) => hero.isAssistHero) ?? nearest(heroes, ({ y }) => y - monster.y);
  }
}

function nearest(fighters: Entity[], distance: (fighter: Entity) => number): Entity | undefined {
  return fighters.sort((a, b) => Math.abs(distance(a)) - Math.abs(distance(b)))[0];
}
