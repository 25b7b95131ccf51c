import { type Point, type Touch, type TouchKind, tweenValue } from "#engine";
import { KitEvent } from "./events";
import type { ScrollData } from "./format";
import { followFinger, screenPoint } from "./ground";
import type { UIComponent } from "./UIComponent";
import type { UIObject } from "./UIObject";

/** A finger that has moved this far scrolls. */
const START_DISTANCE = 10;
/** Pulling past an edge follows the finger at this share, and a release beyond this distance is a pull. */
const RUBBER = 0.4;
const PULL_DISTANCE = 60;
/** Seconds a flick's speed carries on. */
const GLIDE = 0.35;
/** Units a second. */
const FASTEST = 4000;
const WHEEL_STEP = 80;

type Axis = "x" | "y";

/** Moves the content of a component behind its frame: by finger, by wheel or by code. */
export class UIScrollPane {
  /** The pane that a finger scrolls, so that the ones around it keep still. */
  private static readonly owners = new Map<number, UIScrollPane>();

  touchEnabled = true;
  /** Whoever stands here keeps fingers from scrolling for a while. */
  readonly holders = new Set<object>();
  mouseWheelEnabled = true;
  bounce: boolean;
  snapToItem: boolean;
  pageMode: boolean;
  readonly horizontal: boolean;
  readonly vertical: boolean;
  contentWidth = 0;
  contentHeight = 0;
  /** Size of a step when scrolling snaps. */
  itemSize?: Point;

  private readonly pos: Point = { x: 0, y: 0 };
  /** By how much what lies before the view has grown so far; movements under way count from there. */
  private readonly growth: Point = { x: 0, y: 0 };
  private stopGlide?: () => void;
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

  /** Share of the way, 0 to 1. */
  get percX() {
    return this.maxX ? this.pos.x / this.maxX : 0;
  }
  set percX(value: number) {
    this.posX = value * this.maxX;
  }
  get percY() {
    return this.maxY ? this.pos.y / this.maxY : 0;
  }
  set percY(value: number) {
    this.posY = value * this.maxY;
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
    return [...UIScrollPane.owners.values()].includes(this);
  }

  scrollTop(animated = false) {
    this.setPosY(0, animated);
  }
  scrollBottom(animated = false) {
    this.setPosY(this.maxY, animated);
  }
  scrollLeft(animated = false) {
    this.setPosX(0, animated);
  }
  scrollRight(animated = false) {
    this.setPosX(this.maxX, animated);
  }
  scrollUp(ratio = 1, animated = false) {
    this.setPosY(this.pos.y - WHEEL_STEP * ratio, animated);
  }
  scrollDown(ratio = 1, animated = false) {
    this.setPosY(this.pos.y + WHEEL_STEP * ratio, animated);
  }

  get currentPageX() {
    return this.viewWidth ? Math.round(this.pos.x / this.viewWidth) : 0;
  }
  setCurrentPageX(page: number, animated = false) {
    this.setPosX(page * this.viewWidth, animated);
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
    this.stopGlide?.();
    this.stopGlide = undefined;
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
    if (!this.isDragged && !this.stopGlide)
      this.moveTo(clamp(this.pos.x, this.maxX), clamp(this.pos.y, this.maxY));
  }

  private moveTo(x: number, y: number) {
    const { pos, owner } = this;
    const moved = x !== pos.x || y !== pos.y;
    pos.x = x;
    pos.y = y;
    owner.container.setPosition(owner.margin[0] - Math.round(x), Math.round(y) - owner.margin[1]);
    if (moved) owner.emit(KitEvent.Scroll, owner);
  }

  // Fingers

  /** The owner hands its touches over. */
  onTouch(kind: TouchKind, touch: Touch) {
    if (kind === "wheel" && this.mouseWheelEnabled) this.turnWheel(touch);
    if (kind !== "begin" || !this.followsFingers) return;
    this.stopGlide?.();
    this.stopGlide = undefined;
    this.followFinger(touch);
  }

  private get followsFingers() {
    return this.touchEnabled && this.holders.size === 0;
  }

  private turnWheel(touch: Touch) {
    if (this.vertical ? this.maxY === 0 : this.maxX === 0) return;
    const way = Math.sign(touch.wheelDelta) * WHEEL_STEP;
    this.scrollTo(
      this.vertical ? this.pos.x : this.pos.x + way,
      this.vertical ? this.pos.y + way : this.pos.y,
    );
    touch.stopPropagation();
  }

