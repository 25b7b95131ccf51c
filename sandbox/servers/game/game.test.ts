/*
 * Plays scripted clients against a whole sandbox and checks what they are sent and what the store
 * keeps. Each test gets a fresh sandbox and a clock that the test advances by hand; both sit in
 * variables that beforeEach fills, so the tables of test.each can't read them directly. A
 * GameClient either authenticates, which yields a reply with an error or the account's players, or
 * enters the game, after which its pushes can be examined. A test that starts a second sandbox has
 * to close it itself, as afterEach knows just the shared one.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { ErrorCode } from "../../../src/GamePackage/Configs/GameDefType/ErrorCode";
import { pack, unpack } from "../../../src/NetPackage/Net/packing";
import { Sproto } from "../../../src/NetPackage/Net/sproto";
import { ManualClock } from "../clock";
import { HOUR_MS, MINUTE_MS } from "../core";
import { LocalSocket } from "../LocalSocket";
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
  vi.restoreAllMocks();
  return sandbox.close();
});

/**
 * Signs with the running sandbox's secret and dates the token back by age milliseconds on the
 * sandbox's clock. It has to be called inside a test, when both exist.
 */
const tokenFor = (kind: TokenKind, age = 0) =>
  issueToken(kind, "yun", sandbox.store.state.secret, clock.now() - age);
const names = ({ pushes }: GameClient) => pushes.map(({ name }) => name);

test("a checked account enters, and comes back to the same player", async () => {
  const first = await new GameClient(sandbox).enter("yun");
  // A Set keeps the order of first appearance, so repeated pushes don't matter and the first eight
  // different names are compared. What the features push while their parts of Login_PlayerDataEx
  // are gathered comes before that push itself.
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

  const again = await new GameClient(sandbox).authenticate("yun");
  expect(again!.body).toMatchObject({ isNew: false, userDataSeq: [{ playerId }] });
});

// Each row changes one thing about a login that would otherwise succeed. Tokens are given as
// functions because the table is built before beforeEach has started a sandbox; as const keeps the
// last column literal, so that it can index ErrorCode.
test.each([
  ["without the backend's token", { eToken: undefined }, "LoginAuthError"],
  ["with a token of yesterday", () => tokenFor("login", 25 * HOUR_MS), "LoginAuthError"],
  ["with the platform's token", () => tokenFor("platform"), "LoginAuthError"],
  ["with a made-up token", { eToken: "eXVu.9999999999999.x" }, "LoginAuthError"],
  ["in another's name", { eAccount: "c29tZWJvZHk=" }, "LoginAuthError"],
  ["with an old script", { version: 7 }, "ClientVerError"],
  ["to a server that is not there", { serverId: 777 }, "ServerDoesNotExist"],
  ["with a role from a server that has not moved in", { regServerId: 5 }, "ServerDoesNotExist"],
  ["during maintenance", { serverId: 7 }, "ServerNotStart"],
  ["to a full server, without a role there", { serverId: 4 }, "RegisterLimitCount"],
] as const)("nobody enters %s", async (_case, changes, error) => {
  const given = typeof changes === "function" ? { eToken: changes() } : changes;
  const reply = await new GameClient(sandbox).authenticate("yun", given);
  expect(reply!.error).toBe(ErrorCode[error]);
  // The detail names the version that was sent, 7, and then the sandbox's clientVersion, 1.
  if (error === "ClientVerError") expect(reply!.detail).toBe("7,1");
});

test("a page that was open while the messages changed is told to start anew, and so is one that names none", async () => {
  // The shared sandbox is started without checksProtocol, so this test needs one of its own.
  const strict = await startSandbox({ schema, checksProtocol: true });
  const { version } = strict.game.codec;
  for (const [protocol, told] of [
    ["0a1b2c3d", "旧,新"],
    [undefined, "旧,新"],
    [version, undefined],
  ])
    expect((await new GameClient(strict).authenticate("yun", { protocol }))!.detail).toBe(told);
  await strict.close();
});

