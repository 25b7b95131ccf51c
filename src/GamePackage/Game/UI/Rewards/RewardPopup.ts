import { LayerDepth, Scheduler, ViewManager } from "#core";
import { runSafely } from "#engine";
import type { UIObject } from "#uikit";
import { Window } from "../../FMVC/Core/Window";
import { RewardQueue } from "./RewardQueue";

export interface RewardPopupArgs {
  /** The player has pressed the button. */
  callback?(): void;
  /** Gets `closeCaller`, a frame after the pop-up has gone. */
  closeCallback?(caller?: unknown): void;
  closeCaller?: unknown;
}

/** A pop-up that rewards pass through. It is built once, hidden between them, and hands on a frame after it has gone. */
export class RewardPopup extends Window {
  declare _args: RewardPopupArgs;
  override _rootDepth = LayerDepth.AlertWindow;
  override _closeViewType = 1 as const;

  private isUp = false;
  private take?: () => void;

  /** Draws what `_args` says. */
  protected present() {}
  /** It has gone from the screen. */
  protected putAway() {}
  /** A frame later, with the arguments that it had shown. */
  protected handOn(_args: this["_args"]) {}

  override _initUI() {
    this.isUp = true;
    this.present();
  }

  /** What comes while it is up waits, or nobody would see it. */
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
    Scheduler.scheduleNextFrame(() => this.handOn(args));
    this.putAway();
  }

  override _closeCallBack() {
    this._onHide();
  }

  protected closeBy(button: UIObject) {
    this.take = () => {
      const { callback } = this._args;
      this.closeView();
      callback?.();
    };
    button.addClickListener(() => this.take?.());
  }

  /** Whoever waits for the button hears of it all the same. */
  override goBack() {
    this.whenBuilt(() => (this.take ? this.take() : this.closeView()));
  }

  protected tellOpener({ closeCallback, closeCaller }: RewardPopupArgs) {
    runSafely("who waited for a reward's pop-up failed", () => closeCallback?.(closeCaller));
  }
}
