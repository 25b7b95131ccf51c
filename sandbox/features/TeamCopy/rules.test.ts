/*
 * Plays the team dungeon through requests in a `TestWorld` and checks the answers, the error codes
 * and the messages that each player gets. A team is created, filled with friends or bots, made
 * ready and sent into a fight, and each player reports the end separately. Time moves on through
 * `skip`, which matters because a win reported too early isn't paid and some messages are only
 * expected after a while. Each test builds a world of its own, so no team is left over from
 * another.
 */
import { expect, test } from "vitest";
import { ChatShareType, ChatTypeI, DAY_MS, ErrorCode, isOnline, measure, SECOND_MS } from "#rules";
import { fastForwardTo } from "../../servers/core/playerSetup";
import { type TestPlayer, TestWorld } from "../../servers/testWorld";
import { career } from "../Career/careerAndBody";
import { TEAM_DUNGEON } from "./teamDungeonBalance";

test("when one of two friends leaves the fight, the other can finish it, is paid once, and has a free seat in the team afterwards", () => {
  const world = new TestWorld();
  const [leader, friend] = ["everything1", "everything2"].map((account) => world.enter(account));
  leader.request("Team_Create", { copyType: TEAM_DUNGEON, level: 1 });
  friend.request("Team_Join", { copyType: TEAM_DUNGEON, level: 1, playerId: leader.player.id });
  // The bot takes the third seat. It never sends `Team_Ready`, so only the friend holds up the
  // start.
  leader.request("Team_AddRobot", {});
  expect(() => leader.request("Team_StartFight", {})).toThrow("Team_NoReady");
  friend.request("Team_Ready", { ready: true });
  leader.request("Team_StartFight", {});
  const [own, theirs] = [leader, friend].map((one) => one.last("Team_NotifyStartFight"));
  // Both members must get the same random numbers for their fight.
  expect(own?.randomNums).toEqual(theirs?.randomNums);
  expect(() => leader.request("Team_StartFight", {})).toThrow("Team_Fighting");

  world.skip(20 * SECOND_MS);
  // The friend reports a defeat and leaves, which must not end the leader's fight.
  friend.request("Team_EndFight", { result: false, dValue: 0 });
  friend.request("Team_Leave", {});
  expect(friend.all("Team_Dismiss")).toHaveLength(1);
  // Seat 1 is free, and the bot stays in seat 2 instead of moving up.
  expect(Object.keys(leader.last("Team_SyncTeamInfo")?.team.memberInfos ?? {})).toEqual(["0", "2"]);

  world.skip(60 * SECOND_MS);
  const { rewardList = [] } = leader.request("Team_EndFight", { result: true, dValue: 20 });
  expect(rewardList.length).toBeGreaterThan(0);
  // The first report used up the leader's fight, so a second one can't be paid again. The friend's
  // fight ended with the earlier defeat.
  expect(() => leader.request("Team_EndFight", { result: true, dValue: 20 })).toThrow("Team_NotFighting");
  expect(() => friend.request("Team_EndFight", { result: true, dValue: 20 })).toThrow("Team_NotFighting");
});

test("a win in the team dungeon that is reported impossibly early isn't paid, and the team can try again", () => {
  const world = new TestWorld();
  const leader = world.enter("everything");
  // The level is measured from the player, and only one second passes before the win is reported.
  // On level 1, another test is paid after 20 seconds.
  const level = leader.inTransaction((player) => measure(player, "CopyLevel", TEAM_DUNGEON));
  leader.request("Team_Create", { copyType: TEAM_DUNGEON, level });
  leader.request("Team_AddRobot", {});
  leader.request("Team_StartFight", {});
  world.skip(SECOND_MS);
  // This refusal doesn't throw: the answer has no reward, and the error code comes as a message of
  // its own.
  expect(leader.request("Team_EndFight", { result: true, dValue: 20 }).rewardList).toBeUndefined();
  expect(leader.last("Error")?.code).toBe(ErrorCode.DataError);
  // Would throw `Team_Fighting` if the rejected win had left the team in its fight.
  leader.request("Team_StartFight", {});
});

