import { type View, ViewManager } from "#core";
import { runAsTap } from "#engine";
import { RPCReq } from "#net";

type Price = readonly { type: number; code: number; amount: number | string }[];

/**
 * What a screen takes from the player for what it does. Nobody pays what he hasn't read: a price that has changed since it
 * was drawn, as at midnight or by a late answer, is only shown, and none is paid while an answer may change it.
 */
export class PriceGuard {
  private read = "";
  private isAwaiting = false;

  /** `draw` shows the price of now, with all that changes with it, and answers it. */
  constructor(
    private readonly screen: View,
    private readonly draw: () => Price,
  ) {}

  show() {
    this.read = this.draw()
      .map(({ type, code, amount }) => `${type}_${code}_${amount}`)
      .join();
    // A screen may have come without the answer to what was ordered before it.
    RPCReq.pendingTapReplies?.then(this.screen.whileOpen(() => this.show()));
  }

  /** For the tap that pays. If it must wait for an answer, the player is told so. */
  pay(callback: () => void) {
    const { read } = this;
    const answers = RPCReq.pendingTapReplies;
    if (!answers) return this.payIf(read, callback);
    if (this.isAwaiting) return;
    this.isAwaiting = true;
    ViewManager.loadingSign.expect(this.screen);
    const answered = () => {
      this.isAwaiting = false;
      ViewManager.loadingSign.forget(this.screen);
      runAsTap(() => this.payIf(read, callback));
    };
    answers.then(this.screen.whileOpen(answered));
  }

  private payIf(read: string, callback: () => void) {
    this.show();
    if (this.read === read) callback();
  }
}
