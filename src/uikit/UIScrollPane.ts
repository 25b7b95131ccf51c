import { type Point, type Touch, type TouchKind, tweenValue } from "#engine";
import { KitEvent } from "./events";
import { FingerSpeed } from "./FingerSpeed";
import type { ScrollData } from "./packageFormat";
import type { UIComponent } from "./UIComponent";
import type { UIObject } from "./UIObject";
import { fingerOwners, followFinger, screenPoint } from "./uiContext";

/** A finger that has moved this far scrolls. */
const START_DISTANCE = 10;
/** Pulling past an edge follows the finger at this share, and a release beyond this distance is a pull. */
const RUBBER = 0.4;
const PULL_DISTANCE = 60;
/** Seconds for which a flick's speed would carry on. */
const CARRY = 0.4;
/** A movement eases out from the finger's speed when it lasts this many times as long as it would at that speed. */
const EASING = 3;
/** Units a second that turn a page, however short the way. */
const PAGE_SPEED = 300;
/** Seconds in which what was pulled too far, or the wheel's step, comes to rest. */
const SETTLING = 0.25;

type Axis = "x" | "y";

/** Moves the content of a component behind its frame: by finger, by wheel or by code. */
export class UIScrollPane {
  touchEnabled = true;
  /** Whoever stands here keeps fingers from scrolling for a while. */
  readonly scrollBlockers = new Set<object>();
  mouseWheelEnabled = true;
  bounce: boolean;
  snapToItem: boolean;
  pageMode: boolean;
  readonly horizontal: boolean;
  readonly vertical: boolean;
  contentWidth = 0;
  contentHeight = 0;
  /** Where scrolling may end when it snaps: the place next to a point on the way it scrolls. */
  stopNear?: (at: number) => number;

  private readonly pos: Point = { x: 0, y: 0 };
  /** By how much what lies before the view has grown so far; movements under way count from there. */
  private readonly growth: Point = { x: 0, y: 0 };
  private stopGlide?: () => void;
  /** Where a movement under way ends, in the content as it is then. */
  private endOfGlide?: () => Point;
  /** Where the content is on its way to, after a finger or a wheel has pushed it. */
  private goal?: Point;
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

  // Place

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
  /** Scrolled to its end, and not just too short to scroll. */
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

