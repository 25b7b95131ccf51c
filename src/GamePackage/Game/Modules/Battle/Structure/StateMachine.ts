import { CharacterState } from "../Const/enums";

/** The state of a fighter. Any state may follow any other; each has a handler that runs as it is entered. */
export class StateMachine {
  private readonly states = new Map<CharacterState, () => void>();
  private isEntering = false;
  private askedMeanwhile?: CharacterState = undefined;
  private isOver = false;

  constructor(private currentState = CharacterState.Standby) {}

  registerState(state: CharacterState, handler: () => void) {
    this.states.set(state, handler);
  }

  getState() {
    return this.currentState;
  }

  /** The handler still sees the old state. What it asks for itself is entered right afterwards. */
  setState(state: CharacterState) {
    if (this.isEntering) this.askedMeanwhile = state;
    if (this.isEntering || this.isOver || state === this.currentState) return;
    this.isEntering = true;
    try {
      this.states.get(state)?.();
    } finally {
      this.isEntering = false;
      if (!this.isOver) this.currentState = state;
    }
    const next = this.askedMeanwhile;
    this.askedMeanwhile = undefined;
    if (next !== undefined) this.setState(next);
  }

  /** Dead for good, without a handler: whoever still holds the fighter leaves it alone. */
  end() {
    this.isOver = true;
    this.currentState = CharacterState.Dead;
  }
}
