// How anything gets into the chat: `say` for players, `announce` for the server.
import { type ChatRoom, ChatTypeI, meets, memory, type Player, profileOf, type Realm, refuse } from "#rules";

export type Message = Records["ChatMessage"];

type PublicChannel = Exclude<keyof typeof ChatTypeI, "NotUse" | "PrivateChat">;

/** So many lines of a room are kept for those who come later. */
export const KEPT = 30;

/** Of each channel the last lines, by room. */
const book = (channel: PublicChannel) =>
  memory<Record<number, Message[]>, Realm>(`Chat.${channel}`, () => ({}));
const books = {
  World: book("World"),
  world2: book("world2"),
  Guild: book("Guild"),
  System: book("System"),
  SceneBoss: book("SceneBoss"),
};

/** Words, or something shared. */
export type Saying = Partial<Pick<Message, "content" | "shareType" | "shareParams" | "exInfo" | "isHelp">>;

/** Who takes part in a channel stands in the hook `channels` of the feature that it belongs to. */
export function roomOf(player: Player, channel: PublicChannel): ChatRoom | undefined {
  return player.world.book.owned.channels[channel]?.(player);
}

/** Says something in public. What the computer's fellows say isn't kept. */
export function say(channel: PublicChannel, from: Player, saying: Saying) {
  const room = roomOf(from, channel) ?? refuse("Chat_ChatNotOpen");
  const message = { ...spoken(from, ChatTypeI[channel]), ...saying };
  if (!from.isFellow) keep(channel, room, message);
  deliver(room.members, message);
}

/** Fills a row of t_boardingMsg. Values are the game's own words: players go by `players`, things by `items`. */
export interface Named {
  values?: readonly (string | number)[];
  players?: readonly Player[];
  items?: readonly Records["ChatItem"][];
}

/** News for all players of a server, or for those who hear a player in another channel. */
export function announce(
  template: number,
  who: Player | Realm,
  { values = [], players = [], items = [] }: Named = {},
  channel: PublicChannel = "System",
) {
  const room = "realm" in who ? roomOf(who, channel) : { place: who, members: who.players };
  if (!room) return;
  const message: Message = {
    chatType: ChatTypeI[channel],
    contentId: template,
    exInfo: values.map((value) => ({ data: String(value) })),
    entitys: players.map(speakerOf),
    items: [...items],
    receiveMs: who.now(),
  };
  keep(channel, room, message);
  deliver(room.members, message);
}

/** The last lines that a player finds in a channel. */
export function linesFor(player: Player, channel: PublicChannel) {
  const room = roomOf(player, channel);
  return (room && books[channel](room.place)[room.id ?? 0]) ?? [];
}

/** The frame of what somebody says now. */
export const spoken = (from: Player, chatType: ChatTypeI): Message => ({
  ...{ chatType, fromPlayer: speakerOf(from), playerId: from.id, receiveMs: from.now() },
});

export function speakerOf(player: Player): Records["ChatPlayer"] {
  const { playerId, serverId, name, level, grade, head, sex, useAppearance } = profileOf(player);
  return { playerId, serverId, name, level, grade, head, sex, useAppearance, onlineFlag: true };
}

function keep(channel: PublicChannel, { place, id = 0 }: ChatRoom, message: Message) {
  const lines = books[channel](place);
  lines[id] = [...(lines[id] ?? []), message].slice(-KEPT);
}

/** Until a player's chat has opened, it is silent. */
export function deliver(to: readonly Player[], message: Message) {
  for (const player of to)
    if (player.isOnline && hasOpened(player, message.chatType))
      player.push("Chat_ChatMsg", { infos: [message] });
}

export const hasOpened = (player: Player, channel: ChatTypeI) =>
  meets(player, player.row("t_Channel", channel));
