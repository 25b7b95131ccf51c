/*
 * Plays whole Dreamland fights through client requests in a simulated world whose clock the tests
 * move by hand. Each test gets a fresh world from the shared helper, then signs up, skips to a
 * moment before, during or after a fight, reports damage and checks the messages, mails or ranking
 * that follow. The moments matter: the noon fight runs from 12:30 to 12:40 and is settled 45
 * seconds later, the evening one starts at 21:00.
 */
import { expect, test } from "vitest";
import { DAY_MS, grant, HOUR_MS, MINUTE_MS, SECOND_MS, startOfDay, TestType } from "#rules";
import { damageAt, opensAt } from "../../balance";
import { amountOf } from "../../currenciesAndMaterials";
import { fastForwardTo } from "../../servers/core/playerSetup";
import { TestWorld } from "../../servers/testWorld";

/** In a bots' guild, at eleven in the morning. */
function member() {
  const world = new TestWorld();
  const hero = world.enter("oneHour");
  hero.inTransaction((player) => {
    fastForwardTo(player, opensAt.guildBoss);
    grant(player, [amountOf("diamonds", 1000)], "Activity_BuyWeekGift");
  });
  hero.request("Guild_JoinGuildReq", { id: hero.request("Guild_GetRecommendGuild", {}).infos?.[0].id ?? 0 });
  // Moves to the next occurrence of a time of day, never backwards. At 12:41, skipping to 11:00
  // lands on the next day, 22 hours and 19 minutes later; asking for the present time skips a full
  // day.
  const skipTo = (time: number) => {
    const now = hero.player.now();
    const wanted = startOfDay(now) + time;
    world.skip(wanted > now ? wanted - now : wanted + DAY_MS - now);
  };
  skipTo(11 * HOUR_MS);
  return { world, hero, skipTo };
}

const NOON = 12 * HOUR_MS;
/**
 * Rounded because the report is refused if the damage isn't an integer.
 */
const score = Math.round(200 * damageAt(opensAt.guildBoss));

test("a player who has signed up can fight the Dreamland boss, reports the damage once, and is paid when the fight is settled", () => {
  const { hero, skipTo } = member();
  // The check for a sign-up comes before the check of the time, so the same request at the same
  // hour fails with one error here and with another after signing up.
  expect(() => hero.request("Guild_BossLimitBattleInfos", {})).toThrow("Guild_GuildBossLimitNotAllpy");
  hero.request("Guild_BossLimitApply", {});
  expect(() => hero.request("Guild_BossLimitApply", {})).toThrow("Guild_GuildBossLimitRepetApply");
  expect(() => hero.request("Guild_BossLimitBattleInfos", {})).toThrow("Guild_GuildBossLimitNotInActivity");

  // At 12:28 the entrance is open but the fight hasn't begun: the participants can be loaded,
  // while a report of damage is still refused.
  skipTo(NOON + 28 * MINUTE_MS);
  const { battleInfos = [] } = hero.request("Guild_BossLimitBattleInfos", {}).battleInfo ?? {};
  expect(battleInfos.length).toBeGreaterThan(1);
  expect(battleInfos.map(({ role }) => role.id)).not.toContain(hero.player.id);
  expect(() => hero.request("Guild_BossLimitSync", { score, hpPercent: 1 })).toThrow(
    "Guild_GuildBossLimitNotInActivity",
  );

  // Twenty seconds after the end, but within the 45 seconds in which late reports count.
  skipTo(NOON + 40 * MINUTE_MS + 20 * SECOND_MS);
  const merit = hero.ownedAmount("GuildSci");
  const first = hero.request("Guild_BossLimitSync", { score, hpPercent: 1 });
  // A report without isRunning is final. The tenfold damage in the repeated one is ignored, and
  // the answer stays the same.
  expect(hero.request("Guild_BossLimitSync", { score: 10 * score, hpPercent: 1 })).toEqual(first);
  expect(hero.request("Guild_GetBossLimitInfo", {})).toMatchObject({ applyStatus: true, isJoin: true });

  // Settled at 12:40:45, so the rewards must have arrived by now.
  skipTo(NOON + 41 * MINUTE_MS);
  expect(hero.last("Guild_GuildBossLimitKillReward")).toMatchObject({
    joinReward: [{ amount: 4 }],
    applyReward: [{ amount: 4 }],
  });
  expect(hero.ownedAmount("GuildSci") - merit).toBeGreaterThanOrEqual(12);
  // The guild's state now belongs to the evening fight, for which nobody has signed up yet; the
  // noon result is found only in the ranking.
  expect(hero.request("Guild_GetBossLimitInfo", {})).toMatchObject({ applyStatus: false, isJoin: false });
  expect(hero.request("Guild_BossLimitBattleRankData", {}).myRankData?.value).toBe(score);
});