  /** Brings a child, or a rectangle of the content, into view; with `setFirst`, to the upper left corner. */
  scrollToView(
    target: UIObject | { x: number; y: number; width: number; height: number },
    animated = false,
    setFirst = false,
  ) {
    this.owner.ensureBoundsCorrect();
    const left = "left" in target ? target.left : target.x;
    const top = "top" in target ? target.top : target.y;
    const seen = (start: number, size: number, now: number, view: number) => {
      if (setFirst || start < now || size > view) return start;
      return start + size > now + view ? start + size - view : now;
    };
    this.scrollTo(
      seen(left, target.width, this.pos.x, this.viewWidth),
      seen(top, target.height, this.pos.y, this.viewHeight),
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

  // Content

  /** With `growth`, the part of the content before the view has grown by that much, and the view goes along. */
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
    // What it was on its way to is not there any more.
    this.halt();
    this.carryTo(goal, SETTLING);
  }

  private moveTo(x: number, y: number) {
    const { pos, owner } = this;
    const moved = x !== pos.x || y !== pos.y;
    pos.x = x;
    pos.y = y;
    owner.container.setPosition(-Math.round(x), Math.round(y));
    if (moved) owner.emit(KitEvent.Scroll, owner);
  }

  // Fingers

  /** The owner hands its touches over. */
  onTouch(kind: TouchKind, touch: Touch) {
    if (kind === "wheel" && this.mouseWheelEnabled) this.turnWheel(touch);
    if (kind !== "begin" || !this.followsFingers) return;
    // A second finger would pull the content to and fro.
    if (this.isDragged) touch.cancelClick();
    else this.followFinger(touch);
  }

  private get followsFingers() {
    return this.touchEnabled && this.scrollBlockers.size === 0;
  }

  private turnWheel(touch: Touch) {
    const axis = this.vertical ? "y" : "x";
    const from = this.goal ?? this.pos;
    const goal = { ...this.pos, [axis]: clamp(from[axis] + touch.wheelDelta, this.maxOf(axis)) };
    // At its end it leaves the wheel to what it stands in.
    if (goal[axis] === from[axis]) return;
    touch.stopPropagation();
    this.halt();
    this.carryTo(goal, SETTLING);
  }

  private followFinger(touch: Touch) {
    const { id } = touch;
    const { growth, pos, goal } = this;
    // Who stops a movement wants to see what is there, not to tap it.
    const caught = !!goal && Math.hypot(goal.x - pos.x, goal.y - pos.y) > START_DISTANCE;
    if (caught) touch.cancelClick();
    this.halt();
    const origin = {
      x: relaxed(pos.x, this.maxX) - growth.x,
      y: relaxed(pos.y, this.maxY) - growth.y,
    };
    let start = screenPoint(touch);
    const speed = new FingerSpeed();
    /** The finger has only stopped what was moving. */
    const settle = () => {
      const isBeyond = pos.x !== clamp(pos.x, this.maxX) || pos.y !== clamp(pos.y, this.maxY);
      if (caught || isBeyond) this.carryTo(this.restAfter({ x: 0, y: 0 }, origin), SETTLING);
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
          // Both had come down before one of them dragged.
          moved.cancelClick();
          return stop();
        }
        speed.follow(moved);
        const now = screenPoint(moved);
        if (!owner) {
          const [dx, dy] = [now.x - start.x, now.y - start.y];
          if (!this.wants(dx, dy)) return;
          fingerOwners.set(id, this);
          // The content sets out from where it is, without a jump.
          const share = START_DISTANCE / Math.hypot(dx, dy);
          start = { x: start.x + dx * share, y: start.y + dy * share };
        }
        moved.cancelClick();
        this.moveTo(
          this.horizontal ? this.pulled(origin.x + growth.x + start.x - now.x, this.maxX) : pos.x,
          this.vertical ? this.pulled(origin.y + growth.y + start.y - now.y, this.maxY) : pos.y,
        );
      },
      (left) => {
        this.stopFinger = undefined;
        const isOwner = fingerOwners.get(id) === this;
        if (isOwner) fingerOwners.delete(id);
        if (isOwner) this.release(speed.at(left.time), origin);
        else settle();
      },
    );
    this.stopFinger = () => {
      stop();
      if (fingerOwners.get(id) === this) fingerOwners.delete(id);
    };
  }

  /** Whether a movement is this pane's: along its axis, with somewhere to go or no other pane that has. */
  private wants(dx: number, dy: number) {
    if (Math.hypot(dx, dy) < START_DISTANCE) return false;
    const axis = Math.abs(dx) > Math.abs(dy) ? "x" : "y";
    const way = axis === "x" ? -dx : -dy;
    if (!this.scrolls(axis)) return false;
    if (this.canMove(axis, way)) return true;
    for (let above = this.owner.parent; above; above = above.parent)
      if (above.scrollPane?.canMove(axis, way)) return false;
    const { owner } = this;
    const isPulled = owner.hasListener(KitEvent.PullDownRelease) || owner.hasListener(KitEvent.PullUpRelease);
    return this.bounce && (this.maxOf(axis) > 0 || isPulled);
  }

  private canMove(axis: Axis, way: number) {
    if (!this.scrolls(axis) || !this.followsFingers) return false;
    return way < 0 ? this.pos[axis] > 0.5 : this.pos[axis] < this.maxOf(axis) - 0.5;
  }

  private scrolls(axis: Axis) {
    return axis === "x" ? this.horizontal : this.vertical;
  }

  private maxOf(axis: Axis) {
    return axis === "x" ? this.maxX : this.maxY;
  }

  private pulled(value: number, max: number) {
    if (value >= 0 && value <= max) return value;
    if (!this.bounce) return clamp(value, max);
    return value < 0 ? value * RUBBER : max + (value - max) * RUBBER;
  }

  /** The finger has left at some speed; it had begun where the content stood at `origin`. */
  private release(speed: Point, origin: Point) {
    const { pos, owner } = this;
    const axis = this.vertical ? "y" : "x";
    const pull = PULL_DISTANCE * RUBBER;
    if (pos[axis] < -pull) owner.emit(KitEvent.PullDownRelease, owner);
    if (pos[axis] > this.maxOf(axis) + pull) owner.emit(KitEvent.PullUpRelease, owner);
    const goal = this.restAfter(speed, origin);
    const way = Math.hypot(goal.x - pos.x, goal.y - pos.y);
    const fastest = Math.hypot(speed.x, speed.y);
    const isOnward = (goal[axis] - pos[axis]) * speed[axis] < 0;
    const seconds = isOnward && fastest > 0 ? (EASING * way) / fastest : SETTLING;
    this.carryTo(goal, Math.max(SETTLING, Math.min(seconds, EASING * CARRY)));
  }

  /** A movement that a finger may catch. */
  private carryTo(goal: Point, seconds: number) {
    this.glideTo(goal, seconds);
    if (this.stopGlide) this.goal = goal;
  }

  private restAfter(speed: Point, origin: Point): Point {
    const rest = (axis: Axis) =>
      this.scrolls(axis) ? this.rest(axis, -speed[axis], origin[axis]) : this.pos[axis];
    return { x: rest("x"), y: rest("y") };
  }

  /** Where the content comes to rest: on an item or a page when it snaps. */
  private rest(axis: Axis, speed: number, origin: number) {
    const goal = this.pos[axis] + speed * CARRY;
    const page = axis === "x" ? this.viewWidth : this.viewHeight;
    if (this.pageMode && page > 0) {
      const from = Math.round(origin / page);
      const turned = Math.abs(speed) > PAGE_SPEED ? from + Math.sign(speed) : Math.round(goal / page);
      return clamp(Math.max(from - 1, Math.min(turned, from + 1)) * page, this.maxOf(axis));
    }
    return clamp(this.snapToItem && this.stopNear ? this.stopNear(goal) : goal, this.maxOf(axis));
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

/** Where a finger would stand that had pulled the content there. */
const relaxed = (value: number, max: number) => {
  const beyond = value - clamp(value, max);
  return value - beyond + beyond / RUBBER;
};

const clamp = (value: number, max: number) => Math.max(0, Math.min(value, max));
