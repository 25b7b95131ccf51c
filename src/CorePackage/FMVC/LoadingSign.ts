import type { UIComponent } from "#uikit";
import { type ScheduleHandle, Scheduler } from "../Extends/Scheduler";
import { UiKitUtil } from "../Utils/UiKitUtil";

/** Seconds that a screen may take before anything is said. */
const PATIENCE = 0.2;

/** Tells players on a slow line that the screen they have opened is on its way. */
export class LoadingSign {
  private sign: UIComponent | null = null;
  private timer?: ScheduleHandle;
  private readonly awaited = new Set<object>();

  constructor(private readonly layer: () => UIComponent) {}

  /** A screen or a page is on its way. */
  get isExpecting() {
    return this.awaited.size > 0;
  }

  expect(screen: object) {
    this.awaited.add(screen);
    if (this.awaited.size === 1) this.timer = Scheduler.scheduleOnce(PATIENCE, () => this.show());
  }

  /** It is there, or nobody waits for it any more. */
  forget(screen: object) {
    if (!this.awaited.delete(screen) || this.awaited.size > 0) return;
    Scheduler.unschedule(this.timer);
    if (this.sign) this.sign.visible = false;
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
