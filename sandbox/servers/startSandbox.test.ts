/*
 * Starts sandboxes inside the test process and checks what they store, send, refuse and report.
 * Without `port`, the tests talk to a sandbox through its own methods, by way of `GameClient` and
 * `askWeb`; with one, they use real HTTP and WebSocket connections. The content folder is shared
 * and filled before the first test, whereas tests of the state file get folders of their own from
 * `newStateFolder`. Where time matters, a `ManualClock` moves only when a test advances it, so a
 * wait for something timed must follow the `advance` that makes it due.
 */
import { spawnSync } from "node:child_process";
import { once } from "node:events";
import {
  existsSync,
  lstatSync,
  mkdirSync,
  mkdtempSync,
  readdirSync,
  readFileSync,
  rmdirSync,
  rmSync,
  symlinkSync,
  writeFileSync,
} from "node:fs";
import { request } from "node:http";
import { networkInterfaces, tmpdir } from "node:os";
import { join } from "node:path";
import { brotliCompressSync } from "node:zlib";
import { afterEach, expect, test, vi } from "vitest";
import { WebSocket } from "ws";
import { builtClient } from "./builtClient";
import { MINUTE_MS } from "./core";
import { ManualClock } from "./ManualClock";
import { SaveTip } from "./notices";
import { OriginCheck } from "./OriginCheck";
import { StartupError } from "./StartupError";
import { type Sandbox, startSandbox } from "./startSandbox";
import { askWeb, GameClient, schema } from "./testClient";

const folder = mkdtempSync(join(tmpdir(), "sandbox-"));
const content = join(folder, "content");
// `recursive` also creates `content` itself, which the later writes to its subfolders need.
mkdirSync(join(content, "lists"), { recursive: true });
writeFileSync(join(content, "lists", "hello.txt"), "hello");
mkdirSync(join(content, "GameAssets"));
// The caching test expects this file to count as unchangeable, unlike those in `lists`.
writeFileSync(join(content, "GameAssets", "0a1b2c3d.txt"), "the same for ever");
/**
 * 26 characters 200 times make 5200 bytes, well above the 1000 from which `sendResponse`
 * compresses.
 */
const LONG = "the same again and again. ".repeat(200);
// Both files hold the same text, so only the type that follows from their names can explain why
// one is compressed and the other isn't.
for (const name of ["1b2c3d4e.skel", "2c3d4e5f.png"]) writeFileSync(join(content, "GameAssets", name), LONG);

// Many tests silence `console.error`. Without this, the silence and the counted calls would carry
// over into the next test.
afterEach(() => vi.restoreAllMocks());

test("players are still there after a restart, and no second sandbox can use their file meanwhile", async () => {
  const state = join(folder, "players", "state.json");
  const clock = new ManualClock();
  const before = await startSandbox({ schema, state, clock });
  await new GameClient(before).enter("yun");
  // Saving waits for the clock, so this second makes it due. Writing then takes real time, hence
  // the wait for the file.
  clock.advance(1000);
  await vi.waitUntil(() => existsSync(state));
  // The state file as it remains if the sandbox is killed at this moment.
  const stored = JSON.parse(readFileSync(state, "utf8"));
  expect(stored.players).toHaveLength(1);
  // This must come before `before.close()`, because the refusal depends on the first sandbox still
  // holding the file.
  await expect(startSandbox({ schema, state })).rejects.toThrow("Another sandbox");
  await before.close();

  // `spawnSync` returns only when the process has ended, so the lock names a process that no
  // longer runs and mustn't block the start.
  writeFileSync(`${state}.lock`, `${spawnSync("true").pid}`); // Of a sandbox that was killed.
  // `JSON.stringify` omits fields that are undefined, so the file has no `orders` at all. It also
  // replaces what `close` wrote with the earlier snapshot, as if the first sandbox had never
  // stopped properly.
  writeFileSync(state, JSON.stringify({ ...stored, orders: undefined })); // Older versions stored no orders.
  const after = await startSandbox({ schema, state });
  expect((await new GameClient(after).authenticate("yun"))!.body.isNew).toBe(false);
  await after.close();
});

