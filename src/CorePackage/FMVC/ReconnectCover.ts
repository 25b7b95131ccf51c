import type { UIComponent } from "#uikit";
import { type ScheduleHandle, Scheduler } from "../Extends/Scheduler";
import { SpineObj } from "../Extends/SpineObj";
import { UiKitUtil } from "../Utils/UiKitUtil";
import { Dispatcher } from "./Dispatcher";

declare global {
  interface EventNames {
    /** The player doesn't want to wait for the connection any longer. */
    login_stopWaiting: [];
  }
}

/** Seconds after which the player can return to the login screen. */
const LONG_OUTAGE = 15;
/** Seconds since the last call of `show`. The cover then disappears even if the connection is still lost. */
const HIDE_AFTER = 40;

export class ReconnectCover {
  private cover: UIComponent | null = null;
  private longOutageTimer?: ScheduleHandle;
  private hideTimer?: ScheduleHandle;

  constructor(private readonly layer: () => UIComponent) {}

  show(shown: boolean) {
    // Build it even if it isn't shown now: once the connection is lost, nothing can be loaded.
    this.cover ??= this.build();
    if (!this.cover) return;
    if (shown) this.hideLater();
    if (this.cover.visible === shown) return;
    const { width, height } = this.layer();
    this.cover.setSize(width, height);
    this.cover.visible = shown;
    this.showOutage("short");
    Scheduler.unschedule(this.longOutageTimer);
    if (shown) this.longOutageTimer = Scheduler.scheduleOnce(LONG_OUTAGE, () => this.showOutage("long"));
    Dispatcher.dispatchEvent(`NetWork_ShowReconnectWait_${shown ? "True" : "False"}`);
  }

  get isShown() {
    return this.cover?.visible ?? false;
  }

  private showOutage(page: "short" | "long") {
    this.cover?.getController("outage")?.select(page);
  }

  private hideLater() {
    Scheduler.unschedule(this.hideTimer);
    this.hideTimer = Scheduler.scheduleOnce(HIDE_AFTER, () => {
      if (this.cover) this.cover.visible = false;
    });
  }

  private build() {
    if (!UiKitUtil.hasPackage("UIPublic")) return null;
    const cover = UiKitUtil.createObjectByView("UIPublic", "ReconnectingView");
    if (!cover) return null;
    const crane = new SpineObj();
    cover.getChild("effectLoader")?.addChildByNode(crane);
    crane.creater("Spine/pet/crane");
    crane.setAnimation(0, "run", true);
    cover.getChild("btn_login")?.addClickListener(() => Dispatcher.dispatchEvent("login_stopWaiting"));
    cover.visible = false;
    return this.layer().addChild(cover);
  }
}
