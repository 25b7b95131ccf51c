import {
  binderOf,
  type ChatMessage,
  ChatTypeI,
  HomeDot,
  ModelManager,
  ModuleId,
  ModuleUtil,
  RedManager,
  withHomeDotLimit,
} from "#game";
import { MainMsgBoard } from "../Chat/MainMsgBoard";

declare global {
  interface Binders {
    MainUIChat: MainUIChat;
  }
}

/** Seconds. Of all messages within this time, only the last is shown. */
const BURST = 0.5;

/** If the player blocks the sender of the newest message, the one before is shown. */
const KEPT = 2;

/** The strip above the bottom bar with a channel's newest message. */
export class MainUIChat extends binderOf("MainUI/MainUIChat") {
  private board?: MainMsgBoard;
  private channel = ChatTypeI.World;
  private _showMsgData?: ChatMessage;
  /** The last message of a burst. */
  private chatNewMsg?: ChatMessage;

  override _initOnce() {
    const { chatCom } = this.ui;
    this.board = new MainMsgBoard(chatCom);
    this.showNewest();
    chatCom.addClickListener(() => ModuleUtil.openModule(ModuleId.Chat, true, { curChannel: this.channel }));
    const { img_red } = chatCom.ui;
    RedManager.register("M_CHAT", withHomeDotLimit(img_red, HomeDot.Page), ModuleId.Chat.id);
    // This dot comes first if another player waits for a reply.
    RedManager.register("V_CHAT_AWAITED", {
      setVisible: (isAwaited) => void withHomeDotLimit(img_red, isAwaited ? HomeDot.Awaited : HomeDot.Page),
      get isDisposed() {
        return img_red.isDisposed;
      },
    });
  }

  setShowChatType(record?: ChatMessage) {
    this.channel = record?.chatType ?? ChatTypeI.World;
    this.board?.setShowType(record?.chatType);
    this._showMsgData = undefined;
    this.showNewest();
  }

  private showNewest() {
    const messages = ModelManager.ChatModel.listOf(this.channel).filter((message) => this.checkMsg(message));
    for (const message of messages.slice(-KEPT)) this.checkAndSetMsg(message);
  }

  chat_showChannel(_event: string, chatType?: ChatTypeI) {
    this.setShowChatType(chatType ? { chatType } : undefined);
  }

  checkMsg(message: ChatMessage) {
    if (message.chatType !== this.channel) return;
    return ModelManager.ChatModel.isBlocked(message) ? undefined : message;
  }

  checkAndSetMsg(message: ChatMessage) {
    if (!this.checkMsg(message)) return;
    this._showMsgData = message;
    this.board?.onNewMsg1(message);
  }

  addNewMsg(message: ChatMessage) {
    message.receiveMs ??= ModelManager.ServerTimeModel.getServerTimeMS();
    const shown = this._showMsgData;
    if (!shown || message.receiveMs > (shown.receiveMs ?? Number.POSITIVE_INFINITY))
      this.checkAndSetMsg(message);
  }

  chat_newMsg(_event: string, message: ChatMessage) {
    if (!this.checkMsg(message)) return;
    if (!this.chatNewMsg) this.scheduleOnce(() => this.endBurst(), BURST);
    this.chatNewMsg = message;
  }

  private endBurst() {
    if (this.chatNewMsg) this.addNewMsg(this.chatNewMsg);
    this.chatNewMsg = undefined;
  }

  friend_AddOrDelete() {
    this.board?.removeBlocked();
  }
}
