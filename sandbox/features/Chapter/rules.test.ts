/*
 * Plays the chapter rules through the requests a client would send, on a test world whose clock
 * the tests move with `skip` and `restart`. Small helpers report fights and kills, let time pass
 * and measure the gold gained. Each test creates its own world, so no progress carries over from
 * one to another. Expected amounts come from the balance functions and table rows rather than from
 * fixed numbers, so most survive a change of balance.
 */
import { expect, test } from "vitest";
import { DAY_MS, GameResType, HOUR_MS, MINUTE_MS, measure, ResearchEffectType, SECOND_MS } from "#rules";
import { BOSS_FIGHT_ID_OFFSET } from "../../../src/GamePackage/Game/Modules/Chapter/sharedWithServer";
import { CHAPTERS, goldPerMinute, MAX_IDLE_MINUTES, OFFLINE_SHARE } from "../../balance";
import { type TestPlayer, TestWorld } from "../../servers/testWorld";
import { startResearch } from "../Research/researchState";
import { currentChapterFight } from "./progress";

/** Of the ready-made test player "oneHour". */
const CURRENT_CHAPTER = 29;
/**
 * Has to agree with the fight ids of the chapter list: chapter 29 has fight 1029.
 */
const fightOf = (chapter: number) => 1000 + chapter;
/**
 * The boss of a chapter has the id of its normal fight plus the offset.
 */
const bossOf = (chapter: number) => fightOf(chapter) + BOSS_FIGHT_ID_OFFSET;

/**
 * Result 1 is a win and 2 a defeat. The server refuses other values.
 */
const end = (hero: TestPlayer, fightId: number, result = 1, battleTime = 60_000) =>
  hero.request("Chapter_EndChapter", { fightId, result, battleTime, startBattleTime: 0 });
/**
 * With `stageFinish`, the kill pays at once. Without it, the server pays only if the last payment
 * was at least 15 seconds ago.
 */
const kill = (hero: TestPlayer, stageFinish = true, fightId = fightOf(CURRENT_CHAPTER)) =>
  hero.request("Chapter_ReceiveMonsterCoin", { fightId, monsterId: 5001, amount: 1, stageFinish });

/**
 * Compares gold only, so stamina and items from the same steps don't affect the result.
 */
function gained(hero: TestPlayer, steps: () => void) {
  const before = hero.ownedAmount("Gold");
  steps();
  return Number(hero.ownedAmount("Gold") - before);
}

/** The client sends a request every five minutes. */
function passTimeOnline(world: TestWorld, hero: TestPlayer, milliseconds: number) {
  // The last step is shorter if necessary: 12 minutes pass as 5, 5 and 2. One long skip would
  // count as offline time instead.
  for (let left = milliseconds; left > 0; left -= 5 * MINUTE_MS) {
    world.skip(Math.min(left, 5 * MINUTE_MS));
    hero.request("Chapter_GetHangReward", {});
  }
}

test("only the current chapter's boss unlocks the next one, and only once; after a defeat it waits until it is beaten", () => {
  const hero = new TestWorld().enter("oneHour");
  const info = () => hero.request("Chapter_QueryChapterInfo", {}).info;
  // Winning the normal fight is accepted but leaves the progress as it was.
  expect(end(hero, fightOf(CURRENT_CHAPTER))).toEqual({ id: CURRENT_CHAPTER, maxId: CURRENT_CHAPTER });
  end(hero, bossOf(CURRENT_CHAPTER), 2);
  expect(info().bossFlag).toBe(true);
  // While the boss waits, the server checks only the boss fight, not the waves before it.
  expect(end(hero, bossOf(CURRENT_CHAPTER))).toEqual({ id: CURRENT_CHAPTER + 1, maxId: CURRENT_CHAPTER + 1 });
  expect([info().bossFlag, measure(hero.player, "ChapterPass")]).toEqual([false, CURRENT_CHAPTER]);
  // The player is now in chapter 30. Boss 29 is already beaten, boss 31 is out of reach, and boss
  // 30 is the right one but comes with an unknown result.
  for (const [fightId, result] of [
    [bossOf(CURRENT_CHAPTER), 1],
    [bossOf(CURRENT_CHAPTER + 2), 1],
    [bossOf(CURRENT_CHAPTER + 1), 3],
  ])
    expect(() => end(hero, fightId, result)).toThrow("Chapter_ChapterErrorData");
});

test("a win against a boss that the player can't have beaten is rejected", () => {
  const hero = new TestWorld().enter("fresh");
  hero.request("Test_Cmd", { type: 10, value1: 200 });
  // A wrong fight id would give "Chapter_ChapterErrorData". This error shows that the id was
  // accepted as the current boss and that the check of the win refused it.
  expect(() => end(hero, bossOf(200))).toThrow("DataError");
});

