import type { View } from "#core";
import type { Point } from "#engine";
import { KitEvent, type Part, type UIEvent, type UIObject } from "#uikit";
import { BindManager } from "../FMVC/Core/BindManager";
import { ModelManager } from "../FMVC/Core/ModelManager";
import { JoystickModule } from "./Global/JoystickModule";

/** Degrees of one of the eight ways. */
const EIGHTH = 45;
/** Units that a finger moves before it pushes the stick: less is a tap. */
const SLACK = 12;
/** Units a second. */
const SPEED = 180;
const SCALE = 0.29;

interface Place {
  /** Whose timers it uses. */
  owner: View;
  /** Where a finger may go down. */
  ground: UIObject;
  stick: Part<"UIPublic/Joystick">;
  figure: Part<"UIPublic/RoleModelItem">;
  /** The figure wants to go on by so much; the place knows its bounds. */
  move(step: Point): void;
}

/** The player's own figure, which walks about a place, steered by a stick that comes to the finger. */
export class WalkingPlayer {
  /** In units a second. */
  private way: Point = { x: 0, y: 0 };
  private readonly stick: JoystickModule;
  private finger?: { touchId: number; from: Point };

  constructor(private readonly place: Place) {
    const { owner, ground, stick } = place;
    this.stick = new JoystickModule(stick);
    this.stick.on(JoystickModule.JoystickMoving, this.turn, this);
    this.stick.on(JoystickModule.JoystickUp, this.stop, this);
    stick.visible = false;
    ground.on(KitEvent.TouchBegin, this.touch, this);
    ground.on(KitEvent.TouchMove, this.pull, this);
    ground.on(KitEvent.TouchEnd, this.lift, this);
    owner.schedule((dt: number) => this.walk(dt), 0);
    this.dress();
  }

  /** The figure as the player looks now, with the title above it. */
  dress() {
    const figure = BindManager.bindRoleModelItem(this.place.figure);
    figure.setData(undefined, 0, 0, { useAppearance: ModelManager.PlayerModel.figure }, true);
    figure.setScale(SCALE);
    figure.showAppearanceTitle();
  }

  stop() {
    this.finger = undefined;
    this.way = { x: 0, y: 0 };
    this.place.stick.visible = false;
    BindManager.bindRoleModelItem(this.place.figure).setAction("stand");
  }

  private touch({ touchId, pos }: UIEvent) {
    this.finger ??= { touchId, from: pos };
  }

  /** A finger that moves pushes the stick; then it taps nothing below it. */
  private pull(event: UIEvent) {
    const { finger } = this;
    const { stick } = this.place;
    if (finger?.touchId !== event.touchId || stick.visible) return;
    if (Math.hypot(event.pos.x - finger.from.x, event.pos.y - finger.from.y) < SLACK) return;
    event.cancelClick();
    stick.visible = true;
    this.stick.trigger(event);
  }

  private lift({ touchId }: UIEvent) {
    if (this.finger?.touchId === touchId) this.finger = undefined;
  }

  /** On the border between two ways it goes right. */
  private turn(angle: number) {
    const eighths = Math.round(angle / EIGHTH);
    const way = Math.abs(angle / EIGHTH - eighths) === 0.5 ? 0 : eighths;
    const radians = (way * EIGHTH * Math.PI) / 180;
    this.way = { x: Math.cos(radians) * SPEED, y: Math.sin(radians) * SPEED };
    const figure = BindManager.bindRoleModelItem(this.place.figure);
    figure.setScale(Math.abs(way) >= 3 ? -SCALE : SCALE);
    figure.setAction("run");
  }

  private walk(dt: number) {
    const { x, y } = this.way;
    if (x !== 0 || y !== 0) this.place.move({ x: x * dt, y: y * dt });
  }
}
