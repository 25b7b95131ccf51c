import { CharacterState } from "../Const/enums";

/** For a fighter. Every change is allowed until `end`. */
export class StateMachine {
  private readonly states = new Map<CharacterState, () => void>();
  private isEntering = false;
  private requestedState?: CharacterState = undefined;
  private isOver = false;

  constructor(private currentState = CharacterState.Standby) {}

  registerState(state: CharacterState, handler: () => void) {
    this.states.set(state, handler);
  }

  getState() {
    return this.currentState;
  }

  /**
   * During the handler the old state is still current. If the handler requests another state, that is entered right
   * afterwards.
   */
  setState(state: CharacterState) {
    if (this.isEntering) this.requestedState = state;
    if (this.isEntering || this.isOver || state === this.currentState) return;
    this.isEntering = true;
    try {
      this.states.get(state)?.();
    } finally {
      this.isEntering = false;
      if (!this.isOver) this.currentState = state;
    }
    const next = this.requestedState;
    this.requestedState = undefined;
    if (next !== undefined) this.setState(next);
  }

  /** The fighter is dead for good, so that others ignore it. The handler for dying isn't called. */
  end() {
    this.isOver = true;
    this.currentState = CharacterState.Dead;
  }
}
