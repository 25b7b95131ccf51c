/*
 * Answers the clients' requests about friends, applicants, blocked players, recommendations and
 * hearts. A request for one other player is passed to the handler for its relationship type, which
 * checks the conditions, changes the `friendState` of one or both players and then notifies them.
 * `refuse` throws, so the checks have to come before the changes. Bots take another path: they
 * decide about applications by their own plan and don't receive hearts. Login and the new day
 * bring the client up to date.
 */
import {
  grant,
  isOnline,
  measure,
  nearestInPower,
  type Player,
  pickRealPlayers,
  RelationshipType,
  refuse,
  requireOpen,
  rules,
  SECOND_MS,
} from "#rules";
import { goldPerTask } from "../../balance";
import { amountOf } from "../../currenciesAndMaterials";
import { haveChatted } from "../Chat/messages";
import { considerFriendship, planBotApplications } from "./botFriends";
import {
  areFriends,
  entryOf,
  flagsOf,
  friendState,
  hasMaxFriends,
  including,
  infoOf,
  type Kind,
  listOf,
  noteShown,
  notify,
  playersOf,
  without,
} from "./friendLists";
import { befriend, endFriendship, sendChangedLooks, sendDailyHearts, watchFriendList } from "./friendship";

/**
 * A full blacklist refuses the request with an error, whereas an application to a player with a
 * full list is dropped silently.
 */
const MAX_LENGTHS = { blacklist: 50, applicants: 50 };
/**
 * Recommended players. The client shows this many without scrolling. It lists the weakest first, so in a longer list
 * the strongest would be overlooked.
 */
const PROPOSED = 5;
/**
 * Among this many bots nearest in power, those that are online are preferred.
 */
const SIMILAR_BOT_COUNT = 28;

/** To collect per day. */
function maxHearts(player: Player) {
  const steps = Object.values(player.row("RelationshipConfig", RelationshipType.GotHeart));
  // The comparison is strict and takes the first match, so the rows must be in rising order of
  // level. With the limits 60 and 100, level 59 gives 10 hearts, level 60 gives 20 and level 100
  // gives 30.
  return steps.find(({ level }) => measure(player, "PlayerLevel") < level)?.count ?? 30;
}

const sendState = (player: Player) =>
  player.push("Relationship_UpdateRelationshipOdm", { relationship: stateOf(player) });

/**
 * Login and later updates share this, so the client gets the same fields both times.
 */
function stateOf(player: Player) {
  const { proposedAt, gotToday } = friendState(player);
  return { lastRecommendMs: proposedAt, todayGotHeart: gotToday };
}

/** In seconds. */
function recommendationCooldown(player: Player) {
  const { value: minutes = 0 } = player.row("t_const", "RelationshipRecommendFreeCD");
  // Zero or less means that the wait is over. Example: proposed at 1,000,400 ms with a wait of 10
  // minutes, and the client's clock at 1,100 s: 1,001 + 600 - 1,100 = 501 seconds left. Rounding
  // up keeps the wait from ending early.
  return Math.ceil(friendState(player).proposedAt / SECOND_MS) + 60 * minutes - player.secondsOnClient();
}

/**
 * Looks just at the player's own lists. Whether the other one has blocked the player is not
 * revealed.
 */
function isStranger(player: Player, { id }: Player) {
  const { friends, blacklist } = friendState(player);
  return !friends.includes(id) && !blacklist.includes(id);
}

/**
 * Up to three real players, active ones if possible, then other bots than last time: first those of similar strength
 * that are online.
 */
function propose(player: Player) {
  const state = friendState(player);
  // Asks for as many players as the realm has, because friends and blocked players are removed
  // afterwards. Filtering keeps the order by power.
  const strangers = nearestInPower(player, player.realm.players.length).filter((one) =>
    isStranger(player, one),
  );
  const real = pickRealPlayers(strangers, Math.ceil(PROPOSED / 2), state.choices);
  const bots = strangers.filter(({ id, isBot }) => isBot && !state.proposed.includes(id));
  // Moves the start five bots further with each new choice and wraps around. With 25 bots the
  // starts are 0, 5, 10, 15 and 0 again, so enough bots follow to fill the list. `Math.max` avoids
  // a remainder by zero or a negative number when there are five bots or fewer.
  const turn = (state.choices * PROPOSED) % Math.max(1, bots.length - PROPOSED);
  // They can soon accept the friendship.
  const present = bots.slice(0, SIMILAR_BOT_COUNT).filter((bot) => isOnline(bot));
  // A set keeps the order of insertion and drops repeated players, so real players come first and
  // a bot that is in both groups takes one place.
  const all = new Set([...real, ...present, ...bots.slice(turn)]);
  state.proposed = [...all].slice(0, PROPOSED).map(({ id }) => id);
  state.proposedAt = player.now();
  state.choices++;
  sendState(player);
}