test("a level of the team dungeon can't be played before its day", () => {
  const world = new TestWorld();
  const level = world.enter("everything").inTransaction((player) => {
    fastForwardTo(player, 150);
    // One level above the measured one, so it is still locked on the first day.
    return measure(player, "CopyLevel", TEAM_DUNGEON) + 1;
  });
  // Enters anew at each call, because it is used both before and after the restart.
  const create = () => world.enter("everything").request("Team_Create", { copyType: TEAM_DUNGEON, level });
  expect(create).toThrow("Copy_NotUnlocked");
  world.restart(20 * DAY_MS);
  expect(create).not.toThrow();
});

test("a friend from another server can accept an invitation, and both are rewarded for the fight", () => {
  const world = new TestWorld();
  // The friend enters on server 5 and the leader on server 1, so the join request has to name the
  // leader's server.
  const [leader, friend] = [world.enter("everything1"), world.enter("everything2", 5)];
  leader.request("Team_Create", { copyType: TEAM_DUNGEON, level: 1 });
  leader.request("Team_AddRobot", {});
  const { memberInfos } = friend.request("Team_Join", {
    copyType: TEAM_DUNGEON,
    level: 1,
    serverId: 1,
    playerId: leader.player.id,
  }).team;
  // In the order of seats: the leader, the bot from the same server, and the friend, who joined
  // last.
  expect(Object.values(memberInfos).map(({ miniPlayer }) => miniPlayer.serverId)).toEqual([1, 1, 5]);
  friend.request("Team_Ready", { ready: true });
  leader.request("Team_StartFight", {});
  world.skip(20 * SECOND_MS);
  /** `dValue`: what is left of the gate's defence. */
  const payFor = (mate: TestPlayer, dValue: number) =>
    (mate.request("Team_EndFight", { result: true, dValue }).rewardList ?? []).map(({ amount }) =>
      Number(amount),
    );
  // With no defence left, a win pays exactly the `rewardList` of level 1.
  const usual = payFor(friend, 0);
  expect(usual).toEqual(
    leader.player.row("t_Copy", TEAM_DUNGEON)[1].rewardList.map(({ amount }) => Number(amount)),
  );
  // The full defence of 20 must pay more; at 2 percent a point, it adds 40 percent.
  expect(payFor(leader, 20)[0]).toBeGreaterThan(usual[0]);
  // The leader goes offline after both were paid, and the friend is told once that the team is
  // gone.
  leader.leave();
  world.skip(20 * SECOND_MS);
  expect(friend.all("Team_Dismiss")).toHaveLength(1);
});

test("a friend who is a bot accepts an invitation sent as a private message, once", () => {
  const world = new TestWorld();
  const leader = world.enter("everything");
  leader.request("Team_Create", { copyType: TEAM_DUNGEON, level: 1 });
  const bots = leader.player.realm.players.filter(({ isBot }) => isBot);
  const invite = (playerId = 0) =>
    leader.request("Chat_SendMessage", {
      chatType: ChatTypeI.PrivateChat,
      serverId: 1,
      playerId,
      content: "同心关",
      shareType: ChatShareType.Team,
    });
  // Picks one bot that is online and one that isn't.
  const [friend, absent] = [true, false].map((is) => bots.find((one) => isOnline(one) === is));
  // The online bot is invited twice and must take only one seat; the absent one must not come.
  // `flatMap` drops a bot that wasn't found.
  for (const { id } of [friend, friend, absent].flatMap((one) => one ?? [])) invite(id);
  // Gives the bots time to answer.
  world.skip(20 * SECOND_MS);
  const members = Object.values(leader.last("Team_SyncTeamInfo")?.team.memberInfos ?? {});
  expect(members.map(({ miniPlayer, ready }) => [miniPlayer.playerId, ready])).toEqual([
    [leader.player.id, true],
    [friend?.id, true],
  ]);
});

test("a player who goes offline leaves the team, and if it is the leader, the team is dissolved", () => {
  const world = new TestWorld();
  const [leader, friend, other] = [1, 2, 3].map((n) => world.enter(`everything${n}`));
  leader!.request("Team_Create", { copyType: TEAM_DUNGEON, level: 1 });
  const join = { copyType: TEAM_DUNGEON, level: 1, playerId: leader!.player.id };
  for (const one of [friend, other]) one!.request("Team_Join", join);
  for (const one of [friend, other]) one!.request("Team_Ready", { ready: true });
  // Leaves although already marked as ready. The fight can still start with two members, who keep
  // seats 0 and 2.
  friend!.leave();
  leader!.request("Team_StartFight", {});
  expect(Object.keys(leader!.last("Team_SyncTeamInfo")?.team.memberInfos ?? {})).toEqual(["0", "2"]);
  leader!.leave();
  world.skip(20 * SECOND_MS);
  expect(other!.all("Team_Dismiss")).toHaveLength(1);
  // The team can't be joined any more, and the error says that it was dissolved.
  expect(() => other!.request("Team_Join", join)).toThrow("Team_Disbanded");
});

