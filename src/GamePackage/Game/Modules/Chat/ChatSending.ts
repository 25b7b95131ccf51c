/*
 * Sends the player's messages and shares, and keeps track of whether they arrive. The share
 * methods pack their data with `shareFields` and pass it to `post`, which checks mute and guild,
 * shows the message locally, starts the cooldown and calls `send`. The local copy comes first
 * because its id links the request to its follow-up actions and its undelivered mark. A resend
 * skips `post` and goes straight to `send` with the request stored in the message.
 */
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
  planName,
  RollTips,
  removeUntypable,
  type SkillOrPetModel,
  SLOT_POSITIONS,
  type SquadRecord,
  serverTime,
  TimeLib,
} from "#game";
import { RPCReq } from "#net";
import { ChatCooldowns } from "./ChatCooldowns";
import { ChatHistory } from "./ChatHistory";
import { PLAIN_TEXT_SHARE } from "./sharedWithServer";

declare global {
  interface EventNames {
    /** A chat message of this player couldn't be delivered, or was delivered after all. */
    msg_send_Failed: [msgId: number];
  }
}

export type SendRequest = Requests["Chat_SendMessage"]["request"];

/**
 * `model1` and `model2`: the fighters' careers. `hp` (the defender's at the start) and the buffs are only given for a
 * duel for a parked mount.
 */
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

/** Seconds. Then the message counts as undelivered. */
const REPLY_TIMEOUT = 15;
const DEFAULT_CAREER = 1001;

interface After {
  /** Shown as soon as the message is sent. */
  toast?: string;
  /**
   * Shown when the server has answered, even if that is after the timeout.
   */
  replyToast?: string;
  onReply?(): void;
}

/** Sends messages if the player may write, and marks undelivered ones. */
export class ChatSending extends ChatHistory {
  /** Until when the player is muted, in seconds of the server's time. */
  banChatTime = 0;
  /**
   * Started in `post` only, so a resend doesn't begin a new cooldown.
   */
  private readonly cooldowns = new ChatCooldowns();
  /** By message id. Kept so that it also happens after a resend. */
  private readonly afterDelivery = new Map<number, After>();

  // Whether the player may write

  /** `tip`: what the player needs to unlock the channel. */
  getChannelIsOpen(channel: ChatTypeI): [isOpen: boolean, tip?: string] {
    const row = DynamicConfigData.t_Channel[channel];
    // A channel without a row in the table counts as closed, with an empty tip.
    if (!row) return [false, ""];
    const [tip] = ModuleUtil.getConditionTip(row);
    return tip === null ? [true] : [false, tip];
  }

  /** Yuan that a player must have paid to write there. */
  getChannelBuyLimit(channel: ChatTypeI): number {
    // 0 means that no payment is needed.
    return (MoneyUtil.isBt() && DynamicConfigData.t_Channel[channel]?.BTcondition) || 0;
  }

  getChannelCountTimeTag(channel: ChatTypeI) {
    return this.cooldowns.check(channel);
  }

  getChannelCountTime(channel: ChatTypeI) {
    return this.cooldowns.left(channel);
  }

  /** Not checked when an undelivered message is resent. */
  isBanned() {
    const { ServerTimeModel, PlayerModel } = ModelManager;
    const { chat_chatBan, descAuto62 } = DynamicConfigData.Desc;
    // This second mute is stored in milliseconds, unlike `banChatTime` of this class. With 90000
    // ms to go, `left` is 90 seconds; zero or less means that it is over.
    const left = (PlayerModel.banChatTime - ServerTimeModel.getServerTimeMS()) / 1000;
    if (serverTime() < this.banChatTime) RollTips.show(chat_chatBan);
    else if (left > 0) RollTips.show(StringUtil.format(descAuto62, TimeLib.GetTimeFormatDay(left, 2)));
    else return false;
    return true;
  }

  /**
   * Like `isBanned`, tells the player the reason itself, so the caller can simply stop.
   */
  private lacksGuild(channel: ChatTypeI) {
    const lacksGuild = channel === ChatTypeI.Guild && !ModelManager.GuildModel.guildHave;
    if (lacksGuild) RollTips.show(DynamicConfigData.Desc.guild_tips36);
    return lacksGuild;
  }

  // Messages

  /** @published */
  getSendState() {
    return this.isSendChat;
  }

