/*
 * Plays through the guild rules from the outside: clients in a simulated world send requests, and
 * the tests look at the replies, at the messages pushed to other members and at the error codes of
 * refusals. Each test builds a world of its own, whose clock is moved by `skip`, so delayed work
 * such as bots' answers, upgrade ends and daily resets happens within it. Direct changes to a
 * player go through `inTransaction`, mostly to prepare what would take long to reach by requests.
 */
import { expect, test } from "vitest";
import {
  ChatTypeI,
  DAY_MS,
  GuildHelpType,
  GuildPosition,
  grant,
  HOUR_MS,
  MINUTE_MS,
  SECOND_MS,
  startOfDay,
  TestType,
} from "#rules";
import { FURNACE_LEVELS, opensAt } from "../../balance";
import { amountOf } from "../../currenciesAndMaterials";
import { fastForwardTo } from "../../servers/core/playerSetup";
import { TestWorld } from "../../servers/testWorld";
import { sendToChannel } from "../Chat/messages";
import { runningResearch, startResearch } from "../Research/researchState";
import { MEMBERSHIP_NOTICES } from "./joining";
import { askForHelp, botHelpRequest, openBotRequests } from "./mutualHelp";
import { botTrialFights } from "./trialBoxes";

/**
 * The starting point comes from the balance tables, so the tests still work if guilds unlock at
 * another point of the game. The diamonds are there for whatever a test makes the player pay.
 */
function enter(world: TestWorld, name: string) {
  const hero = world.enter(name);
  hero.inTransaction((player) => {
    fastForwardTo(player, opensAt.guild);
    grant(player, [amountOf("diamonds", 5000)], "Activity_BuyWeekGift");
  });
  return hero;
}

/**
 * Neither player is in a guild yet; a test that needs one founds or joins it. Tests about a lone
 * player take the first and rename it to `hero`.
 */
function createPlayers() {
  const world = new TestWorld();
  return { world, leader: enter(world, "leader"), guest: enter(world, "guest") };
}
/**
 * Type 0 admits whoever meets the level condition at once, type 1 collects applications. `lvId`
 * names the row of t_FactionAdd that holds the lowest level allowed.
 */
const OPEN = { type: 0, lvId: 1 };
const BY_APPLICATION = { type: 1, lvId: 1 };

test("an applicant to a guild is accepted by an officer, and both are told at once", () => {
  const { leader, guest } = createPlayers();
  leader.request("Guild_CreateGuild", { name: " 望月楼 ", icon: 2, joinInfo: BY_APPLICATION });
  const { guildId, name } = leader.last("Guild_SyncPlayerGuildInfo")?.guild ?? {};
  // The name was sent with spaces around it and comes back trimmed. Result 2 means that the player
  // has applied, while 1, as in later tests, means that the player is a member.
  expect({ name, result: guest.request("Guild_JoinGuildReq", { id: guildId ?? 0 }).result }).toEqual({
    name: "望月楼",
    result: 2,
  });
  // The applicant tries to accept itself and lacks the right to.
  expect(() => guest.request("Guild_ApplyOperate", { id: guest.player.id, type: 1 })).toThrow(
    "Guild_PrivilegeErr",
  );
  leader.request("Guild_ApplyOperate", { id: guest.player.id, type: 1 });
  expect(guest.last("Guild_SyncPlayerGuildInfo")?.guild?.guildId).toBe(guildId);
  expect(guest.received).toContain("Player_TipsNotify");
  expect(leader.last("Guild_SyncGuildInfo")?.guild).toMatchObject({ memberNum: 2, applyInfo: {} });

  leader.request("Guild_GuildRename", { name: "听雨楼" });
  expect(guest.last("Guild_SyncPlayerGuildInfo")?.guild?.name).toBe("听雨楼");
  leader.request("Guild_KickMember", { playerId: guest.player.id });
  expect(guest.last("Guild_SyncPlayerGuildInfo")?.guild?.guildId).toBe(0);
  expect(guest.last("Player_TipsNotify")).toEqual({ code: MEMBERSHIP_NOTICES.sentAway });
  // Being sent away starts a waiting time, so even an application to the same guild is refused.
  expect(() => guest.request("Guild_JoinGuildReq", { id: guildId ?? 0 })).toThrow("Guild_JoinGuildInCd 60");
});