test("while the sandbox stops, it accepts nothing that it can't save any more", async () => {
  const sandbox = await startSandbox({ schema });
  // Not awaited yet: the request below has to arrive while the sandbox is stopping.
  const stopped = sandbox.close();
  await expect(askWeb(sandbox, "feedBack", { username: "yun", title: "t", content: "c" })).rejects.toThrow(
    "gone",
  );
  await stopped;
});

/**
 * A new folder for each call lets tests compare the complete list of files that a sandbox leaves
 * there.
 */
const newStateFolder = () => {
  const stateFolder = mkdtempSync(join(folder, "place-"));
  return { stateFolder, state: join(stateFolder, "state.json") };
};

// In this order: JSON that is cut off, players that aren't an array, no players at all, players in
// another place under a version number, and valid JSON that isn't an object.
test.each(['{"players":[', '{"players":{}}', '{"secret":5}', '{"version":2,"world":{"players":[]}}', "null"])(
  "a broken state file %s is kept under another name each time, and a new world starts",
  async (text) => {
    vi.spyOn(console, "error").mockImplementation(() => {});
    const { stateFolder, state } = newStateFolder();
    // The second round overwrites the good file that the first one saved. It shows that the next
    // broken file gets the name `.broken2` instead of replacing `.broken`.
    for (const _time of [1, 2]) {
      writeFileSync(state, text);
      const sandbox = await startSandbox({ schema, state });
      expect((await new GameClient(sandbox).authenticate("yun"))!.body.isNew).toBe(true);
      await sandbox.close();
    }
    // The full list also shows that no lock file remains after `close`.
    expect(readdirSync(stateFolder).sort()).toEqual([
      "state.json",
      "state.json.broken",
      "state.json.broken2",
    ]);
  },
);

test("an incomplete record costs only that player, and its id isn't used again", async () => {
  const log = vi.spyOn(console, "error").mockImplementation(() => {});
  const { stateFolder, state } = newStateFolder();
  // Logs in and gives the id of the player's first character, and whether the server had to create
  // the player.
  const idOf = async (name: string, sandbox: Sandbox) => {
    const { userDataSeq, isNew } = (await new GameClient(sandbox).authenticate(name))!.body;
    return [userDataSeq[0].playerId, isNew];
  };
  const before = await startSandbox({ schema, state, clock: new ManualClock() });
  const ids = [await idOf("yun", before), await idOf("mo", before)].map(([id]) => id);
  await before.close();
  const stored = JSON.parse(readFileSync(state, "utf8"));
  // Players are stored in the order of their first login, so this is yun's record; mo's stays
  // complete.
  delete stored.players[0].features;
  writeFileSync(state, JSON.stringify(stored));
  const after = await startSandbox({ schema, state });
  expect(await idOf("mo", after)).toEqual([ids[1], false]);
  const [again, isNew] = await idOf("yun", after);
  // Yun gets an id that neither player had, counts as new, and the loss is logged exactly once.
  // Reusing the old id could mix the new player up with data that still refers to the lost one.
  expect([ids.includes(again), isNew, log.mock.calls.length]).toEqual([false, true, 1]);
  await after.close();
  // The copy holds the whole file, including the incomplete record, so nothing of it is lost when
  // the sandbox saves without that record.
  expect(JSON.parse(readFileSync(join(stateFolder, "state.json.broken"), "utf8"))).toEqual(stored);
});

test("if the system refuses access to the state file, the sandbox doesn't start and changes nothing", async () => {
  const { stateFolder, state } = newStateFolder();
  mkdirSync(state); // Reading a folder fails, as for another user's file.
  await expect(startSandbox({ schema, state })).rejects.toThrow(StartupError);
  // Neither a lock nor a `.broken` copy may remain: a file that can't be read isn't the same as
  // one with broken content, and renaming it would hide intact progress.
  expect(readdirSync(stateFolder)).toEqual(["state.json"]);
});

