/** Who knows whom. Between real players it stands with both; the computer's fellows remember nobody. */
import {
  isOnline,
  measure,
  memory,
  NotifyUpdateType,
  offlineSince,
  type Player,
  power,
  RelationshipType,
  sessionMemory,
  shortProfileOf,
} from "#rules";
import { partnersOf } from "../Chat/messages";

export type Kind = keyof typeof RelationshipType;
type Entry = Records["PRelationshipPlayer"];

export const friendState = memory("Friend", () => ({
  friends: [] as number[],
  /** Who would like to be one. */
  applicants: [] as number[],
  blacklist: [] as number[],
  /** To whom today's heart has gone, and whose hearts wait to be collected. */
  sent: [] as number[],
  waiting: [] as number[],
  gotToday: 0,
  /** Who was proposed last, when, and how often there was a new choice. */
  proposed: [] as number[],
  proposedAt: 0,
  choices: 0,
}));

/** What the client's lists show of others, by their id. */
const shown = sessionMemory("friends", (): Record<number, string> => ({}));

export const without = (ids: readonly number[], id: number) => ids.filter((one) => one !== id);
export const including = (ids: readonly number[], id: number) => [...without(ids, id), id];

/** The players behind some ids, as far as there are any. */
export const playersOf = ({ world }: Player, ids: readonly number[]) =>
  ids.flatMap((id) => world.player(id) ?? []);

/** Nobody can have more of them. */
export const MOST_FRIENDS = 50;
export const hasAllFriends = (player: Player) => friendState(player).friends.length >= MOST_FRIENDS;

export const areFriends = (player: Player, other: Player) => friendState(player).friends.includes(other.id);

/** The lists that a client may ask for. */
export function listOf(player: Player, kind: RelationshipType): readonly number[] {
  const { friends, applicants, blacklist } = friendState(player);
  if (kind === RelationshipType.Friend) return friends;
  if (kind === RelationshipType.BeAppliedFriend) return applicants;
  if (kind === RelationshipType.BlackList) return blacklist;
  return kind === RelationshipType.Contact ? partnersOf(player) : [];
}

function flagOf(player: Player, id: number) {
  const { friends, applicants, blacklist, sent, waiting } = friendState(player);
  const holds: [RelationshipType, readonly number[]][] = [
    [RelationshipType.Friend, friends],
    [RelationshipType.BeAppliedFriend, applicants],
    [RelationshipType.BlackList, blacklist],
    [RelationshipType.SendHeart, sent],
    [RelationshipType.ReceiveHeart, waiting],
  ];
  return holds.reduce((flag, [bit, ids]) => flag + (ids.includes(id) ? 2 ** bit : 0), 0);
}

export function infoOf(other: Player): Records["FriendInfo"] {
  const { playerId, serverId, name, level, head, sex, career, useAppearance } = shortProfileOf(other);
  const logoutMS = offlineSince(other);
  return {
    playerId,
    serverId,
    name,
    level,
    head,
    sex,
    useAppearance,
    career,
    combat: String(power(other)),
    logoutMS,
    onlineFlag: logoutMS === 0,
  };
}

/** Its level; 0 for who has none yet. */
export const manorLevelOf = (other: Player) => measure(other, "DrugManorLevel");

const looksOf = (other: Player) =>
  JSON.stringify([shortProfileOf(other), isOnline(other), manorLevelOf(other)]);

export function entryOf(player: Player, other: Player): Entry {
  shown(player)[other.id] = looksOf(other);
  return {
    playerId: other.id,
    flag: flagOf(player, other.id),
    drugManorLevel: manorLevelOf(other),
    playerInfo: infoOf(other),
  };
}

/** The client has somebody in a list, and by now they look different, have come or gone, or have a better manor. */
export function isOutdated(player: Player, other: Player) {
  const known = shown(player)[other.id];
  return known !== undefined && known !== looksOf(other);
}

/** All with whom the player has anything to do. */
export function flagsOf(player: Player): Entry[] {
  const { friends, applicants, blacklist } = friendState(player);
  return [...new Set([...friends, ...applicants, ...blacklist])].map((playerId) => ({
    playerId,
    flag: flagOf(player, playerId),
  }));
}

/** Tells a player that others have come into one of their lists, left it, or changed. */
export function notify(
  player: Player,
  kind: Kind,
  change: keyof typeof NotifyUpdateType,
  others: readonly Player[],
) {
  if (others.length === 0 || !player.hasSession) return;
  player.push("Relationship_Notify", {
    shipType: RelationshipType[kind],
    updateType: NotifyUpdateType[change],
    players: others.map((other) => entryOf(player, other)),
  });
}
