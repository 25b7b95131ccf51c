/** Bots apply, accept and send hearts, but never begin a private conversation. */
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
import { friendState, hasMaxFriends, including, notify, playersOf } from "./friendLists";
import { befriend, botFriendsOf } from "./friendship";

/**
 * Counts only when a bot accepts; bots that apply by themselves aren't held back by it.
 */
const MAX_BOT_FRIENDS = 12;
/** Share of bots that accept applications, in ten-thousandths. */
const ACCEPT_CHANCE = 9000;
const ANSWER_DELAY_SECONDS = [10, 90] as const;
/** After the player has unlocked the friends list, two bots apply by themselves. */
const APPLICATION_MINUTES = [1, 6];
/** If no suitable bot is online. */
const RETRY_MINUTES = 5;

/**
 * Looks ahead in steps of ten minutes. If the bot isn't online within a day, the result is the
 * time 24 hours after `from`, so the loop always ends.
 */
function nextOnlineTime(bot: Player, from: number) {
  let time = from;
  while (!isOnline(bot, time) && time < from + 24 * HOUR_MS) time += 10 * MINUTE_MS;
  return time;
}

const acceptApplication = onlineJob("Friend.answer", (player, id: number) => {
  const [bot] = playersOf(player, [id]);
  // Checked when the answer is due, because the player may have blocked the bot since applying.
  // The same goes for the limits below, and the application then simply gets no answer.
  if (!bot || friendState(player).blacklist.includes(id)) return;
  if (botFriendsOf(player).length < MAX_BOT_FRIENDS && !hasMaxFriends(player)) befriend(player, bot);
});

export function considerFriendship(player: Player, bot: Player) {
  // The roll depends on the bot and not on the player. About one bot in ten never answers.
  if (!repeatableDice(bot, "friendship").happens(ACCEPT_CHANCE)) return;
  // The answer comes 10 to 90 seconds from now, or later if the bot is offline then.
  const soon = player.now() + dice(player, "Friend").int(...ANSWER_DELAY_SECONDS) * SECOND_MS;
  acceptApplication.plan(player, nextOnlineTime(bot, soon), bot.id);
}

const apply = onlineJob("Friend.apply", (player, step: number) => {
  const { friends, applicants, blacklist } = friendState(player);
  const known = [...friends, ...applicants, ...blacklist];
  // Friends, waiting applicants and blocked players are left out, so no bot applies twice while it
  // is in one of these lists.
  const candidates = player.realm.players.filter(
    (one) => one.isBot && !known.includes(one.id) && isOnline(one),
  );
  const [bot] = nearestInPower(player, 1, candidates);
  // Tries again every five minutes until a bot fits, with the same `step`.
  if (!bot) return planApplication(player, step, RETRY_MINUTES);
  friendState(player).applicants = including(applicants, bot.id);
  notify(player, "BeAppliedFriend", "Add", [bot]);
});

function planApplication(player: Player, step: number, minutes: number) {
  apply.plan(player, player.now() + minutes * MINUTE_MS, step);
}

export function planBotApplications(player: Player) {
  // The minutes also serve as `step`, so the two applications remain distinct, as 1 and 6, through
  // all retries.
  for (const minutes of APPLICATION_MINUTES) planApplication(player, minutes, minutes);
}
