/*
 * Tests how bots and real players appear to each other: profiles, power, the hours at which bots
 * are online, and the league that spans servers. Each test builds its own world, enters players
 * and moves the clock by skipping time or restarting. Most reads of players run inside a
 * transaction of an entered player.
 */
import { expect, test } from "vitest";
import { bestBotChapter } from "../../balance";
import { TestWorld } from "../testWorld";
import {
  attribute,
  chapterOfBot,
  DAY_MS,
  HOUR_MS,
  isOnline,
  letBotsCatchUp,
  MINUTE_MS,
  nearestInPower,
  offlineSince,
  power,
  profileOf,
  setAlarm,
  shortProfileOf,
  startOfDay,
  storedState,
  timeWhenBotIsOnline,
} from ".";

/**
 * Counts how often the league's alarm has reached a player.
 */
const cups = storedState("cups", () => ({ won: 0 }));

test("lists show the same data of each player as their profile, also days later", () => {
  const world = new TestWorld();
  for (const days of [0, 9]) {
    world.restart(days * DAY_MS);
    const { player } = world.enter("oneHour");
    const { players } = player.realm;
    // The short profiles come first, because computing full ones may update the bots' stored state
    // and so hide a difference.
    const shortProfiles = player.inTransaction(() => players.map(shortProfileOf));
    const profiles = player.inTransaction(() => players.map(profileOf));
    for (const [i, shortProfile] of shortProfiles.entries()) expect(profiles[i]).toMatchObject(shortProfile);
  }
});

test("bots are as strong after days of play as after a restart of the server", () => {
  const world = new TestWorld();
  const powers = () => {
    const { player } = world.enter("oneHour");
    return player.inTransaction(() => player.realm.players.map((one) => [one.name, power(one)]));
  };
  // Asking for the powers every day makes the bots develop step by step, which the restart then
  // has to reproduce.
  powers();
  for (let day = 0; day < 5; day++) {
    world.skip(DAY_MS);
    powers();
  }
  const before = powers();
  world.restart();
  expect(powers()).toEqual(before);
});

test("no feature changes stored state when asked for a player's attributes", () => {
  const world = new TestWorld();
  const { player } = world.enter("everything");
  world.enter("oneHour");
  const known = new Map<string, string>();
  // The first round only records each feature's state as text. The second asks for the same
  // attributes again and compares with that record.
  for (const _time of [1, 2])
    for (const { id, record } of player.realm.players) {
      player.inTransaction(() => attribute(player.world.player(id)!, "attack"));
      for (const [name, memory] of Object.entries(record.features)) {
        const text = JSON.stringify(memory);
        expect(text, name).toBe(known.get(`${id} ${name}`) ?? text);
        known.set(`${id} ${name}`, text);
      }
    }
});

test("players with the nearest power come first, also within a given list", () => {
  const { player } = new TestWorld().enter("oneHour");
  const [nearest, second, third] = player.inTransaction(() => nearestInPower(player, 3));
  // A precision of 0.5 digits allows a difference below 10 ** -0.5 / 2, so the ratio must lie
  // within about 0.16 of 1.
  expect(Number(power(nearest)) / Number(power(player))).toBeCloseTo(1, 0.5);
  // The list contains the player and is out of order. The result leaves the player out and sorts
  // the rest, so it has two entries although three were asked for.
  expect(nearestInPower(player, 3, [third, player, second])).toEqual([second, third]);
});

