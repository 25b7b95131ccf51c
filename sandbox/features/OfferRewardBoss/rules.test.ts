/*
 * Checks the bounty boss's daily rules by sending a client's requests to a simulated world whose
 * clock can be moved. atNoon brings a fresh world to a fixed time of day and returns shortcuts for
 * fighting and for the ranking. The tests then skip hours or restart the server to get past
 * closing times and midnight. The order of calls matters within a test, because tickets, scores
 * and the open fight carry over from one request to the next.
 */
import { expect, test } from "vitest";
import { DAY_MS, HOUR_MS, MINUTE_MS, RankType, SECOND_MS, startOfDay } from "#rules";
import { CHAPTERS, damageAt } from "../../balance";
import { changedOutsideTransaction } from "../../servers/core/Transaction";
import { TestWorld } from "../../servers/testWorld";
import { FIGHT_SECONDS, OfferMail } from "./offerBossBalance";

/** Damage higher than any bot's. */
const BEST = Math.round(2 * FIGHT_SECONDS * damageAt(CHAPTERS));

/**
 * Stops at noon on the day after the account entered: if that was at 15:00, it skips 24 + 12 - 15
 * = 21 hours.
 */
function atNoon(account = "everything") {
  const world = new TestWorld();
  const hero = world.enter(account);
  const now = hero.player.now();
  world.skip(startOfDay(now) + DAY_MS + 12 * HOUR_MS - now);
  const fight = (score: number) => {
    hero.request("Activity_BossReward_GetBattleInfos", {});
    hero.request("Activity_BossReward_FinishBoss", { score, battleTime: 60_000, num: 3 });
  };
  return {
    world,
    hero,
    fight,
    board: () => hero.request("Rank_GetRankData", { rankType: RankType.BossReward }),
  };
}

test("the day's best damage to the bounty boss is kept, the first fight pays a reward, and the number of tickets is pushed after the reply", () => {
  const { world, hero, fight, board } = atNoon();
  const { allScore = 0 } = hero.request("Activity_BossReward_GetInfo", {});
  fight(BEST);
  expect(hero.received.slice(hero.received.indexOf("reply"))).toEqual([
    "reply",
    "Agent_PostGameRewardRes",
    "Activity_UpdateData",
  ]);
  // A lower second result uses the last ticket and counts as a finished fight, but the stored
  // score stays at BEST. So the total below grows by BEST, not by BEST + 7.
  fight(7);
  expect(hero.received).not.toContain("Agent_PostGameRewardRes");
  expect(hero.last("Activity_UpdateData")?.bossReward).toEqual({ finishTimes: 2, ticketCount: 0 });
  expect(board().myRankData).toMatchObject({ rank: 1, value: BEST });
  expect(hero.request("Activity_BossReward_GetInfo", {})).toMatchObject({
    allScore: allScore + BEST,
    kingData: { id: hero.player.id },
  });
  expect(() => fight(1)).toThrow("ItemNotEnough");
  world.skip(DAY_MS);
  fight(1);
  expect(hero.received).toContain("Agent_PostGameRewardRes");
});

test("a fight must start while the bounty boss is there, may end later, and can be reported only once", () => {
  const { world, hero, fight } = atNoon();
  const report = (score: number) => () =>
    hero.request("Activity_BossReward_FinishBoss", { score, battleTime: 1000, num: 1 });
  expect(report(1)).toThrow("BossReward_DataError");
  hero.request("Activity_BossReward_GetBattleInfos", {});
  world.skip(25 * MINUTE_MS);
  // The ^ matters: BossReward_DataError would mean that no fight is open, while this refusal must
  // be about the score.
  expect(report(Number.MAX_SAFE_INTEGER)).toThrow(/^DataError/);
  expect(report(-1)).toThrow("ParamError");
  // Passes only if the refused report of the huge score was undone completely: the handler clears
  // `isFighting` before it checks the damage.
  report(1)();
  expect(report(1)).toThrow("BossReward_DataError");
  expect(() => fight(1)).toThrow("BossReward_PubGameNotFinishInit");
  expect(() => atNoon("oneHour").fight(1)).toThrow("Common_NotOpen");
  // From 12:25 to the last hour in which the boss appears, and then beyond it.
  world.skip(9 * HOUR_MS + 45 * MINUTE_MS);
  fight(1);
  // From 22:10 to 23:10. Both tickets are used by now, but the start checks the time first, so the
  // refusal is still about the time.
  world.skip(HOUR_MS);
  expect(() => fight(1)).toThrow("BossReward_PubGameNotFinishInit");
});