test("players are told once when progress can't be saved and once when it can again; otherwise the error at the end says what is lost", async () => {
  const log = vi.spyOn(console, "error").mockImplementation(() => {});
  const { state } = newStateFolder();
  const clock = new ManualClock();
  const sandbox = await startSandbox({ schema, state, clock });
  const client = await new GameClient(sandbox).enter("yun");
  const shownTips = () =>
    client.pushes.filter(({ name }) => name === "Player_TipsNotify").map(({ body }) => body.code);
  mkdirSync(`${state}.new`); // Makes saving fail, as a full disk would.
  // Sixty saves are scheduled while saving is impossible, yet the expectations below allow one tip
  // and one logged error. A message for each attempt would flood players and log.
  for (let second = 0; second < 60; second++) {
    sandbox.store.scheduleSave();
    clock.advance(1000);
    await vi.waitUntil(() => !sandbox.store.canSave);
  }
  await client.settle();
  const report = { username: "yun", title: "t", content: "c" };
  // Requests that would store something are refused with a reason that players can read, instead
  // of being accepted and lost.
  expect(await askWeb(sandbox, "feedBack", report)).toMatchObject({ reason: "暂时无法保存，请稍后再试" });
  expect([shownTips(), log.mock.calls.length]).toEqual([[SaveTip.Fails], 1]);
  // Mo wasn't there when saving began to fail, so the tip must also reach players who enter later.
  expect((await new GameClient(sandbox).enter("mo")).last("Player_TipsNotify")).toBeDefined();

  rmdirSync(`${state}.new`);
  // Each poll moves the clock on by ten seconds until a retry succeeds, so the test doesn't depend
  // on how long the sandbox waits between retries.
  await vi.waitUntil(() => {
    clock.advance(10_000);
    return sandbox.store.canSave;
  });
  await client.settle();
  expect(shownTips()).toEqual([SaveTip.Fails, SaveTip.Works]);

  // Simulates a folder that has become read-only, so that the sandbox can't delete its lock file either.
  rmSync(`${state}.lock`);
  // The last save may or may not have left this file. `force` accepts both, and the name must be
  // free for `mkdirSync`.
  rmSync(`${state}.new`, { force: true });
  // Folders now occupy both names: the one blocks the last save, the other can't be deleted as a
  // file.
  for (const file of [`${state}.new`, `${state}.lock`]) mkdirSync(file);
  await expect(sandbox.close()).rejects.toThrow("All progress since 2024-0");
});

test("a symbolic link to the state file is kept, and a lock whose process id now belongs to another process is ignored", async () => {
  const { stateFolder, state } = newStateFolder();
  const real = join(stateFolder, "elsewhere.json");
  // The link's target doesn't exist yet, so the sandbox has to create it there.
  symlinkSync(real, state);
  // The lock belongs beside the real file, not beside the link. The parent of this process is
  // certainly running, so a check for a living process alone would refuse the start.
  writeFileSync(`${real}.lock`, `${process.ppid} 1`);
  await (await startSandbox({ schema, state })).close();
  // `lstatSync` looks at the link itself, where `statSync` would follow it. A save that replaced
  // the link with a file would fail here, even if its content were right.
  expect([lstatSync(state).isSymbolicLink(), JSON.parse(readFileSync(real, "utf8")).players]).toEqual([
    true,
    [],
  ]);
});