// With applications required, bots can't become members without an officer, so each of these
// guilds keeps its absent founder as its sole member. The list of recommendations is short, and
// being last means not appearing in it.
test("guilds without active members are recommended last", () => {
  const world = new TestWorld();
  for (const name of ["旧院一", "旧院二", "旧院三"]) {
    const founder = enter(world, name);
    founder.request("Guild_CreateGuild", { name, icon: 1, joinInfo: BY_APPLICATION });
    founder.leave();
  }
  world.skip(4 * DAY_MS);
  const { infos = [] } = enter(world, "newcomer").request("Guild_GetRecommendGuild", {});
  expect(infos.filter(({ name }) => name.startsWith("旧院"))).toEqual([]);
});

test("a player who was removed from a guild while offline is told at the next login", () => {
  const { world, leader, guest } = createPlayers();
  const { guildInfo } = leader.request("Guild_CreateGuild", { name: "望月楼", icon: 2, joinInfo: OPEN });
  guest.request("Guild_JoinGuildReq", { id: guildInfo?.id ?? 0 });
  guest.leave();
  leader.request("Guild_KickMember", { playerId: guest.player.id });
  world.skip(HOUR_MS);
  const again = world.enter("guest");
  // The notice was planned for a minute after the removal and is long overdue. This second after
  // the login gives the job the time to run.
  world.skip(SECOND_MS);
  expect(again.last("Player_TipsNotify")).toEqual({ code: MEMBERSHIP_NOTICES.sentAway });
});

// Accounts with this kind of name start with a guild and much else unlocked. Leaving it must not
// start the waiting time that other players have, so the guest's request has to return 1 at once.
test("two ready-made players leave their first guild and found one of their own without waiting", () => {
  const world = new TestWorld();
  const [leader, guest] = ["everything1", "everything2"].map((account) => world.enter(account));
  for (const hero of [leader, guest]) hero.request("Guild_LeaveGuild", {});
  const { guildInfo } = leader.request("Guild_CreateGuild", { name: "望月楼", icon: 2, joinInfo: OPEN });
  expect(guest.request("Guild_JoinGuildReq", { id: guildInfo?.id ?? 0 }).result).toBe(1);
});

test("ready-made players don't fill a guild beyond its limit, and the first ones are ordinary members", () => {
  const world = new TestWorld();
  const heroes = Array.from({ length: 30 }, (_, i) => world.enter(`everything${i}`));
  // Comparing the list itself with an empty one, instead of its length, shows in a failure which
  // players have no guild.
  expect(heroes.filter((hero) => !hero.request("Guild_QueryGuildInfo", {}).guildInfo)).toEqual([]);
  const { infos = [] } = heroes[0].request("Guild_GetAllGuildMiniInfo", {});
  for (const { memberNum, level } of infos)
    expect(memberNum).toBeLessThanOrEqual(heroes[0].player.row("t_Faction", level).number);
  // These short infos list the leader alone in `memberMap`, however many members `memberNum`
  // counts.
  for (const { memberMap = {} } of infos)
    expect(Object.values(memberMap).map(({ position }) => position)).toEqual([GuildPosition.Leader]);
  const { guildInfo } = heroes[0].request("Guild_QueryGuildInfo", {});
  expect(guildInfo?.memberMap?.[heroes[0].player.id].position).toBe(GuildPosition.Member);
});

test("a player who joins one guild is no longer an applicant of others, and a guild with a new leader still attracts bots", () => {
  const { world, leader, guest } = createPlayers();
  const other = enter(world, "other");
  const createGuild = (hero: typeof leader, name: string) =>
    hero.request("Guild_CreateGuild", { name, icon: 2, joinInfo: BY_APPLICATION }).guildInfo?.id ?? 0;
  // The guest now waits for an answer from two guilds at the same time.
  for (const id of [createGuild(leader, "望月楼"), createGuild(other, "听雨楼")])
    guest.request("Guild_JoinGuildReq", { id });
  expect(other.last("Guild_SyncGuildApplyInfo")?.applyInfo).toHaveProperty(`${guest.player.id}`);
  leader.request("Guild_ApplyOperate", { id: guest.player.id, type: 1 });
  // The other leader has done nothing: joining the first guild has removed the application here
  // and sent the new list.
  expect(other.last("Guild_SyncGuildApplyInfo")?.applyInfo).toEqual({});

  leader.request("Guild_SetGuildInfo", { joinInfo: OPEN });
  leader.request("Guild_TransferLeader", { playerId: guest.player.id });
  // No time has passed since the guild was founded, so the two players are its only members so
  // far. A new leader gets one bot per day, without the quick first three. More than three members
  // after three days means that at least two bots have come.
  world.skip(3 * DAY_MS);
  expect(guest.request("Guild_QueryGuildInfo", {}).guildInfo?.memberNum).toBeGreaterThan(3);
});

