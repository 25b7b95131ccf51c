/*
 * Plays several devices against a sandbox on this machine and checks that one of them can overload
 * it neither in memory nor in time, while the others are still answered. The device is whatever
 * `x-forwarded-for` says, which counts only because the sandbox is started with a proxy name and
 * the requests come from loopback. Most tests use real time and the sandbox made before each of
 * them; the last starts its own with a manual clock, to let a refusal run out.
 */
import { once } from "node:events";
import { mkdirSync, mkdtempSync, writeFileSync } from "node:fs";
import { connect } from "node:net";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { setFlagsFromString } from "node:v8";
import { runInNewContext } from "node:vm";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { WebSocket } from "ws";
import { MINUTE_MS } from "./core";
import { ManualClock } from "./ManualClock";
import { type Sandbox, startSandbox } from "./startSandbox";
import { schema } from "./testClient";

const content = mkdtempSync(join(tmpdir(), "devices-"));
mkdirSync(join(content, "GameAssets"));
/** Larger than the operating system's own send buffers. */
const LARGE = 16_000_000;
writeFileSync(join(content, "GameAssets", "0a1b2c3d.png"), Buffer.alloc(LARGE));
writeFileSync(join(content, "GameAssets", "1b2c3d4e.txt"), "hello");

let sandbox: Sandbox;
beforeEach(async () => {
  vi.spyOn(console, "error").mockReturnValue();
  // Behind a proxy, each test request can claim to come from another device.
  sandbox = await startSandbox({ schema, port: 0, content, names: ["play.example"] });
});
afterEach(async () => {
  await sandbox.close();
  vi.restoreAllMocks();
});

/**
 * A paused socket takes nothing out of the system's buffers, so once these are full, the replies
 * pile up on the server's side. The empty error listener matters: without one, a connection reset
 * by the server would end the test run as an uncaught exception.
 */
function sendWithoutReading(text: string) {
  const { hostname, port } = new URL(sandbox.address);
  const socket = connect({ host: hostname, port: Number(port) }).pause();
  socket.on("error", () => {}).write(text);
  return socket;
}

const pause = (milliseconds: number) => new Promise((resolve) => setTimeout(resolve, milliseconds));

setFlagsFromString("--expose-gc");
/**
 * The flag adds `gc` only to contexts that are created after it was set, hence the new one.
 */
const collectGarbage = runInNewContext("gc");
/**
 * Buffers lie outside the JavaScript heap and are counted in `arrayBuffers`. Collecting first
 * leaves out those that nobody refers to any more.
 */
function bytesHeld() {
  collectGarbage();
  return process.memoryUsage().arrayBuffers;
}

/**
 * Stops before the blank line that ends the headers, so that users can append more of them.
 */
const HEAD = "HTTP/1.1\r\nhost: localhost\r\n";
const FILE = `GET /content/GameAssets/0a1b2c3d.png ${HEAD}\r\n`;
/**
 * Announces 7,000,000 bytes but carries 6,000,000, so the request stays unfinished. Held in full,
 * 20 of these would take 120 MB, well above the 50 MB that the test allows.
 */
const UPLOAD = `POST /v1/client/feedBack?a=b ${HEAD}content-length: 7000000\r\n\r\n${"x".repeat(6_000_000)}`;

test.each([
  ["requests a large file 100 times", 1, FILE.repeat(100)],
  ["requests it on many connections", 30, FILE],
  ["uploads large files", 20, UPLOAD],
])(
  "a client that %s without reading the replies uses little memory, and other clients are served",
  async (_case, connections, text) => {
    const before = bytesHeld();
    const sockets = Array.from({ length: connections }, () => sendWithoutReading(text));
    // Until the requests have been sent, their buffers in this process would be measured, too.
    await vi.waitUntil(() => sockets.every(({ writableLength }) => writableLength === 0), 60_000);
    await pause(700);
    const headers = { "x-forwarded-for": "192.168.1.2" };
    const answer = await fetch(`${sandbox.address}/content/GameAssets/1b2c3d4e.txt`, { headers });
    expect(await answer.text()).toBe("hello");
    // Node frees the test's own buffers some time after they were sent, but what the server still holds stays in
    // memory.
    await vi.waitFor(() => expect(bytesHeld() - before).toBeLessThan(50_000_000), 30_000);
    for (const socket of sockets) socket.destroy();
  },
);

/**
 * Gives undefined for a refused connection, because `once` rejects when the socket emits an error
 * before it opens.
 */
async function openSocketFrom(address: string) {
  const headers = { "x-forwarded-for": address };
  const socket = new WebSocket(`${sandbox.address.replace("http", "ws")}/game`, { headers });
  return once(socket, "open").then(
    () => socket,
    () => undefined,
  );
}

