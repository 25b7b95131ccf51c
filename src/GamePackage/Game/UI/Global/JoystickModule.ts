/*
 * Turns the touches on a joystick into events that carry a direction. A touch moves the joystick
 * under the finger and stores the touch in `held`; each move shifts the knob, keeps it within
 * `radius` and emits the angle; the end emits `JoystickUp` at once, while a tween takes the knob
 * home. Only one finger steers at a time, and `held` says which.
 */
import { UiKitUtil } from "#core";
import { EventEmitter, type Point } from "#engine";
import { KitEvent, type Part, type UIEvent, type UIObject } from "#uikit";
import { clamp } from "../../Utils/MathUtil";
import { TweenUtil } from "../../Utils/TweenUtil";

const RETURN_SECONDS = 0.3;
/** Degrees. The picture is drawn pointing up. */
const THUMB_TURN = 90;

/** Jumps to where the player touches. */
export class JoystickModule extends EventEmitter {
  /** With the angle in degrees: 0 is right, 90 is down. */
  static readonly JoystickMoving = "JoystickMoving";
  static readonly JoystickUp = "JoystickUp";

  /** How far the joystick can be pushed, in UI units. */
  radius = 150;

  /** In the coordinates of `view`, like all other points. */
  private readonly rest: Point;
  private held?: { touchId: number; start: Point; last: Point };
  private stopReturning?: () => void;

  constructor(private readonly view: Part<"UIPublic/Joystick">) {
    super();
    const { joystick_center, joystick_touch } = view.ui;
    // Read once from the layout, so the joystick must be in its place of rest when this object is
    // created.
    this.rest = middleOf(joystick_center);
    joystick_touch.on(KitEvent.TouchBegin, this.onTouchDown, this);
    joystick_touch.on(KitEvent.TouchMove, this.onTouchMove, this);
    joystick_touch.on(KitEvent.TouchEnd, this.onTouchEnd, this);
  }

  /** For a touch that began on another object. */
  trigger(event: UIEvent) {
    this.onTouchDown(event);
  }

  onTouchDown(event: UIEvent) {
    // A second finger is ignored until the first one lifts.
    if (this.held) return;
    const { joystick, joystick_center, joystick_touch } = this.view.ui;
    const point = this.onScreen(event.pos);
    this.held = { touchId: event.touchId, start: point, last: point };
    // Otherwise the tween of the last release would go on pulling the knob home under the finger.
    this.stopReturning?.();
    joystick.selected = joystick_center.visible = true;
    center(joystick_center, point);
    center(joystick, point);
    // A touch to the right of the place of rest has angle 0, so the upward picture is turned by 90
    // and points right.
    joystick.ui.thumb.rotation = angleOf(this.rest, point) + THUMB_TURN;
    // Moves and the end then reach `joystick_touch` even if the finger leaves it or, through
    // `trigger`, began elsewhere.
    event.captureTouch(joystick_touch);
  }

  /**
   * The joystick follows the finger's movement, not its position: when the finger returns from far outside, it reacts
   * at once.
   */
  onTouchMove(event: UIEvent) {
    const { held } = this;
    if (held?.touchId !== event.touchId) return;
    const { joystick } = this.view.ui;
    const { start, last } = held;
    const [point, before] = [this.onScreen(event.pos), middleOf(joystick)];
    const pushed = { x: before.x + point.x - last.x, y: before.y + point.y - last.y };
    const angle = angleOf(start, pushed);
    // With a radius of 150, a knob pushed from 140 to 190 gets a share of 150/190 and stops at
    // 150. If the finger then goes back by 10, the knob is at 140 at once. An unmoved knob divides
    // by 0, which gives Infinity and so a share of 1.
    const share = Math.min(1, this.radius / Math.hypot(pushed.x - start.x, pushed.y - start.y));
    const within = { x: start.x + (pushed.x - start.x) * share, y: start.y + (pushed.y - start.y) * share };
    held.last = point;
    // `onScreen` expects global coordinates. The detour keeps the knob on the screen even if the
    // touch began near its edge.
    center(joystick, this.onScreen(this.view.localToGlobal(within)));
    joystick.ui.thumb.rotation = angle + THUMB_TURN;
    this.emit(JoystickModule.JoystickMoving, angle);
  }

  onTouchEnd(event: UIEvent) {
    if (this.held?.touchId !== event.touchId) return;
    const { joystick, joystick_center } = this.view.ui;
    this.held = undefined;
    // Points the thumb the opposite way while the knob travels back.
    joystick.ui.thumb.rotation += 180;
    joystick_center.visible = false;
    this.stopReturning = TweenUtil.to(joystick, {
      x: this.rest.x - joystick.width / 2,
      y: this.rest.y - joystick.height / 2,
      time: RETURN_SECONDS,
      ease: "circOut",
      onComplete: () => this.comeToRest(),
    });
    this.emit(JoystickModule.JoystickUp);
  }

  private comeToRest() {
    // The view may have been destroyed while the tween was running.
    if (!this.view.isValid) return;
    const { joystick, joystick_center } = this.view.ui;
    joystick.selected = false;
    joystick.ui.thumb.rotation = 0;
    joystick_center.visible = true;
    center(joystick_center, this.rest);
  }

  private onScreen({ x, y }: Point) {
    return this.view.globalToLocal(
      clamp(x, 0, UiKitUtil.getRootViewWidth()),
      clamp(y, 0, UiKitUtil.getRootViewHeight()),
    );
  }
}

/**
 * Takes `x` and `y` as the top left corner. `center` is the reverse.
 */
const middleOf = ({ x, y, width, height }: UIObject): Point => ({ x: x + width / 2, y: y + height / 2 });

const center = (object: UIObject, { x, y }: Point) =>
  object.setPosition(x - object.width / 2, y - object.height / 2);

const angleOf = (from: Point, to: Point) => (Math.atan2(to.y - from.y, to.x - from.x) * 180) / Math.PI;
