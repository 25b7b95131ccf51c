/*
 * Shows queued toasts one by one in the order they were added. The timer doubles as the state:
 * while it exists, add only queues, otherwise the toast appears at once.
 */
import { type LayerDepth, type ScheduleHandle, Scheduler } from "#core";
import { runSafely } from "#engine";

interface Toast {
  text: string;
  time: number;
  depth?: LayerDepth;
  tipFrom: number;
}

export class ToastQueue {
  private rollTipsQueue: Toast[] = [];
  /** Seconds. */
  private rollTipsInterval = 0.05;
  private timer?: ScheduleHandle;

  constructor(private readonly show: (toast: Toast) => void) {}

  add(toast: Toast) {
    this.rollTipsQueue.push(toast);
    if (this.timer) return;
    // Started first, so that a toast added from within show is only queued.
    this.startTimer();
    this.showNext();
  }

  setInterval(seconds: number) {
    this.rollTipsInterval = seconds;
    if (this.timer) this.startTimer();
  }

  clear() {
    this.rollTipsQueue = [];
    Scheduler.unschedule(this.timer);
    this.timer = undefined;
  }

  private startTimer() {
    Scheduler.unschedule(this.timer);
    this.timer = Scheduler.schedule(() => this.showNext(), this.rollTipsInterval);
  }

  /**
   * The tick that finds the queue empty stops the timer, so toasts stay an interval apart even if
   * the queue runs dry in between.
   */
  private showNext() {
    const toast = this.rollTipsQueue.shift();
    if (toast) runSafely("a toast can't be shown", () => this.show(toast));
    else this.clear();
  }
}