test("a player who fights the Dreamland boss at noon and in the evening gets manuals only once that day", () => {
  const { hero, skipTo } = member();
  hero.inTransaction((player) => fastForwardTo(player, opensAt.highScience));
  // Reports exactly at the end of the fight, which the grace period still allows, and reads the
  // reward a minute later, after the settlement.
  const fightAt = (start: number) => {
    hero.request("Guild_BossLimitApply", {});
    skipTo(start + 10 * MINUTE_MS);
    hero.request("Guild_BossLimitSync", { score, hpPercent: 1 });
    skipTo(start + 11 * MINUTE_MS);
    return hero.last("Guild_GuildBossLimitKillReward")?.joinReward?.length;
  };
  // The two fights run one after the other on the same day, so the order of the array matters: the
  // evening sign-up is possible only once noon is settled. The second reward lacks one entry.
  expect([NOON + 30 * MINUTE_MS, 21 * HOUR_MS].map(fightAt)).toEqual([2, 1]);
});

test("if a player's device falls asleep during the Dreamland fight, the damage reported so far is paid", () => {
  const { hero, skipTo } = member();
  hero.request("Guild_BossLimitApply", {});
  skipTo(NOON + 35 * MINUTE_MS);
  // Each report carries the total so far, not an increment. A quarter followed by a half must
  // therefore count as a half, not as three quarters.
  for (const part of [score / 4, score / 2])
    hero.request("Guild_BossLimitSync", { score: Math.round(part), hpPercent: 1, isRunning: true });
  // Running reports store damage without marking the member as finished.
  expect(hero.request("Guild_GetBossLimitInfo", {}).isJoin).toBe(false);
  skipTo(NOON + 41 * MINUTE_MS);
  expect(hero.last("Guild_GuildBossLimitKillReward")?.joinReward).toMatchObject([{ amount: 4 }]);
  expect(hero.request("Guild_BossLimitBattleRankData", {}).myRankData?.value).toBe(Math.round(score / 2));
});

test("a player who is offline when the Dreamland boss's fight is settled gets exactly one mail, even after a long absence", () => {
  const { world, hero } = member();
  hero.request("Guild_BossLimitApply", {});
  hero.leave();
  // The week contains many more fights, but the sign-up was for just one of them, so only one mail
  // may be waiting.
  world.skip(7 * DAY_MS);
  const again = world.enter("oneHour");
  const mails = again.request("Mail_GetMail", { page: 1 }).mailList ?? [];
  expect(mails.filter(({ confId }) => confId === 20021)).toHaveLength(1);
});

test("a player who closes the game during the Dreamland fight is paid by mail, and sees the ranking if the session is resumed", () => {
  const { hero, skipTo } = member();
  hero.request("Guild_BossLimitApply", {});
  skipTo(NOON + 35 * MINUTE_MS);
  // Marks the connection as lost but keeps the login, unlike leave(). The end message must still
  // reach the session, while the reward goes by mail.
  hero.player.login!.client.disconnectedAt = hero.player.now();
  skipTo(NOON + 41 * MINUTE_MS);
  expect(hero.last("Guild_GuildBossLimitEnd")).toBeDefined();
  const mails = hero.request("Mail_GetMail", { page: 1 }).mailList ?? [];
  expect(mails.filter(({ confId }) => confId === 20021)).toHaveLength(1);
});

