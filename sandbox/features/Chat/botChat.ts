/**
 * Bots' small talk and news depend only on server, channel and time. So nothing has to be stored, and players who log
 * in later find the same messages that others have read.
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
  onlineJob,
  type Player,
  type Realm,
  SECOND_MS,
  seededDice,
  startOfDay,
  storedState,
} from "#rules";
import { GRADES, gradeChapter, levelAt, oneTo, stepAt, wornQuality } from "../../balance";
import { floorsAt } from "../Pata/towerBalance";
import { answers, consents, progressPhrases, smallTalk } from "./botPhrases";
import { stickerId, stickers } from "./emojis";
import {
  announce,
  chatRoomOf,
  deliver,
  haveChatted,
  isNewFor,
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

/** Small talk or news comes at most once per interval of length `every`, at a random time in its first `stray` ms. */
const INTERVALS: Record<Channel, { every: number; stray: number }> = {
  World: { every: 6 * MINUTE_MS, stray: 2 * MINUTE_MS },
  world2: { every: 12 * MINUTE_MS, stray: 3 * MINUTE_MS },
  System: { every: HOUR_MS / 3, stray: 10 * MINUTE_MS },
};
/** No small talk between midnight and this time of the day. News about bots goes on. */
const MORNING = 6 * HOUR_MS;
/** Some jokes consist of two messages. */
const PUNCHLINE_DELAY_MS = 25 * SECOND_MS;
/** One of them also appears in the news ticker. */
const NEWS_AN_HOUR = 3;

type ProgressTopic = keyof typeof progressPhrases;
/** So many that a player who reads all public channels sees none twice a day. */
const botTexts: [line: string, about?: ProgressTopic][] = [
  ...smallTalk.map((line): [string] => [line]),
  ...Object.entries(progressPhrases).flatMap(([about, lines]) =>
    lines.map((line): [string, ProgressTopic] => [line, about as ProgressTopic]),
  ),
];
/**
 * From one text to the next in the list. It has no divisor in common with the number of texts, so that all are used
 * before one repeats.
 */
const STRIDE = 47;
/** `first`: place of the channel's first text in the day's order. No text appears in two channels on one day. */
const TEXT_SCHEDULES = {
  World: { first: 0, every: INTERVALS.World.every },
  world2: { first: 180, every: INTERVALS.world2.every },
  Guild: { first: 270, every: 16 * MINUTE_MS },
};
/** Each day starts this many texts further on than the day before. */
const DAILY_SHIFT = 101;

