import { LayerDepth, StringUtil, type View } from "#core";
import { tweenValue } from "#engine";
import {
  BanTextUtil,
  BindManager,
  type ChatMessage,
  ChatTypeI,
  DynamicConfigData,
  ErrorCode,
  GlobalUtil,
  LONGEST_CHAT_TEXT,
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
import type { ChatPlayer } from "./ChatLists";
import type { PrivateTab } from "./ChatModel";
import { type ChatRow, designOf, drawRow } from "./chatRows";
import { PrivateChatType } from "./PrivateChatView";
import { type PendingShare, postFunctionFor } from "./pendingShare";

declare global {
  interface EventNames {
    close_chatview: [];
  }
}

/** Milliseconds of silence after which the hour is told. */
const PAUSE = 60_000;
const BURST = 0.2;
const MANY = 99;
const RESTING = "PowerSavingView";
const FIRST_STICKER = 300;
/** As on the home screen's strip. */
const SMALL_FACES = 1;
/** Seconds for which a tap may still belong to the keyboard that it has closed. */
const KEYBOARD_GOES = 0.3;
/** Seconds after which the word check counts as failed, and the words come back. */
const CHECK_PATIENCE = 10;

/** Heights of the sheet, and what it leaves free above when it is as high as it goes. */
const SHEET = { usual: 648, below: 448, top: 200, rises: 0.18 };
/** Where on the sheet the words stand. */
const NEWS = { top: 30, letterHead: 72, foot: 102 };

/** The chat: a channel's words, the sheet's other channels at its side, and the line that the player writes. */
export class ChatView extends windowOf("Chat/ChatView") {
  declare _args: PendingShare & { curChannel?: ChatTypeI; privateChatTab?: PrivateTab };
  override _rootDepth = LayerDepth.WindowUI;
  private readonly model = ModelManager.ChatModel;
  private _channelId = ChatTypeI.World;
  /** With whom the player talks in private. */
  private chatMini: PrivateTab = { tabIndex: PrivateChatType.k_history };
  private chatList: ChatMessage[] = [];
  private pending: PendingShare = {};
  /** The keyboard is up. */
  private isTyping = false;
  /** What the player was writing when a window took the chat's place. The next chat begins with it. */
  private unsaid = "";
  private stopRising?: () => void;

  private get sheet() {
    return this.ui.sheet.ui;
  }
  private get news() {
    return BindManager.bindChatNewsComponent(this.sheet.msgCom);
  }
  private get letters() {
    return BindManager.bindPrivateChatView(this.sheet.privateChatItem);
  }
  private get input() {
    return BindManager.bindTextInput(this.sheet.msgInput);
  }

  override _initUI() {
    const { curChannel = ChatTypeI.World, privateChatTab, shareTeam } = this._args;
    this.pending = this._args;
    this.model.selectedDefaultChanelId = curChannel;
    StringFilterUtil.loadFilterData();
    this.bindButtons();
    this.bindInput();
    this.bindNews();
    BindManager.bindChatFaceView(this.ui.facePanel).addCloseFunc(() => this.showFaces(false));
    // Behind the keyboard wait the faces: whoever touches them when it goes wants them to stay.
    this.ui.facePanel.addEventListener(KitEvent.TouchBegin, () => this.setPages({ faceCtrl: "open" }));
    this.initChanneList(curChannel);
    this.letters.tryReqInfo();
    if (curChannel === ChatTypeI.PrivateChat)
      this.chat_private_chat_tab("", privateChatTab ?? { tabIndex: PrivateChatType.k_history });
    else this.selectChannel(curChannel);
    if (privateChatTab && shareTeam) this._sendMsg("");
    this.askForRace();
    this.lay(false);
  }

  override _exit() {
    this.stopRising?.();
    this.model.setCurrentOpenChannel(ChatTypeI.NotUse);
    this.model.setAtMeMsgInfoForFile();
    this.model.setCurinputTextStr(this.unsaid);
  }

  private bindButtons() {
    const { btn_back, btn_height, btn_newMsg, btn_openEmoji, btn_jionguild, sendBtn } = this.sheet;
    this.ui.closeButton.addClickListener(() => this.isTyping || this.closeView());
    btn_back.addClickListener(() => this.closeView());
    btn_height.addClickListener(() => {
      this.setPages({ heightCtrl: btn_height.selected ? "tall" : "usual" });
      this.lay();
    });
    btn_newMsg.addClickListener(() => this.readNewest());
    btn_openEmoji.addSingleTapListener(() => this.showFaces(this.pageOf("faceCtrl") === "closed"));
    btn_jionguild.addClickListener(() => ModuleUtil.openModule(ModuleId.Guild, true));
    sendBtn.addClickListener(() => this.sendTyped());
  }

  // Channels

  private get channels() {
    const { chanelList } = this.model;
    if (this._args.curChannel !== ChatTypeI.SceneBoss) return chanelList;
    const desc = ModelManager.SceneBossMainModel?.sceneModel.getChatChanelName() ?? "SB";
    const [icon, iconDown] = ["ui://Chat/channel_boss", "ui://Chat/channelOpen_boss"];
    return [...chanelList, { channelType: ChatTypeI.SceneBoss, desc, icon, iconDown }];
  }

  private initChanneList(first: ChatTypeI) {
    const { channelList } = this.sheet;
    // While a store looks at the game, its players only read.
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
    this.showWayToSpeak();
    this.layNews();
    this.readNewest();
  }

  private get hasGuild() {
    return ModelManager.GuildModel.guildHave;
  }

  /** The input, or what is in its way. */
  private showWayToSpeak() {
    const { chat_openCondition, guild_tips36 } = DynamicConfigData.Desc;
    const [isOpen, tip = ""] = this.model.getChannelIsOpen(this._channelId);
    const isChoosing =
      this._channelId === ChatTypeI.PrivateChat && this.chatMini.tabIndex !== PrivateChatType.k_chat_content;
    const isReadOnly = this.model.checkNotChat(this._channelId) || SDKUtil.isVerifyApp();
    const page = () => {
      if (isReadOnly || isChoosing) return "none";
      if (!isOpen) return "locked";
      return this._channelId === ChatTypeI.Guild && !this.hasGuild ? "guild" : "input";
    };
    this.ui.sheet.setPages({ c2: page() });
    this.sheet.showLabel1.text = isOpen ? guild_tips36 : StringUtil.format(chat_openCondition, tip);
  }

  guild_change() {
    if (this._channelId !== ChatTypeI.Guild) return;
    this.showWayToSpeak();
    if (!this.hasGuild) this.readNewest();
  }

  /** A page of the letters; with a partner the conversation with them. */
  chat_private_chat_tab(_event: string, tab: PrivateTab) {
    if (tab.tabIndex > PrivateChatType.k_chat_content) return;
    this.chatMini = tab;
    const { channelList } = this.sheet;
    channelList.selectedIndex = this.channels.findIndex(
      ({ channelType }) => channelType === ChatTypeI.PrivateChat,
    );
    if (tab.tabIndex === PrivateChatType.k_chat_content)
      this.model.setServerIdAndPlayerId(tab.playerId, tab.serverId, tab.name);
    this.letters.setSelectTab(tab);
    this.selectChannel(ChatTypeI.PrivateChat);
  }

  update_chatClientPrivte(_event: string, { name, serverId, playerId }: Partial<ChatPlayer>) {
    this.chat_private_chat_tab("", { tabIndex: PrivateChatType.k_chat_content, name, serverId, playerId });
  }

  chat_private_chat_msg_update() {
    if (this._channelId === ChatTypeI.PrivateChat) this.readNewest();
  }

  // What was said

  private bindNews() {
    this.news.setItemProvider((row) => `ui://Chat/${designOf(row)}`);
    this.news.setItemRenderer((row, component) => drawRow(row, component));
    this.news.onAtEnd(() => {
      if (this.sheet.btn_newMsg.visible) this.readNewest();
    });
  }

  update_chatInfo() {
    const update = this.whileOpen(() => this.updateChatData());
    GlobalUtil.delayCallOnce("ChatView_ListUpdate", update, this, BURST);
  }

  /** Who reads further up isn't disturbed, only told. */
  private updateChatData() {
    if (this._channelId === ChatTypeI.PrivateChat) this.letters.refreshHistory();
    if (!this.news.isReadingUp) return this.readNewest();
    const { chatView_str23, chatView_str24 } = DynamicConfigData.Desc;
    this.model.setChatCountNum();
    const count = this.model.getChatCountNum();
    this.sheet.btn_newMsg.visible = true;
    this.sheet.btn_newMsg.text = count >= MANY ? chatView_str23 : StringUtil.format(chatView_str24, count);
  }

  /** Shows the channel anew, from its end. */
  private readNewest() {
    this.model.setChatCountNumZero();
    this.sheet.btn_newMsg.visible = false;
    this.chatList = this.getChatData();
    this.news.setData(
      this.chatList.flatMap((message): ChatRow[] => {
        const time = message.timeContent;
        return time && (message.receiveMs ?? 0) > 0 ? [{ time }, message] : [message];
      }),
    );
    const isChoosing = this._channelId === ChatTypeI.PrivateChat && !this.chatMini.playerId;
    this.ui.sheet.setPages({ dataCtrl: this.chatList.length > 0 || isChoosing ? "some" : "none" });
    // An empty list of letters brings a landscape of its own.
    this.sheet.hills.visible = !isChoosing || !this.letters.ui.nobody.visible;
  }

  /** The channel's messages, the oldest first. After each pause the hour stands. */
  private getChatData() {
    const { model } = this;
    const messages = model
      .listOf(this._channelId, this.chatMini.playerId)
      .filter((message) => !model.isBlocked(message));
    let last = Number.NEGATIVE_INFINITY;
    for (const message of this.model.sortMsg(messages)) {
      const { receiveMs = 0 } = message;
      if (!message.timeContent && receiveMs - last < PAUSE) continue;
      message.timeContent = this.model.getChatTime(receiveMs);
      last = receiveMs;
    }
    return messages;
  }

  friend_AddOrDelete() {
    this.readNewest();
  }

  /** The speakers' places in a race stand beside their names. */
  private askForRace() {
    const type = this.model.getCurRankType(true);
    if (!type) return;
    const show = () => this._channelId === ChatTypeI.World || this.readNewest();
    ModelManager.RankModel.reqGetRankData(type, this.whileOpen(show));
  }

  /** The player's own message hasn't arrived, or has after all. */
  msg_send_Failed(_event: string, msgId: number) {
    const button = (this.news.rowOf(msgId) as Part<"Chat/com_chatRight"> | null)?.getChild("btn_reSend");
    if (button) button.visible = Boolean(this.model.timeMsgIdMap[msgId]);
  }

  // What the player says

  private bindInput() {
    const { input, model } = this;
    input.setMaxLength(LONGEST_CHAT_TEXT);
    input.setEnterExit(true);
    input.setLook((text) => readChatText(text, {}, SMALL_FACES).markup);
    input.setText(model.getCurinputTextStr());
    input.onChanged((text) => this.keepTyped(text));
    input.onEnter(() => this.sendTyped());
    // The keyboard comes up from the foot, and the sheet goes before it.
    input.onInputBegin(() => {
      this.isTyping = true;
      this.lay();
    });
    input.onInputEnd(() => {
      const settle = () => {
        this.isTyping = false;
        this.lay();
      };
      this.scheduleOnce(settle, KEYBOARD_GOES);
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

  /** Whether the player may speak here; if not, they read why. */
  private mayEnter(why = DynamicConfigData.Desc.chat_openCondition) {
    const [isOpen, tip = ""] = this.model.getChannelIsOpen(this._channelId);
    if (isOpen) return true;
    RollTips.show(StringUtil.format(why, tip));
    this.type("");
    return false;
  }

  private sendTyped() {
    const { model, _channelId: channel } = this;
    const { chat_str1, chat_need_rename3, chat_noInput } = DynamicConfigData.Desc;
    if (!this.mayEnter()) return;
    const floor = model.getChannelBuyLimit(channel);
    if (floor && ModelManager.PlayerModel.getStatByType(StatType.ChargeRmbReal) * 0.01 < floor)
      return RollTips.show(StringUtil.format(chat_str1, floor));
    if (model.getChannelCountTimeTag(channel))
      return RollTips.show(model.getChannelCountTime(channel) + chat_need_rename3);
    if (model.isBanned()) return;
    const typed = model.getCurinputTextStr();
    if (!typed.trim()) return RollTips.show(chat_noInput);
    const [pending, send] = [this.pending, this.sending()];
    this.type("");
    let isWaiting = true;
    BanTextUtil.filterStringAsync(typed.trim(), (text) => {
      if (isWaiting) send(text);
      isWaiting = false;
    });
    const takeBack = () => {
      if (!isWaiting) return;
      isWaiting = false;
      this.pending = pending;
      if (!model.getCurinputTextStr()) this.type(typed);
    };
    this.scheduleOnce(takeBack, CHECK_PATIENCE);
  }

  update_chatFace(_event: string, face: number) {
    if (!this.mayEnter("%s")) return;
    const mark = `{/${face}}`;
    // What waits to be shared goes on waiting while the player may not speak.
    if (face >= FIRST_STICKER) return void (this.model.isBanned() || this._sendMsg(mark));
    const text = this.model.getCurinputTextStr() + mark;
    if ([...text].length <= LONGEST_CHAT_TEXT) this.type(text);
    else RollTips.showError({ repError: ErrorCode.Chat_MsgTooLong });
  }

  _sendMsg(text: string) {
    this.sending()(text);
  }

  /**
   * What a tap says goes to the channel and the partner of that moment, however late the word check answers. What the
   * chat was opened to share goes in place of the first words.
   */
  private sending(): (text: string) => void {
    const { model, _channelId: channel, pending } = this;
    const [playerId, serverId] = model.getServerIdAndPlayerId();
    this.pending = {};
    // Who has read further up wants to see the own line land.
    this.readNewest();
    return (
      postFunctionFor(pending, playerId, channel, serverId) ??
      ((text) => model.sendMsg(playerId, channel, text, serverId))
    );
  }

  // The sheet

  private showFaces(isOpen: boolean) {
    this.isTyping = false;
    this.setPages({ faceCtrl: isOpen ? "open" : "closed" });
    this.lay();
  }

  chatFaceViewClose_evet() {
    this.setPages({ faceCtrl: "closed" });
  }

  /** The sheet rises for faces and keyboard, and is as high as the player wants it. The faces hang on its foot. */
  private lay(isMoving = true) {
    const { sheet, facePanel } = this.ui;
    const { height } = this.view!;
    const isRaised = this.isTyping || this.pageOf("faceCtrl") === "open";
    const foot = height - (isRaised ? SHEET.below : 0);
    const top = this.pageOf("heightCtrl") === "tall" ? SHEET.top : foot - SHEET.usual;
    sheet.height = foot - top;
    const place = (y: number) => {
      sheet.y = y;
      facePanel.y = y + sheet.height;
      facePanel.visible = facePanel.y < height;
    };
    this.stopRising?.();
    if (isMoving) this.stopRising = tweenValue(sheet.y, top, SHEET.rises, { onStep: place, ease: "out" });
    else place(top);
    this.layNews();
  }

  /** Above a conversation stands its partner's name. */
  private layNews() {
    const { sheet, _channelId: channel } = this;
    const { height } = this.ui.sheet;
    const isReadingUp = this.news.isReadingUp;
    sheet.msgCom.y = NEWS.top + (channel === ChatTypeI.PrivateChat ? NEWS.letterHead : 0);
    sheet.msgCom.height = height - sheet.msgCom.y - NEWS.foot;
    if (!isReadingUp) this.news.scrollToEnd();
  }

  /** A window that opens needs the room, though only for a while if it lets the screen rest. */
  view_open(_event: string, view: View) {
    if (view._viewName === RESTING) return this.setVisible(false);
    const isWindow = view._rootDepth > LayerDepth.MainUI && view._rootDepth < LayerDepth.WindowUI;
    if (!isWindow || !this._isActive || view._viewName === "MainUICopyView") return;
    const isSharing = postFunctionFor(this.pending, 0, this._channelId, 0);
    if (!isSharing) this.unsaid = this.model.getCurinputTextStr();
    this.closeView();
  }

  view_close(_event: string, name: string) {
    if (name === RESTING) this.setVisible(true);
  }

  close_chatview() {
    this.closeView();
  }
}
