import {
  binderOf,
  type ChatMessage,
  ChatTypeI,
  HomeDot,
  MainMsgBoard,
  ModelManager,
  ModuleId,
  ModuleUtil,
  RedManager,
  withHomeDotLimit,
} from "#game";

declare global {
  interface Binders {
    MainUIChat: MainUIChat;
  }
}

/** Of the messages that come within so many seconds the last is shown. */
const BURST = 0.5;

/** Behind the shown message waits another, in case its sender becomes unwelcome. */
const KEPT = 2;

/** The strip above the page bar: the world's newest word, and the way into the chat. */
export class MainUIChat extends binderOf("MainUI/MainUIChat") {
  private board?: MainMsgBoard;
  /** Whose words are shown. */
  private channel = ChatTypeI.World;
  private _showMsgData?: ChatMessage;
  /** The message that waits for the burst to end. */
  private chatNewMsg?: ChatMessage;

  override _initOnce() {
    const { chatCom } = this.ui;
    this.board = new MainMsgBoard(chatCom);
    this.showNewest();
    chatCom.addClickListener(() =>
      ModuleUtil.openModule(ModuleId.Chat, true, { curChannel: ChatTypeI.World }),
    );
    const { img_red } = chatCom.ui;
    RedManager.register("M_CHAT", withHomeDotLimit(img_red, HomeDot.Page), ModuleId.Chat.id);
    // What others wait for goes before all else that the home screen tells.
    RedManager.register("V_CHAT_AWAITED", {
      setVisible: (isAwaited) => void withHomeDotLimit(img_red, isAwaited ? HomeDot.Awaited : HomeDot.Page),
      get isDisposed() {
        return img_red.isDisposed;
      },
    });
  }

  /** Only words of the record's channel are shown, from its last on; without a record, the world's. */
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

  /** The message, if the strip may show it. */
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

  /** The sender of the shown message may be unwelcome now. */
  friend_AddOrDelete() {
    const shown = this._showMsgData;
    if (shown?.fromPlayer && !this.checkMsg(shown)) this.board?.removeSpeaker(shown.fromPlayer.playerId);
  }
}
