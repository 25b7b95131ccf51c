import { ignoreSecondTap, LayerDepth, type View, ViewManager, withDesign } from "#core";
import { Clock } from "#engine";
import { ModelManager, Window } from "#game";
import type { DesignPath, UIObject } from "#uikit";

/**
 * Seconds after a tap on the furnace in which nobody yet means to decide, or to walk away. Nobody walks away so soon
 * after the window has come, either.
 */
const TOO_SOON = { toDecide: 0.25, toLeave: 0.6 };
/** Seconds after a decision in which a tap is a second one for that, and not for what the buttons say now. */
const SECOND_TAP = 0.4;

/** A pop-up in which the player decides about waiting pieces. It is needed again and again, so closing only hides it. */
export class PendingEquipWindow extends Window {
  override _rootDepth = LayerDepth.PopWindow;
  override _closeViewType = 1 as const;
  /** Whoever refines quickly decides at once; the times above are for him. */
  protected override touchBlockSeconds = 0;
  protected override ignoresPendingOrders = true;
  protected readonly model = ModelManager.EquipModel;
  /** When another question took the place of the last. */
  protected askedAt = Number.NEGATIVE_INFINITY;
  /** It often comes by itself, just when the player taps something else. */
  private cameAt = 0;

  override _initEvent() {
    this.cameAt = Clock.now();
    this._closeBtn?.addClickListener(() => this.walkAway());
  }

  override _onUIShowAgain(args: this["_args"]) {
    this._args = args;
    this.cameAt = Clock.now();
    this.arrive();
  }

  override onBgCloseView() {
    // Asked first: what is stray keeps the next tap from being meant, too.
    const isStray = ModelManager.StoveModel.isStrayTap(TOO_SOON.toLeave);
    if (!isStray && Clock.now() - this.cameAt >= TOO_SOON.toLeave) this.walkAway();
  }

  /** For buttons that lie where the furnace was. */
  protected onDecision(button: UIObject, decide: () => void) {
    button.addClickListener(() => {
      const isMeant = Clock.now() - this.askedAt >= SECOND_TAP;
      if (isMeant && !ModelManager.StoveModel.isStrayTap(TOO_SOON.toDecide)) decide();
    });
  }

  /** Who walks away from a decision doesn't want automatic refining to go on. */
  private walkAway() {
    this.model.setCheckAutoRestart(false);
    this.closeView();
    ignoreSecondTap();
  }

  view_open(_event: string, opened: View) {
    if (opened === this || !this._isActive) return;
    if (!ViewManager.isInMainUIView() && !ViewManager.isEquipView()) this.closeView();
  }
}

export const pendingEquipWindowOf = <A extends DesignPath>(address: A) =>
  withDesign(PendingEquipWindow, address);