test("a player who never gets stronger soon makes no more progress, whatever wins their client reports", () => {
  const world = new TestWorld();
  const hero = world.enter("oneHour");
  const chaptersAfterAnHour = () => {
    for (let minute = 0; minute < 60; minute++) {
      world.skip(MINUTE_MS);
      try {
        // Each accepted win moves on to the next boss, so the id is read again every time. Only a
        // refusal ends the loop.
        for (;;) end(hero, currentChapterFight(hero.player).fightId + BOSS_FIGHT_ID_OFFSET);
      } catch {
        // The server rejects the win: too little time has passed since the last one, or the player is too weak.
      }
    }
    // This is the total of chapters won, not the number won in this hour.
    return measure(hero.player, "ChapterPass");
  };
  const chaptersWon = chaptersAfterAnHour();
  expect(chaptersWon).toBeLessThan(CURRENT_CHAPTER + 20);
  // An unchanged total means that the second hour brought no win at all.
  expect(chaptersAfterAnHour()).toBe(chaptersWon);
});

test("the last chapter repeats after it was won", () => {
  const hero = new TestWorld().enter("everything");
  // `maxId` goes one past the end to record the win, while `id` stays at the last chapter, which
  // has a fight to repeat.
  expect(end(hero, bossOf(CHAPTERS))).toEqual({ id: CHAPTERS, maxId: CHAPTERS + 1 });
});

test("kills pay for the elapsed time, no matter how many are reported, and not for time offline", () => {
  const world = new TestWorld();
  const hero = world.enter("oneHour");
  // Settles the time since the login, so that the measured minute starts from zero.
  kill(hero);
  const minuteOf = (kills: number) =>
    gained(hero, () => {
      // Only every third kill ends a wave. Both 6 and 600 are divisible by 3, so the last kill
      // pays for the rest of the minute.
      for (let made = 1; made <= kills; made++) {
        world.skip(MINUTE_MS / kills);
        kill(hero, made % 3 === 0);
      }
    });
  // A difference of 1 is possible because fractions of gold are kept for the next payment.
  for (const kills of [6, 600])
    expect(Math.abs(minuteOf(kills) - goldPerMinute(CURRENT_CHAPTER))).toBeLessThanOrEqual(1);
  // The device is asleep meanwhile.
  world.skip(HOUR_MS);
  // A kill pays for at most two minutes, however long the gap was.
  expect(gained(hero, () => kill(hero))).toBeLessThan(3 * goldPerMinute(CURRENT_CHAPTER));
  world.restart(HOUR_MS);
  const back = world.enter("oneHour");
  // After a login, the first kill pays for at most 3 seconds, which is a twentieth of a minute's
  // gold and so below the tenth allowed here.
  expect(gained(back, () => kill(back))).toBeLessThan(goldPerMinute(CURRENT_CHAPTER) / 10);
  expect(() => kill(back, true, fightOf(CURRENT_CHAPTER + 1))).toThrow("Chapter_ChapterErrorData");
});

test("a player who keeps losing to a boss earns as much as one who keeps fighting the monsters", () => {
  const world = new TestWorld();
  const hero = world.enter("oneHour");
  // Steps are one minute apart, below the limit of two minutes per payment, so no time is lost.
  const fiveMinutes = (step: () => void) =>
    gained(hero, () => {
      for (let fight = 0; fight < 5; fight++) {
        world.skip(MINUTE_MS);
        step();
      }
    });
  // Without this payment, the first measurement would also include the time since the login.
  kill(hero);
  const hunting = fiveMinutes(() => kill(hero));
  expect(Math.abs(fiveMinutes(() => end(hero, bossOf(CURRENT_CHAPTER), 2)) - hunting)).toBeLessThanOrEqual(1);
});

test("logging in again doesn't pay the battle income of the same seconds twice", () => {
  const world = new TestWorld();
  kill(world.enter("oneHour"));
  const hero = world.enter("oneHour");
  // No time passes between the kills. A login may move the start of the unpaid time forward but
  // not back, so nothing is left to pay.
  expect(gained(hero, () => kill(hero))).toBe(0);
});