test("each position in a guild has exactly its rights, and a guild has only one leader", () => {
  const { leader, guest } = createPlayers();
  leader.request("Guild_CreateGuild", { name: "望月楼", icon: 2, joinInfo: OPEN });
  guest.request("Guild_JoinGuildReq", { id: leader.last("Guild_SyncGuildInfo")?.guild.id ?? 0 });
  const memberId = guest.player.id;
  expect(() => guest.request("Guild_SetGuildInfo", { icon: 3 })).toThrow("Guild_PrivilegeErr");
  // Position 1 can't be handed out like other ranks. Leadership changes hands by
  // Guild_TransferLeader, which keeps the number of leaders at one.
  expect(() => leader.request("Guild_PositionOper", { memberId, position: 1 })).toThrow("ParamError");
  leader.request("Guild_PositionOper", { memberId, position: 3 });
  guest.request("Guild_SetGuildInfo", { icon: 3 });
  // This request mixes a change that the guest may make with one that it may not. The check after
  // it shows that the whole request was refused: the icon is still 3, not 4.
  expect(() => guest.request("Guild_SetGuildInfo", { icon: 4, notice: "来喝茶" })).toThrow(
    "Guild_PrivilegeErr",
  );
  expect(leader.request("Guild_QueryGuildInfo", {}).guildInfo).toMatchObject({ icon: 3, notice: "" });

  // A leader can neither walk out nor dissolve the guild while others are in it. After the
  // transfer below, the former leader may leave, and the new one, then alone, may dissolve.
  expect(() => leader.request("Guild_LeaveGuild", {})).toThrow("Guild_LeaderCanNoLeave");
  expect(() => leader.request("Guild_DissolveGuild", {})).toThrow("Guild_MemberOverOne");
  leader.request("Guild_TransferLeader", { playerId: memberId });
  expect(() => leader.request("Guild_GuildRename", { name: "旧宗主" })).toThrow("Guild_NotLeader");
  leader.request("Guild_LeaveGuild", {});
  guest.request("Guild_DissolveGuild", {});
  expect(guest.request("Guild_GetAllGuildMiniInfo", {}).infos?.map(({ name }) => name)).not.toContain(
    "望月楼",
  );
});

test("of a dissolved guild nothing is kept, and its applicants are told", () => {
  const { world, leader, guest } = createPlayers();
  const { id = 0 } =
    leader.request("Guild_CreateGuild", { name: "望月楼", icon: 2, joinInfo: BY_APPLICATION }).guildInfo ??
    {};
  guest.request("Guild_JoinGuildReq", { id });
  world.skip(MINUTE_MS);
  // The message creates the guild's chat room, one more stored entry that has to disappear with
  // the guild.
  leader.inTransaction((player) => sendToChannel("Guild", player, { content: "有人吗" }));
  // Stored entries of a guild end with a space and its id. The space matters: without it, guild 5
  // would also match the entries of guild 15.
  const entries = () =>
    Object.keys(leader.player.realm.record.features).filter((key) => key.endsWith(` ${id}`));
  // Makes sure that there is something to delete, as the empty list at the end would otherwise
  // prove nothing.
  expect(entries()).toContain(`Chat.rooms Guild ${id}`);
  leader.request("Guild_DissolveGuild", {});
  expect(guest.received).toContain("Guild_SyncPlayerGuildInfo");
  // Work planned before the end of the guild may still come due in this hour, and it must not
  // create an entry again.
  world.skip(HOUR_MS);
  expect(entries()).toEqual([]);
});

test("a lone player finds guilds on the first evening: two accept everybody, the third answers soon", () => {
  const { world, leader: hero } = createPlayers();
  const { infos = [] } = hero.request("Guild_GetRecommendGuild", {});
  expect(infos.map(({ joinInfo }) => joinInfo.type)).toEqual([0, 0, 1]);
  for (const { memberNum } of infos) expect(memberNum).toBeGreaterThan(3);
  expect(hero.request("Guild_JoinGuildReq", { id: infos[2].id }).result).toBe(2);
  // A bot leader answers after 15 to 45 seconds, so a minute is enough.
  world.skip(MINUTE_MS);
  expect(hero.last("Guild_SyncPlayerGuildInfo")?.guild?.guildId).toBe(infos[2].id);
});

