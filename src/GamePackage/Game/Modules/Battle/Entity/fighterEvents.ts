import type { CharacterState, FlyTextKind } from "../Const/enums";

/** The event that a fighter was hit, or that a word such as "dodged" appears above it. */
export interface HarmedEvent {
  /** The damage of the hit. It has no meaning if `isNotice` is set. */
  amount: string;
  kind: FlyTextKind;
  /** Whether the event only shows a word above the fighter, such as "dodged", and no hit points have changed. */
  isNotice: boolean;
  attackerId?: number;
}

export interface HealedEvent {
  amount: string;
  /** Whether this is the fighter's own regeneration, which isn't reported to the game mode. */
  isActive: boolean;
}

/** Events that a fighter reports, with their arguments. */
export interface FighterEvents {
  [CharacterState.Come]: [];
  [CharacterState.Standby]: [];
  [CharacterState.Walking]: [];
  [CharacterState.Attacking]: [];
  [CharacterState.Harmed]: [harm: HarmedEvent];
  [CharacterState.Treatment]: [healing: HealedEvent];
  [CharacterState.Dead]: [];
}
