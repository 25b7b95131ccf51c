/** Milliseconds by which a display's frame may come too early. Else 30 a second would become 20 on a display of 60. */
const EARLY = 4;

/** A frame that comes so near its time is on time: a display of 60.1 is one of 60, and none of its frames is left out. */
const NEAR = 1;

/** Chooses among the display's frames, so that on average there are as many a second as were wanted. */
export class FrameLimiter {
  /** When the next frame should be there. */
  private due = Number.NEGATIVE_INFINITY;

  /** Whether the display's frame of this time, in milliseconds, is one to draw. */
  shouldDraw(now: number, rate: number) {
    const late = now - this.due;
    if (late < -EARLY) return false;
    const gap = 1000 / rate;
    // After a pause nothing is made up for.
    const isOnTime = Math.abs(late) < NEAR || late > gap;
    this.due = (isOnTime ? now : this.due) + gap;
    return true;
  }
}