test("the members of a guild that somebody sees for the first time were last online at different times", () => {
  const hero = enter(new TestWorld(), "hero");
  hero.request("Guild_JoinGuildReq", { id: hero.request("Guild_GetRecommendGuild", {}).infos?.[0].id ?? 0 });
  const members = Object.values(hero.request("Guild_QueryGuildInfo", {}).guildInfo?.memberMap ?? {});
  // Members without `sec` drop out here. Of the others no two may share a value, which says
  // something only if there are several, hence the check for more than two.
  const left = members.flatMap(({ sec }) => sec ?? []);
  expect(left.length).toBeGreaterThan(2);
  expect(new Set(left).size).toBe(left.length);
});

test("some bots join a guild that a lone player founds and ask for help, or apply if officers have to accept them", () => {
  for (const joinInfo of [OPEN, BY_APPLICATION]) {
    const { world, leader: hero } = createPlayers();
    hero.request("Guild_CreateGuild", { name: "望月楼", icon: 2, joinInfo });
    // The first three bots come at intervals of 2 or 3 minutes, the last after 9 at most, and the
    // fourth a day later. After ten minutes the number is therefore exact: the founder and three
    // bots, or the founder alone with three applicants.
    world.skip(10 * MINUTE_MS);
    const asking = Object.keys(hero.last("Guild_SyncHelpInfo")?.seekHelps ?? {}).length;
    // Applicants aren't members, so their requests for help don't reach the founder.
    expect(asking > 1).toBe(joinInfo === OPEN);
    const { memberNum, applyInfo } = hero.request("Guild_QueryGuildInfo", {}).guildInfo ?? {};
    const knocking = Object.keys(applyInfo ?? {}).length;
    expect({ memberNum, knocking }).toEqual(
      joinInfo === OPEN ? { memberNum: 4, knocking: 0 } : { memberNum: 1, knocking: 3 },
    );
  }
});

test("donations, also those of bots, raise the guild's level, and are counted per day", () => {
  const { world, leader: hero } = createPlayers();
  hero.request("Guild_JoinGuildReq", { id: hero.request("Guild_GetRecommendGuild", {}).infos?.[0].id ?? 0 });
  // Joins level and experience into one number, so that a new level counts as growth even if the
  // experience starts again from a low value.
  const totalExp = () => {
    const { level = 0, exp = 0 } = hero.request("Guild_QueryGuildInfo", {}).guildInfo ?? {};
    return 10_000 * level + exp;
  };
  const before = totalExp();
  const { donateReward } = hero.player.row("t_FactionConst", 0);
  // Each donation of the day has its own row of costs, so the amounts held are read anew before
  // every request. The sixth donation is refused.
  for (let time = 1; time <= 5; time++) {
    const { costs } = hero.player.row("t_FactionDonate", time);
    const held = (resources: typeof costs) => resources.map((resource) => hero.ownedAmount(resource));
    const [means, merit] = [held(costs), held(donateReward)];
    expect(hero.request("Guild_SignUp", {}).donateCount).toBe(time);
    expect(held(costs)).toEqual(costs.map(({ amount }, i) => means[i] - amount));
    expect(held(donateReward)).toEqual(donateReward.map(({ amount }, i) => merit[i] + amount));
  }
  expect(() => hero.request("Guild_SignUp", {})).toThrow("Guild_DonateError");
  // The exact sum holds because no time passes during the loop, so no bot donates in between.
  expect(totalExp() - before).toBe(50);
  world.skip(DAY_MS);
  expect(hero.last("Guild_SyncPlayerGuildInfo")?.guild).toMatchObject({ todayDonateCount: 0 });
  // The player gave 50 and nothing since, so more than 100 has come from the bots.
  expect(totalExp() - before).toBeGreaterThan(150);
});