test("simulated faults can be set and end after their time", async () => {
  const clock = new ManualClock();
  const sandbox = await startSandbox({ schema, clock, faults: { failing: true }, content });
  const address = `${sandbox.address}/content/lists/hello.txt`;
  const status = async () => (await sandbox.request({ address })).status;
  // With `failing`, the third request gets the error and the fourth works again.
  expect([await status(), await status(), await status(), await status()]).toEqual([200, 200, 503, 200]);

  // `failing=0` ends the first fault, so that its errors don't mix with the effect of `gone`.
  // `for` is in seconds: the 20 here end with the 20,000 ms by which the clock advances below.
  await sandbox.request({ address: `${sandbox.address}/sandbox/faults?failing=0&gone=1&for=20` });
  await expect(status()).rejects.toThrow();
  const client = new GameClient(sandbox);
  await client.settle();
  expect(client.isClosed).toBe(true);
  clock.advance(20_000);
  expect(await status()).toBe(200);

  sandbox.setFaults({ slow: 3000 });
  // Both requests must start before the clock moves, and neither can be awaited yet, since nothing
  // else moves it. After 1000 ms the first gives up; after 2000 more, the delay of 3000 is over
  // and the second gets its answer within its 5000.
  const impatient = sandbox.request({ address, timeout: 1000 });
  const patient = sandbox.request({ address, timeout: 5000 });
  clock.advance(1000);
  await expect(impatient).rejects.toMatchObject({ name: "TimeoutError" });
  clock.advance(2000);
  expect((await patient).status).toBe(200);
});

test("browsers reach page, content, backend and game server on one port", async () => {
  vi.spyOn(console, "error").mockImplementation(() => {});
  const page = () => (_request: unknown, response: { end(text: string): void }) => response.end("the client");
  const sandbox = await startSandbox({ schema, port: 0, content, page });
  // Asks for the port that the first sandbox already uses and must get another one instead of
  // failing.
  const neighbour = await startSandbox({ schema, port: Number(new URL(sandbox.address).port) });
  expect(neighbour.address).not.toBe(sandbox.address);
  await neighbour.close();

  const text = async (path: string) => (await fetch(sandbox.address + path)).text();
  expect(await text("/")).toBe("the client");
  expect(await text("/content/lists/hello.txt")).toBe("hello");
  // `fetch` would resolve a plain `../` before sending, but leaves `..%2f` as it is. Decoded, the
  // path leads out of the content folder to the state file that the first test has left, so the
  // reply can't merely mean that nothing is there.
  expect(await text("/content/..%2fplayers%2fstate.json")).toBe("no such file");

  const caching = async (path: string) =>
    (await fetch(`${sandbox.address}/content/${path}`)).headers.get("cache-control");
  expect(await caching("lists/hello.txt")).toBe("no-cache");
  expect(await caching("GameAssets/0a1b2c3d.txt")).toContain("immutable");

  const socket = new WebSocket(`${sandbox.address.replace("http", "ws")}/game:2301`);
  // The listener is added before the socket opens, so that the answer can't arrive unnoticed.
  const answer = new Promise<Buffer>((resolve) => socket.on("message", resolve));
  socket.on("open", () => socket.send(new Uint8Array([1])));
  expect((await answer).length).toBeGreaterThan(4);
  // Listens before the cut is requested; the event could otherwise be over by the time of the
  // `await`.
  const closed = new Promise((resolve) => socket.on("close", resolve));
  await text("/sandbox/faults?cut=1");
  await closed;

  sandbox.setFaults({ gone: true });
  // `fetch` rejects only if it gets no response. An error status would resolve and fail this
  // expectation.
  await expect(text("/content/lists/hello.txt")).rejects.toThrow("fetch failed");
  await sandbox.close();
});

test("files are compressed, except images, and only sent if the browser's copy is outdated", async () => {
  const sandbox = await startSandbox({ schema, port: 0, content });
  const get = (path: string, headers = {}) => fetch(`${sandbox.address}/content/${path}`, { headers });
  // What the browser accepts, and what it should get. Brotli wins in the first row although it is
  // named last, since the server's order of preference counts.
  for (const [known, used] of [
    ["gzip, deflate, br", "br"],
    ["gzip", "gzip"],
    ["identity", null],
  ]) {
    const answer = await get("GameAssets/1b2c3d4e.skel", { "accept-encoding": known });
    // `fetch` unpacks the body but keeps the header, so one answer shows both the encoding used
    // and that the text survived it.
    expect([answer.headers.get("content-encoding"), await answer.text()]).toEqual([used, LONG]);
  }

  const picture = await get("GameAssets/2c3d4e5f.png", { "accept-encoding": "br" });
  expect(picture.headers.get("content-encoding")).toBeNull();

  const list = join(content, "lists", "news.txt");
  writeFileSync(list, "old");
  const mine = { "if-none-match": (await get("lists/news.txt")).headers.get("etag") };
  expect((await get("lists/news.txt", mine)).status).toBe(304);
  // The new text is as long as the old one, so a tag made from the length alone would wrongly lead
  // to another 304.
  writeFileSync(list, "new");
  expect(await (await get("lists/news.txt", mine)).text()).toBe("new");
  await sandbox.close();
});

