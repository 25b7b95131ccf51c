/*
 * Plays whole card games from fixed seeds, without display. The first test mixes random actions
 * and checks the counts of the cards after each. The second lets three kinds of simulated players
 * play 300 games each and compares their share of wins with a range. The players differ only in
 * the function that rates a free card.
 */
import { expect, test } from "vitest";
import { seededRandom } from "../../../../../sandbox/art/seededRandom";
import { slots } from "../../../../../sandbox/features/SmallGame/cardLayout";
import { CardGame, type CardSlot, HAND_SIZE } from "./CardGame";

const KINDS = [1, 2, 3, 4, 5, 6, 7, 8];

/**
 * The same random sequence deals the cards and then makes the later choices, so a seed repeats a
 * whole game.
 */
function deal(seed: number) {
  const random = seededRandom(seed);
  const pick = (count: number) => Math.floor(random() * count);
  return { table: new CardGame(slots, KINDS, pick), pick };
}

/**
 * Cards that vanished are counted nowhere, and an emptied slot gives undefined, which matches no
 * kind.
 */
function counts(table: CardGame) {
  const all = [...slots.map(({ index }) => table.kindAt(index)), ...table.handCards.map(({ kind }) => kind)];
  return KINDS.map((kind) => all.filter((one) => one === kind).length);
}

const free = (table: CardGame) =>
  slots.filter((slot) => table.kindAt(slot.index) !== undefined && !table.isCovered(slot));

test("after any taking, undoing and shuffling, the card game's remaining cards of each kind are a multiple of three", () => {
  for (let seed = 0; seed < 40; seed++) {
    const { table, pick } = deal(seed);
    // Eight kinds of six cards each: the layout must have 48 slots for this to hold.
    expect(counts(table)).toEqual(KINDS.map(() => 6));
    for (let step = 0; step < 120 && !table.isLost && !table.isWon; step++) {
      // Of ten equally likely numbers, one undoes, one shuffles and eight take a random free card.
      const action = pick(10);
      if (action === 0) table.undo();
      else if (action === 1) table.shuffle();
      else table.take(free(table)[pick(free(table).length)]);
      expect(counts(table).filter((count) => count % 3 > 0)).toEqual([]);
      expect(table.handCards.length).toBeLessThanOrEqual(HAND_SIZE);
    }
  }
});

/**
 * Compares with the card that lies on the slot now, so it must be used before that card is taken.
 */
const like =
  (table: CardGame, { index }: CardSlot) =>
  (kind?: number) =>
    kind === table.kindAt(index);
const heldLike = (table: CardGame, slot: CardSlot) =>
  table.handCards.map(({ kind }) => kind).filter(like(table, slot)).length;
/**
 * Counts the card itself too, so a free card gets at least 1.
 */
const freeLike = (table: CardGame, slot: CardSlot) =>
  free(table)
    .map(({ index }) => table.kindAt(index))
    .filter(like(table, slot)).length;

/** Cards that only this one covers. */
const uncoveredBy = (table: CardGame, { index }: CardSlot) =>
  slots.filter((below) => {
    const upper = below.upperIndexs.filter((slot) => table.kindAt(slot) !== undefined);
    return table.kindAt(below.index) !== undefined && upper.length === 1 && upper[0] === index;
  });

/** How much each kind of player wants to take a card. */
const careless = (table: CardGame, slot: CardSlot) => 10 * heldLike(table, slot);
/**
 * With one alike in the hand and two alike free, a card is worth 10 + 2 * 2 = 14. More than three
 * free ones add nothing, as three make a set.
 */
const ordinary = (table: CardGame, slot: CardSlot) =>
  careless(table, slot) + 2 * Math.min(3, freeLike(table, slot));
/**
 * Adds 1 for each card that would become free, and 2 for each card in the hand like it. If the
 * card worth 14 frees two, one of them with two alike in the hand, it is worth 14 + 5 + 1 = 20.
 */
const attentive = (table: CardGame, slot: CardSlot) =>
  uncoveredBy(table, slot).reduce(
    (sum, below) => sum + 1 + 2 * heldLike(table, below),
    ordinary(table, slot),
  );

/**
 * Ends because each round takes a card or uses up one of the limited shuffles. When those are
 * gone, the player takes the losing card.
 */
function isWon(seed: number, worth: typeof careless) {
  const { table, pick } = deal(seed);
  while (!table.isLost && !table.isWon) {
    // The random part stays below 1, so it only decides between cards of equal worth, which are
    // whole numbers. It is drawn once per card, so the sorting compares fixed values.
    const choice = free(table).map((slot) => ({ slot, worth: worth(table, slot) + pick(100) / 100 }));
    const [{ slot }] = choice.sort((a, b) => b.worth - a.worth);
    // Taking this card would lose the game.
    const isLast = table.handCards.length === HAND_SIZE - 1 && heldLike(table, slot) < 2;
    if (isLast && table.refreshTimes > 0) table.shuffle();
    else table.take(slot);
  }
  return table.isWon;
}

// The numbers are the lowest and highest allowed percentage of wins, both inclusive.
test.each([
  ["careless", careless, 60, 75],
  ["ordinary", ordinary, 80, 95],
  ["attentive", attentive, 97, 100],
])("%s players win the intended share of card games without undoing a step", (_, worth, min, max) => {
  // The seeds are 0 to 299 for each kind of player, so all three face the same deals.
  const boards = Array.from({ length: 300 }, (__, seed) => isWon(seed, worth));
  // 210 wins of 300 give 70, which is in the careless player's range.
  const share = (100 * boards.filter(Boolean).length) / boards.length;
  expect(share).toBeGreaterThanOrEqual(min);
  expect(share).toBeLessThanOrEqual(max);
});