test("guild members' help shortens a running upgrade, is paid once for each request, and is counted per day", () => {
  const { world, leader, guest } = createPlayers();
  leader.request("Guild_CreateGuild", { name: "望月楼", icon: 2, joinInfo: OPEN });
  guest.request("Guild_JoinGuildReq", { id: leader.last("Guild_SyncGuildInfo")?.guild.id ?? 0 });
  const { id: playerId } = leader.player;
  // Asking for help is a chat message with share type 3. Its parameters are the kind of help, here
  // 1 for the furnace, the level being upgraded and the player who asks.
  const share = (level: number) =>
    leader.request("Chat_SendMessage", {
      playerId,
      serverId: 1,
      chatType: 2,
      content: "公会求助",
      shareType: 3,
      shareParams: [1, level, playerId],
    });
  // High enough for an upgrade that takes hours.
  const level = 20;
  leader.request("Test_Cmd", { type: TestType.FurnaceLevelUp, value1: level });
  expect(() => share(level)).toThrow("Guild_ErrorData"); // No furnace upgrade is running.
  leader.inTransaction((player) => grant(player, [amountOf("gold", 1e14)], "Activity_BuyWeekGift"));
  // All stages of a level have to be filled before the upgrade itself can start.
  for (let stage = leader.player.row("t_FurnaceUp", level).consumeStage; stage > 0; stage--)
    leader.request("Furnace_UpStage", {});
  const { upTime: end = 0 } = leader.request("Furnace_LevelUp", {}).furnace ?? {};
  const whole = end - leader.player.now();
  share(level);
  expect(() => share(level)).toThrow();
  const requestingPlayers = () => Object.keys(guest.last("Guild_SyncHelpInfo")!.seekHelps ?? {});
  expect(requestingPlayers()).toContain(`${playerId}`);

  const helpList = {
    [playerId]: { playerId, helpValue: { 1: { helpId: 1, status: [{ key: level, value: 1 }] } } },
  };
  // One's own requests are ignored. Nothing else in the list is open, so this gets the general
  // error and not the one for repeated help.
  expect(() => leader.request("Guild_Help", { helpMap: {}, helpList })).toThrow("Guild_ErrorData");
  expect(guest.request("Guild_Help", { helpMap: {}, helpList }).reward).toHaveLength(1);
  // One help takes off 2% of the whole duration, or two minutes if that is more. For an upgrade of
  // five hours it would be six minutes. The end may therefore be even earlier than this limit, but
  // not later.
  expect(leader.last("Furnace_InfoChange")?.furnace?.upTime).toBeLessThanOrEqual(end - 0.02 * whole);
  // The request is still open, as the upgrade goes on, but the guest's list for today already
  // contains it. That is what tells this refusal from the one above.
  expect(() => guest.request("Guild_Help", { helpMap: {}, helpList })).toThrow(
    "Guild_HelpSamePlayerRepetition",
  );

  // Requests for finished upgrades leave the other members' lists.
  world.skip(whole);
  // The list is sent again one second after the upgrade ends. The help has moved that end forward
  // by at least two minutes, so skipping the original duration passes both moments.
  expect(requestingPlayers()).not.toContain(`${playerId}`);
  world.skip(DAY_MS);
  expect(guest.last("Guild_SyncPlayerGuildInfo")?.guild).toMatchObject({
    todayHelpCount: 0,
    todayHelpList: {},
  });
});

test("a player who asks the guild for help again the next day still has only one request, which pays and helps once", () => {
  const { world, leader, guest } = createPlayers();
  leader.request("Guild_CreateGuild", { name: "望月楼", icon: 2, joinInfo: OPEN });
  guest.request("Guild_JoinGuildReq", { id: leader.last("Guild_SyncGuildInfo")?.guild.id ?? 0 });
  const { id: playerId } = leader.player;
  const [{ id }] = leader.player.rows("t_Research");
  const level = leader.inTransaction((player) => {
    // The duration is in seconds. Three days keep the research running when the player asks again
    // a day later, even after some help.
    startResearch(player, id, (3 * DAY_MS) / SECOND_MS);
    return runningResearch(player)?.level ?? 0;
  });
  // The first round skips no time. By the second, the daily list of what the player asked for is
  // empty again, so the same request is accepted and has to replace the one still open.
  for (const day of [0, DAY_MS]) {
    world.skip(day);
    const shareParams = [GuildHelpType.Research, level, playerId];
    const share = { playerId, serverId: 1, chatType: 2, content: "公会求助", shareType: 3, shareParams };
    leader.request("Chat_SendMessage", share);
  }
  const { [playerId]: asked } = guest.last("Guild_SyncHelpInfo")?.seekHelps ?? {};
  expect(asked.helpValue[GuildHelpType.Research].status).toHaveLength(1);
  const { reward } = guest.request("Guild_Help", { helpMap: {}, helpList: { [playerId]: asked } });
  expect(reward).toHaveLength(1);
});