test("a leader who joins another team isn't told that their own was dissolved, but its members are; an invitation to one's own team changes nothing", () => {
  const world = new TestWorld();
  const [leader, other, mate] = [1, 2, 3].map((n) => world.enter(`everything${n}`)) as [
    TestPlayer,
    TestPlayer,
    TestPlayer,
  ];
  // Both create a team, so that `other` has one to give up.
  for (const one of [leader, other]) one.request("Team_Create", { copyType: TEAM_DUNGEON, level: 1 });
  const joinTeamOf = (who: TestPlayer, { player }: TestPlayer) =>
    who.request("Team_Join", { copyType: TEAM_DUNGEON, level: 1, playerId: player.id }).team.memberInfos;
  joinTeamOf(mate, other);
  // Joining the leader's team dissolves the team of `other`, in which `mate` still sits.
  joinTeamOf(other, leader);
  // `other` chose to go and gets no message; `mate` gets one.
  expect([other, mate].map((one) => one.all("Team_Dismiss").length)).toEqual([0, 1]);
  other.request("Team_Ready", { ready: true });
  // Joining one's own team again keeps seat 1 and the ready mark. A real new entry would have
  // cleared it.
  expect(joinTeamOf(other, leader)[1]).toMatchObject({ ready: true });
});

test("bots give their seats in a team to real players who join later, but real players keep theirs", () => {
  const world = new TestWorld();
  const [leader, ...friends] = [1, 2, 3, 4].map((n) => world.enter(`everything${n}`));
  leader!.request("Team_Create", { copyType: TEAM_DUNGEON, level: 1 });
  // The bot sits in the team before any friend comes. There are three seats, so both friends fit
  // only if it gives up its own.
  leader!.request("Team_AddRobot", {});
  const join = { copyType: TEAM_DUNGEON, level: 1, playerId: leader!.player.id };
  const [first, second, late] = friends;
  first!.request("Team_Join", join);
  second!.request("Team_Join", join);
  const members = Object.values(leader!.last("Team_SyncTeamInfo")?.team.memberInfos ?? {});
  // Sorted on both sides, because it doesn't matter here who sits where.
  expect(members.map(({ miniPlayer }) => miniPlayer.playerId).toSorted()).toEqual(
    [leader, first, second].map((one) => one!.player.id).toSorted(),
  );
  // Now all three seats belong to real players, so a fourth is refused.
  expect(() => late!.request("Team_Join", join)).toThrow("Team_Full");
});

test("a bot that joins a team has another career than all members, not only than the leader", () => {
  const world = new TestWorld();
  const [leader, friend] = [world.enter("everything1"), world.enter("everything2")];
  // After a day, enough bots are strong enough for the dungeon.
  world.skip(DAY_MS);
  const careersWithBots = () => {
    leader.request("Team_AddRobot", {});
    const members = Object.values(leader.last("Team_SyncTeamInfo")?.team.memberInfos ?? {});
    return members.map(({ miniPlayer }) => miniPlayer.career!);
  };
  leader.request("Team_Create", { copyType: TEAM_DUNGEON, level: 1 });
  // The leader is the first member, so the second is the bot.
  const [, careerOfFirstBot] = careersWithBots();
  // The friend takes over the career of the first bot. A choice that looked only at the leader
  // could then pick that career again.
  friend.inTransaction((player) => void (career(player).careerId = careerOfFirstBot));
  // Starts a new team without the first bot, so that the friend can join before a bot is added.
  leader.request("Team_Create", { copyType: TEAM_DUNGEON, level: 1 });
  friend.request("Team_Join", { copyType: TEAM_DUNGEON, level: 1, playerId: leader.player.id });
  // Three different careers among three members: the bot differs from the leader and from the
  // friend.
  expect(new Set(careersWithBots()).size).toBe(3);
});
