/** A card that was taken from `slot`. */
export interface Card {
  slot: number;
  kind: number;
}

export interface CardSlot {
  index: number;
  x: number;
  y: number;
  /** Indexes of the slots whose cards cover this one's. */
  upperIndexs: readonly number[];
}

export const HAND_SIZE = 7;
const SET_SIZE = 3;
/** A multiple of three, so that all can be removed. */
const CARDS_PER_KIND = 2 * SET_SIZE;

export type RandomBelow = (count: number) => number;
export const randomBelow: RandomBelow = (count) => Math.floor(Math.random() * count);

export function shuffled<T>(all: readonly T[], pick: RandomBelow) {
  const left = [...all];
  return all.map(() => left.splice(pick(left.length), 1)[0]);
}

export const grouped = (hand: readonly Card[]) => {
  const kinds = [...new Set(hand.map(({ kind }) => kind))];
  return kinds.flatMap((kind) => hand.filter((card) => card.kind === kind));
};

/** Per game. */
export const HELP = { undo: 4, refresh: 2 };

/** The rules, without display: cards lie in layers on a table, and three equal ones in the hand vanish. */
export class CardGame {
  undoTimes = HELP.undo;
  refreshTimes = HELP.refresh;
  /** Kinds of the cards on the table, by slot. */
  private readonly cards: Map<number, number>;
  private hand: Card[] = [];
  /** Each with the hand as it was before, for undoing. */
  private readonly taken: { card: Card; hand: Card[] }[] = [];

  constructor(
    slots: readonly CardSlot[],
    kinds: readonly number[],
    private readonly pick: RandomBelow,
  ) {
    const drawn = shuffled(kinds, pick).slice(0, Math.ceil(slots.length / CARDS_PER_KIND));
    const all = shuffled(
      drawn.flatMap((kind) => Array<number>(CARDS_PER_KIND).fill(kind)),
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

  holds({ slot }: Card) {
    return this.cards.has(slot) || this.hand.some((card) => card.slot === slot);
  }

  get isLost() {
    return this.hand.length >= HAND_SIZE;
  }

  get isWon() {
    return this.hand.length + this.cards.size === 0;
  }

  /** Returns the cards that vanish. */
  take(slot: CardSlot): Card[] | undefined {
    const kind = this.cards.get(slot.index);
    if (kind === undefined || this.isCovered(slot) || this.isLost) return undefined;
    const card = { slot: slot.index, kind };
    this.taken.push({ card, hand: this.hand });
    this.cards.delete(slot.index);
    const alike = [...this.hand.filter((one) => one.kind === kind), card];
    const isFull = alike.length === SET_SIZE;
    this.hand = isFull ? this.hand.filter((one) => one.kind !== kind) : [...this.hand, card];
    return isFull ? alike : [];
  }

  undo() {
    const last = this.taken.pop();
    if (!last) return;
    this.undoTimes--;
    this.cards.set(last.card.slot, last.card.kind);
    this.hand = last.hand;
  }

  shuffle() {
    this.refreshTimes--;
    const kinds = shuffled([...this.cards.values()], this.pick);
    for (const [i, slot] of [...this.cards.keys()].entries()) this.cards.set(slot, kinds[i]);
  }
}
