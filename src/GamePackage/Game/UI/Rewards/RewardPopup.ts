import { LayerDepth, Scheduler, ViewManager } from "#core";
import { runSafely } from "#engine";
import type { UIObject } from "#uikit";
import { Window } from "../../FMVC/Core/Window";
import { startGuideOnce } from "../../Utils/guidesAndTaskHints";
import { isPopupShown, RewardQueue } from "./RewardQueue";

export interface RewardPopupArgs {
  /** Called when the player has pressed the button. */
  callback?(): void;
  /** Called with `closeCaller` when the next pop-up can open. */
  closeCallback?(caller?: unknown): void;
  closeCaller?: unknown;
}

/** A pop-up is built once and hidden between rewards. One frame after it has closed, the next one can open. */
export class RewardPopup extends Window {
  declare _args: RewardPopupArgs;
  override _rootDepth = LayerDepth.AlertWindow;
  override _closeViewType = 1 as const;

  private isUp = false;
  private confirm?: () => void;

  protected present() {}
  /** Called on closing. */
  protected clearContent() {}
  /** Called one frame after closing, with the arguments of the reward that was shown. */
  protected afterClosed(_args: this["_args"]) {}

  override _initUI() {
    this.isUp = true;
    this.present();
  }

  override _onUIShowAgain(args: this["_args"]) {
    if (this.isUp) return RewardQueue.addStep(() => ViewManager.openByName(this._viewName, args));
    this._args = args;
    this.isUp = true;
    this.present();
  }

  override _onHide() {
    if (!this.isUp) return;
    this.isUp = false;
    const args = this._args;
    Scheduler.scheduleNextFrame(() => {
      this.afterClosed(args);
      if (!isPopupShown()) startDueGuide();
    });
    this.clearContent();
  }

  override _closeCallBack() {
    this._onHide();
  }

  protected closeBy(button: UIObject) {
    this.confirm = () => {
      const { callback } = this._args;
      this.closeView();
      callback?.();
    };
    button.addClickListener(() => this.confirm?.());
  }

  /** Counts as pressing the button, so that its callback is called. */
  override goBack() {
    this.whenBuilt(() => (this.confirm ? this.confirm() : this.closeView()));
  }

  protected runCloseCallback({ closeCallback, closeCaller }: RewardPopupArgs) {
    runSafely("a callback after a reward pop-up failed", () => closeCallback?.(closeCaller));
  }
}

function startDueGuide() {
  if (!RewardQueue.isGuideDue) return;
  RewardQueue.isGuideDue = false;
  startGuideOnce(ViewManager.isOpenView("PlayerUpgradeView") ? "chagehero" : "charge");
}
