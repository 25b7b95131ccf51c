/*
 * Decides who may write what in the chat, and brings a player's client up to date when the chat
 * starts. A sent message passes the checks for access, rate and content in `Chat_SendMessage`
 * before `./messages` stores and delivers it, and bots may then respond. `startChat` serves both
 * the login and the unlocking of the chat: it marks the player as receiving, sends the history and
 * reports missed private messages. The rooms given under `chatChannels` are the ones that
 * `chatRoomOf` looks up for sending and for reading.
 */
import {
  type ChatRoom,
  ChatShareType,
  ChatTypeI,
  HOUR_MS,
  isOpen,
  lastLogoutAt,
  meetsConditions,
  type Player,
  type Realm,
  refuse,
  requireOpen,
  rules,
  rulesOf,
  SECOND_MS,
  startOfDay,
  storedState,
} from "#rules";
import { PLAIN_TEXT_SHARE } from "../../../src/GamePackage/Game/Modules/Chat/sharedWithServer";
import {
  isBlank,
  isTypableLine,
  MAX_CHAT_TEXT_LENGTH,
} from "../../../src/GamePackage/Game/Utils/typedTextRules";
import {
  announceMilestones,
  planBotReaction,
  planBotReply,
  recentBotMessages,
  resetBotReplies,
  scheduleBotMessages,
} from "./botChat";
import {
  chatRoomOf,
  type Message,
  type MessageContent,
  missedMessages,
  newMessage,
  PUBLIC_CHANNELS,
  type PublicChannel,
  privateMessages,
  receivesChat,
  recentMessages,
  sendPrivateMessage,
  sendToChannel,
  startReceivingChat,
} from "./messages";

const RATE_LIMIT = { lines: 5, time: 10 * SECOND_MS };

/**
 * `login` and `opening`: earlier messages per channel that a player gets at login, and when the chat is unlocked.
 * `time`: maximum age of the bots' messages among them.
 */
const HISTORY = { login: 20, opening: 8, time: HOUR_MS };

/**
 * `said` holds times in milliseconds, unlike `banChatTime`, and has at most five entries.
 */
const chatState = storedState("Chat", () => ({
  /** Until when the player is muted, in seconds since 1970. */
  banChatTime: 0,
  said: [] as number[],
  setting: undefined as Records["ChatSettings"] | undefined,
}));

/**
 * Counts lines over all channels together. A refusal leaves before the time is noted, so trying
 * again too early doesn't prolong the wait.
 */
function checkRateLimit(player: Player) {
  const state = chatState(player);
  if (player.nowInSeconds() < state.banChatTime) refuse("Chat_ChatBeBaned");
  // After lines at 0, 1, 2, 3 and 4 seconds, another at 9 seconds is refused; at 10 seconds the
  // first has dropped out and it passes.
  const recently = state.said.filter((time) => time > player.now() - RATE_LIMIT.time);
  if (recently.length >= RATE_LIMIT.lines) refuse("Chat_IsCoolingDown");
  state.said = [...recently, player.now()];
}

/** If the message shares something, such as a fish, its feature checks that part or builds it from its own data. */
function checkedContent(player: Player, request: Requests["Chat_SendMessage"]["request"]): MessageContent {
  const { content = "", shareType = PLAIN_TEXT_SHARE } = request;
  if (isBlank(content)) refuse("Chat_EmptyContent");
  // Spreading counts code points, so a character made of two UTF-16 units counts once.
  if ([...content].length > MAX_CHAT_TEXT_LENGTH) refuse("Chat_MsgTooLong");
  if (!isTypableLine(content)) refuse("Chat_DataError");
  // Drops any `shareParams` and `exInfo` that the client sent along with plain text.
  if (shareType === PLAIN_TEXT_SHARE) return { content, shareType };
  const share =
    rulesOf(player).exclusiveHooks.chatShares[ChatShareType[shareType] as keyof typeof ChatShareType];
  // The feature's result may replace the text, but not the share type, which comes last. A type
  // that no feature handles is refused.
  return { content, ...(share ?? refuse("Chat_DataError"))(player, request), shareType };
}

/** Messages from a player whom the receiver has blocked aren't wanted. */
function handlePrivateMessage(player: Player, partnerId: number, content: MessageContent) {
  const partner = player.world.player(partnerId) ?? refuse("Chat_DataError");
  if (partner === player) refuse("Chat_DataError");
  // Only an explicit false blocks the message; a hook that returns nothing agrees.
  const isWanted = rulesOf(player)
    .hooks("privateMessage")
    .every((hook) => hook(player, partner) !== false);
  // Has to come before the message is stored, because a conversation keeps its lines in the order
  // of storing and the bot's notice belongs above the player's first message.
  if (partner.isBot && isWanted) planBotReply(player, partner, content);
  // An unwanted message is still stored for and shown to its sender, but never reaches the
  // partner.
  sendPrivateMessage(
    player,
    partner,
    { ...newMessage(player, ChatTypeI.PrivateChat, partner), ...content },
    isWanted,
  );
}

const publicRoom = (realm: Realm, channel: "World" | "world2" | "System"): ChatRoom => ({
  realm,
  members: realm.players,
  // Bot messages aren't stored with the room's lines, so they are worked out when somebody asks
  // for the history.
  earlierBotMessages: () => recentBotMessages(realm, channel, HISTORY.time),
});

