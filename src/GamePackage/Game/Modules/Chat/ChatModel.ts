import { Dispatcher, type ScheduleHandle, Scheduler, StringUtil } from "#core";
import {
  type ChatMessage,
  ChatShareType,
  ChatTypeI,
  DynamicConfigData,
  type GuildHelpType,
  ModelManager,
  ModuleUtil,
  MoneyUtil,
  POSITIONS,
  planName,
  RollTips,
  type RosterModel,
  readChatText,
  type SquadRecord,
  TimeLib,
  typedWords,
} from "#game";
import { RPCReq } from "#net";
import { ChatLists, ChatSetting } from "./ChatLists";
import { Pauses } from "./Pauses";
import * as times from "./times";

declare global {
  interface EventNames {
    /** A message of the player's, by its id, hasn't arrived, or has after all. */
    msg_send_Failed: [msgId: number];
    chat_private_chat_tab: [tab: PrivateTab];
    update_chat: [];
  }
  interface Models {
    ChatModel: ChatModel;
  }
}

export type Sending = Requests["Chat_SendMessage"]["request"];

/** A page of the letters: 0 conversations, 1 friends, 2 the conversation with this player. */
export interface PrivateTab {
  tabIndex: number;
  name?: string;
  serverId?: number;
  playerId?: number;
}

/** Whom the player speaks to: a partner, or in public themselves. */
type Target = [playerId: number, serverId: number, name: string];

/** What a shared battle carries; without looks and hit points the fighters have the plain ones. */
export interface SharedBattle {
  recordId: number | string;
  name1: string;
  name2: string;
  combat1?: number | string;
  combat2?: number | string;
  winSide: number;
  model1?: number;
  model2?: number;
  hp?: number | string;
  buff?: string;
  toBuff?: string;
}

/** A message without a share. */
export const WORDS = 9;

/** Seconds after which a message without an answer counts as lost. */
const PATIENCE = 15;
const PLAIN_LOOK = 1001;
const PLAIN_NOTE = 90800001;

/** How a share is sent, once the player has been let. */
interface After {
  /** Said at once, or when the server has answered. */
  toast?: string;
  replyToast?: string;
  onReply?(): void;
}

/** What the player says: how it is sent, what keeps it back, and what becomes of it. */
export class ChatModel extends ChatLists {
  readonly ChatType = ChatTypeI;
  readonly settingType = ChatSetting;
  /** Messages of the player's that haven't arrived, by their id. */
  timeMsgIdMap: Record<number, 1 | undefined> = {};
  /** The server's second until which the player may not speak. */
  banChatTime = 0;
  curChannelId = ChatTypeI.World;
  sendPlayId?: number;
  sendServerId?: number;
  privateName?: string;
  /** What waits in the input. */
  private curinputTextStr = "";
  /** What has come while the player reads further up. */
  private chatCountNum = 0;
  curAtMsgStr = "";
  curAtPlayerName?: string;
  /** Faces by the number of their picture. */
  faceConfigTable: Record<string, Tables["t_Emoji"][number] | undefined> = {};
  /** Whom the small window about a player is about. */
  fromPlayTipsInfo: Partial<Records["ChatPlayer"] & { online: number }> = {};
  /** What others have bought. */
  private readonly chatList: Pushes["Shop_SendChatWoldMsg"][] = [];
  private readonly pauses = new Pauses();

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

  /** Push */
  Chat_SendBanChatTime(_event: string, { banChatTime }: Pushes["Chat_SendBanChatTime"]) {
    this.banChatTime = banChatTime;
  }

  initFaceConfig() {
    this.faceConfigTable = Object.fromEntries(
      Object.values(DynamicConfigData.t_Emoji).flatMap((set) =>
        Object.values(set).map((face) => [face.emojiRes, face]),
      ),
    );
  }

  // The window's own matters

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

  getCurAtMsgStr() {
    return [this.curAtMsgStr, this.curAtPlayerName] as const;
  }

  pushChatData(purchase: Pushes["Shop_SendChatWoldMsg"]) {
    this.chatList.push(purchase);
  }

  getChatList() {
    return this.chatList;
  }

  // What may be said, and when

  /** Whether the channel is open to the player, and what is missing if it isn't. */
  getChannelIsOpen(channel: ChatTypeI): [isOpen: boolean, tip?: string] {
    const row = DynamicConfigData.t_Channel[channel];
    if (!row) return [false, ""];
    const [tip] = ModuleUtil.getConditionTip(row);
    return tip === null ? [true] : [false, tip];
  }

  /** What a player must have paid to speak, in yuan. */
  getChannelBuyLimit(channel: ChatTypeI): number {
    return (MoneyUtil.isBt() && DynamicConfigData.t_Channel[channel]?.BTcondition) || 0;
  }

