/**
 * Milliseconds for which the client keeps a report (see `ReportOutbox`) after the server's reply, to send it again if
 * the server is killed. By then the server must have saved the result.
 */
export const REPORT_KEPT_MS = 10_000;

/**
 * After this long without a connection, players must log in again. By then the server has ended the session, even if it
 * noticed the loss minutes later than the client.
 */
export const MAX_OUTAGE_MS = 15 * 60_000;
