/** Apart from greetings, the messages are calculated from the time, and sent while a real member is online. */
import {
  ChatTypeI,
  chapterOfBotAt,
  HOUR_MS,
  MINUTE_MS,
  onlineJob,
  type Player,
  SECOND_MS,
  startOfDay,
} from "#rules";
import { botSmallTalk, onlineBots } from "../Chat/botChat";
import { stickerId } from "../Chat/emojis";
import {
  deliver,
  type Message,
  newMessage,
  recentMessages,
  sendEarlierMessages,
  sendToChannel,
} from "../Chat/messages";
import { botDonations, DONATIONS } from "./botGuilds";
import { GuildLogType, guildIdOf, guildOf, membersOf } from "./guilds";
import { botHelpRequest, messageOf, openBotRequests, requestEnd, sendHelpRequests } from "./mutualHelp";
import { trialBoxKinds } from "./trialBalance";
import { botTrialFights, boxInfo } from "./trialBoxes";

const INTERVAL_MS = 4 * MINUTE_MS;
/**
 * Without news, bots write only in one interval out of this many. Which one changes each time: otherwise the same bots
 * might always get the turn.
 */
const SMALL_TALK_EVERY = 4;
const hasSmallTalk = (interval: number) =>
  interval % SMALL_TALK_EVERY === Math.floor(interval / SMALL_TALK_EVERY) % SMALL_TALK_EVERY;
/**
 * Bots take turns of `INTERVAL_MS`. If fewer than this are online, some turns stay unused, so that a single bot doesn't
 * write all the time.
 */
const MIN_TURNS_PER_ROUND = 3;
/** No news and no small talk between midnight and this time of the day. */
const MORNING = 8 * HOUR_MS;
const SOON = 3 * SECOND_MS;
/** Number of `recentGuildBotMessages` that a new member gets, at most. */
const REMEMBERED = 10;

/**
 * `TRIAL_TEXTS` after winning a box ("%s") in the guild's trial, `DONATION_TEXTS` after a bot's last donation of the
 * day.
 */
const TRIAL_TEXTS = [
  "敲了镇院钟，带回一只%s。",
  "镇院钟一响，掉下一只%s。",
  "钟声还没散，%s已经到手。",
  "对着大钟练拳，换来一只%s。",
];
const DONATION_TEXTS = ["今天的捐献都交了。", "捐献交齐了，回去喝茶。", "捐献交完，钱袋瘦了一圈。"];

const wordingAt = (wordings: readonly string[], time: number) =>
  wordings[Math.floor(time / MINUTE_MS) % wordings.length];

/** Depends only on the guild and the time, so all members read the same. */
function messageAt(player: Player, interval: number): Message | undefined {
  const time = interval * INTERVAL_MS;
  if (time - startOfDay(time) < MORNING) return;
  const present = onlineBots(membersOf(player.realm, guildIdOf(player)), time);
  const round = Math.max(MIN_TURNS_PER_ROUND, present.length);
  const bot = present[interval % round];
  if (!bot) return;
  const content =
    newsText(bot, time - round * INTERVAL_MS, time) ??
    (hasSmallTalk(interval) ? botSmallTalk(bot, chapterOfBotAt(bot, time), "Guild", time).join("") : "");
  if (!content) return;
  return { ...newMessage(bot, ChatTypeI.Guild), content, shareType: 9, receiveMs: time };
}

function newsText(bot: Player, from: number, to: number) {
  const fight = botTrialFights(bot, to).findLast(({ at }) => at <= to && at > from);
  const [best] = fight?.box.toReversed() ?? [];
  const box = trialBoxKinds.find(({ id }) => id === best?.boxId);
  if (fight && box) return wordingAt(TRIAL_TEXTS, fight.at).replace("%s", box.name);
  const hasDonatedAll = (time: number) => botDonations(bot, startOfDay(time), time) === DONATIONS;
  if (hasDonatedAll(to) && !hasDonatedAll(from)) return wordingAt(DONATION_TEXTS, to);
  const request = botHelpRequest(bot, to);
  if (request.at <= to && request.at > from)
    return `熔炉正往${request.level + 1}级升，还要${Math.ceil((requestEnd(request) - to) / HOUR_MS)}小时。`;
  // Only the bot that writes next welcomes a new member.
  const hasJoined = ({ type, sec }: Records["GuildLogEntry"]) =>
    type === GuildLogType.Joined && sec * SECOND_MS <= to && sec * SECOND_MS > to - INTERVAL_MS;
  return guildOf(bot)?.log.some(hasJoined) ? "今天多了一位同门，欢迎。" : undefined;
}

/** Of the last hour, for members who log in or join now. */
export function recentGuildBotMessages(player: Player) {
  const last = Math.floor(player.now() / INTERVAL_MS);
  const intervals = Array.from({ length: HOUR_MS / INTERVAL_MS }, (_, back) => last - back);
  return intervals.flatMap((interval) => messageAt(player, interval) ?? []);
}

/** Requests for help after `askedSince`, messages and won boxes after `saidSince`. */
const sendBotMessages = onlineJob("Guild.hear", (player, askedSince: number, saidSince: number) => {
  if (guildIdOf(player) === 0) return;
  const { realm } = player;
  const now = player.now();
  const requests = openBotRequests(realm, guildIdOf(player)).flatMap((request) => {
    const bot = realm.players.find(({ id }) => id === request.playerId);
    return bot && request.at > askedSince ? messageOf(bot, request) : [];
  });
  const interval = Math.floor(now / INTERVAL_MS);
  const message = interval * INTERVAL_MS > saidSince ? messageAt(player, interval) : undefined;
  const messages = [...requests, ...(message ? [message] : [])];
  const isNew = ({ receiveMs = 0 }: Message) => receiveMs > now - INTERVAL_MS;
  sendEarlierMessages(
    player,
    messages.filter((one) => !isNew(one)),
  );
  for (const one of messages.filter(isNew)) deliver([player], one);
  sendHelpRequests(player);
  const boxes = boxInfo(realm, guildIdOf(player));
  if (boxes.boxRecordInfo.some(({ sec }) => sec * SECOND_MS > saidSince))
    player.push("Guild_GuildBossBoxInfo", boxes);
  sendBotMessages.plan(player, (interval + 1) * INTERVAL_MS, now, now);
});

/**
 * Called at login, and when the player has joined or founded a guild: sends today's open requests for help, and from now
 * on the bots' new messages.
 */
export function startGuildChat(player: Player) {
  const now = player.now();
  sendBotMessages.cancel(player);
  if (guildIdOf(player) !== 0) sendBotMessages.plan(player, now + SOON, startOfDay(now), now);
}

const greet = onlineJob("Guild.greet", (player) => {
  const leader = player.realm.players.find(({ id }) => id === guildOf(player)?.leaderId);
  if (leader?.isBot) sendToChannel("Guild", leader, { content: `{/${stickerId(0)}}`, shareType: 9 });
});

export function greetNewMember(player: Player) {
  // As after a login.
  sendEarlierMessages(player, [
    ...recentMessages(player, "Guild"),
    ...recentGuildBotMessages(player).slice(0, REMEMBERED),
  ]);
  greet.plan(player, player.now() + SOON);
  startGuildChat(player);
}
