/*
 * Tests a world from outside: the tests build a `TestWorld` from small features made up for the
 * case, log in players, let time pass with `skip` or `restart`, and compare what is stored and
 * sent. Many rules leave their trace in `diary`, which is stored state: a line from a failed
 * transaction vanishes, and one from a successful transaction survives a restart. `received` shows
 * packets in the order in which they came. Tests that expect logged errors replace `console.error`
 * by a spy, which is removed after each test.
 */
import { afterEach, describe, expect, test, vi } from "vitest";
import { minutesUntil } from "../../balance";
import { TestWorld } from "../testWorld";
import {
  attribute,
  DAY_MS,
  dice,
  FightAttrType,
  grant,
  HOUR_MS,
  itemAmount,
  MINUTE_MS,
  measure,
  moneyAmount,
  onlineJob,
  type Player,
  pay,
  power,
  profileOf,
  type Realm,
  type Rules,
  realmState,
  refuse,
  SECOND_MS,
  setAlarm,
  showReward,
  stateById,
  storedState,
} from ".";

const PILL = 5000;
const diary = storedState("diary", () => ({ lines: [] as unknown[] }));
const pot = realmState("pot", () => ({ coins: 0 }));
const won = storedState("won", () => ({ chapter: 0 }));
const guilds = stateById("guilds", () => ({ members: [] as number[] }));
/**
 * The push lets a test see that a job's packets reach the client, besides what it stores.
 */
const tell = onlineJob("tell", (player, line: string) => {
  diary(player).lines.push(line);
  player.push("CloseClient", { reason: 0 });
});
/**
 * Skips absent players, so that a diary tells whether its owner was online when the job ran.
 */
const greet = onlineJob("greet", (realm: Realm) => {
  for (const player of realm.players) if (player.hasSession) diary(player).lines.push("hello");
});
const fail = onlineJob("fail", (_realm: Realm) => refuse("DataError"));
/**
 * `void` drops the new length that the array's `push` returns, which would otherwise become the
 * result of the rule or hook.
 */
const note = (line: unknown) => (player: Player) => void diary(player).lines.push(line);

/**
 * The cast lets `rule` return things that don't fit the protocol, such as a promise. `ask` is a
 * function, so that `expect(ask).toThrow` can make the request itself.
 */
function createWorldWithRule(rule: (player: Player) => unknown, more: Rules = {}) {
  const world = new TestWorld({ Feature: { Heartbeat: rule as Rules["Heartbeat"], ...more } });
  const hero = world.enter();
  return { world, hero, ask: () => hero.request("Heartbeat", { reciveId: 1 }) };
}

/**
 * Returns the spy, so that a test can also count the errors or read their text.
 */
const silenceErrors = () => vi.spyOn(console, "error").mockImplementation(() => {});
afterEach(() => vi.restoreAllMocks());