function apply(player: Player, other: Player) {
  const { friends, applicants, blacklist, proposed } = friendState(player);
  if (friends.includes(other.id)) refuse("Relationship_AlreadyFriend");
  if (blacklist.includes(other.id)) refuse("Relationship_AlreadyBlack");
  if (hasMaxFriends(player)) refuse("Relationship_FriendsMaxCount");
  // Happens before the cases below, so the other player leaves the proposals even if the
  // application is dropped silently.
  friendState(player).proposed = without(proposed, other.id);
  // Both want the friendship, so no second application is stored.
  if (applicants.includes(other.id)) return answerApplication(player, other, true);
  if (other.isBot) return considerFriendship(player, other);
  const theirs = friendState(other);
  // Applicants aren't told that they are blocked, or that the list is full.
  if (theirs.blacklist.includes(player.id) || theirs.applicants.length >= MAX_LENGTHS.applicants) return;
  theirs.applicants = including(theirs.applicants, player.id);
  notify(other, "BeAppliedFriend", "Add", [player]);
}

function answerApplication(player: Player, other: Player, isWelcome: boolean) {
  const state = friendState(player);
  if (!state.applicants.includes(other.id)) refuse("Relationship_NotAppliedList");
  // A rejection is reported to the player who rejects; the applicant hears nothing.
  if (!isWelcome) {
    state.applicants = without(state.applicants, other.id);
    return notify(player, "BeAppliedFriend", "Delete", [other]);
  }
  // Both lists may have filled up since the application was made, so both are checked now. The
  // limit isn't applied to bots. Removing the accepted application is left to `befriend`.
  if (hasMaxFriends(player)) refuse("Relationship_FriendsMaxCount");
  if (!other.isBot && hasMaxFriends(other)) refuse("Relationship_PassiveFriendsMax");
  befriend(player, other);
}

function blacklist(player: Player, other: Player, isAdded: boolean) {
  const state = friendState(player);
  if (isAdded) {
    if (state.blacklist.includes(other.id)) refuse("Relationship_AlreadyBlack");
    if (state.blacklist.length >= MAX_LENGTHS.blacklist) refuse("Relationship_BlackListMaxCount");
    // Called without asking whether they are friends, so `endFriendship` must also accept
    // strangers.
    endFriendship(player, other);
    // Drops open applications in both directions, otherwise one could still be accepted after the
    // block. The checks are needed because `answerApplication` refuses if there is no application.
    if (state.applicants.includes(other.id)) answerApplication(player, other, false);
    if (friendState(other).applicants.includes(player.id)) answerApplication(other, player, false);
  }
  state.blacklist = isAdded ? including(state.blacklist, other.id) : without(state.blacklist, other.id);
  notify(player, "BlackList", isAdded ? "Add" : "Delete", [other]);
  watchFriendList(player);
}

function sendHearts(player: Player, friends: readonly Player[]) {
  const state = friendState(player);
  for (const friend of friends) {
    // Noted for bots too, so that they also count as served today. They just don't get a waiting
    // heart.
    state.sent = including(state.sent, friend.id);
    if (friend.isBot) continue;
    friendState(friend).waiting = including(friendState(friend).waiting, player.id);
    notify(friend, "ReceiveHeart", "Update", [player]);
  }
  notify(player, "SendHeart", "Update", friends);
}

function collectHearts(player: Player, friends: readonly Player[]) {
  const state = friendState(player);
  const left = maxHearts(player) - state.gotToday;
  if (left <= 0) refuse("Relationship_DailyGotHeartLimit");
  // If 10 hearts are allowed, 8 are used and 5 are waiting, the first 2 are collected and the
  // other 3 stay in `waiting`.
  const collected = friends.slice(0, left);
  state.waiting = state.waiting.filter((id) => !collected.some((friend) => friend.id === id));
  state.gotToday += collected.length;
  const gold = goldPerTask(Math.max(1, measure(player, "Chapter"))) * collected.length;
  grant(player, [amountOf("gold", gold)], "Relationship_GotHeartRewards");
  // Before the hearts themselves, whose red dots depend on today's number of collected hearts.
  sendState(player);
  notify(player, "GotHeart", "Update", collected);
}

/**
 * A request for a single heart is refused if there is nothing to do, while the requests for many
 * hearts leave such friends out.
 */
const oneHeart = {
  SendHeart(player: Player, friend: Player) {
    if (friendState(player).sent.includes(friend.id)) refuse("Relationship_AlreadySendHeart");
    sendHearts(player, [friend]);
  },
  GotHeart(player: Player, friend: Player) {
    if (!friendState(player).waiting.includes(friend.id)) refuse("Relationship_AlreadyGotHeart");
    collectHearts(player, [friend]);
  },
};

