/*
 * Makes and ends friendships, lets befriended bots send hearts, and keeps the client's lists up to
 * date. Both directions of a friendship are changed together, but a bot's side is skipped. Hearts
 * and updates are planned as jobs, so each job checks the stored lists again when it runs.
 */
import {
  dice,
  EntityAttribute,
  MINUTE_MS,
  onlineJob,
  type Player,
  RelationshipType,
  repeatableDice,
  SECOND_MS,
  timeWhenBotIsOnline,
} from "#rules";
import {
  friendState,
  including,
  infoOf,
  isOutdated,
  manorLevelOf,
  notify,
  playersOf,
  without,
} from "./friendLists";

const FIRST_HEART_MINUTES = [1, 5] as const;
/** For changed data of friends and blocked players. */
const UPDATE_INTERVAL_MS = 10 * SECOND_MS;

export const botFriendsOf = (player: Player) =>
  playersOf(player, friendState(player).friends).filter(({ isBot }) => isBot);

/**
 * The friendship may have ended since the heart was planned. At most one heart per friend waits
 * for collection, so a further one is dropped until then.
 */
const receiveHeart = onlineJob("Friend.heart", (player, id: number) => {
  const state = friendState(player);
  if (!state.friends.includes(id) || state.waiting.includes(id)) return;
  state.waiting = including(state.waiting, id);
  notify(player, "ReceiveHeart", "Update", playersOf(player, [id]));
});

function sendFirstHeart(player: Player, bot: Player) {
  receiveHeart.plan(
    player,
    player.now() + dice(player, "Friend").int(...FIRST_HEART_MINUTES) * MINUTE_MS,
    bot.id,
  );
}

/**
 * Each bot friend gets a time at which it is online, chosen by a roll that depends on the bot.
 */
export function sendDailyHearts(player: Player) {
  for (const bot of botFriendsOf(player))
    receiveHeart.plan(
      player,
      timeWhenBotIsOnline(bot, player.now(), repeatableDice(bot, "heart").next()),
      bot.id,
    );
}

/**
 * The changed looks are pushed first, while the arguments are evaluated. `notify` then sends the
 * entries and notes them as shown, so the next run doesn't send the same change again. If nobody
 * has changed, it sends nothing.
 */
const sendChangedFriends = onlineJob("Friend.look", (player) => {
  const { friends, blacklist } = friendState(player);
  for (const [kind, ids] of [["Friend", friends] as const, ["BlackList", blacklist] as const])
    notify(player, kind, "Update", sendChangedLooks(player, RelationshipType[kind], playersOf(player, ids)));
  watchFriendList(player);
});

/**
 * Call this before a list is sent again: that redraws the client's list, but the appearance and manor level of players
 * who are in it already stay as they were. Returns the players who have changed in any way.
 */
export function sendChangedLooks(player: Player, kind: RelationshipType, others: readonly Player[]) {
  // Players the client hasn't been shown in this list don't count as changed, because their full
  // entry is still to come.
  const changed = others.filter((other) => isOutdated(player, kind, other));
  for (const other of changed) {
    const news = { playerId: other.id, miniPlayer: infoOf(other), val: manorLevelOf(other) };
    // Both messages carry the same data, and only `type` tells the client which part to take over.
    for (const type of [EntityAttribute.MiniPlayer, EntityAttribute.DrugManorLevel])
      player.push("Relationship_UpdatePlayerInfo", { ...news, type });
  }
  return changed;
}

/**
 * Each run plans the next one, so the updates go on until both lists are empty. After that, a new
 * friend starts them again.
 */
export function watchFriendList(player: Player, wait = UPDATE_INTERVAL_MS) {
  const { friends, blacklist } = friendState(player);
  if (friends.length + blacklist.length > 0) sendChangedFriends.plan(player, player.now() + wait);
}

/**
 * Doesn't check for a full friends list, so the caller has to, as `acceptApplication` does.
 */
export function befriend(player: Player, other: Player) {
  for (const [one, another] of [
    [player, other],
    [other, player],
  ]) {
    if (one.isBot) continue;
    const state = friendState(one);
    // Must be read before the next line removes the applicant. Otherwise the client would never be
    // told to delete the application.
    const hadApplied = state.applicants.includes(another.id);
    state.applicants = without(state.applicants, another.id);
    // An id that is already in the list moves to its end and isn't added twice.
    state.friends = including(state.friends, another.id);
    if (hadApplied) notify(one, "BeAppliedFriend", "Delete", [another]);
    notify(one, "Friend", "Add", [another]);
    watchFriendList(one);
    if (another.isBot) sendFirstHeart(one, another);
  }
}

/**
 * A heart that wasn't collected is lost with the friendship. `sent` isn't touched, so a heart
 * given today stays noted even if the two become friends again.
 */
export function endFriendship(player: Player, other: Player) {
  for (const [one, another] of [
    [player, other],
    [other, player],
  ]) {
    // Each side is checked by itself, so nothing is sent to a player who doesn't have the other in
    // the list.
    if (one.isBot || !friendState(one).friends.includes(another.id)) continue;
    const state = friendState(one);
    state.friends = without(state.friends, another.id);
    state.waiting = without(state.waiting, another.id);
    notify(one, "Friend", "Delete", [another]);
  }
}