test("others meet a character from its first login on, also after a restart", async () => {
  // Authenticating alone doesn't make a character visible: "mo" is missing from the lists until it
  // enters further down.
  await new GameClient(sandbox).authenticate("mo");
  await new GameClient(sandbox).enter("yun");
  // Gives two lists of accounts, those on the first server and those in the league, without the
  // bots that fill both.
  const met = ({ game }: Sandbox) => {
    const [server] = game.world.servers;
    return [server, game.world.league].map(({ players }) =>
      players.filter(({ isBot }) => !isBot).map(({ record }) => record.account),
    );
  };
  expect(met(sandbox)).toEqual([["yun"], ["yun"]]);
  // Starting from the first sandbox's state stands for the restart.
  const next = await startSandbox({ clock, schema, clientVersion: 1, state: sandbox.store.state });
  expect(met(next)).toEqual([["yun"], ["yun"]]);
  await new GameClient(next).enter("mo");
  expect(met(next)).toEqual([
    ["yun", "mo"],
    ["yun", "mo"],
  ]);
  await next.close();
});

test("a player who is not the account's own stays closed", async () => {
  const owner = await new GameClient(sandbox).enter("yun");
  const thief = new GameClient(sandbox);
  // The client passes the check with its own account first, so what gets refused is the foreign
  // playerId and not a missing login.
  await thief.authenticate("mo");
  await thief.push("DoLogin", { playerId: owner.last("Login_PlayerData").baseData.playerId });
  // Neither SwitchConfirm nor any login data may follow the refusal.
  expect(names(thief)).toEqual(["Challenge", "Error"]);
});

test("who logs in elsewhere sends the first client away", async () => {
  const first = await new GameClient(sandbox).enter("yun");
  await new GameClient(sandbox).enter("yun");
  expect(first.last("CloseClient")).toEqual({ reason: 13 });
  expect(first.isClosed).toBe(true);
});

test("a line that goes over to another account takes its first player out of the game", async () => {
  const client = await new GameClient(sandbox).enter("yun");
  await client.enter("mo");
  // The first player stays loaded without a session, and the connection itself survives the
  // change.
  expect(sandbox.game.allPlayers().map(({ record, hasSession }) => [record.account, hasSession])).toEqual([
    ["yun", false],
    ["mo", true],
  ]);
  expect(client.isClosed).toBe(false);
});

test("a client that was sent away isn't heard any more, even if it doesn't hang up", async () => {
  const openSocket = () => {
    const socket = sandbox.openSocket();
    // The own property hides the socket's close method, so a call to it has no effect and the
    // client can go on sending.
    return Object.assign(socket, { close() {} });
  };
  const first = await new GameClient({ ...sandbox, openSocket }).enter("yun");
  await new GameClient(sandbox).enter("yun");
  // No reply at all is expected, not even one with an error.
  expect(await first.ask("Player_SetFirstName", { name: "阿青", sex: 1 })).toBeUndefined();
});

test.each([
  ["falls silent", () => sandbox.game.freeze()],
  ["is cut", () => sandbox.game.disconnectAll()],
])("what got lost when a line %s arrives on the next, where the session goes on", async (_case, fail) => {
  const client = await new GameClient(sandbox).enter("yun");
  // These two values are all that a new connection presents to take up the session; it doesn't
  // authenticate again.
  const { srvHandle, secret } = client.last("SwitchConfirm");
  fail();
  await client.settle();
  // In a fresh sandbox the one player that entered is the first of the list.
  sandbox.game.allPlayers()[0].push("Challenge", { challenge: "missed" });

  const next = new GameClient(sandbox);
  await next.push("ConnectHost", { srvHandle, secret });
  // The comparison is exact: the session is confirmed first, then the missed packet follows, and
  // nothing of the login is repeated.
  expect(next.pushes).toEqual([
    { name: "SwitchConfirm", body: expect.objectContaining({ srvHandle, handleType: 1 }) },
    { name: "Challenge", body: { challenge: "missed" } },
  ]);
  await client.close(); // the old line ends late and must not end the session
  clock.advance(100_000);
  sandbox.game.allPlayers()[0].push("Challenge", { challenge: "later" });
  await next.settle();
  expect(next.last("Challenge")).toEqual({ challenge: "later" });
});

