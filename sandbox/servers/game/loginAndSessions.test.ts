/*
 * Checks how connections, accounts and sessions belong together, by letting scripted clients talk
 * to a complete sandbox. A client first authenticates an account, then enters with a player and is
 * given a session by SwitchConfirm; the handle and secret in that push let a later connection
 * resume the session through ConnectHost. beforeEach replaces the sandbox and its clock for each
 * test, so no players or limits carry over. Time passes for the server when a test advances the
 * clock, which makes expiry and daily limits testable without waiting.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { ErrorCode } from "../../../src/GamePackage/Configs/GameDefType/ErrorCode";
import { Sproto } from "../../../src/NetPackage/Net/sproto";
import { pack, unpack } from "../../../src/NetPackage/Net/zeroPacking";
import { HOUR_MS, MINUTE_MS } from "../core";
import { LocalSocket } from "../LocalSocket";
import { ManualClock } from "../ManualClock";
import { type Sandbox, startSandbox } from "../startSandbox";
import { GameClient, schema } from "../testClient";
import { issueToken, type TokenKind } from "../tokens";

let sandbox: Sandbox;
let clock: ManualClock;

beforeEach(async () => {
  clock = new ManualClock();
  sandbox = await startSandbox({ clock, schema, clientVersion: 1 });
});
afterEach(() => {
  // Spies are removed before the sandbox closes, so that closing runs with the real methods. The
  // returned promise makes the test runner wait for it.
  vi.restoreAllMocks();
  return sandbox.close();
});

/**
 * The age is in milliseconds and is taken off the sandbox's current time; 25 * HOUR_MS gives a
 * login token that has expired.
 */
const tokenFor = (kind: TokenKind, age = 0) =>
  issueToken(kind, "yun", sandbox.store.state.secret, clock.now() - age);
const names = ({ pushes }: GameClient) => pushes.map(({ name }) => name);

test("an account with a valid token can log in, and gets the same player the next time", async () => {
  const first = await new GameClient(sandbox).enter("yun");
  // Compares the order in which the names first appear and ignores repetitions as well as anything
  // after the eighth name.
  expect([...new Set(names(first))].slice(0, 8)).toEqual([
    "Challenge",
    "SwitchConfirm",
    "Login_PlayerData",
    "Role_UpdateAttr",
    "Bag_PostBagInfos",
    "Bag_PostFinish",
    "Login_PlayerDataEx",
    "Login_PlayerDataFinished",
  ]);
  const { playerId } = first.last("Login_PlayerData").baseData;
  await first.close();

  // Authenticating is enough here, since the reply already lists the account's players.
  const again = await new GameClient(sandbox).authenticate("yun");
  expect(again!.body).toMatchObject({ isNew: false, userDataSeq: [{ playerId }] });
});

// The second column holds what differs from a valid login, or a function that makes the token once
// the test runs, because the sandbox and its secret don't exist yet when this table is evaluated.
test.each([
  ["without the backend's token", { eToken: undefined }, "LoginAuthError"],
  ["with an expired token", () => tokenFor("login", 25 * HOUR_MS), "LoginAuthError"],
  ["with the platform's token", () => tokenFor("platform"), "LoginAuthError"],
  ["with a made-up token", { eToken: "eXVu.9999999999999.x" }, "LoginAuthError"],
  ["in another account's name", { eAccount: "c29tZWJvZHk=" }, "LoginAuthError"],
  ["with another version of the client's scripts", { version: 7 }, "ClientVerError"],
  ["to a server that doesn't exist", { serverId: 777 }, "ServerDoesNotExist"],
  ["with a character of a server that wasn't merged into this one", { regServerId: 5 }, "ServerDoesNotExist"],
  ["during maintenance", { serverId: 7 }, "ServerNotStart"],
  ["to a full server, without a character there", { serverId: 4 }, "RegisterLimitCount"],
] as const)("login is refused %s", async (_case, changes, error) => {
  const given = typeof changes === "function" ? { eToken: changes() } : changes;
  // The given fields override those of a valid login for "yun", so each row fails for its own
  // reason.
  const reply = await new GameClient(sandbox).authenticate("yun", given);
  expect(reply!.error).toBe(ErrorCode[error]);
  if (error === "ClientVerError") expect(reply!.detail).toBe("7,1");
});

test("a page with an older protocol version, or none, is told to reload", async () => {
  const strict = await startSandbox({ schema, checksProtocol: true });
  // The version is read from the running server, so the test stays valid when the messages change.
  const { version } = strict.game.codec;
  // The detail gives the page's version and then the server's, with "?" if the page sent none.
  // With equal versions there is no detail.
  for (const [protocol, detail] of [
    ["0a1b2c3d", `0a1b2c3d,${version}`],
    [undefined, `?,${version}`],
    [version, undefined],
  ])
    expect((await new GameClient(strict).authenticate("yun", { protocol }))!.detail).toBe(detail);
  await strict.close();
});

