import { BaseModel, LayerDepth, ViewManager, viewOf } from "#core";
import { tweenValue } from "#engine";
import { type ChatMessage, ChatTextCell } from "#game";
import { AgentConfiger } from "#login";

declare global {
  interface EventNames {
    /** Shows a plain text in the news ticker. */
    BoradWalk_AddMsg: [text: string];
    /** Makes the news ticker show the news that had to wait while a window was open. */
    chat_playNextHorseMsg: [];
  }
  interface Models {
    BroadcastModel: BroadcastModel;
  }
}

export class BroadcastModel extends BaseModel {}

interface TickerText {
  msg: string;
  data: ChatMessage | string;
}

const MAX_POSTPONED = 3;

/** The open chat counts as a window, because it shows the news itself. */
const isAtHome = () => ViewManager.isInMainUIView() && !ViewManager.isShow("ChatView");

/**
 * The news ticker on the home screen. While a window is open, only plain notices are shown, and the latest news texts
 * wait until the window closes.
 */
export class BroadcastView extends viewOf("Broadcast/BroadcastView") {
  override _rootDepth = LayerDepth.Message;
  protected override needsNoLazyPages = true;
  /** Pixels per second. */
  readonly walkSpeed = 150;
  private _walkMsgs: TickerText[] = [];
  private _temWalkMsgs: ChatMessage[] = [];
  private _walkCd = false;
  private current?: TickerText;
  /** By an opening window. `x`: where the text was. */
  private interrupted?: Pick<TickerText, "data"> & { x: number };
  private stop?: () => void;

  BoradWalk_AddMsg(_event: string, text: string) {
    this.queue(text, text);
  }

  update_chat_runMonkeyMsg(_event: string, message: ChatMessage) {
    if (isAtHome()) this.queue(message.content ?? "", message);
    else this.postpone(message);
  }

  chat_playNextHorseMsg() {
    const postponed = this._temWalkMsgs;
    this._temWalkMsgs = [];
    for (const message of postponed) this.queue(message.content ?? "", message);
  }

  view_change() {
    if (isAtHome()) this.chat_playNextHorseMsg();
    else this.interruptNews();
  }

  /** Opening or closing the chat doesn't trigger `view_change`. */
  view_open() {
    this.view_change();
  }

  view_close() {
    this.view_change();
  }

  private postpone(...news: ChatMessage[]) {
    this._temWalkMsgs = [...this._temWalkMsgs, ...news].slice(-MAX_POSTPONED);
  }

  private interruptNews() {
    const lines = [this.current ?? [], this._walkMsgs].flat();
    const news = lines.flatMap(({ data }) => (typeof data === "string" ? [] : data));
    if (news.length === 0) return;
    this.postpone(...news);
    this._walkMsgs = this._walkMsgs.filter(({ data }) => typeof data === "string");
    if (!this.current || typeof this.current.data === "string") return;
    this.interrupted = { data: this.current.data, x: this.ui.$walkView.ui.msgLabel.x };
    this.stop?.();
    this.walk();
  }

  override _exit() {
    this.stop?.();
    this._walkMsgs.length = 0;
  }

  override _initUI() {
    // Taps pass through, except on links.
    const { msgLabel } = this.ui.$walkView.ui;
    msgLabel.containsPoint = (x, y) => msgLabel.linkAt(x, y) !== undefined;
  }

  private queue(msg: string, data: ChatMessage | string) {
    this._walkMsgs.push({ msg, data });
    if (this._walkCd || AgentConfiger.isAudit()) return;
    this._walkCd = true;
    this.walk();
  }

  private walk() {
    const next = this._walkMsgs.shift();
    this.current = next;
    this.setPages({ showCtrl: next ? "shown" : "hidden" });
    if (!next) {
      this._walkCd = false;
      return;
    }
    const bar = this.ui.$walkView;
    const { msgLabel } = bar.ui;
    const message = typeof next.data === "string" ? false : next.data;
    new ChatTextCell(msgLabel, 0, { hasSmallEmojis: true }).setText(
      next.msg.replaceAll("\n", "").replaceAll("\t", " "),
      message,
    );
    this.fit();
    const { textWidth } = msgLabel;
    const { interrupted } = this;
    const start = interrupted?.data === next.data ? interrupted.x : bar.width - 20;
    this.stop = tweenValue(start, -textWidth, (start + 20 + textWidth) / this.walkSpeed, {
      onStep: (x) => {
        msgLabel.x = x;
        this.fit();
      },
      onEnd: () => this.walk(),
      ease: "linear",
    });
  }

  /** The ticker covers the home screen's chat preview, whose width depends on the page. */
  private fit() {
    const home = ViewManager.getView("MainUIView");
    if (home) this.ui.$walkView.width = home.ui.mainBottom.ui.MainUIChat.width;
  }
}
