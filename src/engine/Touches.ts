import { Clock } from "./Clock";
import { reportError } from "./errorReporting";
import type { Node, Point } from "./Node";
import { runAsTap } from "./tapContext";

export type TouchKind = "begin" | "move" | "end" | "cancel" | "click" | "wheel" | "enter" | "leave";

/** For listeners of a node. Those of UI objects use `KitEvent`. */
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

/** Bubbles up from the node that was hit. */
export class Touch {
  /** Null if nothing was hit, or if the tap is ignored. */
  target: Node | null = null;
  wheelDelta = 0;
  stopped = false;
  /** For example by a phone call. A drag or press must then have no effect. */
  isCancelled = false;

  constructor(
    readonly id: number,
    /** In the scene: 0, 0 is the lower left corner, y points up. */
    readonly x: number,
    readonly y: number,
    private readonly finger?: Finger,
    /** In milliseconds. Pass the time of the browser's event: a busy client may handle it late. */
    readonly time = performance.now(),
  ) {}

  /** One of several quick taps, ignored because an earlier one has changed something. */
  get isRepeatedTap() {
    return this.finger?.isRepeatedTap ?? false;
  }

  /** If the start of a touch is stopped, nodes further up get none of its later events either, such as the click. */
  stopPropagation() {
    this.stopped = true;
  }

  /** For touches that drag or scroll. */
  cancelClick() {
    if (this.finger) this.finger.mayClick = false;
  }

  /** This node also gets the touch's further moves and its end, wherever the finger is. */
  capture(node: Node) {
    if (this.finger && !this.finger.path.includes(node)) this.finger.path.push(node);
  }
}

interface Finger {
  /** At the start of the touch, from the frontmost node up to the root. */
  readonly hit: readonly Node[];
  /** The frontmost button among them. */
  readonly button?: Node;
  readonly start: Point;
  /** The nodes that get this touch's events. */
  path: Node[];
  mayClick: boolean;
  /** Has no effect as a tap, but becomes a drag if the finger moves. */
  isRepeatedTap: boolean;
  /** Soon after a tap at the same place that wasn't itself a second one. */
  readonly isSecondTap: boolean;
  /** Last position. Stays at the start while `isRepeatedTap`. */
  x: number;
  y: number;
  /** Game time at which the touch ended as a tap; undefined before, and for a drag. */
  tappedAt?: number;
  /** The button that was hit means something else by now. */
  isOutdated?: boolean;
}

/**
 * A second tap this soon and this close (in design units) repeats the first. It is ignored if something else is there
 * by then, or if it would undo the first one.
 */
const REPEATED_TAP = { seconds: 0.4, distance: 50 };
/** After that, the player has seen what the first tap changed, and means the later ones. */
const MAX_IGNORE_SECONDS = 1;
/** An ignored tap becomes a drag once the finger has moved this far, in design units. */
const DRAG_DISTANCE = 20;

const buttonIn = (path: readonly Node[]) => path.find(({ owner }) => owner?.hasHandCursor);

/**
 * Finds the nodes under each finger and sends them its events. The nodes at the start of a touch get all its further
 * events, wherever the finger moves. Those still under the finger at the end also get a click, unless `cancelClick` was
 * called.
 */
export class Touches {
  private readonly fingers = new Map<number, Finger>();
  /** Under the mouse pointer while no button is pressed. */
  private hovered: Node[] = [];
  /** The last touch that hit a node. */
  private last?: Finger;
  /** Game time in seconds: taps at the position of the last touch are ignored meanwhile. */
  private ignored = { since: 0, until: 0 };
  /**
   * Called before the nodes get an event, but not for "enter", "leave" and the second "begin" when an ignored tap
   * becomes a drag. They can't stop the event.
   */
  readonly watchers = new Set<(kind: TouchKind, touch: Touch) => void>();

  constructor(private readonly scene: Node) {}

  begin(id: number, x: number, y: number, time?: number) {
    if (this.fingers.has(id)) this.cancel(id, x, y);
    const isRepeatedTap = this.ignoresTapAt(x, y);
    const isSecondTap = this.recentTap?.isSecondTap === false && this.isAtLastTouch(x, y);
    const path = this.pathAt(x, y);
    const hit = { hit: path, button: buttonIn(path), start: { x, y } };
    const finger: Finger = { ...hit, path, mayClick: true, isRepeatedTap, isSecondTap, x, y };
    if (path.length > 0) {
      this.last = finger;
      this.ignored.until = 0;
    } else if (this.isAtLastTouch(x, y)) this.ignoreNextTap();
    this.fingers.set(id, finger);
    this.start(finger, this.notifyWatchers("begin", new Touch(id, x, y, finger, time), path));
  }

  private start(finger: Finger, touch: Touch) {
    const { path } = finger;
    // A copy, because `capture` adds nodes to it, which don't belong in `hit`.
    finger.path = [...path];
    const receivedCount = this.bubble("begin", touch, path);
    // Later events only go to the nodes that got "begin", and to those that `capture` added.
    if (touch.stopped) finger.path = [...path.slice(0, receivedCount), ...finger.path.slice(path.length)];
  }

  move(id: number, x: number, y: number, time?: number) {
    const finger = this.fingers.get(id);
    if (!finger) return this.hover(id, x, y);
    if (finger.isRepeatedTap && !this.startDrag(id, finger, x, y, time)) return;
    Object.assign(finger, { x, y });
    const { path } = finger;
    this.bubble("move", this.notifyWatchers("move", new Touch(id, x, y, finger, time), path), path);
  }

