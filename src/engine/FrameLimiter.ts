/**
 * Without this tolerance, a 60 Hz display whose frames come slightly irregularly would skip some at a limit of 60, and
 * draw at uneven intervals at a limit of 30.
 */
const EARLY_TOLERANCE_MS = 4;

/**
 * Frames this close to their time count as exactly on time, so that a display of 60.1 Hz doesn't skip frames at a limit
 * of 60.
 */
const ON_TIME_TOLERANCE_MS = 1;

/** Decides which of the display's frames are drawn, to reach the requested rate on average. */
export class FrameLimiter {
  private nextFrameAt = Number.NEGATIVE_INFINITY;

  /** `now`: milliseconds. `rate`: frames a second. */
  shouldDraw(now: number, rate: number) {
    const late = now - this.nextFrameAt;
    if (late < -EARLY_TOLERANCE_MS) return false;
    const gap = 1000 / rate;
    // Frames that were missed during a pause aren't made up for.
    const isOnTime = Math.abs(late) < ON_TIME_TOLERANCE_MS || late > gap;
    this.nextFrameAt = (isOnTime ? now : this.nextFrameAt) + gap;
    return true;
  }
}
