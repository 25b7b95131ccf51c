/*
 * Checks that a duel won at the moment the connection dies still counts when the player comes
 * back. Each case starts with a new player who wins such a duel. It then puts one obstacle in the
 * way of the return, lets the player enter again, and expects the last duel to be won.
 */
import { beforeEach, expect, onTestFinished, test, vi } from "vitest";
import type { Socket } from "#host";
import { playing } from "../../../../../tests/client";
import { lastDuel, winAsLineDies } from "./testing";

const client = playing("oneHour");

beforeEach(async () => {
  await client.enterNew("oneHour");
  await winAsLineDies(client);
});

/** The next line comes to nothing, as on a network that has only just come back. The player reads so, and tries again. */
async function failOnce() {
  // Replaces a single call. The next attempt to connect gets a real socket again.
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
    // The handlers can be attached only after this function has returned the socket, so the
    // failure has to come a moment later. Called at once, they would still be null.
    queueMicrotask(() => {
      // The state is 3, closed, before the handlers run, as with a real WebSocket.
      Object.assign(socket, { readyState: 3 });
      socket.onerror?.();
      socket.onclose?.();
    });
    return socket;
  });
  // Takes the spy away even if the test fails before the end.
  onTestFinished(() => spy.mockRestore());
  await client.goToLogin();
  await client.tap("LoginView", "enterGame.btn_begin");
  await client.until(() => client.text().includes("网络中断"), "the word that the line is gone");
}

test.each([
  ["over a network on which the first line fails", failOnce],
  ["over a line on which every answer takes three seconds", () => client.sandbox.setFaults({ slow: 3000 })],
  ["after the servers have been started anew", () => client.restartServers(5)],
])("a duel that was won as the line died is won for who comes back %s", async (_way, meet) => {
  // The obstacle has to be there before the player enters.
  await meet();
  await client.enter();
  // Lifts the delay of the slow line once the player is in. The other cases have none to lift.
  client.sandbox.setFaults({ slow: 0 });
  await client.pass(5);
  expect(await lastDuel(client)).toBe("won");
});
