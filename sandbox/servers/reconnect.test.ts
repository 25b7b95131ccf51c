/*
 * Runs the real client network code against a sandbox in the same process, under fake time, and
 * breaks the connection in various ways. `beforeEach` logs the client in; from then on listeners
 * write sessions, tips and pushed news into `events` in order of arrival, replies go to `echoes`,
 * and the server's handler fills `done`. Tests usually empty `events`, cause a failure, let time
 * pass with `advance` and compare the lists.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { Dispatcher, Scheduler } from "#core";
import { Clock } from "#engine";
import { host, setHost } from "#host";
import { NetWork } from "#net";
import type { Rules } from "./core";
import { type Sandbox, startSandbox } from "./startSandbox";
import { askWeb, schema } from "./testClient";

const MESSAGES = `
Test_Echo 900 { request { text 0 : string } response { text 0 : string } }
Test_News 901 { request { text 0 : string } }
`;

let sandbox: Sandbox;
let net: NetWork;
let events: string[];
let echoes: unknown[];
/** Bodies of the `Test_Echo` requests that the server has handled. */
let done: unknown[];

beforeEach(async () => {
  vi.useFakeTimers({ now: 1_700_000_000_000 });
  for (const method of ["log", "warn", "error"] as const)
    vi.spyOn(console, method).mockImplementation(() => {});
  Dispatcher.clear();
  // The client is a singleton; without this, a test would go on with the connection and counters
  // of the one before.
  NetWork._instance = undefined;
  done = [];
  await openSandbox();
  net = NetWork.getInstance;
  net.NetDesc = { login_nettips2: "lost" };
  net.initSprotoByData(schema + MESSAGES);
  events = [];
  echoes = [];
  const client = { name: "client" };
  Dispatcher.addEventListener("Challenge", (_event, { challenge }) => void login(challenge), client);
  Dispatcher.addEventListener(
    "SwitchConfirm",
    (_event, { handleType }) => events.push(`session ${handleType}`),
    client,
  );
  Dispatcher.addEventListener("login_show_tips", (_event, text) => events.push(text), client);
  Dispatcher.addEventListener("Test_News" as never, (_event, { text }) => events.push(text), client);
  net.connect("sandbox/game", 2301);
  await advance(5);
  // A fresh login is confirmed with 0, a resumed session with 1. The tests below rely on this
  // difference.
  expect(events).toEqual(["session 0"]);
});

afterEach(async () => {
  net.close();
  Scheduler.unscheduleAll();
  await sandbox.close();
  vi.useRealTimers();
  vi.restoreAllMocks();
});

async function openSandbox() {
  // `push` returns the new length, which is never 0, so the handler always answers with the body
  // it got.
  const Echo = { Test_Echo: (_player: unknown, body: object) => done.push(body) && body } as Rules;
  sandbox = await startSandbox({ schema: schema + MESSAGES, rules: { Echo } });
  // Later connections of the client go to this sandbox, which is how a restarted one is found.
  setHost({ ...host, openSocket: sandbox.openSocket });
}

/**
 * Runs for each `Challenge`: the web login yields a token, the token goes into `StartAuth`, and
 * its reply names the player for `DoLogin`.
 */
async function login(challenge: string) {
  const { data } = await askWeb(sandbox, "mvLogin", { platform: "test", uid: "yun" });
  const proof = { eAccount: btoa(`${challenge}yun`), eToken: data.access_token, serverId: 1 };
  net.sendMessage("StartAuth", proof, ({ userDataSeq: [{ playerId }] }) =>
    net.sendMessage("DoLogin", { playerId }),
  );
}

/**
 * Moves timers and the engine's clock together in steps of 50 ms. A started step counts whole:
 * 0.02 seconds give 0.4 steps, so one step of 50 ms.
 */
async function advance(seconds: number) {
  for (let step = 0; step < seconds * 20; step++) {
    await vi.advanceTimersByTimeAsync(50);
    Clock.tick(0.05);
  }
}

function echo(text: string) {
  net.sendMessage("Test_Echo", { text }, (reply) => echoes.push(reply.text));
}

