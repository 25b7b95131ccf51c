/*
 * Runs queued steps in order, each after its own delay, on one repeating timer that ends with the
 * last step.
 */
import { Scheduler } from "#core";

const TICK = 0.05;

interface Step {
  /** Seconds after the previous step. */
  after: number;
  run(): void;
}

/** The animation steps of a draw. */
export class KoiEventQueue {
  private steps: Step[] = [];
  private waited = 0;
  private timer?: ReturnType<typeof Scheduler.schedule>;

  add(after: number, run: () => void) {
    this.steps.push({ after, run });
    return this;
  }

  start() {
    // A second call keeps the running timer; steps added meanwhile simply join the end.
    this.timer ??= Scheduler.schedule((seconds) => this.tick(seconds), TICK);
  }

  stop() {
    Scheduler.unschedule(this.timer);
    this.timer = undefined;
    this.steps = [];
    this.waited = 0;
  }

  private tick(seconds: number) {
    this.waited += seconds;
    while (this.steps.length > 0 && this.waited >= this.steps[0].after) {
      // Surplus time is dropped, so a following step with a delay above 0 waits for a later tick.
      this.waited = 0;
      this.steps.shift()?.run();
    }
    if (this.steps.length === 0) this.stop();
  }
}
