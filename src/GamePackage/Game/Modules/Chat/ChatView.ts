import { LayerDepth, StringUtil, type View, ViewManager } from "#core";
import { monotonicNow, tweenValue } from "#engine";
import {
  BanTextUtil,
  BindManager,
  type ChatMessage,
  ChatTypeI,
  DynamicConfigData,
  deleteWholeEmoji,
  ErrorCode,
  GlobalUtil,
  isBlank,
  MAX_CHAT_TEXT_LENGTH,
  ModelManager,
  ModuleId,
  ModuleUtil,
  RedManager,
  RollTips,
  readChatText,
  StatType,
  StringFilterUtil,
  windowOf,
} from "#game";
import { SDKUtil } from "#login";
import { KitEvent, type Part } from "#uikit";
import type { ChatPlayer } from "./ChatHistory";
import type { PrivateTab } from "./ChatModel";
import { channelNames } from "./channelNames";
import { type ChatRow, designOf, drawRow } from "./chatRows";
import { PrivateChatType } from "./PrivateChatType";
import { isSharing, type PendingShare, postFunctionFor } from "./pendingShare";

declare global {
  interface EventNames {
    close_chatview: [];
  }
}

/** A message shows its time if it is at least this much newer than the last one that does. */
const SHOW_TIME_AFTER_MS = 60_000;
const UPDATE_DELAY = 0.2;
const MAX_SHOWN_COUNT = 99;
const POWER_SAVING_VIEW = "PowerSavingView";
const FIRST_STICKER = 300;
/** Seconds after the keyboard has closed in which a tap may still be the one that closed it. */
const KEYBOARD_CLOSE_TIME = 0.3;
/**
 * The chat closes for a window that opens this soon after a touch, because the touch has probably opened it. Long
 * enough for a slow connection.
 */
const OPENED_BY_TOUCH_MS = 5000;

/**
 * The panel's normal height, the space below it for keyboard or emoji, and the space above it when it is enlarged, in
 * pixels. `rises`: seconds of the animation.
 */
const SHEET = { usual: 648, below: 448, top: 200, rises: 0.18 };
/** Pixels above and below the messages. `partnerName`: more space for the partner's name. */
const MESSAGE_LIST = { top: 30, partnerName: 72, foot: 102 };

export class ChatView extends windowOf("Chat/ChatView") {
  /** `text`: what the input field contains at first. */
  declare _args: PendingShare & { curChannel?: ChatTypeI; privateChatTab?: PrivateTab; text?: string };
  override _rootDepth = LayerDepth.WindowUI;
  protected override isReplacedByNext = false;
  private readonly model = ModelManager.ChatModel;
  private _channelId = ChatTypeI.World;
  /** The open page of the private messages. */
  private chatMini: PrivateTab = { tabIndex: PrivateChatType.k_history };
  private chatList: ChatMessage[] = [];
  private isListOutdated = false;
  /** Messages with a higher id are neither in the list nor counted on the button for new ones. */
  private lastCountedId = 0;
  private pending: PendingShare = {};
  /** Whether the keyboard is open, or has only just closed. */
  private isTyping = false;
  /** Whether the chat closes for another screen. */
  private isInterrupted = false;
  /**
   * When the last touch began; `-Infinity` if it was on the input field, a button beside it or the emoji panel, which
   * open no window.
   */
  private touchedAt = Number.NEGATIVE_INFINITY;
  private stopRising?: () => void;

  private get sheet() {
    return this.ui.sheet.ui;
  }
  private get messageList() {
    return BindManager.bindChatNewsComponent(this.sheet.msgCom);
  }
  private get privateChat() {
    return BindManager.bindPrivateChatView(this.sheet.privateChatItem);
  }
  private get input() {
    return BindManager.bindTextInput(this.sheet.msgInput);
  }

  override _initUI() {
    const { shareTeam, text } = this._args;
    if (text) this.model.setCurinputTextStr(text);
    const { curChannel, privateChatTab } = this.firstPage();
    this.pending = this._args;
    this.model.selectedDefaultChanelId = curChannel;
    StringFilterUtil.loadFilterData();
    this.bindButtons();
    this.bindInput();
    this.bindMessageList();
    BindManager.bindChatFaceView(this.ui.facePanel).addCloseFunc(() => this.showEmojiPanel(false));
    // While the player types, the emoji panel lies behind the keyboard, and is hidden a moment after the keyboard has
    // closed. A touch on the panel in this moment keeps it open.
    this.ui.facePanel.addEventListener(KitEvent.TouchBegin, () => this.setPages({ faceCtrl: "open" }));
    this.initChanneList(curChannel);
    this.privateChat.tryReqInfo();
    if (curChannel === ChatTypeI.PrivateChat)
      this.chat_private_chat_tab("", privateChatTab ?? { tabIndex: PrivateChatType.k_history });
    else this.selectChannel(curChannel);
    if (privateChatTab && shareTeam) this._sendMsg("");
    this.loadEventRanking();
    this.updateLayout(false);
  }

