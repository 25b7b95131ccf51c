import {
  type ChatRoom,
  ChatTypeI,
  MINUTE_MS,
  type Player,
  type Realm,
  refuse,
  rulesOf,
  shortProfileOf,
  stateById,
  storedState,
} from "#rules";

export type Message = Records["ChatMessage"];

export const PUBLIC_CHANNELS = ["World", "world2", "Guild", "System", "SceneBoss"] as const;
export type PublicChannel = (typeof PUBLIC_CHANNELS)[number];

/** Players created less than this long ago get no messages for the news ticker. */
const NEW_PLAYER_MS = 30 * MINUTE_MS;

const rooms = stateById("Chat.rooms", () => ({ lines: [] as Message[] }));
const conversations = stateById("Chat.letters", () => ({ lines: [] as Message[] }));

/**
 * Time (ms since 1970) of the last private message that arrived while the player was offline or hadn't unlocked the
 * chat; 0 once the client knows of it.
 */
export const missedMessages = storedState("Chat.mailbox", () => ({ missedAt: 0 }));

export type MessageContent = Partial<
  Pick<Message, "content" | "shareType" | "shareParams" | "exInfo" | "isHelp">
>;

/** Undefined without access. */
export function chatRoomOf(player: Player, channel: PublicChannel): ChatRoom | undefined {
  return rulesOf(player).exclusiveHooks.chatChannels[channel]?.(player);
}

export function sendToChannel(channel: PublicChannel, from: Player, content: MessageContent) {
  const room = chatRoomOf(from, channel) ?? refuse("Chat_ChatNotOpen");
  const message = { ...newMessage(from, ChatTypeI[channel]), ...content };
  if (!from.isBot) storeMessage(channel, room, message);
  deliver(room.members, message);
}

/** `values` must be the game's own texts or numbers. */
export interface TemplateValues {
  values?: readonly (string | number)[];
  players?: readonly Player[];
  items?: readonly Records["ChatItem"][];
}

/** `who`: a realm, for all its players; or a player, for everybody in that player's channel, such as their guild's. */
export function announce(
  template: number,
  who: Player | Realm,
  named: TemplateValues = {},
  channel: PublicChannel = "System",
) {
  const room = "realm" in who ? chatRoomOf(who, channel) : { realm: who, members: who.players };
  if (!room) return;
  const message = messageFromTemplate(template, ChatTypeI[channel], who.now(), named);
  storeMessage(channel, room, message);
  deliver(room.members, message);
}

/** `contentId`: the template, a row of t_boardingMsg. */
export function messageFromTemplate(
  contentId: number,
  chatType: ChatTypeI,
  receiveMs: number,
  { values = [], players = [], items = [] }: TemplateValues = {},
): Message {
  const exInfo = values.map((value) => ({ data: String(value) }));
  return { chatType, contentId, receiveMs, exInfo, entitys: players.map(speakerOf), items: [...items] };
}

/** The stored ones: those of real players, and news about them. */
export function recentMessages(player: Player, channel: PublicChannel) {
  const room = chatRoomOf(player, channel);
  return room ? rooms(room.realm, `${channel} ${room.id ?? 0}`).lines : [];
}

export function sendPrivateMessage(from: Player, to: Player, message: Message, isWanted = true) {
  storePrivateMessage(from, to, message);
  if (isWanted) storePrivateMessage(to, from, message);
}

function storePrivateMessage(owner: Player, partner: Player, message: Message) {
  if (owner.isBot) return;
  const conversation = conversations(owner, partner.id);
  const { count } = owner.row("t_Channel", ChatTypeI.PrivateChat);
  conversation.lines = [...conversation.lines, structuredClone(message)].slice(-count);
  deliver([owner], message);
  if (!owner.isConnected || !receivesChat(owner)) missedMessages(owner).missedAt = owner.now();
}

export const haveChatted = (player: Player, partner: Player) => conversations.has(player, partner.id);

export const partnersOf = (player: Player) => conversations.ids(player);

export function privateMessages(player: Player, partners: readonly number[]) {
  const known = conversations.ids(player);
  const partnerIds = partners.length > 0 ? partners.filter((id) => known.includes(id)) : known;
  return partnerIds.flatMap((id) => conversations(player, id).lines);
}

/** `partner`: the receiver of a private message. */
export const newMessage = (from: Player, chatType: ChatTypeI, partner = from): Message => ({
  chatType,
  fromPlayer: speakerOf(from),
  playerId: partner.id,
  receiveMs: from.now(),
});

function speakerOf(player: Player): Records["ChatPlayer"] {
  const { playerId, serverId, name, level, grade, head, sex, useAppearance, guildId, guildName } =
    shortProfileOf(player);
  return {
    playerId,
    serverId,
    name,
    level,
    grade,
    head,
    sex,
    useAppearance,
    guildId,
    guildName,
    onlineFlag: true,
  };
}

function storeMessage(channel: PublicChannel, { realm, id = 0 }: ChatRoom, message: Message) {
  const room = rooms(realm, `${channel} ${id}`);
  const { count } = realm.row("t_Channel", ChatTypeI[channel]);
  room.lines = [...room.lines, structuredClone(message)].slice(-count);
}

export const removeRoom = (realm: Realm, channel: PublicChannel, id: number) =>
  rooms.remove(realm, `${channel} ${id}`);

/** By login, in ms since 1970. Reading each player's stored data for every message would be too slow. */
const receivingSince = new WeakMap<object, number>();

export const receivesChat = ({ login }: Player) => login !== undefined && receivingSince.has(login);

/** Newer than the history that the player's client got when it began to receive messages. */
export const isNewFor = ({ login }: Player, { receiveMs = 0 }: Message) =>
  login !== undefined && receiveMs > (receivingSince.get(login) ?? receiveMs);

export function startReceivingChat(player: Player) {
  if (player.login) receivingSince.set(player.login, player.now());
}

/** Such as those of a new guild. The client lists them without red dots. */
export function sendEarlierMessages(player: Player, infos: Message[]) {
  if (infos.length > 0 && receivesChat(player)) player.push("Chat_LoginHistoryMsg", { infos: [{ infos }] });
}

/** Only to players who are online and have unlocked the chat. */
export function deliver(to: readonly Player[], message: Message) {
  for (const player of to.filter(receivesChat)) {
    const isNewPlayer = player.now() - player.record.createdAt < NEW_PLAYER_MS;
    const runsAcrossScreen = player.tables.t_boardingMsg[message.contentId ?? 0]?.viewType === 1;
    if (!isNewPlayer || !runsAcrossScreen) player.push("Chat_ChatMsg", { infos: [message] });
  }
}