describe("transactions", () => {
  // The last packet follows the reply although everything was queued before the rule returned.
  test("a transaction sends the rule's pushes first, then changed values, the reply, and the pushes that were queued for after the reply", () => {
    const { hero, ask } = createWorldWithRule((player) => {
      showReward(
        player,
        grant(
          player,
          [itemAmount(PILL), { type: 1, code: 1, amount: 1 }, moneyAmount("Gold", 5)],
          "Test_Panel",
        ),
      );
      return { sendId: 7 };
    });
    expect(ask()).toEqual({ sendId: 7 });
    expect(hero.received).toEqual([
      "Money_Update",
      "Bag_ItemOpers",
      "Attr_UpdateRoleInfo",
      "Player_SendPlayerSingleAttr",
      "reply",
      "Agent_PostGameRewardRes",
    ]);
  });

  // Each case gives its name, how the rule ends, and a part of the expected error. The rule has
  // granted 2 pills by then, so a price of 3 can't be paid.
  test.each<[string, (player: Player) => unknown, string]>([
    ["a refusal", () => refuse("ParamError"), "ParamError"],
    [
      "a price that can't be paid",
      (player) => pay(player, [itemAmount(PILL, 3)], "Test_Panel"),
      "ItemNotEnough",
    ],
    ["a reply that doesn't fit the protocol", () => ({ sendId: "seven" }), "doesn't fit"],
    [
      "a push that doesn't fit the protocol",
      (player) => player.push("CloseClient", { reason: Number.NaN }),
      "doesn't fit",
    ],
    ["an asynchronous rule", async () => ({}), "can't wait"],
    [
      "a refusal that follows a nested transaction",
      (player) => {
        // "before" makes the outer transaction copy the diary first; the nested one then copies it
        // with that line already in it. When they are merged the older copy must win, or the
        // refusal would bring back a diary that still contains "before".
        note("before")(player);
        player.inTransaction(() => note("within")(player));
        return refuse("ParamError");
      },
      "ParamError",
    ],
    ["a bigint in stored state", note(5n), "BigInt"],
    ["NaN in stored state", note(Number.NaN), "can't be stored"],
  ])("a transaction changes nothing for any player after %s", (_case, end, error) => {
    silenceErrors();
    const { world, hero, ask } = createWorldWithRule((player) => {
      // `other` is declared further down, which works because the rule doesn't run before `ask` is
      // called.
      for (const somebody of [player, other.player])
        grant(somebody, [moneyAmount("Gold", 5), itemAmount(PILL, 2)], "Test_Panel");
      player.name = "改了";
      // Covers the realm's state and the dice as well, since both must also return to where they
      // were.
      pot(player).coins += dice(player, "Feature").int(1, 6);
      return end(player);
    });
    const other = world.enter("other");
    // After `enter`, `received` holds the packets of the login. This empty transaction clears
    // them, or the check for no packets at the end would fail.
    other.inTransaction(() => {});
    const before = JSON.stringify(world.store.state);
    expect(ask).toThrow(error);
    // Comparing the whole store also finds changes to owners that the test doesn't name.
    expect(JSON.stringify(world.store.state)).toBe(before);
    expect([...hero.received, ...other.received]).toEqual([]);
  });

  test("a failed transaction also rolls back players who were only read for somebody's attributes, and the alarms that ran for them", () => {
    // The alarm writes to the friend's diary, so if it weren't rolled back the friend's record
    // would differ afterwards.
    const { world, hero, ask } = createWorldWithRule((player) => power(player) && refuse("ParamError"), {
      alarms: { tea: note("tea") },
      // Reads the diary of each real player in the realm, so computing the hero's power draws in
      // the friend. It adds no attributes: `lines` is an array and thus truthy, which makes the
      // result `[]`.
      attributes: ({ realm }) => realm.players.flatMap((one) => (one.isBot ? [] : diary(one).lines && [])),
    });
    const friend = world.enter("friend");
    friend.inTransaction((player) => setAlarm(player, "tea", player.now() + HOUR_MS));
    friend.leave();
    hero.leave();
    // The friend's alarm falls due during this day, and it is the hero's request that runs it.
    world.skip(DAY_MS);
    const before = JSON.stringify(friend.player.record);
    expect(ask).toThrow("ParamError");
    expect(JSON.stringify(friend.player.record)).toBe(before);
  });

  test("a transaction adds fields that an older version didn't store, also after a refused request", () => {
    const { hero, ask } = createWorldWithRule(
      (player) => diary(player).lines.push("x") && refuse("ParamError"),
    );
    // Stands for state stored before `lines` existed. The rule needs the default to push "x", and
    // after the rollback the next read must find an empty list, not a missing one.
    hero.player.record.features.diary = {};
    expect(ask).toThrow("ParamError");
    expect(diary(hero.player).lines).toEqual([]);
  });
});

test("a feature that fails at login only loses its own data; the login succeeds", () => {
  const errors = silenceErrors();
  // Writes before it refuses, so that a leftover "half" would show a hook that wasn't rolled back.
  const fails = (player: Player): never => {
    diary(player).lines.push("half");
    refuse("DataError");
  };
  const broken = { Login_PlayerData: fails, Login_PlayerDataEx: fails, Login_PlayerDataFinished: fails };
  const whole: Rules = { Login_PlayerData: () => ({ head: "7" }), Login_PlayerDataFinished: note("welcome") };
  const hero = new TestWorld({ Broken: broken, Whole: whole }).enter();
  expect(hero.baseData.head).toBe("7");
  expect(hero.received).toContain("Login_PlayerDataFinished");
  expect(diary(hero.player).lines).toEqual(["welcome"]);
  // One for each of the three hooks of `Broken`: a failure in the first doesn't keep the later
  // ones from being called.
  expect(errors).toHaveBeenCalledTimes(3);
});

