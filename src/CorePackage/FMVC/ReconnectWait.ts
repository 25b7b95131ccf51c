import type { UIComponent } from "#uikit";
import { type ScheduleHandle, Scheduler } from "../Extends/Scheduler";
import { SpineObj } from "../Extends/SpineObj";
import { UiKitUtil } from "../Utils/UiKitUtil";
import { Dispatcher } from "./Dispatcher";

/** Seconds after which it gives the screen back, whatever became of the line. */
const HIDE_AFTER = 40;

/** Covers the game while the line to the server is lost. */
export class ReconnectWait {
  private cover: UIComponent | null = null;
  private timer?: ScheduleHandle;

  constructor(private readonly layer: () => UIComponent) {}

  show(shown: boolean) {
    // Also when it isn't to be seen yet: nothing can be fetched once the line is lost.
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

  /** Nothing while the package of common parts is still on its way. */
  private build() {
    if (!UiKitUtil.hasPackage("UIPublic")) return null;
    const cover = UiKitUtil.createObjectByView("UIPublic", "ReconnectingView");
    if (!cover) return null;
    const messenger = new SpineObj();
    cover.getChild("effectLoader")?.addChildByNode(messenger);
    messenger.creater("Spine/pet/crane");
    messenger.setAnimation(0, "run", true);
    cover.visible = false;
    return this.layer().addChild(cover);
  }
}
