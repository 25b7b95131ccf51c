import { Clock, type Point } from "#engine";
import { UIRoot } from "#uikit";

/** Quick taps within this distance of each other count as taps on the same place. In design units. */
const SAME_PLACE = 50;
/** After a pause of this many seconds, taps on the furnace begin a new series. */
const PAUSE = 0.6;
/**
 * Seconds after which a player who keeps tapping has noticed the window that opened meanwhile: one whose finger has
 * moved to another place, and one who still taps where the furnace was.
 */
const NOTICED = { elsewhere: 0.4, samePlace: 2 };

/**
 * Quick taps on the furnace. Windows with new equipment open above it, often in the middle of such a series, and the next
 * taps aren't meant for them.
 */
export class QuickTapSeries {
  private lastAt = Number.NEGATIVE_INFINITY;
  /** Where the series has tapped: several places, because some players use two thumbs. */
  private places: Point[] = [];

  /** Adds a tap on the furnace to the series of quick taps. */
  note() {
    if (Clock.now() - this.lastAt >= PAUSE) this.places = [];
    this.places.push(UIRoot.instance.stage.touches.lastPosition);
    this.lastAt = Clock.now();
  }

  /**
   * Whether the current tap on a window that opened at `openedAt` continues the series, and wasn't meant for the window.
   * A pause of `pause` seconds ends the series.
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
