/*
 * Puts a copy of a fighter with 30% of its hit points into the running battle and turns the
 * enemies on it until it dies. Each execution builds the copy, places it beside the carrier in the
 * scene, enters it in a battle queue and redirects the enemies; its death callback leaves the
 * queue and hands the enemies on. The type of fight decides which queue that is and who counts as
 * an enemy, so joining and leaving go through the same two lookups.
 */
import { BattleType, DynamicConfigData, FightAttrType } from "#game";
import { BattleCampType, CharacterState, FightType, HeroKind } from "../Const/enums";
import type { Entity } from "../Entity/Entity";
import { Player } from "../Entity/Player";
import { ATTRIBUTES, share } from "../Tools/bigNumberArithmetic";
import { facingOf } from "./aiming";
import { EffectSkill } from "./EffectSkill";

/** `distance` and `order` are relative to the caster. `hp`: share of the caster's hit points (ten-thousandths). */
const CLONE = { distance: 100, order: 99, hp: 3000, tint: 0x789aff };

/**
 * These are assigned as they are, before the clone's `init`, so objects among them are shared with
 * the carrier. `campType` and `entityOrder` later decide the clone's queue and lane.
 */
const COPIED_PROPERTIES = [
  ...(["battleUtil", "skillUtil", "campType", "seat", "record", "AttackRange"] as const),
  ...(["entityId", "careerId", "entityOrder", "bornPoint", "level"] as const),
];

/** Creates a short-lived clone of the caster at each hit time of the skill's effect. */
export class EgoSkill extends EffectSkill {
  /** The last one created. */
  egoPlayer?: Player;

  protected override init() {
    super.init();
    this.hitNum = this.hitTime.length;
  }

  protected override onExecuteLogic() {
    const carrier = this.skillTarget;
    if (!carrier.skinObj || !DynamicConfigData.t_Career[carrier.careerId]) return;
    const clone = this.copy(carrier);
    clone.skinObj?.setScale(carrier.skinObj.scaleX, carrier.skinObj.scaleY);
    if (clone.skinObj) clone.skinObj.color = CLONE.tint;
    clone.scale = carrier.scale;
    clone.position = this.stage;
    clone.order = carrier.order + CLONE.order;
    carrier.parent?.addChild(clone);
    this.join(clone);
    clone.setCallState(CharacterState.Dead, () => this.leave(clone));
    // Harm is reported to the carrier's own callback. It is looked up at the time of each call, so
    // one that is set after the clone was made still counts.
    clone.setCallState(CharacterState.Harmed, (...harm) =>
      carrier.stateMachineCall[CharacterState.Harmed]?.(...harm),
    );
    clone.setCallState(CharacterState.Treatment, (...healing) =>
      carrier.stateMachineCall[CharacterState.Treatment]?.(...healing),
    );
    this.egoPlayer = clone;
  }

  private get isBetweenPlayers() {
    return this.battleUtil.fightType === FightType.Pvp;
  }

  private copy(carrier: Entity) {
    const { battleUtil } = carrier;
    const clone = new Player();
    for (const trait of COPIED_PROPERTIES) Object.assign(clone, { [trait]: carrier[trait] });
    clone.leaderObj = carrier;
    clone.leaderDistance = CLONE.distance * facingOf(carrier);
    // Converted from thousandths: a `skillTargetNum` of 8000 gives 8.
    clone.survivalTime = this.skillConfig.skillTargetNum / 1000;
    clone.kind = HeroKind.Clone;
    clone.isOpenSeekTargetObj = true;
    clone.dummyObj = battleUtil.stakeObj;
    clone.init();
    clone.setAttackId(carrier.attackId);
    clone.initSkin(carrier.figure.bodyName);
    clone.initSkinEx(carrier.appearance);
    // The whole set is copied first, because `finalHp` must then be overwritten: 10,000 hit points
    // of the carrier become 3,000. `initHp` has to follow the reduced value.
    for (const [, attribute] of ATTRIBUTES) clone.setAttr(attribute, carrier.getAttr(attribute));
    clone.setAttr(FightAttrType.finalHp, share(carrier.getAttr(FightAttrType.finalHp), CLONE.hp));
    clone.initHp();
    clone.addComp("AttackComponent");
    if (!this.isBetweenPlayers) clone.addComp("MoveComponent");
    clone.addCompGroup(["EgoAIComponent", "HpRecoverComponent", "BuffComponent"]);
    return clone;
  }

  private queueOf({ campType }: Entity) {
    const { heroQueue, heroLeftCampQueue, heroRightCampQueue } = this.battleUtil;
    if (!this.isBetweenPlayers && !this.hasLanes) return heroQueue;
    return campType === BattleCampType.Left ? heroLeftCampQueue : heroRightCampQueue;
  }

  private get hasLanes() {
    return this.battleUtil.battleConfig?.battleType === BattleType.TeamCopy;
  }

  /**
   * In a duel this is the opposing hero or nobody. With lanes, only monsters with the same
   * `entityOrder` count, which the clone has from its carrier.
   */
  private enemiesOf({ campType, entityOrder: lane }: Entity): Entity[] {
    const { battleUtil } = this;
    const opponent = battleUtil.opposingHero(campType);
    if (this.isBetweenPlayers) return opponent ? [opponent] : [];
    const monsters = battleUtil.monsterQueue.getAllObj();
    return this.hasLanes ? monsters.filter(({ entityOrder }) => entityOrder === lane) : monsters;
  }

  private join(clone: Player) {
    this.queueOf(clone).addObj(clone);
    const enemies = this.enemiesOf(clone);
    if (this.isBetweenPlayers && enemies[0]) clone.setTarget(enemies[0]);
    for (const enemy of enemies) enemy.setTarget(clone);
  }

  /**
   * The clone must be out of the queue before the search, or it could be chosen as its own
   * successor. If no fighter is left, the enemies' targets stay unchanged.
   */
  private leave(clone: Player) {
    const queue = this.queueOf(clone);
    queue.delObj(clone);
    const front = this.hasLanes
      ? queue.find(({ entityOrder }) => entityOrder === clone.entityOrder)
      : queue.getMinObj();
    if (front) for (const enemy of this.enemiesOf(clone)) enemy.setTarget(front);
    return true;
  }
}
