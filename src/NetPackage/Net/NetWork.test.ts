/*
 * Plays the client's whole connection life against a simulated server: requests, limits on
 * repeated ones, broken lines, resent reports and leaving. A fresh client and `TestServer` are
 * made before each test, and time moves only when a test moves it, so delays can be checked to
 * fractions of a second. Most tests call `enter` first, then change `server.rules`,
 * `server.accepts` or `server.isFrozen` to cause trouble, and let time pass. What came of it is
 * read from the shared `events` and `player`, from the sockets in `server.opened`, and from
 * `server.take()`, which also empties the list of received messages.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from "vitest";
import { Dispatcher, Scheduler } from "#core";
import { runAsTap, runOutsideTap } from "#engine";
import { memoryStore, setStorage } from "#host";
import type { RequestName } from "../messageTypes";
import { NetWork } from "./NetWork";
import { RPCReq } from "./RPCReq";
import { advance, SCHEMA, TestServer } from "./testServer";

/** These tests use a message schema of their own. */
const { send, sendQueued, sendConcurrently, sendOrUndo, sendOrder, sendReliably, sendDelay } =
  RPCReq as unknown as Record<
    "send" | "sendQueued" | "sendConcurrently" | "sendOrUndo" | "sendOrder" | "sendReliably" | "sendDelay",
    (
      name: string,
      body?: object,
      onOk?: (reply: unknown) => void,
      onErr?: (error: unknown) => unknown,
      onFail?: () => void,
    ) => void
  >;

let server: TestServer;
let net: NetWork;
let events: string[];
const player = {
  isWaiting: false,
  toasts: [] as unknown[],
};

// The order matters: the event bus is cleared before the new client is made, because its
// constructor registers listeners there. Clearing it later would leave the client deaf to
// "SwitchConfirm" and "NetWorkReset".
beforeEach(() => {
  vi.useFakeTimers({ now: 1_700_000_000_000 });
  for (const method of ["log", "warn", "error"] as const)
    vi.spyOn(console, method).mockImplementation(() => {});
  Dispatcher.clear();
  // `getInstance` makes a new client only if there is none, so without this a test would inherit
  // the session, pending requests and timers of the last one.
  NetWork._instance = undefined;
  server = new TestServer();
  net = NetWork.getInstance;
  net.NetDesc = {
    login_nettips2: "lost",
    login_nettips4: "maintenance",
    login_nettips5: "full",
    NP_gmLock: "locked",
  };
  net.initSprotoByData(SCHEMA);
  events = [];
  const listener = { name: "test" };
  for (const name of [
    "login_elseLogin",
    "network_sendmessage_fail",
    "CloseClient",
    "Error",
    "Login_PlayerData",
  ])
    Dispatcher.addEventListener(name, (event) => events.push(event), listener);
  Dispatcher.addEventListener("login_show_tips", (_event, text) => events.push(text), listener);
  player.isWaiting = false;
  player.toasts = [];
  // Stand in for the globals through which the client reaches the user interface. `isWaiting`
  // follows the reconnect cover, and `toasts` collects both plain texts and the error objects
  // given to `showError`.
  Object.assign(globalThis, {
    ViewManager: { showReconnectWait: (shown: boolean) => (player.isWaiting = shown) },
    DynamicConfigData: { Desc: { common_oneMoment: "one moment" } },
    RollTips: {
      show: (text: string) => player.toasts.push(text),
      showError: (ud: object) => player.toasts.push(ud),
    },
  });
});

// Closing comes first, while the fake timers are still installed, so that the heartbeat interval
// and a planned reconnect are cancelled by the same clock that made them.
afterEach(() => {
  net.close();
  Scheduler.unscheduleAll();
  vi.useRealTimers();
  vi.restoreAllMocks();
});

/**
 * A tenth of a second is enough to open the socket, exchange "ConnectHost" and "SwitchConfirm",
 * and get the first heartbeat answered. Events and messages of the login are then thrown away, so
 * tests see only what they cause themselves. Can be called again after `net.close()`.
 */
function enter() {
  net.connect("game.test", "8080", "ws");
  advance(0.1);
  events = [];
  server.take();
}