test("state with an entry per id is rolled back entry by entry, including removed entries", () => {
  // Changes entry 2, removes entry 1 and creates entry 3 merely by using it, so that the rollback
  // has to restore, put back and delete.
  const { hero, ask } = createWorldWithRule((player) => {
    guilds(player.realm, 2).members.push(player.id);
    guilds.remove(player.realm, 1);
    guilds(player.realm, 3);
    return refuse("ParamError");
  });
  const { realm } = hero.player;
  const all = () => Object.fromEntries(guilds.ids(realm).map((id) => [id, guilds(realm, id).members]));
  // Gives each guild its own id as a member, so a mix-up of entries would show: guild 1 holds [1]
  // and guild 2 holds [2].
  hero.inTransaction(() => [1, 2].map((id) => guilds(realm, id).members.push(id)));
  expect(ask).toThrow("ParamError");
  expect(all()).toEqual({ 1: [1], 2: [2] });
  // The same removal in a transaction that succeeds must last, and leave the other entry alone.
  hero.inTransaction(() => guilds.remove(realm, 1));
  expect([guilds.has(realm, 1), all()]).toEqual([false, { 2: [2] }]);
});

describe("several features", () => {
  test.each<[string, Rules]>([
    ["Heartbeat", { Heartbeat: () => undefined }],
    ["alarms.tea", { alarms: { tea() {} } }],
    ["goals.Task", { goals: { Task: () => [] } }],
  ])("the server doesn't start if two features define %s", (what, rules) => {
    // The names come in the order of the object passed in: `Mill` claims the key first, and
    // `Forge` is the one that meets the conflict.
    expect(() => new TestWorld({ Mill: rules, Forge: rules })).toThrow(`Mill and Forge both define ${what}`);
  });

  test("the login data of all features is merged by key; features may override the core, but not each other", () => {
    // Both features return the same `id`, which is no conflict, and different keys of `roleData`,
    // which are joined. Key "1" in the result comes from neither of them, so the core's own entry
    // is kept too.
    const owning = (id: number): Rules => ({
      Login_PlayerData: () => ({ role: { id: 2, roleData: { [id]: { id, level: 1, exp: 0 } } } }),
    });
    const { role } = new TestWorld({ Mill: owning(2), Forge: owning(3) }).enter().baseData;
    expect([role?.id, Object.keys(role?.roleData ?? {})]).toEqual([2, ["1", "2", "3"]]);

    // Here two features disagree on one value. The first keeps its say, and the second is named in
    // the logged error while the login goes on.
    const naming = (name: string): Rules => ({ Login_PlayerData: () => ({ name }) });
    const errors = silenceErrors();
    expect(new TestWorld({ Mill: naming("甲"), Forge: naming("乙") }).enter().baseData.name).toBe("甲");
    expect(String(errors.mock.lastCall?.at(-1))).toContain("Forge returns another value");
  });
});

