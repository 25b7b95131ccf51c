/*
 * Turns touches into walking for the player's own figure and scrolls the map after it. A touch
 * that moves far enough steers the figure directly, and one that lifts without doing so sends it
 * towards the tapped point. Both only set a speed, which the scheduled `update` applies to the
 * figure's place until `stop` clears it. Places have a y that is negative below the map's top,
 * while touches and the scene's position count y downwards, so its sign changes between them.
 */
import type { View } from "#core";
import { clamp } from "#game";
import { KitEvent, type UIComponent, type UIEvent, type UIObject } from "#uikit";
import type { MapPoint } from "../../SceneBossSceneModel";
import { type PlayerScenePlayer, WALK_SPEED } from "./PlayerScenePlayer";

/**
 * A finger that has moved this far or less still counts as a tap.
 */
const MIN_DRAG = 15;
const ARROW = 50;
/** Position of the map when it opens. */
const START = { x: -240, y: -180 };
/** How near the figure may come to the map's edges. The mountains and the sky are at the top. */
const MARGIN = { side: 150, top: 540, bottom: 250 };
/** The part of the screen in which the figure walks without the map scrolling. */
const FREE = { left: 0.32, right: 0.68, top: 0.4, bottom: 0.74 };
/** Seconds, while a finger steers. */
const REPORT_INTERVAL = 1;

interface MovementContext {
  owner: View;
  scene: UIComponent;
  touchLayer: UIObject;
  stick: UIObject;
  arrow: UIObject;
  own(): PlayerScenePlayer | undefined;
  /**
   * Gets the destination when a tap walk starts, but the current place during and after steering.
   */
  report(place: MapPoint): void;
  /** Where the player walks after a tap on this point. */
  goal(point: MapPoint): MapPoint;
  onTouch(): void;
  onArrival(): void;
}

export class PlayerMovement {
  /** In map units per second. */
  speed?: MapPoint;
  moveMode?: "joystick" | "click";
  /** Id of the touch that steers the figure. */
  private finger?: number;
  private beginPos?: MapPoint;
  /**
   * Set only for tap walks. Without it, `update` keeps walking until `stop`.
   */
  private endPos?: MapPoint;
  private syncDt = 0;

  constructor(private readonly context: MovementContext) {
    const { touchLayer, owner } = context;
    touchLayer.on(KitEvent.TouchBegin, this.touch, this);
    touchLayer.on(KitEvent.TouchMove, this.steer, this);
    touchLayer.on(KitEvent.TouchEnd, this.release, this);
    owner.schedule((dt: number) => this.update(dt), 0);
  }

  resetMapLocation() {
    this.moveScene(START.x, START.y);
  }

  /**
   * Also lets go of the finger, so the rest of a touch that is still down is ignored and its
   * release can't count as a tap.
   */
  stop() {
    this.speed = this.moveMode = this.endPos = undefined;
    this.finger = undefined;
    this.showStick(false);
    const own = this.context.own();
    if (own) own.state = "stand";
  }

  private touch(event: UIEvent) {
    if (this.finger !== undefined) return;
    const { owner, stick, onTouch } = this.context;
    this.finger = event.touchId;
    // Halts the current walk. A destination left from a tap would otherwise end a drag that passes
    // close to it.
    this.speed = this.moveMode = this.endPos = undefined;
    this.beginPos = event.pos;
    const { x, y } = owner.view!.globalToLocal(event.pos);
    stick.setPosition(x, y);
    event.captureTouch();
    onTouch();
  }

