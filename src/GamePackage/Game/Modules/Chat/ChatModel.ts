import { Dispatcher, StringUtil } from "#core";
import {
  ActivityMap,
  type ActivityType,
  type ChatMessage,
  ChatTypeI,
  DynamicConfigData,
  ModelManager,
  readChatText,
  shortName,
} from "#game";
import { RPCReq } from "#net";
import { ChatSetting } from "./ChatHistory";
import { ChatSending } from "./ChatSending";
import type { Mention } from "./Mentions";
import * as times from "./messageTimes";
import type { PrivateChatType } from "./PrivateChatType";

declare global {
  interface EventNames {
    chat_private_chat_tab: [tab: PrivateTab];
    update_chat: [];
  }
  interface Models {
    ChatModel: ChatModel;
  }
}

export interface PrivateTab {
  tabIndex: PrivateChatType;
  name?: string;
  serverId?: number;
  playerId?: number;
}

/** Text that the player was writing when another screen took the chat's place. */
export interface Draft {
  text: string;
  channel: ChatTypeI;
  tab: PrivateTab;
}

/** The receiver of a message. In a public channel this is the sender. */
type Target = [playerId: number, serverId: number, name: string];

const DEFAULT_BUBBLE = 90800001;
const LAST_RANKED = 10;

/** Receives and sends messages, stores what the chat's windows share, and formats the senders' names. */
export class ChatModel extends ChatSending {
  readonly ChatType = ChatTypeI;
  readonly settingType = ChatSetting;
  curChannelId = ChatTypeI.World;
  sendPlayId?: number;
  sendServerId?: number;
  privateName?: string;
  /** In the input field, not sent yet: typed, or set by the screen that opens the chat. */
  private curinputTextStr = "";
  /** The chat opens with it the next time, unless it is opened for another purpose. */
  draft?: Draft;
  /** Messages that have arrived in the open channel while the player was reading older ones. */
  private chatCountNum = 0;
  curAtMsgStr = "";
  curAtPlayerName?: string;
  /** As stored by the server. */
  readonly settings: Records["ChatSettings"] = { guild: true };
  /** Emoji and stickers by the number of their picture. */
  faceConfigTable: Record<string, Tables["t_Emoji"][number] | undefined> = {};
  /** The player in the small profile window. */
  fromPlayTipsInfo: Partial<Records["ChatPlayer"] & { online: number }> = {};
  /** Purchases that the server has announced. No screen shows them. */
  private readonly chatList: Pushes["Shop_SendChatWoldMsg"][] = [];
  private curRankType = 0;
  private rankActName = "";

  getChatTime = times.getChatTime;
  msToString = times.msToString;
  date = times.date;

  override init() {
    super.init();
    this.initFaceConfig();
  }

  loginPlayerDataShare({ chat }: Records["PlayerBaseData"]) {
    if (chat) this.setLoginData(chat);
  }

  setLoginData({ banChatTime, setting }: Records["ChatState"]) {
    this.banChatTime = banChatTime;
    this.setChatSetting(setting);
  }

  Chat_SendBanChatTime(_event: string, { banChatTime }: Pushes["Chat_SendBanChatTime"]) {
    this.banChatTime = banChatTime;
  }

  initFaceConfig() {
    this.faceConfigTable = Object.fromEntries(
      Object.values(DynamicConfigData.t_Emoji).flatMap((set) =>
        Object.values(set).map((emoji) => [emoji.emojiRes, emoji]),
      ),
    );
  }

  // The window's state

  setCurChannelId(channel: ChatTypeI) {
    this.curChannelId = channel;
  }

  setServerIdAndPlayerId(playerId?: number, serverId?: number, name = "") {
    const { PlayerModel, LoginModel } = ModelManager;
    this.sendPlayId = playerId ?? PlayerModel.userid;
    this.sendServerId = serverId ?? LoginModel.getUnitServerId();
    this.privateName = name;
  }

  getServerIdAndPlayerId(): Target {
    const { PlayerModel, LoginModel } = ModelManager;
    return [
      this.sendPlayId ?? PlayerModel.userid,
      this.sendServerId ?? LoginModel.getUnitServerId(),
      this.privateName ?? "",
    ];
  }

  openPrivateTab(tab: PrivateTab) {
    Dispatcher.dispatchEvent("chat_private_chat_tab", tab);
  }

  setCurinputTextStr(text: string) {
    this.curinputTextStr = text;
  }

  getCurinputTextStr() {
    return this.curinputTextStr;
  }

  getChatCountNum() {
    return this.chatCountNum;
  }

  setChatCountNum() {
    this.chatCountNum++;
  }

  setChatCountNumZero() {
    this.chatCountNum = 0;
  }

