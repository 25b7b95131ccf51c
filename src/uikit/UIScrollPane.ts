import { type Point, type Touch, type TouchKind, tweenValue } from "#engine";
import { KitEvent } from "./events";
import { FingerSpeed } from "./FingerSpeed";
import { fingerOwners, followFinger, screenPoint } from "./fingers";
import type { ScrollData } from "./packageFormat";
import type { UIComponent } from "./UIComponent";
import type { UIObject } from "./UIObject";

/** That a finger must move before the content scrolls. */
const START_DISTANCE = 10;
/**
 * Beyond the edge, the content moves only by this fraction of the finger's movement. If the finger is lifted after
 * moving more than `PULL_DISTANCE` beyond the edge, that counts as a pull (such as pull to refresh).
 */
const OVERSCROLL_FACTOR = 0.4;
const PULL_DISTANCE = 60;
/** After a flick, the content moves as far as the finger's speed would take it in this many seconds. */
const FLICK_SECONDS = 0.4;
/** A flick's movement begins at the finger's speed, which is this many times its average speed (`cubicOut`). */
const FLICK_EASE_FACTOR = 3;
/** Units per second. From this speed on, even a short flick turns a page. */
const PAGE_SPEED = 300;
/** For short movements, such as the content's return from beyond an edge, or a step of the mouse wheel. */
const SETTLE_SECONDS = 0.25;

type Axis = "x" | "y";

export class UIScrollPane {
  touchEnabled = true;
  /** While it isn't empty, touches don't scroll. */
  readonly scrollBlockers = new Set<object>();
  mouseWheelEnabled = true;
  bounce: boolean;
  snapToItem: boolean;
  pageMode: boolean;
  readonly horizontal: boolean;
  readonly vertical: boolean;
  contentWidth = 0;
  contentHeight = 0;
  /** The item position nearest to a scroll position, for lists that snap to items. */
  snapPosition?: (at: number) => number;

  private readonly pos: Point = { x: 0, y: 0 };
  /**
   * How much the content above (or left of) the visible part has grown so far. Running scroll movements take it into
   * account.
   */
  private readonly growth: Point = { x: 0, y: 0 };
  private stopGlide?: () => void;
  /** Where the running scroll movement ends, adjusted to changes of the content. */
  private endOfGlide?: () => Point;
  /** `endOfGlide`, unless `scrollTo` has started the movement. */
  private goal?: () => Point;
  private stopFinger?: () => void;

  constructor(
    readonly owner: UIComponent,
    { direction, bounce = true, snap = false, pageMode = false }: ScrollData,
  ) {
    this.horizontal = direction !== "vertical";
    this.vertical = direction !== "horizontal";
    this.bounce = bounce;
    this.snapToItem = snap;
    this.pageMode = pageMode;
  }

  // Scroll position

  get posX() {
    return this.pos.x;
  }
  set posX(value: number) {
    this.scrollTo(value, this.pos.y);
  }
  get posY() {
    return this.pos.y;
  }
  set posY(value: number) {
    this.scrollTo(this.pos.x, value);
  }
  setPosX(value: number, animated = false) {
    this.scrollTo(value, this.pos.y, animated);
  }
  setPosY(value: number, animated = false) {
    this.scrollTo(this.pos.x, value, animated);
  }

  get maxX() {
    return Math.max(0, this.contentWidth - this.viewWidth);
  }
  get maxY() {
    return Math.max(0, this.contentHeight - this.viewHeight);
  }
  get viewWidth() {
    return this.owner.viewWidth;
  }
  get viewHeight() {
    return this.owner.viewHeight;
  }
  get isBottomMost() {
    return this.pos.y >= this.maxY - 1;
  }
  get isRightMost() {
    return this.pos.x >= this.maxX - 1;
  }
  get isAtEnd() {
    return this.maxX + this.maxY > 0 && this.isBottomMost && this.isRightMost;
  }
  get isDragged() {
    return [...fingerOwners.values()].includes(this);
  }

