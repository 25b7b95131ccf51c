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

/** News that run across the screen, one after the other. During a fight in a window they wait. */
export class BroadcastView extends viewOf("Broadcast/BroadcastView") {
  override _rootDepth = LayerDepth.Message;
  protected override isOfTheBeginning = true;
  /** Units a second. */
  readonly walkSpeed = 150;
  private readonly _walkMsgs: { msg: string; data: ChatMessage | string }[] = [];
  private _temWalkMsgs: ChatMessage[] = [];
  private _walkCd = false;
  private stop?: () => void;

  BoradWalk_AddMsg(_event: string, text: string) {
    this.queue(text, text);
  }

  update_chat_runMonkeyMsg(_event: string, message: ChatMessage) {
    if (ViewManager.isInBattleView()) this._temWalkMsgs.push(message);
    else this.queue(message.content ?? "", message);
  }

  chat_playNextHorseMsg() {
    const held = this._temWalkMsgs;
    this._temWalkMsgs = [];
    for (const message of held) this.queue(message.content ?? "", message);
  }

  view_change() {
    if (!ViewManager.isInBattleView()) this.chat_playNextHorseMsg();
  }

  override _exit() {
    this.stop?.();
    this._walkMsgs.length = 0;
  }

  override _initUI() {
    // Taps go through the line, but for what it names.
    const { msgLabel } = this.ui.$walkView.ui;
    msgLabel.hits = (x, y) => msgLabel.linkAt(x, y) !== undefined;
  }

  private queue(msg: string, data: ChatMessage | string) {
    this._walkMsgs.push({ msg, data });
    if (this._walkCd || AgentConfiger.isAudit()) return;
    this._walkCd = true;
    this.walk();
  }

  private walk() {
    const next = this._walkMsgs.shift();
    this.turn({ showCtrl: next ? "shown" : "hidden" });
    if (!next) {
      this._walkCd = false;
      return;
    }
    const bar = this.ui.$walkView;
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