  setCurAtMsgStr(text = "", name?: string) {
    this.curAtMsgStr = text;
    this.curAtPlayerName = name;
  }

  /** @published */
  getCurAtMsgStr() {
    return [this.curAtMsgStr, this.curAtPlayerName] as const;
  }

  pushChatData(purchase: Pushes["Shop_SendChatWoldMsg"]) {
    this.chatList.push(purchase);
  }

  /** @published */
  getChatList() {
    return this.chatList;
  }

  // Mentions

  /** @published */
  get curCopyMsgStr() {
    return this.mentions.open;
  }

  /** @published */
  get curTouchCopyMsg() {
    return this.mentions.seen;
  }

  /** @published */
  setAtMeMsgInfo({ content }: ChatMessage) {
    this.paraseAtObj(content);
  }

  paraseAtObj(text?: string) {
    this.mentions.take(text);
  }

  /** @published */
  getAtObjDipsplayStr(linkCode: string) {
    this.mentions.read(linkCode);
  }

  /** @published */
  initAtMeMsgInfo() {
    this.mentions.load();
  }

  setAtMeMsgInfoForFile() {
    this.mentions.store();
  }

  /** @published */
  setCurCopyMsgStr(mention: Mention) {
    this.mentions.add(mention);
  }

  /** @published */
  getCurCopyMsgStr(channel: ChatTypeI) {
    return this.mentions.open[channel] ?? {};
  }

  /** @published */
  deleteCurCopyMsgStr(channel: ChatTypeI, key: string) {
    this.mentions.dismiss(channel, key);
  }

  // Name and rank beside a message

  getMsgChatName({ chatType, fromPlayer }: ChatMessage) {
    const { name = "", serverId, playerId } = fromPlayer ?? {};
    return chatType === ChatTypeI.World && serverId && playerId
      ? `S${serverId}·${shortName(name)}`
      : shortName(name);
  }

  /** Of the ranking event that ends last, or 0. Once one was found, only `isForced` looks again. */
  getCurRankType(isForced = false) {
    if (this.curRankType && !isForced) return this.curRankType;
    const { ActivityModel } = ModelManager;
    const rankEvents = ActivityModel.getRankActivityInfoList().flatMap(({ type, name }) => {
      const [board, left] = [rankTypeOf(type), ActivityModel.getLeftTimeSec(type)];
      return board && left > 0 ? [{ name, board, left }] : [];
    });
    const [rankEvent] = rankEvents.sort((a, b) => b.left - a.left);
    this.rankActName = rankEvent?.name ?? "";
    this.curRankType = rankEvent?.board ?? 0;
    return this.curRankType;
  }

  /** In the ranking event. */
  getMsgChatRank({ chatType, fromPlayer }: ChatMessage) {
    const type = this.curRankType;
    if (!type || !chatType || chatType === ChatTypeI.World || !this.rankActName) return "";
    const rank = ModelManager.RankModel.getPlayerRank(fromPlayer?.playerId, type);
    if (rank < 1 || rank > LAST_RANKED) return "";
    return StringUtil.format(`%s${DynamicConfigData.Desc.arena_desc5}`, this.rankActName, rank);
  }

  // Settings

  chatSetMessage(
    friend: boolean,
    world: boolean,
    guild: boolean,
    system: boolean,
    Cross: boolean,
    WorldCross: boolean,
  ) {
    const info = { friend, world, guild, system, Cross, WorldCross };
    // The settings may be opened again before the reply.
    this.setChatSetting(info);
    RPCReq.sendNow("Chat_SetMessage", { info }, ({ ret }) => this.setChatSetting(ret));
  }

  setChatSetting(setting: Records["ChatSettings"] = {}) {
    const { world, guild } = setting;
    Object.assign(this.settings, setting);
    if (world !== undefined) this.chatSetting[ChatSetting.world] = world;
    if (guild !== undefined) this.chatSetting[ChatSetting.guild] = guild;
  }

  // Texts and bubbles

  /** With emoji as pictures. */
  parse(text?: string) {
    return text ? readChatText(text).markup : "";
  }

  getchatBubbleImgById(bubble: number | string = 0) {
    return `ui://UIPublic_Window/${bubble || DEFAULT_BUBBLE}`;
  }

  /** @published */
  isRightChatBubble(playerId: number, bubble?: number | string): [isRight: boolean, address: string] {
    return [false, playerId === ModelManager.PlayerModel.userid ? this.getchatBubbleImgById(bubble) : ""];
  }

  /** @published */
  getObjDipsplayStr(emojiId: string) {
    return this.parse(`{/${emojiId}}`);
  }
}

const rankTypeOf = (activity: ActivityType) => ActivityMap.actRankType[activity];
