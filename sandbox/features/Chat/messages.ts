// How anything gets into the chat: `say` for players, `announce` for the server, `write` for letters.
import {
  type ChatRoom,
  ChatTypeI,
  keyedMemory,
  MINUTE_MS,
  memory,
  type Player,
  type Realm,
  refuse,
  shortProfileOf,
} from "#rules";

export type Message = Records["ChatMessage"];

export const PUBLIC = ["World", "world2", "Guild", "System", "SceneBoss"] as const;
export type PublicChannel = (typeof PUBLIC)[number];

/** So many lines of a room or a conversation are kept for those who come later. */
const KEPT = 30;
/** Milliseconds of a new player's life in which no news run across the screen. */
const YOUTH = 30 * MINUTE_MS;

const rooms = keyedMemory("Chat.rooms", () => ({ lines: [] as Message[] }));
const letters = keyedMemory("Chat.letters", () => ({ lines: [] as Message[] }));

/** When somebody has last written to a player who may not have heard it, or had no chat yet. */
export const missedMessages = memory("Chat.mailbox", () => ({ missedAt: 0 }));

/** Words, or something shared. */
export type MessageContent = Partial<
  Pick<Message, "content" | "shareType" | "shareParams" | "exInfo" | "isHelp">
>;

/** Who takes part in a channel stands in the hook `channels` of the feature that it belongs to. */
export function chatRoomOf(player: Player, channel: PublicChannel): ChatRoom | undefined {
  return player.world.rules.exclusiveHooks.chatChannels[channel]?.(player);
}

/** Says something in public. What the computer's fellows say isn't kept. */
export function sendToChannel(channel: PublicChannel, from: Player, saying: MessageContent) {
  const room = chatRoomOf(from, channel) ?? refuse("Chat_ChatNotOpen");
  const message = { ...newMessage(from, ChatTypeI[channel]), ...saying };
  if (!from.isBot) keep(channel, room, message);
  deliver(room.members, message);
}

/** Fills a row of t_boardingMsg. Values are the game's own words: players go by `players`, things by `items`. */
export interface TemplateValues {
  values?: readonly (string | number)[];
  players?: readonly Player[];
  items?: readonly Records["ChatItem"][];
}

/** News for all players of a server, or for those who hear a player in another channel. */
export function announce(
  template: number,
  who: Player | Realm,
  named: TemplateValues = {},
  channel: PublicChannel = "System",
) {
  const room = "realm" in who ? chatRoomOf(who, channel) : { realm: who, members: who.players };
  if (!room) return;
  const message = messageFromTemplate(template, ChatTypeI[channel], who.now(), named);
  keep(channel, room, message);
  deliver(room.members, message);
}

/** What the server says by a template. */
export function messageFromTemplate(
  contentId: number,
  chatType: ChatTypeI,
  receiveMs: number,
  { values = [], players = [], items = [] }: TemplateValues = {},
): Message {
  const exInfo = values.map((value) => ({ data: String(value) }));
  return { chatType, contentId, receiveMs, exInfo, entitys: players.map(speakerOf), items: [...items] };
}

/** The last lines of real players, and the news about them, that a player finds in a channel. */
export function recentMessages(player: Player, channel: PublicChannel) {
  const room = chatRoomOf(player, channel);
  return room ? rooms(room.realm, `${channel} ${room.id ?? 0}`).lines : [];
}

/** A letter lies with both, unless it isn't wanted. */
export function sendPrivateMessage(from: Player, to: Player, message: Message, isWanted = true) {
  keepLetter(from, to, message);
  if (isWanted) keepLetter(to, from, message);
}

/** The computer's fellows forget theirs. */
function keepLetter(owner: Player, partner: Player, message: Message) {
  if (owner.isBot) return;
  const talk = letters(owner, partner.id);
  talk.lines = [...talk.lines, message].slice(-KEPT);
  deliver([owner], message);
  if (!owner.isConnected || !hearsChat(owner)) missedMessages(owner).missedAt = owner.now();
}

/** Whether the two have written to each other before. */
export const haveChatted = (player: Player, partner: Player) => letters.has(player, partner.id);

/** With whom a player has exchanged letters. */
export const partnersOf = (player: Player) => letters.ids(player).map(Number);

/** The letters exchanged with some players; without any, with all. */
export function privateMessages(player: Player, partners: readonly number[]) {
  const known = letters.ids(player);
  const asked = partners.length > 0 ? partners.map(String).filter((id) => known.includes(id)) : known;
  return asked.flatMap((id) => letters(player, id).lines);
}

/** The frame of what somebody says now. `partner` is to whom, if it isn't said in public. */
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

function keep(channel: PublicChannel, { realm, id = 0 }: ChatRoom, message: Message) {
  const room = rooms(realm, `${channel} ${id}`);
  room.lines = [...room.lines, message].slice(-KEPT);
}

/** The visits whose client hears the chat. Asking a player's memory for every line would cost more than all talk. */
const listening = new WeakSet<object>();

export const hearsChat = ({ login }: Player) => login !== undefined && listening.has(login);

/** From now on the player hears what is said. */
export function beginToListen({ login }: Player) {
  if (login) listening.add(login);
}

/** Brings what was said before: it stands in the chat, and is no news. */
export function tellHistory(player: Player, infos: Message[]) {
  if (infos.length > 0 && hearsChat(player)) player.push("Chat_LoginHistoryMsg", { infos: [{ infos }] });
}

/** Lets all hear it who are there, and whose chat has opened. */
export function deliver(to: readonly Player[], message: Message) {
  for (const player of to.filter(hearsChat)) {
    const isYoung = player.now() - player.record.createdAt < YOUTH;
    const runs = player.tables.t_boardingMsg[message.contentId ?? 0]?.viewType === 1;
    if (!isYoung || !runs) player.push("Chat_ChatMsg", { infos: [message] });
  }
}