test("running servers go on with the client and the content that they have loaded, whatever is built meanwhile", async () => {
  const [client, list] = [
    mkdtempSync(join(folder, "client-")),
    join(content, "lists", "server_res_list.bin"),
  ];
  const build = (text: string) => {
    mkdirSync(join(client, "assets"), { recursive: true });
    writeFileSync(join(client, "index.html"), text);
    writeFileSync(join(client, "assets", "main.js"), LONG);
    // Deliberately not the compressed form of `main.js`: the different text reveals which of the
    // two files an answer came from.
    writeFileSync(join(client, "assets", "main.js.br"), brotliCompressSync(`${text}, packed beforehand`));
    writeFileSync(list, text);
  };
  build("old");
  const sandbox = await startSandbox({ schema, port: 0, content, page: builtClient(client) });
  // Overwrites page and list after the start, and the next line even removes the assets. Answers
  // read from the disk at the time of the request would be new or missing.
  build("new");
  rmSync(join(client, "assets"), { recursive: true });
  const headers = { "accept-encoding": "br" };
  const text = async (path: string) => (await fetch(sandbox.address + path, { headers })).text();
  const paths = ["/", "/index.html?a=b", "/assets/main.js", "/content/lists/server_res_list.bin"];
  expect(await Promise.all(paths.map(text))).toEqual(["old", "old", "old, packed beforehand", "old"]);
  await sandbox.close();
  // The list lies in the shared content folder, where later tests would find it.
  rmSync(list);
});

test.each([
  ["1.2.3.4", "isn't an address of this machine"],
  ["nowhere.invalid", "There is no host named nowhere.invalid"],
])("the host %s, at which the servers can't listen, ends the start with advice", async (host, advice) => {
  // One start serves both expectations, since a rejected promise can be awaited repeatedly.
  const start = startSandbox({ schema, port: 0, host });
  await expect(start).rejects.toThrow(StartupError);
  await expect(start).rejects.toThrow(advice);
});

const hasIPv6 = Object.values(networkInterfaces()).some((card) =>
  card?.some(({ address }) => address === "::1"),
);

test.skipIf(!hasIPv6).each([
  ["0.0.0.0", "::1"],
  ["::1", "0.0.0.0"],
])(
  "while a game runs at %s, another one at %s takes the next port, because browsers may find either at localhost",
  async (firstHost, secondHost) => {
    // The part after the last colon is the port even in an IPv6 address, which contains colons
    // itself.
    const portOf = ({ address }: Sandbox) => Number(address.split(":").at(-1));
    const first = await startSandbox({ schema, port: 0, host: firstHost });
    const second = await startSandbox({ schema, port: portOf(first), host: secondHost });
    expect(portOf(second)).toBeGreaterThan(portOf(first));
    await second.close();
    await first.close();
  },
);

test("if the last port is taken, the start ends with advice", async () => {
  // No port is higher than 65,535, so the search for the next free one has nowhere to go.
  const first = await startSandbox({ schema, port: 65_535 });
  await expect(startSandbox({ schema, port: 65_535 })).rejects.toThrow("Set PORT to a lower one");
  await first.close();
});

