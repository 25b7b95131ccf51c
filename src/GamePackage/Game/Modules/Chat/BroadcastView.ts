import { BaseModel, LayerDepth, ViewManager, viewOf } from "#core";
import { tweenValue } from "#engine";
import { type ChatMessage, ChatTextCell } from "#game";
import { AgentConfiger } from "#login";

declare global {
  interface EventNames {
    /** A plain line to run across the screen. */
    BoradWalk_AddMsg: [text: string];
    /** No fight is in front any more. */
    chat_playNextHorseMsg: [];
  }
  interface Models {
    BroadcastModel: BroadcastModel;
  }
}

export class BroadcastModel extends BaseModel {}

interface Line {
  msg: string;
  data: ChatMessage | string;
}

/** So many news wait while the player is busy. */
const HELD = 3;

/** Whoever has the chat open reads the news there. */
const isAtHome = () => ViewManager.isInMainUIView() && !ViewManager.isShow("ChatView");

/** News that run across the home screen, one after the other. Over a window only notices do; the latest news wait. */
export class BroadcastView extends viewOf("Broadcast/BroadcastView") {
  override _rootDepth = LayerDepth.Message;
  protected override needsNoLazyPages = true;
  /** Units a second. */
  readonly walkSpeed = 150;
  private _walkMsgs: Line[] = [];
  private _temWalkMsgs: ChatMessage[] = [];
  private _walkCd = false;
  private passing?: Line;
  private stop?: () => void;

  BoradWalk_AddMsg(_event: string, text: string) {
    this.queue(text, text);
  }

  update_chat_runMonkeyMsg(_event: string, message: ChatMessage) {
    if (isAtHome()) this.queue(message.content ?? "", message);
    else this.hold(message);
  }

  chat_playNextHorseMsg() {
    const held = this._temWalkMsgs;
    this._temWalkMsgs = [];
    for (const message of held) this.queue(message.content ?? "", message);
  }

  view_change() {
    if (isAtHome()) this.chat_playNextHorseMsg();
    else this.makeRoom();
  }

  /** The chat comes and goes without a change of windows. */
  view_open() {
    this.view_change();
  }

  view_close() {
    this.view_change();
  }

  private hold(...news: ChatMessage[]) {
    this._temWalkMsgs = [...this._temWalkMsgs, ...news].slice(-HELD);
  }

  /** A window has opened below the line. */
  private makeRoom() {
    const lines = [this.passing ?? [], this._walkMsgs].flat();
    const news = lines.flatMap(({ data }) => (typeof data === "string" ? [] : data));
    if (news.length === 0) return;
    this.hold(...news);
    this._walkMsgs = this._walkMsgs.filter(({ data }) => typeof data === "string");
    if (typeof this.passing?.data === "string") return;
    this.stop?.();
    this.walk();
  }

  override _exit() {
    this.stop?.();
    this._walkMsgs.length = 0;
  }

  override _initUI() {
    // Taps go through the line, but for what it names.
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
    this.passing = next;
    this.setPages({ showCtrl: next ? "shown" : "hidden" });
    if (!next) {
      this._walkCd = false;
      return;
    }
    const bar = this.ui.$walkView;
    // As wide as the chat, which they cover meanwhile.
    const home = ViewManager.getView("MainUIView");
    if (home) bar.width = home.ui.mainBottom.ui.MainUIChat.width;
    const { msgLabel } = bar.ui;
    const message = typeof next.data === "string" ? false : next.data;
    new ChatTextCell(msgLabel, 1).setText(next.msg.replace("\n", "").replace("\t", " "), message);
    const { textWidth } = msgLabel;
    const [start, end] = [bar.width - 20, -textWidth];
    this.stop = tweenValue(start, end, (textWidth + bar.width) / this.walkSpeed, {
      onStep: (x) => {
        msgLabel.x = x;
      },
      onEnd: () => this.walk(),
      ease: "linear",
    });
  }
}
