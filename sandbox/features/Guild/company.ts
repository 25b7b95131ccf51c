/** What a member hears of the guild while they are there. */
import {
  ChatTypeI,
  chapterOf,
  HOUR,
  isThere,
  MINUTE,
  onAgenda,
  type Player,
  SECOND,
  startOfDay,
} from "#rules";
import { stickerId } from "../Chat/faces";
import { reports, sayings } from "../Chat/sayings";
import { deliver, type Message, say, spoken } from "../Chat/talk";
import { boxes } from "./bell";
import { DONATIONS, donationsOf } from "./fellows";
import { guildOf, homeOf, membersOf } from "./guilds";
import { fellowAsks, messageOf, tellHelp } from "./help";
import { fellowFights } from "./trial";

/** Somebody says something once in each of these. */
const BEAT = 4 * MINUTE;
/** At night they are silent. */
const MORNING = 8 * HOUR;
const SOON = 3 * SECOND;

/** All members hear the same, since it follows from the time alone. */
function wordsAt(player: Player, beat: number): Message | undefined {
  const time = beat * BEAT;
  if (time - startOfDay(time) < MORNING) return;
  const present = membersOf(player.realm, homeOf(player)).filter((one) => one.isFellow && isThere(one, time));
  if (present.length === 0) return;
  const fellow = present[beat % present.length];
  const words = () => {
    const fight = fellowFights(fellow, time).findLast(({ at }) => at <= time && at > time - HOUR);
    const [box] = fight?.box.toReversed() ?? [];
    if (box) return `敲了镇院钟，带回一只${boxes.find(({ id }) => id === box.boxId)?.name}。`;
    if (beat % 3 === 0 && donationsOf(fellow, startOfDay(time), time) === DONATIONS)
      return "今天的捐献都交了。";
    if (beat % 2 === 0) return sayings[beat % sayings.length];
    return reports.chapter[beat % reports.chapter.length].replace("%s", String(chapterOf(fellow)));
  };
  return { ...spoken(fellow, ChatTypeI.Guild), content: words(), shareType: 9, receiveMs: time };
}

/** Tells what has been said and asked since a time, and waits for the next word. */
const hear = onAgenda("Guild.hear", (player, since: number) => {
  if (homeOf(player) === 0) return;
  const { realm } = player;
  const now = player.now();
  const requests = fellowAsks(realm, homeOf(player)).flatMap((ask) => {
    const fellow = realm.players.find(({ id }) => id === ask.playerId);
    return fellow && ask.at > since ? messageOf(fellow, ask) : [];
  });
  const beat = Math.floor(now / BEAT);
  const words = beat * BEAT > since ? wordsAt(player, beat) : undefined;
  const lines = [...requests, ...(words ? [words] : [])];
  for (const line of lines.sort((a, b) => (a.receiveMs ?? 0) - (b.receiveMs ?? 0))) deliver([player], line);
  tellHelp(player);
  hear.plan(player, (beat + 1) * BEAT, now);
});

/** A member has come: they find what is open today. */
export function listen(player: Player) {
  hear.cancel(player);
  if (homeOf(player) !== 0) hear.plan(player, player.now() + SOON, startOfDay(player.now()));
}

/** The leader greets a new member, with a sticker. */
const greet = onAgenda("Guild.greet", (player) => {
  const leader = player.realm.players.find(({ id }) => id === guildOf(player)?.leaderId);
  if (leader?.isFellow) say("Guild", leader, { content: `{/${stickerId(0)}}`, shareType: 9 });
});

export function receive(player: Player) {
  greet.plan(player, player.now() + SOON);
  listen(player);
}