test("a request for an image that isn't drawn yet waits for it, and the browser doesn't cache the image", async () => {
  // Gets the path within the content folder and writes the file only when asked, so the answer
  // below proves that the request waited for it.
  const draw = async (file: string) => {
    mkdirSync(join(content, "GameAssets/later"), { recursive: true });
    if (file.includes("later")) writeFileSync(join(content, file), "just drawn");
  };
  const sandbox = await startSandbox({ schema, port: 0, content, draw });
  const answer = await fetch(`${sandbox.address}/content/GameAssets/later/peak.txt`);
  expect([await answer.text(), answer.headers.get("cache-control")]).toEqual(["just drawn", "no-cache"]);
  await sandbox.close();
});

test("behind a proxy only the configured names work, and a page under any other name says why", async () => {
  const names = ["play.example"];
  const sandbox = await startSandbox({ schema, port: 0, content, names });
  const ask = (headers: Record<string, string>) =>
    new Promise<string>((resolve, reject) => {
      request(`${sandbox.address}/content/lists/hello.txt`, { headers }, (reply) => {
        let text = "";
        reply.on("data", (part) => (text += part)).on("end", () => resolve(text));
      })
        .on("error", reject)
        .end();
    });
  expect(await ask({ host: "play.example", origin: "https://play.example" })).toBe("hello");
  // Without a given host, Node sends the address to which it connects, as a proxy does that
  // replaces the header. The configured name then appears only in `origin`.
  expect(await ask({ origin: "https://play.example" })).toBe("hello");
  expect(await ask({ host: "other.example" })).toContain("add it to NAMES");
  // A script element can't show a plain text reply, so the explanation comes as code that writes
  // it into the page.
  expect(await ask({ origin: "https://other.example", "sec-fetch-dest": "script" })).toContain("textContent");
  await sandbox.close();
});

test("behind a proxy that replaces the host header, the page still gets addresses that lead to the proxy", async () => {
  const sandbox = await startSandbox({ schema, port: 0, names: ["play.example"] });
  const addressesFor = async (headers: Record<string, string>) => {
    // Stands in for the sandbox's own `request`, so that `askWeb` works unchanged but its requests
    // go through the network with the given headers.
    const request: Sandbox["request"] = async ({ address, method, body }) => {
      const answer = await fetch(address, { method, body: body as string, headers });
      return { status: answer.status, body: new Uint8Array(await answer.arrayBuffer()) };
    };
    const client = { ...sandbox, request };
    const { resUrl } = (await askWeb(client, "get_version", { platform: "test" })).data;
    const { ip } = (await askWeb(client, "get_recommend_server")).data.serverInfo;
    return [resUrl, ip];
  };
  // The scheme and port 8443 can only come from the header: `names` has neither, and the sandbox
  // listens elsewhere.
  const there = ["https://play.example:8443/content/lists/1/", "play.example:8443/game"];
  expect(await addressesFor({ origin: "https://play.example:8443" })).toEqual(there);
  expect(await addressesFor({ referer: "https://play.example:8443/?a=b" })).toEqual(there);
  const here = [`${sandbox.address}/content/lists/1/`, `${new URL(sandbox.address).host}/game`];
  // A name that isn't configured is ignored, and the page gets the sandbox's own address.
  expect(await addressesFor({ referer: "https://other.example/" })).toEqual(here);
  expect(await addressesFor({})).toEqual(here);
  await sandbox.close();
});

interface RequestOptions {
  /** IP address of this machine to which the test connects. */
  at?: string;
  method?: string;
  body?: Buffer;
}

/** Requests a path exactly as it is written; `fetch` would normalize it. */
async function statusOf(
  { address }: Sandbox,
  path: string,
  headers = {},
  { at, method, body }: RequestOptions = {},
) {
  const { hostname, port } = new URL(address);
  // `at` changes only where the connection goes, not the `host` header, so tests can let the two
  // contradict each other.
  const asked = request({ host: at ?? hostname, port, path, method, headers }).end(body);
  const [reply] = await once(asked, "response");
  // `resume` discards the body; unread, it would keep the connection busy.
  return reply.resume().statusCode;
}

/**
 * The first IPv4 address under which other devices could reach this machine, or undefined without
 * a network, in which case the test below is skipped.
 */