test("a request for help leaves the list at once when its player leaves the guild", () => {
  const { leader, guest } = createPlayers();
  leader.request("Guild_CreateGuild", { name: "望月楼", icon: 2, joinInfo: OPEN });
  guest.request("Guild_JoinGuildReq", { id: leader.last("Guild_SyncGuildInfo")?.guild.id ?? 0 });
  const { id: playerId } = guest.player;
  const [{ id }] = guest.player.rows("t_Research");
  guest.inTransaction((player) => {
    // Long enough to stay open, so that the request can't vanish because the research has ended.
    startResearch(player, id, DAY_MS / SECOND_MS);
    askForHelp(player, [GuildHelpType.Research, runningResearch(player)?.level ?? 0]);
  });
  const requests = () => leader.last("Guild_SyncHelpInfo")?.seekHelps ?? {};
  expect(requests()).toHaveProperty(`${playerId}`);
  guest.request("Guild_LeaveGuild", {});
  // No time has been skipped: leaving the guild has to send the new list by itself.
  expect(requests()).not.toHaveProperty(`${playerId}`);
});

test("only the first five times that a player helps other guild members in a day are paid", () => {
  const { world, leader: hero } = createPlayers();
  hero.request("Guild_JoinGuildReq", { id: hero.request("Guild_GetRecommendGuild", {}).infos?.[0].id ?? 0 });
  const helped = new Set<string>();
  let paid = 0;
  // Bots ask at different times of the day, and their requests close after six hours, so the
  // player looks in every hour to meet enough of them.
  for (let hour = 0; hour < 14; hour++) {
    const wanted = Object.entries(hero.last("Guild_SyncHelpInfo")?.seekHelps ?? {});
    // Leaves out whoever was helped before. A list with nothing new in it would be refused, and so
    // would an empty one, which is why the request below depends on the length.
    const helpList = Object.fromEntries(wanted.filter(([id]) => !helped.has(id)));
    for (const id of Object.keys(helpList)) helped.add(id);
    if (Object.keys(helpList).length > 0)
      paid += hero.request("Guild_Help", { helpMap: {}, helpList }).reward?.length ?? 0;
    world.skip(HOUR_MS);
  }
  expect(helped.size).toBeGreaterThan(5);
  // Help beyond the limit is accepted but brings no reward. With three already paid and four new
  // requests, the reward would have min(4, 5 - 3) = 2 entries.
  expect(paid).toBe(5);
});

test("after a login, open requests for help are found even behind many newer chat messages", () => {
  const { world, leader, guest } = createPlayers();
  leader.request("Guild_CreateGuild", { name: "望月楼", icon: 2, joinInfo: OPEN });
  guest.request("Guild_JoinGuildReq", { id: leader.last("Guild_SyncGuildInfo")?.guild.id ?? 0 });
  leader.inTransaction((player) => {
    // Sent straight to the channel, so no upgrade has to run. The 25 messages after it are there
    // to push it out of a history that keeps just the newest lines.
    sendToChannel("Guild", player, { content: "公会求助", shareType: 3, shareParams: [1, 1, player.id] });
    for (let i = 0; i < 25; i++) sendToChannel("Guild", player, { content: `${i}`, shareType: 9 });
  });
  const [{ infos = [] }] = world.enter("guest").all("Chat_LoginHistoryMsg");
  const lines = infos.flatMap((channel) => channel.infos);
  expect(lines.filter(({ shareType }) => shareType === 3)).toHaveLength(1);
});

