/*
 * Plays the friend rules through a `TestWorld`: players enter, send the requests that a client
 * would send, and the tests check the answers, the gold or the messages pushed to a player. Where
 * a friendship or a waiting heart is just the starting point, it is written directly into the
 * state inside a transaction. `world.skip` lets game time pass, which the tests about delayed
 * messages and the daily limit need.
 */
import { expect, test } from "vitest";
import {
  AppearanceType,
  ChatTypeI,
  DAY_MS,
  EntityAttribute,
  MINUTE_MS,
  RelationshipType,
  SECOND_MS,
  TestType,
} from "#rules";
import { type TestPlayer, TestWorld } from "../../servers/testWorld";
import { friendState } from "./friendLists";
import { befriend } from "./friendship";

const { ApplyFriend, BeAppliedFriend, Friend } = RelationshipType;

test("two players who apply to each other at the same time become friends, and aren't recommended to each other any more", () => {
  const world = new TestWorld();
  const [one, other] = [world.enter("oneHour1"), world.enter("oneHour2")];
  // `reqLast` asks for the existing proposals again. It avoids the refusal during the cooldown, so
  // the same question can be repeated after the friendship has begun.
  const proposed = (player: TestPlayer) =>
    player
      .request("Relationship_ReqRecommend", { reqLast: true })
      .playerDatas?.map(({ playerId }) => playerId);
  const addRelationship = (
    player: TestPlayer,
    shipType: RelationshipType,
    { player: { id: playerId } }: TestPlayer,
  ) => player.request("Relationship_AddOrDelete", { shipType, playerId, add: true });
  expect(proposed(one)).toContain(other.player.id);
  expect(proposed(other)).toContain(one.player.id);
  addRelationship(one, ApplyFriend, other);
  // The first application is now among this player's applicants, so `apply` treats the second one
  // as an acceptance.
  addRelationship(other, ApplyFriend, one);
  for (const [player, friend] of [
    [one, other],
    [other, one],
  ]) {
    const friends = player.request("Relationship_ReqList", { shipType: Friend }).playerData ?? [];
    expect(friends.map(({ playerId }) => playerId)).toEqual([friend.player.id]);
    // The accepted application must be gone as well, otherwise a friend would still be listed as
    // an applicant.
    expect(player.request("Relationship_ReqList", { shipType: BeAppliedFriend }).playerData ?? []).toEqual(
      [],
    );
    expect(proposed(player)).not.toContain(friend.player.id);
  }
});

test("each collected heart gives gold, up to a daily number that depends on the player's level", () => {
  const world = new TestWorld();
  const hero = world.enter("oneHour");
  // Uses bots as friends and replaces the waiting hearts, so leftovers from an earlier call don't
  // count. Today's number of collected hearts stays, so the limit applies across calls.
  const collect = (count: number) => {
    hero.inTransaction((player) => {
      const friends = player.realm.players.filter(({ isBot }) => isBot).map(({ id }) => id);
      Object.assign(friendState(player), { friends, waiting: friends.slice(0, count) });
    });
    const before = hero.ownedAmount("Gold");
    hero.request("Relationship_OneKeySendGotHeart", { shipType: RelationshipType.GotHeart });
    return hero.ownedAmount("Gold") - before;
  };
  const one = collect(1);
  // One heart is already used up. With a limit of 10, the second call pays for 9 of the 40 hearts,
  // and 1 + 9 = 10.
  const maxHearts = 1 + collect(40) / one;
  expect(maxHearts).toBeGreaterThan(5);
  expect(maxHearts).toBeLessThan(40);
  expect(() => collect(1)).toThrow("Relationship_DailyGotHeartLimit");
  world.skip(DAY_MS);
  // On the next day the whole number is available again in a single request.
  expect(collect(40) / one).toBe(maxHearts);
});