  override closeView() {
    this.isInterrupted ||= ViewManager.isLeavingAll;
    super.closeView();
  }

  override _exit() {
    this.stopRising?.();
    this.model.setCurrentOpenChannel(ChatTypeI.NotUse);
    this.model.setAtMeMsgInfoForFile();
    this.keepDraft();
  }

  /**
   * The page where another screen has interrupted the player's writing, or else the requested one. A requested private
   * conversation, something to share or a prepared text comes first.
   */
  private firstPage(): Pick<ChatView["_args"], "curChannel" | "privateChatTab"> & { curChannel: ChatTypeI } {
    const { curChannel = ChatTypeI.World, privateChatTab } = this._args;
    const { draft } = this.model;
    const isWanted = !privateChatTab && !isSharing(this._args) && !this.model.getCurinputTextStr();
    if (!draft || !isWanted || !this.channels.some(({ channelType }) => channelType === draft.channel))
      return { curChannel, privateChatTab };
    this.model.setCurinputTextStr(draft.text);
    return { curChannel: draft.channel, privateChatTab: draft.tab };
  }

  private keepDraft() {
    const { model, _channelId: channel, chatMini: tab } = this;
    const text = model.getCurinputTextStr();
    const isKept = this.isInterrupted && text && !isSharing(this.pending);
    model.draft = isKept ? { text, channel, tab } : undefined;
    model.setCurinputTextStr("");
  }

  private bindButtons() {
    const { btn_back, btn_height, btn_newMsg, btn_openEmoji, btn_jionguild, sendBtn } = this.sheet;
    this.ui.closeButton.addClickListener(() => this.isTyping || this.closeView());
    btn_back.addClickListener(() => this.closeView());
    btn_height.addClickListener(() => {
      this.setPages({ heightCtrl: btn_height.selected ? "tall" : "usual" });
      this.updateLayout();
    });
    btn_newMsg.addClickListener(() => this.readNewest());
    btn_openEmoji.addSingleTapListener(() => this.showEmojiPanel(this.pageOf("faceCtrl") === "closed"));
    btn_jionguild.addClickListener(() => ModuleUtil.openModule(ModuleId.Guild, true));
    sendBtn.addSingleTapListener(() => this.sendTyped());
    for (const part of [this.sheet.msgInput, sendBtn, btn_openEmoji, this.ui.facePanel])
      part.addEventListener(KitEvent.TouchBegin, () => (this.touchedAt = Number.NEGATIVE_INFINITY));
  }

  // Channels

  private get channels() {
    const { chanelList } = this.model;
    if (this._args.curChannel !== ChatTypeI.SceneBoss) return chanelList;
    const desc = channelNames[ChatTypeI.SceneBoss]?.() ?? "";
    const [icon, iconDown] = ["ui://Chat/channel_boss", "ui://Chat/channelOpen_boss"];
    return [...chanelList, { channelType: ChatTypeI.SceneBoss, desc, icon, iconDown }];
  }

  private initChanneList(first: ChatTypeI) {
    const { channelList } = this.sheet;
    const shown = SDKUtil.isVerifyApp() ? this.channels.slice(0, 1) : this.channels;
    channelList.fill(shown, (tag, { channelType, desc, icon, iconDown }) => {
      tag.ui.title.text = tag.ui.titleDown.text = desc;
      tag.ui.icon.url = icon;
      tag.ui.iconDown.url = iconDown;
      RedManager.register(this.model.chanelInfo[channelType]?.red, tag.ui.img_red);
      tag.addClickListener(() => this.tapChannel(channelType));
    });
    channelList.selectedIndex = Math.max(
      0,
      shown.findIndex(({ channelType }) => channelType === first),
    );
  }

  private tapChannel(channel: ChatTypeI) {
    if (channel === ChatTypeI.PrivateChat)
      this.chat_private_chat_tab("", { tabIndex: PrivateChatType.k_history });
    else this.selectChannel(channel);
  }