test("idle income is paid per full minute, in the amount that was shown, and then starts again at zero", () => {
  const world = new TestWorld();
  const hero = world.enter("oneHour");
  expect(() => hero.request("Chapter_ReceiveHangReward", {})).toThrow("Chapter_LessTimeReward");
  passTimeOnline(world, hero, 2 * HOUR_MS);
  // These seconds don't fill a minute: they appear as `calSec` and aren't paid.
  world.skip(20 * SECOND_MS);
  const { calSec, ...shown } = hero.request("Chapter_GetHangReward", {});
  const { coinIncome1 = 0 } = hero.player.row("t_fight", fightOf(CURRENT_CHAPTER));
  // Two hours are 120 full minutes, with 2 stamina for each of them, hence 240.
  expect([calSec, shown.coin, shown.equipAutoRefine]).toEqual([20, String(120 * coinIncome1), "240"]);
  const { rewards = [] } = shown;
  expect(rewards.length).toBeGreaterThan(0);
  const held = () =>
    rewards.map(({ type, code, amount }) => hero.ownedAmount({ type, code, amount: Number(amount) }));
  const before = held();
  // The claim must return exactly what was shown before, items included, so looking at the income
  // must not change what it will be.
  expect(gained(hero, () => expect(hero.request("Chapter_ReceiveHangReward", {})).toEqual(shown))).toBe(
    Number(shown.coin),
  );
  expect(held()).toEqual(before.map((amount, i) => amount + Number(rewards[i].amount)));
  expect(hero.request("Chapter_GetHangReward", {})).toMatchObject({ calSec: 0, coin: "0" });
});

test("research doesn't change the rates of idle gold, from which the client calculates the idle time", () => {
  const world = new TestWorld();
  const hero = world.enter("everything");
  // If no research for online time were active, the test would prove nothing.
  expect(hero.inTransaction((player) => measure(player, "OnhookOnline"))).toBeGreaterThan(0);
  passTimeOnline(world, hero, HOUR_MS);
  const { coinIncome1 = 0 } = hero.player.row("t_fight", fightOf(CHAPTERS));
  // Gold divided by the rate gives the minutes, the way the client gets them. A bonus on top of
  // the gold would make this more than 60.
  expect(Number(hero.request("Chapter_GetHangReward", {}).coin) / coinIncome1).toBeCloseTo(60);
});

test("research for online time gives more items online; research for offline time doesn't", () => {
  // Returns the sum of all reward amounts after ten hours online, with research of the given kind
  // done first.
  const itemCount = (researched?: ResearchEffectType) => {
    const world = new TestWorld();
    const hero = world.enter("oneHour");
    const nodes = Object.entries(hero.player.tables.t_ResearchData);
    // The effect is read from a node's first level. Research is then started once for each level
    // of the node.
    for (const [id, levels] of nodes.filter(([, rows]) => rows?.[1]?.type === researched))
      for (const _level in levels) hero.inTransaction((player) => startResearch(player, +id, 0));
    passTimeOnline(world, hero, 10 * HOUR_MS);
    const { rewards = [] } = hero.request("Chapter_GetHangReward", {});
    return rewards.reduce((sum, { amount }) => sum + Number(amount), 0);
  };
  const usual = itemCount();
  expect(itemCount(ResearchEffectType.OnhookOnline)).toBeGreaterThan(usual);
  expect(itemCount(ResearchEffectType.OnhookOffline)).toBe(usual);
});

test("claiming idle income often, or watching videos, gives as many items as claiming once at the end", () => {
  // Each way of claiming adds up to ten hours of income: once 10 hours, 100 times 6 minutes, or 5
  // videos of 2 hours.
  const itemCount = (
    claims: number,
    pause: number,
    message: "Chapter_ReceiveHangReward" | "Chapter_ReceiveAdvertReward",
  ) => {
    const world = new TestWorld();
    const hero = world.enter("oneHour");
    let all = 0;
    for (let claim = 0; claim < claims; claim++) {
      passTimeOnline(world, hero, pause);
      // Other kinds of rewards, such as the stamina that videos include, are left out of the
      // comparison.
      for (const { type, amount } of hero.request(message, {}).rewards ?? [])
        if (type === GameResType.Item) all += Number(amount);
    }
    return all;
  };
  const waiting = itemCount(1, 10 * HOUR_MS, "Chapter_ReceiveHangReward");
  // Fractions of items must carry over from claim to claim. If they were dropped, 100 short claims
  // would fall far behind.
  expect(Math.abs(itemCount(100, HOUR_MS / 10, "Chapter_ReceiveHangReward") - waiting)).toBeLessThanOrEqual(
    2,
  );
  // A video gives two hours of income, and only three per day are allowed.
  expect(Math.abs(itemCount(5, DAY_MS / 2, "Chapter_ReceiveAdvertReward") - waiting)).toBeLessThanOrEqual(2);
});