describe("alarms, days and dates", () => {
  const clockwork: Rules = {
    newPlayer: note("born"),
    newDay: note("day"),
    newWeek: note("week"),
    alarms: {
      // Writes down the time it sees, which tells an alarm run with its own time from one run with
      // the present time.
      tea(player) {
        diary(player).lines.push(player.now());
        grant(player, [moneyAmount("Gold")], "Test_Panel");
      },
      broken: () => refuse("DataError"),
      // Sets itself again for the very time at which it runs, so it is due again at once; a world
      // that simply ran whatever is due would never finish.
      endless: (player) => setAlarm(player, "endless", player.now()),
    },
  };

  test("for a player who is online, alarms run on time and the day changes at midnight in China", () => {
    const world = new TestWorld({ clockwork });
    world.enter();
    const hero = world.enter(); // A second login on the same day.
    const tea = hero.player.now() + MINUTE_MS;
    // Also clears the login's packets from `received`, so that the next check can expect none.
    hero.inTransaction((player) => setAlarm(player, "tea", tea));
    world.skip(MINUTE_MS - 1);
    expect(hero.received).toEqual([]);
    world.skip(1);
    expect(hero.received).toEqual(["Money_Update"]);
    // One minute has passed already, so this stops 1 ms short of 14 hours after the start. The
    // test's clock thus begins at 10:00 in China.
    world.skip(14 * HOUR_MS - MINUTE_MS - 1);
    // The second login has added nothing: "born", "day" and "week" stand there once.
    expect(diary(hero.player).lines).toEqual(["born", "day", "week", tea]);
    world.skip(1);
    expect(diary(hero.player).lines.at(-1)).toBe("day");
    world.skip(4 * DAY_MS);
    // The first five lines were checked above. Four more midnights pass, and the last one also
    // begins a week, which is announced after its day.
    expect(diary(hero.player).lines.slice(5)).toEqual(["day", "day", "day", "day", "week"]);
    // The day of the first login and the five midnights since, as the hero has stayed online.
    expect(measure(hero.player, "DayLogin")).toBe(6);
  });

  test("after weeks without a running server, alarms run with their own times, then one new day begins, all before the login", () => {
    const log = silenceErrors();
    // `Faulty` comes first, so its refusal would keep `clockwork` from its new day if features
    // weren't run independently.
    const world = new TestWorld({ Faulty: { newDay: () => refuse("DataError") }, clockwork });
    const tea = world.enter().inTransaction((player) => {
      // Drops the lines of the first login, so that what remains was written after the restart.
      diary(player).lines = [];
      setAlarm(player, "tea", player.now() + 2 * DAY_MS);
      setAlarm(player, "broken", player.now() + DAY_MS);
      setAlarm(player, "endless", player.now() + DAY_MS);
      return player.now() + 2 * DAY_MS;
    });
    // Forgets the error that `Faulty` already caused at the first login.
    log.mockClear();
    world.restart(30 * DAY_MS);
    const hero = world.enter();
    // The alarm saw the time it was set for, two days after the start, although 30 days have
    // passed. The absence counts as one new day, not as 30.
    expect(diary(hero.player).lines).toEqual([tea, "day", "week"]);
    expect(hero.received[0]).toBe("Login_PlayerData");
    // The alarm's gold was granted before the login, so it is part of the login data and needs no
    // update.
    expect(hero.received).not.toContain("Money_Update");
    expect([measure(hero.player, "DayLogin"), measure(hero.player, "ServerOpenDays")]).toEqual([2, 31]);
    // One each from `Faulty`, "broken" and "endless".
    expect(log).toHaveBeenCalledTimes(3);
  });

  test("a realm's alarm also reaches offline players, and begins no new day for them", () => {
    const world = new TestWorld({
      clockwork,
      Lottery: { realmAlarms: { draw: (realm) => realm.players.forEach(note("prize")) } },
    });
    const away = world.enter("away");
    away.leave();
    world.enter().inTransaction((player) => setAlarm(player.realm, "draw", player.now() + 2 * DAY_MS));
    world.skip(2 * DAY_MS);
    // The first three lines are from the login. Two midnights have passed since, yet no "day" was
    // added.
    expect(diary(away.player).lines.slice(3)).toEqual(["prize"]);
  });

  test("while somebody is online, an offline player's new day begins in the evening, and doesn't count as a login", () => {
    const world = new TestWorld({ clockwork });
    const away = world.enter("away");
    away.leave();
    world.enter();
    const days = () => diary(away.player).lines.filter((line) => line === "day").length;
    // Hours to skip, and the "day" lines expected by then, including the one from the login. From
    // 10:00, 33 hours lead to 19:00 on the next day, where nothing has happened yet; 2 more lead
    // past 21:00, and the day has begun.
    for (const [hours, expected] of [
      [33, 1],
      [2, 2],
    ]) {
      world.skip(hours * HOUR_MS);
      // Updates run for just one minute at each of the two times, so the result shows what is due
      // then and not what happened on the way.
      world.world.startUpdates();
      world.skip(MINUTE_MS);
      world.world.close();
      expect(days()).toBe(expected);
    }
    expect(measure(away.player, "DayLogin")).toBe(1);
  });

  // Two hours stay within the same day, while a whole day crosses midnight. The lines are the same
  // in both cases, so being affected by a stranger begins no new day.
  test.each([
    [2 * HOUR_MS, ["prize", "visit"]],
    [DAY_MS, ["prize", "visit"]],
  ])(
    "when a request affects a player of another server, that server's due alarms run first (%i ms later)",
    (later, expected) => {
      const world = new TestWorld({
        clockwork,
        Lottery: { realmAlarms: { draw: (realm) => realm.players.forEach(note("prize")) } },
      });
      const away = world.enter("away");
      // Set for one hour later, so it is overdue after either delay.
      away.inTransaction((player) => setAlarm(player.realm, "draw", player.now() + HOUR_MS));
      away.leave();
      const stranger = world.enter("stranger", 2);
      // The first time brings the player up to date, the second finds that no alarm is due for them.
      for (let time = 0; time < 2; time++) stranger.inTransaction(() => attribute(away.player, "attack"));
      world.skip(later);
      // Reaches the absent player through the world, as the two share no server. "prize" must come
      // before "visit".
      stranger.inTransaction((player) => note("visit")(player.world.player(away.player.id)!));
      expect(diary(away.player).lines.slice(3)).toEqual(expected);
    },
  );
});