const outside = Object.values(networkInterfaces())
  .flatMap((addresses) => addresses ?? [])
  .find(({ family, internal }) => family === "IPv4" && !internal)?.address;
const inside = "127.0.0.1";
/**
 * Even where it is accepted, this changes nothing, so the status alone matters.
 */
const FAULTS = "/sandbox/faults?slow=0";

test.skipIf(!outside)(
  "only requests from this machine may set faults and change the world, whatever host name others use",
  async () => {
    const sandbox = await startSandbox({ schema, port: 0, host: "0.0.0.0" });
    for (const host of ["localhost", inside, "[::1]", outside])
      expect(await statusOf(sandbox, FAULTS, { host }, { at: outside }), host).toBe(403);
    expect(await statusOf(sandbox, FAULTS, { host: "localhost" }, { at: inside })).toBe(200);
    // The connection is local, but the header says that it was passed on for another device, and
    // that decides.
    const forwarded = { host: "localhost", "x-forwarded-for": "192.168.1.2" };
    expect(await statusOf(sandbox, FAULTS, forwarded, { at: inside })).toBe(403);

    const accept = vi.spyOn(sandbox.game, "accept");
    for (const at of [outside, inside]) {
      const address = `ws://${at}:${new URL(sandbox.address).port}/game`;
      // Waiting for each connection keeps the calls of `accept` in the order of the loop, on which
      // the comparison below relies.
      await once(new WebSocket(address, { headers: { host: "localhost" } }), "open");
    }
    expect(accept.mock.calls.map(([{ sender }]) => sender.isOnServerMachine)).toEqual([false, true]);
    await sandbox.close();
  },
);

test("behind a proxy no request counts as the host's, and each device keeps its own address", async () => {
  const sandbox = await startSandbox({ schema, port: 0, names: ["play.example"] });
  expect(await statusOf(sandbox, FAULTS)).toBe(403);
  // Set on the prototype because the sandbox creates its own instance, and only after the first
  // request, so that the first result belongs to the next one.
  const senderOf = vi.spyOn(OriginCheck.prototype, "senderOf");
  await statusOf(sandbox, "/v1/client/get_version", { "x-forwarded-for": "made.up, 192.168.1.2" });
  // The last entry counts, as it is the one that the nearest proxy adds; those before it may come
  // from the client.
  expect(senderOf.mock.results[0].value.address).toBe("192.168.1.2");
  await sandbox.close();
});

test("actions that change something need POST, or a request from the game's own page", async () => {
  const sandbox = await startSandbox({ schema, port: 0 });
  // The sandbox's address in the local network, without https. For such addresses, browsers don't send
  // `sec-fetch-site`.
  const host = "192.168.1.2:4080";
  const own = { host, referer: `http://${host}/` };
  const status = (action: string, headers: object, method?: string) =>
    statusOf(sandbox, `/v1/client/${action}?title=a`, headers, { method });
  for (const action of ["feedBack", "feedBackUpdate", "mvOrder"]) {
    expect(await status(action, own), action).toBe(200);
    // Without a referer nothing shows that the request comes from the game's page. HEAD is treated
    // like GET, not like POST.
    expect(await status(action, { host }), action).toBe(403);
    expect(await status(action, { host }, "HEAD"), action).toBe(403);
  }
  // For this action even the game's own page needs POST, and with POST no referer is needed.
  expect(await status("activation", own)).toBe(403);
  expect(await status("activation", { host }, "POST")).toBe(200);
  await sandbox.close();
});

