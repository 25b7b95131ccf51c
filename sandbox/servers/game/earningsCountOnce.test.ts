/*
 * Checks that what a player reports as earned counts exactly once, whatever happens to the
 * connection or the servers in between. Two invented reports stand for the real ones, and their
 * rules count wins and videos in the player's stored state. Tests log in, take `reportStart` from
 * SwitchConfirm, and number their reports from there. They then resend these through a second
 * client that has authenticated but not logged in, and compare the counts. The tests share the
 * variable `sandbox`, which is opened before and closed after each one.
 */
import { afterEach, beforeEach, expect, test } from "vitest";
import { ongoingFights } from "../../features/Battle/ongoingFights";
import {
  DAY_MS,
  ErrorCode,
  earnedSince,
  HOUR_MS,
  type Player,
  type Rules,
  refuse,
  storedState,
} from "../core";
import { ManualClock } from "../ManualClock";
import { type Sandbox, type SandboxOptions, startSandbox } from "../startSandbox";
import { GameClient, schema } from "../testClient";

/**
 * The server collects report names from the `# Report` lines, so Test_StartDuel is deliberately an
 * ordinary request.
 */
const MESSAGES = `${schema}
Test_StartDuel 900 { request {} response {} }
# Report
Test_WinDuel 901 { request {} response {} }
# Report
Test_Video 902 { request {} response {} }
`;

const duels = ongoingFights<object>("Earnings");
const won = storedState("Earnings.won", () => ({ duels: 0, videos: 0 }));

/** Two kinds of reports: a won duel only counts until the next login, a watched video at any time. */
const Earnings = {
  // The login ends a running duel, which is why a win has to be resent before it.
  Login_PlayerDataFinished: (player: Player) => void duels.end(player),
  Test_StartDuel: (player: Player) => void duels.begin(player, () => ({})),
  Test_WinDuel(player: Player) {
    if (!duels.end(player)) refuse("Arena_NotUnderFighting");
    won(player).duels++;
  },
  Test_Video: (player: Player) => void won(player).videos++,
} as Rules;

let sandbox: Sandbox;
/**
 * Replaces the shared `sandbox`, so a test that needs its own clock, state or rules must close the
 * current one first. Values in `more` win over the defaults.
 */
const open = async (more: SandboxOptions = {}) =>
  (sandbox = await startSandbox({
    clock: new ManualClock(),
    schema: MESSAGES,
    rules: { Earnings },
    ...more,
  }));

beforeEach(() => open());
afterEach(() => sandbox.close());

/**
 * The account is the same each time, so a further login kicks a session that is still there.
 */
const enter = () => new GameClient(sandbox, MESSAGES).enter("yun");

/** Without logging in yet. */
async function authenticateAgain() {
  // Stops after StartAuth, so the server treats this client's requests as resent reports.
  const client = new GameClient(sandbox, MESSAGES);
  const reply = await client.authenticate("yun");
  const [{ playerId }] = reply!.body.userDataSeq;
  return { client, playerId };
}

const outcome = () => {
  const [player] = sandbox.game.allPlayers();
  // Copies the counts, so that later reports don't change a result already taken.
  return player.inTransaction(() => ({ ...won(player) }));
};

test("a report counts once, also if it is resent before the next login, repeatedly, or after a restart", async () => {
  const first = await enter();
  const { reportStart } = first.last("SwitchConfirm");
  await first.request("Test_StartDuel");
  await first.request("Test_WinDuel", {}, reportStart + 1);
  // This second duel stays open. If report 1 counted again after the restart, it would use up this
  // duel, and report 2 would be refused.
  await first.request("Test_StartDuel");
  await first.close();

  const state = structuredClone(sandbox.store.state);
  await sandbox.close();
  await open({ state });
  const { client, playerId } = await authenticateAgain();
  const again = await client.request("Test_WinDuel", {}, reportStart + 1);
  expect(again?.error).toBe(ErrorCode.DataError);
  expect((await client.request("Test_WinDuel", {}, reportStart + 2))?.error).toBeUndefined();
  await client.push("DoLogin", { playerId });
  // With a new duel running, both old reports would find something to win if their numbers weren't
  // checked. The total stays at 2, one for each of the first two duels.
  await client.request("Test_StartDuel");
  for (const reportNumber of [reportStart + 1, reportStart + 2])
    await client.request("Test_WinDuel", {}, reportNumber);
  expect(outcome().duels).toBe(2);
});

/**
 * Starts again from `saved`, so whatever happened after that copy is lost, as if the servers had
 * died before saving. It is cloned again to keep the caller's copy unchanged.
 */
async function killServers(saved: SandboxOptions["state"], clock: ManualClock) {
  await sandbox.close();
  clock.advance(5000);
  await open({ clock, state: structuredClone(saved) });
}

test("reports that the servers had answered but not saved when they were killed count once, even if the login before them wasn't saved either", async () => {
  const clock = new ManualClock();
  await sandbox.close();
  await open({ clock });
  await (await enter()).close();
  clock.advance(5000);
  // Taken before the second login, so neither that login nor its `reportStart` is known after the
  // restart.
  const saved = structuredClone(sandbox.store.state);
  const first = await enter();
  const { reportStart } = first.last("SwitchConfirm");
  await first.request("Test_Video", {}, reportStart + 1);
  expect(outcome().videos).toBe(1);
  await killServers(saved, clock);
  expect(outcome().videos).toBe(0);
  const { client } = await authenticateAgain();
  // Sent twice: the first restores the lost video, the second must not add another. The count goes
  // from 1 to 0 with the restart, and back to 1.
  for (const _time of [1, 2]) await client.request("Test_Video", {}, -(reportStart + 1));
  expect(outcome().videos).toBe(1);
  // A negative number marks a report that was already answered. `unheard` contains the report, because the player
  // doesn't see the reply to a report that is resent before the login.
  const [{ features }] = sandbox.store.state.players;
  expect(features["core.words"]).toMatchObject({ unheard: [reportStart + 1] });
});