/**
 * Sorts in place, so it must be given a new array and never the stored lines.
 */
const inOrder = (messages: Message[]) => messages.sort((a, b) => (a.receiveMs ?? 0) - (b.receiveMs ?? 0));

function channelMessages(player: Player, channel: PublicChannel) {
  const before = chatRoomOf(player, channel)?.earlierBotMessages?.() ?? [];
  return inOrder([...recentMessages(player, channel), ...before]);
}

/**
 * Of all public channels. `maxPerChannel` doesn't apply to today's requests for help in the guild, because they may
 * still be open.
 */
function sendLatestMessages(player: Player, maxPerChannel: number) {
  const today = startOfDay(player.now());
  const isHelpRequest = ({ shareType, receiveMs = 0 }: Message) =>
    shareType === ChatShareType.GuildHelpShare && receiveMs >= today;
  // With 30 messages and a maximum of 20, those at positions 10 to 29 remain, plus today's
  // requests for help among the first ten.
  const lastOf = (channel: PublicChannel) =>
    channelMessages(player, channel).filter(
      (message, i, { length }) => i >= length - maxPerChannel || isHelpRequest(message),
    );
  player.push("Chat_LoginHistoryMsg", {
    infos: PUBLIC_CHANNELS.map((channel) => ({ infos: lastOf(channel) })),
  });
}

/**
 * The moment noted by `startReceivingChat` divides history from live messages for `isNewFor`. A
 * `since` of 0 reports any missed message, however old.
 */
function startChat(player: Player, maxPerChannel: number, since = 0) {
  startReceivingChat(player);
  sendLatestMessages(player, maxPerChannel);
  scheduleBotMessages(player.world.league, "World");
  scheduleBotMessages(player.realm, "world2");
  scheduleBotMessages(player.realm, "System");
  const { missedAt } = missedMessages(player);
  if (missedAt && missedAt >= since) player.push("Chat_SendHadOfflinePrivateMsg", {});
  // Cleared even if nothing was reported, so that an old mark can't show up at a later start.
  missedMessages(player).missedAt = 0;
}

export default rules({
  Login_PlayerDataEx(player) {
    const { banChatTime, setting } = chatState(player);
    return { chat: { banChatTime, setting } };
  },

  Login_PlayerDataFinished(player) {
    // Tell the player only about private messages that arrived after the last logout. The client has received earlier
    // ones, if necessary after a reconnect.
    if (isOpen(player, "Chat")) startChat(player, HISTORY.login, lastLogoutAt(player));
    else player.push("Chat_LoginHistoryMsg", {});
  },

  opened: {
    Chat(player) {
      // Without a session, the next login starts the chat instead. A player who already receives
      // messages would get the history twice.
      if (player.hasSession && !receivesChat(player)) startChat(player, HISTORY.opening);
    },
  },

  Chat_SendMessage(player, request) {
    requireOpen(player, "Chat", "Chat_ChatNotOpen");
    if (!meetsConditions(player, player.row("t_Channel", request.chatType))) refuse("Chat_ChatNotOpen");
    // Undefined for any type outside the public channels, which is then handled as a private
    // message.
    const channel = PUBLIC_CHANNELS.find((name) => ChatTypeI[name] === request.chatType);
    if (channel === "System") refuse("Chat_ChatNotOpen");
    checkRateLimit(player);
    const content = checkedContent(player, request);
    if (!channel) handlePrivateMessage(player, request.playerId, content);
    else {
      sendToChannel(channel, player, content);
      // Comes after sending, which refuses if the player has no room in the channel, so bots never
      // react to a message that wasn't sent.
      planBotReaction(player, channel);
    }
    return {};
  },

  Chat_SetMessage(player, { info }) {
    chatState(player).setting = info;
    return { ret: info };
  },

  Chat_GetChatHistory(player, { chatType }) {
    // The other public channels have no request of their own; their history is pushed when the
    // chat starts.
    if (chatType !== ChatTypeI.SceneBoss) refuse("ParamError");
    return { infos: channelMessages(player, "SceneBoss") };
  },

  Relationship_GetPrivateMsg: (player, { playerList = [] }) => ({
    infos: privateMessages(player, playerList),
  }),

  newDay: resetBotReplies,

  counterIncreased: { ChapterPassTimes: announceMilestones, FurnaceEquipTimes: announceMilestones },

  chatChannels: {
    // Must be the same realm for which `startChat` schedules the bots of this channel.
    World: ({ world }) => publicRoom(world.league, "World"),
    world2: ({ realm }) => publicRoom(realm, "world2"),
    System: ({ realm }) => publicRoom(realm, "System"),
  },

  commands: {
    Chat(player, { value1 }) {
      // `value1` is in minutes: 5 mutes for 300 seconds. Zero or a negative number ends the mute
      // at once, because the end is then the current second.
      const banChatTime = player.nowInSeconds() + 60 * Math.max(0, value1);
      chatState(player).banChatTime = banChatTime;
      player.push("Chat_SendBanChatTime", { banChatTime });
    },
  },
});
