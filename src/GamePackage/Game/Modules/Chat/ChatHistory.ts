import { BaseModel, Dispatcher, FileCacheManager, Scheduler, StringUtil } from "#core";
import {
  type ChatMessage,
  ChatShareType,
  ChatTypeI,
  DynamicConfigData,
  ModelManager,
  type RedKey,
  RedManager,
  RelationshipType,
  TranslationManager,
} from "#game";
import { type ReplyBody, RPCReq } from "#net";
import { Mentions } from "./Mentions";
import { WELCOME_NEWS_ID } from "./sharedWithServer";

declare global {
  interface EventNames {
    /** The lists of chat messages have changed. */
    update_chatInfo: [];
    /** A chat message has arrived, in any channel, that is newer than all others. */
    chat_newMsg: [message: ChatMessage];
    update_chat_addMsg: [channel: ChatTypeI];
    chat_private_chat_msg_update: [];
    update_chatClientPrivteInfo: [];
    /** A message for the news ticker. */
    update_chat_runMonkeyMsg: [message: ChatMessage];
  }
  interface RedDots {
    V_CHAT_WORLD: true;
    V_CHAT_WORLD2: true;
    V_CHAT_SYSTEM: true;
    V_CHAT_SCENEBOSS: true;
    /** Red dot of the chat: somebody is looking for teammates. */
    V_CHAT_CALL: true;
    /** The chat's red dot for private messages and calls for teammates. On the home screen it comes before others. */
    V_CHAT_AWAITED: true;
  }
}

export type ChatPlayer = Records["ChatPlayer"];

/** Messages kept in a channel, if `t_Channel` gives no number. */
const DEFAULT_COUNT = 30;
/** Sender of the welcome message, and the seconds until it appears. */
const NEWSCASTER = { id: -9999, delay: 3 };

type Wording = Tables["t_boardingMsg"] & { content2?: string };

/** Channels for which the player can choose whether new messages show a red dot. */
export enum ChatSetting {
  world = 1,
  guild = 2,
}

export const chanelInfo: { readonly [channel in ChatTypeI]?: { index: number; red: RedKey } } = {
  [ChatTypeI.World]: { index: 2, red: "V_CHAT_WORLD" },
  [ChatTypeI.Guild]: { index: 1, red: "V_CHAT_GUILD" },
  [ChatTypeI.PrivateChat]: { index: 3, red: "V_CHAT_PRIVATE_CHAT" },
  [ChatTypeI.world2]: { index: 4, red: "V_CHAT_WORLD2" },
  [ChatTypeI.System]: { index: 5, red: "V_CHAT_SYSTEM" },
  [ChatTypeI.SceneBoss]: { index: 6, red: "V_CHAT_SCENEBOSS" },
};

const unreadKey = (channel: ChatTypeI) => `chat_unread_${channel}`;

/** Whether the channel had a red dot when the player left the game, or has one now. */
const hadUnread = (channel: ChatTypeI) => FileCacheManager.getBoolForKey(unreadKey(channel), false);

/** The latest messages of each channel and private conversation, and their red dots. */
export class ChatHistory extends BaseModel {
  readonly chanelInfo = chanelInfo;
  readonly notOpen = [ChatTypeI.System];

  worldChatArray: ChatMessage[] = [];
  world2ChatArray: ChatMessage[] = [];
  guildChatArray: ChatMessage[] = [];
  sysChatArray: ChatMessage[] = [];
  sceneBossChatArray: ChatMessage[] = [];
  /** By the other player's id. */
  privateChatMsgDic: Record<number, ChatMessage[]> = {};
  /** The two latest messages of all channels together, the older one first. */
  battleChatList: ChatMessage[] = [];

  /** Whether the messages from before the login have arrived. New ones are only shown after that. */
  loginHistoryState = false;
  loginHistoryInfoMap: ChatMessage[] = [];
  /** Whether the player has sent a message since the login, or tried to. */
  isSendChat = false;
  chatSetting: Partial<Record<ChatSetting, boolean>> = {};
  /** Ids of the player's messages that couldn't be delivered. */
  timeMsgIdMap: Record<number, 1 | undefined> = {};

  /** The channel on the screen; 0 while the chat is closed. */
  _currentOpenChannel = ChatTypeI.NotUse;
  /** Player in the private conversation on the screen, or 0. Only valid while the chat is open. */
  openPartner = 0;
  selectedDefaultChanelId = ChatTypeI.NotUse;
  readonly defaultChanelId = ChatTypeI.World;
  isHaveNewMsg = false;