test("a win in a duel that another login has ended doesn't count for a newer duel, but a watched video still counts", async () => {
  const phone = await enter();
  const { reportStart } = phone.last("SwitchConfirm");
  await phone.request("Test_StartDuel");
  // This login ends the phone's duel, and the next line begins another for the same player. The
  // late win must not be credited to that one.
  const computer = await enter();
  await computer.request("Test_StartDuel");
  const { client } = await authenticateAgain();
  const late = await client.request("Test_WinDuel", {}, reportStart + 1);
  expect(late?.error).toBe(ErrorCode.Arena_NotUnderFighting);
  await client.request("Test_Video", {}, reportStart + 2);
  expect(outcome()).toEqual({ duels: 0, videos: 1 });
  // The computer's own win still counts, which shows that the late report left its duel open.
  await computer.request("Test_WinDuel", {}, computer.last("SwitchConfirm").reportStart + 1);
  expect(outcome().duels).toBe(1);
});

test("a report that is resent while the server hasn't noticed the lost connection isn't dated back to the session before", async () => {
  const clock = new ManualClock();
  let time = 0;
  await sandbox.close();
  // Records the time from which the report's earnings are dated, instead of counting them. The
  // initial 0 would remain if the rule never ran.
  const Late = { Test_Video: (player: Player) => void (time = earnedSince(player)) } as Rules;
  await open({ clock, rules: { Late } });
  await (await enter()).close();
  clock.advance(DAY_MS);
  const phone = await enter();
  const { reportStart } = phone.last("SwitchConfirm");
  clock.advance(HOUR_MS);
  // Not a report, so it proves that nothing earlier is outstanding, and moves `reportedUntil` to
  // this moment. The clock stands still afterwards, so the expected time is that of the heartbeat.
  await phone.request("Heartbeat");
  // The sockets go silent without being closed, so the server still holds the phone's session when
  // the report comes again.
  sandbox.game.freeze();
  const { client } = await authenticateAgain();
  await client.request("Test_Video", {}, reportStart + 1);
  expect(time).toBe(clock.now());
});

test("before login only reports are accepted, and only after authentication; a number makes no report of other requests", async () => {
  const first = await enter();
  const { reportStart } = first.last("SwitchConfirm");
  const startDuel = async (client: GameClient) =>
    (await client.request("Test_StartDuel", {}, reportStart + 1))?.error;
  // Both use the same number. If it made them reports, the second would be refused as a repeat.
  expect([await startDuel(first), await startDuel(first)]).toEqual([undefined, undefined]);
  const stranger = new GameClient(sandbox, MESSAGES);
  expect((await stranger.request("Test_WinDuel", {}, 1))?.error).toBe(ErrorCode.NotPassAuthCheck);
  const { client } = await authenticateAgain();
  // Authenticated this time, but without a number. In the next check there is a number, but the
  // request isn't a report.
  expect((await client.request("Test_WinDuel", {}))?.error).toBe(ErrorCode.NotPassAuthCheck);
  expect(await startDuel(client)).toBe(ErrorCode.NotPassAuthCheck);
  // Far above the numbers the server has given out, so a client can't make up reports of its own.
  const invented = 1e12;
  expect((await client.request("Test_Video", {}, invented))?.error).toBe(ErrorCode.DataError);
});

test("a report from a world that the host has deleted doesn't count in the new world", async () => {
  const clock = new ManualClock();
  const { reportStart } = (await enter()).last("SwitchConfirm");
  await sandbox.close();
  clock.advance(DAY_MS);
  await open({ clock });
  // Several logins give the new world a chance to hand out numbers of its own, which must not make
  // the old one valid.
  for (const _login of [1, 2, 3]) await enter();
  const { client } = await authenticateAgain();
  expect((await client.request("Test_Video", {}, reportStart + 1))?.error).toBe(ErrorCode.DataError);
  expect(outcome().videos).toBe(0);
});

test("only the latest report numbers are remembered, and reports with older numbers are refused", async () => {
  const client = await enter();
  const { reportStart } = client.last("SwitchConfirm");
  const reportVideo = (offset: number) => client.request("Test_Video", {}, reportStart + offset);
  // Sends 498 reports, with offsets 2 to 499, and leaves out 1 on purpose.
  for (let offset = 2; offset < 500; offset++) await reportVideo(offset);
  // None of these may count: 1 is new but older than the remembered numbers, 2 is a repeat from
  // the very beginning, and 499 is a repeat of the latest. So the total stays at 498.
  for (const offset of [1, 2, 499]) await reportVideo(offset);
  expect(outcome().videos).toBe(498);
  const [{ features }] = sandbox.store.state.players;
  // A list of all numbers would grow with every report; this limits what is stored for a player.
  expect(JSON.stringify(features["core.words"]).length).toBeLessThan(6000);
});
