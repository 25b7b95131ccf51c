import { FightAttrType } from "#game";
import { CharacterState } from "../Const/enums";
import type { Entity } from "../Entity/Entity";
import type { Player } from "../Entity/Player";
import { BaseComponent } from "./BaseComponent";

/** The leading hero waits for approaching enemies, and walks only while there are none. */
export class PlayerAIComponent extends BaseComponent<Player> {
  override update(_dt: number) {
    this.entityNode.stateMachine.setState(this.decide());
  }

  private decide() {
    const hero = this.entityNode;
    const { leaderObj, liveTarget, state } = hero;
    if (hero.getHp() === "0") return CharacterState.Dead;
    if (hero.isControlledState()) return state;
    if (leaderObj && !hero.isLeader()) return stateOfFollower(hero, leaderObj);
    if (liveTarget)
      return liveTarget.x - hero.x < hero.AttackRange ? stateAtTarget(liveTarget) : CharacterState.Standby;
    if (hero.battleUtil.getNearestToMonster(hero.campType)) return CharacterState.Standby;
    if (state === CharacterState.Halt) return state;
    return hero.attr(FightAttrType.moveSpeed) ? CharacterState.Walking : CharacterState.Standby;
  }
}

export const stateAtTarget = (target: Entity, idle = CharacterState.Standby) =>
  target.getRecordHp() === "0" ? idle : CharacterState.Attacking;

/** The leader's state, but a follower attacks only its own target. */
export function stateOfFollower(follower: Entity, leader: Entity, idle = CharacterState.Standby) {
  if (leader.state === CharacterState.Dead) return idle;
  // A hero who copied the stun would never recover: only the hero's own buffs end one.
  if (leader.isControlledState() && follower.isHaveHpObj) return idle;
  if (leader.state !== CharacterState.Attacking) return leader.state;
  return follower.liveTarget ? stateAtTarget(follower.liveTarget, idle) : follower.state;
}
