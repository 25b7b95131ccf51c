/*
 * Picks the state of monsters, pets and creatures with limited time in each battle step and hands
 * it to their state machine. The movement and attack components read that state to walk or strike.
 * A pet derives its state from the fighter it follows, the others from their own condition and
 * target.
 */
import { FightAttrType } from "#game";
import { CharacterState } from "../Const/enums";
import type { Pet } from "../Entity/Pet";
import type { Pokemon } from "../Entity/Pokemon";
import { BaseComponent } from "./BaseComponent";
import { stateAtTarget, stateOfFollower } from "./PlayerAIComponent";

export class MonsterAIComponent extends BaseComponent {
  override update() {
    this.entityNode.stateMachine.setState(this.decide());
  }

  private decide() {
    const monster = this.entityNode;
    const { liveTarget } = monster;
    if (monster.getHp() === "0") return CharacterState.Dead;
    // The check for 0 hit points comes first, so a stunned monster can still die. Otherwise a
    // controlled monster keeps its state.
    if (monster.isNotSelectable() || monster.isControlledState()) return monster.state;
    if (!liveTarget) return CharacterState.Walking;
    // It can't get past the leading hero to one who follows.
    const front = Math.max(liveTarget.x, liveTarget.leaderObj?.x ?? liveTarget.x);
    // With the leader at 200, the target behind at 140, a range of 80 and the monster at 260, the
    // gap is 60, so it attacks. Speed is only tested for 0, because monsters walk left with a
    // negative one.
    if (monster.x - front > monster.AttackRange)
      return monster.attr(FightAttrType.moveSpeed) ? CharacterState.Walking : CharacterState.Standby;
    return monster.attr(FightAttrType.finalAttackSpeed) >= 0
      ? CharacterState.Attacking
      : CharacterState.Standby;
  }
}

/** For the thief in the gold dungeon. */
export class CoinMonsterAIComponent extends BaseComponent {
  override update() {
    const monster = this.entityNode;
    if (monster.isAlive)
      monster.stateMachine.setState(monster.getHp() === "0" ? CharacterState.Dead : CharacterState.Walking);
  }
}

export class PutAIComponent extends BaseComponent<Pet> {
  protected readonly idle: CharacterState = CharacterState.Standby;

  override update() {
    const pet = this.entityNode;
    if (pet.followTargetObj?.isValid)
      pet.stateMachine.setState(stateOfFollower(pet, pet.followTargetObj, this.idle));
  }
}

export class CoinPutAIComponent extends PutAIComponent {
  /**
   * Used when the leader is dead or stunned or the target has no hit points left: the pet goes on
   * walking.
   */
  protected override readonly idle = CharacterState.Walking;
}

export class PokemonAIComponent extends BaseComponent<Pokemon> {
  override update(dt: number) {
    const creature = this.entityNode;
    creature.survivalTime -= dt;
    creature.stateMachine.setState(this.decide());
  }

  private decide() {
    const { survivalTime, liveTarget, x, AttackRange } = this.entityNode;
    if (survivalTime <= 0) return CharacterState.Dead;
    if (!liveTarget) return CharacterState.Standby;
    // Absolute, since the target may be on either side. At exactly the attack range the creature
    // still walks.
    return Math.abs(liveTarget.x - x) >= AttackRange ? CharacterState.Walking : stateAtTarget(liveTarget);
  }
}