  scrollTop(animated = false) {
    this.setPosY(0, animated);
  }
  scrollBottom(animated = false) {
    this.setPosY(this.maxY, animated);
  }

  /** `setFirst`: until the target is at the upper left corner. */
  scrollToView(
    target: UIObject | { x: number; y: number; width: number; height: number },
    animated = false,
    setFirst = false,
  ) {
    this.owner.ensureBoundsCorrect();
    const left = "left" in target ? target.left : target.x;
    const top = "top" in target ? target.top : target.y;
    const positionFor = (start: number, size: number, now: number, view: number) => {
      if (setFirst || start < now || size > view) return start;
      return start + size > now + view ? start + size - view : now;
    };
    this.scrollTo(
      positionFor(left, target.width, this.pos.x, this.viewWidth),
      positionFor(top, target.height, this.pos.y, this.viewHeight),
      animated,
    );
  }

  scrollTo(x: number, y: number, animated = false) {
    this.owner.ensureBoundsCorrect();
    const goal = { x: clamp(x, this.maxX), y: clamp(y, this.maxY) };
    this.halt();
    if (animated) this.glideTo(goal, 0.3);
    else this.moveTo(goal.x, goal.y);
  }

  // Content size

  /** `growth`: of the content before the visible part. The visible part stays where it is. */
  setContentSize(width: number, height: number, growth: Point = { x: 0, y: 0 }) {
    const isSame = width === this.contentWidth && height === this.contentHeight;
    if (isSame && !growth.x && !growth.y) return;
    this.contentWidth = width;
    this.contentHeight = height;
    this.growth.x += growth.x;
    this.growth.y += growth.y;
    this.moveTo(this.pos.x + growth.x, this.pos.y + growth.y);
    this.ownerResized();
  }

  ownerResized() {
    if (this.isDragged) return;
    const end = this.endOfGlide?.() ?? this.pos;
    const goal = { x: clamp(end.x, this.maxX), y: clamp(end.y, this.maxY) };
    if (!this.endOfGlide) return this.moveTo(goal.x, goal.y);
    if (goal.x === end.x && goal.y === end.y) return;
    this.halt();
    this.glideInterruptibly(goal, SETTLE_SECONDS);
  }

  private moveTo(x: number, y: number) {
    const { pos, owner } = this;
    const moved = x !== pos.x || y !== pos.y;
    pos.x = x;
    pos.y = y;
    owner.container.setPosition(-Math.round(x), Math.round(y));
    if (moved) owner.emit(KitEvent.Scroll, owner);
  }

  // Touches and wheel

  onTouch(kind: TouchKind, touch: Touch) {
    if (kind === "wheel" && this.mouseWheelEnabled) this.turnWheel(touch);
    if (kind !== "begin" || !this.followsFingers) return;
    if (this.isDragged) touch.cancelClick();
    else this.followFinger(touch);
  }

  /** The mouse wheel scrolls along it, and the content can be pulled along it. */
  private get mainAxis(): Axis {
    return !this.horizontal || (this.vertical && this.maxY > 0) ? "y" : "x";
  }

  private get followsFingers() {
    return this.touchEnabled && this.scrollBlockers.size === 0;
  }

  private turnWheel(touch: Touch) {
    const { mainAxis: axis } = this;
    const from = this.goal?.() ?? this.pos;
    const goal = { ...this.pos, [axis]: clamp(from[axis] + touch.wheelDelta, this.maxOf(axis)) };
    // At the end of the content, the mouse wheel scrolls the parent instead.
    if (goal[axis] === from[axis]) return;
    touch.stopPropagation();
    this.halt();
    this.glideInterruptibly(goal, SETTLE_SECONDS);
  }