  private startDrag(id: number, finger: Finger, x: number, y: number, time?: number) {
    if (Math.hypot(x - finger.x, y - finger.y) < DRAG_DISTANCE) return false;
    const path = this.nodesAt(finger.x, finger.y);
    Object.assign(finger, { path, isRepeatedTap: false, mayClick: false });
    const touch = new Touch(id, finger.x, finger.y, finger, time);
    touch.target = path[0] ?? null;
    this.start(finger, touch);
    return true;
  }

  /** Where the last touch that hit something began, in scene coordinates. */
  get lastPosition(): Point {
    return this.last?.start ?? { x: 0, y: 0 };
  }

  get isOverButton() {
    return this.hovered.some(({ owner }) => owner?.hasHandCursor);
  }

  private hover(id: number, x: number, y: number) {
    const before = this.hovered;
    const path = this.nodesAt(x, y);
    this.hovered = path;
    const touch = new Touch(id, x, y);
    touch.target = path[0] ?? null;
    for (const node of before) if (!path.includes(node)) this.sendTo("leave", touch, node);
    for (const node of path) if (!before.includes(node)) this.sendTo("enter", touch, node);
  }

  end(id: number, x: number, y: number, time?: number) {
    const finger = this.fingers.get(id);
    if (!finger) return;
    this.fingers.delete(id);
    const touch = this.notifyWatchers("end", new Touch(id, x, y, finger, time), finger.path);
    this.bubble("end", touch, finger.path);
    if (!finger.mayClick) return;
    const under = new Set(this.pathAt(x, y));
    finger.tappedAt = Clock.now();
    const clicked = finger.path.filter((node) => under.has(node));
    if (clicked.length === 0) return;
    const click = this.notifyWatchers("click", new Touch(id, x, y), clicked);
    const target = buttonIn(clicked);
    runAsTap(() => this.bubble("click", click, clicked), target, finger.isSecondTap);
  }

  cancel(id: number, x: number, y: number) {
    const finger = this.fingers.get(id);
    if (!finger) return;
    this.fingers.delete(id);
    const touch = new Touch(id, x, y, finger);
    touch.isCancelled = true;
    this.bubble("cancel", this.notifyWatchers("cancel", touch, finger.path), finger.path);
  }

  cancelAll() {
    for (const [id, { x, y }] of [...this.fingers]) this.cancel(id, x, y);
  }

  wheel(x: number, y: number, delta: number) {
    const path = this.nodesAt(x, y);
    const touch = new Touch(-1, x, y);
    touch.wheelDelta = delta;
    this.bubble("wheel", this.notifyWatchers("wheel", touch, path), path);
  }

  private notifyWatchers(kind: TouchKind, touch: Touch, path: Node[]) {
    touch.target = path[0] ?? null;
    for (const watcher of [...this.watchers]) watcher(kind, touch);
    return touch;
  }

  private bubble(kind: TouchKind, touch: Touch, path: readonly Node[]) {
    touch.stopped = false;
    let receivedCount = 0;
    for (const node of [...path]) {
      receivedCount++;
      this.sendTo(kind, touch, node);
      if (touch.stopped) break;
    }
    return receivedCount;
  }

  private sendTo(kind: TouchKind, touch: Touch, node: Node) {
    if (!node.isValid) return;
    try {
      node.owner?.onTouch?.(kind, touch);
      node.emit(eventNames[kind], touch);
    } catch (error) {
      reportError(`a touch handler of ${node.name} failed`, error);
    }
  }

  /** Call this before a node is hidden: quick taps that repeat the last one must not hit what is behind. */
  ignoreSecondTapOn(gone: Node, seconds?: number) {
    if (this.last?.hit.includes(gone)) this.ignoreSecondTap(seconds);
  }

  /** Call this if further quick taps at the same place would undo what the last one did. */
  ignoreSecondTap(seconds = REPEATED_TAP.seconds) {
    const since = Clock.now();
    this.ignored = { since, until: since + seconds };
  }

  /** Called for a tap that is ignored or hits nothing. */
  private ignoreNextTap() {
    // With such long frames, each extension would last for seconds.
    if (Clock.frameSeconds > REPEATED_TAP.seconds) return;
    const { since, until } = this.ignored;
    const now = Clock.now();
    if (now >= until) this.ignoreSecondTap();
    else this.ignored.until = Math.min(now + REPEATED_TAP.seconds, since + MAX_IGNORE_SECONDS);
  }

  private ignoresTapAt(x: number, y: number) {
    return this.isAtLastTouch(x, y) && (Clock.now() < this.ignored.until || this.isTappedButtonGone());
  }

  private isAtLastTouch(x: number, y: number) {
    const { start } = this.last ?? {};
    return !!start && Math.hypot(x - start.x, y - start.y) < REPEATED_TAP.distance;
  }

  /** Also true if the button means something else by now. */
  private isTappedButtonGone() {
    const { recentTap: tap } = this;
    if (!tap || tap.isOutdated) return !!tap;
    const now = this.nodesAt(tap.start.x, tap.start.y);
    return buttonIn(now) !== tap.button && !now.some(({ takesStrayTaps }) => takesStrayTaps);
  }

  private get recentTap() {
    const { last } = this;
    return last && Clock.now() < (last.tappedAt ?? -1) + REPEATED_TAP.seconds ? last : undefined;
  }

  wasJustTapped(node: Node) {
    return !!this.recentTap?.hit.includes(node);
  }

  /** Call this if the button that was just tapped now means something else, such as another entry of a list. */
  outdateLastTap() {
    if (this.last) this.last.isOutdated = true;
  }

  pathAt(x: number, y: number) {
    return this.ignoresTapAt(x, y) ? [] : this.nodesAt(x, y);
  }

  nodesAt(x: number, y: number) {
    const path: Node[] = [];
    for (let node = this.scene.hitTest({ x, y }); node; node = node.parent) path.push(node);
    return path.some(({ swallowsTouches }) => swallowsTouches) ? [] : path;
  }
}
