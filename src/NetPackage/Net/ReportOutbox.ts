import { FileCacheManager } from "#core";
import { monotonicNow } from "#engine";
import { REPORT_KEPT_MS } from "./sharedWithServer";

/** Tells the server what the player has done, such as winning a fight or watching a video. */
export interface PendingReport {
  /** Idempotency key. It also tells in which session the report was made. */
  number: number;
  name: string;
  body: object;
  /** By `monotonicNow`. */
  answeredAt?: number;
}

/** Per player. */
const MAX_REPORTS = 50;

/**
 * Keeps reports until the server has acknowledged them and saved the result. They are stored on the device, because the
 * connection, the page or the server may end before that. Each player has a list of their own, which all pages of the
 * device share.
 */
export class ReportOutbox {
  private playerId = 0;
  /**
   * Number just before that of this session's first report. Undefined if the server doesn't number reports: then none
   * are stored, because it would count a report twice if it were sent again.
   */
  private startNumber?: number;
  private last?: number;
  private hasAcknowledgedReports = false;

  /** Called after a login, and after a reconnect, when the numbering continues. */
  begin(playerId = 0, startNumber?: number) {
    if (playerId !== this.playerId || startNumber !== this.startNumber) this.last = startNumber;
    this.playerId = playerId;
    this.startNumber = startNumber;
  }

  add(name: string, body: object = {}) {
    if (this.last === undefined) return undefined;
    const number = ++this.last;
    this.store(this.playerId, [...this.reportsOf(this.playerId), { number, name, body }]);
    return number;
  }

  /** `removeSaved` removes the report later. */
  acknowledge(number?: number, playerId = this.playerId) {
    const answeredAt = monotonicNow();
    this.hasAcknowledgedReports = true;
    this.store(
      playerId,
      this.reportsOf(playerId).map((report) =>
        report.number === number ? { ...report, answeredAt } : report,
      ),
    );
  }

  /** For a report that needn't be sent again, such as one that the server has refused. */
  remove(number?: number, playerId = this.playerId) {
    this.store(
      playerId,
      this.reportsOf(playerId).filter((report) => report.number !== number),
    );
  }

  /** Called at each reply to a heartbeat, which shows that the server is still running. */
  removeSaved() {
    if (!this.hasAcknowledgedReports) return;
    const isSaved = ({ answeredAt = Number.POSITIVE_INFINITY }: PendingReport) =>
      monotonicNow() - answeredAt > REPORT_KEPT_MS;
    const reports = this.reportsOf(this.playerId).filter((report) => !isSaved(report));
    this.hasAcknowledgedReports = reports.some(({ answeredAt }) => answeredAt !== undefined);
    this.store(this.playerId, reports);
  }

  /** Oldest first. */
  reportsOf(playerId: number): PendingReport[] {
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
    else {
      const text = JSON.stringify(reports.slice(-MAX_REPORTS), bytesAsList);
      FileCacheManager.setStringForKey(key, text, false, true);
    }
  }
}

/** JSON has no bytes, such as those of a mail's id. The codec sends a list of numbers as the same bytes. */
const bytesAsList = (_field: string, value: unknown) => (value instanceof Uint8Array ? [...value] : value);

const keyOf = (playerId: number) => `owed_${playerId}`;

function isPendingReport(value: unknown): value is PendingReport {
  const { number, name, body } = (value ?? {}) as Partial<PendingReport>;
  return typeof number === "number" && typeof name === "string" && typeof body === "object" && body !== null;
}
