import { FileCacheManager } from "#core";

/** What a fight, a game or a video has earned, as it is told to the server. */
export interface PendingReport {
  /** By it the server counts the word once, and knows in which stay it was earned. */
  number: number;
  name: string;
  body: object;
}

/** Nobody owes nearly as many. */
const MOST = 50;

/**
 * What a player has earned lies on the device until the server has answered: line, page and servers may all end before. Each
 * player's lies by itself, and other pages of the device see the same.
 */
export class ReportOutbox {
  private playerId = 0;
  /** The number before those of this stay. None of a server that doesn't number them: it would count again what is told again. */
  private first?: number;
  private last?: number;

  /** The player is in the game. Who has only changed the line counts on. */
  begin(playerId = 0, first?: number) {
    if (playerId !== this.playerId || first !== this.first) this.last = first;
    this.playerId = playerId;
    this.first = first;
  }

  /** The answer is the word's number, if it has one. */
  add(name: string, body: object = {}) {
    if (this.last === undefined) return undefined;
    const number = ++this.last;
    const words = this.unacknowledgedOf(this.playerId);
    // Bytes name a letter, which still lies in its box if the line has swallowed the word.
    if (!Object.values(body).some(ArrayBuffer.isView))
      this.store(this.playerId, [...words, { number, name, body }]);
    return number;
  }

  /** The server has answered, and be it with a refusal. */
  acknowledge(number?: number, playerId = this.playerId) {
    const words = this.unacknowledgedOf(playerId);
    const others = words.filter((word) => word.number !== number);
    if (others.length < words.length) this.store(playerId, others);
  }

  /** In the order in which they were earned. What isn't as expected counts as forgotten. */
  unacknowledgedOf(playerId: number): PendingReport[] {
    try {
      const stored: unknown = JSON.parse(
        FileCacheManager.getStringForKey(keyOf(playerId), "[]", false, true),
      );
      return Array.isArray(stored) ? stored.filter(isPendingReport) : [];
    } catch {
      return [];
    }
  }

  private store(playerId: number, words: readonly PendingReport[]) {
    const key = keyOf(playerId);
    if (words.length === 0) FileCacheManager.deleteValueForKey(key);
    else FileCacheManager.setStringForKey(key, JSON.stringify(words.slice(-MOST)), false, true);
  }
}

const keyOf = (playerId: number) => `owed_${playerId}`;

function isPendingReport(value: unknown): value is PendingReport {
  const { number, name, body } = (value ?? {}) as Partial<PendingReport>;
  return typeof number === "number" && typeof name === "string" && typeof body === "object" && body !== null;
}
