import { Clock, type Point } from "#engine";
import { UIRoot } from "#uikit";

/** Maximum distance between taps, in design units. */
const SAME_PLACE = 50;
/** After a pause of this many seconds, taps begin a new series. */
const PAUSE = 0.6;
/**
 * While the player keeps tapping quickly, a window that opens over the furnace ignores taps for this many seconds.
 * `samePlace`: taps where the player has tapped the furnace; `elsewhere`: all others.
 */
const IGNORE_SECONDS = { elsewhere: 0.4, samePlace: 2 };

/**
 * Quick taps on the furnace. Windows with new equipment often open over it in the middle of a series, so the next taps
 * are still meant for the furnace.
 */
export class QuickTapSeries {
  private lastAt = Number.NEGATIVE_INFINITY;
  /** Tapped in the current series. Some players use two thumbs. */
  private places: Point[] = [];

  addTap() {
    if (Clock.now() - this.lastAt >= PAUSE) this.places = [];
    this.places.push(UIRoot.instance.stage.touches.lastPosition);
    this.lastAt = Clock.now();
  }

  /** For a window that opened at `openedAt`. A pause of `pause` seconds ends the series. */
  isStrayTap(openedAt: number, pause: number) {
    const now = Clock.now();
    if (now - this.lastAt >= pause) return false;
    const { x, y } = UIRoot.instance.stage.touches.lastPosition;
    const isRepeated = this.places.some((place) => Math.hypot(place.x - x, place.y - y) < SAME_PLACE);
    const isStray = now - openedAt < (isRepeated ? IGNORE_SECONDS.samePlace : IGNORE_SECONDS.elsewhere);
    if (isStray) this.lastAt = now;
    return isStray;
  }
}
