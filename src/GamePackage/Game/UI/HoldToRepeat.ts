import { type ScheduleHandle, Scheduler } from "#core";
import { runOutsideTap } from "#engine";
import { RPCReq } from "#net";
import { KitEvent, type UIEvent, type UIObject } from "#uikit";
import { ModelManager } from "../FMVC/Core/ModelManager";

/** What a button does that buys again and again while it is held. */
export interface Repeated {
  /** Buys once, and answers whether it did; false ends the hold. `held` is seconds since the first step. */
  step(held: number): boolean;
  /** A short touch. Without it, that is one step. */
  tap?(): void;
  /** Seconds until a touch is a hold. */
  delay?: number;
  /** Seconds between two steps. */
  interval?: number;
  onBegin?(): void;
  onEnd?(): void;
}

/** A finger that has slid so far from where it came down holds nothing. */
const REACH = 150;

/**
 * Makes a button buy while it is held. The hold ends when the finger lifts or slides away, when a step fails, and
 * when the button is hidden or gone. Steps wait for no reply; after the last one, one popup tells of the power that all
 * of them have brought.
 */
export class HoldToRepeat {
  private timer?: ScheduleHandle;
  /** This touch has bought as a hold, so its end is no tap. */
  private hasBought = false;

  constructor(
    private readonly button: UIObject,
    private readonly ways: Repeated,
  ) {
    let start = { x: 0, y: 0 };
    button.on(KitEvent.TouchBegin, (touch: UIEvent) => {
      start = touch.pos;
      this.hasBought = false;
      touch.captureTouch();
    });
    button.on(KitEvent.TouchMove, ({ pos }: UIEvent) => {
      if (Math.hypot(pos.x - start.x, pos.y - start.y) > REACH) this.stop();
    });
    button.on(KitEvent.Undisplay, () => this.stop());
    button.addLongPressListener(
      () => this.begin(),
      ways.delay ?? 0.3,
      () => this.stop(),
    );
    button.addClickListener(() => runOutsideTap(() => this.tapped()));
  }

  get isHeld() {
    return this.timer !== undefined;
  }

  stop() {
    if (!this.timer) return;
    Scheduler.unschedule(this.timer);
    this.timer = undefined;
    this.ways.onEnd?.();
    const { PlayerRoleModel } = ModelManager;
    void Promise.resolve(RPCReq.pendingReplies).then(() => {
      if (!this.isHeld) PlayerRoleModel.setIsPauseShowCombat(false, this);
    });
  }

  private begin() {
    this.stop();
    let held = 0;
    this.timer = Scheduler.schedule((passed) => this.step((held += passed)), this.ways.interval ?? 0.05);
    ModelManager.PlayerRoleModel.setIsPauseShowCombat(true, this);
    this.ways.onBegin?.();
    this.step(0);
  }

  private step(held: number) {
    if (isShown(this.button) && this.ways.step(held)) this.hasBought = true;
    else this.stop();
  }

  private tapped() {
    if (this.hasBought) this.hasBought = false;
    else if (this.ways.tap) this.ways.tap();
    else this.ways.step(0);
  }
}

const isShown = (object: UIObject) => !object.isDisposed && object.node.activeInHierarchy;