test("others can see a character from its first login on, also after a restart", async () => {
  await new GameClient(sandbox).authenticate("mo");
  await new GameClient(sandbox).enter("yun");
  // The first list is for the first server, the second for the league. Bots are left out because
  // they have no account to compare.
  const visibleAccounts = ({ game }: Sandbox) => {
    const [server] = game.world.servers;
    return [server, game.world.league].map(({ players }) =>
      players.filter(({ isBot }) => !isBot).map(({ record }) => record.account),
    );
  };
  expect(visibleAccounts(sandbox)).toEqual([["yun"], ["yun"]]);
  const next = await startSandbox({ clock, schema, clientVersion: 1, state: sandbox.store.state });
  expect(visibleAccounts(next)).toEqual([["yun"], ["yun"]]);
  // Until now "mo" had only authenticated, which is why both lists lacked it even after the
  // restart.
  await new GameClient(next).enter("mo");
  expect(visibleAccounts(next)).toEqual([
    ["yun", "mo"],
    ["yun", "mo"],
  ]);
  await next.close();
});

test("an account can't enter with another account's player", async () => {
  const owner = await new GameClient(sandbox).enter("yun");
  const thief = new GameClient(sandbox);
  // Without this login the DoLogin below could be refused for lack of authentication, and the test
  // would prove nothing about the player's owner.
  await thief.authenticate("mo");
  await thief.push("DoLogin", { playerId: owner.last("Login_PlayerData").baseData.playerId });
  expect(names(thief)).toEqual(["Challenge", "Error"]);
});

test("a login on another device disconnects the first client", async () => {
  const first = await new GameClient(sandbox).enter("yun");
  await new GameClient(sandbox).enter("yun");
  // The reason arrives before the connection is closed, so the client can still read it.
  expect(first.last("CloseClient")).toEqual({ reason: 13 });
  expect(first.isClosed).toBe(true);
});

test("a client that was offline during a login on another device is told so when it tries to resume", async () => {
  const { srvHandle, secret } = (await new GameClient(sandbox).enter("yun")).last("SwitchConfirm");
  // Cuts the first client off before the second login, so it can't receive CloseClient at that
  // moment.
  sandbox.game.disconnectAll();
  await new GameClient(sandbox).enter("yun");
  const first = new GameClient(sandbox);
  await first.push("ConnectHost", { srvHandle, secret });
  // The server has to recognise the handle of a session that was replaced, and answers with the
  // same reason that a connected client would have got.
  expect(first.last("CloseClient")).toEqual({ reason: 13 });
});

test("when a connection logs in with another account, its first player is logged out", async () => {
  const client = await new GameClient(sandbox).enter("yun");
  await client.enter("mo");
  // Logging out ends the session of "yun" but leaves the player in the list; "mo" takes over the
  // open connection.
  expect(sandbox.game.allPlayers().map(({ record, hasSession }) => [record.account, hasSession])).toEqual([
    ["yun", false],
    ["mo", true],
  ]);
  expect(client.isClosed).toBe(false);
});

test("requests of a client that was disconnected are ignored, even if it keeps the socket open", async () => {
  // Gives the client a socket whose close does nothing, like a page that ignores being
  // disconnected.
  const openSocket = () => {
    const socket = sandbox.openSocket();
    return Object.assign(socket, { close() {} });
  };
  const first = await new GameClient({ ...sandbox, openSocket }).enter("yun");
  await new GameClient(sandbox).enter("yun");
  // The request must get no answer, as even an error would show that it was still handled.
  expect(await first.request("Player_SetFirstName", { name: "阿青", sex: 1 })).toBeUndefined();
});

// In the last row nothing fails on the server's side: the packet is sent, but the client's recvId
// says that it never arrived. So packets have to be kept even after they were sent.
test.each([
  ["becomes silent", () => sandbox.game.freeze()],
  ["is closed", () => sandbox.game.disconnectAll()],
  ["is closed by the page before it has read them", () => {}],
])("packets that were lost when a connection %s arrive after the session is resumed", async (_case, fail) => {
  const client = await new GameClient(sandbox).enter("yun");
  const { srvHandle, secret } = client.last("SwitchConfirm");
  // Counts the received pushes from SwitchConfirm on, including it; the greeting before it doesn't
  // belong to the session. With Challenge, SwitchConfirm and one more push, 3 - 1 gives 2. It has
  // to be taken before "missed" is pushed, which would otherwise count as received.
  const recvId = client.pushes.length - client.pushes.findIndex(({ name }) => name === "SwitchConfirm");
  fail();
  await client.settle();
  sandbox.game.allPlayers()[0].push("Challenge", { challenge: "missed" });

  const next = new GameClient(sandbox);
  await next.push("ConnectHost", { srvHandle, secret, recvId });
  // Exactly these two pushes: packets up to recvId aren't sent again.
  expect(next.pushes).toEqual([
    { name: "SwitchConfirm", body: expect.objectContaining({ srvHandle, handleType: 1 }) },
    { name: "Challenge", body: { challenge: "missed" } },
  ]);
  await client.close(); // The old connection ends late, which must not end the session.
  clock.advance(100_000);
  sandbox.game.allPlayers()[0].push("Challenge", { challenge: "later" });
  await next.settle();
  // If the end of the old connection had ended the session, this push wouldn't have reached the
  // new one.
  expect(next.last("Challenge")).toEqual({ challenge: "later" });
});

