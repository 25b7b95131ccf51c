/*
 * Plays the chat's rules through a simulated world: visitors enter, send requests, and the tests
 * compare what each visitor received while the world's clock is moved by hand. Every test builds
 * its own `TestWorld`, so no messages or limits carry over. `receivedMessages` starts afresh with
 * each request of a visitor, so results have to be read before that visitor's next request,
 * whereas `history` reads what came with the login.
 */
import { expect, test } from "vitest";
import {
  ChatTypeI,
  DAY_MS,
  dayNumber,
  HOUR_MS,
  isOnline,
  MINUTE_MS,
  SECOND_MS,
  startOfDay,
  TestType,
} from "#rules";
import { WELCOME_NEWS_ID } from "../../../src/GamePackage/Game/Modules/Chat/sharedWithServer";
import { type TestPlayer, TestWorld } from "../../servers/testWorld";
import { botSmallTalk } from "./botChat";
import { stickerId, stickers } from "./emojis";
import { announce, type Message } from "./messages";
import { BOT_NOTICE } from "./newsTemplates";

const [WORLD, PRIVATE, SYSTEM] = [1, 4, 16];

/**
 * `playerId` matters only for private messages; the public channels ignore it, hence the default
 * of 0.
 */
const chatRequest = (content: string, chatType = WORLD, playerId = 0) => ({
  playerId,
  serverId: 1,
  chatType,
  content,
  shareType: 9,
});

/** Since the visitor's last request. */
const receivedMessages = (visitor: TestPlayer, chatType = WORLD) =>
  visitor
    .all("Chat_ChatMsg")
    .flatMap(({ infos }) => infos.filter((message) => message.chatType === chatType));

/**
 * All channels in one list. It is empty if the history came without `infos`, as it does for a
 * player whose chat is still locked.
 */
const history = (visitor: TestPlayer) =>
  visitor.last("Chat_LoginHistoryMsg")?.infos?.flatMap(({ infos }) => infos) ?? [];

/**
 * Returns the key of the refusal, or an empty string if the message was accepted, so that several
 * outcomes fit into one comparison. Without `chatType`, the message goes to the world channel.
 */
const refusal = (visitor: TestPlayer, content: string, chatType?: number) => {
  try {
    visitor.request("Chat_SendMessage", chatRequest(content, chatType));
    return "";
  } catch (error) {
    return (error as Error).message;
  }
};

test("a public message reaches everybody who has unlocked the chat, and players who log in later find it", () => {
  const world = new TestWorld();
  const [hero, friend, novice] = ["oneHour1", "oneHour2", "fresh"].map((name) => world.enter(name));
  hero.request("Chat_SendMessage", chatRequest("茶好了{/119}"));
  const [message] = receivedMessages(friend);
  expect(message).toMatchObject({ content: "茶好了{/119}", fromPlayer: { playerId: hero.player.id } });
  // The sender is a member of the room too and gets the message back like everybody else.
  expect(receivedMessages(hero)).toEqual([message]);
  expect(receivedMessages(novice)).toEqual([]);
  // This player enters after the message was sent, so it can only come from the stored lines.
  expect(history(world.enter("oneHour3"))).toContainEqual(message);
  expect(history(novice)).toEqual([]);
});

