/*
 * Saves a world of about 6 MB and checks that the second save puts much less into text than the
 * first, that the file equals the state in memory, and that nothing is written after closing. A
 * small sandbox first creates a valid file, which is then enlarged by hand.
 */
import { mkdtempSync, readFileSync, statSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { expect, test, vi } from "vitest";
import { MINUTE_MS } from "./core";
import { ManualClock } from "./ManualClock";
import { startSandbox } from "./startSandbox";
import { GameClient, schema } from "./testClient";

test("a large world is saved while the game goes on: only changes are serialized, and the file is a consistent snapshot", async () => {
  const state = join(mkdtempSync(join(tmpdir(), "store-")), "state.json");
  const clock = new ManualClock();
  const small = await startSandbox({ schema, state, clock });
  await new GameClient(small).enter("yun");
  await small.close();
  const world = JSON.parse(readFileSync(state, "utf8"));
  const [yun] = world.players;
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
  /** Returns how many characters are serialized after a player's name has changed. */
  const lettersFor = async (name: string) => {
    const [player] = game.allPlayers();
    player.inTransaction(() => {
      player.name = name;
    });
    // Each save moves a new file into place, so another inode number means that the save is
    // complete.
    const { ino } = statSync(state);
    const stringify = vi.spyOn(JSON, "stringify");
    clock.advance(MINUTE_MS);
    await vi.waitUntil(() => statSync(state).ino !== ino, 10_000);
    const letters = stringify.mock.results.reduce((sum, { value = "" }) => sum + value.length, 0);
    stringify.mockRestore();
    // The round trip through JSON drops undefined fields, which the file can't contain either.
    expect(read()).toEqual(JSON.parse(JSON.stringify(store.state)));
    expect(read().players[0].name).toBe(name);
    return letters;
  };
  // The padding alone has 100 times 20,000 characters. The second save may serialize only a
  // fraction, so it has to reuse the text of unchanged players.
  expect(await lettersFor("阿青")).toBeGreaterThan(2_000_000);
  expect(await lettersFor("阿云")).toBeLessThan(500_000);
  // The next save becomes due while the last one is still running.
  store.scheduleSave();
  const closing = sandbox.close();
  await new Promise((resolve) => setImmediate(resolve));
  clock.advance(MINUTE_MS);
  await closing;
  const { ino } = statSync(state);
  // Time for a stray write to show itself.
  await new Promise((resolve) => setTimeout(resolve, 200));
  expect(statSync(state).ino).toBe(ino);
  expect(read()).toEqual(JSON.parse(JSON.stringify(store.state)));
});