  private selectChannel(channel: ChatTypeI) {
    const isPrivate = channel === ChatTypeI.PrivateChat;
    this._channelId = channel;
    this.model.setCurChannelId(channel);
    this.model.setCurrentOpenChannel(channel);
    this.model.openPartner = (isPrivate && this.chatMini.playerId) || 0;
    if (!isPrivate) this.model.setServerIdAndPlayerId();
    this.ui.sheet.setPages({ c3: isPrivate ? "letters" : "talk" });
    if (channel === ChatTypeI.Guild && !this.hasGuild) this.model.clearCuildIChat();
    this.showInputOrReason();
    this.placeMessageList();
    this.readNewest();
  }

  private get hasGuild() {
    return ModelManager.GuildModel.guildHave;
  }

  private showInputOrReason() {
    const { chat_openCondition, guild_tips36 } = DynamicConfigData.Desc;
    const [isOpen, tip = ""] = this.model.getChannelIsOpen(this._channelId);
    const isChoosing =
      this._channelId === ChatTypeI.PrivateChat && this.chatMini.tabIndex !== PrivateChatType.k_chat_content;
    const isReadOnly = this.model.checkNotChat(this._channelId) || SDKUtil.isVerifyApp();
    const choosePage = () => {
      if (isReadOnly || isChoosing) return "none";
      if (!isOpen) return "locked";
      return this._channelId === ChatTypeI.Guild && !this.hasGuild ? "guild" : "input";
    };
    const page = choosePage();
    this.ui.sheet.setPages({ c2: page });
    // A sticker is sent at once, and would go to the last conversation or to a channel that refuses it.
    if (page !== "input" && this.pageOf("faceCtrl") === "open") this.showEmojiPanel(false);
    this.sheet.showLabel1.text = isOpen ? guild_tips36 : StringUtil.format(chat_openCondition, tip);
  }

  guild_change() {
    if (this._channelId !== ChatTypeI.Guild) return;
    this.showInputOrReason();
    if (!this.hasGuild) this.readNewest();
  }

  chat_private_chat_tab(_event: string, tab: PrivateTab) {
    if (tab.tabIndex > PrivateChatType.k_chat_content) return;
    this.chatMini = tab;
    const { channelList } = this.sheet;
    channelList.selectedIndex = this.channels.findIndex(
      ({ channelType }) => channelType === ChatTypeI.PrivateChat,
    );
    if (tab.tabIndex === PrivateChatType.k_chat_content)
      this.model.setServerIdAndPlayerId(tab.playerId, tab.serverId, tab.name);
    this.privateChat.setSelectTab(tab);
    this.selectChannel(ChatTypeI.PrivateChat);
  }

  update_chatClientPrivte(_event: string, { name, serverId, playerId }: Partial<ChatPlayer>) {
    this.chat_private_chat_tab("", { tabIndex: PrivateChatType.k_chat_content, name, serverId, playerId });
  }

  chat_private_chat_msg_update() {
    if (this._channelId === ChatTypeI.PrivateChat) this.readNewest();
  }

  // Messages

  private bindMessageList() {
    this.messageList.setItemProvider((row) => `ui://Chat/${designOf(row)}`);
    this.messageList.setItemRenderer((row, component) => drawRow(row, component));
    this.messageList.onAtEnd(() => {
      if (this.isListOutdated) this.readNewest();
    });
  }

  update_chatInfo() {
    const update = this.whileOpen(() => this.updateChatData());
    GlobalUtil.delayCallOnce("ChatView_ListUpdate", update, this, UPDATE_DELAY);
  }

  /** While the player is reading older messages, only a button with the number of new ones appears. */
  private updateChatData() {
    if (this._channelId === ChatTypeI.PrivateChat) this.privateChat.refreshHistory();
    if (!this.messageList.isReadingOlder) return this.readNewest();
    const { chatView_str23, chatView_str24 } = DynamicConfigData.Desc;
    this.isListOutdated = true;
    for (const { msgId = 0 } of this.getChatData())
      if (msgId > this.lastCountedId) this.model.setChatCountNum();
    this.lastCountedId = this.model.getMsgId();
    const count = this.model.getChatCountNum();
    this.sheet.btn_newMsg.visible = count > 0;
    this.sheet.btn_newMsg.text =
      count >= MAX_SHOWN_COUNT ? chatView_str23 : StringUtil.format(chatView_str24, count);
  }