test("the server refuses chat messages that can't be typed, are too long or too frequent, or go to a closed channel", () => {
  const world = new TestWorld();
  const hero = world.enter("oneHour");
  // `piled` is one letter with nine combining accents. Its ten code points pass the length check,
  // so the refusal comes from the check for typable lines.
  expect({
    nothing: refusal(hero, "  "),
    tooMuch: refusal(hero, "长".repeat(41)),
    twoLines: refusal(hero, "a\nb"),
    piled: refusal(hero, `e${"\u0301".repeat(9)}`),
    news: refusal(hero, "news", SYSTEM),
    asNovice: refusal(world.enter("fresh"), "hi"),
  }).toEqual({
    nothing: "Chat_EmptyContent",
    tooMuch: "Chat_MsgTooLong",
    twoLines: "Chat_DataError",
    piled: "Chat_DataError",
    news: "Chat_ChatNotOpen",
    asNovice: "Chat_ChatNotOpen",
  });
  // A line that is exactly ten seconds old no longer counts, so none of the attempts above affects
  // the limit tested next.
  world.skip(10 * SECOND_MS);
  const many = [1, 2, 3, 4, 5, 6].map((count) => refusal(hero, `${count}`));
  expect(many).toEqual(["", "", "", "", "", "Chat_IsCoolingDown"]);
  world.skip(10 * SECOND_MS);
  expect(refusal(hero, "now")).toBe("");
  // Mutes the player for five minutes. The mute ends at the very second it names, which is why the
  // message after exactly five minutes is accepted.
  hero.request("Test_Cmd", { type: TestType.Chat, value1: 5 });
  expect(refusal(hero, "banned")).toBe("Chat_ChatBeBaned");
  world.skip(5 * MINUTE_MS);
  expect(refusal(hero, "again")).toBe("");
});

test("a loadout of skills or pets that is shared in the chat contains the player's real levels, whatever the client sends", () => {
  const world = new TestWorld();
  const hero = world.enter("oneHour");
  // The second entry of `exInfo` claims level 99, which must not appear in what the others
  // receive.
  const share = (shareParams: number[], name = "雷火") =>
    hero.request("Chat_SendMessage", {
      ...chatRequest("法术方案分享"),
      shareType: 1,
      shareParams,
      exInfo: [{ data: name }, { data: "99," }],
    });
  const [{ id, level }] = Object.values(hero.baseData.skill?.skillData ?? {});
  share([id, 0]);
  expect(receivedMessages(hero)[0].exInfo?.map(({ data }) => data)).toEqual(["雷火", `${level},1,`, "[]"]);
  expect(() => share([1e6])).toThrow("Chat_DataError");
  expect(() => share([id], "太长的名字放不下了")).toThrow("Chat_DataError");
});

test("private messages are stored for both players, also if one is offline, and nobody else gets them", () => {
  const world = new TestWorld();
  const [hero, friend, other] = [1, 2, 3].map((i) => world.enter(`oneHour${i}`));
  // Leaving first means that the message can't be delivered live and has to be found in storage
  // later.
  friend.leave();
  hero.request("Chat_SendMessage", chatRequest("茶凉了", PRIVATE, friend.player.id));
  expect(receivedMessages(other, PRIVATE)).toEqual([]);
  const back = world.enter("oneHour2");
  expect(back.received).toContain("Chat_SendHadOfflinePrivateMsg");
  // An empty `playerList` asks for all conversations.
  const privateMessagesOf = (visitor: TestPlayer) =>
    visitor.request("Relationship_GetPrivateMsg", { playerList: [] }).infos;
  expect(privateMessagesOf(back)).toMatchObject([
    { content: "茶凉了", fromPlayer: { playerId: hero.player.id } },
  ]);
  expect(privateMessagesOf(hero)).toEqual(privateMessagesOf(back));
  expect(privateMessagesOf(other)).toEqual([]);
  // The previous login has cleared the mark for missed messages, so the same message isn't
  // reported again.
  expect(world.enter("oneHour2").received).not.toContain("Chat_SendHadOfflinePrivateMsg");
});

test("a player who hasn't unlocked the chat yet is told about private messages when it opens", () => {
  const world = new TestWorld();
  // The first player is online, but the chat is still locked, which counts as missing the message
  // just as being offline does.
  const [hero, friend] = [world.enter("fresh"), world.enter("oneHour")];
  friend.request("Chat_SendMessage", chatRequest("来", PRIVATE, hero.player.id));
  const isNotified = (one: typeof hero) => one.received.includes("Chat_SendHadOfflinePrivateMsg");
  const back = world.enter("fresh");
  expect(isNotified(back)).toBe(false);
  // Passing these chapters unlocks the chat during the session, so the notice comes from the
  // `opened` hook and not from a login.
  back.request("Test_Cmd", { type: TestType.Chapters, value1: 25 });
  expect(isNotified(back)).toBe(true);
  expect(isNotified(world.enter("fresh"))).toBe(false);
});