test("a device has at most 20 sockets; its packets are queued behind other devices', and dropped when the socket closes", async () => {
  const sockets = [];
  // One after the other, so that exactly the last two of the 22 exceed the limit of 20.
  for (let count = 0; count < 22; count++) sockets.push(await openSocketFrom("192.168.1.66"));
  const open = sockets.filter((socket) => socket !== undefined);
  expect(open).toHaveLength(20);
  const home = await openSocketFrom("192.168.1.2");

  // So that packets have to wait.
  const accepted = vi.spyOn(sandbox.game, "noteUnreadablePacket").mockImplementation(() => {
    for (const end = performance.now() + 2; performance.now() < end; );
  });
  // 20 sockets with 50 packets make 1000 jobs. Each counts as 500 bytes, in all 500,000, which
  // stays below the 1,000,000 at which the device would be refused instead of queued.
  for (const socket of open) for (let packet = 0; packet < 50; packet++) socket.send(new Uint8Array([1]));
  await pause(50);
  const before = accepted.mock.calls.length;
  // At 2 ms each, hundreds of packets are still waiting here. As devices take turns, this one
  // needn't wait for all of them.
  home!.send(new Uint8Array([1]));
  await once(home!, "message");
  expect(accepted.mock.calls.length - before).toBeLessThan(100);
  const closed = vi.spyOn(sandbox.game, "closed");
  for (const socket of open) socket.terminate();
  await vi.waitUntil(() => closed.mock.calls.length === open.length, 10_000);
  const handled = accepted.mock.calls.length;
  // Of 1000 packets, more than 100 were never handled, and the unchanged count after the pause
  // shows that none of them follows later.
  expect(handled).toBeLessThan(900);
  await pause(100);
  expect(accepted.mock.calls.length).toBe(handled);
  // Closed sockets no longer count towards the 20, and the device wasn't refused for its packets.
  expect(await openSocketFrom("192.168.1.66")).toBeDefined();
});

test("a client that sends requests but doesn't read the replies is disconnected", async () => {
  const socket = (await openSocketFrom("192.168.1.66"))!;
  // Answering all 1000 packets would produce 100 MB. Fewer than 200 calls show that the server
  // gives up long before.
  const answers = vi.spyOn(sandbox.game, "packet").mockReturnValue(new Uint8Array(100_000));
  socket.pause();
  for (let packet = 0; packet < 1000; packet++) socket.send(new Uint8Array([1]));
  const home = (await openSocketFrom("192.168.1.2"))!;
  home.send(new Uint8Array([1]));
  await once(home, "message");
  await pause(100);
  expect(answers.mock.calls.length).toBeLessThan(200);
  // While paused, the client doesn't notice that the connection has ended; it has to read on to
  // get its close event.
  socket.resume();
  await once(socket, "close");
});

/**
 * A chunked body: `form(20, 1)` repeats a chunk of one letter 20 times, and a size of 1400 is
 * written as hexadecimal 578. The head lacks its blank line, because `isServed` still adds the
 * device.
 */
const form = (chunks: number, size: number, path = "/v1/client/feedBack") => ({
  head: `POST ${path} ${HEAD}transfer-encoding: chunked\r\n`,
  body: `${`${size.toString(16)}\r\n${"a".repeat(size)}\r\n`.repeat(chunks)}0\r\n\r\n`,
});
const versions = { head: `GET /v1/client/get_version ${HEAD}`, body: "" };
/** The page never answers, so the form has to wait. */
const formBehindPage = { head: `GET / ${HEAD}\r\n${form(0, 0).head}`, body: form(60_000, 1).body };
/**
 * Each frame has six bytes: the given one, the mask bit with length 0, and a four-byte mask. As
 * latin1, every byte is one character and survives being joined to the head as text.
 */
const socketWith = (frame: number) => ({
  head: `GET /game ${HEAD}upgrade: websocket\r\nconnection: upgrade\r\nsec-websocket-version: 13\r\nsec-websocket-key: ${"a".repeat(22)}==\r\n`,
  body: Buffer.from([frame, 0x80, 0, 0, 0, 0]).toString("latin1").repeat(3000),
});

test.each([
  ["a form one byte at a time", form(60_000, 1), 1],
  ["a form one byte at a time to the page", form(60_000, 1, "/"), 1],
  ["a form one byte at a time while an earlier request waits", formBehindPage, 1],
  ["WebSocket pongs without being asked", socketWith(0x8a), 1],
  ["any number of WebSocket pings", socketWith(0x89), 1],
  ["many requests at once", versions, 100],
])("a device that sends %s is refused for a minute, and others are served", async (_case, attack, times) => {
  const clock = new ManualClock();
  const page = () => () => {};
  const servers = await startSandbox({ schema, clock, port: 0, names: ["play.example"], page });
  const { hostname, port } = new URL(servers.address);
  // True as soon as any part of a reply arrives, false if the connection closes before that. The
  // close that follows a reply changes nothing, since a promise settles only once.
  const isServed = (device: string, { head, body }: typeof versions, count = 1) =>
    new Promise<boolean>((resolve) => {
      const socket = connect(Number(port), hostname);
      socket.on("data", () => {
        resolve(true);
        socket.destroy();
      });
      socket.on("close", () => resolve(false)).on("error", () => {});
      socket.write(`${head}x-forwarded-for: ${device}\r\n\r\n${body}`.repeat(count), "latin1");
    });
  // Ordinary forms must not count as an attack, neither 20 tiny chunks nor 420,000 bytes in 300
  // chunks.
  expect([await isServed("one", form(20, 1)), await isServed("one", form(300, 1400))]).toEqual([true, true]);
  // The result is ignored, because a reply may arrive before the device is refused.
  await isServed("one", attack, times);
  expect([await isServed("one", versions), await isServed("other", versions)]).toEqual([false, true]);
  // Runs the timer with which `refuse` ends the refusal.
  clock.advance(MINUTE_MS);
  expect(await isServed("one", versions)).toBe(true);
  await servers.close();
});
