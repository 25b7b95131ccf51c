import type { CharacterState, FlyTextKind } from "../Const/enums";

/** A hit, or only a floating word such as "dodged". */
export interface HarmedEvent {
  /** Has no meaning if `isNotice` is set. */
  amount: string;
  kind: FlyTextKind;
  isNotice: boolean;
  attackerId?: number;
}

export interface HealedEvent {
  amount: string;
  /** The fighter's own regeneration, which isn't reported to the game mode. */
  isActive: boolean;
}

export interface FighterEvents {
  [CharacterState.Come]: [];
  [CharacterState.Standby]: [];
  [CharacterState.Walking]: [];
  [CharacterState.Attacking]: [];
  [CharacterState.Harmed]: [harm: HarmedEvent];
  [CharacterState.Treatment]: [healing: HealedEvent];
  [CharacterState.Dead]: [];
}
