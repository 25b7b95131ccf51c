/*
 * Plays the run championship through a test server: players enter, send the client's requests, and
 * the tests look at the answers, the pushed messages and the mail. Each test creates its own world
 * and moves its clock with `skip` or `restart`, which is how seasons end and begin. The helpers
 * read the last message pushed to a player, not the stored state.
 */
import { expect, test } from "vitest";
import { DAY_MS, HOUR_MS, MINUTE_MS, nextMonday, RankType, RunChampionshipStatus } from "#rules";
import { oneTo } from "../../balance";
import { TestWorld } from "../../servers/testWorld";
import { runnerState, settleSeason } from "./season";
import { BOX_MAIL, SEGMENT_METRES, segments } from "./track";

const RUN_MS = MINUTE_MS;
type Hero = ReturnType<TestWorld["enter"]>;

const infoOf = (hero: Hero) => hero.last("RunChampionship_SyncPlayerInfo");
/**
 * The player's info is pushed at login, at a change of phase and after the first result of a
 * season, so later results don't change this value.
 */
const startOf = (hero: Hero) => infoOf(hero)?.playerInfo.value ?? 0;
/**
 * Counts from the Monday of the current week, and is negative if that moment has passed.
 */
const timeTo = (hero: Hero, sinceMonday: number) => {
  const monday = nextMonday(hero.player.now()) - 7 * DAY_MS;
  return monday + sinceMonday - hero.player.now();
};
const report = (hero: Hero, value: number) =>
  hero.request("RunChampionship_EndChallenge", { value, battleTime: RUN_MS });
/**
 * Reads the first page of the mailbox only.
 */
const boxesOf = (hero: Hero) =>
  (hero.request("Mail_GetMail", { page: 1 }).mailList ?? []).filter(({ confId }) => confId === BOX_MAIL);
/**
 * The moment at which a season ends: Monday 6:00 plus 6 days and 14 hours.
 */
const SUNDAY_EVENING = 6 * DAY_MS + 20 * HOUR_MS;

test("a distance mark of the run championship pays when it is reached, and no report can skip one", () => {
  const world = new TestWorld();
  const hero = world.enter("everything");
  const from = startOf(hero);
  expect(infoOf(hero)).toMatchObject({ isJoin: false, isNew: true });
  world.skip(RUN_MS);
  expect(report(hero, from + 40).reward).toBeUndefined();
  expect(infoOf(hero)).toMatchObject({ isJoin: true, isNew: false });
  // After the first report the runner is still in the segment that begins at `from`. The leaps are
  // no distance, a negative one, one just before the segment and one just past its mark.
  for (const leap of [0, -SEGMENT_METRES, from - 1, from + SEGMENT_METRES + 1])
    expect(() => report(hero, leap)).toThrow("RunChampionship_ErrorData");

  world.skip(RUN_MS);
  // The segment at index n begins at n times 100 metres: from 300 the next mark is 400, at index
  // 3.
  const { reward } = segments[from / SEGMENT_METRES];
  expect(report(hero, from + SEGMENT_METRES).reward?.map(({ code }) => code)).toEqual(
    reward.map(({ code }) => code),
  );
});

