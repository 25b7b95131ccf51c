import { Clock } from "./Clock";
import { reportError } from "./log";
import type { Node } from "./Node";
import { runAsTap } from "./tapContext";

export type TouchKind = "begin" | "move" | "end" | "cancel" | "click" | "wheel" | "enter" | "leave";

/** What a node hears of a finger or pointer. Raw listeners use these names; UI objects have their own. */
export const TouchEvent = {
  Start: "touch-start",
  Move: "touch-move",
  End: "touch-end",
  Cancel: "touch-cancel",
  Click: "click",
  Wheel: "mouse-wheel",
  Enter: "mouse-enter",
  Leave: "mouse-leave",
} as const;

const eventNames: Record<TouchKind, string> = {
  begin: TouchEvent.Start,
  move: TouchEvent.Move,
  end: TouchEvent.End,
  cancel: TouchEvent.Cancel,
  click: TouchEvent.Click,
  wheel: TouchEvent.Wheel,
  enter: TouchEvent.Enter,
  leave: TouchEvent.Leave,
};

/** One moment of a touch on its way up from the node it hit. */
export class Touch {
  /** The node that was hit, or that took the touch at its start. */
  target: Node | null = null;
  wheelDelta = 0;
  stopped = false;
  /** The device took the finger away, by a call or a gesture of its own: what it was about to do is off. */
  isCancelled = false;

  constructor(
    readonly id: number,
    /** In the scene: 0, 0 is the lower left corner, y up. */
    readonly x: number,
    readonly y: number,
    private readonly finger?: Finger,
    /** Milliseconds since the start, as `performance.now()` counts them. */
    readonly time = performance.now(),
  ) {}

  /** Nothing further up hears this moment. At a start it also spares those above the later click. */
  stopPropagation() {
    this.stopped = true;
  }

  /** This finger clicks nothing any more: it drags or scrolls. */
  cancelClick() {
    if (this.finger) this.finger.mayClick = false;
  }

  /** Lets a node hear this finger until it leaves, wherever it goes. */
  capture(node: Node) {
    if (this.finger && !this.finger.path.includes(node)) this.finger.path.push(node);
  }
}

interface Finger {
  /** From the node that was hit up to the top of the scene. */
  path: Node[];
  mayClick: boolean;
  /** It may be a second tap, and touches nothing unless it moves. */
  isSecond: boolean;
  /** Where it was last. */
  x: number;
  y: number;
}

/**
 * A tap that comes within so many seconds, and so many units of the scene, may be the second of two quick ones: then it
 * means what the first did, and not what has taken its place.
 */
const SECOND_TAP = { seconds: 0.4, distance: 50 };
/** So far no tap moves. */
const DRAG = 20;
/** Seconds after which further taps there are meant for what is there now, however quickly they come. */
const LONGEST_SERIES = 1;

const isNear = (spot: { x: number; y: number }, x: number, y: number) =>
  Math.hypot(x - spot.x, y - spot.y) < SECOND_TAP.distance;

/**
 * Finds what a finger touches and tells it, and whoever stands above it, until the finger leaves:
 * whoever heard the start hears every move and the end. A click follows when the end is on the same thing.
 */
export class Touches {
  private readonly fingers = new Map<number, Finger>();
  /** What a pointer is over that touches nothing. */
  private hovered: Node[] = [];
  /** Where a finger last met something, and what. */
  private last = { x: 0, y: 0, path: [] as Node[] };
  /** The spot that takes no second tap. */
  private spent = { x: 0, y: 0, since: 0, until: 0 };
  /** Hear every moment before anyone else, without taking it away. */
  readonly watchers = new Set<(kind: TouchKind, touch: Touch) => void>();

  constructor(private readonly scene: Node) {}

  begin(id: number, x: number, y: number, time?: number) {
    if (this.fingers.has(id)) this.cancel(id, x, y);
    const path = this.pathAt(x, y);
    const finger: Finger = { path, mayClick: true, isSecond: this.isSpent(x, y), x, y };
    if (path.length > 0) this.last = { x, y, path };
    else if (isNear(this.last, x, y)) this.takeNoThird();
    this.fingers.set(id, finger);
    this.start(finger, path, this.watch("begin", new Touch(id, x, y, finger, time), path));
  }

  private start(finger: Finger, path: readonly Node[], touch: Touch) {
    const heard = this.bubble("begin", touch, path);
    // A start that was stopped belongs to those who heard it.
    if (touch.stopped) finger.path = [...path.slice(0, heard), ...finger.path.slice(path.length)];
  }

  move(id: number, x: number, y: number, time?: number) {
    const finger = this.fingers.get(id);
    if (!finger) return this.hover(id, x, y);
    if (finger.isSecond && !this.drag(id, finger, x, y, time)) return;
    Object.assign(finger, { x, y });
    const { path } = finger;
    this.bubble("move", this.watch("move", new Touch(id, x, y, finger, time), path), path);
  }

