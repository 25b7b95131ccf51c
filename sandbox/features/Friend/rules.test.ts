import { expect, test } from "vitest";
import { RelationshipType } from "#rules";
import { TestWorld, type Visitor } from "../../servers/testWorld";

const { ApplyFriend, BeAppliedFriend, Friend } = RelationshipType;

test("two who ask each other at once are friends, and no longer proposed to each other", () => {
  const world = new TestWorld();
  const [one, other] = [world.enter("oneHour1"), world.enter("oneHour2")];
  const proposed = (player: Visitor) =>
    player.ask("Relationship_ReqRecommend", { reqLast: true }).playerDatas?.map(({ playerId }) => playerId);
  const deal = (player: Visitor, shipType: RelationshipType, { player: { id: playerId } }: Visitor) =>
    player.ask("Relationship_AddOrDelete", { shipType, playerId, add: true });
  expect(proposed(one)).toContain(other.player.id);
  expect(proposed(other)).toContain(one.player.id);
  deal(one, ApplyFriend, other);
  deal(other, ApplyFriend, one);
  for (const [player, friend] of [
    [one, other],
    [other, one],
  ]) {
    const friends = player.ask("Relationship_ReqList", { shipType: Friend }).playerData ?? [];
    expect(friends.map(({ playerId }) => playerId)).toEqual([friend.player.id]);
    expect(player.ask("Relationship_ReqList", { shipType: BeAppliedFriend }).playerData ?? []).toEqual([]);
    expect(proposed(player)).not.toContain(friend.player.id);
  }
});