  private followFinger(touch: Touch) {
    const { id } = touch;
    const { growth, pos } = this;
    const goal = this.goal?.();
    // A touch that stops a scroll movement must not click.
    const caught = !!goal && Math.hypot(goal.x - pos.x, goal.y - pos.y) > START_DISTANCE;
    if (caught) touch.cancelClick();
    this.halt();
    const origin = {
      x: withoutResistance(pos.x, this.maxX) - growth.x,
      y: withoutResistance(pos.y, this.maxY) - growth.y,
    };
    let start = screenPoint(touch);
    const speed = new FingerSpeed();
    /** Called if the finger didn't scroll. */
    const settle = () => {
      const isBeyond = pos.x !== clamp(pos.x, this.maxX) || pos.y !== clamp(pos.y, this.maxY);
      if (caught || isBeyond)
        this.glideInterruptibly(this.endPositionAfter({ x: 0, y: 0 }, origin), SETTLE_SECONDS);
    };
    const stop = followFinger(
      id,
      (moved) => {
        const owner = fingerOwners.get(id);
        if (owner && owner !== this) {
          settle();
          return stop();
        }
        if (!this.followsFingers) return;
        if (!owner && this.isDragged) {
          // Another finger is already scrolling. Both had touched the content before one of them started to drag.
          moved.cancelClick();
          return stop();
        }
        speed.follow(moved);
        const now = screenPoint(moved);
        if (!owner) {
          const [dx, dy] = [now.x - start.x, now.y - start.y];
          if (!this.shouldScroll(dx, dy)) return;
          fingerOwners.set(id, this);
          // So that the content doesn't jump by `START_DISTANCE`.
          const share = START_DISTANCE / Math.hypot(dx, dy);
          start = { x: start.x + dx * share, y: start.y + dy * share };
        }
        moved.cancelClick();
        this.moveTo(
          this.horizontal ? this.withResistance(origin.x + growth.x + start.x - now.x, this.maxX) : pos.x,
          this.vertical ? this.withResistance(origin.y + growth.y + start.y - now.y, this.maxY) : pos.y,
        );
      },
      (lifted) => {
        this.stopFinger = undefined;
        const isOwner = fingerOwners.get(id) === this;
        if (isOwner) fingerOwners.delete(id);
        if (isOwner) this.release(speed.at(lifted.time), origin);
        else settle();
      },
    );
    this.stopFinger = () => {
      stop();
      if (fingerOwners.get(id) === this) fingerOwners.delete(id);
    };
  }

  /** A drag that starts at the content's edge pulls it further only if no outer pane can scroll instead. */
  private shouldScroll(dx: number, dy: number) {
    if (Math.hypot(dx, dy) < START_DISTANCE) return false;
    const axis = Math.abs(dx) > Math.abs(dy) ? "x" : "y";
    const direction = axis === "x" ? -dx : -dy;
    if (!this.scrolls(axis)) return false;
    if (this.canMove(axis, direction)) return true;
    for (let ancestor = this.owner.parent; ancestor; ancestor = ancestor.parent)
      if (ancestor.scrollPane?.canMove(axis, direction)) return false;
    const { owner } = this;
    const isPulled = owner.hasListener(KitEvent.PullDownRelease) || owner.hasListener(KitEvent.PullUpRelease);
    return this.bounce && (this.maxOf(axis) > 0 || isPulled);
  }

  private canMove(axis: Axis, direction: number) {
    if (!this.scrolls(axis) || !this.followsFingers) return false;
    return direction < 0 ? this.pos[axis] > 0.5 : this.pos[axis] < this.maxOf(axis) - 0.5;
  }

  private scrolls(axis: Axis) {
    return axis === "x" ? this.horizontal : this.vertical;
  }

  private maxOf(axis: Axis) {
    return axis === "x" ? this.maxX : this.maxY;
  }

  private withResistance(value: number, max: number) {
    if (value >= 0 && value <= max) return value;
    if (!this.bounce) return clamp(value, max);
    return value < 0 ? value * OVERSCROLL_FACTOR : max + (value - max) * OVERSCROLL_FACTOR;
  }