test("requests of other sites, oversized requests and broken connections are refused, and the sandbox keeps running", async () => {
  const log = vi.spyOn(console, "error").mockImplementation(() => {});
  const sandbox = await startSandbox({ schema, port: 0, content });
  const { port } = new URL(sandbox.address);
  const status = (path: string, headers = {}, options?: RequestOptions) =>
    statusOf(sandbox, path, headers, options);
  const origin = "http://elsewhere.example";
  // In the last case host and origin agree with each other, so comparing the two isn't enough: the
  // host must also be one that the sandbox accepts.
  const fromElsewhere = [
    { origin },
    { origin: "null" },
    { referer: `${origin}/page` },
    { "sec-fetch-site": "cross-site" },
    { host: "elsewhere.example", origin },
  ];
  // URL parsers read the backslash as a slash, which makes the second path the same as the first.
  // `statusOf` sends it unchanged, so a check of the raw text would miss it.
  for (const path of ["/sandbox/faults?gone=1", "/.\\sandbox/faults?gone=1", "/v1/client/feedBack?title=a"])
    for (const headers of fromElsewhere)
      expect(await status(path, headers), `${path} ${JSON.stringify(headers)}`).toBe(403);
  // Other devices in the network may log in to the sandbox, but not simulate network problems.
  expect(await status("/sandbox/faults?gone=1", { host: "192.168.1.2" })).toBe(403);
  expect(await status("/v1/client/get_version", { host: "192.168.1.2" })).toBe(200);

  const open = (path: string, from?: string) =>
    new Promise<WebSocket | undefined>((resolve) => {
      // A refused connection gives undefined instead of rejecting, so that the expectations can
      // treat it as a plain result.
      const socket = new WebSocket(`ws://localhost:${port}${path}`, { origin: from });
      socket.on("open", () => resolve(socket)).on("error", () => resolve(undefined));
    });
  expect(await open("/game", origin)).toBeUndefined();
  expect(await open("/other")).toBeUndefined();
  const socket = await open("/game", sandbox.address);
  for (let packet = 0; packet < 100; packet++) socket!.send(new Uint8Array([0xff, 9, 1]));
  // All hundred packets must be counted on one connection, so none of them ends it, while the log
  // gets fewer than ten lines.
  await vi.waitUntil(() => sandbox.game.unreadablePackets === 100, { timeout: 10_000 });
  expect(log.mock.calls.length).toBeLessThan(10);

  expect(await status("/v1/client/feedBack", {}, { method: "POST", body: Buffer.alloc(21_000_000) })).toBe(
    413,
  );
  // After all these refusals, the same sandbox still serves its own page's requests.
  expect(await status("/content/lists/hello.txt", { origin: sandbox.address })).toBe(200);
  await sandbox.close();
});

async function openGameSocket({ address }: Sandbox) {
  const socket = new WebSocket(`${address.replace("http", "ws")}/game`);
  await once(socket, "open");
  return socket;
}

test("a client that sends a thousand packets at once is served after all others", async () => {
  vi.spyOn(console, "error").mockReturnValue();
  const sandbox = await startSandbox({ schema, port: 0 });
  const [greedy, modest] = [await openGameSocket(sandbox), await openGameSocket(sandbox)];
  // The thousand packets are sent before the single one, so if packets were handled in order of
  // arrival, the modest client would wait for all of them.
  for (let packet = 0; packet < 1000; packet++) greedy.send(new Uint8Array([1]));
  modest.send(new Uint8Array([1]));
  await once(modest, "message");
  // When the modest client has its answer, more than half of the greedy one's packets must still
  // be waiting.
  expect(sandbox.game.unreadablePackets).toBeLessThan(500);
  await sandbox.close();
});

test("a silent connection is closed; one that sends a packet every minute stays open", async () => {
  vi.spyOn(console, "error").mockImplementation(() => {});
  const clock = new ManualClock();
  const sandbox = await startSandbox({ schema, port: 0, clock });
  const [silent, hidden] = [await openGameSocket(sandbox), await openGameSocket(sandbox)];
  const hungUp = once(silent, "close");
  for (let minute = 0; minute < 5; minute++) {
    hidden.send(new Uint8Array([1]));
    // The answer proves that the packet has arrived before the minute passes. Otherwise the clock
    // could run ahead of the network and the active connection would look silent too.
    await once(hidden, "message");
    clock.advance(MINUTE_MS);
  }
  await hungUp;
  expect(hidden.readyState).toBe(WebSocket.OPEN);
  await sandbox.close();
});
