/*
 * Walks a figure in eight directions. touch remembers a finger, and once that has moved far
 * enough, pull shows the joystick and hands the touch over to it. From then on the joystick's
 * events call turn, which sets the velocity, and stop, which clears it. walk runs on the owner's
 * timer and passes the distance for the elapsed time to move, so the owner has the last word on
 * the position.
 */
import type { View } from "#core";
import type { Point } from "#engine";
import { KitEvent, type Part, type UIEvent, type UIObject } from "#uikit";
import { BindManager } from "../FMVC/Core/BindManager";
import { ModelManager } from "../FMVC/Core/ModelManager";
import { JoystickModule } from "./Global/JoystickModule";

/** Degrees between neighbouring directions. */
const EIGHTH = 45;
/** UI units that a finger must move to push the joystick; less is a tap. */
const MIN_DRAG = 12;
/** UI units per second. */
const SPEED = 180;
const SCALE = 0.29;

interface WalkingOptions {
  /** Its timers are used. */
  owner: View;
  touchArea: UIObject;
  stick: Part<"UIPublic/Joystick">;
  figure: Part<"UIPublic/RoleModelItem">;
  /** Must keep the figure inside its area. */
  move(step: Point): void;
}

/** Steered with a joystick that appears where the player touches. */
export class WalkingPlayer {
  private velocity: Point = { x: 0, y: 0 };
  private readonly stick: JoystickModule;
  private finger?: { touchId: number; from: Point };

  constructor(private readonly options: WalkingOptions) {
    const { owner, touchArea, stick } = options;
    this.stick = new JoystickModule(stick);
    this.stick.on(JoystickModule.JoystickMoving, this.turn, this);
    this.stick.on(JoystickModule.JoystickUp, this.stop, this);
    stick.visible = false;
    touchArea.on(KitEvent.TouchBegin, this.touch, this);
    touchArea.on(KitEvent.TouchMove, this.pull, this);
    touchArea.on(KitEvent.TouchEnd, this.lift, this);
    owner.schedule((dt: number) => this.walk(dt), 0);
    this.dress();
  }

  dress() {
    const figure = BindManager.bindRoleModelItem(this.options.figure);
    figure.setData(undefined, 0, 0, { useAppearance: ModelManager.PlayerModel.figure }, true);
    figure.setScale(SCALE);
    figure.showAppearanceTitle();
  }

  /**
   * Resets everything together; with a velocity left over the figure would glide on while
   * standing.
   */
  stop() {
    this.finger = undefined;
    this.velocity = { x: 0, y: 0 };
    this.options.stick.visible = false;
    BindManager.bindRoleModelItem(this.options.figure).setAction("stand");
  }

  private touch({ touchId, pos }: UIEvent) {
    // The first finger counts, and others are ignored until it is forgotten.
    this.finger ??= { touchId, from: pos };
  }

  private pull(event: UIEvent) {
    const { finger } = this;
    const { stick } = this.options;
    // Once the joystick is visible it has the touch already and must not be triggered again.
    if (finger?.touchId !== event.touchId || stick.visible) return;
    // A move of 8 across and 8 down is about 11.3 and still a tap; 9 and 9 is about 12.7 and
    // starts the joystick.
    if (Math.hypot(event.pos.x - finger.from.x, event.pos.y - finger.from.y) < MIN_DRAG) return;
    // Otherwise the end of the drag could also count as a click.
    event.cancelClick();
    stick.visible = true;
    this.stick.trigger(event);
  }

  private lift({ touchId }: UIEvent) {
    // A tap never reaches the joystick, so without this its finger would stay remembered and block
    // the next one.
    if (this.finger?.touchId === touchId) this.finger = undefined;
  }

  /** Exactly between two directions the figure goes right. */
  private turn(angle: number) {
    // An angle of 50 is 1.11 eighths and becomes 1, which is 45 degrees. 22.5 is exactly 0.5
    // eighths and becomes 0.
    const eighths = Math.round(angle / EIGHTH);
    const direction = Math.abs(angle / EIGHTH - eighths) === 0.5 ? 0 : eighths;
    const radians = (direction * EIGHTH * Math.PI) / 180;
    this.velocity = { x: Math.cos(radians) * SPEED, y: Math.sin(radians) * SPEED };
    const figure = BindManager.bindRoleModelItem(this.options.figure);
    // Directions 3 and 4, on either side of zero, point left and get the negative scale. Straight
    // up and down, 2 and -2, keep the positive one.
    figure.setScale(Math.abs(direction) >= 3 ? -SCALE : SCALE);
    figure.setAction("run");
  }

  private walk(dt: number) {
    const { x, y } = this.velocity;
    // Multiplying by the time keeps the speed independent of the frame rate: 180 units per second
    // for 0.05 seconds is 9 units.
    if (x !== 0 || y !== 0) this.options.move({ x: x * dt, y: y * dt });
  }
}