  sendMsg(
    playerId: number,
    chatType: ChatTypeI,
    content: string,
    serverId: number,
    shareType = PLAIN_TEXT_SHARE,
    successfulTips = "",
    isResend = false,
    msgId = 0,
  ) {
    // Only the channel and the id matter here: the stored request is sent again, and the other
    // arguments are ignored.
    if (isResend) return this.resend(chatType, msgId);
    const request = { playerId, chatType, content: removeUntypable(content), serverId, shareType };
    this.post(request, { replyToast: successfulTips });
  }

  /**
   * The caller doesn't name the partner, so for a private message the lists of all conversations
   * are searched.
   */
  resend(channel: ChatTypeI, msgId: number) {
    const lists =
      channel === ChatTypeI.PrivateChat ? Object.values(this.privateChatMsgDic).flat() : this.listOf(channel);
    const { sendData } = lists.find((message) => message.msgId === msgId) ?? {};
    // Must happen before sending. With the mark still set, another failure would look like no
    // change and no event would be dispatched.
    delete this.timeMsgIdMap[msgId];
    if (sendData) this.send(sendData, msgId);
  }

  /**
   * If the player is muted or lacks the guild, the request is dropped: no message appears, no
   * cooldown starts and `onReply` is never called.
   */
  private post(request: SendRequest, after: After = {}) {
    this.isSendChat = true;
    if (this.isBanned() || this.lacksGuild(request.chatType)) return;
    const msgId = this.addMyMsg(request);
    this.cooldowns.begin(request.chatType);
    // Stored before sending, because the reply looks it up by id.
    this.afterDelivery.set(msgId, after);
    this.send(request, msgId);
    if (after.toast) RollTips.show(after.toast);
  }

  private send(request: SendRequest, msgId: number) {
    let timer: ScheduleHandle | undefined;
    const setDelivered = (hasArrived: boolean) => {
      Scheduler.unschedule(timer);
      // Dispatches only when the state changes. A prompt reply finds no mark and ends here. After
      // a timeout the mark is set with one event, and a late reply removes it with a second one.
      if (hasArrived === !this.timeMsgIdMap[msgId]) return;
      if (hasArrived) delete this.timeMsgIdMap[msgId];
      else this.timeMsgIdMap[msgId] = 1;
      Dispatcher.dispatchEvent("msg_send_Failed", msgId);
    };
    const onFailed = () => setDelivered(false);
    timer = Scheduler.scheduleOnce(REPLY_TIMEOUT, onFailed);
    const onDelivered = () => {
      setDelivered(true);
      const { replyToast, onReply } = this.afterDelivery.get(msgId) ?? {};
      // Removed at the first reply, so that if both the original and a resend are answered, the
      // toast and the callback happen once.
      this.afterDelivery.delete(msgId);
      if (replyToast) RollTips.show(replyToast);
      onReply?.();
    };
    // Don't skip a message that equals the previous one: the player may want to repeat a sticker.
    RPCReq.sendNow("Chat_SendMessage", request, onDelivered, () => {
      onFailed();
      return false;
    });
  }

  /** Shows the message at once. The server's copy of it is ignored later. */
  addMyMsg(sendData: SendRequest) {
    const { playerId, chatType, content, shareType, shareParams, exInfo } = sendData;
    // The request is kept as `sendData`, which `resend` needs later. The content shown is the one
    // already stripped by `sendMsg`, if it came from there.
    const message: ChatMessage = {
      playerId,
      chatType,
      content,
      shareType,
      shareParams,
      exInfo,
      sendData,
      fromPlayer: this.ownProfile,
      receiveMs: ModelManager.ServerTimeModel.getServerTimeMS(),
    };
    this.reviceData(message, true);
    Dispatcher.dispatchEvent("update_chatInfo");
    // The id isn't in the object built above, so it can only be read after `reviceData`.
    return message.msgId ?? 0;
  }

  /** @published */
  addMyMsg2(sendData: SendRequest) {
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
    // Comes third, after the name and the levels, and is left out if there are no delays.
    if (delayList) values.push(JSON.stringify(delayList));
    this.post({
      playerId,
      chatType: channel,
      serverId,
      ...shareFields(ChatShareType.SkillShare, content, values, ids),
    });
  }

  SendSharePetMessage(playerId: number, channel: ChatTypeI, serverId: number, plan: SquadRecord) {
    const { skill_share_desc6: content } = DynamicConfigData.Desc;
    const { ids, values } = sharedPlan(ModelManager.PetModel, plan);
    this.post({
      playerId,
      chatType: channel,
      serverId,
      ...shareFields(ChatShareType.PetShare, content, values, ids),
    });
  }