/** 0 if there is nothing to report yet. */
function progressValue(bot: Player, about: ProgressTopic, chapter: number) {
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

/** Up to two messages of a bot that has won this chapter. */
export function botSmallTalk(bot: Player, chapter: number, room: keyof typeof TEXT_SCHEDULES, time: number) {
  const { first, every } = TEXT_SCHEDULES[room];
  // Counted from midnight, when one of the callers' intervals begins. The morning may begin in the middle of one:
  // counted from there, two messages could get the same text.
  const turn = Math.floor((time - startOfDay(time)) / every) - Math.ceil(MORNING / every);
  if (turn < 0) return [];
  const [text, about] = botTexts[((dayNumber(time) * DAILY_SHIFT + first + turn) * STRIDE) % botTexts.length];
  const value = about && progressValue(bot, about, chapter);
  return value === 0 ? [] : text.replace("%s", String(value)).split("/");
}

export const onlineBots = (players: readonly Player[], time: number) =>
  players.filter((player) => player.isBot && isOnline(player, time));

/**
 * From one message to the next, the writer moves on by this share of the list of bots. The golden ratio spreads the
 * messages evenly over the list.
 */
const WRITER_STEP = 0.618;

/**
 * The same bot rarely writes twice in a row, even if others come or go. Only half of the list is searched: if few bots
 * are online at night, nobody writes in some intervals.
 */
function writerAt(players: readonly Player[], time: number, turn: number) {
  const bots = players.filter(({ isBot }) => isBot);
  const from = Math.floor(((turn * WRITER_STEP) % 1) * bots.length);
  const next = [...bots.slice(from), ...bots.slice(0, from)].slice(0, bots.length / 2);
  return next.find((bot) => isOnline(bot, time));
}

function writingTime(realm: Realm, channel: Channel, interval: number) {
  const { every, stray } = INTERVALS[channel];
  const random = seededDice(`${realm.world.seed} ${realm.id} ${channel} ${interval}`);
  return Math.floor(interval * every + random.next() * stray);
}

function messagesIn(realm: Realm, channel: Channel, interval: number): Message[] {
  const time = writingTime(realm, channel, interval);
  const bot = writerAt(realm.players, time, interval);
  if (!bot) return [];
  const chapter = chapterOfBotAt(bot, time);
  if (channel === "System") return newsOf(bot, chapter, time, interval);
  return botSmallTalk(bot, chapter, channel, time).map((content, i) => ({
    ...newMessage(bot, ChatTypeI[channel]),
    content,
    shareType: 9,
    receiveMs: time + i * PUNCHLINE_DELAY_MS,
  }));
}

function newsOf(bot: Player, chapter: number, time: number, interval: number) {
  const kinds = (Object.keys(MILESTONE_NEWS) as Milestone[]).filter(
    (about) => about !== "quality" || wornQuality(chapter) >= MILESTONES.quality,
  );
  const about = kinds[interval % kinds.length];
  const progress = progressValue(bot, about, chapter);
  const value = typeof progress === "number" ? milestone(about, progress) : progress;
  if (value === 0) return [];
  const idOffset = interval % NEWS_AN_HOUR === 0 ? 1 : 0;
  return [
    messageFromTemplate(MILESTONE_NEWS[about] + idOffset, ChatTypeI.System, time, {
      values: [value],
      players: [bot],
    }),
  ];
}

const intervalAt = (channel: Channel, time: number) => Math.floor(time / INTERVALS[channel].every);

/** Of the last `time` ms, oldest first. */
export function recentBotMessages(realm: Realm, channel: Channel, time: number) {
  const now = realm.now();
  const intervals: number[] = [];
  for (let interval = intervalAt(channel, now - time); interval <= intervalAt(channel, now); interval++)
    intervals.push(interval);
  const messages = intervals.flatMap((interval) => messagesIn(realm, channel, interval));
  return messages.filter(({ receiveMs = 0 }) => receiveMs <= now && receiveMs > now - time);
}

const sendBotMessage = onlineJob(
  "Chat.speak",
  (realm: Realm, channel: Channel, interval: number, part: number) => {
    const { [part]: message, [part + 1]: next } = messagesIn(realm, channel, interval);
    // A message that was due while nobody was online is sent late. Players who have logged in meanwhile already have it
    // from the chat's history.
    const receivers = realm.players.filter((player) => message && isNewFor(player, message));
    if (message) deliver(receivers, message);
    if (next?.receiveMs) sendBotMessage.plan(realm, next.receiveMs, channel, interval, part + 1);
    else scheduleBotMessages(realm, channel);
  },
);

/** Also called when a player begins to receive messages. */
export function scheduleBotMessages(realm: Realm, channel: Channel) {
  let interval = intervalAt(channel, realm.now());
  if (writingTime(realm, channel, interval) <= realm.now()) interval++;
  sendBotMessage.plan(realm, writingTime(realm, channel, interval), channel, interval, 0);
}

// Reactions to players' messages

const CHANNELS_WITH_REACTIONS: readonly PublicChannel[] = ["World", "world2", "Guild"];
/** `chance` in ten-thousandths, `after` in seconds. */
const REACTION = { chance: 3333, after: [5, 20], pause: 10 * MINUTE_MS } as const;
/** To private messages: maximum per day and bot, and delay in seconds. */
const REPLIES = { aDay: 2, after: [4, 15] } as const;

const botReplyState = storedState("Chat.fellows", () => ({
  /** When the player sent the last message to which a bot reacts. */
  reaction: 0,
  /** Private messages answered today, by bot id. */
  answers: {} as Record<number, number>,
}));

const randomTime = (player: Player, random: Dice, [min, max]: readonly [number, number]) =>
  player.now() + random.int(min, max) * SECOND_MS;

const react = onlineJob("Chat.react", (player, channel: PublicChannel) => {
  const random = dice(player, "Chat");
  const present = onlineBots(chatRoomOf(player, channel)?.members ?? [], player.now());
  const hour = (player.now() - startOfDay(player.now())) / HOUR_MS;
  const suitable = stickers.filter(([, , from = 0, until = 24]) => hour >= from && hour < until);
  const sticker = stickerId(stickers.indexOf(random.pick(suitable)));
  if (present.length > 0)
    sendToChannel(channel, random.pick(present), { content: `{/${sticker}}`, shareType: 9 });
});

export function planBotReaction(player: Player, channel: PublicChannel) {
  if (!CHANNELS_WITH_REACTIONS.includes(channel)) return;
  const state = botReplyState(player);
  const random = dice(player, "Chat");
  if (player.now() < state.reaction + REACTION.pause || !random.happens(REACTION.chance)) return;
  state.reaction = player.now();
  react.plan(player, randomTime(player, random, REACTION.after), channel);
}

const sendBotReply = onlineJob("Chat.answer", (player, botId: number, isInvited: boolean) => {
  const bot = player.world.player(botId);
  if (!bot) return;
  const content = dice(player, "Chat").pick(isInvited ? consents : answers);
  sendPrivateMessage(bot, player, {
    ...newMessage(bot, ChatTypeI.PrivateChat, player),
    content,
    shareType: 9,
  });
});

/**
 * So that the notice that a bot will answer is listed above the player's first message, whose time the client has set
 * before sending it.
 */
const NOTICE_BACKDATING_MS = 20 * SECOND_MS;

export function planBotReply(player: Player, bot: Player, { shareType }: MessageContent) {
  if (!haveChatted(player, bot)) {
    const notice = messageFromTemplate(
      BOT_NOTICE,
      ChatTypeI.PrivateChat,
      player.now() - NOTICE_BACKDATING_MS,
    );
    sendPrivateMessage(bot, player, { ...newMessage(bot, ChatTypeI.PrivateChat, player), ...notice });
  }
  const today = botReplyState(player).answers;
  if (!isOnline(bot) || (today[bot.id] ?? 0) >= REPLIES.aDay) return;
  today[bot.id] = (today[bot.id] ?? 0) + 1;
  const isInvited = shareType === ChatShareType.Team;
  sendBotReply.plan(player, randomTime(player, dice(player, "Chat"), REPLIES.after), bot.id, isInvited);
}

export const resetBotReplies = (player: Player) => {
  botReplyState(player).answers = {};
};

// Players' milestones

/**
 * Multiples of these chapters and tower floors are announced, and each new highest quality of equipment from `quality`
 * on.
 */
const MILESTONES = { chapter: 10, floor: 20, quality: 7 };
const QUALITIES = 13;

const milestone = (about: Milestone, value: number) =>
  Math.floor(value / MILESTONES[about]) * MILESTONES[about];

const announcedMilestones = storedState("Chat.pride", () => ({
  isKnown: false,
  chapter: 0,
  floor: 0,
  quality: 0,
}));

/** To everybody on the server. */
export function announceMilestones(player: Player) {
  const state = announcedMilestones(player);
  const now = {
    chapter: milestone("chapter", measure(player, "ChapterPass")),
    floor: milestone("floor", measure(player, "Tower")),
    quality: oneTo(QUALITIES).findLast((quality) => measure(player, "EquipQualityCount", quality) > 0) ?? 0,
  };
  for (const about of Object.keys(MILESTONE_NEWS) as Milestone[]) {
    const isNotable = about !== "quality" || now.quality >= MILESTONES.quality;
    if (state.isKnown && isNotable && now[about] > state[about]) {
      const value = about === "quality" ? player.row("t_Color", now.quality).name : now[about];
      announce(MILESTONE_NEWS[about], player, { values: [value], players: [player] });
    }
    state[about] = Math.max(state[about], now[about]);
  }
  state.isKnown = true;
}