test("a session is taken up again only by its owner, for a while, and unless too much was missed", async () => {
  const knock = async (body: object) => {
    const other = new GameClient(sandbox);
    await other.push("ConnectHost", body);
    // Read before the client closes by itself, so that only a closing by the other side counts as
    // a refusal.
    const isRefused = other.isClosed;
    await other.close();
    return isRefused;
  };
  const leave = async () => {
    const client = await new GameClient(sandbox).enter("yun");
    await client.close();
    return client.last("SwitchConfirm");
  };
  const { srvHandle, secret, intUid } = await leave();
  // The handle together with the player's number isn't enough without the secret.
  expect(await knock({ srvHandle, intUid })).toBe(true);
  expect(await knock({ srvHandle, secret: "guess" })).toBe(true);
  clock.advance(9 * MINUTE_MS);
  // Taking up the session works after nine minutes. This knock then hangs up again, and eleven
  // minutes without a connection are too many.
  expect(await knock({ srvHandle, secret })).toBe(false);
  clock.advance(11 * MINUTE_MS);
  expect(await knock({ srvHandle, secret })).toBe(true);

  const again = await leave();
  // Pushes 2001 packets to a player without a connection. The clock stands still meanwhile, so the
  // refusal comes from their number and not from the time.
  for (let news = 0; news <= 2000; news++)
    sandbox.game.allPlayers()[0].push("Challenge", { challenge: "missed" });
  expect(await knock({ srvHandle: again.srvHandle, secret: again.secret })).toBe(true);
});

test("time in the game adds up, today's until midnight in China, and counts when the servers stop", async () => {
  // Months count from 0, so this is 1 June, 15:58 UTC, which is 23:58 in China.
  clock.advance(Date.UTC(2024, 5, 1, 15, 58) - clock.now()); // two minutes before
  // Returns the times as they were sent at login, in seconds, so the stay itself shows up in the
  // next call's result.
  const stay = async (minutes: number) => {
    const client = await new GameClient(sandbox).enter("yun");
    const { baseData, todayOnlineTime } = client.last("Login_PlayerData");
    clock.advance(minutes * 60_000);
    await client.close();
    clock.advance(10 * MINUTE_MS);
    return [baseData.totalOnlineTime, todayOnlineTime];
  };
  expect(await stay(5)).toEqual([0, 0]);
  // The first stay ran from 23:58 to 0:03: 300 seconds in all, 180 of them after midnight. The ten
  // minutes offline add nothing.
  expect(await stay(1)).toEqual([300, 180]);
  clock.advance(24 * 3_600_000);
  expect(await stay(0)).toEqual([360, 0]);
  await new GameClient(sandbox).enter("yun");
  clock.advance(60_000);
  await sandbox.close();
  // The record counts in milliseconds: stays of 5, 1, 0 and 1 minutes make 420,000. The last one
  // was still running when the sandbox closed. afterEach closes the sandbox again, so closing
  // twice has to work.
  expect(sandbox.store.state.players[0].online?.total).toBe(420_000);
});

test("requests that make no sense are refused and leave the line open", async () => {
  const log = vi.spyOn(console, "error").mockImplementation(() => {});
  const client = new GameClient(sandbox);
  expect((await client.ask("Heartbeat"))!.error).toBe(ErrorCode.NotPassAuthCheck);
  await client.enter("yun");
  // This name belongs to a push of the server, so as a request it finds no rule.
  expect((await client.ask("Login_PlayerDataFinished"))!.error).toBe(ErrorCode.MethodNotFound);
  expect(log).toHaveBeenCalledWith("no feature's rules answer Login_PlayerDataFinished");
  await client.sendBytes(new Uint8Array([0xff, 9, 1]));
  // The bytes can't be read as a request, so the error comes as a push instead of a reply.
  expect(client.last("Error")).toMatchObject({ code: ErrorCode.ProtoIsInvalid });
  expect((await client.ask("Heartbeat"))!.error).toBeUndefined();
});