  /** What may have been a second tap begins where it came down, if it has moved so far that it is none. */
  private drag(id: number, finger: Finger, x: number, y: number, time?: number) {
    if (Math.hypot(x - finger.x, y - finger.y) < DRAG) return false;
    const path = this.thingsAt(finger.x, finger.y);
    Object.assign(finger, { path, isSecond: false, mayClick: false });
    const touch = new Touch(id, finger.x, finger.y, finger, time);
    touch.target = path[0] ?? null;
    this.start(finger, path, touch);
    return true;
  }

  /** Whether the pointer, pressing nothing, is over something that answers a tap. */
  get isOverButton() {
    return this.hovered.some(({ owner }) => owner?.hasHandCursor);
  }

  private hover(id: number, x: number, y: number) {
    const before = this.hovered;
    const path = this.thingsAt(x, y);
    this.hovered = path;
    const touch = new Touch(id, x, y);
    touch.target = path[0] ?? null;
    for (const node of before) if (!path.includes(node)) this.tell("leave", touch, node);
    for (const node of path) if (!before.includes(node)) this.tell("enter", touch, node);
  }

  end(id: number, x: number, y: number, time?: number) {
    const finger = this.fingers.get(id);
    if (!finger) return;
    this.fingers.delete(id);
    const touch = this.watch("end", new Touch(id, x, y, finger, time), finger.path);
    this.bubble("end", touch, finger.path);
    if (!finger.mayClick) return;
    const under = new Set(this.pathAt(x, y));
    const clicked = finger.path.filter((node) => under.has(node));
    if (clicked.length === 0) return;
    const click = this.watch("click", new Touch(id, x, y), clicked);
    runAsTap(() => this.bubble("click", click, clicked));
  }

  cancel(id: number, x: number, y: number) {
    const finger = this.fingers.get(id);
    if (!finger) return;
    this.fingers.delete(id);
    const touch = new Touch(id, x, y, finger);
    touch.isCancelled = true;
    this.bubble("cancel", this.watch("cancel", touch, finger.path), finger.path);
  }

  cancelAll() {
    for (const [id, { x, y }] of [...this.fingers]) this.cancel(id, x, y);
  }

  wheel(x: number, y: number, delta: number) {
    const path = this.pathAt(x, y);
    const touch = new Touch(-1, x, y);
    touch.wheelDelta = delta;
    this.bubble("wheel", this.watch("wheel", touch, path), path);
  }

  private watch(kind: TouchKind, touch: Touch, path: Node[]) {
    touch.target = path[0] ?? null;
    for (const watcher of [...this.watchers]) watcher(kind, touch);
    return touch;
  }

  /** Tells the nodes of the path, frontmost first; the answer is how many heard it. */
  private bubble(kind: TouchKind, touch: Touch, path: readonly Node[]) {
    touch.stopped = false;
    let heard = 0;
    for (const node of [...path]) {
      heard++;
      this.tell(kind, touch, node);
      if (touch.stopped) break;
    }
    return heard;
  }

  private tell(kind: TouchKind, touch: Touch, node: Node) {
    if (!node.isValid) return;
    try {
      node.owner?.onTouch?.(kind, touch);
      node.emit(eventNames[kind], touch);
    } catch (error) {
      reportError(`a touch handler of ${node.name} failed`, error);
    }
  }

  /** Something is about to go out of sight. If a touch was the reason, another one there isn't meant for what lies behind. */
  ignoreSecondTapOn(gone: Node, seconds = SECOND_TAP.seconds) {
    if (this.last.path.includes(gone)) this.ignoreSecondTap(seconds);
  }

  /** A second touch on the spot of the last one would undo what that has done. */
  ignoreSecondTap(seconds = SECOND_TAP.seconds) {
    const { x, y } = this.last;
    const since = Clock.now();
    this.spent = { x, y, since, until: since + seconds };
  }

  /** Nor does a third one mean anything else, if it comes as quickly. */
  private takeNoThird() {
    const { since, until } = this.spent;
    const now = Clock.now();
    if (now >= until) this.ignoreSecondTap();
    else this.spent.until = Math.min(now + SECOND_TAP.seconds, since + LONGEST_SERIES);
  }

  private isSpent(x: number, y: number) {
    const { spent } = this;
    return Clock.now() < spent.until && isNear(spent, x, y);
  }

  /** What a finger would touch there, frontmost first, and all that it stands on. */
  pathAt(x: number, y: number) {
    return this.isSpent(x, y) ? [] : this.thingsAt(x, y);
  }

  /** The same for what is no tap. */
  private thingsAt(x: number, y: number) {
    const path: Node[] = [];
    for (let node = this.scene.hitTest({ x, y }); node; node = node.parent) path.push(node);
    return path.some(({ swallowsTouches }) => swallowsTouches) ? [] : path;
  }
}