test("after an absence a `late` alarm runs once, with the present time; other alarms run once for each time they were due", () => {
  // Each alarm sets itself again for a day after the time that it sees, so that time decides how
  // often it runs.
  const ring = (name: string) => (player: Player) => {
    diary(player).lines.push([name, player.now()]);
    setAlarm(player, name, player.now() + DAY_MS, { late: name === "beat" });
  };
  const world = new TestWorld({ Mill: { alarms: { beat: ring("beat"), tea: ring("tea") } } });
  const start = world.enter().inTransaction((player) => {
    for (const name of ["beat", "tea"])
      setAlarm(player, name, player.now() + DAY_MS, { late: name === "beat" });
    return player.now();
  });
  world.restart(2.5 * DAY_MS);
  const { player } = world.enter();
  // After 2.5 days "tea" has caught up with days 1 and 2 and is next due on day 3. "beat" ran
  // once, at 2.5, and is next due at 3.5.
  expect(diary(player).lines).toEqual([
    ["tea", start + DAY_MS],
    ["tea", start + 2 * DAY_MS],
    ["beat", start + 2.5 * DAY_MS],
  ]);
  // Leads to 3.5 days after the start, when each has become due exactly once more.
  world.skip(DAY_MS);
  expect(
    diary(player)
      .lines.slice(3)
      .map((line) => (line as string[])[0]),
  ).toEqual(["tea", "beat"]);
});

test("when a date that was a year ahead is corrected, days and alarms continue", () => {
  const world = new TestWorld({ Mill: { alarms: { tea: note("tea") }, newDay: note("day") } });
  world.enter();
  world.clock.wrongBy = 365 * DAY_MS;
  world.restart();
  // Under the wrong date this is a year and an hour ahead of the true time.
  world.enter().inTransaction((player) => setAlarm(player, "tea", player.now() + HOUR_MS));
  world.clock.wrongBy = 0;
  world.restart();
  const hero = world.enter();
  world.skip(DAY_MS);
  // The alarm must ring within the skipped day instead of a year later, and a new day must still
  // begin although the last one seen lies in the future.
  expect(diary(hero.player).lines).toEqual(["day", "day", "tea", "day"]);
});

test("the strength of an offline player is cached until something changes, that of a player who is online is always computed", () => {
  // Each diary line is worth one point of attack, so a single note changes the strength by a known
  // amount.
  const attributes = vi.fn((player: Player) => [
    { id: FightAttrType.attack, value: diary(player).lines.length },
  ]);
  const world = new TestWorld({ Mill: { attributes } });
  const [hero, other] = [world.enter("one"), world.enter("two")];
  // Asks from within the hero's transaction, and tells by the calls of the hook for `who` whether
  // the strength was computed or came from the cache.
  const look = (who = other.player) => {
    attributes.mockClear();
    const strength = hero.inTransaction(() => attribute(who, "attack"));
    return { strength, isComputed: attributes.mock.calls.some(([player]) => player === who) };
  };
  expect([look().isComputed, look().isComputed]).toEqual([true, true]);
  other.leave();
  /** The first time brings the other player up to date, the second caches the strength, the third uses the cache. */
  const lookAgain = () => [look(), look(), look()].at(-1);
  const { strength } = look();
  expect(lookAgain()).toEqual({ strength, isComputed: false });
  // Changes the player while offline, which must make the cached strength invalid.
  other.inTransaction(note("stronger"));
  expect(look()).toEqual({ strength: strength + 1n, isComputed: true });
  expect(lookAgain()).toEqual({ strength: strength + 1n, isComputed: false });
  // Within the transaction the uncommitted line counts, which gives 2 more than at first. After
  // the refusal it must be 1 more again, so the higher value may not stay in the cache.
  const undone = () =>
    hero.inTransaction(() => {
      note("refused")(other.player);
      expect(attribute(other.player, "attack")).toBe(strength + 2n);
      refuse("DataError");
    });
  expect(undone).toThrow("DataError");
  expect(look().strength).toBe(strength + 1n);
});

