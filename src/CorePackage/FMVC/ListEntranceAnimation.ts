import { Clock, type EaseName, later, type Point, tween } from "#engine";
import { KitEvent, type UIList, type UIObject } from "#uikit";

enum Effect {
  Slide = 1,
  Fade = 2,
  Grow = 4,
}

export interface ListEntranceOptions {
  /** Seconds between the starts of two items. */
  intervalTime?: number;
  aniType?: readonly Effect[];
  notVirtual?: boolean;
  /** Seconds after which new items appear without animation, and the list can be scrolled again. */
  endTime?: number;
  /** The list stays locked against scrolling after its first animation. `endTime` is then ignored. */
  notScroll?: boolean;
  /** Seconds of one step of an item's animation, which may have several. */
  moveTime?: number;
  /** Seconds before the first item starts. */
  delayTime?: number;
  /** Start and end of the movement, relative to the item's position. */
  offset?: Point;
  destPos?: Point;
  scale?: number;
  /** Items that slide and fade in, but don't grow, overshoot a little. */
  isActivity?: boolean;
  easing?: EaseName;
  indexStart?: number;
  /** Every second item slides in from the opposite side. */
  opposite?: boolean;
}

const OVERSHOOT: Point = { x: 0, y: -10 };
const REPLAY_SECONDS = 1.5;

/** Animates list items one after the other when a screen opens or changes its page. Only patch scripts turn it on. */
export class ListEntranceAnimation {
  isOn = false;
  private started = 0;
  private readonly lists: UIList[] = [];
  private readonly stops = new Set<() => void>();
  /** For each item whose animation hasn't started yet, a function that cancels it. */
  private readonly waiting = new Map<UIObject, () => void>();

  add(list: UIList, options: ListEntranceOptions = {}) {
    this.lists.push(list);
    if (!options.notVirtual) list.setVirtual();
    const { notScroll, endTime = 1 } = options;
    list.scrollPane?.scrollBlockers.add(this);
    if (!notScroll) this.endAfter(endTime, list);
    list.once(KitEvent.Click, () => (this.isOn = false));
    list.beforeRender = (index, item) => {
      if (this.isOn) this.bringIn(item, index, options);
    };
  }

  replay() {
    this.isOn = true;
    this.started = 0;
    for (const list of this.lists) {
      list.scrollPane?.scrollBlockers.add(this);
      this.endAfter(REPLAY_SECONDS, list);
      list.setNumItems(list.getNumItems());
    }
  }

  end() {
    for (const stop of this.stops) stop();
    this.stops.clear();
  }

  private endAfter(seconds: number, list: UIList) {
    this.after(seconds, () => {
      this.isOn = false;
      list.scrollPane?.scrollBlockers.delete(this);
    });
  }

  private bringIn(item: UIObject, index: number, options: ListEntranceOptions) {
    const { intervalTime = 2 / 30, moveTime = 1 / 30, delayTime = 10 * moveTime, indexStart = 0 } = options;
    const number = indexStart > 0 ? index - indexStart : this.started;
    this.started++;
    if (number < 0) return;
    item.hideBy("deferral", true);
    this.waiting.get(item)?.();
    const stop = this.after(number * intervalTime + delayTime, () => {
      this.waiting.delete(item);
      if (!item.isValid) return;
      item.hideBy("deferral", false);
      move(new Pose(item), number, moveTime, options);
    });
    this.waiting.set(item, stop);
  }

  /** In real time. */
  private after(seconds: number, callback: () => void) {
    const stop = later(seconds * Clock.timeScale, () => {
      this.stops.delete(stop);
      callback();
    });
    this.stops.add(stop);
    return stop;
  }
}

/** The item's position in the list isn't changed, only an offset. */
class Pose {
  private at: Point = { x: 0, y: 0 };

  constructor(private readonly item: UIObject) {}

  get isValid() {
    return this.item.isValid;
  }
  get x() {
    return this.at.x;
  }
  set x(x: number) {
    this.at = { ...this.at, x };
    this.item.setOffset(x, this.at.y);
  }
  get y() {
    return this.at.y;
  }
  set y(y: number) {
    this.at = { ...this.at, y };
    this.item.setOffset(this.at.x, y);
  }
  get alpha() {
    return this.item.alpha;
  }
  set alpha(alpha: number) {
    this.item.alpha = alpha;
  }
  get scale() {
    return this.item.scaleX;
  }
  set scale(scale: number) {
    this.item.setScale(scale);
  }
}

function move(pose: Pose, number: number, step: number, options: ListEntranceOptions) {
  const {
    aniType = [Effect.Slide, Effect.Fade],
    offset = { x: 0, y: 145 },
    destPos = { x: 0, y: 0 },
  } = options;
  const { isActivity = true, easing = "cubicInOut" } = options;
  const [slides, fades, grows] = [Effect.Slide, Effect.Fade, Effect.Grow].map((effect) =>
    aniType.includes(effect),
  );
  const overshoots = slides && fades && !grows && isActivity;
  if (slides) {
    const side = options.opposite && number % 2 === 1 ? -1 : 1;
    Object.assign(pose, { x: offset.x * side, y: offset.y * side });
    if (overshoots)
      tween(pose)
        .to(3 * step, OVERSHOOT)
        .to(7 * step, destPos)
        .start();
    else tween(pose).to(step, destPos, easing).start();
  }
  if (fades) {
    pose.alpha = 0;
    tween(pose)
      .to(overshoots ? 7 * step : step, { alpha: 1 }, overshoots ? undefined : easing)
      .start();
  }
  if (grows) {
    pose.scale = options.scale ?? 0;
    tween(pose).to(step, { scale: 1 }, easing).start();
  }
}
