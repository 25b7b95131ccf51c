import type { UIComponent } from "#uikit";
import { type ScheduleHandle, Scheduler } from "../Extends/Scheduler";
import { UiKitUtil } from "../Utils/UiKitUtil";

/** Seconds that a screen may take before anything is said. */
const SHOW_DELAY = 0.2;

/** Tells players on a slow line that the screen they have opened, or the answer to an order, is on its way. */
export class LoadingSign {
  private sign: UIComponent | null = null;
  private readonly awaited = new Map<object, ScheduleHandle>();

  constructor(private readonly layer: () => UIComponent) {}

  /** Something is on its way. */
  get isExpecting() {
    return this.awaited.size > 0;
  }

  expect(something: object, patience = SHOW_DELAY) {
    if (this.awaited.has(something)) return;
    this.awaited.set(
      something,
      Scheduler.scheduleOnce(patience, () => this.show()),
    );
  }

  /** It is there, or nobody waits for it any more. */
  forget(something: object) {
    Scheduler.unschedule(this.awaited.get(something));
    if (this.awaited.delete(something) && this.awaited.size === 0 && this.sign) this.sign.visible = false;
  }

  /** Nothing while the package of common parts is still on its way. */
  private show() {
    if (!this.sign && UiKitUtil.hasPackage("UIPublic")) {
      this.sign = UiKitUtil.createObjectByView("UIPublic", "LoadingSign");
      if (this.sign) this.layer().addChild(this.sign);
    }
    if (!this.sign) return;
    const { width, height } = this.layer();
    this.sign.setSize(width, height);
    this.sign.visible = true;
  }
}