test("a friend's new manor is sent to the client, also if the player has sent the friend a heart meanwhile", () => {
  const world = new TestWorld();
  const [hero, friend] = [world.enter("oneHour1"), world.enter("oneHour2")];
  hero.inTransaction((player) => befriend(player, friend.player));
  friend.request("Test_Cmd", { type: TestType.Chapters, value1: 150 });
  const { id: playerId } = friend.player;
  // This notifies the hero about the friend after the manor has changed. That message must not
  // make the change count as already delivered.
  hero.request("Relationship_AddOrDelete", { shipType: RelationshipType.SendHeart, playerId, add: true });
  world.skip(6 * MINUTE_MS);
  const changes = hero.all("Relationship_UpdatePlayerInfo").map(({ type }) => type);
  expect(changes).toContain(EntityAttribute.DrugManorLevel);
});

test("players see at once that a friend has come, and soon that a friend has gone", () => {
  const world = new TestWorld();
  const [hero, friend] = [world.enter("oneHour1"), world.enter("oneHour2")];
  hero.inTransaction((player) => befriend(player, friend.player));
  // Undefined until a notification has arrived, so expecting `false` also proves that one was
  // sent.
  const isFriendOnline = () => hero.last("Relationship_Notify")?.players?.[0].playerInfo?.onlineFlag;
  friend.leave();
  world.skip(15 * SECOND_MS);
  expect(isFriendOnline()).toBe(false);
  world.enter("oneHour2");
  // A login makes connected friends check their lists right away, so one second is enough here,
  // while a departure gets 15.
  world.skip(SECOND_MS);
  expect(isFriendOnline()).toBe(true);
});

test("a friend's new manor is also sent if the friend has logged in again meanwhile", () => {
  const world = new TestWorld();
  const [hero, friend] = [world.enter("oneHour1"), world.enter("oneHour2")];
  hero.inTransaction((player) => befriend(player, friend.player));
  friend.request("Test_Cmd", { type: TestType.Chapters, value1: 150 });
  friend.leave();
  // The hero stayed connected and still has the old data, so the friend's new session must not
  // swallow the change.
  world.enter("oneHour2");
  world.skip(MINUTE_MS);
  const changes = hero.all("Relationship_UpdatePlayerInfo").map(({ type }) => type);
  expect(changes).toContain(EntityAttribute.DrugManorLevel);
});

test("new clothes of a chat partner who isn't a friend are shown when the list of chat partners is opened again", () => {
  const world = new TestWorld();
  const [hero, partner] = [world.enter("everything1"), world.enter("everything2")];
  const message = { content: "茶好了", chatType: ChatTypeI.PrivateChat, serverId: 1 };
  // The message puts the partner on the hero's contact list without making them friends.
  partner.request("Chat_SendMessage", { ...message, playerId: hero.player.id });
  const openList = () => {
    hero.request("Relationship_ReqList", { shipType: RelationshipType.Contact });
    const looks = hero.all("Relationship_UpdatePlayerInfo").flatMap(({ miniPlayer }) => miniPlayer ?? []);
    return looks.at(0)?.useAppearance?.[AppearanceType.HeadFrame].useId;
  };
  expect(openList()).toBeUndefined();
  partner.request("Appearance_ChangeAppearance", {
    appearanceType: AppearanceType.HeadFrame,
    appearanceId: 6,
  });
  // The elements are evaluated in order: the first opening delivers the new frame, the second
  // finds nothing changed.
  expect([openList(), openList()]).toEqual([6, undefined]);
});

test("requests for lists that don't exist leave nothing in the server's memory", () => {
  const hero = new TestWorld().enter("oneHour");
  const request = (shipType: number) => hero.request("Relationship_ReqList", { shipType });
  const size = () => JSON.stringify(hero.player.login?.sessionState).length;
  // A valid list first, so that whatever an ordinary request stores is already part of the
  // measured size.
  request(Friend);
  const before = size();
  // Ninety different numbers, so that even a tiny entry per number would change the length.
  for (let shipType = 10; shipType < 100; shipType++) request(shipType);
  expect(size()).toBe(before);
});
