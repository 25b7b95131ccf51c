import { FileCacheManager } from "#core";

/** A report of something the player has earned in a fight, a game or a video. */
export interface PendingReport {
  /** Idempotency key: the server counts each number once, and derives the session from it. */
  number: number;
  name: string;
  body: object;
}

/** Maximum number of stored reports per player, far more than normal play creates. */
const MAX_REPORTS = 50;

/**
 * Reports that the server hasn't acknowledged. They are stored on the device, because the connection, the page or the
 * server may end first. Each player has a list of their own, which all pages of the device share.
 */
export class ReportOutbox {
  private playerId = 0;
  /**
   * Number before this session's first report. Undefined if the server doesn't number reports: then none are stored,
   * because the server would count resent ones twice.
   */
  private first?: number;
  private last?: number;

  /** Called after a login and after a reconnect, which continues the numbering. */
  begin(playerId = 0, first?: number) {
    if (playerId !== this.playerId || first !== this.first) this.last = first;
    this.playerId = playerId;
    this.first = first;
  }

  /** Stores a report and returns its number, if the server numbers them. */
  add(name: string, body: object = {}) {
    if (this.last === undefined) return undefined;
    const number = ++this.last;
    const reports = this.unacknowledgedOf(this.playerId);
    // A mail id (bytes) isn't stored: an unclaimed mail stays in the mailbox anyway.
    if (!Object.values(body).some(ArrayBuffer.isView))
      this.store(this.playerId, [...reports, { number, name, body }]);
    return number;
  }

  /** Removes a report, because the server has replied, even if with an error. */
  acknowledge(number?: number, playerId = this.playerId) {
    const reports = this.unacknowledgedOf(playerId);
    const others = reports.filter((report) => report.number !== number);
    if (others.length < reports.length) this.store(playerId, others);
  }

  /** Unacknowledged reports, oldest first. Malformed stored data is ignored. */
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

  private store(playerId: number, reports: readonly PendingReport[]) {
    const key = keyOf(playerId);
    if (reports.length === 0) FileCacheManager.deleteValueForKey(key);
    else FileCacheManager.setStringForKey(key, JSON.stringify(reports.slice(-MAX_REPORTS)), false, true);
  }
}

const keyOf = (playerId: number) => `owed_${playerId}`;

function isPendingReport(value: unknown): value is PendingReport {
  const { number, name, body } = (value ?? {}) as Partial<PendingReport>;
  return typeof number === "number" && typeof name === "string" && typeof body === "object" && body !== null;
}