test("a player who changes guilds before the Dreamland fight is paid in the new one; one who leaves after reporting the damage is paid by mail", () => {
  const { hero, skipTo } = member();
  const dreamlandMails = () =>
    (hero.request("Mail_GetMail", { page: 1 }).mailList ?? []).filter(({ confId }) => confId === 20021);
  hero.request("Guild_BossLimitApply", {});
  hero.request("Guild_LeaveGuild", {});
  hero.request("Guild_JoinGuildReq", { id: hero.request("Guild_GetRecommendGuild", {}).infos?.[1].id ?? 0 });
  // Signing up here also removes the player from the first guild's list; otherwise the report
  // could be credited to the guild they left.
  hero.request("Guild_BossLimitApply", {});
  skipTo(NOON + 40 * MINUTE_MS);
  hero.request("Guild_BossLimitSync", { score, hpPercent: 1 });
  skipTo(NOON + 45 * MINUTE_MS);
  expect(hero.last("Guild_GuildBossLimitKillReward")?.joinReward).toMatchObject([{ amount: 4 }]);
  // The reward was delivered directly, so no mail may repeat it.
  expect(dreamlandMails()).toHaveLength(0);

  // The noon fight is settled by two o'clock, so this sign-up is for the evening.
  skipTo(14 * HOUR_MS);
  hero.request("Guild_BossLimitApply", {});
  skipTo(21 * HOUR_MS + 9 * MINUTE_MS);
  hero.request("Guild_BossLimitSync", { score, hpPercent: 1 });
  // The final report is in, but the fight is still running. Leaving now must not lose the reward,
  // which comes by mail after the settlement.
  hero.request("Guild_LeaveGuild", {});
  skipTo(22 * HOUR_MS);
  expect(dreamlandMails()).toHaveLength(1);
});

test("a player who leaves the guild during the Dreamland fight is paid for all damage until its end", () => {
  const { hero, skipTo } = member();
  hero.request("Guild_BossLimitApply", {});
  skipTo(NOON + 35 * MINUTE_MS);
  hero.request("Guild_LeaveGuild", {});
  skipTo(NOON + 39 * MINUTE_MS);
  // The sender is no longer a member, so the report has to be matched through the guild's sign-up
  // list.
  hero.request("Guild_BossLimitSync", { score, hpPercent: 1 });
  skipTo(NOON + 45 * MINUTE_MS);
  const [mail] = hero.request("Mail_GetMail", { page: 1 }).mailList ?? [];
  expect(mail.gameRes?.[0].amount).toBeGreaterThan(4);
  // The mail leads to the ranking of the guild for which the player has fought, although they have left it.
  const [week, bossLimitStatus] = (mail.contentParam ?? []).map(Number);
  // With a day given, the boards of the other guilds are searched too. Without one, the request
  // would be refused for a player who has no guild.
  const board = hero.request("Guild_BossLimitBattleRankData", { week, bossLimitStatus });
  expect(board.myRankData?.value).toBe(score);
});

test("after defeating the Dreamland boss, a guild gets a stronger one the next day", () => {
  const { hero, skipTo } = member();
  const level = () => hero.request("Guild_GetBossLimitInfo", {}).hardLv ?? 0;
  const before = level();
  hero.request("Guild_BossLimitApply", {});
  skipTo(NOON + 40 * MINUTE_MS);
  hero.request("Guild_BossLimitSync", { score: 8 * score, hpPercent: 1 });
  // Eleven o'clock has already passed, so this leads to the next day, when the level may rise. The
  // evening fight lies in between, without the player.
  skipTo(11 * HOUR_MS);
  expect(level()).toBe(before + 1);
});

test("the guild's chat shows a message with a link when the entrance to the Dreamland boss opens, and not before", () => {
  const { hero, skipTo } = member();
  const entranceMessages = () =>
    hero.all("Chat_ChatMsg").flatMap(({ infos = [] }) => infos.filter(({ shareType }) => shareType === 5));
  skipTo(NOON + 28 * MINUTE_MS);
  // The expected counts are 1, 0 and 1, not running totals: nothing may be posted between the noon
  // fight and eight in the evening.
  expect(entranceMessages()).toHaveLength(1);
  hero.request("Guild_GetBossLimitInfo", {});
  skipTo(20 * HOUR_MS);
  expect(entranceMessages()).toHaveLength(0);
  skipTo(21 * HOUR_MS);
  expect(entranceMessages()).toHaveLength(1);
});

test("the test command that signs up all members lists no bot twice", () => {
  const { hero, skipTo } = member();
  // With value1 = 1 the command signs up real members only. Bots are added to the participants
  // separately, so a bot in the sign-up list would appear twice.
  hero.request("Test_Cmd", { type: TestType.GuildBossLimitStatus, value1: 1 });
  skipTo(NOON + 28 * MINUTE_MS);
  const { battleInfos = [] } = hero.request("Guild_BossLimitBattleInfos", {}).battleInfo ?? {};
  const ids = battleInfos.map(({ role }) => role.id);
  // A Set keeps the first of equal ids in their order, so the lists match only if there are no
  // duplicates.
  expect(ids).toEqual([...new Set(ids)]);
});
