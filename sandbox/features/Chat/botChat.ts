/**
 * The computer's fellows in the chat. What they say in public follows from the place, the channel and the time alone: so
 * who is there hears it, who comes later finds the same, and nobody has to remember it.
 */
import {
  ChatShareType,
  ChatTypeI,
  chapterOfBotAt,
  type Dice,
  dayNumber,
  dice,
  HOUR_MS,
  isOnline,
  MINUTE_MS,
  measure,
  memory,
  onlineJob,
  type Player,
  type Realm,
  SECOND_MS,
  seededDice,
  startOfDay,
} from "#rules";
import { GRADES, gradeChapter, levelAt, oneTo, stepAt, wornQuality } from "../../balance";
import { floorsAt } from "../Pata/floors";
import { answers, consents, progressPhrases, smallTalk } from "./botPhrases";
import { stickerId, stickers } from "./emojis";
import {
  announce,
  chatRoomOf,
  deliver,
  haveChatted,
  type Message,
  type MessageContent,
  messageFromTemplate,
  newMessage,
  type PublicChannel,
  sendPrivateMessage,
  sendToChannel,
} from "./messages";
import { BOT_NOTICE, MILESTONE_NEWS, type Milestone } from "./newsTemplates";

type Channel = "World" | "world2" | "System";

/** Somebody speaks once in each `every`, up to `stray` into it. */
const BEATS: Record<Channel, { every: number; stray: number }> = {
  World: { every: 6 * MINUTE_MS, stray: 2 * MINUTE_MS },
  world2: { every: 12 * MINUTE_MS, stray: 3 * MINUTE_MS },
  System: { every: HOUR_MS / 3, stray: 10 * MINUTE_MS },
};
/** Before that, they have nothing to say. */
const MORNING = 6 * HOUR_MS;
/** A joke's second line comes so much later. */
const PUNCHLINE = 25 * SECOND_MS;
/** Of the news of an hour, one runs across the screen. */
const NEWS_AN_HOUR = 3;

type Report = keyof typeof progressPhrases;
/** Enough for a day of all rooms that one can be in. */
const all: [line: string, about?: Report][] = [
  ...smallTalk.map((line): [string] => [line]),
  ...Object.entries(progressPhrases).flatMap(([about, lines]) =>
    lines.map((line): [string, Report] => [line, about as Report]),
  ),
];
/** All lines are said before one comes again: this has no divisor in common with their number. */
const STRIDE = 47;
/** Each room has a part of the day's lines to itself, one for each `every` since morning. */
const SHARES = {
  World: { first: 0, every: BEATS.World.every },
  world2: { first: 180, every: BEATS.world2.every },
  Guild: { first: 270, every: 16 * MINUTE_MS },
};
/** The next day begins elsewhere. */
const DAILY_SHIFT = 101;

/** Of a fellow who has won a chapter; nothing where there is nothing to tell of yet. */
function standingOf(bot: Player, about: Report, chapter: number) {
  switch (about) {
    case "chapter":
      return chapter;
    case "floor":
      return floorsAt(chapter);
    case "level":
      return levelAt(chapter);
    case "quality":
      return bot.row("t_Color", Math.floor(wornQuality(chapter))).name;
    case "grade":
      return bot.row("t_Grade", stepAt(gradeChapter, GRADES, chapter)).name;
  }
}

/** What a fellow who has won a chapter says at a time, in one line or two. Nobody hears the same twice a day. */
export function botSmallTalk(bot: Player, chapter: number, room: keyof typeof SHARES, time: number) {
  const { first, every } = SHARES[room];
  const turn = Math.floor((time - startOfDay(time) - MORNING) / every);
  if (turn < 0) return [];
  const [line, about] = all[((dayNumber(time) * DAILY_SHIFT + first + turn) * STRIDE) % all.length];
  const value = about && standingOf(bot, about, chapter);
  return value === 0 ? [] : line.replace("%s", String(value)).split("/");
}

/** The fellows who are in the game. */
export const onlineBots = (players: readonly Player[], time: number) =>
  players.filter((player) => player.isBot && isOnline(player, time));

/** With each turn the word leaps so far round the circle of fellows. */
const LEAP = 0.618;