  /** The channel with the call for teammates that has last lit the red dot. */
  private teamCallChannel = ChatTypeI.NotUse;
  private lastId = 1;
  private privateMessagesState: "unknown" | "asked" | "known" = "unknown";
  protected readonly mentions = new Mentions();

  override init() {
    this.firstLoginchat();
  }

  // Channels

  /** In the order on the screen, without the boss valleys' channel. */
  get chanelList() {
    const { chatView_str4, chatView_str5, chatView_str6, chatView_str11, chatView_str13 } =
      DynamicConfigData.Desc;
    return [
      { channelType: ChatTypeI.World, desc: chatView_str5, icon: "channel_world" },
      { channelType: ChatTypeI.world2, desc: chatView_str11, icon: "channel_home" },
      { channelType: ChatTypeI.Guild, desc: chatView_str6, icon: "channel_guild" },
      { channelType: ChatTypeI.PrivateChat, desc: chatView_str13, icon: "channel_letters" },
      { channelType: ChatTypeI.System, desc: chatView_str4, icon: "channel_news" },
    ].map((channel) => ({
      ...channel,
      icon: `ui://Chat/${channel.icon}`,
      iconDown: `ui://Chat/${channel.icon.replace("_", "Open_")}`,
    }));
  }

  /** Whether players can't write there. */
  checkNotChat(channel: ChatTypeI) {
    return this.notOpen.includes(channel);
  }

  getChannelMessageNum(channel: ChatTypeI): number {
    return DynamicConfigData.t_Channel[channel]?.count ?? DEFAULT_COUNT;
  }

  listOf(channel: ChatTypeI, partner = 0): ChatMessage[] {
    switch (channel) {
      case ChatTypeI.World:
        return this.worldChatArray;
      case ChatTypeI.world2:
        return this.world2ChatArray;
      case ChatTypeI.Guild:
        return this.guildChatArray;
      case ChatTypeI.System:
        return this.sysChatArray;
      case ChatTypeI.SceneBoss:
        return this.sceneBossChatArray;
      case ChatTypeI.PrivateChat:
        return this.privateChatMsgDic[partner] ?? [];
      default:
        return [];
    }
  }

  setChannelIndex({ chatType }: ChatMessage) {
    this.isHaveNewMsg = true;
    const channel = chatType || this.selectedDefaultChanelId || this.defaultChanelId;
    if (!this.checkNotChat(channel)) this.selectedDefaultChanelId = channel;
  }

  /** Position in the list of channels, from 1. @published */
  getChannelIndex(channel?: ChatTypeI) {
    const wanted =
      channel || this._currentOpenChannel || this.selectedDefaultChanelId || this.defaultChanelId;
    return (
      Math.max(
        0,
        this.chanelList.findIndex(({ channelType }) => channelType === wanted),
      ) + 1
    );
  }

  setCurrentOpenChannel(channel: ChatTypeI) {
    this._currentOpenChannel = channel;
    this.setRedDot(channel, false);
  }

  clearCuildIChat() {
    this.guildChatArray = [];
    this.setRedDot(ChatTypeI.Guild, false);
  }

  Guild_close() {
    this.clearCuildIChat();
  }

  clearSceneBossChat() {
    this.sceneBossChatArray = [];
    this.setRedDot(ChatTypeI.SceneBoss, false);
  }

  showPrivateRedDot() {
    this.setRedDot(ChatTypeI.PrivateChat, true);
  }

  private setRedDot(channel: ChatTypeI, isLit: boolean) {
    const red = this.chanelInfo[channel]?.red;
    if (red) {
      RedManager.updateValue(red, isLit);
      if (hadUnread(channel) !== isLit) FileCacheManager.setBoolForKey(unreadKey(channel), isLit);
    }
    if (!isLit && channel === this.teamCallChannel) RedManager.updateValue("V_CHAT_CALL", false);
  }

  private onTeamCall(channel: ChatTypeI) {
    this.teamCallChannel = channel;
    RedManager.updateValue("V_CHAT_CALL", true);
  }

  // Receiving messages

