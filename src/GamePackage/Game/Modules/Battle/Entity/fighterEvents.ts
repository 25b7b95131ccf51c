import type { CharacterState, FlyTextKind } from "../Const/enums";

/** A hit, or a floating word above a fighter, such as "dodged". */
export interface HarmedEvent {
  /** Damage; empty for a word. */
  amount: string;
  kind: FlyTextKind;
  /** Whether this is only a word: no hit points have changed. */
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
