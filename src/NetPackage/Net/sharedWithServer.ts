/**
 * Milliseconds for which the client keeps a report (see `ReportOutbox`) after the server's reply, to send it again if
 * the server is killed. By then the server must have saved the result.
 */
export const REPORT_KEPT_MS = 10_000;
