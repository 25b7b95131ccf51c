import { binderOf, type ChatMessage, ChatTypeI, ModelManager, ModuleId, ModuleUtil, RedManager } from "#game";
import { MainMsgBoard } from "../../Chat/MainMsgBoard";

/** Seconds for which new messages are collected; then only the last is shown. */
const BURST = 0.5;

export class BottomChatView extends binderOf("SceneBoss/ChatStrip") {
  /** For messages of any channel. */
  onNewMsg?: (message: ChatMessage) => void;
  private board?: MainMsgBoard;
  private shown?: ChatMessage;
  private isWaiting = false;

  override _initUI() {
    const { chatCom } = this.ui;
    this.board = new MainMsgBoard(chatCom);
    this.board.setShowType(ChatTypeI.SceneBoss);
    this.showNewest();
    chatCom.addClickListener(() =>
      ModuleUtil.openModule(ModuleId.Chat, true, { curChannel: ChatTypeI.SceneBoss }),
    );
    RedManager.register("M_CHAT", chatCom.ui.img_red, ModuleId.Chat.id);
  }

  chat_newMsg(_event: string, message: ChatMessage) {
    this.onNewMsg?.(message);
  }

  /** Unlike `chat_newMsg`, also called for older messages. */
  update_chat_addMsg(_event: string, channel: ChatTypeI) {
    if (channel !== ChatTypeI.SceneBoss || this.isWaiting) return;
    this.isWaiting = true;
    this.scheduleOnce(() => this.showNewest(), BURST);
  }

  /** Before the player has entered the valley, the messages may still be those of the previous one. */
  private showNewest() {
    this.isWaiting = false;
    if (!ModelManager.SceneBossMainModel.sceneModel.isInValley) return;
    const { ChatModel } = ModelManager;
    this.showIfNewer(
      ChatModel.listOf(ChatTypeI.SceneBoss).findLast((message) => !ChatModel.isBlocked(message)),
    );
  }

  private showIfNewer(message?: ChatMessage) {
    if (!message) return;
    message.receiveMs ??= ModelManager.ServerTimeModel.getServerTimeMS();
    if (this.shown && message.receiveMs <= (this.shown.receiveMs ?? 0)) return;
    this.shown = message;
    this.board?.onNewMsg1(message);
  }

  friend_AddOrDelete() {
    this.board?.removeBlocked();
  }
}