/** `isAdded`: whether the relationship begins or ends; for an application, whether it is accepted. */
const relationshipChanges: { [Name in Kind]?: (player: Player, other: Player, isAdded: boolean) => void } = {
  ApplyFriend: apply,
  BeAppliedFriend: answerApplication,
  Friend(player, other, isAdded) {
    // A friendship can't be requested directly; it begins with an application that is accepted.
    if (isAdded) refuse("ParamError");
    if (!areFriends(player, other)) refuse("Relationship_NotFriend");
    endFriendship(player, other);
  },
  BlackList: blacklist,
  // Hearts ignore `isAdded`, because they can't be taken back.
  SendHeart: (player, other) => withFriend(player, other, oneHeart.SendHeart),
  GotHeart: (player, other) => withFriend(player, other, oneHeart.GotHeart),
};

/**
 * Checks the friendship first, so a player who isn't a friend gets this error and not one about
 * hearts.
 */
function withFriend(player: Player, other: Player, act: typeof oneHeart.SendHeart) {
  if (!areFriends(player, other)) refuse("Relationship_HeartNotFriend");
  act(player, other);
}

export default rules({
  Login_PlayerDataEx: (player) => ({ relationship: stateOf(player) }),

  Login_PlayerDataFinished(player) {
    player.push("Relationship_PlayerInfo", { relationships: flagsOf(player) });
    // Friends who are connected check their lists without delay and so notice the login.
    for (const friend of playersOf(player, friendState(player).friends))
      if (friend.hasSession) watchFriendList(friend, 0);
    watchFriendList(player);
  },

  opened: { friend: planBotApplications },

  newDay(player) {
    const state = friendState(player);
    // `waiting` isn't reset, so hearts from earlier days can still be collected.
    Object.assign(state, { sent: [], gotToday: 0 });
    if (player.isBot) return;
    // Also runs for players who are offline; just the messages below need a session.
    sendDailyHearts(player);
    if (!player.hasSession) return;
    sendState(player);
    // Names the whole friend list, because the reset has made hearts available for all of them
    // again.
    notify(player, "SendHeart", "Update", playersOf(player, state.friends));
  },

  Relationship_ReqList(player, { shipType }) {
    const others = playersOf(player, listOf(player, shipType));
    // Must come before `noteShown`, which records what the client now knows. In the opposite
    // order, changed looks would seem to be known already.
    sendChangedLooks(player, shipType, others);
    noteShown(player, shipType, others);
    return { playerData: others.map((other) => entryOf(player, other)) };
  },

  Relationship_ReqRecommend(player, { reqLast }) {
    requireOpen(player, "friend");
    const cooldown = recommendationCooldown(player);
    if (!reqLast && cooldown > 0) refuse("Relationship_SearchPlayerFail", cooldown);
    // A request for the last proposals creates new ones just if none are left and the wait is
    // over. A request for new ones gets here only after the wait.
    if (!reqLast || (cooldown <= 0 && friendState(player).proposed.length === 0)) propose(player);
    // Without players who have become friends or were blocked meanwhile.
    const others = playersOf(player, friendState(player).proposed).filter((one) => isStranger(player, one));
    return { playerDatas: others.map(infoOf) };
  },

  Relationship_AddOrDelete(player, { shipType, playerId, add = false }) {
    requireOpen(player, "friend");
    const other = player.world.player(playerId) ?? refuse("Relationship_NotFindPlayer");
    if (other === player) refuse("Relationship_SearchSelf");
    // The enum turns the number into its name. Unknown numbers and types without a handler, such
    // as `Contact`, end in the refusal.
    const act = relationshipChanges[RelationshipType[shipType] as Kind] ?? refuse("ParamError");
    act(player, other, add);
    return {};
  },

  Relationship_OneKeySendGotHeart(player, { shipType }) {
    requireOpen(player, "friend");
    // The requests below start from `friends`, so hearts of former friends are left out, and the
    // order of that list decides who comes first when the daily limit cuts it.
    const { friends, sent, waiting } = friendState(player);
    if (shipType === RelationshipType.SendHeart)
      sendHearts(
        player,
        playersOf(
          player,
          friends.filter((id) => !sent.includes(id)),
        ),
      );
    else if (shipType === RelationshipType.GotHeart)
      collectHearts(
        player,
        playersOf(
          player,
          friends.filter((id) => waiting.includes(id)),
        ),
      );
    else refuse("ParamError");
    return {};
  },

  /** To show a private message, a client needs the other player in its contact list. */
  privateMessage(from, to) {
    if (!haveChatted(from, to)) notify(from, "Contact", "Add", [to]);
    if (to.isBot) return;
    // Comes after the sender's contact was added and returns `false` instead of refusing, so the
    // sender gets no error that would reveal the block.
    if (friendState(to).blacklist.includes(from.id)) return false;
    // Check this separately: if the receiver had blocked the sender, the sender's earlier messages never arrived.
    if (!haveChatted(to, from)) notify(to, "Contact", "Add", [from]);
  },
});
