import { type View, ViewManager } from "#core";
import { continueTap, currentTap } from "#engine";
import { RPCReq } from "#net";

type Price = readonly { type: number; code: number; amount: number | string }[];

export function afterPendingOrders(callback: () => void) {
  const { pendingTapReplies: replies } = RPCReq;
  if (!replies) return callback();
  const tap = currentTap();
  ViewManager.buttonSpinners.waitFor(replies);
  void replies.then(() => continueTap(tap, callback));
}

/**
 * Players only pay a price that they have seen. If the price has changed since it was drawn, for example at midnight or
 * through a late reply, a tap only shows the new price. While a pending reply may change the price, nothing is paid.
 */
export class ShownPriceGuard {
  private shownPrice = "";
  private isAwaiting = false;

  /** `draw` updates the displayed price and everything that depends on it. */
  constructor(
    private readonly screen: View,
    private readonly draw: () => Price,
  ) {}

  show() {
    this.shownPrice = this.draw()
      .map(({ type, code, amount }) => `${type}_${code}_${amount}`)
      .join();
    // The screen may have opened before pending replies arrived, which may change the price.
    RPCReq.pendingTapReplies?.then(this.screen.whileOpen(() => this.show()));
  }

  /**
   * In a window that stays open, `callback` must use `RPCReq.purchase` if the price can stay the same: otherwise the
   * second of two quick taps would pay again.
   */
  pay(callback: () => void) {
    const { shownPrice } = this;
    if (this.isAwaiting) return;
    this.isAwaiting = true;
    const payNow = this.screen.whileOpen(() => this.payIf(shownPrice, callback));
    afterPendingOrders(() => {
      this.isAwaiting = false;
      payNow();
    });
  }

  private payIf(shownPrice: string, callback: () => void) {
    this.show();
    if (this.shownPrice === shownPrice) callback();
  }
}