test("a bot answers private messages at most twice a day, and a notice says that it is a bot", () => {
  const world = new TestWorld();
  const hero = world.enter("oneHour");
  const bot = hero.player.realm.players.find((one) => one.isBot && isOnline(one));
  // Returns what arrived with the request and then what came within 15 seconds. The second reading
  // contains the first again, so that part is cut off by its length.
  const write = (content: string) => {
    hero.request("Chat_SendMessage", chatRequest(content, PRIVATE, bot?.id));
    const own = receivedMessages(hero, PRIVATE);
    world.skip(15 * SECOND_MS);
    return [...own, ...receivedMessages(hero, PRIVATE).slice(own.length)];
  };
  const [notice, message, reply] = write("早");
  expect(notice).toMatchObject({ contentId: BOT_NOTICE, fromPlayer: { playerId: bot?.id } });
  expect(message).toMatchObject({ content: "早", playerId: bot?.id });
  // The chat must show the notice above the player's message, which the client dates before sending it.
  expect((message.receiveMs ?? 0) - (notice.receiveMs ?? 0)).toBeGreaterThan(10 * SECOND_MS);
  expect(reply).toMatchObject({ fromPlayer: { playerId: bot?.id }, playerId: hero.player.id });
  // The second message still gets an answer, which makes two lines. The third finds both answers
  // of the day used up, so only the player's own line is left.
  expect([write("茶"), write("雨")].map(({ length }) => length)).toEqual([2, 1]);
  // Conversations are stored for real players only, never on the bot's side.
  expect(bot?.record.features["Chat.letters"]).toBeUndefined();
});

test("bots don't react with a good-morning sticker in the evening, nor with a good-night one at noon", () => {
  const world = new TestWorld();
  const hero = world.enter("oneHour");
  // The positions in the list are 5 and 11, which gives "{/306}" and "{/312}".
  const [goodNight, goodMorning] = ["晚安～", "早啊！"].map(
    (greeting) => `{/${stickerId(stickers.findIndex(([, word]) => word === greeting))}}`,
  );
  const reactionsFrom = (hour: number) => {
    const reactions: string[] = [];
    for (let day = 0; day < 6; day++) {
      const now = world.clock.now();
      // Jumps to the given hour of the following day.
      world.skip(startOfDay(now) + DAY_MS + hour * HOUR_MS - now);
      // Fifteen turns of 11 minutes take 165 minutes: from 12:00 to 14:45, or from 21:00 to 23:45.
      // The evening thus stays within the hours of the good-night sticker.
      for (let turn = 0; turn < 15; turn++) {
        hero.request("Chat_SendMessage", chatRequest(`茶好了，第${turn}壶`));
        world.skip(11 * MINUTE_MS);
        // Matches only messages that consist of a single sticker; emoji have ids from 101 and
        // don't count.
        reactions.push(
          ...receivedMessages(hero).flatMap(({ content = "" }) => content.match(/^\{\/3\d\d\}$/) ?? []),
        );
      }
    }
    return reactions;
  };
  const [noon, evening] = [reactionsFrom(12), reactionsFrom(21)];
  // Without enough stickers, the checks for absent ones would pass on empty lists.
  expect(Math.min(noon.length, evening.length)).toBeGreaterThan(15);
  expect(evening).not.toContain(goodMorning);
  expect(evening).toContain(goodNight);
  expect(noon).not.toContain(goodNight);
});

