import { Clock, type Point } from "#engine";
import { UIRoot } from "#uikit";

/** Quick taps within this distance of each other count as taps on the same place. In design units. */
const SAME_PLACE = 50;
/** After a pause of this many seconds, taps on the furnace begin a new series. */
const PAUSE = 0.6;
/**
 * Seconds after which taps are meant for the window that has opened above the furnace, even if the player has kept
 * tapping. `samePlace`: for taps where the player tapped the furnace; `elsewhere`: for all others.
 */
const NOTICED = { elsewhere: 0.4, samePlace: 2 };

/**
 * Quick taps on the furnace. Windows with new equipment open above it, often in the middle of such a series, and the next
 * taps aren't meant for them.
 */
export class QuickTapSeries {
  private lastAt = Number.NEGATIVE_INFINITY;
  /**
   * Points that the player has tapped in the current series of quick taps. There may be several places, because some
   * players use two thumbs.
   */
  private places: Point[] = [];

  /** Adds a tap on the furnace to the series of quick taps. */
  note() {
    if (Clock.now() - this.lastAt >= PAUSE) this.places = [];
    this.places.push(UIRoot.instance.stage.touches.lastPosition);
    this.lastAt = Clock.now();
  }

  /**
   * Whether the current tap continues the series of quick taps on the furnace, and so wasn't meant for the window that
   * opened at `openedAt`. A pause of `pause` seconds ends the series.
   */
  continuesAt(openedAt: number, pause: number) {
    const now = Clock.now();
    if (now - this.lastAt >= pause) return false;
    const { x, y } = UIRoot.instance.stage.touches.lastPosition;
    const isRepeated = this.places.some((place) => Math.hypot(place.x - x, place.y - y) < SAME_PLACE);
    const isStray = now - openedAt < (isRepeated ? NOTICED.samePlace : NOTICED.elsewhere);
    if (isStray) this.lastAt = now;
    return isStray;
  }
}
