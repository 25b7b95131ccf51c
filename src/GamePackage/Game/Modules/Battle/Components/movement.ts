/*
 * Turns a fighter's state into a new x position and a looping animation in each battle step.
 * Heroes and monsters move by their signed speed, so x grows to the right and monsters approach
 * with a negative one. Followers and pets have no path of their own: their x is the leader's plus
 * a distance. In the gold dungeon heroes keep their x and only run on the spot.
 */
import { Dispatcher } from "#core";
import { BattleType, FightAttrType } from "#game";
import { BattleConfigure } from "../Const/BattleConfigure";
import { CharacterState, EntityType } from "../Const/enums";
import type { Entity } from "../Entity/Entity";
import type { Monster } from "../Entity/Monster";
import type { Pet } from "../Entity/Pet";
import { BaseComponent } from "./BaseComponent";

declare global {
  interface EventNames {
    TeamCopy_Monster_CutDefense: [isBoss: boolean];
  }
}

/**
 * `Leave` has to be here: a monster that broke through must go on from the defence line to `GONE`,
 * where it is removed.
 */
const MOVING = [CharacterState.Walking, CharacterState.Dead, CharacterState.Leave];
/** x position past the heroes and out of sight. */
const GONE = -100;
/** x position, in the team dungeon. */
const DEFENCE_LINE = 152;

export class MoveComponent extends BaseComponent {
  /** Whether "MonsterShowView" was sent. */
  private isShowCall = false;
  /** Each monster counts only once, even if it is stunned on the line. */
  private hasCrossedLine = false;

  override update(dt: number) {
    const fighter = this.entityNode;
    const { figure, state, leaderObj } = fighter;
    // Returns before anything else, so the fighter neither moves nor changes its pose in the air.
    // The first step in another state resumes the body.
    if (state === CharacterState.KnockFly) return this.freeze();
    if (figure.body?.isPause()) figure.body.resume();
    if (figure.mount?.isLoadComplete())
      figure.loop(state === CharacterState.Walking ? "run" : "stand", figure.mount);
    // A follower's own speed isn't used, and the field limits below apply only to the hero who
    // leads.
    const isHero = fighter.entityType === EntityType.Hero;
    if (isHero && leaderObj && !fighter.isLeader())
      return keepBeside(fighter, leaderObj, fighter.leaderDistance);
    if (!MOVING.includes(state)) return show(fighter, "stand");
    const speed = fighter.attr(FightAttrType.moveSpeed);
    fighter.x += speed * dt;
    if (isHero) this.heroWalked(speed);
    else if (isMonster(fighter)) this.monsterWalked(fighter);
  }

  private freeze() {
    const { figure } = this.entityNode;
    figure.loop("stand");
    if (!figure.body?.isPause()) figure.body?.pause();
  }

  private heroWalked(speed: number) {
    const hero = this.entityNode;
    if (hero.x >= BattleConfigure.SceneLength || hero.x <= 0) return this.onLeftField();
    // The leading hero stops at the middle, 360, and runs on the spot there. From 358, a speed of
    // 200 gives 358 + 200 * 0.033 = 364.6, which is cut to 360. The check for having left the
    // field must come before this, or the upper limit could never be noticed.
    hero.x = Math.min(hero.x, BattleConfigure.SceneLength / 2);
    // A rider stands still because the mount does the running; `update` loops the mount's
    // animation separately.
    hero.figure.loopAfterAttack(speed <= 0 || hero.isHaveMount() ? "stand" : "run");
  }

  private monsterWalked(monster: Monster) {
    const { battleUtil, x } = monster;
    if (battleUtil.battleConfig?.battleType === BattleType.TeamCopy && x <= DEFENCE_LINE)
      return this.breakThrough(monster);
    if (x <= GONE) return this.onLeftField();
    if (monster.isAlive && monster.activeInHierarchy && x <= BattleConfigure.SceneLengthExtend)
      monster.figure.loop("run");
    // Comes after the move, so that the queue gets the new position.
    battleUtil.monsterQueue.updateObj(monster);
    // Sent once per component, at the first x of 720 or less.
    if (this.isShowCall || x > BattleConfigure.SceneLength) return;
    this.isShowCall = true;
    battleUtil.eventUtil.emit("MonsterShowView");
  }

  private breakThrough(monster: Monster) {
    // Only a walking monster counts as having crossed. One that is already dying just slides on,
    // and one in `Leave` skips this until it reaches `GONE`.
    if (monster.state === CharacterState.Walking) {
      if (!this.hasCrossedLine) Dispatcher.dispatchEvent("TeamCopy_Monster_CutDefense", monster.isBoss);
      this.hasCrossedLine = true;
      monster.stateMachine.setState(CharacterState.Leave);
    }
    if (monster.x > GONE) return;
    monster.active = false;
    monster.stateMachine.setState(CharacterState.Dead);
  }

  /** Shouldn't happen. Restarts the endless chapter battle. */
  private onLeftField() {
    if (this.entityNode.battleUtil.battleConfig?.battleType === BattleType.Chapter)
      Dispatcher.dispatchEvent("Battle_Force_flush");
  }
}

export class FollowComponent extends BaseComponent<Pet> {
  override update() {
    const { followTargetObj, followDistance } = this.entityNode;
    if (followTargetObj?.isValid) keepBeside(this.entityNode, followTargetObj, followDistance);
  }
}

export class PokemonMoveComponent extends BaseComponent {
  /**
   * Speed is a plain amount here, and the target's side gives the direction. A speed of 0 or less
   * means standing.
   */
  override update(dt: number) {
    const creature = this.entityNode;
    const { targetObj } = creature;
    const speed = creature.attr(FightAttrType.moveSpeed);
    if (speed <= 0 || creature.state !== CharacterState.Walking) return show(creature, "stand");
    if (!targetObj?.isValid) return;
    creature.x += (targetObj.x > creature.x ? speed : -speed) * dt;
    show(creature, "run");
  }
}

/** Heroes who chase a thief run on the spot, while the ground scrolls. */
export class CoinMoveComponent extends BaseComponent {
  override update() {
    const { figure } = this.entityNode;
    // With a mount, only the mount gets the running animation.
    figure.loop("run", figure.mount ?? figure.body);
  }
}

export class CoinFollowComponent extends BaseComponent<Pet> {
  override update() {
    const pet = this.entityNode;
    if (!pet.followTargetObj?.isValid) return;
    pet.x = pet.followTargetObj.x + pet.followDistance;
    // Runs whatever the pet's state is, unlike in `keepBeside`.
    show(pet, "run");
  }
}

const isMonster = (fighter: Entity): fighter is Monster => fighter.entityType === EntityType.Monster;

function show(fighter: Entity, animation: string) {
  if (fighter.activeInHierarchy) fighter.figure.loopAfterAttack(animation);
}

/**
 * The distance is signed: a leader at 300 and a distance of -60 put the follower at 240. The
 * animation depends on the follower's own state, not the leader's.
 */
function keepBeside(follower: Entity, leader: Entity, distance: number) {
  follower.x = leader.x + distance;
  show(follower, follower.state === CharacterState.Walking && !follower.isHaveMount() ? "run" : "stand");
}
