import type { CharacterState, HarmKind } from "../Const/enums";

/** A hit, or a word that rises above a fighter. */
export interface Harm {
  /** Empty for a word. */
  amount: string;
  kind: HarmKind;
  /** No hit points have changed. */
  isNotice: boolean;
  attackerId?: number;
}

export interface Healing {
  amount: string;
  /** The fighter's own regeneration, of which nobody is told. */
  isActive: boolean;
}

/** What a fighter reports, and what comes with it. */
export interface Reports {
  [CharacterState.Come]: [];
  [CharacterState.Standby]: [];
  [CharacterState.Walking]: [];
  [CharacterState.Attacking]: [];
  [CharacterState.Harmed]: [harm: Harm];
  [CharacterState.Treatment]: [healing: Healing];
  [CharacterState.Dead]: [];
}