  /**
   * All messages come through here, except private ones loaded by `reqPrivateMsg`. Unless `forced` is set, the server's
   * copies of messages that the player has just sent are skipped, because `addMyMsg` has added them already. `live` is
   * false for older messages, such as those from before the login.
   */
  reviceData(message: ChatMessage, forced = false, live = true) {
    const isOwn = this.isOwn(message);
    if (this.isSendChat && isOwn && !message.contentId && !forced) return;
    message.msgId = this.getMsgId();
    this.mentions.take(message.content);
    if (live) this.setChannelIndex(message);
    else this.selectedDefaultChanelId = this.defaultChanelId;
    this.setSystem(message);
    const { chatType } = message;
    if (live && !isOwn && message.fromPlayer) ModelManager.FriendModel.updateProfile(message.fromPlayer);
    if (chatType === ChatTypeI.PrivateChat) this.addOnePrivateMsg(message);
    else if (chatType === ChatTypeI.Guild && message.shareType === ChatShareType.GuildHelpShare)
      ModelManager.GuildModel.addHelp(message);
    if (chatType !== ChatTypeI.PrivateChat) this.appendMessage(this.listOf(chatType), message);
    // Earlier messages may arrive after newer ones.
    if (!live) this.sortMsg(this.listOf(chatType));
    const isUnread = live && !isOwn && !this.isOnShow(message) && !this.isBlocked(message);
    if (isUnread && this.showsRedDot(chatType)) this.setRedDot(chatType, true);
    if (isUnread && message.shareType === ChatShareType.Team) this.onTeamCall(chatType);
    if (live && message.viewType === 1) Dispatcher.dispatchEvent("update_chat_runMonkeyMsg", message);
    if (this.pushBattleChat(message)) Dispatcher.dispatchEvent("chat_newMsg", message);
    Dispatcher.dispatchEvent("update_chat_addMsg", chatType);
  }

  /** While the player is choosing a conversation, all private messages count as seen. */
  private isOnShow({ chatType, fromPlayer }: ChatMessage) {
    if (this._currentOpenChannel !== chatType) return false;
    return chatType !== ChatTypeI.PrivateChat || [0, fromPlayer?.playerId].includes(this.openPartner);
  }

  isBlocked({ fromPlayer }: ChatMessage) {
    return (
      !!fromPlayer && ModelManager.FriendModel.checkReleasion(fromPlayer.playerId, RelationshipType.BlackList)
    );
  }

  private showsRedDot(channel: ChatTypeI) {
    if (channel === ChatTypeI.World) return this.chatSetting[ChatSetting.world] ?? false;
    return channel !== ChatTypeI.Guild || (this.chatSetting[ChatSetting.guild] ?? true);
  }

  private appendMessage(list: ChatMessage[], message: ChatMessage) {
    if (list.length >= this.getChannelMessageNum(message.chatType)) list.shift();
    list.push(message);
  }

  getMsgId() {
    this.lastId += 10;
    return this.lastId;
  }

  isOwn({ fromPlayer }: ChatMessage) {
    return fromPlayer?.playerId === ModelManager.PlayerModel.userid;
  }

  pushBattleChat(message: ChatMessage) {
    const newest = this.battleChatList.at(-1);
    if (newest && (newest.receiveMs ?? 0) > (message.receiveMs ?? 0)) return false;
    this.battleChatList = [...this.battleChatList, message].slice(-2);
    return true;
  }

  /** The server may send a template's id with values instead of a text. */
  setSystem(message: ChatMessage) {
    const row: Wording | undefined = DynamicConfigData.t_boardingMsg[message.contentId ?? 0];
    if (!row) return;
    const values = (message.exInfo ?? []).map(({ data }) => data);
    const fillIn = (text?: string) =>
      text && TranslationManager.translateSpecialText(StringUtil.formatForArray(text, values), true);
    message.content = fillIn(row.content);
    message.content1 = fillIn(row.content2);
    message.viewType = row.viewType;
  }

  takeHistory(groups: Pushes["Chat_LoginHistoryMsg"]["infos"] = []) {
    this.mentions.load();
    this.loginHistoryInfoMap.push(
      ...groups.flatMap(({ infos }) => infos).filter(({ receiveMs }) => receiveMs),
    );
    this.loginHistoryState = true;
    const history = this.sortMsg(this.loginHistoryInfoMap);
    // The server may send more later, for example when the player joins a guild.
    this.loginHistoryInfoMap = [];
    for (const message of history) this.reviceData(message, true, false);
    for (const { channelType } of this.chanelList)
      if (hadUnread(channelType)) this.setRedDot(channelType, true);
    this.firstLoginchat();
  }

  /** Adds a welcome message if there are no system messages. */
  firstLoginchat() {
    Scheduler.scheduleOnce(NEWSCASTER.delay, () => {
      if (this.sysChatArray.length > 0) return;
      const { PlayerModel, LoginModel } = ModelManager;
      const { sex, headBorder, chatBubble, designation: title } = PlayerModel;
      const { chat_sys, chatView_str4 } = DynamicConfigData.Desc;
      const fromPlayer = {
        playerId: NEWSCASTER.id,
        name: StringUtil.format(chat_sys, chatView_str4),
        head: "-1",
        level: Object.keys(DynamicConfigData.t_Grade).length,
        sex,
        headBorder,
        chatBubble,
        title,
        serverId: LoginModel.getUnitServerId(),
      };
      const message = { chatType: ChatTypeI.System, contentId: WELCOME_NEWS_ID, fromPlayer, receiveMs: -1 };
      this.reviceData(message, true, false);
    });
  }