  private steer({ pos, touchId }: UIEvent) {
    const { beginPos } = this;
    if (
      touchId !== this.finger ||
      !beginPos ||
      Math.hypot(pos.x - beginPos.x, pos.y - beginPos.y) <= MIN_DRAG
    )
      return;
    // The y difference is reversed so that up is positive. A drag straight up gives 90 degrees and
    // an arrow rotation of 0; one to the right gives 0 degrees and a rotation of 90.
    const angle = Math.atan2(beginPos.y - pos.y, pos.x - beginPos.x);
    this.moveMode = "joystick";
    this.showStick(true);
    const { arrow, stick } = this.context;
    arrow.rotation = 90 - (angle * 180) / Math.PI;
    arrow.setPosition(stick.x + ARROW * Math.cos(angle), stick.y - ARROW * Math.sin(angle));
    this.walkTowards(angle);
  }

  private release({ pos, touchId }: UIEvent) {
    if (touchId !== this.finger) return;
    this.finger = this.beginPos = undefined;
    if (this.moveMode === "joystick") {
      const own = this.context.own();
      if (own) this.context.report(own.place);
      return this.stop();
    }
    const { x, y } = this.context.scene.globalToLocal(pos);
    this.clickToMove(this.context.goal({ x, y: -y }));
  }

  private showStick(isShown: boolean) {
    this.context.stick.visible = this.context.arrow.visible = isShown;
  }

  private walkTowards(angle: number) {
    const own = this.context.own();
    if (!own) return;
    this.speed = { x: WALK_SPEED * Math.cos(angle), y: WALK_SPEED * Math.sin(angle) };
    own.turnDirection((angle * 180) / Math.PI);
    own.state = "run";
  }

  clickToMove(point: MapPoint) {
    const own = this.context.own();
    if (!own) return;
    // `update` clamps each step, so a destination beyond the margins might never be reached.
    const end = this.clampToMap(point);
    const { x, y } = own.place;
    this.moveMode = "click";
    this.endPos = end;
    this.walkTowards(Math.atan2(end.y - y, end.x - x));
    this.context.report(end);
  }

  /**
   * On a map 2000 high, y stays between -1750 and -540.
   */
  private clampToMap({ x, y }: MapPoint): MapPoint {
    const { width, height } = this.context.scene;
    return {
      x: clamp(x, MARGIN.side, width - MARGIN.side),
      y: clamp(y, -(height - MARGIN.bottom), -MARGIN.top),
    };
  }

  private update(dt: number) {
    const { speed, endPos } = this;
    const own = this.context.own();
    if (!own || !speed) return;
    const { x, y } = own.place;
    // In a long frame, the figure mustn't go past its destination.
    const isThere = endPos && Math.hypot(endPos.x - x, endPos.y - y) <= WALK_SPEED * dt;
    own.place = isThere ? endPos : this.clampToMap({ x: x + speed.x * dt, y: y + speed.y * dt });
    this.keepInView(own.place);
    this.syncDt += dt;
    if (this.moveMode === "joystick" && this.syncDt >= REPORT_INTERVAL) {
      this.syncDt = 0;
      this.context.report(own.place);
    }
    if (!isThere) return;
    // Must come before the callback, or it would cancel a walk that the callback starts.
    this.stop();
    this.context.onArrival();
  }

  /**
   * The figure appears at `scene.x + x` and `scene.y - y`. In a view 1000 wide with the figure at
   * x 800, `scene.x` is held between -480 and -120, which shows the figure between 320 and 680.
   */
  private keepInView({ x, y }: MapPoint) {
    const { scene, owner } = this.context;
    const { width, height } = owner.view!;
    this.moveScene(
      clamp(scene.x, FREE.left * width - x, FREE.right * width - x),
      clamp(scene.y, FREE.top * height + y, FREE.bottom * height + y),
    );
  }

  /**
   * Keeps the map covering the whole view: 1440 wide in a view of 1000, its x runs from -440 to 0.
   * This limit wins over the one in `keepInView`, so near the map's edges the figure leaves the
   * free area.
   */
  private moveScene(x: number, y: number) {
    const { scene, owner } = this.context;
    const { width, height } = owner.view!;
    scene.setPosition(clamp(x, width - scene.width, 0), clamp(y, height - scene.height, 0));
  }
}