/** "refused" if the request wasn't sent or was lost. */
function levelUp(id: number, outcome: unknown[] = []) {
  // The error callback returns the new length of the array, not `true`, so `onReply` shows no
  // toast for these requests.
  send(
    "Role_LevelUp",
    { id },
    (reply) => outcome.push(reply),
    (error) => outcome.push(error),
    () => outcome.push("refused"),
  );
  return outcome;
}

describe("requests on a stable connection", () => {
  // "ConnectHost" needs an open socket and a schema. Here the socket comes first, so the client
  // from `beforeEach`, which already has its schema, is replaced. Loading the schema twice must
  // not greet twice: `isFirstOpen` is false after the first greeting. The heartbeat that follows
  // is sent by the handler of "SwitchConfirm".
  test("the client sends ConnectHost once, whether the socket opens before or after the schema is loaded", () => {
    NetWork._instance = undefined;
    Dispatcher.clear();
    net = NetWork.getInstance;
    net.connect("game.test", 8080);
    advance(0.1);
    expect(server.received).toEqual([]);
    net.initSprotoByData(SCHEMA);
    net.initSprotoByData(SCHEMA);
    expect(server.opened).toEqual(["ws://game.test:8080"]);
    expect(server.received[0]).toEqual(["ConnectHost", {}, false]);
    expect(server.take()).toEqual(["ConnectHost", "Heartbeat"]);
  });

  test("replies and errors reach their callbacks; an error without a callback shows a toast", () => {
    enter();
    expect(levelUp(4)).toEqual([{ level: 5 }]);

    server.rules.Role_LevelUp = (_, request) => server.answer(request, undefined, { repError: 9 });
    expect(levelUp(4)).toEqual([{ repError: 9 }]);
    expect(player.toasts).toEqual([]);
    // Three ways to a toast: no error callback, one that returns `true`, and `sendOrUndo`, which
    // also calls its undo function. Hence three equal toasts but one undo.
    send("Role_LevelUp", {}, () => {});
    send("Role_LevelUp", {}, undefined, () => true);
    const undo = vi.fn();
    sendOrUndo("Role_LevelUp", {}, () => {}, undo);
    expect(player.toasts).toEqual(Array(3).fill({ repError: 9 }));
    expect(undo).toHaveBeenCalledOnce();

    server.take();
    // Without callbacks and outside a tap no reply is expected, so the packet asks for none: the
    // last value is false.
    send("Role_LevelUp");
    expect(server.received).toEqual([["Role_LevelUp", {}, false]]);
  });

  test("a request that can't be sent fails at once", () => {
    expect(levelUp(1)).toEqual(["refused"]);
    enter();
    // The first body doesn't fit the schema and the second name isn't in it, so no packet can be
    // built. With no `onFail` given, the failure is announced as an event instead.
    send("Role_LevelUp", { id: "x" });
    send("Nobody_Knows");
    expect(events).toEqual(["network_sendmessage_fail", "network_sendmessage_fail"]);
  });

  test('an "Error" push shows a toast; a locked account ends the game', () => {
    enter();
    Object.assign(globalThis, { DynamicConfigData: { ErrorCodeDict: { 3: { desc: "bag full" } } } });
    server.send("Error", { code: 3 });
    server.send("Error", { code: 4 });
    expect(player.toasts).toEqual(["bag full", "ErrorCode:4"]);
    expect(events.splice(0)).toEqual(["Error", "Error"]);
    // For this code `onPush` returns before it dispatches the push, so "Error" itself is missing
    // from the events, unlike for codes 3 and 4.
    server.send("Error", { code: 209 });
    expect(events.splice(0)).toEqual(["locked"]);
  });

  // For reason 13 the client closes the connection and returns early, so the push isn't
  // dispatched. For the other two the message is shown first, then the push goes out as an event.
  // The error and the cut afterwards must stay without effect, because `_isSelfClose` marks the
  // end as expected.
  test.each([
    [13, ["login_elseLogin"]],
    [5, ["maintenance", "CloseClient"]],
    [7, ["full", "CloseClient"]],
  ])("CloseClient with reason %s shows one message and no reconnect follows", (reason, expected) => {
    enter();
    server.send("CloseClient", { reason });
    server.socket!.onerror?.();
    server.socket!.cut();
    advance(30);
    expect(events).toEqual(expected);
    expect(server.opened).toHaveLength(1);
  });
});