test("the run championship's season rank is paid after its end, by mail if not claimed, and in the next season the first run begins at half the distance", () => {
  const world = new TestWorld();
  const [keen, lazy] = ["everything1", "everything2"];
  const first = world.enter(keen);
  const best = startOf(first) + SEGMENT_METRES;
  const other = world.enter(lazy);
  world.skip(RUN_MS);
  for (const one of [first, other]) report(one, best);
  // The box can be claimed only in the break, and the season is still running.
  expect(() => first.request("RunChampionship_GetReward", { type: 1 })).toThrow("RunChampionship_ErrorData");

  // Four minutes after the end is within the five minutes in which results are still accepted; the
  // two minutes skipped below go beyond them.
  world.restart(timeTo(first, SUNDAY_EVENING) + 4 * MINUTE_MS);
  const hero = world.enter(keen);
  expect(hero.last("RunChampionship_SyncActInfo")?.status).toBe(RunChampionshipStatus.Rest);
  // A run that is still going on when the season ends counts.
  report(hero, best + 30);
  world.skip(2 * MINUTE_MS);
  expect(() => report(hero, best + SEGMENT_METRES)).toThrow("RunChampionship_NotActStart");
  const { myRankData } = hero.request("Rank_GetRankData", { rankType: RankType.RunChampionship });
  expect(myRankData?.value).toBe(best + 30);
  hero.request("RunChampionship_GetReward", { type: 1 });
  expect(hero.received).toContain("Agent_PostGameRewardRes");
  expect(() => hero.request("RunChampionship_GetReward", { type: 1 })).toThrow(
    "RunChampionship_RewardHadGot",
  );

  // From Sunday 20:06 to Monday 6:06, just after the next season's start.
  world.skip(10 * HOUR_MS);
  expect(hero.last("RunChampionship_SyncActInfo")?.status).toBe(RunChampionshipStatus.Start);
  expect(infoOf(hero)).toMatchObject({ isJoin: false, isNew: true, playerInfo: { maxValue: 0 } });
  // If the best was 530, half is 265, and the run begins at the mark before it, 200.
  expect(startOf(hero)).toBe(SEGMENT_METRES * Math.floor((best + 30) / 2 / SEGMENT_METRES));
  // The first player claimed the box in the break, so only the other one finds it in the mail.
  expect([boxesOf(hero).length, boxesOf(world.enter(lazy)).length]).toEqual([0, 1]);
  // A phone may interrupt a run until the next season.
  expect(() => report(hero, best + SEGMENT_METRES)).toThrow("RunChampionship_NotActStart");
});

test("on a server with many runners, also the last one gets a reward box", () => {
  const world = new TestWorld();
  const heroes = oneTo(61).map((number) => world.enter(`runner${number}`));
  // Writes the distance directly, as the smallest one that counts as having run.
  for (const hero of heroes)
    hero.inTransaction((player) => Object.assign(runnerState(player), { maxValue: 1 }));
  // One call settles the season for the whole realm, so any of the players will do.
  heroes[0].inTransaction(({ realm }) => settleSeason(realm));
  expect(heroes.map((hero) => boxesOf(hero).length)).toEqual(heroes.map(() => 1));
});

test("after many weeks of absence only the run championship's season in which the player ran is paid", () => {
  const world = new TestWorld();
  const hero = world.enter("everything");
  world.skip(RUN_MS);
  report(hero, startOf(hero) + SEGMENT_METRES);
  world.restart(40 * DAY_MS);
  const again = world.enter("everything");
  expect(infoOf(again)).toMatchObject({ isJoin: false, playerInfo: { maxValue: 0, rankReward: false } });
  expect(() => report(again, startOf(again) + 1)).not.toThrow();
});

test("the run team accepts only the player's own heroes, each once, and as many as the rank allows", () => {
  const world = new TestWorld();
  const hero = world.enter("everything");
  const save = (...teamData: number[]) => hero.request("RunChampionship_SetTeamData", { teamData });
  expect(() => save()).toThrow("RunChampionship_TeamCanNotEmpty");
  // Two heroes pass the check of the team size here, so it is the repeated one that is refused.
  expect(() => save(1, 1)).toThrow("RunChampionship_ErrorData");
  expect(() => save(99)).toThrow("RunChampionship_RoleNotActivate");
  // Six are more than the highest rank allows. The size is checked before repeated heroes are,
  // which decides the error.
  expect(() => save(1, 2, 3, 4, 1, 2)).toThrow("RunChampionship_CanNotSetMoreTeam");
  save(2, 1);
  expect(() => world.enter("oneHour").request("RunChampionship_SetTeamData", { teamData: [1] })).toThrow(
    "RunChampionship_RunChampionshipNotOpen",
  );
});