  removeSpeaker(playerId: number) {
    const isOthers = ({ fromPlayer }: ChatMessage) => fromPlayer?.playerId !== playerId;
    for (const list of ["worldChatArray", "world2ChatArray", "guildChatArray", "sysChatArray"] as const)
      this[list] = this[list].filter(isOthers);
    this.battleChatList = this.battleChatList.filter(isOthers);
    Dispatcher.dispatchEvent("update_chatClientPrivteInfo");
    Dispatcher.dispatchEvent("update_chatInfo");
  }

  // Private conversations

  addOnePrivateMsg(message: ChatMessage, isSorted = true) {
    const sender = message.fromPlayer?.playerId ?? 0;
    const isOwn = this.isOwn(message);
    message.fromPlayer = this.getFromPlayer(sender, message.fromPlayer);
    const partner = isOwn ? (message.playerId ?? 0) : sender;
    const list = (this.privateChatMsgDic[partner] ??= []);
    this.appendMessage(list, message);
    if (isSorted) this.sortMsg(list);
  }

  sortMsg(messages: ChatMessage[]) {
    return messages.sort((a, b) => (a.receiveMs ?? 0) - (b.receiveMs ?? 0));
  }

  getFromPlayer(playerId: number, fallback?: ChatPlayer): ChatPlayer | undefined {
    const contact = ModelManager.FriendModel?.getPlayerMiniInfo(playerId, RelationshipType.Contact);
    // From the message, take only what the contact list lacks, such as the grade.
    if (contact?.playerInfo) return { ...fallback, ...contact.playerInfo };
    return playerId === ModelManager.PlayerModel.userid ? this.ownProfile : fallback;
  }

  partnerOf(playerId: number): ChatPlayer | undefined {
    return ModelManager.FriendModel.getPlayerMiniInfo(playerId, RelationshipType.Contact)?.playerInfo;
  }

  /** As shown beside the player's messages. */
  get ownProfile(): ChatPlayer {
    const { PlayerModel, LoginModel, GradeModel, GuildModel } = ModelManager;
    const { userid, username, head, sex, headBorder, chatBubble, designation, useAppearance } = PlayerModel;
    const grade = GradeModel.getCurLevel();
    return {
      playerId: userid,
      name: username,
      head,
      sex,
      headBorder,
      chatBubble,
      useAppearance,
      title: designation,
      grade,
      level: grade,
      onlineFlag: true,
      serverId: LoginModel.getUnitServerId(),
      guildId: GuildModel.getGuildId(),
      guildName: GuildModel.getGuildName(),
    };
  }

  reqPrivateMsgStr(playerIds: string[]) {
    this.reqPrivateMsg(playerIds.map(Number));
  }

  /** Whether those from before this login have arrived. */
  get hasPrivateMessages() {
    return this.privateMessagesState === "known";
  }

  /** Once per login, unless it is refused. */
  reqPrivateMsg(playerList: number[]) {
    if (this.privateMessagesState !== "unknown") return;
    this.privateMessagesState = "asked";
    let lastIdAtRequest = this.getMsgId();
    const onRetry = () => {
      lastIdAtRequest = this.getMsgId();
      return true;
    };
    const take = ({ infos = [] }: ReplyBody<"Relationship_GetPrivateMsg">) => {
      this.privateMessagesState = "known";
      // The reply lacks what the player has written since the request, and undelivered messages.
      const written = playerList
        .flatMap((partner) => this.listOf(ChatTypeI.PrivateChat, partner))
        .filter(
          ({ sendData, msgId = 0 }) => sendData && (msgId > lastIdAtRequest || this.timeMsgIdMap[msgId]),
        );
      for (const partner of playerList) delete this.privateChatMsgDic[partner];
      for (const message of this.sortMsg(infos)) {
        this.setSystem(message);
        this.addOnePrivateMsg({ ...message, msgId: this.getMsgId() }, false);
      }
      for (const message of written) this.addOnePrivateMsg(message);
      Dispatcher.dispatchEvent("chat_private_chat_msg_update");
    };
    const onRefused = () => {
      this.privateMessagesState = "unknown";
    };
    RPCReq.sendQuery("Relationship_GetPrivateMsg", { playerList }, take, onRefused, onRetry);
  }
}
