/**
 * Milliseconds after the server's reply to a report of something earned until the client forgets the report. The server
 * must have saved the result by then: if it is killed before that, the client sends the report again.
 */
export const REPORT_KEPT_MS = 10_000;