test("online jobs only run while somebody is online", () => {
  const log = silenceErrors();
  const world = new TestWorld({});
  const hero = world.enter("one");
  hero.inTransaction((player) => {
    const now = player.now();
    tell.plan(player, now + 2 * MINUTE_MS, "second");
    tell.plan(player, now + HOUR_MS, "first");
    tell.plan(player, now + MINUTE_MS, "first"); // Moves the job "first" to an earlier time.
    tell.plan(player, now + MINUTE_MS, "not at all");
    tell.cancel(player, "not at all");
    // Its refusal accounts for the one logged error below, and must not stop the other jobs.
    fail.plan(player.realm, now + MINUTE_MS);
    greet.plan(player.realm, now + DAY_MS);
  });
  world.skip(MINUTE_MS);
  expect([diary(hero.player).lines, log.mock.calls.length]).toEqual([["first"], 1]);
  hero.leave();
  // "second" and the realm's greeting fall due while nobody is online, and then wait through a
  // restart as well.
  world.skip(DAY_MS);
  world.restart(DAY_MS);
  const other = world.enter("other");
  // Uses the state of the absent player too, which must not set off that player's overdue job.
  other.inTransaction(({ realm }) => realm.players.map((player) => diary(player)));
  world.skip(SECOND_MS);
  // The overdue greeting runs once somebody is online, and reaches just those who are.
  expect(diary(other.player).lines).toEqual(["hello"]);
  const back = world.enter("one");
  // The login itself doesn't run the overdue job; that follows within the next second.
  expect(diary(back.player).lines).toEqual(["first"]);
  world.skip(SECOND_MS);
  expect([diary(back.player).lines, back.received.at(-1)]).toEqual([["first", "second"], "CloseClient"]);
});

test("a module's opening is announced once, before the reply, also for ready-made players, but not for bots", () => {
  const opened = (player: Player) => {
    note("opened")(player);
    grant(player, [moneyAmount("Gold")], "Test_Panel");
  };
  const mill: Rules = {
    // Raises the measures from 0 to 200 and 1000. A second request leaves them there, so it must
    // not announce the opening again.
    Heartbeat: (player) => void (won(player).chapter = 200),
    measures: { Chapter: (player) => won(player).chapter, MainTask: (player) => won(player).chapter * 5 },
  };
  const world = new TestWorld({ mill, Late: { opened: { Talent_High: opened } } });
  const hero = world.enter();
  expect(diary(hero.player).lines).toEqual([]);
  hero.request("Heartbeat", { reciveId: 1 });
  // The gold that `opened` grants comes before the reply to the request that caused the opening.
  expect(hero.received).toEqual(["Money_Update", "reply"]);
  hero.request("Heartbeat", { reciveId: 1 });
  world.restart();
  expect(diary(world.enter().player).lines).toEqual(["opened"]);
  const { player } = world.enter("everything");
  expect(diary(player).lines).toEqual(["opened"]);
  // The hero and the ready-made player; a bot with a line would raise the count.
  expect(player.realm.players.filter((other) => diary(other).lines.length > 0).length).toBe(2);
});

