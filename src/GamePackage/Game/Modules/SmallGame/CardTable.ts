/** A card that has been taken: where it lay, and what it shows. */
export interface Card {
  slot: number;
  kind: number;
}

/** A row of the table's layout. */
export interface CardSlot {
  index: number;
  x: number;
  y: number;
  /** The slots whose cards lie over this one. */
  upperIndexs: readonly number[];
}

export const HAND_SIZE = 7;
const ALIKE = 3;
/** Of each kind lie so many on the table, so that all can go. */
const OF_A_KIND = 2 * ALIKE;

/** Answers a random whole number from 0 to below its argument. */
export type RandomBelow = (count: number) => number;
export const randomBelow: RandomBelow = (count) => Math.floor(Math.random() * count);

/** The same in random order. */
export function shuffled<T>(all: readonly T[], pick: RandomBelow) {
  const left = [...all];
  return all.map(() => left.splice(pick(left.length), 1)[0]);
}

/** Cards of one kind side by side, the kinds in the order in which they came. */
export const grouped = (hand: readonly Card[]) => {
  const kinds = [...new Set(hand.map(({ kind }) => kind))];
  return kinds.flatMap((kind) => hand.filter((card) => card.kind === kind));
};

/** How often a game lets the player take a card back, and mix those on the table. */
export const HELP = { undo: 4, refresh: 2 };

/** The game by itself: cards in layers on a table, and a hand in which three alike vanish. */
export class CardTable {
  undoTimes = HELP.undo;
  refreshTimes = HELP.refresh;
  /** What lies on the table, by slot. */
  private readonly cards: Map<number, number>;
  private hand: Card[] = [];
  /** The cards taken, each with the hand before it. */
  private readonly taken: { card: Card; hand: Card[] }[] = [];

  constructor(
    slots: readonly CardSlot[],
    kinds: readonly number[],
    private readonly pick: RandomBelow,
  ) {
    const drawn = shuffled(kinds, pick).slice(0, Math.ceil(slots.length / OF_A_KIND));
    const all = shuffled(
      drawn.flatMap((kind) => Array<number>(OF_A_KIND).fill(kind)),
      pick,
    );
    this.cards = new Map(slots.map(({ index }, i) => [index, all[i]]));
  }

  get handCards(): readonly Card[] {
    return this.hand;
  }

  kindAt(slot: number) {
    return this.cards.get(slot);
  }

  isCovered({ upperIndexs }: CardSlot) {
    return upperIndexs.some((upper) => this.cards.has(upper));
  }

  /** It is on the table or in the hand. */
  holds({ slot }: Card) {
    return this.cards.has(slot) || this.hand.some((card) => card.slot === slot);
  }

  get isLost() {
    return this.hand.length >= HAND_SIZE;
  }

  get isWon() {
    return this.hand.length + this.cards.size === 0;
  }

  /** Takes a free card into the hand; the answer is the cards that vanish with it, if it is the third of its kind. */
  take(slot: CardSlot): Card[] | undefined {
    const kind = this.cards.get(slot.index);
    if (kind === undefined || this.isCovered(slot) || this.isLost) return undefined;
    const card = { slot: slot.index, kind };
    this.taken.push({ card, hand: this.hand });
    this.cards.delete(slot.index);
    const alike = [...this.hand.filter((one) => one.kind === kind), card];
    const isFull = alike.length === ALIKE;
    this.hand = isFull ? this.hand.filter((one) => one.kind !== kind) : [...this.hand, card];
    return isFull ? alike : [];
  }

  /** Puts the last card back, and gives the hand what it held before. */
  undo() {
    const last = this.taken.pop();
    if (!last) return;
    this.undoTimes--;
    this.cards.set(last.card.slot, last.card.kind);
    this.hand = last.hand;
  }

  /** Deals what lies on the table anew among the same places. */
  shuffle() {
    this.refreshTimes--;
    const kinds = shuffled([...this.cards.values()], this.pick);
    for (const [i, slot] of [...this.cards.keys()].entries()) this.cards.set(slot, kinds[i]);
  }
}