test("however much nonsense comes, the log tells of a few of each kind", async () => {
  const log = vi.spyOn(console, "error").mockImplementation(() => {});
  const client = await new GameClient(sandbox).enter("yun");
  const send = new Sproto(schema).attach();
  // Four different bytes, stored lowest first as 4, 3, 2, 1, make the number easy to find in the
  // packet.
  const marker = 0x01020304;
  // Unpacked, the bytes stand as they are and one can be changed; pack restores the form for
  // sending.
  const packet = unpack(send("Relationship_GetPrivateMsg", { playerList: [marker, 5] }, 1)!)!;
  // The size of the list's numbers stands before the first of them.
  packet[Buffer.from(packet).indexOf(Buffer.from([4, 4, 3, 2, 1]))] = 3;
  for (let times = 0; times < 100; times++) {
    await client.sendBytes(pack(packet));
    await client.ask("Login_PlayerDataFinished");
  }
  // Counts the damaged packets but not the 100 requests without a rule, while the ten log entries
  // are for both kinds together.
  expect(sandbox.game.broken).toBe(100);
  expect(log).toHaveBeenCalledTimes(10);
});

test("a device of the house makes only so many characters a day, and the first three whatever others have made", async () => {
  const at = (address: string) => {
    const sender = { address, isOnServerMachine: false, isSameOrigin: false };
    // Replaces just the way a socket is opened, so that the server sees the given address as the
    // sender.
    return new GameClient({ ...sandbox, openSocket: () => new LocalSocket(sandbox.game, sender) });
  };
  const attempt = async (client: GameClient, name: string) => (await client.authenticate(name))!.error;
  /** How many new characters it could make. */
  const make = async (client: GameClient, start: string, most: number) => {
    // Stops at the first refusal. The names are numbered from 0, so 30 successes leave "yun0.0" to
    // "yun0.29" behind.
    let made = 0;
    while (made < most && (await attempt(client, `${start}${made}`)) === undefined) made++;
    return made;
  };
  const phones = [1, 2, 3, 4, 5].map((phone) => at(`192.168.1.${phone}`));
  const made = [];
  // One phone after the other, since the expected numbers depend on who used up the common share
  // first.
  for (const [place, phone] of phones.entries()) made.push(await make(phone, `yun${place}.`, 40));
  // Each device may make 30 and the house 100: three phones take 90, the fourth gets the remaining
  // 10, and the fifth still gets its three.
  expect(made).toEqual([30, 30, 30, 10, 3]);
  expect(await attempt(phones[0], "yun0.30")).toBe(ErrorCode.CreatRoleMax);
  // This character exists already, so logging in makes no new one and the limit doesn't apply.
  expect(await attempt(phones[0], "yun0.29")).toBeUndefined();
  // The sandbox's ordinary sockets have another sender, to which the limit doesn't apply.
  expect(await make(new GameClient(sandbox), "mo", 40)).toBe(40);
  clock.advance(24 * HOUR_MS);
  expect(await attempt(phones[4], "yun0.30")).toBeUndefined();
});

test("without the option there are no test commands, and no ready-made players", async () => {
  const client = await new GameClient(sandbox).enter("everything");
  expect((await client.ask("Test_Cmd", { type: 24, value1: 50 }))!.error).toBe(
    ErrorCode.TestInterfaceForbidden,
  );
  // Level 1 shows that the account name "everything" gave an ordinary new character.
  expect(client.last("Login_PlayerData").baseData.role.roleData[1].level).toBe(1);
});
