import type { UIComponent } from "#uikit";
import { type ScheduleHandle, Scheduler } from "../Extends/Scheduler";
import { UiKitUtil } from "../Utils/UiKitUtil";

/** Seconds of loading before the loading sign appears. */
const SHOW_DELAY = 0.2;

/** Shows a loading sign if a screen, or the reply to a request, takes long. */
export class LoadingSign {
  private sign: UIComponent | null = null;
  private readonly awaited = new Map<object, ScheduleHandle>();

  constructor(private readonly layer: () => UIComponent) {}

  /** Whether something is being loaded for which the loading sign is shown, or soon will be. */
  get isExpecting() {
    return this.awaited.size > 0;
  }

  expect(something: object, delay = SHOW_DELAY) {
    if (this.awaited.has(something)) return;
    this.awaited.set(
      something,
      Scheduler.scheduleOnce(delay, () => this.show()),
    );
  }

  /**
   * Stops waiting for something, because it has loaded or isn't needed any more. Hides the loading sign if nothing else
   * is loading.
   */
  forget(something: object) {
    Scheduler.unschedule(this.awaited.get(something));
    if (this.awaited.delete(something) && this.awaited.size === 0 && this.sign) this.sign.visible = false;
  }

  /** Shows the loading sign, if the package of common UI parts is already loaded. */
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
