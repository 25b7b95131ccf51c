/*
 * Sends each test command with seven different first values as a guest, and compares the world
 * after each one with the world before it. Two things are watched: what belongs to others, which
 * must stay identical, and the size of the guest's own features, which may grow only moderately.
 */
import { expect, test } from "vitest";
import { TestType } from "#rules";
import { TestWorld, Visitor } from "./testWorld";

/** What most commands do is said by a small number. */
const DEEDS = [0, 1, 2, 3, 4, 5, 6];
/** Letters that one command may add to what the world remembers of its sender. */
const MOST_GROWTH = 200_000;

test("whatever test commands a guest sends, everybody else keeps what is theirs, and the world its time", () => {
  const world = new TestWorld();
  const { player } = world.enter("everything1");
  world.enter("everything2");
  const guest = new Visitor(player, false);
  const { servers, league } = player.world;
  // The league's players include the guest's own, whose record may change.
  const others = [...servers, league, ...league.players].filter((owner) => owner !== player);
  const look = () => {
    const { ahead, openedAt } = world.store.state;
    return {
      kept: [ahead, openedAt, ...others.map(({ record }) => JSON.stringify(record.features))].join(),
      size: JSON.stringify(player.record.features).length,
    };
  };

  // Collected instead of thrown, so that one run names all offending commands.
  const faults = new Set<string>();
  let before = look();
  for (const [name, type] of Object.entries(TestType).filter(([, id]) => typeof id === "number"))
    for (const value1 of DEEDS) {
      guest.ask("Test_Cmd", { type: Number(type), value1, value2: 2, value3: 999, msg: "9".repeat(30) });
      const after = look();
      if (after.kept !== before.kept) faults.add(`${name} ${value1} changes others`);
      if (after.size > before.size + MOST_GROWTH) faults.add(`${name} ${value1} makes too much`);
      // Growth is measured per command, not in total, and one change to others is reported only
      // once.
      before = after;
    }
  expect([...faults]).toEqual([]);
});