test("on every server one or two bots are online at night, three to five by day, and six or seven in the evening", () => {
  const world = new TestWorld();
  for (const server of [1, 2, 7]) {
    const { player } = world.enter(`one${server}`, server);
    for (const { players } of [player.realm, player.world.league]) {
      const bots = players.filter(({ isBot }) => isBot);
      // Counts the bots online at every quarter of an hour from one hour up to, but not including,
      // the other, on seven days. For 2 to 6 that is 112 samples; number 8 is 02:15 on the second
      // day.
      const crowds = (from: number, to: number) =>
        Array.from({ length: 7 * 4 * (to - from) }, (_, i) => {
          const time =
            startOfDay(player.now()) + (i % 7) * DAY_MS + from * HOUR_MS + Math.floor(i / 7) * (HOUR_MS / 4);
          return bots.filter((bot) => isOnline(bot, time)).length;
        });
      const range = (counts: number[]) => [Math.min(...counts), Math.max(...counts)];
      expect({
        night: range(crowds(2, 6)),
        day: range(crowds(8, 18)),
        evening: range(crowds(20, 22)),
      }).toEqual({ night: [1, 2], day: [3, 5], evening: [6, 7] });
      // The number changes during these hours, so only a lower limit is checked.
      expect(Math.min(...crowds(18, 24))).toBeGreaterThanOrEqual(3);
    }
  }
});

test("a bot plays three times a day, and does the day's actions then", () => {
  const { player } = new TestWorld().enter();
  const midnight = startOfDay(player.now());
  const [bot] = player.realm.players.filter(({ isBot }) => isBot);
  const leaving = new Set<number>();
  for (let minute = 0; minute < 24 * 60; minute++)
    leaving.add(offlineSince(bot, midnight + minute * MINUTE_MS));
  // One of the collected values is 0, for the minutes online. The others are the moments at which
  // the bot left.
  expect(leaving.size - 1).toBeGreaterThanOrEqual(3);
  for (const left of leaving)
    if (left) expect([isOnline(bot, left - 1), isOnline(bot, left)]).toEqual([true, false]);

  for (const one of player.realm.players.filter(({ isBot }) => isBot))
    for (const share of [0, 0.3, 0.5, 0.999]) {
      // If three sessions fit into the day, a share of 0.5 gives 1.5: the middle of the second
      // session. The result must not slip into the next day.
      const time = timeWhenBotIsOnline(one, midnight, share);
      expect([isOnline(one, time), startOfDay(time)]).toEqual([true, midnight]);
    }
});

test("in the league, players of all servers meet each other and bots that match the best of them", () => {
  const world = new TestWorld({
    Cup: {
      realmAlarms: { cup: ({ players }) => players.forEach((player) => void cups(player).won++) },
      measures: { ChapterPass: ({ record }) => (record.account === "ace" ? 250 : 0) },
    },
  });
  world.enter("one");
  world.skip(5 * DAY_MS);
  const { player } = world.enter("two", 5);
  player.inTransaction(() => setAlarm(player.world.league, "cup", player.now() + HOUR_MS));
  const newcomer = world.enter("three", 6).player;
  const { players } = player.world.league;
  const strangers = players.filter(({ isBot }) => isBot);
  expect(players.length - strangers.length).toBe(3);
  // The bots must not seem to come from the servers with the numbers 1 and 5.
  for (const { serverId } of strangers.map(shortProfileOf)) expect([1, 5]).not.toContain(serverId);
  const furthest = () => newcomer.inTransaction(() => Math.max(...strangers.map(chapterOfBot)));
  // Five days are 5 * 1440 = 7200 minutes of play.
  const onTime = bestBotChapter(5 * (DAY_MS / MINUTE_MS));
  expect(furthest()).toBeGreaterThanOrEqual(onTime);
  const { player: ace } = world.enter("ace");
  // The new player has passed 250 chapters, far more than the others, so the league's bots must
  // rise above that when they catch up.
  ace.inTransaction(() => letBotsCatchUp(ace));
  expect(furthest()).toBeGreaterThan(250);

  world.restart(DAY_MS);
  const again = world.enter("three").player;
  // The alarm was due an hour after it was set, and the restart comes a day later. Exactly 1 for
  // each player shows that it survived the restart and ran once.
  expect(again.inTransaction(() => again.world.league.players.map((one) => cups(one).won))).toEqual(
    players.map(() => 1),
  );
});
