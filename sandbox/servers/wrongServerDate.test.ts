/*
 * Checks that fights, new days, alarms and the opening of a world follow the game's own time when
 * the host's date is wrong. The fights are split into a beginning and a closure that reports the
 * result, so that the clock can be set back between the two. The test of days and alarms runs the
 * same five days twice, with a right and a wrong date, and compares the logs of events.
 */
import { expect, test } from "vitest";
import { HOUR_MS, MINUTE_MS, type Player, setAlarm } from "#rules";
import { BOSS_FIGHT_ID_OFFSET } from "../../src/GamePackage/Game/Modules/Chapter/sharedWithServer";
import { opensAt } from "../balance";
import { currentChapterFight } from "../features/Chapter/progress";
import { valleys } from "../features/SceneBoss/valleys";
import { fastForwardTo } from "./core/playerSetup";
import { formatDateTime } from "./core/time";
import { type TestPlayer, TestWorld } from "./testWorld";

const [valley] = valleys;
const [, beast] = valley.bosses;

/** Each starts a fight, and returns a function that reports the win, or a further blow. */
const fights = {
  chapter(hero: TestPlayer) {
    const fightId = currentChapterFight(hero.player).fightId + BOSS_FIGHT_ID_OFFSET;
    const report = { fightId, result: 1, battleTime: MINUTE_MS, startBattleTime: 0 };
    return () =>
      expect(hero.request("Chapter_EndChapter", report).id).toBe((fightId % BOSS_FIGHT_ID_OFFSET) - 999);
  },
  duel(hero: TestPlayer) {
    const [{ playerId }] = hero.request("SingleArena_GetChallengeList", {}).challengeInfo ?? [];
    hero.request("SingleArena_StartChallenge", { playerId });
    return () => void hero.request("SingleArena_EndChallenge", { result: true, battleRand: [7] });
  },
  "great beast"(hero: TestPlayer) {
    hero.request("SceneBoss_EnterScene", { sceneId: valley.id, pos: { x: 700, y: -1200 } });
    hero.request("SceneBoss_StartFight", { bossIndex: beast.index });
    // The first blow belongs to the beginning of the fight. The closure strikes once more, and
    // that blow must still do damage after the clock has changed.
    const strike = () => hero.request("SceneBoss_SubHp", { subHp: beast.damagePerSecond }).addHurt;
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
    world.skip(MINUTE_MS);
    win();
  },
);

test("days and alarms begin at the right time if the date is eight hours ahead at every start, until it is corrected", () => {
  const eventsOf = (wrongBy: number) => {
    const events: string[] = [];
    const note = (event: string) => (player: Player) =>
      void events.push(`${event} ${formatDateTime(player.now())}`);
    const setNext = (player: Player) => setAlarm(player, "supper", player.now() + 5 * HOUR_MS);
    // The alarm is noted before the next one is set, five hours later. Without `setNext` the chain
    // would end after one alarm.
    const supper = (player: Player) => [note("alarm")(player), setNext(player)];
    // These rules replace those of the real features, so only the events noted here get into the
    // log.
    const world = new TestWorld({ Feature: { newPlayer: setNext, newDay: note("day"), alarms: { supper } } });
    for (let evening = 0; evening < 5; evening++) {
      world.clock.wrongBy = wrongBy;
      // One round lasts 24 hours. The world starts at 10:00, so the player enters at 20:00, leaves
      // at 3:00 and thus plays across midnight; the round ends at 10:00 again.
      world.restart(10 * HOUR_MS);
      expect(world.world.now()).toBe(world.clock.now());
      // The date is wrong only while the servers restart, and right again before the player
      // enters.
      world.clock.wrongBy = 0;
      const hero = world.enter();
      world.skip(7 * HOUR_MS);
      hero.leave();
      world.skip(7 * HOUR_MS);
    }
    return events;
  };
  const events = eventsOf(0);
  // Ensures that the comparison below isn't between two nearly empty logs. From the first entry to
  // the last departure there are 103 hours, enough for 20 alarms, and the new days come on top.
  expect(events.length).toBeGreaterThan(25);
  expect(eventsOf(8 * HOUR_MS)).toEqual(events);
});

test("a new world opens when its first player enters, whatever the date was when the servers started", () => {
  const world = new TestWorld();
  // Set after the `World` was built, and still in force when the player enters.
  world.clock.wrongBy = -8 * HOUR_MS;
  const hero = world.enter();
  expect(hero.player.world.openedAt).toBe(world.clock.now());
});
