/** What the computer's fellows do as friends. They apply, accept and send hearts; they never write first. */
import {
  dice,
  HOUR_MS,
  isOnline,
  MINUTE_MS,
  nearestInPower,
  onlineJob,
  type Player,
  repeatableDice,
  SECOND_MS,
} from "#rules";
import { friendState, hasAllFriends, including, notify, playersOf } from "./friendLists";
import { befriend, botFriendsOf } from "./friendship";

/** So many of a player's friends are the computer's at most. */
const MOST = 12;
/** Of ten thousand fellows so many like to make friends. */
const FRIENDLY = 9000;
const ANSWER = [10, 90] as const;
/** Two make the first step, so many minutes after friendships have begun to exist. */
const FIRST_STEPS = [1, 6];
/** Minutes until somebody else may have come. */
const PATIENCE = 5;

/** When somebody is there next, within a day. */
function nextSitting(bot: Player, from: number) {
  let time = from;
  while (!isOnline(bot, time) && time < from + 24 * HOUR_MS) time += 10 * MINUTE_MS;
  return time;
}

const answer = onlineJob("Friend.answer", (player, id: number) => {
  const [bot] = playersOf(player, [id]);
  if (!bot || friendState(player).blacklist.includes(id)) return;
  if (botFriendsOf(player).length < MOST && !hasAllFriends(player)) befriend(player, bot);
});

/** A fellow thinks an application over, once they are there. Some keep to themselves. */
export function considerFriendship(player: Player, bot: Player) {
  if (!repeatableDice(bot, "friendship").happens(FRIENDLY)) return;
  const soon = player.now() + dice(player, "Friend").int(...ANSWER) * SECOND_MS;
  answer.plan(player, nextSitting(bot, soon), bot.id);
}

/** The nearest in strength who is there asks to be a friend. */
const apply = onlineJob("Friend.apply", (player, step: number) => {
  const { friends, applicants, blacklist } = friendState(player);
  const known = [...friends, ...applicants, ...blacklist];
  const free = player.realm.players.filter((one) => one.isBot && !known.includes(one.id) && isOnline(one));
  const [bot] = nearestInPower(player, 1, free);
  if (!bot) return takeStep(player, step, PATIENCE);
  friendState(player).applicants = including(applicants, bot.id);
  notify(player, "BeAppliedFriend", "Add", [bot]);
});

function takeStep(player: Player, step: number, minutes: number) {
  apply.plan(player, player.now() + minutes * MINUTE_MS, step);
}

export function makeFirstSteps(player: Player) {
  for (const minutes of FIRST_STEPS) takeStep(player, minutes, minutes);
}
