import type { CharacterState, FlyTextKind } from "../Const/enums";

/** A hit, or a word that rises above a fighter. */
export interface HarmedEvent {
  /** Empty for a word. */
  amount: string;
  kind: FlyTextKind;
  /** No hit points have changed. */
  isNotice: boolean;
  attackerId?: number;
}

export interface HealedEvent {
  amount: string;
  /** The fighter's own regeneration, of which nobody is told. */
  isActive: boolean;
}

/** What a fighter reports, and what comes with it. */
export interface FighterEvents {
  [CharacterState.Come]: [];
  [CharacterState.Standby]: [];
  [CharacterState.Walking]: [];
  [CharacterState.Attacking]: [];
  [CharacterState.Harmed]: [harm: HarmedEvent];
  [CharacterState.Treatment]: [healing: HealedEvent];
  [CharacterState.Dead]: [];
}