  /** Whether the player has to wait before the next line. Asking begins the pause for the line that follows. */
  getChannelCountTimeTag(channel: ChatTypeI) {
    return this.pauses.check(channel);
  }

  getChannelCountTime(channel: ChatTypeI) {
    return this.pauses.left(channel);
  }

  /** The one question of all who send anything. A player who may not speak reads why. */
  isBanned() {
    const { ServerTimeModel, PlayerModel } = ModelManager;
    const { chat_chatBan, descAuto62 } = DynamicConfigData.Desc;
    const left = (PlayerModel.banChatTime - ServerTimeModel.getServerTimeMS()) / 1000;
    if (ServerTimeModel.getServerTime() < this.banChatTime) RollTips.show(chat_chatBan);
    else if (left > 0) RollTips.show(StringUtil.format(descAuto62, TimeLib.GetTimeFormatDay(left, 2)));
    else return false;
    return true;
  }

  // Sending

  getSendState() {
    return this.isSendChat;
  }

  /** Says something. With `isResend` the message of this id goes once more, just as it was sent. */
  sendMsg(
    playerId: number,
    chatType: ChatTypeI,
    content: string,
    serverId: number,
    shareType = WORDS,
    successfulTips = "",
    isResend = false,
    msgId = 0,
  ) {
    if (isResend) return this.resend(chatType, msgId);
    const asked = { playerId, chatType, content: typedWords(content), serverId, shareType };
    this.post(asked, { replyToast: successfulTips });
  }

  /** Sends a message of the player's once more, just as it was sent. */
  resend(channel: ChatTypeI, msgId: number) {
    const lists =
      channel === ChatTypeI.PrivateChat ? Object.values(this.privateChatMsgDic).flat() : this.listOf(channel);
    const { sendData } = lists.find((message) => message.msgId === msgId) ?? {};
    delete this.timeMsgIdMap[msgId];
    if (sendData) this.send(sendData, msgId);
  }

  private post(asked: Sending, after: After = {}) {
    this.isSendChat = true;
    if (this.isBanned()) return;
    const msgId = this.addMyMsg(asked);
    this.pauses.begin(asked.chatType);
    this.send(asked, msgId, after);
    if (after.toast) RollTips.show(after.toast);
  }

  private send(asked: Sending, msgId: number, { replyToast, onReply }: After = {}) {
    let timer: ScheduleHandle | undefined;
    const tell = (hasArrived: boolean) => {
      Scheduler.unschedule(timer);
      if (hasArrived === !this.timeMsgIdMap[msgId]) return;
      if (hasArrived) delete this.timeMsgIdMap[msgId];
      else this.timeMsgIdMap[msgId] = 1;
      Dispatcher.dispatchEvent("msg_send_Failed", msgId);
    };
    const failed = () => tell(false);
    timer = Scheduler.scheduleOnce(PATIENCE, failed);
    const arrived = () => {
      tell(true);
      if (replyToast) RollTips.show(replyToast);
      onReply?.();
    };
    RPCReq.send("Chat_SendMessage", asked, arrived, failed, failed);
  }

  /** Shows the player's own words at once. The server's copy of them is left out. */
  addMyMsg(sendData: Sending) {
    const { playerId, chatType, content, shareType, shareParams, exInfo } = sendData;
    const message: ChatMessage = {
      ...{ playerId, chatType, content, shareType, shareParams, exInfo, sendData },
      fromPlayer: this.ownCard,
      receiveMs: ModelManager.ServerTimeModel.getServerTimeMS(),
    };
    this.reviceData(message, true);
    Dispatcher.dispatchEvent("update_chatInfo");
    return message.msgId ?? 0;
  }

  addMyMsg2(sendData: Sending) {
    return this.addMyMsg(sendData);
  }

  // Sharing

  SendShareSkillMessage(
    playerId: number,
    channel: ChatTypeI,
    serverId: number,
    plan: SquadRecord,
    delayList?: readonly number[],
  ) {
    const { skill_share_desc2: content } = DynamicConfigData.Desc;
    const { ids, values } = sharedPlan(ModelManager.SkillEquipModel, plan);
    if (delayList) values.push(JSON.stringify(delayList));
    this.post({
      playerId,
      chatType: channel,
      serverId,
      ...shared(ChatShareType.SkillShare, content, values, ids),
    });
  }

  SendSharePetMessage(playerId: number, channel: ChatTypeI, serverId: number, plan: SquadRecord) {
    const { skill_share_desc6: content } = DynamicConfigData.Desc;
    const { ids, values } = sharedPlan(ModelManager.PetModel, plan);
    this.post({
      playerId,
      chatType: channel,
      serverId,
      ...shared(ChatShareType.PetShare, content, values, ids),
    });
  }

