/*
 * Checks that a duel's outcome survives a lost connection and reaches the player once. Each test
 * plays a duel on a new game, disturbs the connection or the login, and then logs in through
 * `resultShownAtHome`, which compares the result window with the arena's history. The helpers
 * change the shared `client`, so their spies are restored when the test finishes.
 */
import { beforeEach, expect, onTestFinished, test, vi } from "vitest";
import type { Socket } from "#host";
import { playing } from "../../../../../tests/client";
import { loseConnection } from "../../../../../tests/loseConnection";
import { fightDuel, lastDuel, winWhileLosingConnection } from "./testing";

const client = playing("oneHour");

beforeEach(() => client.enterNew("oneHour"));

/** As on a network that has only just come back. */
function failOnce() {
  // Only the next call gets the dead socket; later attempts reach the real `openSocket` again, so
  // a retry can succeed.
  const spy = vi.spyOn(client.sandbox, "openSocket").mockImplementationOnce(() => {
    const socket: Socket = {
      readyState: 0,
      onopen: null,
      onmessage: null,
      onerror: null,
      onclose: null,
      send() {},
      close() {},
    };
    // The failure is put off to a microtask because the caller can attach its handlers only once
    // it has received the socket.
    queueMicrotask(() => {
      Object.assign(socket, { readyState: 3 });
      socket.onerror?.();
      socket.onclose?.();
    });
    return socket;
  });
  onTestFinished(() => spy.mockRestore());
}

/** The page closes right after the server has accepted the login, so that everything the server has sent is lost. */
async function loseLoginReplies() {
  // A spy without an implementation still runs the real `logIn`, so the server does accept the
  // login.
  const logIn = vi.spyOn(client.sandbox.game.world, "logIn");
  onTestFinished(() => logIn.mockRestore());
  await client.goToLogin();
  await client.tap("LoginView", "enterGame.btn_begin");
  await client.until(() => logIn.mock.calls.length > 0, "the login");
  await client.goToLogin();
}

/**
 * The interrupted duel's result as shown on the home screen, which must happen only once, and in the arena's history.
 */
async function resultShownAtHome() {
  await client.enter();
  // Ends the slow replies that one of the cases sets up before the login.
  client.sandbox.setFaults({ slow: 0 });
  const result = await client.screen("ArenaResultView");
  const shown = { outcome: result.ui.frame.pageOf("outcome"), note: result.ui.txt_note.text };
  await client.close("ArenaResultView");
  // This wait and the one after coming back give a repeated result window time to open, which the
  // check of the visible views would catch.
  await client.wait(5);
  const record = await lastDuel(client);
  await client.comeBack();
  await client.wait(5);
  expect(client.visibleViews()).toEqual(["MainUIView"]);
  return { ...shown, record };
}

test.each([
  ["on a network where the first connection attempt fails", failOnce],
  ["on a connection where every reply takes three seconds", () => client.sandbox.setFaults({ slow: 3000 })],
  ["after the servers were restarted", () => client.restartServers(5)],
  ["after a login whose page was closed before the home screen opened", loseLoginReplies],
])(
  "a duel that was won while the connection was being lost still counts as won when the player comes back %s",
  async (_way, prepare) => {
    await winWhileLosingConnection(client);
    await prepare();
    expect(await resultShownAtHome()).toEqual({
      outcome: "won",
      record: "won",
      note: expect.stringContaining("打完时断了线"),
    });
  },
);

test("the result of a won duel whose reply was lost is shown after the next login, and counts only once", async () => {
  const win = await fightDuel(client);
  client.sandbox.setFaults({ lostReplies: 1 });
  win();
  await client.wait(1);
  await loseConnection(client);
  expect(await resultShownAtHome()).toMatchObject({ outcome: "won", record: "won" });
});

test("a player who leaves during a duel has lost it, and is told as soon as the home screen opens", async () => {
  await fightDuel(client);
  // Two logins in a row lose their replies, so the result must stay pending through more than one
  // failed delivery.
  await loseLoginReplies();
  await loseLoginReplies();
  expect(await resultShownAtHome()).toEqual({
    outcome: "lost",
    record: "lost",
    note: expect.stringContaining("按落败计"),
  });
});