  private followFinger(touch: Touch) {
    const { owners } = UIScrollPane;
    const { id } = touch;
    const start = screenPoint(touch);
    const { growth } = this;
    const origin = { x: this.pos.x - growth.x, y: this.pos.y - growth.y };
    const track: { time: number; x: number; y: number }[] = [];
    const stop = followFinger(
      id,
      (moved) => {
        const owner = owners.get(id);
        if (owner && owner !== this) return stop();
        if (!this.followsFingers) return;
        const now = screenPoint(moved);
        const [dx, dy] = [now.x - start.x, now.y - start.y];
        if (!owner) {
          if (!this.claims(dx, dy)) return;
          owners.set(id, this);
        }
        moved.cancelClick();
        track.push({ time: performance.now(), ...now });
        if (track.length > 6) track.shift();
        this.moveTo(
          this.horizontal ? this.pulled(origin.x + growth.x - dx, this.maxX) : this.pos.x,
          this.vertical ? this.pulled(origin.y + growth.y - dy, this.maxY) : this.pos.y,
        );
      },
      () => {
        this.stopFinger = undefined;
        if (owners.get(id) !== this) return;
        owners.delete(id);
        this.release(track);
      },
    );
    this.stopFinger = () => {
      stop();
      if (owners.get(id) === this) owners.delete(id);
    };
  }

  /** Whether a movement is this pane's: along its axis, and with somewhere to go. */
  private claims(dx: number, dy: number) {
    if (Math.hypot(dx, dy) < START_DISTANCE) return false;
    const flat = Math.abs(dx) > Math.abs(dy);
    if (flat) return this.horizontal && (this.maxX > 0 || this.bounce);
    return this.vertical && (this.maxY > 0 || this.bounce);
  }

  private pulled(value: number, max: number) {
    if (value >= 0 && value <= max) return value;
    if (!this.bounce) return clamp(value, max);
    return value < 0 ? value * RUBBER : max + (value - max) * RUBBER;
  }

  private release(track: readonly { time: number; x: number; y: number }[]) {
    const { pos } = this;
    const beyond = this.vertical ? pos.y : pos.x;
    const max = this.vertical ? this.maxY : this.maxX;
    if (beyond < -PULL_DISTANCE * RUBBER) this.owner.emit(KitEvent.PullDownRelease, this.owner);
    if (beyond > max + PULL_DISTANCE * RUBBER) this.owner.emit(KitEvent.PullUpRelease, this.owner);
    const [first, last] = [track[0], track.at(-1)];
    const seconds = first && last && performance.now() - last.time < 80 ? (last.time - first.time) / 1000 : 0;
    const speed = (axis: Axis) => {
      const measured = seconds > 0 ? (first![axis] - last![axis]) / seconds : 0;
      return Math.max(-FASTEST, Math.min(measured, FASTEST));
    };
    this.glideTo(
      {
        x: this.horizontal ? this.rest(pos.x + speed("x") * GLIDE, "x") : pos.x,
        y: this.vertical ? this.rest(pos.y + speed("y") * GLIDE, "y") : pos.y,
      },
      seconds > 0 ? 0.6 : 0.25,
    );
  }

  /** Where the content comes to rest: on an item or a page when it snaps. */
  private rest(goal: number, axis: Axis) {
    const max = axis === "x" ? this.maxX : this.maxY;
    const page = axis === "x" ? this.viewWidth : this.viewHeight;
    const step = this.pageMode ? page : this.snapToItem ? (this.itemSize?.[axis] ?? 0) : 0;
    return clamp(step > 0 ? Math.round(goal / step) * step : goal, max);
  }

  private glideTo(goal: Point, seconds: number) {
    const from = { ...this.pos };
    const before = { ...this.growth };
    if (Math.hypot(goal.x - from.x, goal.y - from.y) < 0.5) {
      this.moveTo(goal.x, goal.y);
      this.owner.emit(KitEvent.ScrollEnd, this.owner);
      return;
    }
    this.stopGlide = tweenValue(0, 1, seconds, {
      ease: "cubicOut",
      onStep: (share) =>
        this.moveTo(
          from.x + (goal.x - from.x) * share + this.growth.x - before.x,
          from.y + (goal.y - from.y) * share + this.growth.y - before.y,
        ),
      onEnd: () => {
        this.stopGlide = undefined;
        this.owner.emit(KitEvent.ScrollEnd, this.owner);
      },
    });
  }

  cancelDragging() {
    this.stopFinger?.();
  }

  dispose() {
    this.stopFinger?.();
    this.stopGlide?.();
  }

  setMouseWheelEnabled(value: boolean) {
    this.mouseWheelEnabled = value;
  }
  getMouseWheelEnabled() {
    return this.mouseWheelEnabled;
  }
}

const clamp = (value: number, max: number) => Math.max(0, Math.min(value, max));