// Columns: description, how the player leaves, time away, minutes paid. Eight hours are 480
// minutes, three days reach the maximum, and two minutes are too short to count.
test.each([
  ["eight hours in which the server was stopped", "restart", 8 * HOUR_MS, 480],
  ["eight hours in which the page was hidden", "skip", 8 * HOUR_MS, 480],
  ["three days offline", "restart", 3 * DAY_MS, MAX_IDLE_MINUTES],
  ["two minutes offline", "restart", 2 * MINUTE_MS, 0],
] as const)("the correct offline income is paid after %s", (_case, leave, away, minutes) => {
  const world = new TestWorld();
  let hero = world.enter("oneHour");
  world[leave](away);
  // A restart needs a new login, while a hidden page keeps its session.
  if (leave === "restart") hero = world.enter("oneHour");
  // The rate is rounded before it is multiplied, as in the fight's row. At 10.4 gold per minute,
  // 480 minutes give 4800, not 4992.
  const gold = minutes * Math.round(OFFLINE_SHARE * goldPerMinute(CURRENT_CHAPTER));
  expect(hero.request("Chapter_GetOfflineHangReward", {}).coin).toBe(String(gold));
  if (gold > 0) expect(gained(hero, () => hero.request("Chapter_OffineReceiveHangReward", {}))).toBe(gold);
  // Refused both after a claim and when there was nothing to claim in the first place.
  expect(() => hero.request("Chapter_OffineReceiveHangReward", {})).toThrow("Chapter_LessTimeReward");
});

test("unclaimed offline income doesn't reduce that of the next absence, even if the player was online only briefly", () => {
  const world = new TestWorld();
  const hour = 60 * Math.round(OFFLINE_SHARE * goldPerMinute(CURRENT_CHAPTER));
  // Expresses the waiting gold in hours of offline income.
  const waiting = (hero: TestPlayer) => Number(hero.request("Chapter_GetOfflineHangReward", {}).coin) / hour;
  const nights = [1, 2, 3].map(() => {
    world.restart(10 * HOUR_MS);
    return waiting(world.enter("oneHour"));
  });
  // The first restart comes before the player's first login, so it earns nothing. After that, each
  // night adds 10 hours to what is still unclaimed.
  expect(nights).toEqual([0, 10, 20]);
  const hero = world.enter("oneHour");
  expect(gained(hero, () => hero.request("Chapter_OffineReceiveHangReward", {}))).toBe(20 * hour);
  // Two nights with the page left open.
  for (const _night of "12") {
    // Asking after each night makes the server count them separately, and the second must add to
    // the first.
    world.skip(10 * HOUR_MS);
    expect(waiting(hero)).toBeGreaterThan(0);
  }
  expect(waiting(hero)).toBe(20);
});

test("offline income depends on the chapter at that time, no matter how far the player has come since", () => {
  const world = new TestWorld();
  world.enter("oneHour");
  world.restart(10 * HOUR_MS);
  const hero = world.enter("oneHour");
  const { coin } = hero.request("Chapter_GetOfflineHangReward", {});
  // Two minutes between wins leave enough time for the server to accept each of them.
  for (let won = 0; won < 5; won++) {
    world.skip(2 * MINUTE_MS);
    // Otherwise these minutes would count as offline time.
    hero.request("Chapter_GetHangReward", {});
    end(hero, currentChapterFight(hero.player).fightId + BOSS_FIGHT_ID_OFFSET);
  }
  // The reply must still have the amount from before the five wins, although the current chapter
  // now has a different rate.
  expect(hero.request("Chapter_OffineReceiveHangReward", {}).coin).toBe(coin);
});

test("videos for idle income have a cooldown and a limit of three per day, and give nothing before the feature is unlocked", () => {
  const world = new TestWorld();
  const hero = world.enter("oneHour");
  const watch = (who = hero) => who.request("Chapter_ReceiveAdvertReward", {});
  const shown = hero.request("Chapter_GetAdvertReward", {});
  // Looking at the reward doesn't store the leftover fractions, so the video pays exactly what was
  // shown.
  expect(watch()).toEqual(shown);
  expect(watch).toThrow("Chapter_AdvertRewardInCd");
  // Ten minutes is the whole cooldown. These two videos bring the day's count to three.
  for (let more = 0; more < 2; more++) {
    world.skip(10 * MINUTE_MS);
    watch();
  }
  // The cooldown is running too, but the server checks the daily limit first, which decides the
  // error.
  expect(watch).toThrow("Chapter_AdvertRewardTimesDone");
  world.skip(DAY_MS);
  // The new day resets the count and tells the client without being asked.
  expect(hero.last("Chapter_RefreshAdTimes")).toEqual({ advertTimes: 0 });
  watch();
  expect(() => watch(world.enter("fresh"))).toThrow("Common_NotOpen");
});
