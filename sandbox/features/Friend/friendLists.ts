/** Friendships between real players are stored for both. Bots have no lists of their own. */
import {
  measure,
  NotifyUpdateType,
  offlineSince,
  type Player,
  power,
  RelationshipType,
  sessionState,
  shortProfileOf,
  storedState,
} from "#rules";
import { partnersOf } from "../Chat/messages";

export type Kind = keyof typeof RelationshipType;
type Entry = Records["PRelationshipPlayer"];

export const friendState = storedState("Friend", () => ({
  friends: [] as number[],
  applicants: [] as number[],
  blacklist: [] as number[],
  /** `sent`: friends who got a heart from the player today. `waiting`: friends whose hearts can be collected. */
  sent: [] as number[],
  waiting: [] as number[],
  gotToday: 0,
  /** Recommended players. `choices`: how often new ones were chosen. */
  proposed: [] as number[],
  proposedAt: 0,
  choices: 0,
}));

type Shown = Record<number, string>;

/** What the client's lists show, by list and player id. */
const shown = sessionState("friends", (): { [kind in RelationshipType]?: Shown } => ({
  [RelationshipType.BeAppliedFriend]: {},
  [RelationshipType.Friend]: {},
  [RelationshipType.Contact]: {},
  [RelationshipType.BlackList]: {},
}));

export const without = (ids: readonly number[], id: number) => ids.filter((one) => one !== id);
export const including = (ids: readonly number[], id: number) => [...without(ids, id), id];

export const playersOf = ({ world }: Player, ids: readonly number[]) =>
  ids.flatMap((id) => world.player(id) ?? []);

export const MAX_FRIENDS = 50;
export const hasMaxFriends = (player: Player) => friendState(player).friends.length >= MAX_FRIENDS;

export const areFriends = (player: Player, other: Player) => friendState(player).friends.includes(other.id);

/** Empty for lists that a client may not request. */
export function listOf(player: Player, kind: RelationshipType): readonly number[] {
  const { friends, applicants, blacklist } = friendState(player);
  if (kind === RelationshipType.Friend) return friends;
  if (kind === RelationshipType.BeAppliedFriend) return applicants;
  if (kind === RelationshipType.BlackList) return blacklist;
  return kind === RelationshipType.Contact ? partnersOf(player) : [];
}

function flagOf(player: Player, id: number) {
  const { friends, applicants, blacklist, sent, waiting } = friendState(player);
  const idsByKind: [RelationshipType, readonly number[]][] = [
    [RelationshipType.Friend, friends],
    [RelationshipType.BeAppliedFriend, applicants],
    [RelationshipType.BlackList, blacklist],
    [RelationshipType.SendHeart, sent],
    [RelationshipType.ReceiveHeart, waiting],
  ];
  return idsByKind.reduce((flag, [bit, ids]) => flag + (ids.includes(id) ? 2 ** bit : 0), 0);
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

/** 0 if they have none. */
export const manorLevelOf = (other: Player) => measure(other, "DrugManorLevel");

/** A friend may come and leave between two checks, so being online or not isn't enough. */
const snapshotOf = (other: Player) =>
  JSON.stringify([shortProfileOf(other), offlineSince(other), manorLevelOf(other)]);

export const entryOf = (player: Player, other: Player): Entry => ({
  playerId: other.id,
  flag: flagOf(player, other.id),
  drugManorLevel: manorLevelOf(other),
  playerInfo: infoOf(other),
});

export function noteShown(player: Player, kind: RelationshipType, others: readonly Player[]) {
  const list = shown(player)[kind];
  // After a heart, for example, the client doesn't take over new appearances and manors.
  if (list) for (const other of others) list[other.id] = snapshotOf(other);
}

/** In this list of the player's client. */
export function isOutdated(player: Player, kind: RelationshipType, other: Player) {
  const known = shown(player)[kind]?.[other.id];
  return known !== undefined && known !== snapshotOf(other);
}

export function flagsOf(player: Player): Entry[] {
  const { friends, applicants, blacklist } = friendState(player);
  return [...new Set([...friends, ...applicants, ...blacklist])].map((playerId) => ({
    playerId,
    flag: flagOf(player, playerId),
  }));
}

export function notify(
  player: Player,
  kind: Kind,
  change: keyof typeof NotifyUpdateType,
  others: readonly Player[],
) {
  if (others.length === 0 || !player.hasSession) return;
  noteShown(player, RelationshipType[kind], others);
  player.push("Relationship_Notify", {
    shipType: RelationshipType[kind],
    updateType: NotifyUpdateType[change],
    players: others.map((other) => entryOf(player, other)),
  });
}