  SendGuildHelpMessage(
    playerId: number,
    channel: ChatTypeI,
    serverId: number,
    { helpId, level, memberId }: { helpId: GuildHelpType; level: number; memberId: number },
    onReply?: () => void,
  ) {
    const share = shared(ChatShareType.GuildHelpShare, "公会求助", [], [helpId, level, memberId]);
    this.post(
      { playerId, chatType: channel, serverId, ...share },
      { replyToast: DynamicConfigData.Desc.chat_tip1, onReply },
    );
  }

  SendShareTeamMessage(
    playerId: number,
    channel: ChatTypeI,
    serverId: number,
    team: { copyType: number; level: number; serverId: number; playerId: number },
  ) {
    const { skill_share_desc7, Team_Copy_Share } = DynamicConfigData.Desc;
    const values = [team.copyType, team.level, team.serverId, team.playerId];
    const share = shared(ChatShareType.Team, skill_share_desc7, values);
    this.post({ playerId, chatType: channel, serverId, ...share }, { toast: Team_Copy_Share });
  }

  SendBattleShareMessage(playerId: number, channel: ChatTypeI, serverId: number, battle: SharedBattle) {
    const { skill_share_desc8, arena_desc22 } = DynamicConfigData.Desc;
    const { recordId, name1, name2, combat1 = 0, combat2 = 0, winSide, hp = 0, buff, toBuff } = battle;
    const { model1 = PLAIN_LOOK, model2 = PLAIN_LOOK } = battle;
    const values = [recordId, name1, name2, combat1, combat2, winSide, model1, model2, hp, buff, toBuff];
    const share = shared(ChatShareType.CrossQualifyingBattle, skill_share_desc8, values);
    this.post({ playerId, chatType: channel, serverId, ...share }, { toast: arena_desc22 });
  }

  SendParkingHelpMessage(
    playerId: number,
    channel: ChatTypeI,
    serverId: number,
    { belongPlayerId, pos }: { belongPlayerId: number; pos: number },
    onReply?: () => void,
  ) {
    const { Parking_tips5, Parking_tips6 } = DynamicConfigData.Desc;
    const share = shared(ChatShareType.ParkingPlunder, Parking_tips5, [], [belongPlayerId, pos]);
    this.post({ playerId, chatType: channel, serverId, ...share }, { replyToast: Parking_tips6, onReply });
  }

  SendShareFishMessage(
    playerId: number,
    channel: ChatTypeI,
    serverId: number,
    fish: object | undefined,
    content: string,
    shareType = ChatShareType.ObtainFish,
  ) {
    this.post({
      playerId,
      chatType: channel,
      serverId,
      ...shared(shareType, content, [JSON.stringify(fish ?? {})]),
    });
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
    RPCReq.send("Chat_SetMessage", { info }, ({ ret }) => this.setChatSetting(ret));
  }

  setChatSetting({ world, guild }: Records["ChatSettings"] = {}) {
    if (world !== undefined) this.chatSetting[ChatSetting.world] = world;
    if (guild !== undefined) this.chatSetting[ChatSetting.guild] = guild;
  }

  // What a text looks like

  /** A chat text as finished markup, in which faces are pictures. */
  parse(text?: string) {
    return text ? readChatText(text).markup : "";
  }

  /** The note on which somebody writes, by its name; 0 is the plain one. */
  getchatBubbleImgById(bubble: number | string = 0) {
    return `ui://UIPublic_Window/${bubble || PLAIN_NOTE}`;
  }

  isRightChatBubble(playerId: number, bubble?: number | string): [isRight: boolean, address: string] {
    return [false, playerId === ModelManager.PlayerModel.userid ? this.getchatBubbleImgById(bubble) : ""];
  }

  getObjDipsplayStr(face: string) {
    return this.parse(`{/${face}}`);
  }
}

/** The fields of a request that shares something. */
function shared(
  shareType: ChatShareType,
  content: string,
  values: readonly (string | number | undefined)[],
  shareParams: number[] = [],
) {
  // Each value goes by its place, so only the last ones may be missing.
  const given = values.slice(0, values.findLastIndex((value) => value !== undefined) + 1);
  const exInfo = given.map((value = "") => ({ data: String(value) }));
  return { shareType, content, shareParams, exInfo };
}

/** What stands in each open slot of a plan, 0 for nothing, with its name and the levels. */
function sharedPlan(model: RosterModel, plan: SquadRecord) {
  const slots = Object.values(plan.squads ?? {});
  const ids = POSITIONS.filter((pos) => model.isSlotOpen(pos)).map(
    (pos) => slots.find((slot) => slot.pos === pos)?.id ?? 0,
  );
  const levels = ids.map((id) => `${model.levelOf(id) || 1},`).join("");
  return { ids, values: [planName({ id: 1, name: plan.name }), levels] };
}
