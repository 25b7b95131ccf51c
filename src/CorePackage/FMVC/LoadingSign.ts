import type { UIComponent } from "#uikit";
import { type ScheduleHandle, Scheduler } from "../Extends/Scheduler";
import { UiKitUtil } from "../Utils/UiKitUtil";

const DELAY_SECONDS = 0.2;

/** Appears if a screen, or the reply to a request, takes long. */
export class LoadingSign {
  private sign: UIComponent | null = null;
  private readonly awaited = new Map<object, ScheduleHandle>();

  constructor(private readonly layer: () => UIComponent) {}

  /** The sign is shown, or soon will be. */
  get isExpecting() {
    return this.awaited.size > 0;
  }

  expect(something: object, delay = DELAY_SECONDS) {
    if (this.awaited.has(something)) return;
    this.awaited.set(
      something,
      Scheduler.scheduleOnce(delay, () => this.show()),
    );
  }

  /** `something` is there, or isn't needed any more. */
  forget(something: object) {
    Scheduler.unschedule(this.awaited.get(something));
    if (this.awaited.delete(something) && this.awaited.size === 0 && this.sign) this.sign.visible = false;
  }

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
