/** What a member hears of the guild while they are there. */
import { ChatTypeI, chapterAt, HOUR, MINUTE, onAgenda, type Player, SECOND, startOfDay } from "#rules";
import { stickerId } from "../Chat/faces";
import { chatter, fellowsThere } from "../Chat/fellows";
import { deliver, linesFor, type Message, remind, say, spoken } from "../Chat/talk";
import { boxes } from "./bell";
import { DONATIONS, donationsOf } from "./fellows";
import { guildOf, homeOf, membersOf } from "./guilds";
import { askOf, endOf, fellowAsks, messageOf, tellHelp } from "./help";
import { boxInfo, fellowFights } from "./trial";

/** Somebody says something once in each of these. */
const BEAT = 4 * MINUTE;
/** Without news there is a word only once in so many, each time at another place among them: so all have their turn. */
const IDLE = 4;
const isIdle = (beat: number) => beat % IDLE === Math.floor(beat / IDLE) % IDLE;
/** So many turns there are at least: who is alone doesn't talk all the time. */
const SPEAKERS = 3;
/** At night they are silent. */
const MORNING = 8 * HOUR;
const SOON = 3 * SECOND;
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
  wordings[Math.floor(time / MINUTE) % wordings.length];

/** All members hear the same, since it follows from the time alone. */
function wordsAt(player: Player, beat: number): Message | undefined {
  const time = beat * BEAT;
  if (time - startOfDay(time) < MORNING) return;
  const present = fellowsThere(membersOf(player.realm, homeOf(player)), time);
  const round = Math.max(SPEAKERS, present.length);
  const fellow = present[beat % round];
  if (!fellow) return;
  const content =
    deedOf(fellow, time - round * BEAT, time) ??
    (isIdle(beat) ? chatter(fellow, chapterAt(fellow, time), "Guild", time).join("") : "");
  if (!content) return;
  return { ...spoken(fellow, ChatTypeI.Guild), content, shareType: 9, receiveMs: time };
}

/** What a fellow has done for the guild between two times, if it is worth a word. */
function deedOf(fellow: Player, from: number, to: number) {
  const fight = fellowFights(fellow, to).findLast(({ at }) => at <= to && at > from);
  const [best] = fight?.box.toReversed() ?? [];
  const box = boxes.find(({ id }) => id === best?.boxId);
  if (fight && box) return wordingAt(BELL, fight.at).replace("%s", box.name);
  const hasGivenAll = (time: number) => donationsOf(fellow, startOfDay(time), time) === DONATIONS;
  if (hasGivenAll(to) && !hasGivenAll(from)) return wordingAt(GIVEN, to);
  const ask = askOf(fellow, to);
  if (ask.at <= to && ask.at > from)
    return `熔炉正往${ask.level + 1}级升，还要${Math.ceil((endOf(ask) - to) / HOUR)}小时。`;
  // Only who speaks next welcomes a newcomer.
  const hasJoined = ({ type, sec }: Records["GuildLogEntry"]) =>
    type === 2 && sec * SECOND <= to && sec * SECOND > to - BEAT;
  return guildOf(fellow)?.log.some(hasJoined) ? "今天多了一位同门，欢迎。" : undefined;
}

/** What the fellows have said within the last hour, for members who come now. */
export function spokenBefore(player: Player) {
  const last = Math.floor(player.now() / BEAT);
  const beats = Array.from({ length: HOUR / BEAT }, (_, back) => last - back);
  return beats.flatMap((beat) => wordsAt(player, beat) ?? []);
}

/** Tells what has been asked, and what said and won, since two times, and waits for the next word. */
const hear = onAgenda("Guild.hear", (player, askedSince: number, saidSince: number) => {
  if (homeOf(player) === 0) return;
  const { realm } = player;
  const now = player.now();
  const requests = fellowAsks(realm, homeOf(player)).flatMap((ask) => {
    const fellow = realm.players.find(({ id }) => id === ask.playerId);
    return fellow && ask.at > askedSince ? messageOf(fellow, ask) : [];
  });
  const beat = Math.floor(now / BEAT);
  const words = beat * BEAT > saidSince ? wordsAt(player, beat) : undefined;
  const lines = [...requests, ...(words ? [words] : [])];
  const isNew = ({ receiveMs = 0 }: Message) => receiveMs > now - BEAT;
  remind(
    player,
    lines.filter((line) => !isNew(line)),
  );
  for (const line of lines.filter(isNew)) deliver([player], line);
  tellHelp(player);
  const chest = boxInfo(realm, homeOf(player));
  if (chest.boxRecordInfo.some(({ sec }) => sec * SECOND > saidSince))
    player.push("Guild_GuildBossBoxInfo", chest);
  hear.plan(player, (beat + 1) * BEAT, now, now);
});

/** A member has come: they find what is open today. What was said before they have read already. */
export function listen(player: Player) {
  const now = player.now();
  hear.cancel(player);
  if (homeOf(player) !== 0) hear.plan(player, now + SOON, startOfDay(now), now);
}

/** The leader greets a new member, with a sticker. */
const greet = onAgenda("Guild.greet", (player) => {
  const leader = player.realm.players.find(({ id }) => id === guildOf(player)?.leaderId);
  if (leader?.isFellow) say("Guild", leader, { content: `{/${stickerId(0)}}`, shareType: 9 });
});

export function receive(player: Player) {
  // A login brings what the members have said and asked; who joins finds it too.
  remind(player, [...linesFor(player, "Guild"), ...spokenBefore(player).slice(0, REMEMBERED)]);
  greet.plan(player, player.now() + SOON);
  listen(player);
}