test("only its owner can resume a session, for some minutes, and unless too many packets were missed", async () => {
  const isResumeRefused = async (body: object) => {
    const other = new GameClient(sandbox);
    await other.push("ConnectHost", body);
    // A connection that resumes nothing starts with the greeting Challenge, a resumed one with
    // SwitchConfirm. The missed packets below are called Challenge too, but they come after
    // SwitchConfirm and don't disturb this check.
    const isRefused = names(other)[0] === "Challenge";
    await other.close();
    return isRefused;
  };
  // Leaves a session behind that has no connection, and returns what is needed to resume it.
  const leave = async () => {
    const client = await new GameClient(sandbox).enter("yun");
    await client.close();
    return client.last("SwitchConfirm");
  };
  const { srvHandle, secret, intUid } = await leave();
  expect(await isResumeRefused({ srvHandle, intUid })).toBe(true);
  expect(await isResumeRefused({ srvHandle, secret: "guess" })).toBe(true);
  clock.advance(9 * MINUTE_MS);
  // The successful attempt closes its connection again, so the session is once more without a
  // client for the eleven minutes that follow. The limit therefore lies between nine and eleven
  // minutes.
  expect(await isResumeRefused({ srvHandle, secret })).toBe(false);
  clock.advance(11 * MINUTE_MS);
  expect(await isResumeRefused({ srvHandle, secret })).toBe(true);

  const again = await leave();
  // The loop includes 2000 and so pushes 2001 packets. No time passes on the clock, so the session
  // is refused for the number of packets alone.
  for (let news = 0; news <= 2000; news++)
    sandbox.game.allPlayers()[0].push("Challenge", { challenge: "missed" });
  expect(await isResumeRefused({ srvHandle: again.srvHandle, secret: again.secret })).toBe(true);
});

test("playing time adds up, starts again at midnight in China, and is saved when the servers stop", async () => {
  clock.advance(Date.UTC(2024, 5, 1, 15, 58) - clock.now()); // Two minutes before midnight.
  // The values come from the login at the start of each session and don't include the minutes
  // played in it.
  const playFor = async (minutes: number) => {
    const client = await new GameClient(sandbox).enter("yun");
    const { baseData, todayOnlineTime } = client.last("Login_PlayerData");
    clock.advance(minutes * 60_000);
    await client.close();
    clock.advance(10 * MINUTE_MS);
    return [baseData.totalOnlineTime, todayOnlineTime];
  };
  expect(await playFor(5)).toEqual([0, 0]);
  // Five minutes from 23:58 on give 300 seconds in total, but just 180 since midnight.
  expect(await playFor(1)).toEqual([300, 180]);
  clock.advance(24 * 3_600_000);
  // A day later the total has grown to 360 seconds, while today's time is back at 0.
  expect(await playFor(0)).toEqual([360, 0]);
  await new GameClient(sandbox).enter("yun");
  // Nobody logs out here: closing the sandbox has to add this running minute. 300, 60, 0 and 60
  // seconds make the 420,000 milliseconds in the record.
  clock.advance(60_000);
  await sandbox.close();
  expect(sandbox.store.state.players[0].online?.total).toBe(420_000);
});

test("invalid requests are refused, and the connection stays open", async () => {
  const log = vi.spyOn(console, "error").mockImplementation(() => {});
  const client = new GameClient(sandbox);
  // Before authentication even a Heartbeat is refused; the same request at the end succeeds, which
  // shows that the connection survived.
  expect((await client.request("Heartbeat"))!.error).toBe(ErrorCode.NotPassAuthCheck);
  await client.enter("yun");
  expect((await client.request("Login_PlayerDataFinished"))!.error).toBe(ErrorCode.MethodNotFound);
  expect(log).toHaveBeenCalledWith("no feature's rules answer Login_PlayerDataFinished");
  await client.sendBytes(new Uint8Array([0xff, 9, 1]));
  expect(client.last("Error")).toMatchObject({ code: ErrorCode.ProtoIsInvalid });
  expect((await client.request("Heartbeat"))!.error).toBeUndefined();
});

