/*
 * The tests run the store against real files in temporary folders and judge a save by what is then
 * on the disk. A parsed file shows the content; a changed inode number shows that a save has
 * happened, because saving replaces the file instead of overwriting it. Delays run on a
 * ManualClock and end only when a test advances it, but the writing itself takes real time, so
 * some tests poll for it. A store locks its file until close(), so each test closes one before it
 * opens the next on the same path.
 */
import { mkdtempSync, readFileSync, statSync, writeFileSync } from "node:fs";
import { open } from "node:fs/promises";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { expect, onTestFinished, test, vi } from "vitest";
import { REPORT_KEPT_MS } from "../../src/NetPackage/Net/sharedWithServer";
import { BOTS_PER_REALM } from "../balance";
import { MINUTE_MS } from "./core";
import { ManualClock } from "./ManualClock";
import { startSandbox } from "./startSandbox";
import * as stateFile from "./stateFile";
import { askWeb, GameClient, schema } from "./testClient";
import { WorldStore } from "./WorldStore";

/**
 * Only the folder exists afterwards. As there is no file yet, the first store on this path begins
 * a new world.
 */
const newFile = () => join(mkdtempSync(join(tmpdir(), "store-")), "state.json");

test("a saved world has the same players, bots and guild again after it was loaded", async () => {
  const state = newFile();
  const clock = new ManualClock();
  // The first call creates the world and the second loads it. Closing writes the file and releases
  // its lock; `players` stays readable in memory afterwards.
  const visit = async () => {
    const sandbox = await startSandbox({ schema, state, clock, commands: true });
    const client = await new GameClient(sandbox).enter("everything");
    const [{ players }] = sandbox.game.world.servers;
    await sandbox.close();
    return {
      guild: client.last("Login_PlayerDataEx").baseData.guild.name,
      players: players.map(({ id, name, isBot }) => ({ id, name, isBot })),
    };
  };
  const before = await visit();
  // One visitor plus the bots. Without this check, two equally empty worlds would pass the
  // comparison at the end.
  expect(before).toMatchObject({
    guild: expect.stringMatching(/./),
    players: { length: BOTS_PER_REALM + 1 },
  });
  // The field for bots must keep this name, because the files of other versions have it too.
  const [{ fellows }] = JSON.parse(readFileSync(state, "utf8")).realms;
  expect(fellows).toHaveLength(BOTS_PER_REALM);
  expect(await visit()).toEqual(before);
});

test("a save is on the disk before it replaces the last one, so that a power cut leaves one of them whole", async () => {
  const file = newFile();
  // close() writes even if no save was scheduled, so the clock needn't be advanced.
  const save = async (seed: string) => {
    const store = new WorldStore(new ManualClock(), file);
    store.state.seed = seed;
    await store.close();
  };
  const seedIn = (name: string) => JSON.parse(readFileSync(name, "utf8")).seed;
  await save("old");
  // Node doesn't export the class of file handles, so an opened handle leads to its prototype. A
  // spy there also catches the handles that the store opens later.
  const handle = await open(file);
  const flush = vi.spyOn(Object.getPrototypeOf(handle), "sync");
  await handle.close();
  const seeds: string[] = [];
  // At the first flush the new file holds "new" while the state file still holds "old". At the
  // second the replacement has happened, so the state file gives "new". A missing or additional
  // flush would change the list.
  flush.mockImplementation(async () => {
    if (seeds.length === 0) seeds.push(seedIn(`${file}.new`));
    seeds.push(seedIn(file));
  });
  await save("new");
  flush.mockRestore();
  // The last flush is that of the folder.
  expect(seeds).toEqual(["new", "old", "new"]);
});

test("an order and its delivery are on the disk before anybody outside is told; many at once share two saves", async () => {
  const state = newFile();
  const sandbox = await startSandbox({ schema, state, clock: new ManualClock(), commands: true });
  await new GameClient(sandbox).enter("oneHour");
  const [{ id }] = sandbox.game.allPlayers();
  const saved = () => JSON.parse(readFileSync(state, "utf8"));
  // Each request reads the file right after its own reply, so a reply sent before its save would
  // fail here even if the others were saved in time.
  const orders = await Promise.all(
    Array.from({ length: 50 }, async () => {
      const diamonds = { product_id: "diamonds6", money_num: 6 };
      const { data } = await askWeb(sandbox, "mvOrder", { username: "oneHour", player_id: id, ...diamonds });
      expect(saved().orders).toContainEqual(expect.objectContaining({ id: data.order_id }));
      return data.order_id;
    }),
  );
  // The spy begins after the orders were placed, so it counts only the saves for deliveries.
  const save = vi.spyOn(stateFile, "replaceStateFile");
  await Promise.all(
    orders.map(async (order) => {
      await sandbox.platformPaid(order);
      expect(saved().players[0].features["Recharge.orders"].delivered).toContain(order);
    }),
  );
  // Payments that come before a save begins share it, and those that come while it runs share the
  // next one. So 50 payments need two saves, not 50.
  expect(save.mock.calls.length).toBeLessThanOrEqual(2);
  // Not awaited yet, because the payment has to arrive during closing. From then on saveNow()
  // rejects: a delivery confirmed after the last save would be lost.
  const stopped = sandbox.close();
  await expect(sandbox.platformPaid(orders[0])).rejects.toThrow();
  await stopped;
});

