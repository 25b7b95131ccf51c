/*
 * Checks that a wrong date on the host disturbs neither a running fight nor a restart. Each entry
 * of `fights` begins a fight and hands back a closure that finishes it, which lets the first test
 * change the clock in between. The second test restarts the servers under a wrong date and
 * corrects it just before a player enters.
 */
import { expect, test } from "vitest";
import { DAY_MS, HOUR_MS, MINUTE_MS } from "#rules";
import { BOSS_FIGHT_ID_OFFSET } from "../../src/GamePackage/Game/Modules/Chapter/sharedWithServer";
import { opensAt } from "../balance";
import { currentChapterFight } from "../features/Chapter/progress";
import { valleys } from "../features/SceneBoss/valleys";
import { fastForwardTo } from "./core/playerSetup";
import { type TestPlayer, TestWorld } from "./testWorld";

const [valley] = valleys;
const [, beast] = valley.bosses;

/** Functions that each start a fight, and return the function that reports the win. */
const fights = {
  chapter(hero: TestPlayer) {
    // The expected reply takes the offset off again with the remainder. If the plain id is 1004
    // and the offset is larger than that, the reply must have the id 5.
    const fightId = currentChapterFight(hero.player).fightId + BOSS_FIGHT_ID_OFFSET;
    const report = { fightId, result: 1, battleTime: MINUTE_MS, startBattleTime: 0 };
    return () =>
      expect(hero.ask("Chapter_EndChapter", report).id).toBe((fightId % BOSS_FIGHT_ID_OFFSET) - 999);
  },
  duel(hero: TestPlayer) {
    // Without an opponent in the list, the destructuring throws, and the test fails here instead
    // of in the fight.
    const [{ playerId }] = hero.ask("SingleArena_GetChallengeList", {}).challengeInfo ?? [];
    hero.ask("SingleArena_StartChallenge", { playerId });
    return () => void hero.ask("SingleArena_EndChallenge", { result: true, battleRand: [7] });
  },
  "great beast"(hero: TestPlayer) {
    hero.ask("SceneBoss_EnterScene", { sceneId: valley.id, pos: { x: 700, y: -1200 } });
    hero.ask("SceneBoss_StartFight", { bossIndex: beast.index });
    const strike = () => hero.ask("SceneBoss_SubHp", { subHp: beast.pace }).addHurt;
    expect(strike()).toBeGreaterThan(0);
    return () => expect(strike()).toBeGreaterThan(0);
  },
};

test.each(Object.entries(fights))(
  "a fight (%s) can be won at once after the host's clock was set back by three hours",
  (_fight, begin) => {
    const world = new TestWorld();
    const hero = world.enter("oneHour");
    hero.inTransaction((player) => fastForwardTo(player, opensAt.sceneBoss + 1));
    world.skip(11 * MINUTE_MS);
    fights.chapter(hero)();
    world.skip(2 * MINUTE_MS);
    const win = begin(hero);
    world.clock.wrongBy = -3 * HOUR_MS;
    // As long as the `battleTime` that the chapter fight reports.
    world.skip(MINUTE_MS);
    win();
  },
);

test("a date that is wrong when the servers start, and right before anybody enters, has no effect", () => {
  const world = new TestWorld();
  world.enter("oneHour");
  world.clock.wrongBy = 31 * DAY_MS;
  world.restart(HOUR_MS);
  world.skip(MINUTE_MS);
  // The servers have already run for a minute under the wrong date when it is corrected.
  world.clock.wrongBy = 0;
  expect(world.enter("oneHour").player.now()).toBe(world.clock.now());
});