describe("limits on repeated requests", () => {
  test("sendOrder: the next request is sent only after the last one was answered, refused or dropped", () => {
    const levelUpInOrder = () => runAsTap(() => sendOrder("Role_LevelUp", { id: 1 }));
    const sent = () => server.take().filter((name) => name === "Role_LevelUp").length;
    // Sent before there is a connection, so it fails at once. It must not count as pending, or the
    // next one would be held back.
    levelUpInOrder();
    enter();
    levelUpInOrder();
    expect(sent()).toBe(1);

    server.rules.Role_LevelUp = () => {};
    levelUpInOrder();
    levelUpInOrder();
    expect(sent()).toBe(1);
    // Long enough for an unanswered request to be dropped: it must be older than 30 s, and the
    // purge runs at most every 50 s, on the reply to a heartbeat. That makes about 82 s at worst.
    advance(85);
    levelUpInOrder();
    expect(sent()).toBe(1);
    net.close();
    enter();
    levelUpInOrder();
    expect(sent()).toBe(1);
  });

  test("requests sent by taps: the same request is sent once, and the last tap's callback gets the reply", () => {
    enter();
    const answers: (() => void)[] = [];
    server.rules.Role_LevelUp = (_, request) => void answers.push(() => server.answer(request, { level: 2 }));
    const replied: string[] = [];
    const tap = (name: string) => runAsTap(() => send("Role_LevelUp", { id: 1 }, () => replied.push(name)));
    tap("first");
    tap("second");
    expect(server.take()).toEqual(["Role_LevelUp"]);
    // Only the callback of the second tap is called, because `sendMessage` puts the new callbacks
    // in the place of the old ones on the pending request.
    for (const answer of answers.splice(0)) answer();
    expect(replied).toEqual(["second"]);
    tap("again");
    // Inside `runOutsideTap` equal requests aren't merged, so both are sent. With the one from
    // "again", which is new because the first was answered, that makes three.
    for (const _tap of [1, 2]) runAsTap(() => runOutsideTap(() => send("Role_LevelUp", { id: 1 })));
    expect(server.take()).toHaveLength(3);
  });

  test("requests sent by taps: concurrent ones are sent together, others are refused while one is pending", () => {
    enter();
    server.rules.Role_LevelUp = () => {};
    const onRefusedOrLost = vi.fn();
    const tap = (method: typeof send, ...ids: number[]) => {
      runAsTap(() => {
        // All of these run within one tap, which may send several different requests. The fourth
        // argument is the error callback, but for `sendOrUndo` it is the undo function.
        for (const id of ids) method("Role_LevelUp", { id }, undefined, onRefusedOrLost);
      });
      return server.take().length;
    };
    expect(tap(sendConcurrently, 1)).toBe(1);
    expect(tap(sendConcurrently, 2)).toBe(1);
    expect([tap(sendOrUndo, 3), player.toasts]).toEqual([0, ["one moment"]]);
    expect(onRefusedOrLost).toHaveBeenCalledOnce();
    // Ending the session forgets both pending requests, so the new session isn't blocked by them.
    net.close();
    enter();
    expect(tap(send, 1, 2)).toBe(2);
    expect(tap(sendConcurrently, 3)).toBe(0);
  });

  test("requests sent by taps: queued ones are sent one after the other, and equal ones only once", async () => {
    enter();
    const answers: (() => void)[] = [];
    server.rules.Role_LevelUp = (_, request) => void answers.push(() => server.answer(request, { level: 2 }));
    const replied: string[] = [];
    const tap = (id: number, name: string) =>
      runAsTap(() => sendQueued("Role_LevelUp", { id }, () => replied.push(name)));
    /** Also lets the next queued request go. */
    const answerAll = async () => {
      const arrived = server.take().length;
      for (const answer of answers.splice(0)) answer();
      // Lets waiting promises continue without moving the clock. The next queued request waits for
      // `whenAnswered`, which resolves through a promise, so it isn't sent within the answering
      // call itself.
      await vi.advanceTimersByTimeAsync(0);
      return arrived;
    };
    tap(1, "first");
    for (const name of ["second", "once more"]) tap(2, name);
    tap(3, "third");
    runAsTap(() => send("Role_LevelUp", { id: 4 }));
    // Three are pending, with ids 1, 2 and 3: the repeated 2 joined the one already queued. The
    // plain request with id 4 was refused with a toast, so the fourth round below finds nothing.
    expect([RPCReq.pendingBodies("Role_LevelUp" as RequestName).length, player.toasts]).toEqual([
      3,
      ["one moment"],
    ]);
    expect([await answerAll(), await answerAll(), await answerAll(), await answerAll()]).toEqual([
      1, 1, 1, 0,
    ]);
    expect(replied.splice(0)).toEqual(["first", "once more", "third"]);

    // A player who quickly chooses 1, then 2, then 1 again wants 1 in the end.
    for (const id of [1, 2, 1]) tap(id, `${id}`);
    expect([await answerAll(), await answerAll(), await answerAll(), await answerAll()]).toEqual([
      1, 1, 1, 0,
    ]);
    expect(replied).toEqual(["1", "2", "1"]);

    // The second request is still queued when the session ends. It must not slip into the next
    // session, where only the request with id 4 arrives.
    tap(1, "first");
    tap(2, "second");
    net.close();
    enter();
    runAsTap(() => send("Role_LevelUp", { id: 4 }));
    expect(await answerAll()).toBe(1);
  });

  test("sendDelay: at most one request a second", () => {
    enter();
    sendDelay("Role_LevelUp");
    // At 999 ms the second call is dropped, not postponed; at 1000 ms the third is sent. Two
    // requests in all.
    vi.advanceTimersByTime(999);
    sendDelay("Role_LevelUp");
    vi.advanceTimersByTime(1);
    sendDelay("Role_LevelUp");
    expect(server.take()).toEqual(["Role_LevelUp", "Role_LevelUp"]);
  });
});

