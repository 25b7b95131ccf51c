/*
 * Plays seeded games on the card table, without display. One test takes, undoes and shuffles at
 * random and watches the number of cards of each kind. The other compares how often an attentive
 * and a careless player win the same 100 deals.
 */
import { expect, test } from "vitest";
import { random } from "../../../../../sandbox/art/chance";
import { slots } from "../../../../../sandbox/features/SmallGame/layout";
import { CardTable, HAND } from "./CardTable";

const KINDS = [1, 2, 3, 4, 5, 6, 7, 8];

/**
 * Dealing and playing draw from one seeded sequence, so an extra draw anywhere changes the rest of
 * that game.
 */
function deal(seed: number) {
  const chance = random(seed);
  const pick = (count: number) => Math.floor(chance() * count);
  return { table: new CardTable(slots, KINDS, pick), pick };
}

/** So many of each kind lie on the table and in the hand. */
function counts(table: CardTable) {
  const all = [...slots.map(({ index }) => table.kindAt(index)), ...table.handCards.map(({ kind }) => kind)];
  return KINDS.map((kind) => all.filter((one) => one === kind).length);
}

/**
 * Computed from the table's present state, so it must be called again after each action.
 */
const free = (table: CardTable) =>
  slots.filter((slot) => table.kindAt(slot.index) !== undefined && !table.isCovered(slot));

test("whatever is taken, put back and dealt anew, all that is left can still go in threes", () => {
  for (let seed = 0; seed < 40; seed++) {
    const { table, pick } = deal(seed);
    expect(counts(table)).toEqual(KINDS.map(() => 6));
    // Stops at 120 steps because undoing can prolong a game.
    for (let step = 0; step < 120 && !table.isLost && !table.isWon; step++) {
      const deed = pick(10);
      if (deed === 0) table.undo();
      else if (deed === 1) table.shuffle();
      else table.take(free(table)[pick(free(table).length)]);
      // Cards vanish only three at a time, and undoing such a step brings back all three, so each
      // count stays at 6, 3 or 0.
      expect(counts(table).filter((count) => count % 3 > 0)).toEqual([]);
      expect(table.handCards.length).toBeLessThanOrEqual(HAND);
    }
  }
});

test("an attentive player mostly wins, a careless one rarely", () => {
  const wins = (isAttentive: boolean) => {
    let won = 0;
    // A hundred games, so the number of wins is also the percentage.
    for (let seed = 0; seed < 100; seed++) {
      const { table, pick } = deal(seed);
      while (!table.isLost && !table.isWon) {
        const held = (slot: number) =>
          table.handCards.filter(({ kind }) => kind === table.kindAt(slot)).length;
        const choice = free(table);
        // Includes the card itself, so it is at least 1 for a free card.
        const alike = (slot: number) =>
          choice.filter(({ index }) => table.kindAt(index) === table.kindAt(slot)).length;
        // Cards alike in the hand weigh most: one of them gives at least 12, while a card with
        // none reaches at most 6 + 1 = 7. The random 0 or 1 is smaller than the steps of 2, so it
        // only matters between equals.
        const worth = ({ index }: (typeof slots)[number]) =>
          10 * held(index) + 2 * Math.min(3, alike(index)) + pick(2);
        // Worked out for the careless player too, whose game thus also spends random numbers on
        // it, though a random free card is taken instead.
        const best = choice.toSorted((a, b) => worth(b) - worth(a))[0];
        // Before the hand is full one deals anew.
        if (
          isAttentive &&
          table.handCards.length === HAND - 1 &&
          held(best.index) < 2 &&
          table.refreshTimes > 0
        )
          table.shuffle();
        else table.take(isAttentive ? best : choice[pick(choice.length)]);
      }
      won += Number(table.isWon);
    }
    return won;
  };
  // Each call deals its own tables from seeds 0 to 99, so neither player's games affect the
  // other's.
  const [attentive, careless] = [wins(true), wins(false)];
  expect(attentive).toBeGreaterThan(60);
  expect(careless).toBeLessThan(30);
});