  /** Also scrolls to the end of the list. */
  private readNewest() {
    this.model.setChatCountNumZero();
    this.lastCountedId = this.model.getMsgId();
    this.isListOutdated = false;
    this.sheet.btn_newMsg.visible = false;
    this.chatList = this.getChatData();
    this.messageList.setData(
      this.chatList.flatMap((message): ChatRow[] => {
        const time = message.timeContent;
        return time && (message.receiveMs ?? 0) > 0 ? [{ time }, message] : [message];
      }),
    );
    const isChoosing = this._channelId === ChatTypeI.PrivateChat && !this.chatMini.playerId;
    this.ui.sheet.setPages({ dataCtrl: this.chatList.length > 0 || isChoosing ? "some" : "none" });
    // The empty list of conversations or friends has its own picture.
    this.sheet.hills.visible = !isChoosing || !this.privateChat.ui.nobody.visible;
  }

  /** Oldest first. Also sets the times that are shown above the messages. */
  private getChatData() {
    const { model } = this;
    const messages = model
      .listOf(this._channelId, this.chatMini.playerId)
      .filter((message) => !model.isBlocked(message));
    let last = Number.NEGATIVE_INFINITY;
    for (const message of this.model.sortMsg(messages)) {
      const { receiveMs = 0 } = message;
      if (!message.timeContent && receiveMs - last < SHOW_TIME_AFTER_MS) continue;
      message.timeContent = this.model.getChatTime(receiveMs);
      last = receiveMs;
    }
    return messages;
  }

  friend_AddOrDelete() {
    this.readNewest();
  }

  /** The senders' ranks are shown beside their names. */
  private loadEventRanking() {
    const type = this.model.getCurRankType(true);
    if (!type) return;
    const show = () => this._channelId === ChatTypeI.World || this.readNewest();
    ModelManager.RankModel.reqGetRankData(type, this.whileOpen(show));
  }

  msg_send_Failed(_event: string, msgId: number) {
    const button = (this.messageList.rowOf(msgId) as Part<"Chat/com_chatRight"> | null)?.getChild(
      "btn_reSend",
    );
    if (button) button.visible = Boolean(this.model.timeMsgIdMap[msgId]);
  }

  // Writing

  private bindInput() {
    const { input, model } = this;
    input.setMaxLength(MAX_CHAT_TEXT_LENGTH);
    input.setEnterExit(true);
    input.setMarkupConverter((text) => readChatText(text, {}, { hasSmallEmojis: true }).markup);
    input.setText(model.getCurinputTextStr());
    input.onChanged((text) => {
      const whole = deleteWholeEmoji(model.getCurinputTextStr(), text);
      if (whole === text) this.keepTyped(text);
      else this.type(whole);
    });
    input.onEnter(() => this.sendTyped());
    input.onInputBegin(() => {
      this.isTyping = true;
      this.updateLayout();
    });
    input.onInputEnd(() => {
      const settle = () => {
        this.isTyping = false;
        this.updateLayout();
      };
      this.scheduleOnce(settle, KEYBOARD_CLOSE_TIME);
    });
  }

  private keepTyped(text: string) {
    this.model.setCurinputTextStr(text);
    if (text === "") this.model.setCurAtMsgStr();
  }

  private type(text: string) {
    this.input.setText(text);
    this.keepTyped(text);
  }

  private mayWrite(why = DynamicConfigData.Desc.chat_openCondition) {
    const [isOpen, tip = ""] = this.model.getChannelIsOpen(this._channelId);
    if (isOpen) return true;
    RollTips.show(StringUtil.format(why, tip));
    this.type("");
    return false;
  }

  private sendTyped() {
    const { model, _channelId: channel } = this;
    const { chat_str1, chat_need_rename3, chat_noInput } = DynamicConfigData.Desc;
    if (!this.mayWrite()) return;
    const minPayment = model.getChannelBuyLimit(channel);
    if (minPayment && ModelManager.PlayerModel.getStatByType(StatType.ChargeRmbReal) * 0.01 < minPayment)
      return RollTips.show(StringUtil.format(chat_str1, minPayment));
    if (model.getChannelCountTimeTag(channel))
      return RollTips.show(model.getChannelCountTime(channel) + chat_need_rename3);
    if (model.isBanned()) return;
    const typed = model.getCurinputTextStr();
    if (isBlank(typed)) return RollTips.show(chat_noInput);
    const send = this.createSendFunction();
    this.type("");
    BanTextUtil.filterStringAsync(typed.trim(), send);
  }