describe("a connection that breaks", () => {
  test("connection closed: the client resumes the session and still gets the reply to a pending request", () => {
    enter();
    let answer = () => {};
    server.rules.Role_LevelUp = (_, request) => (answer = () => server.answer(request, { level: 2 }));
    const outcome = levelUp(1);
    server.socket!.cut();
    expect(player.isWaiting).toBe(true);
    expect(levelUp(1)).toEqual(["refused"]);
    server.take();
    advance(0.2);
    // The handle and the secret come from "SwitchConfirm". `recvId` is what the last heartbeat's
    // reply gave as `sendId`, as this server sends no `reportStart` and so the client doesn't
    // count packets itself.
    expect(server.received[0]).toEqual(["ConnectHost", { srvHandle: 7, secret: "again", recvId: 5 }, false]);
    expect(player.isWaiting).toBe(false);
    // Answered twice, as if resent after the reconnect. `settle` removes the request on the first
    // reply, so the second finds nothing and the callback runs once.
    answer();
    answer();
    expect(outcome).toEqual([{ level: 2 }]);
    expect(events).toEqual([]);
  });

  test("connection closed while the page is hidden: the client reconnects although no frames are drawn", () => {
    enter();
    server.socket!.cut();
    const socketCount = server.opened.length;
    // Moves the timers directly instead of using `advance`. This works because the reconnect is
    // planned with `setTimeout` and not by the frame clock.
    vi.advanceTimersByTime(1000);
    expect([server.opened.length, player.isWaiting, events]).toEqual([socketCount + 1, false, []]);
  });

  test("connection lost for minutes while the page is hidden: the client reconnects without a message to the player", () => {
    enter();
    server.accepts = "no";
    server.socket!.cut();
    vi.advanceTimersByTime(120_000);
    server.accepts = "yes";
    vi.advanceTimersByTime(6_000);
    expect([events, levelUp(1)]).toEqual([[], [{ level: 2 }]]);
  });

  test("frozen server: noticed when the fourth heartbeat without an answer would be due, and disconnected 0.2 s later", () => {
    enter();
    server.isFrozen = true;
    // Heartbeats go out 2, 4 and 6 s after the socket opened, and the fourth would be due at 8 s.
    // With the 0.1 s of `enter`, this ends at 7.9 s, just before; the next step ends at 8.05 s,
    // after the cover is shown but before the socket is closed at 8.2 s.
    advance(7.8);
    expect(player.isWaiting).toBe(false);
    advance(0.15);
    expect(player.isWaiting).toBe(true);
    expect(server.opened).toHaveLength(1);
    server.isFrozen = false;
    advance(0.5);
    expect(server.opened).toHaveLength(2);
    expect(server.take()).toEqual(["ConnectHost", "Heartbeat"]);
    advance(120);
    expect(server.opened).toHaveLength(2);
    expect(events).toEqual([]);
  });

  test("server frozen: a request that never arrived fails after the reconnect, and can be sent again", () => {
    enter();
    server.isFrozen = true;
    const order = () => sendOrder("Role_LevelUp", { id: 2 });
    runAsTap(order);
    const outcome = levelUp(1);
    advance(8.1);
    server.isFrozen = false;
    advance(1);
    // Not failed yet, although connected again: the heartbeat sent on "SwitchConfirm" passes 0 for
    // `lostUpTo`, as the server may still be working on old requests. The reply to the next
    // regular heartbeat makes them fail.
    expect(outcome).toEqual([]);
    advance(2);
    expect([outcome, events]).toEqual([["refused"], ["network_sendmessage_fail"]]);
    server.take();
    runAsTap(order);
    expect(server.take()).toEqual(["Role_LevelUp"]);
  });

  test.each([
    ["was lost with the connection", 0],
    ["was sent while there was none", 9],
  ])("an order that %s is repeated by itself if no tap can repeat it", (_why, sentAt) => {
    const [onReply, onFailed] = [vi.fn(), vi.fn()];
    enter();
    server.isFrozen = true;
    server.accepts = "no";
    advance(sentAt);
    // The ids are the positions 0 to 3, and the server answers with a level one higher, so the
    // replies expected below are levels 1 to 4. Levels 6 and 7 must be missing: `sendOrUndo` calls
    // its undo function instead, and the tapped request is left to the player.
    for (const [id, method] of [sendOrder, send, sendQueued, sendConcurrently].entries())
      method("Role_LevelUp", { id }, onReply);
    sendOrUndo("Role_LevelUp", { id: 5 }, onReply, onFailed);
    runAsTap(() => send("Role_LevelUp", { id: 6 }, onReply));
    advance(9 - sentAt);
    server.isFrozen = false;
    server.accepts = "yes";
    advance(10);
    expect(onReply.mock.calls.flat()).toEqual([{ level: 1 }, { level: 2 }, { level: 3 }, { level: 4 }]);
    expect(onFailed).toHaveBeenCalledOnce();
  });

  test("server frozen while the device sleeps: a request that never arrived still fails", () => {
    enter();
    advance(60);
    server.isFrozen = true;
    const outcome = levelUp(1);
    // Moves the clock without running timers, like a sleeping device. If the sleep counts, the
    // request is past the age at which `clearRpcCB` drops requests silently. That purge therefore
    // waits while `possiblyLostUpTo` is set, so that `failLostRequests` can call `onFail` first.
    vi.setSystemTime(Date.now() + 45_000);
    advance(8.1);
    server.isFrozen = false;
    advance(4);
    expect(outcome).toEqual(["refused"]);
  });

  test("slow server while the device sleeps: a reply that was on its way is still received on waking", () => {
    enter();
    const late: (() => void)[] = [];
    for (const name of ["Heartbeat", "Role_LevelUp"]) {
      const answer = server.rules[name];
      server.rules[name] = (...asked) => late.push(() => answer(...asked));
    }
    advance(2);
    const outcome = levelUp(1);
    vi.setSystemTime(Date.now() + 60_000);
    // The heartbeat's reply arrives first and may start a purge. Age is measured up to the moment
    // that heartbeat was sent, which was before the request, so the 60 s asleep don't get the
    // request dropped just ahead of its own reply.
    for (const arrive of late) arrive();
    expect(outcome).toEqual([{ level: 2 }]);
  });

  test.each([
    [20, "no"],
    [20, "never"],
    [540, "no"],
    [540, "never"],
  ] as const)("offline for %i s (sockets open: %s): silent reconnect", (seconds, accepts) => {
    enter();
    server.isFrozen = true;
    server.accepts = accepts;
    advance(seconds);
    server.isFrozen = false;
    server.accepts = "yes";
    advance(16);
    expect(events).toEqual([]);
    expect(player.isWaiting).toBe(false);
    expect(levelUp(1)).toEqual([{ level: 2 }]);
  });

  const lose = () => server.socket!.cut();
  const sleep = () => vi.setSystemTime(Date.now() + 180_000);
  test.each([
    ["and is still offline on waking", "no", [sleep, lose]],
    ["during a reconnect", "never", [lose, () => advance(1), sleep]],
  ] as const)("connection lost while the device slept %s: reconnects silently", (_case, accepts, course) => {
    enter();
    server.accepts = accepts;
    for (const happen of course) happen();
    advance(2);
    server.accepts = "yes";
    advance(12);
    expect([events, levelUp(1)]).toEqual([[], [{ level: 2 }]]);
  });

  test("a server that refuses connections is asked six times in 15 s, then every five seconds", () => {
    enter();
    server.accepts = "no";
    server.socket!.cut();
    const triesIn = (seconds: number) => {
      const before = server.opened.length;
      advance(seconds);
      return server.opened.length - before;
    };
    // The wait before a try is the number of earlier tries in seconds, at most five. So the tries
    // come at 0, 1, 3, 6, 10 and 15 s, which is six, and then at 20, 25 and so on up to 65 s,
    // which is ten.
    expect([triesIn(15.5), triesIn(51)]).toEqual([6, 10]);
    expect([events, player.isWaiting, levelUp(1)]).toEqual([[], true, ["refused"]]);
  });

  test("once the server's session has certainly ended, the player is told instead of waiting for ever", () => {
    enter();
    server.accepts = "no";
    server.socket!.cut();
    advance(15 * 60 - 1);
    expect(events).toEqual([]);
    // The time limit is checked only when a try has failed, and tries are up to five seconds
    // apart, so the message can come a little after the limit.
    advance(10);
    expect(events).toEqual(["lost"]);
  });

  test("a report of something earned is resent until it arrives, and counts once", () => {
    enter();
    const earned = vi.fn();
    const report = () => sendReliably("Role_LevelUp", { id: 1 }, earned);
    server.socket!.cut();
    report();
    advance(0.5); // Connected again, but the report isn't resent yet.
    report();
    const isPending = (id: number) => RPCReq.isPending("Role_LevelUp", { id });
    expect([isPending(1), isPending(2)]).toEqual([true, false]);
    advance(3);
    server.rules.Role_LevelUp = () => {};
    report();
    report();
    expect(earned).toHaveBeenCalledOnce();
    // One from the first pair of calls, which was resent after the reconnect, and one from the
    // second pair, of which the repeated call adds nothing while the first is pending.
    expect(server.take().filter((name) => name === "Role_LevelUp")).toHaveLength(2);
  });

  describe("reports after the client has given up reconnecting", () => {
    const [PLAYER, OTHER] = [7, 8];
    let received: [id: number, reportNumber?: number][];

    /** Loses the connection for good before, and connects again afterwards. */
    function reloadPage() {
      // The old client must be fully stopped before the new one starts, or its planned resends
      // would mix with those under test. The storage from `beforeEach` is kept, so reports outlive
      // the client as they would a page reload.
      server.accepts = "no";
      server.socket!.cut();
      advance(60);
      net.close();
      Scheduler.unscheduleAll();
      Dispatcher.clear();
      NetWork._instance = undefined;
      net = NetWork.getInstance;
      net.initSprotoByData(SCHEMA);
      server.isFrozen = false;
      server.accepts = "yes";
      enter();
    }

    beforeEach(() => {
      setStorage(memoryStore());
      received = [];
      server.rules.Role_LevelUp = (_, request) => {
        received.push([request.result.id, request.ud?.reportNumber]);
        server.answer(request, { level: 2 });
      };
    });

    /** Lets the client number its reports, beginning with `reportStart` + 1. */
    function numberReports(reportStart = 100) {
      // Must be set before `enter`, since the rule takes effect when the client greets. With a
      // start of 100, the first report gets number 101.
      server.rules.ConnectHost = () => {
        server.send("SwitchConfirm", { srvHandle: 7, secret: "again", intUid: PLAYER, reportStart });
        server.send("Login_PlayerData", { id: 1 });
      };
    }

    test("unacknowledged reports are resent before the same player's next login, until the server replies", () => {
      numberReports();
      enter();
      server.isFrozen = true;
      sendReliably("Role_LevelUp", { id: 1 });
      reloadPage();
      net.resendReports(OTHER);
      expect(received).toEqual([]);
      // This resend is lost as well, so the report has to stay stored for the reload after it.
      // Once it has been answered and 15 s have passed, the last call sends nothing more.
      server.isFrozen = true;
      net.resendReports(PLAYER);
      reloadPage();
      net.resendReports(PLAYER);
      advance(15);
      net.resendReports(PLAYER);
      expect(received).toEqual([[1, 101]]);
    });

    test("a report is resent with a negative number if the server ends within ten seconds after its reply", () => {
      numberReports();
      enter();
      sendReliably("Role_LevelUp", { id: 1 });
      // When the server ends, the first report was answered 18 s ago and the second 6 s ago, so
      // only the second may be unsaved. Its number is sent as -102 because a reply had already
      // come. The minute offline in `reloadPage` doesn't clear it, since `removeSaved` runs only
      // on a heartbeat's reply.
      advance(12);
      sendReliably("Role_LevelUp", { id: 2 });
      advance(6);
      reloadPage();
      net.resendReports(PLAYER);
      expect(received.splice(0, 2)).toEqual([
        [1, 101],
        [2, 102],
      ]);
      expect(received).toEqual([[2, -102]]);
    });

    test("a report that the server refuses, or that this version doesn't know, is resent only once", () => {
      numberReports();
      enter();
      server.isFrozen = true;
      for (const name of ["Role_LevelUp", "Nobody_Knows"]) sendReliably(name, { id: 1 });
      reloadPage();
      server.rules.Role_LevelUp = (_, request) => server.answer(request, undefined, { repError: 9 });
      // The first round removes both: one because an error came back, whose callback returns false
      // and so prevents a toast, the other because no packet could be built and nothing is
      // pending.
      for (const _login of [1, 2]) net.resendReports(PLAYER);
      expect(server.take()).toEqual(["Role_LevelUp"]);
      expect(player.toasts).toEqual([]);
    });

    test("nothing is resent to a server that doesn't number reports, because it could count them twice", () => {
      enter();
      server.isFrozen = true;
      sendReliably("Role_LevelUp", { id: 1 });
      reloadPage();
      for (const who of [0, PLAYER]) net.resendReports(who);
      expect(received).toEqual([]);
    });
  });

  test("no fight starts before the last fight's report has arrived", () => {
    enter();
    const begin = () => RPCReq.beginFight("Role_LevelUp" as never, "Heartbeat", { reciveId: 1 }, () => {});
    server.socket!.cut();
    sendReliably("Role_LevelUp", { id: 1 });
    advance(0.5); // Connected again, but the report isn't resent yet.
    // An ordinary request already succeeds here, so it is the pending report and not the
    // connection that holds the fight back.
    expect([levelUp(1), begin()]).toEqual([[{ level: 2 }], false]);
    advance(1);
    expect(begin()).toBe(true);
  });

  test("a restarted server doesn't know the session: the client stops reconnecting and tells the player", () => {
    enter();
    server.rules.ConnectHost = () => server.send("Challenge", { challenge: "who?" });
    server.socket!.cut();
    advance(60);
    // The first socket and one reconnect. The "Challenge" during a reconnect means that the
    // session is gone, so the client closes instead of trying again.
    expect(server.opened).toHaveLength(2);
    expect(events).toEqual(["lost"]);
  });

  // A silent socket is given up after 8.2 s: the fourth heartbeat's time plus the delay before
  // closing. Four of them with waits of 0, 1, 2, 3 and 4 s between take 4 × 8.2 + 10 = 42.8 s, so
  // the fifth, which succeeds, falls within the 45 s.
  test.each([
    ["breaks", 1, () => server.socket!.cut()],
    ["stays silent", 4, () => {}],
  ])(
    "a new connection that %s before the session is resumed is replaced (%i times)",
    (_case, times, fail) => {
      enter();
      const { ConnectHost } = server.rules;
      let failures = 0;
      server.rules.ConnectHost = (...asked) => (++failures > times ? ConnectHost(...asked) : fail());
      server.socket!.cut();
      advance(45);
      expect(server.opened).toHaveLength(1 + times + 1);
      expect([events, levelUp(1)]).toEqual([[], [{ level: 2 }]]);
    },
  );

  test("if each new connection breaks as soon as the session is resumed, the tries still get rarer", () => {
    enter();
    // `relinkTimes` goes back to 0 only on a heartbeat's reply, and "SwitchConfirm" keeps its
    // value. So a resumed session alone doesn't restart the series, and the tries come at 0, 1, 3,
    // 6, 10 and 15 s.
    server.rules.Heartbeat = () => server.socket!.cut();
    server.socket!.cut();
    advance(15.5);
    expect(server.opened).toHaveLength(1 + 6);
  });

  test("a reply after 29 s still reaches its callback; after 90 s the request has been forgotten", () => {
    enter();
    let answer = () => {};
    server.rules.Role_LevelUp = (_, request) => (answer = () => server.answer(request, { level: 2 }));
    const early = levelUp(1);
    advance(29);
    answer();
    expect(early).toEqual([{ level: 2 }]);
    const late = levelUp(1);
    advance(90);
    answer();
    expect(late).toEqual([]);
  });
});

