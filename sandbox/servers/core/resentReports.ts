import { MAX_OUTAGE_MS } from "../../../src/NetPackage/Net/sharedWithServer";
import { storedState } from "./featureState";
import type { Player } from "./Player";
import { SECOND_MS } from "./time";

/** Report numbers. Those of later sessions are higher. */
const NUMBERS_PER_SESSION = 1_000_000;
/**
 * Per player. `counted`: reports that took effect. Once there are this many, a report with a lower number than all of
 * them is rejected, because it may have taken effect before. `unheard`: reports that the client resent before a login;
 * the player doesn't see the replies.
 */
const REMEMBERED_REPORTS = { counted: 300, unheard: 10 };

/**
 * Numbers of received reports, which say what the player has earned. The client resends a report whose result may have
 * been lost, at the latest before the next login. The number makes it count only once, and tells its session. `stay`:
 * id of the latest session.
 */
const receivedReports = storedState("core.words", () => ({
  stay: 0,
  counted: [] as number[],
  unheard: [] as number[],
}));

const sessionOf = (reportNumber: number) => Math.floor(reportNumber / NUMBERS_PER_SESSION);

/** Reports of earlier sessions are stale from now on. */
export function beginSession(player: Player) {
  const state = receivedReports(player);
  state.stay = Math.max(state.stay + 1, player.nowInSeconds());
}

/** Another character had the same id in an earlier world, which was deleted since. */
const isOfEarlierWorld = ({ record }: Player, reportNumber: number) =>
  sessionOf(reportNumber) < Math.floor(record.createdAt / SECOND_MS);

/** The number before the first one of the current session. The client counts on from it. */
export const reportStart = (player: Player) => receivedReports(player).stay * NUMBERS_PER_SESSION;

/**
 * Any session id up to the present is accepted: if the server was killed just after a login, that session's id wasn't
 * saved.
 */
function isOfOwnSession(player: Player, reportNumber: number) {
  const latest = Math.max(receivedReports(player).stay, player.nowInSeconds());
  return Number.isSafeInteger(reportNumber) && sessionOf(reportNumber) <= latest;
}

export function mayCountReport(player: Player, reportNumber: number) {
  const { counted } = receivedReports(player);
  const isForgotten = counted.length === REMEMBERED_REPORTS.counted && reportNumber < counted[0];
  const isOwn = isOfOwnSession(player, reportNumber) && !isOfEarlierWorld(player, reportNumber);
  return isOwn && !isForgotten && !counted.includes(reportNumber);
}

export function countReport(player: Player, reportNumber: number) {
  const { counted } = receivedReports(player);
  counted.push(reportNumber);
  counted.sort((a, b) => a - b);
  counted.splice(0, counted.length - REMEMBERED_REPORTS.counted);
}

export function noteUnacknowledged(player: Player, reportNumber: number) {
  const { unheard } = receivedReports(player);
  unheard.push(reportNumber);
  unheard.splice(0, unheard.length - REMEMBERED_REPORTS.unheard);
}

export const isUnacknowledged = (player: Player, reportNumber: number) =>
  receivedReports(player).unheard.includes(reportNumber);

export const isResentReport = (player: Player) =>
  player.world.reportNumber !== undefined && isUnacknowledged(player, player.world.reportNumber);

/** What the player reports was earned after this time, in ms since 1970. In other requests it is the present. */
export function earnedSince({ world, login, record }: Player) {
  if (world.reportNumber === undefined) return world.now();
  // A client may send nothing but reports for hours.
  const lastHeard = login
    ? Math.max(login.client.reportedUntil ?? 0, world.now() - MAX_OUTAGE_MS)
    : (record.online?.until ?? 0);
  // If the servers were killed, only the time of an earlier session is known.
  return lastHeard >= sessionOf(world.reportNumber) * SECOND_MS ? lastHeard : world.now();
}

/** A later login has closed all fights. */
export function isStaleReport(player: Player) {
  const { reportNumber } = player.world;
  return reportNumber !== undefined && sessionOf(reportNumber) < receivedReports(player).stay;
}