/**
 * The word goes to the next one round the circle who is in the game, whoever else comes or goes: so hardly anybody speaks
 * twice running. It doesn't go further than half round, and late at night a lone fellow is silent every other time.
 */
function speakerAt(players: readonly Player[], time: number, turn: number) {
  const bots = players.filter(({ isBot }) => isBot);
  const from = Math.floor(((turn * LEAP) % 1) * bots.length);
  const next = [...bots.slice(from), ...bots.slice(0, from)].slice(0, bots.length / 2);
  return next.find((bot) => isOnline(bot, time));
}

/** When in a beat somebody speaks. */
function momentOf(place: Realm, channel: Channel, beat: number) {
  const { every, stray } = BEATS[channel];
  const luck = seededDice(`${place.world.seed} ${place.id} ${channel} ${beat}`);
  return Math.floor(beat * every + luck.next() * stray);
}

/** What is said in a channel in one of its beats, if anything. */
function linesAt(place: Realm, channel: Channel, beat: number): Message[] {
  const time = momentOf(place, channel, beat);
  const bot = speakerAt(place.players, time, beat);
  if (!bot) return [];
  const chapter = chapterOfBotAt(bot, time);
  if (channel === "System") return newsOf(bot, chapter, time, beat);
  return botSmallTalk(bot, chapter, channel, time).map((content, i) => ({
    ...newMessage(bot, ChatTypeI[channel]),
    content,
    shareType: 9,
    receiveMs: time + i * PUNCHLINE,
  }));
}

function newsOf(bot: Player, chapter: number, time: number, beat: number) {
  const kinds = (Object.keys(MILESTONE_NEWS) as Milestone[]).filter(
    (about) => about !== "quality" || wornQuality(chapter) >= MILESTONES.quality,
  );
  const about = kinds[beat % kinds.length];
  const standing = standingOf(bot, about, chapter);
  const value = typeof standing === "number" ? milestone(about, standing) : standing;
  if (value === 0) return [];
  const runs = beat % NEWS_AN_HOUR === 0 ? 1 : 0;
  return [
    messageFromTemplate(MILESTONE_NEWS[about] + runs, ChatTypeI.System, time, {
      values: [value],
      players: [bot],
    }),
  ];
}

const beatOf = (channel: Channel, time: number) => Math.floor(time / BEATS[channel].every);

/** The last lines up to now, the oldest first. */
export function recentBotMessages(place: Realm, channel: Channel, time: number) {
  const now = place.now();
  const beats: number[] = [];
  for (let beat = beatOf(channel, now - time); beat <= beatOf(channel, now); beat++) beats.push(beat);
  const lines = beats.flatMap((beat) => linesAt(place, channel, beat));
  return lines.filter(({ receiveMs = 0 }) => receiveMs <= now && receiveMs > now - time);
}

/** Speaks for all fellows of a place, as long as somebody is there to hear it. */
const speak = onlineJob("Chat.speak", (place: Realm, channel: Channel, beat: number, part: number) => {
  const { [part]: line, [part + 1]: next } = linesAt(place, channel, beat);
  // Who has just come finds an older one among what was said before.
  if (line?.receiveMs && line.receiveMs > place.now() - MINUTE_MS) deliver(place.players, line);
  if (next?.receiveMs) speak.plan(place, next.receiveMs, channel, beat, part + 1);
  else scheduleBotMessages(place, channel);
});

/** Somebody is there to hear the next word. */
export function scheduleBotMessages(place: Realm, channel: Channel) {
  let beat = beatOf(channel, place.now());
  if (momentOf(place, channel, beat) <= place.now()) beat++;
  speak.plan(place, momentOf(place, channel, beat), channel, beat, 0);
}

// What they do when a player speaks

/** To what is said in public at most a sticker comes, in one of three cases, and not soon again. */
const REACTING: readonly PublicChannel[] = ["World", "world2", "Guild"];
const REACTION = { chance: 3333, after: [5, 20], pause: 10 * MINUTE_MS } as const;
/** To letters a line comes, so often a day from each. */
const ANSWERS = { aDay: 2, after: [4, 15] } as const;

const botReplyState = memory("Chat.fellows", () => ({
  /** When a fellow has last reacted to the player. */
  reaction: 0,
  /** Today's answers, by fellow. */
  answers: {} as Record<number, number>,
}));

