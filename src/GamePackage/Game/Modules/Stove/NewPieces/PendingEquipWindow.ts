import { ignoreSecondTap, LayerDepth, type View, ViewManager, withDesign } from "#core";
import { Clock } from "#engine";
import { ModelManager, Window } from "#game";
import type { DesignPath, UIObject } from "#uikit";

/**
 * Players tap quickly on the furnace, and may hit the window by mistake. After this many seconds without a tap, a tap
 * counts as meant for the window: `toDecide` on its buttons, `toLeave` beside it, which closes it. Taps beside it are
 * also ignored in the first `toLeave` seconds after it has opened.
 */
const PAUSE = { toDecide: 0.25, toLeave: 0.6 };
/** After the question about a replaced piece, a tap within this many seconds is a double tap, not the answer. */
const DOUBLE_TAP = 0.4;

/** Here the player decides about new equipment. Closing only hides these windows, because they are opened often. */
export class PendingEquipWindow extends Window {
  override _rootDepth = LayerDepth.PopWindow;
  override _closeViewType = 1 as const;
  /** Players who make pieces quickly also decide quickly; `PAUSE` is enough. */
  protected override touchBlockSeconds = 0;
  protected override ignoresPendingReplies = true;
  protected readonly model = ModelManager.EquipModel;
  /** About a replaced piece, in seconds. */
  protected askedAt = Number.NEGATIVE_INFINITY;
  private openedAt = 0;

  override _initEvent() {
    this.view!.node.takesStrayTaps = true;
    this.openedAt = Clock.now();
    this._closeBtn?.addClickListener(() => this.closeUndecided());
  }

  override _onUIShowAgain(args: this["_args"]) {
    this._args = args;
    this.openedAt = Clock.now();
    this.playOpeningAnimation();
  }

  override onBgCloseView() {
    // Always call `isStrayTap`, even if the window is too new to be closed: it also records that the player is still
    // tapping the furnace.
    const isStray = this.isStrayTap(PAUSE.toLeave);
    if (!isStray && Clock.now() - this.openedAt >= PAUSE.toLeave) this.closeUndecided();
  }

  protected onDecision(button: UIObject, decide: () => void) {
    button.addClickListener(() => {
      const isMeant = Clock.now() - this.askedAt >= DOUBLE_TAP;
      if (isMeant && !this.isStrayTap(PAUSE.toDecide)) decide();
    });
  }

  private isStrayTap(pause: number) {
    return ModelManager.StoveModel.taps.isStrayTap(this.openedAt, pause);
  }

  /** Also ends automatic refining if it is on hold. */
  private closeUndecided() {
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
