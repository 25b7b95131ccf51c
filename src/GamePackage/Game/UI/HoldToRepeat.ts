import { type ScheduleHandle, Scheduler } from "#core";
import { runAsHold } from "#engine";
import { RPCReq } from "#net";
import { KitEvent, type UIEvent, type UIObject } from "#uikit";
import { ModelManager } from "../FMVC/Core/ModelManager";

export interface HoldOptions {
  /** Returns whether it worked; if not, the hold ends. `held`: seconds since the first step of this hold. */
  step(held: number): boolean;
  /** Called for a short tap, which by default makes one step. */
  tap?(): void;
  /** Seconds after which a touch counts as a hold. */
  delay?: number;
  /** Seconds. */
  interval?: number;
  onBegin?(): void;
  onEnd?(): void;
}

/** A finger that slides this far, in UI units, no longer holds the button. */
const REACH = 150;

/**
 * Repeats a step, usually a purchase, while a button is held. The hold also ends when the button is hidden or removed.
 * Steps don't wait for the server. After the last one, a single pop-up shows the total gain in combat power.
 */
export class HoldToRepeat {
  private timer?: ScheduleHandle;
  /** The end of the touch is then not handled as a tap. */
  private isHandled = false;

  constructor(
    private readonly button: UIObject,
    private readonly options: HoldOptions,
  ) {
    let start = { x: 0, y: 0 };
    button.on(KitEvent.TouchBegin, (touch: UIEvent) => {
      start = touch.pos;
      this.isHandled = false;
      touch.captureTouch();
    });
    button.on(KitEvent.TouchMove, ({ pos }: UIEvent) => {
      if (Math.hypot(pos.x - start.x, pos.y - start.y) > REACH) this.stop();
    });
    button.on(KitEvent.Undisplay, () => this.stop());
    button.addLongPressListener(
      () => this.begin(),
      options.delay ?? 0.3,
      () => this.stop(),
    );
    button.addClickListener(() => runAsHold(() => this.tapped()));
  }

  get isHeld() {
    return this.timer !== undefined;
  }

  stop() {
    if (!this.timer) return;
    Scheduler.unschedule(this.timer);
    this.timer = undefined;
    this.options.onEnd?.();
    const { PlayerRoleModel } = ModelManager;
    void Promise.resolve(RPCReq.pendingReplies).then(() => {
      if (!this.isHeld) PlayerRoleModel.setIsPauseShowCombat(false, this);
    });
  }

  private begin() {
    this.stop();
    // A refused step has shown the reason itself, unless `tap` does that.
    this.isHandled = !this.options.tap;
    let held = 0;
    const step = (passed: number) => runAsHold(() => this.step((held += passed)));
    this.timer = Scheduler.schedule(step, this.options.interval ?? 0.05);
    ModelManager.PlayerRoleModel.setIsPauseShowCombat(true, this);
    this.options.onBegin?.();
    step(0);
  }

  private step(held: number) {
    if (isShown(this.button) && this.options.step(held)) this.isHandled = true;
    else this.stop();
  }

  private tapped() {
    if (this.isHandled) this.isHandled = false;
    else if (this.options.tap) this.options.tap();
    else this.options.step(0);
  }
}

const isShown = (object: UIObject) => !object.isDisposed && object.node.activeInHierarchy;