test.each([
  ["the socket is closed", () => sandbox.game.disconnectAll(), ["session 1"]],
  ["the server becomes silent", () => sandbox.game.freeze(), ["session 1"]],
  [
    "the servers can't be reached for 5 seconds",
    () => sandbox.setFaults({ gone: true }, 5000),
    ["session 1"],
  ],
  [
    "the servers can't be reached for 20 seconds",
    () => sandbox.setFaults({ gone: true }, 20_000),
    ["session 1"],
  ],
  ["the servers were restarted", () => sandbox.close().then(openSandbox), ["lost"]],
])("the client copes when %s", async (_case, fail, outcome) => {
  events = [];
  await fail();
  // Longer than the longest outage above, 20 seconds, so there is time left to reconnect.
  await advance(30);
  expect(events).toEqual(outcome);
  // No session was confirmed in this case, so there is none to send an echo on.
  if (outcome[0] === "lost") return;
  echo("still here");
  await advance(1);
  expect(echoes).toEqual(["still here"]);
});

test("after a restart of the servers the player needn't wait for the message", async () => {
  events = [];
  await sandbox.close().then(openSandbox);
  await advance(1);
  expect(events).toEqual(["lost"]);
});

test("a lost reply arrives once, after the reconnect", async () => {
  sandbox.setFaults({ lostReplies: 1 });
  echo("first");
  await advance(5);
  // The server has dropped the reply but the connection is still open, so the client has noticed
  // nothing yet.
  expect(echoes).toEqual([]);
  await advance(10);
  expect(events).toEqual(["session 0", "session 1"]);
  expect(echoes).toEqual(["first"]);
});

test("pushes sent while the connection is lost arrive after the reconnect; earlier ones aren't repeated", async () => {
  events = [];
  const [player] = sandbox.game.allPlayers();
  const pushNews = (text: string) => player.push("Test_News" as never, { text } as never);
  pushNews("before");
  await advance(0.1);
  sandbox.game.freeze();
  pushNews("meanwhile");
  await advance(10);
  // The order matters: "meanwhile" must come after the session is resumed, and "before" must not
  // come a second time.
  expect(events).toEqual(["before", "session 1", "meanwhile"]);
});

test("after two lost connections in a row every packet arrives once, and client and server have the same count", async () => {
  const { game } = sandbox;
  game.disconnectAll();
  await advance(5);
  events = [];
  const [player] = game.allPlayers();
  const pushNews = (text: string) => player.push("Test_News" as never, { text } as never);
  const refused = () => net.sendMessage("Test_Cmd", { type: 1 });
  for (const [before, later] of [
    ["one", "two"],
    ["three", "four"],
  ]) {
    pushNews(before);
    echo(before);
    refused();
    // One step, enough for the first packets to pass before the connection falls silent. The later
    // push is then sent into the silence.
    await advance(0.02);
    game.freeze();
    pushNews(later);
    await advance(8.3);
  }
  game.disconnectAll();
  pushNews("five");
  await advance(0.1);
  // Read before the heartbeat is sent, whose reply tells the server's count. If a packet were lost
  // or counted twice, the two would differ.
  const counted = net.reciveId;
  let numbered = 0;
  net.sendMessage("Heartbeat", { reciveId: counted }, ({ sendId }) => (numbered = sendId));
  await advance(1);
  expect(numbered).toBe(counted);
  const news = events.filter((event) => !event.startsWith("session"));
  // Only the first text of each round was also sent as an echo, hence two echoes for five pushes.
  expect([news, echoes]).toEqual([
    ["one", "two", "three", "four", "five"],
    ["one", "three"],
  ]);
});

test("requests that an old connection delivers after the session was resumed on another are ignored", async () => {
  // Sends and closes that the old socket holds back, in the order in which the client made them.
  const late: (() => void)[] = [];
  net.close();
  const openSocket = () => {
    const socket = sandbox.openSocket();
    const { send, close } = socket;
    socket.send = (data) =>
      isStalled ? void late.push(() => send.call(socket, data)) : send.call(socket, data);
    socket.close = () => void late.push(() => close.call(socket));
    // Only the first socket is wrapped; the reconnect gets an ordinary one.
    setHost({ ...host, openSocket: sandbox.openSocket });
    return socket;
  };
  // The socket's `send` reads this at each call. It stays false during the login, which therefore
  // passes normally.
  let isStalled = false;
  setHost({ ...host, openSocket });
  net.connect("sandbox/game", 2301);
  await advance(5);
  events = [];
  isStalled = true;
  echo("an old wish");
  await advance(14);
  expect(events).toEqual(["session 1"]);
  // The session has moved to the new socket by now, so the old one delivers its request too late.
  for (const deliver of late) deliver();
  await advance(1);
  // `done` is filled by the server's handler, so this proves that the request was never carried
  // out, not just that no reply came.
  expect(done).toEqual([]);
});
