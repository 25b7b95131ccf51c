/** What a member hears of the guild while they are there. */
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
  sendToChannel,
  tellHistory,
} from "../Chat/messages";
import { botDonations, DONATIONS } from "./botGuilds";
import { guildIdOf, guildOf, membersOf } from "./guilds";
import { botHelpRequest, messageOf, openBotRequests, requestEnd, tellHelp } from "./help";
import { trialBoxKinds } from "./trialBalance";
import { botTrialFights, boxInfo } from "./trialBoxes";

/** Somebody says something once in each of these. */
const BEAT = 4 * MINUTE_MS;
/** Without news there is a word only once in so many, each time at another place among them: so all have their turn. */
const IDLE = 4;
const isIdle = (beat: number) => beat % IDLE === Math.floor(beat / IDLE) % IDLE;
/** So many turns there are at least: who is alone doesn't talk all the time. */
const SPEAKERS = 3;
/** At night they are silent. */
const MORNING = 8 * HOUR_MS;
const SOON = 3 * SECOND_MS;
/** Who joins finds so many of the fellows' last words. */
const REMEMBERED = 10;

/** How a fellow tells of a box from the bell, and of the day's last donation. */
const BELL = [
  "敲了镇院钟，带回一只%s。",
  "镇院钟一响，掉下一只%s。",
  "钟声还没散，%s已经到手。",
  "对着大钟练拳，换来一只%s。",
];
const GIVEN = ["今天的捐献都交了。", "捐献交齐了，回去喝茶。", "捐献交完，钱袋瘦了一圈。"];

const wordingAt = (wordings: readonly string[], time: number) =>
  wordings[Math.floor(time / MINUTE_MS) % wordings.length];

/** All members hear the same, since it follows from the time alone. */
function wordsAt(player: Player, beat: number): Message | undefined {
  const time = beat * BEAT;
  if (time - startOfDay(time) < MORNING) return;
  const present = onlineBots(membersOf(player.realm, guildIdOf(player)), time);
  const round = Math.max(SPEAKERS, present.length);
  const bot = present[beat % round];
  if (!bot) return;
  const content =
    deedOf(bot, time - round * BEAT, time) ??
    (isIdle(beat) ? botSmallTalk(bot, chapterOfBotAt(bot, time), "Guild", time).join("") : "");
  if (!content) return;
  return { ...newMessage(bot, ChatTypeI.Guild), content, shareType: 9, receiveMs: time };
}

/** What a fellow has done for the guild between two times, if it is worth a word. */
function deedOf(bot: Player, from: number, to: number) {
  const fight = botTrialFights(bot, to).findLast(({ at }) => at <= to && at > from);
  const [best] = fight?.box.toReversed() ?? [];
  const box = trialBoxKinds.find(({ id }) => id === best?.boxId);
  if (fight && box) return wordingAt(BELL, fight.at).replace("%s", box.name);
  const hasGivenAll = (time: number) => botDonations(bot, startOfDay(time), time) === DONATIONS;
  if (hasGivenAll(to) && !hasGivenAll(from)) return wordingAt(GIVEN, to);
  const ask = botHelpRequest(bot, to);
  if (ask.at <= to && ask.at > from)
    return `熔炉正往${ask.level + 1}级升，还要${Math.ceil((requestEnd(ask) - to) / HOUR_MS)}小时。`;
  // Only who speaks next welcomes a newcomer.
  const hasJoined = ({ type, sec }: Records["GuildLogEntry"]) =>
    type === 2 && sec * SECOND_MS <= to && sec * SECOND_MS > to - BEAT;
  return guildOf(bot)?.log.some(hasJoined) ? "今天多了一位同门，欢迎。" : undefined;
}

/** What the fellows have said within the last hour, for members who come now. */
export function recentBotMessages(player: Player) {
  const last = Math.floor(player.now() / BEAT);
  const beats = Array.from({ length: HOUR_MS / BEAT }, (_, back) => last - back);
  return beats.flatMap((beat) => wordsAt(player, beat) ?? []);
}

/** Tells what has been asked, and what said and won, since two times, and waits for the next word. */
const hear = onlineJob("Guild.hear", (player, askedSince: number, saidSince: number) => {
  if (guildIdOf(player) === 0) return;
  const { realm } = player;
  const now = player.now();
  const requests = openBotRequests(realm, guildIdOf(player)).flatMap((ask) => {
    const bot = realm.players.find(({ id }) => id === ask.playerId);
    return bot && ask.at > askedSince ? messageOf(bot, ask) : [];
  });
  const beat = Math.floor(now / BEAT);
  const words = beat * BEAT > saidSince ? wordsAt(player, beat) : undefined;
  const lines = [...requests, ...(words ? [words] : [])];
  const isNew = ({ receiveMs = 0 }: Message) => receiveMs > now - BEAT;
  tellHistory(
    player,
    lines.filter((line) => !isNew(line)),
  );
  for (const line of lines.filter(isNew)) deliver([player], line);
  tellHelp(player);
  const chest = boxInfo(realm, guildIdOf(player));
  if (chest.boxRecordInfo.some(({ sec }) => sec * SECOND_MS > saidSince))
    player.push("Guild_GuildBossBoxInfo", chest);
  hear.plan(player, (beat + 1) * BEAT, now, now);
});

/** A member has come: they find what is open today. What was said before they have read already. */
export function startGuildChat(player: Player) {
  const now = player.now();
  hear.cancel(player);
  if (guildIdOf(player) !== 0) hear.plan(player, now + SOON, startOfDay(now), now);
}

/** The leader greets a new member, with a sticker. */
const greet = onlineJob("Guild.greet", (player) => {
  const leader = player.realm.players.find(({ id }) => id === guildOf(player)?.leaderId);
  if (leader?.isBot) sendToChannel("Guild", leader, { content: `{/${stickerId(0)}}`, shareType: 9 });
});

export function greetNewMember(player: Player) {
  // A login brings what the members have said and asked; who joins finds it too.
  tellHistory(player, [
    ...recentMessages(player, "Guild"),
    ...recentBotMessages(player).slice(0, REMEMBERED),
  ]);
  greet.plan(player, player.now() + SOON);
  startGuildChat(player);
}
