/*
 * Plays research through requests to a test world whose clock can be skipped forward. The tests
 * compare measured values before and after each level, check which requests are refused, and
 * follow the end time as videos shorten it. Crystals are granted directly where cost isn't the
 * subject, and `startResearch` is called directly where a long duration is needed.
 */
import { expect, test } from "vitest";
import {
  attribute,
  DAY_MS,
  FightAttrType,
  grant,
  HOUR_MS,
  moneyAmount,
  ResearchEffectType,
  SECOND_MS,
  TestType,
} from "#rules";
import { opensAt } from "../../balance";
import { type TestPlayer, TestWorld } from "../../servers/testWorld";
import { type IdleMode, incomeOf } from "../Chapter/idleIncome";
import { shovelCap } from "../Mine/tools";
import { secondsFor, startResearch } from "./researchState";

/** So many that rounding doesn't matter. */
const MINUTES = 1_000_000;

/**
 * The chapter is set one past the opening of research, so that requests aren't refused for being
 * too early.
 */
function enter(world = new TestWorld()) {
  const hero = world.enter("oneHour");
  hero.request("Test_Cmd", { type: TestType.Chapters, value1: opensAt.research + 1 });
  return hero;
}

const idleThings = (presence: IdleMode) => (hero: TestPlayer) =>
  hero.inTransaction((player) =>
    incomeOf(player, presence, MINUTES).things.reduce((sum, { amount }) => sum + amount, 0),
  );

/** By the text that describes the subject. */
const measuredEffects: Record<string, (hero: TestPlayer) => number> = {
  在线挂机道具提升: idleThings("online"),
  离线挂机道具提升: idleThings("offline"),
  铁锹自动补充上限增加: (hero) => hero.inTransaction(shovelCap),
  // The reciprocal of the duration grows in proportion to the speed, so it can be compared like
  // the other effects.
  修炼速度提升: (hero) => 1 / hero.inTransaction((player) => secondsFor(player, MINUTES)),
};

test("every level of the first research floors has the effect that its text describes, and only once it is finished", () => {
  const world = new TestWorld();
  const hero = enter(world);
  hero.inTransaction((player) => grant(player, [moneyAmount("Crystal", 1e9)], "Test_Panel"));
  const seen = new Set<string>();
  for (const { id } of hero.player.rows("t_Research")) {
    const levels = Object.values(hero.player.row("t_ResearchData", id));
    const [{ type, text, para }] = levels;
    // The floors repeat with the same texts, so the first text seen twice marks the end of the
    // first repetition.
    if (seen.has(text)) break;
    seen.add(text);
    const name = FightAttrType[para[0]] as keyof typeof FightAttrType;
    const isAttribute = type === ResearchEffectType.Attr;
    const read = isAttribute
      ? () => Number(hero.inTransaction((player) => attribute(player, name)))
      : () => measuredEffects[text.replace("%s", "")](hero);
    // Taken before the subject's first level. Rows hold total effects, so each level is compared
    // with this value and not with the level before.
    const start = read();
    for (const level of levels) {
      const before = read();
      hero.request("Research_Research", { id });
      // A level that is only running must not count yet.
      expect(read()).toBe(before);
      // Has to outlast the level's research time, or the next request would be refused as still
      // going on.
      world.skip(HOUR_MS);
      if (isAttribute) expect(read() - start, text).toBe(level.para[1]);
      else if (type === ResearchEffectType.IronAxeLimit) expect(read() - start, text).toBe(level.para[0]);
      else expect(read() / start, text).toBeCloseTo(1 + level.para[0] / 10_000, 3);
    }
  }
  // More subjects than `measuredEffects` has entries, so attributes must have been checked as
  // well.
  expect(seen.size).toBeGreaterThan(Object.keys(measuredEffects).length);
});

test("research that the player can't pay for or hasn't unlocked is refused, and doesn't start", () => {
  const hero = enter();
  const [{ id }] = hero.player.rows("t_Research");
  expect(() => new TestWorld().enter("oneHour").request("Research_Research", { id })).toThrow(
    "ResearchNotOpen",
  );
  // The player has the right chapter here, so that the payment is what fails.
  hero.request("Test_Cmd", { type: TestType.Bag, value1: 4, value2: moneyAmount("Crystal").code });
  expect(() => hero.request("Research_Research", { id })).toThrow("Money_NotEnough");
  expect(hero.request("Research_GetLastResearch", {}).last).toBeUndefined();
  expect(() => hero.request("Research_ReduceTime", { opType: 1 })).toThrow("ResearchNotGoing");
});

test("each day has its videos, each of which shortens the running research by half an hour", () => {
  const world = new TestWorld();
  const hero = enter(world);
  const [{ id }] = hero.player.rows("t_Research");
  // Five days outlast the skipped day and both rounds of videos, so the research is still running
  // at the last one.
  hero.inTransaction((player) => startResearch(player, id, (5 * DAY_MS) / SECOND_MS));
  const watch = () => hero.request("Research_ReduceTime", { opType: 1 }).data.sec ?? 0;
  const { adTimes } = hero.player.row("t_ResearchConst", 0);
  const watchAll = () => {
    // The first `watch()` sets `end`, so the loop covers the remaining videos, each of which must
    // bring the end forward by 1800 seconds.
    for (let video = 1, end = watch(); video < adTimes; video++, end -= 30 * 60)
      expect(watch()).toBe(end - 30 * 60);
    expect(watch).toThrow("Research_AdvertTimesDone");
  };
  watchAll();
  world.skip(DAY_MS);
  watchAll();
});

test("the next research can start as soon as the client's countdown has ended, up to a second early", () => {
  const world = new TestWorld();
  const hero = enter(world);
  hero.inTransaction((player) => grant(player, [moneyAmount("Crystal", 1e9)], "Test_Panel"));
  const [{ id }] = hero.player.rows("t_Research");
  const begin = () => hero.request("Research_Research", { id }).data;
  const { sec = 0 } = begin();
  // Moves the clock to 1.5 seconds before the end, which is still too early. The next skip leaves
  // half a second, and that is accepted.
  world.skip(sec * SECOND_MS - 1500 - hero.player.now());
  expect(begin).toThrow("Research_ResearchOnGoing");
  world.skip(SECOND_MS);
  expect(begin().level).toBe(2);
});