test("a request whose rule fails is logged with its player and body, so that it can be repeated, but without secrets", async () => {
  const log = vi.spyOn(console, "error").mockImplementation(() => {});
  const client = await new GameClient(sandbox).enter("yun");
  const { srvHandle, secret, intUid } = client.last("SwitchConfirm");
  const broken = new Error("broken");
  const fail = () => {
    throw broken;
  };
  // Set up after the login, so that entering the game still runs with the real methods. The first
  // spy breaks ordinary requests, the second the resuming of a session.
  vi.spyOn(sandbox.game.world, "handleRequest").mockImplementation(fail);
  vi.spyOn(sandbox.game, "resumableSession").mockImplementation(fail);
  await client.request("Rank_GetRankData", { rankType: 3 });
  // Sent over the connection that is already logged in, which is why the log can name the player.
  await client.push("ConnectHost", { srvHandle, secret });
  // Compares all log entries with their order. The body of ConnectHost also held the secret, which
  // must be missing from the entry, while srvHandle stays.
  expect(log.mock.calls).toEqual([
    ["Rank_GetRankData failed", `for the player ${intUid} with { rankType: 3 }:`, broken],
    ["ConnectHost failed", `for the player ${intUid} with { srvHandle: ${srvHandle} }:`, broken],
  ]);
});

test("only the first few unreadable packets are logged", async () => {
  const log = vi.spyOn(console, "error").mockImplementation(() => {});
  const client = await new GameClient(sandbox).enter("yun");
  const send = new Sproto(schema).attach();
  // Stored with the lowest byte first, the number reads 4, 3, 2, 1. Together with the element size
  // 4 before it, this is the pattern searched for below.
  const marker = 0x01020304;
  const packet = unpack(send("Relationship_GetPrivateMsg", { playerList: [marker, 5] }, 1)!)!;
  // Damages the byte that gives the element size of a list of numbers.
  packet[Buffer.from(packet).indexOf(Buffer.from([4, 4, 3, 2, 1]))] = 3;
  // Each round causes two entries at most, one for the damaged packet and one for a request
  // without a rule; of these 200, ten are logged.
  for (let times = 0; times < 100; times++) {
    await client.sendBytes(pack(packet));
    await client.request("Login_PlayerDataFinished");
  }
  expect(sandbox.game.unreadablePackets).toBe(100);
  expect(log).toHaveBeenCalledTimes(10);
});

test("the number of new characters per device and day is limited, but the first three are always possible", async () => {
  // Builds a client that seems to come from another device. The sandbox's own sockets aren't
  // limited, as the 40 characters of "mo" show.
  const at = (address: string) => {
    const sender = { address, isOnServerMachine: false, isSameOrigin: false };
    return new GameClient({ ...sandbox, openSocket: () => new LocalSocket(sandbox.game, sender) });
  };
  const attempt = async (client: GameClient, name: string) => (await client.authenticate(name))!.error;
  const createCharacters = async (client: GameClient, start: string, maxCount: number) => {
    let made = 0;
    // The name is tried before the count goes up, so the result is the number of successes and
    // also the number of the first refused name.
    while (made < maxCount && (await attempt(client, `${start}${made}`)) === undefined) made++;
    return made;
  };
  const phones = [1, 2, 3, 4, 5].map((phone) => at(`192.168.1.${phone}`));
  const made = [];
  for (const [index, phone] of phones.entries()) made.push(await createCharacters(phone, `yun${index}.`, 40));
  // The first three reach the 30 of a device. The fourth finds 10 left of the 100 that the
  // addresses share, and the fifth gets the three that are possible regardless.
  expect(made).toEqual([30, 30, 30, 10, 3]);
  // This would be the 31st new character of the device, whereas "yun0.29" exists and merely logs
  // in.
  expect(await attempt(phones[0], "yun0.30")).toBe(ErrorCode.CreatRoleMax);
  expect(await attempt(phones[0], "yun0.29")).toBeUndefined();
  expect(await createCharacters(new GameClient(sandbox), "mo", 40)).toBe(40);
  clock.advance(24 * HOUR_MS);
  // The name was refused the day before and is still unused, so this really creates a character.
  expect(await attempt(phones[4], "yun0.30")).toBeUndefined();
});

test("test commands and ready-made players only exist if the option is set", async () => {
  // With the option, this account name would stand for a ready-made player; here it starts at
  // level 1 like a new one.
  const client = await new GameClient(sandbox).enter("everything");
  expect((await client.request("Test_Cmd", { type: 24, value1: 50 }))!.error).toBe(
    ErrorCode.TestInterfaceForbidden,
  );
  expect(client.last("Login_PlayerData").baseData.role.roleData[1].level).toBe(1);
});
