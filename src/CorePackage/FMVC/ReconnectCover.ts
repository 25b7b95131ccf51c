import type { UIComponent } from "#uikit";
import { type ScheduleHandle, Scheduler } from "../Extends/Scheduler";
import { SpineObj } from "../Extends/SpineObj";
import { UiKitUtil } from "../Utils/UiKitUtil";
import { Dispatcher } from "./Dispatcher";

/** Seconds. The cover then disappears even if the connection is still lost. */
const HIDE_AFTER = 40;

export class ReconnectCover {
  private cover: UIComponent | null = null;
  private timer?: ScheduleHandle;

  constructor(private readonly layer: () => UIComponent) {}

  show(shown: boolean) {
    // Build it even if it isn't shown now: once the connection is lost, nothing can be loaded.
    this.cover ??= this.build();
    if (!this.cover || this.cover.visible === shown) return;
    const { width, height } = this.layer();
    this.cover.setSize(width, height);
    this.cover.visible = shown;
    Scheduler.unschedule(this.timer);
    if (shown) this.timer = Scheduler.scheduleOnce(HIDE_AFTER, () => this.hideQuietly());
    Dispatcher.dispatchEvent(`NetWork_ShowReconnectWait_${shown ? "True" : "False"}`);
  }

  get isShown() {
    return this.cover?.visible ?? false;
  }

  private hideQuietly() {
    if (this.cover) this.cover.visible = false;
  }

  private build() {
    if (!UiKitUtil.hasPackage("UIPublic")) return null;
    const cover = UiKitUtil.createObjectByView("UIPublic", "ReconnectingView");
    if (!cover) return null;
    const crane = new SpineObj();
    cover.getChild("effectLoader")?.addChildByNode(crane);
    crane.creater("Spine/pet/crane");
    crane.setAnimation(0, "run", true);
    cover.visible = false;
    return this.layer().addChild(cover);
  }
}
