import type { BindView } from "../FMVC/Core/BindView";

/** A screen or a widget. */
type Owner = Pick<BindView, "scheduleOnce" | "unschedule" | "whileOpen">;

/** What a run does that goes on by itself, and pays for each of its steps. */
export interface Spending {
  /** Whether the next step needs no question to the player. */
  mayGoOn(): boolean;
  /** Sends a step. `failed` must run when it can't be paid, is refused, or gets lost with its line. */
  step(failed: () => void): void;
  /** It has begun, or ended. */
  turned(isOn: boolean): void;
  /** The pause before a step has begun, or ended. */
  waits?(isWaiting: boolean): void;
  /** Seconds between what a step has brought and the next step. */
  pause?: number;
}

/**
 * Draws, smelts, digs or opens again and again until the player stops it. It ends by itself when a step is refused, the
 * line is lost, the purse is empty or its screen closes.
 */
export class AutoRun {
  private state: "off" | "asking" | "showing" = "off";

  constructor(
    private readonly screen: Owner,
    private readonly ways: Spending,
  ) {}

  get isOn() {
    return this.state !== "off";
  }

  /** Its first step is on its way. */
  readonly begin = () => {
    this.state = "asking";
    this.ways.turned(true);
  };

  readonly stop = () => {
    this.state = "off";
    this.screen.unschedule(this.again);
    this.ways.turned(false);
  };

  /** A step has brought something. */
  arrived() {
    if (this.isOn) this.state = "showing";
  }

  /** The player has seen what came last, so the next step may follow. Before anything has come, this does nothing. */
  goOn() {
    if (this.state !== "showing") return;
    if (!this.ways.mayGoOn()) return this.stop();
    this.ways.waits?.(true);
    this.screen.scheduleOnce(this.again, this.ways.pause ?? 0.5);
  }

  private readonly again = () => {
    this.state = "asking";
    this.ways.waits?.(false);
    this.ways.step(this.screen.whileOpen(this.stop));
  };
}