test("a new world doesn't begin on a machine that has lost its date, or its bots would be years old", () => {
  // The message shows local time, so the zone is fixed: 12:00 UTC in January is 07:00 in New York.
  vi.stubEnv("TZ", "America/New_York");
  onTestFinished(() => void vi.unstubAllEnvs());
  const begin = () => new WorldStore(new ManualClock(Date.UTC(2022, 0, 1, 12)), newFile());
  expect(begin).toThrow("A new world can't begin on 2022-01-01 07:00:00: this machine's date is wrong");
});

test("wherever a byte of the state file is damaged, the world goes on, at worst as it was saved before", async () => {
  const log = vi.spyOn(console, "error").mockReturnValue();
  onTestFinished(() => log.mockRestore());
  const state = newFile();
  const sandbox = await startSandbox({ schema, state, clock: new ManualClock() });
  for (const account of ["yun", "mo"]) await new GameClient(sandbox).enter(account);
  await sandbox.close();
  const save = async () => {
    const store = new WorldStore(new ManualClock(), state);
    await store.close();
    return [store.state.players.length, store.state.realms.length];
  };
  // The world is loaded and written once more, so the last two saves hold the same players and
  // realms. Falling back to the earlier one then gives the same counts.
  const whole = await save();
  const bytes = readFileSync(state);
  // The places are spread evenly: in a file of 6000 bytes they would be 0, 100, 200 and so on up
  // to 5900.
  for (let damaged = 0; damaged < 60; damaged++) {
    const place = Math.floor((damaged * bytes.length) / 60);
    const copy = Buffer.from(bytes);
    // Flipping the lowest bit always changes the byte, but may leave valid JSON: the digit 0
    // becomes 1. Each round starts from the intact bytes, so damage doesn't add up.
    copy[place] ^= 1;
    writeFileSync(state, copy);
    expect(await save(), `byte ${place}`).toEqual(whole);
  }
  expect(log).toHaveBeenCalled();
});

test("a very large world is also saved before clients forget what they have reported", async () => {
  const file = newFile();
  const clock = new ManualClock();
  const store = new WorldStore(clock, file);
  // At 700 ms per megabyte, 20 MB would ask for a delay of 14 seconds; the store limits it to half
  // of REPORT_KEPT_MS.
  store.state.seed = "x".repeat(20_000_000);
  const save = async () => {
    const before = statSync(file, { throwIfNoEntry: false })?.ino;
    store.scheduleSave();
    // This is the longest delay the store may choose. The other half remains for writing, which
    // the next line awaits in real time.
    clock.advance(REPORT_KEPT_MS / 2);
    await vi.waitUntil(() => statSync(file, { throwIfNoEntry: false })?.ino !== before, 10_000);
  };
  // The first save shows the store how large the world is.
  await save();
  await save();
  await store.close();
});

test("a large world is saved while the game goes on: only changes are serialized, and the file is a consistent snapshot", async () => {
  const state = newFile();
  const clock = new ManualClock();
  const small = await startSandbox({ schema, state, clock });
  await new GameClient(small).enter("yun");
  await small.close();
  const world = JSON.parse(readFileSync(state, "utf8"));
  const [yun] = world.players;
  // The copies add 100 × 20,000 = 2,000,000 characters of features, which are about 6 MB in UTF-8.
  // Each needs its own id and account to count as another player.
  for (let copy = 1; copy <= 100; copy++)
    world.players.push({
      ...yun,
      id: yun.id + copy,
      serverId: 5,
      account: `mo${copy}`,
      features: { padding: "器".repeat(20_000) },
    });
  writeFileSync(state, JSON.stringify(world));

  const sandbox = await startSandbox({ schema, state, clock });
  const { store, game } = sandbox;
  await new GameClient(sandbox).enter("yun");
  const read = () => JSON.parse(readFileSync(state, "utf8"));
  /** Renames a player, and returns how many characters the next save converts to JSON. */
  const serializedCharacters = async (name: string) => {
    const [player] = game.allPlayers();
    player.inTransaction(() => {
      player.name = name;
    });
    const { ino } = statSync(state);
    const stringify = vi.spyOn(JSON, "stringify");
    clock.advance(MINUTE_MS);
    await vi.waitUntil(() => statSync(state).ino !== ino, 10_000);
    // Calls that returned undefined count as empty.
    const characters = stringify.mock.results.reduce((sum, { value = "" }) => sum + value.length, 0);
    stringify.mockRestore();
    // The state takes the same way through JSON as the file did, so fields that are undefined
    // don't make a difference.
    expect(read()).toEqual(JSON.parse(JSON.stringify(store.state)));
    expect(read().players[0].name).toBe(name);
    return characters;
  };
  // The first save after loading has to convert all the padding. The second reuses the JSON cached
  // for unchanged features, and converts little more than the other fields of each record.
  expect(await serializedCharacters("阿青")).toBeGreaterThan(2_000_000);
  expect(await serializedCharacters("阿云")).toBeLessThan(500_000);
  // Another save of the state file would be due while the final one is still running.
  store.scheduleSave();
  const closing = sandbox.close();
  // Lets closing get under way before the clock reaches the time of the scheduled save.
  await new Promise((resolve) => setImmediate(resolve));
  clock.advance(MINUTE_MS);
  await closing;
  const { ino } = statSync(state);
  // A stray save would write in real time, so it gets a moment to show itself as a new inode
  // number.
  await new Promise((resolve) => setTimeout(resolve, 200));
  expect(statSync(state).ino).toBe(ino);
  expect(read()).toEqual(JSON.parse(JSON.stringify(store.state)));
});