  SendGuildHelpMessage(
    playerId: number,
    channel: ChatTypeI,
    serverId: number,
    { helpId, level, memberId }: { helpId: GuildHelpType; level: number; memberId: number },
    onReply?: () => void,
  ) {
    // The numbers travel in `shareParams`, and `exInfo` stays empty.
    const share = shareFields(ChatShareType.GuildHelpShare, "公会求助", [], [helpId, level, memberId]);
    this.post(
      { playerId, chatType: channel, serverId, ...share },
      { replyToast: DynamicConfigData.Desc.chat_tip1, onReply },
    );
  }

  /**
   * Asks in the player's own name. `onSent` runs on the server's reply, not at the moment of
   * sending.
   */
  guild_askForHelp(_event: string, helpId: GuildHelpType, level: number, onSent: () => void) {
    const memberId = ModelManager.PlayerModel.userid;
    const server = ModelManager.LoginModel.getUnitServerId();
    this.SendGuildHelpMessage(memberId, ChatTypeI.Guild, server, { helpId, level, memberId }, onSent);
  }

  SendShareTeamMessage(
    playerId: number,
    channel: ChatTypeI,
    serverId: number,
    team: { copyType: number; level: number; serverId: number; playerId: number },
  ) {
    const { skill_share_desc7, Team_Copy_Share } = DynamicConfigData.Desc;
    // The order is part of the message format, as the receiver reads by position.
    const values = [team.copyType, team.level, team.serverId, team.playerId];
    const share = shareFields(ChatShareType.Team, skill_share_desc7, values);
    this.post({ playerId, chatType: channel, serverId, ...share }, { toast: Team_Copy_Share });
  }

  SendBattleShareMessage(playerId: number, channel: ChatTypeI, serverId: number, battle: SharedBattle) {
    const { skill_share_desc8, arena_desc22 } = DynamicConfigData.Desc;
    const { recordId, name1, name2, combat1 = 0, combat2 = 0, winSide, hp = 0, buff, toBuff } = battle;
    const { model1 = DEFAULT_CAREER, model2 = DEFAULT_CAREER } = battle;
    // Missing combat values and `hp` become 0 and missing careers the default one, so only the two
    // buffs can still be undefined.
    const values = [recordId, name1, name2, combat1, combat2, winSide, model1, model2, hp, buff, toBuff];
    const share = shareFields(ChatShareType.CrossQualifyingBattle, skill_share_desc8, values);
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
    const share = shareFields(ChatShareType.ParkingPlunder, Parking_tips5, [], [belongPlayerId, pos]);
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
    // Without a fish, an empty JSON object is sent, so the first value can still be parsed.
    this.post({
      playerId,
      chatType: channel,
      serverId,
      ...shareFields(shareType, content, [JSON.stringify(fish ?? {})]),
    });
  }
}

function shareFields(
  shareType: ChatShareType,
  content: string,
  values: readonly (string | number | undefined)[],
  shareParams: number[] = [],
) {
  // The receiving client reads these by position, so only missing values at the end can be left out.
  const given = values.slice(0, values.findLastIndex((value) => value !== undefined) + 1);
  // A gap in the middle becomes an empty string to keep later values in place. A battle with
  // `toBuff` but no `buff` gives 11 entries, the tenth empty; with neither it gives 9.
  const exInfo = given.map((value = "") => ({ data: String(value) }));
  return { shareType, content, shareParams, exInfo };
}

/** In the form that `readPlan` reads. */
function sharedPlan(model: SkillOrPetModel, plan: SquadRecord) {
  const slots = Object.values(plan.squads ?? {});
  // Closed slots are left out, and an open slot without a member gives 0. A plan without squads
  // therefore gives only zeros.
  const ids = SLOT_POSITIONS.filter((pos) => model.isSlotOpen(pos)).map(
    (pos) => slots.find((slot) => slot.pos === pos)?.id ?? 0,
  );
  // Runs parallel to `ids`, with a comma after each level, also the last. Level 0 is written as 1,
  // so levels 5 and 0 become "5,1,".
  const levels = ids.map((id) => `${model.levelOf(id) || 1},`).join("");
  return { ids, values: [planName({ id: 1, name: plan.name }), levels] };
}