const soon = (player: Player, luck: Dice, [least, most]: readonly [number, number]) =>
  player.now() + luck.int(least, most) * SECOND_MS;

const react = onlineJob("Chat.react", (player, channel: PublicChannel) => {
  const luck = dice(player, "Chat");
  const present = onlineBots(chatRoomOf(player, channel)?.members ?? [], player.now());
  const hour = (player.now() - startOfDay(player.now())) / HOUR_MS;
  const suiting = stickers.filter(([, , from = 0, until = 24]) => hour >= from && hour < until);
  const face = stickerId(stickers.indexOf(luck.pick(suiting)));
  if (present.length > 0) sendToChannel(channel, luck.pick(present), { content: `{/${face}}`, shareType: 9 });
});

/** A player has said something in public. */
export function planBotReaction(player: Player, channel: PublicChannel) {
  if (!REACTING.includes(channel)) return;
  const state = botReplyState(player);
  const luck = dice(player, "Chat");
  if (player.now() < state.reaction + REACTION.pause || !luck.happens(REACTION.chance)) return;
  state.reaction = player.now();
  react.plan(player, soon(player, luck, REACTION.after), channel);
}

const answer = onlineJob("Chat.answer", (player, botId: number, isInvited: boolean) => {
  const bot = player.world.player(botId);
  if (!bot) return;
  const content = dice(player, "Chat").pick(isInvited ? consents : answers);
  sendPrivateMessage(bot, player, {
    ...newMessage(bot, ChatTypeI.PrivateChat, player),
    content,
    shareType: 9,
  });
});

/** The client has dated the first letter already when it comes, and the notice is to stand above it. */
const BEFORE_LETTER = 20 * SECOND_MS;

/** A player writes to a fellow. The first time it is said who answers. */
export function planBotReply(player: Player, bot: Player, { shareType }: MessageContent) {
  if (!haveChatted(player, bot)) {
    const notice = messageFromTemplate(BOT_NOTICE, ChatTypeI.PrivateChat, player.now() - BEFORE_LETTER);
    sendPrivateMessage(bot, player, { ...newMessage(bot, ChatTypeI.PrivateChat, player), ...notice });
  }
  const today = botReplyState(player).answers;
  if (!isOnline(bot) || (today[bot.id] ?? 0) >= ANSWERS.aDay) return;
  today[bot.id] = (today[bot.id] ?? 0) + 1;
  // Who lives on another server can't come.
  const isInvited = shareType === ChatShareType.Team && bot.realm === player.realm;
  answer.plan(player, soon(player, dice(player, "Chat"), ANSWERS.after), bot.id, isInvited);
}

export const resetBotReplies = (player: Player) => {
  botReplyState(player).answers = {};
};

// What a player can be proud of

/** Every so many chapters and floors, and each quality from here on. */
const MILESTONES = { chapter: 10, floor: 20, quality: 7 };
const QUALITIES = 13;

/** The last that somebody who has come so far has passed. */
const milestone = (about: Milestone, value: number) =>
  Math.floor(value / MILESTONES[about]) * MILESTONES[about];

const announcedMilestones = memory("Chat.pride", () => ({
  isKnown: false,
  chapter: 0,
  floor: 0,
  quality: 0,
}));

/** Tells all of a player's server when the player has done something great. */
export function announceMilestones(player: Player) {
  const state = announcedMilestones(player);
  const now = {
    chapter: milestone("chapter", measure(player, "ChapterPass")),
    floor: milestone("floor", measure(player, "Tower")),
    quality: oneTo(QUALITIES).findLast((quality) => measure(player, "EquipQualityCount", quality) > 0) ?? 0,
  };
  for (const about of Object.keys(MILESTONE_NEWS) as Milestone[]) {
    const isGreat = about !== "quality" || now.quality >= MILESTONES.quality;
    if (state.isKnown && isGreat && now[about] > state[about]) {
      const value = about === "quality" ? player.row("t_Color", now.quality).name : now[about];
      announce(MILESTONE_NEWS[about], player, { values: [value], players: [player] });
    }
  }
  Object.assign(state, now, { isKnown: true });
}