test("dice are fair, continue after a restart, and don't depend on other features' dice", () => {
  const rolls = (player: Player, count: number) =>
    Array.from({ length: count }, () => dice(player, "Mill").int(1, 6));
  const straight = new TestWorld({}).enter().inTransaction((player) => rolls(player, 6000));
  // With 6000 rolls each face is expected 1000 times. A precision of 0.7 allows a deviation of
  // 10^-0.7 / 2, about 0.1, so roughly 900 to 1100 are accepted.
  for (let face = 1; face <= 6; face++)
    expect(straight.filter((rolled) => rolled === face).length / 1000).toBeCloseTo(1, 0.7);

  const world = new TestWorld({});
  const first = world.enter().inTransaction((player) => rolls(player, 10));
  world.restart();
  const hero = world.enter();
  const forge = dice(hero.player, "Forge");
  // The numbers serve as their own weights: 0 must never be picked, and 1 has a chance of 1 in 4,
  // so 200 picks practically always include it.
  expect(new Set(Array.from({ length: 200 }, () => forge.pick([0, 1, 0, 3], (weight) => weight)))).toEqual(
    new Set([1, 3]),
  );
  // Ten rolls before the restart and ten after it must equal twenty in a row from an untouched
  // world, despite the 200 picks in between with the other feature's dice.
  expect([...first, ...rolls(hero.player, 10)]).toEqual(straight.slice(0, 20));
  expect(rolls(world.enter("other").player, 20)).not.toEqual(straight.slice(0, 20));
});

test("a ready-made player starts at their chapter, and is set up only once; a new player isn't fast-forwarded", () => {
  const world = new TestWorld({ Mill: { fastForward: (player, progress) => note(progress)(player) } });
  world.enter("oneHour7");
  const { player } = world.enter("oneHour7");
  // A single line after two logins shows that the second one didn't set the player up again.
  expect(diary(player).lines).toEqual([{ chapter: 28, level: profileOf(player).level }]);
  expect(profileOf(player).level).toBeGreaterThan(50);
  expect(diary(world.enter("fresh").player).lines).toEqual([]);
});

test("bots have their own names and looks, grow every day, and one of them is always just ahead of the player", () => {
  const world = new TestWorld({
    Chapter: {
      // Stores the progress that a bot is given, so that `ChapterPass` can read its chapter back.
      fastForward: (player, progress) => Object.assign(won(player), progress),
      measures: { ChapterPass: (player) => won(player).chapter },
    },
  });
  // Logs in first, as the bots are looked at through the realm of a player.
  const board = () =>
    world
      .enter()
      .inTransaction(({ realm }) =>
        realm.players
          .filter(({ isBot }) => isBot)
          .map((bot) => ({ ...profileOf(bot), chapter: measure(bot, "ChapterPass") })),
      );
  let before = board();
  expect(new Set(before.map(({ name }) => name)).size).toBe(40);
  let minutes = 0;
  for (const onTime of [23, 40, 70, 130, 240]) {
    // `minutesUntil` counts from the start, so the time that has already passed is subtracted.
    world.restart((minutesUntil(onTime) - minutes) * MINUTE_MS);
    minutes = minutesUntil(onTime);
    const now = board();
    const ahead = now.filter(({ chapter }) => chapter > onTime).map(({ chapter }) => chapter);
    // For chapter 40 somebody must be at 41 to 45. If nobody were ahead, `Math.min()` of nothing
    // would be Infinity, and this would fail too.
    expect(Math.min(...ahead) / onTime).toBeLessThan(1.15);
    // Of 40 bots at most 23 may be ahead, so that the player isn't left behind by the crowd.
    expect(ahead.length).toBeLessThan(now.length * 0.6);
    // Compares by position, so the bots must keep their order across restarts; the equal names
    // confirm it. `BigInt` keeps the comparison exact for large values.
    now.forEach(({ name, combat }, i) => {
      expect(name).toBe(before[i].name);
      expect(BigInt(combat)).toBeGreaterThanOrEqual(BigInt(before[i].combat));
    });
    before = now;
  }
  // The bots differ in strength by position, the last being well above the first.
  expect(before[39].level).toBeGreaterThan(1.5 * before[0].level);
  expect(new Set(before.map(({ useAppearance }) => JSON.stringify(useAppearance))).size).toBeGreaterThan(5);
});

test("an error while an offline player is brought up to date is logged, and doesn't end the server", () => {
  const errors = silenceErrors();
  // Fails just for players without a session, so both logins succeed and the error arises when the
  // absent player is updated.
  const world = new TestWorld({
    Broken: { profile: ({ hasSession }) => (hasSession ? {} : refuse("ParamError")) },
  });
  world.enter("away").leave();
  world.enter();
  world.world.startUpdates();
  world.skip(MINUTE_MS);
  expect(errors).toHaveBeenCalled();
});