test("a new guild member is soon greeted by the leader and finds requests for help, at any time of the day", () => {
  const { world, leader: hero } = createPlayers();
  for (const hour of [0, 8]) {
    world.skip(hour * HOUR_MS);
    hero.request("Guild_JoinGuildReq", {
      id: hero.request("Guild_GetRecommendGuild", {}).infos?.[0].id ?? 0,
    });
    // Forgets what arrived during the joining itself, so that the greeting has to come afterwards,
    // within the 15 seconds that follow.
    hero.received.length = 0;
    world.skip(MINUTE_MS / 4);
    expect(hero.received).toContain("Chat_ChatMsg");
    const seekHelps = hero.last("Guild_SyncHelpInfo")?.seekHelps ?? {};
    const count = Object.keys(seekHelps).length;
    // Three is the number of bots made to ask when somebody joins, even if their usual time is
    // hours away. This is why the second round, eight hours later, expects it too.
    expect(count).toBeGreaterThanOrEqual(3);
    // One reward for each request, up to a daily maximum.
    if (hour === 0)
      expect(hero.request("Guild_Help", { helpMap: {}, helpList: seekHelps }).reward).toHaveLength(count);
    hero.request("Guild_LeaveGuild", {});
  }
});

test("the requests for help that bots make for a new guild member stay open for hours", () => {
  for (const hour of [1, 4, 7, 10, 13, 16]) {
    const { world, leader: hero } = createPlayers();
    const { realm } = hero.player;
    // Goes to the given hour of the next day. If it is 20:00 and the hour is 1, that makes 24 + 1
    // - 20 = 5 hours. The latest case, 16:00, ends at 21:00 after the five hours below, before
    // midnight changes the bots' requests.
    world.skip(startOfDay(realm.now()) + DAY_MS + hour * HOUR_MS - realm.now());
    const id = hero.request("Guild_GetRecommendGuild", {}).infos?.[0].id ?? 0;
    hero.request("Guild_JoinGuildReq", { id });
    const joined = realm.now();
    // A request dated exactly at the joining was moved there for the new member. It stays open for
    // six hours, so it has to be in the list after five. Other requests may come and go meanwhile.
    const asking = openBotRequests(realm, id).filter(({ at }) => at === joined);
    world.skip(5 * HOUR_MS);
    expect(openBotRequests(realm, id)).toEqual(expect.arrayContaining(asking));
  }
});

test("even the strongest bots ask for help with a furnace upgrade that exists", () => {
  const { realm } = createPlayers().leader.player;
  const bots = realm.players.filter(({ isBot }) => isBot);
  // The request is worked out for a time 60 days ahead without moving the clock. By then the
  // strongest bots have come so far that the limit applies: an upgrade starts from a level below
  // the last one, so the highest possible is FURNACE_LEVELS - 1.
  const levels = bots.map((bot) => botHelpRequest(bot, realm.now() + 60 * DAY_MS).level);
  expect(Math.max(...levels)).toBe(FURNACE_LEVELS - 1);
});

test("after a login, a guild member finds the bot messages that were sent before", () => {
  const world = new TestWorld();
  const hero = world.enter("everything1");
  world.skip(11 * HOUR_MS);
  // Keeps text and time alone, so that messages pushed live can be compared with the same ones
  // from the history.
  const botMessages = (messages: Records["ChatMessage"][]) =>
    messages
      .filter(({ chatType, shareType }) => chatType === ChatTypeI.Guild && shareType === 9)
      .map(({ content, receiveMs }) => ({ content, receiveMs }));
  const received = botMessages(hero.all("Chat_ChatMsg").flatMap(({ infos }) => infos));
  const { infos = [] } = world.enter("everything1").last("Chat_LoginHistoryMsg") ?? {};
  const found = botMessages(infos.flatMap((channel) => channel.infos));
  // Has to be checked first: with nothing found, `slice(-0)` below would return the whole array
  // instead of an empty one.
  expect(found.length).toBeGreaterThan(0);
  // The history may reach back less far than what was received live, so it is compared with the
  // end of that list.
  expect(received.slice(-found.length)).toEqual(found);
});

test("a bot's fights in the guild's trial stay the same all day, while the bot makes progress", () => {
  const world = new TestWorld();
  const hero = world.enter("hero");
  const now = hero.player.now();
  // Goes to one minute past the next midnight. The 23 hours below then end at 23:01 on the same
  // day, so the fights are compared within a single day although the bots are asked at two
  // different times.
  world.skip(startOfDay(now) + DAY_MS + MINUTE_MS - now);
  const bots = hero.player.realm.players.filter(({ isBot }) => isBot);
  const fights = () => hero.inTransaction(() => bots.map((bot) => botTrialFights(bot, bot.now())));
  const inTheMorning = fights();
  world.skip(23 * HOUR_MS);
  expect(fights()).toEqual(inTheMorning);
});