test("the fight can start as soon as the client's countdown to the full hour has ended", () => {
  const { world, fight } = atNoon();
  world.skip(HOUR_MS - 1.5 * SECOND_MS);
  expect(() => fight(1)).toThrow("BossReward_PubGameNotFinishInit");
  // It is 12:59:59.5 now, and the client's clock in whole seconds must already count as 13:00. One
  // second earlier it must not.
  world.skip(SECOND_MS);
  fight(1);
});

test("bots join the bounty boss's ranking during the day, and their scores don't change", () => {
  const { world, board } = atNoon();
  const noon = board().rankData ?? [];
  world.skip(11 * HOUR_MS);
  const night = board().rankData ?? [];
  expect(noon.length).toBeGreaterThan(10);
  expect(night.length).toBeGreaterThan(noon.length);
  expect(night.map(({ value }) => value)).toEqual(expect.arrayContaining(noon.map(({ value }) => value)));
  // From 23:00 to 01:00: the new day has cleared the scores, and no bot fights that early.
  world.skip(2 * HOUR_MS);
  expect(board().rankData ?? []).toEqual([]);
});

test("bots' scores that a look at the ranking has added are saved", () => {
  const { world, hero, board } = atNoon();
  board();
  // Gives more bots time to fight, so that the second look at the ranking has something to add.
  world.skip(3 * HOUR_MS);
  board();
  const { realm } = hero.player;
  const changed = [realm, ...realm.players].flatMap(({ record }) =>
    changedOutsideTransaction(record.features),
  );
  expect(changed).toEqual([]);
});

test.each([2, 5, 14, 30])(
  "on day %i the bots alone reach the first shared reward, but not the last",
  (day) => {
    const { world, hero } = atNoon("oneHour");
    // atNoon ends on day 2, so this reaches 23:00 on the given day, when all bots that take part
    // have fought. The player hasn't, so the total is the bots' alone.
    world.skip((day - 2) * DAY_MS + 11 * HOUR_MS);
    const { hardLv, allScore = 0 } = hero.request("Activity_BossReward_GetInfo", {});
    const reached = Object.values(hero.player.row("t_BRServerReward", hardLv)).map(
      ({ stage }) => stage <= allScore,
    );
    expect([reached[0], reached[2]]).toEqual([true, false]);
  },
);

test("the bounty boss's mails pay for the player's rank, and for the total damage of all players", () => {
  const pay = (score: number) => {
    const { world, hero, fight } = atNoon();
    fight(score);
    const { rank = 0 } = hero.request("Rank_GetRankData", { rankType: RankType.BossReward }).myRankData ?? {};
    world.restart(DAY_MS);
    const { mailList = [] } = world.enter("everything").request("Mail_GetMail", { page: 1 });
    // If a mail is missing, the numbers below become NaN, which fails the comparisons.
    const mailOf = (template: OfferMail) => mailList.find(({ confId }) => confId === template);
    return {
      rank,
      forPlace: Number(mailOf(OfferMail.Rank)?.gameRes?.[0].amount),
      milestones: Number(mailOf(OfferMail.Milestones)?.contentParam?.[0]),
    };
  };
  const rewards = new TestWorld().enter("everything").player.rows("t_BRRankReward");
  const [first, , , later] = rewards.map(({ reward: [{ amount }] }) => Number(amount));
  expect(pay(BEST)).toEqual({ rank: 1, forPlace: first, milestones: 3 });
  const { forPlace, milestones } = pay(1);
  expect(forPlace).toBeLessThan(later);
  expect(milestones).toBeLessThan(3);
});

test("the bounty boss's rewards are mailed once, even if the server wasn't running at midnight", () => {
  const { world, fight } = atNoon();
  fight(BEST);
  const mails = (account: string) =>
    (world.enter(account).request("Mail_GetMail", { page: 1 }).mailList ?? []).filter(
      ({ confId = 0 }) => confId > 600 && confId < 700,
    );
  // Entered but never fought, so this player must get no mail.
  world.enter("everything2");
  world.restart(2 * DAY_MS);
  expect(mails("everything").map(({ confId, contentParam }) => [confId, contentParam])).toEqual([
    [602, ["3"]],
    [601, ["1"]],
  ]);
  expect(mails("everything2")).toEqual([]);
  world.restart(DAY_MS);
  expect(mails("everything")).toHaveLength(2);
});