describe("a player who leaves", () => {
  test("a player who leaves doesn't resume the old session on the next server", () => {
    enter();
    net.close();
    advance(0.1);
    server.accepts = "no";
    net.connect("other.test", "1");
    advance(30);
    // The first attempt and three retries. Without a session `LOGIN_RETRIES` applies, and the old
    // session must not count, or the client would go on trying for minutes.
    expect(server.opened.slice(1)).toEqual(Array(4).fill("ws://other.test:1"));
    expect(events).toEqual(["lost"]);
  });

  test("a player who leaves stops a reconnect that was already scheduled", () => {
    enter();
    server.accepts = "no";
    server.socket!.cut();
    // The first try was made at once and the next is due after a second, so `close` has a waiting
    // timer to cancel.
    advance(0.5);
    const tries = server.opened.length;
    net.close();
    advance(30);
    expect(server.opened).toHaveLength(tries);
    expect(events).toEqual([]);
  });

  test("a player who leaves and connects again keeps the new connection when the old one closes late", () => {
    enter();
    server.isFrozen = true;
    net.close();
    server.isFrozen = false;
    enter();
    advance(90);
    expect(levelUp(1)).toEqual([{ level: 2 }]);
    expect(server.opened).toHaveLength(2);
  });

  test("a player who leaves gets no event from the old connection, which may close during the next login", () => {
    enter();
    net.close();
    const onLoginFail = vi.fn();
    Dispatcher.addEventListener("login_loginFail", onLoginFail, { name: "test" });
    advance(1);
    expect(onLoginFail).not.toHaveBeenCalled();
  });

  test("a player who leaves gets a new connection for the next login, even if the old one is still open", () => {
    server.rules.ConnectHost = () => server.send("Challenge", { challenge: "who?" });
    enter();
    // The socket is still open, because a "Challenge" outside a reconnect doesn't close it.
    // Without this event `connect` would keep using that socket and no second greeting would be
    // sent.
    Dispatcher.dispatchEvent("NetWorkReset");
    net.connect("game.test", "8080", "ws");
    advance(0.1);
    expect([server.opened.length, server.take(), events]).toEqual([2, ["ConnectHost"], []]);
  });

  test("a player who changes the server enters the one chosen last, even while the connection to the first one is being opened", () => {
    server.accepts = "never";
    net.connect("slow.test", "1");
    advance(9);
    server.accepts = "yes";
    net.connect("game.test", "2");
    advance(5);
    expect(server.opened).toEqual(["ws://slow.test:1", "ws://game.test:2"]);
    expect(levelUp(1)).toEqual([{ level: 2 }]);
    // Shows that the address chosen last was also stored, as a reconnect uses `_address`.
    server.socket!.cut();
    advance(1);
    expect(server.opened.at(-1)).toBe("ws://game.test:2");
  });
});

test("secrets of the login are not logged", () => {
  Object.assign(globalThis, { AppConfig: { printMsg: true } });
  enter();
  server.socket!.cut();
  advance(0.2);
  levelUp(1);
  const lines = vi.mocked(console.log).mock.calls.flat().map(String).join("\n");
  // Proves that logging is switched on; otherwise the next check would pass on an empty log. The
  // secret went through both "SwitchConfirm" and the "ConnectHost" of the reconnect, whose bodies
  // are printed as "…".
  expect(lines).toContain("Role_LevelUp");
  expect(lines).not.toContain("again");
  Object.assign(globalThis, { AppConfig: undefined });
});