test("bots write in the chat while players are online, and a player who logs in later finds the same messages", () => {
  const world = new TestWorld();
  const hero = world.enter("oneHour1");
  world.skip(DAY_MS);
  const live = receivedMessages(hero);
  const found = history(world.enter("oneHour2")).filter(({ chatType }) => chatType === WORLD);
  expect(live.length).toBeGreaterThan(150);
  expect(found.length).toBeGreaterThan(10);
  const summary = ({ content, fromPlayer, receiveMs }: Message) => [content, fromPlayer?.playerId, receiveMs];
  // The history is limited, so it is compared with the end of the live messages.
  expect(live.slice(-found.length).map(summary)).toEqual(found.map(summary));
  // The same bot sends both parts of a joke.
  const following = live.slice(1).map((line, i) => ({ line, before: live[i] }));
  // Messages that came less than this many minutes after the one before, each paired with that
  // one.
  const within = (minutes: number) =>
    following.filter(
      ({ line, before }) => (line.receiveMs ?? 0) - (before.receiveMs ?? 0) < minutes * MINUTE_MS,
    );
  expect(within(1).length).toBeGreaterThan(10);
  // No gap lies between one and three minutes: messages either belong together or are clearly
  // apart.
  expect(within(3)).toEqual(within(1));
  for (const { line, before } of within(1)) expect(line.fromPlayer).toEqual(before.fromPlayer);
  // The day is part of the key, so a text may return on another day, but not on the same day in
  // either channel.
  const all = [live, receivedMessages(hero, ChatTypeI.world2)]
    .flat()
    .map(({ content, receiveMs = 0 }) => `${dayNumber(receiveMs)} ${content}`);
  expect(new Set(all).size).toBe(all.length);
});

test("a player who logs in just after a bot's message gets it once", () => {
  const world = new TestWorld();
  const twice: Message[] = [];
  // Each visit takes 30 seconds, so the logins spread over half an hour and some fall close to a
  // bot's message.
  for (let visit = 0; visit < 60; visit++) {
    const hero = world.enter("oneHour");
    const earlier = history(hero).map(({ receiveMs }) => receiveMs);
    world.skip(5 * SECOND_MS);
    // The time of arrival identifies a message: one that is both in the history and among the live
    // ones was sent twice.
    twice.push(...receivedMessages(hero).filter(({ receiveMs }) => earlier.includes(receiveMs)));
    hero.leave();
    world.skip(25 * SECOND_MS);
  }
  expect(twice).toEqual([]);
});

test("after thirty days offline the login is fast and doesn't bring a flood of chat messages", () => {
  const world = new TestWorld();
  world.enter("oneHour");
  world.restart(30 * DAY_MS);
  const back = world.enter("oneHour");
  back.inTransaction(() => undefined);
  // Bot messages made up for the thirty days would show up here in large numbers; one ordinary
  // message may arrive.
  world.skip(5 * SECOND_MS);
  expect(receivedMessages(back).length).toBeLessThan(2);
});

test("chat news refer to players by their records, never by a value in the text", () => {
  const hero = new TestWorld().enter("oneHour");
  // The number becomes the text "7" in `exInfo`, while the player becomes a record in `entitys`.
  hero.inTransaction((player) => announce(WELCOME_NEWS_ID, player, { values: [7], players: [player] }));
  expect(receivedMessages(hero, SYSTEM)).toMatchObject([
    { contentId: WELCOME_NEWS_ID, exInfo: [{ data: "7" }], entitys: [{ playerId: hero.player.id }] },
  ]);
});

test("bots write no text twice a day in a guild's chat", () => {
  const [bot] = new TestWorld().enter("oneHour").player.realm.players.filter(({ isBot }) => isBot);
  // Small talk comes once in every 16 minutes, but not always after the same number of minutes.
  const texts = Array.from({ length: 60 }, (_, turn) => {
    // Starts at 8:00 with uneven steps: turns 0, 1, 3 and 4 fall on minutes 480, 500, 540 and 544.
    // The last turn is at 23:56, so all belong to one day.
    const minutes = 8 * 60 + 16 * turn + 4 * (turn % 4);
    return botSmallTalk(bot, 50, "Guild", startOfDay(bot.now()) + minutes * MINUTE_MS).join("");
  });
  // Two turns without any text would fail as well, because both give the same empty string.
  expect(new Set(texts).size).toBe(texts.length);
});