  /** `origin`: scroll position at the start of the drag, minus `growth` until then. */
  private release(speed: Point, origin: Point) {
    const { pos, owner } = this;
    const { mainAxis: axis } = this;
    const pull = PULL_DISTANCE * OVERSCROLL_FACTOR;
    if (pos[axis] < -pull) owner.emit(KitEvent.PullDownRelease, owner);
    if (pos[axis] > this.maxOf(axis) + pull) owner.emit(KitEvent.PullUpRelease, owner);
    const goal = this.endPositionAfter(speed, origin);
    const distance = Math.hypot(goal.x - pos.x, goal.y - pos.y);
    const absoluteSpeed = Math.hypot(speed.x, speed.y);
    const isOnward = (goal[axis] - pos[axis]) * speed[axis] < 0;
    const seconds =
      isOnward && absoluteSpeed > 0 ? (FLICK_EASE_FACTOR * distance) / absoluteSpeed : SETTLE_SECONDS;
    this.glideInterruptibly(
      goal,
      Math.max(SETTLE_SECONDS, Math.min(seconds, FLICK_EASE_FACTOR * FLICK_SECONDS)),
    );
  }

  private glideInterruptibly(goal: Point, seconds: number) {
    this.glideTo(goal, seconds);
    this.goal = this.endOfGlide;
  }

  private endPositionAfter(speed: Point, origin: Point): Point {
    const endOn = (axis: Axis) =>
      this.scrolls(axis)
        ? this.endPosition(axis, -speed[axis], origin[axis] + this.growth[axis])
        : this.pos[axis];
    return { x: endOn("x"), y: endOn("y") };
  }

  private endPosition(axis: Axis, speed: number, origin: number) {
    const goal = this.pos[axis] + speed * FLICK_SECONDS;
    const page = axis === "x" ? this.viewWidth : this.viewHeight;
    if (this.pageMode && page > 0) {
      const from = Math.round(origin / page);
      const turned = Math.abs(speed) > PAGE_SPEED ? from + Math.sign(speed) : Math.round(goal / page);
      return clamp(Math.max(from - 1, Math.min(turned, from + 1)) * page, this.maxOf(axis));
    }
    return clamp(this.snapToItem && this.snapPosition ? this.snapPosition(goal) : goal, this.maxOf(axis));
  }

  private halt() {
    this.stopGlide?.();
    this.stopGlide = undefined;
    this.endOfGlide = undefined;
    this.goal = undefined;
  }

  private glideTo(goal: Point, seconds: number) {
    const from = { ...this.pos };
    const before = { ...this.growth };
    if (Math.hypot(goal.x - from.x, goal.y - from.y) < 0.5) {
      this.moveTo(goal.x, goal.y);
      this.owner.emit(KitEvent.ScrollEnd, this.owner);
      return;
    }
    const at = (share: number) => ({
      x: from.x + (goal.x - from.x) * share + this.growth.x - before.x,
      y: from.y + (goal.y - from.y) * share + this.growth.y - before.y,
    });
    this.endOfGlide = () => at(1);
    this.stopGlide = tweenValue(0, 1, seconds, {
      ease: "cubicOut",
      onStep: (share) => {
        const { x, y } = at(share);
        this.moveTo(x, y);
      },
      onEnd: () => {
        this.halt();
        this.owner.emit(KitEvent.ScrollEnd, this.owner);
      },
    });
  }

  dispose() {
    this.stopFinger?.();
    this.stopGlide?.();
  }

  /** @published */
  setMouseWheelEnabled(value: boolean) {
    this.mouseWheelEnabled = value;
  }
  /** @published */
  getMouseWheelEnabled() {
    return this.mouseWheelEnabled;
  }
}

const withoutResistance = (value: number, max: number) => {
  const beyond = value - clamp(value, max);
  return value - beyond + beyond / OVERSCROLL_FACTOR;
};

const clamp = (value: number, max: number) => Math.max(0, Math.min(value, max));
