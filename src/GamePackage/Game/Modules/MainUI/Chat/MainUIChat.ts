import { binderOf, HomeDot, homeDot, ModelManager, ModuleId, ModuleUtil, RedManager } from "#game";
import { ChatChannel, type ChatMessage, MainMsgBoard } from "./MainMsgBoard";

declare global {
  interface Binders {
    MainUIChat: MainUIChat;
  }
  interface RedDots {
    M_CHAT: true;
  }
}

/** Of the messages that come within so many seconds the last is shown. */
const BURST = 0.5;

/** The strip above the page bar: the world's newest word, and the way into the chat. */
export class MainUIChat extends binderOf("MainUI/MainUIChat") {
  private board?: MainMsgBoard;
  private _showMsgData?: ChatMessage;
  /** The message that waits for the burst to end. */
  private chatNewMsg?: ChatMessage;

  override _initOnce() {
    const { chatCom } = this.ui;
    this.board = new MainMsgBoard(chatCom);
    chatCom.addClickListener(() =>
      ModuleUtil.openModule(ModuleId.Chat, true, { curChannel: ChatChannel.World }),
    );
    RedManager.register("M_CHAT", homeDot(chatCom.ui.img_red, HomeDot.Page), ModuleId.Chat.id);
  }

  /** A record without a time holds the strip: no new message replaces it. */
  setShowChatType(record?: ChatMessage) {
    this._showMsgData = record;
  }

  /** The message, if the strip may show it. */
  checkMsg(message: ChatMessage) {
    return message.chatType === ChatChannel.System ? undefined : message;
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

  /** The sender of the shown message may be unwelcome now. */
  friend_AddOrDelete() {
    const shown = this._showMsgData;
    if (shown?.fromPlayer && !this.checkMsg(shown)) this.board?.clear();
  }
}