  update_chatFace(_event: string, emojiId: number) {
    if (!this.mayWrite("%s")) return;
    const mark = `{/${emojiId}}`;
    // Don't send a muted player's sticker: if the chat was opened to share something, the failed attempt would discard
    // that.
    if (emojiId >= FIRST_STICKER) return void (this.model.isBanned() || this._sendMsg(mark));
    const text = this.model.getCurinputTextStr() + mark;
    if ([...text].length <= MAX_CHAT_TEXT_LENGTH) this.type(text);
    else RollTips.showError({ repError: ErrorCode.Chat_MsgTooLong });
  }

  _sendMsg(text: string) {
    this.createSendFunction()(text);
  }

  /**
   * Returns a function that sends a text to the channel and partner selected now. For a typed text it is called after
   * the check for forbidden words, when the player may have selected others. If the chat was opened to share something,
   * the first function returned sends that instead.
   */
  private createSendFunction(): (text: string) => void {
    const { model, _channelId: channel, pending } = this;
    const [playerId, serverId] = model.getServerIdAndPlayerId();
    this.pending = {};
    // So that the player sees their own message appear.
    this.readNewest();
    return (
      postFunctionFor(pending, playerId, channel, serverId) ??
      ((text) => model.sendMsg(playerId, channel, text, serverId))
    );
  }

  // Size and position

  private showEmojiPanel(isOpen: boolean) {
    this.isTyping = false;
    this.setPages({ faceCtrl: isOpen ? "open" : "closed" });
    this.updateLayout();
  }

  chatFaceViewClose_evet() {
    this.setPages({ faceCtrl: "closed" });
  }

  private updateLayout(isMoving = true) {
    const { sheet, facePanel } = this.ui;
    const { height } = this.view!;
    const isRaised = this.isTyping || this.pageOf("faceCtrl") === "open";
    const foot = height - (isRaised ? SHEET.below : 0);
    const top = this.pageOf("heightCtrl") === "tall" ? SHEET.top : foot - SHEET.usual;
    // The sheet resizes the list, which may move the newest message out of view.
    const { isReadingOlder } = this.messageList;
    sheet.height = foot - top;
    const place = (y: number) => {
      sheet.y = y;
      facePanel.y = y + sheet.height;
      facePanel.visible = facePanel.y < height;
    };
    this.stopRising?.();
    if (isMoving) this.stopRising = tweenValue(sheet.y, top, SHEET.rises, { onStep: place, ease: "out" });
    else place(top);
    this.placeMessageList(isReadingOlder);
  }

  private placeMessageList(isReadingOlder = this.messageList.isReadingOlder) {
    const { sheet, _channelId: channel } = this;
    const { height } = this.ui.sheet;
    sheet.msgCom.y = MESSAGE_LIST.top + (channel === ChatTypeI.PrivateChat ? MESSAGE_LIST.partnerName : 0);
    sheet.msgCom.height = height - sheet.msgCom.y - MESSAGE_LIST.foot;
    if (!isReadingOlder) this.messageList.scrollToEnd();
  }

  view_open(_event: string, view: View) {
    this.closeForWindow(view);
  }

  view_restore(_event: string, name: string) {
    const view = ViewManager.getView(name);
    if (view) this.closeForWindow(view);
  }

  /**
   * For a window that lies behind the chat, if the player has opened it or a tutorial needs it. Windows that open by
   * themselves wait there until the chat is closed.
   */
  private closeForWindow(view: View) {
    if (view._viewName === POWER_SAVING_VIEW) return this.setVisible(false);
    const isWindow = view._rootDepth > LayerDepth.MainUI && view._rootDepth < LayerDepth.WindowUI;
    if (!isWindow || !this._isActive || view._viewName === "MainUICopyView") return;
    const isWanted = monotonicNow() - this.touchedAt < OPENED_BY_TOUCH_MS || ModelManager.GuideModel.isBusy;
    if (!isWanted) return;
    this.isInterrupted = true;
    this.closeView();
  }

  /** At the beginning of each touch, before the touched part of the screen gets it. */
  TouchEffect_Start() {
    this.touchedAt = monotonicNow();
  }

  view_close(_event: string, name: string) {
    if (name === POWER_SAVING_VIEW) this.setVisible(true);
  }

  close_chatview() {
    this.closeView();
  }
}
